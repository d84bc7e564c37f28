"""Friends and props of DARING_DOCKS: a harbour full of helpful giants. The water line of floating ones is at z = 0."""

import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))

import numpy as np  # noqa: E402

from bench import run  # noqa: E402
from clay import Clay  # noqa: E402
from face import eyeball, laugh, round_mouth, smile  # noqa: E402
from friends import Wall, face_on  # noqa: E402
from kit import *  # noqa: E402, F403
from parts import BRASS, PLUM, WHITE, door, porthole, ring, tall_house, window  # noqa: E402

RED, BLUE, NAVY, YELLOW, CREAM, TEAL, ORANGE, PINK, VIOLET = (
    "F5554A", "3F8CFF", "26408C", "FFC93C", "FFF6E6", "17B5A6", "FF8A3D", "FF6FA8", "8B5CF0",
)  # fmt: skip


def hooksby():
    """The crane. His upper part, the node Cab, turns on his legs. A bathtub swings from the tip of his arm,
    which is 26 long; it hangs 10.5 above his feet."""
    model = Model(reach=3)
    for x in (1, -1):
        for y in (1, -1):
            model.add(tube([(3.1 * x, 3.1 * y, -2), (2.3 * x, 2.3 * y, 11.2)], 0.62, bend=0, around=20).paint(RED))
            model.add(ball(1.0, 1.0, 0.6).at(2.95 * x, 2.95 * y, 0.2).paint(CREAM))
    for z, out in ((3.6, 2.75), (7.4, 2.5)):
        frame = [(out, out, z), (-out, out, z), (-out, -out, z), (out, -out, z)]
        model.add(tube(frame, 0.34, closed=True, bend=0.2, around=12).paint(CREAM))
    model.add(box(7, 7, 1, 0.3, 2).at(0, 0, 11.6).paint(NAVY))
    model.add(lathe([(0, 12), (2.2, 12), (2.2, 12.5), (0, 12.5)], 0.1, around=48).paint(BRASS, METAL))

    model.moving("Cab", (0, 0, 12.3))
    model.add(box(5.4, 4.8, 5.2, 0.7, 1.2).at(0, 0, 15.1).paint(YELLOW, low="FFA51F"), "Cab")
    face_on(model, Wall(-2.4), (0, 15.5), 2.7, YELLOW, "2F7DEB", laugh, eye=0.36, cheeks=(0.68, -0.3, 0.18), node="Cab", eyes="Eye", height=-0.42, wide=0.34, drop=0.25)
    model.add(box(6.2, 5.6, 0.7, 0.3, 2).at(0, 0, 17.9).paint(RED), "Cab")
    for side in (1, -1):
        pane = window(1.5, 1.7).turn(z=90 * side).at(2.72 * side, 0.3, 15.8)
        model.add(pane, "Cab")
    # The arm: two fat beams that meet at the wheel on its tip.
    for side in (1, -1):
        beam = tube([(1.15 * side, 6.5, 18.9), (1.0 * side, -2, 19), (0.32 * side, -26, 21.6)], [0.55, 0.55, 0.36], bend=0, around=14)
        model.add(beam.paint("FFC93C"), "Cab")
    for k in range(9):
        share = (k + 0.5) / 9
        y = -1 - 23.5 * share
        model.add(box(2.3 - 1.3 * share, 0.6, 0.5, 0.2, 2).at(0, y, 19.05 + 2.6 * share).paint(RED), "Cab")
    model.add(box(4, 2.8, 2.6, 0.4, 2).at(0, 7, 18.9).paint(NAVY), "Cab")
    model.add(plate(star(0.9, soft=0.15), 0.3, 0.08, facing="y", fine=9).at(0, 8.45, 18.9).paint(YELLOW), "Cab")
    model.add(lathe([(0, -0.3), (0.9, -0.3), (0.9, 0.3), (0, 0.3)], 0.12, around=36).turn(y=90).at(0, -26, 21.6).paint(RED), "Cab")

    model.show("Tub", (0, -26, 21), "sway", "always", 7, 3, axis=(0, 0, 1), under="Cab")
    model.add(tube([(0, -26, 21.4), (0, -26, 16.2)], 0.14, bend=0, around=10).paint(NAVY), "Tub")
    model.add(ball(0.42).at(0, -26, 16.1).paint(BRASS, METAL), "Tub")
    for side in (1, -1):
        model.add(tube([(0, -26, 16), (side * 2.6, -26, 12.8)], 0.1, bend=0, around=8).paint(NAVY), "Tub")
    model.add(bathtub().at(0, -26, 10.5), "Tub")
    model.show("Duck", (0, -26, 12.3), "hop", "near", 0.8, 0.7, under="Tub")
    for shape in rubber_duck().nodes["Body"]:
        model.add(shape.scale(1.15).at(0, -26, 12.3), "Duck")
    return model


def bathtub():
    """White enamel on golden feet, full of foam; 6 long."""
    shell = lathe([(0, 0.45), (1.1, 0.45, 0.7), (1.72, 2.1, 0.1), (1.98, 2.2), (1.94, 2.4), (1.62, 2.3), (1.4, 1.8), (0, 1.8)], 0.08, around=52, fine=0.6)
    shapes = [shell.paint(WHITE, low="BFD6FF")]
    for x in (1, -1):
        for y in (1, -1):
            shapes.append(ball(0.3, 0.3, 0.36).at(0.85 * x, 0.75 * y, 0.35).paint(BRASS, METAL))
    tub = join(shapes).scale(1.55, 1.1, 1)
    foam = Clay(melt=0.1)
    chance = np.random.default_rng(3)
    for k in range(26):
        turn, out = 2.4 * k, math.sqrt((k + 0.5) / 26)
        foam.ball((2.1 * out * math.cos(turn), 1.35 * out * math.sin(turn), 2.05 + chance.uniform(0, 0.2)), chance.uniform(0.38, 0.6), (WHITE, "CFE6FF"))
    foam.ball((2.5, 0.6, 1.4), 0.4, WHITE).ball((2.6, 0.5, 1.0), 0.26, WHITE)
    return tub + foam.shape(1300)


