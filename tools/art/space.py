"""Points, turns and colours as plain tuples: x to the right, y up, z ahead."""

from math import cos, radians, sin, sqrt


def add(a, b):
    return a[0] + b[0], a[1] + b[1], a[2] + b[2]


def sub(a, b):
    return a[0] - b[0], a[1] - b[1], a[2] - b[2]


def times(a, factor):
    return a[0] * factor, a[1] * factor, a[2] * factor


def dot(a, b):
    return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]


def cross(a, b):
    return a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]


def unit(a):
    length = sqrt(dot(a, a))
    return times(a, 1 / length) if length > 1e-9 else (0, 1, 0)


def mix(a, b, share):
    return tuple(x + (y - x) * share for x, y in zip(a, b))


def ease(value, start=0, end=1):
    """0 at the start and 1 at the end, softly."""
    share = min(max((value - start) / (end - start), 0), 1)
    return share * share * (3 - 2 * share)


def turn(x=0, y=0, z=0):
    """The quaternion that rolls about z, tips forward about x and turns right about y (degrees)."""
    (sx, cx), (sy, cy), (sz, cz) = ((sin(radians(a) / 2), cos(radians(a) / 2)) for a in (x, y, z))
    return (cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz,
            cy * cx * sz - sy * sx * cz, cy * cx * cz + sy * sx * sz)


def rotate(quaternion, point):
    twice = times(cross(quaternion, point), 2)
    return add(add(point, times(twice, quaternion[3])), cross(quaternion, twice))


def rgb(color):
    """0xRRGGBB as three shares; shares stay as they are."""
    if isinstance(color, int):
        return (color >> 16) / 255, (color >> 8 & 255) / 255, (color & 255) / 255
    return color


def blend(a, b, share):
    return mix(rgb(a), rgb(b), share)


def shade(color, light):
    return tuple(min(part * light, 1) for part in rgb(color))
