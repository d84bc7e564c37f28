"""What grows and stands on every meadow: trees, flowers, houses, the start arch, clouds."""

import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))

import numpy as np  # noqa: E402

from bench import run  # noqa: E402
from clay import Clay  # noqa: E402
from kit import *  # noqa: E402, F403
from parts import chimney, cottage, door, porthole, ring, roof, tall_house, walls, window  # noqa: E402

GREEN, MINT, AMBER, PINE = ("8FE05C", "2E9E4B"), ("7BE39A", "1FA37A"), ("FFD45A", "F08A24"), ("55CC7C", "1E7F5C")
BARK, CREAM, WHITE, BRASS = "8A5330", "FFF0CF", "FFFFFF", "FFC93C"

# Crowns: balls as x, y, z, radius.
CROWNS = [
    [(0, 0, 2.7, 1.05), (0.85, 0.1, 2.3, 0.72), (-0.8, -0.1, 2.25, 0.75), (0.1, 0.15, 3.4, 0.72), (0, -0.75, 2.2, 0.6), (0, 0.75, 2.2, 0.62)],
    [(0, 0, 2.5, 0.95), (0.55, -0.2, 3.25, 0.75), (-0.6, 0.1, 3.0, 0.8), (0.75, 0.3, 2.3, 0.7), (-0.75, -0.25, 2.1, 0.65), (0, 0.3, 3.75, 0.6)],
    [(0, 0, 2.2, 1.15), (0.95, 0, 2.05, 0.8), (-1, 0.1, 2.1, 0.78), (0.35, -0.5, 2.75, 0.72), (-0.4, 0.3, 2.9, 0.75), (0.2, 0.8, 2.0, 0.7)],
]


def tree(shape, paint):
    crown = Clay(melt=0.22)
    for x, y, z, radius in CROWNS[shape]:
        crown.ball((x, y, z), radius, paint)
    model = Model()
    model.add(crown.shape(1040))
    model.add(lathe([(0.34, -0.3), (0.32, 0), (0.19, 0.45), (0.17, 1.9)], 0.2, around=18, fine=1).paint(BARK, MATTE))
    return model


def pine(tiers):
    """Skirts of fir above each other, each (height of its hem, radius, height of its tip)."""
    model = Model()
    with detail(1.4):
        for hem, wide, tip in tiers:
            skirt = [(0, hem + 0.12), (wide * 0.6, hem + 0.1), (wide, hem, 0.14), (0.09, tip, 0.12), (0, tip + 0.03)]
            share = (hem - tiers[0][0]) / (tiers[-1][2] - tiers[0][0])
            top = (tip - tiers[0][0]) / (tiers[-1][2] - tiers[0][0])
            model.add(lathe(skirt, 0.1, around=20, fine=1.2).paint(mix(*PINE[::-1], top), MATTE, low=mix(*PINE[::-1], share * 0.7)))
        model.add(lathe([(0.3, -0.3), (0.26, 0), (0.2, 0.3), (0.2, 1)], 0.1, around=12, fine=1).paint(BARK, MATTE))
    return model


def bush(paint, balls):
    leaves = Clay(melt=0.15).flat(-0.1)
    for x, y, radius in balls:
        leaves.ball((x, y, radius * 0.55), radius, paint)
    model = Model()
    model.add(leaves.shape(360))
    return model


def flowers(petals, heart="FFC21F", seed=1):
    """A handful of flowers in a circle 1 across. Each is a scalloped cup with a dome in it, and leans outwards."""
    chance = np.random.default_rng(seed)
    model = Model(ground=0.92, strength=0.12)
    for index in range(steps(12, 5)):
        turn = math.degrees(2.4 * index + chance.uniform(-0.3, 0.3))
        away = 0.5 * math.sqrt(index % 6 / 5)
        tall, size = chance.uniform(0.34, 0.6), chance.uniform(0.27, 0.34)
        bloom = flower(size, mix(petals, "FFFFFF", chance.uniform(0, 0.2)), heart).turn(x=chance.uniform(18, 42))
        leaf = blade([(-0.05, 0, -0.1), (0.05, 0, -0.1), (0, 0.02, tall)]).paint("5DB84C", MATTE)
        model.add((bloom.at(0, 0, tall) + leaf).at(0, -away, 0).turn(z=turn))
    return model


