"""The modelling kit: every train, wagon, tree and house is made of these few shapes.

A script is run by Blender 3.4 without a window:  blender -b -P oak.py -- arguments

    import os, sys
    sys.path.append(os.path.dirname(__file__))
    from kit import *

    oak = Model()
    oak.add(lathe([(0, 0), (0.2, 0), (0.12, 1), (0, 1)]).paint("7A4A22", MATTE))
    oak.add(ball(0.7).at(0, 0, 1.4).paint("8FE05C", MATTE, low="2E9E4B"))
    oak.look("/tmp/oak.png")                  # a quick picture: three-quarter, front, side
    oak.save("assets/Models/Scenery/Oak.glb") # bakes the shade, writes the file

Axes: x right, y back, z up; noses look towards -y. Angles are in degrees.

Shapes (each returns a Shape around the origin; every edge is bevelled)
    lathe(profile)                 (radius, height) pairs turned round z, from bottom to top
    box(x, y, z)                   rounded box of that size
    ball(radius) or ball(x, y, z)  sphere or ellipsoid, by radii
    plate(outline, thick)          outline extruded; holes=[...] cuts windows out;
                                   facing="z": outline is (x, y), "y": (x, z), "x": (y, z)
    tube(points, radius)           along points, one radius or one for each point
    loft(rings)                    a skin over rings with equally many points, closed at both ends
    cut(shape, tool)               shape without what lies inside tool
Outlines to feed them: rounded(points, radius), smooth(points), circle(radius), star(...).

A Shape never changes; these return a new one
    .at(x, y, z)  .turn(x, y, z)  .scale(x, y, z)  .mirror()  .warp(function)  shape + shape
    .paint(colour, surface, low=)  surface GLOSS, METAL or MATTE; low: the colour at its foot
    .lit(shade)                    takes only that share of the baked shade: for faces, which must shine
    .paint_where(test, colour)     repaints the triangles whose centres (an n x 3 array) pass

Model(reach=, ground=, strength=)  how far shapes shade each other; the light at its foot; how dark shade gets
    .add(shape, node)              into the node "Body" by default
    .moving(node, pivot, alone=, under=, glass=)
                                   a part that moves about its pivot; alone: it spins, so its
                                   neighbours must bake no shade onto it; under: its parent node,
                                   which must exist already; glass: neither takes nor gives shade
    .show(node, pivot, move, ...)  the same, with the move it makes in play (README.md)
    .anchor(name, at, turn=)       a point for the game to hang things on
    .save(path)                    bakes the shade, writes the file
Inside `with detail(0.5):` shapes are made of fewer triangles, for models that are seen from afar.
"""

import contextlib
import json
import math
import os
import struct

import bpy
import numpy as np
from mathutils import Vector, geometry
from mathutils.bvhtree import BVHTree

GLOSS, METAL, MATTE = "gloss", "metal", "matte"
SURFACES = {GLOSS: (0.25, 0.0), METAL: (0.25, 0.6), MATTE: (0.5, 0.0)}  # roughness, metalness

_detail = 1.0


@contextlib.contextmanager
def detail(share):
    """Makes the shapes inside the `with` block from fewer segments."""
    global _detail
    before, _detail = _detail, _detail * share
    try:
        yield
    finally:
        _detail = before


def steps(count, least=3):
    return max(least, round(count * _detail))


# ---------------------------------------------------------------------------------------- shapes


