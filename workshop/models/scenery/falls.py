"""Friends and props of ROARING_FALLS: a sleeping giant, waterfalls, and everybody who lives on the river."""

import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))

import numpy as np  # noqa: E402

from bench import run  # noqa: E402
from clay import Clay  # noqa: E402
from face import eyeball, laugh, round_mouth, smile  # noqa: E402
from friends import face_on, owl, paw_arm, standing_animal  # noqa: E402
from kit import *  # noqa: E402, F403
from parts import BRASS, PLUM, WHITE, ring  # noqa: E402

ROCK, MOSS = ("F2A986", "C9745C"), ("A5DB62", "3E9E58")
WATER, FOAM = "4FCBE6", "F2FEFF"
BARK, WOOD, RINGS = "9A6240", "B9774A", "F5D3A0"


def giant():
    """He sleeps in the cliff, 37 wide and 29 high. Trains drive in at one ear and out at the other, along x, on
    rails at z = 5.3. The slide runs over his nose, 9 wide, so his eyes stand beside it.
    The game widens the node Mouth to make him smile more."""
    model = Model(reach=5, ground=0.85)
    skin = "F0A888"
    clay = Clay(melt=2.2).flat(-1)
    clay.ball((0, 2, 12), (16.6, 12.5, 15.8), skin).ball((0, -1.5, 4), (12.5, 10.5, 7), skin)
    clay.limb([(0, -6.5, 19.5), (0, -12, 15.6), (0, -16, 11.6)], [3.6, 4.2, 4.9], skin, melt=1.6)
    for side in (1, -1):
        clay.ball((13 * side, 0.8, 8.8), (6, 9.2, 9.4), skin, melt=1.5)  # the head closes round the rails
        clay.ball((4.3 * side, -15.2, 10.6), (2.6, 2.8, 2.4), skin, melt=1.0)
        clay.ball((10.5 * side, -7, 8), (4.4, 3.6, 3.6), "FFA08C", melt=2.0)
        clay.ball((8.6 * side, -8.3, 16.4), (3.9, 3.0, 3.3), "FFC2A2", melt=0.8)
        clay.ball((17.4 * side, 0.4, 9.4), (2.8, 9.8, 10.4), skin, melt=0.9)
        clay.ball((19.4 * side, 0.4, 9.0), (1.6, 7.9, 8.0), "E08E78", melt=0.5)
    clay.dent((0, 0, 8.7), (90, 6.6, 6.3), "6B3550", melt=0.8)
    model.add(clay.shape(11000, seam=0.25))
    for side in (1, -1):
        lash = []
        for t in np.linspace(-1, 1, 11):
            x, z = 8.6 * side + 3.6 * t, 15.4 - 1.5 * (1 - t * t)
            lash.append((x, float(clay.front(x, z)) - 0.1, z))
        model.add(tube(lash, [0.2] + [0.42] * 9 + [0.2], around=16).paint("7A2F45"))
        brow = Clay(melt=0.5)
        for k, t in enumerate(np.linspace(-1, 1, 6)):
            x, z = 8.8 * side + 4.2 * t, 21.6 - 1.3 * t * t
            brow.ball((x, float(clay.front(x, z)) - 0.2, z), 1.35 + 0.25 * (k % 2), MOSS)
        model.add(brow.shape(500))
    hair = Clay(melt=0.7)
    chance = np.random.default_rng(8)
    for side in (1, -1):
        for k in range(11):
            turn = math.radians(18 + 6 * k)
            x, z = 17.4 * math.cos(turn) * side, 12 + 16 * math.sin(turn)
            if abs(x) > 6.5:
                hair.ball((x, 4 + chance.uniform(-2, 2), z), chance.uniform(2.0, 2.9), MOSS)
    model.add(hair.shape(1500))
    model.show("Mouth", (0, float(clay.front(0, 3.6)), 3.6), "grow", "near", 0.12, 3, axis=(1, 0, 0))
    line = []
    for t in np.linspace(-1, 1, 17):
        x, z = 9.2 * t, 3.2 + 3.0 * t * t
        line.append((x, float(clay.front(x, z)) - 0.15, z))
    model.add(tube(line, 0.55, around=16).paint("A03A4A"), "Mouth")
    for end, side in ((line[0], -1), (line[-1], 1)):
        dimple = [(end[0] - 0.7 * side, end[1] - 0.1, end[2] + 0.9), (end[0] + 0.2 * side, end[1] - 0.1, end[2]), (end[0] + 0.7 * side, end[1] + 0.1, end[2] - 0.9)]
        model.add(tube(dimple, 0.42, around=12).paint("A03A4A"), "Mouth")
    return model


