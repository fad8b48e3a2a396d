"""Players and the other people: one skeleton, dressed from a table of looks."""

from dataclasses import dataclass
from math import cos, pi, sin

from figure import Figure, paired_bones
from people_motion import STAFF, STAND, SWORD, WITH_POLE, fighter_clips, folk_clips
from shapes import Shape, ball, face, join, lathe, leaf, strip, tube
from space import blend, ease, shade

GOLD, SKIN, WHITE, BLACK = 0xF0C060, 0xFFDDBE, 0xFFF8EC, 0x2A2238

BONES = paired_bones({
    "root": (None, (0, 0, 0)),
    "hips": ("root", (0, 56, 0)),
    "chest": ("hips", (0, 68, 0)),
    "head": ("chest", (0, 97, 0)),
    "hair": ("head", (0, 128, -20)),
    "cape": ("chest", (0, 92, -10)),
    "armR": ("chest", (16, 90, 0)),
    "forearmR": ("armR", (19, 73, 0)),
    "handR": ("forearmR", (21, 56, 0)),
    "legR": ("hips", (7.5, 54, 0)),
    "shinR": ("legR", (7.5, 29, 0)),
}) | {
    "headBone": ("head", (0, 150, 0)),
    "weaponRPoint": ("handR", (21, 54, 0)),
    "weaponLPoint": ("handL", (-21, 54, 0)),
    "wingPoint": ("chest", (0, 86, -12)),
    "waistPoint": ("hips", (0, 62, 0)),
    "petPolt1": ("root", (0, 20, 0)),
}


@dataclass(frozen=True)
class Look:
    robe: int
    under: int  # trousers, belt and cuffs
    hair: int = BLACK
    trim: int = GOLD
    hem: int = 32  # how high the robe ends
    sleeve: float = 7.5
    girth: float = 1
    wears: tuple = ()  # functions of this file


def _face(look, woman):
    eye = join([ball((3.7, 5.4 if woman else 4.6, 1.6), 0x6A4A78, 0x1C1428),
                ball((1.3, 1.5, 1), 0xFFFFFF, sides=4).at(1, 1.7, 1.2),
                tube([(-3.6, 4, .8, .5, BLACK), (0, 5.4 if woman else 4.6, 1, .9), (5, 3.8, .4, .4)], 3),
                tube([(-3.5, 9.3 if woman else 8, 0, .5 if woman else 1, look.hair), (4.5, 9.1, -.6, .4)], 3)])
    cheek = ball((3.6, 2, 1), 0xFFAE9E if woman else 0xFFC8AA, sides=5).turned(18, 42).at(14, 108.5, 15)
    mouth = tube([(-2.4, 106.6, 18.4, .4, 0xC8584E), (0, 105.6, 18.6, .7), (2.4, 106.6, 18.4, .4)], 3)
    return join([ball((23, 21.5, 21.5), blend(SKIN, 0xF0B090, .4), SKIN, 12).at(y=118), mouth,
                 (eye.turned(4, 24).at(9, 115, 18.8) + cheek).paired()])


def _hair(look):
    light = blend(look.hair, 0xB8A8E0, .22)
    locks = [(2, 7, 126), (9, 16, 122), (16, 22, 112)]
    fringe = join(tube([(x * .5, 139, 10 - x * .2, 5, light), (x + 2, 132, 19 - x * .45, 5.5, look.hair),
                        (tip, low, 22.5 - tip * .5, .4)], 5) for x, tip, low in locks)
    return ball((25.5, 24, 23.5), look.hair, light, 12).at(0, 121.5, -4.5) + fringe.paired()


def _robe(look):
    dark, wide = shade(look.robe, .72), 17 + (60 - look.hem) * .19
    skirt = lathe([(0, look.hem + 6, shade(look.under, .6)), (wide, look.hem, look.trim), (wide - .4, look.hem + 3),
                   (wide - .5, look.hem + 3.2, dark), (16.5, 52, look.robe), (12.5, 64)]).scaled(look.girth, 1, .86 * look.girth)

    def ahead(radius, height, share=1):
        """A place on the front of the skirt, which is the side between the two corners nearest to its middle."""
        return radius * .309 * share * look.girth, height, radius * .951 * .86 * look.girth + 1.5
    levels = [ahead(12.6, 62), ahead(16.5, 52), ahead(wide - .5, look.hem + 3.2), ahead(wide, look.hem)]
    apron = join(face([(x, y, z), (right, low, near), (-right, low, near), (-x, y, z)], (0, 0, 1), look.under)
                 for (x, y, z), (right, low, near) in zip(levels, levels[1:]))
    tip = face([(-levels[3][0], *levels[3][1:]), levels[3], ahead(wide, look.hem - 4, 0)], (0, 0, 1), shade(look.under, .85))
    return join([skirt, apron, tip])


