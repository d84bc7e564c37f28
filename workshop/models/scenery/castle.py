"""Friends and props of CHILLY_CASTLE: walls, towers and everybody who lives in the snow."""

import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))

import numpy as np  # noqa: E402

from bench import run  # noqa: E402
from clay import Clay  # noqa: E402
from face import eyeball, laugh, round_mouth, smile  # noqa: E402
from friends import face_on, owl  # noqa: E402
from kit import *  # noqa: E402, F403
from parts import BRASS, PLUM, WHITE, cottage, ring  # noqa: E402

SNOW, ICE = ("F6FBFF", "A9C9F2"), ("D6F4FF", "7FB8F0")
WALL, WALL_LOW, ROOF_PINK, ROOF_VIOLET, GLOW = "B4C2F2", "8090D8", "E0538F", "6C4FD0", "FFD877"
SUGAR = ("FF5F8F", "FFB02E", "FFE45C", "4FD98A", "45C8F5", "A070F5")


# --------------------------------------------------------------------------------- stone and glass


def glowing_window(width=1.1, height=2.2):
    """An arched window with candlelight behind it; looks towards -y."""
    with detail(2):
        pane = rounded([(-width / 2, 0), (width / 2, 0), (width / 2, height, width / 2), (-width / 2, height, width / 2)], 0.02)
        frame = rounded([(-width / 2 - 0.2, -0.2), (width / 2 + 0.2, -0.2), (width / 2 + 0.2, height + 0.2, width / 2 + 0.2), (-width / 2 - 0.2, height + 0.2, width / 2 + 0.2)], 0.02)
    return plate(frame, 0.3, 0.1, facing="y", fine=9).paint("DDE6FF") + plate(pane, 0.3, 0.03, facing="y", fine=9).at(0, -0.07, 0).paint("FFF0A8", GLOSS, low="FFC24A")


def tower(height, radius, paint):
    """A tower; `height` is that of its snowy roof's tip above the ground. The foot reaches 3 below the ground."""
    model = Model(reach=3, ground=0.8)
    body, top = height * 0.72, height * 0.72 + 1.6
    shaft = [(0, -3), (radius * 1.12, -3), (radius, height * 0.2), (radius * 0.94, body), (0, body)]
    model.add(lathe(shaft, 0.2, around=40, fine=4).paint(WALL, low=WALL_LOW))
    model.add(lathe([(0, body - 1.2), (radius * 0.9, body - 1.2), (radius * 1.22, body), (radius * 1.22, top), (0, top)], 0.2, around=40, fine=4).paint("C9D4FA"))
    wide = radius * 1.5
    cone = [(0, top - 0.3), (wide * 0.6, top - 0.2), (wide, top, 0.2), (wide * 0.52, top + (height - top) * 0.42), (0.12, height), (0, height + 0.05)]
    model.add(lathe(cone, 0.4, around=40, fine=3).paint(paint, low=mix(paint, "2A2468", 0.35)))
    cap = [(0, height * 0.999), (0.14, height + 0.12), (wide * 0.3, top + (height - top) * 0.7), (wide * 0.27, top + (height - top) * 0.66), (0, top + (height - top) * 0.64)]
    model.add(lathe(cap[::-1], 0.2, around=32, fine=3).paint(SNOW[0], MATTE))
    model.add(ball(0.42).at(0, 0, height + 0.4).paint(BRASS, METAL))
    for k, level in enumerate(np.linspace(0.22, 0.6, max(3, round(height / 9)))):
        away = radius * (1 - 0.06 * (level - 0.2) / 0.52) + 0.02
        for turn in (95 * k + 10, 95 * k + 190):
            model.add(glowing_window().at(0, -away, height * level).turn(z=turn))
    return model


def crenels(length, high=1.1):
    """Teeth of a wall along x, each with its cap of snow."""
    count = max(1, round(length / 2))
    shapes = []
    for k in range(count):
        x = (k + 0.5 - count / 2) * length / count
        shapes.append(box(length / count * 0.58, 1.0, high, 0.12, 9).at(x, 0, high / 2).paint("C9D4FA"))
        shapes.append(box(length / count * 0.66, 1.1, 0.3, 0.15, 9).at(x, 0, high).paint(SNOW[0], MATTE))
    return join(shapes)


def castle_wall():
    """8 long and 7 high; the next piece goes on at its end."""
    model = Model(reach=2.5)
    model.add(box(8, 1.6, 10, 0.15, 2).at(0, 0, 2).paint(WALL, low=WALL_LOW))
    model.add(box(8, 2.1, 0.7, 0.2, 3).at(0, 0, 6.9).paint("C9D4FA"))
    model.add(crenels(8).at(0, -0.45, 7.2))
    chance = np.random.default_rng(5)
    for k in range(8):
        stone = box(1.2, 0.2, 0.6, 0.09, 9).at((k * 3.1) % 6.6 - 3.3 + chance.uniform(-0.3, 0.3), -0.8, 0.8 + 0.72 * k)
        model.add(stone.paint(mix(WALL, WHITE, 0.25)))
    return model


def tunnel_outline(width, high, wall, roof, below):
    """The outline of a wall with a doorway, 12.8 wide and 7.9 high, that is open at the bottom."""
    half, rise = 6.4, 7.9
    with detail(2):
        arch = [(half, -below), *[(half * math.cos(a), 2.4 + (rise - 2.4) * math.sin(a)) for a in np.linspace(0, math.pi, 17)], (-half, -below)]
    return [(width / 2, -below), (width / 2, high), (-width / 2, high), (-width / 2, -below), *arch[::-1]]


