"""Haldo, crane engine 2-6-0: the jib reaches over his head and holds a lantern out in front."""

from face import smile
from vehicle import *


def build():
    haldo = Vehicle("5B6F9C", "2A3350", "FFC21F", "F3CDA6")
    haldo.wheels([1.2, 0.37, -0.46], 0.4)
    haldo.wheels([-1.1], 0.29, spokes=6)
    haldo.rods(1.2, -0.46, 0.4)
    haldo.frame(-1.3, 1.78, colour=haldo.dark)
    haldo.bumper(-1.5, colour=haldo.accent, buffers=haldo.body, stripes=[haldo.dark] * 3)
    haldo.boiler(-1.25, 0.5, z=1.46, radius=0.72, bands=[-0.12, -0.78])
    haldo.add(box(1.56, 1.24, 1.2, 0.08).at(0, 1.08, 1.52).paint(haldo.body))
    haldo.window(0.78, 1.08, 1.62, 0.58, 0.5)
    haldo.window(0, 1.7, 1.62, 0.9, 0.44, side="back")
    haldo.roof(1.08, 2.06, 2.0, 1.5, arch=0.3)
    haldo.chimney(1.25, 2.3, [(0.2, 0), (0.18, 0.3), (0.2, 0.56)], lip=0.09)
    jib(haldo)

    face = haldo.face(-1.36, 1.46, 0.96)
    face.look("4A6FB0", size=0.28, height=0.12, open=32)
    face.brows([(0.08, 0.52), (0.28, 0.56), (0.52, 0.47)], 0.095, "FFFFFF", surface=MATTE)
    face.nose("FF8A70", 0.16, -0.1)
    face.mouths(smile, z=-0.4)
    haldo.stand(-1.75, 1.85, 3.4, face=1.46)
    return haldo


def jib(haldo):
    """Two boxed beams with holes in their flanks; the lantern hangs from the tip."""
    for (y, z), (far_y, far_z), holes in (((0.62, 2.2), (-0.72, 3.12), 4), ((-0.72, 3.12), (-2.2, 3.2), 3)):
        long = math.hypot(far_y - y, far_z - z)
        slope = math.degrees(math.atan2(far_z - z, y - far_y))
        beam = box(0.26, long, 0.26, 0.06).paint(haldo.accent)
        spots = [
            plate(rectangle(long / holes * 0.62, 0.13, 0.06), 0.28, 0.01, facing="x").at(0, (k + 0.5) * long / holes - long / 2, 0)
            for k in range(holes)
        ]
        haldo.add((beam + join(spots).paint(haldo.dark)).turn(x=-slope).at(0, (y + far_y) / 2, (z + far_z) / 2))
    for y, z, size in ((-0.72, 3.14, 0.2), (-2.2, 3.2, 0.17)):
        haldo.add(lathe([(0, -0.2), (size, -0.2), (size, 0.2), (0, 0.2)], 0.06, around=24).turn(y=90).at(0, y, z).paint(haldo.dark))
    haldo.add(box(0.6, 0.5, 0.3, 0.1).at(0, 0.62, 2.3).paint(haldo.dark))

    haldo.show("Show.Lantern", (0, -2.2, 3.1), "sway", amount=14, every=1.2, axis=(1, 0, 0))
    rope = tube([(0, 0, 0), (0, 0, -0.2)], 0.05, bend=0).paint(haldo.dark)
    hood = lathe([(0.3, -0.4), (0.12, -0.17), (0, -0.16)], 0.05, around=24).paint(haldo.dark)
    light = lathe([(0.19, -0.8), (0.23, -0.6), (0.2, -0.38)], 0.06, around=24).paint("FFF6B8", low="FFDC5E")
    foot = lathe([(0, -0.94), (0.28, -0.94), (0.28, -0.8), (0, -0.8)], 0.05, around=24).paint(haldo.dark)
    bars = [tube([(0.235 * x, 0.235 * y, -0.84), (0.235 * x, 0.235 * y, -0.38)], 0.03, bend=0, around=6, ends=False) for x, y in ((1, 0), (0, 1), (-1, 0), (0, -1))]
    lantern = join([rope, hood, light, foot, join(bars).turn(z=45).paint(haldo.dark)])
    haldo.add(lantern.scale(0.88).at(0, -2.2, 3.1), "Show.Lantern")
    haldo.anchor("LANTERN", (0, -2.2, 2.5))
