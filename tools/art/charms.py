"""What growth systems show beside a person, or alone in their page: rings of light, seals and treasures. Each comes in steps of a colour."""

from math import cos, pi, sin

from figure import SHIFT, Clip, Figure
from shapes import Shape, ball, box, join, lathe, leaf, tube
from space import blend, rgb, shade

GOLD, WHITE, WOOD, RED = 0xF0C060, 0xFFF8EC, 0x7A4A26, 0xC83C30
STEPS = 0x48C088, 0x4A98F0, 0xA868F0  # jade, sky, violet: the higher, the richer
SPIRITS = STEPS[0], 0xF05840, STEPS[1]  # of fireflies, of fire, of the frosty moon
LEAN = 18  # of what lies flat, so that a panel, which looks straight ahead, sees it from above


def hoop(radius, thick, color, sides=24):
    """A ring that lies around the origin."""
    return tube([(radius * sin(2 * pi * i / sides), 0, radius * cos(2 * pi * i / sides), thick, color) for i in range(sides + 1)], 5)


def band(radius, height, color, edge, sides=24):
    return lathe([(radius, -height, edge), (radius * 1.05, 0, color), (radius, height, edge), (radius * .96, 0, color), (radius, -height, edge)], sides)


def gem(color, size=6):
    return lathe([(0, -1.6, shade(color, .55)), (1, 0, color), (0, 1.6, WHITE)], 5).faceted().scaled(size)


def floating(shape, height=6, turning=0, seconds=3):
    """Rises and sinks; it may turn about itself meanwhile."""
    figure = Figure({"root": (None, (0, 0, 0)), "body": ("root", (0, 0, 0))})
    figure.add("body", shape)
    figure.clips = {"idle": Clip(seconds, lambda share: {SHIFT: (0, height * sin(2 * pi * share), 0), "body": (0, turning * share, 0)})}
    return figure


def soul_ring(color, step):
    """Lies around the waist."""
    ring = join([band(52, 1.6, color, blend(color, WHITE, .6)), hoop(52, 1.2, blend(color, WHITE, .7)),
                 gem(color, 4.5).at(z=55).around(4 + 2 * step), ball(2, WHITE, sides=4).at(z=55).around(8 + 4 * step).turned(y=15)])
    return floating(ring + (hoop(60, .8, WHITE) if step == 3 else join([])), 2, 360, 6)


def halo(color, step):
    """Stands behind the body."""
    ray = leaf([(-4, 0), (4, 0), (0, 24)], 3, color, WHITE).at(y=50)
    short = leaf([(-3, 0), (3, 0), (0, 12)], 3, GOLD, WHITE).at(y=50)
    ring = join([hoop(48, 2.2, GOLD).turned(x=90), hoop(42, 1.2, color).turned(x=90)] +
                [part.turned(z=360 * i / 12) for i in range(12) for part in ((ray, short)[i % 2],)])
    figure = Figure({"root": (None, (0, 0, 0)), "ring": ("root", (0, 112, -26))})
    figure.add("ring", ring.at(0, 112, -26))
    figure.clips = {"idle": Clip(12, lambda share: {"ring": (0, 0, 360 * share)})}
    return figure


def spirit_ring(color, step):
    """Worn by a pet: a ring about its body, and a small spirit above."""
    wisp = join([ball((6, 7, 6), color, WHITE, 7), tube([(0, -3, -2, 5, color), (0, -4, -9, 3), (0, 1, -15, .3)], 5),
                 ball((1.2, 1.8, .8), 0x241C2C, sides=4).at(2.4, 1, 5.4).paired()])
    figure = Figure({"root": (None, (0, 0, 0)), "lean": ("root", (0, 0, 0)), "ring": ("lean", (0, 0, 0)), "wisp": ("root", (0, 0, 0))})
    figure.add("ring", join([band(32, 2.2, color, WHITE, 24), gem(color, 4.5).at(z=33).around(3 + step)]))
    figure.add("wisp", wisp.at(0, 36, 30))
    figure.clips = {"idle": Clip(4, lambda share: {"lean": (LEAN, 0, 8), "ring": (0, -360 * share, 0), "wisp": (0, 360 * share, 0),
                                                   SHIFT: (0, 2 * sin(4 * pi * share), 0)})}
    return figure


