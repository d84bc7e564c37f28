"""Domarino, submarine railcar: a long hull, a tower, four tail fins, a red bow tie. He sings for the whole harbour."""

from face import HIGH, round_mouth
from vehicle import *

MIDDLE = 1.48


def build():
    domarino = Vehicle("0E9C98", "0C4453", "F0935A", "FFDDB5")
    domarino.wheels([0.86, 0.2, -0.5, -1.16], 0.32, spokes=0)
    domarino.add(box(1.5, 2.75, 0.18, 0.08).at(0, -0.14, 0.74).paint(domarino.accent))
    domarino.add(box(0.94, 2.6, 0.34, 0.1).at(0, -0.14, 0.56).paint(domarino.dark, MATTE))
    hull(domarino)
    tower(domarino)
    domarino.bumper(-1.62, z=0.62, wide=1.5, high=0.24, colour=domarino.dark, ball_size=0.14)
    bow_tie(domarino)

    face = domarino.face(-1.58, MIDDLE, 0.96, ring=domarino.body)
    face.look("B0501E", open=68, turn=(0, 20))
    face.brows(HIGH, 0.055, domarino.dark)
    face.nose("FF8A70", 0.125)
    face.mouths(round_mouth, z=-0.47, wide=0.21, high=0.2, teeth=((0.2, 0.8),), tooth=0.075, tongue=0.42)
    domarino.stand(-1.95, 1.4, 3.1, face=MIDDLE, wheels=(0.72, 0.86))
    return domarino


def hull(domarino):
    profile = smooth([(0.02, -1.78), (0.28, -1.7), (0.56, -1.4), (0.76, -0.85), (0.82, -0.2), (0.82, 0.8), (0.82, 1.6)], False, 3)
    skin = round_along(profile, 0, around=40, fine=0.32).at(0, 0, MIDDLE).paint(domarino.body)
    keel = lambda centre: np.arctan2(centre[:, 2] - MIDDLE, np.abs(centre[:, 0])) < -0.62
    domarino.add(skin.paint_where(keel, domarino.dark))
    for y in (0.92, 0.3, -0.32, -0.94):
        domarino.porthole(0.8 if y < 0.6 else 0.77, y, MIDDLE + 0.1, 0.17)
    fin = [(1.15, 0.3), (1.55, 0.22), (2.05, 0.98), (1.7, 1.02), (1.15, 0.6)]
    for turn in (45, 135, 225, 315):
        blade = plate(rounded(fin, 0.09), 0.2, 0.08, facing="x").turn(y=turn)
        domarino.add(blade.at(0, 0, MIDDLE).paint(domarino.accent, low="C9652E"))


def tower(domarino):
    rise = lambda x, y, z: (x * (1 - 0.26 * (z + 0.25)), y * (1 - 0.26 * (z + 0.25)), z)
    domarino.add(box(0.92, 1.08, 0.56, 0.14).warp(rise).at(0, -0.1, 2.48).paint(domarino.body))
    domarino.add(box(1.0, 1.16, 0.13, 0.06).at(0, -0.1, 2.25).paint(domarino.accent))
    domarino.show("Show.Periscope", (0, 0, 2.7), "look", on="rival", amount=150)
    pipe = tube([(0, 0, 2.6), (0, 0, 3.1), (0, -0.32, 3.1)], 0.1, bend=0.13, around=14)
    eye = round_along([(0.1, 0.26), (0.2, 0.34), (0.21, 0.46), (0.15, 0.46)], 0.03, around=24).at(0, 0, 3.1)
    glass = ball(0.16, 0.07, 0.16).at(0, -0.43, 3.1).paint("8FE3FF") + ball(0.075, 0.03, 0.08).at(0, -0.495, 3.1).paint("17122B")
    glass += ball(0.028).at(0.035, -0.52, 3.14).paint("FFFFFF")
    domarino.add((pipe + eye).paint(domarino.accent) + glass, "Show.Periscope")


def bow_tie(domarino):
    wing = smooth([(0.05, -0.05), (0.34, -0.17), (0.38, 0), (0.34, 0.17), (0.05, 0.05)], between=5)
    tie = plate(wing, 0.16, 0.07, facing="y").both() + ball(0.1, 0.11, 0.1).at(0, -0.02, 0)
    domarino.add(tie.at(0, -1.85, 0.66).paint("F0283C"))
