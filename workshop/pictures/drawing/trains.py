"""The eighteen trains from the front. The face is a disc of radius 100 round (0, 0); the rails lie at 232."""

from contextlib import contextmanager

from .faces import TRAINS, face, features
from .paper import CREAM, PLUM, WHITE, Picture, dark, light, mix
from .shapes import at, box, ellipse, polygon, smooth, star

LINE = 8


class Rim(Picture):
    """Draws only the silhouette of each shape, in plum and a little larger."""

    def __init__(self, picture, extra):
        self._marks, self._defs, self._extra, self._hidden = picture._marks, picture._defs, extra, 0

    def shape(self, d, paint="none", line=None, width=0, *_, **__):
        if line and paint != "none" and not self._hidden:
            super().shape(d, PLUM, PLUM, width + self._extra)

    @contextmanager
    def group(self, *place, clip=None, **more):
        self._hidden += clip is not None
        with super().group(*place, **more):
            yield
        self._hidden -= clip is not None


def train(p, name, rim=9):
    """The whole train, with an outer line thicker than the inner ones."""
    one = TRAINS[name]
    if rim:
        DRAWINGS[name](Rim(p, rim * 2), one)
    DRAWINGS[name](p, one)


def part(p, d, colour, across=False, width=LINE):
    if across:
        p.shape(d, p.across(dark(colour, 0.25), light(colour, 0.25), dark(colour, 0.4)), PLUM, width)
    else:
        p.shape(d, p.down(light(colour, 0.3), colour, dark(colour, 0.4)), PLUM, width)


def ball(p, x, y, radius, colour):
    p.shape(ellipse(x, y, radius), p.ball(light(colour, 0.55), colour, dark(colour, 0.4)), PLUM, LINE)
    p.shape(ellipse(x - radius * 0.32, y - radius * 0.38, radius * 0.28, radius * 0.19), WHITE, opacity=0.95)


def wheels(p, x=92, top=160):
    for side in (-1, 1):
        part(p, box(side * x, (top + 232) / 2, 42, 232 - top, 15), "#2f3142")
        p.line(f"M{side * x - 10} {top + 22}V{214}", "#5a5d78", 5, 0.8)


def beam(p, colour, balls, y=136, stripes=None, wide=168, high=40, buffer=24):
    part(p, box(0, y, wide, high, 11), colour)
    if stripes:
        for x in (-38, 0, 38):
            p.shape(f"M{x - 15} {y - 13}H{x + 3}L{x + 13} {y + 13}H{x - 5}Z", stripes)
    else:
        p.line(f"M{-wide / 2 + 40} {y - 9}h26", WHITE, 6, 0.6)
    for side in (-1, 1):
        ball(p, side * wide / 2 * 1.04, y, buffer, balls)


def voren(p, t):
    wheels(p, 106)
    part(p, box(0, 16, 206, 250, 6), t.body)
    roof = "M-160 -104Q-140 -168 0 -176Q140 -168 160 -104Q162 -94 146 -96L96 -104H-96L-146 -96Q-162 -94 -160 -104Z"
    part(p, roof, t.dark)
    p.line("M-118 -134Q-94 -152 -56 -158", WHITE, 7, 0.5)
    part(p, "M-58 -200H58Q40 -160 38 -104H-38Q-40 -160 -58 -200Z", t.dark)
    part(p, box(0, -212, 156, 32, 14), t.accent)
    p.line("M-58 -218H10", WHITE, 7, 0.85)
    face(p, t, outline=LINE / 2)
    part(p, "M-102 152H102L80 214H-80Z", t.accent)
    for x in (-54, -27, 0, 27, 54):
        p.line(f"M{x} 170L{x * 0.84:.0f} 202", mix(t.accent, "#7a4a10", 0.6), 6)
    beam(p, t.body, t.accent, stripes=CREAM)
    p.shape(star(38, y=-140), p.down("#ffe680", "#f08a12"), PLUM, LINE)
    p.shape(ellipse(0, -139, 12), "#fffbe0", PLUM, 5)


