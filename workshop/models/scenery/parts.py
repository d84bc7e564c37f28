"""Pieces that many models are put together from: windows, roofs, rings, lamps."""

import math

from kit import GLOSS, MATTE, METAL, Model, ball, box, circle, detail, join, lathe, mix, plate, rectangle, rounded, tube

CREAM, WHITE, BRASS, PLUM = "FFF0CF", "FFFFFF", "FFC93C", "4A1530"


def ring(radius, thick, around=24, fat=6):
    """A round hoop, lying flat."""
    line = [(radius * math.cos(2 * math.pi * k / around), radius * math.sin(2 * math.pi * k / around), 0) for k in range(around)]
    return tube(line, thick, closed=True, bend=0, around=fat)


def window(width=0.62, height=0.72):
    """White frame, blue panes, a sill; looks towards -y."""
    frame = plate(rectangle(width + 0.2, height + 0.2, 0.05), 0.1, 0.03, facing="y", fine=9).paint(WHITE)
    glass = plate(rectangle(width, height, 0.03), 0.06, 0.01, facing="y", fine=9).at(0, -0.04, 0).paint("BDEBFF", GLOSS, low="58B6F2")
    bars = box(0.07, 0.06, height, 0.02, 9) + box(width, 0.06, 0.07, 0.02, 9)
    sill = box(width + 0.34, 0.2, 0.1, 0.04, 9).at(0, -0.05, -height / 2 - 0.12)
    return frame + glass + bars.at(0, -0.07, 0).paint(WHITE) + sill.paint(WHITE)


def door(paint="A8643A"):
    with detail(2):
        leaf = rounded([(-0.42, 0), (0.42, 0), (0.42, 1.25, 0.42), (-0.42, 1.25, 0.42)], 0)
        frame = rounded([(-0.53, 0), (0.53, 0), (0.53, 1.37, 0.53), (-0.53, 1.37, 0.53)], 0)
    return (
        plate(frame, 0.12, 0.03, facing="y", fine=9).paint(WHITE)
        + plate(leaf, 0.12, 0.03, facing="y", fine=9).at(0, -0.06, 0).paint(paint, GLOSS)
        + ball(0.07).at(0.26, -0.15, 0.55).paint(BRASS, METAL)
        + box(1.3, 0.5, 0.14, 0.05, 9).at(0, -0.2, 0.02).paint("D9C7A8", MATTE)
    )


def roof(width, depth, rise, paint, low, thick=0.2, over=0.35):
    """Two fat slabs that meet at the top; the gable looks towards -y."""
    run_out = width / 2 + over
    slope = math.degrees(math.atan2(rise, width / 2))
    length = run_out / math.cos(math.radians(slope))
    drop = over * rise / (width / 2)
    slab = box(length + 0.1, depth + 2 * over, thick, 0.08, 0.9).turn(y=slope)
    slab = slab.at(run_out / 2, 0, (rise - drop) / 2 + 0.05)
    ridge = tube([(0, -depth / 2 - over - 0.03, rise + 0.1), (0, depth / 2 + over + 0.03, rise + 0.1)], 0.14, bend=0, around=10)
    return slab.both().paint(paint, GLOSS, low=low) + ridge.paint(mix(paint, "FFFFFF", 0.05))


def walls(width, depth, height, rise, paint):
    half = width / 2
    outline = [(-half, -0.3), (half, -0.3), (half, height), (0, height + rise), (-half, height)]
    return plate(outline, depth, 0.07, facing="y", fine=0.7).paint(paint, MATTE)


def chimney(height, paint):
    stack = box(0.5, 0.5, height, 0.06, 9).at(0, 0, height / 2).paint(WHITE, MATTE)
    return stack + box(0.64, 0.64, 0.2, 0.07, 9).at(0, 0, height).paint(paint)


def porthole(radius):
    frame = plate(circle(radius + 0.11, around=32), 0.12, 0.03, facing="y", fine=9).paint(WHITE)
    glass = plate(circle(radius, around=32), 0.12, 0.02, facing="y", fine=9).at(0, -0.04, 0)
    return frame + glass.paint("BDEBFF", GLOSS, low="58B6F2")


def lamp(size):
    glow = ball(size).paint("FFF3B8")
    cap = lathe([(0, 0), (1.05, 0), (0.7, 0.35), (0, 0.6)], 0.08, around=20).scale(size).at(0, 0, size * 0.72)
    return glow + cap.paint("34509C")


def cottage(wall, paint, entrance, snow=False):
    """One room and a loft, with flowers under the window or snow on the roof."""
    low = mix(paint, PLUM, 0.25)
    model = Model(ground=0.9, strength=0.6)
    model.add(walls(3, 2.9, 1.9, 1.35, wall))
    model.add(roof(3, 2.9, 1.35, paint, low).at(0, 0, 1.9))
    model.add(chimney(1.5, paint).at(0.85, 0.6, 2.3))
    model.add(door(entrance).at(-0.62, -1.47, 0))
    model.add(window().at(0.75, -1.47, 1.05))
    model.add(window(0.5, 0.5).at(0, -1.47, 2.35))
    for y in (-0.65, 0.65):
        model.add(window().turn(z=90).at(1.52, y, 1.05))
        model.add(window().turn(z=-90).at(-1.52, y, 1.05))
    if snow:
        model.add(roof(2.9, 2.5, 1.3, WHITE, "C9DDF8", thick=0.34, over=0.28).at(0, 0, 2.05))
        model.add(box(0.7, 0.7, 0.26, 0.12, 9).at(0.85, 0.6, 4.0).paint(WHITE, MATTE))
    else:
        for x, flower in ((0.5, "FF6FA8"), (0.75, "FFD23F"), (1.0, "FF6FA8")):
            model.add(ball(0.12).at(x, -1.62, 0.62).paint(flower))
    return model


def tall_house(wall, paint, entrance):
    """Two floors under a steep roof, with a round window at the top."""
    model = Model(ground=0.9, strength=0.6)
    model.add(walls(2.6, 2.6, 3.1, 1.6, wall))
    model.add(roof(2.6, 2.6, 1.6, paint, mix(paint, PLUM, 0.3)).at(0, 0, 3.1))
    model.add(chimney(1.6, paint).at(-0.7, 0.5, 3.7))
    model.add(door(entrance).at(0, -1.32, 0))
    for x in (-0.6, 0.6):
        model.add(window().at(x, -1.32, 2.35))
        for height in (0.95, 2.35):
            model.add(window().turn(z=90).at(1.32, x, height))
            model.add(window().turn(z=-90).at(-1.32, x, height))
    model.add(porthole(0.27).at(0, -1.32, 3.65))
    return model
