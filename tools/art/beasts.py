"""Monsters and bosses."""

from figure import SHIFT, Figure, both, hopping, keyed, paired_bones, swaying
from shapes import ball, join, lathe, leaf, tube
from space import blend, shade

IVORY, DARK, GOLD, RED, WHITE = 0xFFF6E0, 0x241C2C, 0xF0C060, 0xC83C30, 0xFFFFFF


def eyes(x, y, z, size, color=DARK):
    eye = ball((size, size * 1.2, size * .6), color, sides=6) + ball(size * .34, 0xFFFFFF, sides=4).at(0, size * .4, size * .5)
    return eye.turned(y=32).at(x, y, z).paired()


def fighting(idle, run, crouch, strike, hurt, fallen):
    """The clips of a monster from its poses."""
    return {
        "idle": idle, "run": run,
        "attack": keyed(.6, (0, {}), (.3, crouch), (.5, strike), (1, {})),
        "skill1": keyed(.9, (0, {}), (.2, crouch), (.45, hurt | {SHIFT: (0, 50, 8)}), (.62, strike), (1, {})),
        "greet": keyed(.6, (0, {}), (.25, crouch), (.6, {SHIFT: (0, 22, 0)}), (1, {})),
        "injure": keyed(.3, (0, {}), (.3, hurt), (1, {})),
        "die": keyed(.7, (0, {}), (.3, hurt | {SHIFT: (0, 18, -10)}), (.75, fallen), (1, fallen)),
        "dead": swaying(1, fallen, {}),
    }


def four_legged(height, length, girth, fur, belly, paw, leg=6.5):
    """A trunk at that height on four legs; head and tail are for the caller to add."""
    x, front = girth * .58, length * .58
    figure = Figure(paired_bones({
        "root": (None, (0, 0, 0)), "body": ("root", (0, height, 0)),
        "head": ("body", (0, height + girth * .3, length * .75)), "tail": ("body", (0, height + girth * .3, -length * .9)),
        "foreR": ("body", (x, height - 4, front)), "hindR": ("body", (x, height - 4, -front)),
        "headBone": ("body", (0, height + girth + 30, length * .5)), "petPolt1": ("root", (0, height, 0))}))
    figure.add("body", ball((girth, length, girth * 1.05), fur, sides=10).turned(x=90).at(y=height) +
               ball((girth * .8, girth * .7, length * .72), belly).at(y=height - girth * .42))
    for bone, z, knee in (("fore", front, 1), ("hind", -front, -5)):
        figure.add_pair(bone, tube([(x * .8, height + 4, z, leg * 1.5, fur), (x, height * .5, z + knee, leg),
                                    (x, 6, z, leg * .8, paw)]) + ball((leg, 5, leg * 1.3), paw, sides=6).at(x, 4.5, z + 2))
    gallop = swaying(.5, {"tail": (-15, 0, 0)}, both(fore=(42, 0, 0), hind=(-42, 0, 0)),
                     {"body": (-6, 0, 0), "head": (7, 0, 0), "tail": (16, 0, 0), "foreL": (16, 0, 0), "hindL": (-16, 0, 0)})
    figure.clips = fighting(
        swaying(1.8, {}, {"head": (4, 0, 0), SHIFT: (0, .8, 0)}, {"tail": (0, 22, 0), "head": (0, 7, 0)}),
        hopping(gallop, 9, 1),
        both(fore=(-30, 0, 0), hind=(-20, 0, 0)) | {"body": (8, 0, 0), "head": (12, 0, 0), SHIFT: (0, -5, -14)},
        both(fore=(-65, 0, 0), hind=(45, 0, 0)) | {"body": (-12, 0, 0), "head": (-12, 0, 0), SHIFT: (0, 12, 38)},
        {"body": (-12, 0, 6), "head": (-20, 14, 0), SHIFT: (0, 3, -12)},
        both(fore=(-20, 0, 0), hind=(25, 0, 0)) | {"body": (0, 0, 88), SHIFT: (0, girth - height, 0)})
    return figure


