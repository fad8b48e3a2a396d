/*
 * Lists the guild's members with their contributions and lets gifts be given to one of them or
 * shared out in one go. RefreshInfo stores the member list and the number of gifts left, and
 * showMembers draws both. A tap leads to allot, which sends a request; takeResult then updates the
 * stored state and draws it again.
 */
#include "guild/activities/guild_allot.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/GameActivity2.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using Allotment = guildAllotPanelData;
using GiftedMember = Ref<GameActivity2::GuildRebateAllocationNode>;

void guildAllotItemData::SetData(const GiftedMember& member, bool isOver)
{
    Id = member->sRoleId;
    name_lbl->setText(StringHelper::GetShortName(member->sName));
    // The contribution is in hundredths of a percent and is shown to one decimal: 1234 becomes
    // 12.34, then 123 after scaling and rounding, and is shown as 12.3%.
    const float percent = float(member->nContribution) / 100;
    contribution_lbl->setText(fmt::format("{}%", std::nearbyint(percent * 10) / 10));
    num_lbl->setText(std::to_string(member->nGetAllocationNum));
    Global::SetGreyRecursively(allot_btn, isOver);
}

void guildAllotItemData::AllotClick()
{
    allot(Id);
}

void Allotment::onCreate()
{
    listen(61, 98, &Allotment::RefreshInfo);
    listen(61, 100, &Allotment::takeResult);
    Global::SendLuaMsg("GameActivity", 988);
}

void Allotment::RefreshInfo(const Ref<GameActivity2::S_C_GetGuildRebateAllocationPanel>& state)
{
    left = state->nRemainGiftNum;
    members = state->list.clone();
    members.sort([](const GiftedMember& a, const GiftedMember& b) {
        // The negated contribution puts the largest first; among equals, the member who joined
        // earlier comes first.
        return std::pair(-a->nContribution, int32_t(a->nJoinGuildTime)) <
               std::pair(-b->nContribution, int32_t(b->nJoinGuildTime));
    });
    money_lbl->setText(std::to_string(state->nSingleGiftNum));
    showMembers();
}

void Allotment::showMembers()
{
    giftNum_lbl->setText(Global::GetTip("HAVE_GIFTBAG", left));
    Global::SetGreyRecursively(oneKey_btn, left < 1);
    showRows(item_grid, item_go, members,
             [this](guildAllotItemData& row, const GiftedMember& member) {
                 row.allot = {this, &Allotment::allot};
                 row.SetData(member, left < 1);
             });
}

void Allotment::takeResult(const Ref<GameActivity2::S_C_GuildRebateAllocationGiftResult>& result)
{
    allotting.answered();
    left = result->nRemainGiftNum;
    // The answer holds new totals, not increases, so they replace the old numbers. Members it
    // doesn't list keep theirs, and the order stays valid because contributions don't change here.
    for (const auto& given : result->list)
        for (const GiftedMember& member : members)
            if (member->sRoleId == given->sRoleId)
                member->nGetAllocationNum = given->nGetAllocationNum;
    showMembers();
    Global::Alert("REBATE_GET_TIP2", true);
}

// A row's button passes a role id and OneKeyClick passes "0". Both share one slot, so the two
// kinds of request can't get round each other's wait.
void Allotment::allot(const Text& roleId)
{
    if (!allotting.ask())
        return;
    const auto request = make<GameActivity2::C_S_GuildRebateAllocationGift>();
    request->sRoleId = roleId;
    Global::SendLuaMsg("GameActivity", 990, request);
}

// clang-format off
void Allotment::OneKeyClick() { allot("0"); }
void Allotment::OnClickCloseBtn() { UIManager::Close("guildallotpanel"); }
// clang-format on
