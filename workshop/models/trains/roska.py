"""Roska, snow-blower 0-6-0: her face sits in a great fan of ten blades; a bent pipe throws snowballs."""

from face import HIGH, laugh
from vehicle import *

MIDDLE = 1.36


def build():
    roska = Vehicle("DDF1FF", "2B4FA8", "FF4F7E", "FFE2D0")
    roska.wheels([1.28, 0.56, -0.16], 0.35, rim=roska.body)
    roska.rods(1.28, -0.16, 0.35)
    roska.frame(-0.7, 1.78, top=0.86)
    roska.boiler(-0.75, 0.5, z=1.36, radius=0.64, bands=[0.1, -0.36])
    roska.add(box(1.5, 1.22, 1.12, 0.08).at(0, 1.08, 1.4).paint(roska.dark))
    roska.window(0.75, 1.08, 1.5, 0.52, 0.5)
    roska.window(0, 1.69, 1.5, 0.86, 0.44, side="back")
    snow_roof(roska)
    fan(roska)
    pipe(roska)

    face = roska.face(-1.5, MIDDLE, 0.84)
    face.look("2B6FD8", open=60)
    face.brows(HIGH, 0.055, roska.dark)
    face.nose(roska.accent)
    face.mouths(laugh, z=-0.33, drop=0.3, teeth=((0.14, 0.45), (0.6, 0.86)), tooth=0.11)
    roska.stand(-1.75, 1.82, 3.2, face=MIDDLE)
    return roska


def snow_roof(roska):
    def lie(x, y, z):
        edge = np.maximum(np.abs(x) / 0.98, np.abs(y) / 0.86)
        drips = 0.13 * np.abs(np.cos(4.5 * np.arctan2(y / 0.86, x / 0.98))) * (z < 0.05) * np.clip(edge * 4 - 3, 0, 1)
        return x, y, z + 0.3 * (1 - (x / 1.05) ** 2) * (1 - (y / 0.92) ** 2) - drips

    roska.add(box(1.96, 1.72, 0.34, 0.16, fine=0.09).warp(lie).at(0, 1.08, 1.98).paint("FFFFFF", MATTE, low="CFE4F8"))


def fan(roska):
    """The drum stands still; the blades spin like a flower in the wind."""
    drum = round_along([(0.8, 0.72), (1.02, 0.74), (1.27, 1.12), (1.27, 1.24), (0, 1.24)], 0.05, around=40).at(0, 0, MIDDLE)
    turn = lambda centre: np.floor(np.arctan2(centre[:, 2] - MIDDLE, centre[:, 0]) / (math.pi / 10)) % 2 < 1
    roska.add(drum.paint(roska.accent).paint_where(lambda centre: turn(centre) & (centre[:, 1] > -1.09) & (np.hypot(centre[:, 0], centre[:, 2] - MIDDLE) > 1.02), "FFFFFF"))
    rim = tube(circle_path(1.2), 0.1, closed=True, between=2).turn(x=90).at(0, -1.26, MIDDLE).paint(roska.dark)
    back = round_along([(1.2, 1.2), (1.2, 1.26), (0, 1.27)], 0.02, around=32).at(0, 0, MIDDLE).paint(roska.dark)
    roska.add(rim + back)
    roska.show("Show.Fan", (0, -1.32, MIDDLE), "spin", every=0.9, axis=(0, 0, 1), alone=True)
    petal = smooth([(-0.13, 0.6), (0.13, 0.6), (0.24, 0.85), (0.27, 1.02), (0.14, 1.1), (-0.14, 1.1), (-0.22, 1.0), (-0.17, 0.8)], between=4)
    for index in range(10):
        blade = plate(petal, 0.13, 0.05, facing="y").warp(lambda x, y, z: (x, y + 0.35 * x, z))
        colour = roska.accent if index % 2 else "F4FBFF"
        roska.add(blade.turn(y=36 * index).at(0, -1.36, MIDDLE).paint(colour), "Show.Fan")


def pipe(roska):
    bend = [(0, -0.9, 2.2), (0, -0.86, 2.62), (0, -0.62, 2.95), (0, -0.2, 3.05), (0, 0.1, 3.03)]
    roska.add(tube(bend, 0.17, around=16, ends=False).paint(roska.dark))
    collar = round_along([(0.14, -0.09), (0.24, -0.09), (0.24, 0.09), (0.14, 0.09)], 0.05, around=24)
    roska.add(collar.at(0, 0.08, 3.03).paint(roska.accent))
    for place, size in (((0, 0.22, 3.02), 0.17), ((0.08, 0.42, 2.92), 0.14), ((-0.07, 0.38, 3.12), 0.12)):
        roska.add(ball(size).at(*place).paint("FFFFFF", MATTE))
    roska.anchor("CHIMNEY", (0, 0.45, 3.05), turn=180)
