"""Friends and props of FUNNEL_TUNNEL: a snail as large as a hill, sheep, moles, a funnel's spout."""

import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))

import numpy as np  # noqa: E402

from bench import run  # noqa: E402
from clay import Clay  # noqa: E402
from face import eyeball, laugh, round_mouth, smile  # noqa: E402
from friends import face_on  # noqa: E402
from kit import *  # noqa: E402, F403
from parts import lamp, ring  # noqa: E402

SNAIL, PINK, VIOLET, CREAM, PLUM = "FFD9A0", "FF7BA8", "B06BF0", "FFE3B8", "4A1530"
WOOL, WHITE, BRASS, BARK, EARTH = "FFFBF2", "FFFFFF", "FFC93C", "8A5330", "B07A4A"
GRASS = ("93D25A", "4FAE45")


def snail():
    """The head and neck that look out from under the shell, which is the hill behind. The eyes stand
    15 high on their stalks and turn after the train."""
    skin, belly = ("FFE3B0", "FFB473"), "FFF6E0"
    clay = Clay(melt=1.6).flat(-0.5)
    clay.limb([(0, 9, 1.5), (0, 4, 1.6), (0, 0.6, 1.7)], [3.2, 2.9, 2.6], skin)
    clay.limb([(0, 0.6, 2), (0, 0.2, 6), (0, -0.2, 8.4)], [2.6, 2.5, 2.9], skin)
    clay.ball((0, -1.2, 0.6), (2.9, 1.9, 1.5), skin)
    clay.ball((0, float(clay.front(0, 3.4)) + 1.0, 3.4), (1.75, 1.15, 3.1), belly, melt=0.2)
    model = Model(reach=4)
    model.add(clay.shape(5000, GLOSS, seam=0.2))
    face_on(model, clay, (0, 9.7), 4.9, SNAIL, None, laugh, cheeks=(0.47, -0.26, 0.15), wide=0.4, drop=0.3, curl=0.13)
    for name, side in (("L", 1), ("R", -1)):
        foot, eye = (side * 1.3, 0.2, 10.4), (side * 1.75, -0.5, 14.8)
        stalk = f"EyeStalk.{name}"
        model.show(stalk, foot, "sway", "always", 4 * side, 3.5, axis=(0, 0, 1))
        model.add(tube([foot, (side * 1.35, 0.1, 12.2), eye], [0.66, 0.52, 0.5], around=16).paint(SNAIL, low=mix(SNAIL, "E08A4A", 0.3)), stalk)
        model.show(f"Eye.{name}", eye, "look", "near", 80, under=stalk)
        with detail(1.8):
            model.add(eyeball(1.7, "1FA37A").at(*eye), f"Eye.{name}")
    return model


def shell_top():
    """The last whorl of the shell: a bun, 30 wide, for the middle of the hill's top."""
    model = Model(reach=3)
    turn = np.linspace(0, 5.5 * math.pi, 72)
    share = turn / turn[-1]
    away, thick = 11.8 * (1 - share) ** 0.85, (3.3 - 1.5 * share) * np.clip(0.15 + 8 * share, 0, 1)
    line = np.column_stack((away * np.cos(turn), away * np.sin(turn), 1.6 + 6.5 * share))
    with detail(1.6):
        model.add(tube(line, thick, bend=0, around=22).paint(PINK, low=VIOLET))
        # A ribbon of cream runs along the outside of the whorl.
        ribbon = line + np.column_stack((np.cos(turn), np.sin(turn), np.full(72, 0.75))) * (0.8 * thick)[:, None]
        model.add(tube(ribbon[1:-6], 0.3 * thick[1:-6], bend=0, around=10).paint(CREAM))
        model.add(lathe([(0, -2), (13.2, -2), (12.2, 1), (6, 5), (0, 7.4)], 1, around=52, fine=4).paint(CREAM))
    model.add(ball(1.9).at(0, 0, 10.2).paint(BRASS, METAL))
    return model


def sheep(jumping):
    """A ball of wool on four stout legs; the jumping one stretches them and looks amazed."""
    wool = Clay(melt=0.06)
    wool.ball((0, 0.1, 1.25), (0.72, 0.9, 0.66), WOOL)
    for k in range(26):
        height = 1 - (k + 0.5) / 13
        ring, turn = math.sqrt(1 - height**2), 2.4 * k
        wool.ball((0.62 * ring * math.cos(turn), 0.1 + 0.8 * ring * math.sin(turn), 1.25 + 0.55 * height), 0.3, WOOL)
    model = Model()
    model.add(wool.shape(1600))
    skin = "F2B48C"
    head = Clay(melt=0.12).ball((0, -0.95, 1.62), (0.52, 0.42, 0.56), skin).ball((0, -1.16, 1.36), (0.38, 0.3, 0.3), skin)
    model.add(head.shape(500, GLOSS))
    tuft = Clay(melt=0.05)
    for x, y, z, radius in ((0, -0.95, 2.18, 0.27), (0.25, -0.88, 2.1, 0.21), (-0.25, -0.88, 2.1, 0.21), (0, -0.72, 2.15, 0.25)):
        tuft.ball((x, y, z), radius, WOOL)
    model.add(tuft.shape(300))
    face_on(model, head, (0, 1.64), 0.74, skin, "8A4A1E", round_mouth if jumping else smile, eye=0.37)
    for side in (1, -1):
        ear = ball(0.3, 0.12, 0.15).at(0.26, 0, 0).turn(y=-35 if jumping else 12).at(0.42, -0.85, 1.78).paint(skin)
        model.add(ear if side > 0 else ear.mirror())
        for y, swing in ((-0.45, -42), (0.65, 42)):
            leg = lathe([(0, -0.85), (0.17, -0.85), (0.15, -0.6), (0.14, 0)], 0.05, around=16).paint(skin)
            leg = leg.paint_where(lambda middle: middle[:, 2] < -0.62, "5A3018")
            model.add(leg.turn(x=swing if jumping else 0).at(side * 0.36, y, 0.85))
    return model