def waterfall():
    """19 wide and 31 high, falling towards -y; its foot is in foam."""
    model = Model(reach=2, ground=0.95, strength=0.5)
    chance = np.random.default_rng(6)
    count = 15
    for k in range(count):
        x = (k + 0.5 - count / 2) * 19 / count
        deep = chance.uniform(-0.35, 0.35)
        line = [(x, 4.5, 30.6), (x, 2.0, 30.9), (x, 0.4 + deep, 29.4), (x, -0.4 + deep, 24), (x, -1.0 + deep, 12), (x, -1.4 + deep, -1)]
        model.add(tube(line, [0.62, 0.85, 0.95, 0.9, 0.95, 1.0], around=14).paint((FOAM, "8FE3F6", WATER)[(0, 1, 0, 2, 1)[k % 5]]))
    foam = Clay(melt=0.5).flat(-0.8)
    for k in range(22):
        foam.ball((chance.uniform(-9.8, 9.8), chance.uniform(-4, -0.5), chance.uniform(-0.2, 0.8)), chance.uniform(1.2, 2.3), (WHITE, "C4EEF8"))
    model.add(foam.shape(1500))
    return model


def otter():
    """Claps two stones."""
    fur, belly = "9A6A4A", "F5DDB8"
    model = Model()
    clay = standing_animal(fur, belly)
    clay.limb([(0, 0.5, 0.4), (0, 1.3, 0.3), (0, 2.2, 0.35)], [0.36, 0.28, 0.14], fur)
    model.add(clay.shape(2000, GLOSS))
    face_on(model, clay, (0, 2.26), 0.8, fur, "3A7A3E", None, eye=0.36, cheeks=None)
    model.add(ball(0.14, 0.1, 0.1).at(0, -0.9, 2.1).paint(PLUM) + ball(0.13, 0.07, 0.1).at(0, -0.76, 1.82).paint("E85F6F"))
    for side in (1, -1):
        node = "Arm.L" if side > 0 else "Arm.R"
        model.show(node, (0.6 * side, -0.05, 1.55), "sway", "near", 20 * side, 0.4)
        stone = Clay().ball((0.32, -1.18, 1.5), (0.24, 0.26, 0.3), "A9B4CC").shape(140, GLOSS)
        model.add(paw_arm(fur, [(0.6, -0.05, 1.55), (0.92, -0.5, 1.35), (0.56, -1.0, 1.45)], side) + (stone if side > 0 else stone.mirror()), node)
    return model


