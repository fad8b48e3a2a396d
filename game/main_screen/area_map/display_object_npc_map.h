#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class TextureWidget;
}
class MiniMapNpcPointData;

// The picture of the current map, with the hero, his way and what there is to go to. Its logic
// object hears of everything by the event "DisplayObjectNpcMapLogic_" and the method's name.
class DisplayObjectNpcMap : public BQBaseData {
public:
    void ShowMap(const ValueMap& request);   // "state", 0 for this face, and "file_name"
    void ShowNPCPointType(int32_t type);     // an areaMap::PlaceType; exits are always shown
    void ClickNpcMap();                      // the tap that is being handed out
    void ClickNPCItem(const ValueMap& row);  // "vector2", its cell
    void ShowLine();                         // as soon as the hero has found his way
    Routine DelayFlyToWorldMap();
    void LoadMapVdm(const Text& url);

    Ref<TextureWidget> mNpcMap;
    Ref<MiniMapNpcPointData> mMapNpcPoint;
    Ref<Node> mPlayerPoint;  // the template of a dot of the way

    // All that follows stands below this, at the upper left corner of the map within its margin.
    Ref<Node> offsetTf;
    Ref<Node> ItemMyTransform, LineTransform;  // hold the points and the dots
    Ref<Node> playerTranParent, playerTrans;   // the hero's place and his arrow
    Ref<Node> mEndPoint;
    Ref<Label> mNameLab;  // the cell that he is heading for

    int32_t mUpdateTime = 0, mUpdateTimeInterval = 0;  // ms

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;

private:
    Routine DelayShowLine();
};
