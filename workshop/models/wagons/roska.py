"""Roska's wagon: a snow globe with a red-roofed house; it snows when the wagon shakes."""

from vehicle import *


def build():
    wagon = Vehicle("DDF1FF", "2B4FA8", "FF4F7E")
    wagon.flatcar(deck=wagon.dark, wheel=wagon.body)
    foot = lathe([(0.72, 0), (0.78, 0.1), (0.66, 0.24), (0.5, 0.26), (0, 0.26)], 0.05, around=40).at(0, 0, 0.92)
    wagon.add(foot.paint(wagon.accent))
    wagon.add(lathe([(0.6, -0.42), (0.5, -0.34), (0.25, -0.27), (0, -0.25)], 0.1, around=32).at(0, 0, 1.74).paint("FFFFFF", MATTE))
    house(wagon)
    globe(wagon)
    return wagon


def house(wagon):
    walls = box(0.46, 0.5, 0.36, 0.03).at(0, 0, 1.62).paint("FFC93C")
    roof = plate(rounded([(-0.4, 0), (0.4, 0), (0, 0.36)], 0.04), 0.6, 0.04, facing="x").at(0, 0, 1.78).paint("F2304A")
    snow = plate(rounded([(-0.2, 0.19), (0.2, 0.19), (0, 0.41)], 0.05), 0.62, 0.04, facing="x").at(0, 0, 1.78).paint("FFFFFF", MATTE)
    door = plate(rounded([(-0.08, 0), (0.08, 0), (0.08, 0.22, 0.08), (-0.08, 0.22, 0.08)], 0.01), 0.05, 0.015, facing="x").at(0.23, 0, 1.46).paint("8A4A22")
    pane = plate(rectangle(0.1, 0.1, 0.02), 0.05, 0.015, facing="x").paint("9BE4FF")
    wagon.add(walls + roof + snow + (door + pane.at(0.23, 0.16, 1.66) + pane.at(0.23, -0.16, 1.66)).both())
    for x, y, size in ((0.32, 0.38, 0.3), (-0.3, -0.4, 0.36), (-0.34, 0.34, 0.24)):
        tree = lathe([(size * 0.42, 0), (size * 0.1, size * 0.9), (0, size)], 0.03, around=14)
        wagon.add(tree.at(x, y, 1.42).paint("2E9E6B", MATTE, low="1E7F5C"))


def globe(wagon):
    """Glass without see-through paint: the ball is inside out, so that only its far side is drawn."""
    radius, middle = 0.74, 1.74
    skin = ball(radius)
    glass = skin._with(triangles=skin.triangles[:, ::-1], normals=-skin.normals).paint("C9EEFF", low="7CC4F5")
    wagon.show("Show.Snow", (0, 0, middle), "spin", amount=0.5, every=3)
    wagon.moving("Glass", (0, 0, middle), glass=True)
    wagon.add(glass.at(0, 0, middle), "Glass")
    rng = np.random.default_rng(4)
    for _ in range(26):
        place = rng.normal(size=3)
        place *= (0.52 + 0.14 * rng.random()) / np.linalg.norm(place)
        if place[2] > -0.2:
            wagon.add(ball(0.025 + 0.02 * rng.random()).at(*place).at(0, 0, middle).paint("FFFFFF", MATTE), "Show.Snow")
    for start, end, thick, turn in ((22, 60, 0.035, -50), (67, 74, 0.032, -50), (25, 50, 0.03, 130)):
        arc = [(0, -radius * math.cos(a), radius * math.sin(a)) for a in np.radians(np.linspace(start, end, 7))]
        wagon.add(tube(arc, thick, around=8, between=1).turn(z=turn).at(0, 0, middle).paint("FFFFFF"))
