"""What belongs to a hero: mounts, wings, pets and dragon gods."""

from math import cos, pi, sin

from beasts import DARK, GOLD, IVORY, RED, WHITE, eyes, fighting, four_legged, lion, wolf
from figure import SHIFT, Figure, both, hopping, paired_bones, swaying
from shapes import ball, join, lathe, leaf, tube
from space import blend, ease, shade


def fox(fur=0xF07830, pale=IVORY, eye=DARK):
    return wolf(fur, pale, eye, 1.4, 1.6).resized(.62)


def turtle(skin=0x88C890, shell=(0x2A6A70, 0x3C9490, 0x78D0B8)):
    figure = four_legged(16, 24, 15, skin, IVORY, skin, 5)
    figure.add("body", lathe([(0, 12, GOLD), (27, 13), (26, 18), (24, 19, shell[0]), (19, 32, shell[1]), (9, 39), (0, 40, shell[2])], 7).faceted())
    figure.add("head", tube([(0, 18, 18, 6, skin), (0, 28, 32, 6)]) + ball(12, skin, blend(skin, WHITE, .4)).at(0, 33, 35) + eyes(6, 36, 44, 2.8))
    return figure


def bird(feathers, wing, crest):
    """Hops about, and strikes with its beak."""
    figure = Figure(paired_bones({"root": (None, (0, 0, 0)), "body": ("root", (0, 14, 0)), "head": ("body", (0, 34, 6)), "wingR": ("body", (15, 30, 0)),
                                  "footR": ("root", (6, 10, 0)), "tail": ("body", (0, 24, -14)), "headBone": ("body", (0, 76, 0)), "petPolt1": ("root", (0, 24, 0))}))
    plume, tuft = leaf([(0, 0), (5, 14), (0, 30), (-5, 14)], 3, wing, crest), leaf([(-2.6, 0), (2.6, 0), (0, 17)], 3, crest, GOLD)
    figure.add("body", ball((17, 18, 19), feathers, blend(feathers, WHITE, .25), 10).at(0, 25) + ball((12, 12, 9), IVORY, sides=8).at(0, 21, 12))
    figure.add("head", join([ball((15, 14, 14), feathers, blend(feathers, WHITE, .2), 10).at(0, 46, 8), eyes(7.5, 48, 18.5, 3.2),
                             tube([(0, 44, 20, 4, 0xFFB030), (0, 41, 31, .4)], 4),
                             join(tuft.turned(x=-5 - 25 * i).at(0, 57, 8 - i * 3) for i in range(3))]))
    figure.add_pair("wing", join(plume.turned(z=-roll).at(14, 33 - i * 3, -1) for i, roll in enumerate((112, 128, 146))))
    figure.add("tail", join(plume.scaled(1.2).turned(x=-62).turned(y=yaw).at(0, 22, -13) for yaw in (-24, 0, 24)))
    figure.add_pair("foot", tube([(6, 11, 0, 1.6, 0xE89030), (6, 2, 0, 1.6), (6, 1.5, 7, 2.6)], 4))
    flap = both(wing=(0, 0, 55))
    figure.clips = fighting(
        swaying(1.6, {}, {"head": (0, 10, 0), SHIFT: (0, .8, 0)}, {"tail": (8, 0, 0)}),
        hopping(swaying(.5, both(wing=(0, 0, 35)), both(wing=(0, 0, 30)) | {"footR": (35, 0, 0), "footL": (-35, 0, 0)}), 10),
        flap | {"body": (-14, 0, 0), SHIFT: (0, 14, -8)}, flap | {"body": (40, 0, 0), "head": (10, 0, 0), SHIFT: (0, 10, 24)},
        {"body": (-18, 0, 8), SHIFT: (0, 3, -10)}, {"root": (0, 0, 85), SHIFT: (0, 14, 0)})
    return figure


