/*
 * Shows the suit bonus that a god's worn balls give now and the next one to reach. Init() takes
 * the god from its parameter and fills both halves, each starting from suit(); the class listens
 * to no news itself, so the values are those of the moment of opening.
 */
#include "growth/dragon_gods/balls/dragon_god_suit_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "messages/DragonGod.h"
#include "tables/DragonGodBallSuitDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/panels/ui_manager.h"

using Logic = LogicLibrary::DragonGodPanelLogic;

void DragonGodSuitPanelData::Init(const Value& param)
{
    god = param.to<God>();
    SetCurTltle();
    SetNextTitle();
}

Ref<DragonGodBallSuitDB> DragonGodSuitPanelData::suit() const
{
    // For an incomplete suit GetSuitPhase() returns 1, so this is then the row of phase 1, which
    // isn't in force yet.
    return god ? Logic::GetDragonGodBallSuitDB(god, Logic::GetSuitPhase(god)) : nullptr;
}

void DragonGodSuitPanelData::SetCurTltle()
{
    const Ref<DragonGodBallSuitDB> held = suit();
    if (!held)
        return;
    const bool isActive = Logic::SuitIsActive(god);
    curDesc_go->setActive(isActive);
    incomplete_go->setActive(!isActive);
    if (!isActive)
        return;
    curTitle_lbl->setText(Global::GetTip("DragonGodPanel_Tip_34", held->_phase,
                                         Logic::GetSuitActiveNum(god, held->_phase),
                                         Logic::ballPlaces));
    showAttributes(cur_grid, attribute_pref, attributeLines(held->_attr));
}

void DragonGodSuitPanelData::SetNextTitle()
{
    const Ref<DragonGodBallSuitDB> held = suit();
    if (!held)
        return;
    // An incomplete suit has its own row of phase 1 as the goal. A complete one of phase 2 looks
    // up the row named by _nextPhaseId, and if there is none, the highest phase is reached and the
    // tip for it appears.
    const auto next =
        Logic::SuitIsActive(god) ? JsonDB::DragonGodBallSuitDBDict.get(held->_nextPhaseId) : held;
    next_go->setActive(bool(next));
    maxLvTipLabel_go->setActive(!next);
    if (!next)
        return;
    nextTitle_lbl->setText(Global::GetTip("DragonGodPanel_Tip_33", next->_phase,
                                          Logic::GetSuitActiveNum(god, next->_phase),
                                          Logic::ballPlaces));
    nextCondition_lbl->setText(Global::GetTip("DragonGodPanel_Tip_35", next->_phase));
    showAttributes(next_grid, attribute_pref, attributeLines(next->_attr));
}

void DragonGodSuitPanelData::ClosePanel()
{
    UIManager::Close("dragongodsuitpanel");
}
