"""Zibb, rocket railcar: short and plump, three fins, a flame, a star on a bent wire. She starts before "go"."""

from face import KEEN, laugh
from vehicle import *

MIDDLE = 1.32


def build():
    zibb = Vehicle("E0309A", "3B1466", "FFE14A", "FFDCC8")
    zibb.wheels([0.36, -0.88], 0.37)
    zibb.add(box(1.3, 1.6, 0.24, 0.1).at(0, -0.16, 0.64).paint(zibb.dark))
    hull(zibb)
    zibb.bumper(-1.42, z=0.5, wide=1.44, high=0.24, colour=zibb.dark, ball_size=0.15)
    flame(zibb)
    zibb.show("Show.Star", (0.3, -0.7, 2.05), "sway", amount=16, every=0.35, axis=(1, 0, 0))
    wire = tube([(0.3, -0.7, 1.95), (0.34, -0.66, 2.25), (0.42, -0.45, 2.5)], 0.045, around=8).paint(STEEL, METAL)
    points = plate(star(0.26, 0.52), 0.15, 0.055, facing="y")  # two stars cross, so that one is seen from every side
    zibb.add(wire + (points + points.turn(z=90)).turn(z=-25).at(0.44, -0.34, 2.62).paint(zibb.accent), "Show.Star")

    face = zibb.face(-1.2, MIDDLE, 0.92, ring=zibb.body)
    face.look("2F9DF2", open=60)
    face.brows(KEEN, 0.055, zibb.dark)
    face.nose(zibb.accent)
    face.mouths(laugh, z=-0.33, wide=0.35, drop=0.31, teeth=((0.12, 0.44), (0.6, 0.88)), tooth=0.11)
    spot = plate(star(0.1, 0.5, soft=0.02), 0.04, 0.015, facing="y").at(0.53, 0, -0.2).paint(zibb.accent)
    face.add(face.drape(spot, 0.012))
    zibb.stand(-1.65, 0.95, 2.8, face=MIDDLE, wheels=(0.72, 0.36))
    return zibb


def hull(zibb):
    profile = smooth([(0.34, -0.95), (0.5, -0.5), (0.64, -0.05), (0.75, 0.45), (0.79, 0.85), (0.78, 1.2)], False, 3)
    zibb.add(round_along(profile, 0, around=40, fine=0.25).at(0, 0, MIDDLE).paint(zibb.body))
    band = smooth([(0.755, 0.38), (0.785, 0.42), (0.805, 0.62), (0.8, 0.7), (0.76, 0.74)], False, 2)
    zibb.add(round_along(band, 0, around=40).at(0, 0, MIDDLE).paint("FFFFFF"))
    nozzle = [(0.3, -1.22), (0.4, -1.22), (0.4, -0.9), (0.34, -0.86), (0, -0.86)]
    zibb.add(round_along(nozzle, 0.05, around=32).at(0, 0, MIDDLE).paint(zibb.dark))
    zibb.porthole(0.645, 0.02, MIDDLE + 0.05, 0.2)
    fin = [(0.1, 0.45), (0.95, 0.25), (1.22, 1.42), (0.98, 1.46)]
    for turn in (0, 118, 242):
        blade = plate(rounded(fin, 0.12), 0.22, 0.09, facing="x").turn(y=turn)
        zibb.add(blade.at(0, 0, MIDDLE).paint("FFEC6A", low="F5B82E") if turn else blade.at(0, 0, MIDDLE).paint(zibb.accent, low="F5B82E"))


def flame(zibb):
    """Tongues of fire round a bright heart."""
    zibb.show("Show.Flame", (0, 1.2, MIDDLE), "grow", amount=0.3, every=0.18)
    for index in range(6):
        side = 2 * math.pi * index / 6
        x, z, long = math.cos(side), math.sin(side), 0.62 + 0.1 * (index % 2)
        path = [(0.16 * x, 1.12, 0.16 * z), (0.24 * x, 1.4, 0.24 * z), (0.18 * x, 1.16 + long, 0.18 * z)]
        zibb.add(tube(path, [0.15, 0.16, 0.035], between=3).at(0, 0, MIDDLE).paint("FF7A1F" if index % 2 else "FF9A2E"), "Show.Flame")
    heart = tube([(0, 1.15, 0), (0, 1.5, 0), (0, 1.98, 0)], [0.2, 0.2, 0.05], between=3).at(0, 0, MIDDLE)
    zibb.add(heart.paint("FFE14A"), "Show.Flame")
    zibb.anchor("CHIMNEY", (0, 1.9, MIDDLE), turn=180)