def rubber_duck():
    model = Model()
    duck = Clay(melt=0.22)
    duck.ball((0, 0.1, 0.55), (0.78, 1.0, 0.6), "FFD92E").ball((0, 0.95, 0.9), (0.35, 0.4, 0.3), "FFD92E", turn=(40, 0, 0))
    duck.ball((0, -0.5, 1.42), 0.6, "FFD92E")
    for side in (1, -1):
        duck.ball((0.74 * side, 0.25, 0.66), (0.2, 0.5, 0.3), "FFC21F", turn=(-15, 0, 0), melt=0.06)
    model.add(duck.shape(1500, GLOSS))
    face_on(model, duck, (0, 1.5), 0.68, "FFD92E", "2F9DF2", None, eye=0.34, cheeks=(0.6, -0.25, 0.18))
    beak = Clay(melt=0.06).ball((0, -1.16, 1.32), (0.32, 0.3, 0.09), "FF7A1F", turn=(12, 0, 0)).ball((0, -1.1, 1.2), (0.24, 0.22, 0.08), "E85F1F", turn=(-8, 0, 0))
    model.add(beak.shape(300, GLOSS))
    return model


def seal(paint="6F86D9"):
    """Sits up and claps with both flippers."""
    belly = "D6E0FF"
    clay = Clay(melt=0.35).flat(0)
    clay.limb([(0, 1.5, 0.3), (0, 0.6, 0.5), (0, 0, 1.1), (0, -0.1, 2.1)], [0.3, 0.62, 0.8, 0.6], paint)
    clay.ball((0, 0.15, 0.5), (0.88, 0.95, 0.62), paint).ball((0, -0.15, 2.45), (0.66, 0.62, 0.6), paint)
    clay.ball((0, -0.4, 1.1), (0.54, 0.5, 0.8), belly, melt=0.04)
    head = Clay(melt=0.35)
    head.lumps = list(clay.lumps)
    for side in (1, -1):
        clay.ball((0.38 * side, 1.85, 0.16), (0.3, 0.42, 0.12), paint, turn=(0, 0, -25 * side), melt=0.12)
        clay.ball((0.17 * side, -0.74, 2.3), (0.24, 0.2, 0.19), belly, melt=0.04)
    model = Model()
    model.add(clay.shape(1900, GLOSS))
    face_on(model, clay, (0, 2.58), 0.82, paint, "8A4A1E", None, eye=0.36, cheeks=None)
    model.add(ball(0.13, 0.1, 0.1).at(0, -0.95, 2.44).paint(PLUM))
    model.add(ball(0.14, 0.08, 0.14).at(0, -0.78, 2.1).paint("C8324A"))
    for side in (1, -1):
        node = "Flipper.L" if side > 0 else "Flipper.R"
        model.show(node, (0.62 * side, -0.1, 1.6), "sway", "near", 24 * side, 0.4)
        fin = Clay(melt=0.1).limb([(0.62, -0.1, 1.6), (0.85, -0.55, 1.45), (0.42, -1.15, 1.55)], [0.24, 0.26, 0.2], paint)
        fin.ball((0.3, -1.3, 1.6), (0.12, 0.3, 0.3), paint)
        shape = fin.shape(240, GLOSS)
        model.add(shape if side > 0 else shape.mirror(), node)
    return model


def gull():
    """In flight; the wings beat about their roots."""
    model = Model(ground=0.9)
    clay = Clay(melt=0.2).ball((0, 0, 0), (0.42, 0.75, 0.4), WHITE).ball((0, -0.6, 0.28), (0.36, 0.36, 0.34), WHITE)
    clay.ball((0, 0.85, 0.02), (0.3, 0.35, 0.08), "DCE6F5")
    model.add(clay.shape(700, GLOSS))
    face_on(model, clay, (0, 0.34), 0.5, WHITE, "E07A10", None, cheeks=None)
    beak = lathe([(0.13, 0), (0.1, 0.2), (0, 0.36)], 0.05, around=16).turn(x=96)
    model.add(beak.at(0, -0.9, 0.2).paint("FFB01F"))
    for side in (1, -1):
        node = "Wing.L" if side > 0 else "Wing.R"
        model.show(node, (0.3 * side, 0, 0.15), "sway", "always", 30 * side, 0.8, axis=(0, 0, 1))
        wing = Clay(melt=0.15).ball((0.85, 0.05, 0.2), (0.65, 0.32, 0.1), "EAF1FF", turn=(0, -10, 0)).ball((1.6, 0.18, 0.28), (0.5, 0.22, 0.08), "9AAED0", turn=(0, 6, -16))
        shape = wing.shape(260, GLOSS)
        model.add(shape if side > 0 else shape.mirror(), node)
    return model


