"""Peldor, baker's engine 0-6-0: a baker's hat for a chimney, a shop for a cab, a brick oven for a boiler.
He wears a croissant for a moustache."""

from face import HIGH, laugh
from vehicle import *

BRICK, CRUST = "F3B27E", "D98A35"


def build():
    peldor = Vehicle("FFE3A8", "8A3F1E", "F2603C", "FFD9B0")
    peldor.wheels([1.02, 0.21, -0.6], 0.395)
    peldor.rods(1.02, -0.6, 0.395)
    peldor.frame(-1.22, 1.52)
    peldor.bumper(-1.5, colour=peldor.accent, buffers=peldor.body, stripes=["FFFFFF"] * 3)
    with detail(0.75):
        oven(peldor)
        shop(peldor)
        hat(peldor)

    face = peldor.face(-1.3, 1.5, ring=peldor.dark)
    face.look("7A4A22", height=0.14, open=60)
    face.brows(HIGH, 0.065, "9A5424")
    face.nose("FF8A70", 0.13, -0.1)
    for side in (1, -1):  # the croissant's two halves, of five ridges each
        for x, z, size in ((0.06, -0.27, 0.12), (0.17, -0.28, 0.11), (0.275, -0.265, 0.09), (0.36, -0.23, 0.065), (0.425, -0.18, 0.04)):
            ridge = ball(0.085, 0.09, size).turn(y=side * 25 * (x - 0.1) / 0.2).at(side * x, -0.07, z)
            face.add(face.drape(ridge.paint(CRUST, low="B5651E")))
    face.mouths(laugh, scale=0.75, z=-0.4, wide=0.2, drop=0.24, curl=0.03, teeth=(), tongue=0.5)
    peldor.stand(-1.75, 1.55, 3.4, face=1.5)
    return peldor


def oven(peldor):
    peldor.add(box(1.46, 1.5, 1.35, 0.22).at(0, -0.5, 1.56).paint(peldor.body, MATTE, low="F2C586"))
    for y, z in ((0.1, 2.0), (-0.25, 2.0), (-0.65, 2.0), (-1.0, 2.0), (0.1, 1.2), (-1.02, 1.65), (-1.0, 1.22), (0.12, 1.6)):
        brick = plate(rectangle(0.26, 0.13, 0.04), 0.05, 0.02, facing="x").paint(BRICK, MATTE)
        peldor.add(brick.at(0.725, y, z).both())
    arch = lambda wide, high: rounded([(-wide, 0), (wide, 0), (wide, high, wide * 0.98), (-wide, high, wide * 0.98)], 0.03)
    door = plate(arch(0.36, 0.82), 0.14, 0.05, holes=[arch(0.24, 0.66) + (0, 0.06)], facing="x").paint(peldor.dark)
    inside = plate(arch(0.27, 0.7) + (0, 0.04), 0.04, 0.01, facing="x").paint("4A1A10", MATTE)
    flame = plate(smooth([(-0.17, 0.08), (0, 0.06), (0.17, 0.08), (0.16, 0.26), (0.08, 0.36), (0.02, 0.54), (-0.08, 0.36), (-0.16, 0.3)], between=5), 0.07, 0.03, facing="x")
    glow = flame.scale(1, 0.55, 0.6).at(0.03, 0, 0.03)
    peldor.add((door + inside + flame.paint("FF7A1F").at(0.02) + glow.paint("FFD84A")).at(0.74, -0.45, 1.0).both())


def shop(peldor):
    peldor.add(box(1.5, 1.2, 1.4, 0.08).at(0, 0.88, 1.62).paint(peldor.dark))
    counter = plate(rectangle(0.86, 0.62, 0.06), 0.06, 0.02, facing="x").paint("FFF1CC", MATTE).at(0.75, 0.88, 1.78)
    shelf = box(0.2, 1.0, 0.09, 0.04).at(0.83, 0.88, 1.42).paint(peldor.body)
    loaves = [ball(0.11, 0.155, 0.13).at(0.82, 0.88 + y, 1.55).paint("E08A30", low="B5581C") for y in (-0.29, 0, 0.29)]
    cuts = [tube([(0.925, 0.88 + y - 0.03, 1.56), (0.9, 0.88 + y + 0.03, 1.63)], 0.016, around=6).paint("FFE3A8") for y in (-0.34, -0.26, -0.05, 0.03, 0.24, 0.32)]
    peldor.add(join([counter, shelf, *loaves, *cuts]).both())
    awning(peldor)


def awning(peldor):
    """Stripes that slope down to all sides and end in round flaps."""
    low, high, middle = (1.14, 0.88), (0.86, 0.62), 0.88
    peldor.add(box(2 * high[0], 2 * high[1], 0.12, 0.05).at(0, middle, 2.5).paint("FFF6E6"))
    for turn, wide, long_low, long_high, count in ((0, low[0], low[1], high[1], 7), (90, low[1], low[0], high[0], 5)):
        for side in (0, 180):
            for index in range(count):
                colour = "FFFFFF" if index % 2 else peldor.accent
                a, b = 2 * index / count - 1, 2 * (index + 1) / count - 1
                share = (high if turn == 0 else high[::-1])[0] / wide
                slope = stripe(a * wide, b * wide, share, long_low, long_high).paint(colour)
                flap = plate(rounded([(a * wide, 0.06), (b * wide, 0.06), (b * wide, -0.2, 0.15), (a * wide, -0.2, 0.15)], 0.01), 0.08, 0.03, facing="y")
                flap = flap.at(0, -long_low, 2.1).paint(colour)
                peldor.add((slope + flap).turn(z=turn + side).at(0, middle, 0))


def stripe(left, right, share, low, high):
    """One slanted cloth from the lower edge at 2.12 to the upper one at 2.52."""
    cloth = box(1, 1, 0.08, 0.03, fine=0.5)

    def lay(x, y, z):
        up = 0.5 + y
        across = left + (right - left) * (0.5 + x)
        return across * (1 + (share - 1) * up), -(low + (high - low) * up), 2.12 + 0.4 * up + z

    return cloth.warp(lay)


def hat(peldor):
    peldor.show("Show.Hat", (0, -0.66, 2.2), "grow", on="boost", amount=0.22, every=0.5)
    band = lathe([(0.42, 0), (0.48, 0.56), (0, 0.56)], 0.05, around=36).paint("FFFFFF", MATTE, low="DDE3F4")
    hem = hoop(0.465, 0.03, 0.1).turn(x=90).at(0, 0, 0.42).paint("F2E4D2", MATTE)
    puffs = [ball(0.4, 0.4, 0.36).at(0.42 * math.cos(a), 0.42 * math.sin(a), 0.8) for a in np.radians(np.arange(0, 360, 60))]
    crown = join([*puffs, ball(0.5, 0.5, 0.42).at(0, 0, 0.86)]).paint("FFFFFF", MATTE)
    peldor.add((band + hem + crown).at(0, -0.66, 2.16), "Show.Hat")
    peldor.anchor("CHIMNEY", (0, -0.66, 3.45))