def hen(paint, tail):
    """Round as an egg; the wings flap about their shoulders."""
    clay = Clay(melt=0.3)
    clay.ball((0, 0.1, 0.75), (0.58, 0.68, 0.56), paint).ball((0, -0.35, 1.3), (0.4, 0.38, 0.42), paint)
    clay.ball((0, 0.7, 1.1), (0.2, 0.3, 0.3), tail, turn=(-35, 0, 0))
    model = Model()
    model.add(clay.shape(900, GLOSS))
    face_on(model, clay, (0, 1.36), 0.6, paint, "E07A10", None, eye=0.34, cheeks=None)
    beak = lathe([(0.13, 0), (0.1, 0.1), (0, 0.28)], 0.03, around=12).turn(x=90).scale(1.15, 1, 0.8)
    model.add(beak.at(0, -0.68, 1.22).paint("FF9F1F"))
    model.add(ball(0.08, 0.07, 0.14).at(0, -0.72, 1.02).paint("F0423C"))
    for y, z, size in ((-0.52, 1.72, 0.12), (-0.36, 1.79, 0.15), (-0.19, 1.75, 0.12)):
        model.add(ball(0.08, size, size * 1.2).at(0, y, z).paint("F0423C"))
    for side in (1, -1):
        leg = tube([(0.22, 0.05, 0.35), (0.22, 0.05, 0.06), (0.24, -0.2, 0.05)], 0.055, bend=0.03, around=8)
        toe = tube([(0.22, 0.05, 0.05), (0.34, -0.14, 0.05)], 0.05, bend=0, around=8)
        model.add((leg + toe).paint("FF9F1F") if side > 0 else (leg + toe).mirror().paint("FF9F1F"))
        node = "Wing.L" if side > 0 else "Wing.R"
        model.show(node, (side * 0.5, -0.05, 0.95), "sway", "near", 38 * side, 0.25, axis=(0, 0, 1))
        wing = Clay(melt=0.1).ball((0.56, 0.1, 0.8), (0.14, 0.36, 0.27), tail, turn=(-20, 0, 0))
        wing.ball((0.58, 0.38, 0.78), (0.1, 0.22, 0.14), tail, turn=(-10, 0, 0))
        shape = wing.shape(160, GLOSS)
        model.add(shape if side > 0 else shape.mirror(), node)
    return model


def cuckoo_house():
    """A clock on a post. The doors open about their outer edges, the bird comes forward."""
    model = Model()
    wood, roofed = "C9783C", "F0523E"
    model.add(lathe([(0, -0.3), (0.75, -0.3), (0.7, 0.2), (0.32, 0.6), (0.3, 3.1), (0, 3.1)], 0.1, around=24, fine=1).paint("8A5330", GLOSS))
    with detail(2):
        hole = rounded([(-0.5, 5.3), (0.5, 5.3), (0.5, 6.55, 0.5), (-0.5, 6.55, 0.5)], 0.02)
        walls = [(-1.5, 3), (1.5, 3), (1.5, 5.8), (0, 7.3), (-1.5, 5.8)]
    model.add(plate(walls, 1.6, 0.1, [hole], "y", 1).paint(wood, GLOSS, low="A85A2A"))
    model.add(box(1.3, 0.1, 1.6, 0.02).at(0, 0.6, 5.9).paint("5A2C1A", MATTE))
    for side in (1, -1):
        slab = box(2.75, 2.3, 0.26, 0.1, 1).turn(y=45).at(0.98, 0, 6.75).paint(roofed, low="C8322F")
        model.add(slab if side > 0 else slab.mirror())
    model.add(ball(0.3).at(0, 0, 7.85).paint(BRASS, METAL))
    model.add(plate(circle(0.98, around=40), 0.2, 0.06, facing="y", fine=9).at(0, -0.84, 4.15).paint(BRASS, METAL))
    model.add(plate(circle(0.8, around=40), 0.2, 0.05, facing="y", fine=9).at(0, -0.9, 4.15).paint("FFF6DC"))
    for k in range(12):
        turn = k * math.pi / 6
        size = 0.085 if k % 3 == 0 else 0.05
        model.add(ball(size, 0.04, size).at(0.65 * math.sin(turn), -1.01, 4.15 + 0.65 * math.cos(turn)).paint("F0523E" if k % 3 == 0 else PLUM))
    for node, length, wide, turn in (("Hand.Hour", 0.38, 0.075, 55), ("Hand.Minute", 0.56, 0.055, -50)):
        model.show(node, (0, -1.03, 4.15), "spin", "always", -1, 10 if node == "Hand.Minute" else 120, axis=(0, 0, 1), alone=True)
        model.add(box(2 * wide, 0.05, length + 0.08, 0.025, 9).at(0, 0, length / 2).turn(y=turn).at(0, -1.03, 4.15).paint("26345E"), node)
    model.add(ball(0.1, 0.07, 0.1).at(0, -1.06, 4.15).paint(BRASS, METAL))
    for name, side in (("L", 1), ("R", -1)):
        node = f"Door.{name}"
        model.show(node, (side * 0.52, -0.82, 5.9), "open", "near", 115 * side, 0.25)
        with detail(2):
            leaf = rounded([(0.01, 5.32), (0.5, 5.32), (0.5, 6.53, 0.5), (0.01, 6.53)], 0.01)
        door = plate(leaf, 0.1, 0.03, facing="y", fine=9).paint("2CC6B8") + ball(0.06).at(0.1, -0.07, 5.85).paint(BRASS, METAL)
        model.add((door if side > 0 else door.mirror()).at(0, -0.84, 0), node)
    model.show("Bird", (0, 0, 5.4), "slide", "near", 1.2, 0.4, axis=(0, 0, 1))
    bird = Clay(melt=0.2).ball((0, 0, 5.72), (0.31, 0.34, 0.32), "3F9BFF").ball((0, -0.12, 6.1), 0.29, "3F9BFF").ball((0, -0.2, 5.64), (0.22, 0.2, 0.22), "FFF0CF", melt=0.03)
    model.add(bird.shape(600, GLOSS), "Bird")
    face_on(model, bird, (0, 6.12), 0.44, "3F9BFF", "E07A10", None, cheeks=None, node="Bird")
    for top in (1, -1):
        beak = lathe([(0.1, 0), (0, 0.24)], 0.02, around=10).turn(x=90 - 12 * top).scale(1, 1, 0.6)
        model.add(beak.at(0, -0.37, 6.0 + 0.03 * top).paint("FFB01F"), "Bird")
    for x, long in ((-0.55, 1.0), (0.55, 1.4)):
        model.add(tube([(x, -0.3, 3.0), (x, -0.3, 3.0 - long)], 0.04, bend=0, around=6).paint(BRASS, METAL))
        cone = lathe([(0, -0.42), (0.13, -0.36), (0.17, 0), (0.06, 0.22), (0, 0.25)], 0.05, around=12)
        model.add(cone.at(x, -0.3, 2.85 - long).paint("7A4A22"))
    return model


