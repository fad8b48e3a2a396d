/*
 * Holds what the pages of the team dungeons share: showing counts and rewards, searching for a
 * team and entering. Entering is a round trip: enter checks the team, takes the entering slot and
 * sends the request, and takeLack ends it when the answer comes. A page that uses enter must
 * therefore route that answer to takeLack.
 */
#include "dungeons/team/team_page.h"

#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Zdfb.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "settings/functions/system_open_util.h"
#include "tables/copy_common_configDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"

using InterMsg::InterGroupMember;
using LogicLibrary::ExperiencePanelLogic;

void TeamPage::showCount(const Ref<Label>& label, int32_t left)
{
    label->setText(ColorFormatHelper::GetEnoughColorHex(left > 0) + std::to_string(left) +
                   Global::GetTip("X_Y_Z_P_P_3") + "[-]");
}

void TeamPage::showCounts(int32_t entries, int32_t assists)
{
    showCount(todayCount_lbl, entries);
    showCount(helpGiftCount_lbl, assists);
}

void TeamPage::showAwards(const Rewards& awards)
{
    showRewards(awardGrid_grid, awards);
    award_sv->resetPosition();
}

void TeamPage::showOnly(int32_t dungeonType, const char* picture)
{
    const auto dungeon = ExperiencePanelLogic::GetCommonCopyConfigDb(dungeonType, 1);
    // Without a table row, neither the rewards nor the picture change.
    if (!dungeon)
        return;
    showAwards(Global::ParseAwardMsg(dungeon->_front_daily_finish_awards));
    showCommonPicture(scene_tex, picture);
}

void TeamPage::findTeam(int32_t dungeonType, const Value& teamKind)
{
    constexpr int32_t formTeam = 998;  // shows the list of teams, and doesn't found a team at once
    // Set before the panel opens, so the type is in place by then; the kind of team travels as the
    // panel's parameter.
    Global::uiMsgReceive->mAutoGroupTypeID = dungeonType;
    SystemOpenUtil::OpenPanel(formTeam, teamKind);
}

static bool mayEnter(int32_t teamKind)
{
    // A player without a team passes without a check of his level. In a team, only the leader may
    // go on, and it is his own level that counts.
    if (!InterGroupMember::hasTeam())
        return true;
    if (!InterGroupMember::mIsCommder()) {
        Global::Alert("J_X_B_D_11588", true);
        return false;
    }
    const auto self = Global::mInterClient->mMainCharacter;
    const int32_t least = InterGroupMember::LimitLevel(teamKind);
    if (self->mLevel >= least)
        return true;
    Global::Alert(Global::GetTip("J_X_B_D_11587", Global::GetTotalLevelString(least, true),
                                 InterGroupMember::ActivityName(teamKind, false)),
                  false);
    return false;
}

void TeamPage::enter(int32_t dungeon, int32_t teamKind)
{
    // The order matters: a refusal by mayEnter must not take the slot, since no request would
    // follow whose answer could free it.
    if (mayEnter(teamKind) && entering.ask())
        Global::mInterClient->LuaMsg("zdfb", 400, std::to_string(dungeon));
}

void TeamPage::takeLack(const Ref<Zdfb::NoGroupFlag>& answer)
{
    // The slot is freed whatever the flag says; only a flag of 1 opens the team panel.
    entering.answered();
    if (answer->mNoGroupFlag == 1)
        InterGroupMember::OpenTeam();
}
