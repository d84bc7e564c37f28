"""The pictures of the four tracks for their cards, each at its own time of day, and the frame round them."""

from random import Random

from .paper import WHITE, Picture, dark, light
from .scenery import LEAVES, Eye, along, cloud, hill, meadow, pine, shadow, track, tree
from .shapes import arc, box, cutout, ellipse, polygon, smooth

WIDE, HIGH = 680, 400


def draw():
    for name, scene in (
        ("FunnelTunnel", funnel),
        ("DaringDocks", docks),
        ("ChillyCastle", castle),
        ("RoaringFalls", falls),
    ):
        p = Picture(WIDE, HIGH)
        with p.group(clip=p.clip(box(0, 0, WIDE, HIGH))):
            scene(p)
        p.save("Textures", "TrackPreviews", name)
    frame()


def ground(p, *colours):
    p.shape(box(0, 0, WIDE, HIGH), p.down(*colours))


# Up round a giant snail, over the sheep, down a giant funnel: noon in May


def funnel(p):
    ground(p, "#2f9df2", "#8fd4ff", "#e4f7ff", "#e4f7ff")
    for x, y, size in ((-250, -150, 62), (-20, -168, 44), (120, -128, 30)):
        cloud(p, x, y, size)
    hill(p, [(-345, -6), (-180, -34), (0, -8), (160, -30), (345, -4)], ("#a8e4a0", "#7fd070"), 210)
    with p.group(178, -66, 0.92):
        bowl(p)
    hill(p, [(-345, 26), (-150, 6), (40, 20), (200, 8), (345, 26)], ("#93da5e", "#4fae45"), 210)
    for x, y, size, kind in ((-318, 26, 64, 0), (-20, 24, 46, 1), (30, 20, 40, 2), (320, 34, 66, 3)):
        tree(p, x, y, size, LEAVES[kind])
    snail(p, -150, 86, 1.0)
    eye = Eye(x=0, height=92, rise=-12, focus=330)
    track(p, eye, along([(-40, 120, 0), (10, 230, 0), (100, 380, 0), (190, 560, 0), (230, 800, 0), (170, 1000, 0)], 12))
    sheep(p, 262, 116, 0.9)
    sheep(p, 306, 150, 1.1)
    meadow(p, 4, 46, -330, -60, 132, 192)


def bowl(p):
    """The funnel, as wide as a village."""
    p.shape("M-22 20L-16 112H16L22 20Z", p.across("#ffe27a", "#ffc62e", "#d8860f"))
    p.shape("M-150 -50Q-120 20 -24 48H24Q120 20 150 -50Z", p.across("#ffe98a", "#ffd23f", "#f0a01f", "#cf7a12"))
    p.line("M-120 -8Q0 40 120 -8M-70 26Q0 46 70 26", "#b8640f", 3, 0.3)
    p.shape(ellipse(0, -50, 152, 32), "#f04e4e")
    p.shape(ellipse(0, -50, 140, 25), p.down("#e0901a", "#ffd23f", "#ffe88a"))
    p.shape(ellipse(8, -42, 84, 13), "#b8640f", opacity=0.5)
    for bx, by, colour in ((-100, -56, "#ff7ba8"), (-52, -66, "#4cc9f2"), (70, -64, "#8f6fd4")):
        p.shape(ellipse(bx, by, 9), p.ball(light(colour, 0.6), colour, dark(colour, 0.3)))


