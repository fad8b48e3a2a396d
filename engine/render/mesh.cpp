/*
 * Builds triangle geometry, tests rays against it and wraps it in meshes that can share it. A Mesh
 * measures its geometry when it takes it over and holds it as constant from then on; the setters
 * put a changed copy in its place. Geometry::hit relies on that measuring, as it tests the ray
 * against the bounds before it goes through the triangles.
 */
#include "engine/render/mesh.h"

#include <algorithm>

namespace engine {

namespace {

void addSquare(Geometry& geometry, Vec3 middle, Vec3 right, Vec3 up)
{
    const auto first = uint32_t(geometry.vertices.size());
    for (const Vec2 uv : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
        geometry.vertices.push_back(
            {middle + right * (uv.x - 0.5f) + up * (uv.y - 0.5f), cross(up, right), uv, uv});
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3})
        geometry.indices.push_back(first + corner);
}

// Each side of the box has four vertices of its own, 24 in all, since a vertex has only one
// normal. cross(up, right) / 2 moves each square half a unit along that normal.
Geometry geometryOf(std::string_view shape)
{
    constexpr Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};
    Geometry geometry;
    if (shape == "quad")
        addSquare(geometry, {}, x, y);
    else if (shape == "flat")
        addSquare(geometry, {}, x, z);
    else if (shape == "box")
        for (const auto& [right, up] : {std::pair{x, y}, {-x, y}, {z, y}, {-z, y}, {x, z}, {-x, z}})
            addSquare(geometry, cross(up, right) / 2, right, up);
    else
        throw NameFault("there is no shape '" + Text(shape) + "'");
    return geometry;
}

// Narrows the ray's range by the two planes of each axis; some range must be left at the end. From
// 0 with direction 2, a box from 2 to 3 gives 1 to 1.5. As `enter` starts at 0, boxes behind the
// ray are left out.
bool meets(const Ray& ray, const Bounds& box)
{
    float enter = 0, leave = INFINITY;
    for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        const float from = box.least.*axis - ray.origin.*axis, way = ray.direction.*axis;
        const float to = box.most.*axis - ray.origin.*axis;
        if (way == 0 && (from > 0 || to < 0))
            return false;
        if (way != 0) {
            enter = std::max(enter, std::min(from / way, to / way));
            leave = std::min(leave, std::max(from / way, to / way));
        }
    }
    // The slack is for flat boxes, where both values are equal but for rounding.
    return enter <= leave * 1.0001f;
}

// Solves for u and v, the shares of b and c in the point that is met, and for `at`, counted in
// lengths of the ray's direction. The sign of `facing` is not tested, so triangles are met from
// both sides.
std::optional<float> meetTriangle(const Ray& ray, Vec3 a, Vec3 b, Vec3 c)
{
    constexpr float seam = 1e-4f;  // widens the triangle a little, so that no ray slips between two
    const Vec3 across = cross(ray.direction, c - a), from = ray.origin - a;
    const float facing = dot(b - a, across);
    if (facing == 0)
        return std::nullopt;
    const Vec3 along = cross(from, b - a);
    const float u = dot(from, across) / facing, v = dot(ray.direction, along) / facing;
    const float at = dot(c - a, along) / facing;
    return u >= -seam && v >= -seam && u + v <= 1 + seam && at >= 0 ? std::optional(at)
                                                                    : std::nullopt;
}

}

void Geometry::measure()
{
    bounds = {};
    for (const Vertex& vertex : vertices) {
        bounds.include(vertex.position);
        // Vertices name joint 0 with full weight by default, so meshes without joints need the
        // check of the index.
        for (size_t i = 0; i < vertex.joints.size(); ++i)
            if (vertex.weights[i] > 0 && vertex.joints[i] < joints.size()) {
                Joint& joint = joints[vertex.joints[i]];
                joint.reach.include(joint.fromMesh.point(vertex.position));
            }
    }
}

std::optional<float> Geometry::hit(const Ray& ray) const
{
    std::optional<float> nearest;
    if (bounds.empty || !meets(ray, bounds))
        return nearest;
    const auto corner = [&](size_t i) { return vertices[indices[i]].position; };
    for (size_t i = 0; i + 2 < indices.size(); i += 3)
        if (const auto at = meetTriangle(ray, corner(i), corner(i + 1), corner(i + 2)))
            nearest = std::min(*at, nearest.value_or(*at));
    return nearest;
}

Mesh::Mesh() : Mesh(Geometry()) {}

Mesh::Mesh(Geometry geometry)
{
    if (geometry.parts.empty())
        geometry.parts = {{0, uint32_t(geometry.indices.size())}};
    geometry.measure();
    geometry_ = std::make_shared<Geometry>(std::move(geometry));
}

Ref<Mesh> Mesh::shape(std::string_view name)
{
    // All callers with one name share one mesh, so a setter called on it changes it for them all.
    // An unknown name throws in geometryOf before anything is stored.
    static Map<Text, Ref<Mesh>> shapes;
    if (!shapes.get(Text(name)))
        shapes.set(Text(name), make<Mesh>(geometryOf(name)));
    return shapes.get(Text(name));
}

Ref<Mesh> Mesh::copy() const
{
    return make<Mesh>(*this);
}

List<Vec2> Mesh::uv() const
{
    List<Vec2> uv;
    for (const Vertex& vertex : geometry_->vertices)
        uv.add(vertex.uv);
    return uv;
}

void Mesh::setUv(const List<Vec2>& uv)
{
    // Whoever still holds the old geometry keeps it unchanged. The loop runs over the vertices, so
    // the list needs an entry for each. Positions stay, so nothing has to be measured again.
    const auto changed = std::make_shared<Geometry>(*geometry_);
    for (int i = 0; i < vertexCount(); ++i)
        changed->vertices[size_t(i)].uv = uv[i];
    geometry_ = changed;
}

List<Color> Mesh::colors() const
{
    List<Color> colors;
    for (const Vertex& vertex : geometry_->vertices) {
        const auto [r, g, b, a] = vertex.color;
        colors.add(Color::fromBytes(r, g, b, a));
    }
    return colors;
}

void Mesh::setColors(const List<Color>& colors)
{
    const auto changed = std::make_shared<Geometry>(*geometry_);
    for (int i = 0; i < vertexCount(); ++i)
        changed->vertices[size_t(i)].color = toBytes(colors[i]);
    geometry_ = changed;
}

std::array<uint8_t, 4> toBytes(Color color)
{
    const auto byte = [](float part) {
        // Adding 0.5 rounds: 0.5 becomes 128, and 1 becomes 255. The comparison also turns NaN
        // into 0.
        return uint8_t(part > 0 ? std::min(part, 1.f) * 255 + 0.5f : 0);
    };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

Bounds transformed(const Bounds& box, const Transform& by)
{
    if (box.empty)
        return box;
    const auto spread = [](Vec3 axis, float half) {
        return Vec3{std::abs(axis.x), std::abs(axis.y), std::abs(axis.z)} * half;
    };
    const Vec3 middle = by.point(box.centre()), half = box.size() / 2;
    // Taking absolute parts makes the new box hold the turned one. An x axis of (0, 0, 2) with a
    // half width of 3 adds 6 to the reach along z.
    const Vec3 reach = spread(by.x, half.x) + spread(by.y, half.y) + spread(by.z, half.z);
    return {middle - reach, middle + reach, false};
}

}
