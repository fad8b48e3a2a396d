"""One description of a map, in cells. Its terrain, its grid and its picture all follow from it."""

import random
from dataclasses import dataclass
from functools import cache
from math import cos, hypot, pi, sin

import scenery
from space import blend, ease, shade

CELL = 48
WATER_LEVEL, BED = -14, -62


class Region:
    """Strokes of (radius, point, point, ...)."""

    def __init__(self, *strokes):
        self.strokes = strokes
        self._legs = [(radius, x, y, to_x - x, to_y - y, (to_x - x) ** 2 + (to_y - y) ** 2 or 1) for radius, *points in strokes
                      for (x, y), (to_x, to_y) in zip(points, points[1:] or points)]
        self.distance = cache(self._distance)  # heights, colours and plants ask for the same places

    def _distance(self, x, y):
        """In cells; negative inside."""
        nearest = 99
        for radius, from_x, from_y, dx, dy, square in self._legs:
            along = ((x - from_x) * dx + (y - from_y) * dy) / square
            along = 0 if along < 0 else 1 if along > 1 else along
            away = hypot(x - from_x - dx * along, y - from_y - dy * along) - radius
            if away < nearest:
                nearest = away
        return nearest


@dataclass(frozen=True)
class Palette:
    ground: int
    patches: int  # lighter ground
    road: int
    wall: int  # the slope that bounds the map
    beyond: int


def ripple(x, y):
    """Smooth unevenness, about -1 to 1."""
    return (sin(x * .31 + 2 * sin(y * .17)) + sin(y * .37 + 2 * sin(x * .13 + 1)) + .6 * sin(x * .83 - y * .71)) / 2.6


