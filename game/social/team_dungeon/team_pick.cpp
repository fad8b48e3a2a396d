/*
 * Lets the player join or pass the rolls for items that the team can pick up, and joins for him
 * when the time runs out. TeamRolls keeps the open rolls by item key, with their timers, and sends
 * the answers. The panel keeps a row for each key, and the rows only hand choices on to TeamRolls.
 * The server's removal message reaches both, and each drops its own part.
 */
#include "social/team_dungeon/team_pick.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/TeamPickUp.h"
#include "net/inter_client.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

void TeamRolls::Init()
{
    listen(54, 2, &TeamRolls::close);
    listen(LocalMsgType::ResetGameData, &TeamRolls::closeAll);
}

void TeamRolls::open(const TeamPickUp::sPickItemInfo& roll, bool rollsByItself)
{
    const int32_t key = roll.sItemKey;
    // try_emplace would keep an existing entry, so without this a key that is offered again would
    // still have its old timer and its used answer.
    rolls.erase(key);
    Roll& opened = rolls.try_emplace(key, this).first->second;
    // The timer holds the key and not the entry, and answer looks the entry up again when the time
    // is up.
    if (rollsByItself)
        opened.timeUp.after(roll.sPickTime, {this, [this, key] { answer(key, Join); }});
}

void TeamRolls::answer(int32_t roll, Choice choice)
{
    const auto open = rolls.find(roll);
    // A roll that is over isn't found, so a late click does nothing. The slot lets only the first
    // answer through.
    if (open == rolls.end() || !open->second.answering.ask())
        return;
    // An answered roll must not join by itself later.
    open->second.timeUp.stop();
    const auto operation = make<TeamPickUp::cItemOperation>();
    operation->cType = choice;
    operation->cKey = roll;
    Global::SendLuaMsg("teampick", 100, operation);
}

void TeamRolls::close(const Ref<TeamPickUp::sRemoveItem>& finished)
{
    for (const int32_t key : finished->sRemoveKey)
        rolls.erase(key);
}

void TeamRolls::closeAll()
{
    rolls.clear();
}

void TeamPickItemData::SetItem(const Ref<TeamPickUp::sPickItemInfo>& roll)
{
    mInfo = roll;
    showItem(itemParent_tf, roll->sItemID);

    const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(roll->sItemID);
    name_lbl->setText(item ? EquipUtil::GetEffectLabelColor(item->_quality) + item->_name : "");
    // An item that the table doesn't know still gets an open roll that can be answered, but it
    // never joins by itself.
    ModelManager::Get<TeamRolls>()->open(*roll, bool(item));
    if (!item || !Global::mInterClient)
        return;

    // The bar gets the same time as the timer in TeamRolls, so it runs out about when the player
    // is joined.
    bar_tweenScale->duration = float(roll->sPickTime);
    bar_tweenScale->toBeginning();
    bar_tweenScale->playForward();
}

void TeamPickItemData::Pick()
{
    answer(TeamRolls::Join);
}

void TeamPickItemData::GiveUp()
{
    answer(TeamRolls::Pass);
}

void TeamPickItemData::answer(TeamRolls::Choice choice) const
{
    if (mInfo)
        ModelManager::Get<TeamRolls>()->answer(mInfo->sItemKey, choice);
}

void TeamPickData::onCreate()
{
    listen(54, 1, &TeamPickData::MakeItems);
    listen(54, 2, &TeamPickData::RemoveItem);
    listen(LocalMsgType::ResetGameData, &TeamPickData::ClosePanel);
}

void TeamPickData::Init(const Value& param)
{
    // The offer that opens the panel may come as the parameter; those that follow come through the
    // event.
    if (param)
        MakeItems(param.to<Ref<TeamPickUp::sPickInfos>>());
}

void TeamPickData::MakeItems(const Ref<TeamPickUp::sPickInfos>& offer)
{
    for (const Ref<TeamPickUp::sPickItemInfo>& roll : offer->sItemList) {
        // A key that already has a row keeps it, and SetItem starts its bar and its roll anew.
        if (!cacheItems.has(roll->sItemKey))
            cacheItems.set(roll->sItemKey, Global::AddWidget<TeamPickItemData>(
                                               ItemParent_grid->node(), TeamPickPanelItem_pref));
        cacheItems.at(roll->sItemKey)->SetItem(roll);
    }
    ItemParent_grid->reposition();
}

// Hides the rows of rolls that are over. A quick second tap then doesn't count for the row that
// takes the place.
void TeamPickData::RemoveItem(const Ref<TeamPickUp::sRemoveItem>& finished)
{
    for (const int32_t key : finished->sRemoveKey)
        if (const Ref<TeamPickItemData> row = cacheItems.get(key)) {
            row->node()->setActive(false);
            cacheItems.remove(key);
        }
    ItemParent_grid->reposition();
    if (cacheItems.empty())
        ClosePanel();
}

void TeamPickData::ClosePanel()
{
    // This doesn't touch TeamRolls, so rolls that are still open there keep their timers.
    UIManager::Close("teampickpanel");
}
