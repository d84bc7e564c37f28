"""The eighteen faces. A face is drawn on a disc of radius 100 round (0, 0), inside a ring of 120."""

from dataclasses import dataclass

from .paper import PLUM, WHITE, dark, light, mix
from .shapes import arc, ellipse, polygon, smooth, star

ROSY = "#ff8a70"


@dataclass(frozen=True)
class Train:
    name: str
    body: str
    dark: str
    accent: str
    skin: str
    eyes: str
    ring: str
    brows: str
    mouth: str
    nose: str = ""
    brow_colour: str = ""
    lids: float = 0.0
    look: tuple = (0, 0)
    extras: tuple = ()


TRAINS = {
    train.name: train
    for train in [
        Train("Voren", "#e8303a", "#26345e", "#ffc93c", "#ffdfb4", "#2f7deb", "#ffc93c", "high", "laugh"),
        Train(
            "Peldor",
            "#ffe3a8",
            "#8a3f1e",
            "#f2603c",
            "#ffd9b0",
            "#7a4a22",
            "#8a3f1e",
            "high",
            "round",
            ROSY,
            extras=("croissant",),
        ),
        Train("Dumlo", "#ff8a1f", "#8c2a3c", "#2cc6b8", "#ffe0b8", "#17907e", "#2cc6b8", "worried", "oh", ROSY),
        Train("Roska", "#ddf1ff", "#2b4fa8", "#ff4f7e", "#ffe2d0", "#2b6fd8", "#ff4f7e", "high", "gap"),
        Train("Tulka", "#ffd21f", "#4b2a8c", "#4cc9f2", "#ffe6c8", "#7a3be0", "#4cc9f2", "flat", "grin"),
        Train(
            "Brannok",
            "#1e8a4c",
            "#4a2a1c",
            "#e8924a",
            "#f6cfa0",
            "#5a8a2e",
            "#e8924a",
            "bushy",
            "laugh",
            ROSY,
            "#c8682a",
            extras=("moustache",),
        ),
        Train(
            "Quillo",
            "#b8713c",
            "#5a3018",
            "#19b8a6",
            "#ffe2be",
            "#2e9e6b",
            "#7a4524",
            "worried",
            "smile",
            ROSY,
            look=(0, -6),
        ),
        Train(
            "Winsa",
            "#55c1f7",
            "#1e4e8c",
            "#ffe65a",
            "#ffe0c8",
            "#1f6fd0",
            "#55c1f7",
            "high",
            "laugh",
            ROSY,
            extras=("lashes",),
        ),
        Train("Treva", "#9747e0", "#3e1c66", "#ffb238", "#ffdcc2", "#e07a10", "#ffb238", "one up", "half"),
        Train(
            "Domarino", "#0e9c98", "#0c4453", "#f0935a", "#ffddb5", "#b0501e", "#0e9c98", "high", "song", look=(0, -5)
        ),
        Train(
            "Renzu",
            "#cdb8fa",
            "#3b3a8c",
            "#5fe3b8",
            "#ffe6d8",
            "#5a3bd0",
            "#cdb8fa",
            "one up",
            "smile",
            extras=("glasses",),
        ),
        Train("Plox", "#a8dc2c", "#3a4652", "#ff5ba8", "#fff0c8", "#0f9fb0", "#3a4652", "high", "tongue"),
        Train(
            "Soraku", "#1462dc", "#10286e", "#c9f5ff", "#ffdfc4", "#18a0c8", "#a8e6fa", "flat", "half", ROSY, lids=0.42
        ),
        Train(
            "Zibb", "#e0309a", "#3b1466", "#ffe14a", "#ffdcc8", "#2f9df2", "#e0309a", "cheeky", "gap", extras=("star",)
        ),
        Train("Kroven", "#4b2f73", "#241640", "#ff6a1f", "#dcc0f0", "#ff8a1f", "#ff6a1f", "cheeky", "fangs"),
        Train(
            "Orlette",
            "#ff9cc2",
            "#9c1d55",
            "#ffd36b",
            "#ffe8d8",
            "#c03a8a",
            "#ffd36b",
            "high",
            "smile",
            ROSY,
            extras=("lashes", "spot"),
        ),
        Train("Olka", "#8ce6c0", "#17706a", "#ff7f5c", "#fff0d8", "#1f9e6b", "#e6f4ee", "high", "laugh"),
        Train(
            "Haldo",
            "#5b6f9c",
            "#2a3350",
            "#ffc21f",
            "#f3cda6",
            "#4a6fb0",
            "#ffc21f",
            "bushy",
            "smile",
            ROSY,
            "#f6f4ee",
            lids=0.34,
        ),
    ]
}


