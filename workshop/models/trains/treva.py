"""Treva, mountain rack engine: a boiler tilted to the sky, a toothed wheel, a chalet for a cab, a cowbell."""

from face import smile
from vehicle import *


def build():
    treva = Vehicle("9747E0", "3E1C66", "FFB238", "FFDCC2")
    treva.wheels([1.28, -0.84], 0.34)
    rack_wheel(treva, 0.2)
    treva.frame(-1.3, 1.85, colour=treva.dark, plank=0.26)
    treva.bumper(-1.5, 0.8, high=0.3, colour=treva.accent, buffers=treva.body)

    boiler = round_along([(0, -0.95), (0.74, -0.95), (0.74, 0.85), (0, 0.85)], 0.06, around=44).paint(treva.body)
    hoops = hoop(0.752, 0.035, 0.07).at(0, 0.15, 0) + hoop(0.752, 0.035, 0.07).at(0, -0.45, 0)
    treva.add((boiler + hoops.paint(treva.accent, METAL)).turn(x=-15).at(0, -0.28, 1.68))
    treva.add(box(0.9, 0.5, 0.5, 0.08).at(0, -0.75, 1.1).paint(treva.body))
    pipe = lathe([(0.26, 0), (0.24, 0.4), (0.3, 0.72)], 0.05, around=32).paint(treva.dark)
    rim = tube(circle_path(0.3), 0.1, closed=True, between=2).at(0, 0, 0.75).paint(treva.accent, METAL)
    soot = lathe([(0.26, 0.76), (0, 0.72)], 0.02).paint("2A1830", MATTE)
    treva.add((pipe + rim + soot).turn(x=-15).at(0, -0.42, 2.3))
    treva.anchor("CHIMNEY", (0, -0.2, 3.15))
    chalet(treva)

    face = treva.face(-1.16, 1.9, 0.94, tilt=15)
    face.look("E07A10", open=56)
    face.brows([(0.12, 0.48), (0.3, 0.55), (0.49, 0.46)], 0.055, treva.dark, left=[(0.1, 0.55), (0.28, 0.66), (0.45, 0.56)])
    face.nose(treva.accent)
    face.mouths(smile, z=-0.38, lean=0.07)

    treva.show("Show.Bell", (0, -1.62, 0.82), "sway", amount=28, every=0.6, axis=(1, 0, 0))
    bell = lathe([(0.3, 0), (0.24, 0.08), (0.2, 0.3), (0.1, 0.4), (0, 0.42)], 0.05, around=28).paint("FFC94A", METAL)
    clapper = ball(0.09).at(0, 0, -0.03).paint(treva.dark)
    strap = tube([(0, 0, 0.4), (0, 0, 0.56)], 0.055, bend=0).paint(treva.dark)
    treva.add((bell + clapper + strap).at(0, -1.7, 0.3), "Show.Bell")
    treva.stand(-1.9, 1.9, 3.1, face=1.9)
    return treva


def rack_wheel(treva, y):
    radius, teeth = 0.54, 12
    crown = []
    for index in range(teeth):
        for out, angle in ((0.82, -0.32), (1, -0.16), (1, 0.16), (0.82, 0.32)):
            turn = 2 * math.pi * (index + angle) / teeth
            crown.append((out * radius * math.cos(turn), out * radius * math.sin(turn)))
    treva.moving("Wheel.3", (0, y, radius), alone=True)
    gear = plate(rounded(crown, 0.03), 0.22, 0.04, facing="x").paint(treva.accent, METAL)
    hub = lathe([(0.28, 0), (0.28, 0.14), (0, 0.15)], 0.04, around=24).paint(treva.dark) + ball(0.12).at(0, 0, 0.14).paint(treva.accent, METAL)
    treva.add((gear + hub.turn(y=90).at(0.02, 0, 0)).at(0.78, y, radius).both(), "Wheel.3")


def chalet(treva):
    gable = [(-0.58, 0), (0.58, 0), (0.58, 0.95), (0, 1.52), (-0.58, 0.95)]
    treva.add(plate(rounded(gable, 0.04), 1.5, 0.06, facing="x").at(0, 1.18, 0.93).paint("FFF3D6", MATTE, low="F6DCA8"))
    roof = [(-0.92, 0.66), (-0.76, 0.5), (0, 1.28), (0.76, 0.5), (0.92, 0.66), (0, 1.62)]
    treva.add(plate(rounded(roof, 0.05), 2.1, 0.07, facing="x").at(0, 1.18, 1.05).paint("A85CF0"))
    heart = smooth([(0, -0.12), (0.1, 0.0), (0.12, 0.07), (0.06, 0.12), (0, 0.07), (-0.06, 0.12), (-0.12, 0.07), (-0.1, 0.0)], between=4)
    treva.emblem(heart, 0.76, 1.18, 2.0, "F2304A", 0.06)
    treva.window(0.75, 1.18, 1.5, 0.52, 0.46, frame=treva.body)
    for y, colour in ((-0.2, "F2304A"), (0, "FFD84A"), (0.2, "F2304A")):
        treva.add(ball(0.1).at(0.84, 1.18 + y, 1.2).paint(colour).both())
    treva.add(box(0.18, 0.64, 0.1, 0.04).at(0.82, 1.18, 1.1).paint(treva.accent).both())
