"""Everything alive that is no person."""

from figure import SHIFT, Figure, both, hopping, keyed, paired_bones, swaying
from shapes import ball, join, lathe, leaf, tube
from space import blend, ease, shade

IVORY, DARK, GOLD, RED = 0xFFF6E0, 0x241C2C, 0xF0C060, 0xC83C30


def _eyes(x, y, z, size, color=DARK):
    eye = ball((size, size * 1.2, size * .6), color, sides=6) + ball(size * .34, 0xFFFFFF, sides=4).at(0, size * .4, size * .5)
    return eye.turned(y=32).at(x, y, z).paired()


def _fighting(idle, run, crouch, strike, hurt, fallen):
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


def _four_legged(height, length, girth, fur, belly, paw, leg=6.5):
    """A trunk at that height on four legs; head and tail are for the caller to add."""
    x, front = girth * .58, length * .58
    figure = Figure(paired_bones({
        "root": (None, (0, 0, 0)), "body": ("root", (0, height, 0)),
        "head": ("body", (0, height + girth * .3, length * .75)), "tail": ("body", (0, height + girth * .3, -length * .9)),
        "foreR": ("body", (x, height - 4, front)), "hindR": ("body", (x, height - 4, -front)),
        "headBone": ("body", (0, height + girth + 30, length * .5))}))
    figure.add("body", ball((girth, length, girth * 1.05), fur, sides=10).turned(x=90).at(y=height) +
               ball((girth * .8, girth * .7, length * .8), belly).at(y=height - girth * .42))
    for bone, z, knee in (("fore", front, 1), ("hind", -front, -5)):
        figure.add_pair(bone, tube([(x * .8, height + 4, z, leg * 1.5, fur), (x, height * .5, z + knee, leg),
                                    (x, 6, z, leg * .8, paw)]) + ball((leg, 5, leg * 1.3), paw, sides=6).at(x, 4.5, z + 2))
    gallop = swaying(.5, {"tail": (-15, 0, 0)}, both(fore=(42, 0, 0), hind=(-42, 0, 0)),
                     {"body": (-6, 0, 0), "head": (7, 0, 0), "tail": (16, 0, 0), "foreL": (16, 0, 0), "hindL": (-16, 0, 0)})
    figure.clips = _fighting(
        swaying(1.8, {}, {"head": (4, 0, 0), SHIFT: (0, .8, 0)}, {"tail": (0, 22, 0), "head": (0, 7, 0)}),
        hopping(gallop, 9, 1),
        both(fore=(-30, 0, 0), hind=(-20, 0, 0)) | {"body": (8, 0, 0), "head": (12, 0, 0), SHIFT: (0, -5, -14)},
        both(fore=(-65, 0, 0), hind=(45, 0, 0)) | {"body": (-12, 0, 0), "head": (-12, 0, 0), SHIFT: (0, 12, 38)},
        {"body": (-12, 0, 6), "head": (-20, 14, 0), SHIFT: (0, 3, -12)},
        both(fore=(-20, 0, 0), hind=(25, 0, 0)) | {"body": (0, 0, 88), SHIFT: (0, girth - height, 0)})
    return figure


def wolf(fur=0x76809A, pale=0xE4E6EE, eye=0xF0B020, ears=1, brush=1):
    figure = _four_legged(46, 40, 19, fur, pale, pale)
    ear = leaf([(-7, 0), (7, 0), (1, 21)], 7, 0xE8A8A8, shade(fur, .7)).scaled(ears).turned(0, 15, -14).at(11, 80, 44)
    ruff = tube([(12, 62, 42, 9, pale), (28, 55, 34, .4)], 4)
    figure.add("head", join([
        ball((20, 18, 19), blend(fur, pale, .5), shade(fur, .9), 10).at(0, 68, 46), (ear + ruff).paired(),
        tube([(0, 63, 56, 10, pale), (0, 61, 76, 5.5)]), ball(4, DARK, sides=5).at(0, 64, 77),
        tube([(4, 58, 71, 1.6, IVORY), (4, 51, 72, .2)], 3).paired(), _eyes(9.5, 72, 60.5, 3.8, eye),
        tube([(4, 75.5, 63.5, 1.4, DARK), (14, 79, 56.5, 1)], 3).paired()]))
    figure.add("body", ball((19, 21, 15), pale, fur).at(0, 48, 30))
    figure.add("tail", tube([(0, 52, -35, 4, fur), (0, 58, -52, 9 * brush), (0, 72, -64, 9 * brush), (0, 80, -66, 6 * brush, pale),
                             (0, 94, -65, .4)]))
    return figure