def peldor(p, t):
    wheels(p, 88)
    part(p, box(0, 20, 196, 230, 8), t.dark)
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            awning = "M62 -128H142L158 -66Q158 -46 142 -46T126 -54T96 -50T70 -54Z"
            p.shape(awning, CREAM, PLUM, LINE)
            p.shape("M62 -128H88L96 -52Q82 -42 70 -54Z", t.accent)
            p.shape("M114 -128H142L158 -66Q158 -46 142 -46Q128 -48 126 -58Z", t.accent)
            p.shape(awning, "none", PLUM, LINE)
            p.line("M66 -86L148 -86", PLUM, 4)
    part(p, "M-58 -190H58L50 -96H-50Z", "#eef0f8")
    puff = smooth(
        [
            (-58, -160),
            (-96, -172),
            (-104, -210),
            (-70, -238),
            (-42, -262),
            (0, -276),
            (42, -262),
            (70, -238),
            (104, -210),
            (96, -172),
            (58, -160),
            (0, -152),
        ]
    )
    p.shape(puff, p.down(WHITE, "#fffaf0", "#e2dcea"), PLUM, LINE)
    p.line("M-22 -206V-178M22 -206V-178", "#d8c4b4", 5)
    p.line("M-84 -202Q-82 -220 -64 -226", WHITE, 8)
    face(p, t, outline=LINE / 2)
    beam(p, t.accent, "#ffe3a8", stripes=CREAM, wide=176)


def dumlo(p, t):
    wheels(p, 92)
    part(p, "M-84 -234Q-62 -150 -66 -104H66Q62 -150 84 -234Z", t.body, across=True)
    p.shape(ellipse(0, -234, 84, 15), p.down(dark(t.dark, 0.5), t.dark), PLUM, LINE)
    belly = smooth(
        [
            (0, -140),
            (90, -122),
            (152, -54),
            (160, 24),
            (126, 96),
            (70, 130),
            (0, 136),
            (-70, 130),
            (-126, 96),
            (-160, 24),
            (-152, -54),
            (-90, -122),
        ]
    )
    part(p, belly, t.body)
    for x, y, r in (
        (10, -126, 10),
        (98, -94, 15),
        (-92, -98, 11),
        (140, 12, 15),
        (-136, 26, 13),
        (114, 84, 9),
        (-118, 92, 8),
    ):
        p.shape(ellipse(x, y, r), "#ffe9c2")
    p.line("M-136 -30Q-126 -72 -98 -94", WHITE, 8, 0.75)
    with p.group(0, 6, 0.84):
        face(p, t, outline=LINE / 2)
    beam(p, t.accent, t.body, y=138, wide=176)


def roska(p, t):
    wheels(p, 74, 176)
    part(p, box(0, -184, 42, 90, 6), t.dark)
    part(p, box(0, -214, 58, 48, 12), t.accent)
    p.shape(ellipse(0, -214, 17, 14), p.down("#1d3578", "#4a78d8"), PLUM, 6)
    part(p, ellipse(0, 20, 168), t.dark)
    for i in range(10):
        colour = t.accent if i % 2 else "#e6f2ff"
        turn = i * 36
        places = [
            at(turn - 13, 84, 0, 20),
            at(turn - 17, 122, 0, 20),
            at(turn - 8, 152, 0, 20),
            at(turn + 10, 154, 0, 20),
            at(turn + 22, 136, 0, 20),
            at(turn + 14, 84, 0, 20),
        ]
        p.shape(smooth(places), p.down(light(colour, 0.2), colour, dark(colour, 0.12)), PLUM, 6)
    with p.group(0, 20, 0.76):
        face(p, t, outline=LINE / 2)


def tulka(p, t):
    wheels(p, 92)
    for side in (-1, 1):
        p.shape(
            polygon([(side * 6, -228), (side * 20, -228), (side * 72, -126), (side * 56, -126)]), "#c3c9dc", PLUM, 6
        )
    part(p, box(0, -240, 190, 24, 11), t.accent)
    part(p, box(0, 0, 196, 256, 10), t.body)
    for side in (-1, 1):
        p.shape(box(side * 44, -94, 64, 52, 8), p.slant("#e8f6ff", "#8fc6f0"), PLUM, LINE)
        p.line(f"M{side * 44 - 12} -78L{side * 44 + 10} -106", WHITE, 6, 0.9)
    part(
        p,
        "M-122 -134Q-110 -170 0 -172Q110 -170 122 -134Q122 -126 110 -128Q0 -142 -110 -128Q-122 -126 -122 -134Z",
        t.dark,
    )
    for x, colour in zip(
        (-108, -72, -36, 0, 36, 72, 108), ("#f0464e", "#4cc9f2", "#6edc3c", "#ff8a2a", "#f0464e", "#4cc9f2", "#6edc3c")
    ):
        ball(p, x, -128, 11, colour)
    part(p, box(0, 20, 172, 190, 40), t.body)
    with p.group(0, 24, 0.76):
        face(p, t, outline=LINE / 2)
    beam(p, t.dark, t.accent, y=146, stripes=t.body, wide=178)


