"""The maps of the local world. docs/art.md lists the places that tables and server rely on."""

from functools import partial
from math import cos, hypot, pi, sin

import scenery
from effects import FLAMES, PETALS, STEAM
from land import WATER_LEVEL, Land, Palette, Region
from space import shade

MEADOW = Palette(ground=0x68A850, patches=0x98C464, road=0xDCC48C, wall=0x8C8C74, beyond=0x4C8C50)
FEAST = Palette(ground=0x7CB468, patches=0xA8D084, road=0xC03830, wall=0x98886C, beyond=0x5C9868)
CLIFF = Palette(ground=0xB4A898, patches=0xC8BCA8, road=0xD8CCB0, wall=0x6C6480, beyond=0x443C5C)
CAVERN = Palette(ground=0x585070, patches=0x746C8C, road=0x8C8098, wall=0x3C3454, beyond=0x201C34)

MORNING = {"sunDirection": [.45, -.8, .4], "sunColor": "#7a6c54", "skyLight": "#a8b0c4", "groundLight": "#948878",
           "zenith": "#5c9be0", "horizon": "#dce8ea", "fogStart": 1300, "fogEnd": 4600}
AFTERNOON = MORNING | {"sunColor": "#8c7048", "skyLight": "#a4a4bc", "zenith": "#7088d0", "horizon": "#f4dcbc"}
EVENING = MORNING | {"sunColor": "#8c5c40", "skyLight": "#b0a0b8", "zenith": "#5b4a88", "horizon": "#f0a878"}
GLOOM = {"sunDirection": [.3, -.9, .3], "sunColor": "#6c6480", "skyLight": "#c0bcd8", "groundLight": "#988494",
         "zenith": "#0c0a18", "horizon": "#1c1834", "fogStart": 1000, "fogEnd": 2600}

GREEN, PINE, PINK, RED = ((draw(), mark) for draw, mark in (
    (scenery.tree, 0x58A050), (scenery.pine, 0x307858), (scenery.blossom_tree, 0xF4A8C4), (scenery.maple, 0xE89038)))


def _tree(land, kind, x, y, size=1):
    land.plant(kind[0], x, y, .75, 3, kind[1], size)


def _wilderness(land, kinds):
    """Woods and rocks where nobody can walk, grass and flowers where one can."""
    chance, rock, bush, tuft = land.random, scenery.rock(), scenery.bush(), scenery.tuft()

    def outside(nearest, farthest):
        return lambda x, y: nearest < land.walkable.distance(x, y) < farthest and land.shore_distance(x, y) > 1.5
    for x, y in land.scatter(4, outside(1.6, 7), margin=8):
        if all(land.walkable.distance(x, y - away) > 0 for away in (4, 8, 12, 16)):
            _tree(land, chance.choice(kinds), x, y, chance.uniform(.85, 1.3))
        else:  # a tree would stand between the camera and the hero
            land.plant(bush, x, y, shadow=1.4, mark=GREEN[1], size=chance.uniform(1.2, 1.9))
    for x, y in land.scatter(2, outside(.4, 1.3)):
        land.put(chance.choice((rock, rock, bush)), x, y, chance.uniform(0, 360), chance.uniform(.7, 1.4))
    for x, y in land.scatter(3, land.is_meadow):
        land.put(tuft, x, y, chance.uniform(0, 360), chance.uniform(.8, 1.3))
    blooms = [scenery.flowers(color) for color in (0xFFFFFF, 0xFFE060, 0xFF9CBC, 0xB8A0FF)]
    for x, y in land.scatter(4, land.is_meadow):
        land.put(chance.choice(blooms), x, y, chance.uniform(0, 360))
    for x, y in land.scatter(3, lambda x, y: -1.8 < land.shore_distance(x, y) < -.9 and not land.on_bridge(x, y)):
        land.put(scenery.lily(), x, y, chance.uniform(0, 360), height=WATER_LEVEL + 2)
    land.ring_with_peaks()


def _pave(land, middle_x, middle_y, radius, color, inlay):
    for x, y in land.cells_near(middle_x, middle_y, radius):
        away = hypot(x - middle_x, y - middle_y)
        if away < radius:
            stone = shade(inlay if 2.5 < away < 3.6 or away < 1.1 else color, land.random.uniform(.9, 1.04))
            land.put(scenery.flagstone(stone), x, y, land.random.randrange(4) * 90, 1.08, height=land.ground_height(x, y) + 1.5)
    land.marks.append((color, middle_x, middle_y, radius))


