/*
 * Builds a small skinned and animated glTF model in memory. The constructor parses a JSON text
 * that already refers to accessors 0 to 7, then calls add() eight times, so the order of those
 * calls decides which numbers each reference gets. Each add() extends the byte buffer and the JSON
 * together, and files() turns both into the two files a loader reads.
 */
#include "tests/engine/test_model.h"

#include <cmath>

namespace engine {

TestModel::TestModel()
{
    json = nlohmann::json::parse(R"({
        "asset": {"version": "2.0"},
        "scenes": [{"nodes": [0, 2]}],
        "nodes": [{"name": "shoulder", "children": [1]},
                  {"name": "hand", "translation": [100, 0, 0]},
                  {"name": "sleeve", "mesh": 0, "skin": 0}],
        "meshes": [{"primitives": [{"attributes": {"POSITION": 0, "JOINTS_0": 1, "WEIGHTS_0": 2},
                                    "indices": 3, "material": 0}]}],
        "materials": [{"extensions": {"KHR_materials_unlit": {}}}],
        "skins": [{"joints": [0, 1], "inverseBindMatrices": 4}],
        "animations": [
            {"name": "raise", "samplers": [{"input": 5, "output": 6}],
             "channels": [{"sampler": 0, "target": {"node": 0, "path": "rotation"}}]},
            {"name": "reach", "samplers": [{"input": 5, "output": 7}],
             "channels": [{"sampler": 0, "target": {"node": 1, "path": "translation"}}]}]})");
    add({0, -10, 0, 100, -10, 0, 100, 10, 0, 0, 10, 0}, "VEC3");
    // The first and last corner follow joint 0, the two at x 100 follow joint 1.
    add({0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0}, "VEC4");
    add({1, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 1, 0, 0, 0}, "VEC4");
    add({0, 1, 2, 0, 2, 3}, "SCALAR");
    // The second matrix moves by -100 in x, which undoes the rest position of "hand", so the skin
    // keeps its shape until a bone moves.
    add({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0,    0, 0, 1,
         1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -100, 0, 0, 1},
        "MAT4");
    add({0, 1}, "SCALAR");
    // Quaternions in the order x, y, z, w: no turn, then a quarter turn around z, as the sine and
    // cosine of 45 degrees are both the root of 0.5.
    add({0, 0, 0, 1, 0, 0, std::sqrt(0.5f), std::sqrt(0.5f)}, "VEC4");
    add({100, 0, 0, 200, 0, 0}, "VEC3");
}

int TestModel::add(const std::vector<float>& numbers, const Text& type)
{
    // A vector type ends in its width, so "VEC3" gives '3' - '0' = 3.
    const size_t width = type == "SCALAR" ? 1 : type == "MAT4" ? 16 : size_t(type.back() - '0');
    // One buffer view and one accessor are added per call, so this number is the index of both.
    const auto index = int(json["accessors"].size());
    const size_t size = numbers.size() * sizeof(float);
    json["bufferViews"].push_back(
        {{"buffer", 0}, {"byteOffset", buffer.size()}, {"byteLength", size}});
    json["accessors"].push_back({{"bufferView", index},
                                 {"componentType", 5126},
                                 {"count", numbers.size() / width},
                                 {"type", type}});
    const auto* bytes = reinterpret_cast<const uint8_t*>(numbers.data());
    buffer.insert(buffer.end(), bytes, bytes + size);
    // Written anew in each call, because the length has grown.
    json["buffers"] = {{{"uri", "arm.bin"}, {"byteLength", buffer.size()}}};
    return index;
}

std::vector<ResourceFile> TestModel::files() const
{
    // The JSON is written out at the time of the call, so what a test changed in it before shows
    // in the file.
    return {textFile("arm.gltf", json.dump()), {"arm.bin", buffer}};
}

ResourceFile textFile(const Text& name, const Text& content)
{
    return {name, {content.begin(), content.end()}};
}

}