def beaver(waving):
    """Slaps his tail. The waving one flies up beside the train, with both arms in the air."""
    fur, belly = "A8663A", "F2C28C"
    model = Model()
    clay = standing_animal(fur, belly)
    model.add(clay.shape(2000, GLOSS))
    face_on(model, clay, (0, 2.26), 0.8, fur, "2F7DEB", None, eye=0.36, cheeks=None, open=95 if waving else 84)
    model.add(ball(0.19, 0.13, 0.14).at(0, -0.9, 2.12).paint(PLUM))
    if waving:
        model.add(ball(0.22, 0.08, 0.2).at(0, -0.72, 1.72).paint("8A1F3C"))
    for side in (1, -1):
        model.add(box(0.13, 0.08, 0.2, 0.03).at(0.07 * side, -0.84, 1.75).paint("FFFDF4"))
        node = "Arm.L" if side > 0 else "Arm.R"
        model.show(node, (0.6 * side, -0.05, 1.55), "sway", "near", (22 if waving else 5) * side, 0.5, axis=(0, 0, 1))
        path = [(0.6, -0.05, 1.55), (1.05, -0.15, 1.95), (1.15, -0.25, 2.55)] if waving else [(0.6, -0.05, 1.55), (0.86, -0.5, 1.25), (0.4, -0.82, 1.2)]
        model.add(paw_arm(fur, path, side), node)
    model.show("Tail", (0, 0.55, 0.35), "sway", "near", 26, 0.5, axis=(1, 0, 0))
    with detail(1.6):
        paddle = plate(smooth([(-0.2, 0), (-0.62, 0.9), (-0.5, 1.7), (0, 1.95), (0.5, 1.7), (0.62, 0.9), (0.2, 0)], True, 4), 0.22, 0.08, fine=0.4)
    paddle = paddle.paint("6B4A5C")
    for turn in (45, -45):
        for k in range(-1, 3):
            paddle += box(0.05, 0.9, 0.05, 0.02, 9).turn(z=turn).at(0, 0.75 + 0.33 * k, 0.11).paint("8F6A7C")
    model.add(paddle.turn(x=14).at(0, 0.45, 0.3), "Tail")
    return model


def log(length, radius, seed=0):
    """Lies along x, its middle at the origin."""
    trunk = lathe([(0, -length / 2), (radius, -length / 2), (radius, length / 2), (0, length / 2)], 0.12, around=28, fine=2).turn(y=90).paint((BARK, WOOD)[seed % 2], MATTE)
    ends = []
    for side in (1, -1):
        x = side * (length / 2 + 0.02)
        ends.append(lathe([(0, -0.03), (radius * 0.86, -0.03), (radius * 0.86, 0.03), (0, 0.03)], 0.02, around=28).turn(y=90).at(x, 0, 0).paint(RINGS, MATTE))
        for share in (0.3, 0.6):
            ends.append(ring(radius * share, 0.035, 14, 5).turn(y=90).at(x + 0.03 * side, 0, 0).paint("C98A52", MATTE))
    return join([trunk, *ends])


def lone_log():
    model = Model()
    model.add(log(4.6, 0.62).at(0, 0, 0.6))
    model.add(tube([(0.8, -0.2, 0.9), (1.0, -0.55, 1.5)], [0.24, 0.18], bend=0, around=12).paint(BARK, MATTE))
    model.add(Clay(melt=0.2).ball((-0.9, 0, 1.12), (0.8, 0.45, 0.2), MOSS).ball((-0.2, 0.2, 1.1), (0.4, 0.3, 0.18), MOSS).shape(160))
    return model


def log_jam():
    """30 wide: logs across the river, piled up to 4 high, with a place for the see-saw in the middle."""
    model = Model(reach=2)
    chance = np.random.default_rng(11)
    for height, lines, half in ((0.35, (-2.7, -0.9, 0.9, 2.7), 15), (1.85, (-1.8, 0, 1.8), 13), (3.3, (-0.9, 0.9), 10.5)):
        for y in lines:
            x = -half + chance.uniform(-1, 1)
            while x < half:
                length = chance.uniform(4.5, 8)
                middle = x + length / 2
                if height < 1 or abs(middle) > 2.6 + length / 2:
                    piece = log(length, chance.uniform(0.82, 1.0), int(middle * 7) % 2)
                    model.add(piece.turn(z=chance.uniform(-5, 5), y=chance.uniform(-3, 3)).at(middle, y, height))
                x += length + 0.3
    for side in (1, -1):  # some stick out of the heap
        model.add(log(8, 0.8, 1).turn(y=-52, z=30 * side).at(9.5 * side, -1.5, 3.2))
    for x, y, paint in ((-7, -2.6, MOSS), (8, -2.4, MOSS), (-3.6, -2.9, MOSS)):
        model.add(Clay(melt=0.3).ball((x, y, 1.0), (1.3, 0.8, 0.7), paint).ball((x + 0.9, y, 0.8), (0.8, 0.6, 0.5), paint).shape(200))
    return model


