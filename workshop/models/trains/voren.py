"""Voren, steam engine 2-4-0: a wide funnel, a curved cab roof, a star lamp that swells when he is happy."""

from face import HIGH, laugh
from vehicle import *


def build():
    voren = Vehicle("E8303A", "26345E", "FFC93C", "FFDFB4")
    voren.wheels([0.98, 0.05], 0.43)
    voren.wheels([-0.84], 0.32, spokes=7)
    voren.rods(0.98, 0.05, 0.43)
    voren.frame(-1.35, 1.5)
    voren.bumper(-1.5, stripes=["FFFFFF", "FFC93C", "FFFFFF", "FFC93C", "FFFFFF"])
    cowcatcher(voren)

    voren.boiler(-1.25, 0.4, bands=[0.14, -0.52])
    cab(voren)
    voren.add(lathe([(0.2, 0), (0.2, 0.16), (0.1, 0.3), (0, 0.32)], 0.05).at(0, -0.14, 2.2).paint("FFB52E", METAL))
    voren.add(ball(0.09).at(0, -0.14, 2.56).paint("FFB52E", METAL))
    voren.chimney(-0.77, 2.1, [(0.27, 0), (0.23, 0.35), (0.3, 0.62), (0.5, 0.92)], lip=0.1)

    face = voren.face(-1.36, 1.5)
    face.look("2F7DEB", open=58, height=0.1)
    face.brows(HIGH)
    face.nose(voren.accent)
    face.mouths(laugh, z=-0.35, drop=0.31)

    voren.show("Show.Star", (0, -1.36, 2.56), "grow", on="happy", amount=0.3, every=0.4)
    lamp = plate(star(0.3, 0.55), 0.14, 0.05, facing="y").paint("FFC93C", METAL)
    lamp += ball(0.11, 0.1, 0.11).at(0, -0.08, 0).paint("FFFBE0")
    voren.add(lamp.at(0, -1.36, 2.56), "Show.Star")
    voren.stand(-1.75, 1.55, 3.1, face=1.5)
    return voren


def cab(voren):
    voren.add(box(1.56, 1.22, 1.4, 0.08).at(0, 0.86, 1.62).paint(voren.body))
    voren.window(0.78, 0.86, 1.9, 0.56, 0.62)
    voren.window(0, 1.47, 1.9, 0.9, 0.5, side="back")
    voren.emblem(star(0.2, 0.5), 0.78, 0.86, 1.25)
    voren.roof(0.86, 2.27, 2.2, 1.8, trim="FFB52E")


def cowcatcher(voren):
    low = [(-0.78, -1.72, 0.12), (0, -1.86, 0.12), (0.78, -1.72, 0.12)]
    voren.add(tube(low, 0.065).paint(voren.accent))
    for x in np.linspace(-0.66, 0.66, 7):
        foot = -1.86 + 0.14 * (x / 0.78) ** 2
        voren.add(tube([(x * 0.8, -1.5, 0.5), (x, foot, 0.13)], 0.05, bend=0.01, around=8).paint(voren.accent))
