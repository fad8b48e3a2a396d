#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
class Sprite;
}
namespace InterMsg {
struct InterGhost;
}

// Gathers plants. It shows a button next to a plant, leads the hero there, and shows a bar while he
// gathers.
class ToolsPlantLoader : public Component, public Listener {
public:
    void ClickCollectPlant();
    void StartToCollectPlant();  // gathers the nearest plant of the kind that the hero is after
    // Returns the nearest living plant of that unique id.
    Ref<InterMsg::InterGhost> FindNearestTarget(const Text& id);
    void CollectPlant(const Ref<InterMsg::InterGhost>& plant);
    void SendCollectMsgToServer();
    void ShowLoadingProcess();  // called when the server has agreed
    void StopLoading();
    bool IsPlantDead();
    void LoadEffect();

    Ref<Node> objContent, effectParent;
    Ref<Sprite> spriteFg;
    Ref<Label> labelPercent;
    bool mShowLoading = false;

protected:
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    void OnMainCharacterHpChange(bool isWounded);
    void OnNotifyNearbyPlantStatus(uint32_t plant);
    void seekNextPlant();
    void advance();
    void finish();
    void showProgress(float share);

    float mCollectTime = 0;                 // seconds since the last search
    float mPlantTime = 0, mUpdateTime = 0;  // seconds that this plant takes, and has taken
    uint32_t gathered = 0;                  // the plant that the hero is gathering
    bool isSpecialCollect = false;          // a wound ends the gathering
    bool isNear = false;
};
