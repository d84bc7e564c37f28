"""Every button: NAME_Up, NAME_Press and NAME_Off, all three on the same canvas."""

from . import signs
from .faces import TRAINS, face
from .paper import PLUM, WHITE, Picture
from .plates import BLUE, GOLD, GREEN, OFF, ORANGE, PALE, RED, TURQUOISE, VIOLET, round_plate, square_plate
from .shapes import box, ellipse, sector
from .trains import train

ROUND = [
    # name, size, colour, sign, how large the sign is (1: as wide as half the plate), turned
    ("Confirm", 186, GREEN, signs.check, 1.42, 0),
    ("Play", 290, GREEN, signs.play, 1.2, 0),
    ("AgainRound", 262, GREEN, signs.again, 1.2, 0),
    ("Back", 104, BLUE, signs.arrow, 1.3, 0),
    ("Close", 104, BLUE, signs.cross, 1.25, 0),
    ("Pause", 98, BLUE, signs.pause, 1.14, 0),
    ("TakeBack", 124, PALE, signs.cross, 1.25, 0),
    ("Settings", 92, PALE, signs.gear, 1.32, 0),
    ("Skip", 190, PALE, signs.skip, 1.15, 0),
    ("Whistle", 132, GOLD, signs.whistle, 1.36, 0),
    ("Music", 132, TURQUOISE, signs.notes, 1.36, 0),
    ("Sounds", 132, TURQUOISE, signs.speaker, 1.3, 0),
    ("Voices", 132, TURQUOISE, signs.speech, 1.3, 0),
    ("MoveCogs", 132, VIOLET, signs.two_cogs, 1.5, 0),
    ("TurnRound", 112, TURQUOISE, signs.turn_round, 1.2, 0),
]
for colour, enamel in (("", BLUE), ("Red", RED), ("Violet", VIOLET)):
    for place, turn in (("Above", 0), ("Right", 90), ("Below", 180), ("Left", 270)):
        if not colour or turn in (0, 180):
            ROUND.append((f"{place}{colour}", 116, enamel, signs.chevron, 1.35, turn))

SQUARE = [
    ("Again", 206, ORANGE, signs.again, 1.2),
    ("OtherTrain", 206, VIOLET, signs.other_train, 1.62),
    ("Lefty", 206, TURQUOISE, signs.other_hand, 1.42),
    ("Righty", 206, TURQUOISE, lambda p, ink: signs.other_hand(p, ink, right=True), 1.42),
    ("Map", 206, BLUE, signs.chart, 1.36),
    ("Home", 206, BLUE, signs.home, 1.26),
    ("Outlines", 132, VIOLET, signs.outlines, 1.3),
]


def states(enamel):
    yield "Up", enamel, False
    yield "Press", enamel, True
    yield "Off", OFF, False


def draw():
    for name, size, enamel, sign, share, turn in ROUND:
        for state, colours, pressed in states(enamel):
            p = Picture(size + 8, size * 1.17 + 8)
            sink = round_plate(p, size, colours, pressed)
            mark(p, sign, colours, sink, size / 200 * share, turn, state)
            p.save("Buttons", f"{name}_{state}")
    for state, colours, pressed in states(TURQUOISE):
        p = Picture(120, 139)
        sink = round_plate(p, 112, colours, pressed)
        with p.group(0, sink, 0.67):
            signs.turn_round(p, colours.ink, p.down("#fff2a0", "#ffc22e"))
        p.save("Buttons", f"TurnRoundOn_{state}")
    for name, size, enamel, sign, share in SQUARE:
        for state, colours, pressed in states(enamel):
            p = Picture(size + 8, size + 8)
            middle = square_plate(p, size, size, colours, pressed)
            mark(p, sign, colours, middle, size / 200 * share, 0, state)
            p.save("Buttons", f"{name}_{state}")
    hub()
    players()
    collection()