def ladybird():
    """She toboggans on a leaf."""
    model = Model()
    leaf = smooth([(0, -1.5), (0.75, -0.7), (0.85, 0.4), (0.35, 1.3), (0, 1.75), (-0.35, 1.3), (-0.85, 0.4), (-0.75, -0.7)], True, 4)
    sled = plate(leaf, 0.14, 0.05, fine=0.35).warp(lambda x, y, z: (x, y, z + 0.16 + 0.06 * y**2 * (y < 0) + 0.22 * x**2))
    model.add(sled.paint("6CC84E", GLOSS))
    model.add(tube([(0, 0.9, 0.25), (0, 1.5, 0.27), (0, 2.0, 0.42)], [0.07, 0.07, 0.06], around=8).paint("3E9A42"))
    shell = Clay(melt=0).flat(0.26).ball((0, 0.35, 0.5), (0.78, 0.9, 0.68), ("F8463F", "C81F3A"))
    shell.limb([(0, y, 0.5 + 0.69 * math.sqrt(max(0, 1 - ((y - 0.35) / 0.91) ** 2))) for y in np.linspace(-0.55, 1.22, 12)], 0.035, PLUM)
    for turn, out in ((40, 0.55), (95, 0.62), (148, 0.55)):
        for side in (1, -1):
            x, y = out * math.sin(math.radians(turn)), -out * math.cos(math.radians(turn))
            shell.ball((side * 0.78 * x, 0.35 + 0.9 * y, 0.5 + 0.64 * math.sqrt(1 - out**2)), (0.17, 0.17, 0.12), PLUM)
    model.add(shell.shape(1600, GLOSS, seam=0.004))
    head = Clay().ball((0, -0.66, 0.72), (0.5, 0.44, 0.46), "FFD0A0")
    model.add(head.shape(400, GLOSS))
    hood = Clay().ball((0, -0.54, 0.8), (0.52, 0.44, 0.47), PLUM)
    model.add(hood.shape(300, GLOSS))
    face_on(model, head, (0, 0.74), 0.6, "FFD0A0", "2F7DEB", laugh, eye=0.36, wide=0.26, drop=0.2)
    for side in (1, -1):
        model.add(tube([(side * 0.2, -0.55, 1.2), (side * 0.28, -0.65, 1.45), (side * 0.42, -0.75, 1.55)], 0.035, around=6).paint(PLUM))
        model.add(ball(0.09).at(side * 0.44, -0.76, 1.56).paint("F0323C"))
    return model


def bell():
    """A golden bell in its own little gate; it swings about the beam."""
    model = Model()
    for side in (1, -1):
        post = box(0.42, 0.42, 3.9, 0.1, 1.2).at(side * 1.35, 0, 1.75)
        model.add(post.paint("F0523E"))
        model.add(box(0.62, 0.7, 0.3, 0.08).at(side * 1.35, 0, 0.1).paint(WHITE))
    model.add(box(3.5, 0.5, 0.4, 0.12, 1).at(0, 0, 3.8).paint("F0523E"))
    model.add(plate([(-1.5, 3.9), (1.5, 3.9), (0, 4.62)], 0.5, 0.04, facing="y", fine=9).paint("FFF6DC"))
    for side in (1, -1):
        slab = box(2.2, 1.1, 0.22, 0.08, 1).turn(y=25).at(0.95, 0, 4.3)
        model.add((slab if side > 0 else slab.mirror()).paint("2F7DEB"))
    model.show("Bell", (0, 0, 3.6), "sway", "near", 32, 0.9, axis=(0, 0, 1))
    with detail(1.8):
        cup = [(0, 2.6), (0.5, 2.25), (0.86, 1.72), (0.95, 1.75, 0.05), (0.6, 2.2, 0.3), (0.5, 2.9, 0.5), (0.34, 3.36, 0.2), (0, 3.42)]
        model.add(lathe(cup, 0.05, around=32, fine=0.5).paint("FFC23A", GLOSS, low="FFA51F"), "Bell")
    model.add(tube([(0, 0, 3.7), (0, 0, 3.3)], 0.12, bend=0, around=10).paint("FFC23A"), "Bell")
    model.add(ball(0.24).at(0, 0, 1.75).paint("E8553A"), "Bell")
    model.add(ring(0.64, 0.05).at(0, 0, 2.15).paint("FFE08A", METAL), "Bell")
    return model