def wolf(fur=0x76809A, pale=0xE4E6EE, eye=0xF0B020, ears=1, brush=1):
    figure = four_legged(46, 40, 19, fur, pale, pale)
    ear = leaf([(-7, 0), (7, 0), (1, 21)], 7, 0xE8A8A8, shade(fur, .7)).scaled(ears).turned(0, 15, -14).at(11, 80, 44)
    ruff = tube([(12, 62, 42, 9, pale), (28, 55, 34, .4)], 4)
    figure.add("head", join([
        ball((20, 18, 19), blend(fur, pale, .5), shade(fur, .9), 10).at(0, 68, 46), (ear + ruff).paired(),
        tube([(0, 63, 56, 10, pale), (0, 61, 76, 5.5)]), ball(4, DARK, sides=5).at(0, 64, 77),
        tube([(4, 58, 71, 1.6, IVORY), (4, 51, 72, .2)], 3).paired(), eyes(9.5, 72, 60.5, 3.8, eye),
        tube([(4, 75.5, 63.5, 1.4, DARK), (14, 79, 56.5, 1)], 3).paired()]))
    figure.add("body", ball((19, 21, 15), pale, fur).at(0, 48, 30))
    figure.add("tail", tube([(0, 52, -35, 4, fur), (0, 58, -52, 9 * brush), (0, 72, -64, 9 * brush), (0, 80, -66, 6 * brush, pale),
                             (0, 94, -65, .4)]))
    return figure


def wolf_king(fur=0x3C3650, pale=0xB8B0C8, eye=0xFF3020, mane=(0x8A1C20, RED, 0xFF9A40)):
    figure = wolf(fur, pale, eye)
    spike = tube([(0, 0, 0, 7, mane[0]), (0, 13, -6, 5, mane[1]), (0, 24, -18, .3, mane[2])], 4)
    figure.add("body", join(spike.scaled(1 - i * .14).at(0, 62, 20 - i * 14) for i in range(4)) +
               join(spike.at(y=14).turned(z=roll).at(0, 56, 33) for roll in (-110, -75, -38, 0, 38, 75, 110)))
    figure.add("head", tube([(0, 82, 54, 4, GOLD), (0, 95, 61, 2.6), (0, 106, 59, .2, IVORY)], 5))
    return figure.resized(1.25)


def boar(fur=0x8A5A3C, face=0xB08058, bristles=0x4A3028):
    figure = four_legged(36, 38, 26, fur, blend(fur, IVORY, .45), 0x3C2C28)
    tusk = tube([(9, 30, 57, 3, IVORY), (16, 35, 64, 2.6), (16, 48, 65, .3)], 4)
    ear = leaf([(-7, 0), (7, 0), (3, 16)], 5, 0xE8A098, fur).turned(10, 20, -35).at(14, 57, 38)
    figure.add("head", join([ball((22, 21, 22), face, fur, 10).at(0, 41, 38), (tusk + ear).paired(), eyes(11, 48, 55, 3.2),
                             tube([(0, 36, 52, 11, face), (0, 35, 66, 9, 0xF0A8A0)], 8),
                             ball((1.8, 2.6, 1), DARK, sides=4).at(3.5, 35, 66.2).paired()]))
    figure.add("body", join(tube([(0, 58 - i * i * .7, 22 - i * 12, 7, bristles), (0, 77 - i * i, 14 - i * 12, .3)], 4) for i in range(5)))
    figure.add("tail", tube([(0, 44, -35, 2, fur), (3, 52, -44, 2), (-2, 47, -49, 1)], 4))
    return figure


