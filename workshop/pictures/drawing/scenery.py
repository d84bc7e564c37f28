"""Soft toy landscapes without outlines, so that buttons and trains stand out before them."""

from dataclasses import dataclass
from math import hypot
from random import Random

from .paper import WHITE, dark, light, mix
from .shapes import box, ellipse, point, polygon, sector, smooth

LEAVES = (("#8fe05c", "#2e9e4b"), ("#7be39a", "#1fa37a"), ("#ffd45a", "#f08a24"), ("#a6e85e", "#45a83a"))


@dataclass(frozen=True)
class Eye:
    """A camera that looks level along z; `rise` is the y of the horizon in the picture."""

    x: float = 0
    height: float = 100
    rise: float = 0
    focus: float = 700

    def see(self, x, z, height=0):
        z = max(z, 1)
        return self.focus * (x - self.x) / z, self.rise + self.focus * (self.height - height) / z


def track(
    p,
    eye,
    way,
    lanes=((-26, "#d08a54", "#9c5a32"), (26, "#8f6fd4", "#5d42a0")),
    bed=("#f3dfb8", "#d4b184"),
    half=62,
    night=0.0,
):
    """Rails along `way`, a list of (x, z, height) points, drawn from the far end to the near one.

    Each lane is given by its distance from the middle of the track and the colours of its sleepers.
    """

    def tone(colour):
        return mix(colour, "#4a58c8", night) if night else colour

    sides = _across(way)

    def strip(a, b, colour, lift=0.0):
        left = [eye.see(x + nx * a, z + nz * a, y + lift) for (x, z, y), (nx, nz) in zip(way, sides)]
        right = [eye.see(x + nx * b, z + nz * b, y + lift) for (x, z, y), (nx, nz) in zip(way, sides)]
        p.shape(polygon(left + right[::-1]), colour)

    strip(-half - 9, half + 9, tone("#8a7358"), -4)
    strip(-half, half, p.down(tone(bed[1]), tone(bed[0])))
    for side, colours in ((-1, ("#e8404a", WHITE)), (1, ("#ffc83a", WHITE))):
        for i in range(len(way) - 2, 0, -1):
            if i % 4 == 0:
                places = way[max(i - 4, 0) : i + 1]
                normals = sides[max(i - 4, 0) : i + 1]
                inner, outer = side * (half - 1), side * (half + 9)
                top = [eye.see(x + nx * inner, z + nz * inner, y + 5) for (x, z, y), (nx, nz) in zip(places, normals)]
                rim = [eye.see(x + nx * outer, z + nz * outer, y + 5) for (x, z, y), (nx, nz) in zip(places, normals)]
                foot = [eye.see(x + nx * outer, z + nz * outer, y - 4) for (x, z, y), (nx, nz) in zip(places, normals)]
                colour = tone(colours[(i // 4) % 2])
                p.shape(polygon(rim + foot[::-1]), dark(colour, 0.3))
                p.shape(polygon(top + rim[::-1]), colour)
    for middle, colour, shade in lanes:
        for i in range(len(way) - 2, 0, -1):
            (x, z, y), (nx, nz) = way[i], sides[i]
            ax, az = way[i + 1][0] - x, way[i + 1][1] - z
            length = hypot(ax, az) or 1
            ax, az = ax / length * 4.2, az / length * 4.2
            a, b = middle - 20, middle + 20

            def corner(along, across, lift):
                return eye.see(x + nx * across + ax * along, z + nz * across + az * along, y + lift)

            p.shape(polygon([corner(-1, a, 3), corner(-1, b, 3), corner(-1, b, 0), corner(-1, a, 0)]), tone(shade))
            p.shape(polygon([corner(1, a, 3), corner(1, b, 3), corner(-1, b, 3), corner(-1, a, 3)]), tone(colour))
        for rail in (-12, 12):
            strip(middle + rail - 1.9, middle + rail + 1.9, tone("#5f7296"), 4)
            strip(middle + rail - 1.5, middle + rail + 1.2, tone("#b9cbe6"), 8)
            strip(middle + rail - 0.9, middle + rail - 0.1, tone("#eef6ff"), 8.2)


def _across(way):
    """Unit vectors to the right of the way, on the ground."""
    sides = []
    for i in range(len(way)):
        a, b = way[max(i - 1, 0)], way[min(i + 1, len(way) - 1)]
        x, z = b[0] - a[0], b[1] - a[1]
        length = hypot(x, z) or 1
        sides.append((z / length, -x / length))
    return sides


def along(places, step=9.0):
    """Evenly spaced places on a soft curve through the given ones."""
    dense = []
    count = len(places)
    for i in range(count - 1):
        a, b, c, d = places[max(i - 1, 0)], places[i], places[i + 1], places[min(i + 2, count - 1)]
        for k in range(60):
            t = k / 60
            dense.append(tuple(_catmull(a[n], b[n], c[n], d[n], t) for n in range(3)))
    dense.append(tuple(places[-1]))
    even, walked = [dense[0]], 0.0
    for a, b in zip(dense, dense[1:]):
        walked += hypot(b[0] - a[0], b[1] - a[1], b[2] - a[2])
        if walked >= step:
            even.append(b)
            walked = 0
    return even


def _catmull(a, b, c, d, t):
    return 0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3)


# Growing things


def tree(p, x, y, size, colours=LEAVES[0], trunk="#a8683c"):
    """A few fused balls on a trunk; `y` is the ground."""
    with p.group(x, y, size / 100):
        shadow(p, 8, 0, 44, 9)
        p.shape("M-7 2L-5 -40H5L7 2Z", p.across(light(trunk, 0.25), trunk, dark(trunk, 0.35)))
        for bx, by, r in ((-21, -50, 24), (22, -48, 25), (0, -72, 31)):
            p.shape(
                ellipse(bx, by, r), p.ball(colours[0], mix(*colours, 0.45), colours[1], x=0.36, y=0.24, radius=0.82)
            )


def pine(p, x, y, size, colours=("#6fd08a", "#1e7f5c"), snow=False):
    with p.group(x, y, size / 100):
        shadow(p, 8, 0, 38, 8)
        p.shape(box(0, -8, 12, 22), "#8a5a3c")
        for low, wide, high in ((-12, 38, 46), (-40, 31, 42), (-66, 23, 40)):
            d = f"M0 {low - high}Q{wide * 0.35:.0f} {low - high * 0.45:.0f} {wide} {low}Q0 {low + 13} {-wide} {low}Q{-wide * 0.35:.0f} {low - high * 0.45:.0f} 0 {low - high}Z"
            p.shape(d, p.across(colours[0], mix(*colours, 0.5), colours[1]))
            if snow:
                top = f"M0 {low - high}Q{wide * 0.3:.0f} {low - high * 0.5:.0f} {wide * 0.7:.0f} {low - high * 0.28:.0f}Q{wide * 0.35:.0f} {low - high * 0.12:.0f} 0 {low - high * 0.3:.0f}T{-wide * 0.7:.0f} {low - high * 0.28:.0f}Q{-wide * 0.3:.0f} {low - high * 0.5:.0f} 0 {low - high}Z"
                p.shape(top, p.across(WHITE, "#cfdcfa"))


def flower(p, x, y, size, colour):
    with p.group(x, y, size / 10):
        p.line("M0 0V-11", "#3f9a3c", 2)
        for bx, by in ((-4, -14), (4, -14), (0, -17.5), (-2.5, -10), (2.5, -10)):
            p.shape(ellipse(bx, by, 3.4), colour)
        p.shape(ellipse(0, -13, 2.4), "#ffd23a" if colour != "#ffd23a" else "#f08a24")


def meadow(p, seed, count, left, right, top, bottom, colours=("#ff6f8e", WHITE, "#b58cff", "#ffd23a")):
    """Flowers in drifts, larger and denser towards the viewer."""
    dice = Random(seed)
    drifts = [
        (dice.uniform(left, right), dice.uniform(top, bottom), dice.choice(colours)) for _ in range(max(count // 9, 1))
    ]
    places = []
    for i in range(count):
        x, y, colour = drifts[i % len(drifts)]
        x, y = x + dice.gauss(0, 46), y + dice.gauss(0, 12)
        if left <= x <= right and top <= y <= bottom:
            places.append((y, x, colour if dice.random() < 0.8 else dice.choice(colours)))
    for y, x, colour in sorted(places):
        flower(p, x, y, 5 + 8 * (y - top) / (bottom - top), colour)


def tufts(p, seed, count, left, right, top, bottom, colour="#3f9a3c"):
    dice = Random(seed)
    for _ in range(count):
        x, y = dice.uniform(left, right), dice.uniform(top, bottom)
        s = 0.5 + (y - top) / (bottom - top)
        p.line(
            f"M{x - 5 * s:.1f} {y - 6 * s:.1f}L{x:.1f} {y:.1f}L{x:.1f} {y - 9 * s:.1f}M{x:.1f} {y:.1f}L{x + 5 * s:.1f} {y - 6 * s:.1f}",
            colour,
            1.8 * s,
            0.7,
        )


# Ground and air


def shadow(p, x, y, wide, high, colour="#14304a", opacity=0.26):
    p.shape(ellipse(x, y, wide, high), p.glow(colour, opacity, 0.55))


def cloud(p, x, y, size, colours=(WHITE, "#dcecfc"), opacity=1):
    with p.group(x, y, size / 100, opacity=opacity):
        p.shape(box(0, 12, 188, 34, 17), colours[1])
        for bx, by, r in ((-58, 2, 27), (-18, -14, 39), (34, -8, 33), (68, 6, 22)):
            p.shape(ellipse(bx, by, r), p.down(colours[0], colours[0], colours[1]))


def hill(p, places, colours, bottom=390):
    """A soft ridge through the places, filled down to the bottom."""
    ridge = smooth(places, closed=False)
    p.shape(f"{ridge}L{point((places[-1][0], bottom))}L{point((places[0][0], bottom))}Z", p.down(*colours))


def rays(p, x, y, reach, count, opacity, colour=WHITE, turn=0):
    step = 360 / count
    for i in range(count):
        p.shape(sector(1, reach, turn + i * step, turn + i * step + step / 2, x, y), colour, opacity=opacity)


def house(p, x, y, size, roof="#e8484a", wall="#fff0c8", door="#a8603a"):
    """Cream walls, a bright roof and white window frames, seen a little from the right."""
    with p.group(x, y, size / 100):
        shadow(p, 16, 2, 92, 13)
        p.shape("M30 -46L82 -70V-20L30 4Z", p.across(dark(wall, 0.12), dark(wall, 0.24)))
        p.shape("M-58 4V-46L-14 -92L30 -46V4Z", p.down(light(wall, 0.4), wall))
        p.shape("M50 -140H68V-100H50Z", p.across("#fffaf0", "#e8d8d0"))
        p.shape("M46 -145H72V-134H46Z", dark(roof, 0.1))
        p.shape("M-14 -105L40 -130L98 -74L44 -46Z", p.down(light(roof, 0.22), dark(roof, 0.25)))
        p.shape("M-14 -106L44 -46L36 -38L-14 -88L-64 -38L-72 -46Z", p.down(light(roof, 0.4), roof))
        for wx in (-42, 10):
            p.shape(box(wx + 2, -26, 22, 24, 3), WHITE)
            p.shape(box(wx + 2, -26, 16, 18, 2), p.down("#8fd0f8", "#c8ecff"))
            p.line(f"M{wx + 2} -35V-17M{wx - 6} -26H{wx + 10}", WHITE, 2.5)
        p.shape("M46 -42L66 -51V-29L46 -20Z", WHITE)
        p.shape("M49 -40L63 -46.5V-31L49 -24.5Z", p.down("#8fd0f8", "#c8ecff"))
        p.shape(ellipse(-14, -62, 8), WHITE)
        p.shape(ellipse(-14, -62, 5.5), "#8fd0f8")
        p.shape("M-24 4V-18A10 10 0 0 1 -4 -18V4Z", p.down(light(door, 0.2), door))
        p.shape(ellipse(-8, -8, 1.8), "#ffd23a")