def haystack():
    """As wide as a lane; it bursts into bits when a train comes through."""
    hay = Clay(melt=0.05).flat(0)
    for row, (top, foot, out, count) in enumerate(((2.9, 1.6, 0.95, 9), (2.1, 0.85, 1.3, 13), (1.3, 0, 1.6, 17))):
        for k in range(count):
            turn = 2 * math.pi * (k + 0.5 * row) / count
            x, y = math.cos(turn), math.sin(turn)
            wide = 3.1 * out / count
            lock = [(0.35 * out * x, 0.35 * out * y, top), (0.78 * out * x, 0.78 * out * y, (top + foot) / 2 + 0.25), (out * x, out * y, foot)]
            hay.limb(lock, [wide * 0.8, wide, wide * 0.75], (("FFE88F", "F2BE4A"), ("FFDA6B", "E0A43A"))[k % 2])
    model = Model()
    model.add(hay.shape(2600))
    model.add(ball(0.34, 0.34, 0.26).at(0, 0, 3.1).paint("FFE88F", MATTE))
    return model


def hay_bit(seed):
    """A handful of flying hay."""
    chance = np.random.default_rng(seed)
    model = Model(ground=1)
    hay = Clay(melt=0.05)
    for _ in range(4):
        hay.ball(chance.uniform(-0.2, 0.2, 3), chance.uniform(0.16, 0.26), "FFD765")
    model.add(hay.shape(160))
    for _ in range(5):
        along = chance.normal(size=3)
        along *= 0.55 / np.linalg.norm(along)
        model.add(tube([-along, along * 0.2 + (0, 0, 0.06), along], 0.045, around=5).paint(mix("FFF0A8", "E0A43A", chance.uniform()), MATTE))
    return model


def marble(glass, swirl, other):
    """As large as a train; it rolls about its middle."""
    model = Model(ground=1)
    radius = 1.6
    model.moving("Ball", (0, 0, radius), alone=True)
    with detail(2):
        skin = lathe([(radius * math.sin(a), -radius * math.cos(a)) for a in np.linspace(0, math.pi, 21)], 0, around=48, fine=9)
    paints = (glass, glass, swirl, other, glass, swirl)

    def ribbon(number):  # eight columns of the skin, which is then twisted
        return lambda middle: (np.arctan2(middle[:, 1], middle[:, 0]) % (2 * math.pi) * 24 / math.pi).astype(int) // 8 == number

    for number, paint in enumerate(paints):
        skin = skin.paint_where(ribbon(number), paint)
    twist = 1.3 * skin.points[:, 2] / radius
    x, y, z = skin.points.T
    points = np.stack((x * np.cos(twist) - y * np.sin(twist), x * np.sin(twist) + y * np.cos(twist), z), 1)
    skin = skin._with(points=points, normals=points / radius)
    model.add(skin.turn(x=50, y=20).at(0, 0, radius), "Ball")
    return model


