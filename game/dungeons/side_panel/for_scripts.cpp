/*
 * Joins the side panel to scripts. Several methods have empty bodies and serve as points to call:
 * tellNames and tellReply choose what HotluaInitName and FBTipsCtrlLua are told. The rest lets a
 * caller clear the right tab, place the panel's ground and ask how high the left tab's content is.
 */
#include "config/json_db.h"
#include "dungeons/side_panel/activity_ranking.h"
#include "dungeons/side_panel/description_data.h"
#include "dungeons/side_panel/hosted_panel.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "dungeons/side_panel/siege_tips_data.h"
#include "net/window_reply.h"
#include "tables/activity_name_configDB.h"
#include "ui/kit/show_rows.h"

namespace LogicLibrary {

// This method and the empty ones after it do nothing in C++, but their names, parameters and the
// moments they are called are what a script can rely on.
void FBTipCtrlLogic::HotluaAddListener() {}

void FBTipCtrlLogic::HotluaRemoveListener() {}

void FBTipCtrlLogic::HotluaClose() {}

void FBTipCtrlLogic::HotluaInitName(const Text&) {}

void FBTipCtrlLogic::FBTipsCtrlLua(int32_t, int32_t, const Ref<Stream>&) {}

// SetHelpMsg calls this after it has scrolled the help back to its start, and not when the row is
// missing.
void FBTipCtrlLogic::ResetHelpDefaultBg() {}

void FBTipCtrlLogic::LuaShowTopText() {}

void FBTipCtrlLogic::SetVecLeftTipsInfo(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>&) {}

void FBTipCtrlLogic::tellNames()
{
    using Name = ActivityName;
    // Activities in this list are left out, and the name of each other row is told. Row 8,
    // fairyMagicHegemony, is skipped, while a row 13 would be told.
    static constexpr int32_t known[] = {Name::question,
                                        Name::pangu,
                                        Name::guildBoss,
                                        Name::fairyMagicHegemony,
                                        Name::threeBoundaryDuel,
                                        Name::immortalWar,
                                        Name::immortalWorldContending,
                                        Name::guildWar,
                                        Name::hotSpring,
                                        Name::boss,
                                        Name::wedding};
    for (const auto& [activity, row, _] : JsonDB::activity_name_configDBDict)
        if (std::ranges::find(known, activity) == std::end(known))
            HotluaInitName(row->_activity_name);
}

// Passes the replies of other windows on to scripts, except for those of window 45.
void FBTipCtrlLogic::tellReply(const WindowReply& reply)
{
    // Window 36 is the one that Guests listens to itself. A reply without a message isn't passed
    // on either.
    constexpr int32_t own = 36, unheard = 45;
    if (reply.msg && reply.windowid != own && reply.windowid != unheard)
        FBTipsCtrlLua(reply.windowid, reply.talkid, reply.msg);
}

void FBTipCtrlLogic::SetLongBg()
{
    showRightTab(RightContent::None);
}

// Shows the panel's ground. It always has the same size, whatever a script asks for.
void FBTipCtrlLogic::SetBG(int32_t, int32_t, const std::optional<Vec3>& position)
{
    // Without a position the ground stays where it was.
    Data->BG->node()->setActive(true);
    if (position)
        Data->BG->node()->setLocalPosition(*position);
}

// Returns the height of what the left tab shows. For isBG that is at most what the panel's ground
// has room for.
int32_t FBTipCtrlLogic::GetHeight(bool isBG) const
{
    // Three tiers take 3 * 56 + 10 = 178. The fixed 122 equals two tiers, 2 * 56 + 10, and also
    // serves for one or none.
    constexpr int32_t fewTiers = 122, tierHeight = 56, margin = 10;
    constexpr int32_t mostBosses = 9, mostHeight = 165;
    const int32_t tiers = shownRows(Data->newPanel->RewardParent).size();
    if (Data->newPanel->node()->active() && tiers >= 3)
        return tiers * tierHeight + margin;
    if (Data->newPanel->node()->active() || Data->ItemPanel->node()->active())
        return fewTiers;
    // The list of monsters is recognized by the title of the left tab alone, so the title must be
    // set before the height is asked for. For isBG this list ends after nine lines, however high
    // they are; other text is measured by its height.
    const bool areBosses = LeftText() == Global::GetTip("Npc_M_moster");
    int32_t height = 0, lines = 0;
    for (const auto& line : shownRows<DescriptionLineData>(Data->LabelTran->lines_table)) {
        height += line->main_lbl->height();
        ++lines;
        if (isBG && (areBosses ? lines >= mostBosses : height >= mostHeight))
            break;
    }
    return height;
}

}
