/*
 * Runs the page where a mount's rates are washed and the outcome is then kept or dropped. The page
 * alternates between two states, switched by CanSave: ready to wash, or waiting for a decision on
 * washed rates. myNodeList holds the present rates throughout, and CreatItem sets the washed ones
 * beside them without storing them. Locks are remembered by attribute type, raise the price and
 * are sent with each washing. The material is an index into the options read from the table.
 */
#include "growth/mounts/training/mount_wash_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/mount_sheet.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/Mount.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/MountBloodlineCfgDB.h"
#include "tables/MountWashingMarrowCfgDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterItemDef;

// The page takes its materials and lock prices from this one row. It may be null, which callers
// have to check.
static Ref<MountWashingMarrowCfgDB> washingRow()
{
    return JsonDB::MountWashingMarrowCfgDBDict.get(1);
}

void MountWashPanelData::onCreate()
{
    using Self = MountWashPanelData;
    listen(MountBasePanelLogic::MountWash_OpenInfo, &Self::UpdateOpenInfo);
    listen(MountBasePanelLogic::MountWash_WashResult, &Self::ResultWashInfo);
    listen(MountBasePanelLogic::MountWash_SaveResult, &Self::ResultSaveInfo);
    listen(MountBasePanelLogic::MountWash_CancelSave, &Self::Result_CancelSave);
    listen(MountBasePanelLogic::MountWash_Locktem, &Self::BarItemClickLock);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::CheckRedPoint);
    MountPage::onCreate();
    // The options must be read before SetUpInfo and CheckRedPoint, which work on them. The loop
    // below runs backwards, so the lowest index with a held material is written last and wins.
    if (const Ref<MountWashingMarrowCfgDB> row = washingRow())
        options = TableText::pairs(row->_consume);
    // Chooses the first material that the player has.
    for (int32_t i = options.size() - 1; i >= 0; --i)
        if (InterItemDef::GetItemNumInBag(options[i]._key) > 0)
            upItemIndex = i;
    CanSave(false);
    showMount();
    SetUpInfo(upItemIndex);
    SetMoney();
    CheckRedPoint();
    logic()->Send_WashOpenPanel();
}

void MountWashPanelData::showMount()
{
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    if (!mount)
        return;
    const Ref<MountBloodlineCfgDB> main = mountRules::bloodlineRow(mount->mainBlooblineInfo);
    blood_lbl->setText(
        main ? EquipUtil::GetEffectLabelColor(main->_quality) +
                   Global::GetTip("MountSystemTip_Q_" + std::to_string(main->_quality)) + "·" +
                   main->_name
             : ColorFormatHelper::NewChangeSingleColor(Global::GetTip("F_A_P_L_10957"), 4));
    showRateStars(star_tf, mount->conversionRateList);
    // Passing the mount's own power makes both numbers equal, which hides the preview of a change.
    SetPower(mount->nCE);
}

void MountWashPanelData::UpdateOpenInfo(const Ref<Mount::S_C_WashingMarrowPanel>& info)
{
    isTold = true;
    // The list must be stored and sorted before CreatItem, which makes one row for each of its
    // nodes.
    myNodeList = info->list;
    std::ranges::stable_sort(myNodeList.view(), {}, &Mount::WashingMarrowNode::nAttrType);
    // Rates left from an earlier washing bring the page straight into the state where they must be
    // kept or dropped.
    CanSave(!info->lastWashResult.empty());
    CreatItem(info->lastWashResult);
    if (info->nCE > 0)
        SetPower(info->nCE);
}

// Shows each present rate beside its washed one. The two lists may have different orders.
void MountWashPanelData::CreatItem(const Rates& next)
{
    showRows(barParent_tf, washItemGo, myNodeList,
             [&](mountBarItemData& bar, const Ref<Mount::WashingMarrowNode>& now) {
                 const auto washed = std::ranges::find(next.view(), now->nAttrType,
                                                       &Mount::WashingMarrowNode::nAttrType);
                 // A rate without a washed counterpart gets null. Calling with an empty list
                 // therefore clears the washed side of all rows.
                 bar.SetInfo(now, washed == next.view().end() ? nullptr : *washed);
                 bar.showLock(lockList.contains(now->nAttrType));
             });
}

void MountWashPanelData::CanSave(bool canSave)
{
    up_btn->setActive(!canSave);
    help_btn->setActive(!canSave);
    saveGo_go->setActive(canSave);
}

// Shows the mount's fight power, and what it would be with the washed rates.
void MountWashPanelData::SetPower(int64_t washed)
{
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    const int64_t present = mount ? mount->nCE : 0;
    const bool rises = washed > present;
    power_lbl->setText(std::to_string(present));
    // A power of 0 or one equal to the present hides the preview. With 1000 now, 1200 shows the
    // rising arrow, and 900 shows the other picture flipped.
    addPower_go->setActive(washed > 0 && washed != present);
    addPower_lbl->setText(std::to_string(washed));
    arrowSpr_spr->setSpriteName(rises ? "img_lsejt" : "img_hsessjt1");
    arrowSpr_spr->setFlip(rises ? Flip::None : Flip::Vertical);
}

