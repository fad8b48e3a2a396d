"""What stands on the maps. Each thing stands on the origin, and its front looks south (-z)."""

from math import cos, sin

from effects import FLAMES
from figure import landmark
from shapes import Shape, ball, box, disc, face, join, lathe, leaf, tube
from space import blend, rgb, shade, unit

STONE, WOOD, LACQUER, PLASTER, GOLD, FIRE = 0xB4ACA4, 0x7A4E2C, 0xB83C2C, 0xF6EAD0, 0xF0C060, 0xFFD070
SLATE, JADE_TILES, THATCH = 0x4A5C88, 0x3C8480, 0xC8A058


def roof(width, depth, height, color):
    """Ribbed, hipped and hollow, with corners that curl up."""
    ridge = max(width - depth * .75, 0) / 2
    levels = [(1, 0, 20), (.55, .3, 3), (0, 1, 0)]  # how far out, how high, how much the corners rise

    def point(x, z, level):
        out, up, curl = level
        return x * (ridge + (width / 2 - ridge) * out), up * height + curl * (abs(x) * abs(z)) ** 3, z * depth / 2 * out
    tiles = Shape()
    for sign in (-1, 1):
        for length, along in ((width, lambda share: (share, sign)), (depth, lambda share: (sign, share))):
            ribs = round(length / 44)
            for rib in range(ribs):
                a, b = along(2 * rib / ribs - 1), along(2 * (rib + 1) / ribs - 1)
                for low, high in zip(levels, levels[1:]):
                    tiles += face([point(*a, low), point(*b, low), point(*b, high), point(*a, high)], (0, 1, 0),
                                  shade(color, 1.1 if rib % 2 else .94))
    pale = blend(color, PLASTER, .45)
    hip = tube([(*point(1, 1, level), 6, pale) for level in reversed(levels)] + [(width / 2 + 12, 40, depth / 2 + 12, 1, GOLD)], 4)
    beam = tube([(0, height + 3, 0, 8, pale), (ridge + 6, height + 5, 0, 8), (ridge + 24, height + 30, 0, 2, GOLD)], 4)
    under = face([(x * width * .48, 0, z * depth * .48) for x, z in ((-1, -1), (1, -1), (1, 1), (-1, 1))], (0, -1, 0), WOOD)
    return join([tiles.faceted(), under, (hip + hip.scaled(1, 1, -1) + beam).paired()])


def pillar(height, radius=9, color=LACQUER):
    return lathe([(radius, 0, shade(color, .8)), (radius, height, color)], 6)


def lantern():
    return lathe([(0, -22, GOLD), (6, -15), (15, -8, 0xFF5030), (15, 8, 0xFF8048), (6, 15), (5, 19, GOLD), (0, 32)], 6)


def _window():
    """Only its front: other sides would hang in the air while the wall is left out because the hero stands behind it."""
    def board(width, height, x, y, z, color):
        left, right = x - width / 2, x + width / 2
        return face([(left, y, z), (right, y, z), (right, y + height, z), (left, y + height, z)], (0, 0, -1), color)
    return join([board(66, 64, 0, 0, -2, WOOD), board(54, 52, 0, 6, -4, 0xFFE0A0), board(56, 3, 0, 30, -5.5, WOOD)] +
                [board(3, 52, x, 6, -5.5, WOOD) for x in (-14, 0, 14)])


def house(width, depth, tiles=SLATE, posts=WOOD):
    wide, deep = width - 50, depth - 50
    front = -deep / 2
    door = join([box(84, 142, 8, WOOD), box(34, 130, 8, LACQUER).at(18, 0, -3).paired(), ball(4, GOLD, sides=4).at(8, 66, -9).paired()])
    walls = join([box(wide, 175, deep, PLASTER), box(wide + 4, 36, deep + 4, 0x948C90), box(wide + 8, 18, deep + 8, posts).at(y=157),
                  join(pillar(175, color=posts).at(wide / 2, 0, z) for z in (front, -front)).paired(), door.at(z=front),
                  _window().at(wide * .31, 62, front).paired(), _window().turned(y=-90).at(wide / 2, 62).paired(),
                  _window().turned(y=180).at(0, 62, -front), lantern().at(66, 136, front - 30).paired()])
    return join([box(width, 36, depth, STONE).at(y=-20), walls.at(y=16), roof(width + 56, depth + 56, 120, tiles).at(y=186)])


def hall(width, depth):
    upper = box(width * .55, 84, depth * .5, PLASTER) + join(_window().scaled(.7).at(x, 34, -depth / 4) for x in (-90, 0, 90))
    return join([house(width, depth, JADE_TILES, LACQUER), upper.at(y=250), roof(width * .55 + 110, depth * .5 + 110, 100, JADE_TILES).at(y=332)])