def _special_area(land, area, x, y, reach):
    land.special_areas |= {(a, b): area for a in range(x - reach, x + reach + 1) for b in range(y - reach, y + reach + 1)}


def _garden(land, west, north, columns, rows):
    for x in range(west, west + columns):
        for y in range(north, north + rows):
            land.plant(scenery.cabbage(), x + .5, y + .5, .4)
            land.tint(x + .5, y + .5, 1.5, 0x7A5434, .6)
    for x in range(west + 1, west + columns + 1, 2):
        for y in (north, north + rows):
            land.put(scenery.fence(), x, y)
    land.marks.append((0x9A7444, west + columns / 2, north + rows / 2, (columns, rows)))


def village():
    land = Land("village", 72, 60, MEADOW, MORNING,
                walkable=Region((20, (26, 28), (26, 35), (46, 33)), (12, (57, 20), (57, 45))),
                roads=Region((7.6, (30, 30)), (1.6, (30, 20), (30, 30), (33, 40), (39, 44.5), (68, 44.5)), (1.2, (17, 29), (40, 30)),
                             (1.1, (26, 34), (19, 40)), (1, (55, 44), (53, 36), (58, 30), (59, 25))),
                water=Region((3.3, (50, -44), (48, 6), (45.5, 20), (46.3, 32), (46, 45), (43, 62), (44, 104))),
                islands=Region((1.5, (46.3, 32.3))), hills=[(59, 22, 10, 130)], bridge=(41, 51, 44.5))
    _special_area(land, 1, 30, 30, 7)
    _pave(land, 30, 30, 7.2, 0xD0C8BC, 0xC09878)
    land.build(scenery.hall, 30, 17, 12, 6, mark=scenery.JADE_TILES)
    land.build(scenery.house, 18, 20, 8, 6)
    land.build(scenery.house, 14, 29, 8, 6, -90)
    land.build(partial(scenery.house, tiles=scenery.THATCH), 15, 40, 8, 6, -90, scenery.THATCH)
    land.plant(scenery.pavilion(), 59, 21, 2.5, 4, scenery.JADE_TILES, yaw=0)
    land.put(scenery.gate(), 68, 44.5, 90)
    land.obstacles |= {(x, y) for x in (67, 68) for y in (41, 47)}
    land.plant(scenery.stall(), 39, 36.5, 1.6, 2.6, 0xD8483C, yaw=60)
    land.plant(scenery.well(), 24, 24, 1.1, 2, scenery.STONE, yaw=-30)
    land.plant(scenery.anvil(), 20.5, 27.5, shadow=1.2)
    for x, y in ((18.5, 25.5), (17.5, 24.5), (19.5, 36.5), (37.5, 19.5), (40.5, 38.5)):
        land.plant(scenery.jar(), x, y, shadow=1.2)
    for x, y in ((26.5, 21.5), (33.5, 21.5), (39.5, 41.5), (52.5, 41.5)):
        land.plant(scenery.lamp_post(), x, y, shadow=1, yaw=0)
    _garden(land, 22, 44, 8, 3)
    for kind, x, y, size in ((PINK, 38.5, 23.5, 1.3), (PINK, 23.5, 14.5, 1.1), (GREEN, 39.5, 15.5, 1.1), (PINK, 53.5, 27.5, 1), (PINE, 64.5, 17.5, 1),
                             (RED, 63.5, 33.5, 1.1), (GREEN, 10.5, 22.5, 1), (RED, 9.5, 35.5, 1), (PINK, 65.5, 38.5, 1), (GREEN, 19.5, 49.5, 1)):
        _tree(land, kind, x, y, size)
        if kind is PINK:
            land.effects.append((PETALS, x, y, 200))
    _wilderness(land, (GREEN, GREEN, PINE, PINE, PINK))
    return land


