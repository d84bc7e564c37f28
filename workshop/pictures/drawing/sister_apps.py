"""Icons of the studio's other games, as the hub shows them: one friend on a coloured tile each."""

from .gates import part
from .paper import PLUM, WHITE, Picture, light
from .shapes import arc, at, box, cog, ellipse, polygon, sector, smooth, star

TILE = box(0, 0, 244, 244, 58)


def icon(code):
    top, bottom, paint = APPS[code]
    p = Picture(256)
    p.shape(TILE, PLUM, PLUM, 10)
    p.shape(TILE, p.down(top, bottom))
    with p.group(clip=p.clip(TILE)):
        p.shape("".join(sector(1, 240, i * 30, i * 30 + 15) for i in range(12)), WHITE, opacity=0.14)
        p.line("M-74 -109H-16M4 -109h0.1", WHITE, 7, 0.85)
        paint(p)
    return p


def eyes(p, y, apart=27, size=22, look=(3, 2)):
    for side in (-1, 1):
        p.shape(ellipse(side * apart, y, size, size * 1.14), WHITE, PLUM, 6)
        p.shape(ellipse(side * apart + look[0], y + look[1], size * 0.5, size * 0.6), "#2b1a4a")
        p.shape(ellipse(side * apart + look[0] - size * 0.16, y + look[1] - size * 0.22, size * 0.19), WHITE)


def mouth(p, y, wide=24, deep=20):
    d = f"M{-wide} {y}H{wide}Q{wide - 2} {y + deep * 1.5} 0 {y + deep * 1.5}Q{2 - wide} {y + deep * 1.5} {-wide} {y}Z"
    p.shape(d, "#7a1236", PLUM, 6)
    with p.group(clip=p.clip(d)):
        p.shape(ellipse(0, y + deep * 1.5, wide * 0.7, deep * 0.6), "#ff7f9a")


def cheeks(p, y, apart=52):
    for side in (-1, 1):
        p.shape(ellipse(side * apart, y, 13, 9), "#ff5f6e", opacity=0.45)


def submarine(p):
    for x, y, r in ((82, -66, 9), (96, -34, 6), (70, -92, 6)):
        p.shape(ellipse(x, y, r), WHITE, "#bfeaff", 3, 0.8)
    part(p, "M-12 -62V-100H20V-86H6V-62Z", "#ff8a2a")
    part(p, ellipse(-98, 16, 14, 34), "#ff8a2a")
    part(p, "M-92 16C-92 -38 -44 -64 6 -64C66 -64 98 -30 98 14C98 58 60 82 4 82C-48 82 -92 62 -92 16Z", "#ffc62e", 10)
    p.line("M-62 -18Q-46 -44 -18 -48", WHITE, 10, 0.9)
    with p.group(14, 0):
        eyes(p, -6)
        cheeks(p, 26)
        mouth(p, 28)


def dragon(p):
    for x, y, turn in ((-64, -72, -28), (0, -98, 0), (64, -72, 28)):
        with p.group(x, y, turn=turn):
            part(p, "M-18 20L0 -20L18 20Z", "#ff7a2a", 8)
    part(p, "M-86 26C-92 -46 -44 -84 0 -84C44 -84 92 -46 86 26C82 78 44 100 0 100C-44 100 -82 78 -86 26Z", "#7fd83c", 10)
    p.shape(ellipse(0, 48, 58, 42), light("#7fd83c", 0.5))
    eyes(p, -20, 30, 25, (0, 3))
    for side in (-1, 1):
        p.shape(ellipse(side * 15, 28, 6, 5), "#3a7a1c")
    mouth(p, 46, 34, 20)
    for side in (-1, 1):
        p.shape(f"M{side * 22} 47L{side * 16} 60L{side * 10} 47Z", WHITE)
    p.line("M-58 -34Q-50 -58 -30 -66", WHITE, 9, 0.85)


