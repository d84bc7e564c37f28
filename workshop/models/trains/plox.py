"""Plox, battery shunter: a cube with a square face, a ball on a spring, a cable for a tail that wags."""

from face import HIGH, Face, tongue_out
from vehicle import *


def build():
    plox = Vehicle("A8DC2C", "3A4652", "FF5BA8", "FFF0C8")
    plox.wheels([0.42, -0.66], 0.37, spokes=0)
    plox.frame(-1.12, 1.0, top=0.93, wide=1.8, colour=plox.dark, plank=0.2)
    plox.bumper(-1.26, colour=plox.accent, buffers=plox.body)
    plox.add(box(1.86, 1.9, 1.62, 0.26).at(0, -0.08, 1.72).paint(plox.body))
    plox.window(0.93, 0.28, 1.92, 0.62, 0.5, frame=plox.dark)
    battery(plox)
    spring(plox)
    tail(plox)
    square_face(plox)
    plox.stand(-1.6, 1.05, 3.1, face=1.66, wheels=(0.72, 0.42))
    return plox


def square_face(plox):
    wide, high = 0.74, 0.68
    pillow = lambda x, z: 0.17 * np.clip(1 - (np.abs(x) / wide) ** 3.5, 0, 1) * np.clip(1 - (np.abs(z) / high) ** 3.5, 0, 1)
    face = Face(plox, -1.08, 1.68, plox.skin, depth=pillow)
    skin = face.drape(plate(rectangle(1.5, 1.38, 0.3), 0.1, 0.01, facing="y", fine=0.09)).at(0, 0.05, 0)
    face.add(face.blush(skin.paint(plox.skin, MATTE), x=0.5, z=-0.2))
    frame = plate(rectangle(1.74, 1.62, 0.4), 0.26, 0.1, holes=[rectangle(1.42, 1.3, 0.27)], facing="y")
    face.add(frame.at(0, 0.0, 0).paint(plox.dark))
    face.look("0F9FB0", size=0.34, height=0.14, open=70)
    face.brows([(0.14, 0.56), (0.33, 0.6), (0.52, 0.53)], 0.05, plox.dark)
    face.nose(plox.accent, 0.1, -0.14)
    face.mouths(tongue_out, z=-0.36, wide=0.27)


def battery(plox):
    """Four lamps that show the charge."""
    case = plate(rectangle(1.0, 0.42, 0.1), 0.1, 0.04, facing="x").at(0.93, 0.12, 1.34).paint(plox.dark)
    lamps = [
        plate(rectangle(0.17, 0.26, 0.05), 0.08, 0.03, facing="x").at(0.975, 0.12 + y, 1.34).paint(colour)
        for y, colour in ((0.33, "FF5BA8"), (0.11, "FFB52E"), (-0.11, "FFD84A"), (-0.33, "6BE070"))
    ]
    plox.add(join([case, *lamps]).both())


def spring(plox):
    plox.show("Show.Ball", (0, 0.1, 2.5), "sway", amount=18, every=0.5, axis=(1, 0, 0))
    turns = np.linspace(0, 2 * math.pi * 2.75, 36)
    coil = [(0.14 * math.cos(a), 0.14 * math.sin(a), 0.018 * a * 1.4) for a in turns]
    plox.add(tube(coil, 0.042, around=8, between=1).at(0, 0.1, 2.5).paint(STEEL, METAL), "Show.Ball")
    plox.add(ball(0.2).at(0, 0.1, 3.08).paint(plox.accent), "Show.Ball")


def tail(plox):
    plox.show("Show.Tail", (0, 0.85, 1.08), "sway", on="happy", amount=24, every=0.35)
    cable = [(0, 0.8, 1.08), (0, 1.2, 1.12), (0, 1.42, 1.42), (0, 1.28, 1.78), (0, 1.36, 2.08), (0, 1.62, 2.14)]
    plug = box(0.32, 0.34, 0.36, 0.1).at(0, 1.78, 2.14).paint(plox.accent)
    pins = [tube([(0, 1.9, 2.14 + z), (0, 2.12, 2.14 + z)], 0.048, bend=0).paint(STEEL, METAL) for z in (0.09, -0.09)]
    plox.add(tube(cable, 0.1, around=12, between=5).paint(plox.dark) + plug + join(pins), "Show.Tail")
