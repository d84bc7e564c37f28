"""Clay: balls and limbs that melt into one soft skin, for crowns of trees, clouds and animals.

    crown = Clay(melt=0.3)
    crown.ball((0, 0, 2.4), 0.9, "8FE05C").ball((0.7, 0, 2), 0.7, "8FE05C")
    oak.add(crown.shape(500))

Each lump flows into those before it by `melt`; a lump with melt=0 stands out with a sharp seam.
Paint is one colour, or a pair: the light colour of the piece's top and the dark one of its foot.
"""

import math

import bpy
import numpy as np

from kit import MATTE, Shape, linear, steps


class Clay:
    def __init__(self, melt=0.15):
        self.melt = melt
        self.lumps = []
        self.bottom = None

    def ball(self, centre, radius, paint=None, melt=None, turn=(0, 0, 0)):
        """A ball, or an egg when three radii are given, turned about x, then y, then z."""
        radii = np.array([radius] * 3 if np.isscalar(radius) else radius, float)
        centre = np.array(centre, float)
        axes = _turned(turn)

        def distance(p):
            local = (p - centre) @ axes
            near = np.linalg.norm(local / radii, axis=1)
            steep = np.linalg.norm(local / radii**2, axis=1)
            return np.where(near < 1e-6, -radii.min(), near * (near - 1) / np.maximum(steep, 1e-9))

        reach = np.abs(axes) @ radii
        return self._press(distance, centre - reach, centre + reach, paint, melt)

    def limb(self, points, radius, paint=None, melt=None):
        """A soft rope through the points; one radius, or one for each point."""
        points = [np.array(p, float) for p in points]
        radii = [radius] * len(points) if np.isscalar(radius) else list(radius)

        def distance(p):
            best = np.full(len(p), np.inf)
            for a, b, thick, thin in zip(points, points[1:], radii, radii[1:]):
                along = b - a
                share = np.clip((p - a) @ along / (along @ along), 0, 1)
                gap = np.linalg.norm(p - a - share[:, None] * along, axis=1) - thick - (thin - thick) * share
                best = np.minimum(best, gap)
            return best

        low = np.min([p - r for p, r in zip(points, radii)], axis=0)
        high = np.max([p + r for p, r in zip(points, radii)], axis=0)
        return self._press(distance, low, high, paint, melt)

    def dent(self, centre, radius, paint=None, melt=None, turn=(0, 0, 0)):
        """Presses a ball or egg into what is there so far; its paint, if any, lines the hollow."""
        self.ball(centre, radius, paint, melt, turn)
        self.lumps[-1]["dent"] = True
        return self

    def flat(self, height=0.0):
        """Cuts off what is below that height: the piece stands on the ground."""
        self.bottom = height
        return self

    def shape(self, triangles, surface=MATTE, seam=0.02):
        """Returns the skin in about this many triangles at detail 0.5. `seam`: how far colours run into each other."""
        triangles = steps(2 * triangles, 60)
        solid = [lump for lump in self.lumps if not lump["dent"]]
        room = self.melt / 4 + 0.02
        low = np.min([lump["low"] for lump in solid], axis=0) - room
        high = np.max([lump["high"] for lump in solid], axis=0) + room
        if self.bottom is not None:
            low[2] = self.bottom - room
        x, y, z = high - low
        cell = math.sqrt(2 * (x * y + y * z + z * x) / max(triangles * 3, 8000))
        points, quads = _net(self._distance, low, high, cell)
        points, faces = _thinned(self._settled(points), quads, triangles)
        points = self._settled(points)
        return Shape(points, faces, self._slope(points), self._colours(points, seam), np.full(len(faces), surface))

    def front(self, x, z):
        """Returns the y at which the skin is seen from -y, for laying faces onto it."""
        x, z = np.broadcast_arrays(np.asarray(x, float), np.asarray(z, float))
        start = min(lump["low"][1] for lump in self.lumps) - 0.1
        p = np.stack((x.ravel(), np.full(x.size, start), z.ravel()), 1)
        nearest, place = np.full(len(p), np.inf), p[:, 1].copy()
        for _ in range(50):
            gap = self._distance(p)
            closer = gap < nearest
            nearest, place = np.where(closer, gap, nearest), np.where(closer, p[:, 1], place)
            p[:, 1] += np.maximum(gap, 0) * 0.8
        return place.reshape(x.shape)

    def _press(self, distance, low, high, paint, melt):
        melt = self.melt if melt is None else melt
        self.lumps.append(dict(distance=distance, low=low, high=high, paint=paint, melt=melt, dent=False))
        return self

    def _distance(self, p):
        total = self.lumps[0]["distance"](p)
        for lump in self.lumps[1:]:
            near = lump["distance"](p)
            total = -_melted(-total, near, lump["melt"]) if lump["dent"] else _melted(total, near, lump["melt"])
        if self.bottom is not None:
            total = -_melted(-total, p[:, 2] - self.bottom, 0.05)
        return total

    def _slope(self, p):
        step = 1e-3
        slope = np.stack([self._distance(p + step * axis) - self._distance(p - step * axis) for axis in np.eye(3)], 1)
        return slope / np.maximum(np.linalg.norm(slope, axis=1, keepdims=True), 1e-9)

    def _settled(self, p):
        """Moves points that are near the skin onto it."""
        for _ in range(3):
            p = p - np.clip(self._distance(p), -0.1, 0.1)[:, None] * self._slope(p)
        return p

    def _colours(self, p, seam):
        """The nearest lump gives the colour; `seam` is how far colours run into each other."""
        lumps = [lump for lump in self.lumps if lump["paint"] is not None]
        gaps = np.stack([np.abs(l["distance"](p)) if l["dent"] else l["distance"](p) for l in lumps], axis=1)
        weights = np.exp(-(gaps - gaps.min(axis=1, keepdims=True)) / seam)
        weights /= weights.sum(axis=1, keepdims=True)
        height = p[:, 2:]
        share = np.clip((height - height.min()) / max(np.ptp(height), 1e-6), 0, 1)
        colours = np.zeros_like(p)
        for weight, lump in zip(weights.T, lumps):
            light, dark = lump["paint"] if isinstance(lump["paint"], tuple) else (lump["paint"],) * 2
            colours += weight[:, None] * (share * linear(light) + (1 - share) * linear(dark))
        return colours


