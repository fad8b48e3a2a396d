"""Writes shapes, figures and clips as binary glTF, whose x runs the other way."""

import json
import struct
from array import array

from figure import REST, SHIFT
from space import add, cross, dot, sub, turn

FLOAT, BYTE, SHORT = ("f", 5126), ("B", 5121), ("H", 5123)
WIDTHS = {"SCALAR": 1, "VEC3": 3, "VEC4": 4, "MAT4": 16}
KEYS_A_SECOND, MOST_KEYS = 30, 40
MATERIALS = {
    "solid": {},
    "glow": {"extensions": {"KHR_materials_unlit": {}}},
    "water": {"alphaMode": "BLEND", "extras": {"shader": "Water"}},
}


def _mirrored(point):
    return -point[0], point[1], point[2]


def _outward(triangle, points, normals):
    a, b, c = triangle
    facing = cross(sub(points[b], points[a]), sub(points[c], points[a]))
    return triangle if dot(facing, add(add(normals[a], normals[b]), normals[c])) >= 0 else (a, c, b)


class Model:
    """All nodes hang below one, "model"."""

    def __init__(self):
        self._data = bytearray()
        self._materials = {}
        self._file = {"asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": [0]}], "nodes": [{"name": "model"}]}

    def node(self, name, parent=0, **fields):
        index = self._append("nodes", {"name": name, **fields})
        self._file["nodes"][parent].setdefault("children", []).append(index)
        return index

    def shape(self, name, shape, parent=0, material="solid", place=REST, turned=REST):
        x, y, z, w = turn(*turned)
        self.node(name, parent, mesh=self._mesh(shape, material), translation=_mirrored(place), rotation=(x, -y, -z, w))
        return self

    def figure(self, figure):
        joints = {}
        for name, (parent, place) in figure.bones.items():
            offset = sub(place, figure.bones[parent][1]) if parent else place
            joints[name] = self.node(name, joints.get(parent, 0), translation=_mirrored(offset))
        if figure.shape.corners:
            self._skin(figure, joints)
        for name, clip in figure.clips.items():
            self._clip(name, clip, joints)
        return self

    def bytes(self):
        text = json.dumps(self._file | {"buffers": [{"byteLength": len(self._data)}]}, separators=(",", ":")).encode()
        text += b" " * (-len(text) % 4)
        body = struct.pack("<I4s", len(text), b"JSON") + text + struct.pack("<I4s", len(self._data), b"BIN") + self._data
        return struct.pack("<4sII", b"glTF", 2, 12 + len(body)) + body

    def _append(self, kind, entry):
        self._file.setdefault(kind, []).append(entry)
        return len(self._file[kind]) - 1

    def _accessor(self, rows, shape, number=FLOAT, bounded=False, **fields):
        values = array(number[0], rows if shape == "SCALAR" else [value for row in rows for value in row])
        raw, width = values.tobytes(), WIDTHS[shape]
        view = self._append("bufferViews", {"buffer": 0, "byteOffset": len(self._data), "byteLength": len(raw)})
        self._data += raw + bytes(-len(raw) % 4)
        if bounded:
            fields |= {name: [pick(values[i::width]) for i in range(width)] for name, pick in (("min", min), ("max", max))}
        return self._append("accessors", {"bufferView": view, "componentType": number[1], "count": len(rows), "type": shape, **fields})

    def _material(self, name):
        if name not in self._materials:
            self._materials[name] = self._append(
                "materials", {"name": name, "pbrMetallicRoughness": {"metallicFactor": 0}, **MATERIALS[name]})
            if name == "glow":
                self._file["extensionsUsed"] = list(MATERIALS[name]["extensions"])
        return self._materials[name]

    def _mesh(self, shape, material, **attributes):
        points, normals = ([_mirrored(corner[part]) for corner in shape.corners] for part in (0, 1))
        colors = [[round(255 * part) for part in (*color, 1)[:4]] for _, _, color in shape.corners]
        indices = [index for triangle in shape.triangles for index in _outward(triangle, points, normals)]
        attributes |= {"POSITION": self._accessor(points, "VEC3", bounded=True), "NORMAL": self._accessor(normals, "VEC3"),
                       "COLOR_0": self._accessor(colors, "VEC4", BYTE, normalized=True)}
        return self._append("meshes", {"primitives": [
            {"attributes": attributes, "indices": self._accessor(indices, "SCALAR", SHORT), "material": self._material(material)}]})

    def _skin(self, figure, joints):
        order = {name: index for index, name in enumerate(joints)}
        mesh = self._mesh(figure.shape, "solid",
                          JOINTS_0=self._accessor([(order[a], order[b] if share else 0, 0, 0) for a, b, share in figure.weights], "VEC4", BYTE),
                          WEIGHTS_0=self._accessor([(1 - share, share, 0, 0) for _, _, share in figure.weights], "VEC4"))
        unbind = [(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, -y, -z, 1) for _, (x, y, z) in figure.bones.values()]
        skin = self._append("skins", {"joints": list(joints.values()), "inverseBindMatrices": self._accessor(unbind, "MAT4")})
        self.node("skin", mesh=mesh, skin=skin)

    def _clip(self, name, clip, joints):
        """A bone that the clip doesn't name is held at rest, so that no other clip's pose lingers."""
        steps = min(round(clip.seconds * KEYS_A_SECOND), MOST_KEYS)
        poses = [clip.pose(step / steps) for step in range(steps + 1)]
        times = self._accessor([clip.seconds * step / steps for step in range(steps + 1)], "SCALAR", bounded=True)
        ends = self._accessor([0, clip.seconds], "SCALAR", bounded=True)
        tracks = [("root", "translation", "VEC3", [_mirrored(pose.get(SHIFT, REST)) for pose in poses])]
        for bone in joints:
            if not bone.endswith("Point"):
                turns = (turn(*pose.get(bone, REST)) for pose in poses)
                tracks.append((bone, "rotation", "VEC4", [(x, -y, -z, w) for x, y, z, w in turns]))
        samplers = [{"input": times, "output": self._accessor(keys, shape)} if len(set(keys)) > 1 else
                    {"input": ends, "output": self._accessor(keys[:2], shape)} for _, _, shape, keys in tracks]
        channels = [{"sampler": index, "target": {"node": joints[bone], "path": path}}
                    for index, (bone, path, _, _) in enumerate(tracks)]
        self._append("animations", {"name": name, "samplers": samplers, "channels": channels})