def toadstool(cap=(0xC03040, 0xE85048, 0xFF8060)):
    figure = Figure(paired_bones({"root": (None, (0, 0, 0)), "body": ("root", (0, 10, 0)), "cap": ("body", (0, 48, 0)),
                                  "footR": ("root", (10, 12, 0)), "headBone": ("body", (0, 100, 0))}))
    figure.add("body", join([lathe([(0, 6, 0xE0C8A0), (18, 9), (22, 24, IVORY), (16, 54)]), eyes(8, 32, 18.5, 3.6),
                             ball((3.4, 2.4, 1.5), 0x8F2A1E, sides=5).at(0, 22, 20.8), ball((8, 5, 5), IVORY, sides=5).at(23, 26, 4).paired()]))
    spots = (ball((7.5, 2, 7.5), IVORY, sides=6).turned(x=48).at(0, 68, 29).around(5) +
             ball((5.5, 2, 5.5), IVORY, sides=6).turned(x=22).at(0, 79.5, 13).around(3))
    figure.add("cap", lathe([(0, 50, 0xC8A080), (38, 47), (41, 53, cap[0]), (32, 68, cap[1]), (17, 79), (0, 82, cap[2])], 12) + spots)
    figure.add_pair("foot", ball((8, 6, 11), 0xA87848, sides=6).at(11, 5, 4))
    figure.clips = fighting(
        swaying(1.4, {}, {"body": (0, 0, 5)}, {"cap": (0, 0, 6)}),
        hopping(swaying(.5, {"body": (8, 0, 0)}, {"footR": (45, 0, 0), "footL": (-45, 0, 0), "body": (0, 0, 9)}, {"cap": (0, 0, 9)}), 12),
        {"body": (-25, 0, 0), "cap": (-12, 0, 0)}, {"body": (48, 0, 0), "cap": (16, 0, 0), SHIFT: (0, 10, 26)},
        {"body": (-20, 0, 0), "cap": (-20, 0, 0), SHIFT: (0, 0, -8)}, {"root": (-72, 0, 0), SHIFT: (0, 12, 0)})
    return figure


def golem(dark=0x666880, light=0xA8A8B8, glow=(0x3890D8, 0x70E0F8, 0xE0FFFF)):
    def stone(*radius):
        return ball(radius, dark, light, 6).roughened(2.5)
    figure = Figure(paired_bones({"root": (None, (0, 0, 0)), "body": ("root", (0, 56, 0)), "armR": ("body", (44, 112, 0)),
                                  "legR": ("root", (19, 50, 0)), "headBone": ("body", (0, 170, 0))}))
    crystal = lathe([(5, 0, glow[0]), (7, 20, glow[1]), (0, 32, glow[2])], 5).faceted()
    figure.add("body", join([stone(42, 40, 31).at(y=94), stone(26, 18, 21).at(y=56), stone(20, 18, 19).at(0, 136, 14),
                             ball((4.4, 2.8, 3), glow[1], sides=4).at(7.5, 138, 29.5).paired(), ball((9, 12, 6), glow[1], sides=4).at(0, 98, 27),
                             crystal.turned(-25, 0, -25).at(20, 118, -12).paired()]))
    figure.add_pair("arm", join([stone(21, 20, 20).at(50, 113), stone(13, 20, 13).at(58, 84), stone(20, 23, 20).at(61, 52, 6)]))
    figure.add_pair("leg", stone(15, 22, 15).at(20, 33) + stone(18, 11, 22).at(21, 9, 5))
    figure.clips = fighting(
        swaying(2.4, {}, {"body": (3, 0, 0)}, both(arm=(4, 0, 3))),
        hopping(swaying(.9, {"body": (8, 0, 0)}, {"legR": (30, 0, 0), "legL": (-30, 0, 0), "armR": (-25, 0, 0), "armL": (25, 0, 0), "body": (0, 0, 5)}), 4),
        both(arm=(-155, 0, 0)) | {"body": (-16, 0, 0)}, both(arm=(-70, -18, 0)) | {"body": (36, 0, 0), SHIFT: (0, -4, 16)},
        {"body": (-14, 0, 0)} | both(arm=(-20, 0, 18)), both(arm=(0, 0, 50)) | {"root": (-84, 0, 0), SHIFT: (0, 18, 30)})
    return figure


