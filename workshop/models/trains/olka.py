"""Olka, beach tram: tall, short, with big windows; a surfboard on her roof and a pole behind it."""

from face import HIGH, laugh
from vehicle import *


def build():
    olka = Vehicle("8CE6C0", "17706A", "FF7F5C", "FFF0D8")
    olka.wheels([0.82, -0.46], 0.36, spokes=0)
    olka.add(box(1.86, 2.7, 0.18, 0.08).at(0, 0.22, 0.88).paint(olka.dark))
    olka.add(box(1.0, 2.1, 0.32, 0.1).at(0, 0.18, 0.66).paint(olka.dark, MATTE))
    olka.bumper(-1.26, z=0.72, wide=1.9, high=0.3, colour=olka.accent, ball_size=0)
    olka.add(ball(0.14, 0.1, 0.14).at(0.76, -1.14, 1.14).paint("FFF3B0").both())

    olka.add(box(1.8, 2.52, 1.46, 0.14).at(0, 0.2, 1.62).paint(olka.body))
    olka.add(box(1.83, 2.55, 0.13, 0.05).at(0, 0.2, 1.26).paint(olka.accent))
    olka.roof(0.2, 2.26, 2.12, 2.9, arch=0.22, thick=0.17)
    for y in (1.13, 0.62, -0.66):
        olka.window(0.9, y, 1.86, 0.46, 0.6, frame=CREAM)
    olka.window(0, 1.46, 1.86, 1.1, 0.6, frame=CREAM, side="back")
    door(olka)
    board(olka)

    face = olka.face(-1.14, 1.56, 0.94, ring="DCE6EA")
    face.look("1F9E6B", open=62)
    face.brows(HIGH, 0.055, olka.dark)
    face.nose(olka.accent)
    face.mouths(laugh, z=-0.33, wide=0.37, drop=0.34)
    olka.stand(-1.55, 1.55, 3.3, face=1.56, wheels=(0.72, 0.82))
    return olka


def door(olka):
    leaf = plate(rectangle(0.52, 1.22, 0.07), 0.08, 0.03, facing="x").paint(CREAM).at(0.9, -0.02, 1.6)
    split = box(0.03, 0.035, 0.5, 0.012).paint(olka.dark).at(0.94, -0.02, 1.28)
    olka.add((leaf + split).both())
    olka.window(0.93, -0.02, 1.88, 0.4, 0.52, frame=CREAM)


def board(olka):
    for y in (0.85, -0.4):
        olka.add(tube([(0.2, y, 2.5), (0.2, y, 2.86)], 0.07, bend=0).paint(olka.dark).both())
    olka.show("Show.Board", (0, 0.2, 2.86), "sway", amount=3, every=0.8, axis=(0, 0, 1))
    line = smooth([(0, -1.72), (0.24, -1.3), (0.4, -0.6), (0.42, 0.2), (0.34, 0.9), (0.14, 1.26), (-0.14, 1.26), (-0.34, 0.9), (-0.42, 0.2), (-0.4, -0.6), (-0.24, -1.3)], between=4)
    rocker = lambda x, y, z: (x, y, z + 0.04 * y * y * (y < 0) + 0.025 * y * y)
    deck = plate(line, 0.17, 0.07, fine=0.25).paint(olka.accent, low="E0603C")
    stripe = plate(rounded([(-0.05, -1.4), (0.05, -1.4), (0.05, 1.1), (-0.05, 1.1)], 0.04), 0.03, 0.012, fine=0.2).at(0, 0, 0.085).paint("FFF6DC")
    fin = plate(rounded([(0.85, -0.05), (1.15, -0.05), (1.25, -0.34)], 0.04), 0.08, 0.03, facing="x").paint("FFC93C")
    olka.add((deck + stripe + fin).warp(rocker).at(0, 0.25, 2.9), "Show.Board")
    olka.show("Show.Pole", (0, 0.35, 2.5), "sway", amount=5, every=0.6, axis=(1, 0, 0))
    olka.add(tube([(0, 0.35, 2.45), (0, 1.42, 3.24)], 0.05, bend=0).paint(STEEL, METAL) + ball(0.13).at(0, 1.44, 3.26).paint(olka.accent), "Show.Pole")