def mole(tool):
    """Comes up out of its mound with a drum, a trumpet, or under a saucepan that the draught spins."""
    model = Model()
    earth = Clay(melt=0.3).flat(-0.2)
    earth.ball((0, 0, -0.1), (1.7, 1.6, 0.75), ("D9A06A", "8A5330"))
    for k in range(22):
        out = 1.05 + 0.42 * (k % 3) / 2
        earth.ball((out * math.cos(2.4 * k), out * math.sin(2.4 * k), 0.42 - 0.13 * (k % 3)), 0.2 + 0.05 * (k % 4), ("D9A06A", "8A5330"), melt=0.06)
    model.add(earth.shape(1100))
    fur, skin = "6B5A8C", "FFC2B0"
    model.show("Mole", (0, 0, 0), "rise", "near", 2.6, 0.3)
    body = Clay(melt=0.25).ball((0, 0.1, 0.95), (0.78, 0.66, 1.0), fur).ball((0, 0, 1.85), (0.7, 0.6, 0.62), fur)
    body.ball((0, -0.36, 0.9), (0.52, 0.4, 0.7), "D9C9F0", melt=0.05)
    body.ball((0, -0.52, 1.62), (0.42, 0.3, 0.3), "D9C9F0", melt=0.08)
    model.add(body.shape(1300, GLOSS), "Mole")
    face_on(model, body, (0, 1.92), 0.82, fur, "2F9DF2", round_mouth if tool == "saucepan" else laugh, cheeks=None, node="Mole", height=-0.46, **({} if tool == "saucepan" else dict(wide=0.22, drop=0.17)))
    model.add(ball(0.2, 0.18, 0.16).at(0, -0.87, 1.76).paint("FF7BA8"), "Mole")

    def arm(side, hand, node):
        points = [(side * 0.55, 0, 1.3), (side * 0.85, -0.25, 1.15), hand]
        limb = tube(points, [0.2, 0.18, 0.16], around=12).paint(fur)
        paw = Clay(melt=0.05).ball(hand, (0.24, 0.2, 0.22), skin)
        for k in (-1, 0, 1):
            paw.ball((hand[0] + 0.14 * k, hand[1] - 0.16, hand[2] + 0.05), 0.09, skin)
        model.add(limb + paw.shape(220, GLOSS), node)

    if tool == "drum":
        drum = lathe([(0, 0), (0.62, 0), (0.62, 0.55), (0, 0.55)], 0.05, around=30).paint("F0423C")
        rims = [lathe([(0.58, -0.07), (0.68, -0.07), (0.68, 0.07), (0.58, 0.07)], 0.03, around=30).at(0, 0, z).paint(BRASS, METAL) for z in (0.03, 0.52)]
        zigzag = [(0.64 * math.cos(a), 0.64 * math.sin(a), 0.42 if k % 2 else 0.13) for k, a in enumerate(np.linspace(0, 2 * math.pi, 16, endpoint=False))]
        skin_top = lathe([(0, 0), (0.56, 0), (0.56, 0.05), (0, 0.05)], 0.02, around=30).at(0, 0, 0.55).paint("FFF6DC")
        whole = drum + join(rims) + tube(zigzag, 0.04, closed=True, bend=0, around=6).paint(WHITE) + skin_top
        model.add(whole.turn(x=22).at(0, -1.25, 0.55), "Mole")
        for name, side in (("L", 1), ("R", -1)):
            node = f"Arm.{name}"
            model.show(node, (side * 0.55, 0, 1.3), "sway", "near", 22 * side, 0.35, axis=(1, 0, 0), under="Mole")
            hand = (side * 0.72, -0.95, 1.55)
            arm(side, hand, node)
            tip = (side * 0.25, -1.45, 1.5)
            model.add(tube([hand, tip], 0.05, bend=0, around=8).paint("FFD9A0") + ball(0.13).at(*tip).paint("FFC93C"), node)
    elif tool == "trumpet":
        horn = [(0.05, 0.0), (0.07, 0.0), (0.08, 0.7), (0.14, 1.0), (0.42, 1.35), (0.38, 1.36), (0.1, 1.05), (0, 0.95)]
        brass = lathe(horn, 0.03, around=28, fine=0.4).turn(x=90 - 22).paint("FFC23A", METAL)
        loop = tube([(0, -0.2, -0.04), (0, -0.75, -0.04), (0, -0.85, -0.22), (0, -0.7, -0.36), (0, -0.3, -0.36), (0, -0.18, -0.2)], 0.06, closed=True, around=8).turn(x=-22).paint("FFC23A", METAL)
        model.add((brass + loop).at(0, -0.78, 1.56), "Mole")
        arm(1, (0.24, -1.25, 1.55), "Mole")
        arm(-1, (-0.24, -1.05, 1.45), "Mole")
    else:
        arm(1, (1.05, -0.55, 1.75), "Mole")
        arm(-1, (-1.05, -0.55, 1.75), "Mole")
        model.show("Saucepan", (0, 0, 2.4), "spin", "near", 1, 0.5, alone=True, under="Mole")
        pan = lathe([(0, 2.76), (0.66, 2.72), (0.7, 2.22), (0.86, 2.2), (0.88, 2.24), (0.78, 2.28), (0.72, 2.85, 0.15), (0, 2.85)], 0.03, around=32, fine=0.6)
        grip = tube([(0.7, 0, 2.42), (1.3, 0, 2.5), (1.85, 0, 2.6)], [0.08, 0.1, 0.13], around=10)
        model.add(pan.paint("4C86F5", METAL) + grip.paint("F0523E") + ball(0.1).at(0, 0, 2.9).paint(BRASS, METAL), "Saucepan")
    return model


def crystals(light, dark, seed):
    """Fat six-sided stones in a bunch."""
    chance = np.random.default_rng(seed)
    model = Model()
    for k in range(7):
        tall, wide = (2.4, 0.52) if k == 0 else (chance.uniform(0.9, 1.8), chance.uniform(0.28, 0.42))
        with detail(2):
            stone = lathe([(0, -0.4), (wide * 0.8, -0.4), (wide, tall * 0.7), (0.05, tall), (0, tall)], 0.03, around=6, fine=1)
        corners = stone.points[stone.triangles]
        flat = np.cross(corners[:, 1] - corners[:, 0], corners[:, 2] - corners[:, 0])
        flat /= np.maximum(np.linalg.norm(flat, axis=1, keepdims=True), 1e-9)
        stone = Shape(corners.reshape(-1, 3), np.arange(3 * len(corners)).reshape(-1, 3), np.repeat(flat, 3, 0))
        lean = 0 if k == 0 else chance.uniform(14, 34)
        place = 0 if k == 0 else 0.5
        model.add(stone.paint(light, GLOSS, low=dark).turn(x=lean).at(0, -place, 0).turn(z=60 * k + chance.uniform(-12, 12)))
    return model


def tunnel_portal():
    """The moles' front door: 12.5 wide and 7.8 high inside, its floor at the ground."""
    model = Model(reach=2.5)
    wide, high, stones = 6.7, 7.9, 17
    hill = Clay(melt=1.2).flat(-1.5)
    hill.ball((0, 2.2, 0), (11.5, 4.2, 10.6), GRASS).ball((-7.5, 2.2, 0), (5, 3.6, 6), GRASS).ball((8, 2, 0), (4.6, 3.6, 5), GRASS)
    hill.dent((0, 2, -1), (wide + 0.3, 60, high + 1.2), "8A5330", melt=0.3)
    model.add(hill.shape(2600))
    for k in range(stones):
        turn = math.pi * (k + 0.5) / stones
        stone = box(1.3, 2.2, 1.42, 0.22, 1).turn(y=90 - math.degrees(math.atan2(math.sin(turn) / high, math.cos(turn) / wide)))
        stone = stone.at((wide + 0.6) * math.cos(turn), -1.6, (high + 0.6) * math.sin(turn))
        model.add(stone.paint(("FFE3B8", "F2B866")[k % 2]))
    for side in (1, -1):
        model.add(box(1.45, 2.3, 2.2, 0.22, 1).at(side * (wide + 0.6), -1.6, -0.9).paint("F2B866"))
        model.add(lamp(0.6).at(side * (wide + 0.5), -3.1, 3.7))
    return model


