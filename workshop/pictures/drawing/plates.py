"""What every button and panel is made of: a bright plate on a dark slab."""

from dataclasses import dataclass

from .paper import WHITE
from .shapes import arc, box, ellipse


@dataclass(frozen=True)
class Enamel:
    """Light and deep colour of the plate, the slab under it, the outline round both."""

    light: str
    deep: str
    slab: str
    ink: str
    shine: str = WHITE


GREEN = Enamel("#aef06a", "#2fae4a", "#15763c", "#0c4a2b", "#e2ffc0")
BLUE = Enamel("#7fd0ff", "#1f74e4", "#1b4cae", "#122a66", "#cdeeff")
ORANGE = Enamel("#ffc070", "#f4581a", "#ab350c", "#5c190a", "#ffe2b0")
VIOLET = Enamel("#bda2ff", "#6c3ce2", "#4a22a4", "#29125e", "#e2d6ff")
TURQUOISE = Enamel("#a0f6ec", "#1fb0be", "#12717f", "#0a4152", "#dffffa")
RED = Enamel("#ff8f86", "#d81f3e", "#931032", "#4c0a26", "#ffc6bd")
GOLD = Enamel("#ffe477", "#ffa01a", "#b8600a", "#5c2408", "#fff6c4")
PALE = Enamel("#ffffff", "#d6e2f2", "#8ea4c6", "#2f4570")
NIGHT = Enamel("#5a69b8", "#29346f", "#1a2154", "#0f1438", "#9aa8ea")
OFF = Enamel("#c6cfdf", "#93a0b8", "#6c7a96", "#47536f", "#e4e9f2")


def round_plate(p, size, enamel, pressed=False):
    """A round button as wide as `size`; returns the height at which its sign stands."""
    line, drop = max(size * 0.045, 5), size * 0.085
    radius = size / 2 - line
    sink = drop * 0.75 if pressed else 0
    p.shape(capsule(radius, sink, drop), enamel.slab, enamel.ink, line * 2)
    p.shape(capsule(radius, sink, drop), enamel.slab)
    p.shape(ellipse(0, sink, radius), p.down(enamel.light, enamel.deep))
    rim = size * 0.022
    p.line(ellipse(0, sink, radius - rim * 1.6), enamel.shine, rim, 0.75)
    reach = radius - rim * 3.4
    gloss = f"M{-reach:.2f} {sink:.2f}A{reach:.2f} {reach:.2f} 0 0 1 {reach:.2f} {sink:.2f}Q0 {sink + reach * 0.28:.2f} {-reach:.2f} {sink:.2f}Z"
    p.shape(gloss, p.down((WHITE, 0.5), (WHITE, 0.12)), opacity=0.6 if pressed else 1)
    if not pressed:
        p.line(arc(reach - rim * 1.6, 303, 330), WHITE, rim * 1.8, 0.95)
        p.line(arc(reach - rim * 1.6, 339, 340), WHITE, rim * 1.8, 0.95)
    return sink


def capsule(radius, top, bottom):
    r = f"{radius:.2f}"
    return f"M-{r} {top:.2f}A{r} {r} 0 0 1 {r} {top:.2f}V{bottom:.2f}A{r} {r} 0 0 1 -{r} {bottom:.2f}Z"


def square_plate(p, width, height, enamel, pressed=False, corner=None, drop=None, gloss=True, words=False):
    """A rounded rectangle; the slab's wall shows below the plate. Returns the sign's height.
    With `words`, the light line ends above the lower edge, where it would show between the letters."""
    short = min(width, height)
    line = min(max(short * 0.042, 5), 11)
    drop = drop or min(short * 0.1, 22)
    corner = corner or short * 0.26
    wide, high = width - line * 2, height - line * 2 - drop
    sink = drop * 0.7 if pressed else 0
    whole = box(0, sink / 2, wide, high + drop - sink, corner)
    p.shape(whole, enamel.slab, enamel.ink, line * 2)
    p.shape(whole, enamel.slab)
    middle = sink - drop / 2
    p.shape(box(0, middle, wide, high, corner), p.down(enamel.light, enamel.deep))
    rim = line * 0.55
    inset = rim * 3.2
    x, y, r = (wide - inset) / 2, (high - inset) / 2, corner - inset / 2
    shine = box(0, middle, 2 * x, 2 * y, r)
    if words:
        start, end, turn = f"{middle + y - r:.2f}", f"{middle - y + r:.2f}", f"a{r:.2f} {r:.2f} 0 0 1 {r:.2f}"
        shine = f"M{-x:.2f} {start}V{end}{turn} {-r:.2f}H{x - r:.2f}{turn} {r:.2f}V{start}"
    p.line(shine, enamel.shine, rim, 0.7)
    if gloss:
        edge = inset + rim * 3.4
        top = high * 0.46
        inner = max(corner - edge / 2, 4)
        shape = box(
            0, middle - high / 2 + edge / 2 + top / 2, wide - edge, top, (inner, inner, inner * 0.5, inner * 0.5)
        )
        p.shape(shape, p.down((WHITE, 0.42), (WHITE, 0.1)), opacity=0.6 if pressed else 1)
    return middle


def glint(p, x, y, length, width):
    """The one hard highlight at the upper left of a straight edge."""
    p.line(f"M{x:.2f} {y:.2f}h{length:.2f}", WHITE, width, 0.95)
    p.line(f"M{x + length + width * 2:.2f} {y:.2f}h0.01", WHITE, width, 0.95)