def whale():
    """16 long; he looks out of the water and waves his tail."""
    blue, belly = "3F7FF0", "DDF0FF"
    clay = Clay(melt=1.5).flat(-2)
    clay.ball((0, 0, 0.6), (4.2, 5.2, 3.5), blue).ball((0, -1.2, 1.6), (3.8, 3.8, 3.2), blue)
    clay.ball((0, -2.0, -0.4), (3.7, 3.7, 2.3), belly, melt=0.15)
    clay.limb([(0, 4, 0.4), (0, 7.4, -0.6)], [2.2, 1.2], blue)
    model = Model(reach=3)
    model.add(clay.shape(4200, GLOSS))
    face_on(model, clay, (0, 2.6), 2.9, blue, "2F9DF2", smile, eye=0.34, cheeks=(0.72, -0.3, 0.18), eyes="Eye", height=-0.5, wide=0.5, curl=0.2, thick=0.04)
    for side in (1, -1):
        fin = Clay(melt=0.5).ball((5.2, -0.2, -0.2), (2.0, 1.0, 0.35), blue, turn=(0, 22, -20))
        shape = fin.shape(240, GLOSS)
        model.add(shape if side > 0 else shape.mirror())
    model.add(ring(0.62, 0.24).at(0, 0.3, 4.78).paint(mix(blue, PLUM, 0.25)))
    model.anchor("Spout", (0, 0.3, 4.9))
    model.show("Tail", (0, 7.2, -0.8), "sway", "near", 24, 1.4, axis=(1, 0, 0))
    tail = Clay(melt=0.9).limb([(0, 7, -0.8), (0, 8.6, 0.6), (0, 9.2, 3.4)], [1.2, 0.95, 0.65], blue)
    for side in (1, -1):
        tail.ball((1.5 * side, 9.3, 4.5), (1.75, 0.42, 0.85), blue, turn=(0, -28 * side, 0))
    model.add(tail.shape(1100, GLOSS), "Tail")
    return model


def cannon():
    """Fires confetti; the barrel kicks back."""
    model = Model()
    for side in (1, -1):
        wheel = lathe([(0, -0.15), (0.85, -0.15), (0.85, 0.15), (0, 0.15)], 0.07, around=36).turn(y=90).at(1.05 * side, 0.2, 0.85)
        model.add(wheel.paint(RED))
        model.add(ring(0.62, 0.09).turn(y=90).at(1.2 * side, 0.2, 0.85).paint(YELLOW))
        model.add(ball(0.22).at(1.2 * side, 0.2, 0.85).paint(BRASS, METAL))
    model.add(box(1.5, 2.6, 0.5, 0.16, 1).turn(x=8).at(0, 0.8, 0.75).paint(NAVY))
    model.moving("Barrel", (0, 0.6, 1.3))
    gun = [(0, -0.9), (0.72, -0.75, 0.3), (0.72, 0.2), (0.6, 1.3), (0.9, 2.1), (0.74, 2.12), (0.5, 1.5), (0, 1.3)]
    barrel = lathe(gun, 0.08, around=44, fine=0.6).paint(BLUE).turn(x=52).at(0, 0.6, 1.3)
    bands = [ring(size, 0.1).at(0, 0, z).turn(x=52).at(0, 0.6, 1.3).paint(YELLOW) for z, size in ((0.25, 0.7), (1.3, 0.6), (2.1, 0.84))]
    model.add(barrel + join(bands) + ball(0.25).at(0, 0, -1.0).turn(x=52).at(0, 0.6, 1.3).paint(YELLOW), "Barrel")
    out = np.array((0, -math.sin(math.radians(52)), math.cos(math.radians(52))))
    model.anchor("Muzzle", tuple(out * 2.1 + (0, 0.6, 1.3)))
    return model


