"""Outlines as path data. Angles are degrees, 0 upwards, growing clockwise."""

from math import cos, radians, sin

from .paper import number


def at(angle, radius, x=0, y=0):
    return x + radius * sin(radians(angle)), y - radius * cos(radians(angle))


def point(place):
    return f"{number(place[0])} {number(place[1])}"


def polygon(places):
    return "M" + "L".join(point(place) for place in places) + "Z"


def polyline(places):
    return "M" + "L".join(point(place) for place in places)


def ellipse(x, y, rx, ry=None):
    ry = rx if ry is None else ry
    a, b = number(rx), number(ry)
    return f"M{point((x - rx, y))}A{a} {b} 0 1 1 {point((x + rx, y))}A{a} {b} 0 1 1 {point((x - rx, y))}Z"


def box(x, y, width, height, radius=0):
    """A rectangle round (x, y). `radius` may be a tuple of four radii, from the upper left clockwise."""
    a, b, c, d = radius if isinstance(radius, tuple) else (radius,) * 4
    left, right, top, bottom = x - width / 2, x + width / 2, y - height / 2, y + height / 2

    def corner(r, place):
        return f"A{number(r)} {number(r)} 0 0 1 {point(place)}" if r else ""

    return (
        f"M{point((left + a, top))}H{number(right - b)}{corner(b, (right, top + b))}"
        f"V{number(bottom - c)}{corner(c, (right - c, bottom))}"
        f"H{number(left + d)}{corner(d, (left, bottom - d))}"
        f"V{number(top + a)}{corner(a, (left + a, top))}Z"
    )


def arc(radius, start, end, x=0, y=0):
    """An open arc from start to end: clockwise, or counterclockwise if the end is the smaller angle."""
    large = int(abs(end - start) > 180)
    r = number(radius)
    sweep = int(end > start)
    return f"M{point(at(start, radius, x, y))}A{r} {r} 0 {large} {sweep} {point(at(end, radius, x, y))}"


def sector(inner, outer, start, end, x=0, y=0):
    """A piece of a ring."""
    large = int(end - start > 180)
    a, b = number(outer), number(inner)
    return (
        f"M{point(at(start, outer, x, y))}A{a} {a} 0 {large} 1 {point(at(end, outer, x, y))}"
        f"L{point(at(end, inner, x, y))}A{b} {b} 0 {large} 0 {point(at(start, inner, x, y))}Z"
    )


def star(radius, points=5, depth=0.5, x=0, y=0, turn=0):
    step = 180 / points
    return polygon(at(turn + i * step, radius if i % 2 == 0 else radius * depth, x, y) for i in range(points * 2))


def sparkle(radius, x=0, y=0, waist=0.12):
    """A four-pointed glint with curved sides."""
    near = radius * waist
    tips = [at(i * 90, radius, x, y) for i in range(4)]
    path = "M" + point(tips[0])
    for i in range(4):
        path += f"Q{point(at(i * 90 + 45, near, x, y))} {point(tips[(i + 1) % 4])}"
    return path + "Z"


def cog(radius, teeth=9, depth=0.24, hole=0.0, x=0, y=0, turn=0, width=0.52, taper=0.74):
    """A gear; `width` is a tooth's share of its step at the root, `taper` what is left of it at the tip."""
    step = 360 / teeth
    root = radius * (1 - depth)
    foot, tip = step * width / 2, step * width * taper / 2 * (1 - depth * 0.4)
    path = "M" + point(at(turn - foot, root, x, y))
    for i in range(teeth):
        middle = turn + i * step
        path += f"L{point(at(middle - tip, radius, x, y))}L{point(at(middle + tip, radius, x, y))}"
        path += f"L{point(at(middle + foot, root, x, y))}"
        path += f"A{number(root)} {number(root)} 0 0 1 {point(at(middle + step - foot, root, x, y))}"
    path += "Z"
    if hole:
        path += hollow(radius * hole, x, y)
    return path


def hollow(radius, x=0, y=0):
    """A circle drawn the other way round, to cut a hole into the shape before it."""
    r = number(radius)
    return f"M{point((x - radius, y))}A{r} {r} 0 1 0 {point((x + radius, y))}A{r} {r} 0 1 0 {point((x - radius, y))}Z"


def smooth(places, closed=True, tension=1.0):
    """A soft curve through all places."""
    places = list(places)
    count = len(places)
    path = "M" + point(places[0])
    for i in range(count if closed else count - 1):
        if closed:
            before, here, there, after = (places[(i + k) % count] for k in (-1, 0, 1, 2))
        else:
            before, here = places[max(i - 1, 0)], places[i]
            there, after = places[i + 1], places[min(i + 2, count - 1)]
        first = [here[k] + (there[k] - before[k]) / 6 * tension for k in (0, 1)]
        second = [there[k] - (after[k] - here[k]) / 6 * tension for k in (0, 1)]
        path += f"C{point(first)} {point(second)} {point(there)}"
    return path + ("Z" if closed else "")


def mirrored(places):
    """Adds the other half of a shape whose right half runs from top to bottom."""
    return list(places) + [(-x, y) for x, y in reversed(list(places)) if x]


def cutout(x, y, width, height, r):
    """A rounded rectangle drawn the other way round, to cut a window into the shape before it."""
    left, right, top, bottom = x - width / 2, x + width / 2, y - height / 2, y + height / 2
    bend = f"A{number(r)} {number(r)} 0 0 0 "
    return (
        f"M{point((left + r, top))}{bend}{point((left, top + r))}V{number(bottom - r)}"
        f"{bend}{point((left + r, bottom))}H{number(right - r)}{bend}{point((right, bottom - r))}"
        f"V{number(top + r)}{bend}{point((right - r, top))}Z"
    )
