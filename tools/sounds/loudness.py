"""Loudness in LUFS as ITU-R BS.1770 defines it, for one channel at 48 kHz."""

import numpy as np
from scipy.signal import lfilter

from synthesis import sample_count

HEAD_FILTER = ([1.53512485958697, -2.69169618940638, 1.19839281085285],
               [1.0, -1.69065929318241, 0.73248077421585])
LOW_CUT = ([1.0, -2.0, 1.0], [1.0, -1.99004745483398, 0.99007225036621])
BLOCK, STEP = 0.400, 0.100      # s


def to_lufs(power):
    return -0.691 + 10 * np.log10(np.maximum(power, 1e-12))


def block_powers(sound):
    """Mean K-weighted power of overlapping blocks; a short sound is padded with silence."""
    padded = np.concatenate([sound, np.zeros(max(sample_count(BLOCK) - len(sound), 0))])
    power = np.cumsum(np.insert(lfilter(*LOW_CUT, lfilter(*HEAD_FILTER, padded)) ** 2, 0, 0.0))
    starts = np.arange(0, len(padded) - sample_count(BLOCK) + 1, sample_count(STEP))
    return (power[starts + sample_count(BLOCK)] - power[starts]) / sample_count(BLOCK)


def momentary_loudness(sound):
    """Loudest 400 ms: the fair measure for short sounds."""
    return float(to_lufs(block_powers(sound).max()))
