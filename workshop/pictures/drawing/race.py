"""What a child steers with and reads in a race: dials, meters, medals, the boost."""

from . import signs
from .letters import write
from .paper import BROWN, NAVY, PLUM, WHITE, Picture, dark, light
from .plates import GOLD as GOLDEN
from .plates import GREEN, OFF, ORANGE, Enamel, round_plate
from .shapes import arc, at, box, ellipse, hollow, sector, star

FACE = "#232c6e"
LOCKED = "#3c4890"
STEPS = ("#3fc84e", "#7fd83c", "#a8e03a", "#d8e834", "#ffd23a", "#ffae2e", "#ff7a2a", "#f0402e")


def draw():
    go_button()
    key_cap()
    tachometer()
    boost_button()
    boost_meter()
    race_meter()
    medals()
    gate()


# The go button and its dial


DIAL = 148
SWEEP = 154  # degrees from rest to full speed
ZONES = 5


def go_button():
    for state, enamel, pressed in (("Up", GREEN, False), ("Press", GREEN, True), ("Off", OFF, False)):
        p = Picture(224, 252)
        sink = round_plate(p, 215, enamel, pressed)
        with p.group(2, sink, 1.28, opacity=0.7 if state == "Off" else 1):
            signs.double_arrow(p, enamel.ink)
        p.save("Race", f"Go_{state}")
    for state, enamel, pressed in (("Up", GOLDEN, False), ("Press", GOLDEN, True), ("Off", OFF, False)):
        p = Picture(262, 296)
        sink = round_plate(p, 252, enamel, pressed)
        with p.group(0, sink, 1.6, opacity=0.7 if state == "Off" else 1):
            signs.up_arrow(p, enamel.ink)
        p.save("Race", f"Jump_{state}")

    p = Picture(312)
    p.shape(ellipse(0, 5, DIAL - 2), NAVY, NAVY, 8)
    p.shape(ellipse(0, 0, DIAL - 2), p.down("#3a478f", FACE, "#171d50"), NAVY, 10)
    p.line(ellipse(0, 0, DIAL - 9), "#8f9fe0", 2.5, 0.75)
    p.line(arc(DIAL - 9, 296, 340), WHITE, 4, 0.8)
    p.shape(ellipse(0, 0, 112), "#0f1438")
    for i in range(ZONES):
        p.shape(zone(i), LOCKED)
    p.save("Race", "GoDial")
    for i in range(ZONES):
        p = Picture(312)
        colour = ("#3fc84e", "#a8e03a", "#ffd23a", "#ff8a2a", "#f0402e")[i]
        p.shape(zone(i), p.ball(light(colour, 0.35), colour, x=0.4, y=0.2), dark(colour, 0.35), 2.5)
        p.save("Race", f"GoZone{i + 1}")
    # Locks a zone with a lid over it and a bolt at its start. Drawn upright, because the game turns it into place.
    p = Picture(312)
    p.shape(sector(115, 137, 1.2, SWEEP / ZONES - 1.2), LOCKED, FACE, 4)
    p.line("M0 -137V-117", NAVY, 17)
    p.line("M0 -137V-117", "#c9d2e4", 9)
    p.line("M-2 -138V-126", WHITE, 3.5)
    p.save("Race", "GoNotch")
    p = Picture(312)
    p.line("M0 -141V-112", NAVY, 19)
    p.line("M0 -141V-112", WHITE, 10)
    p.save("Race", "GoNeedle")
    for level in range(1, 6):
        p = Picture(116, 28)
        for i in range(5):
            lit = i < level
            paint = p.down("#fff2a0", "#ffb52e") if lit else "#27306c"
            p.shape(ellipse((i - 2) * 20, 0, 7.5), paint, NAVY, 6)
            if lit:
                p.shape(ellipse((i - 2) * 20 - 2.5, -2.5, 2), WHITE)
        p.save("Race", f"LV{level}")


def key_cap():
    """The game writes the key's letter on it."""
    p = Picture(76, 84)
    p.shape(box(0, 5, 62, 66, 15), "#9aa8c8", NAVY, 8)
    p.shape(box(0, -1, 58, 52, 13), p.down(WHITE, "#dfe7f6"))
    p.save("Race", "KeyCap")


