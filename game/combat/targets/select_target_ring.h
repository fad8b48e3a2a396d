#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// The ring under the hero's target. It is red for a foe and blue for others.
class SelectTargetRing : public Component, public Listener {
public:
    void ShowRed();
    void ShowBlue();

    // For scripts. The first is called when an effect for the red ring can be loaded, and the
    // second puts the effect on the ring.
    void LoadSelectMonsterEffect();
    void LoadEffectDone(const Value& retVal, const Value& param);

    Ref<Node> objRed, objBlue;

protected:
    void onCreate() override;

private:
    Ref<Node> selectMonsterGo;
};
