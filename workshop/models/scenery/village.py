"""Who lives beside the meadow's track: a band of hedgehogs, rabbits that cheer, and what stands in their gardens."""

import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))

import numpy as np  # noqa: E402

from bench import run  # noqa: E402
from clay import Clay  # noqa: E402
from face import laugh, round_mouth, smile  # noqa: E402
from friends import face_on, paw_arm, standing_animal  # noqa: E402
from kit import *  # noqa: E402, F403
from parts import BRASS, PLUM, WHITE, ring  # noqa: E402

RED, BLUE, YELLOW, TEAL, PINK, VIOLET = "F5554A", "3F8CFF", "FFC93C", "2CC6B8", "FF6FA8", "8B5CF0"


def rabbit(fur, shirt, flag):
    """Cheers with both arms; one paw holds a little flag."""
    model = Model()
    clay = standing_animal(fur, shirt, ears=False, muzzle=False)
    for side in (1, -1):
        clay.limb([(0.22 * side, 0.05, 2.6), (0.3 * side, 0.1, 3.2), (0.36 * side, 0.02, 3.7)], [0.18, 0.25, 0.17], fur)
        clay.ball((0.31 * side, -0.1, 3.25), (0.12, 0.12, 0.38), "FFA8B8", melt=0.03, turn=(0, 8 * side, 0))
    clay.ball((0, 0.75, 0.6), 0.26, WHITE, melt=0.05)
    model.add(clay.shape(2300, GLOSS))
    face_on(model, clay, (0, 2.26), 0.82, fur, "2F9DF2", laugh, eye=0.34, height=-0.34, wide=0.25, drop=0.22, cheeks=(0.5, -0.24, 0.17))
    model.add(ball(0.1, 0.08, 0.07).at(0, -0.73, 2.2).paint("FF7B95"))
    for side in (1, -1):
        node = "Arm.L" if side > 0 else "Arm.R"
        model.show(node, (0.58 * side, -0.05, 1.55), "sway", "near", 20 * side, 0.45, axis=(0, 0, 1))
        arm = paw_arm(fur, [(0.58, -0.05, 1.55), (1.0, -0.15, 1.9), (1.1, -0.2, 2.5)], side)
        model.add(arm, node)
        if side < 0:
            model.add(tube([(-1.1, -0.28, 2.2), (-1.1, -0.28, 3.9)], 0.05, bend=0, around=8).paint("FFF0CF"), node)
            cloth = plate(rectangle(0.95, 0.62, 0.08, (-0.5, 0)), 0.08, 0.03, facing="y", fine=0.4).warp(lambda x, y, z: (x, y + 0.07 * np.sin(6 * x), z))
            model.add(cloth.at(-1.1, -0.28, 3.55).paint(flag), node)
    return model