class Shape:
    def __init__(self, points, triangles, normals=None, colours=None, surfaces=None, shade=None):
        self.points = np.asarray(points, float)
        self.triangles = np.asarray(triangles, int).reshape(-1, 3)
        self.normals = _normals(self.points, self.triangles) if normals is None else normals
        self.colours = np.ones((len(self.points), 3)) if colours is None else colours
        self.surfaces = np.full(len(self.triangles), GLOSS) if surfaces is None else surfaces
        self.shade = np.ones(len(self.points)) if shade is None else shade

    def at(self, x=0, y=0, z=0):
        return self._with(points=self.points + (x, y, z))

    def turn(self, x=0, y=0, z=0):
        """Turns about x first, then y, then z."""
        turned = np.eye(3)
        for axis, angle in enumerate((x, y, z)):
            c, s = math.cos(math.radians(angle)), math.sin(math.radians(angle))
            step = np.eye(3)
            a, b = (axis + 1) % 3, (axis + 2) % 3
            step[a, a], step[a, b], step[b, a], step[b, b] = c, -s, s, c
            turned = step @ turned
        return self._with(points=self.points @ turned.T, normals=self.normals @ turned.T)

    def scale(self, x, y=None, z=None):
        size = np.array((x, x if y is None else y, x if z is None else z), float)
        normals = self.normals / size
        normals /= np.linalg.norm(normals, axis=1, keepdims=True)
        return self._with(points=self.points * size, normals=normals)

    def mirror(self):
        """Returns the shape mirrored at x = 0."""
        flip = (-1, 1, 1)
        return self._with(
            points=self.points * flip, normals=self.normals * flip, triangles=self.triangles[:, ::-1]
        )

    def both(self):
        return self + self.mirror()

    def warp(self, function):
        """Moves every point: the function takes and returns the columns x, y, z."""
        points = np.stack(np.broadcast_arrays(*function(*self.points.T)), 1)
        return self._with(points=points, normals=_normals(points, self.triangles))

    def paint(self, colour, surface=GLOSS, low=None):
        colours = np.tile(linear(colour), (len(self.points), 1))
        if low is not None:
            height = self.points[:, 2:]
            share = (height - height.min()) / max(np.ptp(height), 1e-6)
            colours = share * colours + (1 - share) * linear(low)
        return self._with(colours=colours, surfaces=np.full(len(self.triangles), surface))

    def paint_where(self, test, colour, surface=None):
        chosen = test(self.points[self.triangles].mean(1))
        kept, taken = self.triangles[~chosen], self.triangles[chosen]
        used, corners = np.unique(taken, return_inverse=True)
        colours = np.vstack((self.colours, np.tile(linear(colour), (len(used), 1))))
        surfaces = self.surfaces[chosen] if surface is None else np.full(len(taken), surface)
        return Shape(
            np.vstack((self.points, self.points[used])),
            np.vstack((kept, corners.reshape(-1, 3) + len(self.points))),
            np.vstack((self.normals, self.normals[used])),
            colours,
            np.concatenate((self.surfaces[~chosen], surfaces)),
            np.concatenate((self.shade, self.shade[used])),
        )

    def lit(self, shade):
        return self._with(shade=np.full(len(self.points), float(shade)))

    def __add__(self, other):
        return join([self, other])

    def _with(self, **changes):
        parts = dict(
            points=self.points,
            triangles=self.triangles,
            normals=self.normals,
            colours=self.colours,
            surfaces=self.surfaces,
            shade=self.shade,
        )
        return Shape(**{**parts, **changes})


def join(shapes):
    shapes = list(shapes)
    starts = np.cumsum([0] + [len(shape.points) for shape in shapes])
    return Shape(
        np.vstack([shape.points for shape in shapes]),
        np.vstack([shape.triangles + start for shape, start in zip(shapes, starts)]),
        np.vstack([shape.normals for shape in shapes]),
        np.vstack([shape.colours for shape in shapes]),
        np.concatenate([shape.surfaces for shape in shapes]),
        np.concatenate([shape.shade for shape in shapes]),
    )


def lathe(profile, bevel=0.04, around=32, fine=0.3):
    """Turns (radius, height) pairs round z. A third number in a pair is that corner's own bevel."""
    line = _spaced(rounded(profile, bevel, closed=False), fine / _detail)
    turn = np.linspace(0, 2 * math.pi, steps(around, 6), endpoint=False)
    grid = [
        np.stack((radius * np.cos(turn), radius * np.sin(turn), np.full(len(turn), height)), 1)
        for radius, height in line
    ]
    return _grid(np.array(grid), closed=True)


def box(x, y, z, bevel=0.06, fine=0.3):
    half = np.array((x, y, z), float) / 2
    bevel = min(bevel, *half)
    rounds = np.clip(round(7 * math.sqrt(bevel) * _detail), 1, 6)
    lines = []
    for size in half:
        flat = size - bevel
        middle = np.linspace(-flat, flat, 1 + max(1, round(2 * flat / fine * _detail))) if flat > 1e-6 else np.zeros(1)
        corner = bevel * np.tan(np.linspace(0, math.pi / 4, rounds + 1))[1:]
        lines.append(np.concatenate((-flat - corner[::-1], middle, flat + corner)))
    sides = []
    for axis in range(3):
        a, b = (axis + 1) % 3, (axis + 2) % 3
        for side in (1, -1):
            u, v = np.meshgrid(lines[a][::-side], lines[b], indexing="ij")
            grid = np.empty(u.shape + (3,))
            grid[..., a], grid[..., b], grid[..., axis] = u, v, side * half[axis]
            sides.append(_grid(grid, closed=False))
    skin = _weld(join(sides))
    core = np.clip(skin.points, bevel - half, half - bevel)
    out = skin.points - core
    out /= np.linalg.norm(out, axis=1, keepdims=True)
    return skin._with(points=core + bevel * out, normals=out)


