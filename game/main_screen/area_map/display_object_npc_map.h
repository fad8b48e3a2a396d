#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class TextureWidget;
}
class MiniMapNpcPointData;

// The picture of the current map, with the hero, his way and the places that he can go to. The
// methods here reach the logic object by events, named "DisplayObjectNpcMapLogic_" and the method.
class DisplayObjectNpcMap : public BQBaseData {
public:
    void ShowMap(const ValueMap& request);   // "state" is 0 for the current map; "file_name"
    void ShowNPCPointType(int32_t type);     // an areaMap::PlaceType; exits are always shown
    void ClickNpcMap();                      // reads the place from the current tap
    void ClickNPCItem(const ValueMap& row);  // "vector2" is the cell of the row's place
    void ShowLine();                         // waits until the hero has found his way
    Routine DelayFlyToWorldMap();
    void LoadMapVdm(const Text& url);

    Ref<TextureWidget> mNpcMap;
    Ref<MiniMapNpcPointData> mMapNpcPoint;
    Ref<Node> mPlayerPoint;  // the template for a dot of the hero's way

    // All nodes below stand in this one, at the upper left corner of the map within its margin.
    Ref<Node> offsetTf;
    Ref<Node> ItemMyTransform, LineTransform;  // hold the points of places and the dots of the way
    Ref<Node> playerTranParent, playerTrans;   // the hero's place and his arrow
    Ref<Node> mEndPoint;
    Ref<Label> mNameLab;  // the cell that the hero is heading for

    int32_t mUpdateTime = 0, mUpdateTimeInterval = 0;  // milliseconds

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;

private:
    Routine DelayShowLine();
};
