#!/usr/bin/env python3
"""Compares the texts of all languages with the English ones.

    check_texts.py [--since STAMP] [--missing] ENGLISH FILE...

A text needs the same places ({0}, {1}, ...) as the original, and no file has a key twice or one that English lacks.
With --missing, what a language doesn't say yet is listed too; the game shows it in English.
With --since, the stamp is written anew when all are well.
"""
import re
import sys
from pathlib import Path

PLACE = re.compile(r"\{\d+(?::\w+)?\}")


def read(path):
    """Its texts by key, and what is wrong with its lines."""
    texts, found = {}, []
    for number, line in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        if not line.strip() or line.startswith("//"):
            continue
        key, equals, text = (part.strip() for part in line.partition("="))
        if not equals or not text:
            found.append(f"{path}:{number}: no text")
        elif key in texts:
            found.append(f"{path}:{number}: {key} comes again")
        texts[key] = text
    return texts, found


def faults(english, path, missing=False):
    """What is wrong with the texts of one language."""
    texts, found = read(path)
    for key, text in texts.items():
        if key not in english:
            found.append(f"{path}: {key} isn't in the English texts")
        elif set(PLACE.findall(text)) != set(PLACE.findall(english[key])):
            found.append(f'{path}: {key} needs the places of "{english[key]}"')
    if missing:
        found += [f"{path}: {key} is missing: {text}" for key, text in english.items() if key not in texts]
    return found


def main(arguments):
    stamp = None
    if arguments[:1] == ["--since"]:
        stamp, arguments = Path(arguments[1]), arguments[2:]
    missing = arguments[:1] == ["--missing"]
    original, *others = map(Path, arguments[missing:])
    english, found = read(original)
    for path in others:
        found += faults(english, path, missing)
    for fault in found:
        print(fault, file=sys.stderr)
    if stamp and not found:
        stamp.touch()
    return bool(found)


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