def see_saw():
    """The plank, 8 long, tips about its log."""
    model = Model()
    model.add(log(2.6, 0.85).turn(z=90).at(0, 0, 0.85))
    model.show("Plank", (0, 0, 1.75), "sway", "near", 14, 1.2, axis=(0, 0, 1))
    model.add(box(8.4, 1.7, 0.34, 0.14, 1).at(0, 0, 1.85).paint("FFC93C"), "Plank")
    for side in (1, -1):
        model.add(box(1.3, 1.74, 0.38, 0.14, 1).at(3.55 * side, 0, 1.85).paint("F5554A"), "Plank")
    return model


def woodpecker():
    """Knocks on a post; the bird tips about its feet."""
    model = Model()
    model.add(lathe([(0, -0.4), (0.75, -0.4), (0.62, 0.3), (0.56, 4.4), (0, 4.4)], 0.14, around=28, fine=1.2).paint(WOOD, MATTE, low=BARK))
    model.add(lathe([(0, 4.38), (0.46, 4.38), (0.46, 4.45), (0, 4.45)], 0.02, around=28).paint(RINGS, MATTE))
    model.add(ball(0.2, 0.1, 0.26).at(0, -0.58, 3.55).paint("5A3018", MATTE))
    model.show("Bird", (0, -0.85, 2.4), "sway", "near", 10, 0.16, axis=(1, 0, 0))
    clay = Clay(melt=0.2).ball((0, -1.15, 2.55), (0.44, 0.42, 0.66), "3F5FD0", turn=(12, 0, 0)).ball((0, -1.2, 3.4), (0.42, 0.42, 0.42), "3F5FD0")
    clay.ball((0, -0.95, 2.5), (0.34, 0.34, 0.5), WHITE, melt=0.04).ball((0, -1.3, 1.8), (0.2, 0.14, 0.4), "26408C")
    clay.ball((0, -1.3, 3.86), (0.2, 0.36, 0.25), "F0323C", turn=(25, 0, 0))
    model.add(clay.shape(1100, GLOSS), "Bird")
    for side in (1, -1):
        model.add(eyeball(0.22, "FFC93C").turn(z=82 * side).at(0.29 * side, -1.16, 3.47), "Bird")
        model.add(ball(0.12, 0.34, 0.5).at(0.42 * side, -1.2, 2.5).paint("26408C"), "Bird")
        model.add(ball(0.1, 0.18, 0.09).at(0.18 * side, -0.72, 2.2).paint("FFA51F"), "Bird")
    model.add(lathe([(0.14, 0), (0.1, 0.3), (0.02, 0.62), (0, 0.62)], 0.02, around=16).turn(x=-92).at(0, -0.86, 3.38).paint("FFC93C"), "Bird")
    return model


def owl_family():
    """Three owls in a knot-hole, 5 wide, for the hollow tree's wall; they lean out together."""
    model = Model(reach=1.6)
    model.add(ring(2.5, 0.6, 30, 12).turn(x=90).scale(1, 1, 0.86).at(0, 0, 2.4).paint(WOOD, MATTE))
    model.add(ball(2.5, 0.3, 2.15).at(0, 0.45, 2.4).paint("4A2438", MATTE))
    model.show("Owls", (0, 0.5, 0.6), "slide", "near", 0.9, 0.6, axis=(0, 0, 1))
    for x, size, paint, light in ((0, 1.12, "B9774A", "FFE3B8"), (-1.32, 0.74, "E8A05C", "FFF0D0"), (1.32, 0.74, "D98A70", "FFF0D0")):
        bird = owl(paint, light)
        for shapes in bird.nodes.values():
            for shape in shapes:
                model.add(shape.scale(size).at(x, 0.05, 0.75 + 0.1 * (x != 0)), "Owls")
    return model


