"""Peldor's wagon: a cake of two tiers, with a cherry that bounces."""

from vehicle import *


def build():
    wagon = Vehicle("FFE3A8", "8A3F1E", "F2603C")
    wagon.flatcar()
    wagon.show("Show.Cake", (0, 0, 0.92), "sway", axis=(1, 0, 0), amount=4, every=0.9)
    tier(wagon, 0.74, 0.92, 0.5, "FF9CC2", "FFFDF6", 12)
    tier(wagon, 0.5, 1.42, 0.44, "FFE3A8", "8A4320", 9)
    for turn in range(0, 360, 45):
        wagon.add(ball(0.07).at(0.62, 0, 1.47).turn(z=turn + 20).paint("FF5A7A" if turn % 90 else "FFC93C"), "Show.Cake")
    wagon.show("Show.Cherry", (0, 0, 1.9), "hop", amount=0.16, every=0.45, under="Show.Cake")
    wagon.add(ball(0.19, 0.19, 0.18).at(0, 0, 2.04).paint("E8203A"), "Show.Cherry")
    wagon.add(tube([(0, 0, 2.18), (0.02, -0.03, 2.34), (0.1, -0.1, 2.46)], [0.03, 0.03, 0.045]).paint("3E9B35"), "Show.Cherry")
    return wagon


def tier(wagon, radius, z, high, cake, icing, drips):
    """A round cake under icing that runs down its side."""
    sponge = lathe([(radius, 0), (radius, high), (0, high)], 0.05, around=40).paint(cake, MATTE)
    profile = [(radius - 0.02, high - 0.2), (radius + 0.05, high - 0.19), (radius + 0.055, high + 0.07), (0, high + 0.08)]

    def run(x, y, z):
        low = np.clip((high - z) / 0.18, 0, 1)
        return x, y, z - 0.16 * low * (np.sqrt(np.abs(np.cos(drips / 2 * np.arctan2(y, x)))) - 0.6)

    coat = lathe(profile, 0.05, around=8 * drips, fine=0.1).warp(run).paint(icing)
    wagon.add((sponge + coat).at(0, 0, z), "Show.Cake")