def lion(fur=0xD84838, light=0xF88860, mane=(0x38A8A0, 0x98E8D8)):
    """The beast that comes on the last night of the year; a tame one of another colour is ridden."""
    figure = four_legged(44, 40, 25, fur, 0xF8D890, GOLD, 9)
    curl = ball(9, *mane, 6)
    locks = join(curl.at(23 * x, 68 + 22 * y, 38 - 6 * abs(y)) for x, y in ((-1, -.3), (-.95, .3), (-.7, .8), (0, 1.1), (.7, .8), (.95, .3), (1, -.3), (.6, -.9),
                                                                           (-.6, -.9)))
    horn = tube([(0, 88, 50, 6, GOLD), (0, 104, 56, 4), (0, 118, 52, .3, WHITE)], 5)
    jaw = join([ball((17, 7, 13), 0x7A1C20, sides=8).at(0, 55, 62), ball((18, 9, 14), GOLD, sides=8).at(0, 63, 60),
                ball((4, 3.4, 3), RED, sides=5).at(7, 68, 70).paired(),
                tube([(9, 60, 71, 2.4, IVORY), (9, 50, 72, .3)], 4).paired(), tube([(4, 56, 73, 1.8, IVORY), (4, 62, 74, .3)], 4).paired()])
    figure.add("head", join([ball((23, 22, 21), fur, light, 10).at(0, 70, 46), locks, horn, jaw, eyes(11, 78, 61, 5, 0x281830),
                             ball((8, 3, 3), mane[0], sides=5).turned(z=-16).at(11, 87, 59).paired()]))
    figure.add("body", join(curl.scaled(1.1).at(0, 68 - i, 18 - i * 13) for i in range(4)))
    figure.add("tail", tube([(0, 50, -36, 5, fur), (0, 66, -50, 6), (0, 76, -54, 5)], 5) +
               join(curl.at(x, 78 + y, -56) for x, y in ((0, 0), (8, 8), (-8, 8), (0, 18))))
    return figure


def herb():
    figure = Figure({"root": (None, (0, 0, 0)), "stem": ("root", (0, 4, 0)), "headBone": ("root", (0, 70, 0))})
    blade = leaf([(0, 0), (9, 22), (0, 42), (-9, 22)], 3, 0x2F8A48, 0x8AD868)
    figure.add("root", blade.turned(x=58).around(6) + blade.scaled(.85).turned(28, 30).around(3))
    figure.add("stem", tube([(0, 0, 0, 1.6, 0x4C9A48), (0, 48, 0, 1.2)], 4) + ball(5.5, 0xD82838, 0xFF8870, 6).at(0, 49, 6).around(3) +
               ball(5.5, 0xD82838, 0xFF8870, 6).at(y=57))
    figure.clips = {"idle": swaying(2.2, {}, {"stem": (0, 0, 7)}, {"stem": (4, 0, 0)})}
    return figure


def all_beasts():
    """The id of each, its figure, its controller and the radius of its shadow. Bosses are large and of another colour."""
    yield 30001, boar(), "monster", 52
    yield 30002, wolf(), "monster", 52
    yield 30003, toadstool(), "monster", 40
    yield 30005, golem(), "monster", 70
    yield 30010, wolf_king().set_back(30), "monster", 66
    yield 30011, boar(0x4A5A78, 0x7888A8, 0xC8D8F0).resized(1.7).set_back(45), "monster", 88
    yield 30012, golem(0x5A3430, 0x98605A, (0xE04818, 0xFFA030, 0xFFF0A0)).resized(1.25), "monster", 88
    yield 30013, toadstool((0x4838A0, 0x7860D8, 0xB8A0FF)).resized(1.9), "monster", 76
    yield 30014, wolf_king(0xD8E0F0, 0xFFFFFF, 0x3090FF, (0x2858A8, 0x58A8F0, 0xC8F0FF)).resized(1.2).set_back(50), "monster", 80
    yield 30015, lion().resized(1.5).set_back(60), "monster", 84
    yield 30016, golem(0x2A6A58, 0x78B898, (0xB08018, 0xFFD858, 0xFFFFD0)).resized(1.25), "monster", 88
    yield 70001, herb(), None, 30
