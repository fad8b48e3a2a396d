#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
class DisplayObjectNpcMap;
class NpcNameData;
class WorldClickData;

// A tab of the area map.
class NpcMapBtnItem : public Component {
public:
    Ref<Sprite> _btnSprite;
    int32_t _index = 0;
};

// The map panel, template "npcmappanel". One face shows the picture of the current map and a list
// of places to go to, the other shows the maps of the world.
class NpcMapDataData : public CustomBehavior {
public:
    void ClickCurMap();
    void ClickWorldMap();
    void SelectTag(const Ref<Node>& tab);
    void GotoFindTarget(const Value& row);  // the parameter is the row's node
    void ClickCloseBtn();

    Ref<Sprite> _titleSprite;
    Ref<NpcMapBtnItem> _currentMapBtn, _worldMapBtn;

    Ref<Node> mCurMapPanel;
    Ref<Label> mCurMapNameLab;
    Ref<ScrollView> mNPCMapPanelSV;
    Ref<DisplayObjectNpcMap> mDisplayNpcMap;
    List<Ref<NpcMapBtnItem>> _mapTagBtns;  // in the order of areaMap::PlaceType
    Ref<ScrollView> _uiScrollView;
    Ref<Grid> mNpcNameGrid;
    Ref<NpcNameData> mNpcName;

    Ref<Node> mWorldBoxColGo;
    Ref<WorldClickData> WorldClickBlueprint;

protected:
    void onCreate() override;
    void onStart() override;

private:
    enum class Face { None, CurrentMap, World };

    void ShowTagButtons();
    List<ValueMap> placesOf(int32_t type) const;
    bool turnTo(Face face);  // false if this face is shown already
    void CreatWorldClickObjs();
    void ShowEffectMask();
    void GetMyPoint(const Ref<Node>& marker);

    int32_t mCurTagType = -1;
    Face mLeftShowType = Face::None;
    Ref<NpcNameData> mLastClickNpcNameData;
};
