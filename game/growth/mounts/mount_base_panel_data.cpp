/*
 * Shows the level and experience of the mount and sends the requests to feed it. The page keeps no
 * copy of the mount: on creation and after each feeding, UpdatePanel reads logic()->mountInfo and
 * redraws the sheet, the bar and the red point. Food is used either one kind at a time, through an
 * event, or all at once, through the callback of the food tip.
 */
#include "growth/mounts/mount_base_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/mount_sheet.h"
#include "growth/mounts/mount_use_tip_data.h"
#include "items/cells/item_param.h"
#include "messages/Mount.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/MountLevelCfgDB.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItemDef;

void MountBasePanelData::onCreate()
{
    using Self = MountBasePanelData;
    listen(MountBasePanelLogic::MountBase_UpResult, &Self::UpResult);
    listen(MountBasePanelLogic::MountBase_ClickUseItem, &Self::UseItem);
    listen(MountBasePanelLogic::S_C_UpdateTotalCE, &Self::UpdateTotalCE);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::CheckRp);
    MountPage::onCreate();
    UpdatePanel();
}

void MountBasePanelData::UpdatePanel()
{
    // offerSkill and SetBar use the mount without a check of their own, so they rely on this one.
    // CheckRp tests it itself, because a change of items can call it at any time.
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    if (!mount)
        return;
    sheet->show(*mount, true);
    offerSkill();
    SetBar();
    CheckRp();
}

// Marks the first free skill slot if the bag has a book from which the mount could learn.
void MountBasePanelData::offerSkill()
{
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    // One suitable book is enough. With 2 skills learned, the sheet is told to offer slot 2.
    for (const auto& [position, book, _] : InterItemDef::GetMountSkillBook()) {
        const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(book->mTypeID);
        if (row && row->_need_level <= mount->nLevel)
            return sheet->offerSkill(mount->skillList.size());
    }
}

void MountBasePanelData::SetBar()
{
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    const Ref<MountLevelCfgDB> level = JsonDB::MountLevelCfgDBDict.get(mount->nLevel);
    // The top level is the one whose successor has no row. SetBar runs after sheet->show, so the
    // text set here is the one that stays.
    const bool canRise = JsonDB::MountLevelCfgDBDict.has(mount->nLevel + 1);
    if (!canRise)
        sheet->lv_lbl->setText(std::to_string(mount->nLevel) + "  (已满级)");
    if (!canRise && useTipData)
        useTipData->node()->setActive(false);  // at the top level food would be wasted
    if (!level)
        return;
    up_btn->setActive(canRise);
    jindutiao_go->setActive(canRise);
    barNum_lbl->setText(Global::GetTip("MountSystem_Tip_2", mount->nExp, level->_exp));
    // 30 of 120 fills a quarter. A level that needs 0 experience leaves the bar empty instead of
    // dividing by zero.
    bar_spr->setFillAmount(level->_exp > 0 ? float(mount->nExp) / float(level->_exp) : 0);
}

// Shows the red point if the mount can still rise and the player has enough food to be worth a
// look.
void MountBasePanelData::CheckRp()
{
    constexpr int32_t worthALook = 5;
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    const Ref<MountPublicCfgDB> settings = mountRules::publicRow();
    // Adds up all kinds of food: 3 of one and 2 of another reach the 5.
    int32_t held = 0;
    for (const DBVector2& food : TableText::pairs(settings ? settings->_expItemAddExp : ""))
        held += InterItemDef::GetItemNumInBag(food._key);
    // Compares with the number of rows, which agrees with SetBar as long as the levels run from 1
    // without gaps: with 100 rows, level 99 can rise and 100 can't.
    redPoint_go->setActive(mount && held >= worthALook &&
                           mount->nLevel < JsonDB::MountLevelCfgDBDict.size());
}

void MountBasePanelData::UpResult()
{
    feeding.answered();
    UpdatePanel();
}

void MountBasePanelData::UpdateTotalCE(const Ref<Mount::S_C_UpdateTotalCE>& power)
{
    sheet->SetPower(power->nCE);
}

void MountBasePanelData::OpenFood()
{
    Global::OpenCloseSound();
    const Ref<MountPublicCfgDB> settings = mountRules::publicRow();
    if (!settings)
        return;
    // The tip is made and connected on the first opening only, then shown again with fresh
    // information.
    if (!useTipData) {
        useTipData = Global::AddWidget<mountUseTipData>(useTip_tf, useTip_pref->node());
        useTipData->callback = {this, &MountBasePanelData::UseAll};
    }
    useTipData->node()->setActive(true);
    useTipData->SetInfo(settings->_expItemAddExp);
}

// Feeds the mount with all food of this kind that the bag has.
void MountBasePanelData::UseItem(const Ref<ItemParam>& food)
{
    const int32_t held = InterItemDef::GetItemNumInBag(food->mTypeID);
    // The count is tested first, so that food that has run out doesn't take up the slot.
    if (held > 0 && feeding.ask())
        logic()->Send_UpBtn(food->mTypeID, held);
}

void MountBasePanelData::UseAll()
{
    if (feeding.ask())
        logic()->Send_AllUse();
}