def robot(p):
    p.line("M0 -62V-92", PLUM, 12)
    part(p, ellipse(0, -98, 15), "#f0404e", 8)
    for side in (-1, 1):
        part(p, box(side * 92, 6, 26, 52, 10), "#ffb52e")
    part(p, box(0, 10, 164, 144, 40), "#b9c6e4", 10)
    part(p, box(0, 0, 128, 74, 30), "#2a3a7a", 7)
    for side in (-1, 1):
        p.shape(ellipse(side * 30, 0, 17, 21), "#7ff0ff")
        p.shape(ellipse(side * 30 - 5, -7, 5), WHITE)
    p.line("M-34 58Q0 76 34 58", PLUM, 10)
    for side in (-1, 1):
        p.shape(cog(13, 7, 0.25, 0.4, side * 60, 58), "#8493ba")


def cupcake(p):
    part(p, "M-66 22H66L50 96Q0 108 -50 96Z", "#ff9a5c", 10)
    for x in (-36, -12, 12, 36):
        p.line(f"M{x * 1.15} 34L{x * 0.9} 96", "#c85a2a", 6, 0.6)
    part(p, "M-82 28C-100 -8 -66 -26 -58 -28C-62 -62 -26 -68 -22 -70C-14 -100 22 -98 26 -70C58 -70 62 -44 58 -28C92 -24 96 8 82 28Q0 46 -82 28Z", "#ff8fc0", 10)
    part(p, ellipse(2, -96, 19), "#f0304e", 8)
    p.line("M8 -112Q14 -124 28 -126", "#3a8a2c", 7)
    for x, y, c in ((-60, -2, "#ffe14a"), (58, -6, "#6cd0ff"), (-30, -50, "#8fe05c"), (38, -48, "#ffe14a")):
        p.line(f"M{x} {y}l8 5", c, 8)
    eyes(p, -14, 25, 20, (0, 2))
    mouth(p, 14, 18, 13)


def bee(p):
    for side in (-1, 1):
        with p.group(side * 58, -56, turn=side * 34):
            part(p, ellipse(0, 0, 30, 44), "#d8f4ff", 8)
    for side in (-1, 1):
        p.line(f"M{side * 18} -64Q{side * 22} -92 {side * 42} -98", PLUM, 8)
        p.shape(ellipse(side * 44, -100, 9), PLUM)
    body = ellipse(0, 14, 88, 80)
    part(p, body, "#ffc62e", 10)
    with p.group(clip=p.clip(body)):
        p.line("M-80 70Q0 96 80 70M-80 104Q0 124 80 104", "#4a2438", 17)
    eyes(p, -4, 30, 25, (2, 2))
    cheeks(p, 28, 58)
    mouth(p, 28, 22, 14)
    p.line("M-60 -16Q-52 -40 -32 -48", WHITE, 9, 0.85)


def rocket(p):
    for x, y, r in ((-88, -70, 9), (84, -88, 7), (92, 30, 8), (-92, 44, 6)):
        p.shape(star(r * 1.8, depth=0.45, x=x, y=y), "#ffe680")
    with p.group(turn=18):
        part(p, "M-26 68Q-30 112 0 128Q30 112 26 68Z", "#ff8a2a", 8)
        p.shape("M-11 70Q-12 96 0 106Q12 96 11 70Z", "#ffe680")
        for side in (-1, 1):
            part(p, f"M{side * 40} 20Q{side * 84} 44 {side * 74} 92L{side * 34} 68Z", "#2f83ea", 9)
        part(p, "M0 -118C52 -78 66 -10 44 72H-44C-66 -10 -52 -78 0 -118Z", "#f6f8ff", 10)
        part(p, "M0 -118C26 -98 42 -72 50 -46H-50C-42 -72 -26 -98 0 -118Z", "#f0404e", 8)
        eyes(p, -6, 21, 18, (1, 1))
        mouth(p, 26, 17, 12)


