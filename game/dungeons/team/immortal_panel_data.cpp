/*
 * Runs the page of the immortals' dungeon: creation shows its fixed rewards, name and tip, Init
 * asks for the counts, and the answer comes back as an event whose numbers UpdateBirefInfo shows.
 */
#include "dungeons/team/immortal_panel_data.h"

#include "core/global.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/copy.h"
#include "tables/copy_common_configDB.h"

using LogicLibrary::ExperiencePanelLogic;

void ImmortalTypeItemData::Init(int32_t round)
{
    itemRound = round;
    type_lbl->setText(Global::GetTip("I_T_I_D_11358", round));
}

void ImmortalPanelData::onCreate()
{
    // Listening starts at creation and not in Init, so running Init again doesn't add a second
    // listener.
    listen("Immortal_ImmortalPanelData_UpdateBriefInfo", &ImmortalPanelData::UpdateBirefInfo);
    InitItem(ExperiencePanelLogic::immortal);
}

void ImmortalPanelData::InitItem(int32_t type)
{
    showOnly(type, "dungeon_immortals");
    // If the table has no such row, the name stays as it was; showOnly then leaves the rewards and
    // the picture alone too.
    if (const auto dungeon = ExperiencePanelLogic::GetCommonCopyConfigDb(type, 1))
        name_lbl->setText(dungeon->_copy_name);
    tip_lbl->setText(Global::GetTip("TIP_TEAM_IMMORTAL"));
}

void ImmortalPanelData::Init(const Value&)
{
    requestEachDay(this,
                   [] { ExperiencePanelLogic::GetBriefInfo(ExperiencePanelLogic::immortal); });
}

void ImmortalPanelData::UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info)
{
    showCounts(info->nRemainEnterCount, info->nRemainAssistCount);
}

void ImmortalPanelData::TeamButtonClick()
{
    constexpr int32_t immortalTeam = 19;
    findTeam(ExperiencePanelLogic::immortal, immortalTeam);
}

void ImmortalPanelData::ChallengeButtonClick()
{
    // Nothing is sent unless the entering slot grants it.
    if (entering.ask())
        ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::immortal, 1);
}

void ImmortalPanelData::HelpClick()
{
    constexpr int32_t ofTheImmortals = 115;
    Global::ShowHelp(ofTheImmortals);
}
