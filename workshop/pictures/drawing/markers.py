"""Faces that stand for a train: on the race meter and on the map."""

from .faces import TRAINS, disc, face
from .paper import BROWN, PLUM, WHITE, Picture
from .ramps import RAINBOW
from .shapes import arc, box, ellipse, hollow, star

FRAME, HOLE = 93, 73


def draw():
    for name, one in TRAINS.items():
        # The game adds a frame in the train's colour, so the face's own ring is only a thin line.
        for frame, size in (("RaceTrackerIcon_", 88), ("MapMarkerIcon_", 150)):
            p = Picture(size)
            with p.group(scale=(size / 2 - 1) / 124):
                p.shape(ellipse(0, 0, 121), PLUM, PLUM, 6)
                face(p, one, outline=0)
            p.save("Markers", f"{frame}{name}")
    for name, outer, hole in (("RaceTrackerFrame", 54, 42), ("MapMarkerFrame", FRAME, HOLE)):
        p = Picture(outer * 2 + 18)
        ring(p, outer, hole, p.down("#d6d6d6", "#868686", "#565656"), "#161616")
        p.save("Markers", name)
    p = Picture(FRAME * 2 + 18)
    ring(p, FRAME, HOLE, p.slant(*RAINBOW), PLUM)
    p.save("Markers", "MapMarkerFrameRainbow")
    pin()
    badges()
    beaten()


def ring(p, outer, hole, paint, ink):
    line = outer * 0.075
    p.shape(ellipse(0, outer * 0.04, outer) + hollow(hole, 0, outer * 0.04), ink, ink, line)
    p.shape(ellipse(0, 0, outer) + hollow(hole), paint, ink, line)
    p.line(arc((outer + hole) / 2 + 1, 292, 334), WHITE, (outer - hole) * 0.36, 0.95)
    p.line(arc((outer + hole) / 2 + 1, 343, 344), WHITE, (outer - hole) * 0.36, 0.95)


def pin():
    """The tip below a marker, and its shadow on the ground."""
    p = Picture(90, 60)
    p.shape("M-36 -26H36L0 24Z", "#565656", "#161616", 9)
    p.save("Markers", "MapMarkerPin")
    p = Picture(130, 40)
    p.shape(ellipse(0, 0, 62, 18), p.glow("#1a1030", 0.55, 0.4))
    p.save("Markers", "MapMarkerShadow")


def badges():
    """Badges for a rival's level. The game gives the grey parts the rival's colour; the stars stay golden."""
    for stars, word in enumerate(("One", "Two", "Three", "Four", "Five", "Six"), 1):
        step = 33 if stars < 5 else 29
        wide = 34 + stars * step
        p = Picture(wide + 16, 66)
        p.shape(box(0, 4, wide, 46, 18), "#161616", "#161616", 9)
        p.shape(box(0, 0, wide, 46, 18), p.down("#8a8a8a", "#4c4c4c"), "#161616", 8)
        p.line(box(0, 0, wide - 11, 35, 13), "#c8c8c8", 2.5, 0.7)
        for i in range(stars):
            x = (i - (stars - 1) / 2) * step
            size = 15.5 if stars < 5 else 14
            p.shape(star(size, depth=0.53, x=x, y=0.5), p.down("#fff2a0", "#ffc22e"), BROWN, 5)
        p.save("Markers", f"Level{word}Stars")


def beaten():
    """The checkmark that replaces a beaten rival."""
    p = Picture(214)
    disc(p, 92, "#3fc04a", 9)
    p.line(ellipse(0, 0, 76), "#d8ffb0", 4, 0.8)
    for paint, width, low in (("#0c4a2b", 40, 6), ("#0c4a2b", 40, 0), (WHITE, 23, 0)):
        with p.group(y=low):
            p.line("M-42 4L-12 34L42 -34", paint, width)
    p.save("Markers", "Checkmark")
