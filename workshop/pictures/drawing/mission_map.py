"""The island with its four regions, and what flies, floats and turns on it."""

from math import cos, pi, sin
from random import Random

from .paper import PLUM, WHITE, Picture, dark, light, mix
from .scenery import LEAVES, cloud, house, pine, shadow, tree
from .shapes import box, ellipse, point, polygon, smooth
from .tracks import bowl, giant, snail, tower, tugboat, waterfall

WIDE, HIGH = 1820, 768
COAST = [
    (-610, -150),
    (-560, -262),
    (-400, -318),
    (-210, -300),
    (-60, -322),
    (130, -304),
    (300, -286),
    (398, -190),
    (392, -60),
    (420, 60),
    (380, 176),
    (260, 232),
    (120, 262),
    (-60, 250),
    (-220, 290),
    (-420, 296),
    (-560, 236),
    (-630, 110),
    (-600, -10),
]
# centre, half width and half height of the railway that joins the regions
LOOP = (-118, 2, 378, 168)


def draw():
    island()
    ornaments()
    birds()
    balloons()
    border()


def island():
    p = Picture(WIDE, HIGH)
    p.shape(box(0, 0, WIDE, HIGH), p.down("#6fd4ff", "#38b4f8", "#2f96ea"))
    dice = Random(2)
    for _ in range(120):
        x, y = dice.uniform(-890, 890), dice.uniform(-370, 370)
        w = dice.uniform(10, 20)
        p.line(f"M{x:.0f} {y:.0f}q{w / 2:.1f} {-w / 3:.1f} {w:.1f} 0t{w:.1f} 0", WHITE, 2.6, 0.3)
    coast = smooth(COAST)
    for width, colour, opacity in ((92, "#8fe4ff", 0.35), (58, "#b4f0ff", 0.5), (30, WHITE, 0.6)):
        with p.group(y=12):
            p.line(coast, colour, width, opacity)
    with p.group(y=20):
        p.shape(coast, "#c88f5a", "#c88f5a", 14)
    p.shape(coast, "#ffe6b0", "#ffe6b0", 18)
    p.shape(coast, p.down("#a4e06a", "#6cc24e", "#54b048"))
    with p.group(clip=p.clip(coast)):
        region(
            p,
            [(-80, -420), (-90, -300), (-110, -180), (-150, -70), (-290, -30), (-470, -26), (-700, 10), (-800, -420)],
            "#f4f8ff",
            "#cfe0fc",
        )
        region(
            p,
            [(-64, -420), (-80, -290), (-70, -170), (-20, -70), (120, -40), (280, -50), (500, -30), (560, -420)],
            "#f0b48a",
            "#d98e66",
        )
        region(
            p,
            [(-40, 420), (-30, 240), (-20, 120), (30, 40), (160, 0), (300, -14), (520, -20), (560, 420)],
            "#ffeac0",
            "#f4cc8a",
        )
    railway(p)
    things = snow(p) + rocks(p) + meadow(p) + docks(p)
    for _, paint in sorted(things, key=lambda thing: thing[0]):
        paint()
    p.save("Textures", "MapSelection", "Map")


def region(p, places, top, low):
    """The ground of a region, with a soft rim where it meets the ground of the next one."""
    d = smooth(places)
    p.line(d, top, 34, 0.35)
    p.line(d, top, 16, 0.5)
    p.shape(d, p.down(top, low))


def railway(p):
    x, y, wide, high = LOOP
    with p.group(x, y):
        with p.group(y=5):
            p.line(ellipse(0, 0, wide, high), "#9c7a58", 40, 0.6)
        p.line(ellipse(0, 0, wide, high), "#ecd2a4", 37)
        for i in range(118):
            t = i / 118 * 2 * pi
            a = (cos(t) * (wide - 13), sin(t) * (high - 10))
            b = (cos(t) * (wide + 13), sin(t) * (high + 10))
            p.line(f"M{point(a)}L{point(b)}", "#8a5434", 7, cap="butt")
            p.line(f"M{a[0]:.1f} {a[1] - 1.6:.1f}L{b[0]:.1f} {b[1] - 1.6:.1f}", "#c47c4a", 4.5, cap="butt")
        for dx, dy in ((-8, -6), (8, 6)):
            p.line(ellipse(0, 0, wide + dx, high + dy), "#5f7296", 4.5)
            with p.group(y=-1.5):
                p.line(ellipse(0, 0, wide + dx, high + dy), "#cfdcf0", 2.2)


def clear(x, y, free=()):
    """Whether a plant can grow here: not on the rails or on a landmark."""
    cx, cy, wide, high = LOOP
    far = ((x - cx) / wide) ** 2 + ((y - 6 - cy) / high) ** 2
    return not 0.78 < far < 1.3 and all(abs(x - fx) > fw or abs(y - fy) > fh for fx, fy, fw, fh in free)