def ball(x, y=None, z=None):
    y, z = x if y is None else y, x if z is None else z
    size = max(x, y, z)
    return box(2 * size, 2 * size, 2 * size, size).scale(x / size, y / size, z / size)


def plate(outline, thick, bevel=0.04, holes=(), facing="z", fine=0.3):
    """Extrudes a closed outline, half its thickness to each side."""
    bevel = min(bevel, thick / 2)
    rounds = steps(1 if bevel < 0.02 else 2, 1)
    arc = np.linspace(0, math.pi / 2, rounds + 1)
    half = thick / 2 - bevel
    between = np.linspace(-half, half, 1 + max(1, round(2 * half / fine * _detail)))[1:-1]
    rise = np.concatenate((-half - bevel * np.sin(arc[::-1]), between, half + bevel * np.sin(arc)))
    inset = bevel * (1 - np.cos(np.concatenate((arc[::-1], 0 * between, arc))))
    edges, parts = [], []
    for number, line in enumerate([outline, *holes]):
        line = _spaced(np.asarray(line, float)[:, :2], fine / _detail, closed=True)
        if (_area(line) > 0) == (number > 0):
            line = line[::-1]
        grid = [np.column_stack((_shrunk(line, i), np.full(len(line), t))) for i, t in zip(inset, rise)]
        parts.append(_grid(np.array(grid), closed=True))
        rim = grid[-1][:, :2]
        edges.append(rim[np.linalg.norm(rim - np.roll(rim, 1, 0), axis=1) > 1e-5])
    points, triangles = _fill(edges, fine / _detail)
    for side in (1, -1):
        cap = np.column_stack((points, np.full(len(points), side * thick / 2)))
        parts.append(Shape(cap, triangles[:, ::side]))
    skin = _weld(join(parts))
    x, y, z = skin.points.T
    turned = {"z": (x, y, z), "y": (x, -z, y), "x": (z, x, y)}[facing]
    return Shape(np.stack(turned, 1), skin.triangles)


def tube(points, radius, closed=False, bend=None, around=10, ends=True, between=4):
    """A rod along the points: a smooth curve through them, or straight with corners rounded by
    `bend`. Without `ends` both ends stay open, for tubes whose ends are hidden."""
    points = np.asarray(points, float)
    radii = np.broadcast_to(np.asarray(radius, float), len(points))
    if bend is None:
        line = smooth(np.column_stack((points, radii)), closed, between)
    else:
        line = rounded(np.column_stack((points, radii)), bend, closed)
    path, radii = line[:, :3], line[:, 3]
    ahead = np.roll(path, -1, 0) - np.roll(path, 1, 0)
    if not closed:
        ahead[0], ahead[-1] = path[1] - path[0], path[-1] - path[-2]
    ahead /= np.linalg.norm(ahead, axis=1, keepdims=True)
    if not closed and ends:
        arc = np.linspace(math.pi / 2, 0, steps(3, 2) + 1)[:-1]
        start = [(path[0] - ahead[0] * radii[0] * math.sin(a), radii[0] * math.cos(a), ahead[0]) for a in arc]
        end = [(path[-1] + ahead[-1] * radii[-1] * math.sin(a), radii[-1] * math.cos(a), ahead[-1]) for a in arc[::-1]]
    else:
        start = end = []
    rings = start + list(zip(path, radii, ahead)) + end
    turn = np.linspace(0, 2 * math.pi, steps(around, 5), endpoint=False)[:, None]
    grid, side = [], None
    for centre, size, along in rings:
        if side is None:
            side = np.cross(along, (0, 0, 1) if abs(along[2]) < 0.9 else (1, 0, 0))
        side = side - along * np.dot(side, along)
        side /= np.linalg.norm(side)
        grid.append(centre + size * (np.cos(turn) * side + np.sin(turn) * np.cross(side, along)))
    if closed:
        grid.append(grid[0])
    return _grid(np.array(grid)[:, ::-1], closed=True)