def wolf_king():
    figure = wolf(0x3C3650, 0xB8B0C8, 0xFF3020)
    spike = tube([(0, 0, 0, 7, 0x8A1C20), (0, 13, -6, 5, RED), (0, 24, -18, .3, 0xFF9A40)], 4)
    figure.add("body", join(spike.scaled(1 - i * .14).at(0, 62, 20 - i * 14) for i in range(4)) +
               join(spike.at(y=14).turned(z=roll).at(0, 56, 33) for roll in (-110, -75, -38, 0, 38, 75, 110)))
    figure.add("head", tube([(0, 82, 54, 4, GOLD), (0, 95, 61, 2.6), (0, 106, 59, .2, IVORY)], 5))
    return figure.resized(1.25)


def fox():
    return wolf(0xF07830, IVORY, DARK, 1.4, 1.6).resized(.62)


def boar():
    fur = 0x8A5A3C
    figure = _four_legged(36, 38, 26, fur, 0xC89A70, 0x3C2C28)
    tusk = tube([(9, 30, 57, 3, IVORY), (16, 35, 64, 2.6), (16, 48, 65, .3)], 4)
    ear = leaf([(-7, 0), (7, 0), (3, 16)], 5, 0xE8A098, fur).turned(10, 20, -35).at(14, 57, 38)
    figure.add("head", join([ball((22, 21, 22), 0xB08058, fur, 10).at(0, 41, 38), (tusk + ear).paired(), _eyes(11, 48, 55, 3.2),
                             tube([(0, 36, 52, 11, 0xB08058), (0, 35, 66, 9, 0xF0A8A0)], 8),
                             ball((1.8, 2.6, 1), DARK, sides=4).at(3.5, 35, 66.2).paired()]))
    figure.add("body", join(tube([(0, 58 - i * i * .7, 22 - i * 12, 7, 0x4A3028), (0, 77 - i * i, 14 - i * 12, .3)], 4) for i in range(5)))
    figure.add("tail", tube([(0, 44, -35, 2, fur), (3, 52, -44, 2), (-2, 47, -49, 1)], 4))
    return figure


def turtle():
    skin = 0x88C890
    figure = _four_legged(16, 24, 15, skin, IVORY, skin, 5)
    figure.add("body", lathe([(0, 12, GOLD), (27, 13), (26, 18), (24, 19, 0x2A6A70), (19, 32, 0x3C9490), (9, 39), (0, 40, 0x78D0B8)], 7).faceted())
    figure.add("head", tube([(0, 18, 18, 6, skin), (0, 28, 32, 6)]) + ball(12, skin, 0xB0E0A0).at(0, 33, 35) + _eyes(6, 36, 44, 2.8))
    return figure


