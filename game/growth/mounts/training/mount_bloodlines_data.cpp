/*
 * Runs the page where a mount's bloodlines are fed and broken through and where one becomes the
 * main one. Opening the page sends a request, and the answer fills the rows and chooses one, whose
 * state decides which buttons and which cost are shown. Each click that changes a bloodline goes
 * through a slot that must accept the request before it is sent and that the result handler frees
 * again. Results go to the row with the same attribute type, then the shared details are redrawn.
 * The chosen row and food index steer feeding by hand and by itself alike.
 */
#include "growth/mounts/training/mount_bloodlines_data.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/training/skill_book_panel_data.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/Mount.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/MountBloodlineCfgDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItemDef;

void MountBloodlinesData::onCreate()
{
    using Self = MountBloodlinesData;
    listen(MountBasePanelLogic::MountBlood_OpenInfo, &Self::UpdateBloodPanelInfo);
    listen(MountBasePanelLogic::MountBlood_UpResult, &Self::ResultUpInfo);
    listen(MountBasePanelLogic::MountBlood_BreakResult, &Self::ResultBreakInfo);
    listen(MountBasePanelLogic::MountBlood_SetMainResult, &Self::ResultSetMainInfo);
    listen(MountBasePanelLogic::MountBlood_SelectItem, &Self::UpdateSelectItem);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::OnItemChange);
    MountPage::onCreate();
    // Both halves stay hidden until a row is chosen, because UpdateItemInfo does nothing without
    // one.
    upGo_go->setActive(false);
    full_go->setActive(false);
    showAuto(false);
    // Names the main bloodline from the mount data already held, so the label doesn't have to wait
    // for the answer to the request below.
    SetName(mainBloodline());
    logic()->Send_BloodOpenPanel();
}

void MountBloodlinesData::onDisable()
{
    sheen.hide();
}

void MountBloodlinesData::UpdateBloodPanelInfo(const Ref<Mount::S_C_BloodlinePanel>& info)
{
    // Sorts the message's own list by attribute type, then by quality, before the rows are made
    // from it.
    std::ranges::stable_sort(info->list.view(), {}, [](const Ref<Mount::BloodlineNode>& node) {
        return std::pair(node->nAttrType, node->nQuality);
    });
    showRows(bloodItem_tf, bloodItemGo, info->list, &mountBloodItemData::SetInfo);
    // nMainId is compared with attribute types. If no node matches, SetName gets null and shows
    // the text for a mount without a main bloodline.
    const auto named =
        std::ranges::find(info->list.view(), info->nMainId, &Mount::BloodlineNode::nAttrType);
    SetName(named == info->list.view().end() ? nullptr : *named);
    const auto main = rowOf(mainBloodline());
    const auto rows = shownRows<mountBloodItemData>(bloodItem_tf);
    if (!selectItem && !rows.empty())
        UpdateSelectItem(rows[0]);
    else if (main)
        UpdateSelectItem(main);
    // UpdateSelectItem returns early if the row is already the chosen one, though its data may be
    // new, so the details are redrawn here in any case.
    UpdateItemInfo();
}

// Finds a row by attribute type and not by identity, since a node from a result is another object
// than the one that the row holds. Returns null for a null node or one without a row.
Ref<mountBloodItemData> MountBloodlinesData::rowOf(const Ref<Mount::BloodlineNode>& bloodline) const
{
    if (bloodline)
        for (const auto& row : shownRows<mountBloodItemData>(bloodItem_tf))
            if (row->bloodline->nAttrType == bloodline->nAttrType)
                return row;
    return nullptr;
}

void MountBloodlinesData::UpdateSelectItem(const Ref<mountBloodItemData>& row)
{
    if (row == selectItem)
        return;
    // Feeding by itself reads selectItem anew for each request, so it would go on with the newly
    // chosen bloodline if it weren't stopped.
    feedings.stop();
    if (selectItem)
        selectItem->select(false);
    selectItem = row;
    selectItem->select(true);
    const List<DBVector2> foods = selectItem->foods();
    upItemIndex = 0;
    // Runs backwards so that the first food in the bag wins. If the player has foods 1 and 2 but
    // not 0, the index becomes 2, then 1, and stays there. If he has none, it stays 0.
    for (int32_t i = foods.size() - 1; i >= 0; --i)
        if (InterItemDef::GetItemNumInBag(foods[i]._key) > 0)
            upItemIndex = i;
    UpdateItemInfo();
}

