"""Interface sounds: one small set of wood, felt and brass, all in F major and nearly all
in its pentatonic scale, so that any two of them sound well together.
"""

from dataclasses import dataclass

import numpy as np

from instruments import brass, felt, midi_note, note_frequency, wood
from loudness import momentary_loudness
from synthesis import (add, add_to_loop, delayed, gain, normalised, room_tail, sample_count,
                       trimmed, with_room)

ROOM_T60, ROOM_LEVEL = 0.45, -15.0          # s, dB
PEAK_CEILING = -1.5             # dBFS
TIMING_SPREAD = 0.008           # s
STRENGTH_SPREAD = 0.12          # share of the written strength
CLOCK_LOOP = 2.0                # s, four ticks
DURING_PLAY = -32               # LUFS, as a cue's stroke: the balls come first


@dataclass(frozen=True)
class Phrase:
    loudness: float             # LUFS of the loudest 400 ms
    variants: int
    notes: list                 # (start in s, instrument, note, strength)


def run(instrument, names, start, step, strength):
    """Notes one after another, each a little stronger than the last."""
    return [(start + index * step, instrument, name, strength * (0.8 + 0.2 * index / len(names)))
            for index, name in enumerate(names.split())]


def chord(instrument, names, start, strength):
    return [(start + 0.012 * index, instrument, name, strength)
            for index, name in enumerate(names.split())]


PHRASES = {
    "ButtonClick": Phrase(-31, 4, [(0, wood, "C6", 0.7), (0, felt, "C5", 0.3)]),
    "MenuClick": Phrase(-32, 3, [(0, wood, "F5", 0.5), (0.035, felt, "C6", 0.5)]),
    "MouseOver": Phrase(-18, 3, [(0, felt, "A5", 0.4)]),        # always played at a tenth
    "IngameMatchNotif": Phrase(DURING_PLAY, 2, run(felt, "F5 A5 C6", 0, 0.060, 0.6)
                               + [(0.12, brass, "C6", 0.25)]),
    "TurnPass": Phrase(DURING_PLAY, 2, [(0, brass, "C5", 0.6), (0, wood, "C6", 0.4),
                                        (0.160, brass, "F5", 0.7), (0.160, wood, "F6", 0.4)]),
    "RunoutTime": Phrase(-22, 2, run(wood, "C6 A5 F5", 0, 0.150, 0.8)
                         + [(0.45, felt, "D4", 0.9), (0.45, brass, "D4", 0.4)]),
    "YouAreBreaking": Phrase(DURING_PLAY, 2, run(wood, "F5 F5 C6", 0, 0.120, 0.7)
                             + chord(brass, "F4 C5 F5", 0.360, 0.6) + [(0.360, felt, "F3", 0.8)]),
    "Win": Phrase(-19, 2, run(wood, "C5 F5 A5 C6", 0, 0.110, 0.7)
                  + run(brass, "C5 F5 A5 C6", 0, 0.110, 0.5)
                  + chord(brass, "F4 C5 G5 A5", 0.480, 0.7) + [(0.480, felt, "F3", 0.8)]),
    # Begins together with Win, and answers it.
    "YouWonMatch": Phrase(-20, 1, [(0, felt, "F3", 0.3)]
                          + chord(brass, "D5 G5 Bb5", 1.100, 0.6) + [(1.100, felt, "C4", 0.8)]
                          + chord(brass, "F4 C5 A5 C6", 1.500, 0.8) + [(1.500, felt, "F3", 0.9)]
                          + run(wood, "A5 C6 F6", 1.580, 0.100, 0.35)),
    "LevelUp": Phrase(-20, 1, run(wood, "C5 F5 G5 C6", 0, 0.085, 0.7)
                      + chord(brass, "F5 A5 C6", 0.360, 0.7) + [(0.520, brass, "F6", 0.35)]),
    "Lose": Phrase(-23, 2, run(felt, "C5 A4 G4", 0, 0.200, 0.7)
                   + chord(felt, "D3 A3 C4 F4", 0.620, 0.6) + [(0.620, brass, "F4", 0.25)]),
}

