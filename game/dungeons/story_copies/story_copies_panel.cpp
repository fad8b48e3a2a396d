/*
 * Shows the story copies as a row of cards, with the rewards and remaining entries of the selected
 * one. The cards are built first, then the list of cleared copies is requested, and its reply
 * selects a card. Each selection asks the server for that copy's details, and entering or sweeping
 * waits until they have come. ItemList, nowShowId and knownCopy tie these steps together: the
 * cards, the index of the selected one, and the copy whose details are held.
 */
#include "dungeons/story_copies/story_copies_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "messages/StoryCopy.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/story_copy_configDB.h"
#include "tables/vipfuncDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void JuQingPanelData::onCreate()
{
    constexpr int32_t window = 40;
    listen(window, 1, &JuQingPanelData::showList);
    listen(window, 2, &JuQingPanelData::UpdateSingleInfo);
    listen(window, 3, &JuQingPanelData::endStory);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &JuQingPanelData::levelChanged);
    // A new VIP level is handled like a new level: the cards' demands are shown again and the
    // selected copy's details are requested anew.
    listen(InterMsg::InterProtocol::cNotifyVipChange, &JuQingPanelData::levelChanged);
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &JuQingPanelData::showDemands);
    listen("JuQingPanelData_Sweep", &JuQingPanelData::JuQingPanelData_Sweep);
    fuBenList_sv->setHorizontalBar(itemBar_sbar);
    LoadJson();
}

void JuQingPanelData::Init(const Value& param)
{
    mOpenID = numberIn(param, mOpenID);
}

void JuQingPanelData::onStart()
{
    CreateItem();
    InitGuide();
}

void JuQingPanelData::EnterButtonClick()
{
    // Nothing happens while no card is selected or the details of the selected one are still on
    // their way.
    if (const Ref<JuQingItemData> card = cardToPlay())
        card->BuyTime();
}

void JuQingPanelData::SweepButtonClick()
{
    if (const Ref<JuQingItemData> card = cardToPlay())
        card->SaoDang();
}

void JuQingPanelData::Close()
{
    UIManager::Close("juqingpanel");
}

void JuQingPanelData::select(int32_t index, const List<Ref<CommonAwardInfo>>& awards)
{
    // The bound is tested first, so an index without a card leaves nowShowId unchanged. Selecting
    // the same card again does nothing and sends no second request.
    if (index >= ItemList.size() || std::exchange(nowShowId, index) == index)
        return;
    selectrd_tf->setParent(ItemList[index]->node());
    selectrd_tf->setLocalPosition({5, -3, 0});
    selectrd_tf->setActive(true);
    showRewards(awardGrid_grid, awards);
    award_sv->resetPosition();
    CToS_Msg();
    MsgDispatch::SendMsg("ClickJuQingItem", {}, true);
}

void JuQingPanelData::requestList()
{
    requestEachDay(this, [] { Global::SendLuaMsg("story_copy", 100, nullptr); });
}

void JuQingPanelData::showDemands()
{
    for (const Ref<JuQingItemData>& card : ItemList)
        card->showDemands();
}

void JuQingPanelData::levelChanged()
{
    showDemands();
    // No card is selected at first, and CToS_Msg uses nowShowId as an index without a test of its
    // own.
    if (nowShowId >= 0)
        CToS_Msg();
}

void JuQingPanelData::CToS_Msg()
{
    const auto request = make<StoryCopy::Msg_C2S_GetCopyDetailInfo>();
    request->copyId = ItemList[nowShowId]->ID;
    // Marks the details as outstanding, so that cardToPlay returns null until UpdateSingleInfo has
    // stored the answer for the selected copy.
    knownCopy = 0;
    Global::SendLuaMsg("story_copy", 101, request);
}

void JuQingPanelData::OpenSweepPanel(int32_t configId, const Ref<OldSweepParam>& param)
{
    // The sweep panel is made at its first use and kept; later calls only initialise it again.
    if (!sweepPanelData)
        sweepPanelData =
            Global::AddWidget<PubSweepPanelData>(sweepPanelTrans_tf, sweepPanelBlueprint->node());
    sweepPanelData->OldInit(LogicLibrary::ExperiencePanelLogic::storyCopy, configId,
                            sweepPanelTrans_tf, param);
}

