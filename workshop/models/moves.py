"""Writes the files that define how the parts of models move in play."""

import fcntl
import json


def note_moves(path, name, moves):
    """Writes a model's moves into the file that all models of a folder share. It is locked, as runs may overlap."""
    with open(path, "a+") as file:
        fcntl.flock(file, fcntl.LOCK_EX)
        file.seek(0)
        known = json.loads(file.read() or "{}")
        known[name] = moves
        models = [
            f"  {json.dumps(key)}: [\n" + ",\n".join(f"    {json.dumps(move)}" for move in known[key]) + "\n  ]"
            for key in sorted(known)
        ]
        file.truncate(0)
        file.write("{\n" + ",\n".join(models) + "\n}\n")
