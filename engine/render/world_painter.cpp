#include "engine/render/world_painter.h"

#include "engine/scene/collider.h"
#include "engine/platform/device.h"
#include "engine/render/draw_list.h"
#include "engine/render/plain_text.h"

namespace engine {

namespace {

constexpr float gridStep = 48;  // a cell of the map
constexpr int gridLines = 40;   // on each side of the middle
constexpr int nameSize = 14;
constexpr Color sky{0.11f, 0.16f, 0.27f, 1}, haze{0.42f, 0.52f, 0.6f, 1};
constexpr Color ground{0.2f, 0.28f, 0.27f, 1};

std::vector<Renderer*>& enabledRenderers()
{
    static std::vector<Renderer*> renderers;
    return renderers;
}

// Corner 0 is the left lower front one; bits 0, 1 and 2 lead right, up and back.
std::array<Vec3, 8> cornersOf(const Renderer& renderer)
{
    const Vec3 size = renderer.boxSize;
    std::array<Vec3, 8> corners;
    for (size_t i = 0; i < 8; ++i)
        corners[i] = renderer.node()->toWorld({i & 1 ? size.x / 2 : -size.x / 2, i & 2 ? size.y : 0,
                                               i & 4 ? size.z / 2 : -size.z / 2});
    return corners;
}

// The same name always has the same colour.
Color colorOf(const Text& name)
{
    const float hue = float(std::hash<Text>()(name) % 360) * degrees;
    return {0.55f + 0.3f * std::cos(hue), 0.55f + 0.3f * std::cos(hue - 120 * degrees),
            0.55f + 0.3f * std::cos(hue + 120 * degrees), 1};
}

}

void WorldPainter::add(Renderer& renderer)
{
    DrawList::current();  // it looks after all that is shown
    enabledRenderers().push_back(&renderer);
}

void WorldPainter::remove(Renderer& renderer)
{
    std::erase(enabledRenderers(), &renderer);
    *renderer.inView_ = false;
    tellOf(renderer.node());
}

void WorldPainter::tellOf(const Ref<Node>& node)
{
    const List<Ref<Renderer>> renderers = node->components<Renderer>();
    node->setVisible(
        std::ranges::any_of(renderers.view(), &Renderer::inView, &Ref<Renderer>::operator*));
}

void WorldPainter::updateVisibility()
{
    Painter unused;
    std::vector<WorldPainter> views;
    for (const Ref<Camera>& camera : Camera::all())
        views.emplace_back(unused, *camera);
    List<Ref<Node>> changed;
    for (Renderer* renderer : enabledRenderers()) {
        const bool inView = std::ranges::any_of(
            views, [&](const WorldPainter& view) { return view.sees(*renderer); });
        if (std::exchange(*renderer->inView_, inView) != inView)
            changed.add(renderer->node());
    }
    for (const Ref<Node>& node : changed)
        if (node)
            tellOf(node);
}

WorldPainter::WorldPainter(Painter& painter, const Camera& camera)
    : painter_(painter), camera_(camera), projection_(camera)
{
}

bool WorldPainter::isShown(const Renderer& renderer)
{
    const Transform& world = renderer.node()->world();
    return renderer.visible && !renderer.node()->dying() &&
           length(world.x) * length(world.y) * length(world.z) > 1e-9f;
}

bool WorldPainter::sees(const Renderer& renderer) const
{
    if (!isShown(renderer) || !camera_.sees(renderer.node()->layer()))
        return false;
    Bounds box;
    for (const Vec3 corner : cornersOf(renderer))
        if (const Vec3 at = projection_.toScreen(corner); at.z > projection_.nearClip())
            box.include(at);
    return !box.empty && box.least.z < projection_.farClip() && box.most.x > 0 && box.most.y > 0 &&
           box.least.x < float(Device::screenWidth()) &&
           box.least.y < float(Device::screenHeight());
}

Vec2 WorldPainter::pixel(Vec3 world) const
{
    const Vec3 at = projection_.toScreen(world);
    return {at.x, float(Device::screenHeight()) - at.y};
}

void WorldPainter::paintSurroundings()
{
    painter_.setClip({0, 0, Device::screenWidth(), Device::screenHeight()});
    painter_.setAlpha(1);
    if (!camera_.orthographic) {
        paintSky();
        paintGround();
    }
    for (const Renderer* renderer : enabledRenderers())
        if (sees(*renderer)) {
            const Ref<Material> material = renderer->sharedMaterial();
            boxes_.push_back({material ? material->renderQueue() : 0,
                              projection_.toScreen(renderer->node()->position()).z, renderer});
        }
    std::ranges::stable_sort(boxes_, [](const Box& a, const Box& b) {
        return std::pair(-a.renderQueue, a.depth) < std::pair(-b.renderQueue, b.depth);
    });
}

void WorldPainter::paintBefore(int renderQueue)
{
    if (boxes_.empty() || boxes_.back().renderQueue >= renderQueue)
        return;
    painter_.setClip({0, 0, Device::screenWidth(), Device::screenHeight()});
    painter_.setAlpha(1);
    for (; !boxes_.empty() && boxes_.back().renderQueue < renderQueue; boxes_.pop_back())
        paintBox(*boxes_.back().renderer);
}

void WorldPainter::paintSky()
{
    const Vec3 eye = camera_.node()->position(), view = camera_.node()->forward();
    const Vec3 ahead = eye + Vec3{view.x, 0, view.z} * camera_.farClip;
    const float width = float(Device::screenWidth()), height = float(Device::screenHeight());
    const float horizon = std::clamp(pixel(ahead).y, 0.0f, height);
    painter_.place({});
    painter_.box({0, -horizon, width, horizon}, sky, haze);
    painter_.box({0, -height, width, height - horizon}, haze, haze);
}

// A grid around the place that the camera looks at, as high as the ground there. It fades into the
// haze.
void WorldPainter::paintGround()
{
    const Ref<Node> eye = camera_.node();
    const Ray view{eye->position(), eye->forward()};
    const std::optional<Hit> hit = raycast(view, camera_.farClip, layerMask({"MapCollider"}));
    if (!hit && view.direction.y >= -0.05f)
        return;
    const Vec3 middle = hit ? hit->point : view.at(view.origin.y / -view.direction.y);
    const float y = middle.y;
    const float x = std::round(middle.x / gridStep) * gridStep;
    const float z = std::round(middle.z / gridStep) * gridStep;
    const float reach = gridLines * gridStep;
    const float depth = projection_.toScreen(middle).z;
    const auto fade = [&](Vec3 place, Color color) {
        const float far = (projection_.toScreen(place).z - depth) / (reach * 0.8f);
        return lerp(color, Color{haze.r, haze.g, haze.b, color.a}, std::clamp(far, 0.0f, 1.0f));
    };
    for (float near = z - reach; near < z + reach; near += gridStep)
        paintShape(std::array<Vec3, 4>{{{x - reach, y, near},
                                        {x - reach, y, near + gridStep},
                                        {x + reach, y, near + gridStep},
                                        {x + reach, y, near}}},
                   fade({x, y, near}, ground));
    for (int i = -gridLines; i <= gridLines; ++i) {
        const float along = float(i) * gridStep;
        const Color color{0.62f, 0.74f, 0.78f, i % 4 == 0 ? 0.4f : 0.16f};
        paintLine({x + along, y, z - reach}, {x + along, y, z + reach},
                  fade({x + along, y, z}, color));
        paintLine({x - reach, y, z + along}, {x + reach, y, z + along},
                  fade({x, y, z + along}, color));
    }
}

// As wide as a pixel, at any distance.
void WorldPainter::paintLine(Vec3 from, Vec3 to, Color color)
{
    const float near = projection_.nearClip();
    const float start = projection_.toScreen(from).z, end = projection_.toScreen(to).z;
    if (start < near && end < near)
        return;
    if (start < near)
        from = lerp(from, to, (near - start) / (end - start));
    else if (end < near)
        to = lerp(to, from, (near - end) / (start - end));
    const Vec2 a = pixel(from), b = pixel(to), way = b - a;
    if (length(way) < 1e-3f)
        return;
    const Vec2 side = Vec2{-way.y, way.x} / (length(way) * 2);
    painter_.polygon(std::array{a + side, b + side, b - side, a - side}, color);
}

// What lies behind the eye has no place on the screen and is cut off.
void WorldPainter::paintShape(std::span<const Vec3> corners, Color color)
{
    const float near = projection_.nearClip();
    std::vector<Vec2> seen;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vec3 corner = corners[i], next = corners[(i + 1) % corners.size()];
        const float here = projection_.toScreen(corner).z, there = projection_.toScreen(next).z;
        if (here >= near)
            seen.push_back(pixel(corner));
        if ((here >= near) != (there >= near))
            seen.push_back(pixel(lerp(corner, next, (near - here) / (there - here))));
    }
    painter_.polygon(seen, color);
}

