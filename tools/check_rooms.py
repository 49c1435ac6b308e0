#!/usr/bin/env python3
"""Finds includes that go upwards between the lower rooms of src/.

    check_rooms.py [--since STAMP] FILE...

Each room of ORDER may use those before it, and none of the rest; the rooms above them may know each other.
The server may use what FOR_SERVER lists, and no room uses the server.
Only startup, which adds them, knows the developer's tools.
With --since, the stamp is written anew when all are well.
"""
import re
import sys
from pathlib import Path

ORDER = ["engine", "foundation", "realtime/wire", "backend", "table", "match"]
FOR_SERVER = re.compile(r"""(server|engine|realtime/wire|backend/contracts)/
                            |foundation/[^/]+$
                            |backend/(Calls|Response|PlayerState|ServerFile|TokenGenerator|WebConfig)
                            |match/(ReceivedRecords|MatchReferee)""", re.X)
INCLUDE = re.compile(r'^\s*#\s*include "([^"]+)"', re.M)


def room(path):
    """The room of ORDER that a path below src/ lies in; None for the rooms above."""
    return next((name for name in ORDER if path.startswith(name + "/")), None)


def faults(path, code):
    """Includes that a file of src/ may not have."""
    if path.startswith("server/"):
        return [f'{path}: the server may not use "{included}"'
                for included in INCLUDE.findall(code) if not FOR_SERVER.match(included)]
    if "/" in path and re.search(r'^\s*#\s*include "server/', code, re.M):
        return [f"{path}: games reach the server over the net only"]
    if not path.startswith(("devtools/", "startup/")) and re.search(r'^\s*#\s*include "devtools/', code, re.M):
        return [f"{path}: only startup knows the developer's tools"]
    own = room(path)
    if own is None:
        return []
    found = []
    for included in INCLUDE.findall(code):
        other = room(included)
        if "/" not in included or included.startswith("views/"):
            continue
        if other is None or ORDER.index(other) > ORDER.index(own):
            found.append(f'{path}: {own} may not use "{included}"')
    return found


def main(arguments):
    stamp = None
    if arguments[:1] == ["--since"]:
        stamp, arguments = Path(arguments[1]), arguments[2:]
    found = []
    for name in arguments:
        path = Path(name)
        below = path.as_posix().rpartition("/src/")[2]
        found += faults(below, path.read_text())
    for fault in found:
        print(fault, file=sys.stderr)
    if stamp and not found:
        stamp.touch()
    return bool(found)


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
