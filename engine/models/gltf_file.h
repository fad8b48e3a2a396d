#pragma once

#include "engine/assets/resource.h"
#include "engine/base/math.h"

#include <memory>

namespace tinygltf {
class Model;
}

namespace engine {

class AnimationClip;
class Material;
class Mesh;
class Node;
class Texture;
struct Geometry;

// A parsed glTF file, and the objects of the engine that are made of its pieces. Every number and
// index of the file is checked when it is read, and a wrong one throws a Fault.
class GltfFile {
public:
    GltfFile(const Bytes& content, std::span<const ResourceFile> beside);
    ~GltfFile();

    Ref<Node> build(const Text& name);

private:
    std::span<const uint8_t> view(int index) const;
    // Returns the values of an accessor as four numbers each. Missing ones are taken from 0, 0, 0,
    // 1. A matrix gives its four columns.
    std::vector<Vec4> read(int accessor, int leastWidth, int mostWidth);
    void spend(size_t values);

    void addNode(int index, const Ref<Node>& parent, int depth);
    void addRenderer(int index);
    Ref<AnimationClip> clip(int index);

    Ref<Mesh> mesh(int index, int skin);
    void addJoints(Geometry& geometry, int skin);
    void addPrimitive(Geometry& geometry, int mesh, size_t primitive);
    Ref<Material> material(int index, bool skinned);
    Ref<Texture> texture(int index);

    std::unique_ptr<tinygltf::Model> file_;
    size_t spent_ = 0;
    // The nodes by their numbers in the file; none for those outside the scene.
    std::vector<Ref<Node>> nodes_;
    Map<Text, int> names_;
    Map<int64_t, Ref<Mesh>> meshes_;
    Map<int, Ref<Material>> materials_;
    Map<int, Ref<Texture>> textures_;
};

// Returns the item that an index of the file names, or throws a Fault.
template<class T>
const T& itemAt(const std::vector<T>& items, int index, const char* kind)
{
    if (index < 0 || size_t(index) >= items.size())
        throw Fault("there is no " + Text(kind) + " " + std::to_string(index));
    return items[size_t(index)];
}

// Returns the numbers of a list in the file's text. There must be `count` of them, all finite, or
// none.
std::vector<float> checkedNumbers(const std::vector<double>& numbers, size_t count);

// These mirror x, because the file is right-handed and the world left-handed.
Vec3 mirroredPoint(Vec4 point);
Transform mirroredTransform(Vec4 x, Vec4 y, Vec4 z, Vec4 origin);

}
