#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"

class RotaryContrillers;
class TopTips;
class UIJoystick;

// Shows what passes over the whole main screen: the top banner, a boss's arrival, the horn's lines.
class GamePanelController : public Component, public Listener {
public:
    void CommonLuaMsg(const ValueMap& news) override;
    void ShowTopTips(const ValueMap& tip);
    void QuitMapLoading();
    Routine ShowBossCome_Effect(int32_t duration);
    Routine ShowPKTip(int32_t duration);
    void ShowNextLabaContent();
    void ChangJoystaic(bool isJoyLeft);
    void OnLineClick();
    void SetExpPanelLayer();

    Ref<TopTips> mTopTips;
    Ref<Node> BOSSPK;          // the mark of a boss fight
    Ref<UIJoystick> Joystick;  // none in layouts without a joystick
    Ref<RotaryContrillers> _rotaryContrillers;
    Ref<Node> expPanel;
    Ref<Node> mBossEffectBlueprint, mBossEffect;
    List<ValueMap> mLabaDataTb;  // the horn's lines that wait, the oldest first

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

private:
    void endBossEffect();
    void showTip(int32_t kind, int32_t duration);

    RoutineSlot BossEffectTasklet{this}, ShowPKTipTasklet{this};
};