def loft(rings):
    """The rings follow each other forwards (-y), their points counterclockwise as seen from the front."""
    ends = [np.repeat(ring.mean(0)[None], len(ring), 0) for ring in (rings[0], rings[-1])]
    return _grid(np.array([ends[0], *rings, ends[1]]), closed=True)


def cut(shape, tool):
    """Returns the shape without what lies inside the tool. The result has no paint yet."""
    kept, other = _object("kept", [shape]), _object("tool", [tool])
    modifier = kept.modifiers.new("cut", "BOOLEAN")
    modifier.object, modifier.operation, modifier.solver = other, "DIFFERENCE", "EXACT"
    mesh = kept.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    mesh.use_auto_smooth, mesh.auto_smooth_angle = True, math.radians(40)
    mesh.polygons.foreach_set("use_smooth", [True] * len(mesh.polygons))
    mesh.calc_normals_split()
    mesh.calc_loop_triangles()
    corners = np.array([tri.loops for tri in mesh.loop_triangles])
    points = np.array([mesh.vertices[loop.vertex_index].co for loop in mesh.loops])
    normals = np.array([loop.normal for loop in mesh.loops])
    rows, first, where = np.unique(
        np.column_stack((points, normals)).round(4), axis=0, return_index=True, return_inverse=True
    )
    for used in (kept, other):
        bpy.data.objects.remove(used)
    return Shape(points[first], where[corners], normals[first])


# -------------------------------------------------------------------------------------- outlines


def rounded(points, radius, closed=True):
    """Rounds the corners of a line; a point may carry its own radius as a third number."""
    points = [np.asarray(point, float) for point in points]
    wide = 2 if len(points[0]) < 4 else len(points[0])
    result = []
    for index, point in enumerate(points):
        here = point[:wide]
        if not closed and index in (0, len(points) - 1):
            result.append(here)
            continue
        own = point[2] if len(point) == 3 else radius
        space = min(3, wide)
        back, on = points[index - 1][:wide] - here, points[(index + 1) % len(points)][:wide] - here
        long_back, long_on = np.linalg.norm(back[:space]), np.linalg.norm(on[:space])
        if min(long_back, long_on) < 1e-6:
            continue
        cosine = np.clip(np.dot(back[:space], on[:space]) / (long_back * long_on), -1, 1)
        bend = math.pi - math.acos(cosine)
        reach = min(own * math.tan(min(bend, 3.0) / 2), 0.49 * min(long_back, long_on))
        if reach < 1e-5:
            result.append(here)
            continue
        start, end = here + back * reach / long_back, here + on * reach / long_on
        weight = math.cos(bend / 2)
        arc = 45 if own < 0.08 else 25 if own < 0.25 else 15
        for t in np.linspace(0, 1, 1 + max(1, round(math.degrees(bend) / arc * min(1, _detail * 1.2)))):
            a, b, c = (1 - t) ** 2, 2 * t * (1 - t) * weight, t * t
            result.append((a * start + b * here + c * end) / (a + b + c))
    return np.array(result)


def smooth(points, closed=True, between=8):
    """A soft curve through all the points."""
    points = np.asarray(points, float)
    count, result = len(points), []
    between = steps(between, 1)
    for index in range(count if closed else count - 1):
        if closed:
            a, b, c, d = (points[(index + k) % count] for k in (-1, 0, 1, 2))
        else:
            b, c = points[index], points[index + 1]
            a = points[index - 1] if index else 2 * b - c
            d = points[index + 2] if index + 2 < count else 2 * c - b
        for t in np.linspace(0, 1, between, endpoint=False):
            result.append(
                0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t**2 + (3 * b - a - 3 * c + d) * t**3)
            )
    if not closed:
        result.append(points[-1])
    return np.array(result)


def circle(radius, height=None, around=28, middle=(0, 0)):
    turn = np.linspace(0, 2 * math.pi, steps(around, 8), endpoint=False)
    return np.column_stack((middle[0] + radius * np.cos(turn), middle[1] + (height or radius) * np.sin(turn)))


def rectangle(width, height, radius=0.05, middle=(0, 0)):
    x, y = width / 2, height / 2
    return rounded([(-x, -y), (x, -y), (x, y), (-x, y)], radius) + middle


