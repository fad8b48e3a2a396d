/*
 * Runs a draw on a ring of prizes, with a ladder of rewards for the number of draws. Init asks for
 * the state, and ShowPanel keeps the answer, on which the later steps depend. A button press sends
 * a request, ShowResult rolls the ring, and the prizes wait in `won` until the roll ends or the
 * panel is destroyed. Claims on the ladder go their own way, with a slot for each rung.
 */
#include "activities/wheels/hall_draw.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "messages/GameActivity2.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void WXSDAwardItemData::InitData(const Ref<GameActivity2::WanXianShengDianCountAwards>& rung)
{
    nId = rung->nId;
    // A rung without awards shows item 0 with count 0.
    itemId = rung->awards ? rung->awards->nItemID : 0;
    showItem(item_tf, itemId, rung->awards ? int32_t(rung->awards->nCount) : 0,
             [this](ItemParam& icon) {
                 icon.BgClick = {Ref(this), [this](const auto&) { ClickItemBg(); }};
             });
    num_lbl->setText(std::to_string(rung->nCount));
    ShowItemType(rung->nState);
}

void WXSDAwardItemData::ShowItemType(int32_t state)
{
    // In a state that is neither claimed nor ready to claim, both marks are hidden.
    get_go->setActive(awardOf(state) == Award::Claimed);
    canget_go->setActive(awardOf(state) == Award::ToClaim);
}

void WXSDAwardItemData::ClickItemBg()
{
    // The visible mark decides what a click does, so ShowItemType also switches between claiming
    // and showing the item's tips.
    if (canget_go->active())
        claimed(nId);
    else
        Global::ShowItemTips(itemId);
}

int32_t WXSDAwardItemData::GetNId() const
{
    return nId;
}

void wsjdpanelData::onCreate()
{
    using Self = wsjdpanelData;
    constexpr int32_t activities = 61;
    listen(activities, 140, &Self::ShowPanel);
    listen(activities, 141, &Self::ShowResult);
    listen(activities, 142, &Self::ShowRung);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Self::showHeld);
    ring.use(GoList, SelectList, select_Light_spr);
    tickSpr->setActive(false);
}

void wsjdpanelData::onDestroy()
{
    // If the panel goes away in the middle of a roll, the ring can't report its end, so the prizes
    // are told here.
    tellWon();
}

void wsjdpanelData::Init(const Value& param)
{
    iconId = numberIn(param);
    askForPanel();
}

void wsjdpanelData::askForPanel()
{
    const auto request = make<GameActivity2::C_S_WanXianShengDianPanel>();
    // The id is copied into the request here, so iconId must be set before askForPanel is called.
    request->nActType = iconId;
    requestEachDay(this, [request] { Global::SendLuaMsg("GameActivity", 1030, request); });
}

void wsjdpanelData::ShowPanel(const Ref<GameActivity2::S_C_WanXianShengDianPanel>& state)
{
    panel = state;
    // The server may offer more options than there are labels, or fewer, so the loop stops at the
    // shorter list.
    for (int32_t i = 0; i < std::min(panel->consume.size(), drawLabels.size()); ++i) {
        const auto& option = panel->consume[i];
        drawLabels[i]->setText(Global::GetTip("wxsdBtnName", option->nCount));
        if (!option->consumeItem)
            continue;
        priceLabels[i]->setText(std::to_string(int32_t(option->consumeItem->nCount)));
        priceIcons[i]->setSpriteName(Global::GetMoneyTypeSpriteName(option->consumeItem->nItemID));
    }
    showOfferedDraws(priceLabels, panel->consume.size());
    showHeld();
    ring.show(panel->pond);
    showLadder(panel->cntAwards, panel->nSumCnt);
}

void wsjdpanelData::showHeld()
{
    // Money can change before the first answer has come, when there is no panel state to read the
    // currency from.
    if (!panel || panel->consume.empty() || !panel->consume[0]->consumeItem)
        return;
    // The first option sets the currency for the display of what the player holds.
    const int32_t currency = panel->consume[0]->consumeItem->nItemID;
    coin->setSpriteName(Global::GetMoneyTypeSpriteName(currency));
    mXianyuLab->setText(
        StringHelper::GetMoneyShortNum(InterMsg::InterItemDef::GetItemNumInBag(currency)));
}