def pavilion():
    return join([box(190, 50, 190, STONE).at(y=-40), pillar(190).at(72, 0, 72).around(4), box(160, 14, 160, LACQUER).at(y=172),
                 roof(250, 250, 110, JADE_TILES).at(y=186), ball(14, GOLD, sides=6).at(y=316),
                 lathe([(14, 0, STONE), (12, 44), (36, 48), (36, 56), (0, 56)], 8)])


def gate():
    return join([(pillar(260, 13) + box(42, 44, 42, STONE)).at(125).paired(), box(310, 22, 18, LACQUER).at(y=205),
                 box(96, 40, 24, GOLD).at(y=212), box(84, 30, 28, 0x22386E).at(y=217), roof(370, 100, 52, SLATE).at(y=256),
                 lantern().at(84, 176).paired()])


def bridge(length, width, rise):
    """Runs along x; `rise` gives the height of its deck there."""
    steps = 14
    xs = [length * (i / steps - .5) for i in range(steps + 1)]
    deck = join(face([(a, rise(a), -width / 2), (b, rise(b), -width / 2), (b, rise(b), width / 2), (a, rise(a), width / 2)],
                     (0, 1, 0), shade(0xB88850, 1 - i % 2 * .12)) for i, (a, b) in enumerate(zip(xs, xs[1:])))
    side = join([tube([(x, rise(x) + up, 0, radius, color) for x in xs[::2]], 4) for up, radius, color in ((50, 5, LACQUER), (-6, 11, WOOD))] +
                [(pillar(150, 7).at(y=-90) + ball(9, GOLD, sides=4).at(y=66)).at(x, rise(x)) for x in xs[::2]])
    return join([deck, side.at(z=width / 2), side.at(z=-width / 2)])


def stall():
    awning = join(face([(x, 150, -72), (x + 30, 150, -72), (x + 30, 186, 50), (x, 186, 50)], unit((0, side, -.3 * side)), PLASTER if i % 2 else 0xD8483C)
                  for i, x in enumerate(range(-90, 90, 30)) for side in (1, -1))
    wares = join(ball((20, 13, 18), color, blend(color, PLASTER, .4), 5).at(x, 62, -18) for x, color in ((-46, 0xE87828), (0, 0x68B040), (46, 0xD03838)))
    return join([awning, wares, box(150, 56, 64, 0xA87844).at(z=-18),
                 (pillar(152, 4, WOOD).at(82, 0, -58) + pillar(184, 4, WOOD).at(82, 0, 44)).paired()])


def well():
    return join([lathe([(46, 0, shade(STONE, .8)), (46, 44, STONE), (34, 44), (34, 22, 0x28506C), (0, 22)], 8).faceted(),
                 pillar(130, 5, WOOD).at(40).paired(), tube([(-44, 96, 0, 7, 0xA87844), (44, 96, 0, 7)], 5), roof(130, 100, 40, THATCH).at(y=126)])


def anvil():
    return (lathe([(26, 0, WOOD), (22, 30), (0, 30, 0xC8A070)], 7) + box(20, 14, 16, 0x505868).at(y=30) +
            tube([(-24, 52, 0, 13, 0x687488), (14, 52, 0, 13), (42, 57, 0, 1)], 4)).faceted()


def jar():
    return lathe([(12, 0, 0x6A3C28), (25, 28, 0x9A5C38), (13, 50), (17, 57, LACQUER), (0, 60)], 7)


def lamp_post():
    return join([box(22, 22, 22, STONE), pillar(170, 4.5, WOOD), box(84, 7, 7, WOOD).at(y=160), lantern().at(36, 130).paired()])


def fence():
    return join([box(9, 52, 9, WOOD).at(-44), box(96, 6, 4, 0xA87844).at(y=38), box(96, 6, 4, 0xA87844).at(y=18)])


def tent():
    return (lathe([(110, 0, 0xB09468), (84, 80, 0xE0C898), (82, 82, LACQUER), (72, 96), (70, 98, 0xE0C898), (0, 180)], 7).faceted() +
            leaf([(-30, 0), (30, 0), (0, 92)], 6, 0x2C2020).turned(x=15).at(z=-104))


def tree(dark=0x2F7A48, light=0x90CC60):
    crown = [(92, 0, 215, 0), (62, 66, 172, -22), (66, -58, 180, 26)]
    return join([tube([(0, -20, 0, 21, 0x5A3C28), (5, 70, 0, 12, WOOD), (-4, 170, 0, 9)], 5)] +
                [ball((r, r * .74, r), dark, light, 6).roughened(7, r).at(x, y, z) for r, x, y, z in crown])


def blossom_tree():
    return tree(0xE078A0, 0xFFDCE8)


def maple():
    return tree(0xC85828, 0xF8C048)