def zone(i):
    step = SWEEP / ZONES
    start = -SWEEP / 2 + i * step
    return sector(115, 137, start + 1.2, start + step - 1.2)


# The rev meter of the start


RIM = 190
METER_ZONES = 8


def tachometer():
    """Everything on it turns round the hub at (0, 0)."""
    p = Picture(470, 480)
    frame = half(216, 44)
    with p.group(y=9):
        p.shape(frame, BROWN, BROWN, 15)
    p.shape(frame, p.down("#ffe06a", "#ffb52e", "#f08a12"), BROWN, 14)
    p.line(half(209, 38), "#fff0a0", 3.5, 0.9)
    p.line(arc(209, 300, 336), WHITE, 7, 0.95)
    p.shape(half(RIM + 9, 28), p.down("#2c3680", "#161b4c"), BROWN, 9)
    for i, colour in enumerate(STEPS):
        p.shape(meter_zone(i), p.ball(light(colour, 0.25), colour, x=0.4, y=0.1), dark(colour, 0.3), 2.5)
    p.shape(ellipse(158, 17, 13), "#0f1438", "#4a5698", 4)
    p.save("Race", "Tachometer")

    # Covers the zones that are still locked. It turns clockwise, and the part below the hub is clipped.
    p = Picture(470, 480)
    for i in range(METER_ZONES):
        p.shape(meter_zone(i, 0.2), FACE, FACE, 5)
        p.shape(meter_zone(i), LOCKED)
        middle = -90 + (i + 0.5) * 180 / METER_ZONES
        with p.group(*at(middle, 152), 0.42, middle):
            signs.padlock(p)
    p.save("Race", "TachometerOverlay")

    p = Picture(470, 480)
    lit = sector(116, RIM + 2, -11.25, 11.25)
    for width, opacity in ((30, 0.16), (21, 0.25), (14, 0.4)):
        p.line(lit, "#fff6b0", width, opacity)
    p.shape(lit, WHITE, opacity=0.3)
    p.line(lit, WHITE, 6)
    p.save("Race", "TachometerHighlight")

    p = Picture(70, 400)
    p.line("M0 0V-168", "#5c0a26", 27)
    p.line("M0 0V-168", "#f5414c", 14)
    p.line("M-3 -150V-60", "#ffb0a8", 4, 0.9)
    p.shape(ellipse(0, 4, 29), "#5c0a26")
    p.shape(ellipse(0, 0, 29), p.ball("#ff9a94", "#f0303e", "#a80f2c"), "#5c0a26", 8)
    p.shape(ellipse(-9, -10, 6.5), WHITE)
    p.save("Race", "TachometerNeedle")
    p = Picture(96)
    signs.gold_cog(p, 40, 9, width=5)
    p.save("Race", "TachometerCog")
    p = Picture(64)
    p.shape(ellipse(0, 0, 31), p.glow("#8aff5a", 0.85, 0.2))
    p.shape(ellipse(0, 0, 12), p.ball("#f0ffe0", "#7dff4a", "#3fc82e"), "#1a7a2a", 3)
    p.save("Race", "TachometerLight")


def half(radius, below):
    """The upper half of a disc on a foot with round corners."""
    c = min(30, below)
    r = f"{radius}"
    return (
        f"M-{r} 0A{r} {r} 0 0 1 {r} 0V{below - c}A{c} {c} 0 0 1 {radius - c} {below}"
        f"H-{radius - c}A{c} {c} 0 0 1 -{r} {below - c}Z"
    )


def meter_zone(i, gap=0.9):
    step = 180 / METER_ZONES
    return sector(114, RIM, -90 + i * step + gap, -90 + (i + 1) * step - gap)


# Boost


HOT = [
    Enamel("#ffd28a", "#ff6a24", "#ab350c", "#5c190a", "#fff0c8"),
    Enamel("#ffe8a0", "#ff8a34", "#c2480f", "#6e220a", "#ffffff"),
    Enamel("#fff8c8", "#ffb04a", "#d8640f", "#7a2c0a", "#ffffff"),
]


