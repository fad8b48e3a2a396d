/*
 * Shows the god skill panels with made-up data. Three of them share one character, whose skills
 * and looks go into the logic before the panel opens. The notice panel gets its data afterwards
 * instead.
 */
#include "sandbox/growth/god_skills/god_skill_samples.h"

#include "growth/god_skills/god_skill_panel_logic.h"
#include "messages/GodSkill.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

using SkillLogic = LogicLibrary::GodSkillPanelLogic;

// The character has practised his first hole up to level 4, and owns the first look.
void openWithSkills(const Text& panel)
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
    all->godSkillInfo.add(make<GodSkill::sGodSkillInfo>());
    all->godSkillInfo[0]->nGodSkillID = 104;
    // Level 4 is one short of the first wall, so no break is due yet.
    all->godSkillInfo[0]->nGodSkillLevel = 4;
    all->godSkillInfo[0]->nGodSkillExp = 150;
    all->appearanceList.add(make<GodSkill::SingleAppearanceInfo>());
    all->appearanceList[0]->type = 2;
    all->appearanceList[0]->level = 1;
    ModelManager::Get<SkillLogic>()->UpdateAllGodSkillData(all);
    UIManager::Open(panel, {}, 1000);
}

}

void GodSkillSamples::godskillpanel()
{
    openWithSkills("godskillpanel");
}

void GodSkillSamples::godskillupgradepanel()
{
    openWithSkills("godskillupgradepanel");
}

void GodSkillSamples::godskillmodelpanel()
{
    openWithSkills("godskillmodelpanel");
}

void GodSkillSamples::godskillnoticepanel()
{
    WindowSamples::enterAs(40);
    UIManager::Open("godskillnoticepanel", {}, 1000);
    // The steps arrive after the panel was opened, so it has to show them through the update. They
    // come out of order, as 3, 1, 2, and only step 1 is done.
    soon([] {
        const auto steps = make<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>();
        for (const int32_t step : {3, 1, 2}) {
            steps->list.add(make<GodSkill::sGodSkillAdvanceNotice>());
            steps->list.back()->nKey = step;
            steps->list.back()->nState = step == 1;
        }
        ModelManager::Get<SkillLogic>()->UpdateNotifyAdvancePanelData(steps);
    });
}
