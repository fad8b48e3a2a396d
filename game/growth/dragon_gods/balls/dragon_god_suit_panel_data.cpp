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
    const auto god = param.to<God>();
    const auto suit = god ? Logic::GetDragonGodBallSuitDB(god, Logic::GetSuitPhase(god)) : nullptr;
    if (!suit)
        return;
    const bool isActive = Logic::SuitIsActive(god);
    const auto next = isActive ? JsonDB::DragonGodBallSuitDBDict.get(suit->_nextPhaseId) : suit;
    curDesc_go->setActive(isActive);
    incomplete_go->setActive(!isActive);
    if (isActive)
        SetCurTltle(god, *suit);
    next_go->setActive(bool(next));
    maxLvTipLabel_go->setActive(!next);
    if (next)
        SetNextTitle(god, *next);
}

void DragonGodSuitPanelData::SetCurTltle(const God& god, const DragonGodBallSuitDB& suit)
{
    curTitle_lbl->setText(Global::GetTip("DragonGodPanel_Tip_34", suit._phase,
                                         Logic::GetSuitActiveNum(god, suit._phase),
                                         Logic::ballPlaces));
    showAttributes(cur_grid, attribute_pref, attributeLines(suit._attr));
}

void DragonGodSuitPanelData::SetNextTitle(const God& god, const DragonGodBallSuitDB& suit)
{
    nextTitle_lbl->setText(Global::GetTip("DragonGodPanel_Tip_33", suit._phase,
                                          Logic::GetSuitActiveNum(god, suit._phase),
                                          Logic::ballPlaces));
    nextCondition_lbl->setText(Global::GetTip("DragonGodPanel_Tip_35", suit._phase));
    showAttributes(next_grid, attribute_pref, attributeLines(suit._attr));
}

void DragonGodSuitPanelData::ClosePanel()
{
    UIManager::Close("dragongodsuitpanel");
}
