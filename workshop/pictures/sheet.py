#!/usr/bin/python3
"""Puts pictures side by side to look at: sheet.py OUT.png [-s SCALE] [-b COLOUR] FILE.svg ..."""

import subprocess
import sys
import tempfile
from pathlib import Path

from PIL import Image, ImageDraw


def main(arguments):
    scale, ground = 1.0, "#5b8fd8"
    while "-s" in arguments or "-b" in arguments:
        flag = next(a for a in arguments if a in ("-s", "-b"))
        at = arguments.index(flag)
        value = arguments[at + 1]
        del arguments[at : at + 2]
        if flag == "-s":
            scale = float(value)
        else:
            ground = value
    target, files = arguments[0], [Path(name) for name in arguments[1:]]
    with tempfile.TemporaryDirectory() as folder:
        tiles = []
        for i, file in enumerate(files):
            png = Path(folder, f"{i}.png")
            subprocess.run(["rsvg-convert", "-z", str(scale), file, "-o", png], check=True)
            tiles.append((file.stem, Image.open(png).convert("RGBA")))
        place(tiles, ground).save(target)


def place(tiles, ground, width=1560, gap=10, label=12):
    x = y = gap
    high = 0
    spots = []
    for name, tile in tiles:
        if x + tile.width > width and x > gap:
            x, y, high = gap, y + high + gap + label, 0
        spots.append((x, y))
        x += max(tile.width, len(name) * 6) + gap
        high = max(high, tile.height)
    sheet = Image.new("RGB", (width, y + high + gap + label), ground)
    pen = ImageDraw.Draw(sheet)
    for (x, y), (name, tile) in zip(spots, tiles):
        sheet.paste(tile, (x, y), tile)
        pen.text((x, y + tile.height), name, fill="white")
    return sheet


if __name__ == "__main__":
    main(sys.argv[1:])