def mark(p, sign, enamel, y, scale, turn, state):
    with p.group(0, y, opacity=0.7 if state == "Off" else 1):
        if sign is signs.chevron and turn:
            # the deeper lower edge stays below, whichever way the sign points
            with p.group(scale=scale):
                way = {90: "M-15 -30L15 0L-15 30", 180: "M-30 -15L0 15L30 -15", 270: "M15 -30L-15 0L15 30"}[turn]
                signs.stroked(p, way, enamel.ink, 20)
        else:
            with p.group(scale=scale):
                sign(p, enamel.ink)


def hub():
    """An empty white plate: the game lays the icon of another game on it, and sinks it by 4 with the plate."""
    for state, colours, pressed in states(PALE):
        p = Picture(104, 112)
        p.shape(box(0, 6, 96, 96, 26), colours.slab)
        p.shape(box(0, 4 if pressed else 0, 96, 96, 26), p.down(colours.light, colours.deep))
        p.save("Buttons", f"Hub_{state}")
    p = Picture(84, 84)
    p.shape(box(0, 0, 84, 84, 20), WHITE)
    p.save("Textures", "HubButtonMask")


def players():
    """A window with one train, or two; their hats stand over the frame. The game writes below it."""
    for name, enamel, riders in (
        ("OnePlayer", RED, [("Voren", 0, 0.62)]),
        ("TwoPlayers", VIOLET, [("Peldor", -68, 0.5), ("Dumlo", 60, 0.46)]),
    ):
        for state, colours, pressed in states(enamel):
            p = Picture(372, 412)
            middle = square_plate(p, 352, 300, colours, pressed, corner=58, drop=26, gloss=False, words=True)
            with p.group(0, middle - 22):
                window = box(0, 0, 288, 178, 40)
                p.shape(window, "#d6f0fd", colours.ink, 14)
                with p.group(clip=p.clip(window)):
                    p.shape(window, p.down("#bfe6fb", "#eefaff"))
                    for i in range(12):
                        p.shape(sector(1, 260, i * 30, i * 30 + 15, 0, 20), WHITE, opacity=0.5)
                    p.shape(ellipse(0, 130, 260, 86), p.down("#8fd957", "#4fae45"))
                    if state == "Off":
                        p.shape(window, "#93a0b8", opacity=0.6)
                # open above, so that only hats leave the window
                door = "M-180 -190H180V0H144V49A40 40 0 0 1 104 89H-104A40 40 0 0 1 -144 49V0H-180Z"
                with p.group(clip=p.clip(door), opacity=0.45 if state == "Off" else 1):
                    for rider, x, scale in riders:
                        low = 89 - 168 * scale
                        with p.group(x, low, scale):
                            train(p, rider)
            p.save("Buttons", f"{name}_{state}")


def collection():
    """A fan of cards."""
    for state, colours, pressed in states(GOLD):
        p = Picture(180, 180)
        middle = square_plate(p, 172, 172, colours, pressed)
        with p.group(0, middle + 2, opacity=0.7 if state == "Off" else 1):
            small_card(p, -27, 6, -17, p.down("#f0b48a", "#a8562c"))
            small_card(p, 27, 6, 17, p.slant("#ff9ab8", "#ffe27a", "#8fe8b0", "#8fb8ff", "#d0a0ff"))
            small_card(p, 0, -2, 0, p.down("#6f80d8", "#2c3a86"))
            p.shape(box(0, -14, 54, 58, 9), p.down("#8fd4ff", "#dcf4ff"), "#151b4d", 4)
            with p.group(0, -13, 0.185):
                face(p, TRAINS["Olka"], outline=14)
            for x in (-17, 0, 17):
                p.shape(ellipse(x, 31, 6.5), p.down("#ffe477", "#ffa01a"), "#151b4d", 3.5)
        p.save("Buttons", f"Collection_{state}")


def small_card(p, x, y, turn, paint):
    with p.group(x, y, turn=turn):
        p.shape(box(0, 2, 74, 104, 13), PLUM, PLUM, 10)
        p.shape(box(0, 0, 74, 104, 13), paint, PLUM, 5)
        p.line(box(0, 0, 64, 94, 9), WHITE, 2.5, 0.55)