def hollow_tree():
    """The landmark in the climbing bend: its trunk is 30 wide and 38 high, the crown begins above the trains."""
    model = Model(reach=5, ground=0.8)
    trunk = Clay(melt=1.6).flat(-2)
    trunk.limb([(0, 0, -4), (0, 0, 14), (0, 0, 44)], [13.5, 11.6, 10], ("C98A5C", "8A5338"))
    for k in range(13):
        turn = 2 * math.pi * k / 13
        x, y = math.cos(turn), math.sin(turn)
        trunk.limb([(16.5 * x, 16.5 * y, -3), (12.8 * x, 12.8 * y, 5), (10.9 * x, 10.9 * y, 20), (9.4 * x, 9.4 * y, 42)], [2.6, 2.0, 1.5, 1.3], ("C98A5C", "8A5338"))
    trunk.dent((0, -14, 0), (4.4, 6, 9), "4A2438", melt=0.6)
    model.add(trunk.shape(4200))
    crown = Clay(melt=3)
    chance = np.random.default_rng(21)
    crown.ball((0, 0, 52), (17, 17, 10), MOSS)
    for k in range(16):
        turn, out = 2.4 * k, 9 + 9 * ((k * 7) % 5) / 5
        crown.ball((out * math.cos(turn), out * math.sin(turn), 50 + chance.uniform(-2, 7)), chance.uniform(6, 8.5), MOSS)
    crown.dent((0, 0, 30), (60, 60, 11.5), melt=1)
    model.add(crown.shape(3600))
    for turn, height, size in ((40, 17, 2.1), (150, 24, 1.8), (-75, 27, 2.0), (-140, 15, 1.7)):
        x, y = math.sin(math.radians(turn)), -math.cos(math.radians(turn))
        away = 20
        while trunk._distance(np.array([(away * x, away * y, height)]))[0] > 0.1:
            away -= 0.1
        pane = ball(size, 0.9, size).paint("FFE08A", GLOSS, low="FFB84A") + ring(size, 0.65, 26, 12).turn(x=90).paint("6E3F2C", MATTE)
        model.add(pane.at(0, -away, height).turn(z=turn))
    return model


def cloud_sheep():
    """Asleep on the rails: a cloud that is a sheep; it bursts into steam."""
    model = Model(ground=0.92)
    wool = Clay(melt=0.12).flat(-0.1)
    wool.ball((0, 0.2, 0.75), (1.15, 1.2, 0.75), (WHITE, "D6DCFF"))
    for k in range(20):
        height = 1 - (k + 0.5) / 12
        around, turn = math.sqrt(max(0, 1 - height**2)), 2.4 * k
        wool.ball((1.0 * around * math.cos(turn), 0.2 + 1.05 * around * math.sin(turn), 0.75 + 0.62 * height), 0.42, (WHITE, "D6DCFF"))
    model.add(wool.shape(1300))
    skin = "FFD6C8"
    head = Clay(melt=0.12).ball((0, -1.3, 0.78), (0.5, 0.42, 0.48), skin)
    model.add(head.shape(400, GLOSS))
    face_on(model, head, (0, 0.8), 0.7, skin, None, smile, cheeks=(0.46, -0.16, 0.18), height=-0.32, wide=0.16, curl=0.09)
    for side in (1, -1):
        lid = [(0.2 * side + 0.12 * t, float(head.front(0.2 * side + 0.12 * t, 0.84)) - 0.02, 0.86 - 0.06 * (1 - t * t)) for t in np.linspace(-1, 1, 6)]
        model.add(tube(lid, 0.03, around=10).paint(PLUM))
        ear = ball(0.26, 0.1, 0.13).at(0.22, 0, 0).turn(y=22).at(0.4, -1.2, 0.98).paint(skin)
        model.add(ear if side > 0 else ear.mirror())
    model.add(Clay(melt=0.08).ball((0, -1.25, 1.24), 0.27, WHITE).ball((0.22, -1.15, 1.18), 0.22, WHITE).ball((-0.22, -1.15, 1.18), 0.22, WHITE).shape(220))
    return model


