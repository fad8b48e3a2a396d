#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace GameActivity2 {
struct GuildRebateAllocationNode;
struct S_C_GetGuildRebateAllocationPanel;
struct S_C_GuildRebateAllocationGiftResult;
}

// A member in the list, with what he has spent and how many gifts he has got.
class guildAllotItemData : public Component {
public:
    void SetData(const Ref<GameActivity2::GuildRebateAllocationNode>& member, bool isOver);
    void AllotClick();

    Ref<Label> name_lbl, contribution_lbl, num_lbl;
    Ref<Node> allot_btn;
    Callback<Text> allot;  // called with the member's role id

private:
    Text Id;
};

// The panel on which the leader gives away the gifts that his guild has earned by spending.
class guildAllotPanelData : public CustomBehavior {
public:
    void OneKeyClick();  // the server shares the gifts out itself
    void OnClickCloseBtn();

    Ref<Label> money_lbl, giftNum_lbl;
    Ref<Grid> item_grid;
    Ref<guildAllotItemData> item_go;
    Ref<Node> oneKey_btn;

protected:
    void onCreate() override;

private:
    void RefreshInfo(const Ref<GameActivity2::S_C_GetGuildRebateAllocationPanel>& state);
    void takeResult(const Ref<GameActivity2::S_C_GuildRebateAllocationGiftResult>& result);
    void showMembers();
    void allot(const Text& roleId);

    List<Ref<GameActivity2::GuildRebateAllocationNode>> members;
    int32_t left = 0;
    DeedSlot allotting;
};
