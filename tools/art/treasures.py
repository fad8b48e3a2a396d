"""Treasures with a spirit: god soldiers, holy devices and the looks of god skills. They float in their page."""

from math import pi, sin

from charms import GOLD, RED, WHITE, WOOD, floating, hoop
from figure import SHIFT, Clip, Figure
from panel_effects import glitter
from shapes import ball, box, join, lathe, leaf, tube
from space import blend, shade
from weapons import PLAIN_ID, shown


def soldier(job, color):
    """A weapon that fights by itself."""
    return floating(shown(job, GOLD, color, 1.2).at(y=52) + hoop(34, 1.4, color).turned(x=24, z=12).at(y=46), 5)


def god_skill(job, color, stage):
    """A wheel of blades turns behind it; the second stage is larger, and has more of them."""
    middle, blades = (0, 70, -16), 8 + 4 * stage
    figure = Figure({"root": (None, (0, 0, 0)), "body": ("root", (0, 70, 0)), "wheel": ("root", middle)})
    edge = leaf([(-3, 0), (3, 0), (6, 7), (0, 34), (-6, 7)], 4, color, WHITE).at(y=40)
    wheel = [edge.turned(z=360 * i / blades) for i in range(blades)]
    figure.add("wheel", join(wheel + [hoop(38, 2.4, GOLD).turned(x=90), hoop(31, 1.2, color).turned(x=90)]).at(*middle))
    figure.add("body", shown(job, GOLD, color, 1.5 + .3 * stage).at(y=70))
    figure.clips = {"idle": Clip(10, lambda share: {"wheel": (0, 0, 360 * share), "body": (0, 24 * sin(4 * pi * share), 0), SHIFT: (0, 6 * sin(4 * pi * share), 0)})}
    return figure


def heaven_fire(color, stage):
    """The flame that god skills begin with, over its lotus; in the second stage a ring of fire surrounds it."""
    tongue = tube([(0, 0, 0, 6, 0xFFF4B0), (2, 10, 0, 10, 0xFFD860), (6, 22, 1, 10.5, 0xFFA830), (3, 36, 0, 7.5, color), (-5, 50, -2, 4), (2, 68, 0, .3, 0xD02818)], 8)
    petal = leaf([(-10, 0), (10, 0), (7, 15), (0, 27), (-7, 15)], 5, GOLD, WHITE)
    lotus = petal.turned(x=58).at(z=13).around(8) + petal.scaled(.8).turned(x=34).at(y=3, z=11).around(6)
    fire = join([tongue.scaled(1.7, 1.7, 1.7), tongue.turned(x=14).at(z=14).around(5)]).at(y=10)
    ring = join([hoop(48, 1.8, GOLD), tongue.scaled(.36).at(z=48).around(8)]).at(y=52)
    return floating(fire + lotus + (ring if stage else join([])), 5, 360, 10)


def mirror(color):
    glass = lathe([(0, -3, GOLD), (34, -2), (36, 0), (34, 3), (27, 4), (26, 3, shade(color, .8)), (0, 3, blend(color, WHITE, .6))], 16).turned(x=90)
    knobs = join(ball(4, color, WHITE, 6).at(y=35).turned(z=45 * i) for i in range(8))
    stand = tube([(0, 0, 0, 4, WOOD), (0, 20, 0, 3)], 6) + box(40, 6, 22, WOOD).at(y=-4)
    return floating((glass + knobs).at(y=58) + stand, 3)


def bell(color):
    body = lathe([(30, 0, GOLD), (32, 2), (29, 8, color), (24, 34), (20, 56), (12, 66), (0, 70, shade(color, .8))], 14)
    bands = join(lathe([(r, y, GOLD), (r + 1.6, y + 2), (r, y + 4)], 14) for r, y in ((28, 12), (23.6, 38), (19, 56)))
    knobs = join(ball(2.6, GOLD, sides=4).at(z=27.5, y=y).around(8) for y in (20, 28))
    return floating(join([body, bands, knobs, lathe([(0, -8, RED), (6, -4), (5, 4)], 6), hoop(9, 2.6, GOLD, 12).turned(x=90).at(y=78)]).at(y=14), 4)


def cauldron(color):
    pot = lathe([(0, 22, shade(color, .6)), (22, 26), (32, 40, color), (34, 54), (30, 62), (33, 64, GOLD), (33, 69), (26, 69), (24, 62, 0xFF9830),
                 (0, 62, 0xFFE080)], 12)
    leg = tube([(20, 32, 0, 5, color), (26, 14, 0, 4), (25, 0, 0, 5, GOLD)], 6).around(3)
    ear = tube([(30, 68, -8, 2.6, GOLD), (34, 86, -6, 2.6), (34, 86, 6, 2.6), (30, 68, 8, 2.6)], 5).paired()
    smoke = join(ball(r, blend(color, WHITE, .6), WHITE, 6).at(x, y) for r, x, y in ((9, -6, 78), (7, 7, 88), (5, -2, 98)))
    return floating(join([pot, leg.turned(y=30), ear, smoke]), 3)


def lamp(color):
    base = lathe([(20, 0, GOLD), (22, 3), (8, 8), (5, 20), (9, 24), (5, 28), (5, 40), (24, 48), (26, 54), (20, 54), (0, 50, shade(color, .7))], 10)
    flame = lathe([(0, 50, 0xFF6020), (12, 60, color), (9, 76, blend(color, WHITE, .5)), (0, 98, WHITE)], 8)
    petals = leaf([(-7, 0), (7, 0), (0, 18)], 4, color, GOLD).turned(x=-30).at(0, 46, 24).around(6)
    return floating(join([base, flame, petals]), 3)


def all_treasures():
    sparkling = {"sparkle": glitter("#ffe0a0", 70, 110, 4) | {"at": [0, 55, 0]}}
    for step, (job, color) in enumerate(((100, 0xFF80B0), (101, 0xB878FF), (102, 0x48D088), (103, 0x50A8FF))):
        yield 39001 + step, soldier(job, color), sparkling
    for step, (draw, color) in enumerate(((mirror, 0x58B8F0), (bell, 0x48B888), (cauldron, 0x58B070), (lamp, 0xFFB040))):
        yield 39101 + step, draw(color), {}
    for step, (job, color, stage) in enumerate(((100, 0xFF7038, 0), (100, 0xFFB030, 1), (101, 0x6888FF, 0), (101, 0xC070FF, 1))):
        yield 33001 + step, god_skill(job, color, stage), sparkling
    for stage, color in enumerate((0xFF7A28, 0xFF4C3C)):
        yield 33005 + stage, heaven_fire(color, stage), sparkling
    for job, hand in ((100, 2), (101, 2), (102, 1), (103, 3)):  # the plain weapons, as a gift shows them
        yield f"{PLAIN_ID * 10000 + job * 10 + hand}_2", floating(shown(job, GOLD, 0x70C8FF, 1.6), 3), sparkling