def hall_segment():
    """A piece of the great hall: 8 long, 16.4 wide and 11 high, golden inside. The rails are at z = 0, and its
    walls reach 8 below them."""
    model = Model(reach=2.5, ground=0.9)
    shell = plate(tunnel_outline(16.4, 9.8, 0, 0, 8), 8, 0.05, facing="y", fine=2.2)
    inside = lambda p: (np.abs(p[:, 0]) < 6.6) & (p[:, 2] < 8.0) & (np.abs(p[:, 1]) < 3.97)  # noqa: E731
    model.add(shell.paint(WALL, low=WALL_LOW).paint_where(inside, "FFC25A"))
    half = 6.25
    for y in (-2, 2):
        arch = [(half, y, -1), *[(half * math.cos(a), y, 2.4 + 5.3 * math.sin(a)) for a in np.linspace(0, math.pi, 17)], (-half, y, -1)]
        model.add(tube(arch, 0.36, bend=0, around=12).paint("FFE08A", GLOSS))
    for side in (1, -1):
        model.add(crenels(8).turn(z=90).at(7.7 * side, 0, 9.75))
        for y in (-2, 2):
            model.add(glowing_window(1.3, 2.8).turn(z=90 * side).at(8.2 * side, y, 3.6))
            model.add(box(0.9, 0.9, 17, 0.2, 4).at(8.3 * side, y - 2, 1).paint("C9D4FA"))
    model.add(box(14.4, 8, 0.3, 0.1, 4).at(0, 0, 9.9).paint(SNOW[0], MATTE))
    return model


def castle_gate():
    """The hall's front: a door between two round turrets. The portcullis hangs in it."""
    model = Model(reach=3, ground=0.85)
    front = tunnel_outline(17, 12, 0, 0, 8)
    model.add(plate(front, 2.4, 0.2, facing="y", fine=2).paint(WALL, low=WALL_LOW))
    model.add(crenels(13, 1.3).at(0, -0.6, 11.9))
    arch = [(6.7, -1.3, -2), *[(6.7 * math.cos(a), -1.3, 2.4 + 5.8 * math.sin(a)) for a in np.linspace(0, math.pi, 19)], (-6.7, -1.3, -2)]
    model.add(tube(arch, 0.55, bend=0, around=16).paint(BRASS, METAL))
    shield = plate(rounded([(-1.1, 1.2), (1.1, 1.2), (1.1, 0, 0.8), (0, -1.4, 0.3), (-1.1, 0, 0.8)], 0.15), 0.4, 0.12, facing="y", fine=9)
    model.add(shield.at(0, -1.5, 10.2).paint(ROOF_PINK))
    model.add(plate(star(0.75, soft=0.1), 0.3, 0.08, facing="y", fine=9).at(0, -1.75, 10.25).paint("FFE08A"))
    for side in (1, -1):
        turret = lathe([(0, -8), (2.3, -8), (2.1, 13), (2.6, 13.8), (2.6, 15), (0, 15)], 0.2, around=40, fine=4)
        cone = lathe([(0, 14.8), (3.2, 15), (1.6, 18.2), (0.1, 21), (0, 21)], 0.35, around=40, fine=3)
        place = (9.1 * side, -0.5, 0)
        model.add(turret.at(*place).paint(WALL, low=WALL_LOW) + cone.at(*place).paint((ROOF_PINK, ROOF_VIOLET)[side > 0]))
        snowy = lathe([(0, 18.7), (1.25, 18.9), (0.12, 21.15), (0, 21.2)], 0.2, around=32, fine=3).paint(SNOW[0], MATTE)
        model.add(snowy.at(*place) + ball(0.42).at(9.1 * side, -0.5, 21.5).paint(BRASS, METAL))
        for z in (3, 9.5):
            model.add(glowing_window(1.1, 2.2).at(9.1 * side, -2.65, z))
    return model


def portcullis():
    """Slides up by 8 to let the trains in."""
    model = Model(ground=0.9)
    model.show("Gate", (0, 0, 0), "slide", "near", 8, 1.5)
    for k in range(7):
        x = (k - 3) * 1.8
        tall = 2.4 + 5.4 * math.sqrt(max(0, 1 - (x / 6.5) ** 2))
        bar = tube([(x, 0, 0.75), (x, 0, tall)], 0.27, bend=0, around=12)
        tip = lathe([(0, 0), (0.36, 0.75), (0.3, 0.9), (0, 0.95)], 0.04, around=16).at(x, 0, 0)
        model.add(bar.paint("7A5CF0") + tip.paint(BRASS, METAL), "Gate")
    for z in (1.5, 3.3, 5.1, 6.6):
        half = 6.2 if z < 2.6 else 6.2 * math.sqrt(max(0, 1 - ((z - 2.4) / 5.6) ** 2))
        model.add(tube([(-half, 0, z), (half, 0, z)], 0.25, bend=0, around=12).paint("8F75FF"), "Gate")
    return model