def field():
    land = Land("field", 84, 60, MEADOW, AFTERNOON,
                walkable=Region((7, (9, 30), (20, 30)), (13, (24, 21), (44, 17), (52, 30), (66, 43), (46, 45), (26, 42), (24, 21)),
                                (10, (30, 30), (46, 31)), (7, (56, 27), (72, 18), (74, 16))),
                roads=Region((1.5, (4, 30.5), (18, 31), (32, 29), (44, 32), (58, 28), (70, 21), (74.5, 13)), (1, (52, 30), (64, 42)), (4, (66, 44))),
                water=Region((5, (43, 49), (49, 50))), hills=[(44, 13, 11, 170), (33, 36, 6, 36)])
    land.put(scenery.gate(), 4, 30.5, 90)
    land.obstacles |= {(x, y) for x in (3, 4) for y in (27, 33)}
    for x, y, yaw in ((73, 38, 40), (75, 46, 100), (66, 35.5, 0)):
        land.plant(scenery.tent(), x, y, 2.2, 3.4, 0xE0C898, yaw=yaw)
    land.plant(scenery.brazier(), 70.5, 37.5, shadow=1)
    land.effects.append((FLAMES, 70.5, 37.5, 80))
    for x, y, size in ((70.5, 11.5, 2.8), (78.5, 12.5, 2.8), (74.5, 9, 4), (36.5, 24.5, 1.5), (57.5, 20.5, 1.3), (15.5, 24.5, 1.2), (37.5, 45.5, 1.2)):
        land.plant(scenery.rock(), x, y, size * .9, 1.6, 0xA4A0A4, size)
    land.tint(74.5, 12.5, 4, 0x201C34, .8)
    for kind, x, y, size in ((RED, 44.5, 12.5, 1.6), (GREEN, 32.5, 14.5, 1.1), (PINE, 53.5, 15.5, 1), (GREEN, 15.5, 43.5, 1), (RED, 38.5, 38.5, 1),
                             (PINE, 60.5, 21.5, 1), (RED, 56.5, 47.5, 1.1), (GREEN, 15.5, 17.5, 1), (PINE, 39.5, 22.5, .9)):
        _tree(land, kind, x, y, size)
    _wilderness(land, (GREEN, PINE, PINE, RED))
    return land


def cave():
    way = (12, 12), (23, 12), (34, 18), (26, 28), (14, 36), (18, 42.5), (26, 42.5), (33, 47)
    land = Land("cave", 48, 60, CAVERN, GLOOM, wall_height=130, roads=Region((1.3, *way), (6, (33, 47))),
                walkable=Region((8.5, (12, 12)), (8.5, (34, 18)), (8, (14, 36)), (10, (34, 47)), (3, *way)))
    _special_area(land, 2, 10, 10, 3)
    _pave(land, 33, 47, 5.6, 0x847C98, 0x9C4850)
    land.barriers = {(23, y): 1 for y in range(37, 48)}
    for x, y in ((7.5, 7.5), (14.5, 5.5), (30.5, 11.5), (41.5, 19.5), (7.5, 34.5), (28.5, 39.5), (39.5, 39.5), (42.5, 50.5), (27.5, 54.5)):
        land.plant(scenery.brazier(), x, y, mark=0xFFA040)
        land.tint(x, y, 5, 0xF0A058, .6)
        land.effects.append((FLAMES, x, y, 80))
    chance, spike, boulder = land.random, scenery.stalagmite(), scenery.rock(0x403858, 0x8078A0)
    for x, y in land.scatter(2, lambda x, y: .4 < land.walkable.distance(x, y) < 1.8):
        if chance.random() < .22:
            color = chance.choice((0x58D8F8, 0xB880FF))
            land.plant(scenery.crystals(color), x, y, .3, mark=color, size=chance.uniform(.9, 1.5), material="glow")
            land.tint(x, y, 3.6, color, .4)
        else:
            land.put(chance.choice((spike, boulder, boulder)), x, y, chance.uniform(0, 360), chance.uniform(.7, 1.3))
    for x, y in land.scatter(3, land.is_meadow):
        land.put(boulder, x, y, chance.uniform(0, 360), chance.uniform(.1, .22))
    return land


