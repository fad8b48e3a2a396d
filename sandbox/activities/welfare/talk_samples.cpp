/*
 * Shows the recharge talk panel and its smaller parts with fixed data. The panel is fed by talk
 * messages, first when it opens and then through the message dispatcher, while the parts are
 * opened alone and filled by their own setters.
 */
#include "sandbox/activities/welfare/talk_samples.h"

#include "activities/welfare/talks/recharge_activities.h"
#include "activities/welfare/talks/seven_day_shells.h"
#include "core/events/event_bus.h"
#include "protocol/inter_protocol.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static ValueMap talkOf(int32_t window, int32_t talk, const Text& words)
{
    return {{"srcid", 0}, {"windowid", window}, {"talkid", talk}, {"msg", words}};
}

static void tellInTalk(const ValueMap& talk)
{
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cResNPCTalkWindow, talk, true);
}

static void enterForTalks()
{
    WindowSamples::enterAs(80);
    Sample::learnItems();
}

void WelfareTalkSamples::rechargeactivitypanel()
{
    enterForTalks();
    // The list of activities comes first, with talk id 0; talk id 1 then brings the content of a
    // single activity, its rewards split by #.
    UIManager::Open("rechargeactivitypanel", talkOf(40, 0, "充值活动$单日累充|1#连续充值|2"));
    tellInTalk(
        talkOf(40, 1, "每日累充，好礼相赠。$累计充值￥30*8012&1|7501&2#累计充值￥128*8013&2"));
}

void WelfareTalkSamples::rechargeactivitybutton()
{
    const auto button = open<RechargeActivityButton>("rechargeactivitybutton");
    button->Init("单日累充", 1);
    button->SetButtonLight(true);
}

void WelfareTalkSamples::rechargerow()
{
    enterForTalks();
    open<RechargeRow>("rechargerow")->InitRow("累计充值￥30*8012&1|7501&2");
}

void WelfareTalkSamples::sevendayrecharge()
{
    enterForTalks();
    open<SevenDayCzObj>("sevendayrecharge")->SetData("8012*1_7501*2_4_key", 3, "3");
}
