/*
 * Fills the cells with which the fusion pages show tiers, places and candidate pieces. A tier row
 * reads its grade from a text key and asks MaterialSystemLogic whether one of its formulas can be
 * made. A place changes between asking for a piece, showing a chosen one and showing a fixed cost.
 * Each tap sends the cell itself, so a listener reads the choice from its public fields.
 */
#include "equipment/fusion/selection_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "equipment/fusion/material_system_logic.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

using LogicLibrary::MaterialSystemLogic;

static Ref<PubItemInitData> showCandidate(const Ref<Node>& holder,
                                          const Ref<InterMsg::InterItem>& item)
{
    return showItem(holder, item->mTypeID, item->mZipNum, [&](ItemParam& icon) {
        icon.mItem = item;
        icon.CanClick = false;
    });
}

void MaterialPhaseItemData::InitData(const Text& key,
                                     const Map<int32_t, Ref<FusionSystemDB>>& db_dic)
{
    fusionSysDBDic = db_dic;
    // "7_4_2" gives phase 7, quality 4 and 2 stars; "7_4" gives 0 stars and a name without them.
    // With any other number of parts the grade and the label stay as they were, though the
    // formulas have been replaced.
    const List<Text> parts = TableText::entries(key, '_');
    const bool hasStars = parts.size() == 3;
    if (!hasStars && parts.size() != 2)
        return;
    phase = StringExpand::BQToInt(parts[0]);
    quality = StringExpand::BQToInt(parts[1]);
    star = hasStars ? StringExpand::BQToInt(parts[2]) : 0;
    const Text color = ColorFormatHelper::GetColorNameByQuality(quality);
    name_lbl->setText(hasStars ? Global::GetTip("P&M_P_I&1", parts[0], parts[2], color)
                               : Global::GetTip("P&M_P_I&2", parts[0], color));
}

void MaterialPhaseItemData::RefreshRedPoint()
{
    const auto logic = ModelManager::Get<MaterialSystemLogic>();
    bool isRed = false;
    // Once one formula can be made, the || skips the costlier canFuse for the rest. What the
    // formula makes decides whether it is checked as one for pets.
    for (const auto& [id, formula, _] : fusionSysDBDic)
        isRed = isRed ||
                logic->canFuse(*formula, InterMsg::InterItemDef::IsPetEquip(formula->_mergeID));
    redpoint_go->setActive(isRed);
}

void MaterialPhaseItemData::BgClick()
{
    MsgDispatch::SendMsg(MaterialSystemLogic::CLICK_PHASE_ITEM, Ref(this));
}

void MaterialEquipMatItemData::onCreate()
{
    Reset();
}

void MaterialEquipMatItemData::Reset()
{
    interItem = nullptr;
    add_go->setActive(true);
    item_tf->setActive(false);
    // The fixed-material SetData switches the collider off, so a cell that is used again needs it
    // back on to take taps.
    bg_btn->component<BoxCollider>()->setEnabled(true);
}

void MaterialEquipMatItemData::SetData(int32_t hierarchyID, int32_t itemPos)
{
    // Resetting first means that a position where nothing is found, such as -1, leaves the place
    // asking for a piece.
    Reset();
    this->hierarchyID = hierarchyID;
    // The bag is searched before the pets' items, so the bag wins if both know the position.
    interItem = Global::mInterClient->BagItemDic.get(itemPos);
    if (!interItem)
        interItem = Global::mInterClient->PetItemDic.get(itemPos);
    if (!interItem)
        return;
    // Reset does not clear `piece`, so it describes the current content only while interItem is
    // set.
    piece = ChosenPiece(interItem);
    add_go->setActive(false);
    item_tf->setActive(true);
    itemData = showCandidate(item_tf, interItem);
}

void MaterialEquipMatItemData::SetData(int32_t itemPos)
{
    SetData(hierarchyID, itemPos);
}

void MaterialEquipMatItemData::SetData(const Ref<itemdefDB>& item_db, int32_t need_num)
{
    // A fixed material has no interItem, but its active item_tf makes IsEmpty count the place as
    // filled.
    interItem = nullptr;
    add_go->setActive(false);
    item_tf->setActive(true);
    bg_btn->component<BoxCollider>()->setEnabled(false);
    itemData = showCost(item_tf, item_db->_item_id, need_num,
                        [](ItemParam& icon) { icon.UIType = PubItemUIType::GodEquipSystem; });
}

bool MaterialEquipMatItemData::IsEmpty()
{
    return !interItem && !item_tf->active();
}

void MaterialEquipMatItemData::BgClick()
{
    MsgDispatch::SendMsg(MaterialSystemLogic::CLICK_EQUIP_ITEM, Ref(this));
}

void MaterialBagItemData::SetData(const Ref<InterMsg::InterItem>& interItem)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(interItem->mTypeID);
    itemPos = interItem->mPosition;
    // A type that is not in the item table gets an empty name, while its icon and position are
    // still set.
    name_lbl->setText(row ? ColorFormatHelper::GetDefaultColorHex() + row->_name + "[-]" : "");
    itemData = showCandidate(item_tf, interItem);
}

void MaterialBagItemData::BgClick()
{
    MsgDispatch::SendMsg(MaterialSystemLogic::CLICK_BAG_ITEM, Ref(this));
}