def ferry():
    """The ship that trains drive through, from stern to bow. 66 long, 27 wide. The rails lie 8.75 above
    the water; both doors, 12.8 wide and 7.8 high, stand 3.2 to the ship's left of its middle."""
    model = Model(reach=3, ground=0.85)
    left, floor = 3.2, 8.75
    for low, high, paint, wide in ((-3, 1.6, RED, 25.2), (1.6, 2.5, CREAM, 26.2), (2.5, 17.2, "2F6FE0", 25.8)):
        for side in (1, -1):
            wall = box(1.3, 62, high - low, 0.3, 4).at((wide / 2 - 0.65) * side, 0, (low + high) / 2)
            model.add(wall.paint(paint, GLOSS, low=mix(paint, NAVY, 0.25)))
        for y in (-31, 31):
            outline = rectangle(wide, high - low, 0.3, (0, (low + high) / 2))
            holes = []
            if high > 10:
                with detail(2):
                    arch = [(left - 6.4, floor - 0.8), (left + 6.4, floor - 0.8), (left + 6.4, floor + 7.5, 5), (left - 6.4, floor + 7.5, 5)]
                    holes = [rounded(arch, 0.1)]
            model.add(plate(outline, 1.4, 0.3, holes, "y", 3).at(0, y, 0).paint(paint, GLOSS, low=mix(paint, NAVY, 0.25)))
        for side in (1, -1):
            for y in (-31, 31):
                model.add(tube([(side * (wide / 2 - 0.9), y, low + 0.9), (side * (wide / 2 - 0.9), y, high - 0.9)], 1.1, bend=0, around=20).paint(paint))
    for y in (-31.8, 31.8):  # the lips of the doors
        arch = [(left - 6.7, floor - 0.6), (left - 6.7, floor + 7.8), (left + 6.7, floor + 7.8), (left + 6.7, floor - 0.6)]
        with detail(2):
            line = rounded([(x, 0, z, 0.75) for x, z in arch], 5, closed=False)
        model.add(tube(line[:, :3], 0.75, bend=0, around=16).at(0, y, 0).paint(CREAM))
        model.add(box(14.6, 1.8, 0.8, 0.3, 2).at(left, y, floor - 1.2).paint(YELLOW))
    model.add(box(27.6, 65, 1.2, 0.45, 5).at(0, 0, 17.7).paint(CREAM))
    for side in (1, -1):
        for y in np.linspace(-27, 27, 10):
            model.add(porthole(0.42).scale(2.2).turn(z=90 * side).at(12.95 * side, y, 6))
        rail = [(13 * side, y, 19.6) for y in (-27, 31)]
        model.add(tube(rail, 0.22, bend=0, around=10).paint(WHITE))
        for y in np.linspace(-27, 31, 11):
            model.add(tube([(13 * side, y, 18), (13 * side, y, 19.6)], 0.2, bend=0, around=8).paint(WHITE))
        for y in (-8, 4, 16):
            buoy = ring(1.0, 0.32, 24, 10).turn(y=90).at(13.2 * side, y, 12.5)
            model.add(buoy.paint(RED).paint_where(lambda p, c=y: np.abs(np.arctan2(p[:, 2] - 12.5, p[:, 1] - c) % (math.pi / 2) - math.pi / 4) < 0.3, WHITE))
    # Houses on deck.
    model.add(box(18, 30, 5, 0.7, 3).at(0, 8, 20.6).paint(WHITE))
    model.add(box(19.2, 31.4, 0.8, 0.35, 5).at(0, 8, 23.3).paint(RED))
    model.add(box(13, 13, 4.4, 0.7, 3).at(0, 0, 25.6).paint(CREAM))
    model.add(box(14.4, 14.4, 0.8, 0.35, 5).at(0, 0, 28).paint("2F6FE0"))
    for side in (1, -1):
        for y in np.linspace(-3, 19, 6):
            model.add(window(2.0, 1.8).turn(z=90 * side).at(9.05 * side, y, 20.9))
        for y in (-3.4, 0, 3.4):
            model.add(window(2.0, 1.8).turn(z=90 * side).at(6.55 * side, y, 25.9))
    for x in (-4, 0, 4):
        model.add(window(2.4, 1.8).at(x, -6.55, 25.9))
    for y in (12, 19):
        funnel = [(0, 23), (1.9, 23), (1.7, 30.4), (1.9, 30.6), (1.4, 30.8), (1.2, 29.8), (0, 29.8)]
        model.add(lathe(funnel, 0.15, around=40, fine=3).at(0, y, 0).paint(YELLOW))
        model.add(lathe([(1.6, 27), (1.98, 27), (1.95, 28.6), (1.6, 28.6)], 0.1, around=40).at(0, y, 0).paint(RED))
        model.anchor(f"Smoke.{1 + (y > 12)}", (0, y, 31))
    for side in (1, -1):  # a wave along the hull, and a big star near the bow
        crest = [(13 * side, y, 9.3 + 0.7 * math.sin(0.6 * y)) for y in np.linspace(-29, 29, 44)]
        model.add(tube(crest, 0.36, bend=0, around=8).paint(CREAM))
        badge = plate(star(1.9, 0.55, soft=0.3), 0.4, 0.12, facing="x", fine=9)
        model.add(badge.at(13.05 * side, -24, 13.4).paint(YELLOW))
    model.add(tube([(0, -15, 18), (0, -15, 30)], 0.35, bend=0, around=14).paint(WHITE))
    model.add(ball(0.7).at(0, -15, 30.2).paint(BRASS, METAL))
    for end in ((0, -30, 19.5), (0, -6.5, 28.4)):
        top = np.array((0, -15, 29.6))
        for k in range(9):
            share = (k + 0.5) / 9
            place = top + (np.array(end) - top) * share - (0, 0, 1.6 * math.sin(math.pi * share))
            flag = plate([(-0.7, 0), (0, -1.5), (0.7, 0)], 0.14, 0.04, facing="x", fine=9)
            model.add(flag.at(*place).paint((RED, YELLOW, TEAL, PINK, BLUE)[k % 5]))
    for x in (-7, 7):
        model.add(box(4.2, 5.5, 1.6, 0.4, 3).at(x, -17, 18.9).paint(ORANGE))
        model.add(box(4.8, 6.1, 0.5, 0.2, 3).at(x, -17, 19.8).paint(CREAM))
    for side in (1, -1):
        model.add(ball(1.2, 0.16, 0.95).at(left + 8.3 * side, -31.75, floor + 4.6).paint("FF9FB0"))
    # He looks out over his bow door.
    brow = Clay(melt=0.8)
    for side in (1, -1):
        brow.ball((left + 2.35 * side, -29.2, 20), (2.9, 2.3, 3.1), "2F6FE0")
    model.add(brow.shape(500, GLOSS))
    for name, side in (("L", 1), ("R", -1)):
        eye = (left + 2.4 * side, -30.7, 20.7)
        model.show(f"Eye.{name}", eye, "look", "near", 50)
        with detail(1.8):
            model.add(eyeball(2.5, "17A58A").at(*eye), f"Eye.{name}")
    return model