# Those that came later: each new one goes to the end, so that the others stay as they are.
LATER_PHRASES = {
    "Info": Phrase(-25, 2, [(0, felt, "F5", 0.5), (0, wood, "F6", 0.3), (0.110, brass, "C6", 0.45)]),
    # Somebody has been found: a question, and its answer a fifth above.
    "GetReady": Phrase(-21, 1, run(wood, "F5 G5 A5", 0, 0.090, 0.7) + [(0, felt, "F3", 0.6)]
                       + chord(brass, "C5 F5 C6", 0.340, 0.7) + [(0.340, felt, "F4", 0.8)]
                       + [(0.560, brass, "F6", 0.3)]),
    "Duel": Phrase(-21, 1, chord(brass, "F4 C5", 0, 0.7) + chord(brass, "F4 C5", 0.180, 0.6)
                   + chord(brass, "A4 F5 C6", 0.420, 0.8) + [(0, felt, "F3", 0.8), (0.420, felt, "F3", 0.9)]),
    "Friend": Phrase(-25, 2, run(felt, "A5 C6", 0, 0.100, 0.6) + [(0.200, brass, "F6", 0.35)]),
    "IngameOtherNotif": Phrase(DURING_PLAY, 2, run(felt, "C6 A5", 0, 0.070, 0.6)),
    "Disconnect": Phrase(-24, 1, run(wood, "C6 G5 D5", 0, 0.130, 0.6) + [(0.390, felt, "D4", 0.7)]),
    "Trophy": Phrase(-20, 1, run(wood, "F5 A5 C6 F6", 0, 0.080, 0.6)
                     + chord(brass, "F4 C5 A5 F6", 0.360, 0.7) + [(0.360, felt, "F3", 0.8)]),
    "ChallengeWelcome": Phrase(-22, 1, run(felt, "F4 C5 F5", 0, 0.120, 0.7)
                               + chord(brass, "A4 C5 G5", 0.400, 0.6) + [(0.620, wood, "C6", 0.4)]),
    "ChallengeStepSuccess": Phrase(-21, 1, run(wood, "C5 G5 C6", 0, 0.080, 0.7)
                                   + chord(brass, "F5 C6", 0.260, 0.7)),
    "WhatAShot": Phrase(-21, 1, run(wood, "F5 A5 C6 D6 F6", 0, 0.055, 0.7)
                        + chord(brass, "F5 A5 D6", 0.300, 0.6)),
    # Follows Win where YouWonMatch does, and ends higher.
    "YouWonChampionship": Phrase(-19, 1, [(0, felt, "F3", 0.3)]
                                 + chord(brass, "D5 G5 Bb5", 1.100, 0.7) + [(1.100, felt, "C4", 0.8)]
                                 + chord(brass, "F4 C5 A5 C6", 1.500, 0.8) + [(1.500, felt, "F3", 0.9)]
                                 + run(wood, "A5 C6 F6 A6", 1.580, 0.090, 0.4)
                                 + chord(brass, "A4 F5 C6 F6", 2.100, 0.9) + [(2.100, felt, "F3", 1.0)]),
    # A reel's pin over one of its pegs, up to fourteen times a second; and where it comes to rest.
    "LuckySpinSpinning": Phrase(-35, 4, [(0, wood, "C6", 0.5)]),
    "LuckySpinStop": Phrase(-25, 1, [(0, wood, "F5", 0.8), (0, felt, "F4", 0.8)]),
}

# Two ticks a second, high and low in turn, over a soft pulse: a clock, not an alarm.
CLOCK = Phrase(-26, 1, [(0.0, wood, "C6", 0.8), (0.5, wood, "A5", 0.6), (1.0, wood, "C6", 0.8),
                        (1.5, wood, "A5", 0.6), (0.0, felt, "F4", 0.5), (1.0, felt, "F4", 0.5)])


def played(rng, notes):
    """Each note with its start, varied a little as a hand would.

    Notes written together stay together: shifted apart, a unison would cancel itself.
    """
    shifts = {start: rng.uniform(0, TIMING_SPREAD) for start in sorted({note[0] for note in notes})}
    for start, instrument, name, strength in notes:
        strength *= rng.uniform(1 - STRENGTH_SPREAD, 1 + STRENGTH_SPREAD)
        yield start + shifts[start], instrument(rng, note_frequency(midi_note(name)), strength)


def at_loudness(sound, target):
    sound = sound * gain(target - momentary_loudness(sound))
    return normalised(sound, min(PEAK_CEILING, 20 * np.log10(np.max(np.abs(sound)))))


def one_shot(rng, phrase):
    dry = add(*(delayed(note, start) for start, note in played(rng, phrase.notes)))
    return at_loudness(trimmed(with_room(dry, room_tail(rng, ROOM_T60, ROOM_LEVEL))),
                       phrase.loudness)


def clock_loop(rng):
    loop = np.zeros(sample_count(CLOCK_LOOP))
    tail = room_tail(rng, ROOM_T60, ROOM_LEVEL)
    for start, note in played(rng, CLOCK.notes):
        add_to_loop(loop, with_room(note, tail), start)
    return at_loudness(loop - loop.mean(), CLOCK.loudness)


def takes(rng, phrases):
    for name, phrase in phrases.items():
        for variant in range(1, phrase.variants + 1):
            yield f"{name}-{variant}", one_shot(rng, phrase)


def make(rng):
    yield from takes(rng, PHRASES)
    yield "AboutToExpire", clock_loop(rng)
    yield from takes(rng, LATER_PHRASES)