def grove(seed, count, left, right, top, bottom, free, plant):
    dice = Random(seed)
    things, tries = [], 0
    while len(things) < count and tries < 3000:
        tries += 1
        x, y = dice.uniform(left, right), dice.uniform(top, bottom)
        if clear(x, y, free) and all((x - a) ** 2 + 3 * (y - b) ** 2 > 900 for a, b, _ in things):
            things.append((x, y, dice.random()))
    return [(y, lambda x=x, y=y, luck=luck: plant(x, y, luck)) for x, y, luck in things]


def snow(p):
    """Upper left: the castle."""

    def plant(x, y, luck):
        pine(p, x, y, 38 + 18 * luck, ("#9cc0f2", "#4a72c4"), snow=True)

    things = grove(3, 34, -560, -130, -268, -50, [(-356, -150, 128, 62)], plant)

    def keep():
        with p.group(-356, -112, 0.9):
            shadow(p, 8, 6, 130, 18)
            for x, y, wide, high, roof in (
                (-96, 0, 34, 74, "#e0538f"),
                (98, 0, 34, 70, "#6c4fd0"),
                (-56, -8, 30, 98, "#6c4fd0"),
                (58, -8, 30, 104, "#e0538f"),
                (0, -10, 40, 120, "#6c4fd0"),
            ):
                tower(p, x, y, wide, high, roof)
            p.shape(box(0, -28, 152, 62, 4), p.down("#c4d0fa", "#8fa2e6"))
            for i in range(6):
                p.shape(box(-65 + i * 26, -62, 14, 12, 2), "#dce4ff")
            p.shape("M-20 3V-20A20 20 0 0 1 20 -20V3Z", "#ffd877", "#e0a83a", 5)

    return things + [(-112, keep)]


def rocks(p):
    """Upper right: the sleeping giant between his waterfalls."""

    def plant(x, y, luck):
        tree(p, x, y, 40 + 16 * luck, LEAVES[2] if luck < 0.6 else LEAVES[3])

    things = grove(7, 26, -50, 372, -276, -60, [(130, -130, 160, 84)], plant)

    def head():
        with p.group(128, -118, 0.66):
            shadow(p, 0, 90, 250, 26)
            p.shape("M-226 92V-40Q-216 -84 -160 -78T0 -92T160 -78Q216 -84 226 -40V92Z", p.down("#e08a68", "#a85848"))
            p.shape(
                "M-226 -36Q-216 -70 -160 -66T0 -80T160 -66Q216 -70 226 -36V-50Q216 -98 160 -92T0 -104T-160 -92Q-216 -98 -226 -50Z",
                p.down("#a5db62", "#3e9e58"),
            )
            for side in (-1, 1):
                waterfall(p, side * 184, -66, 58, 156)
            giant(p)
            p.shape("M-26 -16Q0 -30 26 -16L34 34Q0 62 -34 34Z", p.ball("#ffd0a8", "#f0a478", "#c87a5a"))
            p.shape("M-250 92Q0 72 250 92Q270 124 150 132H-150Q-270 124 -250 92Z", p.down("#d4f8ff", "#4fcbe6"))
            for k in range(-5, 6):
                p.shape(ellipse(k * 46, 92 + k % 2 * 5, 24, 9), WHITE, opacity=0.8)

    return things + [(-56, head)]


def meadow(p):
    """Lower left: the snail and the funnel."""

    def plant(x, y, luck):
        tree(p, x, y, 38 + 18 * luck, LEAVES[0] if luck < 0.5 else LEAVES[1] if luck < 0.8 else LEAVES[3])

    free = [(-386, 100, 126, 80), (-214, 70, 86, 96), (-520, 186, 60, 50)]
    things = grove(13, 34, -570, -60, 20, 262, free, plant)

    def shell():
        snail(p, -392, 118, 0.56)

    def funnel():
        with p.group(-206, 32, 0.52):
            shadow(p, 0, 112, 80, 14)
            bowl(p)

    return things + [
        (118, shell),
        (92, funnel),
        (206, lambda: house(p, -520, 206, 52)),
        (232, lambda: house(p, -150, 254, 48, "#8a5cf0", "#d8f0ff", "#5a6ac0")),
    ]


