"""The few words that are pictures: the countdown, the trains' names, and what is said of a winner."""

from .faces import TRAINS
from .letters import lettering, write
from .paper import PLUM, WHITE, Picture

SAID = {
    # locale id (upper case for traditional Chinese): wins, evolved, upgraded
    "en": ("WINS!", "EVOLVED!", "UPGRADED!"),
    "fr": ("GAGNE !", "ÉVOLUE !", "PROGRESSE !"),
    "de": ("GEWINNT!", "VERWANDELT SICH!", "WIRD BESSER!"),
    "es": ("¡GANA!", "¡EVOLUCIONA!", "¡MEJORA!"),
    "pt": ("VENCEU!", "EVOLUIU!", "MELHOROU!"),
    "nl": ("WINT!", "VERANDERT!", "VERBETERT!"),
    "it": ("VINCE!", "SI EVOLVE!", "MIGLIORA!"),
    "ru": ("ПОБЕЖДАЕТ!", "МЕНЯЕТ ОБЛИК!", "УЛУЧШАЕТСЯ!"),
    "ja": ("のかち！", "しんか！", "パワーアップ！"),
    "zh": ("赢了！", "进化了！", "升级了！"),
    "ZH_HANT": ("獲勝！", "進化了！", "升級了！"),
}
SIZE = 118


def draw():
    countdown()
    for name in TRAINS:
        word(name.upper(), p_white, ("TrainNames", f"{name}Name", name.upper()))
    for language, words in SAID.items():
        family = "chinese" if language == "zh" else "round"
        for frame, text in zip(("WINS_", "EVOLVED__", "UPGRADED_ _"), words):
            word(text, p_gold, (f"WinEvolveUpgradeAtlas_{language}", frame + language), family)


def p_white(p):
    return p.down(WHITE, WHITE, "#e4dcf6")


def p_gold(p):
    return p.down("#fff2a0", "#ffd84a", "#ffb52e")


def word(text, paint, place, family="round"):
    wide = write(text, SIZE, family, spacing=0.035)[1]
    p = Picture(round(wide + SIZE * 0.26), 190)
    lettering(p, text, SIZE, paint(p), family=family, y=-5, fat=0.09 if family == "chinese" else 0.035)
    p.save(*place)


def countdown():
    for text, frame, paint, tilt in (
        ("3", "Number_3", ("#fff2a0", "#ffd03a", "#ff9a1f"), -5),
        ("2", "Number_2", ("#fff2a0", "#ffd03a", "#ff9a1f"), 5),
        ("1", "Number_1", ("#fff2a0", "#ffd03a", "#ff9a1f"), -4),
        ("GO!", "Go", ("#d8ff8a", "#7fe04a", "#2fae4a"), -4),
    ):
        p = Picture(560 if len(text) > 1 else 250, 300)
        with p.group(turn=tilt):
            lettering(p, text, 236, p.down(*paint), PLUM, outline=0.1, drop=0.1, y=-12)
            d, _ = write(text, 236, y=-12, spacing=0.035)
            with p.group(clip=p.clip(d)):
                p.shape("M-300 -140H300V-40Q0 -16 -300 -40Z", WHITE, opacity=0.28)
        p.save("Countdown", frame)
