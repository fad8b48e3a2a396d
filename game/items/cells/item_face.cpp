/*
 * Answers questions that item cells share: which item the hero holds at a position, how many stars
 * to light, which kind of suit a type belongs to, and how a piece compares with the worn one.
 * judge is the main path. It sends pieces of the growth systems to judgeForSystem, and passes the
 * rest through isUsable before it compares their power. Nothing is kept between calls, so a cell
 * must ask again when the hero's items or level change.
 */
#include "items/cells/item_face.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/growth/growth_equipment.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/fashionsuitDB.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace itemFace {

Ref<InterItem> heldAt(int32_t position)
{
    const auto& client = Global::mInterClient;
    return client && client->mMainCharacter ? client->mMainCharacter->mItems.get(position)
                                            : nullptr;
}

void showStars(const Ref<Node>& holder, int32_t count)
{
    for (int32_t i = 0; i < holder->childCount(); ++i)
        holder->child(i)->setActive(i < count);
}

void showSuitKind(const Ref<Label>& label, int32_t typeId)
{
    const auto fashion = ModelManager::Get<LogicLibrary::FashionSystemPanelLogic>();
    label->node()->setActive(fashion->fashionAllSuitSurface.contains(typeId));
    if (!label->node()->active())
        return;
    label->setText({});
    // Each matching suit writes the label, so the last match stays. If the only matches have a
    // type other than 1 or 2, the label is visible but blank.
    for (const auto& pieces : fashion->fashionAllSuitSurface2)
        if (pieces.value.contains(typeId))
            if (const auto suit = JsonDB::Get_fashionsuitDB(pieces.key);
                suit && (suit->_type == 1 || suit->_type == 2))
                label->setText(Global::GetTip("fashionsuitType_" + std::to_string(suit->_type)));
}

static Verdict judgeForSystem(int32_t typeId)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(typeId);
    if (!row)
        return Verdict::None;
    if (growthEquipment::levelForPiece(typeId) < row->_need_param)
        return Verdict::Forbidden;
    // The slot comes from the row, not from the caller: a piece with _sub_type 7 is compared with
    // the item at position -7. An empty slot gives Better, a worn piece of equal or higher phase
    // gives None, and Worse isn't used here.
    const Ref<InterItem> worn = heldAt(-row->_sub_type);
    return !worn || (worn->DB && worn->DB->_phase < row->_phase) ? Verdict::Better : Verdict::None;
}

static bool isUsable(const Ref<InterItemDef>& definition, const Ref<InterItem>& item)
{
    if (item && item->mDuration < 1)
        return false;
    // An unknown type passes here, and judge then gives None, since it has no definition to
    // compare.
    if (!definition)
        return true;
    const int32_t job = definition->DB->_need_job;
    return (job == 0 || job == Global::mInterClient->mMainCharacter->mJob) &&
           EquipUtil::IsEnoughLevelToEquip(definition);
}

static Verdict compare(int64_t power, int64_t wornPower)
{
    return power > wornPower ? Verdict::Better : power < wornPower ? Verdict::Worse : Verdict::None;
}

Verdict judge(int32_t typeId, int32_t wornPosition, const Ref<InterItem>& item)
{
    if (InterItemDef::IsFourSystemEquip(typeId))
        return item ? judgeForSystem(typeId) : Verdict::None;
    const auto definition = ClientState::TryGetItemDesp(typeId);
    if (!isUsable(definition, item))
        return Verdict::Forbidden;

    const Ref<InterItem> worn = InterItemDef::IsEquip(typeId) ? heldAt(wornPosition) : nullptr;
    const auto wornDefinition = worn ? ClientState::TryGetItemDesp(worn->mTypeID) : nullptr;
    if (!definition || !wornDefinition)
        return Verdict::None;
    const Verdict byType =
        compare(definition->DB->_combat_effectiveness, wornDefinition->DB->_combat_effectiveness);
    // The item's own power only breaks a tie between the types. If both types have 500 and the
    // items have 620 and 600, the result is Better; without a held item the tie stays None.
    if (byType != Verdict::None || !item)
        return byType;
    return compare(item->mComat_effectiveness, worn->mComat_effectiveness);
}

}