def _chest(look):
    body = lathe([(13.4, 60, look.under), (13.4, 69), (12.4, 69.3, shade(look.robe, .85)),
                  (15, 84, look.robe), (13, 93), (5, 97), (4.5, 97.2, SKIN), (4.5, 102)])
    collar = (tube([(-7, 97, 2, 2, WHITE), (-4.5, 92, 12.5, 2), (1, 84, 14.4, 1.4)], 4) +
              tube([(7, 97, 2, 2, WHITE), (4.5, 92, 12.8, 2.2), (-3, 80, 14.2, 2), (-8, 70, 10.5, 1.6)], 4))
    buckle = ball((4.2, 4.2, 2), look.trim, sides=6).at(0, 64.5, 13)
    return join([body, collar, buckle]).scaled(look.girth, 1, .82 * look.girth)


def _limbs(figure, look):
    figure.add_pair("arm", tube([(13, 94, 0, 3, look.robe), (16.5, 89, 0, 6.4), (19, 71, 0, 6)]))
    figure.add_pair("forearm", tube([(19, 76, 0, 5.2, look.robe), (20.4, 62.5, -1, look.sleeve),
                                     (20.4, 62.3, -1, look.sleeve + .3, look.trim), (20.7, 59, -1, look.sleeve + .5)]))
    figure.add_pair("hand", ball(4.8, SKIN, sides=6).at(21, 55))
    figure.add_pair("leg", tube([(7.5, 56, 0, 6, look.under), (7.5, 27, 0, 6)], 5))
    figure.add_pair("shin", tube([(7.5, 31, 0, 5.6, look.under), (7.5, 20, 0, 5.8), (7.5, 19.8, 0, 6, BLACK),
                                  (7.5, 4, 0, 4.6)], 5) + ball((5.4, 4.6, 9), BLACK, 0x4A4058, 6).at(7.5, 4, 3))


def _cloth(point):
    """A skirt goes with the nearer leg, the lower and the further out the more, so that it never tears in the middle."""
    return "legR" if point[0] > 0 else "legL", .85 * ease(point[1], 64, 34) * ease(abs(point[0]), 0, 11)


def person(look, woman=False):
    figure = Figure(BONES)
    figure.add("head", _face(look, woman) + _hair(look))
    figure.add("chest", _chest(look))
    figure.add("hips", _robe(look), _cloth)
    _limbs(figure, look)
    for put_on in look.wears:
        put_on(figure, look)
    return figure


def topknot(figure, look):
    figure.add("head", join([ball(8, look.hair, sides=6).at(0, 151, -6),
                             lathe([(7.5, 142, look.trim), (6.5, 148)], 6).at(z=-6),
                             tube([(-13, 147, -6, .8, look.trim), (13, 149, -6, 1.5)], 4)]))


def ponytail(figure, look):
    figure.add("hair", ball(5.5, look.trim, sides=5).at(0, 139, -21) +
               tube([(0, 138, -20, 4, look.hair), (0, 141, -30, 7.5), (0, 124, -37, 8), (0, 100, -33, 4.5),
                     (0, 84, -36, .3)]))


def buns(figure, look):
    bun = join([ball(9.5, look.hair, blend(look.hair, 0xB8A8E0, .3), 7).at(15, 146, -4),
                tube([(10, 140, 6, 1.6, look.trim), (29, 143, 0, 1), (29, 131, 0, .5)], 3),
                ball(2.4, look.robe, sides=4).at(29, 130)])
    figure.add("head", bun.paired())


