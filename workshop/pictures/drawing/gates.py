"""Pictures for the gates that only grown-ups pass, and the plain parts that the settings colour themselves."""

from .paper import PLUM, WHITE, Picture, dark, light
from .shapes import box, ellipse, polygon, star

HEART = "M0 74C-52 38 -88 4 -84 -34C-80 -70 -28 -84 0 -40C28 -84 80 -70 84 -34C88 4 52 38 0 74Z"


def draw():
    # White, because the game colours them black, grey or white.
    for name, d in (
        ("Triangle", polygon([(0, -76), (84, 66), (-84, 66)])),
        ("Square", box(0, 0, 144, 144, 10)),
        ("Circle", ellipse(0, 0, 80)),
        ("Heart", HEART),
    ):
        p = Picture(200)
        p.shape(d, WHITE, "#b4bccc", 16)
        p.shape(d, WHITE, WHITE, 6)
        p.save("Sprites", name)
    for name, paint in PRINTS.items():
        p = Picture(200)
        paint(p)
        p.save("Sprites", "ExitGate", name)
    shirt()
    rating_logo()
    canvas()


def part(p, d, colour, width=9):
    p.shape(d, p.down(light(colour, 0.35), colour, dark(colour, 0.2)), PLUM, width)


def apple(p):
    p.line("M2 -44Q4 -66 16 -76", "#7a4424", 13)
    part(p, "M8 -58Q24 -92 62 -84Q56 -50 8 -58Z", "#5cc24a")
    part(
        p,
        "M0 -40C30 -62 76 -46 74 4C72 52 36 86 14 76Q0 70 -14 76C-36 86 -72 52 -74 4C-76 -46 -30 -62 0 -40Z",
        "#f0404e",
    )
    p.line("M-52 -8Q-50 -28 -34 -34", WHITE, 11, 0.9)


def cloud(p):
    d = "M-62 50A32 32 0 0 1 -64 -14A42 42 0 0 1 10 -48A38 38 0 0 1 62 -16A33 33 0 0 1 62 50Z"
    part(p, d, "#8fd0ff")
    p.line("M-48 -8Q-42 -32 -20 -34", WHITE, 10, 0.9)


def flower(p):
    for turn in range(0, 360, 60):
        with p.group(turn=turn):
            part(p, ellipse(0, -48, 27, 33), "#ff7ba8")
    part(p, ellipse(0, 0, 27), "#ffd23a")


def heart(p):
    part(p, HEART, "#f0404e")
    p.line("M-60 -30Q-56 -48 -38 -50", WHITE, 11, 0.9)


def house(p):
    part(p, box(0, 28, 112, 92, 4), "#fff0c8")
    part(p, polygon([(0, -78), (84, -10), (-84, -10)]), "#f0503e")
    part(p, "M-17 74V38A17 17 0 0 1 17 38V74Z", "#a8683c")


def leaf(p):
    part(p, "M-58 66Q-84 -40 74 -74Q76 70 -34 56Z", "#4fc045")
    p.line("M-72 80Q-30 20 44 -40M-22 24Q-24 -4 -18 -22M2 2Q30 8 44 4", "#1f7a34", 8)


def airplane(p):
    with p.group(turn=-12, scale=0.92):
        part(p, "M-76 -8L-90 -48H-66L-40 -10Z", "#f0503e")
        part(p, "M-4 -10L18 -60H40L34 -8Z", "#f0503e")
        part(p, "M-80 -12Q20 -26 70 -14Q92 -4 84 12Q76 24 10 24Q-60 22 -80 -12Z", "#6cb8ff")
        part(p, "M-16 10L-44 62H-18L32 14Z", "#f0503e")
        for x in (6, 28, 50):
            p.shape(ellipse(x, -1, 6.5), WHITE, PLUM, 4)


def shining(p):
    part(p, star(84, depth=0.52, y=6), "#ffc62e")
    p.line("M-38 -10L-14 -14L-6 -34", WHITE, 10, 0.9)


def sun(p):
    for turn in range(0, 360, 45):
        with p.group(turn=turn):
            part(p, polygon([(-13, -58), (13, -58), (0, -88)]), "#ff9a2a")
    part(p, ellipse(0, 0, 49), "#ffd23a")
    p.line("M-28 -12Q-22 -28 -8 -31", WHITE, 9, 0.9)


PRINTS = {
    "Apple": apple,
    "Cloud": cloud,
    "Flower": flower,
    "Heart": heart,
    "House": house,
    "Leaf": leaf,
    "Airplane": airplane,
    "Star": shining,
    "Sun": sun,
}


def shirt():
    """The T-shirt on which the pictures are printed."""
    p = Picture(340, 330)
    right = [(38, -142), (74, -132), (156, -74), (118, -18), (88, -36), (88, 142)]
    d = (
        "M-38 -142Q0 -112 38 -142"
        + "".join(f"L{x} {y}" for x, y in right[1:])
        + "H-88"
        + "".join(f"L{-x} {y}" for x, y in right[-2:0:-1])
        + "Z"
    )
    p.shape(d, p.down(WHITE, "#eef2fa", "#d4dcec"), "#47536f", 12)
    p.line("M-46 -139Q0 -98 46 -139", "#9fb0d0", 7)
    p.save("Textures", "Canvas", "Shirt")


def rating_logo():
    """A grown-up and a child on a plate. It names no board and no age: a publisher puts the real logo in its place."""
    ink = "#26345e"
    p = Picture(64, 84)
    p.shape(box(0, 0, 59, 79, 9), WHITE, ink, 4)
    p.shape(ellipse(-9, -20, 7.5), ink)
    p.shape(box(-9, 7, 20, 34, 8), ink)
    p.shape(ellipse(12, -4, 5.5), "#1c62c4")
    p.shape(box(12, 14, 14, 20, 6), "#1c62c4")
    p.line("M-19 30H19", "#a9bfda", 3)
    p.save("Textures", "Canvas", "RatingLogo")


def canvas():
    """Parts of controls: white and evenly round, to be stretched from the middle and coloured by the style."""
    for name, wide, high, corner in (
        ("Panel", 128, 128, 36),
        ("Button", 128, 96, 44),
        ("Field", 96, 96, 20),
        ("Knob", 72, 72, 34),
        ("Track", 128, 72, 35),
    ):
        p = Picture(wide, high)
        p.shape(box(0, 0, wide - 4, high - 4, corner), WHITE)
        p.save("Textures", "Canvas", name)
    for name, d in (
        ("Check", "M-24 2L-7 20L26 -18"),
        ("Cross", "M-18 -18L18 18M18 -18L-18 18"),
        ("Next", "M-9 -20L11 0L-9 20"),
        ("Erase", "M-32 0L-14 -20H30V20H-14ZM-4 -8L14 8M14 -8L-4 8"),
    ):
        p = Picture(80)
        p.line(d, WHITE, 11 if name != "Erase" else 7)
        p.save("Textures", "Canvas", name)
