#pragma once

#include "engine/assets/asset.h"
#include "engine/base/math.h"

#include <memory>
#include <optional>

namespace engine {

struct Vertex {
    Vec3 position, normal{0, 1, 0};
    Vec2 uv, lightUv;  // from the picture's lower left corner
    std::array<uint8_t, 4> color{255, 255, 255, 255};
    std::array<uint8_t, 4> joints{}, weights{255, 0, 0, 0};
};

// The triangles of a mesh. They never change, so that the graphics card can keep a copy.
struct Geometry {
    struct Part {  // the indices of the triangles that one material covers
        uint32_t first = 0, count = 0;
    };
    struct Joint {
        Transform fromMesh;
        Bounds reach;  // the box around the vertices that it moves, in the joint's own space
    };
    static constexpr size_t mostJoints = 64;

    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;  // clockwise, seen from the front
    std::vector<Part> parts;
    std::vector<Joint> joints;
    Bounds bounds;

    void measure();  // computes the bounds and each joint's reach
    std::optional<float> hit(const Ray& ray) const;
};

// A shape that several renderers may share. To change it for one of them, give that one a copy.
class Mesh : public Asset {
public:
    Mesh();
    explicit Mesh(Geometry geometry);
    static Ref<Mesh> shape(std::string_view name);  // "quad", "flat" or "box", of size 1
    Ref<Mesh> copy() const;

    int vertexCount() const { return int(geometry_->vertices.size()); }
    const Bounds& bounds() const { return geometry_->bounds; }
    List<Vec2> uv() const;
    void setUv(const List<Vec2>& uv);  // one for each vertex
    List<Color> colors() const;
    void setColors(const List<Color>& colors);

    const std::shared_ptr<const Geometry>& geometry() const { return geometry_; }

private:
    std::shared_ptr<const Geometry> geometry_;
};

std::array<uint8_t, 4> toBytes(Color color);
Bounds transformed(const Bounds& box, const Transform& by);

}