def rose_gable():
    """The end of the hall, with the round hole for the rose window: 12.8 across, its middle 4.6 above the rails."""
    model = Model(reach=3, ground=0.85)
    with detail(2):
        hole = circle(6.4, around=44, middle=(0, 4.6))
    outline = rounded([(-11, -8), (11, -8), (11, 12.5), (6.5, 13), (0, 20), (-6.5, 13), (-11, 12.5)], 0.3)
    model.add(plate(outline, 2.4, 0.25, [hole], "y", 2).paint(WALL, low=WALL_LOW))
    for size, thick, paint, y in ((6.9, 0.75, "FFC93C", -1.2), (8.0, 0.42, "C9D4FA", -1.2), (6.6, 0.5, "FFD877", 1.2)):
        model.add(ring(size, thick, 44, 14).turn(x=90).at(0, y, 4.6).paint(paint, METAL if paint == "FFC93C" else GLOSS))
    for k in range(12):
        turn = math.pi * k / 6
        model.add(ball(0.42).at(8.0 * math.sin(turn), -1.5, 4.6 + 8.0 * math.cos(turn)).paint(ROOF_PINK if k % 2 else "FFE08A"))
    model.add(plate(star(1.5, soft=0.2), 0.5, 0.15, facing="y", fine=9).at(0, -1.4, 15.6).paint("FFE08A"))
    for side in (1, -1):
        slab = tube([(0, 0, 20.2), (6.8 * side, 0, 13.2), (11.2 * side, 0, 12.8)], 0.7, bend=0.5, around=14)
        model.add(slab.paint(SNOW[0], MATTE))
        turret = lathe([(0, -8), (1.9, -8), (1.8, 15), (2.3, 15.6), (2.3, 16.6), (0, 16.6)], 0.2, around=36, fine=4).at(11.5 * side, 0, 0)
        cone = lathe([(0, 16.4), (2.9, 16.6), (1.4, 19.6), (0.1, 22.4), (0, 22.4)], 0.3, around=36, fine=3).at(11.5 * side, 0, 0)
        model.add(turret.paint(WALL, low=WALL_LOW) + cone.paint((ROOF_VIOLET, ROOF_PINK)[side > 0]) + ball(0.4).at(11.5 * side, 0, 22.7).paint(BRASS, METAL))
        model.add(glowing_window(1, 2).at(11.5 * side, -1.85, 8))
    return model


def rose_window():
    """Sugar glass in six colours, 12.6 across, its middle 4.6 above the rails. Every pane is a node that can fly."""
    model = Model(ground=1, strength=0.3)
    number = 0

    def pane(outline, paint):
        nonlocal number
        number += 1
        outline = np.array(outline)
        middle = outline.mean(0)
        model.moving(f"Pane.{number}", (middle[0], 0, middle[1] + 4.6), alone=True)
        glass = plate(rounded(outline, 0.12), 0.3, 0.1, facing="y", fine=9)
        model.add(glass.at(0, 0, 4.6).paint(mix(paint, WHITE, 0.25), low=paint), f"Pane.{number}")

    def sector(inner, outer, start, end):
        turns = np.radians(np.linspace(start + 1, end - 1, 5))
        far = [(outer * math.sin(t), outer * math.cos(t)) for t in turns]
        near = [(inner * math.sin(t), inner * math.cos(t)) for t in turns[::-1]]
        return far + near

    for k in range(12):
        pane(sector(3.75, 6.25, 30 * k, 30 * k + 30), SUGAR[k % 6])
    for k in range(6):
        pane(sector(1.5, 3.65, 60 * k, 60 * k + 60), SUGAR[(k + 3) % 6])
    pane(circle(1.38, around=32), "FFF3B0")
    return model


def shard(paint):
    """A piece of the rose window, for the game to throw about when it breaks."""
    model = Model(ground=1, strength=0)
    model.add(plate(rounded([(-0.5, -0.35), (0.55, -0.2), (0.1, 0.6)], 0.06), 0.16, 0.05, fine=9).paint(paint))
    return model


def banner(paint):
    """Hangs 5 long from its pole; the cloth, a node, unrolls from the top."""
    model = Model(ground=0.9)
    model.add(tube([(-1.5, 0, 0), (1.5, 0, 0)], 0.16, bend=0, around=12).paint(BRASS, METAL))
    for side in (1, -1):
        model.add(ball(0.26).at(1.55 * side, 0, 0).paint(BRASS, METAL))
    model.show("Cloth", (0, 0, 0), "sway", "always", 5, 2.4, axis=(1, 0, 0))
    cloth = plate([(-1.2, 0.1), (-1.2, -4.4), (0, -5.2), (1.2, -4.4), (1.2, 0.1)], 0.16, 0.05, facing="y", fine=1)
    model.add(cloth.paint(paint, low=mix(paint, "2A2468", 0.25)), "Cloth")
    model.add(plate(star(0.75, soft=0.1), 0.14, 0.05, facing="y", fine=9).at(0, -0.12, -2.1).paint("FFE08A"), "Cloth")
    return model


# ------------------------------------------------------------------------------------------ friends


