"""Kroven, dragon engine 2-6-0: spikes, three horns, a curled tail, teeth under the beam. He plays the monster,
and sleeps with the light on; his teddy looks out of the window."""

from face import KEEN, laugh
from vehicle import *


def build():
    kroven = Vehicle("4B2F73", "241640", "FF6A1F", "DCC0F0")
    kroven.wheels([1.16, 0.33, -0.5], 0.4)
    kroven.wheels([-1.16], 0.29, spokes=6)
    kroven.rods(1.16, -0.5, 0.4)
    kroven.frame(-1.3, 1.62, colour=kroven.dark)
    kroven.bumper(-1.62, z=0.72, high=0.3, deep=0.36, colour=kroven.dark, ball_size=0.18)
    for x in np.linspace(-0.62, 0.62, 6):
        fang = lathe([(0.11, 0), (0.09, -0.14), (0.02, -0.34)][::-1], 0.03, around=14).paint("FFF8E4")
        kroven.add(fang.at(x, -1.66, 0.62))

    back = [(-1.28, 0.92), (1.58, 0.92), (1.5, 1.55, 0.4), (1.1, 2.12, 0.6), (0.6, 2.2, 0.4), (-1.28, 2.2)]
    body = plate(rounded(back, 0.05), 1.6, 0.3, facing="x", fine=0.22)
    kroven.add(body.paint("5E3E92", low=kroven.body))
    kroven.add(box(1.64, 2.84, 0.16, 0.05).at(0, 0.14, 1.04).paint(kroven.accent))
    spikes(kroven)
    horns(kroven)
    tail(kroven)
    teddy(kroven)

    face = kroven.face(-1.36, 1.52, 0.96)
    face.look("FF8A1F", open=60)
    face.brows(KEEN, 0.06, kroven.dark)
    face.nose(kroven.accent)
    face.mouths(laugh, z=-0.33, wide=0.36, drop=0.31, teeth=())
    for node in ("Mouth.Smile", "Mouth.Laugh"):
        for x in (-0.17, 0.17):
            fang = lathe([(0.012, -0.13), (0.055, -0.01), (0.05, 0.03)], 0.02, around=12).scale(1, 0.6, 1)
            face.add(face.drape(fang.at(x, -0.045, -0.325).paint("FFFDF4")), node)
    kroven.stand(-2.0, 1.65, 3.0, face=1.52)
    return kroven


def spikes(kroven):
    for y, z, high in ((1.26, 1.96, 0.56), (0.78, 2.14, 0.56), (0.3, 2.18, 0.56), (-0.18, 2.18, 0.5)):
        spike = [(-0.26, -0.08), (0.26, -0.08), (0.14, high, 0.08), (0.0, high, 0.08)]
        shape = plate(rounded(spike, 0.03), 0.26, 0.1, facing="x")
        kroven.add(shape.at(0, y, z).paint("FF8A3A", low="E8480F"))


def horns(kroven):
    horn = [(0.42, -1.12, 2.08), (0.62, -1.08, 2.5), (0.82, -0.9, 2.86), (0.94, -0.66, 3.06)]
    pair = tube(horn, [0.24, 0.2, 0.14, 0.075], around=14).both()
    middle = tube([(0, -1.12, 2.2), (0, -1.06, 2.6), (0, -0.92, 2.9)], [0.2, 0.14, 0.07], around=14)
    kroven.add((pair + middle).paint("FF8A3A", low="E8480F"))


def tail(kroven):
    kroven.show("Show.Tail", (0, 1.5, 1.05), "sway", amount=16, every=0.9)
    curl = [(0, 1.4, 1.02), (0, 1.78, 1.04), (0, 2.02, 1.3), (0, 2.0, 1.62)]
    tip = plate(rounded([(-0.34, 0), (0, -0.08), (0.34, 0), (0, 0.62)], 0.06), 0.24, 0.1, facing="x").turn(x=4)
    kroven.add(tube(curl, [0.17, 0.15, 0.13, 0.11], around=12, between=6).paint("5E3E92"), "Show.Tail")
    kroven.add(tip.at(0, 1.98, 1.62).paint("FF8A3A", low="E8480F"), "Show.Tail")


def teddy(kroven):
    pane = plate(rectangle(0.62, 0.56, 0.08), 0.06, 0.015, facing="x").paint("FFE27A", low="F0A63C")
    frame = plate(rectangle(0.78, 0.72, 0.12), 0.13, 0.045, holes=[rectangle(0.58, 0.52, 0.08)], facing="x").paint(kroven.accent)
    bear, muzzle, ink = "B9783F", "F3D3A0", "2B1420"
    ear = lambda y: ball(0.06, 0.085, 0.085).at(0.05, y, 0.16).paint(bear) + ball(0.04, 0.045, 0.045).at(0.09, y, 0.16).paint(muzzle)
    head = ball(0.12, 0.19, 0.17).at(0.04, 0, 0).paint(bear) + ear(0.145) + ear(-0.145)
    nose = ball(0.06, 0.085, 0.065).at(0.13, 0, -0.05).paint(muzzle) + ball(0.025, 0.032, 0.024).at(0.185, 0, -0.03).paint(ink)
    eyes = join(ball(0.02, 0.026, 0.03).at(0.145, y, 0.04).paint(ink) for y in (0.075, -0.075))
    kroven.add((pane + frame + (head + nose + eyes).at(0.02, 0, -0.02)).at(0.8, 0.66, 1.62).both())
