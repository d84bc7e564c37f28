"""The card of a train, 600 x 840, part by part. Most parts lie on a canvas of the whole card."""

from . import signs
from .faces import TRAINS
from .paper import BROWN, PLUM, WHITE, Picture
from .plates import ORANGE
from .shapes import arc, box, cog, cutout, ellipse, sector, star
from .trains import train

WINDOW = (0, -153, 524, 450, 36)
STATS = (0, 240, 524, 280, 36)
ROWS = (182, 257, 332)
INK = "#161616"


def draw():
    frame()
    corners()
    bars()
    sky()
    stats()
    ribbon()
    turning_gear()
    trophy()
    back()
    icons()
    for name in TRAINS:
        # Smaller than on the card: cards are never shown at their full size, and all of these may be loaded at once.
        p = Picture(524 * 0.62, 450 * 0.62)
        with p.group(0, 34 * 0.62, 0.9 * 0.62):
            train(p, name)
        p.save("Textures", "Characters", name)
        p = Picture(210, 270)
        with p.group(0, 7, 0.5):
            train(p, name)
        p.save("Textures", "CharacterFaces", name)


def sheet():
    return Picture(640, 880)


def frame():
    """Grey, because the game colours it with the card's metal."""
    p = sheet()
    holes = cutout(*WINDOW) + cutout(*STATS)
    p.shape(box(0, 4, 588, 828, 56) + holes, "#3c3c3c", INK, 12)
    ring = box(0, -4, 588, 812, 56) + holes
    p.shape(ring, p.down("#dcdcdc", "#a8a8a8", "#8a8a8a", "#6e6e6e"), INK, 11)
    p.line(box(0, -4, 566, 790, 47), "#ececec", 4.5, 0.95)
    p.line(box(0, -4, 543, 767, 40), "#4a4a4a", 3, 0.5)
    p.line("M-232 -398H-90", WHITE, 7)
    p.line("M-70 -398h0.1", WHITE, 7)
    p.save("Cards", "Frame")


def corners():
    """Metal leaves on the four corners, for silver cards and better ones."""
    for name, right, low in (("UpperLeft", 1, 1), ("UpperRight", -1, 1), ("LowerLeft", 1, -1), ("LowerRight", -1, -1)):
        p = sheet()
        with p.group(stretch=(right, low)):
            leaf = "M-306 -352Q-306 -418 -240 -418H-150Q-172 -382 -214 -378Q-262 -374 -262 -326Q-264 -284 -300 -262Q-310 -300 -306 -352Z"
            p.shape(
                leaf,
                p.down("#f4f4f4", "#bcbcbc", "#8c8c8c") if low > 0 else p.down("#8c8c8c", "#b4b4b4", "#dcdcdc"),
                INK,
                9,
            )
            p.line("M-290 -306Q-296 -398 -238 -402H-188", "#ffffff" if low > 0 else "#d4d4d4", 5, 0.9)
            p.shape(ellipse(-252, -366, 12), "#d8d8d8", INK, 6)
            p.line("M-258 -372L-246 -360", INK, 5)
        p.save("Cards", f"Corner{name}")


def bars():
    """Glass bars on both sides, on the foil card only."""
    for name, side in (("Left", -1), ("Right", 1)):
        p = sheet()
        p.shape(box(side * 294, -96, 24, 220, 12), "#a8a8a8", INK, 8)
        p.shape(box(side * 294, -96, 12, 204, 6), p.down(WHITE, "#c8c8c8", "#f0f0f0"))
        for y in (-166, -119, -73, -26):
            p.shape(ellipse(side * 294, y, 5), WHITE)
        p.save("Cards", f"Bar{name}")


def sky():
    p = sheet()
    x, y, w, h, r = WINDOW
    pane = box(x, y, w + 4, h + 4, r)
    with p.group(clip=p.clip(pane)):
        p.shape(pane, p.down("#3fa2f4", "#8fd0ff", "#d2f0ff"))
        for i in range(16):
            p.shape(sector(1, 520, i * 22.5, i * 22.5 + 11.25, 0, -130), WHITE, opacity=0.26)
        cloud(p, -196, -278, 1)
        cloud(p, 186, -326, 0.62)
        p.shape(ellipse(-150, 96, 330, 126), p.down("#b4e66a", "#6cc24a"))
        p.shape(ellipse(190, 130, 350, 136), p.down("#8fd957", "#45a43c"))
    p.save("Cards", "Sky")


def cloud(p, x, y, scale):
    with p.group(x, y, scale):
        d = "M-78 24A26 26 0 0 1 -58 -20A40 40 0 0 1 12 -38A32 32 0 0 1 58 -12A20 20 0 0 1 76 24Z"
        p.shape(d, p.down(WHITE, "#e4f2ff"), opacity=0.95)


def stats():
    """The lower field, which the game gives the train's colour, and the three rows on it."""
    p = sheet()
    x, y, w, h, r = STATS
    field = box(x, y, w + 4, h + 4, r)
    p.shape(field, p.down("#b4b4b4", "#7e7e7e", "#525252"))
    p.line(box(x, y, w - 16, h - 16, r - 8), "#c4c4c4", 4, 0.7)
    p.save("Cards", "Stats")
    p = sheet()
    for y in ROWS:
        p.shape(box(-84, y, 344, 64, 32), "#202020", opacity=0.42)
    p.save("Cards", "StatRows")
    for name, sign, scale in (
        ("StartingSpeed", signs.gauge, 0.62),
        ("Acceleration", signs.speed, 0.6),
        ("Boost", signs.rocket, 0.6),
    ):
        p = Picture(72)
        with p.group(scale=scale):
            sign(p)
        p.save("Cards", f"Sign{name}")
    p = Picture(44, 38)
    p.shape("M0 -10L13 9H-13Z", "#2c1030", "#2c1030", 15)
    p.shape("M0 -10L13 9H-13Z", p.down("#d8ff9a", "#6ed83a"), "#8fe04a", 3)
    p.save("Cards", "CanGrow")