def walrus():
    """The cook. His right flipper tosses the pan; pancakes land on his head."""
    skin, belly = "A8705C", "F2C9A8"
    clay = Clay(melt=0.4).flat(0)
    clay.ball((0, 0.2, 1.2), (1.25, 1.1, 1.35), skin).ball((0, 0, 2.65), (0.92, 0.82, 0.85), skin)
    for side in (1, -1):
        clay.ball((0.7 * side, -0.7, 0.16), (0.5, 0.55, 0.18), skin, melt=0.1)
    model = Model()
    snout = Clay(melt=0.08)
    for side in (1, -1):
        snout.ball((0.3 * side, -0.86, 2.35), (0.42, 0.32, 0.32), belly)
    model.add(clay.shape(2200, GLOSS))
    model.add(snout.shape(500, GLOSS))
    face_on(model, clay, (0, 2.8), 1.02, skin, "3A7A2E", None, eye=0.33, cheeks=None, open=72, sink=0.08)
    model.add(ball(0.17, 0.13, 0.12).at(0, -1.16, 2.56).paint(PLUM))
    for side in (1, -1):
        tusk = tube([(0.26, -0.98, 2.2), (0.3, -1.08, 1.85), (0.26, -1.12, 1.55)], [0.12, 0.11, 0.05], around=12).paint(CREAM)
        model.add(tusk if side > 0 else tusk.mirror())
        for x, z in ((0.2, 2.42), (0.42, 2.46), (0.32, 2.28)):
            model.add(ball(0.035).at(x * side, -1.17 + 0.18 * abs(x - 0.3), z).paint(PLUM))
    apron = plate(rectangle(1.7, 1.6, 0.4), 0.1, 0.04, facing="y", fine=0.18)
    apron = apron.warp(lambda x, y, z: (x, y + clay.front(x, z + 1.1) - 0.05, z + 1.1))
    model.add(apron.paint(WHITE, GLOSS))
    model.add(plate(rounded([(-0.32, -0.2), (0.32, -0.2), (0.32, 0.12), (-0.32, 0.12)], 0.08), 0.08, 0.03, facing="y", fine=9).at(0, float(clay.front(0, 1.05)) - 0.14, 1.05).paint(RED))
    hat = Clay(melt=0.1).ball((0, 0.05, 3.95), (0.55, 0.55, 0.4), WHITE)
    for k in range(6):
        hat.ball((0.48 * math.cos(k * math.pi / 3), 0.05 + 0.48 * math.sin(k * math.pi / 3), 4.1), 0.35, WHITE)
    model.add(hat.shape(600) + lathe([(0, 3.3), (0.6, 3.3), (0.58, 3.8), (0, 3.8)], 0.06, around=36).at(0, 0.05, 0).paint(WHITE))
    arm = tube([(1.0, -0.1, 1.9), (1.5, -0.5, 1.6), (1.35, -1.0, 1.4)], [0.3, 0.28, 0.22], around=16).paint(skin)
    model.add(arm)
    model.show("Pan", (-1.0, -0.1, 1.9), "sway", "near", 16, 0.8, axis=(1, 0, 0))
    model.add(tube([(-1.0, -0.1, 1.9), (-1.55, -0.5, 1.7), (-1.5, -1.05, 1.8)], [0.3, 0.28, 0.22], around=16).paint(skin), "Pan")
    pan = lathe([(0, 0), (0.62, 0, 0.1), (0.78, 0.26), (0.7, 0.26), (0.56, 0.08), (0, 0.08)], 0.03, around=40).at(-1.5, -2.55, 1.85).paint("4A5578", METAL)
    model.add(pan + tube([(-1.5, -1.0, 1.85), (-1.5, -1.95, 2.0)], 0.1, bend=0, around=10).paint(RED), "Pan")
    model.anchor("Pancake", (-1.5, -2.55, 1.98))
    return model


def pancake():
    model = Model(ground=0.95)
    model.add(lathe([(0, 0), (0.56, 0), (0.6, 0.08), (0.55, 0.16), (0, 0.16)], 0.07, around=40).paint("F5C26B", MATTE))
    model.add(lathe([(0, 0.15), (0.46, 0.15), (0.44, 0.19), (0, 0.19)], 0.02, around=40).paint("D98B3A", MATTE))
    model.add(box(0.22, 0.2, 0.1, 0.04).turn(z=20).at(0.05, 0, 0.24).paint("FFE98A"))
    return model


def lighthouse():
    """28 high on its rock; the lamp turns."""
    model = Model(reach=3)
    rock = Clay(melt=0.8).flat(-3)
    chance = np.random.default_rng(2)
    rock.ball((0, 0, -0.8), (6.6, 6.2, 2.4), ("F2A06A", "B0605A"))
    for k in range(12):
        out = chance.uniform(5, 6.6)
        rock.ball((out * math.cos(k * 0.52), out * math.sin(k * 0.52), -0.8), chance.uniform(1.2, 2.2), ("F2A06A", "B0605A"))
    model.add(rock.shape(1500))
    bands = 7
    for k in range(bands):
        low, high = 1 + 19 * k / bands, 1 + 19 * (k + 1) / bands
        wide = [3.6 - 1.5 * (z - 1) / 19 for z in (low, high)]
        band = lathe([(0, low), (wide[0], low), (wide[1], high), (0, high)], 0.14, around=52, fine=1.5)
        model.add(band.paint((RED, CREAM)[k % 2]))
    model.add(lathe([(0, 19.8), (2.3, 19.8), (3.2, 20.5), (3.2, 21.1), (0, 21.1)], 0.2, around=52).paint(NAVY))
    model.add(ring(3.0, 0.16, 28).at(0, 0, 22.4).paint(WHITE))
    for k in range(10):
        turn = 2 * math.pi * k / 10
        model.add(tube([(3 * math.cos(turn), 3 * math.sin(turn), 21), (3 * math.cos(turn), 3 * math.sin(turn), 22.4)], 0.13, bend=0, around=8).paint(WHITE))
    model.add(lathe([(0, 21), (1.7, 21), (1.7, 24), (0, 24)], 0.2, around=40).paint("FFF3B0", GLOSS, low="FFD35A"))
    for k in range(6):
        turn = math.pi * k / 3
        model.add(tube([(1.72 * math.cos(turn), 1.72 * math.sin(turn), 21), (1.72 * math.cos(turn), 1.72 * math.sin(turn), 24.1)], 0.14, bend=0, around=8).paint(NAVY))
    model.add(lathe([(0, 23.9), (2.5, 23.9), (2.3, 24.4), (1.1, 26), (0, 26.4)], 0.25, around=44, fine=1).paint(RED))
    model.add(ball(0.5).at(0, 0, 26.7).paint(BRASS, METAL))
    model.show("Lamp", (0, 0, 22.5), "look", "near", 150, 1.0, alone=True)
    lens = lathe([(0, -0.4), (0.9, -0.3), (1.05, 0.1), (0, 0.4)], 0.1, around=32).turn(x=90)
    model.add((lens.at(0, -1.1, 22.5) + lens.turn(z=180).at(0, 1.1, 22.5)).paint("FFFBE0"), "Lamp")
    model.add(door(BLUE).scale(1.9).at(0, -3.45, 1.1))
    for z, turn in ((8.5, 0), (14, 25), (11, -60)):
        model.add(porthole(0.55).at(0, -(3.62 - 1.5 * (z - 1) / 19), z).turn(z=turn))
    return model


