"""Tulka, electric engine: low nose, high cab, low tail, a folding arm on top, coloured bulbs along her back."""

from face import HIGH, laugh
from vehicle import *

BULBS = ["FF5468", "4CC9F2", "7BDE4A", "FF9A2E"]


def build():
    tulka = Vehicle("FFD21F", "4B2A8C", "4CC9F2", "FFE6C8")
    tulka.wheels([1.62, 0.84, -0.6, -1.36], 0.375, rim=tulka.body)
    tulka.rods(1.62, 0.84, 0.375)
    tulka.rods(-0.6, -1.36, 0.375)
    tulka.frame(-1.6, 2.12, top=0.92, colour=tulka.dark)
    tulka.bumper(-1.76, z=0.66, colour=tulka.dark, stripes=[tulka.body] * 3)

    tulka.add(box(1.44, 1.3, 1.08, 0.24).at(0, -0.95, 1.36).paint(tulka.body))
    tulka.add(box(1.44, 1.4, 1.08, 0.24).at(0, 1.38, 1.36).paint(tulka.body))
    tulka.add(box(1.56, 1.34, 1.5, 0.09).at(0, 0.16, 1.6).paint(tulka.body))
    tulka.roof(0.16, 2.28, 1.96, 1.72, arch=0.22)
    for y in (-0.16, 0.48):
        tulka.window(0.78, y, 1.92, 0.5, 0.58, frame=tulka.dark)
    for x in (-0.37, 0.37):
        tulka.window(x, -0.5, 2.04, 0.56, 0.42, frame=tulka.dark, side="y")
    bolt = [(0.16, 0.42), (-0.2, -0.06), (-0.03, -0.06), (-0.12, -0.44), (0.24, 0.08), (0.05, 0.08)]
    tulka.emblem(rounded(bolt, 0.025), 0.79, 0.16, 1.32)
    for y in (1.2, 1.45, 1.7):
        tulka.add(tube([(0.72, y, 1.15), (0.72, y, 1.5)], 0.045, bend=0).paint(tulka.dark).both())
    bulbs(tulka)
    arm(tulka)

    face = tulka.face(-1.62, 1.4, 0.86)
    face.look("7A3BE0", open=62)
    face.brows(HIGH, 0.055, tulka.dark)
    face.nose(tulka.accent)
    teeth = [(0.06 + 0.15 * k, 0.06 + 0.15 * k + 0.138) for k in range(6)]
    face.mouths(laugh, z=-0.36, wide=0.38, drop=0.25, curl=0.13, teeth=teeth, tooth=0.2, tongue=0)
    tulka.stand(-2.0, 2.15, 3.2, face=1.4)
    return tulka


def bulbs(tulka):
    """Two strings that swell in turn."""
    for node, every in (("Show.Bulbs.1", 0.5), ("Show.Bulbs.2", 0.7)):
        tulka.show(node, (0, 0.2, 1.96), "grow", amount=0.04, every=every)
    places = [(0, 0.98 + 0.3 * k, 1.95) for k in range(4)] + [(0, -0.72 - 0.3 * k, 1.95) for k in range(3)]
    for index, place in enumerate(places):
        socket = lathe([(0.09, -0.08), (0.08, 0), (0, 0)], 0.02, around=12).at(*place).paint(tulka.dark)
        tulka.add(socket)
        tulka.add(ball(0.115).at(*place).at(0, 0, 0.05).paint(BULBS[index % 4]), f"Show.Bulbs.{1 + index % 2}")
    for index in range(7):
        place = ((index - 3) * 0.29, -0.74, 2.3)
        tulka.add(ball(0.09).at(*place).paint(BULBS[(index + 1) % 4]), f"Show.Bulbs.{1 + index % 2}")


def arm(tulka):
    """The folding arm feels for the wire."""
    tulka.show("Show.Arm", (0, 0.16, 2.55), "sway", amount=4, every=0.5, axis=(1, 0, 0))
    for side in (1, -1):
        low, knee, high = (side * 0.5, 0.62, 2.55), (side * 0.34, -0.2, 2.84), (side * 0.18, 0.45, 3.18)
        tulka.add(tube([low, knee, high], 0.05, bend=0.04, around=8).paint(STEEL, METAL), "Show.Arm")
        low, knee, high = (side * 0.42, -0.3, 2.55), (side * 0.3, 0.5, 2.84), (side * 0.18, -0.15, 3.18)
        tulka.add(tube([low, knee, high], 0.05, bend=0.04, around=8).paint(STEEL, METAL), "Show.Arm")
    tulka.add(box(1.5, 0.9, 0.13, 0.06).at(0, 0.16, 3.24).paint(tulka.accent), "Show.Arm")
