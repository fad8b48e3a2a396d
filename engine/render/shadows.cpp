#include "engine/render/shadows.h"

#include "engine/render/world_painter.h"

namespace engine {

// A surface still gets the shadow of a shape if it lies up to this many units nearer to the light
// than the shape. The picture of the shadows keeps the distance in one byte, so it is only roughly
// known.
static constexpr float slack = 30;

static bool throwsShadow(const Renderer& renderer)
{
    const Ref<Material> material = renderer.sharedMaterial();
    return !material || shadingOf(*material).blending == Blending::Solid;
}

Shadows::Shadows(Canvas& canvas, const Projector& projector, const Camera& light,
                 const Sight& viewer)
    : projector_(projector), camera_(light), light_(light)
{
    static const Shading shape{.blending = Blending::Add, .lit = false};
    const int size = camera_.target->pixelWidth;
    const Canvas::Style style{
        .surface = {.color = {0, 0, 0, 1}, .emission = {1, 1, 0, 0}},
        .shading = &shape,
        .blending = shape.blending,
        .twoSided = true,
        // The border stays empty, because it is read for all places outside the picture.
        .clip = {1, 1, size - 2, size - 2}};
    canvas.beginShadows(size);
    canvas.setView(view());
    for (const auto& [renderer, depth] : light_.renderers()) {
        const auto* meshes = dynamic_cast<const MeshRenderer*>(renderer);
        if (!meshes || !meshes->mesh || !throwsShadow(*meshes) || !viewer.depthOf(reachOf(*meshes)))
            continue;
        const auto& geometry = meshes->mesh->geometry();
        for (size_t part = 0; part < geometry->parts.size(); ++part)
            canvas.draw(geometry, part, placesOf(*meshes), style);
    }
    canvas.endShadows();
}

// The shapes are drawn in red and green. The fog takes out the green with the distance from the
// light, so the green that is left tells how near a shape is to it.
Canvas::View Shadows::view() const
{
    const float range = camera_.farClip - camera_.nearClip;
    return {.toEye = rowsOf(light_.toEye()),
            .lens = {1 / light_.half().x, 1 / light_.half().y, 2 / range,
                     -(camera_.farClip + camera_.nearClip) / range},
            .fogColor = {1, 0, 0, 1},
            .fogSlope = 1 / camera_.farClip};
}

// Returns the renderer's box together with the shadow that it throws when it stands on level
// ground.
Bounds Shadows::reachOf(const Renderer& renderer) const
{
    Bounds box = renderer.bounds();
    const Vec3 light = light_.eye().z;
    if (!box.empty && light.y < 0) {
        const Vec3 way = light * (box.size().y / -light.y);
        box.include({box.least + way, box.most + way, false});
    }
    return box;
}

bool Shadows::fallOn(const Renderer& renderer) const
{
    return !(projector_.ignoredLayers >> renderer.node()->layer() & 1) &&
           light_.depthOf(renderer.bounds());
}

void Shadows::addTo(Canvas::View& view) const
{
    const float across = 0.5f / light_.half().x, up = 0.5f / light_.half().y;
    const Transform toPicture{{across, 0, 0},
                              {0, up, 0},
                              {0, 0, -1 / camera_.farClip},
                              {0.5f, 0.5f, 1 - slack / camera_.farClip}};
    view.toShadows = rowsOf(toPicture * light_.toEye());
    if (const Ref<Material>& material = projector_.material)
        view.shadowColor = shadingOf(*material).color * material->color();
}

}