def horse():
    coat, mane = 0xF8F0E4, 0xE87838
    figure = _four_legged(74, 58, 25, coat, 0xE4D4C0, 0xC8A878, 7.5)
    for name, z in (("mountPoint", 0), ("mountPoint1", 10), ("mountPoint2", -28)):
        figure.bones[name] = ("body", (0, 58, z))
    ear = leaf([(-4, 0), (4, 0), (0, 16)], 5, 0xF0B8A8, coat).at(8, 138, 64)
    locks = join(tube([(0, 138 - i * 11, 60 - i * 6, 7, mane), (0, 141 - i * 12, 47 - i * 6, 5), (0, 131 - i * 11, 38 - i * 6, .3, GOLD)], 4)
                 for i in range(4))
    figure.add("head", join([
        tube([(0, 76, 38, 20, coat), (0, 104, 54, 14), (0, 126, 64, 12)], 8), ball((14, 15, 17), coat).at(0, 128, 69), ear.paired(), locks,
        tube([(0, 126, 74, 12, coat), (0, 118, 89, 10), (0, 117.5, 90, 10.6, RED), (0, 116, 93, 10.2), (0, 115.5, 94, 9.6, 0xE0C8B8), (0, 112, 101, 7)], 8),
        tube([(0, 141, 68, 5, mane), (0, 139, 81, 3.6), (0, 131, 87, .3)], 4), _eyes(11.5, 131, 77, 3),
        tube([(10, 116, 91, .9, RED), (17, 108, 55, .9), (10, 120, 22, .9)], 3).paired()]))
    saddle = tube([(0, 76, -24, 25.6, GOLD), (0, 76, -20, 26.4), (0, 76, -19.5, 26.5, RED), (0, 76, 15.5, 27), (0, 76, 16, 27, GOLD), (0, 76, 20, 26)], 10)
    figure.add("body", saddle + ball((13, 7, 4), GOLD, sides=6).at(0, 104, 17))
    figure.add("tail", tube([(0, 84, -52, 4, mane), (0, 88, -68, 9), (0, 62, -80, 10), (0, 32, -80, .4, GOLD)]))
    return figure.resized(1.15)


def toadstool():
    figure = Figure(paired_bones({"root": (None, (0, 0, 0)), "body": ("root", (0, 10, 0)), "cap": ("body", (0, 48, 0)),
                                  "footR": ("root", (10, 12, 0)), "headBone": ("body", (0, 100, 0))}))
    figure.add("body", join([lathe([(0, 6, 0xE0C8A0), (18, 9), (22, 24, IVORY), (16, 54)]), _eyes(8, 32, 18.5, 3.6),
                             ball((3.4, 2.4, 1.5), 0x8F2A1E, sides=5).at(0, 22, 20.8), ball((8, 5, 5), IVORY, sides=5).at(23, 26, 4).paired()]))
    spots = (ball((7.5, 2, 7.5), IVORY, sides=6).turned(x=48).at(0, 68, 29).around(5) +
             ball((5.5, 2, 5.5), IVORY, sides=6).turned(x=22).at(0, 79.5, 13).around(3))
    figure.add("cap", lathe([(0, 50, 0xC8A080), (38, 47), (41, 53, 0xC03040), (32, 68, 0xE85048), (17, 79), (0, 82, 0xFF8060)], 12) + spots)
    figure.add_pair("foot", ball((8, 6, 11), 0xA87848, sides=6).at(11, 5, 4))
    figure.clips = _fighting(
        swaying(1.4, {}, {"body": (0, 0, 5)}, {"cap": (0, 0, 6)}),
        hopping(swaying(.5, {"body": (8, 0, 0)}, {"footR": (45, 0, 0), "footL": (-45, 0, 0), "body": (0, 0, 9)}, {"cap": (0, 0, 9)}), 12),
        {"body": (-25, 0, 0), "cap": (-12, 0, 0)}, {"body": (48, 0, 0), "cap": (16, 0, 0), SHIFT: (0, 10, 26)},
        {"body": (-20, 0, 0), "cap": (-20, 0, 0), SHIFT: (0, 0, -8)}, {"root": (-72, 0, 0), SHIFT: (0, 12, 0)})
    return figure