def snail(p, x, y, scale):
    with p.group(x, y, scale):
        shadow(p, 0, 0, 172, 18)
        body = smooth(
            [
                (-30, 0),
                (-128, 2),
                (-152, -34),
                (-148, -92),
                (-122, -124),
                (-92, -106),
                (-84, -58),
                (-40, -44),
                (70, -40),
                (150, -12),
                (168, 2),
                (60, 4),
            ]
        )
        p.shape(body, p.down("#fff2d4", "#ffe0ae", "#e8b07c"))
        for side, top in ((-1, -168), (1, -172)):
            sx = -122 + side * 18
            p.line(f"M{-122 + side * 7} -112L{sx} {top + 10}", "#f2c894", 9)
            p.shape(ellipse(sx, top, 21), p.ball(WHITE, WHITE, "#d4dcf0"))
            p.shape(ellipse(sx + 4, top + 3, 11), p.down("#17907e", "#5fd0a8"))
            p.shape(ellipse(sx + 4, top + 3, 6), "#1a1030")
            p.shape(ellipse(sx + 7, top - 1, 3), WHITE)
        p.line("M-142 -70Q-122 -48 -98 -72", "#a03a5a", 5)
        for cheek in (-146, -94):
            p.shape(ellipse(cheek, -76, 9), "#ff8a9a", opacity=0.7)
        for radius, colour in (
            (94, "#ff7ba8"),
            (74, "#ffe3b8"),
            (56, "#b06bf0"),
            (39, "#ffe3b8"),
            (23, "#ff7ba8"),
            (10, "#b06bf0"),
        ):
            shift = (94 - radius) * 0.14
            p.shape(
                ellipse(44 - shift, -96 + shift * 0.6, radius), p.ball(light(colour, 0.4), colour, dark(colour, 0.28))
            )
        p.line(arc(82, 296, 336, 44, -96), WHITE, 8, 0.8)


def sheep(p, x, y, scale):
    with p.group(x, y, scale * 0.42):
        shadow(p, 4, 4, 52, 10)
        for leg in (-20, -6, 10, 24):
            p.line(f"M{leg} -18V0", "#5a4660", 8)
        for bx, by, r in ((-26, -32, 18), (0, -42, 22), (24, -34, 19), (0, -24, 22)):
            p.shape(ellipse(bx, by, r), p.down(WHITE, "#dfe4f4"))
        p.shape(ellipse(-38, -42, 13, 15), "#5a4660")
        for side in (-43, -34):
            p.shape(ellipse(side, -46, 4), WHITE)
            p.shape(ellipse(side, -45, 2), "#1a1030")


# Leapfrog round a harbour full of helpful giants: the golden hour


def docks(p):
    ground(p, "#5e8fe6", "#ff9f95", "#ffcb8c", "#fff0c0")
    p.shape(ellipse(60, 6, 190, 150), p.glow("#fff6c0", 0.9, 0.12))
    p.shape(ellipse(60, -4, 34), "#fffbe0")
    for x, y, size in ((-60, -146, 40), (230, -96, 34), (-160, -80, 24)):
        cloud(p, x, y, size, ("#fff4e4", "#ffc4b0"), 0.9)
    hill(p, [(-345, 8), (-250, -34), (-120, 4), (20, 10)], ("#c79ad4", "#a884c4"), 40)
    hill(p, [(90, 12), (200, -26), (300, -14), (345, -6)], ("#c79ad4", "#a884c4"), 40)
    p.shape(box(0, 106, WIDE, 192), p.down("#5fd0cc", "#12a7b5", "#0d7f9c"))
    p.shape("M30 12H92L150 200H-50Z", p.down(("#fff6c0", 0.85), ("#fff6c0", 0.1)))
    dice = Random(4)
    for _ in range(34):
        y = dice.uniform(20, 190)
        x, w = dice.uniform(-330, 330), 8 + (y - 10) * 0.16
        p.line(f"M{x:.0f} {y:.0f}q{w / 2:.1f} {-w / 4:.1f} {w:.1f} 0t{w:.1f} 0", WHITE, 1.5 + y / 90, 0.45)
    lighthouse(p, -246, 66, 1.0)
    hooksby(p, 250, 62, 1.0)
    # the outer lane runs low, the inner one leaps over it
    eye = Eye(x=0, height=120, rise=4, focus=330)
    low = along([(-120, 170, 0), (-60, 280, 0), (30, 430, 0), (60, 640, 0), (0, 900, 0)], 12)
    track(p, eye, low, lanes=((0, "#d08a54", "#9c5a32"),), half=30)
    high = along([(96, 150, 6), (76, 240, 46), (20, 360, 74), (-70, 520, 66), (-190, 720, 20), (-330, 980, 0)], 12)
    for i in range(len(high) - 4, 2, -7):
        x, z, y = high[i]
        if y > 16:
            top, foot = eye.see(x, z, y - 4), eye.see(x, z, 0)
            wide = 330 * 13 / z
            rows = 4
            for k in range(rows):
                a = foot[1] + (top[1] - foot[1]) * k / rows
                b = foot[1] + (top[1] - foot[1]) * (k + 1) / rows
                p.shape(box(top[0], (a + b) / 2, wide * 2, abs(b - a) + 0.5, 1), "#fff2e0" if k % 2 else "#ec5a50")
    track(p, eye, high, lanes=((0, "#8f6fd4", "#5d42a0"),), half=30)
    tugboat(p, 276, 156, 0.86)