void JuQingPanelData::LoadJson()
{
    // Takes the first row that grants a purchase. If there is none, buyNeedVip keeps its value.
    for (const Ref<vipfuncDB>& vip : JsonDB::vipfuncDBDict.values())
        if (vip->_story_copy_buy_add >= 1) {
            buyNeedVip = vip->_id;
            return;
        }
}

void JuQingPanelData::CreateItem()
{
    constexpr int32_t cardsInView = 4;
    const auto fill = [this](JuQingItemData& card, const Ref<story_copy_configDB>& row,
                             int32_t index) {
        // The card joins ItemList before it gets its data, so its index is already valid should it
        // call back into the panel.
        ItemList.add(&card);
        card.GetData(row, this, index);
    };
    // The cards are made five at a time. The list is requested only when all are done, because
    // showList skips a copy that has no card yet.
    showRows(mFuBenItemParent, mFuBenItem, JsonDB::story_copy_configDBDict.values(), fill,
             {.perFrame = cardsInView + 1, .done = {this, &JuQingPanelData::requestList}});
}

// Shows which copies are cleared. The first one that isn't cleared is selected, or the one before
// it after a sweep.
void JuQingPanelData::showList(const Ref<StoryCopy::Msg_S2C_GetCopyShortInfoList>& list)
{
    const auto& copies = list->lstCopyShortInfo;
    // In the order of the ids, the first uncleared copy found below is the one with the lowest id.
    copies.sort([](const auto& a, const auto& b) { return a->copyId < b->copyId; });
    int32_t ahead = -1;
    for (const auto& copy : copies)
        if (const int32_t index = indexOfCopy(copy->copyId); index >= 0) {
            ItemList[index]->Show_lock_go(copy->Ispass);
            if (ahead < 0 && copy->Ispass == 0)
                ahead = index;
        }
    // The mark is taken back even if there are no cards, so a sweep affects one reply only.
    const bool followsSweep = std::exchange(IsJuQingSweep, false);
    if (ItemList.empty())
        return;
    // The player has chosen a copy before the list came, or a new day has begun.
    if (nowShowId >= 0 && !followsSweep)
        return CToS_Msg();
    // All known copies are cleared, so the last card is opened and scrolled to.
    if (ahead < 0) {
        ItemList.back()->ShowDetalPanel();
        return SetPage(ItemList.size() - 1);
    }
    // If card 3 is the first uncleared one, it is opened and the list scrolls to card 2; after a
    // sweep card 2 is opened as well. For card 0 both stay at 0.
    const int32_t before = std::max(ahead - 1, 0);
    ItemList[followsSweep ? before : ahead]->ShowDetalPanel();
    SetPage(before);
}

void JuQingPanelData::UpdateSingleInfo(const Ref<StoryCopy::Msg_S2C_GetCopyDetailInfo>& msg)
{
    const int32_t index = indexOfCopy(msg->copyId);
    // The test for a negative index is needed because an unknown copy and an empty selection are
    // both -1 and would otherwise match.
    const bool isSelected = index >= 0 && index == nowShowId;
    // Stored before updateCard, which may open another card. A request sent for that card resets
    // knownCopy, and storing this reply later would undo that.
    if (isSelected) {
        knownCopy = msg->copyId;
        restEnterTimes = msg->today_left_times;
        buyTimes = msg->today_buy_times;
        buyPrice = msg->nBuyPrice;
    }
    if (index >= 0)
        updateCard(index, msg->fast_pass_time != 0);
    // nowShowId is compared again because updateCard may have moved the selection; this reply then
    // no longer belongs to the card on view.
    if (!isSelected || index != nowShowId)
        return;
    showEntries(*msg);
    enterRedPoint_go->setActive(msg->can_enter > 0);
    sweepRedPoint_go->setActive(msg->can_sweep > 0);
}