def armour():
    """An empty suit that salutes, with two eyes in the dark of its helmet."""
    steel, dark, gold = "AEBEEC", "6E7FC4", "FFC93C"
    model = Model()
    for side in (1, -1):
        model.add(lathe([(0, 0), (0.34, 0), (0.24, 0.5), (0.28, 0.9), (0.22, 1.5), (0, 1.5)], 0.08, around=24, fine=1).at(0.36 * side, 0, 0).paint(steel, METAL))
        model.add(ball(0.32, 0.48, 0.2).at(0.36 * side, -0.16, 0.14).paint(dark, METAL))
        model.add(ball(0.27).at(0.36 * side, -0.08, 0.85).paint(gold, METAL))
        model.add(ball(0.42, 0.4, 0.36).at(0.86 * side, 0, 2.85).paint(steel, METAL))
    model.add(lathe([(0, 1.3), (0.66, 1.25), (0.62, 1.6), (0.85, 2.5, 0.4), (0.6, 3.05), (0, 3.1)], 0.12, around=36, fine=0.8).scale(1, 0.78, 1).paint(steel, METAL))
    model.add(ring(0.64, 0.1).scale(1, 0.8, 1).at(0, 0, 1.62).paint(gold, METAL))
    model.add(plate(star(0.34, soft=0.05), 0.12, 0.04, facing="y", fine=9).at(0, -0.68, 2.35).paint(gold, METAL))
    model.add(tube([(-0.9, 0, 2.8), (-1.2, -0.1, 2.2), (-1.1, -0.35, 1.7)], [0.2, 0.19, 0.17], around=14).paint(steel, METAL) + ball(0.24).at(-1.1, -0.38, 1.62).paint(dark, METAL))
    model.add(tube([(-1.1, -0.45, 0.0), (-1.1, -0.45, 4.6)], 0.08, bend=0, around=10).paint("D98B4A"))
    model.add(lathe([(0, 0), (0.26, 0.1), (0.3, 0.4), (0, 1.1)], 0.03, around=12).scale(1, 0.5, 1).at(-1.1, -0.45, 4.5).paint(gold, METAL))
    model.show("Arm.L", (0.9, 0, 2.85), "sway", "near", 8, 0.8, axis=(1, 0, 0))
    model.add(tube([(0.9, 0, 2.85), (1.45, -0.15, 3.0), (0.95, -0.5, 3.75)], [0.2, 0.19, 0.17], around=14).paint(steel, METAL) + ball(0.24, 0.18, 0.2).at(0.85, -0.56, 3.85).paint(dark, METAL), "Arm.L")
    model.add(ball(0.56).at(0, 0, 3.55).paint("2A2468", MATTE))
    for side in (1, -1):
        model.add(eyeball(0.25, "FFC93C").at(0.235 * side, -0.42, 3.64))
    model.show("Helmet", (0, 0, 3.2), "hop", "near", 0.35, 0.8)
    with detail(1.6):
        helmet = cut(lathe([(0, 3.0), (0.68, 3.0), (0.72, 3.6), (0.5, 4.15, 0.3), (0, 4.35)], 0.1, around=36, fine=0.5), box(1.16, 1.4, 0.56, 0.2).at(0, -0.7, 3.66))
    model.add(helmet.paint(steel, METAL), "Helmet")
    plume = Clay(melt=0.15).ball((0, 0.05, 4.55), (0.17, 0.4, 0.34), ROOF_PINK).ball((0, 0.5, 4.45), (0.15, 0.36, 0.25), ROOF_PINK, turn=(-35, 0, 0)).ball((0, 0.82, 4.1), (0.12, 0.22, 0.3), ROOF_PINK)
    model.add(plume.shape(260), "Helmet")
    return model


def dragon():
    """Small for a dragon, 6 high, with its mouth wide open: it yawns snowflakes."""
    skin, belly, spike = "2CC6B8", "E6FFE0", "FF8A5C"
    clay = Clay(melt=0.7).flat(0)
    clay.ball((0, 0.3, 1.7), (1.75, 1.6, 1.8), skin).limb([(0, 0.2, 2.6), (0, -0.1, 4.2)], [1.1, 0.9], skin)
    clay.ball((0, -0.2, 4.7), (1.45, 1.25, 1.2), skin).ball((0, -1.0, 4.25), (1.1, 0.9, 0.75), skin)
    clay.limb([(0, 1.4, 0.9), (0.9, 2.8, 0.55), (2.3, 3.1, 0.5), (3.2, 2.3, 0.9), (3.3, 1.7, 1.5)], [1.0, 0.75, 0.5, 0.34, 0.22], skin)
    head = Clay(melt=0.7)
    head.lumps = list(clay.lumps)
    clay.ball((0, -0.75, 1.6), (1.15, 0.95, 1.4), belly, melt=0.1)
    for side in (1, -1):
        clay.ball((1.25 * side, -0.7, 0.55), (0.75, 1.1, 0.62), skin, melt=0.25)
        clay.limb([(1.1 * side, -0.5, 2.5), (1.25 * side, -1.3, 2.1), (0.7 * side, -1.7, 2.05)], [0.42, 0.36, 0.3], skin, melt=0.2)
        clay.ball((0.42 * side, -1.75, 4.6), (0.24, 0.2, 0.18), skin, melt=0.15)
    model = Model(reach=2)
    model.add(clay.shape(4600, GLOSS))
    face_on(model, head, (0, 5.0), 1.6, skin, "FFA51F", round_mouth, eye=0.36, open=60, slant=24, cheeks=(0.62, -0.22, 0.17), height=-0.56, wide=0.27, high=0.2)
    for side in (1, -1):
        model.add(tube([(0.7 * side, 0, 5.6), (0.95 * side, 0.25, 6.1), (0.85 * side, 0.2, 6.55)], [0.24, 0.18, 0.07], around=12).paint("FFF0B8"))
        model.add(ball(0.62, 0.16, 0.3).at(0.5, 0, 0).turn(y=-25).at(1.2, 0.1, 4.95).paint(spike) if side > 0 else ball(0.62, 0.16, 0.3).at(0.5, 0, 0).turn(y=-25).at(1.2, 0.1, 4.95).paint(spike).mirror())
        node = "Wing.L" if side > 0 else "Wing.R"
        model.show(node, (0.8 * side, 1.3, 3.0), "sway", "always", 14 * side, 1.8)
        outline = smooth([(0.2, 0), (1.2, 1.5), (2.7, 2.1), (2.5, 1.0), (2.7, 0.2), (1.7, 0.1), (1.2, -0.6)], True, 4)
        wing = plate(rounded(outline, 0.1), 0.24, 0.1, facing="y", fine=0.9).paint(spike, low="FFC9A0").turn(z=-22).at(0.8, 1.4, 2.9)
        model.add(wing if side > 0 else wing.mirror(), node)
    for y, z, size in ((1.15, 5.3, 0.32), (1.15, 4.2, 0.36), (1.75, 3.1, 0.42), (2.0, 2.0, 0.4), (2.2, 1.25, 0.32)):
        model.add(lathe([(0, -0.3), (size, -0.3), (size * 0.6, size * 0.9), (0, size * 1.7)], 0.1, around=16).scale(0.6, 1, 1).turn(x=-62).at(0, y - 0.1, z).paint(spike))
    model.add(plate([(0, 0.62), (0.5, 0), (0, -0.45), (-0.5, 0)], 0.26, 0.1, facing="y", fine=9).at(3.3, 1.62, 1.95).paint(spike))
    model.anchor("Mouth", (0, -2, 4.1))
    return model


