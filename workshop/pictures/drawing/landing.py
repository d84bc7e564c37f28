"""The landing page, and the tray of other games that hangs into it."""

from . import signs
from .paper import WHITE, Picture
from .scenery import hill, meadow, shadow, tufts
from .shapes import box, cutout
from .trains import train


def draw():
    hills()
    for name in ("Dumlo", "Voren", "Roska"):
        standing(name)
    strip()
    label()
    tabs()


def hills():
    """As wide as the widest window. The lower edge is that of the screen."""
    p = Picture(1820, 280)
    hill(p, [(-910, -60), (-560, -128), (-150, -84), (330, -128), (910, -50)], ("#93d25a", "#4fae45"), 140)
    hill(p, [(-910, 10), (-520, -44), (-130, -52), (420, 22), (910, -30)], ("#62bf4c", "#3f9a3c"), 140)
    tufts(p, 3, 70, -900, 900, 30, 136, "#2f8535")
    meadow(p, 5, 110, -900, 900, 50, 136)
    for x, y, wide in ((-420, 20, 130), (-150, 66, 160), (120, 20, 130)):
        shadow(p, x, y, wide, 24, opacity=0.4)
    p.save("Landing", "Hills")


def standing(name):
    """The wheels touch the ground at (0, 0), so that the train can squash and stretch from there."""
    p = Picture(330, 740)
    with p.group(0, -168, 0.7):
        train(p, name)
    p.save("Landing", name)


def strip():
    """Grey, because the game colours it by the style. The game also stretches its middle and its two edges."""
    p = Picture(128, 176)
    p.shape(box(0, 0, 128, 168) + cutout(0, 0, 96, 124, 26), "#505058")
    p.shape(box(0, 0, 128, 160) + cutout(0, 0, 102, 130, 29), p.down(WHITE, WHITE, "#dcdce4"))
    p.save("Textures", "Tray", "Strip")


def label():
    p = Picture(84, 44)
    p.shape(box(0, 0, 80, 40, 11), WHITE)
    p.save("Textures", "Tray", "Label")


def tabs():
    """The tabs hang from the strip's edge, which runs through (0, 0). The arrow shows where the strip will move."""
    for name, arrow in (("TabOpen", "M-30 15L0 -15L30 15"), ("TabClosed", "M-30 -15L0 15L30 -15")):
        for state, top, bottom, sink in (
            ("Up", "#2f7ae0", "#17489c", 0),
            ("Press", "#1c56b4", "#123a80", 4),
            ("Off", "#93a0b8", "#6c7a96", 0),
        ):
            p = Picture(140, 160)
            p.shape(box(0, 32, 132, 84, (0, 0, 30, 30)), p.down(top, bottom), "#0c2048", 5)
            with p.group(0, 34 + sink, 0.8):
                signs.stroked(p, arrow, "#0c2048", 20)
            p.save("Buttons", f"{name}_{state}")