// Shows what the chosen bloodline needs next: food, or a break-through.
void MountBloodlinesData::UpdateItemInfo()
{
    if (!selectItem)
        return;
    const bool isTop = selectItem->isTop(), isFull = selectItem->isFull();
    full_go->setActive(isTop);
    upGo_go->setActive(!isTop);
    // Neither a bloodline at the top nor one that waits for a break-through can be fed, so the
    // automatic feeding ends here.
    if (isTop || isFull)
        feedings.stop();
    if (isTop)
        return;
    break_btn->setActive(isFull);
    upBtn_go->setActive(!isFull);
    l_btn->setActive(!isFull && upItemIndex > 0);
    // With an empty food list the right side is -1, so the arrow stays off.
    r_btn->setActive(!isFull && upItemIndex < selectItem->foods().size() - 1);
    // The same cost cell serves both states: a full bloodline shows the price of its
    // break-through, any other a single piece of the chosen food.
    const DBVector2 cost = isFull ? selectItem->breakCost() : food();
    showCost(item_tf, cost._key, cost._value);
    upRp_go->setActive(selectItem->isUpRp());
    autoRp_go->setActive(selectItem->isUpRp());
    breakRp_go->setActive(selectItem->isBreakRp());
}

// Any change of items can alter what the player can pay, so the rows' points, the cost and the
// page's own point are all worked out again.
void MountBloodlinesData::OnItemChange()
{
    for (const auto& row : shownRows<mountBloodItemData>(bloodItem_tf))
        row->CheckRedPoint();
    UpdateItemInfo();
    CheckRp();
}

// The index is cut to the end of the list, because the row's foods are fetched anew and may have
// become fewer. With index 2 and two foods, min(2, 1) gives the last one. Without a row or foods,
// the result is an empty pair.
DBVector2 MountBloodlinesData::food() const
{
    const List<DBVector2> foods = selectItem ? selectItem->foods() : List<DBVector2>();
    return foods.empty() ? DBVector2()
                         : DBVector2{foods[std::min(upItemIndex, foods.size() - 1)]._key, 1};
}

// The arrows pass the index plus or minus 1 unchecked, and an index outside the list is dropped
// here. A valid one ends the automatic feeding, which would otherwise use up the new food unasked.
void MountBloodlinesData::chooseFood(int32_t index)
{
    Global::OpenCloseSound();
    if (!selectItem || index < 0 || index >= selectItem->foods().size())
        return;
    feedings.stop();
    upItemIndex = index;
    UpdateItemInfo();
}

void MountBloodlinesData::OnClickL()
{
    chooseFood(upItemIndex - 1);
}

void MountBloodlinesData::OnClickR()
{
    chooseFood(upItemIndex + 1);
}

void MountBloodlinesData::OnClickGou()
{
    Global::OpenCloseSound();
    // The tick is sent along with each feeding, so a running series must not go on under a changed
    // setting.
    feedings.stop();
    gouSpr_go->setActive(!gouSpr_go->active());
}

void MountBloodlinesData::feed(DeedSlot& answer)
{
    // The row is tested first. Otherwise the slot would begin to wait for an answer to a request
    // that was never sent.
    if (selectItem && answer.ask())
        logic()->Send_BloodUpBtn(selectItem->bloodline->nAttrType, gouSpr_go->active(),
                                 food()._key);
}

void MountBloodlinesData::OnClickUp()
{
    Global::OpenCloseSound();
    // A click on the single feeding ends a running series. The two use separate slots, so
    // feedByItself doesn't wait for the request made here.
    feedings.stop();
    feed(feeding);
}

void MountBloodlinesData::OnClickAutoUp()
{
    Global::OpenCloseSound();
    feedings.toggle();
}

// Sends one more request even if the food is used up, so that the server says why it can't go on.
bool MountBloodlinesData::feedByItself()
{
    // While the last request of the series is unanswered, nothing is sent, but true keeps the
    // series alive for the next turn.
    if (nextFeeding.isAwaited())
        return true;
    feed(nextFeeding);
    return selectItem && mountRules::canPay(food(), gouSpr_go->active());
}

void MountBloodlinesData::showAuto(bool isOn)
{
    autobtn_lbl->setText(Global::GetTip(isOn ? "MountSystem_Tip_10" : "P&M_B&5"));
}

void MountBloodlinesData::ResultUpInfo(const Ref<Mount::S_C_SmeltResult>& result)
{
    // The result doesn't tell which of the two ways of feeding asked for it, so both slots are
    // freed. This comes before the check for failure, or a refused feeding would block the next
    // one.
    feeding.answered();
    nextFeeding.answered();
    if (result->nSucc == 0)
        return feedings.stop();
    // The player may have chosen another row in the meantime, so the fed row is looked up from the
    // result. It must take the new node before UpdateItemInfo reads the chosen row.
    if (const Ref<mountBloodItemData> fed = rowOf(result->info)) {
        fed->SetInfo(result->info);
        sheen.play("zuoqi_jindutiaoshanguang_effect", fed->bg_btn);
    }
    UpdateItemInfo();
}

