"""Building blocks shared by every sound family: noise, resonances, mixing and files.

A sound is a one-dimensional numpy array at SAMPLE_RATE. Times are in seconds,
frequencies in hertz and levels in decibels unless a name says otherwise.
"""

import wave

import numpy as np
from scipy.signal import butter, fftconvolve, sosfilt

SAMPLE_RATE = 48_000            # Hz
FULL_SCALE = 32_767             # largest 16-bit sample
LOWEST = 35.0                   # Hz; what lies below only uses up headroom
SILENCE_DB = -60.0              # a tail is cut once it stays this far below the peak
FADE_OUT = 0.010                # s, so that the cut is never heard


def sample_count(seconds):
    return int(round(seconds * SAMPLE_RATE))


def time_axis(seconds):
    return np.arange(sample_count(seconds)) / SAMPLE_RATE


def gain(decibels):
    return 10.0 ** (decibels / 20.0)


def decay(t, t60):
    """Exponential envelope that has fallen by 60 dB after t60 seconds."""
    return 10.0 ** (-3.0 * t / t60)


def resonances(modes):
    """Surface velocity of a body after a unit blow. modes: (frequency, T60, gain) of each.

    The small sine makes the velocity of every mode add up to nothing: the body moves
    and comes back to where it was, so the sound carries no DC.
    """
    t = time_axis(max(t60 for _, t60, _ in modes) * 1.2)
    response = np.zeros(len(t))
    for frequency, t60, level in modes:
        omega, damping = 2 * np.pi * frequency, np.log(1000) / t60
        response += level * decay(t, t60) * (np.cos(omega * t)
                                             - damping / omega * np.sin(omega * t))
    return response


def force_pulse(contact_time):
    """Force of a soft contact over time, with unit impulse: a raised half sine."""
    count = max(sample_count(contact_time), 2)
    pulse = np.sin(np.pi * (np.arange(count) + 0.5) / count) ** 1.5
    return pulse / pulse.sum()


def struck(modes, contact_time):
    """A body hit for contact_time, with unit peak. A long contact leaves the high modes silent."""
    return normalised(fftconvolve(force_pulse(contact_time), resonances(modes)), 0.0)


def band_noise(rng, seconds, low, high):
    """Noise between two frequencies with gentle edges and unit RMS.

    It is built as a spectrum with random phases, so its end runs on into its
    beginning: it can be looped as it is.
    """
    count = sample_count(seconds)
    frequency = np.maximum(np.fft.rfftfreq(count, 1 / SAMPLE_RATE), 1e-3)
    shape = 1 / np.sqrt((1 + (low / frequency) ** 4) * (1 + (frequency / high) ** 4))
    return shaped_noise(rng, count, shape)


def shaped_noise(rng, count, shape):
    """Loopable noise of unit RMS; shape is the amplitude of each rfft bin."""
    phase = rng.uniform(0, 2 * np.pi, len(shape))
    spectrum = shape * np.exp(1j * phase)
    spectrum[0] = 0.0
    noise = np.fft.irfft(spectrum, count)
    return noise / np.sqrt(np.mean(noise ** 2))


def noise_burst(rng, low, high, attack, t60):
    """A puff of noise: cloth, leather, a brush."""
    t = time_axis(attack + t60)
    envelope = np.minimum(t / attack, 1.0) * decay(np.maximum(t - attack, 0), t60)
    return band_noise(rng, attack + t60, low, high)[:len(t)] * envelope


def room_tail(rng, t60, level, start=0.012, high=5_000.0):
    """Diffuse reverberation. level: its energy relative to the direct sound, in dB."""
    t = time_axis(t60)
    tail = band_noise(rng, t60, 120.0, high) * decay(t, t60)
    tail[:sample_count(start)] = 0.0
    return tail * gain(level) / np.sqrt(np.sum(tail ** 2))


def with_room(dry, response):
    return add(fftconvolve(dry, response), dry)


def add(*sounds):
    """Mix sounds that start together and may differ in length."""
    mix = np.zeros(max(len(sound) for sound in sounds))
    for sound in sounds:
        mix[:len(sound)] += sound
    return mix


def delayed(sound, seconds):
    return np.concatenate([np.zeros(sample_count(seconds)), sound])


def add_to_loop(loop, sound, start):
    """Mix a sound into a loop; what runs over the end continues at the beginning."""
    position = (sample_count(start) + np.arange(len(sound))) % len(loop)
    np.add.at(loop, position, sound)


def normalised(sound, peak_db):
    return sound * gain(peak_db) / np.max(np.abs(sound))


def trimmed(sound):
    """Remove the inaudible: lowest frequencies, leading silence, end of the tail."""
    sound = sosfilt(butter(2, LOWEST, "highpass", fs=SAMPLE_RATE, output="sos"), sound)
    audible = np.flatnonzero(np.abs(sound) > np.max(np.abs(sound)) * gain(SILENCE_DB))
    sound = sound[max(audible[0] - 8, 0):audible[-1] + sample_count(FADE_OUT)].copy()
    fade = min(sample_count(FADE_OUT), len(sound))
    sound[-fade:] *= 0.5 + 0.5 * np.cos(np.linspace(0, np.pi, fade))
    return sound


def write_wav(path, sound):
    if np.max(np.abs(sound)) >= 1.0:
        raise ValueError(f"{path} would clip")
    with wave.open(str(path), "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(SAMPLE_RATE)
        file.writeframes(np.round(sound * FULL_SCALE).astype("<i2").tobytes())