def lighthouse(p, x, y, scale):
    with p.group(x, y, scale):
        p.shape(ellipse(4, 6, 82, 18), p.down("#ffdca8", "#c8845a"))
        for i in range(5):
            low, high = -i * 34, -(i + 1) * 34
            a, b = 34 - i * 3, 34 - (i + 1) * 3
            colour = "#f0504a" if i % 2 == 0 else "#fff6e8"
            p.shape(
                polygon([(-a, low), (-b, high), (b, high), (a, low)]),
                p.across(light(colour, 0.3), colour, dark(colour, 0.32)),
            )
        p.shape(box(0, -174, 54, 10, 4), "#34508c")
        p.shape(box(0, -190, 28, 26, 4), p.across("#fffbd0", "#ffe27a", "#e0a03a"))
        p.shape("M-24 -202Q0 -236 24 -202Z", p.across("#ff7a6a", "#e0403e", "#a82a34"))
        p.shape(ellipse(0, -222, 5), "#ffd23a")
        p.shape("M10 -196L190 -236V-150L10 -184Z", p.across(("#fff6b0", 0.7), ("#fff6b0", 0)))


def hooksby(p, x, y, scale):
    """The crane; he hands over a bath with a duck in it."""
    with p.group(x, y, scale):
        for leg in (-26, 26):
            p.shape(box(leg, -38, 12, 86), p.across("#ff7a6a", "#e0403e", "#a82a34"))
        p.line("M-26 0L26 -70M26 0L-26 -70", "#c8343a", 5)
        p.shape(box(0, -84, 88, 14, 5), "#34508c")
        p.line("M0 -128L-196 -196", "#d8860f", 15)
        p.line("M0 -130L-196 -198", "#ffd23a", 9)
        for i in range(1, 7):
            p.line(f"M{-i * 28} {-130 - i * 9.7:.0f}l8 7", "#d8860f", 3)
        p.shape(box(0, -120, 68, 58, 12), p.across("#ffe98a", "#ffc62e", "#d8860f"))
        p.shape(box(0, -152, 78, 10, 5), "#e0403e")
        for side in (-13, 11):
            p.shape(ellipse(side, -126, 11, 12), WHITE)
            p.shape(ellipse(side - 4, -124, 6), "#2f6fd8")
            p.shape(ellipse(side - 4, -124, 3.2), "#1a1030")
        p.line("M-14 -106Q-2 -96 12 -107", "#7a2a1a", 4.5)
        p.line("M-188 -194V-140", "#5a4a60", 3.5)
        with p.group(-188, -122):
            p.shape(ellipse(6, -18, 11, 9), "#ffd23a")
            p.shape(ellipse(-4, -28, 8), "#ffd23a")
            p.shape("M-11 -29L-20 -26L-11 -23Z", "#ff8a2a")
            p.shape(ellipse(-6, -30, 1.8), "#1a1030")
            p.shape("M-32 -14H32Q34 16 8 18H-8Q-34 16 -32 -14Z", p.down(WHITE, "#d4dcf0"))
            for bx, r in ((-22, 7), (-12, 8), (20, 8), (28, 6)):
                p.shape(ellipse(bx, -16, r), WHITE, opacity=0.95)


def tugboat(p, x, y, scale):
    with p.group(x, y, scale):
        p.shape(ellipse(0, 14, 76, 10), WHITE, opacity=0.5)
        p.shape(box(-6, -44, 22, 30, 4), p.across("#ff7a6a", "#e0403e", "#a82a34"))
        p.shape(box(-4, -20, 54, 30, 7), p.down("#ffe98a", "#ffc62e"))
        for side in (-12, 6):
            p.shape(ellipse(side, -22, 7, 8), WHITE)
            p.shape(ellipse(side - 2, -21, 3.4), "#1a1030")
        p.line("M-10 -11Q-3 -6 5 -11", "#7a2a1a", 3)
        p.shape("M-66 -10H68Q60 16 40 18H-40Q-60 14 -66 -10Z", p.down("#5fa8f4", "#2f62c4"))
        p.line("M-62 -8H64", "#fff6e8", 5)


