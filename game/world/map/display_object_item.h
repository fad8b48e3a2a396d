#pragma once

#include "world/map/map_object.h"

namespace InterMsg {
struct InterGhost;
struct InterItemDef;
}

// An item that lies on the ground. On some maps the hero picks it up without a tap.
class DisplayObjectItem : public DisplayPixesObject {
public:
    void Display_ObjectItem(const Ref<InterMsg::InterGhost>& interGhost);
    void DropAnimStage();  // the item jumps from its dropper to its cell
    void EndStage();       // the item lies in its cell

    int32_t endX = 0, endY = 0;    // where it lies
    int32_t fromX = 0, fromY = 0;  // where its dropper stood
    uint32_t sceneTempID = 0;
    Ref<InterMsg::InterItemDef> itemDef;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    void LoadModel(const Text& idStr, float mSacle);
    void OnLoadModelDone(const Value& retVal, const Value& param);
    Routine CheckIfAutoPickUp(uint32_t sceneTempID, int32_t x, int32_t y);
    void ShowEffect();
    void OnLoadCollectItemEffectDone(const Value& retValue, const Value& param);
    void InitShadow();
    void UpdateShadow();

    Ref<Node> objEffect5, objEffect4, objEffect3;  // hold the glows, by quality
    Ref<Node> objEff5, objEff4, objEff3;           // the glows, once they are loaded
    Ref<Node> ShadowFlat;
    RoutineHandle mCheckAutoPickUpCor;
};