ANTLERS = (tube([(5, 142, 68, 2.6, GOLD), (12, 158, 62, 2.2), (10, 172, 54, 1.6), (14, 184, 56, .3)], 4) +
           tube([(11, 157, 62, 1.8, GOLD), (20, 168, 66, .3)], 4)).paired()
HORN = tube([(0, 141, 78, 3.4, GOLD), (0, 160, 88, 2), (0, 176, 94, .3, WHITE)], 5)


def saddle(height, girth, back, seat, tack):
    """A cloth with a golden border that hangs over the back, from z = `back` to `seat`."""
    def cloth(color, length, thick):
        around = [(girth * sin(a), girth * 1.05 * cos(a), 0, thick, color) for a in (pi * i / 14 for i in range(-9, 10))]
        return tube(around, 8).scaled(1, 1, length / 2 / thick)
    return join([cloth(GOLD, seat - back, 2.2), cloth(tack, seat - back - 9, 3)]).at(0, height, (back + seat) / 2)


def horse(coat=0xF8F0E4, mane=0xE87838, tack=RED, crown=None, longer=0, hooves=None):
    """With a longer back it carries two."""
    reach = 58 + longer
    figure = four_legged(74, reach, 25, coat, shade(coat, .9), hooves or blend(coat, 0x6A4A2C, .4), 7.5)
    for name, z in (("mountPoint", 0), ("mountPoint1", 10 + longer * .4), ("mountPoint2", -28 + longer * .1)):
        figure.bones[name] = ("body", (0, 58, z))
    ear = leaf([(-4, 0), (4, 0), (0, 16)], 5, 0xF0B8A8, coat).at(8, 138, 64)
    locks = join(tube([(0, 138 - i * 11, 60 - i * 6, 7, mane), (0, 141 - i * 12, 47 - i * 6, 5), (0, 131 - i * 11, 38 - i * 6, .3, GOLD)], 4)
                 for i in range(4))
    muzzle = [(0, 126, 74, 12, coat), (0, 118, 89, 10), (0, 117.5, 90, 10.6, tack), (0, 116, 93, 10.2), (0, 115.5, 94, 9.6, blend(coat, 0xE0B8A8, .5)),
              (0, 112, 101, 7)]
    figure.add("head", join([
        tube([(0, 76, 38, 20, coat), (0, 104, 54, 14), (0, 126, 64, 12)], 8), ball((14, 15, 17), coat).at(0, 128, 69), ear.paired(), locks,
        tube(muzzle, 8), tube([(0, 141, 68, 5, mane), (0, 139, 81, 3.6), (0, 131, 87, .3)], 4), eyes(11.5, 131, 77, 3),
        tube([(10, 115, 91, 1, tack), (14, 106, 70, 1), (17, 98, 52, 1), (14, 103, 30, 1)], 3).paired()] + ([crown] if crown else [])).at(z=longer))
    back, seat = -24 - longer * .5, 20 + longer * .7
    figure.add("body", saddle(74, 25.4, back, seat, tack) + join(ball((13, 7, 4), GOLD, sides=6).at(0, 104, z) for z in ((seat - 3, -8) if longer else (seat - 3,))))
    figure.add("tail", tube([(0, 84, -52, 4, mane), (0, 88, -68, 9), (0, 62, -80, 10), (0, 32, -80, .4, GOLD)]).at(z=-longer * .9))
    return figure.resized(1.15)


def snow_lion():
    figure = lion(0xE8F0FF, 0xFFFFFF, (0x3C50A0, 0x90B0F0))
    for name, z in (("mountPoint", 0), ("mountPoint1", 8), ("mountPoint2", -20)):
        figure.bones[name] = ("body", (0, 30, z))
    figure.add("body", saddle(44, 25.4, -20, 14, RED))
    return figure.resized(1.4)