def long_hair(figure, look):
    figure.add("hair", ball((19, 31, 8), look.hair).at(0, 101, -17))
    figure.add("head", tube([(22, 122, 3, 4, look.hair), (22, 104, 6, 3.6), (18, 88, 10, .3)], 4).paired())


def flower(figure, look):
    petals = ball((2.8, 1.4, 4), 0xFFB0C8, sides=4).at(z=4).around(5) + ball(2.4, GOLD, sides=4)
    figure.add("head", petals.turned(55, 50).at(18, 138, 11))


def headband(figure, look):
    figure.add("head", lathe([(25.6, 128, look.robe), (24, 133)], 12).scaled(1, 1, 1.04).at(z=-1.5) +
               ball((3.4, 3.4, 1.6), look.trim, sides=4).at(0, 130.5, 24))


def pauldrons(figure, look):
    plate = lathe([(0, 0, look.under), (10.5, -1, look.trim), (10, 1.4), (9.6, 1.6, WHITE), (6, 6), (0, 7.5)], 7)
    figure.add_pair("arm", plate.turned(z=-28).at(18, 89))


def cape(figure, look):
    cloth = leaf([(-11, 0), (11, 0), (19, -40), (23, -66), (0, -72), (-23, -66), (-19, -40)], 5,
                 look.under, shade(look.under, .75))
    figure.add("cape", cloth.turned(x=13).at(0, 95, -11))


def ribbon(figure, look):
    """A broad soft band that lies around the shoulders and falls beside the arms."""
    pale, tip = blend(look.robe, WHITE, .65), blend(look.robe, WHITE, .35)
    figure.add("cape", strip([((0, 88, -19), (0, 7, 0), pale), ((14, 87, -18), (0, 7, 1), pale), ((25, 80, -13), (3, 6, 2), pale),
                              ((31, 66, -10), (3, 2, 6), pale), ((32, 50, -12), (1, 0, 7), pale), ((35, 32, -16), (2, 0, 8), pale),
                              ((41, 17, -21), (3, 2, 8), tip)]).paired())


def quiver(figure, look):
    arrows = join(leaf([(0, 20), (3, 27), (3, 35), (-3, 35), (-3, 27)], 2, WHITE).at(x) for x in (-3, 3))
    case = lathe([(0, -20, 0x7A4A26), (4.6, -19), (5.6, 17), (6, 17.2, look.trim), (6, 21), (0, 21)], 6)
    figure.add("chest", (case + arrows).turned(z=-32).at(4, 80, -17))


def scarf(figure, look):
    figure.add("chest", lathe([(9, 91, look.trim), (13.5, 95), (9, 101)], 8))
    figure.add("cape", tube([(3, 96, -10, 3, look.trim), (8, 80, -19, 4.4), (13, 54, -25, .4)], 4).paired())


def beard(figure, look):
    figure.add("head", tube([(0, 104, 14, 6, look.hair), (0, 95, 19, 7), (0, 76, 19, .4)]) +
               tube([(1, 109, 20.5, 1.6, look.hair), (7, 107, 19.5, 2), (11, 99, 17, .3)], 4).paired())


def straw_hat(figure, look):
    hat = lathe([(0, 138, 0x9A7838), (41, 133, 0xC8A050), (20, 146, 0xE8CC80), (0, 159)], 12)
    figure.add("head", hat.faceted().at(y=-140).turned(x=-10).at(0, 141, -3))


def helmet(figure, look):
    figure.add("head", lathe([(30, 128, look.trim), (29, 133), (28.5, 133.3, 0xA8B4C8), (23, 145), (4, 153),
                              (1.5, 158, look.trim), (0, 160)]).at(z=-2) +
               tube([(0, 157, -2, 2, 0xE04838), (0, 164, -10, 5), (0, 150, -24, .4)], 5))


def cap(figure, look):
    figure.add("head", lathe([(27.5, 133, look.trim), (27, 138), (26.5, 138.2, look.under), (21, 149), (0, 153)]).at(z=-3) +
               ball(4, 0xE04838, sides=5).at(0, 155, -3))


def mask(figure, look):
    figure.add("head", lathe([(8, 92, look.trim), (20, 102), (23.8, 110.5)], 12).at(z=.6))


def _holding(bone, shape):
    return lambda figure, look: figure.add(bone, shape.at(*BONES[bone][1]))


