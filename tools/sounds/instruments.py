"""The few instruments of the interface, so that its sounds belong together.

Frequencies are in Hz and strength runs from 0 to 1, which gives a note of about unit peak.
Harder strikes are brighter as well as louder. Overtones start at scattered phases (the
"order ** 2"), which the ear does not notice and which keeps the peaks low.
"""

from synthesis import add, noise_burst, normalised, struck

SEMITONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
ACCIDENTALS = {"#": 1, "b": -1}


def midi_note(name):
    """'A4' gives 69."""
    octave = int(name[-1])
    return 12 * (octave + 1) + SEMITONES[name[0]] + sum(ACCIDENTALS[s] for s in name[1:-1])


def note_frequency(midi):
    return 440.0 * 2 ** ((midi - 69) / 12)


def struck_bar(rng, frequency, strength, partials, contact):
    """A tuned bar hit by a mallet; partials: (ratio, T60 of a bar tuned to 500 Hz, gain).

    contact is the time the mallet stays, in periods of the note; beyond about one
    period it would smother the note it has just struck.
    """
    ring = (500 / frequency) ** 0.5                             # short bars ring shorter
    modes = [(frequency * ratio, t60 * ring, level * (1.0 if ratio == 1 else rng.uniform(0.6, 1.1)))
             for ratio, t60, level in partials]
    return struck(modes, contact * (1.3 - 0.5 * strength) / frequency) * strength


def wood(rng, frequency, strength):
    """A small rosewood bar under a yarn mallet."""
    return struck_bar(rng, frequency, strength, contact=0.55,
                      partials=[(1.0, 0.26, 1.0), (3.93, 0.08, 0.35), (9.4, 0.03, 0.10)])


def brass(rng, frequency, strength):
    """A brass bar under a felt mallet; a twin slightly out of tune makes it glow."""
    return struck_bar(rng, frequency, strength, contact=0.70,
                      partials=[(1.0, 1.1, 1.0), (1.0017, 0.9, 0.45), (2.0, 0.5, 0.10),
                                (3.98, 0.35, 0.16)])


def felt(rng, frequency, strength):
    """A muted string under a thick felt hammer, with the bump of the hammer."""
    string = struck_bar(rng, frequency, strength, contact=0.85,
                        partials=[(1.0, 0.42, 1.0), (2.0, 0.25, 0.45), (3.0, 0.15, 0.25)])
    return add(string, normalised(noise_burst(rng, 90, 420, 0.003, 0.05), -14.0) * strength)
