"""Quillo, sailing trolley: a tiny flat cart under a giant feather. He carries two apples and shares one."""

from face import HIGH, smile
from vehicle import *


def build():
    quillo = Vehicle("B8713C", "5A3018", "19B8A6", "FFE2BE")
    quillo.wheels([0.66, -0.5], 0.39)
    quillo.add(box(1.86, 2.1, 0.2, 0.09).at(0, 0.18, 0.9).paint("CF8A4E", low="B8713C"))
    for x in (-0.46, 0, 0.46):
        quillo.add(box(0.03, 1.96, 0.04, 0.012).at(x, 0.18, 0.995).paint(quillo.dark, MATTE))
    quillo.add(box(0.94, 1.9, 0.36, 0.1).at(0, 0.12, 0.68).paint(quillo.dark, MATTE))
    quillo.bumper(-0.98, z=0.62, wide=1.6, colour=quillo.dark, ball_size=0.17)
    drum(quillo)
    crate(quillo)
    feather(quillo)

    face = quillo.face(-0.94, 1.5, 0.9, ring=quillo.dark)
    face.look("2E9E6B", open=66, turn=(0, 9))
    face.brows(HIGH, 0.05, "7A4522")
    face.nose("FF8A70")
    face.mouths(smile, z=-0.37, wide=0.27)
    quillo.stand(-1.3, 1.25, 3.4, face=1.5, wheels=(0.72, 0.66))
    return quillo


def drum(quillo):
    """The barrel behind his face: staves under two hoops."""
    barrel = round_along([(0, 0.2), *smooth([(0.66, 0.2), (0.74, 0.4), (0.77, 0.65), (0.75, 0.92)], False, 2)], 0.04, around=36).at(0, 0, 1.5)
    stave = lambda centre: np.floor(np.arctan2(centre[:, 2] - 1.5, centre[:, 0]) / (math.pi / 9)) % 2 < 1
    quillo.add(barrel.paint("C98048").paint_where(stave, "AE6633"))
    quillo.add(hoop(0.735, 0.035, 0.09).at(0, -0.38, 1.5).paint(quillo.dark))


def crate(quillo):
    quillo.add(box(0.86, 0.62, 0.32, 0.05).at(0, 0.84, 1.14).paint("C98048"))
    for z in (1.06, 1.22):
        quillo.add(box(0.9, 0.66, 0.05, 0.02).at(0, 0.84, z).paint(quillo.dark))
    for x, lean in ((-0.2, 12), (0.2, -14)):
        apple = lathe([(0, -0.17), (0.1, -0.18), (0.21, -0.02), (0.17, 0.15), (0.05, 0.12), (0, 0.1)], 0.09, around=20).paint("F0283C")
        stalk = tube([(0, 0, 0.08), (0.02, 0, 0.25)], 0.022, bend=0, around=6).paint(quillo.dark)
        leaf = ball(0.09, 0.045, 0.02).turn(y=-25).at(0.1, 0, 0.22).paint("5FBF3A")
        quillo.add((apple + stalk + leaf).turn(y=lean).at(x, 0.84, 1.42))


def feather(quillo):
    """Both its halves are swept back, so that it is broad from the side and from the front."""
    quillo.show("Show.Feather", (0, 0.24, 1.0), "sway", amount=6, every=1.4, axis=(1, 0, 0))

    def blow(x, y, z):
        return x, y + 0.95 * np.sqrt(x * x + 0.01) + 0.1 * z + 0.12 * z * z, z - 0.02 * z * z

    low = [(0, 0.32), (0.34, 0.42), (0.56, 0.72), (0.6, 1.1), (0.38, 1.06), (0.66, 1.22), (0.66, 1.8), (-0.66, 1.8), (-0.68, 1.3), (-0.4, 1.12), (-0.62, 1.1), (-0.6, 0.82), (-0.34, 0.66), (-0.46, 0.52)]
    high = [(0.68, 1.72), (0.52, 2.2), (0.24, 2.52), (0, 2.66), (-0.24, 2.52), (-0.52, 2.2), (-0.68, 1.72)]
    parts = [
        plate(rounded(low, 0.07), 0.11, 0.045, facing="y", fine=0.2).paint("3CD6C0", low="0E8C92"),
        plate(smooth(high[:-1] + [high[-1]], True, 3)[:-3], 0.15, 0.05, facing="y", fine=0.2).paint("FFE45A"),
        tube([(0, 0, z) for z in np.linspace(0.25, 2.35, 9)], np.linspace(0.062, 0.03, 9), around=8, between=1).paint("FFF6DC"),
        tube([(0, 0, -0.1), (0, 0, 0.35)], 0.085, bend=0).paint(quillo.dark),
    ]
    for side in (1, -1):
        for z in (0.62, 1.3, 1.95):
            for face in (0.06, -0.06):
                parts.append(tube([(0, face, z), (side * 0.22, face, z + 0.13), (side * 0.4, face, z + 0.28)], 0.02, around=6, between=2).paint("DFF8EE"))
    quillo.add(join(parts).warp(blow).at(0, 0.24, 1.0), "Show.Feather")