def octopus(p):
    for k, (x, turn) in enumerate(((-72, 24), (-40, 10), (0, 0), (40, -10), (72, -24))):
        with p.group(x, 70, turn=turn):
            part(p, "M-17 -26V20A17 17 0 0 0 17 20V-26Z", "#b06cf0", 9)
            for y in (4, 22):
                p.shape(ellipse(0, y, 6, 4.5), "#e8ccff")
    part(p, "M-90 10C-96 -64 -48 -100 0 -100C48 -100 96 -64 90 10C86 56 46 70 0 70C-46 70 -86 56 -90 10Z", "#b06cf0", 10)
    eyes(p, -16, 31, 26, (0, 2))
    cheeks(p, 20, 62)
    mouth(p, 22, 24, 15)
    p.line("M-62 -34Q-54 -66 -28 -76", WHITE, 10, 0.85)


def snail(p):
    with p.group(9, 2, 0.96):
        for x, tip in ((-84, -98), (-48, -54)):
            p.line(f"M{x} -20L{tip} -64", PLUM, 21)
            p.line(f"M{x} -20L{tip} -64", "#8fe05c", 9)
        part(p, "M-96 92Q-112 70 -92 46Q-108 22 -102 -4A37 37 0 0 1 -30 -4Q-24 38 4 52H84Q114 66 98 92Z", "#8fe05c", 10)
        part(p, ellipse(32, 2, 71), "#ff7a5c", 10)
        spiral = [at(i * 40, 60 - i * 3.1, 32, 2) for i in range(18)]
        p.line(smooth(spiral, closed=False), "#b83a2a", 10)
        p.line(arc(52, 296, 330, 32, 2), WHITE, 9, 0.85)
        for x in (-98, -54):
            p.shape(ellipse(x, -66, 21), WHITE, PLUM, 7)
            p.shape(ellipse(x + 4, -64, 10), "#2b1a4a")
            p.shape(ellipse(x, -69, 4), WHITE)
        p.line("M-84 12Q-68 28 -50 12", PLUM, 8)
        p.shape(ellipse(-88, 4, 9, 6), "#ff5f6e", opacity=0.45)


def house(p):
    p.shape(ellipse(0, 128, 170, 70), "#5cc24a", "#2f8a34", 7)
    part(p, box(44, -74, 24, 50), "#c8503c", 8)
    part(p, box(0, 36, 140, 116, 14), "#fff0c8", 10)
    part(p, polygon([(0, -98), (98, -10), (-98, -10)]), "#f0503e", 12)
    eyes(p, 20, 31, 20, (2, 2))
    part(p, "M-18 94V70A18 18 0 0 1 18 70V94Z", "#a8683c", 8)
    p.shape(ellipse(9, 80, 3.5), "#ffd23a")
    p.line("M-52 -34L-12 -70", WHITE, 9, 0.7)


def paint_pot(p):
    for x, y, r, c in ((-78, -66, 24, "#f0404e"), (-24, -94, 18, "#ffc62e"), (46, -86, 24, "#4fc845"), (90, -44, 15, "#9457ea")):
        part(p, ellipse(x, y, r), c, 8)
    part(p, box(0, 30, 148, 126, (16, 16, 34, 34)), "#e4ecfa", 10)
    p.shape("M-70 -28V20A12 12 0 0 0 -46 20V2A11 11 0 0 1 -24 2A11 11 0 0 0 -2 2V-28Z", "#2cc6c0", PLUM, 6)
    part(p, ellipse(0, -30, 76, 19), "#2cc6c0", 9)
    eyes(p, 32, 28, 22, (1, 2))
    mouth(p, 62, 22, 13)


APPS = {
    "SUB": ("#6fe0f0", "#1f74c8", submarine),
    "DRG": ("#ffe27a", "#ff9a2a", dragon),
    "ROB": ("#ffb0c8", "#d8407a", robot),
    "CUP": ("#b8f0e4", "#2cb0a8", cupcake),
    "BEE": ("#a8e86a", "#2f9a4a", bee),
    "RKT": ("#7a6ce8", "#2a2470", rocket),
    "OCT": ("#8fd8ff", "#2f74dc", octopus),
    "SNL": ("#cdb2ff", "#7a48d8", snail),
    "HSE": ("#9fe0ff", "#3f9df2", house),
    "PNT": ("#ffd0a0", "#f4703a", paint_pot),
}
