"""Brannok, forest engine 2-4-4-0: the longest boiler, a chimney like a barrel, and a beard for a cowcatcher."""

from face import laugh
from vehicle import *

GINGER = "E8782A"


def build():
    brannok = Vehicle("1E8A4C", "4A2A1C", "E8924A", "F6CFA0")
    brannok.wheels([1.72, 0.92, -0.02, -0.82], 0.385)
    brannok.wheels([-1.45], 0.27, spokes=6)
    brannok.rods(1.72, 0.92, 0.385)
    brannok.rods(-0.02, -0.82, 0.385)
    brannok.frame(-1.75, 2.2, colour=brannok.dark)
    brannok.bumper(-1.85, wide=1.9, colour=brannok.dark, ball_size=0.2)

    brannok.boiler(-1.7, 1.0, radius=0.78, bands=[0.7, 0.0, -0.7, -1.25])
    for y in (0.36, -0.36):
        brannok.add(lathe([(0.23, 0), (0.23, 0.26), (0, 0.26)], 0.2, around=24).at(0, y, 2.22).paint(brannok.accent, METAL))
    barrel = [(0.24, 0), (0.28, 0.12), (0.55, 0.56), (0.44, 0.96)]
    brannok.chimney(-1.08, 2.16, barrel, lip=0.1, curved=False)
    brannok.add(hoop(0.545, 0.035, 0.1).turn(x=90).at(0, -1.08, 2.72).paint(brannok.accent, METAL))
    brannok.add(box(1.56, 1.2, 1.45, 0.08).at(0, 1.56, 1.64).paint(brannok.body))
    brannok.window(0.78, 1.56, 1.88, 0.64, 0.62)
    brannok.window(0, 2.16, 1.9, 0.9, 0.5, side="back")
    roof = box(2.3, 1.78, 0.3, 0.08).warp(lambda x, y, z: (x * (1 - 0.5 * (z + 0.15)), y * (1 - 0.55 * (z + 0.15)), z))
    brannok.add(roof.at(0, 1.56, 2.46).paint(brannok.dark))

    face = brannok.face(-1.74, 1.52)
    face.look("5A8A2E", open=58)
    face.brows([(0.1, 0.5), (0.29, 0.57), (0.51, 0.46)], 0.115, "C0602A", surface=MATTE)
    face.nose("FF8A70", 0.135, -0.1)
    for side in (1, -1):
        lock = [(side * x, -0.07, z) for x, z in ((0.02, -0.24), (0.2, -0.245), (0.38, -0.31), (0.5, -0.27))]
        face.add(face.drape(tube(lock, [0.07, 0.1, 0.07, 0.025], between=5).paint(GINGER, MATTE)))
    face.mouths(laugh, scale=0.8, z=-0.38, wide=0.27, drop=0.25, curl=0.03, tooth=0.07)
    beard(brannok)
    brannok.stand(-2.2, 2.25, 3.3, face=1.5)
    return brannok


def beard(brannok):
    """Fat locks that grow from the face's ring and run together in a point above the sleepers."""
    brannok.show("Show.Beard", (0, -1.8, 0.9), "sway", amount=5, every=0.8, axis=(0, 0, 1))
    for index, x in enumerate(np.linspace(-0.66, 0.66, 9)):
        side = 1 - (x / 0.7) ** 2
        root = 1.58 - math.sqrt(0.9**2 - x**2)
        tip = (x * 0.25, -1.98 - 0.1 * side, 0.08 + 0.42 * abs(x))
        path = [(x, -1.74, root), (x, -1.95 - 0.06 * side, root - 0.1), (x * 0.8, -2.03 - 0.12 * side, 0.4 + 0.2 * abs(x)), tip]
        colour = GINGER if index % 2 else "F08E3C"
        brannok.add(tube(path, [0.1, 0.14, 0.12, 0.035], between=4).paint(colour, MATTE), "Show.Beard")