// Waits until the server has told whether earlier washed rates are still to be kept or dropped.
// Another washing would lose them.
void MountWashPanelData::OnClickUp()
{
    Global::OpenCloseSound();
    // The slot is asked last, so it doesn't start waiting if there is no material or the opening
    // answer is still due.
    if (!options.empty() && isTold && washing.ask())
        logic()->Send_WashBtn(options[upItemIndex]._key, lockList, gouSpr_go->active());
}

void MountWashPanelData::ResultWashInfo(const Ref<Mount::S_C_WashingMarrow>& result)
{
    washing.answered();
    SetPower(result->nCE);
    // myNodeList stays unchanged here, so the rows show old and new rates side by side until the
    // player decides.
    CreatItem(result->list);
    CanSave(true);
}

void MountWashPanelData::OnClickSaveBtn()
{
    Global::OpenCloseSound();
    // Saving and cancelling share this slot, so a second decision can't be sent while the first is
    // waiting for its answer.
    if (!deciding.ask())
        return;
    CanSave(false);
    logic()->Send_WashSaveBtn();
}

void MountWashPanelData::ResultSaveInfo(const Ref<Mount::S_C_SaveWashingMarrowResult>& result)
{
    deciding.answered();
    // An empty list leaves the present rates as they were instead of wiping the rows.
    if (!result->list.empty())
        myNodeList = result->list;
    std::ranges::stable_sort(myNodeList.view(), {}, &Mount::WashingMarrowNode::nAttrType);
    CreatItem({});
    // Renews the stars, the name and the power from the mount data, and thereby hides the preview
    // of the power too.
    showMount();
}

void MountWashPanelData::OnClickCancel()
{
    Global::OpenCloseSound();
    if (deciding.ask())
        logic()->Send_CancelWashSave();
}

void MountWashPanelData::Result_CancelSave(const Ref<Mount::S_C_CancelWashingMarrowResult>& result)
{
    deciding.answered();
    // Unlike saving, cancelling changes the buttons only after the server agrees. If it refuses,
    // the washed rates and the choice stay on the page.
    if (result->nSucc != 1)
        return;
    CanSave(false);
    CreatItem({});
    addPower_go->setActive(false);
}

void MountWashPanelData::BarItemClickLock(const Ref<mountBarItemData>& bar)
{
    constexpr int32_t mostLocks = 4;
    // Removing tells whether the type was locked, so one call both tests and unlocks. Otherwise it
    // is a new lock, and a fifth is refused before anything changes.
    if (!lockList.remove(bar->type)) {
        if (lockList.size() == mostLocks)
            return Global::Alert("MAX_LOCK", true);
        lockList.add(bar->type);
    }
    bar->showLock(lockList.contains(bar->type));
    SetMoney();
}

// Shows the price of the locks. The table has an entry for one lock, for two, and so on. Each has
// the number of locks, an item and its count.
void MountWashPanelData::SetMoney()
{
    const Ref<MountWashingMarrowCfgDB> row = washingRow();
    const List<Text> prices = TableText::entries(row ? row->_lockConsume : "");
    // An empty list must end here, since the clamp below would get an upper bound of -1.
    if (prices.empty())
        return;
    const int32_t locks = lockList.size();
    // The entry is found by its place, not by the number of locks written in it. Three locks take
    // entry 2, and more locks than entries take the last. No lock gives -1, raised to 0, so the
    // first entry's item is shown with a price of 0.
    const int32_t entry = std::clamp(locks - 1, 0, prices.size() - 1);
    const List<Text> price = TableText::entries(prices[entry], ';');
    if (price.size() >= 3)
        Global::SetPrice(price[1], locks > 0 ? price[2] : "0", priceIcon_spr, priceIcon_tex,
                         price_lbl);
}

// Ignores an index outside the options, so the arrows can pass their neighbour unchecked and
// upItemIndex is never moved out of range here.
void MountWashPanelData::SetUpInfo(int32_t option)
{
    if (option < 0 || option >= options.size())
        return;
    upItemIndex = option;
    showCost(item_tf, options[option]._key, options[option]._value);
    l_btn->setActive(option > 0);
    r_btn->setActive(option < options.size() - 1);
}

void MountWashPanelData::OnClickL()
{
    Global::OpenCloseSound();
    SetUpInfo(upItemIndex - 1);
}

void MountWashPanelData::OnClickR()
{
    Global::OpenCloseSound();
    SetUpInfo(upItemIndex + 1);
}

void MountWashPanelData::OnClickGou()
{
    Global::OpenCloseSound();
    gouSpr_go->setActive(!gouSpr_go->active());
}

// Shows the red point if the player has enough of the first material that he has at all.
void MountWashPanelData::CheckRedPoint()
{
    constexpr int32_t washingPoint = 123504, worthALook = 5;
    const auto held = [](const DBVector2& option) {
        return InterItemDef::GetItemNumInBag(option._key);
    };
    const auto first = std::ranges::find_if(
        options.view(), [&](const DBVector2& option) { return held(option) > 0; });
    // Only the first held material counts. With 0, 3 and 9 pieces of three materials, the second
    // is examined, and its 3 are below 5, so no point is shown despite the 9.
    upRp_go->setActive(first != options.view().end() && held(*first) >= worthALook &&
                       RedPointTipsData::HasRedPoint(washingPoint));
}

void MountWashPanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(224);
}
