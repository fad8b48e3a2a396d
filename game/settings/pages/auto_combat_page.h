#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "settings/pages/settings_page.h"

// The page of auto-combat: what it drinks, seeks, casts, picks up and breaks down.
class Setting3DHookData : public TickPageData {
public:
    void OnHpChange();
    void OnMpChange();

    Ref<Label> labelHpTip, labelMpTip;
    Ref<Slider> barHp, barMp;
    Ref<Node> objGouAutoBuy, objGouBoss;
    Ref<Node> objGouRangeMap, objGouRangeScreen, objGouRangePoint;
    Ref<Node> objGouGreen, objGouBlue, objGouPurple, objGouOrange;
    Ref<Node> objGouMedicine, objGouGold, objGouStone, objGouOther;
    Ref<Node> objGouSkill1, objGouSkill2, objGouSkill3, objGouSkill4, objGouSkill5, objGouSkill6;
    Ref<Node> objGouGods;
    Ref<Node> BreakingDown;  // the heading of the ticks below
    Ref<Node> objGouBreakDown, objGouBreakDownGreenBlue, objGouBreakDownPurple;
    Ref<Node> objGouBreakDownPurpleHuFu, objGouBreakDownOrangeHuFu;

    Callback<> LogicOnHpChange, LogicOnMpChange;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

// Each change is stored at once.
class Setting3DHookLogic : public ViewLogic<Setting3DHookData> {
public:
    Setting3DHookLogic();

    void LogicStart();
    void LogicOnCheck(const Text& word);
    void LogicOnHpChange();
    void LogicOnMpChange();
    void LogicOnReset();

    void Load();
    void Save();
    void HandleBreakDown(const Ref<Node>& tick);  // only a VIP may set such a tick
    void RefreshHpTip();
    void RefreshMpTip();

protected:
    void bind() override;

private:
    Ref<Node> tickOf(std::string_view word) const;  // none for an unknown word
    void showBreakDown();
    void switchBreakDown();

    bool isLoaded = false;  // until then the widgets don't show the player's choice
};

}
