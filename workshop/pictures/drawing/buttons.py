"""Every button: NAME_Up, NAME_Press and NAME_Off, all three on the same canvas."""

from . import signs
from .paper import Picture
from .plates import BLUE, GOLD, GREEN, OFF, ORANGE, PALE, RED, TURQUOISE, VIOLET, round_plate, square_plate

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
    """Four coloured apps on a white tile."""
    for state, colours, pressed in states(PALE):
        p = Picture(104, 104)
        middle = square_plate(p, 96, 96, colours, pressed, corner=22, gloss=False)
        for x, y, colour in ((-1, -1, "#ff8a1f"), (1, -1, "#2f9df2"), (-1, 1, "#4fc83f"), (1, 1, "#9a5cf0")):
            with p.group(x * 16.5, middle + y * 16.5):
                tile = "M-8 -14H8A6 6 0 0 1 14 -8V8A6 6 0 0 1 8 14H-8A6 6 0 0 1 -14 8V-8A6 6 0 0 1 -8 -14Z"
                p.shape(tile, colour if state != "Off" else "#dfe5ee")
        p.save("Buttons", f"Hub_{state}")