def frog(diving):
    """Sits on its hind legs, or flies head first with a laugh."""
    green, belly = "58C93F", "EAF7A8"
    head = Clay(melt=0.2).ball((0, 0.15, 0.55), (0.56, 0.62, 0.5), green).ball((0, -0.18, 0.95), (0.62, 0.5, 0.42), green)
    clay = Clay(melt=0.2)
    clay.lumps = list(head.lumps)
    clay.ball((0, -0.25, 0.5), (0.42, 0.4, 0.4), belly, melt=0.04)
    for side in (1, -1):
        clay.ball((side * 0.3, -0.28, 1.3), 0.24, green, melt=0.1)
        if diving:
            clay.limb([(side * 0.4, 0.5, 0.5), (side * 0.62, 1.1, 0.6), (side * 0.42, 1.7, 0.5)], [0.24, 0.18, 0.13], green)
            clay.limb([(side * 0.45, -0.2, 0.55), (side * 0.62, -0.7, 0.6), (side * 0.35, -1.15, 0.8)], [0.17, 0.14, 0.12], green)
            clay.ball((side * 0.45, 1.95, 0.48), (0.26, 0.3, 0.09), green, melt=0.08)
        else:
            clay.ball((side * 0.52, 0.35, 0.4), (0.3, 0.46, 0.4), green, melt=0.08)
            clay.ball((side * 0.62, -0.12, 0.08), (0.24, 0.36, 0.1), green, melt=0.08)
            clay.limb([(side * 0.4, -0.35, 0.6), (side * 0.42, -0.6, 0.12)], [0.13, 0.11], green)
            clay.ball((side * 0.42, -0.68, 0.07), (0.19, 0.2, 0.08), green, melt=0.06)
    if not diving:
        clay.flat(0)
    model = Model()
    model.add(clay.shape(1800, GLOSS))
    face_on(model, head, (0, 1.06), 0.9, green, None, laugh, cheeks=(0.46, -0.06, 0.13), height=-0.1, wide=0.42, drop=0.22 if diving else 0.16, curl=0.08, teeth=())
    for side in (1, -1):
        model.add(eyeball(0.25, "F2A01F").turn(z=-side * 4).at(side * 0.27, -0.4, 1.38))
    if not diving:
        return model
    model.nodes["Body"] = [shape.turn(x=38).at(0, 0, 0.9) for shape in model.nodes["Body"]]
    return model


def crossing():
    """The gate of a level crossing. The arm, 9 long, is drawn down; it turns up about its post."""
    model = Model()
    model.add(lathe([(0, -0.3), (0.6, -0.3), (0.58, 0.15), (0.3, 0.35), (0.24, 4.5), (0, 4.5)], 0.08, around=24, fine=1).paint("FFF6DC"))
    model.add(box(1.0, 0.9, 1.2, 0.14, 1).at(0, 0, 1.6).paint("F0523E"))
    with detail(2):
        cross = [(-0.85, -0.16), (0.85, -0.16), (0.85, 0.16), (-0.85, 0.16)]
    for turn in (35, -35):
        model.add(plate(rounded(cross, 0.06), 0.12, 0.04, facing="y", fine=9).turn(y=turn).at(0, -0.36, 3.85).paint(WHITE))
        model.add(join([box(0.3, 0.05, 0.33, 0.01, 9).at(x, 0, 0) for x in (-0.68, 0.68)]).turn(y=turn).at(0, -0.42, 3.85).paint("F0423C"))
    for name, side in (("L", 1), ("R", -1)):
        model.add(plate(circle(0.36, around=30), 0.26, 0.07, facing="y", fine=9).at(side * 0.46, -0.25, 2.8).paint("26345E"))
        model.moving(f"Light.{name}", (side * 0.46, -0.4, 2.8), alone=True)
        model.add(ball(0.25, 0.14, 0.25).at(side * 0.46, -0.4, 2.8).paint("FF5A4A"), f"Light.{name}")
    model.add(lathe([(0.26, 0), (0.32, 0), (0.2, 0.26), (0, 0.3)], 0.04, around=18).at(0, 0, 4.45).paint(BRASS, METAL))
    model.moving("Arm", (0, -0.6, 1.6))
    for k in range(9):
        model.add(box(1.02, 0.26, 0.42, 0.09, 1).at(0.5 + k, -0.6, 1.6).paint((WHITE, "F0423C")[k % 2]), "Arm")
    model.add(box(1.3, 0.4, 0.8, 0.12).at(-0.75, -0.6, 1.6).paint("26345E"), "Arm")
    model.add(ball(0.3).at(9.1, -0.6, 1.6).paint("FFC93C"), "Arm")
    model.add(lathe([(0, -0.66), (0.2, -0.66), (0.2, -0.4), (0, -0.4)], 0.04, around=16).turn(x=-90).at(0, -1.35, 1.6).paint(BRASS, METAL), "Arm")
    return model