def seal(color, step):
    """Floats beside its owner, at half its size. A lion lies on it."""
    head = join([ball((8, 7.5, 7), GOLD, WHITE, 8), ball((3, 2, 3), WHITE, sides=6).at(0, -2, 6), ball(2.6, shade(GOLD, .8), sides=5).at(6, 6, 0).paired(),
                 ball(1.2, 0x241C2C, sides=5).at(3, 2, 6).paired()])
    lion = join([ball((9, 7, 14), GOLD, sides=9).at(y=37), ball((10, 9, 5), shade(GOLD, .8), sides=8).at(0, 43, 8), head.at(0, 44, 13),
                 ball((3, 2.6, 6), GOLD, sides=6).at(7, 32, 12).paired(), ball((4, 4, 6), GOLD, sides=6).at(8, 33, -8).paired(),
                 tube([(0, 38, -13, 2.4, GOLD), (0, 46, -18, 2), (0, 52, -14, 3, shade(GOLD, .8)), (0, 55, -11, .3)], 5)])
    pale, dark = blend(color, WHITE, .3), shade(color, .6)
    corner = tube([(17, 0, 17, 2.4, GOLD), (17, 27, 17, 2.4)], 5)
    posts = join([corner.turned(y=quarter) for quarter in (0, 90, 180, 270)])
    body = join([box(40, 4, 40, GOLD).at(y=-4), box(34, 26, 34, color).at(y=0), box(36, 3, 36, dark).at(y=6), box(36, 3, 36, pale).at(y=17), posts,
                 box(40, 4, 40, GOLD).at(y=26), box(32, 3, 32, pale).at(y=30), lion])
    return floating((body + gem(color, 5).at(z=40, y=14).around(step)).at(y=10), 5, 360, 8)


def firefly_seal():
    """A lantern of jade in which fireflies glow."""
    glass, light = 0x58D8A0, 0xFFF080
    post = tube([(0, 8, 25, 2.6, GOLD), (0, 44, 25, 2.6)], 5).around(6)
    firefly = ball(4.4, 0xFFD040, light, 6)
    body = join([lathe([(0, -2, GOLD), (30, 0), (30, 6), (20, 8, shade(glass, .6)), (22, 26, glass), (20, 44, light), (32, 45, GOLD), (26, 52),
                        (8, 66, shade(glass, .7)), (4, 72, GOLD), (0, 78)], 6).faceted(), post])
    return floating((body + join(firefly.at(0, y, z).turned(y=yaw) for y, z, yaw in ((60, 38, 0), (30, 42, 130), (12, 40, 220), (74, 26, 300)))).at(y=8), 5, 360, 8)


def blossom_seal():
    """A seal of rose jade, with blossoms of a peach tree in place of the lion."""
    pink, heart, bark = 0xF890BC, 0xD84884, 0x7A4A3A
    petal = leaf([(0, 0), (7, 5), (8.5, 13), (4, 17), (0, 14.5), (-4, 17), (-8.5, 13), (-7, 5)], 3, heart, 0xFFD8E8).turned(x=66)
    blossom = petal.around(5) + ball((3, 2.4, 3), GOLD, WHITE, 6).at(y=2.5)
    post = tube([(17, 0, 17, 2.4, GOLD), (17, 26, 17, 2.4)], 5)
    body = join([box(40, 4, 40, GOLD).at(y=-4), box(34, 26, 34, pink), box(36, 3, 36, heart).at(y=5), box(36, 3, 36, 0xFFC8DC).at(y=18)] +
                [post.turned(y=quarter) for quarter in (0, 90, 180, 270)] + [box(40, 4, 40, GOLD).at(y=26)])
    twig = tube([(0, 28, 0, 3.4, bark), (2, 36, 5, 2.8), (0, 40, 11, 2)], 5)
    tree = join([twig.around(3), tube([(0, 28, 0, 3.6, bark), (1, 46, 0, 2.4)], 5), blossom.at(1, 47, 0)] +
                [blossom.scaled(.86).turned(x=58).at(0, 40, 12).turned(y=120 * i) for i in range(3)])
    fallen = leaf([(0, -6), (5, 0), (0, 7), (-5, 0)], 2, pink, 0xFFD8E8)
    return floating(join([body, tree] + [fallen.turned(x=tip).at(0, y, 32).turned(y=yaw) for tip, y, yaw in ((30, 6, 20), (-40, 20, 140), (60, 34, 260))]).at(y=10),
                    5, 360, 8)