class Land:
    def __init__(self, name, width, height, palette, air, walkable, roads=Region(), water=Region(), islands=Region(),
                 hills=(), wall_height=90, bridge=None, bed=BED):
        """Hills are (x, y, radius, height); the bridge is (west end, east end, y) of its middle line. One wades where the bed is higher than usual."""
        self.name, self.width, self.height, self.palette, self.air = name, width, height, palette, air
        self.walkable, self.roads, self.water, self.islands = walkable, roads, water, islands
        self.hills, self.wall_height, self.bridge, self.bed = hills, wall_height, bridge, bed
        self.random = random.Random(name)
        self.things = []  # (shape in its place, material, x, y)
        self.marks = []  # for the picture: (colour, x, y, radius or (width, depth))
        self.tints = {}  # grid point: [(colour, share)] of shadows and lamps
        self.obstacles, self.special_areas, self.barriers = set(), {}, {}
        self.effects = []  # (particles and look, x, y, height above the ground)
        self.ground_height = cache(self._ground_height)
        if bridge:
            self._rail_bridge()

    def shore_distance(self, x, y):
        return max(self.water.distance(x, y), -self.islands.distance(x, y))

    def _ground_height(self, x, y):
        outside, shore = self.walkable.distance(x, y), self.shore_distance(x, y)
        height = 7 * ripple(x, y) * ease(self.roads.distance(x, y), 0, 5)
        height += sum(top * ease(hypot(x - hill_x, y - hill_y), radius, radius * .22) for hill_x, hill_y, radius, top in self.hills)
        height += self.wall_height * ease(outside, -.2, 2.2) * (1 + .25 * ripple(y * 2, x * 2))
        height += ease(outside, 3, 24) * (190 + 90 * ripple(x * .5, y * .5))
        return height * ease(shore, 0, 3) + self.bed * ease(shore, .7, -1.7)

    def deck_height(self, x):
        west, east, _ = self.bridge
        return 3 + 44 * max(sin(pi * (x - west) / (east - west)), 0)

    def on_bridge(self, x, y):
        return bool(self.bridge) and self.bridge[0] <= x <= self.bridge[1] and abs(y - self.bridge[2]) <= 1.5

    def walking_height(self, x, y):
        return self.deck_height(x) if self.on_bridge(x, y) else self.ground_height(x, y)

    def is_blocked(self, x, y):
        on_edge = x in (0, self.width - 1) or y in (0, self.height - 1)
        return on_edge or (x, y) in self.obstacles or self.walkable.distance(x + .5, y + .5) > 0

    def is_water(self, x, y):
        return self.bed == BED and self.shore_distance(x + .5, y + .5) < -.8 and not self.on_bridge(x + .5, y + .5)

    def way_cost(self, x, y):
        """Paths keep to the roads, and would lead through a blocked cell that costs nothing."""
        if self.is_blocked(x, y):
            return 100
        if self.is_water(x, y):
            return 20
        return 0 if self.roads.distance(x + .5, y + .5) < 0 else 2

    def ground_color(self, x, y):
        palette, outside, shore = self.palette, self.walkable.distance(x, y), self.shore_distance(x, y)
        color = blend(palette.ground, palette.patches, ease(ripple(x * 1.3 + 9, y * 1.3), -.5, .7))
        color = blend(color, palette.road, ease(self.roads.distance(x, y) + .35 * ripple(x * 3, y * 3), .7, -.4))
        color = blend(color, palette.wall, ease(outside, -.6, .6))
        color = blend(color, palette.beyond, ease(outside, 1.6, 3))
        color = blend(color, palette.road, ease(shore, 1.3, .3))
        color = blend(color, 0x2C6C88, ease(shore, 0, -2))
        for tint, share in self.tints.get((x, y), ()):
            color = blend(color, tint, share)
        return shade(color, 1 + .035 * sin(x * 12.9 + y * y * 7.3))

    def put(self, shape, x, y, yaw=0, size=1, material="solid", height=None):
        """Something that doesn't stand in the way."""
        height = self.ground_height(x, y) if height is None else height
        shape = shape if size == 1 else shape.scaled(size)
        self.things.append(((shape.turned(y=yaw) if yaw else shape).at(x * CELL, height, -y * CELL), material, x, y))

    def plant(self, shape, x, y, radius=.7, shadow=0, mark=None, size=1, yaw=None, material="solid"):
        """Something round that blocks the cells within its radius."""
        self.put(shape, x, y, self.random.uniform(0, 360) if yaw is None else yaw, size, material)
        self.obstacles |= {cell for cell in self.cells_near(x, y, radius) if hypot(cell[0] + .5 - x, cell[1] + .5 - y) <= radius}
        if shadow:
            self.tint(x + .5, y - .4, shadow * size, 0x183038, .42)
        if mark:
            self.marks.append((mark, x, y, max(radius, shadow * size * .5)))

    def build(self, draw, x, y, width, depth, yaw=0, mark=scenery.SLATE):
        """A building about (x, y), drawn as large as the cells that it blocks."""
        self.put(draw(width * CELL, depth * CELL), x, y, yaw)
        if yaw % 180:
            width, depth = depth, width
        reach = max(width, depth)
        for cell in self.cells_near(x, y, reach):
            if abs(cell[0] + .5 - x) < width / 2 and abs(cell[1] + .5 - y) < depth / 2:
                self.obstacles.add(cell)
            beside = max(abs(cell[0] - x - .6) - width / 2, abs(cell[1] - y + .5) - depth / 2)
            self.tints.setdefault(cell, []).append((0x183038, .45 * ease(beside, 1.6, 0)))
        self.marks.append((mark, x, y, (width, depth)))

    def tint(self, x, y, radius, color, share):
        for point in self.cells_near(x, y, radius):
            self.tints.setdefault(point, []).append((color, share * ease(hypot(point[0] - x, point[1] - y), radius, radius * .25)))

    def scatter(self, spacing, fits, margin=0):
        """Places about so far apart for which fits(x, y) holds."""
        for column in range(-margin, self.width + margin, spacing):
            for row in range(-margin, self.height + margin, spacing):
                x, y = (start + self.random.uniform(.1, .9) * spacing for start in (column, row))
                if fits(x, y):
                    yield x, y

    def is_meadow(self, x, y):
        return self.roads.distance(x, y) > .8 and self.shore_distance(x, y) > 1.2 and not self.is_blocked(int(x), int(y))

    def ring_with_peaks(self):
        count = 18
        for index in range(count):
            angle, away = 2 * pi * index / count, self.random.uniform(30, 40)
            self.put(scenery.peak(), self.width / 2 + (self.width / 2 + away) * sin(angle),
                     self.height / 2 + (self.height / 2 + away) * cos(angle), index * 50, self.random.uniform(.7, 1.3), height=0)

    @staticmethod
    def cells_near(x, y, reach):
        return [(a, b) for a in range(int(x - reach) - 1, int(x + reach) + 2) for b in range(int(y - reach) - 1, int(y + reach) + 2)]

    def _rail_bridge(self):
        west, east, y = self.bridge
        self.obstacles |= {(x, int(y + side)) for x in range(west, east) for side in (-2, 2)}
        self.marks.append((0xB88850, (west + east) / 2, y, (east - west, 3)))