def star(radius, inner=0.5, points=5, soft=0.06):
    """A star or a gear's crown, one point up."""
    turn = math.pi / 2 + np.arange(2 * points) * math.pi / points
    size = np.where(np.arange(2 * points) % 2, radius * inner, radius)
    return rounded(np.column_stack((size * np.cos(turn), size * np.sin(turn))), soft)


def linear(colour):
    """Returns a colour in linear light. It is given as six hexadecimal digits, or as three numbers already linear."""
    if not isinstance(colour, str):
        return np.asarray(colour, float)
    parts = np.array([int(colour[i : i + 2], 16) for i in (0, 2, 4)]) / 255
    return np.where(parts <= 0.04045, parts / 12.92, ((parts + 0.055) / 1.055) ** 2.4)


def mix(one, other, share):
    """A colour between two: share 0 is the first, 1 the other."""
    return (1 - share) * linear(one) + share * linear(other)


# ----------------------------------------------------------------------------------------- model


class Model:
    def __init__(self, reach=1.1, ground=0.72, strength=0.85):
        self.reach, self.ground, self.strength = reach, ground, strength
        self.nodes = {"Body": []}
        self.pivots = {}
        self.carriers = {}
        self.alone = set()
        self.hidden = set()
        self.glass = set()
        self.anchors = {}
        self.moves = []

    def add(self, shape, node="Body"):
        self.nodes.setdefault(node, []).append(shape)
        return shape

    def moving(self, node, pivot, alone=False, hidden=False, under=None, glass=False):
        """Hidden: not seen at first, so that it casts no shade on the others."""
        self.nodes.setdefault(node, [])
        self.pivots[node] = np.array(pivot, float)
        if under:
            self.carriers[node] = under
        if alone:
            self.alone.add(node)
        if hidden:
            self.hidden.add(node)
        if glass:
            self.glass.add(node)

    def show(self, node, pivot, move, on="speed", amount=1.0, every=1.0, axis=(0, 1, 0), **more):
        """Adds a node that moves in the game; README.md lists the moves. For the axis, y is up and z forward."""
        self.moving(node, pivot, **more)
        self.moves.append(dict(node=node, move=move, on=on, axis=axis, amount=amount, every=every))

    def anchor(self, name, at, turn=0):
        """Looks towards -y; turn=180 looks back."""
        self.anchors[name] = (at, turn)

    def fused(self, keep):
        """Returns the model with all nodes merged into one, except those whose names start with `keep`."""
        result = Model(self.reach, self.ground, self.strength)
        result.anchors = self.anchors
        for node, shapes in self.nodes.items():
            if node in self.hidden:
                continue
            if node.startswith(keep):
                result.moving(node, self.pivots[node], node in self.alone, under=self.carriers.get(node), glass=node in self.glass)
                result.nodes[node] = shapes
            else:
                result.nodes["Body"] += shapes
        return result

    def triangles(self):
        return sum(len(shape.triangles) for shapes in self.nodes.values() for shape in shapes)

    def save(self, path):
        parts = {node: _seen(join(shapes)) for node, shapes in self.nodes.items() if shapes}
        _write(path, parts, self.shaded(parts), self)
        print(f"{os.path.basename(path)}: {sum(len(part.triangles) for part in parts.values())} triangles, {os.path.getsize(path) // 1000} kB")

    def shaded(self, parts):
        """The paint of each node's points, with the shade baked in."""
        low = min(part.points[:, 2].min() for part in parts.values())
        high = max(part.points[:, 2].max() for part in parts.values())
        body = [part for node, part in parts.items() if node == "Body"]
        colours = {}
        for node, part in parts.items():
            if node in self.glass:
                colours[node] = part.colours
                continue
            if node == "Body":
                others = [p for n, p in parts.items() if n not in self.hidden | self.alone | self.glass]
            else:
                others = [part] if node in self.alone else [part, *body]
            light = 1 - part.shade * (1 - _light(part, join(others), self.reach, self.strength))
            if node in self.alone:
                near = np.full(len(light), self.ground + (1 - self.ground) * 0.3)
            else:
                near = self.ground + (1 - self.ground) * np.clip((part.points[:, 2] - low) / (0.6 * (high - low) + 1e-6), 0, 1)
            colours[node] = _tinted(part.colours, light) * (1 - part.shade * (1 - near))[:, None]
        return colours

    def look(self, path, angles=(35, 0, 90), width=1500, height=600, samples=24, baked=False, **camera):
        """Renders the model from several sides (degrees from the front) next to each other."""
        from picture import render

        render(self, path, angles, width, height, samples, baked, **camera)


