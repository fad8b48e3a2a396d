#pragma once

#include "main_screen/area_map/display_object_npc_map.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Texture;
}
namespace InterSource {
struct DisplayMapData;
}
struct worldmapDB;

namespace LogicLibrary {

// The logic of the area map's picture. Places on it count from the upper left corner of the map, so
// their y is negative.
class DisplayObjectNpcMapLogic : public ViewLogic<DisplayObjectNpcMap> {
public:
    // map_picture.cpp
    DisplayObjectNpcMapLogic();
    void Start();
    void ShowMap(const ValueMap& request);
    void LoadMiniMapDone(const Ref<Texture>& texture);
    void LoadMiniMap();
    void ShowNPCPointType(int32_t type);
    void ShowNPCPoint();
    void UpdataPlayerPoint();
    void InitOffsetMsg();
    int32_t GetMiniMapWidth() const;  // without the margin
    int32_t GetMiniMapHeight() const;
    float GetOffsetX() const;
    float GetOffsetY() const;
    bool IsInMap(const Ref<InterSource::DisplayMapData>& map, int32_t x, int32_t y) const;
    void GetVDMData();
    void LoadWorldMapDone(const Ref<Texture>& texture);
    void LoadWorldMap();

    // map_way.cpp: the hero's way. DisplayMap keeps it, so that it outlives the panel.
    void ClickNpcMap();
    void ClickNPCItem(const ValueMap& row);
    void ShowLine();
    void ShowFindingLine();
    void Update();
    // For scripts: a flight to another map, which waits for the server's consent.
    void ClickWorldMap(const Ref<worldmapDB>& map);
    void CommonLuaMsg(const ValueMap& news) override;
    void FlyToWorldMap();

private:
    void bind() override;
    void OnDestroy();
    Routine LoadMap();
    Vec3 placeOf(Vec2 cell, float z) const;
    void placeHero();
    void addPoint(const Text& nodeName, Vec2 cell, const ValueMap& look);
    void markGoal(Vec2 cell, Vec3 place);
    void showGoal();
    void drawDots();

    static constexpr int32_t notChosen = -1;

    Text mMapFileName;
    Ref<Texture> mCurMapTexture, mWorldMapTexture;
    Ref<worldmapDB> mFlyWorldMapData;
    int32_t mShowType = notChosen;
    float scale = 1;
    Vec2 margin;  // the margins of both sides together, in pixels of the picture file
};

}