def flower(size, petals, heart):
    corners = (0.45, 0.92, 1.04, 0.92) if steps(8) > 3 else (0.42, 1.04, 1.04)  # of one petal
    disc = fan(size * np.tile(corners, 5), 0.3).paint(petals, MATTE)
    dome = fan(np.full(steps(12, 4), 0.36 * size), -0.5).at(0, 0, 0.24 * size)
    return disc + dome.paint(heart, MATTE)


def fan(radii, rise):
    """Triangles round a middle point, with normals that point up for full light. `rise`: the slope up to the rim."""
    count = len(radii)
    turn = np.arange(count) / count * 2 * math.pi
    rim = np.column_stack((radii * np.cos(turn), radii * np.sin(turn), rise * radii))
    faces = [(0, 1 + k, 1 + (k + 1) % count) for k in range(count)]
    return Shape(np.vstack(([(0, 0, 0)], rim)), faces, np.tile((0.0, -0.2, 0.98), (count + 1, 1)))


def blade(points):
    """A leaf with two sides. Its normals point up, so that it is lit like the ground on which it stands."""
    points = np.array(points, float)
    count = len(points)
    faces = np.array([(k, k + 1, k + 2) if k % 2 == 0 else (k + 1, k, k + 2) for k in range(count - 2)])
    up = np.tile((0.0, 0.0, 1.0), (2 * count, 1))
    return Shape(np.vstack((points, points)), np.vstack((faces, faces[:, ::-1] + count)), up)


def tuft(seed, count=30):
    chance = np.random.default_rng(seed)
    model = Model(ground=0.9, strength=0.1)
    for index in range(steps(count, 5)):
        tall, lean, wide = chance.uniform(0.3, 0.62), chance.uniform(0.1, 0.3), chance.uniform(0.045, 0.065)
        leaf = [(-wide, 0, -0.08), (wide, 0, -0.08), (-wide * 0.8, lean * 0.35, tall * 0.6), (wide * 0.8, lean * 0.35, tall * 0.6), (0, lean, tall)]
        turn = math.degrees(2.4 * index)
        out = 0.06 * math.sqrt(index)
        leaf = blade(leaf).at(0, out, 0).turn(z=turn)
        model.add(leaf.paint(mix("A8E05F", "6CC84E", chance.uniform()), MATTE, low="3E9A42"))
    return model


def long_house():
    """A wide house with a porch gable, under a teal roof."""
    model = Model(ground=0.9, strength=0.6)
    model.add(walls(2.7, 4.2, 1.8, 1.3, "FFDCA6").turn(z=90))
    model.add(roof(2.7, 4.2, 1.3, "1FB8A6", "128A8C").turn(z=90).at(0, 0, 1.8))
    model.add(walls(1.7, 1.0, 1.8, 0.95, "FFF6DC").at(-0.85, -1.55, 0))
    model.add(roof(1.7, 1.0, 0.95, "1FB8A6", "128A8C", over=0.25).at(-0.85, -1.6, 1.8))
    model.add(chimney(1.5, "FF8A3D").at(1.2, 0.4, 2.3))
    model.add(door("E8553A").at(-0.85, -2.07, 0))
    model.add(porthole(0.2).at(-0.85, -2.07, 2.05))
    for x in (0.55, 1.5):
        model.add(window().at(x, -1.37, 1.0))
    for x in (-1.2, 0, 1.2):
        model.add(window().turn(z=180).at(x, 1.37, 1.0))
    model.add(window().turn(z=90).at(2.12, 0, 1.05))
    model.add(window().turn(z=-90).at(-2.12, 0, 1.05))
    return model


