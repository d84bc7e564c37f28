#!/usr/bin/python3
"""Draws the pictures that come from code. `draw.py` draws all, `draw.py buttons cogs` only those."""

import sys
from importlib import import_module

SETS = [
    "buttons",
    "cogs",
    "effects",
    "words",
    "race",
    "panels",
    "ramps",
    "cards",
    "markers",
    "title",
    "backdrops",
    "tracks",
    "mission_map",
    "gates",
    "landing",
    "adverts",
    "hub",
    "sister_apps",
]

if __name__ == "__main__":
    for name in sys.argv[1:] or SETS:
        import_module(f"drawing.{name}").draw()
