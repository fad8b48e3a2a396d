#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"

namespace engine {
class Sprite;
class Table;
}

// The banner below the top edge: a count-down, the floor that was reached, or a warning of fights
// between players.
class TopTips : public Component, public Listener {
public:
    enum Kind { Floor, BossComes, ActivityBegins, FightBegins, BossArrives, BossFight };

    void InitData(const ValueMap& tip);  // "key" is a Kind; "second" or "floor" go with it
    void DoTasklet(int32_t kind);
    Routine DoCountTime();
    Routine DoDestroySelf();
    void HideSelf();
    void ShowPKTip();

    Ref<Node> Bg;
    Ref<Table> m_FBPanel;
    Ref<Sprite> m_FBDespSpr, m_minuteIcon, m_minuteNumLab_pivot, m_secondNumLab_pivot;
    Ref<Label> desp_lbl, m_minuteNumLab, m_secondNumLab;
    Ref<Sprite> FBStartCountDown;  // the large digit of the last seconds
    Ref<Node> m_fracturecavePanel;
    Ref<Label> m_fracturecaveFloorLab;
    Ref<Node> PKTipGo;

    int32_t m_countTime = 0;  // seconds left

protected:
    void onCreate() override;
    void onDisable() override;

private:
    void beginCountDown(int32_t kind);
    void showLargeDigit();
    void showTime(const Text& minutes, const Text& seconds);
    void showTick();
    void hide();

    RoutineSlot DoCountTimeTasklet{this}, DoCountTimeDoDestroySelf{this}, warning{this};
};
