"""What trains and wagons are put together from: frames, wheels, boilers, cabs, windows, bumpers."""

import math

import numpy as np

from face import Face
from kit import (
    GLOSS, MATTE, METAL, Model, ball, box, circle, detail, join, lathe, linear, loft, mix, plate, rectangle, rounded, smooth, star, steps, tube,
)

RUBBER, STEEL, CREAM = "2B2D3A", "C9D2DC", "FFF6DC"
GLASS_HIGH, GLASS_LOW = "D9F6FF", "63B7EC"


class Vehicle(Model):
    """A model on wheels with four colours. Lengths run along y, the nose towards -y."""

    def __init__(self, body, dark, accent, face="FFDFB4"):
        super().__init__()
        self.body, self.dark, self.accent, self.skin = body, dark, accent, face

    # ---------------------------------------------------------------------------------- running gear

    def wheels(self, places, radius=0.42, x=0.72, rim=None, spokes=8, thick=0.24, hub=None):
        """One node for each axle, at the given places along y."""
        rim = rim or self.accent
        for y in places:
            node = f"Wheel.{1 + sum(name.startswith('Wheel') for name in self.nodes)}"
            self.moving(node, (0, y, radius), alone=True)
            wheel = spoked_wheel(radius, rim, spokes, thick, hub or rim).at(x, 0, 0)
            axle = tube([(-x, 0, 0), (x, 0, 0)], 0.07, bend=0, around=6, ends=False).paint(RUBBER, MATTE)
            self.add((wheel.both() + axle).at(0, y, radius), node)

    def rods(self, first, last, radius, x=0.72, crank=0.12, colour=STEEL):
        """The coupling rods of both sides; they go round with the wheels without turning."""
        node = f"Rod.{1 + sum(name.startswith('Rod') for name in self.nodes)}"
        out, low = x + 0.17, radius - crank
        self.show(node, (0, (first + last) / 2, low), "crank", amount=crank, alone=True)
        bar = box(0.07, abs(last - first) + 0.1, 0.1, 0.03).at(out, (first + last) / 2, low).paint(colour, METAL)
        pins = [
            lathe([(0, -0.06), (0.1, -0.06), (0.1, 0.06), (0, 0.06)], 0.03, around=14).turn(y=90).at(out, y, low)
            for y in (first, last)
        ]
        self.add((bar + join(pins).paint(self.accent, METAL)).both(), node)

    def frame(self, front, back, top=0.95, wide=1.72, colour=None, under=None, plank=0.13):
        """The plank that carries everything, and the dark chassis between the wheels."""
        middle, length = (front + back) / 2, back - front
        self.add(box(wide, length, plank, 0.05).at(0, middle, top - plank / 2).paint(colour or self.accent))
        self.add(box(0.94, length - 0.1, 0.5, 0.1).at(0, middle, top - plank - 0.2).paint(under or self.dark, MATTE))
        self.add(ball(0.085, 0.07, 0.085).at(wide / 2 - 0.16, back + 0.02, top - plank / 2).paint("F2304A").both())

    def bumper(self, y, z=0.62, wide=1.8, high=0.32, colour=None, buffers=None, stripes=None, ball_size=0.19, deep=0.22):
        """The beam under the face, with two big round buffers and slanted stripes."""
        self.add(box(wide, deep, high, 0.08).at(0, y, z).paint(colour or self.body))
        if ball_size:
            knob = ball(ball_size).at(wide / 2 - 0.16, y - deep / 2 - ball_size * 0.45, z)
            neck = lathe([(0, 0), (0.1, 0), (0.1, 0.14), (0, 0.14)], 0.03, around=14).turn(x=90)
            neck = neck.at(wide / 2 - 0.16, y - deep / 2 + 0.04, z).paint(STEEL, METAL)
            self.add((knob.paint(buffers or self.accent) + neck).both())
        for index, stripe in enumerate(stripes or ()):
            lean, width, half = 0.05, 0.062, high / 2 - 0.05
            x = (index - (len(stripes) - 1) / 2) * 0.17
            line = [(x - width - lean, half), (x + width - lean, half), (x + width + lean, -half), (x - width + lean, -half)]
            self.add(plate(rounded(line, 0.02), 0.03, 0.012, facing="y").at(0, y - deep / 2 - 0.008, z).paint(stripe))

    def flatcar(self, deck=None, under=None, wheel=None):
        """A wagon's frame, wheels and bar: 1.7 long, 2.1 with the bar that reaches the train ahead."""
        self.wheels([-0.5, 0.5], 0.34, rim=wheel)
        self.add(box(1.6, 1.7, 0.17, 0.08).at(0, 0, 0.84).paint(deck or self.accent))
        self.add(box(0.94, 1.5, 0.34, 0.08).at(0, 0, 0.64).paint(under or self.dark, MATTE))
        self.add(tube([(0, -0.7, 0.58), (0, -1.34, 0.58)], 0.07, bend=0).paint(STEEL, METAL))
        self.coupling(0.8)
        self.stand(-1.25, 0.85, 1.6, wheels=(0.72, 0.5))

    def coupling(self, y, z=0.55):
        """The hook at the back that a wagon's bar reaches."""
        self.add(box(0.3, 0.16, 0.22, 0.06).at(0, y, z).paint(STEEL, METAL))

    # ---------------------------------------------------------------------------------------- bodies

    def boiler(self, front, back, z=1.5, radius=0.76, colour=None, bands=(), band=None, low=None):
        barrel = round_along([(0, -back), (radius, -back), (radius, -front), (0, -front)], 0.06, around=44)
        self.add(barrel.at(0, 0, z).paint(colour or self.body, low=low))
        for y in bands:
            self.add(hoop(radius + 0.012, 0.035, 0.07).at(0, y, z).paint(band or self.accent, METAL))

    def face(self, y, z, size=1.0, tilt=0.0, ring=None, **cheeks):
        """A round face in a fat ring whose front edge stands at y."""
        face = Face(self, y, z, self.skin, size, tilt)
        face.dome(**cheeks)
        edge = [(0.72, -0.18), (0.9, -0.18), (0.9, 0.06), (0.72, 0.06), (0.72, -0.18)]
        face.add(round_along(edge, 0.081, around=52).paint(ring or self.accent))
        return face

    def roof(self, y, z, wide, long, arch=0.36, colour=None, trim=None, thick=0.2):
        """A roof arched both ways, with a bright edge; z is its lower side."""

        def bend(px, py, pz):
            return px, py, pz + arch * (1 - (2.1 * px / wide) ** 2) * (1 - (2.1 * py / long) ** 2)

        top = box(wide, long, thick, thick * 0.45, fine=0.18).at(0, 0, thick / 2 + 0.02).warp(bend).paint(colour or self.dark)
        edge = box(wide + 0.04, long + 0.04, 0.09, 0.045, fine=0.18).warp(bend).paint(trim or self.accent, METAL)
        self.add((top + edge).at(0, y, z))

    def window(self, x, y, z, wide, high, frame=None, side="x", soft=0.08, lower=GLASS_LOW):
        """A pane with a fat frame on both flanks (side "x"), on the front ("y") or on the back ("back")."""
        facing = "x" if side == "x" else "y"
        line = rectangle(wide, high, soft)
        hole = rectangle(wide - 0.13, high - 0.13, soft * 0.7)
        border = plate(line, 0.1, 0.035, holes=[hole], facing=facing).paint(frame or self.accent)
        pane = plate(rectangle(wide - 0.08, high - 0.08, soft), 0.05, 0.01, facing=facing, fine=0.15).paint(GLASS_HIGH, low=lower)
        length = min(wide, high) * 0.3
        glint = [(-length * 0.55, -length), (-length * 0.2, -length), (length * 0.55, length), (length * 0.2, length)]
        glint = plate(rounded(glint, 0.015), 0.02, 0.008, facing=facing).paint("FFFFFF")
        out = (0.03, 0, 0) if side == "x" else (0, -0.03, 0)
        whole = border + (pane + glint.at(*out)).lit(0.4)
        if side == "x":
            whole = whole.at(x, y, z).both()
        else:
            whole = whole.turn(z=180 if side == "back" else 0).at(x, y, z)
        self.add(whole)

    def porthole(self, x, y, z, radius, frame=None, slant=0):
        """A round window with a fat frame on both flanks; slant: how far it looks backwards."""
        glass = ball(radius, radius, radius * 0.35).paint(GLASS_HIGH).turn(y=90)
        glass = glass._with(colours=np.where(glass.points[:, 2:] > 0, linear(GLASS_HIGH), linear(GLASS_LOW)))
        border = tube(circle_path(radius), radius * 0.26, closed=True, around=8, between=1).turn(y=90).paint(frame or self.accent)
        self.add((glass.lit(0.4) + border).turn(z=slant).at(x, y, z).both())

    def chimney(self, y, z, profile, colour=None, rim=None, lip=0.07, curved=True):
        """A round chimney with a fat rim. Its profile is a list of (radius, height), upwards from z."""
        top, mouth = profile[-1][1], profile[-1][0]
        outside = lathe(smooth(profile, False, 3), 0, around=36) if curved else lathe(profile, 0.06, around=36)
        self.add(outside.at(0, y, z).paint(colour or self.dark))
        soot = lathe([(mouth, top), (mouth * 0.75, top - 0.14), (0, top - 0.16)], 0.02, around=28)
        self.add(soot.at(0, y, z).paint("2A1830", MATTE))
        ring = tube(circle_path(mouth), lip, closed=True, between=2)
        self.add(ring.at(0, y, z + top).paint(rim or self.accent, METAL))
        self.anchor("CHIMNEY", (0, y, z + top + 0.05))

    def emblem(self, outline, x, y, z, colour=None, thick=0.07):
        """A raised sign on both flanks."""
        self.add(plate(outline, thick, 0.028, facing="x").at(x, y, z).paint(colour or self.accent, METAL).both())

    # -------------------------------------------------------------------------------------- anchors

    def stand(self, front, back, top, face=None, wheels=None):
        """The points that the game hangs cameras, wagons and flames on."""
        self.anchor("FRONT", (0, front, 0))
        self.anchor("BACK", (0, back, 0), turn=180)
        self.anchor("CENTER", (0, 0, top * 0.45))
        self.anchor("TOP", (0, 0, top))
        self.anchor("FRONT_GROUND", (0, front, 0))
        if face:
            self.anchor("FOLLOW_TARGET", (0, front - 0.3, face))
        side, y = wheels or (0.72, back - 0.6)
        self.anchor("WHEEL_FIRE.L", (side, y, 0.05))
        self.anchor("WHEEL_FIRE.R", (-side, y, 0.05))


