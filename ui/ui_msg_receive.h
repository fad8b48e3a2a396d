#pragma once

#include "core/event_handler.h"
#include "net/kept_session.h"

namespace engine {
class AnimationClip;
}

// The in-game controller: it lives from the start to the end, whatever connection there is.
class UIMsgReceive : public Component, public Listener, public KeptSession {
public:
    void CommonLuaMsg(const ValueMap& reply);

    Ref<Node> uiEffectPanel;  // parent of effects above all panels
    Ref<AnimationClip> mShakeAnimClip;

    int32_t worldLevel = 0;
    int32_t worldLevelExpAddPec = 0;  // in percent

protected:
    void onCreate() override;
};