def face(p, train, ring=True, outline=8):
    """The face in its ring; outline 0 leaves the outer line to the picture around it."""
    if ring:
        disc(p, 120, train.ring, outline)
        p.shape(ellipse(0, 0, 101), train.skin, dark(train.ring, 0.55), 4)
    p.shape(
        ellipse(0, 0, 100),
        p.ball(light(train.skin, 0.35), train.skin, mix(train.skin, "#c8562a", 0.28), y=0.35, radius=0.72),
    )
    features(p, train)


def disc(p, radius, colour, outline=8):
    """A ring of enamel seen from the front, lit from the upper left."""
    if outline:
        p.shape(ellipse(0, 0, radius), colour, PLUM, outline * 2)
    p.shape(ellipse(0, 0, radius), p.down(light(colour, 0.45), colour, dark(colour, 0.38)))
    p.line(arc(radius - 8, 292, 334), WHITE, 7, 0.85)
    p.line(arc(radius - 8, 342, 345), WHITE, 7, 0.85)


def features(p, train):
    for side in (-1, 1):
        rosy = "#ff6f8e" if train.name in ("Kroven", "Plox") else "#ff6a55"
        p.shape(ellipse(side * 68, 36, 30, 27), p.glow(rosy, 0.62))
    if "lashes" in train.extras:
        for side in (-1, 1):
            for tip, root in (((88, -44), (70, -30)), ((82, -58), (64, -42))):
                p.line(f"M{side * root[0]} {root[1]}L{side * tip[0]} {tip[1]}", PLUM, 5)
    for side in (-1, 1):
        eye(p, train, side)
    if "glasses" in train.extras:
        rims = ellipse(-39, -14, 41, 43) + ellipse(39, -14, 41, 43)
        p.line(rims, PLUM, 17)
        p.line(rims, train.accent, 10)
    for side in (-1, 1):
        brow(p, train, side)
    MOUTHS[train.mouth](p, train)
    nose = train.nose or train.accent
    size = 17 if train.name == "Haldo" else 13
    p.shape(ellipse(0, 28, size, size * 0.95), p.ball(light(nose, 0.5), nose, dark(nose, 0.25)), PLUM, 4.5)
    p.shape(ellipse(-size * 0.3, 28 - size * 0.35, size * 0.28, size * 0.2), WHITE, opacity=0.9)
    if "croissant" in train.extras:
        croissant(p)
    if "moustache" in train.extras:
        moustache(p, train.accent)
    if "star" in train.extras:
        p.shape(star(15, x=66, y=48, depth=0.5, turn=12), train.accent, PLUM, 4)
    if "spot" in train.extras:
        p.shape(ellipse(56, 66, 4), PLUM)


def eye(p, train, side):
    x, y, wide, high = side * 39, -14, 37, 42
    p.shape(ellipse(x, y, wide, high), WHITE, PLUM, 9)
    white = p.down("#cfd4f2", WHITE, WHITE)
    p.shape(ellipse(x, y, wide, high), white)
    with p.group(clip=p.clip(ellipse(x, y, wide, high))):
        a, b = x - side * 5 + train.look[0], y + 4 + train.look[1]
        p.shape(ellipse(a, b, 26, 28), p.down(dark(train.eyes, 0.2), light(train.eyes, 0.3)), dark(train.eyes, 0.5), 4)
        p.shape(ellipse(a, b, 14.5, 16.5), "#1a1030")
        p.shape(ellipse(a + 9, b - 11, 9.5, 10), WHITE)
        p.shape(ellipse(a - 9, b + 13, 4.5), WHITE, opacity=0.9)
        if train.lids:
            low = y - high + 2 * high * train.lids
            skin = mix(train.skin, "#a85a3a", 0.2)
            p.shape(f"M{x - 50} {y - 60}H{x + 50}V{low}Q{x} {low + 8} {x - 50} {low}Z", skin, PLUM, 5)


def brow(p, train, side):
    colour = train.brow_colour or train.dark
    raised = side if train.brows == "one up" else 0
    if train.brows == "bushy":
        places = [(14, -62), (22, -80), (46, -86), (72, -72), (78, -58), (58, -62), (38, -62), (22, -54)]
        p.shape(smooth((side * x, y) for x, y in places), p.down(light(colour, 0.2), colour), PLUM, 5)
        return
    curve = {
        "high": "M{a} -66Q{b} -92 {c} -66",
        "worried": "M{a} -80Q{b} -80 {c} -58",
        "cheeky": "M{a} -61Q{b} -82 {c} -78",
        "flat": "M{a} -68Q{b} -78 {c} -70",
        "one up": "M{a} -74Q{b} -104 {c} -74" if raised > 0 else "M{a} -62Q{b} -74 {c} -66",
    }[train.brows]
    p.line(curve.format(a=side * 20, b=side * 42, c=side * 68), colour, 11)


