"""Sounds: a few voices, each a list of samples, laid over one another."""

import io
import math
import random
import wave
from array import array
from itertools import zip_longest

import effects

RATE = 16000
C, D, E, G, A = 523.25, 587.33, 659.26, 783.99, 880.0  # the five-tone scale


def _fading(seconds, voice, rise=.005):
    """`voice` is asked for each sample, with the share of the time that has passed."""
    count = round(seconds * RATE)
    return [voice(i / count) * min(i / (rise * RATE), 1) * (1 - i / count) ** 2 for i in range(count)]


def glide(start, end, seconds, overtone=0):
    """A tone that moves from one pitch to another."""
    phase = 0

    def voice(share):
        nonlocal phase
        phase += math.tau * (start + (end - start) * share) / RATE
        return math.sin(phase) + overtone * (1 - share) * math.sin(2.76 * phase)
    return _fading(seconds, voice)


def bell(pitch, seconds=.5):
    return glide(pitch, pitch, seconds, .4)


def wind(start, end, seconds, rise=.06):
    """Noise that is dull at 0 and bright at 1."""
    dice, level = random.Random(1), 0

    def voice(share):
        nonlocal level
        level += (start + (end - start) * share) * (dice.uniform(-3, 3) - level)
        return level
    return _fading(seconds, voice, rise)


def after(seconds, samples):
    return [0] * round(seconds * RATE) + samples


def mix(*voices):
    return [sum(column) for column in zip_longest(*voices, fillvalue=0)]


def tune(step, *pitches):
    return mix(*(after(step * index, bell(pitch)) for index, pitch in enumerate(pitches)))


def thud(pitch, seconds):
    return mix(glide(pitch, pitch / 3, seconds), wind(.2, .02, seconds, .002))


def cast(skill):
    """A swing and its blow; each skill has a pitch of its own."""
    return mix(wind(.05, .3 + skill % 4 * .1, .22), after(.14, thud(130 + skill % 7 * 22, .2)))


SOUNDS = {
    "upgradeLevel": tune(.09, C, E, G, A, 2 * C, 2 * E),
    "upgradeskill": tune(.08, G, A, 2 * D),
    "openfunction": tune(.12, E, G, 2 * C),
    "vox-23": mix(glide(110, 108, 1.2, .8), after(.15, tune(.1, C, G, 2 * C))),  # the trial of the god skill
    "fly": mix(wind(.02, .5, .7, .25), glide(C, 3 * C, .7)),
    "upgradequality": mix(bell(G, .3), after(.07, bell(2 * C, .4)), after(.14, wind(.8, .3, .25, .005))),  # heard most of all
    "fbsuccess": mix(thud(150, .3), tune(.11, C, E, G, 2 * C, 2 * G)),
    "fbfailure": mix(thud(120, .4), after(.1, glide(E, C / 2, .9, .3))),
    "activitydone": tune(.16, 2 * C, G, E, C),
    "vod-bt001": mix(*(after(.13 * i, thud(260 + 40 * (i % 3), .12)) for i in range(10)), after(.2, tune(.12, *[2 * C, 2 * D, 2 * E, 2 * G] * 3))),
          # red packets rain
    "ceremony": mix(*(after(.9 * i, thud(105, .7)) for i in range(4)), tune(.45, C, D, E, G, A, G, E, G, 2 * C)),
    "dropitem": tune(.06, 2 * G, 2 * A),
    "dressequip": mix(wind(.6, .2, .1, .005), after(.04, bell(2 * D, .2))),
    "insertgem": mix(thud(300, .08), after(.06, bell(2 * G))),
    "materialsuccess": tune(.08, D, G, 2 * D),
    "strengthensuccess": mix(thud(220, .15), bell(2 * E), after(.2, tune(.08, G, 2 * C))),
    "fbsuccess": tune(.11, C, E, G, 2 * C, 2 * E),
    "fbfailure": tune(.18, G, E, D, C),
    "activitydone": tune(.1, G, 2 * C, 2 * G),
    "die1": mix(glide(200, 70, .7, .3), after(.4, thud(110, .3))),
    "die2": mix(glide(400, 150, .7, .3), after(.4, thud(110, .3))),
    "bossdie": mix(thud(90, 1.1), after(.5, tune(.12, C, G, 2 * C))),
    "howl": mix(glide(260, 520, .6, .4), after(.55, glide(520, 330, 1.2, .4))),
    "2003": mix(glide(300, 520, .1), after(.12, glide(340, 600, .1)), after(.2, bell(2 * C, .25))),  # a potion
    "skill_1900": mix(wind(.03, .4, .3), glide(260, 620, .3)),  # the leap
}


def _wave(samples):
    loudest = max(map(abs, samples))
    file = io.BytesIO()
    with wave.open(file, "wb") as out:
        out.setparams((1, 2, RATE, 0, "NONE", ""))
        out.writeframes(array("h", (round(sample / loudest * 16000) for sample in samples)).tobytes())
    return file.getvalue()


def all_sounds():
    """Every skill that has an effect has a sound, the same one in all its looks."""
    skills = {name.removeprefix("skill3d").split("_")[0] for name, _ in effects.all_effects() if name.startswith("skill3d")}
    for name, samples in ({f"skill_{skill}": cast(int(skill)) for skill in skills} | SOUNDS).items():
        yield f"audio_{name}", _wave(samples)
