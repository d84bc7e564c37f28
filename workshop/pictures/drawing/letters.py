"""Letters as paths, so that no font is needed to use the pictures."""

from functools import cache

from .paper import HOME, PLUM, number

FONTS = HOME.parent / "letters" / "node_modules" / "@fontsource"
FAMILIES = {"round": "m-plus-rounded-1c/files/*-800-normal.woff", "chinese": "zcool-kuaile/files/*-400-normal.woff"}
TIGHT = {
    "VA": 0.09,
    "AV": 0.09,
    "VO": 0.03,
    "TR": 0.03,
    "LT": 0.08,
    "LO": 0.02,
    "LV": 0.08,
    "AN": 0,
    "PE": 0,
    "KA": 0.02,
    "TU": 0.02,
    "РА": 0.02,
}


@cache
def _glyphs(family):
    """Maps each character to the first font file that has it."""
    from fontTools.ttLib import TTFont

    found = {}
    for path in sorted(FONTS.glob(FAMILIES[family]), key=lambda path: (path.name.split("-")[-3].isdigit(), path.name)):
        font = TTFont(path)
        for code, glyph in font.getBestCmap().items():
            found.setdefault(chr(code), (font, glyph))
    if not found:
        raise SystemExit("Fonts are missing: building the game once fetches them")
    return found


def write(text, size, family="round", x=0, y=0, spacing=0.0):
    """Returns the text as path data, and its width. Its middle, by the height of the capitals, is at (x, y)."""
    from fontTools.pens.svgPathPen import SVGPathPen
    from fontTools.pens.transformPen import TransformPen

    glyphs = _glyphs(family)
    places, along = [], 0.0
    for i, sign in enumerate(text):
        font, glyph = glyphs[sign]
        scale = size / font["head"].unitsPerEm
        places.append((font, glyph, scale, along))
        along += font["hmtx"][glyph][0] * scale + spacing * size - TIGHT.get(text[i : i + 2], 0) * size
    along -= spacing * size
    path = ""
    for font, glyph, scale, left in places:
        outline = font.getGlyphSet()
        pen = SVGPathPen(outline, number)
        outline[glyph].draw(TransformPen(pen, (scale, 0, 0, -scale, x + left - along / 2, y + 0.365 * size)))
        path += pen.getCommands()
    return path, along


def lettering(p, text, size, paint, ink=PLUM, family="round", x=0, y=0, outline=0.11, drop=0.09, fat=0.035):
    """Fat letters with a thick outline that is deeper below."""
    d, width = write(text, size, family, x, y, spacing=0.035)
    thick = size * outline
    for step in (0.5, 1) if drop else ():
        with p.group(y=size * drop * step):
            p.shape(d, ink, ink, thick * 2)
    p.shape(d, ink, ink, thick * 2)
    p.shape(d, paint, paint, size * fat)
    return width + thick * 2