def tugboat():
    """11 long, with a face on its cabin; squirts an arch of water to each side."""
    model = Model(reach=2)
    hull = smooth([(0, -5.6), (1.7, -4.2), (2.5, -1.6), (2.6, 1.8), (2.1, 4.4), (0, 5.1), (-2.1, 4.4), (-2.6, 1.8), (-2.5, -1.6), (-1.7, -4.2)], True, 5)

    def layer(size, low, high, paint):
        shape = plate(hull * size, high - low, 0.18, fine=1.2).at(0, 0, (low + high) / 2)
        return shape.warp(lambda x, y, z: (x, y, z + 0.036 * np.clip(-y, 0, 9) ** 2 * np.clip((z + 1.2) / 3, 0, 1))).paint(paint)

    model.add(layer(0.93, -1.2, 0.5, RED))
    model.add(layer(1.0, 0.45, 1.6, CREAM))
    model.add(layer(1.05, 1.55, 2.0, "2F6FE0"))
    for side in (1, -1):
        for y in (-2.2, 0, 2.2):
            model.add(ring(0.42, 0.2, 18, 8).turn(y=90).at(2.72 * side, y, 1.1).paint("3A3F5C", MATTE))
    model.add(box(3.6, 3.8, 3.6, 0.45, 1).at(0, 0.3, 3.7).paint(YELLOW, low="FFA51F"))
    face_on(model, Wall(-1.6), (0, 4.1), 1.75, YELLOW, "2F9E6B", laugh, eye=0.36, cheeks=(0.68, -0.28, 0.17), eyes="Eye", height=-0.42, wide=0.34, drop=0.22)
    model.add(box(4.4, 4.7, 0.5, 0.22, 2).at(0, 0.3, 5.7).paint(NAVY))
    for side in (1, -1):
        model.add(porthole(0.55).turn(z=90 * side).at(1.82 * side, 0.4, 4.2))
        gun = lathe([(0, 0), (0.34, 0), (0.26, 0.9), (0.36, 1.1), (0.2, 1.1), (0, 0.9)], 0.05, around=24).turn(y=48 * side).at(1.5 * side, -3.2, 2.5)
        model.add(gun.paint(BRASS, METAL))
        model.anchor("Spout.L" if side > 0 else "Spout.R", (1.5 * side + 0.8 * side, -3.2, 3.25))
    model.add(lathe([(0, 5.8), (0.8, 5.8), (0.75, 8.2), (0.95, 8.3), (0.7, 8.45), (0.6, 7.9), (0, 7.9)], 0.1, around=36, fine=1).at(0, 1.2, 0).paint(RED))
    model.add(lathe([(0.6, 7), (0.84, 7), (0.83, 7.5), (0.6, 7.5)], 0.05, around=36).at(0, 1.2, 0).paint(WHITE))
    model.anchor("Smoke", (0, 1.2, 8.5))
    # The flag flies at the stern: at the bow its pole would stand before the face.
    model.add(tube([(0, 4.2, 1.9), (0, 4.2, 4.2)], 0.11, bend=0, around=8).paint(WHITE))
    model.add(plate([(0, 0), (1.1, -0.35), (0, -0.7)], 0.09, 0.03, facing="x", fine=9).at(0, 4.3, 4.15).paint(PINK))
    return model


def buoy(index):
    """One of eight that ring a scale, G to G; the bell swings in its cage."""
    paint = ("F0423C", "FF8A3D", "FFC93C", "8CD63F", "2CC6A0", "3F9BFF", "7A5CF0", "E85CC0")[index]
    model = Model()
    model.add(lathe([(0, -0.7), (0.9, -0.6, 0.3), (1.3, 0.1, 0.4), (1.1, 0.6), (0.35, 1.0), (0, 1.0)], 0.2, around=36, fine=0.6).paint(paint))
    model.add(ring(1.24, 0.17, 26, 8).at(0, 0, 0.18).paint(CREAM))
    for k in range(4):
        turn = math.pi * (k + 0.5) / 2
        model.add(tube([(0.75 * math.cos(turn), 0.75 * math.sin(turn), 0.7), (0.3 * math.cos(turn), 0.3 * math.sin(turn), 2.9)], 0.1, bend=0, around=8).paint(CREAM))
    model.add(ball(0.4).at(0, 0, 3.15).paint(paint))
    model.show("Bell", (0, 0, 2.7), "sway", "always", 14, 1.8, axis=(0, 0, 1))
    model.add(lathe([(0, 2.2), (0.38, 1.65), (0.48, 1.65), (0.28, 2.0), (0.2, 2.5), (0, 2.55)], 0.05, around=28).paint("FFC23A") + ball(0.13).at(0, 0, 1.66).paint(PLUM), "Bell")
    return model