def windmill():
    """Cream and red, 9 high; the sails turn."""
    model = Model(reach=1.6)
    model.add(lathe([(0, -0.4), (2.0, -0.4), (1.9, 0.4), (1.35, 5.2), (0, 5.2)], 0.15, around=44, fine=1.4).paint("FFF6E0", MATTE))
    model.add(lathe([(1.4, 0), (2.02, 0), (1.95, 0.7), (1.4, 0.7)], 0.1, around=44).at(0, 0, -0.1).paint("E8A06A", MATTE))
    model.add(lathe([(0, 5.0), (1.72, 5.0), (1.6, 5.5, 0.3), (0.9, 6.7), (0, 7.1)], 0.3, around=44, fine=0.8).paint("F0523E", low="C8322F"))
    model.add(ball(0.25).at(0, 0, 7.2).paint(BRASS, METAL))
    model.add(door("2F7DEB").at(0, -1.9, 0))
    for turn, height, away in ((0, 2.9, 1.62), (70, 1.6, 1.78), (-80, 3.6, 1.56), (180, 2.4, 1.7)):
        model.add(porthole(0.3).at(0, -away, height).turn(z=turn))
    model.add(lathe([(0, 0), (0.26, 0), (0.22, 1.2), (0, 1.2)], 0.08, around=20).turn(x=90).at(0, -1.1, 5.7).paint("8A5330"))
    model.show("Sails", (0, -2.3, 5.7), "spin", "always", 1, 9, axis=(0, 0, 1), alone=True)
    for k, paint in enumerate(("FF6F59", "FFC93C", "2CC6B8", "8B5CF0")):
        arm = box(0.3, 0.24, 3.8, 0.1, 9).at(0, 0, 1.85).paint("FFF6E0")
        cloth = plate(rectangle(0.95, 2.6, 0.16, (0.5, 2.3)), 0.12, 0.04, facing="y", fine=9).paint(paint)
        bars = [box(1.0, 0.08, 0.1, 0.03, 9).at(0.5, -0.08, z).paint("FFF6E0") for z in (1.5, 2.3, 3.1)]
        model.add((arm + cloth + join(bars)).turn(y=90 * k + 12).at(0, -2.3, 5.7), "Sails")
    model.add(ball(0.34, 0.26, 0.34).at(0, -2.4, 5.7).paint(BRASS, METAL), "Sails")
    return model


def start_arch():
    """The gate over the track: 10 between the posts, 7.4 beneath the beam, 6.2 beneath the flags. The posts
    reach 2 below the ground, for banks that fall away; the game writes on the beam."""
    model = Model()
    for side in (1, -1):
        for step in range(9):
            paint = (WHITE, "2F7DEB")[step % 2]
            model.add(box(1.0, 1.0, 1.02, 0.09, 9).at(5.5 * side, 0, -1.5 + 1.03 * step).paint(paint))
        model.add(box(1.25, 1.25, 0.9, 0.12, 9).at(5.5 * side, 0, 7.5).paint("2F7DEB"))
        model.add(lathe([(0, 0), (0.42, 0), (0.3, 0.2), (0, 0.2)], 0.06, around=32).at(5.45 * side, 0, 9.1).paint(BRASS))
        with detail(1.4):
            model.add(ball(0.64).at(5.45 * side, 0, 9.68).paint(BRASS, low="FFA51F"))
    model.add(box(12.6, 0.95, 1.55, 0.14, 0.8).at(0, 0, 8.4).paint("3B8BFA", GLOSS, low="2566DE"))
    model.add(tube([(-6.5, 0, 7.52), (6.5, 0, 7.52)], 0.16, bend=0, around=20).paint(BRASS))
    for side in (-0.47, 0.47):
        frame = plate(rectangle(12, 1.2, 0.2), 0.1, 0.03, [rectangle(11.8, 1.0, 0.14)], "y", 9)
        model.add(frame.at(0, side, 8.4).paint("8FC4FF"))
    model.add(bunting(9.9, 0.55).at(0, 0, 7.25))
    return model


