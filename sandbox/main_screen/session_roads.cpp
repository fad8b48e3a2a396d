/*
 * Two roads through what can interrupt the main screen. ReconnectRoad ends the connection in one
 * way after another, and each step checks the dialog or tip, then brings the player back into the
 * game, where the next step needs him. NoticesRoad sends banners, notices, count-downs and
 * suggestions from the server's side and waits until they show and go away again. Both depend on
 * words and widgets that the client shows, so a changed text can stop them.
 */
#include "sandbox/main_screen/session_roads.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/tips/top_tips.h"
#include "net/socket/network_helper.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/world.h"
#include "world/map/current_map.h"

namespace sandbox {

Routine ReconnectRoad::travel()
{
    // Broken connections report errors, and these kinds are expected here. They must be allowed
    // before the first cut.
    allowError("the game server");
    allowError("DisconnectInLogin Ping");
    co_await enterAsVeteran();
    co_await lineIsCut();
    co_await networkIsGone();
    co_await takenStraightBack();
    co_await sessionIsClosed();
    co_await serverRestarts();
    co_await pingsGoUnanswered();
    co_await picture("back");
}

// The server closes the session with no word of explanation, so the client has to notice the loss
// and ask by itself.
Routine ReconnectRoad::lineIsCut()
{
    player().close();
    co_await confirm(Global::GetTip("UIM_R_10520"), "MButton_btn", "cut");
    co_await enterAgain();
}

// Without a network, the dialog comes back each time. The next ping tells the client that the
// network is there again.
Routine ReconnectRoad::networkIsGone()
{
    // The network is taken away before the line is cut, so the client finds none when it looks.
    // The old function is kept, to be put back below.
    const auto network = std::exchange(Device::setup().network, [] { return Network::None; });
    player().close();
    co_await confirm(Global::GetTip("UIM_R_10516"), "MButton_btn", "no-network");
    // The same words must show again after the button was tapped, since nothing has changed yet.
    co_await see("content_lbl", Global::GetTip("UIM_R_10516"));
    Device::setup().network = network;
    co_await confirm(Global::GetTip("UIM_R_10520"), "MButton_btn", "");
    co_await enterAgain();
}

// Here the message is sent inside the client and the session isn't closed by the road. The player
// arrives without passing the start, so enterAgain would not fit.
Routine ReconnectRoad::takenStraightBack()
{
    MsgDispatch::SendMsg(LocalMsgType::SHOWNONETWORKTIPS, NoNetworkTipsType::NET_WORK);
    co_await confirm(Global::GetTip("UIM_R_10516"), "MButton_btn", "");
    co_await picture("straight-back");
    co_await arrive();
    co_await see("ChatButton");
}

Routine ReconnectRoad::sessionIsClosed()
{
    // The mark before # decides how the client tells him. With 1 he confirms by the middle button,
    // with 2, as in serverRestarts, by the right one. Without a mark, as below, the words are a
    // tip that goes away by itself.
    player().reply(Id::cNotifySessionClosed, Text("1#你的账号已在别处登录"));
    co_await confirm("别处登录", "MButton_btn", "closed");
    co_await enterAgain();

    player().reply(Id::cNotifySessionClosed, Text("服务器即将维护"));
    co_await see("mTipLabel", "维护");
    co_await picture("maintenance");
    co_await seeGone("mTipLabel");
    co_await enterAgain();
}

Routine ReconnectRoad::serverRestarts()
{
    player().reply(Id::cNotifySessionClosed, Text("2#服务器正在重启，是否重新连接？"));
    co_await confirm("正在重启", "RButton_btn", "restart");
    // The chat button of the old screen could pass for the new one, so the road first waits until
    // he is out of the game.
    co_await expect("the way back", [] { return !Global::uiMsgReceive->isInGame; });
    co_await arrive();
    co_await see("ChatButton");
}

// The session stays open, but 17 pings get no answer, which is more than the client puts up with.
// It must then treat the line as lost by itself.
Routine ReconnectRoad::pingsGoUnanswered()
{
    constexpr int morePingsThanHeWaitsFor = 17;
    world().game->spoil(Id::cReqPing, GameServer::Trouble::Ignored, morePingsThanHeWaitsFor);
    co_await confirm(Global::GetTip("UIM_R_10520"), "MButton_btn", "");
    co_await enterAgain();
}

// An empty picture name means no picture, for dialogs that were pictured before. The words may be
// a part of the dialog's text.
Routine ReconnectRoad::confirm(Text words, Text button, Text pictureName)
{
    co_await see("content_lbl", words);
    if (!pictureName.empty())
        co_await picture(pictureName);
    co_await tap(button);
}

// For the ways that lead back to the start: he goes through it again, arrives, and must see the
// main screen's chat button.
Routine ReconnectRoad::enterAgain()
{
    co_await start();
    co_await arrive();
    co_await see("ChatButton");
}

// The messages for the first picture are all sent before the first wait, so that they meet on the
// screen. The arena follows for the count-downs, and the suggestions come last, back in the
// village.
Routine NoticesRoad::travel()
{
    co_await enterAsVeteran();
    NoticeServer::banner(player(),
                         "狼王已在洞窟深处现身，各位侠士速往讨伐！[url=event:local_openui_boss]");
    NoticeServer::banner(player(), "[7fd4ff]沈听潮[-]击败了石魔", true);
    NoticeServer::notice(player(), "你已进入安全区");
    player().reply(Id::S_C_Be_Invite_Group, int64_t(7), int32_t(3));
    player().reply(Id::cNotifyNewMail, int32_t(1), Text("见面礼"), int32_t(0));
    player().reply(Id::cNotifySlaveState, int32_t(20));
    co_await see("activitytips(Clone)/Place/content/clip/label", "狼王");
    co_await see("TaskLabel", "安全区");
    co_await picture("banners");
    co_await seeGone("activitytips(Clone)");

    // Count-downs only show on maps with a button to leave.
    part<DungeonServer>().enter(player(), "jjc");
    co_await expect("the arena", [] { return world::mapId() == "jjc"; });
    NoticeServer::countDown(player(), TopTips::FightBegins, 75);
    // 75 seconds are 1 minute and 15 seconds, so the label for the seconds starts at 15 and shows
    // 14 a second later.
    co_await see("m_secondNumLab", "14");
    co_await picture("count-down");
    // A new count-down of 3 seconds brings the last seconds at once, without waiting for the 75 to
    // run down.
    NoticeServer::countDown(player(), TopTips::FightBegins, 3);
    co_await picture("last-seconds");
    co_await seeGone("FBStartCountDown");
    NoticeServer::countDown(player(), TopTips::BossArrives, 2);
    co_await picture("boss");
    co_await seeGone("bosscome(Clone)");
    part<DungeonServer>().goHome(player());
    co_await expect("the way home", [] { return world::mapId() == "village"; });

    co_await tap("mTeamIcon");
    co_await seeGone("mTeamIcon");
    co_await seeGone("TaskLabel");
    // Called directly, so that the road needn't wait for the player to become idle.
    part<NoticeServer>().suggest(player());
    co_await see("G_Panel");
    co_await picture("suggestions");
    co_await tap("G_Panel/close_btn");
    co_await seeGone("G_Panel");
}

}