cane = _holding("handR", tube([(0, 0, -70, 1.6, 0x7A4A26), (0, 0, 34, 2.2), (0, -7, 46, 3.6), (0, 2, 51, 2)], 5) +
                ball(5, 0xE8A040, sides=6).at(0, -10, 34))
hammer = _holding("handR", tube([(0, 0, -8, 1.8, 0x7A4A26), (0, 0, 32, 1.8)], 5) +
                  tube([(0, -11, 32, 7, 0x78808F), (0, 11, 32, 7)], 4).faceted())
spear = _holding("handR", tube([(0, 0, -70, 1.6, 0x95291F), (0, 0, 78, 1.6), (0, 0, 79, 5.5, 0xE04838), (0, 0, 90, 1)], 5) +
                 leaf([(0, 86), (5, 96), (0, 118), (-5, 96)], 3, 0xE8F0F8).turned(x=90).turned(z=90))
sabre = _holding("handR", leaf([(-2, -6), (2, -6), (5, 12), (9, 46), (-4, 62), (-3, 12)], 3, 0x9AA4B4, 0xE8F0F8)
                 .turned(x=90).turned(z=-90))
basket = _holding("chest", lathe([(0, -12, 0x9A7838), (10, -12), (14, 20, 0xD8B868), (0, 18, 0x4C9A48)], 7).at(z=-25) +
                  ball(7, 0x4C9A48, 0x9AD860, 5).at(5, 23, -26).paired())


def crown(figure, look):
    spike = leaf([(-4, 0), (4, 0), (0, 13)], 3, GOLD, 0xFFF0B0)
    figure.add("head", join([lathe([(21, 136, GOLD), (21.6, 139), (21, 142)], 14), join(spike.at(0, 141, 20).turned(y=36 * i) for i in range(10)),
                             ball(3.4, look.robe, WHITE, 6).at(0, 141, 22)]).at(z=-3))


def pins(figure, look):
    """Golden hairpins with hanging pearls."""
    pin = join([tube([(0, 140, 12, 1.6, GOLD), (30, 147, 4, .8)], 4), ball(4.6, 0xE04838, GOLD, 6).at(12, 146, 12)] +
               [ball(1.7, WHITE, sides=4).at(29, 143 - 5 * i, 4) for i in range(4)])
    figure.add("head", pin.paired())


def towel(figure, look):
    figure.add("head", lathe([(25.8, 130, WHITE), (26.6, 136), (21, 148, 0xF0F4FF), (9, 153), (0, 154)], 12).at(z=-3))


def boat(color):
    """The wearer stands in it, on the water."""
    def put_on(figure, look):
        shell = [(0, -3, shade(color, .7)), (12, -3), (22, 12, color), (26, 29), (28, 31, GOLD), (24, 33), (23, 30, shade(color, .6)), (22, 21), (0, 21)]
        bowl = lathe(shell, 12).turned(y=15).scaled(1, 1, 2.7)
        hull = Shape([((x, y + 12 * abs(z / 70) ** 3, z), normal, tint) for (x, y, z), normal, tint in bowl.corners], bowl.triangles).faceted()
        mast = tube([(0, 20, -44, 1.6, 0x7A4A26), (0, 96, -44, 1.4)], 5) + ball(8, 0xFF7040, 0xFFD080, 8).at(0, 82, -38)
        figure.add("root", join([hull, mast]))
    return put_on


def _him_and_her(robe, under, his, hers, hem=32, **rest):
    return (Look(robe, under, hem=hem, wears=his, **rest),
            Look(blend(robe, WHITE, .14), under, hem=hem - 8, girth=.9, wears=hers, **rest))


def _bathing(*more):
    return _him_and_her(0xF4F0E4, 0x68B8C8, (topknot, *more), (towel, *more), 34, trim=0x68B8C8, sleeve=9)