def bunting(width, sag, flags=13):
    """Little flags on a string that hangs between two points."""

    def height(x):
        return sag * ((2 * x / width) ** 2 - 1)

    string = [(x, 0, height(x)) for x in np.linspace(-width / 2, width / 2, 9)]
    shapes = [tube(string, 0.035, around=5).paint(WHITE, MATTE)]
    colours = ["FF4F5E", "FFC93C", "2CC6B8", "4C86F5", "FF8A3D"]
    for index in range(flags):
        x = (index + 0.5 - flags / 2) * width / flags
        flag = plate([(-0.25, 0), (0, -0.52), (0.25, 0)], 0.05, 0.015, facing="y", fine=9)
        shapes.append(flag.at(x, 0, height(x)).paint(colours[index % 5]))
    return join(shapes)


def start_lights():
    """Five lamps for the beam of the arch, in front of it; the game tints the white glass of each."""
    model = Model()
    for index in range(5):
        x = (index - 2) * 1.55
        ring = plate(circle(0.62), 0.3, 0.08, [circle(0.44)], "y", 9)
        model.add(ring.at(x, -0.58, 8.4).paint(BRASS, METAL))
        model.moving(f"Lamp.{index + 1}", (x, -0.52, 8.4), alone=True)
        model.add(ball(0.47, 0.2, 0.47).at(x, -0.52, 8.4).paint(WHITE), f"Lamp.{index + 1}")
    return model


def fence():
    """Two units long; the next one goes on where it ends."""
    model = Model()
    picket = rounded([(-0.14, -0.2), (0.14, -0.2), (0.14, 0.82), (0, 1.0, 0.1), (-0.14, 0.82)], 0.03)
    with detail(1):
        for x in (-0.75, -0.25, 0.25, 0.75):
            model.add(plate(picket, 0.14, 0.04, facing="y", fine=9).at(x, 0, 0).paint(WHITE, GLOSS, low="F3E3C8"))
        for z in (0.3, 0.66):
            model.add(box(2.0, 0.1, 0.14, 0.03, 9).at(0, 0.1, z).paint("FFF3DC"))
    return model


def mushrooms(paint, dots=WHITE):
    model = Model()
    for x, y, size, lean in ((0, 0, 1, 5), (0.55, -0.25, 0.62, -10), (-0.4, -0.35, 0.45, 12)):
        cap = lathe([(0, 0.42), (0.4, 0.42), (0.56, 0.5, 0.1), (0.42, 0.85, 0.3), (0, 0.98)], 0.08, around=18, fine=1).paint(paint)
        stalk = lathe([(0.22, -0.1), (0.24, 0.1), (0.15, 0.45)], 0.1, around=10, fine=1).paint("FFF3DC", MATTE)
        spots = [ball(0.09, 0.09, 0.04).at(0, 0, 0.98)]
        for k in range(5):
            spots.append(ball(0.1, 0.1, 0.04).turn(x=48).at(0, -0.42, 0.78).turn(z=72 * k))
        model.add((cap + stalk + join(spots).paint(dots)).scale(size).turn(y=lean).at(x, y, 0))
    return model


def cloud(balls):
    """White above, the blue of the sky below; three to six units wide, its middle at the origin."""
    puff = Clay(melt=0.16).flat(-0.6)
    for x, y, z, radius in balls:
        puff.ball((x, y, z), radius, (WHITE, "DCEBFF"))
    model = Model(ground=0.95, strength=0.5)
    model.add(puff.shape(800))
    return model


def steam_puff():
    """One ball of steam, about one unit across, round its own middle."""
    puff = Clay(melt=0.05).ball((0, 0, 0), 0.36, WHITE)
    for k in range(9):
        height = 1 - (k + 0.5) / 4.5
        ring, turn = math.sqrt(1 - height**2), 2.4 * k
        puff.ball((0.27 * ring * math.cos(turn), 0.27 * ring * math.sin(turn), 0.27 * height), 0.22, WHITE)
    model = Model(ground=0.95, strength=0.5)
    model.add(puff.shape(320))
    return model


