"""Runs a scenery script: `blender -b -P meadow.py -- [NAME...] [--look PICTURE]`.

Without names it makes every model of the script. With --look it writes no models, but shows the
named ones side by side in one picture.
"""

import os
import sys

here = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.dirname(here))

from kit import Model, detail, join  # noqa: E402
from moves import note_moves  # noqa: E402

OUTPUT = os.path.join(here, "../../../assets/Models/Scenery")


def run(models, far=()):
    """`models` maps file names to the functions that build them. Models whose names start with one of `far` appear
    by the hundred, so they get a second file with less detail for the distance."""
    wanted = sys.argv[sys.argv.index("--") + 1 :] if "--" in sys.argv else []
    picture = None
    if "--look" in wanted:
        at = wanted.index("--look")
        picture = wanted[at + 1]
        del wanted[at : at + 2]
    unknown = set(wanted) - set(models)
    if unknown:
        sys.exit(f"No such model here: {', '.join(sorted(unknown))}")
    with detail(0.5):  # scenery is drawn by the hundred
        made = {name: models[name]() for name in wanted or models}
    if picture:
        _show(made.values(), picture)
        return
    for name, model in made.items():
        path = os.path.normpath(os.path.join(OUTPUT, name))
        model.save(f"{path}.glb")
        if model.moves:
            note_moves(os.path.normpath(os.path.join(OUTPUT, "Moves.json")), name, model.moves)
        if name.startswith(tuple(far)):
            with detail(0.08):
                models[name]().save(f"{path}.far.glb")


def _show(models, picture, width=1600, height=640, gap=0.7):
    """All in one row, each turned a little, as large as the picture allows."""
    row, end, top = Model(), 0, 0
    for model in models:
        parts = {node: join(shapes) for node, shapes in model.nodes.items() if shapes}
        colours = model.shaded(parts)
        whole = join(part._with(colours=colours[node]) for node, part in parts.items()).turn(z=28)
        low, high = whole.points.min(0), whole.points.max(0)
        row.add(whole.at(end - low[0], -(low[1] + high[1]) / 2))
        end += high[0] - low[0] + gap
        top = max(top, high[2])
    size = max((end + 0.5) * height / width, top * 1.25)
    aim = ((end - gap) / 2, 0, top * 0.45)
    row.look(picture, (0,), width, height, samples=12, aim=aim, size=size, lens=110, tilt=14)
