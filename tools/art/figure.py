"""A figure is shapes on bones; a clip is poses in time."""

from math import cos, pi, sin

from shapes import Shape
from space import ease, mix, times

REST = (0, 0, 0)
SHIFT = "shift"  # in a pose: how far the whole figure is moved


class Figure:
    """Bones are rows of name: (parent, place), placed as the figure stands, the first one the root."""

    def __init__(self, bones):
        self.bones = dict(bones)
        self.shape = Shape()
        self.weights = []  # for each corner: (bone, other bone, the other's share)
        self.clips = {}

    def add(self, bone, shape, follow=None):
        """`follow` gives for a point another bone and how much the point goes with it."""
        self.shape += shape
        self.weights += [(bone, *(follow(point) if follow else (bone, 0)))
                         for point, _, _ in shape.corners]

    def add_pair(self, bone, shape):
        """A shape of the right side, and its mirror image."""
        self.add(bone + "R", shape)
        self.add(bone + "L", shape.mirrored())

    def resized(self, factor):
        self.bones = {name: (parent, times(place, factor)) for name, (parent, place) in self.bones.items()}
        self.shape = self.shape.scaled(factor)
        return self

    def set_back(self, way):
        """A long one, whose foes stand as near to its place as to any other's, has its head nearer to it."""
        self.bones = {name: (parent, (x, y, z - way) if parent else (x, y, z)) for name, (parent, (x, y, z)) in self.bones.items()}
        self.shape = self.shape.at(z=-way)
        return self


def paired_bones(bones):
    """Each bone whose name ends with R gets its twin L."""
    whole = dict(bones)
    for name, (parent, (x, y, z)) in bones.items():
        if name.endswith("R"):
            whole[name[:-1] + "L"] = (parent[:-1] + "L" if parent.endswith("R") else parent, (-x, y, z))
    return whole


def both(**turns):
    """A pose from that of the right side."""
    return {bone + side: (x, y * sign, z * sign) for bone, (x, y, z) in turns.items()
            for side, sign in (("R", 1), ("L", -1))}


class Clip:
    """`pose` gives the bones' turns in degrees for a share of the length, 0 to 1."""

    def __init__(self, seconds, pose):
        self.seconds, self.pose = seconds, pose


def landmark(shape, height):
    """Something that stands still, with a place for its name above it."""
    figure = Figure({"root": (None, REST), "headBone": ("root", (0, height, 0))})
    figure.add("root", shape)
    figure.clips = {"idle": Clip(1, lambda share: {})}
    return figure


def keyed(seconds, *keys):
    """A clip that passes softly through (share, pose) keys, from the share 0 to 1."""
    def pose(share):
        (start, before), (end, after) = next(
            pair for pair in zip(keys, keys[1:]) if share <= pair[1][0])
        return {bone: mix(before.get(bone, REST), after.get(bone, REST), ease(share, start, end))
                for bone in sorted({*before, *after})}
    return Clip(seconds, pose)


def swaying(seconds, base, first, second=None):
    """A loop about a pose: `first` is added and taken away in turn, `second` a quarter later."""
    def pose(share):
        result = dict(base)
        for sway, amount in ((first, sin(2 * pi * share)), (second or {}, -cos(2 * pi * share))):
            for bone, turn in sway.items():
                result[bone] = tuple(a + b * amount for a, b in zip(result.get(bone, REST), turn))
        return result
    return Clip(seconds, pose)


def hopping(clip, height, hops=2):
    def pose(share):
        result = clip.pose(share)
        x, y, z = result.get(SHIFT, REST)
        return {**result, SHIFT: (x, y + height * abs(sin(pi * hops * share)), z)}
    return Clip(clip.seconds, pose)