def brannok(p, t):
    wheels(p, 104)
    part(p, box(0, 10, 232, 240, 6), t.body)
    part(p, "M-130 -156H130L160 -112Q162 -102 150 -102H-150Q-162 -102 -160 -112Z", t.dark)
    part(p, "M-48 -216H48L68 -170L36 -104H-36L-68 -170Z", t.dark)
    p.line("M-64 -166H64", t.accent, 7)
    part(p, box(0, -226, 124, 26, 12), t.accent)
    for side in (-1, 1):
        ball(p, side * 108, 140, 28, t.accent)
    with p.group(0, 4, 0.9):
        face(p, t, outline=LINE / 2)
    beard = "M-96 84Q0 148 96 84Q100 168 60 200Q24 222 0 230Q-24 222 -60 200Q-100 168 -96 84Z"
    colour = "#dc7a34"
    part(p, beard, colour)
    p.line(
        "M-62 122Q-60 162 -44 184M-24 136Q-22 176 -14 200M24 136Q22 176 14 200M62 122Q60 162 44 184",
        dark(colour, 0.45),
        6,
    )


def quillo(p, t):
    wheels(p, 90)
    feather = "M0 -252Q72 -200 82 -96L44 -100L84 -76Q84 -40 70 -10H-70L-86 -74L-50 -84L-88 -92Q-84 -190 0 -252Z"
    p.shape(feather, p.down("#27d0bc", t.accent, "#0d8a80"), PLUM, LINE)
    with p.group(clip=p.clip(feather)):
        p.shape("M-100 -260H100V-176H-100Z", "#ffe14a")
        p.line("M-100 -176H100", "#fff6c8", 4)
    p.line(
        "M0 -222V-60M0 -196L-34 -220M0 -196L34 -220M0 -150L-52 -188M0 -150L52 -188M0 -104L-60 -146M0 -104L60 -146",
        "#e6fff6",
        7,
        0.85,
    )
    part(p, box(0, 112, 226, 32, 15), t.body)
    with p.group(0, 8, 0.9):
        face(p, t, outline=LINE / 2)
    beam(p, "#5a3018", t.accent, y=142, wide=150, high=34, buffer=18)


def winsa(p, t):
    wheels(p, 80)
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            fin = "M96 62Q150 92 162 138Q160 146 148 142L84 132Z"
            p.shape(fin, p.down("#ff7a86", "#f0405a"), PLUM, LINE)
            p.shape("M94 70L116 84L106 134L84 131Z", t.accent)
    tail = "M0 -206Q34 -168 34 -104H-34Q-34 -168 0 -206Z"
    p.shape(tail, p.down("#ff7a86", "#f0405a"), PLUM, LINE)
    p.shape("M-34 -124L0 -148L34 -124V-104H-34Z", t.accent)
    part(p, box(0, 138, 196, 40, 18), t.dark)
    for side in (-1, 1):
        ball(p, side * 72, 138, 15, t.accent)
    face(p, t, outline=LINE / 2)


def treva(p, t):
    wheels(p, 92, 172)
    part(p, box(0, 42, 200, 200, 4), "#f3e6d2")
    part(p, box(0, 86, 120, 110, 4), t.body)
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            part(p, "M0 -148L166 -14L136 26L0 -84Z", t.body)
    part(p, "M-44 -206H44L34 -104H-34Z", t.dark, across=True)
    part(p, box(0, -216, 104, 28, 12), t.accent)
    p.line("M-34 -221H4", WHITE, 6, 0.85)
    with p.group(0, 4, 0.86):
        face(p, t, outline=LINE / 2)
    beam(p, t.accent, t.body, y=140, wide=176)
    p.shape(ellipse(0, 212, 10), p.down("#8a4a16", "#5a2a0c"), PLUM, LINE)
    p.shape(
        "M-14 150Q0 132 14 150Q30 162 30 190L42 206H-42L-30 190Q-30 162 -14 150Z",
        p.across("#fff0a0", "#ffd23a", "#c8860f"),
        PLUM,
        LINE,
    )
    p.line("M-14 166Q-18 178 -18 190", WHITE, 6, 0.8)


