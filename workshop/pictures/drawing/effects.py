"""Rings, rays, sparkles and whatever else shines, drifts or falls."""

from .paper import PLUM, WHITE, Picture, dark, light
from .shapes import box, ellipse, sector, smooth, sparkle, star
from .signs import hand
from .trains import train

PARTY = {
    "Red": "#f0404e",
    "Orange": "#ff8a2a",
    "Yellow": "#ffc62e",
    "Green": "#4fc845",
    "Turquoise": "#2cc6c0",
    "Blue": "#2f83ea",
    "Violet": "#9457ea",
}


def draw():
    rings()
    rays()
    sparkles()
    party()
    speed_lines()
    particles()
    boosts()
    app_icon()
    p = Picture(100, 112)
    hand(p, PLUM)
    p.save("Effects", "HintHand")
    p = Picture(110, 100)
    with p.group(stretch=(-1, 1)):
        arrow_gold(p)
    p.save("Effects", "HintArrow")


def rings():
    p = Picture(320)
    p.line(ellipse(0, 0, 150), WHITE, 14, 0.85)
    p.save("Effects", "Ring")
    # Tap hints fade as they grow, so their ring must be bold, and visible on white too.
    p = Picture(320)
    p.line(ellipse(0, 0, 136), PLUM, 42, 0.3)
    p.shape(ellipse(0, 0, 136), WHITE, opacity=0.22)
    p.line(ellipse(0, 0, 136), WHITE, 30)
    p.save("Effects", "HintRing")


def rays():
    """Broad rays that turn slowly behind a prize."""
    for name, colour in (("Rays", WHITE), ("RaysGold", "#ffe88a")):
        p = Picture(600)
        fade = p.glow(colour, 0.9, 0.35)
        d = "".join(sector(4, 296, i * 22.5, i * 22.5 + 11.25) for i in range(16))
        with p.group(clip=p.clip(d)):
            p.shape(ellipse(0, 0, 298), fade)
        p.save("Effects", name)
    for name, colour in (("Glow", WHITE), ("GlowGold", "#ffe27a")):
        p = Picture(256)
        p.shape(ellipse(0, 0, 127), p.glow(colour, 0.95, 0.12))
        p.save("Effects", name)
    p = Picture(700, 940)
    for i in range(12):
        p.line(box(0, 0, 592, 832, 52), "#fff08a", 12 + i * 8, 0.05 + 0.09 * (1 - i / 12))
    p.save("Effects", "CardGlow")


def sparkles():
    for name, colour in (("Sparkle", WHITE), ("SparkleGold", "#ffe27a")):
        p = Picture(96)
        p.shape(ellipse(0, 0, 30), p.glow(colour, 0.5))
        p.shape(sparkle(46), colour)
        p.shape(sparkle(26, waist=0.3), WHITE)
        p.save("Effects", name)
    p = Picture(96)
    p.shape(star(38, depth=0.52, y=2), p.down("#fff2a0", "#ffc22e", "#f59a14"), "#8a3f0a", 7)
    p.line("M-16 -3L-6 -6L-2 -16", "#fffdf0", 5)
    p.save("Effects", "StarBit")
    p = Picture(420)
    p.shape(ellipse(0, 0, 120), p.glow(WHITE, 1, 0.3))
    p.shape(star(206, 14, 0.42), p.glow("#fff8d0", 0.95, 0.3))
    p.shape(sparkle(200, waist=0.2), WHITE)
    p.save("Effects", "Flash")


def party():
    for name, colour in PARTY.items():
        balloon(name, colour)
        p = Picture(36, 28)
        p.shape("M-14 -8Q-4 -13 13 -6L15 6Q4 2 -12 9Z", p.across(light(colour, 0.2), colour))
        p.save("Effects", f"Confetti{name}")


def balloon(name, colour):
    p = Picture(130, 330)
    p.line("M0 -20Q12 30 2 70T4 160", WHITE, 4, 0.9)
    p.shape("M-10 -14L0 -32L10 -14Q0 -8 -10 -14Z", dark(colour, 0.3), dark(colour, 0.65), 7)
    body = smooth([(0, -160), (42, -144), (57, -102), (42, -58), (0, -32), (-42, -58), (-57, -102), (-42, -144)])
    p.shape(body, p.ball(light(colour, 0.35), colour, dark(colour, 0.45)), dark(colour, 0.65), 7)
    p.line("M-37 -108Q-35 -132 -19 -141", WHITE, 9, 0.8)
    p.shape(ellipse(-38, -92, 4.5), WHITE, opacity=0.8)
    p.save("Effects", f"Balloon{name}")


def speed_lines():
    p = Picture(520, 16)
    p.shape("M-260 0L180 -7Q250 -6 258 0Q250 6 180 7Z", p.across((WHITE, 0), (WHITE, 0.9)))
    p.save("Effects", "SpeedLine")


