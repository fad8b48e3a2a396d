#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// The ring under the hero's target: red for one whom he fights, blue for the others.
class SelectTargetRing : public Component, public Listener {
public:
    void ShowRed();
    void ShowBlue();

    // For scripts: the moment to load an effect, and a callback that puts it on the red ring.
    void LoadSelectMonsterEffect();
    void LoadEffectDone(const Value& retVal, const Value& param);

    Ref<Node> objRed, objBlue;

protected:
    void onCreate() override;

private:
    Ref<Node> selectMonsterGo;
};