def boost_button():
    for name, enamel, pressed in (
        ("BoostButton_Up", ORANGE, False),
        ("BoostButton_Down", ORANGE, True),
        ("BoostButton_Glow_01", HOT[0], False),
        ("BoostButton_Glow_02", HOT[1], False),
        ("BoostButton_Glow_03", HOT[2], False),
    ):
        p = Picture(172, 190)
        round_plate(p, 162, enamel, pressed)
        p.save("Race", name)
    for name, sign in signs.BOOSTS.items():
        p = Picture(116)
        sign(p, "#5c190a")
        p.save("Race", name)

    p = Picture(236)
    ring = ellipse(0, 0, 104) + hollow(84)
    p.shape(ellipse(0, 6, 104) + hollow(84, 0, 6), NAVY, NAVY, 10)
    p.shape(ring, p.down("#4a58a8", FACE, "#171d50"), NAVY, 9)
    p.line(ellipse(0, 0, 98), "#8f9fe0", 2.5, 0.8)
    p.line(arc(95, 296, 338), WHITE, 5, 0.85)
    p.save("Race", "BoostRing")
    for name, colours in (("BoostPieceOff", ("#4a58a8", "#27306c")), ("BoostPiece", ("#fff2a0", "#ffb52e"))):
        p = Picture(48)
        p.shape(ellipse(0, 3, 13), NAVY, NAVY, 11)
        p.shape(ellipse(0, 0, 13), p.down(*colours), NAVY, 8)
        p.shape(ellipse(-4, -4.5, 3.5), WHITE, opacity=0.95 if name == "BoostPiece" else 0.4)
        p.save("Race", name)

    # Behind the gates: a dark window and the band that fills and drains in it.
    p = Picture(176)
    p.shape(ellipse(0, 0, 82), p.down("#0f1438", "#1a2154"), NAVY, 8)
    p.save("Race", "BoostScreen")
    p = Picture(176)
    p.shape(ellipse(0, 0, 78), p.across("#dedede", WHITE, "#dedede"))
    for y in range(-60, 61, 24):
        p.line(f"M-74 {y}H74", "#c4c4c4", 3, 0.6)
    p.save("Race", "BoostBand")
    for name, side in (("BoostGateLeft", -1), ("BoostGateRight", 1)):
        p = Picture(176)
        with p.group(stretch=(side, 1)):
            d = "M0 -80A80 80 0 0 1 0 80Z"
            p.shape(d, p.across("#eef2fa", "#b8c4da", "#8796b6"), "#2f3c66", 8)
            p.line("M22 -58V58M46 -46V46", "#8796b6", 4)
            p.line("M27 -58V58M51 -46V46", WHITE, 3, 0.8)
            for y in (-52, 52):
                p.shape(ellipse(10, y, 5), "#6c7a9c", "#2f3c66", 3)
        p.save("Race", name)


def boost_meter():
    """A column of cells under the sign of the boost."""
    p = Picture(72, 60)
    p.shape(box(0, 0, 62, 60), NAVY)
    p.shape(box(0, 0, 46, 40, 10), "#3a4690")
    p.save("Race", "BoostMeterZone")
    p = Picture(72, 60)
    p.shape(box(0, 0, 46, 40, 10), p.down("#ff8f86", "#f0303e", "#b81432"))
    p.line("M-13 -12H4", WHITE, 6, 0.85)
    p.save("Race", "BoostMeterFill")
    p = Picture(72, 44)
    p.shape("M-31 -22H31V-8A31 26 0 0 1 -31 -8Z", NAVY)
    p.save("Race", "BoostMeterEnd")
    p = Picture(92, 104)
    round_plate(p, 86, ORANGE)
    p.save("Race", "BoostMeterHead")


# Positions in the race


