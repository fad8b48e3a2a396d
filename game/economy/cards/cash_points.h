#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace CashPoint {
struct S_C_GetPanel;
struct S_C_TakeOutSucc;
struct TakeOutRecord;
struct TaskInfo;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

// The panel that says how many cash points the player has, and what they are for.
class CashPointShowPanelData : public CustomBehavior {
public:
    void ClostClick();
    void GotoGetClick();

    Ref<Label> hasNum_lbl, desp_lbl;

protected:
    void onCreate() override;

private:
    void GameMoneyChange();
};

// A task that earns cash points.
class CashPointTaskItemData : public Component {
public:
    void InitData(const Ref<CashPoint::TaskInfo>& info);

    Ref<Node> hasFinish_go;
    Ref<Label> desp_lbl, done_lbl;
};

// The tasks that earn cash points, and the pool in which the earned points wait. The player can
// take them out once there are enough.
class CashPointTaskPanelData : public CustomBehavior {
public:
    void CloseClick();
    void HelpClick();
    void GetCashClick();

    Ref<Label> baseGetTIps_lbl, getNum_lbl, record_lbl;
    Ref<Node> getCash_btn;
    Ref<ScrollView> taskItem_sv, record_sv;
    Ref<Grid> taskItem_grid;
    Ref<CashPointTaskItemData> taskItem_pref;

protected:
    void onCreate() override;

private:
    void InitPanelData(const Ref<CashPoint::S_C_GetPanel>& data);
    void takeOut(const Ref<CashPoint::S_C_TakeOutSucc>& result);
    void showPool(int32_t points);

    DeedSlot taking;
};
