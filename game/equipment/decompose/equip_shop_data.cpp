/*
 * Shows the decomposing thresholds and the automatic switch, and writes the player's changes into
 * the settings that EquipShopLogic keeps. Nothing goes to the server from here: the logic sends
 * the settings when the page closes. A tap in a selector's list arrives as an event, changes one
 * or more settings, updates their selectors and ends in CheckAllItem. Buttons and drags run
 * through the Logic calls, which the paired logic fills in its bind.
 */
#include "equipment/decompose/equip_shop_data.h"

#include "core/global.h"
#include "economy/recharge/open_recharge.h"
#include "equipment/decompose/decompose_rule.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::EquipShopLogic;

// The answer depends on mType, because threshold reads the recycling table while mType is
// recycling. A null item, or one without its DB record, isn't chosen.
bool EquipShopData::CheckDecomposeCondition(const Ref<InterMsg::InterItem>& item)
{
    return item && item->DB &&
           isToDecompose(item->mTypeID, *item->DB, item->mExcellentStar,
                         &EquipShopLogic::threshold);
}

void EquipShopData::onCreate()
{
    using enum EquipShopCategory;
    EquipShopLogic::mType = EquipShopLogic::decomposing;
    // The rows keep the order of EquipShopCategory without gaps, because OnSettingItemSelect
    // computes a selector's index from its setting key.
    showRows(selector_grid, selectorBlueprint,
             List{Phase, Quality, Star, PhaseSpiritEquip, PetMaterial, Awakening, GodPowerEquip},
             [](ThresholdSelector& selector, EquipShopCategory category) {
                 selector.setUp(category, true);
             });
    pairWith("EquipShopLogic", "EquipShop_Awake");
    equipShopLogic = typeObj.as<EquipShopLogic>();
    listen("EquipShopLogic_CLICK_SELECT_ITEM", &EquipShopData::OnSettingItemSelect);
}

void EquipShopData::onDestroy()
{
    LogicOnDestroy(this);
}

void EquipShopData::Reset()
{
    for (const Ref<ThresholdSelector>& selector : shownRows<ThresholdSelector>(selector_grid))
        selector->show(EquipShopLogic::threshold(selector->category));
    autoBrokenTick->setActive(
        EquipShopLogic::GetClientBrokenSetting(EquipShopLogic::automaticKey)->v == 1);
}

// The rows of the recycling page post the same event, so only taps on this page's rows count.
void EquipShopData::OnSettingItemSelect(const Value& param)
{
    if (!param.is<Ref<EquipShopSettingItemData>>())
        return;
    const auto row = param.exact<Ref<EquipShopSettingItemData>>();
    if (row->node()->above<EquipShopData>() != Ref(this))
        return;
    // This comes before settingsFor, which looks up the present quality and stars in the table
    // that mType names.
    EquipShopLogic::mType = EquipShopLogic::decomposing;
    const auto selectors = shownRows<ThresholdSelector>(selector_grid);
    for (const Ref<setInfo>& setting : EquipShopLogic::settingsFor(row->category, row->level)) {
        EquipShopLogic::SetClientBrokenSetting(setting->k, setting);
        // Keys of thresholds start at 2, so Phase (key 2) gives index 0 and Star (key 4) gives
        // index 2.
        selectors[setting->k - settingKeyOf(EquipShopCategory::Phase)]->show(setting->v);
    }
    equipShopLogic->CheckAllItem();
}

void EquipShopData::OnAutoTickClick()
{
    // The reference leads into the record in the table, so the assignment below changes the
    // setting itself. Without VIP the switch can be turned off, but turning it on asks a question
    // and leaves the value at 0.
    int32_t& isOn = EquipShopLogic::GetClientBrokenSetting(EquipShopLogic::automaticKey)->v;
    if (isOn == 0 && Global::mInterClient->mMainCharacter->mVip < 1) {
        const Ref<TipParam> dialog = ask(Global::GetTip("S_DH_L_11011"), &openVip);
        dialog->Width = 468;
        dialog->Height = 330;
    } else
        isOn = isOn == 0;
    autoBrokenTick->setActive(isOn == 1);
}

void EquipShopData::Buy_Click()
{
    LogicBuy_Click(this);
}

void EquipShopData::DecomposeAll_Click()
{
    LogicDecomposeAll_Click(this);
}

void EquipShopData::Set_Click()
{
    LogicSet_Click(this);
}

void EquipShopData::DragStart()
{
    LogicDragStart(this);
}

void EquipShopData::DragEnd()
{
    LogicDragEnd(this);
}
