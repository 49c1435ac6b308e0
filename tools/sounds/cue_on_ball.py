"""Cue tip on ball: a leather cushion between shaft and resin. The long contact lets
only low frequencies through, so the knock is dull and the shaft is heard in it.
"""

import numpy as np

from impact import FINE_RATE, sphere_pressure, to_sample_rate
from synthesis import (add, gain, noise_burst, normalised, room_tail, struck, trimmed,
                       with_room)

# Ball speed in m/s and contact time in s: leather stiffens as it is compressed.
STROKES = ((0.6, 0.0019), (2.0, 0.0015), (4.5, 0.0012), (9.0, 0.0010))
VARIANTS = 3

PEAK = -1.5                     # dBFS; the game plays all but the hardest far softer

CUE_LENGTH = 1.45               # m
CUE_RADIUS = 0.0085             # m, mean of a shaft that tapers from butt to tip
WOOD_SOUND_SPEED = 4_300.0      # m/s along the grain of maple
BENDING_ROOTS = np.array([7.853, 10.996, 14.137, 17.279, 20.420, 23.562, 26.704])
BENDING_T60 = 0.060             # s at 500 Hz; hand and bridge damp the shaft
LENGTHWISE_T60 = 0.030          # s
SHAFT_LEVEL = -3.0              # dB, shaft relative to the ball's own pulse
CHALK_LEVEL = -17.0             # dB, grit of the chalked tip
LISTENER = (-0.9, 0.25, 0.6)    # m from the ball; the player stands behind the cue
ROOM_T60, ROOM_LEVEL = 0.35, -13.0          # s, dB


def shaft_modes(rng):
    """Bending and lengthwise resonances of a free wooden rod, touched slightly off centre."""
    bending = (BENDING_ROOTS / CUE_LENGTH) ** 2 * WOOD_SOUND_SPEED * CUE_RADIUS / 2 / (2 * np.pi)
    modes = [(frequency * rng.uniform(0.98, 1.02), BENDING_T60 * (500 / frequency) ** 0.5,
              rng.uniform(0.5, 1.0) * min(frequency / 600, 1.0)) for frequency in bending]
    lengthwise = WOOD_SOUND_SPEED / (2 * CUE_LENGTH)
    return modes + [(lengthwise * order, LENGTHWISE_T60 / order, 0.9 / order)
                    for order in (1, 2)]


def ball_pulse(speed, contact_time):
    """Pressure of the ball being pushed off, in pascals."""
    count = int(contact_time * FINE_RATE)
    force = np.sin(np.pi * np.arange(count) / count) ** 1.5
    acceleration = force / force.sum() * speed * FINE_RATE
    return to_sample_rate(sphere_pressure(acceleration, push=(1, 0, 0), centre=(0, 0, 0),
                                          listener=LISTENER, seconds=0.010))


def knock(rng, speed, contact_time):
    contact_time *= rng.uniform(0.93, 1.07)
    ball = trimmed(normalised(ball_pulse(speed, contact_time), 0.0))
    shaft = struck(shaft_modes(rng), contact_time) * gain(SHAFT_LEVEL)
    chalk = normalised(noise_burst(rng, 900, 3_200, attack=contact_time / 2, t60=0.012),
                       CHALK_LEVEL)
    dry = add(ball, shaft, chalk)
    return normalised(trimmed(with_room(dry, room_tail(rng, ROOM_T60, ROOM_LEVEL))), 0.0)


def make(rng):
    for hardness, stroke in enumerate(STROKES, start=1):
        for variant in range(1, VARIANTS + 1):
            yield f"CueHit-{hardness}-{variant}", knock(rng, *stroke) * gain(PEAK)
