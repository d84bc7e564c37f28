"""Renzu, fast train: low, with a long sloping front that is his nose. His round glasses slip at each jump."""

from mathutils import Vector
from mathutils.bvhtree import BVHTree

from face import HIGH, Face, smile
from vehicle import *

# The cross-sections at which his outline changes: y, half width, top, bottom.
OUTLINE = [
    (2.3, 0.6, 1.9, 0.8), (2.24, 0.86, 2.1, 0.6), (2.1, 0.94, 2.19, 0.56), (1.4, 0.95, 2.2, 0.55), (0.5, 0.95, 2.2, 0.55),
    (-0.3, 0.95, 2.17, 0.55), (-0.75, 0.93, 2.02, 0.55), (-1.15, 0.85, 1.74, 0.55), (-1.55, 0.71, 1.4, 0.55),
    (-1.85, 0.58, 1.17, 0.55), (-2.05, 0.44, 1.04, 0.57), (-2.15, 0.26, 0.96, 0.64), (-2.19, 0.02, 0.82, 0.8),
]  # fmt: skip

# The angle across him at which the dark skirt ends: a row of the skin runs there, so that the paint's edge is straight.
WAIST = math.radians(-18)


def build():
    renzu = Vehicle("CDB8FA", "3B3A8C", "5FE3B8", "FFE6D8")
    renzu.wheels([1.72, 1.06, -0.42, -1.08], 0.3, spokes=0)
    renzu.add(box(1.96, 4.0, 0.2, 0.09).at(0, 0.32, 0.56).paint(renzu.dark))
    renzu.add(box(0.94, 3.6, 0.26, 0.08).at(0, 0.3, 0.42).paint(renzu.dark, MATTE))

    skin = body(renzu)
    for y in (1.82, 1.28, 0.74, 0.2):
        renzu.window(0.94, y, 1.56, 0.42, 0.48, frame=renzu.dark)
    renzu.add(tube(section(-0.34, 1.01), 0.05, closed=True, around=8, between=1).paint(renzu.accent))
    renzu.add(box(0.07, 2.5, 0.1, 0.03).at(0.945, 0.92, section(1.0, turn=np.array([WAIST]))[0, 2]).paint(renzu.accent).both())

    face = Face(renzu, 0, 1.3, renzu.skin, depth=seen_from_front(skin, 1.3))
    face.look("5A3BD0", size=0.33, height=0.32, open=66, sink=0.03)
    face.brows([(0.12, 0.72), (0.32, 0.77), (0.52, 0.68)], 0.05, renzu.dark, float_by=1.5)
    face.mouths(smile, scale=0.62, z=-0.46, wide=0.36, curl=0.17)
    renzu.add(ball(0.17).at(0, -2.17, 1.02).paint(renzu.accent))
    glasses(renzu, face)
    renzu.stand(-2.2, 2.3, 2.2, face=1.5, wheels=(0.72, 1.72))
    return renzu


def sizes(y):
    """Half width, middle height and half height at one y, or at several."""
    y, (far, wide, top, low) = np.asarray(y), smooth(OUTLINE, False, 6)[::-1].T
    top, low = np.interp(y, far, top), np.interp(y, far, low)
    return np.interp(y, far, wide), (top + low) / 2, (top - low) / 2


def section(y, swell=1.0, turn=None):
    """His cross-section at one y: a round top over steep walls."""
    wide, middle, high = sizes(y)
    turn = np.linspace(-math.pi / 2, 1.5 * math.pi, steps(40, 20), endpoint=False) if turn is None else turn
    x, z = np.cos(turn), np.sin(turn)
    full = np.where(z > 0, 2.9, 5)
    size = swell * (np.abs(x) ** full + np.abs(z) ** full) ** (-1 / full)
    return np.column_stack((wide * size * x, np.full(len(turn), y), middle + high * size * z))


def body(renzu):
    stations = [station[0] for station in smooth(OUTLINE, False, 3)]
    skin = loft([section(y) for y in stations])

    def skirt(centre):
        wide, middle, high = sizes(centre[:, 1])
        return (centre[:, 1] > -0.34) & (np.arctan2((centre[:, 2] - middle) / high, np.abs(centre[:, 0]) / wide) < WAIST)

    face = lambda centre: centre[:, 1] < -0.34
    skin = skin.paint(renzu.body).paint_where(skirt, renzu.dark).paint_where(face, renzu.skin, MATTE)
    away = np.hypot(np.abs(skin.points[:, 0]) - 0.68, 0.8 * (skin.points[:, 2] - 1.02)) / 0.22
    cheek = np.where(skin.points[:, 1] < -0.9, 0.8 * np.clip(1 - away**2, 0, 1), 0)[:, None]
    skin = skin._with(colours=(1 - cheek) * skin.colours + cheek * linear("FF7E7A"))
    renzu.add(skin.lit(0.7))
    return skin


def seen_from_front(skin, middle):
    """Returns a function that tells how far forward the skin stands at (x, z)."""
    tree = BVHTree.FromPolygons(skin.points.tolist(), skin.triangles.tolist())

    def depth(x, z):
        hit = tree.ray_cast(Vector((x, -9, max(z + middle, 0.6))), Vector((0, 1, 0)))[0]
        return -hit.y if hit else 0.4

    return np.vectorize(depth, otypes=[float])


def glasses(renzu, face):
    _, _, size, y = face.eyes[0]
    renzu.show("Show.Glasses", (0, y - 0.1, 1.62), "hop", on="jump", amount=-0.12, every=0.5)
    for side in (1, -1):
        rim = tube(circle_path(0.355), 0.055, closed=True, between=2).turn(x=90).at(side * 0.345, y - 0.15, 1.62)
        arm = tube([(side * 0.69, y - 0.13, 1.66), (side * 0.86, y + 0.2, 1.7), (side * 0.955, -0.2, 1.74)], 0.045)
        renzu.add((rim + arm).paint(renzu.accent), "Show.Glasses")