def domarino(p, t):
    wheels(p, 70)
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            part(p, polygon([(112, 0), (164, -32), (164, 32)]), t.accent)
    part(p, box(0, -188, 26, 70, 6), t.accent)
    part(p, ellipse(0, -224, 27), t.accent)
    p.shape(ellipse(0, -224, 16), p.down("#d8f4ff", "#5aa8e8"), PLUM, 6)
    p.shape(ellipse(0, -224, 7), "#1a1030")
    part(p, "M-46 -166H46Q60 -162 64 -140L74 -96H-74L-64 -140Q-60 -162 -46 -166Z", t.body)
    part(p, box(0, -110, 128, 18, 4), t.accent)
    part(p, box(0, 140, 164, 34, 15), t.dark)
    face(p, t, outline=LINE / 2)
    for side in (-1, 1):
        ball(p, side * 76, 140, 15, t.accent)
        with p.group(0, 138, stretch=(side, 1)):
            p.shape("M4 0L38 -22Q44 0 38 22Z", p.down("#ff5a5a", "#c8142e"), PLUM, LINE)
    ball(p, 0, 138, 11, "#f0404a")


def renzu(p, t):
    wheels(p, 84, 158)
    hull = "M-146 140V-46Q-140 -146 0 -150Q140 -146 146 -46V140Z"
    part(p, hull, t.body)
    p.line("M-122 -40Q-114 -104 -54 -122", WHITE, 9, 0.8)
    arch = "M-110 130V-20Q-104 -110 0 -112Q104 -110 110 -20V130Z"
    p.shape(arch, p.down(light(t.skin, 0.4), t.skin, mix(t.skin, "#e08a5a", 0.3)), t.accent, 13)
    with p.group(0, 14, 1.12):
        features(p, t)
    part(p, box(0, 142, 316, 36, 15), t.dark)
    p.line("M-132 136H-84", WHITE, 6, 0.4)


def plox(p, t):
    wheels(p, 96)
    p.line("M-10 -140L20 -152L-20 -168L22 -184L-14 -200L4 -212", PLUM, 22)
    p.line("M-10 -140L20 -152L-20 -168L22 -184L-14 -200L4 -212", "#c8cede", 10)
    ball(p, 4, -226, 27, t.accent)
    part(p, box(0, 0, 264, 262, 50), t.body)
    p.line("M-88 -114H-8", WHITE, 9, 0.85)
    p.shape(box(0, 4, 212, 206, 44), t.dark, PLUM, LINE)
    p.shape(box(0, 4, 188, 182, 34), p.ball(light(t.skin, 0.5), t.skin, mix(t.skin, "#f0a860", 0.35)))
    with p.group(0, 4, 0.94):
        features(p, t)
    beam(p, t.accent, t.body, y=140, wide=196, buffer=27)


def soraku(p, t):
    wheels(p, 76, 168)
    part(p, "M-128 -74Q-134 -236 0 -240Q134 -236 128 -74L142 146H-142Z", t.body)
    foam = "M-126 -138Q-122 -238 0 -242Q122 -238 126 -138Q114 -124 100 -138Q84 -156 66 -138Q50 -122 32 -138Q0 -162 -32 -138Q-50 -122 -66 -138Q-84 -156 -100 -138Q-114 -124 -126 -138Z"
    p.shape(foam, p.down(WHITE, WHITE, "#c4d6f4"), PLUM, LINE)
    part(p, "M-62 -142H62L36 -96H-36Z", "#ffffff")
    p.shape("M0 -194L42 -142H-42Z", p.across(WHITE, "#e6e8f4"), PLUM, 6)
    p.line("M0 -184V-144", "#f0464e", 5)
    with p.group(0, 10, 0.9):
        face(p, t, outline=LINE / 2)
    part(p, box(0, 146, 284, 40, 15), t.dark)
    for side in (-1, 1):
        ball(p, side * 84, 146, 17, t.accent)


def zibb(p, t):
    wheels(p, 78)
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            part(p, "M96 44L172 104Q186 124 164 132L70 142Z", t.accent)
    part(p, box(0, -170, 42, 130, 18), t.accent, across=True)
    p.line("M44 -116Q52 -160 78 -178", PLUM, 21)
    p.line("M44 -116Q52 -160 78 -178", "#c8cede", 9)
    p.shape(star(38, x=88, y=-204, turn=14), p.down("#fff2a0", "#ffc21f"), PLUM, LINE)
    part(p, box(0, 138, 176, 34, 15), t.dark)
    for side in (-1, 1):
        ball(p, side * 70, 138, 15, t.accent)
    face(p, t, outline=LINE / 2)


