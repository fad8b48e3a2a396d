/*
 * Fills the rows of the fusion list and the slots for a formula's materials. Headings and formula
 * rows don't act on a click themselves: they send a message with themselves as its content, and a
 * listener makes the choice. A formula row works out how often the bag allows its fusion, and does
 * so again when items or money change.
 */
#include "equipment/fusion/material_rows.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/fusion/material_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "items/item_name.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/FusionSystemDB.h"
#include "tables/FusionTypeSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"

using LogicLibrary::MaterialSystemLogic;

void MaterialTypeItemData::SetData(const Ref<FusionTypeSystemDB>& type)
{
    typeID = type->_id;
    name_lbl->setText(type->_name);
    SetSelectStatus(false);
}

void MaterialTypeItemData::SetSelectStatus(bool isOpen)
{
    selectStatus = isOpen;
    arrow_spr->setFlip(isOpen ? Flip::Vertical : Flip::None);
}

void MaterialTypeItemData::BgClick()
{
    MsgDispatch::SendMsg(MaterialSystemLogic::CLICK_MAT_TYPE_ITEM, Ref(this));
}

void MaterialItemData::onCreate()
{
    Reset();
    listen(InterMsg::InterProtocol::cNotifyItemChange, &MaterialItemData::Process_Item_Change);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &MaterialItemData::countAgain);
}

void MaterialItemData::Reset()
{
    iconQuality_spr->setSpriteName("head_kuang04");
    UITextureManager::Instance().ClearTexture(icon_tex);
    name_lbl->setText("");
    num_lbl->setText("");
    redPoint_go->setActive(false);
    makeNum_go->setActive(false);
}

void MaterialItemData::SetData(const Ref<FusionSystemDB>& formula)
{
    constexpr int32_t frameSize = 68;
    // Everything is blanked first, so a row that gets no formula, or one whose product has no
    // table row, keeps nothing of an earlier formula.
    Reset();
    // A null is stored too, because countAgain tells by it that there is nothing to count.
    fusionDB = formula;
    if (!formula)
        return;
    makeNum_go->setActive(true);
    name_lbl->setText(itemName(formula->_mergeID));
    if (const Ref<itemdefDB> made = JsonDB::itemdefDBDict.get(formula->_mergeID)) {
        EquipUtil::SetItemQua(iconQuality_spr, made->_quality, frameSize);
        showItemPicture(icon_tex, *made);
    }
    ComputeMergeNum();
}

// The scarcest material sets the number. With 7 of one that takes 3 and 9 of one that takes 2, the
// divisions give 2 and 4, so 2 is shown. The formula must be set before this is called.
void MaterialItemData::ComputeMergeNum()
{
    // -1 means that no material has been compared yet, so the first one sets the limit.
    int32_t merges = -1;
    for (const DBVector2& need : fusionDB->_consume) {
        // The max keeps a needed count of zero from causing a division by zero.
        const int32_t allowed =
            InterMsg::InterItemDef::GetItemNumInBag(need._key) / std::max(need._value, 1);
        merges = merges == -1 ? allowed : std::min(merges, allowed);
    }
    num_lbl->setText(ColorFormatHelper::GetEnoughColorHex(merges > 0, true) +
                     std::to_string(merges) + "[-]");
    redPoint_go->setActive(merges > 0);
}

void MaterialItemData::BgClick()
{
    MsgDispatch::SendMsg(MaterialSystemLogic::CLICK_MAT_ITEM, Ref(this));
}

void MaterialItemData::Process_Item_Change(const ChangedItem& change)
{
    if (change.fromServer)
        countAgain();
}

void MaterialItemData::countAgain()
{
    if (fusionDB)
        ComputeMergeNum();
}

void MaterialCostSlot::show(const DBVector2& material)
{
    // The effect of an earlier success must not go on over the new material.
    success.hide();
    showCost(item_tf, material._key, material._value);
    name_lbl->setText(itemName(material._key));
}

void MaterialCostSlot::celebrate()
{
    success.play("duanzaohecheng_effect", effect_spr);
}
