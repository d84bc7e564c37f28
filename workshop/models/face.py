"""The faces: a skin that bulges forwards, with large touching eyes, lids, brows, cheeks and mouths.

All places on a face are (x, z) from its middle, as you see it from the front; a plain face reaches
0.76 to each side. `L` and `R` are the train's own left and right: its left eye stands at +x.
"""

import math

import numpy as np

from kit import GLOSS, MATTE, ball, join, lathe, linear, mix, plate, rounded, smooth, tube

PLUM = "4A1530"
CHEEK = "FF7E7A"
RADIUS = 0.76

# Brows, from the inner to the outer end: they carry the mood.
HIGH = [(0.12, 0.575), (0.29, 0.625), (0.47, 0.52)]
KEEN = [(0.1, 0.53), (0.28, 0.6), (0.49, 0.58)]
LEVEL = [(0.11, 0.52), (0.3, 0.55), (0.5, 0.5)]
WORRIED = [(0.1, 0.6), (0.3, 0.56), (0.5, 0.42)]


class Face:
    """A face at (0, y, z), looking towards -y. `tilt` lifts its gaze, in degrees; `depth` is how far
    the skin stands forward at (x, z)."""

    def __init__(self, model, y, z, colour, size=1.0, tilt=0.0, depth=None):
        self.model, self.place, self.colour, self.size, self.tilt = model, (0, y, z), colour, size, tilt
        self.depth = depth or (lambda x, z: 0.2 * (1 - (x**2 + z**2) / RADIUS**2))
        self.eyes = []

    def add(self, shape, node="Body"):
        self.model.add(shape.scale(self.size).turn(x=-self.tilt).at(*self.place).lit(0.5), node)

    def moving(self, node, pivot, hidden=False):
        tilt = math.radians(-self.tilt)
        x, y, z = np.array(pivot) * self.size
        turned = (x, y * math.cos(tilt) - z * math.sin(tilt), y * math.sin(tilt) + z * math.cos(tilt))
        self.model.moving(node, np.add(turned, self.place), hidden=hidden)

    def dome(self, **cheeks):
        """The skin of a round face."""
        rings = [(r * RADIUS, float(self.depth(r * RADIUS, 0))) for r in np.linspace(1, 0, 12)]
        skin = lathe(rings, 0, around=52, fine=9).turn(x=90).paint(self.colour, MATTE)
        self.add(self.blush(skin, **cheeks))

    def blush(self, skin, x=0.47, z=-0.2, size=0.2, strength=0.8):
        """Soft pink cheeks painted into a skin."""
        away = np.hypot(np.abs(skin.points[:, 0]) - x, skin.points[:, 2] - z) / size
        share = strength * np.clip(1 - away**2, 0, 1)[:, None]
        return skin._with(colours=(1 - share) * skin.colours + share * linear(CHEEK))

    def drape(self, flat, lift=0.0):
        """Lays a flat thing, made around y = 0, onto the skin."""
        return flat.warp(lambda x, y, z: (x, y - self.depth(x, z) - lift, z))

    # ------------------------------------------------------------------------------------- eyes

    def look(
        self, iris, size=0.3, apart=None, height=0.14, open=62, slant=-5, turn=(0, 0), sink=0.07, lashes=0, lid=None, white="FFFFFF"
    ):
        """Eyes and lids. open: how high the lid's edge stands, in degrees; slant: lowers its outer end
        (gentle) or, below 0, its inner end (keen); turn: where the eyes look, in degrees (right, up)."""
        apart = size * 0.97 if apart is None else apart
        skin = lid or mix(self.colour, "E08A6A", 0.22)
        for name, side in (("L", 1), ("R", -1)):
            centre = (side * apart, sink - float(self.depth(apart, height)), height)
            self.eyes.append((side * apart, height, size, centre[1]))
            eye, cover = f"Eye.{name}", f"Lid.{name}"
            self.moving(eye, centre)
            self.add(eyeball(size, iris, white).turn(x=-turn[1], z=turn[0] - side * 3).at(*centre), eye)
            self.moving(cover, centre)
            self.model.moves.append(dict(node=cover, move="blink", on="always", amount=open + 28))
            shell = lathe(
                [(size * math.sin(a) * 1.07, size * math.cos(a) * 1.07) for a in np.linspace(math.pi / 2, 0, 8)],
                0,
                around=24,
            ).paint(skin, MATTE)
            arc = np.radians(np.linspace(-186, 6, 13))
            edge = tube(
                [(size * 1.05 * math.cos(a), size * 1.05 * math.sin(a), 0) for a in arc],
                0.012 + 0.016 * np.sin(np.linspace(0.2, 2.9, 13)),
                around=6,
                between=1,
            ).paint(PLUM)
            parts = [shell, edge]
            for lash in range(lashes):
                out = math.radians(-52 + 24 * lash)
                start = np.array((math.cos(out), math.sin(out), 0)) * size * 1.05
                tip = start + np.array((math.cos(out) * 0.11, math.sin(out) * 0.07, 0.075))
                parts.append(tube([start, (start + tip) / 2 - (0, 0, 0.015), tip], [0.032, 0.03, 0.02], around=6).paint(PLUM))
            shade = join(parts).turn(x=-open, y=slant)
            if side < 0:
                shade = shade.mirror()
            self.add(shade.at(*centre), cover)

    def front(self, x, z, float_by=1.08):
        """How far skin or eyes stand forward: brows lie on top of both."""
        depth = float(self.depth(x, z))
        for ex, ez, size, ey in self.eyes:
            gap = (size * float_by) ** 2 - (x - ex) ** 2 - (z - ez) ** 2
            if gap > 0:
                depth = max(depth, math.sqrt(gap) - ey)
        return depth

    def brows(self, line, thick=0.06, colour="26345E", left=None, surface=GLOSS, float_by=1.08):
        """A brow from its inner to its outer end; `left`: another line for the train's left one."""
        for name, side in (("L", 1), ("R", -1)):
            points = np.array(left if left is not None and side > 0 else line, float)
            path = [(side * x, -self.front(side * x, z, float_by) - thick * 0.5, z) for x, z in smooth(points, False, 3)]
            sizes = thick * np.sin(np.linspace(0.5, 2.75, len(path))) ** 0.6
            self.moving(f"Brow.{name}", path[len(path) // 2])
            self.add(tube(path, sizes).paint(colour, surface), f"Brow.{name}")

    # ------------------------------------------------------------------------- nose, cheeks, mouth

    def nose(self, colour, size=0.115, height=-0.12, out=0.2):
        self.add(ball(size, size * 1.25, size).at(0, -float(self.depth(0, height)) - out, height).paint(colour))

    def mouth(self, node, shape, hidden=False, **options):
        """One mouth as a node of its own, at (0, z)."""
        node = f"Mouth.{node}"
        self.moving(node, (0, -float(self.depth(0, options["z"])), options["z"]), hidden)
        for part in shape(self, **options):
            self.add(part, node)

    def mouths(self, own, scale=1.0, z=-0.38, **options):
        """Adds the face's own mouth, and the laugh and the surprise that every face has."""
        self.mouth("Smile", own, z=z, **options)
        self.mouth("Laugh", laugh, hidden=True, z=z + 0.02, wide=0.36 * scale, drop=0.34 * scale)
        self.mouth("Surprise", round_mouth, hidden=True, z=z - 0.02, wide=0.15 * scale, high=0.19 * scale)


def eyeball(size, iris, white="FFFFFF"):
    """Looks towards -y, with two white glints."""
    edge, pupil = 0.66, 0.38  # angles from the middle, in radians
    rings = [3.14, 2.4, 1.9, 1.57, 1.25, 0.95, edge + 0.001, edge, 0.6, 0.5, pupil + 0.001, pupil, 0.2, 0]
    shape = lathe([(size * math.sin(a), size * math.cos(a)) for a in rings], 0.0001, around=28, fine=9).turn(x=90)
    angle = np.arccos(np.clip(-shape.points[:, 1] / size, -1, 1))
    shape = shape._with(normals=shape.points / size).paint(white)
    low = np.clip(0.5 - shape.points[:, 2] / (size * 1.1), 0, 1)[:, None]
    glow = (1 - low) * linear(iris) * 0.8 + low * mix(iris, "FFFFFF", 0.25)
    rim = np.clip((angle - 0.56) / 0.1, 0, 1)[:, None]
    colours = np.where(angle[:, None] <= edge + 0.0005, (1 - rim) * glow + rim * mix(iris, "1A1030", 0.55), shape.colours)
    colours = np.where(angle[:, None] <= pupil + 0.0005, linear("17122B"), colours)
    shape = shape._with(colours=colours)
    glints = []
    for x, z, radius in ((0.27, 0.3, 0.17), (-0.24, -0.27, 0.085)):
        y = -math.sqrt(1 - x * x - z * z)
        glint = ball(radius * size, radius * size, 0.03 * size).turn(x=90).turn(x=-math.degrees(math.asin(z)), z=math.degrees(math.asin(x)))
        glints.append(glint.at(x * size, y * size, z * size).paint("FFFFFF"))
    return join([shape, *glints])


# ---------------------------------------------------------------------------------------- mouths


def _lips(face):
    return mix(face.colour, "A8323A", 0.5)


def _open(face, x, upper, lower, teeth=(), tongue=0.5, tooth=0.1, below=()):
    """An open mouth between two curves over x. teeth: stretches of the upper curve, from 0 to 1."""
    outline = np.vstack((np.column_stack((x, lower)), np.column_stack((x, upper))[-2:0:-1]))
    inside = plate(outline, 0.02, 0.004, facing="y", fine=0.09).paint("45102A", MATTE, low="9E1F3C")
    path = [(px, -0.015, pz) for px, pz in outline]
    lips = tube(path, 0.034, closed=True, around=8, between=2).paint(_lips(face))
    parts = [face.drape(inside, 0.004), face.drape(lips)]

    def strip(start, end, top, bottom, thick, colour, soft):
        chosen = np.linspace(start, end, 9)
        high, low = np.interp(chosen, x, top), np.interp(chosen, x, bottom)
        line = np.vstack((np.column_stack((chosen, low)), np.column_stack((chosen, high))[::-1]))
        shape = plate(rounded(line, 0.03), thick, soft, facing="y", fine=0.09)
        return face.drape(shape.paint(colour), 0.012 + thick / 2)

    if tongue:
        wide = x[-1] * 0.62
        hill = lower.min() + (upper.max() - lower.min()) * tongue * (1 - (x / wide) ** 2)
        parts.append(strip(-wide, wide, np.maximum(np.minimum(hill, upper - 0.02), lower + 0.02), lower, 0.03, "FF7A8C", 0.015))
    span = x[-1] - x[0]
    for start, end in teeth:
        bottom = np.maximum(upper - tooth, lower + 0.01)
        parts.append(strip(x[0] + start * span, x[0] + end * span, upper + 0.02, bottom, 0.05, "FFFDF4", 0.02))
    for start, end in below:
        top = np.minimum(lower + tooth * 0.8, upper - 0.01)
        parts.append(strip(x[0] + start * span, x[0] + end * span, top, lower, 0.05, "FFFDF4", 0.02))
    return parts


def laugh(face, z, wide=0.34, drop=0.28, curl=0.09, teeth=((0.1, 0.9),), tongue=0.5, tooth=0.085, below=(), lean=0.0):
    """A wide open laugh; lean lifts one corner."""
    t = -np.cos(np.linspace(0, math.pi, 17))
    upper = z + curl * t**2 + lean * t
    lower = upper - drop * np.sqrt(1 - t**2) ** 1.15
    return _open(face, wide * t, upper, lower, teeth, tongue, tooth, below)


def round_mouth(face, z, wide=0.13, high=0.15, tongue=0.35, teeth=(), tooth=0.08):
    t = -np.cos(np.linspace(0, math.pi, 13))
    bow = high * np.sqrt(1 - t**2)
    return _open(face, wide * t, z + bow, z - bow, teeth, tongue, tooth)


def smile(face, z, wide=0.3, curl=0.14, lean=0.0, thick=0.034):
    """A closed smile; lean lifts the corner at the train's left."""

    def line(points, size):
        path = [(x, -float(face.depth(x, height)) - 0.01, height) for x, height in points]
        return tube(path, size, around=8, between=3).paint(mix(face.colour, "7A1230", 0.8))

    t = np.linspace(-1, 1, 9)
    curve = np.column_stack((wide * t, z - curl * 0.4 + curl * t * t + lean * t))
    parts = [line(curve, thick)]
    for (x, height), side in ((curve[0], -1), (curve[-1], 1)):
        if lean * side >= 0:
            dimple = [(x - 0.03 * side, height + 0.05), (x + 0.015 * side, height), (x + 0.03 * side, height - 0.05)]
            parts.append(line(dimple, thick * 0.75))
    return parts


def tongue_out(face, z, **options):
    """A smile with the tip of the tongue hanging out at one side."""
    tongue = plate(rounded([(-0.075, 0.02), (0.075, 0.02), (0.075, -0.17, 0.07), (-0.075, -0.17, 0.07)], 0.01), 0.07, 0.03, facing="y")
    tongue = tongue.at(0.1, 0, z - 0.045).paint("FF6F8E")
    crease = tube([(0.1, -0.04, z - 0.06), (0.1, -0.042, z - 0.14)], 0.012, around=6).paint("D9466A")
    return [*smile(face, z, **options), face.drape(tongue, 0.02), face.drape(crease, 0.02)]