def arrow_gold(p):
    d = "M-44 0L-4 -38V-18H38V18H-4V38Z"
    p.shape(d, "#6b2a08", "#6b2a08", 16)
    with p.group(y=5):
        p.shape(d, "#6b2a08", "#6b2a08", 14)
    p.shape(d, p.down("#fff0a0", "#ffd23a"), "#ffd23a", 3)


def particles():
    """White, for the game to colour."""
    p = Picture(128)
    for x, y, r in ((-22, 10, 34), (20, 14, 36), (2, -16, 38)):
        p.shape(ellipse(x, y, r), p.glow(WHITE, 0.85, 0.45))
    p.save("Particles", "Puff")
    p = Picture(128)
    p.shape(
        "M4 -60C22 -34 42 -14 36 18C32 44 16 58 0 58C-20 58 -36 42 -36 18C-36 -2 -22 -10 -18 -28C-8 -24 -4 -16 -4 -10C4 -24 8 -42 4 -60Z",
        p.down((WHITE, 0.35), WHITE, (WHITE, 0.85)),
    )
    p.save("Particles", "Flame")
    p = Picture(128, 32)
    p.shape("M-60 0Q20 -13 58 0Q20 13 -60 0Z", p.across((WHITE, 0), WHITE))
    p.save("Particles", "Spark")
    p = Picture(96, 160)
    p.shape("M14 -76L-34 8H-4L-18 76L36 -14H6Z", WHITE, WHITE, 4)
    p.save("Particles", "Bolt")
    p = Picture(64, 96)
    p.shape("M0 -40Q26 2 26 18A26 26 0 0 1 -26 18Q-26 2 0 -40Z", p.down((WHITE, 0.7), WHITE))
    p.save("Particles", "Drop")
    p = Picture(96)
    p.shape(star(42, depth=0.52, y=3), WHITE, WHITE, 6)
    p.save("Particles", "Star")
    p = Picture(96)
    for turn in range(0, 360, 60):
        with p.group(turn=turn):
            p.line("M0 0V-40M0 -24L-10 -33M0 -24L10 -33", WHITE, 6)
    p.save("Particles", "Snowflake")


def boosts():
    """Particles of the boosts, in colour and with an outline, so that they show against sky, grass and snow."""
    p = Picture(128)
    flame = "M4 -58C22 -34 42 -14 36 18C32 44 16 56 0 56C-20 56 -36 42 -36 18C-36 -2 -22 -10 -18 -28C-8 -24 -4 -16 -4 -10C4 -24 8 -42 4 -58Z"
    p.shape(flame, p.down("#f0322e", "#ff7a1a"))
    with p.group(0, 12, 0.72):
        p.shape(flame, p.down("#ffa21f", "#ffd23f"))
    with p.group(0, 26, 0.4):
        p.shape(flame, "#fff6c0")
    p.save("Particles", "Blaze")

    p = Picture(112, 176)
    bolt = "M20 -78L-36 12H-6L-20 78L38 -16H8Z"
    p.shape(bolt, "#5b2fb0", "#5b2fb0", 13)
    p.shape(bolt, p.down("#fffbd0", "#ffe12e", "#ffc21f"), "#ffe94a", 3)
    p.save("Particles", "Lightning")

    p = Picture(256)
    p.shape(star(108, depth=0.54), "#e8780f", "#e8780f", 22)
    p.shape(star(108, depth=0.54), p.ball("#fffbd8", "#ffe04a", "#ffb81f", x=0.5, y=0.5, radius=0.6), "#ffd23f", 10)
    p.save("Particles", "GoldStar")

    p = Picture(256)
    for turn in range(0, 360, 120):
        with p.group(turn=turn):
            p.shape("M-4 -122C70 -122 122 -50 92 26C96 -44 52 -100 -4 -122Z", WHITE, "#8fdccf", 3)
            p.shape("M44 -70C92 -36 84 36 30 60C66 20 70 -30 44 -70Z", "#d8fff5", "#8fdccf", 2)
    p.save("Particles", "Whirl")

    p = Picture(96)
    p.shape("M0 -42C34 -20 32 22 0 36C-32 22 -34 -20 0 -42Z", p.down(WHITE, "#dcdcdc"), "#8a8a8a", 4)
    p.line("M0 -20V44", "#8a8a8a", 4)
    p.save("Particles", "Leaf")

    p = Picture(128, 32)
    p.shape("M-62 -7Q-10 -17 40 -7Q-10 1 -62 -7Z", WHITE)
    p.shape("M-30 7Q20 -3 62 7Q20 17 -30 7Z", WHITE)
    p.save("Textures", "Gust")


def app_icon():
    """The window's icon."""
    p = Picture(256)
    tile = box(0, 0, 244, 244, 58)
    p.shape(tile, "#16306e", "#16306e", 10)
    p.shape(tile, p.down("#6cc4ff", "#2f83ea", "#2450c0"))
    with p.group(clip=p.clip(tile)):
        p.shape("".join(sector(1, 240, i * 30, i * 30 + 15) for i in range(12)), WHITE, opacity=0.16)
        with p.group(0, 26, 0.6):
            train(p, "Voren")
    p.save("Textures", "Icon")
