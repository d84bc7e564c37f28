"""Pictures and films of the studio's other games, for the development server. None of them ship with the game."""

import subprocess
from math import sin, tau

from .gates import part
from .letters import lettering, write
from .paper import BROWN, HOME, NAVY, PLUM, WHITE, Picture
from .shapes import box, ellipse, sector, star
from .sister_apps import APPS, TILE, dragon, icon, octopus, rocket, submarine

CONTENT = HOME.parent / "server" / "content"
FILM_SECONDS = 4
FILM_RATE = 20
HEADERS = {
    "EN": "MORE FROM TAVRO",
    "DE": "MEHR VON TAVRO",
    "ES": "MÁS DE TAVRO",
    "FR": "PLUS DE JEUX TAVRO",
    "IT": "ALTRI GIOCHI TAVRO",
    "NL": "MEER VAN TAVRO",
    "PT": "MAIS DA TAVRO",
    "RU": "ЕЩЁ ОТ TAVRO",
    "JA": "TAVROのほかのゲーム",
    # Used for both Chinese scripts, which write these characters alike.
    "ZH": "更多 TAVRO 作品",
}


def draw():
    for code in APPS:
        save(f"prod/{code}_Icon_256.png", png(icon(code)))
    for name, paint in (("Mask", mask), ("Outline", outline), ("Highlight", highlight)):
        p = Picture(256)
        paint(p)
        save(f"prod/Icon_{name}_256.png", png(p))
    for language, text in HEADERS.items():
        save(f"TavroNetworkHub/Localization/MoreTavroBanner/MoreTavroMagic_{language}.png", png(header(text), 2))
    for code, scene in (("DRG", dragon_post), ("SUB", down_to_the_deep), ("RKT", rocket_picnic)):
        encode(f"prod/{code}_Popup_1024.jpg", png(shot(code, scene, 0)), "-q:v", "3")
        count = FILM_SECONDS * FILM_RATE
        frames = b"".join(png(shot(code, scene, i / count)) for i in range(count))
        for high in (360, 180):
            encode(f"prod/{code}_Video_{high}.mkv", frames, "-vf", f"scale=-2:{high}", "-q:v", "8")


def png(picture, zoom=1):
    command = ["rsvg-convert", "--zoom", str(zoom)]
    return subprocess.run(command, input=picture.svg().encode(), stdout=subprocess.PIPE, check=True).stdout


def save(name, data):
    (CONTENT / name).parent.mkdir(parents=True, exist_ok=True)
    (CONTENT / name).write_bytes(data)


def encode(name, pictures, *options):
    source = ["-f", "image2pipe", "-framerate", str(FILM_RATE), "-i", "-"]
    target = ["-c:v", "mjpeg", "-pix_fmt", "yuvj420p", "-fflags", "+bitexact", *options, CONTENT / name]
    subprocess.run(["ffmpeg", "-v", "error", "-y", *source, *target], input=pictures, check=True)


def mask(p):
    p.shape(TILE, WHITE, WHITE, 10)


def outline(p):
    p.line(TILE, PLUM, 10)


def highlight(p):
    p.line(box(0, 0, 230, 230, 51), p.down((WHITE, 0.7), (WHITE, 0.1)), 6)


def header(text):
    p = Picture(560, 64)
    size = min(46, 46 * 540 / write(text, 46, spacing=0.035)[1])
    lettering(p, text, size, WHITE, NAVY, y=-2, fat=0.01)
    return p


def shot(code, scene, time):
    """`time` runs from 0 to 1, where everything is back where it began."""
    top, bottom, _ = APPS[code]
    p = Picture(1024, 576)
    p.shape(box(0, 0, 1024, 576), p.down(top, bottom))
    with p.group(-220, 0, turn=time * 30):
        p.shape("".join(sector(1, 900, i * 30, i * 30 + 15) for i in range(12)), WHITE, opacity=0.13)
    scene(p, time)
    return p


def swing(time, turns=1, lead=0):
    return sin(tau * (time * turns + lead))


def name(p, time, lines, ink):
    with p.group(236, -130, 1 + 0.025 * swing(time, 2), -6):
        for row, text in enumerate(lines):
            lettering(p, text, 96, WHITE, ink, y=row * 112 - 40)


def dragon_post(p, time):
    p.shape("M-520 230Q-260 150 20 222T520 200V300H-520Z", p.down("#8fe05c", "#2f9a4a"))
    for i in range(3):
        with p.group(110 + i * 145, 130 + 22 * swing(time, 2, i / 3), turn=16 * swing(time, 1, i / 3)):
            p.shape(box(0, 0, 108, 76, 10), WHITE, PLUM, 7)
            p.line("M-50 -32L0 8L50 -32", PLUM, 6)
            p.shape(ellipse(0, 8, 11), "#f0404e")
    with p.group(-235, 40 - 44 * abs(swing(time, 2)), 2.1, 6 * swing(time, 2)):
        dragon(p)
    name(p, time, ("Dragon", "Post"), BROWN)


def down_to_the_deep(p, time):
    for i in range(12):
        y = 320 - 640 * ((time + i * 0.37) % 1)
        p.shape(ellipse(i * 86 - 470 + 12 * swing(time, 2, i / 5), y, 8 + i % 3 * 6), WHITE, opacity=0.45)
    p.shape("M-520 240Q-260 180 20 240T520 220V300H-520Z", p.down("#ffeab0", "#f0c070"))
    for i, x in enumerate((-460, -415, 425, 470)):
        bend = 30 * swing(time, 2, i / 4)
        p.line(f"M{x} 280q{bend:.1f} -40 0 -70t0 -70", "#2fae4a", 20)
    with p.group(250, 130 + 16 * swing(time, 2, 0.25), 0.95, 8 * swing(time)):
        octopus(p)
    with p.group(-235 + 24 * swing(time), 20 + 22 * swing(time, 2), 2, 5 * swing(time, 2, 0.25)):
        submarine(p)
    name(p, time, ("Down to", "the Deep"), NAVY)


def rocket_picnic(p, time):
    for i in range(22):
        x, y = i * 397 % 980 - 490, i * 233 % 520 - 270
        p.shape(star(11 + 5 * swing(time, 2, i / 7), depth=0.45, x=x, y=y), "#ffe680")
    part(p, ellipse(250, 400, 360, 240), "#cdb2ff")
    p.shape("M130 196H370L410 262H90Z", "#f0404e", PLUM, 7)
    p.line("M190 200L172 258M250 200V258M310 200L328 258M116 229H384", WHITE, 9, 0.8)
    for i, code in enumerate(("CUP", "BEE")):
        with p.group(190 + i * 125, 160 - 30 * abs(swing(time, 2, i / 4)), 0.56):
            APPS[code][2](p)
    with p.group(-240, -10 + 22 * swing(time, 2), 1.95, 7 * swing(time)):
        rocket(p)
    name(p, time, ("Rocket", "Picnic"), NAVY)
