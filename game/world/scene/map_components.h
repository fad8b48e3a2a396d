#pragma once

#include "engine/names.h"

namespace engine {
class Material;
class MeshRenderer;
class PositionTween;
class Texture;
}

// What the maker of a map noted about it, for the tools that draw its picture and its grid.
class Map3DData : public Component {
public:
    Vec3 _excursionPos, _leftPos;
    Text _mapName;
    int32_t _widthNum = 0, _heightNum = 0, _width = 0, _height = 0;
    float _smallRatio = 1;
    int32_t _captureRatio = 6, _smallMapWidth = 512, _smallMapHeight = 512;
    int32_t _smallMapAddWidth = 0, _smallMapAddHeight = 0, map3DCheckHeight = 10000;
};

// A background that scrolls without end. It has two quads, and the one that has left the screen
// goes behind the other.
class MapBgController : public Component {
public:
    void InitMapTexture(const Ref<Texture>& tex, int32_t rot, const Text& path);
    void MoveFinish();  // called at the end of each leg of its tween
    void ClearMapTexture();

    Ref<PositionTween> mSelfTP;
    List<Ref<MeshRenderer>> mMapTexList;

protected:
    void onDisable() override;

private:
    void scroll(Vec3 from, Vec3 to);

    int32_t mCurIndex = 0;  // the quad that leaves next
    int32_t mMoveRot = 0;   // 0 scrolls sideways, anything else upright
    int32_t mWidth = 0, mHeight = 0;
    Text mapBgPath;
};

// Sets when its node's renderer is drawn.
class maprender : public Component {
public:
    Text mMapLayer = "default";
    int32_t mMapRenderQueue = 2900;

protected:
    void onCreate() override;
};

// Shows the maker of a map one of its cells, a blocked one in red.
class EditorMapGridItem : public Component {
public:
    void SetMaterial(int32_t colorIndex);  // takes the flags of the cell
    void SetGridState(int32_t state);
    void SetGridXY(int32_t x, int32_t y);
    void SetIndex(int32_t index);

    Ref<Material> redMaterial, greedMaterial;
    Ref<MeshRenderer> meshRenderer;
    int32_t gridState = 0, gridHeight = 0, gridIndex = 0, gridx = 0, gridy = 0;
};