# Out of a castle window and home by toboggan: a blue night


def castle(p):
    ground(p, "#171b52", "#34409c", "#5f78dc", "#8ea6f0")
    for d, opacity in (
        ("M-340 -120Q-180 -190 0 -130T340 -150V-80Q180 -60 0 -84T-340 -56Z", 0.34),
        ("M-340 -86Q-160 -132 20 -92T340 -108V-64Q160 -40 0 -62T-340 -30Z", 0.28),
    ):
        p.shape(d, p.down(("#5cffc8", 0), ("#5cffc8", 0.9), ("#5cffc8", 0)), opacity=opacity)
    p.shape(ellipse(-226, -128, 62), p.glow("#fff2c4", 0.6, 0.4))
    p.shape(ellipse(-226, -128, 31), p.ball(WHITE, "#fff2c4", "#f0d898"))
    hill(p, [(-345, 24), (-200, 2), (-40, 22), (140, 0), (345, 22)], ("#b4c8f8", "#8fa8ea"), 210)
    for x, y, size in ((-312, 30, 62), (-262, 24, 52), (-216, 30, 46), (216, 24, 50), (268, 28, 62), (318, 32, 54)):
        pine(p, x, y, size, ("#86a8e6", "#3f60b4"), snow=True)
    for x, y, wide, high, roof in (
        (-122, 34, 44, 100, "#e0538f"),
        (124, 34, 44, 94, "#6c4fd0"),
        (-70, 30, 38, 124, "#6c4fd0"),
        (74, 30, 38, 130, "#e0538f"),
        (2, 26, 52, 142, "#6c4fd0"),
    ):
        tower(p, x, y, wide, high, roof)
    p.shape(box(0, 4, 190, 88, 4), p.down("#c4d0fa", "#8fa2e6"))
    for i in range(7):
        p.shape(box(-84 + i * 28, -46, 16, 16, 2), "#c4d0fa")
    # the rose window the trains burst out of
    p.shape(ellipse(0, 0, 42), "#ffd877")
    for i, colour in enumerate(("#ff6f8e", "#ffb52e", "#fff2a0", "#6ee08a", "#5cc8ff", "#b48cff")):
        with p.group(0, 0, turn=i * 60):
            p.shape("M0 0L-18 -32A37 37 0 0 1 18 -32Z", colour, "#ffe9a8", 3)
    p.shape(ellipse(0, 0, 9), "#fff6d0", "#e0a83a", 3)
    p.line(ellipse(0, 0, 42), "#e0a83a", 6)
    hill(p, [(-345, 74), (-190, 52), (-60, 44), (60, 44), (190, 54), (345, 72)], ("#f4f8ff", "#c2d4fa", "#9cb4f0"), 210)
    eye = Eye(x=0, height=105, rise=-10, focus=330)
    slide = along([(0, 130, 0), (0, 230, 4), (0, 360, 22), (0, 520, 52), (0, 640, 58)], 12)
    for side in (-1, 1):
        wall = [eye.see(side * 76, z, y) for _, z, y in slide]
        rim = [eye.see(side * 80, z, y + 30) for _, z, y in slide]
        p.shape(polygon(wall + rim[::-1]), p.down("#bfe8ff", "#7cc0f4"))
    track(p, eye, slide, bed=("#dff4ff", "#b0dcfa"), half=66, night=0.12)
    snowman(p, 236, 128, 0.92)
    for x, y, size in ((-300, 130, 92), (-232, 92, 64), (318, 176, 96)):
        pine(p, x, y, size, ("#8fb4ee", "#4468bc"), snow=True)
    dice = Random(11)
    for _ in range(90):
        p.shape(ellipse(dice.uniform(-336, 336), dice.uniform(-196, 190), dice.uniform(1, 3.2)), WHITE, opacity=0.85)


