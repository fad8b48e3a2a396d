/*
 * Animates textures by changing the offset and scale of materials. The scrolling classes pick
 * their materials once, in onCreate, through the virtual chooseMaterials, and then add speed times
 * frame time to one offset that the picked materials share. The sprite sheet keeps no frame
 * counter; it works out its frame from the game clock.
 */
#include "actors/materials/uv_animation.h"

#include "engine/base/clock.h"
#include "engine/render/renderer.h"

namespace {

constexpr const char* mainTexture = "_MainTex";

// Takes off at most one whole picture: 1.25 becomes 0.25 and -1.25 becomes -0.25, while exactly 1
// stays.
float withinOne(float offset)
{
    return offset > 1 ? offset - 1 : offset < -1 ? offset + 1 : offset;
}

}

void UVAnimation::onCreate()
{
    const auto renderer = node()->component<Renderer>();
    if (!renderer)
        return setEnabled(false);
    _mats = chooseMaterials(*renderer);
    _mats.removeIf([](const Ref<Material>& material) { return !material; });
    for (const Ref<Material>& material : _mats)
        material->setColor("_TintColor", matDefaultColor);
}

void UVAnimation::onStart()
{
    m_offset = uvDefaultOffset;
    for (const Ref<Material>& material : _mats) {
        material->setTextureOffset(mainTexture, m_offset);
        material->setTextureScale(mainTexture, uvDefaultTiling);
    }
}

void UVAnimation::onFrame()
{
    if (uvOffsetSpeed == Vec2())
        return;
    m_offset += uvOffsetSpeed * (pauseTimer ? Clock::frameTime() : Clock::unscaledFrameTime());
    m_offset = {withinOne(m_offset.x), withinOne(m_offset.y)};
    for (const Ref<Material>& material : _mats)
        if (material)
            material->setTextureOffset(mainTexture, m_offset);
}

List<Ref<Material>> UVAnimation::chooseMaterials(Renderer& renderer)
{
    return {renderer.sharedMaterial()};
}

List<Ref<Material>> UVAnimationLiuGuang::chooseMaterials(Renderer& renderer)
{
    if (!Layer.empty())
        renderer.sortingLayerName = Layer;
    const bool used[] = {using1, using2, using3, using4, using5,
                         using6, using7, using8, using9, using10};
    const List<Ref<Material>>& all = renderer.sharedMaterials();
    List<Ref<Material>> chosen;
    // A flag picks the material at its own index. Materials past the tenth are never picked, and
    // flags past the end of the list are ignored.
    for (int i = 0; i < all.size() && i < std::ssize(used); ++i)
        if (used[i])
            chosen.add(all[i]);
    return chosen;
}

void AnimationSpriteSheet::onStart()
{
    m_renderComponent = node()->component<Renderer>();
}

void AnimationSpriteSheet::onFrame()
{
    const int64_t columns = toInt(m_uvX), rows = toInt(m_uvY);
    if (!m_renderComponent || !m_renderComponent->sharedMaterial() || columns < 1 || rows < 1)
        return;
    // With 4 columns and 2 rows, frame 5 is column 1 of row 1, which gives the offset 0.25, 0. The
    // 1 minus is needed because rows count from the top but the offset from the bottom.
    const int64_t frame = toLong(Clock::gameTime() * m_FPS) % (columns * rows);
    const Vec2 size{1 / m_uvX, 1 / m_uvY};
    const Ref<Material> material = m_renderComponent->material();
    material->setTextureOffset(
        mainTexture, {float(frame % columns) * size.x, 1 - float(frame / columns + 1) * size.y});
    material->setTextureScale(mainTexture, size);
}