def pine():
    tiers = [lathe([(0, y + 8, 0x1C4C40), (radius, y, 0x28684C), (0, y + 130, 0x68B070)], 6).turned(y=y) for radius, y in ((88, 66), (68, 140), (46, 210))]
    return join([pillar(110, 12, WOOD).at(y=-20)] + tiers).faceted()


def bush():
    return ball((42, 32, 38), 0x2F7A48, 0x88C860, 6).roughened(4).at(y=16)


def rock(dark=0x747484, light=0xC0BCB8):
    return ball((52, 48, 44), dark, light, 5).roughened(9).at(y=14)


def peak():
    return lathe([(520, -100, 0x487868), (360, 350, 0x70888C), (270, 800, 0x7C9498), (150, 1060, 0x589068), (0, 1140)], 7).roughened(45)


def tuft(color=0x78B850):
    """Three blades, lit like the ground that they grow on."""
    blade = Shape([((-4, 0, 0), (0, 1, .01), shade(color, .78)), ((4, 0, 0), (0, 1, .01), shade(color, .78)), ((0, 24, 0), (0, 1, .01), shade(color, 1.2))],
                  [(0, 1, 2)])
    other_side = Shape([(p, (0, 1, -.01), c) for p, _, c in blade.corners], blade.triangles)
    return join((blade + other_side).turned(z=roll).at(x, 0, x / 2) for x, roll in ((-5, 24), (0, 0), (5, -28)))


def flowers(color):
    return join((disc(6.5, color, 5) + disc(2.4, 0xF8C030, 3).at(y=.6)).at(x, y, z) for x, y, z in ((0, 9, 0), (17, 6, 10), (-8, 7, 19)))


def cabbage():
    return ball((16, 13, 16), 0x3C9048, 0xB8E888, 5).at(y=8)


def lily():
    return disc(24, 0x4CA060, 7) + lathe([(0, 0, 0xE86898), (11, 12, 0xFFD8E4), (0, 6, GOLD)], 5).at(8, 1, 4)


def flagstone(color):
    return face([(-19, 0, -16), (-15, 0, -21), (19, 0, -20), (21, 0, 15), (16, 0, 20), (-20, 0, 19)], (0, 1, 0), rgb(color))


def stalagmite():
    return lathe([(46, -20, 0x484060), (26, 80, 0x6C6488), (0, 210, 0xA098B8)], 5).roughened(6)


def crystals(color):
    one = lathe([(11, -10, shade(color, .45)), (17, 70, color), (0, 104, 0xFFFFFF)], 5)
    return join([one, one.scaled(.65).turned(32, 40).at(12, 0, 12), one.scaled(.5).turned(40, 190).at(-6, 0, -16)])


def brazier():
    return lathe([(24, 0, 0x585068), (10, 16), (10, 56), (30, 76, 0xA87838), (26, 80), (0, 76, FIRE)], 6).faceted()


def chest():
    lid = tube([(-34, 34, 0, 22, LACQUER), (34, 34, 0, 22)], 8)
    band = tube([(20, 34, 0, 23.5, GOLD), (28, 34, 0, 23.5)], 8) + box(8, 34, 47, GOLD).at(24)
    return join([box(68, 34, 44, 0x8A2C20), lid, band.paired(), box(14, 16, 50, GOLD).at(y=24)]).faceted()


def money_bag():
    return lathe([(0, 0, 0xB87820), (15, 3), (20, 16, 0xF0B840), (8, 31), (8.6, 31.5, LACQUER), (8.6, 35), (8, 35.5, 0xF8D070), (14, 44), (0, 40)], 8)


def gravestone():
    return join([box(96, 16, 60, 0x848090), box(62, 96, 20, STONE).at(y=16), box(22, 66, 23, 0x484458).at(y=30), roof(225, 115, 50, 0x686478).scaled(.4).at(y=110)])


def altar():
    """Two steps, a table with candles, and a round gate of blossoms behind it."""
    steps = join(box(width, 14, depth, color).at(y=14 * i) for i, (width, depth, color) in enumerate(((330, 220, STONE), (280, 170, LACQUER))))
    candle = lathe([(5, 0, LACQUER), (5, 34), (0, 35, PLASTER)], 6) + lathe([(0, 36, 0xFF7020), (4, 42, FIRE), (0, 54, 0xFFFFFF)], 5)
    table = join([box(130, 46, 44, LACQUER), box(144, 6, 54, GOLD).at(y=46), candle.at(48, 52).paired(), ball((16, 12, 16), 0xFF98B8, 0xFFE0EC, 7).at(y=62)])
    arch = join(ball(19, 0xE85880 if i % 2 else 0xFFB8D0, 0xFFE8F0, 6).at(112 * sin(a), 118 + 112 * cos(a)) for i,
                a in ((i, (i - 10) * .25) for i in range(21)))
    return join([steps, table.at(0, 28, -10), arch.at(0, 20, 70), pillar(26, 14).at(68, 28, 70).paired()])