def _seen(part):
    """Drops the triangles that lie wholly inside other shapes of the same node."""
    tree = BVHTree.FromPolygons(part.points.tolist(), part.triangles.tolist())
    rays = [Vector(ray) for ray in ((0.1, 0.2, 1), (1, 0.1, 0.2), (0.2, -1, 0.1), (-1, -0.2, 0.1), (-0.1, 1, -0.2), (0.1, 0.2, -1))]

    def buried(point):
        """Whether the point is inside a shape: then every ray leaves more shapes than it enters."""
        for ray in rays:
            start, left = Vector(point), 0
            while True:
                place, normal, _, _ = tree.ray_cast(start, ray)
                if place is None:
                    break
                left += 1 if normal.dot(ray) > 0 else -1
                start = place + ray * 1e-5
            if left < 1:
                return False
        return True

    inside = np.array([buried(point) for point in part.points + part.normals * 0.004])
    seen = ~inside[part.triangles].all(1)
    spots = np.array([(i, j, 6 - i - j) for i in range(7) for j in range(7 - i)]) / 6
    for index in np.nonzero(~seen)[0]:
        corners = part.points[part.triangles[index]]
        out = np.cross(corners[1] - corners[0], corners[2] - corners[0])
        out *= 0.004 / max(np.linalg.norm(out), 1e-12)
        seen[index] = not all(buried(point) for point in spots @ corners + out)
    used, corners = np.unique(part.triangles[seen], return_inverse=True)
    return Shape(part.points[used], corners, part.normals[used], part.colours[used], part.surfaces[seen], part.shade[used])


def _light(part, others, reach, strength):
    """What share of the sky each point sees. Points buried in another shape take the light of their
    neighbours: else they would darken the visible triangles they belong to."""
    tree = BVHTree.FromPolygons(others.points.tolist(), others.triangles.tolist())
    index = np.arange(40) + 0.5
    height, turn = 1 - index / 20, index * math.pi * (1 + math.sqrt(5))
    ring = np.sqrt(1 - height**2)
    directions = np.stack((ring * np.cos(turn), ring * np.sin(turn), height), 1)
    rays = [Vector(direction) for direction in directions]
    facing = part.normals @ directions.T
    starts = part.points + part.normals * 0.006
    light = np.ones(len(part.points))
    buried = np.zeros(len(part.points), bool)
    for point, (start, weights) in enumerate(zip(starts.tolist(), facing)):
        start = Vector(start)
        total, hidden, inside = 1e-9, 0.0, 0.0
        for ray in np.nonzero(weights > 0.05)[0]:
            weight = weights[ray]
            total += weight
            _, normal, _, distance = tree.ray_cast(start, rays[ray], reach)
            if distance is not None:
                hidden += weight * (1 - 0.6 * distance / reach)
                if normal.dot(rays[ray]) > 0:
                    inside += weight
        light[point] = 1 - strength * hidden / max(total, 1e-6)
        buried[point] = inside > 0.45 * total
    return _spread(light, buried, part)


def _spread(light, buried, part):
    links = np.vstack((part.triangles[:, :2], part.triangles[:, 1:], part.triangles[:, ::2]))
    links = np.vstack((links, links[:, ::-1]))
    for _ in range(6):
        known = links[~buried[links[:, 1]] & buried[links[:, 0]]]
        if not len(known):
            break
        count = np.bincount(known[:, 0], minlength=len(light))
        total = np.bincount(known[:, 0], light[known[:, 1]], len(light))
        found = count > 0
        light[found] = 0.9 * total[found] / count[found]
        buried = buried & ~found
    return light


def _tinted(paint, light):
    """Light that bounces between bright walls keeps their colour: shade is deeper paint, not grey."""
    light = light[:, None]
    a, b, c = 2.0404 * paint - 0.3324, -4.7951 * paint + 0.6417, 2.7552 * paint + 0.6903
    return paint * np.clip(np.maximum(light, ((light * a + b) * light + c) * light), 0, 1)


# ------------------------------------------------------------------------------------------ file


