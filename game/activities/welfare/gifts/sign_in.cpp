/*
 * Shows a week of days to sign, with the last one as a box, and sends the player's signing or
 * making up to the server. TellAll stores the states in DayState and fills the widgets, and
 * TellOne changes a single day afterwards. A tap climbs from the day to sign, which decides by the
 * stored state whether to warn, to ask about the price or to send the request. The chosen week is
 * part of each table key, so it must be stored before any day is shown.
 */
#include "activities/welfare/gifts/sign_in.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/WeekSignSpace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/week_sign_inDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/windows/bq_window_mgr.h"

using namespace WeekSignSpace;

namespace SignIn {
// These are the server's numbers and start at 1, so 0 is none of them.
enum State : int32_t { ToSign = 1, Signed, Later, Missed };
static constexpr const char* system = "WeekSignIn";
static constexpr int32_t boxDay = 7;
}

void SignInDay::SetInfo(int32_t day, const week_sign_inDB& row)
{
    const int32_t vipLevel = Global::mInterClient->mMainCharacter->mVipLevel;
    day_ = day;
    node()->setName(std::to_string(day));
    // The label is optional; a widget without one is filled all the same.
    if (day_num)
        day_num->setText(Global::GetTip("H_B_L_10688", Global::NumberToCharacter(row._week)));
    // The mark needs a VIP level in the row and a player who has reached it. With _vip 0 it stays
    // hidden at any level.
    double_go->setActive(row._vip != 0 && vipLevel >= row._vip);
    showRewards(reward_grid, row._reward);
}

void SignInDay::SetState(int32_t state)
{
    // A missed day gets its own picture and text, because its button leads to the question about
    // making up for it.
    const bool isMissed = state == SignIn::Missed;
    showAward({button_btn, redPoint_go, ylq}, awardOf(state));
    button_btn->setSpriteName(isMissed ? "btn_gb003" : "btn_gb004");
    button_lbl->setText(Global::GetTip(isMissed ? "Q_D_retroactive" : "Q_D_L_10702"));
    if (state != SignIn::Later)
        Global::SetGreyRecursively(button_btn->node(), false);
}

void SignInDay::Button_Click()
{
    node()->above<QianDaoData>()->sign(day_);
}

void SignInBox::SetState(int32_t state)
{
    const Award award = awardOf(state);
    showAward({button_btn, redPoint_go, ylq}, award);
    // Comes after showAward to have the last word: the box shows its button only while it can be
    // claimed.
    button_btn->node()->setActive(award == Award::ToClaim);
}

void QianDaoData::onCreate()
{
    listen(49, 1, &QianDaoData::TellAll);
    listen(49, 2, &QianDaoData::TellOne);
    listen(49, 3, &QianDaoData::TellPrice);
    listen(NewDay::begins, &QianDaoData::Ask);
}

// If the server has told the week before this page was made, it comes from the cache.
void QianDaoData::Ask()
{
    const auto known = BqWindowCacheMgr::GetInstance().GetCache<WeekSignInfo>(SignIn::system);
    // The cache is used only before the first list. When a new day begins, DayState is filled and
    // the server is asked, as the old week would be out of date.
    if (known && DayState.empty())
        TellAll(known);
    else
        Global::mInterClient->LuaMsg(SignIn::system, 100, "");
}

// Shows the days of the week. The day whose number equals the length of the list is the box.
void QianDaoData::TellAll(const Ref<WeekSignInfo>& info)
{
    nChoiceWeek = info->nChoiceWeek;
    nSignWeek = info->nSignWeek;
    // The price may come within the list or in a message of its own. Without one here, the last
    // known price stays.
    if (info->tabNeed)
        TellPrice(info->tabNeed);
    DayState.clear();

    const List<Ref<SignState>> days;
    // Hidden first, so that the box of an earlier list doesn't stay if this one has none to show.
    box->node()->setActive(false);
    for (const Ref<SignState>& state : info->vecWeekInfo) {
        DayState.set(state->nWeekIndex, state->nState);
        // The key joins week and day: day 3 of week 2 is row 23. A day without a row is skipped
        // here, because showDay uses the row without a check.
        if (!JsonDB::Get_week_sign_inDB(state->nWeekIndex + nChoiceWeek * 10))
            continue;
        // In a list of 7, days 1 to 6 become rows and day 7 goes to the box.
        if (state->nWeekIndex < info->vecWeekInfo.size())
            days.add(state);
        else {
            box->node()->setActive(true);
            showDay(*box, *state);
        }
    }
    showRows(ItemGrid, day_pref, days,
             [this](SignInDay& day, const Ref<SignState>& state) { showDay(day, *state); });
}

// The table must have a row for this day and week; TellAll checks that before it calls.
void QianDaoData::showDay(SignInDay& widget, const SignState& state) const
{
    widget.SetInfo(state.nWeekIndex,
                   *JsonDB::Get_week_sign_inDB(state.nWeekIndex + nChoiceWeek * 10));
    widget.SetState(state.nState);
    widget.today_go->setActive(state.nWeekIndex == nSignWeek);
}

// News of a day always means that it is signed, whatever state the message has. Only for the box
// the state in the message counts.
void QianDaoData::TellOne(const Ref<SignState>& state)
{
    // Done before the check below, so that the day's request is dropped even if the day isn't in
    // the list.
    requests.erase(state->nWeekIndex);
    if (!DayState.has(state->nWeekIndex))
        return;
    const bool isBox = state->nWeekIndex == SignIn::boxDay;
    DayState.set(state->nWeekIndex, isBox ? int32_t(state->nState) : SignIn::Signed);
    // The box isn't among the rows of the grid, so the search below wouldn't find it.
    if (isBox)
        return box->SetState(state->nState);
    for (const Ref<SignInDay>& day : shownRows<SignInDay>(ItemGrid))
        if (day->day() == state->nWeekIndex)
            day->SetState(SignIn::Signed);
}

void QianDaoData::TellPrice(const Ref<RemedySignDiamond>& price)
{
    nNeedDiamond = price->nNeedDiamond;
}

void QianDaoData::sign(int32_t day)
{
    // Only Later and Missed are handled here. With any other state the request goes out and the
    // server decides.
    const int32_t state = DayState.get(day);
    if (state == SignIn::Later)
        Global::Alert("QianDaoLogic_ClickSignIn_Tips", true);
    else if (state == SignIn::Missed)
        makeUpFor(day);
    else
        request(200, day);
}

void QianDaoData::makeUpFor(int32_t day)
{
    // Price and state are read whenever the function runs, not when the player tapped. If the day
    // is no longer missed, there is no question.
    const auto question = [this, day]() -> std::optional<Question> {
        if (DayState.get(day) != SignIn::Missed)
            return {};
        return Question{Global::GetTip("Q_D_L_10703", nNeedDiamond), {nNeedDiamond}};
    };
    ask(question, {this, [this, day] {
                       // Checked when the player agrees. With 15 diamonds and a price of 20, the
                       // recharge opens and no request is sent.
                       if (Global::mInterClient->mMainCharacter->mDiamond < nNeedDiamond)
                           openRecharge();
                       else
                           request(300, day);
                   }});
}

void QianDaoData::request(int32_t number, int32_t day)
{
    // Signing (200) and making up (300) share one slot per day, so a day waits for one answer at a
    // time. TellOne erases the slot.
    if (requests[day].ask())
        Global::mInterClient->LuaMsg(SignIn::system, number, std::to_string(day));
}