def octopus():
    """Waves a flag with each of its eight arms."""
    skin, light = "F0609A", "FFB3CC"
    clay = Clay(melt=0.9).flat(-1)
    clay.ball((0, 0.3, 3.6), (2.5, 2.3, 2.6), skin).ball((0, 0, 1.1), (2.0, 1.9, 1.6), skin)
    model = Model(reach=2)
    model.add(clay.shape(2400, GLOSS))
    face_on(model, clay, (0, 3.0), 2.1, skin, "2CA8C8", laugh, eye=0.35, cheeks=(0.62, -0.25, 0.2), eyes="Eye", wide=0.3, drop=0.24)
    flags = ("FFC93C", "2CC6B8", "FF8A3D", "3F8CFF", "FFFFFF", "8CD63F", "8B5CF0", "F0423C")
    for k in range(8):
        turn = math.radians(52 + 256 / 7 * k)  # no arm in front of the face
        out = np.array((math.sin(turn), -math.cos(turn), 0))
        node = f"Arm.{k + 1}"
        root = out * 1.5 + (0, 0, 0.4)
        tall = 3.6 + 0.9 * (k % 2) + (1.4 if math.cos(turn) < 0 else 0)
        model.show(node, tuple(root), "sway", "near", 9 * (-1) ** k, 1.1, axis=(0, 0, 1))
        path = [root, out * 2.9 + (0, 0, 0.1), out * 4.0 + (0, 0, 1.3), out * 4.1 + (0, 0, tall - 0.7), out * 4.6 + (0, 0, tall)]
        model.add(tube(path, [0.85, 0.72, 0.55, 0.4, 0.26], around=18).paint(skin, low=light), node)
        hand = path[-1]
        model.add(tube([hand, hand + (0, 0, 2.3)], 0.09, bend=0, around=8).paint(CREAM), node)
        side = np.array((math.cos(turn), math.sin(turn), 0))
        cloth = plate(rectangle(1.7, 1.1, 0.1, (0.9, 0)), 0.1, 0.03, facing="y", fine=0.5).warp(lambda x, y, z: (x, y + 0.14 * np.sin(3.4 * x), z))
        model.add(cloth.turn(z=math.degrees(math.atan2(side[1], side[0]))).at(*(hand + (0, 0, 1.7))).paint(flags[k]), node)
    return model


def crab():
    """Drums on a barrel with both claws."""
    shell = "F5503C"
    model = Model()
    model.add(lathe([(0, 0), (0.62, 0), (0.78, 0.75, 0.5), (0.64, 1.5), (0, 1.5)], 0.05, around=36, fine=0.5).at(0, -1.3, 0).paint("D98B4A", low="A8602E"))
    for z in (0.3, 1.2):
        model.add(lathe([(0.6, -0.08), (0.76, -0.08), (0.76, 0.08), (0.6, 0.08)], 0.03, around=36).at(0, -1.3, z).paint(BLUE, METAL))
    clay = Clay(melt=0.2).ball((0, 0.2, 1.25), (1.15, 0.72, 0.72), shell).ball((0, 0.05, 0.95), (0.9, 0.6, 0.5), "FFD0A8", melt=0.04)
    model.add(clay.shape(1100, GLOSS))
    face_on(model, clay, (0, 1.55), 0.82, shell, None, smile, cheeks=(0.62, -0.22, 0.16), height=-0.28, wide=0.24, curl=0.12)
    for side in (1, -1):
        model.add(tube([(0.3 * side, 0, 1.7), (0.32 * side, -0.1, 2.15)], 0.13, bend=0, around=12).paint(shell))
        model.add(eyeball(0.36, "2F7DEB").at(0.35 * side, -0.14, 2.42))
        for k in range(3):
            y = 0.05 + 0.32 * k
            model.add(tube([(0.9 * side, y, 1.0), (1.45 * side, y + 0.1, 0.95), (1.6 * side, y + 0.12, 0)], [0.14, 0.13, 0.07], around=10).paint(shell))
        node = "Claw.L" if side > 0 else "Claw.R"
        model.show(node, (0.95 * side, 0, 1.35), "sway", "near", 18 * side, 0.4, axis=(1, 0, 0))
        limb = tube([(0.95, 0, 1.35), (1.35, -0.5, 1.75), (0.95, -0.95, 2.0)], [0.18, 0.17, 0.16], around=14).paint(shell)
        claw = Clay(melt=0.08).ball((0.72, -1.2, 2.02), (0.42, 0.36, 0.32), shell).dent((0.36, -1.42, 2.08), (0.3, 0.22, 0.4), shell, melt=0.03)
        whole = limb + claw.shape(420, GLOSS)
        model.add(whole if side > 0 else whole.mirror(), node)
    return model


def container(paint, sign):
    """5 long, 2.6 wide and high; they stack."""
    model = Model(ground=0.85, strength=0.35)
    model.add(box(2.5, 4.9, 2.5, 0.14, 1.3).at(0, 0, 1.3).paint(paint, low=mix(paint, NAVY, 0.2)))
    frame = []
    for x in (1, -1):
        for y in (1, -1):
            frame.append([(1.14 * x, 2.34 * y, 0.15), (1.14 * x, 2.34 * y, 2.45)])
        for z in (0.15, 2.45):
            frame.append([(1.14 * x, -2.34, z), (1.14 * x, 2.34, z)])
            frame.append([(-1.14, 2.34 * x, z), (1.14, 2.34 * x, z)])
        frame += [[(1.22 * x, y, 0.2), (1.22 * x, y, 2.4)] for y in (-1.55, 1.55)]
    model.add(join([tube(line, 0.17, bend=0, around=12) for line in frame]).paint(mix(paint, WHITE, 0.25)))
    with detail(1.5):
        outline = {"star": star(0.85, 0.55, soft=0.12), "ball": circle(0.72), "triangle": rounded([(-0.85, -0.62), (0.85, -0.62), (0, 0.85)], 0.15)}[sign]
    badge = plate(outline, 0.14, 0.04, facing="y", fine=9).paint(WHITE)
    for turn, away in ((0, 2.47), (90, 1.27), (180, 2.47), (270, 1.27)):
        model.add(badge.at(0, -away, 1.3).turn(z=turn))
    return model


