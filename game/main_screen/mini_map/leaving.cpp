/*
 * Runs the clock of a map with a time limit and handles the ways out. The limit arrives through
 * Process_FB_COUNT_DOWN or SetUpDate_DFTime; startCountDown notes the time and restarts
 * UpDate_FBTime, which shows the clock together with the leave button. A click on that button
 * leaves at once or after a question, as the map's _leave_tip demands, and both end in
 * SureLeaveFB.
 */
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/world_click_data.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "main_screen/tips/result_panel.h"
#include "tables/mapinfoDB.h"
#include "tables/worldmapDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

static void paintTime(Label& time, NewPanelColor color)
{
    time.setColor(ColorFormatHelper::NewGetPanelColor(color));
}

void LittleMapLogic::Process_FB_COUNT_DOWN(const ValueMap& countDown)
{
    constexpr int32_t allDay = 999999999;
    // A limit of 0 or less ends a running clock, but leaves the sign for the whole day standing.
    limittime = timeLeft = countDown.at("limittime").to<int32_t>();
    if (limittime == allDay) {
        // With the clock stopped, endSign recognises this as a sign that ends with its map.
        CorUpDate_FBTime.stop();
        paintTime(*Data->fubenTime, NewPanelColor::white_light_1);
        Data->fubenTime->setText(Global::GetTip("U_A_I_2"));
        Data->fubenTime->node()->setActive(true);
        Data->SetLeaveBtnState(true);
    } else if (limittime >= 1)
        startCountDown();
    else if (CorUpDate_FBTime.running())
        endClock();
}

// A sign without a clock, such as the one for the whole day, ends with its map. A clock goes on,
// since servers may tell it only once for all floors of a dungeon.
void LittleMapLogic::endSign()
{
    if (!CorUpDate_FBTime.running())
        endClock();
}

void LittleMapLogic::SetUpDate_DFTime(int32_t seconds)
{
    // A limit below 1 starts nothing, but a running clock reads limittime again on its next turn
    // and so runs out.
    limittime = seconds;
    if (limittime >= 1)
        startCountDown();
}

void LittleMapLogic::startCountDown()
{
    // The routine measures from this moment, so it must be set before the start.
    historyTime = Clock::utcTicks();
    CorUpDate_FBTime.start(UpDate_FBTime());
}

// Shows the seconds that are left of the limit, which the server may change meanwhile.
Routine LittleMapLogic::UpDate_FBTime()
{
    constexpr int64_t ticksASecond = 10'000'000;
    constexpr int32_t blinkingSeconds = 10, hour = 3600;
    const Ref<Label> time = Data->fubenTime;
    const auto tell = [&] {
        // The time is taken from the clock rather than counted by turns, so slow frames don't
        // delay it. The division drops part of a second: 12.7 seconds into a limit of 90, downtime
        // is 12 and 78 are left.
        downtime = toInt(double((Clock::utcTicks() - historyTime) / ticksASecond));
        lefttime = toInt(double(limittime) - downtime);
        if (lefttime >= 0)
            time->setText(TimeFormatHelper::Second2Display(lefttime, lefttime >= hour, true, true));
        return lefttime >= 0;
    };

    Text clockMap;
    Data->SetLeaveBtnState(true);
    // Zero still gets a turn; the loop ends once the rest is negative.
    while (tell()) {
        if (clockMap.empty())  // the server may tell the time before the map
            clockMap = world::mapId();
        const bool blinks = lefttime < blinkingSeconds;
        paintTime(*time, blinks ? NewPanelColor::red_light_4 : NewPanelColor::white_light_1);
        time->node()->setActive(true);
        if (lefttime == 0)
            CountDownEnd();
        // Above the last ten seconds the text is renewed every frame. A blinking turn takes a
        // whole second, half of it visible.
        if (!blinks) {
            co_await nextFrame();
            continue;
        }
        co_await seconds(0.5);
        time->node()->setActive(false);
        co_await seconds(0.5);
    }
    HideTime();

    // The hero may have come to another map meanwhile, which has a way out of its own.
    const Ref<mapinfoDB> map = JsonDB::mapinfoDBDict.get(world::mapId());
    // HideTime has just taken the button away, so a new map's own button is restored after it. On
    // the clock's own map it stays hidden.
    if (map && map->_show_leave > 0 && world::mapId() != clockMap)
        SetLeaveBtnTypeShow(map->_leavebtn_type);
}

void LittleMapLogic::endClock()
{
    // The routine must stop first, or its next turn would show the label again.
    CorUpDate_FBTime.stop();
    Data->fubenTime->node()->setActive(false);
    HideTime();
}

void LittleMapLogic::HideTime()
{
    Data->SetLeaveBtnState(false);
    paintTime(*Data->fubenTime, NewPanelColor::white_light_1);
}

// The limit as the server last told it to Process_FB_COUNT_DOWN. It doesn't count down, and
// SetUpDate_DFTime doesn't change it.
int32_t LittleMapLogic::GetLimitTime() const
{
    return timeLeft;
}

int32_t LittleMapLogic::GetDownTime() const
{
    return downtime;
}

void LittleMapLogic::CountDownEnd() {}

void LittleMapLogic::ClickLeaveButton(const Value& param)
{
    enum { withoutAsking, plainly, warningOfFailure };
    const Ref<mapinfoDB> map = world::mapRow();
    // A map without a row counts as 0, so the player leaves without a question. Values beyond 2 go
    // to HotluaClickLeaveButton.
    switch (map ? map->_leave_tip : 0) {
    case withoutAsking: return SureLeaveFB();
    case plainly: return OpenTips(Global::GetTip("TIP_LEAVE_COPY"));
    case warningOfFailure: return OpenTips(Global::GetTip("TIP_LEAVE_FAIL_COPY"));
    default: HotluaClickLeaveButton(param);
    }
}

void LittleMapLogic::HotluaClickLeaveButton(const Value&) {}

void LittleMapLogic::OpenTips(const Text& msg)
{
    ask(msg, {this, &LittleMapLogic::SureLeaveFB});
}

void LittleMapLogic::SureLeaveFB()
{
    leaveDungeon();
}

void LittleMapLogic::ClickLeaveGoToMainCityBtn()
{
    Ref<worldmapDB> city;
    // If several rows have this source map, the last one visited is taken.
    for (const auto& row : JsonDB::worldmapDBDict)
        if (row.value->_srcmapid == "zc")
            city = row.value;
    if (!city || !DisplayMap::mTarget || !WorldClickLogic::admits(*city))
        return;
    // This comes after the checks, so a click that is turned down doesn't send the message that
    // switches hooking off.
    if (DisplayMap::mAutoFightState == DisplayMap::hooking)
        MsgDispatch::SendMsg("hook", false, true);
    WorldClickLogic::flyTo(*city);
}

}