def kroven(p, t):
    wheels(p, 110, 172)
    part(p, box(0, 20, 256, 230, 40), t.body)
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            part(p, "M58 -92Q98 -156 140 -222Q160 -244 174 -214Q170 -130 118 -56Z", t.accent)
            if side < 0:
                p.line("M142 -190Q116 -150 96 -116", WHITE, 9, 0.6)
    part(p, "M-46 -100Q-30 -150 -12 -200Q0 -220 12 -200Q30 -150 46 -100Z", t.accent)
    face(p, t, outline=LINE / 2)
    for x in (-98, -59, -20, 20, 59, 98):
        p.shape(f"M{x - 19} 158H{x + 19}L{x} 212Z", p.down(WHITE, "#f4ead0"), PLUM, LINE)
    part(p, box(0, 138, 300, 46, 18), t.dark)
    for side in (-1, 1):
        ball(p, side * 116, 138, 22, t.accent)


def orlette(p, t):
    wheels(p, 96)
    part(p, box(0, 20, 216, 240, 4), t.dark)
    tent = [(0, -222), (160, -96), (-160, -96)]
    p.shape(polygon(tent), "#fff4e0", PLUM, LINE)
    edges = [-160 + i * 320 / 9 for i in range(10)]
    for i in range(0, 9, 2):
        p.shape(polygon([(0, -222), (edges[i + 1], -96), (edges[i], -96)]), p.down(light(t.body, 0.2), "#e0709c"))
    for i in range(9):
        a, b = edges[i], edges[i + 1]
        colour = "#a8265e" if i % 2 == 0 else "#ffd36b"
        p.shape(f"M{a:.1f} -96H{b:.1f}V-82Q{(a + b) / 2:.1f} -56 {a:.1f} -82Z", colour, PLUM, 6)
    p.shape(polygon(tent), "none", PLUM, LINE)
    p.line("M0 -226V-262", PLUM, 14)
    p.shape("M2 -266L52 -250L2 -236Z", p.across("#ff5a5a", "#d8142e"), PLUM, LINE)
    ball(p, 0, -224, 13, t.accent)
    face(p, t, outline=LINE / 2)
    beam(p, t.dark, t.accent, stripes=t.body, wide=176)


def olka(p, t):
    wheels(p, 76, 170)
    part(p, box(0, -176, 18, 84, 4), "#c3c9dc")
    part(p, ellipse(0, -188, 54, 19), t.accent)
    ball(p, 0, -232, 20, t.accent)
    part(p, box(0, 4, 246, 250, 12), t.body)
    part(
        p,
        "M-150 -116Q-140 -158 0 -162Q140 -158 150 -116Q150 -104 132 -106Q0 -122 -132 -106Q-150 -104 -150 -116Z",
        t.dark,
    )
    face(p, t, outline=LINE / 2)
    for side in (-1, 1):
        ball(p, side * 100, 84, 17, "#fff2b0")
    part(p, box(0, 140, 272, 42, 17), t.accent)
    p.line("M-106 133H-56", WHITE, 7, 0.7)


def haldo(p, t):
    wheels(p, 98)
    part(p, box(0, 20, 214, 240, 6), t.body)
    for x in (-25, 0, 25):
        part(p, box(x, -176, 25, 110, 3), t.accent if x else t.dark)
    part(p, box(0, -220, 108, 44, 18), t.dark)
    p.line("M-30 -226H4", WHITE, 7, 0.6)
    part(
        p, "M-138 -98Q-116 -142 0 -146Q116 -142 138 -98Q140 -86 124 -88L92 -94H-92L-124 -88Q-140 -86 -138 -98Z", t.dark
    )
    p.shape(ellipse(0, -146, 86), p.glow("#ffe27a", 0.75))
    p.shape(box(0, -142, 66, 58, 8), p.ball("#fffde8", "#ffe88a", "#ffc83a"), PLUM, LINE)
    part(p, "M-24 -190H24L38 -168H-38Z", t.dark)
    face(p, t, outline=LINE / 2)
    part(p, box(0, -110, 84, 18, 8), t.dark)
    beam(p, t.accent, t.body, stripes=t.dark, wide=176, buffer=25)


DRAWINGS = {name: globals()[name.lower()] for name in TRAINS}