def net():
    """A heap of net with floats in it."""
    model = Model()
    heap = Clay(melt=0.4).flat(0).ball((0, 0, 0.1), (1.5, 1.2, 0.75), ("2CC6B8", "0F7F86")).ball((0.4, 0.1, 0.5), (0.8, 0.7, 0.6), ("2CC6B8", "0F7F86"))
    model.add(heap.shape(400))
    for k in range(-3, 4):
        for turn in (38, -38):
            c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
            line = []
            for t in np.linspace(-1.7, 1.7, 12):
                x, y = c * t - s * 0.42 * k, s * t + c * 0.42 * k
                if (x / 1.5) ** 2 + (y / 1.2) ** 2 < 0.95:
                    z = 1.3
                    while z > 0 and heap._distance(np.array([(x, y, z)]))[0] > 0:
                        z -= 0.03
                    line.append((x, y, z + 0.02))
            if len(line) > 2:
                model.add(tube(line, 0.05, bend=0, around=5).paint("D9FFF6", MATTE))
    for x, y, z, paint in ((-0.9, -0.75, 0.5, RED), (0.3, -0.85, 0.62, CREAM), (1.2, -0.3, 0.6, RED), (0.45, 0.1, 1.18, ORANGE)):
        model.add(ball(0.26).at(x, y, z).paint(paint))
    return model


def rowing_boat(paint):
    """5 long, with both oars in."""
    model = Model()
    shell = [(0, -0.45), (0.55, -0.42, 0.4), (1.0, 0.5), (1.06, 0.62), (0.92, 0.62), (0.62, 0.14, 0.2), (0, 0.08)]
    hull = lathe(shell, 0.05, around=48, fine=0.4).warp(lambda x, y, z: (x * (1 - 0.1 * y**2), 2.45 * y, z + 0.35 * y**4 * (z > 0)))
    x, y, z = hull.points.T
    inside = (hull.normals[:, 2] > 0.3) | ((hull.normals[:, 0] * x + hull.normals[:, 1] * y / 6) < 0)
    hull = hull.paint(paint)
    hull = hull._with(colours=np.where(inside[:, None], linear("F0B878"), hull.colours))
    model.add(hull)
    for place in (-0.7, 0.8):
        model.add(box(1.55, 0.45, 0.14, 0.05, 9).at(0, place, 0.42).paint("D98B4A"))
    for side in (1, -1):
        oar = tube([(0, -2.0, 0), (0, 1.4, 0)], 0.07, bend=0, around=8).paint("FFE3B0") + plate(rectangle(0.36, 0.95, 0.14), 0.1, 0.04, fine=9).at(0, 1.75, 0).paint(RED)
        model.add(oar.turn(x=-7, z=side * 6).at(0.5 * side, 0, 0.62))
    return model


def bollard():
    model = Model()
    model.add(lathe([(0, -0.2), (0.62, -0.2), (0.6, 0.15), (0.36, 0.35), (0.34, 0.9), (0.6, 1.05), (0.58, 1.4), (0, 1.5)], 0.1, around=32, fine=0.5).paint(RED))
    for k in range(3):
        model.add(ring(0.45, 0.11, 20, 8).turn(x=4 * (k - 1)).at(0, 0, 0.45 + 0.19 * k).paint("FFE3B0", MATTE))
    return model


def crate():
    """Full of fish on ice, all very much alive."""
    model = Model()
    for z in (0.2, 0.55, 0.9):
        for side in (1, -1):
            model.add(box(1.7, 0.12, 0.28, 0.04, 9).at(0, 0.6 * side, z).paint("E8A860"))
            model.add(box(0.12, 1.3, 0.28, 0.04, 9).at(0.8 * side, 0, z).paint("E8A860"))
    for x in (1, -1):
        for y in (1, -1):
            model.add(box(0.2, 0.2, 1.1, 0.05, 9).at(0.78 * x, 0.58 * y, 0.55).paint("B0703A"))
    for k, paint in enumerate(("3F9BFF", "FF8A3D", "2CC6A0", "FF6FA8")):  # they look out, heads up
        fish = Clay(melt=0.06).ball((0, 0, 0.75), (0.3, 0.24, 0.62), (paint, mix(paint, WHITE, 0.5)))
        body = fish.shape(260, GLOSS) + ball(0.13, 0.07, 0.09).at(0, -0.2, 0.86).paint("FF8FA0")
        for side in (1, -1):
            body += eyeball(0.15, "26408C").at(0.14 * side, -0.17, 1.08)
        model.add(body.turn(y=(14, -10, 8, -14)[k], z=(-12, 16, 10, -8)[k]).at(-0.54 + 0.36 * k, (0.2, -0.2)[k % 2], 0.25 + 0.08 * (k % 2)))
    model.add(Clay(melt=0.1).ball((0, 0, 0.72), (0.74, 0.54, 0.16), "DDF3FF").shape(100))
    return model


MODELS = {
    "Hooksby": hooksby,
    "RubberDuck": rubber_duck,
    "Seal": seal,
    "Gull": gull,
    "Whale": whale,
    "ConfettiCannon": cannon,
    "Ferry": ferry,
    "WalrusCook": walrus,
    "Pancake": pancake,
    "Lighthouse": lighthouse,
    "Tugboat": tugboat,
    **{f"Buoy{index + 1}": lambda i=index: buoy(i) for index in range(8)},
    "Octopus": octopus,
    "CrabDrummer": crab,
    "ContainerStar": lambda: container("F5554A", "star"),
    "ContainerBall": lambda: container("17B5A6", "ball"),
    "ContainerTriangle": lambda: container("3F8CFF", "triangle"),
    "ContainerStarPink": lambda: container("FF6FA8", "star"),
    "ContainerBallOrange": lambda: container("FF9A3D", "ball"),
    "ContainerTriangleViolet": lambda: container("8B5CF0", "triangle"),
    "HarbourHouse1": lambda: tall_house("FF9FB0", "8B5CF0", "FFF0CF"),
    "HarbourHouse2": lambda: tall_house("FFD76A", "E8553A", "17B5A6"),
    "HarbourHouse3": lambda: tall_house("7FE0D0", "2F5FD0", "FF8A3D"),
    "FishingNet": net,
    "RowingBoatRed": lambda: rowing_boat("F5554A"),
    "RowingBoatBlue": lambda: rowing_boat("3F8CFF"),
    "Bollard": bollard,
    "FishCrate": crate,
}

run(MODELS)