def hedgehog(instrument):
    """A musician of the village band."""
    fur, spikes = "F2CFA0", "8A5A44"
    model = Model()
    clay = standing_animal(fur, "FFF0D6")
    clay.ball((0, -0.72, 2.0), (0.2, 0.28, 0.17), fur, melt=0.12)
    model.add(clay.shape(1700, GLOSS))
    coat = Clay(melt=0.12).ball((0, 0.32, 1.1), (0.84, 0.62, 1.0), spikes).ball((0, 0.2, 2.3), (0.7, 0.52, 0.62), spikes)
    model.add(coat.shape(700))
    spike = lathe([(0, -0.05), (0.13, -0.05), (0.09, 0.14), (0, 0.34)], 0.03, around=12)
    for k in range(34):
        height, turn = 0.35 + 2.35 * (k + 0.5) / 34, 2.4 * k
        turn = 0.5 * math.pi + 1.25 * math.sin(turn)
        low = height < 1.75
        centre, radii = (np.array((0, 0.32, 1.1)), np.array((0.84, 0.62, 1.0))) if low else (np.array((0, 0.2, 2.3)), np.array((0.7, 0.52, 0.62)))
        share = np.clip((height - centre[2]) / radii[2], -0.95, 0.95)
        around = math.sqrt(1 - share**2)
        normal = np.array((around * math.cos(turn), around * math.sin(turn), share))
        place = centre + radii * normal
        lean = math.degrees(math.acos(share))
        model.add(spike.turn(y=lean).turn(z=math.degrees(turn)).at(*place).paint(mix(spikes, "E8B080", 0.25 * (k % 3)), MATTE))
    mouth = dict(mouth=round_mouth, wide=0.09, high=0.08) if instrument == "tuba" else dict(mouth=smile, wide=0.2, curl=0.1)
    face_on(model, clay, (0, 2.3), 0.78, fur, "5A8A2E", height=-0.5, cheeks=(0.52, -0.22, 0.17), **mouth)
    model.add(ball(0.12).at(0, -1.02, 2.05).paint(PLUM))
    bow = ball(0.17, 0.08, 0.13).at(0.17, 0, 0)
    model.add((bow + bow.mirror()).at(0, -0.66, 1.62).paint({"tuba": RED, "drum": BLUE, "accordion": VIOLET}[instrument]) + ball(0.08).at(0, -0.74, 1.62).paint(YELLOW))

    if instrument == "tuba":
        model.show("Tuba", (0.3, -0.7, 1.2), "sway", "always", 6, 0.7, axis=(0, 0, 1))
        horn = lathe([(0, 0), (0.16, 0), (0.2, 0.8), (0.34, 1.3), (0.78, 1.75), (0.72, 1.8), (0.26, 1.36), (0, 1.2)], 0.04, around=40, fine=0.5)
        model.add(horn.at(0.5, -0.85, 1.25).paint(YELLOW, METAL), "Tuba")
        for wide, high in ((0.62, 0.78), (0.36, 0.5)):
            loop = [(wide * math.cos(t), 0, high * math.sin(t)) for t in np.linspace(0, 2 * math.pi, 22, endpoint=False)]
            model.add(tube(loop, 0.15, closed=True, bend=0, around=12).at(0.1, -0.9, 1.05).paint(YELLOW, METAL), "Tuba")
        model.add(tube([(0.1, -1.0, 1.7), (0, -1.15, 1.85), (0, -0.95, 1.95)], 0.07, around=10).paint(YELLOW, METAL), "Tuba")
        for side in (1, -1):
            model.add(paw_arm(fur, [(0.6, -0.05, 1.55), (0.86, -0.6, 1.25), (0.42, -1.05, 1.1)], side))
    elif instrument == "drum":
        drum = lathe([(0, -0.42), (0.92, -0.42), (0.92, 0.42), (0, 0.42)], 0.05, around=48).turn(x=90).at(0, -1.25, 1.0)
        model.add(drum.paint(RED))
        for y in (-1.7, -0.82):
            model.add(ring(0.92, 0.09, 36, 10).turn(x=90).at(0, y, 1.0).paint(YELLOW))
            model.add(lathe([(0, -0.03), (0.86, -0.03), (0.86, 0.03), (0, 0.03)], 0.02, around=48).turn(x=90).at(0, y, 1.0).paint("FFF6DC"))
        model.add(plate(star(0.5, soft=0.06), 0.06, 0.02, facing="y", fine=9).at(0, -1.76, 1.0).paint(BLUE))
        for side in (1, -1):
            node = "Arm.L" if side > 0 else "Arm.R"
            model.show(node, (0.6 * side, -0.05, 1.55), "sway", "always", 20 * side, 0.6, axis=(0, 0, 1))
            beater = tube([(1.12, -1.0, 1.3), (1.35, -1.2, 1.95)], 0.05, bend=0, around=8).paint("FFE3B0") + ball(0.17).at(1.36, -1.22, 2.05).paint(WHITE, MATTE)
            model.add(paw_arm(fur, [(0.6, -0.05, 1.55), (1.15, -0.4, 1.5), (1.15, -0.98, 1.35)], side) + (beater if side > 0 else beater.mirror()), node)
    else:
        model.show("Squeeze", (0, -0.95, 1.2), "grow", "always", 0.22, 0.9, axis=(1, 0, 0))
        for k in range(7):
            fold = box(0.13, 0.5, 0.86 + 0.06 * (k % 2), 0.05, 9).at(-0.36 + 0.12 * k, -1.0, 1.2)
            model.add(fold.paint((PINK, WHITE)[k % 2]), "Squeeze")
        for side in (1, -1):
            model.add(box(0.26, 0.62, 1.02, 0.1, 9).at(0.54 * side, -1.0, 1.2).paint(VIOLET), "Squeeze")
            for z in (0.9, 1.1, 1.3, 1.5):
                model.add(ball(0.055).at(0.54 * side, -1.32, z).paint(YELLOW), "Squeeze")
            model.add(paw_arm(fur, [(0.6, -0.05, 1.55), (0.98, -0.5, 1.4), (0.78, -1.0, 1.2)], side))
    return model