def heron():
    """Stands on stout legs and turns its head after the train."""
    feather, light = "7FA8D9", "EAF3FF"
    model = Model()
    clay = Clay(melt=0.25).ball((0, 0.25, 2.1), (0.62, 1.0, 0.58), feather, turn=(-14, 0, 0)).ball((0, 1.15, 1.85), (0.3, 0.5, 0.2), "4F6FB8")
    clay.limb([(0, -0.5, 2.35), (0, -0.75, 2.9), (0, -0.5, 3.5), (0, -0.45, 3.9)], [0.36, 0.24, 0.2, 0.2], light)
    model.add(clay.shape(1300, GLOSS))
    for side in (1, -1):
        leg = tube([(0.26, 0.2, 1.7), (0.28, 0.3, 0.9), (0.26, 0.15, 0.06)], [0.17, 0.14, 0.12], around=12) + tube([(0.26, 0.15, 0.1), (0.26, -0.35, 0.08)], 0.11, bend=0, around=8)
        model.add((leg if side > 0 else leg.mirror()).paint("FFA55C"))
        wing = Clay(melt=0.1).ball((0.58, 0.35, 2.15), (0.14, 0.85, 0.4), "4F6FB8", turn=(-14, 0, 0)).shape(160, GLOSS)
        model.add(wing if side > 0 else wing.mirror())
    model.show("Head", (0, -0.45, 3.9), "look", "near", 100)
    head = Clay(melt=0.15).ball((0, -0.55, 4.2), (0.42, 0.46, 0.42), light).ball((0, 0, 4.42), (0.12, 0.5, 0.1), "3A4F9C", turn=(-24, 0, 0))
    model.add(head.shape(600, GLOSS), "Head")
    face_on(model, head, (0, 4.28), 0.56, light, "FFB01F", None, cheeks=None, node="Head")
    model.add(lathe([(0.17, 0), (0.13, 0.5), (0.03, 1.1), (0, 1.12)], 0.03, around=16).turn(x=96).scale(0.9, 1, 0.8).at(0, -0.9, 4.08).paint("FFA51F"), "Head")
    return model


def big_leaves(seed):
    """A bunch of broad leaves, 3 high."""
    chance = np.random.default_rng(seed)
    model = Model(ground=0.8, strength=0.4)
    outline = smooth([(0, 0), (0.34, 0.25), (0.42, 0.6), (0, 1.05), (-0.42, 0.6), (-0.34, 0.25)], True, 4)
    for k in range(8):
        tall, away = chance.uniform(1.6, 2.5), chance.uniform(1.4, 2.4)

        def bent(x, y, z, tall=tall, away=away):
            y = np.clip(y, 0, 1.1)
            return x * 1.9 * tall / 2, away * y**1.25, tall * (2.1 * y - 1.15 * y**2) + 0.5 * np.abs(x) + z

        leaf = plate(outline, 0.1, 0.03, fine=0.09).warp(bent)
        model.add(leaf.turn(z=360 / 8 * k + chance.uniform(-12, 12)).paint(mix("A5E86A", "4FC67A", chance.uniform()), MATTE, low="3E9E58"))
    return model


