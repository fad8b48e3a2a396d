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
    List<Vec2> fittedInto(Rect window) const;  // the mesh's coordinates, fitted into `window`

    Ref<MeshRenderer> _meshFiler;
    Ref<Mesh> _sharedMesh, _mesh;  // the mesh that the model came with, and a copy of it
};

// Shows a tile of a sheet, and scrolls it. Components with the same mesh and settings scroll
// together: in each frame, the first of them computes the coordinates for all.
class UVTranslater : public UVTranslaterColor {
public:
    Vec2 _uvOffsetSpeed;
    Vec2 _margin{1, 1};        // how far the window goes beyond the tile, at most a tile
    bool _pauseTimer = false;  // scrolls by game time instead of real time

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;

private:
    struct Scroll : Object {
        Vec2 offset;
        List<Vec2> uv;
        int64_t frame = -1;  // the frame in which `uv` was computed
    };

    void advance();

    static Map<Text, Ref<Scroll>> _sceneNodeToUVDict;
    Ref<Scroll> scroll;
};