def golem():
    def stone(*radius):
        return ball(radius, 0x666880, 0xA8A8B8, 6).roughened(2.5)
    figure = Figure(paired_bones({"root": (None, (0, 0, 0)), "body": ("root", (0, 56, 0)), "armR": ("body", (44, 112, 0)),
                                  "legR": ("root", (19, 50, 0)), "headBone": ("body", (0, 170, 0))}))
    crystal = lathe([(5, 0, 0x3890D8), (7, 20, 0x70E0F8), (0, 32, 0xE0FFFF)], 5).faceted()
    figure.add("body", join([stone(42, 40, 31).at(y=94), stone(26, 18, 21).at(y=56), stone(20, 18, 19).at(0, 136, 14),
                             ball((4.4, 2.8, 3), 0x80F8FF, sides=4).at(7.5, 138, 29.5).paired(), ball((9, 12, 6), 0x80F8FF, sides=4).at(0, 98, 27),
                             crystal.turned(-25, 0, -25).at(20, 118, -12).paired()]))
    figure.add_pair("arm", join([stone(21, 20, 20).at(50, 113), stone(13, 20, 13).at(58, 84), stone(20, 23, 20).at(61, 52, 6)]))
    figure.add_pair("leg", stone(15, 22, 15).at(20, 33) + stone(18, 11, 22).at(21, 9, 5))
    figure.clips = _fighting(
        swaying(2.4, {}, {"body": (3, 0, 0)}, both(arm=(4, 0, 3))),
        hopping(swaying(.9, {"body": (8, 0, 0)}, {"legR": (30, 0, 0), "legL": (-30, 0, 0), "armR": (-25, 0, 0), "armL": (25, 0, 0), "body": (0, 0, 5)}), 4),
        both(arm=(-155, 0, 0)) | {"body": (-16, 0, 0)}, both(arm=(-70, -18, 0)) | {"body": (36, 0, 0), SHIFT: (0, -4, 16)},
        {"body": (-14, 0, 0)} | both(arm=(-20, 0, 18)), both(arm=(0, 0, 50)) | {"root": (-84, 0, 0), SHIFT: (0, 18, 30)})
    return figure


def dragon():
    """Hovers beside its owner's shoulder."""
    jade = 0x48C0A8
    figure = Figure({"root": (None, (0, 0, 0)), "body": ("root", (-70, 150, -20)), "tail": ("body", (-70, 135, -40))})
    spine = [(0, 22, 8, 7, jade), (0, 10, -4, 8), (0, -6, -2, 9), (0, -18, -16, 8), (0, -10, -34, 6), (0, -18, -50, 4), (0, -8, -64, 5, GOLD), (0, 0, -72, .3)]
    horn = tube([(5, 34, 8, 2.2, GOLD), (9, 45, 2, 1.8), (8, 52, -7, .3)], 4) + tube([(5, 23, 29, .8, GOLD), (16, 25, 27, .7), (21, 16, 22, .2)], 3)
    head = join([ball(12, jade, 0x88E8C8).at(0, 27, 12), ball((8, 6, 10), IVORY, jade, 6).at(0, 23, 23), horn.paired(), _eyes(6, 31, 21, 2.8)])
    figure.add("body", (tube(spine) + head).at(-70, 150, -20), lambda p: ("tail", ease(p[2], -35, -70)))
    figure.clips = {"idle": swaying(2, {}, {SHIFT: (0, 7, 0), "body": (5, 0, 0)}, {"tail": (10, 28, 0)})}
    return figure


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


def herb():
    figure = Figure({"root": (None, (0, 0, 0)), "stem": ("root", (0, 4, 0)), "headBone": ("root", (0, 70, 0))})
    blade = leaf([(0, 0), (9, 22), (0, 42), (-9, 22)], 3, 0x2F8A48, 0x8AD868)
    figure.add("root", blade.turned(x=58).around(6) + blade.scaled(.85).turned(28, 30).around(3))
    figure.add("stem", tube([(0, 0, 0, 1.6, 0x4C9A48), (0, 48, 0, 1.2)], 4) + ball(5.5, 0xD82838, 0xFF8870, 6).at(0, 49, 6).around(3) +
               ball(5.5, 0xD82838, 0xFF8870, 6).at(y=57))
    figure.clips = {"idle": swaying(2.2, {}, {"stem": (0, 0, 7)}, {"stem": (4, 0, 0)})}
    return figure