def open_mouth(p, d, teeth=None, tongue=None, lower=None):
    p.shape(d, "#6e0f34", PLUM, 9)
    with p.group(clip=p.clip(d)):
        p.shape(d, "#7a1238")
        if tongue:
            p.shape(ellipse(*tongue), "#ff7d92", "#c83a60", 3)
        if teeth:
            p.shape(teeth, WHITE, PLUM, 3.5)
    p.line(d, PLUM, 5)


def corners(p, x, y):
    for side in (-1, 1):
        p.line(f"M{side * (x - 3)} {y + 2}Q{side * (x + 4)} {y} {side * (x + 7)} {y - 7}", PLUM, 5.5)


def laugh(p, train):
    corners(p, 48, 46)
    open_mouth(p, "M-48 46Q0 60 48 46Q44 94 0 94Q-44 94 -48 46Z", "M-60 40H60V62Q0 76 -60 62Z", (0, 94, 25, 17))


def gap(p, train):
    corners(p, 46, 48)
    open_mouth(p, "M-46 48Q0 58 46 48Q42 92 0 92Q-42 92 -46 48Z", None, (0, 92, 24, 15))
    with p.group(clip=p.clip("M-46 48Q0 58 46 48Q42 92 0 92Q-42 92 -46 48Z")):
        p.shape("M-50 40H-7V70Q-30 72 -50 62Z", WHITE, PLUM, 3.5)
        p.shape("M50 40H12V69Q34 70 50 62Z", WHITE, PLUM, 3.5)
        p.line("M-28 44V72", PLUM, 3)


def fangs(p, train):
    corners(p, 48, 46)
    d = "M-48 46Q0 58 48 46Q44 92 0 92Q-44 92 -48 46Z"
    open_mouth(p, d, None, (0, 92, 25, 16))
    for side in (-1, 1):
        p.shape(polygon([(side * 38, 49), (side * 18, 53), (side * 27, 74)]), WHITE, PLUM, 3.5)


def grin(p, train):
    corners(p, 46, 50)
    d = "M-46 50Q0 62 46 50Q42 86 0 86Q-42 86 -46 50Z"
    p.shape(d, WHITE, PLUM, 9)
    p.shape(d, p.down(WHITE, "#e4e6f6"))
    with p.group(clip=p.clip(d)):
        p.line("M-50 68Q0 80 50 68M-30 48V90M-10 50V92M10 50V92M30 48V90", "#9a94b8", 3)
    p.line(d, PLUM, 5)


def oh(p, train):
    open_mouth(p, ellipse(0, 66, 14, 18), None, (0, 80, 11, 9))


def song(p, train):
    open_mouth(
        p, "M0 44Q27 46 25 68Q24 92 0 92Q-24 92 -25 68Q-27 46 0 44Z", "M-40 40H40V54Q0 60 -40 54Z", (0, 90, 18, 13)
    )


def round_mouth(p, train):
    open_mouth(p, "M-24 56Q0 50 24 56Q26 92 0 93Q-26 92 -24 56Z", None, (0, 90, 16, 12))


def smile(p, train):
    p.line("M-40 56Q0 88 40 56", PLUM, 7)
    corners(p, 38, 56)


def half(p, train):
    p.line("M-30 64Q8 82 42 52", PLUM, 7)
    p.line("M36 48Q45 50 48 58", PLUM, 5.5)


def tongue(p, train):
    p.shape("M2 70Q4 92 16 91Q28 89 25 64Z", "#ff7d92", PLUM, 5)
    p.line("M-40 56Q0 84 40 56", PLUM, 7)


def croissant(p):
    places = [(0, 44), (20, 40), (44, 46), (62, 62), (44, 66), (20, 62), (0, 58)]
    full = places + [(-x, y) for x, y in reversed(places[1:-1])]
    p.shape(smooth(full), p.down("#ffd27a", "#d9822b"), PLUM, 6)
    for x in (-42, -25, -9, 9, 25, 42):
        p.line(f"M{x * 0.92:.0f} 45Q{x * 1.1:.0f} 52 {x * 0.9:.0f} 62", "#8a4a16", 3.5)


def moustache(p, colour):
    right = [(0, 44), (18, 36), (44, 44), (66, 54), (80, 44), (70, 68), (42, 70), (16, 60), (0, 54)]
    full = right + [(-x, y) for x, y in reversed(right[1:-1])]
    colour = dark(colour, 0.12)
    p.shape(smooth(full), p.down(light(colour, 0.25), colour, dark(colour, 0.2)), PLUM, 6)
    p.line("M16 46Q40 50 58 60M-16 46Q-40 50 -58 60", light(colour, 0.45), 4, 0.7)


MOUTHS = {
    "laugh": laugh,
    "gap": gap,
    "fangs": fangs,
    "grin": grin,
    "oh": oh,
    "song": song,
    "round": round_mouth,
    "smile": smile,
    "half": half,
    "tongue": tongue,
}
