#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace GameActivity2 {
struct S_C_GetDailyRebate;
struct S_C_GetGuildConsumeRebatePanel;
struct S_C_GetGuildRebateGuildRank;
struct S_C_GuildRebateAllocationGiftResult;
struct S_C_GuildRebateGetPersonAwards;
}

// One day of the activity, and what the player gets back of that day's spending.
class guildRebateItemData : public Component {
public:
    void SetData(int32_t day, int32_t now, int64_t rebate);
    void ShowClick();  // opens the ranking of the day

    Ref<Label> day_lbl, num_lbl, save_lbl;
    Ref<Node> save_go;  // shown once the day has come
    Ref<Node> mask_go;

private:
    int32_t mDay = 0;
};

// The page 消费返利: the guild and each member get back a share of what the members spend.
class GuildRebatePanelData : public CustomBehavior {
public:
    void GetClick();
    void RankClick();      // opens the ranking of the guilds
    void AllotBtnClick();  // opens the panel on which the leader gives away the guild's gifts
    void HelpClick();

    Ref<Label> guildNum_lbl, myNum_lbl, time_lbl;
    Ref<Grid> item_tf;
    Ref<guildRebateItemData> item_go;
    Ref<Node> get_btn, getRedPoint_go;
    Ref<Label> GetBtnName;
    Ref<Node> allot_btn, allotRedPoint_go;

protected:
    void onCreate() override;

private:
    void SetInfo(const Ref<GameActivity2::S_C_GetGuildConsumeRebatePanel>& state);
    void RefreshInfo();
    void takeResult(const Ref<GameActivity2::S_C_GuildRebateGetPersonAwards>& result);
    void noteGifts(const Ref<GameActivity2::S_C_GuildRebateAllocationGiftResult>& result);
    void passDay(const Ref<GameActivity2::S_C_GetDailyRebate>& ranking);
    void passGuilds(const Ref<GameActivity2::S_C_GetGuildRebateGuildRank>& ranking);

    Ref<GameActivity2::S_C_GetGuildConsumeRebatePanel> info;
    DeedSlot claiming;
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
};
