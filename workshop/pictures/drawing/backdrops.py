"""Backgrounds of the menus, the versus screen and the payoff, as wide as the widest window."""

from math import pi, sin

from .letters import lettering
from .paper import PLUM, WHITE, Picture
from .scenery import rays
from .shapes import box, cog, ellipse, polygon, polyline, star

WIDE, HIGH = 1820, 768


def draw():
    for name, colours, shine in (
        ("Menu", ("#41b4f8", "#2f74e6", "#4a4fd8", "#5f3fc4"), WHITE),
        ("MenuRed", ("#ffa07a", "#f4606a", "#d8346a", "#a8286e"), "#fff0c8"),
        ("MenuViolet", ("#b08cff", "#7f58ea", "#5c3ccc", "#4a2eae"), WHITE),
        ("Payoff", ("#5a3cc8", "#5034c0", "#4028a6", "#2f1d86"), "#c8b4ff"),
    ):
        p = sky(colours)
        rays(p, 0, 20, 1100, 36, 0.055, shine)
        p.shape(ellipse(0, 20, 620, 420), p.glow(shine, 0.2))
        # Rays so faint need few pixels, and a large picture is slow to load.
        p.save("Textures", "Backgrounds", name, scale=0.375)
    versus()
    moving()


def sky(colours):
    p = Picture(WIDE, HIGH)
    p.shape(box(0, 0, WIDE, HIGH), p.down(*colours))
    return p


def versus():
    p = sky(("#5cc4ff", "#2f83ea", "#3a44c4"))
    rays(p, 0, 0, 1100, 32, 0.12)
    left = polygon([(-910, -384), (64, -384), (-64, 384), (-910, 384)])
    with p.group(clip=p.clip(left)):
        p.shape(box(0, 0, WIDE, HIGH), p.down("#ff9a78", "#f4525c", "#c82a5c"))
        rays(p, 0, 0, 1100, 32, 0.14, "#ffe8c0")
    p.line("M64 -384L-64 384", WHITE, 26, 0.25)
    p.line("M64 -384L-64 384", WHITE, 9)
    p.shape(ellipse(0, 0, 460, 330), p.glow(WHITE, 0.75))
    p.save("Textures", "Backgrounds", "Versus")

    p = Picture(350, 336)
    burst = star(146, 16, 0.76, turn=6)
    for low in (12, 6, 0):
        with p.group(y=low):
            p.shape(burst, "#6b2408", "#6b2408", 24)
    p.shape(burst, p.ball("#fff6b0", "#ffd03a", "#ff9a1f", x=0.5, y=0.45, radius=0.6), "#ffe680", 5)
    p.shape(star(104, 16, 0.8, turn=6), "#fff6c0", opacity=0.55)
    with p.group(turn=-5):
        lettering(p, "VS", 138, p.down(WHITE, WHITE, "#e0d4fa"), PLUM, y=2, outline=0.1, drop=0.1)
    p.save("Versus", "VS")
    p = Picture(WIDE, 240)
    p.shape(box(0, 0, WIDE, 236), p.down(("#ff8ae0", 0), ("#ff8ae0", 0.75), ("#ff8ae0", 0)))
    p.shape(box(0, 0, WIDE, 100), p.down(("#ffd0f4", 0), ("#ffd0f4", 0.9), ("#ffd0f4", 0)))
    p.shape(box(0, 0, WIDE, 24), p.down((WHITE, 0.3), WHITE, WHITE, (WHITE, 0.3)))
    p.save("Versus", "Beam")
    p = Picture(WIDE, 120)
    p.shape(box(0, 0, WIDE, 118), p.down(("#ffe88a", 0), ("#ffe88a", 0.8), ("#ffe88a", 0)))
    p.shape(box(0, 0, WIDE, 20), p.down((WHITE, 0.3), WHITE, WHITE, (WHITE, 0.3)))
    p.save("Versus", "Laser")


def moving():
    """Gears that turn and waves that drift. The picture of the waves repeats without a seam."""
    for name, teeth in (("GearLarge", 12), ("GearSmall", 9)):
        p = Picture(420)
        p.shape(cog(204, teeth, 0.2, hole=0.42), WHITE, opacity=0.12)
        p.save("Backdrop", name)
    p = Picture(WIDE, 190)
    for k, (height, shift, width, opacity) in enumerate(
        ((34, 0, 7, 0.34), (26, 1.1, 5, 0.26), (40, 2.3, 6, 0.3), (20, 3.6, 4, 0.2))
    ):
        places = []
        for i in range(131):
            x = -WIDE / 2 + i * WIDE / 130
            turn = i / 130 * 2 * pi
            places.append((x, -30 + k * 20 + height * sin(2 * turn + shift) * 0.7 + 12 * sin(3 * turn + shift * 2)))
        p.line(polyline(places), "#ff9ae8", width, opacity)
    p.save("Backdrop", "Waves")
