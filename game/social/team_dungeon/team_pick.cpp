#include "social/team_dungeon/team_pick.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "equipment/equip_util.h"
#include "items/cells/item_cells.h"
#include "messages/TeamPickUp.h"
#include "net/inter_client.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

void TeamPickItemData::SetItem(const Ref<TeamPickUp::sPickItemInfo>& roll)
{
    mInfo = roll;
    autoPick.stop();
    showItem(itemParent_tf, roll->sItemID);

    const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(roll->sItemID);
    name_lbl->setText(item ? EquipUtil::GetEffectLabelColor(item->_quality) + item->_name : "");
    if (!item || !Global::mInterClient)
        return;

    bar_tweenScale->duration = float(roll->sPickTime);
    bar_tweenScale->toBeginning();
    bar_tweenScale->playForward();
    autoPick.after(roll->sPickTime, {this, &TeamPickItemData::Pick});
}

void TeamPickItemData::Pick()
{
    answer(1);
}

void TeamPickItemData::GiveUp()
{
    answer(2);
}

void TeamPickItemData::answer(int32_t choice)
{
    if (!mInfo)
        return;
    const auto operation = make<TeamPickUp::cItemOperation>();
    operation->cType = choice;
    operation->cKey = mInfo->sItemKey;
    Global::SendLuaMsg("teampick", 100, operation);
    autoPick.stop();
}

void TeamPickData::onCreate()
{
    listen(54, 1, &TeamPickData::MakeItems);
    listen(54, 2, &TeamPickData::RemoveItem);
    listen(LocalMsgType::ResetGameData, &TeamPickData::ClosePanel);
}

void TeamPickData::Init(const Value& param)
{
    if (param)
        MakeItems(param.to<Ref<TeamPickUp::sPickInfos>>());
}

void TeamPickData::MakeItems(const Ref<TeamPickUp::sPickInfos>& offer)
{
    for (const Ref<TeamPickUp::sPickItemInfo>& roll : offer->sItemList) {
        if (!cacheItems.has(roll->sItemKey))
            cacheItems.set(roll->sItemKey, Global::AddWidget<TeamPickItemData>(
                                               ItemParent_grid->node(), TeamPickPanelItem_pref));
        cacheItems.at(roll->sItemKey)->SetItem(roll);
    }
    ItemParent_grid->reposition();
}

// Hidden, a row keeps a quick second tap from counting for the one that comes up.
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
    UIManager::Close("teampickpanel");
}