CLOTHES = {
    60001: _him_and_her(0x5FA8C8, 0x2F4E78, (topknot,), (buns,), trim=WHITE),
    61001: _him_and_her(0x4A86E0, 0x22386E, (topknot, ponytail, pauldrons, cape), (ponytail, flower, pauldrons, cape)),
    61002: _him_and_her(0x9A63D4, 0x45247E, (topknot, pauldrons, cape), (buns, long_hair, ribbon), 16, sleeve=11),
    61003: _him_and_her(0x4FAE68, 0x6A4426, (ponytail, headband, quiver), (buns, flower, quiver), 40, hair=0x5A3424, sleeve=6),
    61004: _him_and_her(0xD8483C, 0x38283C, (ponytail, headband, scarf), (topknot, long_hair, flower, ribbon), 40, hair=0xDCDCEC, sleeve=6),
    61005: _bathing(),
    61006: _him_and_her(0xD03030, 0x8A1C28, (topknot, cap, scarf), (buns, long_hair, pins, ribbon), 12, sleeve=11),
    61007: _him_and_her(0xF070B0, 0x6848B8, (crown, ponytail, pauldrons, cape), (crown, long_hair, flower, ribbon), 22, trim=0xFFE0F0, sleeve=9),
    61011: _bathing(boat(0xA86838)),
    61012: _bathing(boat(0x48A070)),
    61013: _bathing(boat(0xC84838)),
}

GUARD = Look(0xB83C30, 0x3A4152, wears=(helmet, pauldrons, spear))

# The id of a model, its look, whether it is a woman, and whether it carries a pole.
FOLK = [
    (20001, Look(0xE8D8B0, 0x8A5A30, 0xF0F0F4, 0xA8752F, 12, 10, wears=(topknot, beard, cane)), False, True),
    (20002, Look(0xA85A30, 0x3C3430, trim=0x6A5040, hem=36, sleeve=6, girth=1.25, wears=(headband, beard, hammer)), False, False),
    (20003, Look(0xF4A0B4, 0x4C9A78, trim=WHITE, hem=14, girth=.9, wears=(long_hair, buns, flower, basket)), True, False),
    (20004, GUARD, False, True),
    (20005, Look(0xE0A838, 0x7A2E48, hem=14, sleeve=10, girth=1.35, wears=(cap,)), False, False),
]

BEAUTIES = [  # each in the colour of her name: a blue-green bird, white plumes, the red of dawn, a purple phoenix
    (21001, Look(0x48B8B0, 0x1C6878, hem=12, girth=.88, sleeve=11, wears=(long_hair, buns, flower, ribbon))),
    (21002, Look(0xF0F4FF, 0x88B0E0, 0x30405C, WHITE, 12, 11, .88, (long_hair, pins, ribbon))),
    (21003, Look(0xF07040, 0xA82838, 0x5A3424, hem=16, girth=.88, sleeve=9, wears=(buns, ponytail, flower, scarf))),
    (21004, Look(0x9858D0, 0x4C2080, 0xE8E0F4, hem=12, girth=.88, sleeve=11, wears=(long_hair, crown, pins, cape))),
]
GODS = [
    (32001, Look(0xD84830, 0x701C20, 0xE86830, hem=20, sleeve=10, girth=1.1, wears=(crown, long_hair, beard, pauldrons, cape))),
    (32002, Look(0x3878D8, 0x1C2C68, 0xC8E0FF, hem=16, sleeve=11, wears=(crown, long_hair, pauldrons, cape, ribbon))),
    (32003, Look(0xF0E0A0, 0xB87820, 0x2A2238, hem=16, sleeve=11, girth=1.05, wears=(crown, topknot, pauldrons, cape, ribbon))),
]
BANDIT = Look(0x5A5468, 0x3A2C28, trim=0xA83228, hem=40, sleeve=6, wears=(straw_hat, mask, sabre))


def all_folk():
    """The id of each, its figure and its controller."""
    for name, look, woman, has_pole in FOLK:
        yield name, _moving(look, woman, folk_clips(WITH_POLE if has_pole else SWORD["rest"])), "folk"
    for name, look in BEAUTIES:
        yield name, _moving(look, True, folk_clips(STAND)), "folk"
    for name, look in GODS:  # the hero becomes one, and fights as him
        yield name, _moving(look, False, {}).resized(1.3), "god"
    yield 30004, _moving(BANDIT, False, fighter_clips(SWORD)), "monster"
    yield 30006, _moving(GUARD, False, fighter_clips(STAFF)), "monster"  # he spars


def _moving(look, woman, clips):
    figure = person(look, woman)
    figure.clips = clips
    return figure
