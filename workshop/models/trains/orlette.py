"""Orlette, merry-go-round engine 2-4-0: a striped tent with a flag, under which three wooden horses go round."""

from face import HIGH, smile
from vehicle import *

MIDDLE = 0.5


def build():
    orlette = Vehicle("FF9CC2", "9C1D55", "FFD36B", "FFE8D8")
    orlette.wheels([1.02, 0.1], 0.42, spokes=10)
    orlette.wheels([-0.8], 0.33, spokes=8)
    orlette.rods(1.02, 0.1, 0.42)
    orlette.frame(-1.3, 1.52)
    orlette.bumper(-1.46, colour=orlette.dark, stripes=[orlette.body] * 3)
    orlette.boiler(-1.2, -0.35, z=1.5, radius=0.74, bands=[-0.72])
    orlette.chimney(-0.8, 2.15, [(0.22, 0), (0.2, 0.2), (0.25, 0.42)], lip=0.08)
    carousel(orlette)
    tent(orlette)

    face = orlette.face(-1.3, 1.5, 0.98)
    face.look("C03A8A", open=54, lashes=3)
    face.brows(HIGH, 0.045, orlette.dark)
    face.nose("FF8A70", 0.1)
    face.mouths(smile, z=-0.37, wide=0.29)
    face.add(face.drape(ball(0.028, 0.02, 0.028).at(0.41, 0, -0.36)).paint("6B1F3A"))
    orlette.stand(-1.7, 1.55, 3.3, face=1.5)
    return orlette


def carousel(orlette):
    floor = lathe([(0, 0), (1.0, 0), (1.0, 0.12), (0, 0.12)], 0.05, around=40).at(0, MIDDLE, 0.93)
    orlette.add(floor.paint(orlette.body))
    pillar = lathe([(0.3, 0), (0.26, 0.1), (0.26, 1.0), (0.32, 1.16)], 0.05, around=28).at(0, MIDDLE, 1.04)
    stripes = lambda centre: np.floor(np.arctan2(centre[:, 1] - MIDDLE, centre[:, 0]) / (math.pi / 7)) % 2 < 1
    orlette.add(pillar.paint(orlette.dark).paint_where(stripes, orlette.accent))
    orlette.show("Show.Horses", (0, MIDDLE, 1.05), "spin", every=2.5, alone=True)
    for index, colour in enumerate(("8FE3FF", "FFFFFF", "C6AEFA")):
        turn = 120 * index + 90
        place = horse(colour).scale(1.25).at(0.66, 0, 0.45 + 0.08 * (index == 1)) + pole(orlette).at(0.66, 0, 0)
        orlette.add(place.turn(z=turn).at(0, MIDDLE, 1.05), "Show.Horses")


def pole(orlette):
    return tube([(0, 0, 0), (0, 0, 1.16)], 0.04, bend=0, around=8).paint("FFC93C", METAL)


def horse(colour):
    """Gallops towards -y."""
    body = ball(0.12, 0.24, 0.13).paint(colour)
    neck = tube([(0, -0.14, 0.04), (0, -0.24, 0.2), (0, -0.25, 0.3)], [0.1, 0.075, 0.07]).paint(colour)
    head = tube([(0, -0.24, 0.32), (0, -0.4, 0.24)], [0.085, 0.062], bend=0).paint(colour)
    ears = lathe([(0.03, 0), (0.006, 0.09)], 0.01, around=8).at(0.045, -0.23, 0.38).paint(colour).both()
    eyes = ball(0.02).at(0.075, -0.3, 0.33).paint("2B1440").both()
    legs = [
        tube([(0.07, y, -0.06), (0.075, y + bend, -0.2), (0.075, y + fold, -0.3)], [0.05, 0.038, 0.042], around=8, between=2).paint(colour).both()
        for y, bend, fold in ((-0.15, -0.09, -0.03), (0.16, 0.03, 0.12))
    ]
    mane = tube([(0, -0.21, 0.4), (0, -0.14, 0.28), (0, -0.08, 0.12)], [0.04, 0.06, 0.04]).paint("FFB52E")
    tail = tube([(0, 0.22, 0.05), (0, 0.33, 0.02), (0, 0.36, -0.14)], [0.04, 0.055, 0.025]).paint("FFB52E")
    saddle = ball(0.126, 0.1, 0.06).at(0, 0.02, 0.09).paint("FF4F7E")
    return join([body, neck, head, ears, eyes, *legs, mane, tail, saddle])


def tent(orlette):
    """Sixteen stripes and as many flaps."""
    wedges = 16
    profile = smooth([(1.24, 2.1), (0.84, 2.42), (0.4, 2.78), (0.08, 3.08)], False, 3)
    cloth = lathe(profile, 0, around=4 * wedges, fine=0.4).at(0, MIDDLE, 0)
    odd = lambda centre: np.floor(np.arctan2(centre[:, 1] - MIDDLE, centre[:, 0]) / (2 * math.pi / wedges)) % 2 < 1
    orlette.add(cloth.paint("FFF6E6").paint_where(odd, "FF86B4"))
    under = lathe([(0, 2.2), (1.2, 2.12)], 0, around=32).at(0, MIDDLE, 0)
    orlette.add(under.paint(orlette.dark, MATTE))
    wide = 1.22 * math.tan(math.pi / wedges)
    flap = plate(rounded([(-wide, 0.09), (-wide, -0.2, 0.2), (wide, -0.2, 0.2), (wide, 0.09)], 0.02), 0.08, 0.03, facing="y")
    for index in range(wedges):
        colour = orlette.accent if index % 2 else orlette.dark
        orlette.add(flap.at(0, -1.21, 2.1).turn(z=360 * (index + 0.5) / wedges).at(0, MIDDLE, 0).paint(colour))
    orlette.add(ball(0.12).at(0, MIDDLE, 3.1).paint("FFC93C", METAL))
    orlette.add(tube([(0, MIDDLE, 3.1), (0, MIDDLE, 3.42)], 0.04, bend=0, around=8).paint("FFC93C", METAL))
    orlette.show("Show.Flag", (0, MIDDLE, 3.3), "sway", amount=25, every=0.5)
    flag = plate(rounded([(0.02, 0.13), (0.02, -0.13), (0.46, 0)], 0.03), 0.07, 0.03, facing="x")
    orlette.add(flag.at(0, MIDDLE, 3.3).paint("F2304A"), "Show.Flag")