def coach():
    """A horse before a carriage full of flowers."""
    figure = horse(0xFFF4F0, 0xE86890, RED)
    rim = tube([(0, 34 * sin(a), 34 * cos(a), 3.4, GOLD) for a in (pi * i / 8 for i in range(17))], 4)
    spokes = join(tube([(0, -32, 0, 2, 0x8A4A26), (0, 32, 0, 2)], 4).turned(x=45 * i) for i in range(4))
    wheels = join((rim + spokes).at(56, 34, z) for z in (-150, -248)).paired()
    tray = tube([(0, 74, -122, 4, GOLD), (0, 74, -130, 50, 0xC83048), (0, 74, -268, 50), (0, 74, -276, 4, GOLD)], 8).scaled(1, .6, 1).at(y=30)
    posts = join(tube([(40, 84, z, 2.6, GOLD), (40, 176, z, 2.6)], 4) for z in (-142, -256)).paired()
    roof = lathe([(62, 0, GOLD), (66, 5), (62, 8, 0xD83858), (34, 34, 0xF890B0), (8, 54), (0, 70, GOLD)], 8).scaled(.9, 1, 1.25).at(0, 172, -199)
    blossoms = [(x, y, z) for z in range(-262, -130, 22) for x, y in ((44, 84), (30, 98))]
    petals = join(ball(9, (0xFFB0C8, 0xFFF4F8, 0xE85890)[i % 3], sides=5).at(*place) for i, place in enumerate(blossoms)).paired()
    shafts = tube([(30, 78, -130, 2.6, 0x8A4A26), (32, 82, 20, 2.6)], 4).paired()
    figure.add("root", join([wheels, tray, posts, roof, petals, shafts]))
    return figure.set_back(-70)


def dragon(scales=0x48C0A8, belly=0x88E8C8):
    """Hovers in coils beside its owner's head. The game shows it some eighty times as large, and higher."""
    place = (-48, -38, -16)
    figure = Figure({"root": (None, (0, 0, 0)), "body": ("root", place), "tail": ("body", (-42, -66, -38))})
    spine = [(0, 22, 8, 7, scales), (0, 13, 0, 8), (-5, 3, -4, 8.5), (-15, -6, -6, 8.5), (-22, -17, -7, 8), (-17, -28, -10, 7.5), (-4, -33, -15, 7),
             (8, -29, -21, 6), (10, -19, -27, 5), (2, -11, -32, 4), (-10, -11, -37, 3), (-20, -4, -41, 2)]
    fins = join(leaf([(-4, 0), (4, 0), (1, 9)], 3, GOLD, belly).turned(z=roll).at(x, y, z) for x, y, z, roll in (
        (-8, 10, -8, -30), (-21, 2, -10, -50), (-31, -14, -11, -85), (-21, -33, -11, -140), (17, -22, -25, 80), (-8, -7, -36, 10)))
    claw = join([tube([(-6, 0, 0, 3.4, scales), (-15, -3, 7, 2.6), (-17, 2, 13, 2.2)], 5)] +
                [tube([(-17, 2, 13, 1.4, GOLD), (-17 + x, 5, 18, .2)], 4) for x in (-4, 0, 4)])
    mane = join(leaf([(-5, 0), (5, 0), (0, 20)], 3, belly, GOLD).turned(z=roll).at(0, 27, 6) for roll in (-125, -95, -65, 65, 95, 125))
    tuft = join(leaf([(-3, 0), (3, 0), (0, 15)], 3, GOLD, belly).turned(z=roll).at(-20, -4, -41) for roll in (20, 50, 80))
    horn = tube([(5, 34, 8, 2.2, GOLD), (9, 45, 2, 1.8), (8, 52, -7, .3)], 4) + tube([(5, 23, 29, .8, GOLD), (16, 25, 27, .7), (21, 16, 22, .2)], 3)
    head = join([ball(12, scales, belly).at(0, 27, 12), ball((8, 6, 10), IVORY, scales, 6).at(0, 23, 23), horn.paired(), eyes(6, 31, 21, 2.8)])
    body = join([tube(spine, 8), head, mane, fins, tuft, claw.at(2, 6, 0), claw.mirrored().at(-16, -12, 0)])
    figure.add("body", body.at(*place), lambda p: ("tail", ease(p[2], -38, -58)))
    figure.clips = {"idle": swaying(2, {}, {SHIFT: (0, .09, 0), "body": (5, 0, 0)}, {"tail": (10, 28, 0)})}
    return figure.resized(1 / 80)


