#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"

class UI3DModel;
namespace PushPanelNamespace {
struct PushModel;
}
namespace engine {
class Label;
class Sprite;
}

// Tells the player that a fashion, a VIP grade or a spirit pet was lent to him or has run out. A
// button leads to where he can get it for good.
class PushModeData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes a PushModel
    void GetBT_Click();
    void LostBT_Click();
    void Close_Click();
    void Show_VipPanle();
    void Show_SzPanel();
    void Show_LcPanel();

    Ref<Node> VipObj, LostVipObj, LostSzObj, LostLcObj;
    Ref<Node> shield, close_btn;
    Ref<Label> VipDaojishi;
    Ref<Sprite> szModTran, lcModTran;

private:
    enum Subject { Fashion = 1, Vip, SpiritPet };

    Routine showAfterGuide();
    void ShowPanel();
    void announce(const char* setting);
    void showLost(const char* setting, int32_t usualModel);
    void HandleEvent();
    void leaveFor(int32_t function);

    Ref<PushPanelNamespace::PushModel> mPushParam;
    RoutineSlot waiting{this};
    CountdownSlot timeLeft{this};
};
