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

// Gathers plants: the button that shows next to one, the way there, and the bar while it lasts.
class ToolsPlantLoader : public Component, public Listener {
public:
    void ClickCollectPlant();
    void StartToCollectPlant();  // the nearest of the kind that the hero is after
    Ref<InterMsg::InterGhost> FindNearestTarget(const Text& id);  // a living one of that unique id
    void CollectPlant(const Ref<InterMsg::InterGhost>& plant);
    void SendCollectMsgToServer();
    void ShowLoadingProcess();  // the server has agreed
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
    float mPlantTime = 0, mUpdateTime = 0;  // how long this one takes, and has taken
    uint32_t gathered = 0;                  // the plant that he is at
    bool isSpecialCollect = false;          // a wound breaks it off
    bool isNear = false;
};