def snowflake(size=1.0):
    """Six fat arms."""
    corners = []
    for k in range(6):
        for turn, away in ((-30, 0.3), (-13, 0.5), (-26, 0.74), (-17, 0.86), (-6, 0.74), (-5, 1), (5, 1), (6, 0.74), (17, 0.86), (26, 0.74), (13, 0.5)):
            angle = math.radians(60 * k + turn)
            corners.append((away * math.sin(angle), away * math.cos(angle)))
    return plate(corners, 0.2, 0.05, facing="y", fine=9).scale(size).paint(WHITE, GLOSS)


def snow_ring():
    """The dragon's yawn: flakes in a ring, 14 across, for a train to fly through; its middle is the origin."""
    model = Model(ground=1, strength=0.2)
    model.show("Ring", (0, 0, 0), "spin", "always", 1, 9, axis=(0, 0, 1), alone=True)
    with detail(0.8):
        flake = snowflake()
    for k in range(16):
        turn = 2 * math.pi * k / 16
        size = (1.35, 0.85)[k % 2]
        model.add(flake.scale(size).turn(y=25 * k).at(7 * math.sin(turn), 0.3 * (-1) ** k, 7 * math.cos(turn)), "Ring")
    return model


def one_snowflake():
    model = Model(ground=1, strength=0.2)
    model.add(snowflake())
    return model


def moon():
    """24 across, asleep and smiling; it looks towards -y, its middle is the origin."""
    model = Model(ground=1, strength=0.4, reach=3)
    clay = Clay(melt=0.3).ball((0, 0, 0), (12, 5, 12), "FFF2C4")
    for x, z, size in ((-7, 5, 2.0), (6.5, 7, 1.3), (8, -4, 1.8), (-5.5, -7.5, 1.5), (-9, -1, 0.9)):
        clay.dent((x, float(clay.front(x, z)) - 0.2 * size, z), (size, 0.75 * size, size), "F2DCA0")
    model.add(clay.shape(3000))
    face_on(model, clay, (0, 0), 7, "FFF2C4", None, smile, cheeks=(0.6, -0.3, 0.2), wide=0.3, curl=0.14, thick=0.035)
    for side in (1, -1):
        lid = [(2.8 * side + 1.7 * x, float(clay.front(2.8 * side + 1.7 * x, 1.2 - 0.9 * (1 - x * x))) - 0.1, 1.2 - 0.9 * (1 - x * x)) for x in np.linspace(-1, 1, 9)]
        model.add(tube(lid, 0.28, around=12).paint("A8705C"))
    return model


COAT, BEAK = "2F4A9C", "FF9F1F"


def penguin():
    clay = Clay(melt=0.25).ball((0, 0.05, 0.95), (0.72, 0.62, 0.92), COAT).ball((0, 0, 1.85), (0.62, 0.58, 0.58), COAT)
    clay.ball((0, -0.3, 0.85), (0.54, 0.42, 0.74), WHITE, melt=0.04)
    model = Model()
    penguin_head(model, clay, 0, 1.86)
    scarf = ring(0.56, 0.15, 24, 10).scale(1.05, 0.98, 1).at(0, 0, 1.4) + box(0.28, 0.14, 0.6, 0.07).turn(y=12).at(0.28, -0.58, 1.1)
    model.add(scarf.paint("FF5F8F"))
    for side in (1, -1):
        model.add(ball(0.27, 0.38, 0.1).at(0.3 * side, -0.22, 0.08).paint(BEAK))
        node = "Wing.L" if side > 0 else "Wing.R"
        model.show(node, (0.62 * side, 0, 1.4), "sway", "near", 24 * side, 0.4, axis=(0, 0, 1))
        wing = ball(0.13, 0.3, 0.58).at(0, 0, -0.5).turn(y=-22).at(0.62, 0, 1.4).paint(COAT)
        model.add(wing if side > 0 else wing.mirror(), node)
    return model


def penguin_head(model, clay, y, z):
    """White eye patches, the skin, the face and the beak; y is the middle of the head."""
    for side in (1, -1):
        clay.ball((0.24 * side, y - 0.32, z), (0.32, 0.32, 0.36), WHITE, melt=0.03)
    model.add(clay.shape(1700, GLOSS))
    face_on(model, clay, (0, z), 0.74, WHITE, "2F7DEB", None, eye=0.34, cheeks=(0.55, -0.3, 0.16))
    model.add(lathe([(0.17, 0), (0.14, 0.14), (0, 0.4)], 0.04, around=16).turn(x=92).scale(1.1, 1, 0.75).at(0, y - 0.55, z - 0.16).paint(BEAK))