class Pebble:
    """A ball with the radii x, y and z. With `full` = 2 it is an ellipsoid; higher values make it more like a box."""

    def __init__(self, x, y, z, full=2.5):
        self.radii, self.full = np.array((x, y, z)), full

    def _onto(self, points, lift=0.0):
        share = np.sum(np.abs(points / self.radii) ** self.full, 1) ** (-1 / self.full)
        return points * (share + lift)[:, None]

    def skin(self, fine=0.22):
        return ball(1).warp(lambda x, y, z: self._onto(np.stack((x, y, z), 1)).T)

    def dot(self, turn, lift, radius):
        """A flat drop on the skin: turn about z from the nose, lift above the middle, in degrees."""
        drop = lathe([(radius, 0), (radius * 0.8, 0.016), (0, 0.022)], 0.02, around=18, fine=9)
        drop = drop.turn(x=90).at(0, -np.max(self.radii), 0).turn(x=-lift, z=turn)
        centre = drop.points.mean(0)
        out = (drop.points - centre) @ (centre / np.linalg.norm(centre))
        return drop.warp(lambda *p: self._onto(np.stack(p, 1), 0.003 + out - out.min()).T)


def circle_path(radius):
    return [(x, y, 0) for x, y in circle(radius, around=24)]


def round_along(profile, bevel=0.05, around=32, **options):
    """A lathe round the y axis; the profile holds (radius, distance forwards)."""
    return lathe(profile, bevel, around, **options).turn(x=90)


