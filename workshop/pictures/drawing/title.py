"""The landscape of the title screen, with the game's name over the rails."""

from .letters import write
from .paper import WHITE, Picture, dark, light
from .scenery import LEAVES, Eye, along, cloud, hill, house, meadow, pine, shadow, track, tree, tufts
from .shapes import box, ellipse

WIDE, HIGH = 1820, 768
BEAM = "#2f83ea"


def draw():
    p = Picture(WIDE, HIGH)
    p.shape(box(0, 0, WIDE, HIGH), p.down("#2f9df2", "#7cc8fb", "#d4f0ff", "#e4f7ff"))
    for x, y, size, opacity in (
        (-170, -322, 112, 1),
        (390, -318, 122, 1),
        (-610, -282, 96, 0.95),
        (760, -250, 90, 0.9),
        (70, -236, 52, 0.8),
        (-830, -190, 70, 0.8),
    ):
        cloud(p, x, y, size, opacity=opacity)
    hill(
        p,
        [(-920, -78), (-640, -112), (-330, -62), (-40, -96), (230, -70), (560, -126), (920, -84)],
        ("#a8e4b0", "#8ad68e"),
    )
    hill(
        p,
        [(-920, -30), (-700, -66), (-420, -44), (-120, -24), (120, -34), (380, -88), (660, -104), (920, -48)],
        ("#8fdc72", "#5cbc52"),
    )
    forest(p)
    hill(
        p,
        [(-920, 46), (-640, 16), (-330, 22), (0, 8), (340, 22), (640, 8), (920, 30)],
        ("#93da5e", "#58b54a", "#459f40"),
    )
    tufts(p, 3, 150, -900, 900, 40, 380)
    eye = Eye(x=-30, height=118, rise=-30, focus=720)
    track(
        p,
        eye,
        along(
            [
                (-250, 150, 0),
                (-70, 300, 0),
                (60, 520, 0),
                (210, 840, 0),
                (330, 1300, 0),
                (180, 1900, 0),
                (-320, 2500, 0),
                (-900, 2900, 0),
            ],
            14,
        ),
        half=66,
    )
    for x, y, size, kind in ((-272, 18, 66, 1), (-226, 10, 58, 0), (-180, 14, 50, 3)):
        tree(p, x, y, size, LEAVES[kind])
    sign(p)
    for x, y, size, kind in (
        (-800, 150, 190, 0),
        (-640, 92, 128, 1),
        (-508, 60, 100, 0),
        (-430, 118, 120, 3),
        (850, 130, 170, 1),
        (430, 52, 90, 2),
    ):
        tree(p, x, y, size, LEAVES[kind])
    pine(p, -720, 196, 190)
    pine(p, -560, 150, 140)
    meadow(p, 5, 90, 260, 890, 200, 300)
    house(p, 742, 246, 180, "#8a5cf0", "#d8f0ff", "#5a6ac0")
    house(p, 560, 308, 205)
    meadow(p, 6, 170, 300, 890, 314, 378)
    meadow(p, 9, 130, -900, -440, 205, 376)
    p.save("Textures", "Backgrounds", "Title")
    letters = Picture(520, 120)
    name(letters, 0)
    letters.save("Textures", "Backgrounds", "Name")


def forest(p):
    for i, (x, y, size) in enumerate(
        (
            (-860, -18, 70),
            (-790, -28, 60),
            (-700, -36, 74),
            (-610, -30, 58),
            (-520, -18, 66),
            (-455, -12, 52),
            (400, -56, 58),
            (470, -66, 66),
            (540, -76, 60),
            (610, -76, 72),
            (690, -74, 60),
            (760, -64, 74),
            (840, -46, 66),
            (-260, -4, 50),
            (150, -14, 46),
            (215, -24, 54),
            (310, -36, 62),
        )
    ):
        if i % 4 == 3:
            pine(p, x, y, size * 1.15)
        else:
            tree(p, x, y, size, LEAVES[i % 4])


def sign(p):
    """A gate over both lanes that carries the name."""
    for side in (-1, 1):
        x = side * 318
        shadow(p, x + 14, 96, 66, 12)
        for i in range(7):
            colour = WHITE if i % 2 else BEAM
            p.shape(box(x, -172 + i * 40, 42, 41, 5), p.across(light(colour, 0.3), colour, dark(colour, 0.28)))
        p.shape(box(x, 96, 66, 24, 8), p.across("#ffe27a", "#ffc02e", "#d8861a"))
    colours = ("#f0404e", "#ffc62e", "#2cc6c0", "#5b8ff0", "#ff8a2a")
    for i in range(15):
        x = -280 + i * 40
        y = -176 + 13 * (1 - (x / 290) ** 2)
        p.shape(f"M{x - 13} {y:.1f}H{x + 13}L{x} {y + 30:.1f}Z", colours[i % 5])
    p.shape(box(0, -180, 716, 13, 6), p.down("#ffe27a", "#e0901a"))
    p.shape(box(0, -227, 700, 92, 14), dark(BEAM, 0.4))
    p.shape(box(0, -232, 700, 86, 14), p.down("#6fb8ff", BEAM, "#1f62c4"))
    p.line("M-330 -263H-276M-258 -263h0.1", WHITE, 7, 0.75)
    for side in (-1, 1):
        p.shape(ellipse(side * 326, -286, 25), p.ball("#fff6b0", "#ffc62e", "#d8800f"))
        p.shape(ellipse(side * 326 - 8, -295, 6, 4.5), WHITE)
    name(p, -233)


def name(p, y):
    """The game's name, as it stands on the gate."""
    d, _ = write("ZIPVALE", 102, y=y, spacing=0.04)
    for step, colour in ((9, "#173f8c"), (7, "#c89a4a"), (5, "#d8ac5c"), (3, "#e4bc70"), (1, "#f0d090")):
        with p.group(y=step):
            p.shape(d, colour, colour, 7)
    p.shape(d, p.down("#fffef4", "#fff0c0"), "#fff8dc", 6)
