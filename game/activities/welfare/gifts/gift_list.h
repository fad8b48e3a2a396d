#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "items/cells/item_cells.h"
#include "ui/kit/award_button.h"

namespace OnLineReward {
struct Msg_S2C_OnLine_SendOnLineRewardAllInfo;
}
namespace djlb {
struct LevelStateInfo;
struct OneLevelStateInfo;
}
namespace engine {
class Grid;
class Label;
class Sprite;
}

// One gift of a list.
struct Gift : Object {
    int32_t id = 0;
    Text condition;
    Rewards rewards;
    Award award = Award::NotYet;
    double readyAt = 0;  // when it comes by itself, in Clock::realTime()
};

class GiftRow : public CustomBehavior {
public:
    void SetInfo(const Ref<Gift>& gift);
    void Button_Click();

    const Ref<Gift>& gift() const { return gift_; }

    Ref<Label> condition_lbl, timer_lbl;
    Ref<Grid> reward_grid;
    Ref<Sprite> claim_btn, ylq_spr;
    Ref<Node> redPoint_go;

private:
    void fresh();
    void arrive();

    Ref<Gift> gift_;
    CountdownSlot timeLeft{this};
};

// A page with a list of gifts: first those to claim, then those to come, then the claimed ones.
class GiftListData : public CustomBehavior {
public:
    void Ask();
    void claim(const Gift& gift);

    Ref<Grid> m_Grid;
    Ref<GiftRow> row_pref;

protected:
    virtual Text system() const = 0;  // the server's name for this list
    void addGift(int32_t id, const Text& condition, const Rewards& rewards);
    void setState(int32_t id, Award award, int32_t secondsLeft = 0);
    void showGifts();

private:
    List<Ref<Gift>> gifts;
    std::map<int32_t, DeedSlot> claims;  // by the ids of the gifts
};

// The page 等级礼包: gifts for reaching a level.
class DengJiLiBaoData : public GiftListData {
protected:
    void onCreate() override;
    Text system() const override { return "djlb"; }

private:
    void TellAll(const Ref<djlb::LevelStateInfo>& states);
    void TellOne(const Ref<djlb::OneLevelStateInfo>& state);
};

// The page 在线奖励: gifts for the time that the player has spent online today.
class OnLineRewardspanelData : public GiftListData {
protected:
    void onCreate() override;
    Text system() const override { return "OnLineReward"; }

private:
    void TellAll(const Ref<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>& states);
};
