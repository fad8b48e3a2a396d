/*
 * Shows the rebates of the player and the guild over seven days and lets the player claim. The
 * server's state is kept in info; the results for a claim or for gifts change one field of it, and
 * RefreshInfo then draws the page from it. Rankings aren't drawn here: they are sent on as a
 * message, marked with their type.
 */
#include "guild/activities/guild_rebate.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "guild/activities/offers.h"
#include "guild/hall/union_system_logic.h"
#include "messages/GameActivity2.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::UnionSystemLogic;
using Rebate = GuildRebatePanelData;

// These numbers go out as Type, both when the ranking panel is opened and with each ranking, so
// the two have to agree.
enum RebateRanking : int32_t { OfDay, OfGuilds };

// With now at 3, days 1 and 2 count as past, day 3 as the current one, and days 4 to 7 are masked.
void guildRebateItemData::SetData(int32_t day, int32_t now, int64_t rebate)
{
    mDay = day;
    day_lbl->setText(Global::GetTip("H_B_L_10688", Global::NumberToCharacter(day)));
    num_lbl->setText(std::to_string(rebate));
    mask_go->setActive(now < day);
    save_go->setActive(now >= day);
    save_lbl->setText(Global::GetTip(day < now ? "P&G_R_I&1" : "p_10172"));
}

void guildRebateItemData::ShowClick()
{
    // Opens the panel before asking, so that it is there when passDay sends the ranking on.
    UIManager::Open("guildrebaterankpanel", ValueMap{{"Type", int32_t(OfDay)}, {"Day", mDay}});
    const auto request = make<GameActivity2::C_S_GetDailyRebate>();
    request->nDay = mDay;
    Global::SendLuaMsg("GameActivity", 986, request);
}

void Rebate::onCreate()
{
    listen(61, 95, &Rebate::SetInfo);
    listen(61, 96, &Rebate::passDay);
    listen(61, 97, &Rebate::passGuilds);
    listen(61, 99, &Rebate::takeResult);
    listen(61, 100, &Rebate::noteGifts);
    allot_btn->setActive(UnionSystemLogic::HasPermission(UnionSystemLogic::Leader));
    requestEachDay(this, [] { Global::SendLuaMsg("GameActivity", 985); });
}

void Rebate::SetInfo(const Ref<GameActivity2::S_C_GetGuildConsumeRebatePanel>& state)
{
    info = state;
    if (!timeLeft.running())
        timeLeft.start(state->nRemainTime, time_lbl, {}, timeLeftText);
    RefreshInfo();
}

static bool isRunning(const GameActivity2::S_C_GetGuildConsumeRebatePanel& info)
{
    // Here 0 means that the activity runs.
    return info.nIsOpen == 0;
}

void Rebate::RefreshInfo()
{
    constexpr int32_t days = 7;
    const Award rebate = awardOf(info->nPersonRebateState);
    allotRedPoint_go->setActive(info->nRemainGiftNum > 0);
    // While the activity doesn't run, GetClick refuses, so a claimable rebate is shown as not yet
    // claimable.
    showAward({get_btn, getRedPoint_go},
              rebate == Award::ToClaim && !isRunning(*info) ? Award::NotYet : rebate);
    GetBtnName->setText(Global::GetTip(rebate == Award::Claimed ? "BTN_TYPE_2" : "BTN_TYPE_1"));
    guildNum_lbl->setText(StringHelper::GetMoneyShortNum(info->nGuildTotalRebate));
    myNum_lbl->setText(StringHelper::GetMoneyShortNum(info->nPersonTotalRebate));
    int32_t day = 0;
    for (const Ref<guildRebateItemData>& row : showRows(item_tf, item_go, days)) {
        const List<int64_t>& amounts = info->nPersonDayTotalRebate;
        // Days count from 1 but the amounts from 0. With three amounts, days 4 to 7 show 0.
        row->SetData(day + 1, info->nDays, day < amounts.size() ? amounts[day] : 0);
        ++day;
    }
}

void Rebate::takeResult(const Ref<GameActivity2::S_C_GuildRebateGetPersonAwards>& result)
{
    // Comes before the check, so the slot is freed even without info.
    claiming.answered();
    if (!info)
        return;
    info->nPersonRebateState = result->nState;
    RefreshInfo();
}

void Rebate::noteGifts(const Ref<GameActivity2::S_C_GuildRebateAllocationGiftResult>& result)
{
    if (!info)
        return;
    info->nRemainGiftNum = result->nRemainGiftNum;
    RefreshInfo();
}

static void tellRanking(RebateRanking type, const Ref<Object>& ranking)
{
    MsgDispatch::SendMsg("GuildRetbateRank_Change",
                         ValueMap{{"Type", int32_t(type)}, {"Info", ranking}});
}

void Rebate::passDay(const Ref<GameActivity2::S_C_GetDailyRebate>& ranking)
{
    tellRanking(OfDay, ranking);
}

void Rebate::passGuilds(const Ref<GameActivity2::S_C_GetGuildRebateGuildRank>& ranking)
{
    tellRanking(OfGuilds, ranking);
}

void Rebate::GetClick()
{
    if (!info)
        return;
    // The first lack that applies is the one told, so the order matters. The slot is asked only
    // when nothing is lacking.
    const char* lack = !isRunning(*info)               ? "GUILD_ALLOT_NOACTIVITY"
                       : info->nPersonTotalRebate <= 0 ? "REBATE_GET_TIP"
                       : awardOf(info->nPersonRebateState) != Award::ToClaim ? "REBATE_GET_TIP1"
                                                                             : nullptr;
    if (lack)
        Global::Alert(lack, true);
    else if (claiming.ask())
        Global::SendLuaMsg("GameActivity", 989);
}

// Checks the permission again, since onCreate sets the button's visibility just once. If no state
// has come yet, a leader still gets the panel.
void Rebate::AllotBtnClick()
{
    if (!UnionSystemLogic::HasPermission(UnionSystemLogic::Leader))
        Global::Alert("mT_L_11047", true);
    else if (info && !isRunning(*info))
        Global::Alert("GUILD_ALLOT_NOACTIVITY", true);
    else
        UIManager::Open("guildallotpanel");
}

void Rebate::RankClick()
{
    UIManager::Open("guildrebaterankpanel", ValueMap{{"Type", int32_t(OfGuilds)}});
}

void Rebate::HelpClick()
{
    Global::ShowHelp(203);
}
