#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"
#include "engine/widgets/widget.h"

namespace engine {
class Collider;
}
class WordsTipsPanelData;

// The joystick. Dragging it walks the hero, and a tap puts him on his mount or takes him off. It
// stands in the template "joystickoffset".
class UIJoystick : public Component, public Listener {
public:
    void onPress(bool down);
    void onDrag();
    void Turn();
    void sendMsg(bool move);

    void InitMountTips();
    void cNotifyLevelChange();
    void UpdateMainPlayerMountStatus(bool mounted);
    void Delay2UpMount3D();
    void hideMountTips();

    static inline bool isDrag = false;

    Ref<Node> Target;  // the knob
    float minDragRadius = 10, maxDragRadius = 64;
    Ref<Sprite> JoystickRing, joystickSprite, mountState_spr;
    Ref<Node> tips_tf, wordsTipsBlueprint;

    bool isTouch = false, haveMount = false;
    int32_t angle_Num = 0;   // in half degrees, from the left by way of down
    int32_t direction = -1;  // in eighths of a turn, clockwise from up; -1 for none

protected:
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;

private:
    void press();
    void release();
    void takeOverFromAutomation();
    bool isMountTap() const;
    void mountForLongWay();
    void restWhileLoading();

    Ref<Collider> mCollider;
    bool knowsThatHeIsLed = false;  // he was told during this press that he is led
    int32_t showMountTipsLevel = 0;
    Text showMountTipsText;
    Vec3 showMountTipsTweenPos;
    Ref<WordsTipsPanelData> wordsTipsPanelData;
};
