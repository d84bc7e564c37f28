"""The signs on buttons, drawn about 100 large round (0, 0): white, outlined, with a deeper lower edge."""

from .faces import TRAINS, face
from .paper import GOLD, PLUM, WHITE
from .shapes import arc, at, box, cog, ellipse, point, polygon, polyline, star


def cut(p, d, ink, paint=WHITE, width=7, drop=6):
    """A sign cut from thick card: outline all round, thicker below."""
    p.shape(d, ink, ink, width * 2)
    with p.group(y=drop):
        p.shape(d, ink, ink, width * 2)
    p.shape(d, paint, paint, 3)


def stroked(p, d, ink, thickness, paint=WHITE, width=7, drop=6):
    """Like `cut`, for signs that are a thick line."""
    p.line(d, ink, thickness + width * 2)
    with p.group(y=drop):
        p.line(d, ink, thickness + width * 2)
    p.line(d, paint, thickness)


def check(p, ink):
    stroked(p, "M-38 2L-10 30L38 -32", ink, 22)


def cross(p, ink):
    stroked(p, "M-25 -25L25 25M25 -25L-25 25", ink, 21)


def arrow(p, ink):
    """Points to the left."""
    cut(p, "M-42 0L-4 -37V-17H37V17H-4V37Z", ink)


def chevron(p, ink):
    """Points upwards."""
    stroked(p, "M-30 15L0 -15L30 15", ink, 20)


def double_arrow(p, ink):
    stroked(p, "M-30 -30L0 0L-30 30M4 -30L34 0L4 30", ink, 19)


def up_arrow(p, ink):
    cut(p, "M0 -44L42 0H19V38H-19V0H-42Z", ink)


def play(p, ink):
    cut(p, "M-24 -38L40 0L-24 38Z", ink, width=8)


def pause(p, ink):
    cut(p, box(-17, 0, 22, 66, 4) + box(17, 0, 22, 66, 4), ink, width=6)


def skip(p, ink):
    cut(p, "M-40 -30L0 0L-40 30ZM2 -30L42 0L2 30Z", ink, width=6)


def gear(p, ink):
    cut(p, cog(43, 8, 0.26, width=0.56), ink, width=6, drop=5)
    p.shape(ellipse(0, 0, 13), ink)
    p.line(ellipse(0, 0, 26), ink, 2.5, 0.25)


def again(p, ink):
    """A circular arrow."""
    ring = arc(31, 102, 372)
    stroked(p, ring, ink, 17)
    head = polygon([(40, -17), (22, -56), (0, -12)])
    cut(p, head, ink, width=6, drop=4)
    p.line(ring, WHITE, 17)
    p.shape(head, WHITE, WHITE, 5)


def home(p, ink):
    """A little house with a smoking chimney."""
    cut(p, "M-44 2L0 -38L16 -24V-36H29V-12L44 2H33V38H-33V2Z", ink, width=6)
    p.shape("M-11 38V16A11 11 0 0 1 11 16V38Z", ink)


def chart(p, ink):
    """A folded map with a way across it."""
    sheet = "M-44 -26L-16 -36L14 -26L44 -36V26L14 36L-16 26L-44 36Z"
    cut(p, sheet, ink, width=6)
    p.shape("M-44 -26L-16 -36V26L-44 36Z", "#bfe6a8")
    p.shape("M-16 -36L14 -26V36L-16 26Z", "#f6ecc0")
    p.shape("M14 -26L44 -36V26L14 36Z", "#a8dcf8")
    p.line("M-35 20Q-24 -8 -8 4T14 6T24 -10", "#e8303a", 6, dash=(8, 9))
    p.line("M24 -26L38 -12M38 -26L24 -12", "#e8303a", 7)


def turn_round(p, ink, paint=WHITE):
    cut(p, "M-46 -18L-14 -42V-29H24V-7H-14V6Z", ink, paint, 5, 4)
    cut(p, "M46 18L14 42V29H-24V7H14V-6Z", ink, paint, 5, 4)


def other_train(p, ink):
    for x, name in ((-25, "Tulka"), (25, "Dumlo")):
        train = TRAINS[name]
        with p.group(x, -14, 0.185):
            p.shape(ellipse(0, 0, 136), train.body, PLUM, 16)
            face(p, train, outline=4)
    with p.group(0, 31, 0.42):
        turn_round(p, ink)


def outlines(p, ink):
    """A sheet of the shadow theatre: an engine in black."""
    p.shape(box(0, 0, 98, 78, 12), p.down("#fff3c4", "#ffc86a"), ink, 6)
    wheels = "".join(ellipse(x, 23, 8) for x in (-31, -13, 5, 23))
    boiler = "M-39 15V-13H-43V-20H-13V-13H5L1 -29H21L17 -13H30A15 15 0 0 1 30 15Z"
    p.shape(boiler + wheels, PLUM, PLUM, 3)


