#pragma once

#include "engine/names.h"

namespace engine {
class Mesh;
class MeshRenderer;
}

// Shows one tile of a sheet of pictures on its mesh, in one colour.
class UVTranslaterColor : public Component {
public:
    int32_t _tileX = 1, _tileY = 1;
    int32_t _skipFrame = 0;  // the tile, counted row by row from the upper left
    Color _vertexColor;

protected:
    void onCreate() override;

    Rect tile() const;
    List<Vec2> fittedInto(Rect window) const;  // the mesh's own coordinates

    Ref<MeshRenderer> _meshFiler;
    Ref<Mesh> _sharedMesh, _mesh;  // the one that it came with, and its own copy
};

// The same, with a tile that scrolls. Those with the same mesh and settings scroll as one: the
// first of a frame computes the coordinates, and the others take them.
class UVTranslater : public UVTranslaterColor {
public:
    Vec2 _uvOffsetSpeed;
    Vec2 _margin{1, 1};        // how far the window goes beyond the tile, at most a tile
    bool _pauseTimer = false;  // it keeps game time instead of real time

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;

private:
    struct Scroll : Object {
        Vec2 offset;
        List<Vec2> uv;
        int64_t frame = -1;  // in which they were computed
    };

    void advance();

    static Map<Text, Ref<Scroll>> _sceneNodeToUVDict;
    Ref<Scroll> scroll;
};