def docks(p):
    """Lower right: quay, containers and lighthouse. The game adds the crane's head."""

    def plant(x, y, luck):
        tree(p, x, y, 32 + 14 * luck, LEAVES[1])

    things = grove(19, 9, 30, 380, -20, 214, [(130, 90, 130, 110), (320, 96, 90, 84), (240, 210, 60, 40)], plant)

    def crane():
        with p.group(96, 132, 0.8):
            shadow(p, 8, 4, 56, 12)
            for leg in (-24, 24):
                p.shape(box(leg, -42, 12, 92), p.across("#ff7a6a", "#e0403e", "#a82a34"))
            p.line("M-24 -2L24 -76M24 -2L-24 -76", "#c8343a", 5)
            p.shape(box(0, -92, 82, 14, 5), "#34508c")

    def containers():
        for x, y, colour in ((176, 150, "#2cc6b8"), (220, 154, "#ff7ba8"), (198, 126, "#ffc62e")):
            p.shape(polygon([(x + 20, y - 24), (x + 32, y - 30), (x + 32, y - 8), (x + 20, y)]), dark(colour, 0.35))
            p.shape(
                polygon([(x - 20, y - 24), (x - 8, y - 30), (x + 32, y - 30), (x + 20, y - 24)]), light(colour, 0.4)
            )
            p.shape(box(x, y - 12, 40, 24, 1), p.down(light(colour, 0.15), colour))
            for k in (-12, -4, 4, 12):
                p.line(f"M{x + k} {y - 20}V{y - 4}", dark(colour, 0.25), 2, 0.6)

    def pier():
        p.shape(polygon([(196, 210), (250, 206), (292, 316), (232, 322)]), "#8a5434")
        for i in range(9):
            t = i / 9
            a, b = (196 + 36 * t, 204 + 112 * t), (250 + 42 * t, 200 + 110 * t)
            p.line(f"M{point(a)}L{point(b)}", "#d89a64" if i % 2 else "#c88650", 11, cap="butt")

    def light_tower():
        with p.group(338, 176, 0.62):
            for i in range(5):
                low, high = -i * 30, -(i + 1) * 30
                a, b = 32 - i * 3, 32 - (i + 1) * 3
                colour = "#f0504a" if i % 2 == 0 else "#fff6e8"
                p.shape(
                    polygon([(-a, low), (-b, high), (b, high), (a, low)]),
                    p.across(light(colour, 0.3), colour, dark(colour, 0.32)),
                )
            p.shape(box(0, -154, 50, 10, 4), "#34508c")
            p.shape(box(0, -170, 26, 24, 4), p.across("#fffbd0", "#ffe27a", "#e0a03a"))
            p.shape("M-22 -181Q0 -212 22 -181Z", p.across("#ff7a6a", "#e0403e", "#a82a34"))

    def mill():
        with p.group(-36, 96, 0.62):
            shadow(p, 6, 2, 40, 9)
            p.shape("M-26 0L-17 -92H17L26 0Z", p.across(WHITE, "#fff0d0", "#d0b4a0"))
            p.shape("M-23 -90Q0 -128 23 -90Z", p.across("#ff8a7a", "#e8484a", "#b02f3a"))
            p.shape("M-8 0V-18A8 8 0 0 1 8 -18V0Z", "#a8603a")

    return things + [(132, crane), (154, containers), (300, pier), (176, light_tower), (96, mill)]


def ornaments():
    p = Picture(420, 130)
    cloud(p, 0, 14, 130)
    p.save("Map", "Cloud")
    p = Picture(170, 130)
    with p.group(0, 30):
        tugboat(p, 0, 0, 1)
    p.save("Map", "Boat")
    p = Picture(330, 110)
    p.shape("M0 -9L160 -50V50L0 9Z", p.across(("#fff6b0", 0.85), ("#fff6b0", 0)))
    p.save("Map", "LighthouseBeam")
    p = Picture(130)
    for turn in range(0, 360, 90):
        with p.group(turn=turn):
            p.line("M0 0V-56", "#a8603a", 5)
            p.shape("M3 -16H19V-58H3Z", p.down(WHITE, "#f4d8c0"), "#d8a07a", 2.5)
            p.line("M3 -30H19M3 -44H19", "#d8a07a", 2)
    p.shape(ellipse(0, 0, 7), "#ffd23a", "#a8603a", 3)
    p.save("Map", "WindmillFan")
    hooksby_head()
    p = Picture(90, 76)
    p.shape(ellipse(0, 0, 44, 30), p.glow(WHITE, 0.9, 0.4))
    p.save("Map", "Foam")


def hooksby_head():
    """The crane's upper part, which turns on the legs drawn on the map. The pivot is below the cabin."""
    p = Picture(360, 250)
    p.line("M0 -46L-150 -100", "#d8860f", 12)
    p.line("M0 -48L-150 -102", "#ffd23a", 7)
    p.line("M-144 -98V-56", "#5a4a60", 3)
    p.line("M-144 -56Q-132 -44 -144 -38Q-156 -40 -152 -48", "#5a4a60", 5)
    p.shape(box(0, -28, 62, 54, 12), p.across("#ffe98a", "#ffc62e", "#d8860f"))
    p.shape(box(0, -58, 72, 10, 5), "#e0403e")
    for side in (-14, 9):
        p.shape(ellipse(side, -34, 11, 12), WHITE)
        p.shape(ellipse(side - 4, -32, 6), "#2f6fd8")
        p.shape(ellipse(side - 4, -32, 3.2), "#1a1030")
    p.line("M-15 -14Q-3 -4 10 -15", "#7a2a1a", 4.5)
    p.save("Map", "HooksbyHead")