def hoop(radius, thick, wide):
    """A band round a boiler."""
    half = wide / 2
    return round_along([(radius - thick, -half), (radius + thick, -half), (radius + thick, half), (radius - thick, half)], thick * 0.9, around=44)


def spoked_wheel(radius, rim, spokes, thick, hub):
    """Outer side towards +x."""
    inner, outer = (radius * 0.7, -thick / 2), (radius * 0.74, thick / 2)
    tyre = lathe([inner, (radius, -thick / 2), (radius, thick / 2), outer, (radius * 0.72, 0), inner], 0.06, around=28).paint(RUBBER, MATTE)
    tyre += lathe([(0, -thick * 0.3), (radius * 0.74, -thick * 0.3)], around=14, fine=9).paint(mix(rim, "2B2D3A", 0.75), MATTE)
    if not spokes:  # a plain domed cap
        cap = lathe([(radius * 0.76, thick * 0.1), (radius * 0.7, thick * 0.45), (radius * 0.32, thick * 0.6), (0, thick * 0.6)], 0.05, around=24, fine=9)
        return (tyre + cap.paint(rim) + ball(radius * 0.2).at(0, 0, thick * 0.6).paint(mix(hub, "FFFFFF", 0.5))).turn(y=90)
    disc = lathe([(radius * 0.76, thick * 0.16), (0, thick * 0.18)], around=20, fine=9)
    disc = disc.paint(mix(rim, "3A1428", 0.62), MATTE)
    middle = radius * 0.73
    parts = [tube(circle_path(middle), radius * 0.09, closed=True, around=6, between=1).at(0, 0, thick * 0.34)]
    for index in range(spokes):
        angle = 2 * math.pi * index / spokes
        end = (middle * math.cos(angle), middle * math.sin(angle), thick * 0.3)
        parts.append(tube([(0, 0, thick * 0.3), end], radius * 0.08, bend=0, around=6, ends=False))
    knob = lathe([(radius * 0.24, 0), (radius * 0.24, thick * 0.68), (0, thick * 0.72)], 0.06, around=14, fine=9)
    return (tyre + disc + join(parts).paint(rim) + knob.paint(hub, METAL)).turn(y=90)
