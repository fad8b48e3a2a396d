/*
 * Turns what one camera sees into a sorted list of draws and paints it in portions. The
 * constructor settles grey and shadows first, because addPart() reads both, then collects a draw
 * for each part of each visible renderer and sorts them. paintSky() fills the background and so
 * belongs before the models. Each paintBefore() goes on in the list where the last one stopped.
 * The draws hold plain pointers to their renderers, which must outlive the painter, and styles
 * that were settled in the constructor, so later changes to a material's colours don't show.
 */
#include "engine/render/world_painter.h"

#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/render/draw_list.h"
#include "engine/render/effect_shapes.h"
#include "engine/widgets/clear_group.h"

#include <algorithm>

namespace engine {

namespace {

// How high above the horizon the sky reaches the colour of the zenith. This is low, because a
// camera that follows a figure sees little of the sky.
constexpr float zenithAngle = 22 * degrees;
constexpr float flashStrength = 0.14f;
// Seconds after which the shaders' time begins anew, because a larger float would be too coarse.
constexpr double timeRound = 1000;

// A grey of 0 keeps the colour, 1 takes all of it away.
Color faded(Color color, float grey)
{
    return lerp(color, greyed(color), grey);
}

// The light for models in panels. It comes from the upper left, over the viewer's shoulder.
Surroundings studio(const Transform& eye)
{
    // The direction is given along the camera's own axes and turned into the world, so the light
    // stays with the viewer when the camera turns. Fog keeps its default, which is off.
    return {.ambientLight = {0.72f, 0.73f, 0.78f, 1},
            .ambientEquator = {0.62f, 0.62f, 0.66f, 1},
            .ambientGround = {0.52f, 0.48f, 0.48f, 1},
            .sunDirection = eye.direction({0.5f, -0.5f, 0.7f}),
            .sunColor = {0.46f, 0.43f, 0.36f, 1}};
}

Canvas::Surface surfaceOf(const Material& material, const Shading& shading)
{
    static const Text color = "_Color", tint = "_TintColor", alpha = "_aphla", flash = "_Bright";
    Canvas::Surface surface{.rim = shading.rim, .lift = shading.lift};
    surface.color = shading.color * material.color(MaterialKey::baseColor) * material.color(color) *
                    material.color(tint);
    if (material.has(alpha))
        surface.color.a *= material.number(alpha);
    if (material.has(MaterialKey::emission))
        surface.emission = material.color(MaterialKey::emission);
    // The number is squared, because the game ends a flash a little above 0, which mustn't be seen.
    const float bright = material.number(flash);
    // A number of 1 gives a factor of 0.14, but a remainder of 0.1 only 0.0014, less than one step
    // of an 8-bit colour.
    surface.emission = surface.emission + Color() * (bright * bright * flashStrength);

    const Vec2 scale = material.textureScale(MaterialKey::mainTexture);
    const Vec2 offset = material.textureOffset(MaterialKey::mainTexture);
    const Vec2 scroll = material.textureOffset(MaterialKey::scroll);
    // Only the fraction of the way is kept, since a repeating texture looks the same after each
    // whole step and a float would lose precision as the time grows. A speed of 0.25 gives 2.5
    // after 10 seconds, and so 0.5.
    const auto scrolled = [](float speed) {
        return float(std::fmod(speed * Clock::gameTime(), 1));
    };
    surface.uvPlace = {scale.x, scale.y, offset.x + scrolled(scroll.x),
                       offset.y + scrolled(scroll.y)};
    // Fog mixed into an additive surface would be added to the picture too, and would light up
    // even its black parts.
    surface.fogShows = shading.blending != Blending::Add;
    return surface;
}

Canvas::Style styleOf(const Renderer& renderer, const Material& material, const Shading& shading)
{
    const bool isMesh = dynamic_cast<const MeshRenderer*>(&renderer);
    Canvas::Style style{surfaceOf(material, shading), &shading, shading.blending};
    // A solid material that fades must blend, or its alpha would have no effect. addPart()
    // recognizes this case by the blending that differs from the shading's.
    if (style.blending == Blending::Solid && style.surface.color.a < 1)
        style.blending = Blending::Alpha;
    style.twoSided = shading.twoSided || !isMesh || material.keyword(MaterialKey::twoSided);
    if (const Ref<Texture> texture = material.texture(MaterialKey::mainTexture)) {
        style.picture = texture->pixels();
        style.clamp = texture->clamp();
    } else if (shading.round || !isMesh)
        style.picture = softDot();

    const List<Ref<Texture>>& lightmaps = surroundings().lightmaps;
    const int index = renderer.lightmapIndex;
    // An index outside the list, such as -1, or an empty place in it means no lightmap.
    if (shading.lit && index >= 0 && index < lightmaps.size() && lightmaps[index]) {
        style.lightmap = lightmaps[index]->pixels();
        style.surface.lightUvPlace = renderer.lightmapScaleOffset;
    }
    return style;
}

}

// The renderer must have a mesh. paint() can count on that, because add() makes no draws for a
// renderer without one.
std::vector<Transform> placesOf(const MeshRenderer& renderer)
{
    const auto* skin = dynamic_cast<const SkinnedRenderer*>(&renderer);
    const std::vector<Geometry::Joint>& joints = renderer.mesh->geometry()->joints;
    if (!skin || joints.empty())
        return {renderer.node()->world()};
    std::vector<Transform> places;
    places.reserve(joints.size());
    // The size of the list so far is the index of the joint. The product first takes a point from
    // the mesh to its joint and then, with the bone, into the world.
    for (const Geometry::Joint& joint : joints)
        places.push_back(skin->boneWorld(int(places.size())) * joint.fromMesh);
    return places;
}

// Sorts what it draws. Within a render queue solid things come first, the nearest before all
// others, so that less is painted over. Transparent ones follow, the farthest first.
WorldPainter::WorldPainter(Canvas& canvas, const Camera& camera)
    : canvas_(canvas), camera_(camera), sight_(camera), projection_(camera)
{
    // The clamp keeps lerp() in faded() between the colour and its grey.
    if (const auto effect = camera.node()->component<GreyEffect>(); effect && effect->enabled())
        grey_ = std::clamp(effect->strength, 0.f, 1.f);
    if (const Ref<Projector> projector = Projector::current();
        projector && canvas.isFine() && !camera.orthographic)
        if (const Ref<Camera> light = projector->light();
            light && (light->cullingMask & camera.cullingMask))  // if they share a layer
            shadows_.emplace(canvas, *projector, *light, sight_);
    for (const auto& [renderer, depth] : sight_.renderers())
        add(*renderer, depth);
    // False sorts before true, so solid draws lead. Depths 5 and 9 come as 5, 9 when solid, and as
    // 9, 5 when transparent, because the sign is turned. The sorting order outweighs the depth,
    // and draws that are equal in everything keep the order in which they were added.
    std::ranges::stable_sort(draws_, {}, [](const Draw& draw) {
        const bool isSolid = draw.style.blending == Blending::Solid;
        return std::tuple(draw.queue, !isSolid, draw.renderer->sortingOrder,
                          isSolid ? draw.depth : -draw.depth);
    });
}

void WorldPainter::add(const Renderer& renderer, float depth)
{
    static const Material plain;
    if (camera_.orthographic && isInClearGroup(*renderer.node()))
        return;
    size_t parts = 1;
    // A renderer that has no mesh by its kind, such as an effect, counts as one part. A mesh
    // renderer whose mesh is unset has none.
    if (const auto* meshes = dynamic_cast<const MeshRenderer*>(&renderer))
        parts = meshes->mesh ? meshes->mesh->geometry()->parts.size() : 0;
    const std::span<Ref<Material>> materials = renderer.sharedMaterials().view();
    // Parts beyond the last material share it: three parts with two materials use 0, 1 and 1.
    for (size_t part = 0; part < parts; ++part) {
        const Material* material =
            materials.empty() ? nullptr : materials[std::min(part, materials.size() - 1)].get();
        addPart(renderer, depth, part, material ? *material : plain);
    }
}

void WorldPainter::addPart(const Renderer& renderer, float depth, size_t part,
                           const Material& material)
{
    const Shading& shading = shadingOf(material);
    // A round spot gives way when its renderer throws real shadows, so the two don't appear
    // together.
    if (shading.round && shadows_ && shadows_->areThrownBy(renderer))
        return;
    // A negative queue in the material means that the shading decides.
    Draw draw{material.renderQueue() < 0 ? shading.queue : material.renderQueue(), depth, &renderer,
              part, styleOf(renderer, material, shading)};
    draw.style.surface.grey = isSpared(renderer) ? 0 : grey_;
    // Shadows fall through water onto the ground below it.
    draw.style.shadowed = shading.lit && !shading.water && shadows_ && shadows_->fallOn(renderer);
    draw.style.thinned = shading.lit && mayHideFollowed(renderer);
    draw.style.clip =
        DrawList::clipAround(camera_.orthographic ? renderer.node() : nullptr, projection_);
    // What began to blend must wait until the solid things behind it are painted. In a panel the
    // queue stays, because it sets the place between the widgets.
    if (draw.style.blending != shading.blending && !camera_.orthographic)
        draw.queue = std::max(draw.queue, RenderQueue::transparent);
    draws_.push_back(draw);

    // The second draw keeps the renderer, part and depth of the first, but has a style of its own
    // that shows only where something covers the figure.
    if (shading.hiddenPass.empty() || !material.pass(shading.hiddenPass) || camera_.orthographic)
        return;
    const Shading& hidden = shadingOf("Hidden");
    draw.queue = hidden.queue;
    draw.style = {
        .surface = {.color = hidden.color, .rim = hidden.rim, .lift = hidden.lift, .grey = grey_},
        .shading = &hidden,
        .blending = hidden.blending,
        .onlyHidden = true,
        .clip = draw.style.clip};
    draws_.push_back(draw);
}

// Renderers that the camera draws again after its effects keep their colours here too.
bool WorldPainter::isSpared(const Renderer& renderer) const
{
    for (const Ref<CommandList>& commands : camera_.commandsAfterEffects.view())
        if (commands)
            for (const CommandList::Draw& draw : commands->draws.view())
                if (draw.renderer == &renderer)
                    return true;
    return false;
}

// Scenery that hides the figure that the camera follows is drawn with holes. These cost time for
// each pixel, so scenery that can't hide him is left out here. letsThrough() in the shader has the
// same limits.
bool WorldPainter::mayHideFollowed(const Renderer& renderer) const
{
    constexpr float ground = 60, aside = 380, closeBy = 0.45f;
    const float distance = camera_.followed;
    if (distance <= 0)
        return false;
    // The box is treated as a ball around its centre, with half the diagonal as radius. That may
    // let through too much scenery, but doesn't miss a corner.
    const Bounds box = renderer.bounds();
    const Vec3 middle = sight_.toEye().point(box.centre());
    const float reach = length(box.size()) / 2, nearest = middle.z - reach;
    // The last test compares the sideways offset, scaled to the figure's distance, with `aside`.
    // At a distance of 1000, a ball of radius 50 at depth 700 and 300 to the side gives 250000 <
    // 285000 and counts; at 400 to the side it gives 350000 and doesn't.
    return box.most.y > sight_.eye().point({0, 0, distance}).y + ground && nearest < distance &&
           (nearest < closeBy * distance ||
            (length(Vec2(middle)) - reach) * distance < aside * (middle.z + reach));
}

void WorldPainter::paintSky()
{
    const Surroundings& air = surroundings();
    canvas_.clear(faded(air.sky ? air.horizon : camera_.background, grey_));
    if (!air.sky)
        return;
    const float width = float(Device::screenWidth()), height = float(Device::screenHeight());
    // Rounding can push the value slightly past 1, for which asin() has no result.
    const float pitch = std::asin(std::clamp(sight_.eye().z.y, -1.f, 1.f));
    // Gives the height above the lower screen edge at which a direction appears. For a level
    // camera with a half() of 0.5 and 1000 pixels, the horizon lies at 500 and the zenith colour
    // at 904. The limit of 80 degrees keeps tan() from growing without bound and changing its
    // sign.
    const auto heightOf = [&](float angle) {
        const float above = std::clamp(angle - pitch, -80 * degrees, 80 * degrees);
        return height / 2 * (1 + std::tan(above) / sight_.half().y);
    };
    const float horizon = heightOf(0), zenith = heightOf(zenithAngle);
    const Color top = faded(air.zenith, grey_);
    Painter& painter = canvas_.painter();
    painter.place({{0, height}});
    painter.setClip({0, 0, int(width), int(height)});
    painter.setAlpha(1);
    painter.box({0, horizon, width, zenith - horizon}, top, faded(air.horizon, grey_));
    // The zenith may lie above the screen, which leaves nothing to fill.
    painter.box({0, zenith, width, std::max(height - zenith, 0.f)}, top, top);
}

void WorldPainter::paintBefore(int renderQueue)
{
    // The limit itself is excluded. With queues 2000, 2450 and 3000, a limit of 2500 paints two
    // draws, and the same call again paints none.
    const auto isDue = [&] {
        return painted_ < draws_.size() && draws_[painted_].queue < renderQueue;
    };
    if (!isDue())
        return;
    // The view is set once, with the first draw; later calls count on the canvas still having it.
    if (painted_ == 0)
        canvas_.setView(view());
    // Models of a panel mustn't be hidden by those of a panel behind it, so the depths are cleared
    // before each group.
    if (painted_ == 0 || camera_.orthographic)
        canvas_.clearDepth();
    while (isDue())
        paint(draws_[painted_++]);
}

Canvas::View WorldPainter::view() const
{
    const bool flat = camera_.orthographic;
    const Surroundings air = flat ? studio(sight_.eye()) : surroundings();
    // The far plane must lie beyond the near one, or the divisions by the range fail.
    const float near = camera_.nearClip, far = camera_.farClip, range = far - near;
    const bool isOneLight = air.ambientMode != 1;
    // The last two numbers of the lens map depth to -1 at the near plane and 1 at the far one.
    // With perspective, planes at 1 and 101 give 1.02 and -2.02; depth 101 becomes 101, which is 1
    // after the division by depth.
    Canvas::View view{.toEye = rowsOf(sight_.toEye()),
                      .lens = {1 / sight_.half().x, 1 / sight_.half().y,
                               (flat ? 2 : far + near) / range,
                               -(flat ? far + near : 2 * far * near) / range},
                      .eye = sight_.eye().origin,
                      .cone = flat ? 0.f : 1.f,
                      .toSun = -normalized(air.sunDirection),
                      .time = float(std::fmod(Clock::gameTime(), timeRound)),
                      .sunColor = air.sunColor,
                      .skyLight = air.ambientLight,
                      .sideLight = isOneLight ? air.ambientLight : air.ambientEquator,
                      .groundLight = isOneLight ? air.ambientLight : air.ambientGround,
                      .fogColor = air.fogColor};
    if (air.fog && air.fogMode == FogMode::Linear) {
        view.fogStart = air.fogStart;
        // Fog from 50 to 250 has a slope of 0.005, so 150 lies half way. The lower limit avoids a
        // division by zero when start and end are equal.
        view.fogSlope = 1 / std::max(air.fogEnd - air.fogStart, 1e-3f);
    } else if (air.fog) {
        view.fogDensity = air.fogDensity;
        view.fogPower = air.fogMode == FogMode::Exponential ? 1 : 2;
    }
    view.followed = camera_.followed;
    if (shadows_)
        shadows_->addTo(view);
    return view;
}

void WorldPainter::paint(const Draw& draw)
{
    // Meshes are drawn from their stored geometry, while the shape of an effect is made anew for
    // this eye and may be empty, for which nothing is drawn.
    if (const auto* meshes = dynamic_cast<const MeshRenderer*>(draw.renderer))
        canvas_.draw(meshes->mesh->geometry(), draw.part, placesOf(*meshes), draw.style);
    else if (const Geometry shape = shapeOfEffect(*draw.renderer, sight_.eye());
             !shape.indices.empty())
        canvas_.drawOnce(shape, draw.style);
}

}
