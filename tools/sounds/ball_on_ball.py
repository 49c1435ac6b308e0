"""Ball on ball: the acceleration pulses of both balls, their mirror images in the
slate, and a little room. Harder hits touch for a shorter time and so sound brighter.
"""

import numpy as np
from scipy.signal import resample_poly

from impact import (BALL_MASS, BALL_ON_BALL, BALL_RADIUS, SPEED_OF_SOUND, sphere_pressure,
                    to_sample_rate)
from synthesis import (add, gain, normalised, room_tail, sample_count, struck, trimmed,
                       with_room)

SPEEDS = (0.3, 1.0, 3.0, 8.0)   # m/s at contact, one for each hardness
PITCHES = (0.94, 0.91, 0.82, 0.70)          # at which the game plays them: recorded faster by as much
VARIANTS = 4

PEAK = -1.5                     # dBFS for all: the game sets the loudness by the impact

LISTENER_DISTANCE = 1.1         # m, across the table
LISTENER_HEIGHT = 0.7           # m, above the bed
SHOT_ANGLES = (10.0, 65.0)      # degrees between the shot and the listener
SPEED_SPREAD = 0.2              # share by which each variant is slower or faster
SLATE_REFLECTION = 0.65         # the cloth swallows the rest
PRESSURE_TIME = 0.010           # s of direct sound to compute

# Surfaces around the table: (extra path in metres, gain relative to the direct sound).
EARLY_REFLECTIONS = [(0.12, 0.30), (0.40, 0.28), (2.3, 0.10), (3.4, 0.07)]
PATH_SPREAD = 0.5               # share by which each variant moves them: rails near or far
ROOM_T60 = 0.35                 # s
ROOM_LEVEL = -17.0              # dB, energy relative to the direct sound

# The slate on its frame answers with a faint thud: (Hz, T60 in s, gain).
BED_MODES = [(118.0, 0.09, 1.0), (187.0, 0.07, 0.8), (311.0, 0.05, 0.5)]
BED_LEVEL = -30.0               # dB relative to the click


def direct_sound(speed, angle):
    """Pressure at the listener in pascals: two balls and their images in the slate."""
    acceleration = BALL_ON_BALL.force(speed) / BALL_MASS
    listener = (LISTENER_DISTANCE * np.cos(angle), LISTENER_DISTANCE * np.sin(angle),
                LISTENER_HEIGHT)
    total = 0.0
    for side in (-1, +1):                       # the cue ball is braked, the other driven
        for height, level in ((BALL_RADIUS, 1.0), (-BALL_RADIUS, SLATE_REFLECTION)):
            total = total + level * sphere_pressure(
                acceleration, push=(side, 0, 0), centre=(side * BALL_RADIUS, 0, height),
                listener=listener, seconds=PRESSURE_TIME)
    return to_sample_rate(total)


def room(rng):
    response = room_tail(rng, ROOM_T60, ROOM_LEVEL)
    for path, level in EARLY_REFLECTIONS:
        path *= rng.uniform(1 - PATH_SPREAD, 1 + PATH_SPREAD)
        response[sample_count(path / SPEED_OF_SOUND)] += level * rng.uniform(0.5, 1.2)
    return response


def click(rng, speed):
    """One collision with unit peak."""
    angle = np.radians(rng.uniform(*SHOT_ANGLES))
    speed *= rng.uniform(1 - SPEED_SPREAD, 1 + SPEED_SPREAD)
    direct = normalised(trimmed(direct_sound(speed, angle)), 0.0)
    bed = struck(BED_MODES, contact_time=0.001) * gain(BED_LEVEL)
    return normalised(trimmed(with_room(add(direct, bed), room(rng))), 0.0)


def make(rng):
    for hardness, (speed, pitch) in enumerate(zip(SPEEDS, PITCHES), start=1):
        for variant in range(1, VARIANTS + 1):
            faster = resample_poly(click(rng, speed), round(100 * pitch), 100)
            yield f"BallHitBall-{hardness}-{variant}", normalised(faster, PEAK)
