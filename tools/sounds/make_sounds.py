#!/usr/bin/env python3
"""Makes every sound of the game but those with a licence: content/sounds/*.ogg, the same on every run.

    tools/sounds/make_sounds.py

Needs the Debian packages python3-numpy, python3-scipy and vorbis-tools. measure.py tells of the result what
ears would notice. A file is named CLIP-TAKE, or CLIP-HARDNESS-TAKE where a hard blow sounds different.
"""

import subprocess
import tempfile
from pathlib import Path
from zlib import crc32

import numpy as np

import ball_on_ball
import cue_on_ball
import interface
import light_blade
import table
from synthesis import write_wav

FOLDER = Path(__file__).resolve().parents[2] / "content/sounds"
QUALITY = 5


def main():
    FOLDER.mkdir(parents=True, exist_ok=True)
    for old in FOLDER.glob("*.ogg"):
        if not (FOLDER / f"LICENSE-{old.stem}.txt").exists():
            old.unlink()
    with tempfile.TemporaryDirectory() as scratch:
        for family in (ball_on_ball, cue_on_ball, table, interface, light_blade):
            rng = np.random.default_rng(crc32(family.__name__.encode()))
            for name, sound in family.make(rng):
                wav = Path(scratch) / f"{name}.wav"
                write_wav(wav, sound)
                subprocess.run(["oggenc", "--quiet", "--serial", "0", "--quality", str(QUALITY),
                                "--output", FOLDER / f"{name}.ogg", wav], check=True)


if __name__ == "__main__":
    main()
