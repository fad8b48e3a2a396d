/*
 * Opens the lottery panel and then sends it a talk message with fixed contents.
 */
#include "sandbox/activities/wheels/lottery_samples.h"

#include "core/events/event_bus.h"
#include "protocol/inter_protocol.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void LotterySamples::choujiangpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("choujiangpanel");
    // The text packs its fields with underscores: a name, two lines to show and a number.
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cResNPCTalkWindow,
                         ValueMap{{"windowid", 60},
                                  {"talkid", 1},
                                  {"msg", "lotterywheel_今日可抽3次_分享可多抽一次_103"}},
                         true);
}