def cog():
    """The prize that lies on the track: it stands on its teeth and turns about its upright axis."""
    model = Model(ground=0.9)
    teeth = 9
    outline = []
    for k in range(teeth):
        turn = 2 * math.pi * (k + 0.5) / teeth - math.pi / 2
        for step, radius in ((-0.24, 0.78), (-0.15, 1.0), (0.15, 1.0), (0.24, 0.78)):
            outline.append((radius * math.cos(turn + step), radius * math.sin(turn + step)))
    wheel = plate(rounded(outline, 0.09), 0.34, 0.06, [circle(0.46, around=44)], "y", 0.5)
    ring = tube([(0.6 * math.cos(a), -0.16, 0.6 * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 32, endpoint=False)], 0.06, closed=True, bend=0, around=8)
    model.add((wheel + ring + ring.at(0, 0.32, 0)).at(0, 0, 1).paint("FFC93C", METAL))
    model.add(plate(star(0.46, 0.52, soft=0.1), 0.3, 0.05, facing="y", fine=9).at(0, 0, 1).paint("FFF3C4"))
    return model


def lamp_post():
    model = Model()
    post = [(0, -0.2), (0.36, -0.2), (0.34, 0.12), (0.16, 0.3), (0.13, 2.5), (0.3, 2.62), (0.3, 2.75), (0, 2.75)]
    model.add(lathe(post, 0.05, around=14, fine=1).paint("34509C"))
    model.add(ball(0.42).at(0, 0, 3.08).paint("FFF3B8"))
    model.add(lathe([(0, 0), (0.4, 0), (0.3, 0.18), (0.08, 0.3), (0, 0.42)], 0.05, around=14).at(0, 0, 3.36).paint("34509C"))
    model.add(ring(0.17, 0.05, 10).at(0, 0, 1.2).paint(BRASS, METAL))
    return model


def balloon(paint):
    model = Model()
    with detail(1.6):
        skin = ball(0.6).warp(lambda x, y, z: (x * (1 + 0.25 * z), y * (1 + 0.25 * z), 1.1 * z + 1.32))
    model.add(skin.paint(paint, GLOSS, low=mix(paint, "5B2C6F", 0.25)))
    model.add(lathe([(0, 0.6), (0.11, 0.6), (0.05, 0.72), (0, 0.72)], 0.02, around=8).paint(paint))
    model.add(tube([(0, 0, 0.62), (0.06, 0, 0.4), (-0.06, 0, 0.2), (0, 0, 0)], 0.022, around=5).paint(WHITE))
    return model


def barrel(paint="D98B4A", hoops="5B7BC9"):
    model = Model()
    model.add(lathe([(0, 0), (0.42, 0), (0.56, 0.6, 0.6), (0.42, 1.2), (0.34, 1.2), (0.34, 1.12), (0, 1.12)], 0.04, around=28, fine=0.5).paint(paint, GLOSS, low=mix(paint, "5A3018", 0.3)))
    for height, radius in ((0.28, 0.52), (0.92, 0.52)):
        model.add(lathe([(radius - 0.06, -0.07), (radius, -0.07), (radius, 0.07), (radius - 0.06, 0.07)], 0.02, around=28).at(0, 0, height).paint(hoops, METAL))
    return model


def hay_bale():
    """Rolled up, lying on its side, with the spiral at both ends."""
    model = Model()
    drum = lathe([(0, -0.7), (0.78, -0.7, 0.16), (0.78, 0.7, 0.16), (0, 0.7)], 0.1, around=22, fine=0.5)
    model.add(drum.turn(y=90).at(0, 0, 0.75).paint("FFD765", MATTE, low="E0A43A"))
    turn = np.linspace(0.5, 4.5 * math.pi, 30)
    line = np.column_stack((np.zeros(30), 0.046 * turn * np.cos(turn), 0.046 * turn * np.sin(turn)))
    for x in (-0.71, 0.71):
        model.add(tube(line, 0.035, bend=0, around=5).at(x, 0, 0.75).paint("C98A2C", MATTE))
    for x in (-0.32, 0.32):
        model.add(ring(0.79, 0.045, 18).turn(y=90).at(x, 0, 0.75).paint("FF6F59", MATTE))
    return model


def support(light, dark):
    """Two fat blocks of 2 x 2 x 2 above each other; raised track stands on stacks of them."""
    model = Model()
    model.add(box(2.05, 2.05, 2, 0.16, 1).at(0, 0, 1).paint(dark))
    model.add(box(2.05, 2.05, 2, 0.16, 1).at(0, 0, 3).paint(light))
    return model


