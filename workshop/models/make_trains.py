"""Makes trains and wagons:  blender -b -P make_trains.py -- [names] [--look FOLDER [--baked] [--face]]

Without names it makes all of them. --look writes no models, but renders them into a folder; --baked shows their
baked shade, and --face adds a close-up of each face.
"""

import importlib
import os
import sys

here = os.path.dirname(os.path.abspath(__file__))
sys.path.append(here)

from kit import detail
from moves import note_moves

MODELS = os.path.join(here, "..", "..", "assets", "Models")
LARGEST = 800_000


def main():
    words = sys.argv[sys.argv.index("--") + 1 :]
    looks = words[words.index("--look") + 1] if "--look" in words else None
    names = [word for word in words if not word.startswith("--") and word != looks] or everyone()
    for name in names:
        folder = "wagons" if name.endswith("Wagon") else "trains"
        build = importlib.import_module(f"{folder}.{name.replace('Wagon', '').lower()}").build
        if looks:
            model = build()
            print(name, model.triangles(), "triangles,", len(model.nodes), "nodes")
            model.look(os.path.join(looks, f"{name}.png"), baked="--baked" in words)
            if "--face" in words:
                face = model.anchors["FOLLOW_TARGET"][0]
                model.look(os.path.join(looks, f"{name}-face.png"), (0, 32), 1000, 500, aim=face, size=2.4, tilt=4, samples=16)
            continue
        path = os.path.join(MODELS, folder.capitalize(), name)
        note_moves(os.path.join(MODELS, "Moves.json"), name, save(build, f"{path}.glb").moves)
        with detail(0.5):
            build().fused(keep=("Wheel", "Glass")).save(f"{path}.far.glb")


def save(build, path):
    """Saves a model, with fewer segments if its file would be larger than LARGEST."""
    share = 1
    while True:
        with detail(share):
            model = build()
        model.save(path)
        size = os.path.getsize(path)
        if size <= LARGEST:
            return model
        share *= 0.98 * LARGEST / size


def everyone():
    listed = lambda folder: [file[:-3].capitalize() for file in sorted(os.listdir(os.path.join(here, folder))) if file.endswith(".py")]
    return listed("trains") + [name + "Wagon" for name in listed("wagons")]


main()