def cow():
    """A cow that stands upright, with a suitcase, and waits for the train."""
    hide, spot, muzzle = "FFFAF0", "7A4A3A", "FFB3A8"
    clay = Clay(melt=0.25)
    clay.ball((0, 0, 1.55), (0.85, 0.72, 1.05), hide).ball((0, -0.12, 2.95), (0.72, 0.6, 0.72), hide)
    for side in (1, -1):
        clay.limb([(side * 0.38, 0, 0.7), (side * 0.4, 0, 0.25)], [0.3, 0.26], hide)
    clay.ball((0.55, -0.35, 1.95), (0.45, 0.42, 0.4), spot, melt=0).ball((-0.62, 0, 1.2), (0.4, 0.55, 0.45), spot, melt=0)
    clay.ball((0.35, -0.3, 3.22), (0.42, 0.46, 0.45), spot, melt=0)
    clay.ball((0, -0.52, 2.62), (0.56, 0.38, 0.36), muzzle, melt=0.06)
    clay.ball((0, -0.45, 1.15), (0.34, 0.34, 0.28), muzzle, melt=0.08)
    model = Model()
    model.add(clay.shape(3200, GLOSS))
    face_on(model, clay, (0, 3.1), 1.0, hide, "6B4AE0", smile, eye=0.33, height=-0.6, wide=0.26, curl=0.12, cheeks=None, open=76)
    for side in (1, -1):
        model.add(ball(0.08, 0.05, 0.06).at(side * 0.2, -0.88, 2.76).paint("B0505A"))
        model.add(ball(0.4, 0.14, 0.2).at(0.36, 0, 0).turn(y=12).at(0.55, -0.05, 3.2).paint(spot) if side > 0 else ball(0.4, 0.14, 0.2).at(0.36, 0, 0).turn(y=12).at(0.55, -0.05, 3.2).paint(hide).mirror())
        model.add(tube([(side * 0.34, -0.05, 3.5), (side * 0.56, -0.05, 3.72), (side * 0.56, -0.08, 4.0)], [0.14, 0.12, 0.06], around=10).paint("FFE3A0"))
        model.add(lathe([(0, -0.02), (0.32, -0.02), (0.28, 0.25), (0, 0.25)], 0.06, around=20).at(side * 0.4, -0.02, 0).paint(PLUM))
    model.add(tube([(0.75, -0.1, 1.9), (1.08, -0.25, 1.5), (1.15, -0.3, 1.15)], [0.2, 0.18, 0.17], around=12).paint(hide))
    model.add(ball(0.2).at(1.15, -0.3, 1.05).paint(PLUM))
    case = box(0.5, 1.35, 0.95, 0.14, 1).paint("E8703A", GLOSS)
    bands = join([box(0.54, 0.12, 0.99, 0.05, 1).at(0, y, 0) for y in (-0.4, 0.4)]).paint("8A3F1E")
    grip = tube([(0, -0.24, 0.45), (0, -0.2, 0.68), (0, 0.2, 0.68), (0, 0.24, 0.45)], 0.06, bend=0.1, around=8).paint("8A3F1E")
    stickers = plate(star(0.22, soft=0.03), 0.04, 0.01, facing="x", fine=9).at(0.26, 0, 0.02).paint("FFE14A")
    model.add((case + bands + grip + stickers + stickers.mirror()).at(1.2, -0.3, 0.48))
    model.show("Arm.R", (-0.72, -0.05, 1.95), "sway", "near", 24, 0.6, axis=(0, 0, 1))
    model.add(tube([(-0.72, -0.05, 1.95), (-1.15, -0.2, 2.1), (-1.25, -0.25, 2.6)], [0.2, 0.18, 0.16], around=12).paint(hide), "Arm.R")
    model.add(ball(0.2).at(-1.25, -0.26, 2.72).paint(PLUM), "Arm.R")
    bell_shape = lathe([(0.18, 0), (0.24, 0), (0.12, 0.24), (0, 0.26)], 0.03, around=16).at(0, -0.8, 2.02).paint(BRASS, METAL)
    collar = ring(0.66, 0.08).scale(1, 0.88, 1).at(0, 0, 2.32)
    model.add(bell_shape + collar.at(0, -0.05, 0).paint("F0423C"))
    return model


def pinwheel():
    """The wheel turns about its pin, in four colours."""
    model = Model()
    model.add(lathe([(0, -0.3), (0.13, -0.3), (0.11, 3.0), (0, 3.0)], 0.05, around=14, fine=1).paint(WHITE))
    model.show("Wheel", (0, -0.3, 2.9), "spin", "always", 1, 2.2, axis=(0, 0, 1), alone=True)
    with detail(2):
        vane = rounded([(0, 0), (0.95, 0.1, 0.1), (0.95, 0.95, 0.15), (0.35, 0.75, 0.3)], 0.02)
    for k, paint in enumerate(("FF4B5E", "FFC93C", "2CC6B8", "8B5CF0")):
        sail = plate(vane, 0.09, 0.03, facing="y", fine=0.4).warp(lambda x, y, z: (x, y - 0.35 * np.clip(z, 0, 1) * np.clip(x, 0, 1), z))
        model.add(sail.paint(paint).turn(y=90 * k).at(0, -0.3, 2.9), "Wheel")
    model.add(ball(0.17).at(0, -0.45, 2.9).paint(BRASS, METAL), "Wheel")
    return model