// Shows whether a copy is cleared. The first one that isn't cleared is selected, or the one before
// it if the player's level is too low.
void JuQingPanelData::updateCard(int32_t index, bool isCleared)
{
    JuQingItemData& card = *ItemList[index];
    card.Show_lock_go(isCleared);
    // clearIndex only grows, so replies may come in any order.
    if (isCleared)
        clearIndex = std::max(clearIndex, index);
    // The exchange stands first, so the card's first reply uses up the flag even if another test
    // fails. An mOpenID of 0 or more prevents the automatic choice.
    if (!std::exchange(card.isFirstClick, false) || mOpenID >= 0 || isCleared ||
        clearIndex != index - 1)
        return;
    // With clearIndex 2 and card 3 uncleared, card 3 is opened if the player's level suffices,
    // otherwise card 2. The lower limit of 0 keeps a clearIndex of -1 from becoming an index.
    ItemList[world::self()->mLevel >= card.need_level ? index : std::max(clearIndex, 0)]
        ->ShowDetalPanel();
}

void JuQingPanelData::showEntries(const StoryCopy::Msg_S2C_GetCopyDetailInfo& details)
{
    // An uncleared copy shows one entry, whatever the server counts. A cleared one shows the
    // entries left today, and when none are left, the purchases along with the VIP level they
    // need.
    const bool isCleared = details.fast_pass_time != 0, mustBuy = isCleared && restEnterTimes < 1;
    costEnter_go->setActive(mustBuy);
    enterCost_lbl->setText(std::to_string(buyPrice));
    if (mustBuy)
        SetRestLabel(Global::GetVipName(buyNeedVip, false) + Global::GetTip("J_Q_P_D_11655"),
                     buyTimes, Global::GetTip("J_Q_P_D_11654"));
    else if (isCleared)
        SetRestLabel(Global::GetTip("X_Y_Z_P_P_2"), restEnterTimes,
                     Global::GetTip("J_Q_P_D_11654"));
    else
        SetRestLabel(Global::GetTip("X_Y_Z_P_P_2"), 1, Global::GetTip("D_D_U_P_L_10133"));
}

void JuQingPanelData::SetRestLabel(const Text& type, int32_t count, const Text& suffix)
{
    const Text words = ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::yellow_light_7, false);
    const Text number = ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::green_lihgt_6, false);
    // Each colour opened in brackets is closed by "[-]". The first one is used twice, for the
    // label and for the suffix, with the number's colour between them.
    restCount_lbl->setText(fmt::format("[{0}]{1} : [-][{2}]{3}{4}[-][{0}]（{5}）[-]", words, type,
                                       number, count, Global::GetTip("X_Y_Z_P_P_3"), suffix));
}

void JuQingPanelData::SetPage(int32_t index)
{
    itemBar_sbar->setValue(
        Global::GetScrollBarValue(mFuBenItemParent, fuBenList_sv, ItemList[index]->node()));
}

void JuQingPanelData::JuQingPanelData_Sweep()
{
    // Only sets a mark; the next showList reads it and stays with the copy before the first
    // uncleared one.
    IsJuQingSweep = true;
}

void JuQingPanelData::endStory()
{
    Global::SendLuaMsg("story_copy", 103, make<StoryCopy::Msg_C2S_EndStory>());
    Close();
    UIManager::Close("bqmenu");
}

void JuQingPanelData::InitGuide()
{
    if (isLedHere({}, GuideIdentify::GuidePanelStory))
        guideTo(GuideIdentify::GuideCopyStoryInChallenge, enterButton_btn,
                {this, &JuQingPanelData::EnterButtonClick}, After::Pause);
}

Ref<JuQingItemData> JuQingPanelData::cardToPlay() const
{
    const Ref<JuQingItemData> card = nowShowId >= 0 ? ItemList[nowShowId] : nullptr;
    // The ids are compared because the stored price and counts belong to knownCopy, which may not
    // be the selected card's copy.
    return card && card->ID == knownCopy ? card : nullptr;
}

int32_t JuQingPanelData::indexOfCopy(int32_t id) const
{
    for (int32_t i = 0; i < ItemList.size(); ++i)
        if (ItemList[i]->ID == id)
            return i;
    // Also the result for a copy whose card hasn't been made yet, so callers must test for it
    // before indexing.
    return -1;
}