MODELS = {
    **{f"Tree{name}{shape + 1}": lambda s=shape, p=paint: tree(s, p) for name, paint in (("Green", GREEN), ("Mint", MINT), ("Amber", AMBER)) for shape in range(3)},
    "Pine1": lambda: pine([(0.7, 1.25, 2.1), (1.55, 1.0, 2.9), (2.4, 0.74, 3.9)]),
    "Pine2": lambda: pine([(0.55, 1.1, 2.0), (1.4, 0.8, 3.1)]),
    "Pine3": lambda: pine([(0.25, 1.15, 2.7)]),
    "BushGreen": lambda: bush(GREEN, [(0, 0, 0.62), (0.6, 0.1, 0.48), (-0.58, -0.05, 0.5)]),
    "BushMint": lambda: bush(MINT, [(0, 0, 0.6), (0.5, -0.3, 0.45), (-0.3, 0.35, 0.5)]),
    "BushAmber": lambda: bush(AMBER, [(0, 0, 0.55), (0.5, 0, 0.42)]),
    "FlowersWhite": lambda: flowers("FFFFFF", seed=1),
    "FlowersPink": lambda: flowers("FF5FA2", "FFE14A", seed=2),
    "FlowersRed": lambda: flowers("FF4B3E", "FFD23F", seed=3),
    "FlowersPurple": lambda: flowers("9A62F5", "FFE14A", seed=4),
    "FlowersYellow": lambda: flowers("FFD92E", "FF8A1F", seed=5),
    "Grass1": lambda: tuft(1),
    "Grass2": lambda: tuft(2, 20),
    "House1": lambda: cottage("FFE9A0", "F0523E", "A8643A"),
    "House2": lambda: tall_house("FFF3D9", "4C7DF0", "2FB58E"),
    "House3": long_house,
    "Windmill": windmill,
    "StartArch": start_arch,
    "StartLights": start_lights,
    "Fence": fence,
    "MushroomsRed": lambda: mushrooms("F0423C"),
    "MushroomsBlue": lambda: mushrooms("5B7BF5", "FFE9A8"),
    "Cloud1": lambda: cloud([(0, 0, 0.1, 1), (1.1, -0.2, -0.1, 0.78), (-1.15, 0, -0.05, 0.8), (0.6, 0.1, 0.75, 0.68), (-0.55, 0.2, 0.6, 0.6), (2.0, 0, -0.3, 0.52), (-2.05, 0.1, -0.3, 0.5), (-0.2, -0.7, -0.2, 0.6), (0.3, 0.7, -0.1, 0.62)]),
    "Cloud2": lambda: cloud([(0, 0, 0, 0.8), (0.95, -0.1, -0.15, 0.62), (-0.7, 0.1, 0.3, 0.7), (-1.45, 0, -0.2, 0.56), (0.4, 0.1, 0.5, 0.5), (1.6, 0.1, -0.35, 0.4), (-0.3, -0.55, -0.2, 0.5)]),
    "Cloud3": lambda: cloud([(0, 0, 0, 0.66), (0.72, 0, -0.15, 0.5), (-0.68, 0, -0.12, 0.52), (0.15, 0.1, 0.42, 0.46), (0, -0.45, -0.2, 0.42)]),
    "SteamPuff": steam_puff,
    "Cog": cog,
    "LampPost": lamp_post,
    "BalloonRed": lambda: balloon("FF4B4B"),
    "BalloonBlue": lambda: balloon("3F8CFF"),
    "BalloonYellow": lambda: balloon("FFC91F"),
    "BalloonGreen": lambda: balloon("3CCB6C"),
    "Barrel": barrel,
    "HayBale": hay_bale,
    "SupportRed": lambda: support("FFF6E6", "F5554A"),
    "SupportBlue": lambda: support("FFF6E6", "3F8CFF"),
    "SupportYellow": lambda: support("FFD23F", "FF8A3D"),
    "SupportPurple": lambda: support("FFE3B8", "B06BF0"),
}

run(MODELS, far=("Tree", "Pine", "Bush", "Flowers", "Grass"))
