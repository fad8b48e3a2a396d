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

// The map panel, template "npcmappanel". One face has the current map's picture and a list of what
// there is to go to, the other the world with its maps.
class NpcMapDataData : public CustomBehavior {
public:
    void ClickCurMap();
    void ClickWorldMap();
    void SelectTag(const Ref<Node>& tab);
    void GotoFindTarget(const Value& row);  // its node
    void ClickCloseBtn();

    Ref<Sprite> _titleSprite;
    Ref<NpcMapBtnItem> _currentMapBtn, _worldMapBtn;

    Ref<Node> mCurMapPanel;
    Ref<Label> mCurMapNameLab;
    Ref<ScrollView> mNPCMapPanelSV;
    Ref<DisplayObjectNpcMap> mDisplayNpcMap;
    List<Ref<NpcMapBtnItem>> _mapTagBtns;  // by areaMap::PlaceType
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
    bool turnTo(Face face);  // false if that is shown already
    void CreatWorldClickObjs();
    void ShowEffectMask();
    void GetMyPoint(const Ref<Node>& marker);

    int32_t mCurTagType = -1;
    Face mLeftShowType = Face::None;
    Ref<NpcNameData> mLastClickNpcNameData;
};