def wings(color, tip):
    figure = Figure(paired_bones({"root": (None, (0, 0, 0)), "wingR": ("root", (4, 0, -2)), "tipR": ("wingR", (34, 26, -2))}))

    def feather(length, roll):
        return leaf([(0, 0), (6.5, length * .6), (0, length), (-6.5, length * .6)], 2.5, color, tip).turned(z=-roll)
    figure.add_pair("wing", join([tube([(3, 0, -2, 3, GOLD), (18, 9, -2, 3.4), (34, 26, -2, 2.6)], 4)] +
                                 [feather(34 + i * 6, 168 - i * 13).at(10 + i * 7, 4 + i * 6, -2 - i * .4) for i in range(4)]))
    figure.add_pair("tip", join(feather(56 + i * 4, 116 - i * 19).at(33, 25, -4 - i * .4) for i in range(5)))
    figure.clips = {name: swaying(seconds, both(wing=(0, back, 0)), both(wing=(0, 15, -4)), both(tip=(0, 13, -5)))
                    for name, seconds, back in (("idle", 2.2, 24), ("run", .8, 42))}
    return figure


def all_companions():
    """The id of each, its figure, its controller and the radius of its shadow."""
    yield 30020, turtle(0x98A870, (0x3A4A3C, 0x6A8050, 0xB8C078)).resized(3), "monster", 100  # the guild's
    yield 31001, fox(), "monster", 32
    yield 31002, turtle(), "monster", 34
    yield 31003, fox(0xA8C8F0, 0xFFFFFF, 0x3060A0), "monster", 32
    yield 31004, turtle(0xF0B080, (0x8A2A20, 0xD85030, 0xFFB060)), "monster", 34
    yield 31005, bird(0xF08838, 0xD83828, 0xFFD040), "monster", 26
    yield 31006, bird(0x5898E0, 0x3858B0, 0xB8E8FF), "monster", 26
    yield 36001, horse(), "follower", 74
    yield 36002, horse(0x48548C, 0x58C8F8, 0x8A5AD0, HORN), "follower", 74
    yield 36003, horse(0xF0C468, 0xE04830, 0x2A7A6A, ANTLERS), "follower", 74
    yield 36004, horse(0xA82C20, 0xFFA020, 0x38283C), "follower", 74
    yield 36005, snow_lion(), "follower", 84
    yield 36006, horse(0x2C2838, 0x181422, 0x9098B0, hooves=0xF4F8FF), "follower", 74
    yield 36007, horse(0xFFD8E4, 0xE85890, 0x58A888), "follower", 74
    yield 36402, coach(), "follower", 110
    yield 36401, horse(0xF4F0FF, 0xE87AB0, 0x9A4AC0, HORN, 34), "follower", 90
    for step, colors in enumerate(((0x40B8B0, 0xE8FFF4), (0xE84828, 0xFFE070), (0x4888F0, 0xE0F0FF), (0xE860A8, 0xFFE8F4), (0x5838B8, 0xF0C860),
                                   (0x208848, 0xC0F090))):
        yield 37043 + step, wings(*colors), "follower", 0
    for step, colors in enumerate(((0xE05038, 0xFFC080), (0x4078D8, 0xA8D8FF), (0xE0A830, 0xFFF0A8), (0x8858D0, 0xE0C0FF), (0x48C0A8, 0x88E8C8))):
        yield 90001 + step, dragon(*colors), None, 0