def red_rock(seed, size, count):
    """Rounded boulders with moss on top."""
    chance = np.random.default_rng(seed)
    model = Model()
    rock = Clay(melt=0.18 * size).flat(-0.2)
    for k in range(count):
        turn, out = 2.4 * k, 0 if k == 0 else size * chance.uniform(0.7, 1.1)
        big = size * (1 if k == 0 else chance.uniform(0.4, 0.7))
        rock.ball((out * math.cos(turn), out * math.sin(turn), big * 0.45), (big, big * 0.9, big * chance.uniform(0.75, 1.1)), ROCK, turn=(0, 0, chance.uniform(0, 90)))
    top = 3 * size
    while rock._distance(np.array([(0.0, 0.0, top)]))[0] > 0:
        top -= 0.02
    for k in range(4):
        rock.ball((0.34 * size * math.cos(2 * k), 0.34 * size * math.sin(2 * k), top - 0.1 * size), (0.42 * size, 0.4 * size, 0.16 * size), MOSS, melt=0.05)
    model.add(rock.shape(620))
    return model


def rainbow():
    """70 wide; both feet in a cloud."""
    model = Model(ground=1, strength=0)
    turn = np.linspace(0, math.pi, 34)
    for k, paint in enumerate(("FF6F7F", "FFA85C", "FFE06A", "7FE08A", "6FC4FF", "B48CFF")):
        radius = 35 - 1.3 * k
        with detail(1.4):
            model.add(tube(np.column_stack((radius * np.cos(turn), np.zeros(34), radius * np.sin(turn))), 0.72, bend=0, around=10).paint(paint))
    puffs = Clay(melt=0.8)
    for side in (1, -1):
        for x, y, z, size in ((31.5, 0, 0.5, 4), (28, -1, -0.5, 2.8), (35.5, 0.5, -0.4, 3), (32, -2.5, -0.8, 2.6), (33.5, 1, 2.4, 2.4)):
            puffs.ball((x * side, y, z), size, (WHITE, "E6DCFF"))
    model.add(puffs.shape(1200))
    return model


def geyser():
    """A pool that throws up a column of water, 12 high. The column is the node Water, which grows from the pool."""
    model = Model(ground=0.95, strength=0.5)
    model.add(ring(2.1, 0.6, 30, 12).at(0, 0, 0.1).paint(ROCK[0], MATTE, low=ROCK[1]))
    model.add(lathe([(0, 0.1), (2.0, 0.1), (2.0, 0.3), (0, 0.35)], 0.05, around=36).paint(WATER))
    model.moving("Water", (0, 0, 0.2))
    water = Clay(melt=0.5).limb([(0, 0, 0), (0, 0, 6), (0, 0, 10.5)], [1.3, 0.9, 1.1], (FOAM, WATER))
    for k in range(12):
        turn, height = 2.4 * k, 9.3 + 0.22 * k
        water.ball((1.5 * math.cos(turn), 1.5 * math.sin(turn), height), 0.8, (FOAM, WATER))
    model.add(water.shape(1100, GLOSS), "Water")
    return model


MODELS = {
    "Giant": giant,
    "Waterfall": waterfall,
    "HollowTree": hollow_tree,
    "Otter": otter,
    "Beaver": lambda: beaver(False),
    "BeaverWave": lambda: beaver(True),
    "Log": lone_log,
    "LogJam": log_jam,
    "SeeSaw": see_saw,
    "Woodpecker": woodpecker,
    "OwlBrown": lambda: owl("B9774A", "FFE3B8"),
    "OwlFamily": owl_family,
    "CloudSheep": cloud_sheep,
    "Heron": heron,
    "BigLeaves1": lambda: big_leaves(1),
    "BigLeaves2": lambda: big_leaves(2),
    "RedRock1": lambda: red_rock(1, 1.4, 4),
    "RedRock2": lambda: red_rock(2, 2.4, 5),
    "RedRock3": lambda: red_rock(3, 0.9, 3),
    "Rainbow": rainbow,
    "Geyser": geyser,
}

run(MODELS)
