"""Winsa, propeller railcar: a drop, round in front, pointed behind. Her propeller blows soap bubbles."""

from face import HIGH, laugh
from vehicle import *

MIDDLE = 1.46


def build():
    winsa = Vehicle("55C1F7", "1E4E8C", "FFE65A", "FFE0C8")
    winsa.wheels([0.2, -0.52, -1.24], 0.33, spokes=0)
    winsa.add(box(1.5, 2.3, 0.3, 0.13).at(0, -0.5, 0.66).paint(winsa.dark))
    hull(winsa)
    winsa.bumper(-1.72, z=0.64, wide=1.5, high=0.26, colour=winsa.dark, ball_size=0.15)
    propeller(winsa)

    face = winsa.face(-1.72, MIDDLE, 0.96, ring="2F9BE6")
    winsa.add(hoop(0.86, 0.05, 0.16).at(0, -1.44, MIDDLE).paint("FFFFFF"))
    face.look("1F6FD0", open=60, lashes=3)
    face.brows(HIGH, 0.045, winsa.dark)
    face.nose("FF8A70")
    face.mouths(laugh, z=-0.34, wide=0.37, drop=0.32)
    winsa.stand(-2.1, 1.1, 2.4, face=MIDDLE, wheels=(0.72, 0.2))
    return winsa


def hull(winsa):
    profile = smooth([(0.02, -1.62), (0.2, -1.35), (0.46, -0.8), (0.68, -0.1), (0.81, 0.7), (0.84, 1.3), (0.82, 1.7)], False, 3)
    drop = round_along(profile, 0, around=40, fine=0.3).at(0, 0, MIDDLE).paint(winsa.body)
    belly = lambda centre: np.arctan2(centre[:, 2] - MIDDLE, np.abs(centre[:, 0])) < -0.62
    winsa.add(drop.paint_where(belly, "FFFFFF"))
    fin = [(0.3, 0), (-0.42, 0), (-0.36, 0.36), (-0.14, 0.34), (0.08, 0.2)]
    winsa.add(plate(rounded(fin, 0.05), 0.2, 0.07, facing="x").at(0, -0.1, MIDDLE + 0.66).paint("FFFFFF"))
    long, wide = profile[:, 1], profile[:, 0]
    for y, radius in ((0.62, 0.09), (0.14, 0.12), (-0.4, 0.15), (-1.0, 0.17)):
        ahead, here = np.interp((-y + 0.1, -y), long, wide)
        slant = math.degrees(math.atan2(ahead - here, 0.1))
        winsa.porthole(here, y, MIDDLE + 0.05, radius, frame="FFFFFF", slant=slant)


def propeller(winsa):
    winsa.show("Show.Propeller", (0, 1.66, MIDDLE), "spin", every=0.4, axis=(0, 0, 1), alone=True)
    near = [(-0.07, 0.08), (0.07, 0.08), (0.19, 0.4), (0.2, 0.72), (-0.2, 0.72), (-0.19, 0.4)]
    far = [(-0.2, 0.74), (0.2, 0.74), (0.15, 0.98, 0.12), (0, 1.12, 0.1), (-0.15, 0.98, 0.12)]
    blade = plate(rounded(near, 0.05), 0.1, 0.04, facing="y").paint(winsa.accent)
    blade += plate(rounded(far, 0.02), 0.1, 0.04, facing="y").paint("FF5A70")
    blade = blade.warp(lambda x, y, z: (x, y + 0.45 * x, z))
    for turn in (0, 120, 240):
        winsa.add(blade.turn(y=turn).at(0, 1.66, MIDDLE), "Show.Propeller")
    winsa.add(ball(0.17, 0.22, 0.17).at(0, 1.68, MIDDLE).paint("FFC93C", METAL), "Show.Propeller")
    winsa.anchor("CHIMNEY", (0, 1.95, MIDDLE), turn=180)