void MountBloodlinesData::OnClickBreak()
{
    Global::OpenCloseSound();
    if (selectItem && breaking.ask())
        logic()->Send_BloodBreakBtn(selectItem->bloodline->nAttrType, gouSpr_go->active());
}

void MountBloodlinesData::ResultBreakInfo(const Ref<Mount::S_C_BloodlineBreakResult>& result)
{
    breaking.answered();
    if (const Ref<mountBloodItemData> broken = rowOf(result->info)) {
        broken->SetInfo(result->info);
        sheen.play("zuoqi_jindutiaoshanguang_effect", broken->bg_btn);
    }
    // The name includes the main bloodline's quality, so it is built again after a break-through.
    SetName(mainBloodline());
    UpdateItemInfo();
}

Ref<Mount::BloodlineNode> MountBloodlinesData::mainBloodline()
{
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    return mount ? mount->mainBlooblineInfo : nullptr;
}

void MountBloodlinesData::SetName(const Ref<Mount::BloodlineNode>& bloodline)
{
    const Ref<MountBloodlineCfgDB> main = mountRules::bloodlineRow(bloodline);
    // Stands before the early return so that the red point is renewed with or without a main
    // bloodline. It reads the mount data and the rows, not the argument.
    CheckRp();
    if (!main)
        return name_lbl->setText("[583E2CFF]" + Global::GetTip("MountSystem_Tip_29"));
    const Text quality = EquipUtil::GetEffectLabelColor(main->_quality) +
                         Global::GetTip("MountSystemTip_Q_" + std::to_string(main->_quality));
    // Works on the finished text, so white tags are recoloured whether they come from the tip, the
    // quality colour or the name.
    name_lbl->setText(replaceAll(Global::GetTip("MountSystem_Tip_15", quality, main->_name),
                                 "[FFFFFF]", "[cb0a05]"));
}

// Shows the red point if the mount has no main bloodline yet and the player can pay for one.
void MountBloodlinesData::CheckRp()
{
    const Ref<Mount::BloodlineNode> main = mainBloodline();
    const bool hasMain = main && main->nQuality > 0;
    const auto rows = shownRows<mountBloodItemData>(bloodItem_tf);
    // A row without a cost must be ruled out by its key, since an empty pair asks for 0 pieces and
    // would pass as payable.
    const auto canPay = [](const Ref<mountBloodItemData>& row) {
        const DBVector2 cost = row->mainCost();
        return row->bloodline->nQuality > 0 && cost._key > 0 &&
               InterItemDef::GetItemNum(cost._key) >= cost._value;
    };
    redPoint_go->setActive(!hasMain && std::ranges::any_of(rows.view(), canPay));
}

void MountBloodlinesData::OnClickChangeBtn()
{
    Global::OpenCloseSound();
    feedings.stop();
    UIManager::Open(MountBasePanelLogic::SkillBookPupUp, SetBook(), 0, book_tf);
}

// Returns what the picker of the main bloodline offers. Bloodlines whose material the player has
// come first.
Ref<SkillBookDate> MountBloodlinesData::SetBook()
{
    const Ref<Mount::BloodlineNode> main = mainBloodline();
    const bool hasMain = main && main->nAttrType > 0;
    const auto picker = make<SkillBookDate>();
    const List<Ref<mountBloodItemData>> rows = shownRows<mountBloodItemData>(bloodItem_tf);
    // The partition is stable, so the rows keep their order by attribute type within each of the
    // two groups.
    std::ranges::stable_partition(rows.view(), [](const Ref<mountBloodItemData>& row) {
        return InterItemDef::GetItemNumInBag(row->mainCost()._key) > 0;
    });
    for (const auto& row : rows)
        if (row->mainCost()._key > 0)
            picker->itemDic.set(row->bloodline->nAttrType, row->DB->_setMainConsume);
    picker->bookType = UtilBookType::MountBlood;
    picker->titleName = Global::GetTip("MountSystem_Tip_11");
    picker->DownTip = Global::GetTip("MountSystem_Tip_12");
    picker->btnName = Global::GetTip(hasMain ? "MountSystem_Tip_13" : "MountSystem_Tip_14");
    picker->buyBtnCallBack = {this, &MountBloodlinesData::OnClickChangeItem};
    return picker;
}

// SetBook files its entries under the attribute type, so the picked key can be sent as it is. The
// picker closes even if the slot refuses the request.
void MountBloodlinesData::OnClickChangeItem(const Ref<BookItemData>& picked)
{
    if (choosingMain.ask())
        logic()->Send_BloodSetMainBtn(picked->key);
    UIManager::Close(MountBasePanelLogic::SkillBookPupUp);
}

void MountBloodlinesData::ResultSetMainInfo()
{
    choosingMain.answered();
    SetName(mainBloodline());
}

void MountBloodlinesData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(223);
}