def sliding_penguin(scarf, umbrella=False):
    """On its belly, head first, wings out; with `umbrella`, one wing holds an umbrella."""
    clay = Clay(melt=0.3).ball((0, 0.45, 0.62), (0.74, 1.05, 0.58), COAT).ball((0, -0.62, 1.02), (0.62, 0.58, 0.58), COAT)
    clay.ball((0, 0.3, 0.38), (0.62, 0.95, 0.42), WHITE, melt=0.04)
    model = Model()
    penguin_head(model, clay, -0.62, 1.04)
    model.add(ring(0.52, 0.16, 24, 10).turn(x=-38).at(0, -0.22, 0.82).paint(scarf))
    model.add(tube([(0.2, 0.1, 1.12), (0.35, 0.6, 1.42), (0.3, 1.1, 1.35)], [0.16, 0.17, 0.13], around=10).paint(scarf))
    for side in (1, -1):
        model.add(ball(0.24, 0.36, 0.12).turn(x=-25).at(0.3 * side, 1.55, 0.5).paint(BEAK))
        node = "Wing.L" if side > 0 else "Wing.R"
        model.show(node, (0.6 * side, 0.1, 0.75), "sway", "always", 14 * side, 0.6, axis=(0, 0, 1))
        lift = -70 if umbrella and side < 0 else -12
        wing = ball(0.58, 0.3, 0.12).at(0.48, 0, 0).turn(y=lift, z=18).at(0.6, 0.1, 0.75).paint(COAT)
        model.add(wing if side > 0 else wing.mirror(), node)
    if umbrella:
        x, y, z = -0.95, 0.02, 1.5
        roof = lathe([(0, 0.5), (0.55, 0.36), (1.2, -0.02), (1.3, 0), (0.62, 0.5), (0, 0.66)], 0.02, around=48, fine=0.6)
        for k, paint in enumerate(SUGAR):
            roof = roof.paint_where(lambda p, n=k: (np.arctan2(p[:, 1], p[:, 0]) % (2 * math.pi) // (math.pi / 3)).astype(int) == n, paint)
        model.add(tube([(x, y, z - 0.3), (x, y, z + 1.9)], 0.07, bend=0, around=8).paint(BRASS, METAL))
        model.add(roof.at(x, y, z + 1.3) + ball(0.12).at(x, y, z + 2.02).paint("FF5F8F"))
    return model


def snowman():
    """A giant, 21 high, with a cold. The carrot, a node, flies off when he sneezes."""
    model = Model(reach=3)
    clay = Clay(melt=0.5).flat(-0.5)
    clay.ball((0, 0, 4.2), (5.6, 5.2, 4.9), SNOW[0]).ball((0, 0, 10.6), (4.1, 3.8, 3.6), SNOW[0]).ball((0, -0.2, 15.6), (3.4, 3.2, 3.0), SNOW[0])
    model.add(clay.shape(4200))
    face_on(model, clay, (0, 16.1), 3.3, SNOW[0], "4A6FE0", round_mouth, eye=0.35, cheeks=(0.62, -0.28, 0.2), height=-0.52, wide=0.15, high=0.13, eyes="Eye")
    model.moving("Carrot", (0, -3.4, 15.4))
    carrot = lathe([(0, 0), (0.72, 0, 0.2), (0.5, 1.8), (0.15, 3.4), (0, 3.6)], 0.2, around=28, fine=0.7).turn(x=94)
    rings = [ring(0.71 - 0.16 * k, 0.07, 20).turn(x=94).at(0, -0.55 - 0.75 * k, 0.05 * k) for k in range(3)]
    model.add((carrot.paint("FF8A1F") + join(rings).paint("E8661A")).at(0, -3.3, 15.4), "Carrot")
    for z in (8.9, 10.7, 12.3):
        y = float(clay.front(0, z))
        model.add(ball(0.52, 0.3, 0.52).at(0, y, z).paint("3A2A6C"))
    for k in range(14):  # the scarf, in stripes
        turns = np.linspace(2 * math.pi * k / 14, 2 * math.pi * (k + 1.05) / 14, 4)
        part = [(3.1 * math.cos(t), 2.9 * math.sin(t), 13.1 + 0.25 * math.sin(t)) for t in turns]
        model.add(tube(part, 0.78, bend=0, around=14).paint(("F0423C", "FFF6E6")[k % 2]))
    for k in range(4):
        model.add(box(1.6, 0.6, 1.15, 0.25, 2).turn(y=-8).at(1.9 + 0.12 * k, -3.45 - 0.12 * k, 12.2 - 1.05 * k).paint(("F0423C", "FFF6E6")[k % 2]))
    hat = [(0, 17.9), (3.5, 17.9), (3.5, 18.3), (2.2, 18.5), (2.4, 21.3), (0, 21.5)]
    model.add(lathe(hat, 0.2, around=44, fine=2).turn(y=7).at(-2.1, 0, 0.1).paint("3A3F9C"))
    model.add(lathe([(2.1, 18.5), (2.32, 18.5), (2.36, 19.4), (2.1, 19.4)], 0.05, around=44).turn(y=7).at(-2.1, 0, 0.1).paint("FF5F8F"))
    for side in (1, -1):
        node = "Arm.L" if side > 0 else "Arm.R"
        model.show(node, (3.8 * side, 0, 11.3), "sway", "always", 7 * side, 1.7, axis=(0, 0, 1))
        branch = tube([(3.6, 0, 11.2), (5.6, -0.3, 12.2), (7.3, -0.8, 13.8)], [0.42, 0.38, 0.3], around=12).paint("8A5330")
        mitten = Clay(melt=0.25).ball((7.8, -0.95, 14.5), (0.95, 0.6, 1.1), "2CC6B8").ball((7.0, -1.0, 14.9), (0.4, 0.38, 0.55), "2CC6B8", turn=(0, -35, 0))
        cuff = ring(0.75, 0.3, 20, 10).turn(y=35).at(7.35, -0.85, 13.7).paint(WHITE)
        whole = branch + mitten.shape(420, GLOSS) + cuff
        model.add(whole if side > 0 else whole.mirror(), node)
    return model


def big_fish():
    """Swims along under the ice; the tail is a node."""
    model = Model(ground=0.95)
    clay = Clay(melt=0.4).ball((0, 0, 0), (1.35, 2.6, 1.6), "FF9A3D").ball((0, -0.6, -0.4), (1.15, 1.9, 1.15), "FFE3A8", melt=0.1)
    clay.ball((0, 0.3, 1.6), (0.25, 1.2, 0.7), "FF6F59", turn=(-15, 0, 0), melt=0.2)
    model.add(clay.shape(1500, GLOSS))
    face_on(model, clay, (0, 0.35), 1.35, "FF9A3D", "17A58A", round_mouth, eye=0.36, cheeks=None, height=-0.42, wide=0.12, high=0.1)
    for side in (1, -1):
        fin = ball(0.85, 0.5, 0.14).at(0.6, 0.2, 0).turn(y=25, z=-20).at(1.1, -0.2, -0.3).paint("FF6F59")
        model.add(fin if side > 0 else fin.mirror())
    model.show("Tail", (0, 2.4, 0), "sway", "always", 25, 0.9)
    tail = Clay(melt=0.3)
    for side in (1, -1):
        tail.ball((0, 3.2, 0.75 * side), (0.2, 1.05, 0.55), "FF6F59", turn=(40 * side, 0, 0))
    model.add(tail.shape(300, GLOSS), "Tail")
    return model


# ------------------------------------------------------------------------------------- snow and ice


def snowy_pine(tiers, loose=False):
    """A fir under snow; loose: the snow is a node that can be shaken off."""
    model = Model()
    if loose:
        model.moving("Snow", (0, 0, 0))
    with detail(1.4):
        for hem, wide, tip in tiers:
            skirt = [(0, hem + 0.12), (wide * 0.6, hem + 0.1), (wide, hem, 0.14), (0.09, tip, 0.12), (0, tip + 0.03)]
            model.add(lathe(skirt, 0.1, around=18, fine=1.2).paint("6FA8D9", MATTE, low="3F6FB8"))
            middle = hem + (tip - hem) * 0.42
            cap = [(0, middle), (wide * 0.66, middle - 0.05, 0.12), (wide * 0.6, middle + 0.12), (0.14, tip + 0.06, 0.12), (0, tip + 0.1)]
            model.add(lathe(cap, 0.08, around=18, fine=1.2).paint(SNOW[0], MATTE, low="C9DDF8"), "Snow" if loose else "Body")
        model.add(lathe([(0.3, -0.3), (0.26, 0), (0.2, 0.3), (0.2, 1)], 0.1, around=12, fine=1).paint("7A5A6C", MATTE))
    return model


def snowy_tree(balls):
    crown = Clay(melt=0.22)
    for x, y, z, radius in balls:
        crown.ball((x, y, z), radius, ("FFFFFF", "8FB4EC"))
    model = Model()
    model.add(crown.shape(1040))
    model.add(lathe([(0.34, -0.3), (0.32, 0), (0.19, 0.45), (0.17, 1.9)], 0.2, around=18, fine=1).paint("7A5A6C", MATTE))
    return model


def lantern():
    """A candle in a frame, with snow on its hat."""
    model = Model()
    model.add(lathe([(0, -0.2), (0.42, -0.2), (0.38, 0.15), (0.15, 0.35), (0.13, 2.3), (0.36, 2.45), (0, 2.5)], 0.06, around=24, fine=1).paint("5A4FB8"))
    model.add(box(0.72, 0.72, 0.95, 0.16).at(0, 0, 2.95).paint("FFF0A8", GLOSS, low="FFB84A"))
    for x in (1, -1):
        for y in (1, -1):
            model.add(tube([(0.36 * x, 0.36 * y, 2.45), (0.36 * x, 0.36 * y, 3.45)], 0.07, bend=0, around=8).paint("5A4FB8"))
    model.add(lathe([(0, 3.4), (0.66, 3.42), (0.3, 3.75), (0, 3.85)], 0.06, around=24).paint("5A4FB8"))
    model.add(lathe([(0, 3.6), (0.5, 3.58), (0.3, 3.85), (0, 3.98)], 0.1, around=24).paint(SNOW[0], MATTE))
    return model


def ice_blocks(seed, count):
    chance = np.random.default_rng(seed)
    model = Model()
    for k in range(count):
        size = chance.uniform(0.9, 1.5)
        block = box(size * 1.1, size, size * chance.uniform(0.8, 1.3), 0.14, 1).turn(x=chance.uniform(-8, 8), y=chance.uniform(-8, 8), z=chance.uniform(0, 90))
        turn = 2.2 * k
        away = 0 if k == 0 else 1.0
        model.add(block.at(away * math.cos(turn), away * math.sin(turn), size * 0.42).paint(ICE[0], GLOSS, low=ICE[1]))
    drift = Clay(melt=0.3).flat(-0.1).ball((0, 0, -0.2), (1.7, 1.4, 0.5), SNOW).ball((0.7, 0.4, -0.1), (0.9, 0.8, 0.4), SNOW)
    model.add(drift.shape(260))
    return model


def snow_mound():
    """A mound as wide as a lane, for trains to burst through."""
    model = Model()
    heap = Clay(melt=0.35).flat(0)
    for x, y, z, size in ((0, 0, 0.7, 1.2), (0.75, 0.2, 0.5, 0.9), (-0.8, 0, 0.45, 0.9), (0.1, -0.6, 0.4, 0.85), (0, 0.3, 1.5, 0.75), (-0.2, 0.8, 0.4, 0.8)):
        heap.ball((x, y, z), size, SNOW)
    model.add(heap.shape(800))
    return model


def snowball():
    model = Model(ground=0.95)
    model.add(Clay(melt=0.1).ball((0, 0, 0), 0.4, SNOW[0]).ball((0.2, 0.1, 0.15), 0.27, SNOW[0]).ball((-0.2, -0.1, -0.1), 0.26, SNOW[0]).shape(200))
    return model


def igloo_arch(portal):
    """A ring of ice blocks, 12.8 wide and 7.9 high inside, 2 long. Its bulbs are a white node, which the game
    tints. The portal is longer and thicker."""
    model = Model(reach=2, ground=0.9, strength=0.6)
    length, thick = (3.2, 2.0) if portal else (2.0, 1.3)
    rows = 11
    for k in range(rows):
        turn = math.pi * (k + 0.5) / rows
        wide, high = 6.5 + thick / 2, 8.0 + thick / 2
        slant = math.degrees(math.atan2(math.sin(turn) / high, math.cos(turn) / wide))
        block = box(thick, length * 0.99, 2.55 if portal else 2.4, 0.25, 2).turn(y=-slant)
        model.add(block.at(wide * math.cos(turn), 0, high * math.sin(turn)).paint(("E6F6FF", "C4E4FF")[k % 2], GLOSS))
    for side in (1, -1):
        model.add(box(thick, length * 0.99, 3, 0.25, 2).at((6.5 + thick / 2) * side, 0, -1.2).paint("C4E4FF"))
    model.moving("Lights", (0, 0, 0), alone=True)
    for k in range(9):
        turn = math.pi * (k + 0.5) / 9
        model.add(ball(0.32).at(6.35 * math.cos(turn), -length / 2 if portal else 0, 7.85 * math.sin(turn)).paint(WHITE), "Lights")
    return model


FIRS = ([(0.7, 1.25, 2.1), (1.55, 1.0, 2.9), (2.4, 0.74, 3.9)], [(0.55, 1.1, 2.0), (1.4, 0.8, 3.1)])

MODELS = {
    "TowerPink": lambda: tower(32, 3.4, ROOF_PINK),
    "TowerViolet": lambda: tower(42, 4.0, ROOF_VIOLET),
    "TowerTall": lambda: tower(54, 4.8, ROOF_VIOLET),
    "CastleWall": castle_wall,
    "HallSegment": hall_segment,
    "CastleGate": castle_gate,
    "Portcullis": portcullis,
    "RoseGable": rose_gable,
    "RoseWindow": rose_window,
    **{f"GlassShard{index + 1}": lambda p=paint: shard(p) for index, paint in enumerate(SUGAR)},
    "BannerPink": lambda: banner(ROOF_PINK),
    "BannerBlue": lambda: banner("3F7FF0"),
    "Armour": armour,
    "OwlWhite": lambda: owl("F4F8FF", "D9E6FF"),
    "Dragon": dragon,
    "SnowRing": snow_ring,
    "Snowflake": one_snowflake,
    "Moon": moon,
    "Penguin": penguin,
    "PenguinSlide": lambda: sliding_penguin("4FD98A"),
    "PenguinUmbrella": lambda: sliding_penguin("FF5F8F", umbrella=True),
    "Snowman": snowman,
    "BigFish": big_fish,
    "PineSnow1": lambda: snowy_pine(FIRS[0]),
    "PineSnow2": lambda: snowy_pine(FIRS[1]),
    "PineSnowLoose": lambda: snowy_pine(FIRS[0], loose=True),
    "TreeSnow1": lambda: snowy_tree([(0, 0, 2.7, 1.05), (0.85, 0.1, 2.3, 0.72), (-0.8, -0.1, 2.25, 0.75), (0.1, 0.15, 3.4, 0.72), (0, -0.75, 2.2, 0.6), (0, 0.75, 2.2, 0.62)]),
    "TreeSnow2": lambda: snowy_tree([(0, 0, 2.2, 1.15), (0.95, 0, 2.05, 0.8), (-1, 0.1, 2.1, 0.78), (0.35, -0.5, 2.75, 0.72), (-0.4, 0.3, 2.9, 0.75), (0.2, 0.8, 2.0, 0.7)]),
    "HouseSnow1": lambda: cottage("C9D4FA", ROOF_PINK, "6C4FD0", snow=True),
    "HouseSnow2": lambda: cottage("F2E6FF", ROOF_VIOLET, "E0538F", snow=True),
    "SnowLantern": lantern,
    "IceBlocks1": lambda: ice_blocks(1, 3),
    "IceBlocks2": lambda: ice_blocks(2, 2),
    "SnowMound": snow_mound,
    "Snowball": snowball,
    "IglooPortal": lambda: igloo_arch(True),
    "IglooArch": lambda: igloo_arch(False),
}

run(MODELS, far=("TreeSnow", "PineSnow1", "PineSnow2"))
