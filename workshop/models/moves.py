"""The files that tell how the parts of models move in play."""

import json
import os


def note_moves(path, name, moves):
    """All models of a folder share the file, with a line for each moving thing."""
    known = json.load(open(path)) if os.path.exists(path) else {}
    known[name] = moves
    lines = [
        f"  {json.dumps(key)}: [\n" + ",\n".join(f"    {json.dumps(move)}" for move in known[key]) + "\n  ]"
        for key in sorted(known)
    ]
    with open(path, "w") as file:
        file.write("{\n" + ",\n".join(lines) + "\n}\n")