def lily_pad(flower):
    model = Model()
    with detail(2):
        turn = np.linspace(0.22, 2 * math.pi - 0.22, 26)
        leaf = np.vstack(([(0.15, 0)], np.column_stack((1.5 * np.cos(turn), 1.5 * np.sin(turn)))))
    pad = plate(leaf, 0.14, 0.05, fine=0.7).warp(lambda x, y, z: (x, y, z + 0.07 + 0.07 * (x**2 + y**2)))
    model.add(pad.paint("6FD35A").paint_where(lambda middle: np.hypot(middle[:, 0], middle[:, 1]) > 1.38, "A6E86F"))
    if flower:
        for ring, count, lean, size in ((0, 8, 62, 0.62), (1, 6, 34, 0.5)):
            petal = ball(0.18, 0.07, size / 2).at(0, 0, size / 2)
            for k in range(count):
                model.add(petal.turn(x=lean).turn(z=360 * (k + 0.5 * ring) / count).at(-0.45, 0.35, 0.2).paint("FF9CC8", low="FFFFFF"))
        model.add(ball(0.14).at(-0.45, 0.35, 0.34).paint("FFC93C"))
    return model


def reeds(seed):
    """Cat-tails among broad leaves."""
    chance = np.random.default_rng(seed)
    model = Model(ground=0.8, strength=0.4)
    for k in range(5):
        turn, out = 2.4 * k, 0.2 * math.sqrt(k)
        tall = chance.uniform(1.9, 2.8)
        lean = chance.uniform(0.05, 0.25)
        place = np.array((out * math.cos(turn), out * math.sin(turn), 0))
        tip = place * (1 + lean * 2) + (0, 0, tall)
        model.add(tube([place - (0, 0, 0.3), tip], 0.045, bend=0, around=8).paint("5FA548", MATTE))
        if k % 2 == 0:
            model.add(lathe([(0, 0), (0.13, 0.02), (0.13, 0.5), (0, 0.55)], 0.08, around=16, fine=1).at(*(tip - (0, 0, 0.25))).paint("8A4F2A", MATTE))
    for k in range(7):
        wide, tall, lean = 0.15, chance.uniform(1.0, 1.9), chance.uniform(0.3, 0.7)
        leaf = tube([(0, 0, -0.2), (0, -lean * 0.3, tall * 0.6), (0, -lean, tall)], [wide, wide * 0.9, 0.02], around=6).scale(1, 0.5, 1)
        model.add(leaf.turn(z=137 * k).paint("8FD65A", MATTE, low="3E9A42"))
    return model


def xylophone_bar(index):
    """One of eight tuned sleepers, C to C: 2.7 long for the lowest, shorter for each higher one."""
    paint = ("F0423C", "FF8A3D", "FFC93C", "8CD63F", "2CC6A0", "3F9BFF", "7A5CF0", "E85CC0")[index]
    length = 2.7 - 0.11 * index
    model = Model(ground=0.9)
    model.add(box(length, 0.56, 0.2, 0.08, 1).at(0, 0, 0.1).paint(paint))
    for side in (1, -1):
        model.add(ball(0.09, 0.09, 0.06).at(side * (length / 2 - 0.24), 0, 0.2).paint("FFF6DC"))
    return model


def funnel_spout():
    """The ring at the bottom of the funnel through which the trains plop: 12.6 wide inside."""
    model = Model(reach=2)
    turn = np.linspace(-0.5, math.pi + 0.5, 26)
    for radius, thick, paint, y in ((7.4, 1.0, "FFD23F", 0), (7.9, 0.75, "F04E4E", -0.9)):
        hoop = tube(np.column_stack((radius * np.cos(turn), np.full(26, y), 1.2 + radius * 0.92 * np.sin(turn))), thick, bend=0, around=20)
        model.add(hoop.paint(paint))
    return model


def bubble():
    """The snail's hiccup."""
    model = Model(ground=1, strength=0)
    with detail(2.4):
        model.add(ball(1).at(0, 0, 1).paint("F2FDFF", GLOSS, low="FFC9EC"))
    for size, turn, lift in ((0.26, -32, 34), (0.1, -14, 14)):
        model.add(ball(size, 0.03, size).at(0, -0.98).turn(x=-lift).turn(z=turn).at(0, 0, 1).paint(WHITE))
    return model


MODELS = {
    "Snail": snail,
    "ShellTop": shell_top,
    "Bubble": bubble,
    "Sheep": lambda: sheep(False),
    "SheepJump": lambda: sheep(True),
    "HenWhite": lambda: hen("FFFAF0", "FFD9A0"),
    "HenBrown": lambda: hen("E8935A", "A8522E"),
    "CuckooHouse": cuckoo_house,
    "Ladybird": ladybird,
    "Bell": bell,
    "Haystack": haystack,
    "HayBit1": lambda: hay_bit(1),
    "HayBit2": lambda: hay_bit(2),
    "MarbleBlue": lambda: marble("3F9BFF", "BFF3FF", "1F4FC8"),
    "MarblePink": lambda: marble("FF6FA8", "FFF0F6", "8B3CE0"),
    "MarbleGreen": lambda: marble("3CCB6C", "F6FF9A", "0E8A7A"),
    "MoleDrum": lambda: mole("drum"),
    "MoleTrumpet": lambda: mole("trumpet"),
    "MoleSaucepan": lambda: mole("saucepan"),
    "CrystalsMint": lambda: crystals("B8FFF2", "3FC8BC", 1),
    "CrystalsViolet": lambda: crystals("D9A8FF", "8A45D9", 2),
    "TunnelPortal": tunnel_portal,
    "Frog": lambda: frog(False),
    "FrogDive": lambda: frog(True),
    "LevelCrossing": crossing,
    "Cow": cow,
    "Pinwheel": pinwheel,
    "LilyPad": lambda: lily_pad(False),
    "LilyPadFlower": lambda: lily_pad(True),
    "Reeds1": lambda: reeds(1),
    "Reeds2": lambda: reeds(2),
    **{f"XylophoneBar{index + 1}": lambda i=index: xylophone_bar(i) for index in range(8)},
    "FunnelSpout": funnel_spout,
}

run(MODELS)
