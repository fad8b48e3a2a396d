/*
 * Runs the draw on the cornucopia panel. A tap sends a request and starts awaiting; the result
 * either settles the panel at once or starts turning, which settles it when the needle has rested.
 * States and records that arrive meanwhile are stored but not shown, so the outcome isn't given
 * away early. settle ends each of these paths and shows whatever was stored last.
 */
#include "activities/cornucopia/cornucopia.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/animation/tween.h"
#include "messages/Cornucopia.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

static constexpr const char* serverSystem = "Cornucopia";

void JbppanelData::onCreate()
{
    constexpr int32_t window = 85;
    listen(window, 1, &JbppanelData::ShowState);
    listen(window, 2, &JbppanelData::ShowResult);
    listen(window, 3, &JbppanelData::ShowRecords);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &JbppanelData::ShowMoney);
    rays.show("jubaop_effect", effect_tf);
    // The listeners above are registered before the first request, so its answer can't arrive
    // unheard.
    requestEachDay(this, [] { Global::SendLuaMsg(serverSystem, 100); });
}

void JbppanelData::onStart()
{
    settle();
}

bool JbppanelData::canDraw() const
{
    // Before the first state has arrived, drawing counts as impossible.
    return Info && Info->nButtonState == 1;
}

bool JbppanelData::isDrawing() const
{
    // A draw has two phases: waiting for the server's answer, then the turning needle with its
    // rest.
    return awaiting.running() || turning.running();
}

// While a draw is under way, the panel keeps what it showed before.
void JbppanelData::ShowState(const Ref<Cornucopia::mainPanel>& state)
{
    Info = state;
    ShowMoney();
    if (!isDrawing())
        InitPanel();
}

void JbppanelData::ShowMoney()
{
    moneyZ_lbl->setText(StringHelper::GetMoneyShortNum(world::self()->mDiamond));
}

// Returns the days and hours that are left, or the minutes in the last hour.
static Text daysAndHours(int32_t seconds)
{
    constexpr int32_t hour = 3600;
    // 90000 seconds are 1 day and 1 hour. With 2700 seconds left, the second part gives 45 minutes
    // instead of hours.
    const Span span(seconds);
    return Global::GetTip("J_P_L_10938", timePart(span.days, "p_10161"),
                          seconds < hour
                              ? std::to_string(span.minutes) + Global::GetTip("P_S_10284")
                              : timePart(span.hours, "P_S_10283"));
}

void JbppanelData::InitPanel()
{
    if (!Info)
        return;
    buttonGlow.show("effect_firstrechargebtn", glow_spr, canDraw());
    Global::SetGreyRecursively(cq_Btn_btn, !canDraw());
    redpoint_spr->setActive(canDraw());
    needTip_lbl->setText(
        Global::GetTip("TIP_JBPPANEL_TIPS", int32_t(Info->nNeedMoney), int32_t(Info->nCurMoney)));
    num_lbl->setText(Global::GetTip("F_time_count") + std::to_string(int32_t(Info->nRemainTimes)));
    lefttime_lbl->setText(daysAndHours(Info->nCountDown));
    // The shorter list sets the limit, so more or fewer amounts than labels do no harm; labels
    // beyond it keep their text.
    for (int32_t i = 0; i < std::min(BSList.size(), Info->listTimes.size()); ++i)
        BSList[i]->setText(std::to_string(int32_t(Info->listTimes[i]->nAward)));
}

// The player can also tap the grey button. Then the server says why he can't draw.
void JbppanelData::Cq_BtnClick()
{
    constexpr double patience = 5;
    // The order matters: ask comes last, so a tap during a draw doesn't claim the slot.
    if (isDrawing() || !drawing.ask())
        return;
    const auto request = make<Cornucopia::Result>();
    request->nId = dontPlayAnim ? 0 : 1;
    Global::SendLuaMsg(serverSystem, 200, request);
    // The request has gone out either way, but when no draw is possible the panel neither lights
    // up nor waits for a result.
    if (!canDraw())
        return;
    kuang_go->setActive(!dontPlayAnim);
    // If no result comes within 5 seconds, settle puts the panel back to rest.
    awaiting.after(patience, {this, &JbppanelData::settle});
}

void JbppanelData::ShowResult(const Ref<Cornucopia::Result>& result)
{
    constexpr int32_t segments = 8;
    // Comes before the checks, so even a result that is ignored lets the player ask again.
    drawing.answered();
    if (turning.running() || !isWithin(result->nId, 1, segments))
        return;
    // Otherwise the timeout could still fire and reset the needle in the middle of its turn.
    awaiting.stop();
    if (dontPlayAnim)
        return settle();
    // The first segment lies at 0 degrees and each takes 45, so result 3 stops at (3 - 1) * 360 /
    // 8 = 90 degrees.
    turning.start(turn(float(result->nId - 1) * 360 / segments));
}

Routine JbppanelData::turn(float degrees)
{
    constexpr float fullTurns = 10 * 360, duration = 5, rest = 3;
    // The negative angle turns the needle clockwise, the way the amounts are laid out. Ten full
    // turns come before the target: for 90 degrees it rotates by -3690.
    Tweens::rotate(zhizhen_tex, {0, 0, -(fullTurns + degrees)}, duration, true)
        ->ease(Ease::OutSine);
    // Waits for the 5 seconds of turning and 3 more, so the player can see where the needle
    // stopped. The routine still runs during the rest, so isDrawing keeps holding back new states
    // and records.
    co_await seconds(duration + rest);
    settle();
}

void JbppanelData::settle()
{
    // Returns the needle to the top, from which turn measures its angle. This also runs at the end
    // of turn, while isDrawing is still true, so it calls InitPanel and listRecords directly
    // rather than through that check.
    zhizhen_tex->setLocalEuler({});
    kuang_go->setActive(false);
    InitPanel();
    listRecords();
}

// The latest record names the amount just won, so the list is only renewed when the needle has
// stopped.
void JbppanelData::ShowRecords(const Ref<Cornucopia::RecodePanel>& told)
{
    records = told;
    if (!isDrawing())
        listRecords();
}

void JbppanelData::listRecords()
{
    if (!records)
        return;
    showRows<Label>(grid_grid, record_item, records->listRecode,
                    [](Label& line, const Ref<Cornucopia::disRecode>& record) {
                        line.setText(record->strDisInfo);
                    });
}

void JbppanelData::ClickAnim()
{
    // The choice is fixed once the needle turns. While the answer is still awaited it may change,
    // and ShowResult goes by its value when the result arrives.
    if (turning.running())
        return;
    dontPlayAnim = !dontPlayAnim;
    tickSpr->setActive(dontPlayAnim);
}

void JbppanelData::Wenhao_Fun()
{
    constexpr int32_t help = 10001;
    Global::ShowHelp(help);
}

void JbppanelData::Close_Fun()
{
    UIManager::Close("jbppanel");
}
