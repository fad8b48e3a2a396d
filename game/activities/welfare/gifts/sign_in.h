#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace WeekSignSpace {
struct RemedySignDiamond;
struct SignState;
struct WeekSignInfo;
}
namespace engine {
class Grid;
class Label;
class Sprite;
}

struct week_sign_inDB;

// A day of the week, with its reward.
class SignInDay : public CustomBehavior {
public:
    void SetInfo(int32_t day, const week_sign_inDB& row);
    virtual void SetState(int32_t state);
    void Button_Click();

    int32_t day() const { return day_; }

    Ref<Label> day_num, button_lbl;
    Ref<Grid> reward_grid;
    Ref<Sprite> button_btn;
    Ref<Node> ylq, redPoint_go;
    Ref<Node> double_go;  // shown if the player's VIP level doubles the reward
    Ref<Node> today_go;

private:
    int32_t day_ = 0;
};

// The box for signing in on all days. It has a button only while it can be opened.
class SignInBox : public SignInDay {
public:
    void SetState(int32_t state) override;
};

// The page 每周签到, where the player signs in day by day. A missed day can be made up for with
// diamonds. The last day is a box.
class QianDaoData : public CustomBehavior {
public:
    void Ask();
    void sign(int32_t day);

    Ref<SignInDay> day_pref;
    Ref<Grid> ItemGrid;
    Ref<SignInBox> box;

protected:
    void onCreate() override;

private:
    void TellAll(const Ref<WeekSignSpace::WeekSignInfo>& info);
    void TellOne(const Ref<WeekSignSpace::SignState>& state);
    void TellPrice(const Ref<WeekSignSpace::RemedySignDiamond>& price);
    void showDay(SignInDay& widget, const WeekSignSpace::SignState& state) const;
    void makeUpFor(int32_t day);
    void request(int32_t number, int32_t day);

    int32_t nChoiceWeek = 0, nSignWeek = 0, nNeedDiamond = 0;
    Map<int32_t, int32_t> DayState;
    std::map<int32_t, DeedSlot> requests;  // by day
};
