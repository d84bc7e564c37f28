"""What the animals along the tracks have in common: the trains' faces, laid on clay."""

import numpy as np

from clay import Clay
from face import Face, eyeball, smile
from kit import GLOSS, Model, ball, join, lathe, linear, mix, tube

CHEEK = "FF7E7A"


class Wall:
    """A flat front at that y, for faces on cabins and boxes."""

    def __init__(self, y):
        self.y = y

    def front(self, x, z):
        return np.full(np.broadcast(x, z).shape, float(self.y))


def face_on(
    model, clay, at, size, colour, iris, mouth=smile, eye=0.34, looking=(0, 0), open=86, sink=0.1, cheeks=(0.5, -0.22, 0.2),
    node="Body", eyes=None, height=-0.42, slant=14, **options,
):  # fmt: skip
    """Eyes, cheeks and mouth on the front of a clay head, around (x, z). Size 1 is the face of a train,
    about 0.8 in radius. `eyes`: makes each eye a node with this name and .L or .R. Options go to the mouth."""
    x, z = at
    middle = float(clay.front(x, z))
    draft = Model()

    def depth(across, up):  # a little more than the clay, whose few triangles cut across its curves
        return (middle - clay.front(x + across * size, z + up * size)) / size + 0.015

    face = Face(draft, 0, 0, depth=depth, colour=colour)
    if iris:
        face.look(iris, eye, open=open, slant=slant, turn=looking, sink=sink)
    face.colour = mix(colour, "FF9A8A", 0.6)  # warm lips on any skin
    if mouth:
        face.mouth("Own", mouth, z=height, **options)
    if cheeks:
        for side in (1, -1):
            draft.add(cheek(face, side * cheeks[0], cheeks[1], cheeks[2], colour))
    for name, shapes in draft.nodes.items():
        if not shapes:
            continue
        target = node
        if eyes and name.startswith("Eye."):
            target = eyes + name[3:]
            model.show(target, draft.pivots[name] * size + (x, middle, z), "look", "near", 35, under=node if node != "Body" else None)
        model.add(join(shapes).scale(size).at(x, middle, z), target)


def cheek(face, x, z, size, colour):
    """A pink patch that fades into the skin."""
    rings = np.linspace(1, 0, 5)
    disc = lathe([(size * ring, 0) for ring in rings], 0, around=24, fine=9).turn(x=90)
    share = 0.85 * np.clip(1 - np.hypot(disc.points[:, 0], disc.points[:, 2]) / size, 0, 1)[:, None] ** 0.7
    disc = disc.paint(colour, GLOSS)
    disc = disc._with(colours=(1 - share) * disc.colours + share * linear(CHEEK))
    # Its rim lies below the skin, which hides it.
    return face.drape(disc.warp(lambda across, y, up: (across, y + 0.02 - 0.05 * share[:, 0], up)).at(x, 0, z))


def owl(paint, light):
    """An owl that turns its head right round. Its feet are at z = 0."""
    model = Model()
    body = Clay(melt=0.2).ball((0, 0.05, 0.85), (0.68, 0.6, 0.85), paint).ball((0, -0.28, 0.75), (0.48, 0.38, 0.62), light, melt=0.05)
    for side in (1, -1):
        body.ball((0.62 * side, 0.05, 0.85), (0.18, 0.42, 0.6), mix(paint, "4A1530", 0.2), melt=0.06)
    model.add(body.shape(900, GLOSS))
    for side in (1, -1):
        for x in (0.14, 0.3):
            model.add(ball(0.09, 0.16, 0.08).at(x * side, -0.42, 0.07).paint("FFA51F"))
    model.show("Head", (0, 0, 1.5), "spin", "near", 1, 2)
    head = Clay(melt=0.12).ball((0, 0, 1.85), (0.72, 0.62, 0.6), paint)
    for side in (1, -1):
        head.ball((0.3 * side, -0.32, 1.88), (0.38, 0.34, 0.38), light, melt=0.04).ball((0.46 * side, 0, 2.42), (0.13, 0.14, 0.26), paint, turn=(0, 18 * side, 0))
    model.add(head.shape(900, GLOSS), "Head")
    for side in (1, -1):
        model.add(eyeball(0.3, "FF9F1F").at(0.295 * side, -0.5, 1.9), "Head")
    model.add(lathe([(0.12, 0), (0.09, 0.12), (0, 0.3)], 0.03, around=12).turn(x=125).at(0, -0.68, 1.72).paint("FFA51F"), "Head")
    return model


def standing_animal(fur, belly, ears=True, muzzle=True):
    """Clay for a small animal on its hind legs, 2.7 high. Its head has a radius of about 0.6 around z = 2.15."""
    clay = Clay(melt=0.3).flat(0)
    clay.ball((0, 0.05, 1.0), (0.74, 0.66, 1.0), fur).ball((0, -0.1, 2.15), (0.66, 0.6, 0.58), fur)
    clay.ball((0, -0.34, 0.95), (0.52, 0.42, 0.74), belly, melt=0.05)
    for side in (1, -1):
        clay.ball((0.4 * side, -0.35, 0.12), (0.28, 0.44, 0.16), fur, melt=0.08)
        if ears:
            clay.ball((0.5 * side, 0, 2.62), (0.17, 0.12, 0.17), fur, melt=0.06)
        if muzzle:
            clay.ball((0.17 * side, -0.68, 1.98), (0.25, 0.18, 0.18), belly, melt=0.05)
    return clay


def paw_arm(fur, path, side):
    arm = tube(path, [0.2, 0.19, 0.17], around=14).paint(fur) + ball(0.21).at(*path[-1]).paint(fur)
    return arm if side > 0 else arm.mirror()
