"""The light blade of a cue: it hums while it is out, and swings through the air.

Every sound is built on one hum: a low buzz whose overtones beat slowly against each other.
"""

import numpy as np

from synthesis import band_noise, decay, normalised, time_axis, trimmed

HUM = 92.0                      # Hz
LOOP = 2.0                      # s; whole numbers of beats fit into it
HUM_PEAK, ON_PEAK, OFF_PEAK, SWING_PEAK, HIT_PEAK = -22, -13, -14, -15, -10  # dB


def buzz(phase, t):
    """A saw-like tone with soft overtones, twice, half a beat a second apart."""
    tone = np.zeros(len(t))
    for overtone in range(1, 13):
        level = 1 / overtone ** 1.4
        tone += level * (np.sin(overtone * phase) + np.sin(overtone * (phase + np.pi * t)))
    return tone


def swept(seconds, pitch):
    """The buzz while its pitch moves: a function of the share of the time."""
    t = time_axis(seconds)
    return t, buzz(2 * np.pi * np.cumsum(HUM * pitch(t / seconds)) / 48_000, t)


def hum():
    t = time_axis(LOOP)
    return buzz(2 * np.pi * HUM * t, t)


def ignition(rng, opens):
    t, tone = swept(0.7, (lambda s: 0.5 + 0.5 * s ** 0.4) if opens else (lambda s: 1 - 0.6 * s ** 2))
    fizz = band_noise(rng, 0.7, 900, 6_000) * decay(t, 0.25)
    left = 1 - t / 0.7
    return tone * (np.minimum(t / 0.05, 1) * np.minimum(2 * left, 1) if opens else left) + 0.8 * fizz


def swing(rng):
    seconds = rng.uniform(0.40, 0.55)
    t, tone = swept(seconds, lambda s: 1 + 0.45 * np.sin(np.pi * s) ** 2)
    arc = np.sin(np.pi * t / seconds) ** 2
    return (tone + 0.5 * band_noise(rng, seconds, 300, 2_500)) * arc


def hit(rng):
    t, tone = swept(0.6, lambda s: 1.6 - 0.6 * s ** 0.3)
    return tone * decay(t, 0.5) + 1.6 * band_noise(rng, 0.6, 700, 8_000) * decay(t, 0.18)


def make(rng):
    yield "LightBladeHum", normalised(hum(), HUM_PEAK)
    yield "LightBladeOn-1", trimmed(normalised(ignition(rng, True), ON_PEAK))
    yield "LightBladeOff-1", trimmed(normalised(ignition(rng, False), OFF_PEAK))
    for variant in (1, 2, 3):
        yield f"LightBladeSwing-{variant}", trimmed(normalised(swing(rng), SWING_PEAK))
        yield f"LightBladeHit-{variant}", trimmed(normalised(hit(rng), HIT_PEAK))
