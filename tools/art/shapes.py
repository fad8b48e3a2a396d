"""The few shapes that everything is put together from. Colours lie on the corners."""

from math import cos, pi, sin

from space import add, blend, cross, dot, rgb, rotate, sub, times, turn, unit


class Shape:
    """Corners of (point, normal, colour) and triangles; each change gives a new shape."""

    def __init__(self, corners=(), triangles=()):
        self.corners, self.triangles = list(corners), list(triangles)

    def __add__(self, other):
        return join((self, other))

    def at(self, x=0, y=0, z=0):
        return Shape([((p[0] + x, p[1] + y, p[2] + z), n, c) for p, n, c in self.corners],
                     self.triangles)

    def turned(self, x=0, y=0, z=0):
        turning = turn(x, y, z)
        (ax, ay, az), (bx, by, bz), (cx, cy, cz) = (rotate(turning, axis) for axis in ((1, 0, 0), (0, 1, 0), (0, 0, 1)))
        return Shape([((px * ax + py * bx + pz * cx, px * ay + py * by + pz * cy, px * az + py * bz + pz * cz),
                       (nx * ax + ny * bx + nz * cx, nx * ay + ny * by + nz * cy, nx * az + ny * bz + nz * cz), color)
                      for (px, py, pz), (nx, ny, nz), color in self.corners], self.triangles)

    def scaled(self, x, y=None, z=None):
        y, z = (x, x) if y is None else (y, z)
        return Shape([((p[0] * x, p[1] * y, p[2] * z), unit((n[0] / x, n[1] / y, n[2] / z)), c)
                      for p, n, c in self.corners], self.triangles)

    def mirrored(self):
        return self.scaled(-1, 1, 1)

    def paired(self):
        return self + self.mirrored()

    def around(self, count):
        return join(self.turned(y=360 * i / count) for i in range(count))

    def faceted(self):
        """With hard edges."""
        corners = []
        for triangle in self.triangles:
            a, b, c = (self.corners[i] for i in triangle)
            normal = unit(cross(sub(b[0], a[0]), sub(c[0], a[0])))
            if dot(normal, add(add(a[1], b[1]), c[1])) < 0:
                normal = times(normal, -1)
            corners += [(point, normal, color) for point, _, color in (a, b, c)]
        return Shape(corners, [(i, i + 1, i + 2) for i in range(0, len(corners), 3)])

    def roughened(self, amount, seed=0):
        def moved(p):
            key = p[0] * .37 + p[1] * .71 + p[2] * .53 + seed
            return add(p, times((sin(key * 3.1), sin(key * 4.7 + 1), sin(key * 2.3 + 2)), amount))
        return Shape([(moved(p), n, c) for p, n, c in self.corners], self.triangles).faceted()


def join(shapes):
    whole = Shape()
    for shape in shapes:
        first = len(whole.corners)
        whole.corners += shape.corners
        whole.triangles += [(a + first, b + first, c + first) for a, b, c in shape.triangles]
    return whole


def _skin_over(rings):
    """The surface through rings of equally many corners; a ring may shrink to a point."""
    sides, triangles = len(rings[0]), []
    corners = [corner for ring in rings for corner in ring]
    for first in range(0, len(corners) - sides, sides):
        for side in range(sides):
            a, b = first + side, first + (side + 1) % sides
            triangles += [(a, b, b + sides), (a, b + sides, a + sides)]
    return Shape(corners, [t for t in triangles if len({corners[i][0] for i in t}) == 3])


def lathe(profile, sides=10):
    """Rows of (radius, height[, colour]) from below, turned about y. A colour holds until the next."""
    rings, color = [], None
    for index, (radius, height, *own) in enumerate(profile):
        color = rgb(own[0]) if own else color
        below, above = profile[max(index - 1, 0)], profile[min(index + 1, len(profile) - 1)]
        out, up = above[1] - below[1], below[0] - above[0]
        angles = [2 * pi * (side + .5) / sides for side in range(sides)]
        rings.append([((radius * sin(a), height, radius * cos(a)),
                       unit((out * sin(a), up, out * cos(a))), color) for a in angles])
    return _skin_over(rings)