void WorldPainter::paintBox(const Renderer& renderer)
{
    static constexpr struct {
        size_t corners[4];
        float light;
    } sides[] = {{{0, 2, 3, 1}, 0.85f}, {{5, 7, 6, 4}, 0.85f}, {{4, 6, 2, 0}, 0.7f},
                 {{1, 3, 7, 5}, 0.7f},  {{2, 6, 7, 3}, 1.1f},  {{4, 0, 1, 5}, 0.5f}};
    const std::array<Vec3, 8> corners = cornersOf(renderer);
    Text name = renderer.node()->name();
    if (const size_t copied = name.find("(Clone)"); copied != Text::npos)
        name.resize(copied);
    const Color color = colorOf(name);
    const Vec3 eye = camera_.node()->position(), view = camera_.node()->forward();
    for (const auto& side : sides) {
        std::array<Vec3, 4> shape;
        for (size_t i = 0; i < 4; ++i)
            shape[i] = corners[side.corners[i]];
        const Vec3 outwards = cross(shape[1] - shape[0], shape[2] - shape[0]);
        if (dot(outwards, camera_.orthographic ? view : shape[0] - eye) < 0)
            paintShape(shape,
                       {color.r * side.light, color.g * side.light, color.b * side.light, 1});
    }
    const Vec2 top = pixel((corners[2] + corners[7]) / 2);
    paintName(name, {top.x, top.y - nameSize * 1.6f});
}

void WorldPainter::paintName(const Text& name, Vec2 middle)
{
    const Vec2 place{middle.x - float(plainTextWidth(name, nameSize) / 2), middle.y};
    paintPlainText(painter_, name, place + Vec2{1, 1}, nameSize, {0, 0, 0, 0.8f});
    paintPlainText(painter_, name, place, nameSize, {});
}

}
