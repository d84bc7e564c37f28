"""Panels, trays, name plates and sliders."""

from . import signs
from .paper import BROWN, NAVY, PLUM, WHITE, Picture
from .plates import BLUE, GOLD, GREEN, NIGHT, ORANGE, PALE, RED, TURQUOISE, VIOLET, round_plate, square_plate
from .shapes import box, ellipse, sector, star

RACES_TO_WIN = (6, 12, 18, 36)


def draw():
    map_panel()
    upgrade_panel()
    plates()
    key()
    bubbles()
    greeting()
    slider()
    for name, sign in (("StartingSpeed", signs.gauge), ("Acceleration", signs.speed), ("Boost", signs.rocket)):
        p = Picture(60, 60)
        with p.group(scale=0.52):
            sign(p)
        p.save("Panels", f"Sign{name}")
    p = Picture(64, 76)
    with p.group(y=2, scale=1):
        signs.padlock(p)
    p.save("Panels", "Padlock")


def map_panel():
    p = Picture(270, 702)
    square_plate(p, 262, 690, NIGHT, corner=44, drop=18, gloss=False)
    p.shape(box(0, -7, 206, 620, 26), p.down("#1e2660", "#27327a"), opacity=0.55)
    p.save("Panels", "MapPanel")
    # One cell for each race to win. The full bar is clipped from above.
    for count in RACES_TO_WIN:
        wide, high = 60, 252
        step = (high - 12) / count
        gap = min(4, step * 0.28)
        for name in ("Empty", "Full"):
            p = Picture(wide + 8, high + 8)
            if name == "Empty":
                p.shape(box(0, 0, wide, high, 14), "#10153c", "#10153c", 6)
            for i in range(count):
                y = (i - (count - 1) / 2) * step
                shape = box(0, y, wide - 16, step - gap, min(8, step / 4))
                p.shape(shape, "#343f86" if name == "Empty" else p.down("#fff2a0", "#ffc22e", "#f59a14"))
                if name == "Full" and step > 18:
                    p.line(f"M-14 {y - step / 2 + 9:.1f}h16", WHITE, 4, 0.9)
            p.save("Panels", f"MapBar{count}{name}")


def upgrade_panel():
    """A golden frame round a field in the train's colours, with three rows to drop a cog on."""
    p = Picture(716, 660)
    middle = square_plate(p, 700, 640, GOLD, corner=56, drop=24, gloss=False)
    p.shape(box(0, middle, 636, 552, 34), BROWN, BROWN, 8)
    p.save("Panels", "UpgradeFrame")
    p = Picture(640, 560)
    field = box(0, 0, 628, 544, 30)
    p.shape(field, p.down("#c8c8c8", "#8c8c8c", "#5c5c5c"))
    with p.group(clip=p.clip(field)):
        for i in range(12):
            p.shape(sector(1, 620, i * 30, i * 30 + 15, 0, -150), WHITE, opacity=0.07)
    p.save("Panels", "UpgradeField")
    for name, enamel, sign in (
        ("StartingSpeed", GREEN, signs.gauge),
        ("Acceleration", BLUE, signs.speed),
        ("Boost", ORANGE, signs.rocket),
    ):
        for state, pressed in (("Up", False), ("Press", True)):
            p = Picture(626, 134)
            y = square_plate(p, 616, 122, enamel, pressed, corner=52, drop=11)
            p.shape(ellipse(-250, y, 47), WHITE, PLUM, 9)
            p.shape(ellipse(-250, y, 43), p.down(WHITE, "#e2e8f4"))
            with p.group(-250, y, 0.74):
                sign(p)
            p.save("Panels", f"Row{name}_{state}")


def key():
    """A plate for words, pale so that the game can colour it."""
    for state, pressed in (("Up", False), ("Press", True)):
        p = Picture(260, 94)
        square_plate(p, 250, 84, PALE, pressed, corner=30, drop=10)
        p.save("Panels", f"Key_{state}")


