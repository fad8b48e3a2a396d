/*
 * Fits the texture coordinates of a mesh into one tile of a sheet and, if a speed is set, slides
 * that window. onCreate gives the renderer its own copy of the mesh, while fittedInto reads the
 * untouched shared mesh each time, so rounding errors do not add up. The scroll state lies in a
 * static map, where components with an equal key find the same object.
 */
#include "actors/materials/uv_translator.h"

#include "engine/base/clock.h"
#include "engine/render/renderer.h"

#include <algorithm>

#include <fmt/format.h>

Map<Text, Ref<UVTranslater::Scroll>> UVTranslater::_sceneNodeToUVDict;

namespace {

// Brings a value into the range from 0 up to the period, also from below: -0.25 with a period of 2
// gives 1.75.
float wrapped(float value, float period)
{
    return period > 0 ? value - period * std::floor(value / period) : 0;
}

// Returns how far the window has moved from its tile. When it has passed the margin, it comes in
// again from the other side.
float windowShift(float offset, float margin, float tile)
{
    // With a margin and a tile of 0.25 each, an offset of 0.3 becomes -0.2.
    if (offset >= margin)
        offset -= margin + tile;
    return offset <= -margin ? offset + margin + tile : offset;
}

// A range without extent gives 0 instead of a division by zero.
float placeBetween(float value, float least, float most)
{
    return most > least ? (value - least) / (most - least) : 0;
}

}

void UVTranslaterColor::onCreate()
{
    _meshFiler = node()->component<MeshRenderer>();
    if (!_meshFiler || !_meshFiler->mesh)
        return;
    _sharedMesh = _meshFiler->mesh;
    _meshFiler->mesh = _mesh = _sharedMesh->copy();
    List<Color> colors;
    colors.resize(_mesh->vertexCount(), _vertexColor);
    _mesh->setColors(colors);
    _mesh->setUv(fittedInto(tile()));
}

Rect UVTranslaterColor::tile() const
{
    const int32_t columns = std::max(_tileX, 1), rows = std::max(_tileY, 1);
    const float width = 1 / float(columns), height = 1 / float(rows);
    return {float(_skipFrame % columns) * width, 1 - float(_skipFrame / columns + 1) * height,
            width, height};
}

List<Vec2> UVTranslaterColor::fittedInto(Rect window) const
{
    const List<Vec2> uv = _sharedMesh->uv();
    Bounds own;
    for (const Vec2 point : uv)
        own.include(Vec3(point));
    for (Vec2& point : uv.view())
        point = {window.x + window.width * placeBetween(point.x, own.least.x, own.most.x),
                 window.y + window.height * placeBetween(point.y, own.least.y, own.most.y)};
    return uv;
}

void UVTranslater::onCreate()
{
    UVTranslaterColor::onCreate();
    if (!_mesh)
        return;
    // The spaces keep neighbouring numbers apart in the key. An entry outlives its components, so
    // one created later joins the scroll where it stands.
    Ref<Scroll>& shared =
        _sceneNodeToUVDict[fmt::format("{} {} {} {} {} {}", _sharedMesh->instanceId(), _tileX,
                                       _tileY, _skipFrame, _uvOffsetSpeed.x, _uvOffsetSpeed.y)];
    if (!shared)
        shared = make<Scroll>();
    scroll = shared;
}

void UVTranslater::onFrame()
{
    if (!scroll || length(_uvOffsetSpeed) < 1e-6f)
        return;
    // exchange stores the current frame and returns the one before, so a second component in the
    // same frame skips advance and only copies the finished coordinates to its own mesh.
    if (std::exchange(scroll->frame, Clock::frame()) != Clock::frame())
        advance();
    _mesh->setUv(scroll->uv);
}

void UVTranslater::advance()
{
    Rect window = tile();
    _margin = {std::min(_margin.x, window.width), std::min(_margin.y, window.height)};
    const Vec2 moved = scroll->offset + _uvOffsetSpeed * (_pauseTimer ? Clock::frameTime()
                                                                      : Clock::unscaledFrameTime());
    // The period is the margin plus the tile: with 4 columns and a margin cut to 0.25, the offset
    // runs from 0 up to 0.5.
    scroll->offset = {wrapped(moved.x, _margin.x + window.width),
                      wrapped(moved.y, _margin.y + window.height)};
    window.x += windowShift(scroll->offset.x, _margin.x, window.width);
    window.y += windowShift(scroll->offset.y, _margin.y, window.height);
    scroll->uv = fittedInto(window);
}

void UVTranslater::onDestroy()
{
    if (_meshFiler && _sharedMesh)
        _meshFiler->mesh = _sharedMesh;
}
