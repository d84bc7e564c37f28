"""Dumlo, kettle engine 0-4-0: a round dotted belly whose lid hops with excitement. Everything surprises him."""

from face import WORRIED, round_mouth
from vehicle import *


def build():
    dumlo = Vehicle("FF8A1F", "8C2A3C", "2CC6B8", "FFE0B8")
    dumlo.wheels([0.66, -0.5], 0.43)
    dumlo.rods(0.66, -0.5, 0.43)
    dumlo.frame(-1.3, 1.15, colour=dumlo.dark)
    dumlo.bumper(-1.45, colour=dumlo.accent, buffers=dumlo.body)
    dumlo.boiler(-1.3, -0.7, z=1.42, radius=0.7, colour="F88A22")
    belly(dumlo)
    spout(dumlo)
    handle = [(0, 0.95, 2.1), (0, 1.4, 2.2), (0, 1.72, 1.75), (0, 1.5, 1.2), (0, 1.05, 1.05)]
    dumlo.add(tube(handle, [0.15, 0.16, 0.17, 0.16, 0.15], around=14, between=7).paint(dumlo.dark))

    dumlo.show("Show.Lid", (0, 0.14, 2.32), "hop", on="happy", amount=0.25, every=0.35)
    lid = lathe([(0.66, 0), (0.66, 0.1), (0.4, 0.24), (0, 0.32)], 0.05, around=36).paint(dumlo.accent)
    knob = lathe([(0.08, 0.2), (0.08, 0.4), (0, 0.4)], 0.03, around=14).paint(dumlo.accent) + ball(0.17).at(0, 0, 0.5).paint(dumlo.dark)
    dumlo.add((lid + knob).at(0, 0.14, 2.3), "Show.Lid")

    face = dumlo.face(-1.36, 1.42, 0.86)
    face.look("17907E", size=0.33, height=0.12, open=70, slant=-6)
    face.brows(WORRIED, 0.05, dumlo.dark)
    face.nose("FF8A70")
    face.mouths(round_mouth, z=-0.42)
    dumlo.stand(-1.75, 1.35, 3.0, face=1.42)
    return dumlo


def belly(dumlo):
    pot = Pebble(1.16, 1.3, 0.82)
    skin = pot.skin().paint("FF9A2E", low="F07414")
    dots = [(62, 18, 0.13), (75, -12, 0.11), (95, 12, 0.16), (118, -14, 0.14), (128, 22, 0.12), (100, 42, 0.11), (66, 48, 0.09), (150, 2, 0.15), (30, 55, 0.09)]
    drops = join(pot.dot(turn, lift, radius) for turn, lift, radius in dots).paint("FFF0CF")
    dumlo.add((skin + drops.both()).at(0, 0, 1.6))


def spout(dumlo):
    lean = lambda x, y, z: (x * 1.05, y * 0.8 - 0.1 * z * z - 0.12 * y * z, z)
    outside = lathe(smooth([(0.43, 0), (0.36, 0.35), (0.38, 0.66), (0.56, 0.97), (0.53, 1.02), (0.48, 0.97)], False, 3), 0, around=36)
    inside = lathe([(0.49, 0.98), (0.3, 0.72), (0, 0.66)], 0.04, around=36)
    horn = outside.warp(lean).paint(dumlo.body, low="F07414") + inside.warp(lean).paint(dumlo.dark, MATTE)
    dumlo.add(horn.at(0, -0.82, 2.02))
    dumlo.anchor("CHIMNEY", (0, -0.95, 3.05))