def ribbon():
    """Grey, because the game colours it with the train's dark colour. The game also writes the name on it."""
    p = sheet()
    for side in (-1, 1):
        with p.group(stretch=(side, 1)):
            p.shape("M222 78L308 86L284 118L312 148L214 142Z", p.down("#8a8a8a", "#5c5c5c"), INK, 11)
            p.shape("M216 112L252 128V144L216 141Z", "#2c2c2c", INK, 7)
    band = "M-254 58Q0 26 254 58V128Q0 96 -254 128Z"
    p.shape(band, p.down("#b0b0b0", "#808080", "#5a5a5a"), INK, 12)
    p.line("M-238 69Q0 38 238 69", "#dcdcdc", 5, 0.8)
    p.line("M-238 117Q0 86 238 117", "#3c3c3c", 4, 0.5)
    p.save("Cards", "Ribbon")


def turning_gear():
    """The gear that turns behind the wheel from gold cards on. Grey, because the game colours it with the metal."""
    p = Picture(230)
    d = cog(300, 20, 0.13, width=0.55, taper=0.7)
    with p.group(scale=0.37):
        p.shape(d, "#1c1c1c", "#1c1c1c", 18)
        p.shape(d, p.down("#f2f2f2", "#b0b0b0", "#6c6c6c"))
        p.line(ellipse(0, 0, 246), "#fafafa", 6, 0.8)
        p.line(ellipse(0, 0, 253), "#4a4a4a", 5, 0.8)
        p.line(arc(256, 296, 344), "#ffffff", 9)
    p.save("Cards", "TurningGear")


def trophy():
    """Replaces the wheel on foil cards."""
    p = Picture(200)
    p.shape(ellipse(0, 0, 88), p.ball("#474a96", "#2c2a66", "#1d1a4c", x=0.5, y=0.4), PLUM, 10)
    for side in (-1, 1):
        p.line(f"M{side * 32} -36Q{side * 66} -42 {side * 58} -14Q{side * 50} 6 {side * 26} 8", BROWN, 21)
        p.line(f"M{side * 32} -36Q{side * 66} -42 {side * 58} -14Q{side * 50} 6 {side * 26} 8", "#ffb52e", 9)
    p.shape("M-9 14H9V40H-9Z", "#f08a12", BROWN, 8)
    p.shape("M-30 38H30V56H-30Z", p.down("#ffd84a", "#f08a12"), BROWN, 8)
    p.shape("M-40 -50H40Q42 22 0 26Q-42 22 -40 -50Z", p.across("#fff2a0", "#ffc22e", "#f08a12"), BROWN, 9)
    p.shape(star(19, depth=0.5, y=-18), "#fffdf0")
    p.line("M-28 -38V-16", WHITE, 6, 0.9)
    p.save("Cards", "Trophy")


def back():
    """Face down: a gear, with room for the train's portrait and name."""
    p = sheet()
    p.shape(box(0, -4, 560, 784, 44), p.down("#5a68b4", "#3a478f", "#27306c"))
    with p.group(clip=p.clip(box(0, -4, 560, 784, 44))):
        for i in range(16):
            p.shape(sector(1, 600, i * 22.5, i * 22.5 + 11.25, 0, -60), WHITE, opacity=0.05)
    p.save("Cards", "Back")
    p = sheet()
    hole = cutout(0, -4, 540, 764, 38)
    p.shape(box(0, 4, 588, 828, 56) + hole, "#3c3c3c", INK, 12)
    rim = box(0, -4, 588, 812, 56) + hole
    p.shape(rim, p.down("#dcdcdc", "#a8a8a8", "#6e6e6e"), INK, 11)
    p.line(box(0, -4, 566, 790, 47), "#ececec", 4.5, 0.95)
    p.save("Cards", "FrameBack")
    p = Picture(500)
    d = cog(240, 16, 0.14, width=0.56, taper=0.72)
    p.shape(d, p.down("#343f86", "#262f6c"), "#141a48", 10)
    p.shape(ellipse(0, 0, 172), p.down("#aab6ee", "#7886d0"), "#141a48", 9)
    p.line(arc(158, 296, 340), WHITE, 8, 0.6)
    p.save("Cards", "GearOnBack")


def icons():
    """The kind of boost: a disc with its sign, and an outline that stands behind it."""
    for prefix, size in (("Card", 96), ("High_Card", 112)):
        for name, sign in signs.BOOSTS.items():
            p = Picture(size * 1.3)
            p.shape(ellipse(0, 0, size * 0.46), p.down(ORANGE.light, ORANGE.deep))
            p.line(ellipse(0, 0, size * 0.425), ORANGE.shine, size * 0.025, 0.8)
            with p.group(0, -size * 0.02, size / 146):
                sign(p, ORANGE.ink)
            p.save("CardIcons", f"{prefix}{name}")
            p = Picture(size * 1.3)
            p.shape(ellipse(0, size * 0.05, size * 0.5), ORANGE.ink, ORANGE.ink, size * 0.04)
            p.shape(ellipse(0, 0, size * 0.5), ORANGE.ink, ORANGE.ink, size * 0.04)
            p.save("CardIcons", f"{prefix}{name}_OL")
