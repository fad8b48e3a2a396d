#pragma once

#include "core/event_handler.h"
#include "net/kept_session.h"

namespace engine {
class AnimationClip;
class Panel;
}
class FriendAttributePanelData;
class GamePanelController;
class LessLifeWarn;
class LoginController;

// The in-game controller: it lives from the start to the end, whatever connection there is.
class UIMsgReceive : public Component, public Listener, public KeptSession {
public:
    void CommonLuaMsg(const ValueMap& reply);

    // Parents of panels, from the scene.
    Ref<Node> outputPanel, Login, longstandingWindow;
    Ref<Node> uiEffectPanel;  // of effects above all panels

    // What the start-up root puts there.
    Ref<Node> mNetLoadingIcon;
    Ref<LoginController> loginController;
    Ref<FriendAttributePanelData> _PlayerAttributePanel;  // of another player
    Ref<LessLifeWarn> _LessLifeWarn;
    Ref<GamePanelController> _GamePanelController;  // the main screen
    Ref<Panel> mMainPanel;

    Ref<AnimationClip> mShakeAnimClip;

    int32_t worldLevel = 0;
    int32_t worldLevelExpAddPec = 0;  // in percent

protected:
    void onCreate() override;
};