def ball(radius, color, top=None, sides=8):
    """The radius is one number or three; the colour may pass into another at the top."""
    rows = max(sides * 2 // 3, 2)
    profile = [(round(sin(pi * row / rows), 6), -cos(pi * row / rows),
                blend(color, color if top is None else top, row / rows)) for row in range(rows + 1)]
    return lathe(profile, sides).scaled(*(radius if isinstance(radius, tuple) else (radius,)))


def tube(path, sides=6):
    """Rows of (x, y, z, radius[, colour]) with closed ends. A colour holds until the next."""
    rings, color, across = [], None, (1, .013, .007)
    for index, row in enumerate(path):
        color = rgb(row[4]) if len(row) > 4 else color
        along = unit(sub(path[min(index + 1, len(path) - 1)], path[max(index - 1, 0)]))
        up = unit(cross(along, across))
        across = cross(up, along)
        normals = [add(times(across, cos(2 * pi * side / sides)), times(up, sin(2 * pi * side / sides)))
                   for side in range(sides)]
        if index == 0:
            rings.append([(row[:3], times(along, -1), color)] * sides)
        rings.append([(add(row, times(normal, row[3])), normal, color) for normal in normals])
    return _skin_over(rings + [[(row[:3], along, color)] * sides])


def strip(path):
    """A band of cloth, seen from both sides: rows of (middle, way from there to its edge, colour)."""
    def side(facing):
        corners = []
        for index, (middle, half, color) in enumerate(path):
            along = sub(path[min(index + 1, len(path) - 1)][0], path[max(index - 1, 0)][0])
            normal = times(unit(cross(along, half)), facing)
            corners += [(add(add(middle, times(half, end)), times(normal, .3)), normal, rgb(color)) for end in (-1, 0, 1)]
        firsts = [row * 3 + place for row in range(len(path) - 1) for place in (0, 1)]
        return Shape(corners, [t for a in firsts for t in ((a, a + 1, a + 3), (a + 1, a + 4, a + 3))])
    return side(1) + side(-1)


def face(points, normal, color):
    """A flat piece, seen from the side of its normal; all of it is in sight of its first point."""
    return Shape([(point, normal, rgb(color)) for point in points],
                 [(0, i, i + 1) for i in range(1, len(points) - 1)])


def box(width, height, depth, color):
    """Stands on the origin, and has no bottom."""
    x, z = width / 2, depth / 2
    ground = [(-x, -z), (x, -z), (x, z), (-x, z)]
    walls = [face([(a, 0, b), (c, 0, d), (c, height, d), (a, height, b)], unit((a + c, 0, b + d)), color)
             for (a, b), (c, d) in zip(ground, ground[1:] + ground[:1])]
    return join(walls + [face([(a, height, b) for a, b in ground], (0, 1, 0), color)])


def leaf(outline, thickness, color, edge=None):
    """An outline of (x, y), thick in its middle and sharp at its edge: a blade, a feather, an ear."""
    x, y = (sum(values) / len(outline) for values in zip(*outline))
    rim = color if edge is None else edge
    sides = [Shape([((x, y, z * thickness / 2), (0, 0, z), rgb(color))] +
                   [((a, b, 0), (0, 0, z), rgb(rim)) for a, b in outline],
                   [(0, i + 1, (i + 1) % len(outline) + 1) for i in range(len(outline))])
             for z in (-1, 1)]
    return join(sides).faceted()


def disc(radius, color, sides=8):
    return face([(radius * sin(2 * pi * i / sides), 0, radius * cos(2 * pi * i / sides))
                 for i in range(sides)], (0, 1, 0), color)
