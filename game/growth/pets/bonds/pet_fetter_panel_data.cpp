/*
 * Shows the fetters of one race at a time, chosen by a tab on the left. SelectRace clears the
 * right side and asks the server, and showRace fills it when the reply comes; an upgrade reply
 * redraws only the fetter it concerns. Tabs, openIndex and the server's red points all count races
 * by their place in the sorted list, so these must stay in step.
 */
#include "growth/pets/bonds/pet_fetter_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/scroll.h"
#include "growth/pets/bonds/pet_fetter_items.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_raceDB.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::PetSystemLogic;

void PetFetterPanelData::onCreate()
{
    listen(PetSystemLogic::INIT_PETFETTERDATA, &PetFetterPanelData::showRace);
    listen(PetSystemLogic::UPDATE_PETFETTERLV, &PetFetterPanelData::showRaised);
}

void PetFetterPanelData::Init(const Value& param)
{
    openIndex = numberIn(param, openIndex);
}

void PetFetterPanelData::onStart()
{
    races = JsonDB::pet_raceDBDict.values();
    // Red points are matched to tabs by place, so this order decides which tab gets which point.
    races.sort([](const auto& one, const auto& other) { return one->_ID < other->_ID; });
    showRows(left_grid, PetFetterLeftItem_pref, races,
             [this](PetFetterLeftItemData& tab, const Ref<pet_raceDB>& race) {
                 tab.chosen = {this, &PetFetterPanelData::SelectRace};
                 tab.show(race);
             });
    // An index out of range becomes -1, the sign that no certain race was asked for. Of 4 races,
    // index 7 gives -1: the first race is requested, and its reply may lead on to another tab.
    // Index 2 stays and rules out that jump.
    if (openIndex < 0 || openIndex >= races.size())
        openIndex = -1;
    if (!races.empty())
        SelectRace(races[std::max(openIndex, 0)]);
}

void PetFetterPanelData::SelectRace(const Ref<pet_raceDB>& race)
{
    // Tapping the open tab again sends no second request.
    if (race == curPetRaceDB)
        return;
    curPetRaceDB = race;
    for (const auto& tab : shownRows<PetFetterLeftItemData>(left_grid))
        tab->showChosen(tab->raceDB == race);
    // Empties the list at once, so that the old race's fetters don't stand under the new tab until
    // the reply comes.
    showRows(right_grid, PetFetterRightItem_pref, 0);
    ModelManager::Get<PetSystemLogic>()->SendPetFetterCmd(race->_ID);
}

// Returns the race to which the fetters of a reply belong. The reply doesn't name it, so the table
// is asked for the race of their pets. Returns 0 if it knows none of them.
static int32_t raceOf(const Slave::RaceNode& fetters)
{
    for (const Ref<Slave::FetterStarNode>& fetter : fetters.starList)
        for (const Ref<Slave::FetterSlaveNode>& pet : fetter->slaveList)
            if (const Ref<pet_baseDB> row = JsonDB::pet_baseDBDict.get(pet->nID))
                return row->_race_type;
    return 0;
}

void PetFetterPanelData::showRace(const Ref<Slave::S_C_Fetter_Race_Data_Res>& fetters)
{
    showRedPoints(fetters->nRedPoint);
    if (!fetters->info || !curPetRaceDB)
        return;
    // Drops the reply for a race that the player has left meanwhile. If the race can't be told,
    // the reply is taken to be for the current one.
    if (const int32_t race = raceOf(*fetters->info); race != 0 && race != curPetRaceDB->_ID)
        return;
    showRows(right_grid, PetFetterRightItem_pref, fetters->info->starList,
             [this](PetFetterRightItemData& row, const Ref<Slave::FetterStarNode>& fetter) {
                 row.show(curPetRaceDB->_ID, *fetter);
             });
    // The first reply shown uses up the chance to jump, even if openIndex forbids it, so later
    // replies never move the player to another tab.
    if (std::exchange(isFirst, false) && openIndex < 0)
        jumpToRedRace(fetters->nRedPoint);
}

void PetFetterPanelData::showRedPoints(const List<int32_t>& redPoints) const
{
    const auto tabs = shownRows<PetFetterLeftItemData>(left_grid);
    for (int32_t i = 0; i < std::min(tabs.size(), redPoints.size()); ++i)
        tabs[i]->redPoint_spr->node()->setActive(redPoints[i] == 1);
}

// If the page wasn't opened for a certain race, it shows one in which there is something to do.
void PetFetterPanelData::jumpToRedRace(const List<int32_t>& redPoints)
{
    const int32_t place = redPoints.indexOf(1);
    if (place < 0 || place >= races.size())
        return;
    SelectRace(races[place]);
    const auto tabs = shownRows<PetFetterLeftItemData>(left_grid);
    mbar_sbar->setValue(Global::GetScrollBarValue(left_grid, leftPanel_sv, tabs[place]->node()));
}

void PetFetterPanelData::showRaised(const Ref<Slave::S_C_Fetter_Upgrade_Res>& result)
{
    showRedPoints(result->nRedPoint);
    // Here an nErrCode of 0 means that nothing was raised. The red points are brought up to date
    // in either case.
    if (!result->data || result->nErrCode == 0)
        return;
    // If the player has changed to another race meanwhile, no row matches and nothing is redrawn.
    for (const auto& row : shownRows<PetFetterRightItemData>(right_grid))
        if (row->isFetter(result->nRaceType, result->data->nStar))
            row->showRaised(*result->data);
}

void PetFetterPanelData::Help_Click()
{
    Global::OpenCloseSound();
    Global::ShowHelp(156);
}