def _melted(a, b, soft):
    """The smaller of both, rounded where they are about equal."""
    if soft <= 0:
        return np.minimum(a, b)
    near = np.clip(soft - np.abs(a - b), 0, None) / soft
    return np.minimum(a, b) - near * near * soft / 4


def _turned(turn):
    result = np.eye(3)
    for axis, angle in enumerate(turn):
        c, s = math.cos(math.radians(angle)), math.sin(math.radians(angle))
        step = np.eye(3)
        a, b = (axis + 1) % 3, (axis + 2) % 3
        step[a, a], step[a, b], step[b, a], step[b, b] = c, -s, s, c
        result = step @ result
    return result


def _net(distance, low, high, cell):
    """Surface nets: a point in each grid cell that the skin passes, a quad round each grid edge that it cuts."""
    counts = np.ceil((high - low) / cell).astype(int) + 2
    start = (low + high) / 2 - cell * counts / 2
    lines = [start[axis] + cell * np.arange(counts[axis] + 1) for axis in range(3)]
    grid = np.stack(np.meshgrid(*lines, indexing="ij"), axis=-1).reshape(-1, 3)
    values = np.concatenate([distance(part) for part in np.array_split(grid, len(grid) // 200000 + 1)])
    values = values.reshape(counts + 1)

    def shifted(offset):
        return values[tuple(slice(o, o + n) for o, n in zip(offset, counts))]

    corner = np.stack(np.meshgrid(*map(np.arange, counts), indexing="ij"), axis=-1).astype(float)
    total, hits = np.zeros((*counts, 3)), np.zeros(counts, int)
    unit = np.eye(3, dtype=int)
    for axis in range(3):
        u, v = unit[axis - 2], unit[axis - 1]
        for offset in (0 * u, u, v, u + v):
            a, b = shifted(offset), shifted(offset + unit[axis])
            cut = (a < 0) != (b < 0)
            share = np.where(cut, a / np.where(cut, a - b, 1), 0)
            total += np.where(cut[..., None], corner + offset + share[..., None] * unit[axis], 0)
            hits += cut
    used = hits > 0
    number = np.full(counts, -1)
    number[used] = np.arange(used.sum())
    points = start + cell * total[used] / hits[used][:, None]

    quads = []
    for axis in range(3):
        u, v = unit[axis - 2], unit[axis - 1]
        a, b = shifted(0 * u) < 0, shifted(unit[axis]) < 0
        for leaving in (True, False):
            at = np.argwhere((a != b) & (a == leaving))
            quad = np.stack([number[tuple((at - step).T)] for step in (u + v, v, 0 * u, u)], axis=1)
            quads.append(quad if leaving else quad[:, ::-1])
    return points, np.concatenate(quads)


def _thinned(points, quads, triangles):
    """Reduces the mesh to this many triangles, with fewer where it is flat and more where it bends."""
    mesh = bpy.data.meshes.new("clay")
    mesh.from_pydata(points.tolist(), [], quads.tolist())
    thing = bpy.data.objects.new("clay", mesh)
    bpy.context.scene.collection.objects.link(thing)
    modifier = thing.modifiers.new("thin", "DECIMATE")
    modifier.ratio = min(1, triangles / (2 * len(quads)))
    made = thing.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    made.calc_loop_triangles()
    points = np.array([tuple(vertex.co) for vertex in made.vertices])
    faces = np.array([tuple(face.vertices) for face in made.loop_triangles])
    bpy.data.objects.remove(thing)
    return points, faces