def race_meter():
    p = Picture(130, 480)
    p.line("M0 200V-230", NAVY, 10)
    p.shape(box(0, 0, 46, 412, 23), NAVY)
    p.shape(box(0, 0, 32, 396, 16), p.down("#e6f0ff", "#c3d6f6", "#8fe07a", "#3fc84e", "#2a9a44"))
    p.line("M-7 -178V-90", WHITE, 6, 0.95)
    p.line("M-7 -76V-75", WHITE, 6, 0.95)
    flag(p, 32, -220, 58, 44)
    p.save("Race", "RaceMeter")
    p = Picture(64, 22)
    p.shape(box(0, 0, 54, 13, 6.5), p.down("#fff2a0", "#ffb52e"), BROWN, 5)
    p.save("Race", "LapNotch")
    for name, colour in (("Red", "#e8303a"), ("Violet", "#8a55ee")):
        p = Picture(128)
        p.shape(ellipse(0, 3, 58) + hollow(46, 0, 3), PLUM, PLUM, 7)
        p.shape(ellipse(0, 0, 58) + hollow(46), p.down(light(colour, 0.4), colour, dark(colour, 0.35)), PLUM, 6)
        p.save("Race", f"PlayerRing{name}")


def flag(p, x, y, width, height):
    """A chequered flag."""
    p.shape(box(x, y, width, height, 4), WHITE, NAVY, 9)
    wide, high = width / 4, height / 3
    for row in range(3):
        for column in range(4):
            if (row + column) % 2:
                p.shape(box(x + (column - 1.5) * wide, y + (row - 1) * high, wide, high), NAVY)


def medals():
    for name, metal, ribbon, place in (
        ("First_", ("#fff0a0", "#ffc22e", "#f08a12", BROWN), ("#ff6a5e", "#c8142e"), "1"),
        ("Second_", ("#ffffff", "#c9d4e6", "#8a9abc", "#37446e"), ("#7fb8ff", "#2f6fd8"), "2"),
    ):
        first, middle, last, ink = metal
        p = Picture(132, 184)
        for side in (-1, 1):
            d = f"M{side * 8} -16L{side * 52} -80H{side * 24}L{side * -10} -28Z"
            p.shape(d, p.down(*ribbon), ink, 8)
        p.shape(ellipse(0, 31, 50), ink, ink, 14)
        p.shape(ellipse(0, 26, 50), p.down(first, middle, last), ink, 9)
        p.line(ellipse(0, 26, 39), ink, 3.5, 0.5)
        p.line(ellipse(0, 27.5, 39), WHITE, 2, 0.5)
        p.line(arc(45, 296, 340, 0, 26), WHITE, 6, 0.95)
        d, _ = write(place, 72, y=26)
        p.shape(d, ink, ink, 13)
        with p.group(y=4):
            p.shape(d, ink, ink, 13)
        p.shape(d, WHITE, WHITE, 2)
        p.save("Race", f"{name}EN")


# On the start gate


def gate():
    for laps in ("1", "2", "3"):
        p = Picture(96)
        p.shape(box(0, 0, 86, 86, 20), p.down("#fff2a0", "#ffc22e"), BROWN, 8)
        d, _ = write(laps, 84)
        p.shape(d, BROWN, BROWN, 5)
        p.save("Gate", laps)
    p = Picture(168, 128)
    flag(p, 0, 0, 152, 114)
    p.save("Gate", "Flag")
    for name, colour in (("Red", "#e8303a"), ("Violet", "#8a55ee")):
        p = Picture(512, 96)
        p.shape("M-254 -44H254V26Q127 52 0 26T-254 26Z", p.down(light(colour, 0.3), colour), dark(colour, 0.6), 6)
        for x in range(-216, 217, 72):
            p.shape(star(20, depth=0.52, x=x, y=-8), "#fff0a0")
        p.save("Gate", f"Banner{name}")
    p = Picture(512, 96)
    p.line("M-256 -32Q0 -18 256 -32", WHITE, 4)
    colours = ("#f0404e", "#ffc62e", "#2cc6c0", "#5b8ff0", "#ff8a2a")
    for i in range(10):
        x = -230.4 + i * 51.2
        y = -32 + 7 * (1 - (x / 256) ** 2)
        p.shape(f"M{x - 17:.1f} {y:.1f}H{x + 17:.1f}L{x:.1f} {y + 40:.1f}Z", colours[i % 5])
    p.save("Gate", "Bunting")