def bubbles():
    """The states of a voice-over: BubbleSpeaks, BubbleWaits, BubbleRests. The tip is at the picture's middle."""
    for name, ground in (("Speaks", WHITE), ("Waits", "#fff0c0"), ("Rests", "#d8e2ff")):
        p = Picture(150, 242)
        parts = (box(0, -66, 128, 84, 38), "M-17 -40L-3 -4L17 -40Z")
        for colour, width in ((PLUM, 14), (ground, 0)):
            for part in parts:
                p.shape(part, colour, colour, width)
        with p.group(0, -66):
            if name == "Speaks":
                for x, colour in ((-34, "#ff5a6a"), (0, "#ffb020"), (34, "#2fb86a")):
                    p.shape(ellipse(x, 0, 12), colour)
            elif name == "Waits":
                p.line(ellipse(0, 0, 24), PLUM, 8)
                p.line("M0 -13V0L10 6", PLUM, 7)
            else:
                p.line("M-34 -2H-10L-34 22H-10", "#4a5cc0", 8)
                p.line("M4 -24H34L4 8H34", "#4a5cc0", 10)
        p.save("Panels", f"Bubble{name}")


def greeting():
    """A bubble for words, spoken by somebody below its right half."""
    p = Picture(350, 190)
    parts = (box(0, -10, 322, 92, 40), "M52 20L92 80L96 20Z")
    for colour, width in ((PLUM, 14), (WHITE, 0)):
        for part in parts:
            p.shape(part, colour, colour, width)
    p.save("Panels", "Bubble")


def plates():
    for name, enamel, wide, high in (
        ("TitlePlate", ORANGE, 430, 100),
        ("NamePlate", ORANGE, 300, 88),
        ("PlayerSign", RED, 330, 98),
        ("PlayerSignViolet", VIOLET, 330, 98),
        ("RivalSign", TURQUOISE, 330, 98),
        ("CountPlate", NIGHT, 220, 84),
    ):
        p = Picture(wide + 10, high + 10)
        y = square_plate(p, wide, high, enamel, corner=high * 0.42)
        if name.startswith("PlayerSign"):
            with p.group(-110, y, 0.62):
                signs.hand(p, enamel.ink, WHITE, 9)
        p.save("Panels", name)
    p = Picture(1010, 216)
    square_plate(p, 1000, 204, NIGHT, corner=84, drop=16)
    p.save("Panels", "EndTray")
    p = Picture(56)
    p.shape(star(22, depth=0.53, y=1), p.down("#fff2a0", "#ffd23a", "#ffae1f"), BROWN, 7)
    p.line("M-10 -3L-4 -4L-1 -10", WHITE, 3)
    p.save("Panels", "Star")
    p = Picture(120, 114)
    p.shape(star(50, depth=0.53, y=3), BROWN, BROWN, 15)
    with p.group(y=5):
        p.shape(star(50, depth=0.53, y=3), BROWN, BROWN, 15)
    p.shape(star(50, depth=0.53, y=3), p.down("#fff2a0", "#ffd23a", "#ffae1f"), "#ffe680", 3)
    p.line("M-24 -7L-9 -10L-3 -23", WHITE, 6)
    p.save("Panels", "RivalStar")
    p = Picture(22, 768)
    p.shape(box(0, 0, 20, 768), NAVY)
    p.shape(box(0, 0, 9, 768), WHITE)
    p.save("Panels", "Divider")


def slider():
    p = Picture(52, 484)
    p.shape(box(0, 0, 42, 472, 21), "#16276e", opacity=0.85)
    p.shape(box(0, 0, 20, 450, 10), "#2f48a8", opacity=0.9)
    p.save("Panels", "SliderTrack")
    for state, pressed in (("Up", False), ("Press", True)):
        p = Picture(108, 125)
        y = round_plate(p, 100, GOLD, pressed)
        with p.group(0, y):
            p.line("M-19 -8L0 -25L19 -8M-19 8L0 25L19 8", GOLD.ink, 11)
        p.save("Panels", f"SliderKnob_{state}")
