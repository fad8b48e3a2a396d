/*
 * Runs two pages with lists of gifts on one shared base. Each page first fills its list from a
 * table in onCreate, and the server then tells the states, which setState writes into the Gift
 * objects and showGifts sorts and shows. The gifts must be added first, because setState changes
 * only those it finds. A tap goes from the row up to claim, which asks the server under the name
 * from system().
 */
#include "activities/welfare/gifts/gift_list.h"

#include "activities/welfare/gifts/hero_rewards.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/recycle/row_rewards.h"
#include "messages/OnLineReward.h"
#include "messages/djlb.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "tables/level_rewardDB.h"
#include "tables/online_rewardDB.h"
#include "ui/kit/show_rows.h"

void GiftRow::SetInfo(const Ref<Gift>& gift)
{
    // The row shares this object with the list, so a change that the row makes in arrive is seen
    // by the next sort as well.
    gift_ = gift;
    node()->setName(std::to_string(gift->id));
    condition_lbl->setText(gift->condition);
    showRewardsInRow(reward_grid, gift->rewards);
    fresh();
}

void GiftRow::fresh()
{
    showAward({claim_btn, redPoint_go, ylq_spr}, gift_->award);
    // readyAt is a point in time, so the rest is right however late the row is shown. With readyAt
    // 130.4 at time 100.0 the countdown starts at 30.
    const auto left = int32_t(std::lround(gift_->readyAt - Clock::realTime()));
    const bool isComing = gift_->award == Award::NotYet && left > 0;
    timer_lbl->node()->setActive(isComing);
    // The row may have counted down for another gift or state before, and that must end.
    if (!isComing)
        return timeLeft.stop();
    // Comes after showAward, so that the button stays hidden during the countdown whatever was set
    // there.
    claim_btn->node()->setActive(false);
    timeLeft.start(left, timer_lbl, {this, &GiftRow::arrive}, [](int32_t seconds) {
        return Global::GetTip("Online_Gift_tips",
                              TimeFormatHelper::Second2Display(seconds, true, true, true));
    });
}

// The gift can be claimed now. It keeps its place in the list until the server tells of all gifts
// again.
void GiftRow::arrive()
{
    // With this state, fresh no longer sees a coming gift, so it hides the timer and stops the
    // countdown.
    gift_->award = Award::ToClaim;
    fresh();
}

// If the gift isn't due yet, the server says what is missing.
void GiftRow::Button_Click()
{
    node()->above<GiftListData>()->claim(*gift_);
}

void GiftListData::Ask()
{
    Global::mInterClient->LuaMsg(system(), 100, "");
}

void GiftListData::claim(const Gift& gift)
{
    if (claims[gift.id].ask())
        Global::mInterClient->LuaMsg(system(), 101, std::to_string(gift.id));
}

// A new gift is NotYet with readyAt 0, so it shows no countdown until the server has told its
// state.
void GiftListData::addGift(int32_t id, const Text& condition, const Rewards& rewards)
{
    const auto gift = make<Gift>();
    gift->id = id;
    gift->condition = condition;
    gift->rewards = rewards;
    gifts.add(gift);
}

void GiftListData::setState(int32_t id, Award award, int32_t secondsLeft)
{
    // Any news of a gift ends the wait for its claim, so it can be asked for again. An id without
    // a claim does no harm here.
    claims.erase(id);
    for (const Ref<Gift>& gift : gifts)
        if (gift->id == id) {
            gift->award = award;
            // With the default of 0 seconds nothing is left, and fresh shows no timer.
            gift->readyAt = Clock::realTime() + secondsLeft;
        }
}

void GiftListData::showGifts()
{
    // Sorts by state and then by id, so the order of the values in Award decides the order on the
    // page. If gift 3 can be claimed, 2 is to come and 1 is claimed, they show as 3, 2, 1.
    std::ranges::sort(gifts.view(), {},
                      [](const Ref<Gift>& gift) { return std::pair(gift->award, gift->id); });
    showRows(m_Grid, row_pref, gifts, &GiftRow::SetInfo);
}

void DengJiLiBaoData::onCreate()
{
    for (const auto& [id, row, _] : JsonDB::level_rewardDBDict)
        addGift(row->_id,
                Global::GetTip("FULI_LEVEL", Global::GetTotalLevelString(row->_level, true)),
                rewardsForHero(row->_reward));
    listen(51, 1, &DengJiLiBaoData::TellAll);
    listen(51, 2, &DengJiLiBaoData::TellOne);
    // A new level can make gifts due, so the states are asked for again.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &DengJiLiBaoData::Ask);
    showGifts();
}

static Award levelAward(int32_t state)
{
    // The numbers differ from those of the daily gifts: here 0 means to claim, where it means not
    // yet there.
    return awardOf(state, {.toClaim = 0, .claimed = 2});
}

void DengJiLiBaoData::TellAll(const Ref<djlb::LevelStateInfo>& states)
{
    for (const Ref<djlb::OneLevelStateInfo>& state : states->vecStateInfo)
        setState(state->nID, levelAward(state->nState));
    showGifts();
}

void DengJiLiBaoData::TellOne(const Ref<djlb::OneLevelStateInfo>& state)
{
    setState(state->nID, levelAward(state->nState));
    showGifts();
}

void OnLineRewardspanelData::onCreate()
{
    // The table counts in seconds: a _time of 300 reads as 5 minutes.
    constexpr int32_t minute = 60;
    for (const auto& [id, row, _] : JsonDB::online_rewardDBDict)
        addGift(row->_id, Global::GetTip("O_L_R_D_11395", row->_time / minute), row->_reward);
    listen(56, 1, &OnLineRewardspanelData::TellAll);
    listen(NewDay::begins, &OnLineRewardspanelData::Ask);
    showGifts();
}

// Any state but these two means that the gift is ready.
static Award onlineAward(int32_t state)
{
    // Counting follows Claimed and so is 3. State 1, for example, gives ToClaim.
    enum { Claimed = 2, Counting };
    return state == Claimed ? Award::Claimed : state == Counting ? Award::NotYet : Award::ToClaim;
}

void OnLineRewardspanelData::TellAll(
    const Ref<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>& states)
{
    // The seconds are passed on for each gift, but they matter only for one that is still
    // counting.
    for (const Ref<OnLineReward::sOnLineRewardInfo>& state : states->OnLineRewardAllInfo)
        setState(state->nIndex, onlineAward(state->nState), state->nCountTime);
    showGifts();
}
