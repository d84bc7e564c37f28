"""The hub's own pictures; the games' pictures come from the server."""

from .paper import PLUM, WHITE, Picture
from .shapes import box, cutout, ellipse, star

INK, SHEET = "#26345e", "#f7faff"


def draw():
    p = Picture(132, 72)
    p.line("M-34 -24V8M-50 -7L-34 9L-18 -7M-53 25H-15", INK, 9)
    p.line("M21 -6V-13A13 13 0 0 1 47 -13V-6", INK, 7)
    p.shape(box(34, 10, 44, 38, 8), INK)
    p.shape(ellipse(34, 6, 5.5) + box(34, 14, 5, 14, 2.5), WHITE)
    p.save("Textures", "Hub", "Download")

    # Covers the corners of a poster with the colour of the panel. It is nine-sliced, 28 from its edges.
    p = Picture(64)
    p.shape(box(0, 0, 64, 64) + cutout(0, 0, 52, 52, 20), SHEET)
    p.shape(box(0, 0, 54, 54, 21), line=PLUM, width=6)
    p.save("Textures", "Hub", "Frame")

    # Shown until the server's header has arrived. It has no text, so it needs no translation.
    p = Picture(200, 64)
    for x, size in ((-62, 17), (0, 26), (62, 17)):
        p.shape(star(size, x=x, y=2), WHITE, WHITE, 6)
    p.save("Textures", "Hub", "Header")
