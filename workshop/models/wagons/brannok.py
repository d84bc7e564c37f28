"""Brannok's wagon: five logs, and a violet owl who turns her head after the rival."""

from vehicle import *


def build():
    wagon = Vehicle("1E8A4C", "4A2A1C", "E8924A")
    wagon.flatcar(deck=wagon.body)
    for y, z in ((-0.46, 1.14), (0, 1.14), (0.46, 1.14), (-0.23, 1.53), (0.23, 1.53)):
        wagon.add(log().turn(x=40 * y * 7).at(0, y, z))
    for y in (-0.77, 0.77):
        wagon.add(tube([(0.55, y, 0.85), (0.55, y, 1.5)], 0.075, bend=0).paint(wagon.accent).both())
    owl(wagon, 0, 0, 1.7)
    return wagon


def log():
    """Lies across, its rings on both ends."""
    bark = lathe([(0, -0.72), (0.225, -0.72), (0.225, 0.72), (0, 0.72)], 0.045, around=20, fine=0.5)
    ends = [lathe([(r, 0), (r * 0.9, 0.012), (0, 0.012)], 0, around=18, fine=9).at(0, 0, z) for r, z in ((0.172, 0.717), (0.13, 0.725), (0.075, 0.733))]
    rings = join(end.paint(colour, MATTE) for end, colour in zip(ends, ("F6CE92", "D9965A", "F6CE92")))
    one = rings.turn(y=90)
    return bark.turn(y=90).paint("8A5228", MATTE) + one + one.mirror()


def owl(wagon, x, y, z):
    feathers, belly = "7A4FC0", "B89AF0"
    body = Pebble(0.23, 0.2, 0.27, 2.3)
    wings = ball(0.07, 0.15, 0.2).at(0.22, 0.02, 0.22).paint("5E38A0").both()
    front = ball(0.15, 0.06, 0.18).at(0, -0.165, 0.2).paint(belly, MATTE)
    feet = ball(0.06, 0.08, 0.04).at(0.09, -0.16, 0.02).paint("FFB52E").both()
    wagon.add((body.skin().at(0, 0, 0.25).paint(feathers, MATTE) + wings + front + feet).at(x, y, z))
    wagon.show("Show.Owl", (x, y, z + 0.42), "look", on="rival", amount=80)
    head = Pebble(0.26, 0.22, 0.2, 2.4).skin().at(0, 0, 0.12).paint(feathers, MATTE)
    ears = lathe([(0.09, 0), (0.05, 0.12), (0, 0.2)], 0.04, around=12).turn(y=18).at(0.17, 0, 0.24).paint("5E38A0").both()
    eyes = (ball(0.115, 0.06, 0.115).paint("FFFFFF") + ball(0.06, 0.03, 0.065).at(-0.015, -0.045, 0).paint("2B1440") + ball(0.02, 0.02, 0.02).at(0.01, -0.07, 0.025).paint("FFFFFF")).at(0.11, -0.19, 0.14).both()
    beak = lathe([(0.05, 0), (0, 0.11)], 0.02, around=10).turn(x=115).at(0, -0.21, 0.08).paint("FFB52E")
    wagon.add((head + ears + eyes + beak).at(x, y, z + 0.42), "Show.Owl")