def other_hand(p, ink, right=False):
    """A screen whose round button moves to the other side, with a finger on it."""
    way = 1 if right else -1
    p.shape(box(0, -6, 92, 56, 10), WHITE, ink, 6)
    p.shape(ellipse(-way * 28, 5, 13), "#d3dcea", "#8fa3be", 3.5, dash=(5, 5))
    p.line(f"M{-way * 23} -16Q0 -34 {way * 17} -18", ink, 6)
    p.shape(polygon([(way * 29, -8), (way * 12, -9), (way * 21, -25)]), ink, ink, 3)
    p.shape(ellipse(way * 28, 5, 13), p.down("#8fe86a", "#2fae4a"), "#0c4a2b", 4.5)
    with p.group(way * 28 + 3, 29, 0.42):
        hand(p, ink, "#ffffff", 9)


def hand(p, ink, skin="#ffe6cf", width=7):
    """Points upwards; its finger tip is near (-4, -44)."""
    d = (
        "M-13 -36A9 9 0 0 1 5 -36V-8A8 8 0 0 1 18 -6A8 8 0 0 1 31 -2A8 8 0 0 1 42 6V22Q42 44 20 48H0Q-12 46 -20 34L-36 14"
        "Q-40 2 -28 2Q-22 4 -13 14Z"
    )
    p.shape(d, skin, ink, width * 2)
    p.shape(d, skin if width == 9 else p.slant("#fff4e6", skin, "#f2bd94"))
    if width != 9:
        p.line("M5 -8V8M18 -5V8M31 -1V9", ink, 4, 0.55)


def whistle(p, ink):
    """A steam whistle that is blowing."""
    with p.group(-2, 6, turn=-14):
        cut(p, "M-6 -22H42V0H20A25 25 0 1 1 -30 0Q-30 -22 -6 -22Z", ink, width=6, drop=5)
        p.shape(ellipse(-5, 2, 10), ink)
        p.shape("M14 -22H24V-10H14Z", ink)
    for start, end in (((-6, -36), (-8, -47)), ((10, -37), (14, -47)), ((-21, -31), (-28, -40))):
        p.line(polyline([start, end]), ink, 12)
        p.line(polyline([start, end]), WHITE, 6)


def notes(p, ink):
    """Two notes that dance together."""
    parts = (ellipse(-25, 27, 15, 12), ellipse(23, 17, 15, 12), "M-17 27V-31L31 -41V17H24V-22L-10 -15V27Z")
    for colour, width in ((ink, 12), (WHITE, 0)):
        for part in parts:
            p.shape(part, colour, colour, width)


def speaker(p, ink):
    """A loudspeaker with two sound waves."""
    cut(p, "M-42 -15H-24L2 -37V37L-24 15H-42Z", ink, width=6)
    for radius in (20, 38):
        stroked(p, arc(radius, 52, 128, x=2), ink, 9, width=5, drop=4)


def speech(p, ink):
    """A speech bubble."""
    cut(p, box(0, -8, 84, 58, 24) + "M-24 14L-28 44L4 18Z", ink, width=6)
    p.shape(box(0, -6, 80, 52, 22), WHITE)
    for x in (-20, 0, 20):
        p.shape(ellipse(x, -8, 6), ink)


def gold_cog(p, radius, teeth=9, ink=None, plain=False, width=None):
    """The prize of the game: a thick golden gear, lit from the upper left."""
    ink = ink or "#6b2a08"
    line = width or radius * 0.09
    d = cog(radius, teeth, hole=0.34)
    p.shape(d, ink, ink, line * 2)
    with p.group(y=radius * 0.09):
        p.shape(d, ink, ink, line * 2)
    if not plain:
        with p.group(y=radius * 0.045):
            p.shape(d, "#c8660c")
    p.shape(d, p.down(*GOLD))
    if plain:
        return
    p.line(ellipse(0, 0, radius * 0.58), "#fff0a0", radius * 0.022, 0.9)
    p.line(ellipse(0, 0, radius * 0.61), "#d8780f", radius * 0.022, 0.9)
    p.line(arc(radius * 0.67, 296, 368), "#fffbe0", radius * 0.07)
    p.line(arc(radius * 0.67, 21, 22), "#fffbe0", radius * 0.07)
    p.line(ellipse(0, 0, radius * 0.37), ink, radius * 0.06)


def two_cogs(p, ink):
    with p.group(-17, 13):
        gold_cog(p, 26, 8, width=4)
    with p.group(20, -14, turn=20):
        gold_cog(p, 23, 8, width=4)