def totem(color, step):
    face = join([box(36, 34, 30, color), ball((5, 6, 3), WHITE, sides=6).at(8, 22, 15).paired(),
                 ball((2.4, 3.4, 2), 0x241C2C, sides=5).at(8, 21, 17.5).paired(),
                 leaf([(-12, 0), (12, 0), (0, -8)], 4, 0x6A2018).at(0, 10, 16), tube([(12, 30, 13, 2.4, GOLD), (4, 27, 16, 1.8)], 4).paired(),
                 leaf([(0, 0), (30, 18), (34, 2), (8, -12)], 4, GOLD, color).at(16, 18).paired()])
    pole = join([box(44, 8, 44, WOOD), box(28, 26, 24, blend(color, WOOD, .5)).at(y=8), box(40, 5, 34, GOLD).at(y=34), face.at(y=39),
                 box(42, 5, 36, GOLD).at(y=73)])
    crown = join([leaf([(-5, 0), (5, 0), (0, 16 + 6 * step)], 4, RED, GOLD).turned(z=roll).at(y=78) for roll in (-40, -20, 0, 20, 40)])
    return floating(pole + crown, 0)


def jade_disc(color, step):
    pale = blend(color, WHITE, .35)
    ring = join([lathe([(10, -4, pale), (30, -3, color), (32, 0, pale), (30, 3, color), (10, 4, pale), (8, 0, shade(color, .7)), (10, -4, pale)],
                       20).turned(x=90),
                 ball(3.4, GOLD, sides=6).at(20, 0, 5).paired(), ball(3.4, GOLD, sides=6).at(0, 20, 5), ball(3.4, GOLD, sides=6).at(0, -20, 5)])
    tassel = join([ball(5, RED, sides=6).at(y=-38), tube([(0, -40, 0, 2, RED), (0, -46, 0, 5), (0, -70, 0, 6, 0x8A1C20)], 6)])
    cord = tube([(-8, 32, 0, 1.4, RED), (0, 52, 0, 1.4), (8, 32, 0, 1.4)], 4) + ball(4, GOLD, sides=6).at(y=36)
    return floating((ring + tassel + cord + join(gem(color, 4).at(x, -50) for x in (-16, 16)[:step - 1])).at(y=72), 3)


def cloak(color, step):
    """Hangs open in front, in folds that widen downwards."""
    trim, angles = (WHITE, GOLD, GOLD)[step - 1], range(-140, 141, 10)
    levels = (92, 14, color), (70, 21, color), (40, 27, blend(color, 0x201830, .2)), (10, 33, color), (9, 33.4, trim), (0, 35, trim)

    def side(facing):
        def corner(fold, angle, height, radius, tint):
            out = (sin(angle * pi / 180), 0, -cos(angle * pi / 180))
            radius += (fold % 2) * (96 - height) * .07 + facing * .6
            return (out[0] * radius, height, out[2] * radius), (out[0] * facing, 0, out[2] * facing), rgb(shade(tint, 1 if facing > 0 else .55))
        corners = [corner(fold, angle, *level) for level in levels for fold, angle in enumerate(angles)]
        firsts = [row * len(angles) + fold for row in range(len(levels) - 1) for fold in range(len(angles) - 1)]
        return Shape(corners, [t for a in firsts for t in ((a, a + 1, a + len(angles)), (a + 1, a + len(angles) + 1, a + len(angles)))]).faceted()
    collar = join([tube([(17 * sin(a * pi / 180), 93, -17 * cos(a * pi / 180), 5.5, WHITE) for a in range(-140, 141, 20)], 6),
                   ball(4.5, GOLD, sides=6).at(12, 90, 15).paired(), tube([(12, 90, 17, 1.2, GOLD), (0, 84, 21, 1.2), (-12, 90, 17, 1.2)], 4)])
    return floating(side(1) + side(-1) + collar, 2)


