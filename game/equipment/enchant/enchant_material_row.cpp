/*
 * Shows one material of an enchantment with its count and rate, and reports clicks on it by
 * message, so that the panel can select the row. SetInfo has to run first, since it fills the
 * fields that the other methods read and creates the icon that plays the effect.
 */
#include "equipment/enchant/enchant_material_row.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/common/forge_page.h"
#include "items/cells/item_cells.h"
#include "protocol/records/item_def.h"
#include "tables/DBVector3.h"

void EquipGemEnchantMaterialData::onCreate()
{
    listen("Send_Msg_Msg_C2S_StoneEnchant", &EquipGemEnchantMaterialData::OnRequestFuMo);
}

void EquipGemEnchantMaterialData::SetInfo(const DBVector3& entry, int32_t index)
{
    mItemID = entry._value_x;
    mNeedNum = entry._value_y;
    mSuccessRate = entry._value_z;
    mIndex = index;
    node()->setName(std::to_string(index));
    // Whole percents only: a rate of 2550 is shown as 25%.
    rate_lbl->setText(std::to_string(mSuccessRate / 100) + '%');
    initData = showCost(item_tf, mItemID, mNeedNum, [this](ItemParam& icon) {
        icon.BgClick = {this, &EquipGemEnchantMaterialData::showTip};
    });
}

bool EquipGemEnchantMaterialData::isHeld() const
{
    return InterMsg::InterItemDef::GetItemNumInBag(mItemID) >= mNeedNum;
}

void EquipGemEnchantMaterialData::MaterialClick()
{
    MsgDispatch::SendMsg("EquipGemEnchantMaterialData_MaterialClick", Ref(this));
}

void EquipGemEnchantMaterialData::showTip()
{
    MaterialClick();
    forgePage::showTip(mItemID);
}

void EquipGemEnchantMaterialData::OnRequestFuMo(int32_t spentIndex)
{
    // The message goes to all listening rows, so each compares the index with its own.
    if (spentIndex == mIndex && node()->activeInTree() && !effectName.empty())
        initData->PlayEffect(effectName);
}
