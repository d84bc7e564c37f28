"""Cogs, the pieces they are made from and the wheel that collects them."""

from .paper import BROWN, CREAM, GOLD, WHITE, Picture
from .shapes import arc, at, cog, ellipse, point, star
from .signs import gold_cog

PIECES = 6
TEETH = 4
TIP, ROOT, INNER = 200, 152, 94


def draw():
    for name, size in (("Cog", 236), ("StatCog", 76)):
        p = Picture(size * 1.12)
        gold_cog(p, size / 2 - 8, width=None if size > 100 else 5)
        p.save("Cogs", name)
    p = Picture(86)
    with p.group(opacity=0.62):
        gold_cog(p, 30, width=5)
    p.save("Cogs", "StatCogGhost")
    empty_cogs()
    wheel()
    for i in range(PIECES):
        p = Picture(500)
        # drawn at its place in the wheel and turned back, because the game turns it there again
        with p.group(turn=-60 * i):
            piece(p, 60 * i)
        p.save("Cogs", f"WheelPiece{i + 1}")
    p = Picture(190, 176)
    with p.group(y=147):
        piece(p, 0)
    p.save("Cogs", "CogPiece")


def empty_cogs():
    """A free place: the dark print of a cog, and the same in white for places that pulse."""
    shape = cog(33, 9, hole=0.42)
    p = Picture(86)
    p.shape(shape, "#2a1038", opacity=0.5)
    p.line(shape, "#e8dcf4", 2.5, 0.4)
    p.save("Cogs", "EmptyCog")
    p = Picture(116)
    p.shape(ellipse(0, 0, 56), p.glow(WHITE, 0.8))
    p.shape(shape, WHITE, WHITE, 3, 0.9)
    p.save("Cogs", "EmptyCogGlow")


def outline(middle):
    """One sixth of a gear, its middle at the angle."""
    half = 360 / PIECES / 2 - 1.2
    step = half * 2 / TEETH
    path = "M" + point(at(middle - half, INNER))
    path += f"L{point(at(middle - half, ROOT))}"
    for i in range(TEETH):
        tooth = middle - half + (i + 0.5) * step
        path += f"L{point(at(tooth - step * 0.36, ROOT + 4))}L{point(at(tooth - step * 0.3, TIP))}"
        path += f"L{point(at(tooth + step * 0.3, TIP))}L{point(at(tooth + step * 0.36, ROOT + 4))}"
    path += f"L{point(at(middle + half, ROOT))}L{point(at(middle + half, INNER))}"
    return path + f"A{INNER} {INNER} 0 0 0 {point(at(middle - half, INNER))}Z"


def piece(p, angle):
    d = outline(angle)
    with p.group(y=11):
        p.shape(d, "#6b2a08", "#6b2a08", 13)
    p.shape(d, "#6b2a08", "#6b2a08", 13)
    with p.group(y=5):
        p.shape(d, "#c8660c")
    p.shape(d, p.down(*GOLD))
    p.line(arc(126, angle - 13, angle + 7), "#fffbe0", 10)
    p.line(arc(126, angle + 12.5, angle + 13), "#fffbe0", 10)


def wheel():
    p = Picture(520)
    p.shape(ellipse(0, 5, 240), BROWN, BROWN, 16)
    p.shape(ellipse(0, 0, 240), p.down("#c8843a", "#7a3a12"), BROWN, 7)
    p.shape(ellipse(0, 0, 226), p.ball("#474a96", "#2c2a66", "#1d1a4c", x=0.5, y=0.4), BROWN, 5)
    p.line(arc(233, 292, 338), "#ffe2b0", 5, 0.8)
    for i in range(PIECES):
        d = outline(60 * i)
        p.shape(d, "#5a589e", opacity=0.55)
        p.line(d, "#b8b6dc", 4.5, 0.85, dash=(15, 10), cap="butt")
    p.shape(ellipse(0, 3, 58), BROWN)
    p.shape(ellipse(0, 0, 50), p.ball(WHITE, CREAM, "#f4dfae"), BROWN, 8)
    p.shape(star(38, depth=0.52, y=2), p.down("#ffc22e", "#f08a12"), "#c8660c", 4)
    p.save("Cogs", "Wheel")