def birds():
    """Seen from the side, three positions of the wings each."""
    for name, body, wing, beak, size in (
        ("FlyingBird_Blue", "#4c9df6", "#2f6fd8", "#ffb52e", 1),
        ("FlyingBird_Red", "#ff6a6a", "#d8344e", "#ffc62e", 1),
        ("FlyingBird_Orange", "#ffa64a", "#ee7420", "#fff0c0", 1),
        ("Bird", "#b8c0e0", "#8a94c4", "#ff9a7a", 0.95),
        ("Albatross", "#ffffff", "#5a6a94", "#ffc070", 1.3),
    ):
        for frame, lift in enumerate((-1.0, -0.1, 0.85), 1):
            p = Picture(130, 110)
            with p.group(scale=0.86 * size):
                tip = 34 * lift
                p.shape(
                    f"M4 -2Q22 {tip * 0.9 - 6:.0f} 30 {tip - 4:.0f}Q28 {tip * 0.4 + 8:.0f} 14 10Z",
                    dark(wing, 0.3),
                    PLUM,
                    3.5,
                )
                p.shape("M-24 0L-48 -8L-44 2L-50 10L-24 8Z", wing, PLUM, 3.5)
                p.shape(
                    "M-30 4Q-20 -14 6 -13Q32 -14 32 2Q30 18 4 17Q-20 17 -30 4Z", p.down(light(body, 0.3), body), PLUM, 4
                )
                p.shape("M31 -4L45 2L31 7Z", beak, PLUM, 3.5)
                p.shape(ellipse(21, -3, 5.5), WHITE)
                p.shape(ellipse(22.5, -2.5, 3), "#1a1030")
                p.shape(
                    f"M12 -2Q4 {tip * 0.9:.0f} -14 {tip * 1.25:.0f}Q-24 {tip * 0.8 + 4:.0f} -16 4Q-4 10 12 -2Z",
                    p.down(light(wing, 0.25), wing),
                    PLUM,
                    4,
                )
            p.save("Aerials", f"{name}_{frame}")


def balloons():
    for i, (first, second, basket) in enumerate(
        (
            ("#f0404e", "#ffc62e", "#a8683c"),
            ("#2f83ea", "#ffffff", "#a8683c"),
            ("#8a55ee", "#ff9cc2", "#8a5434"),
            ("#2cc6b8", "#fff0a0", "#8a5434"),
        ),
        1,
    ):
        p = Picture(150, 220)
        with p.group(0, -30):
            skin = "M-62 -12A62 64 0 0 1 62 -12Q60 34 16 68H-16Q-60 34 -62 -12Z"
            p.shape(skin, first, PLUM, 9)
            with p.group(clip=p.clip(skin)):
                p.shape(skin, p.across(light(first, 0.3), first, dark(first, 0.3)))
                p.shape(
                    "M-34 -90Q-46 0 -10 74H10Q46 0 34 -90Z",
                    p.across(light(second, 0.3), second, mix(second, "#c87a20", 0.3)),
                )
                p.shape("M-11 -90Q-14 0 -4 74H4Q14 0 11 -90Z", p.across(light(first, 0.2), first))
            p.line("M-44 -34Q-38 -56 -20 -64", WHITE, 8, 0.85)
            p.line("M-15 70L-11 92M15 70L11 92", PLUM, 4)
            p.shape(box(0, 104, 34, 26, 6), p.down(light(basket, 0.3), basket), PLUM, 7)
            p.line("M-12 100H12M-12 108H12", dark(basket, 0.4), 2.5)
        p.save("Aerials", f"HotAirBalloons {i}")


def border():
    """One dash and one gap of the line round a region; it repeats along the line."""
    for name, dash, gap, rim in (
        ("ZoneSelection", "#ff8a2a", WHITE, "#ffe0a0"),
        ("ZoneSelection_Selecteds", "#ffd23a", "#fffbe0", "#ffffff"),
    ):
        p = Picture(128, 32)
        p.shape(box(0, 0, 128, 32), rim, opacity=0.55)
        p.shape(box(0, 0, 128, 20), gap)
        p.shape(box(-32, 0, 64, 20), p.down(light(dash, 0.25), dash))
        p.save("Textures", "MapSelection", name)