def gauge(p, ink=PLUM):
    """Starting speed: a dial from green to red."""
    p.shape("M-46 22A46 46 0 0 1 46 22Z", ink, ink, 12)
    for i, colour in enumerate(("#3fc456", "#a8de3c", "#ffd23a", "#ff8a2a", "#f0402e")):
        start, end = -90 + i * 36, -90 + (i + 1) * 36
        outer, inner = [at(a, 46, 0, 22) for a in (start, end)], [at(a, 22, 0, 22) for a in (end, start)]
        p.shape(
            f"M{point(outer[0])}A46 46 0 0 1 {point(outer[1])}L{point(inner[0])}A22 22 0 0 0 {point(inner[1])}Z", colour
        )
    p.shape("M-22 22A22 22 0 0 1 22 22Z", ink)
    p.line("M0 18L24 -16", ink, 16)
    p.line("M0 18L24 -16", WHITE, 8)
    p.shape(ellipse(0, 18, 11), WHITE, ink, 5)


def speed(p, ink="#0c4a2b"):
    """Acceleration: the double arrow of the go button."""
    p.shape(ellipse(0, 0, 44), p.down("#8fe86a", "#2fae4a"), ink, 8)
    with p.group(-1, 0, 0.62):
        double_arrow(p, ink)


def rocket(p, ink=PLUM):
    """Boost: a rocket."""
    p.shape("M-9 26Q0 62 9 26Z", p.down("#ffe14a", "#ff8a1f"), ink, 7)
    for side in (-1, 1):
        p.shape(f"M{side * 14} 4L{side * 32} 28V36L{side * 12} 28Z", p.down("#ff6a5e", "#d81f3e"), ink, 7)
    p.shape("M0 -48Q22 -24 20 4L13 30H-13L-20 4Q-22 -24 0 -48Z", p.across("#ffffff", "#eef2fb", "#c2cde4"), ink, 7)
    p.shape("M0 -48Q13 -34 17.5 -18H-17.5Q-13 -34 0 -48Z", "#f0402e")
    p.line("M-17 -18H17", ink, 4)
    p.shape(ellipse(0, -2, 9), p.down("#7fd0ff", "#1f74e4"), ink, 5)


def padlock(p, ink="#1a2154", colour="#8f9fe0"):
    p.line("M-15 -6V-18A15 15 0 0 1 15 -18V-6", ink, 20)
    p.line("M-15 -6V-18A15 15 0 0 1 15 -18V-6", colour, 9)
    p.shape(box(0, 14, 52, 42, 9), colour, ink, 6)
    p.shape(ellipse(0, 10, 6), ink)
    p.line("M0 12V22", ink, 6)


# Kinds of boost


def flame(p, ink, paint=None):
    d = "M2 -46C10 -28 36 -14 34 14C33 34 18 44 0 44C-20 44 -35 32 -34 12C-33 -4 -22 -10 -20 -26C-12 -22 -8 -14 -8 -8C2 -16 6 -30 2 -46Z"
    cut(p, d, ink, paint or p.down("#fff07a", "#ffc22e", "#ff7a1f"), 6, 5)
    p.shape("M2 -6C12 6 18 14 17 24C16 34 9 38 0 38C-10 38 -17 33 -17 23C-17 14 -8 10 2 -6Z", "#fffbd8")


def bolt(p, ink, paint=None):
    cut(p, "M12 -46L-30 8H-4L-14 46L32 -12H6Z", ink, paint or p.down("#fffbd0", "#ffe14a", "#ffb21f"), 6, 5)


def wave(p, ink, paint=None):
    """A curling breaker."""
    d = "M-44 34C-40 -8 -22 -40 12 -40C32 -40 44 -24 42 -10C40 2 28 6 20 0C26 -12 14 -18 6 -10C-4 0 2 22 44 26V34Q20 44 0 38T-44 34Z"
    cut(p, d, ink, paint or p.down("#ffffff", "#a8ecff", "#3aa8f4"), 6, 5)
    p.line("M-28 24Q-22 -12 2 -26M-10 24Q-12 4 -4 -8", WHITE, 5, 0.9)


def gust(p, ink, paint=None):
    lines = "M-42 -12H14A13 13 0 1 0 2 -28M-34 6H28A13 13 0 1 1 16 22M-42 22H-6A10 10 0 1 1 -15 34"
    stroked(p, lines, ink, 9, paint or "#f2fbff", 6, 4)


def shooting_star(p, ink, paint=None):
    cut(p, star(47, depth=0.52, y=3), ink, paint or p.down("#fff2a0", "#ffd23a", "#ffae1f"), 6, 5)
    p.line("M-22 -5L-8 -8L-3 -20", "#fffdf0", 6)


BOOSTS = {
    "FlashFireIcon": flame,
    "ThunderDriveIcon": bolt,
    "WheelieSurfIcon": wave,
    "WhirlyWindIcon": gust,
    "ShootingStarIcon": shooting_star,
}