void wsjdpanelData::showLadder(const List<Rung>& rungs, int32_t draws)
{
    chouNum_lbl->setText(std::to_string(draws));
    showRows(itemNumGrid_grid, WXSDAwardItem, rungs,
             [this](WXSDAwardItemData& row, const Rung& rung) {
                 row.claimed = {this, &wsjdpanelData::claim};
                 row.InitData(rung);
             });
}

void wsjdpanelData::claim(int32_t rung)
{
    // Each rung has its own slot, made at first use, so a claim for rung 2 does not hold up one
    // for rung 3.
    if (!claims[rung].ask())
        return;
    const auto request = make<GameActivity2::C_S_WanXianShengDianGetCntAwards>();
    request->nActType = iconId;
    request->nId = rung;
    Global::SendLuaMsg("GameActivity", 1032, request);
}

void wsjdpanelData::Btn1Click()
{
    ClickButton(1);
}

void wsjdpanelData::Btn10Click()
{
    // The 2 is a place in the list of options, not a number of draws. That number comes from the
    // option's nCount.
    ClickButton(2);
}

// Nothing happens if the player can't pay.
void wsjdpanelData::ClickButton(int32_t button)
{
    if (ring.running() || !panel || !isWithin(button, 1, panel->consume.size()))
        return;
    const auto& option = panel->consume[button - 1];
    if (!option->consumeItem)
        return;
    const auto& price = *option->consumeItem;
    // held() reads every currency but diamonds as bound diamonds, so a price in some other item
    // has to be turned away before the comparison.
    const bool isKnown =
        price.nItemID == DrawPrice::diamonds || price.nItemID == DrawPrice::boundDiamonds;
    // ask() stands last, so the slot is taken only when the request will really be sent.
    if (!isKnown || DrawPrice{price.nItemID}.held() < price.nCount || !drawing.ask())
        return;
    const auto request = make<GameActivity2::C_S_WanXianShengDianLottery>();
    request->nActType = iconId;
    request->nCount = option->nCount;
    Global::SendLuaMsg("GameActivity", 1031, request);
}

void wsjdpanelData::ShowResult(const Ref<GameActivity2::S_C_WanXianShengDianLotteryResult>& result)
{
    drawing.answered();
    if (!panel)
        return;
    ring.skip();  // ends an earlier draw, which tells its own prizes
    // Places count from 1, so place 3 is pond[2]. A place that comes twice adds its prize twice,
    // and one outside the pond is passed over.
    for (const int32_t place : result->nIndex)
        if (isWithin(place, 1, panel->pond.size()))
            won.entries.push_back(
                {panel->pond[place - 1]->nItemID, panel->pond[place - 1]->nCount});
    // `won` has to be filled before this call, because tellWon reads it when the roll ends.
    ring.roll(result->nIndex, {this, &wsjdpanelData::tellWon}, dontPlayAnim);
    // Without rungs in the answer the ladder stays as it is, and just the number of draws is
    // renewed.
    if (result->cntAwards.empty())
        chouNum_lbl->setText(std::to_string(result->nSumCnt));
    else
        showLadder(result->cntAwards, result->nSumCnt);
}

void wsjdpanelData::tellWon()
{
    // exchange empties `won` in the same step, so the call from onDestroy can't tell the same
    // prizes again.
    tellPrizes(std::exchange(won, {}));
}

void wsjdpanelData::ShowRung(const Ref<GameActivity2::S_C_WanXianShengDianGetCntAwards>& rung)
{
    claims[rung->nId].answered();
    // Only the marks of the matching row change, so the ladder need not be built anew.
    for (const auto& row : shownRows<WXSDAwardItemData>(itemNumGrid_grid))
        if (row->GetNId() == rung->nId)
            row->ShowItemType(rung->nState);
}

void wsjdpanelData::OnClickDontPlayAnim()
{
    if (ring.running())
        return;
    dontPlayAnim = !dontPlayAnim;
    tickSpr->setActive(dontPlayAnim);
}

void wsjdpanelData::Close_Click()
{
    // The button does nothing while the ring runs, so the player sees where it stops.
    if (!ring.running())
        UIManager::Close("wsjdpanel");
}