def bandstand():
    """A round stage, 9 wide, with a striped roof."""
    model = Model(reach=1.8, ground=0.85)
    model.add(lathe([(0, -0.4), (4.5, -0.4), (4.5, 0.45), (4.3, 0.6), (0, 0.6)], 0.1, around=52, fine=2).paint("FFF0CF"))
    model.add(ring(4.5, 0.14, 44, 10).at(0, 0, 0.32).paint(RED))
    for k in range(6):
        turn = math.pi * (k + 0.5) / 3
        model.add(lathe([(0, 0.5), (0.32, 0.5), (0.2, 0.85), (0.18, 4.4), (0.34, 4.7), (0, 4.7)], 0.06, around=24, fine=2).at(3.9 * math.cos(turn), 3.9 * math.sin(turn), 0).paint(WHITE))
    roof = lathe([(0, 4.55), (4.4, 4.5), (4.7, 4.65, 0.1), (2.4, 6.1), (0.3, 7.0), (0, 7.05)], 0.2, around=72, fine=1.2)
    stripe = lambda p: (np.arctan2(p[:, 1], p[:, 0]) % (2 * math.pi) // (math.pi / 6)).astype(int) % 2 == 0  # noqa: E731
    model.add(roof.paint(WHITE).paint_where(stripe, TEAL))
    model.add(ball(0.42).at(0, 0, 7.25).paint(BRASS))
    return model


def bench():
    model = Model()
    for z, y, turn in ((0.62, -0.2, 0), (0.62, 0.12, 0), (1.0, 0.38, 78), (1.32, 0.46, 78)):
        model.add(box(2.4, 0.28, 0.12, 0.05, 9).turn(x=turn).at(0, y, z).paint("FF8A3D"))
    for side in (1, -1):
        model.add(tube([(0.95 * side, -0.3, -0.1), (0.95 * side, -0.25, 0.55), (0.95 * side, 0.35, 0.55), (0.95 * side, 0.52, 1.45)], 0.1, bend=0.1, around=10).paint("34509C"))
        model.add(tube([(0.95 * side, 0.35, 0.6), (0.95 * side, 0.4, -0.1)], 0.1, bend=0, around=10).paint("34509C"))
    return model


def well():
    """A stone ring with a roof and a bucket that swings."""
    model = Model()
    for row in range(2):
        for k in range(9):
            turn = 360 / 9 * (k + 0.5 * row)
            stone = box(0.92, 0.36, 0.5, 0.12, 9).at(0, -1.15, 0.22 + 0.5 * row).turn(z=turn)
            model.add(stone.paint(("D9DDEB", "B9C2DC")[(k + row) % 2], MATTE))
    model.add(lathe([(0, 0.3), (1.0, 0.3), (1.0, 0.4), (0, 0.4)], 0.02, around=28).paint("4FCBE6"))
    for side in (1, -1):
        model.add(box(0.26, 0.26, 2.6, 0.07, 9).at(1.25 * side, 0, 1.5).paint("C9783C"))
        slab = box(1.95, 1.9, 0.18, 0.07, 9).turn(y=32).at(0.78, 0, 3.05)
        model.add((slab if side > 0 else slab.mirror()).paint(RED))
    model.add(tube([(-1.35, 0, 2.45), (1.7, 0, 2.45)], 0.13, bend=0, around=12).paint("8A5330"))
    model.show("Bucket", (0, 0, 2.45), "sway", "always", 9, 2.2, axis=(0, 0, 1))
    model.add(tube([(0, 0, 2.45), (0, 0, 1.7)], 0.05, bend=0, around=8).paint("FFE3B0"), "Bucket")
    model.add(lathe([(0, 1.1), (0.26, 1.1), (0.36, 1.55), (0.3, 1.55), (0, 1.2)], 0.03, around=24).paint(BLUE), "Bucket")
    model.add(tube([(-0.33, 0, 1.52), (0, 0, 1.82), (0.33, 0, 1.52)], 0.04, around=8).paint(WHITE), "Bucket")
    return model


MODELS = {
    "RabbitWhite": lambda: rabbit("FFF8EE", "FF8FB0", YELLOW),
    "RabbitBrown": lambda: rabbit("D99A6A", "8FD0FF", RED),
    "RabbitGrey": lambda: rabbit("B9C2E0", "FFE08A", TEAL),
    "HedgehogTuba": lambda: hedgehog("tuba"),
    "HedgehogDrum": lambda: hedgehog("drum"),
    "HedgehogAccordion": lambda: hedgehog("accordion"),
    "Bandstand": bandstand,
    "Bench": bench,
    "Well": well,
}

run(MODELS)
