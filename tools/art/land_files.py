"""The three files of a map: terrain, grid and picture."""

import struct
import zlib
from collections import defaultdict

import scenery
from gltf import Model
from land import CELL, WATER_LEVEL
from shapes import Shape, join
from space import ease, rgb, unit

PIECE = 16  # cells; each piece is drawn or left out as a whole
OUTSKIRTS = (2, 4, 7, 11, 16, 23, 32, 44)  # lines of the ground beyond the grid, ever coarser
PIXELS_A_CELL = 9
BLOCKED = -0x8000


def _lines(cells):
    return [-far for far in reversed(OUTSKIRTS)] + list(range(cells + 1)) + [cells + far for far in OUTSKIRTS]


def _sheet(xs, ys, corner, wanted=lambda corners: True):
    """Each cell is cut along the diagonal that the game takes for the height of a point."""
    corners = [corner(x, y) for x in xs for y in ys]
    firsts = [column * len(ys) + row for column in range(len(xs) - 1) for row in range(len(ys) - 1)]
    triangles = [(first, first + beside, first + len(ys) + 1) for first in firsts for beside in (1, len(ys))]
    return Shape(corners, [triangle for triangle in triangles if wanted([corners[i] for i in triangle])])


def _pieces(land):
    xs, ys = _lines(land.width), _lines(land.height)
    for column in range(0, len(xs) - 1, PIECE):
        for row in range(0, len(ys) - 1, PIECE):
            yield f"{column // PIECE}_{row // PIECE}", xs[column:column + PIECE + 1], ys[row:row + PIECE + 1]


def terrain(land):
    height = land.ground_height

    def ground(x, y):
        normal = unit((height(x - 1, y) - height(x + 1, y), 2 * CELL, height(x, y + 1) - height(x, y - 1)))
        return (x * CELL, height(x, y), -y * CELL), normal, land.ground_color(x, y)

    def water(x, y):
        opacity = .78 * ease(height(x, y), WATER_LEVEL + 12, WATER_LEVEL - 24)
        return (x * CELL, WATER_LEVEL, -y * CELL), (0, 1, 0), (*rgb(0x58B8D8), opacity)

    model = Model()
    underfoot = model.node("ground")
    for name, xs, ys in _pieces(land):
        model.shape("ground_" + name, _sheet(xs, ys, ground), underfoot)
        surface = _sheet(xs, ys, water, lambda corners: any(color[3] for _, _, color in corners))
        if surface.triangles:
            model.shape("water_" + name, surface, material="water")
    if land.bridge:
        west, east, y = land.bridge
        middle = (west + east) / 2
        deck = scenery.bridge((east - west) * CELL, 3.3 * CELL, lambda x: land.deck_height(middle + x / CELL))
        model.shape("bridge", deck.at(middle * CELL, 0, -y * CELL), underfoot)
    groups = defaultdict(list)
    for shape, material, x, y in land.things:
        groups[material, int(x // PIECE), int(y // PIECE)].append(shape)
    for (material, column, row), shapes in sorted(groups.items()):
        model.shape(f"{material}_{column}_{row}", join(shapes), material=material)
    return model.bytes()


def grid(land):
    cells = zlib.compress(b"".join(
        struct.pack("<hhi12x4B", land.way_cost(x, y), BLOCKED if land.is_blocked(x, y) else 0, round(land.walking_height(x, y) * 1000),
                    land.is_water(x, y), land.barriers.get((x, y), 0), land.special_areas.get((x, y), 0), 0)
        for x in range(land.width) for y in range(land.height)))
    return struct.pack("<20sHH8x4i8x", b"GameMap3D", land.width, land.height, len(cells),
                       land.width * CELL, land.height * CELL, 0) + cells


def _strokes(region, color, wider=0):
    for radius, *points in region.strokes:
        if len(points) == 1:
            yield f'<circle cx="{points[0][0]}" cy="{points[0][1]}" r="{radius + wider}" fill="#{color:06X}"/>'
        else:
            yield (f'<path d="M{"L".join(f"{x} {y}" for x, y in points)}" fill="none" stroke="#{color:06X}" '
                   f'stroke-width="{2 * (radius + wider)}"/>')


def _mark(color, x, y, size):
    paint = f'fill="#{color:06X}" stroke="#20281C" stroke-opacity=".45" stroke-width=".18"'
    if not isinstance(size, tuple):
        return f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{size:.1f}" {paint}/>'
    width, depth = size
    return (f'<rect x="{x - width / 2}" y="{y - depth / 2}" width="{width}" height="{depth}" rx=".4" {paint}/>'
            f'<rect x="{x - width / 2}" y="{y - depth / 2}" width="{width}" height="{depth / 2}" fill="#FFFFFF" opacity=".2"/>')


def picture(land):
    palette = land.palette
    hills = [f'<circle cx="{x}" cy="{y}" r="{radius * share:.1f}" fill="#F8F0B0" opacity=".2"/>'
             for x, y, radius, _ in land.hills for share in (.85, .6, .35)]
    return "\n".join([
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{land.width * PIXELS_A_CELL}" height="{land.height * PIXELS_A_CELL}" '
        f'stroke-linecap="round" stroke-linejoin="round"><g transform="scale({PIXELS_A_CELL})">',
        f'<rect width="{land.width}" height="{land.height}" fill="#{palette.beyond:06X}"/>',
        *_strokes(land.walkable, palette.wall, 1.2), *_strokes(land.walkable, palette.patches), *hills,
        *_strokes(land.roads, palette.road), *_strokes(land.water, palette.road, .7), *_strokes(land.water, 0x68BCDC),
        *_strokes(land.water, 0x4CA0CC, -1.2), *_strokes(land.islands, palette.road),
        *(_mark(*mark) for mark in land.marks), "</g></svg>"])
