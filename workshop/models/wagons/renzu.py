"""Renzu's wagon: a small observatory, whose telescope turns to the finish."""

from vehicle import *


def build():
    wagon = Vehicle("CDB8FA", "3B3A8C", "5FE3B8")
    wagon.flatcar(deck=wagon.dark, wheel=wagon.accent)
    wagon.add(box(1.56, 1.62, 0.62, 0.16).at(0, 0, 1.18).paint(wagon.body))
    wagon.add(box(1.6, 1.66, 0.1, 0.045).at(0, 0, 1.0).paint(wagon.accent))
    for y in (-0.48, -0.16, 0.16, 0.48):
        wagon.emblem(star(0.12, 0.5, soft=0.025), 0.78, y, 1.26, "FFD36B", 0.05)

    wagon.show("Show.Telescope", (0, 0, 1.48), "look", on="finish", amount=180)
    dome = lathe([(0.7, 0), *[(0.7 * math.cos(a), 0.1 + 0.62 * math.sin(a)) for a in np.linspace(0, math.pi / 2, 10)]], 0, around=40, fine=9)
    wagon.add(dome.at(0, 0, 1.46).paint(wagon.dark), "Show.Telescope")
    wagon.add(hoop(0.72, 0.045, 0.1).turn(x=90).at(0, 0, 1.52).paint("FFD36B", METAL), "Show.Telescope")
    slit = [(0, -0.67 * math.cos(a), 0.1 + 0.6 * math.sin(a)) for a in np.linspace(0.12, 1.75, 9)]
    wagon.add(tube(slit, 0.075, around=10, between=2).scale(2.1, 1, 1).at(0, 0, 1.45).paint("FFE9A8"), "Show.Telescope")
    barrel = lathe([(0.13, -0.25), (0.13, 0.34), (0.17, 0.36), (0.17, 0.6), (0.24, 0.64), (0.24, 1.02), (0.18, 1.02), (0.17, 0.96)], 0.04, around=24)
    glass = ball(0.18, 0.18, 0.07).at(0, 0, 0.96).paint("8FE3FF")
    tele = barrel.paint(wagon.accent).paint_where(lambda centre: centre[:, 2] > 0.61, wagon.dark) + glass
    wagon.add(tele.turn(x=48).at(0, -0.3, 1.85), "Show.Telescope")
    return wagon