def gourd(color, step):
    body = lathe([(0, 0, shade(color, .6)), (24, 8), (30, 24, color), (22, 42), (10, 50), (9, 52, RED), (9, 57), (9.5, 58, color), (17, 68), (16, 80), (6, 90),
                  (4, 96, GOLD), (5, 102), (0, 104)], 14)
    ribbon = tube([(9, 54, 4, 1.6, RED), (24, 50, 12, 2), (30, 34, 16, 2.2), (38, 22, 14, .4)], 4)
    return floating(join([body, ribbon.paired(), gem(GOLD, 6).at(0, 26, 31)] + [hoop(34, 1.4, GOLD).turned(z=18).at(y=26)] * (step > 1) +
                          [hoop(38, 1.2, WHITE).turned(z=-18).at(y=26)] * (step > 2)), 4)


def shield(color, step):
    rim = [(0, 104), (30, 94), (38, 90), (36, 48), (0, 0), (-36, 48), (-38, 90), (-30, 94)]
    inner = [(x * .82, 54 + (y - 54) * .84) for x, y in rim]
    star = join(leaf([(-4, 0), (4, 0), (0, 22)], 6, GOLD, WHITE).turned(z=360 * i / (3 + step)) for i in range(3 + step))
    return floating(leaf(rim, 10, GOLD) + leaf(inner, 18, color, shade(color, .6)) + star.at(0, 58, 10) + ball(6, color, WHITE, 8).at(0, 58, 11), 3)


def talisman(color, step):
    """A strip of paper between two rods, with a spell on it."""
    lines = [[(-10, 82), (10, 82)], [(0, 88), (0, 62)], [(-11, 70), (11, 70)], [(-9, 58), (9, 54), (-9, 48), (9, 42)], [(0, 40), (0, 22)], [(-8, 30), (8, 30)]]
    spell = join(tube([(x, y, 2.6, 1.5, RED) for x, y in line], 4) for line in lines)
    paper = box(36, 92, 3, 0xFFE9A0).at(y=8) + join(box(2.4, 92, 4, color).at(x, 8) for x in (-14.5, 14.5))
    rods = join([tube([(-22, y, 0, 3.4, color), (22, y, 0, 3.4)], 7) + ball(5, GOLD, sides=6).at(23, y).paired() for y in (8, 101)])
    return floating(join([paper, spell, spell.scaled(1, 1, -1), rods]) + gem(color, 5).at(34, 54).around(step - 1), 4)


# The first model of each kind, and what draws its steps. What is made of light keeps its colours in the dark.
LIGHTS = {42301: soul_ring, 45001: halo, 35001: spirit_ring}
THINGS = {41001: seal, 38001: totem, 42001: jade_disc, 42101: cloak, 42201: gourd, 42401: shield, 34001: talisman}


def all_charms():
    for first, draw in (LIGHTS | THINGS).items():
        for step, color in enumerate(SPIRITS if draw is spirit_ring else STEPS, 1):
            yield first + step - 1, draw(color, step), {"look": {"shader": "Unlit"}} if first in LIGHTS else {}
    yield 41011, firefly_seal(), {}
    yield 41012, blossom_seal(), {}