def spirit_gate():
    """One of the four gates of the arena."""
    post = join([box(46, 30, 46, STONE), pillar(230, 15, 0x4C6490).at(y=30), ball(17, 0x70D8FF, 0xFFFFFF, 7).at(y=278)])
    return join([post.at(110).paired(), box(276, 20, 20, GOLD).at(y=214), roof(330, 90, 46, SLATE).at(y=234)])


def dragon_column(color):
    """To be captured: a dragon winds up around the pillar and looks ahead (+z)."""
    turns = []
    for step in range(29):
        angle = (step - 28) * .42
        turns.append((38 * sin(angle), 26 + step * 4.8, 38 * cos(angle), 4 + min(step * .8, 9), color if step % 4 < 2 else shade(color, .8)))
    head = join([ball((17, 14, 19), color, blend(color, 0xFFFFFF, .5), 8), ball((11, 8, 13), PLASTER, color, 8).at(0, -3, 17),
                 ball(3, 0x3C2420, sides=4).at(5, 3, 28).paired(),
                 (tube([(6, 10, -2, 3.4, GOLD), (12, 28, -10, 2.4), (10, 40, -20, .4)], 5) + ball((3.4, 4.4, 3), 0x241C2C, sides=6).at(8.5, 6, 14) +
                  tube([(8, -4, 26, 1.2, GOLD), (24, 2, 28, 1), (32, -8, 24, .3)], 4)).paired()])
    column = lathe([(44, 0, shade(STONE, .8)), (44, 12, STONE), (34, 16), (25, 22, PLASTER), (23, 196), (34, 202, GOLD), (36, 214), (0, 216)], 10)
    return join([column, tube(turns, 7), head.at(4, 172, 46), ball(12, color, 0xFFFFFF, 8).at(y=230)])


def banquet_table(cloth, dishes):
    top = lathe([(52, 0, shade(cloth, .7)), (56, 44, cloth), (58, 48, GOLD), (58, 51), (0, 52, cloth)], 12)
    dish = lathe([(0, 0, PLASTER), (9, 1), (12, 5, 0xFFFFFF), (10, 5), (0, 4)], 8)
    food = (ball((8, 6, 8), 0xE87828, FIRE, 6), ball((8, 5, 8), 0x58A848, 0xB8E080, 6), ball((9, 6, 7), 0xC03830, 0xFF9070, 6))
    plates = join((dish + food[i % 3].at(y=6)).at(z=36).turned(y=360 * i / dishes) for i in range(dishes))
    middle = lathe([(6, 0, GOLD), (14, 6), (8, 14), (16, 22, 0xFFA0B8), (0, 30 + 2 * dishes, 0xFFE0E8)], 8)
    return join([top, (plates + middle).at(y=52)])


def bonfire():
    log = tube([(0, 4, 34, 7, 0x5A3418), (0, 44, 4, 5, WOOD)], 6).around(7)
    flame = lathe([(0, 6, 0xE04010), (24, 18, 0xFF7020), (20, 40, 0xFFA030), (9, 66, FIRE), (0, 92, 0xFFF4C0)], 7)
    stones = ball((11, 8, 11), 0x6C6878, STONE, 5).at(z=46).around(11)
    return join([log, flame, flame.scaled(.5, .7, .5).at(14, 0, 10), stones])


def wine_jar():
    jar = lathe([(16, 0, 0x4A2C20), (30, 18, 0x8A4A2C), (32, 36), (18, 52), (17, 56, LACQUER), (24, 60), (16, 68), (0, 70)], 10)
    label = face([(-11, 18, 0), (11, 18, 0), (11, 40, 0), (-11, 40, 0)], (0, 0, 1), LACQUER).at(z=33)
    return join([jar, label, tube([(-22, 56, 0, 1.6, GOLD), (0, 57, 21, 1.6), (22, 56, 0, 1.6)], 4)])


def all_landmarks():
    """What has a name above it: columns to capture, banquet tables, the bonfire and the wine jar."""
    for step, color in enumerate((0xE8ECF4, 0x48B070, 0xF0B830)):
        yield 30101 + step, landmark(dragon_column(color), 270), {}
    for step, cloth in enumerate((0xC83C30, 0xB070D0, 0xF0B840)):
        yield 70003 + step, landmark(banquet_table(cloth, 5 + 2 * step), 130), {}
    yield 70006, landmark(bonfire(), 150), {"flames": FLAMES | {"at": [0, 40, 0]}}
    yield 70007, landmark(wine_jar(), 100), {}


def all_things():
    return (70002, chest()), ("drop_bag", money_bag()), ("boss_gravestone", gravestone())
