"""The colour ramps for grey pictures: the left end replaces black, the right end white."""

from .faces import TRAINS
from .paper import PLUM, Picture, dark, light, mix
from .shapes import box

BOARD = {"Red": "#f0303e", "Yellow": "#ffc62e", "Orange": "#ff7f24", "Blue": "#2f83ea", "Green": "#3fb84a"}
METAL = {
    "Copper": ("#4c1c0a", "#8a4420", "#c87e4c", "#f2b98e", "#fff0e2"),
    "Silver": ("#26305a", "#6a7a9e", "#aebad0", "#e4ebf6", "#ffffff"),
    "Gold": ("#571f06", "#b8600a", "#f8ac22", "#ffdc5e", "#fffce0"),
    "Foil": ("#2b1a66", "#7d6ad8", "#b8b2f4", "#e2e6ff", "#ffffff"),
}
RAINBOW = ("#ff9ab4", "#ffd08a", "#fff29a", "#a4f0b0", "#8fdcff", "#b4b0ff", "#f0a8f4", "#ff9ab4")


def draw():
    for name, train in TRAINS.items():
        save(enamel(train.body), "ColorRamps_CharacterSpecific", name)
        save(enamel(train.dark), "ColorRamps_CharacterOff", name)
        save(enamel(train.accent), "ColorRamps_CharacterName", name)
    for name, colour in BOARD.items():
        save(enamel(colour), "ColorRamps_Board", f"{name}_ColorRamp")
    for name, colours in METAL.items():
        save(colours, "ColorRamps_Evolution", name)
    save(RAINBOW, "", "Rainbow", 512)


def enamel(colour):
    """Outline, shadow, the colour itself, light, highlight."""
    return mix(colour, PLUM, 0.84), dark(colour, 0.5), colour, light(colour, 0.38), light(colour, 0.86)


def save(colours, folder, name, width=256):
    p = Picture(width, 8)
    p.shape(box(0, 0, width, 8), p.across(*colours))
    p.save(*filter(None, ("Textures", folder, name)))
