#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "economy/payment/paid_offer.h"
#include "engine/widgets/list.h"

namespace BossPrivilege {
struct PanelData;
struct S_C_OpenPanel;
struct S_C_RisePrivilege;
}

// What a boss privilege lets the player do, and whether he has it.
class BossPrivilegeNewItemData : public Component {
public:
    void InitData(const Ref<BossPrivilege::PanelData>& privilege);

    Ref<Label> desc_lbl;
    Ref<Node> active_go, inactive_go;
};

// The panel of all boss privileges (首领特权), where the player buys the next one.
class BossPrivilegeNewPanelData : public BQBaseData {
public:
    void LevelUpClick();
    void HelpClick();
    void CloseClick();

    Ref<Grid> row_grid;
    Ref<BossPrivilegeNewItemData> row_pref;

protected:
    void onCreate() override;

private:
    void Ask();
    void ShowPanel(const Ref<BossPrivilege::S_C_OpenPanel>& panel);
    void Pay(const Ref<BossPrivilege::S_C_RisePrivilege>& answer);

    DeedSlot rising;
    bool wantsNext = false;  // the player has tapped, and the answer is still to come
    PaidOffer next{this, &BossPrivilegeNewPanelData::Ask};
};
