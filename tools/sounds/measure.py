#!/usr/bin/env python3
"""Measures sounds: length, peak, loudness of the loudest 400 ms, attack, body, brightness, and the seam.

    tools/sounds/measure.py content/sounds/*.ogg

The seam matters for loops alone: the jump from last to first sample, relative to the largest jump inside.
"""

import subprocess
import sys
from pathlib import Path

import numpy as np

from loudness import momentary_loudness
from synthesis import FULL_SCALE, SAMPLE_RATE


def read_ogg(path):
    raw = subprocess.run(["oggdec", "--quiet", "--raw", "--output", "-", path], check=True, capture_output=True)
    return np.frombuffer(raw.stdout, "<i2") / FULL_SCALE


def attack_ms(sound):
    """From 10 to 90 percent of the peak, whichever way the wave swings."""
    size = np.abs(sound) / np.max(np.abs(sound))
    return 1000 * (np.argmax(size >= 0.9) - np.argmax(size >= 0.1)) / SAMPLE_RATE


def body_ms(sound):
    """How long it takes until 90 percent of the energy has been heard."""
    energy = np.cumsum(sound ** 2)
    return 1000 * np.searchsorted(energy, 0.9 * energy[-1]) / SAMPLE_RATE


def centroid_hz(sound):
    """Mean frequency, weighted by power."""
    power = np.abs(np.fft.rfft(sound)) ** 2
    return np.sum(power * np.fft.rfftfreq(len(sound), 1 / SAMPLE_RATE)) / np.sum(power)


def seam(sound):
    return abs(sound[0] - sound[-1]) / np.max(np.abs(np.diff(sound)))


COLUMNS = {
    "s": lambda sound: len(sound) / SAMPLE_RATE,
    "peak dB": lambda sound: 20 * np.log10(np.max(np.abs(sound))),
    "LUFS": momentary_loudness,
    "attack ms": attack_ms,
    "body ms": body_ms,
    "centre Hz": centroid_hz,
    "seam": seam,
}


def main():
    print(f"{'sound':20}" + "".join(f"{name:>11}" for name in COLUMNS))
    for path in map(Path, sys.argv[1:]):
        sound = read_ogg(path)
        print(f"{path.stem:20}" + "".join(f"{measure(sound):11.2f}" for measure in COLUMNS.values()))


if __name__ == "__main__":
    main()