def tower(p, x, y, wide, high, roof):
    with p.group(x, y):
        p.shape(box(0, -high / 2, wide, high, 3), p.across("#dce4ff", "#a9b8ee", "#7286d4"))
        p.shape(box(0, -high, wide + 10, 10, 4), "#c4d0fa")
        tall = wide * 1.55
        p.shape(
            f"M0 {-high - tall}L{wide / 2 + 8} {-high - 3}Q0 {-high + 7} {-wide / 2 - 8} {-high - 3}Z",
            p.across(light(roof, 0.35), roof, dark(roof, 0.35)),
        )
        p.shape(
            f"M0 {-high - tall}L{wide * 0.19} {-high - tall * 0.66}Q0 {-high - tall * 0.56} {-wide * 0.19} {-high - tall * 0.66}Z",
            WHITE,
            opacity=0.92,
        )
        p.shape(ellipse(0, -high - tall, 4), "#ffd877")
        for k in range(int(high // 62)):
            wy = -high + 26 + k * 42
            p.shape(f"M-6 {wy + 12}V{wy}A6 6 0 0 1 6 {wy}V{wy + 12}Z", "#ffd877")


def snowman(p, x, y, scale):
    """Just about to sneeze."""
    with p.group(x, y, scale):
        shadow(p, 4, 2, 66, 12)
        for by, r in ((-36, 46), (-98, 33)):
            p.shape(ellipse(0, by, r), p.ball(WHITE, "#eaf2ff", "#a4bcf0"))
        p.line("M-27 -78Q0 -64 27 -78L34 -48", "#f0404e", 11)
        for side in (-11, 11):
            p.line(f"M{side - 6} -106Q{side} -100 {side + 6} -106", "#2c2a5a", 4)
        p.shape("M0 -100L-44 -92L0 -88Z", p.across("#ff8a2a", "#ffb04a"))
        p.shape(ellipse(4, -80, 5, 6), "#5a3a6a")
        p.shape(box(0, -128, 56, 9, 4), "#34408c")
        p.shape(box(0, -146, 36, 32, 5), p.across("#5a6ad0", "#34408c"))
        p.shape(box(0, -136, 36, 7), "#f0404e")


# In one ear of a sleeping giant, out of the other, then down his nose: sunrise mist


def falls(p):
    ground(p, "#7fc0f5", "#c9c8f7", "#ffd6dc", "#fff1e4")
    for i, colour in enumerate(("#ff8f8f", "#ffc48a", "#fff09a", "#a8eaa8", "#9cd4ff", "#c8b0ff")):
        p.line(arc(290 - i * 12, -90, 90, 0, 110), colour, 12.5, 0.5, cap="butt")
    for x, y, size in ((-268, -142, 42), (262, -150, 50)):
        cloud(p, x, y, size, (WHITE, "#ffdce4"))
    cliff = "M-345 -66Q-250 -84 -150 -72T0 -84T150 -72T345 -66V70H-345Z"
    p.shape(cliff, p.down("#e08a68", "#c9745c", "#a85848"))
    for x in (-300, -140, 136, 306):
        p.line(f"M{x} -50L{x + 8} 40", "#8f4a42", 5, 0.35)
    p.shape(
        "M-345 -58Q-250 -76 -150 -64T0 -76T150 -64T345 -58V-76Q250 -104 150 -92T0 -104T-150 -92T-345 -76Z",
        p.down("#a5db62", "#3e9e58"),
    )
    for side in (-1, 1):
        waterfall(p, side * 224, -78, 96, 148)
    giant(p)
    hill(p, [(-345, 66), (-200, 56), (-90, 74), (90, 74), (200, 56), (345, 66)], ("#b4e46a", "#5cb454", "#3e9e58"), 210)
    p.shape("M-130 72Q0 60 130 72Q190 120 250 204H-250Q-190 120 -130 72Z", p.down("#bff4fc", "#4fcbe6", "#2fa4d4"))
    for side in (-1, 1):
        for k in range(4):
            p.shape(ellipse(side * (190 + k * 22), 70 + (k % 2) * 4, 19, 11), WHITE, opacity=0.9)
    eye = Eye(x=0, height=105, rise=-10, focus=330)
    slide = along([(0, 130, 0), (0, 230, 6), (0, 340, 36), (0, 450, 100), (0, 540, 186)], 11)
    for side in (-1, 1):
        wall = [eye.see(side * 74, z, y) for _, z, y in slide]
        rim = [eye.see(side * 78, z, y + 24) for _, z, y in slide]
        p.shape(polygon(wall + rim[::-1]), p.down("#d8f8ff", "#7cd4ee"))
    track(p, eye, slide, bed=("#d4f6ff", "#a4e2f4"), half=64)
    for x, y, size, kind in (
        (-300, 108, 84, 0),
        (-252, 84, 58, 3),
        (296, 104, 80, 1),
        (328, 150, 100, 0),
        (-322, 170, 104, 3),
    ):
        tree(p, x, y, size, LEAVES[kind])


def waterfall(p, x, top, wide, high):
    p.shape(
        f"M{x - wide / 2} {top + 6}Q{x} {top - 12} {x + wide / 2} {top + 6}L{x + wide * 0.58} {top + high}H{x - wide * 0.58}Z",
        p.down("#f2feff", "#a8ecf8", "#6fd8ee"),
    )
    for k in range(7):
        a = x - wide / 2 + (k + 0.5) * wide / 7
        b = x + (a - x) * 1.14
        p.line(f"M{a:.0f} {top + 8}L{b:.0f} {top + high - 4}", WHITE if k % 2 else "#7fd4ee", 5, 0.8)


def giant(p):
    """He sleeps, and smiles."""
    skin = "#f0a478"
    for side in (-1, 1):
        p.shape(ellipse(side * 138, -8, 27, 44), p.ball(light(skin, 0.3), skin, dark(skin, 0.3)))
        p.shape(ellipse(side * 140, -4, 15, 29), "#6a3844")
    p.shape(
        "M-132 -30Q-130 -148 0 -152Q130 -148 132 -30Q132 60 82 92H-82Q-132 60 -132 -30Z",
        p.ball(light(skin, 0.42), skin, dark(skin, 0.28), y=0.25),
    )
    for side in (-1, 1):
        p.shape(ellipse(side * 76, -34, 33, 27), p.ball(light(skin, 0.5), light(skin, 0.1), dark(skin, 0.15)))
        p.line(f"M{side * 44} -26Q{side * 76} -2 {side * 108} -28", "#7a3c44", 6)
        for k in (-22, 0, 22):
            p.line(f"M{side * (76 + k)} {-15 - abs(k) * 0.18:.0f}l{side * k * 0.2:.0f} 9", "#7a3c44", 4)
        for k, (bx, by, r) in enumerate(((46, -76, 13), (66, -84, 16), (90, -78, 14), (106, -70, 10))):
            p.shape(ellipse(side * bx, by, r), p.ball("#a5db62", "#5cb454", "#3e9e58"))
        p.shape(ellipse(side * 96, 18, 24, 18), "#ff7a72", opacity=0.35)
        p.line(f"M{side * 64} 42Q{side * 92} 50 {side * 104} 30", "#7a3c44", 6)
    for bx, by, r in ((-70, -136, 20), (-34, -152, 25), (10, -158, 28), (52, -148, 24), (84, -130, 17)):
        p.shape(ellipse(bx, by, r), p.ball("#a5db62", "#5cb454", "#3e9e58"))


# The frame: a border in grey, which the game colours with a ramp, its screws, and a plate for the name


def frame():
    p = Picture(716, 532)
    window = cutout(0, -28, 620, 356, 30)
    p.shape(box(0, 8, 690, 506, 50) + window, "#3a3a3a", "#161616", 13)
    p.shape(box(0, -4, 690, 490, 50) + window, p.down("#c4c4c4", "#848484", "#646464"), "#161616", 12)
    p.line(box(0, -4, 668, 468, 41), "#ececec", 5, 0.9)
    p.line("M-280 -238H-130M-108 -238h0.1", WHITE, 7)
    p.save("TrackCards", "Frame")
    p = Picture(600, 92)
    p.shape(box(0, 0, 560, 70, 35), "#3c3c3c", opacity=0.55)
    p.save("TrackCards", "Title")
    p = Picture(50)
    p.shape(ellipse(0, 2, 17), "#26305a", "#26305a", 7)
    p.shape(ellipse(0, 0, 17), p.ball(WHITE, "#c3cde0", "#8796b6"), "#26305a", 5)
    p.line("M-9 -6L9 6", "#26305a", 5.5)
    p.save("TrackCards", "Screw")
    p = Picture(800, 616)
    for i in range(12):
        p.line(box(0, 0, 694, 510, 50), "#fff08a", 12 + i * 8, 0.05 + 0.09 * (1 - i / 12))
    p.save("TrackCards", "Glow")
