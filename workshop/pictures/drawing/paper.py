"""The sheet a picture is drawn on, and the inks and gradients of the house style."""

import re
from contextlib import contextmanager
from math import ceil
from pathlib import Path

HOME = Path(__file__).resolve().parent.parent

PLUM = "#3a1030"
BROWN = "#5a2208"
NAVY = "#151b4d"
WHITE = "#ffffff"
CREAM = "#fff6dc"
GOLD = ("#ffe680", "#ffc22e", "#f08a12")


def number(value):
    text = f"{value:.2f}".rstrip("0").rstrip(".")
    return "0" if text in ("", "-0") else text


def rgb(colour):
    return [int(colour[i : i + 2], 16) for i in (1, 3, 5)]


def mix(colour, other, share):
    pairs = zip(rgb(colour), rgb(other))
    return "#" + "".join(f"{round(a + (b - a) * share):02x}" for a, b in pairs)


def light(colour, share=0.35):
    return mix(colour, WHITE, share)


def dark(colour, share=0.35):
    """Darkens a colour towards a neighbouring hue, so that shadows do not turn grey."""
    red, green, blue = rgb(colour)
    if red >= green >= blue and red - blue > 60:
        shadow = "#8a2400"
    elif green > red and green > blue + 20:
        shadow = "#04382f"
    elif red > green and red > blue:
        shadow = "#5c0638"
    else:
        shadow = "#1c1058"
    return mix(colour, shadow, share)


class Picture:
    """One SVG. The middle of its canvas is (0, 0), x to the right, y down, in layout units."""

    def __init__(self, width, height=None):
        # even, so that the middle falls between pixels at every scale
        self.width, self.height = (2 * ceil(side / 2) for side in (width, height or width))
        self._defs = {}
        self._marks = []

    def shape(self, d, paint="none", line=None, width=0, opacity=1, dash=None, cap="round"):
        """A filled path; `line` is its outline, as wide as `width`."""
        marks = f'<path d="{d}" fill="{paint}"'
        if line:
            marks += f' stroke="{line}" stroke-width="{number(width)}" stroke-linejoin="round"'
            if cap != "butt":
                marks += f' stroke-linecap="{cap}"'
        if dash:
            marks += f' stroke-dasharray="{" ".join(number(part) for part in dash)}"'
        if opacity < 1:
            marks += f' opacity="{number(opacity)}"'
        self._marks.append(marks + "/>")

    def line(self, d, paint, width, opacity=1, dash=None, cap="round"):
        self.shape(d, "none", paint, width, opacity, dash, cap)

    def down(self, *colours):
        """Paint from light above to dark below; a colour may be a pair of colour and opacity."""
        return self._gradient('<linearGradient id="{}" x1="0" y1="0" x2="0" y2="1">', colours, "</linearGradient>")

    def across(self, *colours):
        return self._gradient('<linearGradient id="{}" x1="0" y1="0" x2="1" y2="0">', colours, "</linearGradient>")

    def slant(self, *colours):
        return self._gradient('<linearGradient id="{}" x1="0" y1="0" x2="1" y2="1">', colours, "</linearGradient>")

    def ball(self, *colours, x=0.35, y=0.3, radius=0.75):
        """Paint of a round body, lightest at the upper left."""
        start = f'<radialGradient id="{{}}" cx="{number(x)}" cy="{number(y)}" r="{number(radius)}">'
        return self._gradient(start, colours, "</radialGradient>")

    def glow(self, colour, opacity=1, middle=0.0):
        """Paint that is strong in the middle and gone at the rim."""
        stops = [(colour, opacity)] + ([(colour, opacity)] if middle else []) + [(colour, 0)]
        places = [0, middle, 1] if middle else [0, 1]
        start = '<radialGradient id="{}" cx="0.5" cy="0.5" r="0.5">'
        return self._gradient(start, stops, "</radialGradient>", places)

    def clip(self, d):
        return self._define(f'<clipPath id="{{}}"><path d="{d}"/></clipPath>')

    @contextmanager
    def group(self, x=0, y=0, scale=1, turn=0, stretch=None, opacity=1, clip=None):
        steps = []
        if x or y:
            steps.append(f"translate({number(x)} {number(y)})")
        if turn:
            steps.append(f"rotate({number(turn)})")
        if stretch:
            steps.append(f"scale({stretch[0]:.4g} {stretch[1]:.4g})")
        elif scale != 1:
            steps.append(f"scale({scale:.4g})")
        marks = "<g"
        if steps:
            marks += f' transform="{" ".join(steps)}"'
        if opacity < 1:
            marks += f' opacity="{number(opacity)}"'
        if clip:
            marks += f' clip-path="url(#{clip})"'
        self._marks.append(marks + ">")
        yield
        self._marks.append("</g>")

    def save(self, *place, scale=1):
        """Writes the picture to FOLDER/.../NAME.svg. A smaller scale gives it fewer pixels."""
        path = HOME.joinpath(*place[:-1], place[-1] + ".svg")
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(self.svg(scale))

    def svg(self, scale=1):
        wide, high = number(self.width), number(self.height)
        box = f"{number(-self.width / 2)} {number(-self.height / 2)} {wide} {high}"
        size = f'width="{number(self.width * scale)}" height="{number(self.height * scale)}"'
        defs = "".join(text + "\n" for text in self._defs.values())
        return (
            f'<svg xmlns="http://www.w3.org/2000/svg" {size} viewBox="{box}">\n'
            + (f"<defs>\n{defs}</defs>\n" if defs else "")
            + "\n".join(self._marks)
            + "\n</svg>\n"
        )

    def _gradient(self, start, colours, end, places=None):
        stops = ""
        for i, colour in enumerate(colours):
            place = places[i] if places else i / (len(colours) - 1)
            opacity = ""
            if isinstance(colour, tuple):
                colour, share = colour
                opacity = f' stop-opacity="{number(share)}"'
            stops += f'<stop offset="{number(place)}" stop-color="{colour}"{opacity}/>'
        return f"url(#{self._define(start + stops + end)})"

    def _define(self, template):
        if template not in self._defs:
            self._defs[template] = template.replace("{}", f"p{len(self._defs)}", 1)
        return re.search(r'id="(\w+)"', self._defs[template]).group(1)