def _write(path, parts, colours, model):
    """A binary glTF file: y up, noses towards +z."""
    data, views, accessors, meshes, nodes = bytearray(), [], [], [], []

    def store(array, kind, code, target, **more):
        raw = np.ascontiguousarray(array).tobytes()
        views.append(dict(buffer=0, byteOffset=len(data), byteLength=len(raw), target=target))
        data.extend(raw + bytes(-len(raw) % 4))
        accessors.append(dict(bufferView=len(views) - 1, componentType=code, count=len(array), type=kind, **more))
        return len(accessors) - 1

    def upright(points):
        return np.stack((points[..., 0], points[..., 2], -points[..., 1]), -1)

    used = [surface for surface in SURFACES if any(surface in part.surfaces for part in parts.values())]
    for name, part in parts.items():
        pivot = np.array(model.pivots.get(name, (0, 0, 0)), float)
        primitives = []
        for surface in used:
            triangles = part.triangles[part.surfaces == surface]
            if not len(triangles):
                continue
            chosen, corners = np.unique(triangles, return_inverse=True)
            points = upright(part.points[chosen] - pivot).astype("<f4")
            paint = np.column_stack((colours[name][chosen], np.ones(len(chosen))))
            attributes = dict(
                POSITION=store(
                    points, "VEC3", 5126, 34962, min=points.min(0).tolist(), max=points.max(0).tolist()
                ),
                NORMAL=store(upright(part.normals[chosen]).astype("<f4"), "VEC3", 5126, 34962),
                COLOR_0=store(
                    (np.clip(paint, 0, 1) * 65535 + 0.5).astype("<u2"), "VEC4", 5123, 34962, normalized=True
                ),
            )
            wide = len(chosen) > 65535
            indices = store(corners.ravel().astype("<u4" if wide else "<u2"), "SCALAR", 5125 if wide else 5123, 34963)
            primitives.append(dict(attributes=attributes, indices=indices, material=used.index(surface)))
        meshes.append(dict(name=name, primitives=primitives))
        carrier = model.carriers.get(name)
        place = pivot - model.pivots.get(carrier, (0, 0, 0))
        nodes.append(dict(name=name, mesh=len(meshes) - 1, translation=upright(place).tolist()))
        if name in model.glass:
            nodes[-1]["extras"] = dict(castsShadow=False)
        if carrier:
            next(node for node in nodes if node["name"] == carrier).setdefault("children", []).append(len(nodes) - 1)
    for name, (at, turn) in model.anchors.items():
        half = math.radians(turn) / 2
        rotation = [0, round(math.sin(half), 6), 0, round(math.cos(half), 6)]
        nodes.append(dict(name=name, translation=upright(np.array(at, float)).tolist(), rotation=rotation))
    materials = [
        dict(name=name, pbrMetallicRoughness=dict(roughnessFactor=SURFACES[name][0], metallicFactor=SURFACES[name][1]))
        for name in used
    ]
    text = json.dumps(
        dict(
            asset=dict(version="2.0"),
            scene=0,
            scenes=[dict(nodes=[index for index, node in enumerate(nodes) if node["name"] not in model.carriers])],
            nodes=nodes,
            meshes=meshes,
            materials=materials,
            accessors=accessors,
            bufferViews=views,
            buffers=[dict(byteLength=len(data))],
        ),
        separators=(",", ":"),
    ).encode()
    text += b" " * (-len(text) % 4)
    os.makedirs(os.path.dirname(os.path.abspath(path)), exist_ok=True)
    with open(path, "wb") as file:
        file.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(data)))
        file.write(struct.pack("<I4s", len(text), b"JSON") + text)
        file.write(struct.pack("<I4s", len(data), b"BIN\0") + data)


# ----------------------------------------------------------------------------------- small steps


def _normals(points, triangles):
    """Smooth normals in which large faces weigh more, so that a flat wall stays flat up to its bevel."""
    a, b, c = points[triangles].transpose(1, 0, 2)
    across = np.cross(b - a, c - a)
    across *= np.linalg.norm(across, axis=1, keepdims=True)
    normals = np.zeros_like(points)
    for corner in range(3):
        np.add.at(normals, triangles[:, corner], across)
    return normals / np.maximum(np.linalg.norm(normals, axis=1, keepdims=True), 1e-12)


def _weld(shape):
    """Joins points at the same place and drops what has no area or no use."""
    _, first, where = np.unique(shape.points.round(5), axis=0, return_index=True, return_inverse=True)
    triangles = where[shape.triangles]
    a, b, c = triangles.T
    used, corners = np.unique(triangles[(a != b) & (b != c) & (c != a)], return_inverse=True)
    return Shape(shape.points[first][used], corners.reshape(-1, 3))


