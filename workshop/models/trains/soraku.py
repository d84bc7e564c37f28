"""Soraku, beach train: the body rises into a breaking wave. A paper boat rides on his roof and never falls off."""

from face import LEVEL, smile
from vehicle import *

FOAM = "FFFFFF"


def build():
    soraku = Vehicle("1462DC", "10286E", "C9F5FF", "FFDFC4")
    soraku.wheels([1.38, 0.74, -0.36, -1.0], 0.3, spokes=0)
    soraku.add(box(1.86, 3.5, 0.24, 0.11).at(0, 0.25, 0.68).paint(soraku.dark))
    soraku.add(box(0.94, 3.2, 0.3, 0.1).at(0, 0.25, 0.5).paint(soraku.dark, MATTE))
    wave(soraku)
    for y in (0.95, 0.32, -0.3, -0.93):
        soraku.porthole(0.84, y, 1.5, 0.15, frame="FFFFFF")
    for side in (1, -1):
        knob = ball(0.14).at(side * 0.62, -1.6, 0.66).paint(soraku.accent)
        soraku.add(knob)
    boat(soraku)

    face = soraku.face(-1.54, 1.5, 0.9)
    face.look("18A0C8", open=24, turn=(0, -3))
    face.brows(LEVEL, 0.055, soraku.dark)
    face.nose("FF8A70")
    face.mouths(smile, z=-0.36, lean=0.06)
    soraku.stand(-1.9, 2.0, 3.4, face=1.5, wheels=(0.72, 1.38))
    return soraku


def wave(soraku):
    """The crest curls over; seen from the front its shoulders are round."""
    curl = [
        (-1.1, 2.1), (-0.55, 2.11), (-0.1, 2.2), (0.3, 2.4), (0.58, 2.66), (0.62, 2.88), (0.44, 2.95), (0.22, 2.84),
        (0.05, 2.62), (0.02, 2.9), (0.16, 3.16), (0.46, 3.36), (0.92, 3.42), (1.36, 3.24), (1.66, 2.86), (1.84, 2.2), (1.92, 1.5),
    ]  # fmt: skip
    round_off = lambda x, y, z: (x, y, z - 0.34 * np.abs(x / 0.9) ** 4 * np.clip((z - 2.3) / 1.1, 0, 1))
    line = [(1.96, 0.74), (-1.42, 0.74), (-1.42, 2.1), *smooth(curl, False, 3)]
    body = plate(line, 1.7, 0.1, facing="x", fine=0.2).warp(round_off)
    soraku.add(body.paint("3F8CF5", low="0B3FB4"))
    outer = [(0.06, 2.56), (-0.02, 2.9), (0.13, 3.2), (0.45, 3.4), (0.92, 3.47), (1.4, 3.28), (1.72, 2.84)]
    inner = [(1.58, 2.74), (1.46, 2.9), (1.36, 2.78), (1.2, 2.96), (1.06, 3.02), (0.94, 2.88), (0.78, 3.06), (0.64, 3.1), (0.52, 3.0), (0.3, 2.92)]
    crest = plate(smooth(outer + inner, True, 3), 1.82, 0.09, facing="x", fine=0.2).warp(round_off)
    soraku.add(crest.paint(FOAM, MATTE, low="E2F3FF"))
    top = [(y, 1.02 + 0.07 * math.sin(4.2 * y)) for y in np.linspace(1.97, -1.43, 28)]
    surf = plate([(-1.43, 0.78), (1.97, 0.78), *top], 1.74, 0.03, facing="x", fine=0.3)
    soraku.add(surf.paint(soraku.accent))


def boat(soraku):
    soraku.show("Show.Boat", (0, -0.78, 2.1), "sway", amount=11, every=1.1, axis=(1, 0, 0))
    hull = [(-0.3, 0), (0.3, 0), (0.48, 0.3), (-0.48, 0.3)]
    sail = [(-0.29, 0.3), (0.29, 0.3), (0, 0.64)]
    narrow = lambda x, y, z: (x * (1 - 0.55 * (y / 0.48) ** 2) * (0.55 + 1.2 * np.minimum(z, 0.3)), y, z)
    paper = plate(rounded(hull, 0.03), 0.5, 0.04, facing="x", fine=0.12).warp(narrow).paint("FFFFFF", MATTE, low="DCE4F2")
    peak = plate(rounded(sail, 0.03), 0.16, 0.05, facing="x").paint("FFF8E4", MATTE)
    stripe = box(0.19, 0.045, 0.27, 0.02).at(0, 0, 0.44).paint("FF5A5A")
    soraku.add((paper + peak + stripe).turn(z=38).at(0, -0.78, 2.1), "Show.Boat")