def sauna():
    """A shallow pool with steam over it, so that one walks through."""
    land = Land("sauna", 44, 44, MEADOW, EVENING, walkable=Region((13, (22, 20)), (6, (22, 28), (22, 37))), water=Region((9.5, (22, 20))),
                roads=Region((1.5, (22, 30), (22, 42)), (3.4, (22, 34))), bed=-32)
    land.build(partial(scenery.house, tiles=scenery.JADE_TILES, posts=scenery.LACQUER), 22, 4, 10, 5, mark=scenery.JADE_TILES)
    land.put(scenery.gate(), 22, 41)
    land.obstacles |= {(x, y) for x in (19, 25) for y in (41,)}
    for x, y in ((17.5, 33.5), (26.5, 33.5)):
        land.plant(scenery.lamp_post(), x, y, shadow=1, yaw=0)
    stone = scenery.rock(0x8C8494, 0xD8D0C8)
    for step in range(34):  # the rim, open in the south
        angle = 2 * pi * (step + .5) / 34
        if cos(angle) < .93:
            land.put(stone, 22 + 10.3 * sin(angle), 20 + 10.3 * cos(angle), step * 50, .42)
    for kind, x, y in ((PINK, 10.5, 10.5), (PINK, 34.5, 11.5), (RED, 7.5, 17.5), (RED, 36.5, 17.5)):
        _tree(land, kind, x, y)
    for x, y in ((18, 16), (26, 17), (22, 24)):
        land.effects.append((STEAM, x, y, 30))
    _wilderness(land, (PINK, RED, GREEN))
    return land


def wedding():
    """The red way leads from the gate to the altar."""
    land = Land("wedding", 48, 52, FEAST, MORNING, walkable=Region((15, (24, 22), (24, 31)), (5, (24, 38), (24, 46))),
                roads=Region((1.3, (24, 12), (24, 50)), (1.3, (13, 27), (35, 27))))
    _pave(land, 24, 27, 5.6, 0xE8DCC8, 0xD86878)
    land.plant(scenery.altar(), 24, 10.5, 3.2, 4, 0xE85880, yaw=0)
    land.put(scenery.gate(), 24, 48)
    land.obstacles |= {(x, 48) for x in (21, 27)}
    for y, aside in ((10, 4.4), (22.5, 2.5), (34.5, 2.5), (40.5, 2.5)):  # none where the couple bows
        for x in (24 - aside, 24 + aside):
            land.plant(scenery.lamp_post(), x, y, shadow=1, yaw=0)
    for x, y in ((13, 20), (35, 20), (13, 35)):
        _pave(land, x, y, 2.4, 0xE8DCC8, 0xD8B868)
    for x, y in ((11.5, 14.5), (36.5, 14.5), (10.5, 28.5), (37.5, 25.5)):
        _tree(land, PINK, x, y, 1.1)
        land.effects.append((PETALS, x, y, 200))
    _wilderness(land, (PINK, PINK, GREEN))
    return land


def arena():
    """Round, with a gate on each side and a place for a column in each quarter."""
    land = Land("arena", 48, 48, CLIFF, AFTERNOON, walkable=Region((19, (24, 24))), roads=Region((1.4, (5, 24), (43, 24)), (1.4, (24, 5), (24, 43)),
                                                                                                 (5, (24, 24))), wall_height=130)
    _pave(land, 24, 24, 5.4, 0xD8CCB8, 0xB84840)
    for index, (x, y) in enumerate(((24, 4.5), (43.5, 24), (24, 43.5), (4.5, 24))):
        land.put(scenery.spirit_gate(), x, y, 90 * index)
    for x, y in ((15, 15), (33, 15), (15, 33), (33, 33)):
        _pave(land, x, y, 2.6, 0xE0D4C0, 0x5878A8)
    for step in range(16):
        angle = 2 * pi * (step + .5) / 16
        x, y = 24 + 18.2 * sin(angle), 24 + 18.2 * cos(angle)
        land.plant(scenery.brazier(), x, y, .7, 1, 0xFFA040)
        if step % 4 == 1:
            land.effects.append((FLAMES, x, y, 80))
    chance, boulder = land.random, scenery.rock(0x5C5470, 0xA098B0)
    for x, y in land.scatter(2, lambda x, y: .5 < land.walkable.distance(x, y) < 3 and min(abs(x - 24), abs(y - 24)) > 4):
        land.put(boulder, x, y, chance.uniform(0, 360), chance.uniform(.8, 1.8))
    land.ring_with_peaks()
    return land


MAPS = village, field, cave, sauna, wedding, arena