def _grid(grid, closed):
    """A skin over rows of points; closed: each row is a ring."""
    rows, columns = grid.shape[:2]
    number = np.arange(rows * columns).reshape(rows, columns)
    if closed:
        number = np.column_stack((number, number[:, 0]))
    a, b, c, d = number[:-1, :-1], number[:-1, 1:], number[1:, 1:], number[1:, :-1]
    triangles = np.concatenate((np.stack((a, b, c), -1).reshape(-1, 3), np.stack((a, c, d), -1).reshape(-1, 3)))
    return _weld(Shape(grid.reshape(-1, 3), triangles, np.zeros((rows * columns, 3))))


def _spaced(line, longest, closed=False):
    """Adds points to long straight stretches, which else could not show any shade."""
    line = np.asarray(line, float)
    ends = np.roll(line, -1, 0) if closed else line[1:]
    result = []
    for start, end in zip(line, ends):
        parts = max(1, round(np.linalg.norm(end - start) / longest))
        result += [start + (end - start) * k / parts for k in range(parts)]
    if not closed:
        result.append(line[-1])
    return np.array(result)


def _area(line):
    x, y = line.T
    return 0.5 * np.sum(x * np.roll(y, -1) - np.roll(x, -1) * y)


def _shrunk(line, step):
    """Moves all edges of a closed line inwards. The points of a corner that is too tight for this coincide."""
    edge = np.roll(line, -1, 0) - line
    along = edge / np.linalg.norm(edge, axis=1, keepdims=True)
    left = np.column_stack((-along[:, 1], along[:, 0]))
    both = left + np.roll(left, 1, 0)
    moved = line + step * both / np.maximum(0.5 * np.sum(both * both, 1, keepdims=True), 0.35)
    for _ in range(len(line)):
        turned = np.nonzero(np.sum((np.roll(moved, -1, 0) - moved) * along, 1) < -1e-7)[0]
        if not len(turned):
            break
        for index in turned:
            after = (index + 1) % len(line)
            moved[index] = moved[after] = (moved[index] + moved[after]) / 2
    return moved


def _inside(points, line):
    x, y = points.T[:, :, None]
    (ax, ay), (bx, by) = line.T, np.roll(line, -1, 0).T
    crossing = ((ay > y) != (by > y)) & (x < (bx - ax) * (y - ay) / np.where(by == ay, 1, by - ay) + ax)
    return crossing.sum(1) % 2 == 1


def _fill(edges, spacing):
    """Triangles between an outline and its holes, with points inside to carry shade."""
    outline, *holes = edges
    low, high = outline.min(0), outline.max(0)
    x, y = np.meshgrid(np.arange(low[0] + spacing / 2, high[0], spacing), np.arange(low[1] + spacing / 2, high[1], spacing))
    inner = np.column_stack((x.ravel(), y.ravel()))
    if len(inner):
        rim = np.vstack(edges)
        apart = np.min(np.linalg.norm(inner[:, None] - rim, axis=2), 1) > 0.45 * spacing
        inner = inner[apart & _inside(inner, outline)]
    points = np.vstack((*edges, inner))
    links, start = [], 0
    for edge in edges:
        links += [(start + k, start + (k + 1) % len(edge)) for k in range(len(edge))]
        start += len(edge)
    corners, _, faces, *_ = geometry.delaunay_2d_cdt([Vector(point) for point in points], links, [], 1, 1e-6)
    corners, faces = np.array([tuple(corner) for corner in corners]), np.array(faces)
    centres = corners[faces].mean(1)
    kept = _inside(centres, outline)
    for hole in holes:
        kept &= ~_inside(centres, hole)
    faces = faces[kept]
    a, b, c = corners[faces].transpose(1, 0, 2)
    wrong = (b - a)[:, 0] * (c - a)[:, 1] - (b - a)[:, 1] * (c - a)[:, 0] < 0
    faces[wrong] = faces[wrong, ::-1]
    return corners, faces


def _object(name, shapes):
    """The shapes as an object of Blender's scene."""
    shape = join(shapes)
    mesh = bpy.data.meshes.new(name)
    mesh.from_pydata(shape.points.tolist(), [], shape.triangles.tolist())
    made = bpy.data.objects.new(name, mesh)
    bpy.context.scene.collection.objects.link(made)
    return made
