/*
 * Feeds server replies, each addressed by a window and a talk number, to a client that is already
 * in the game, and checks what becomes of them: stored data, local messages, opened panels, shown
 * icons or requests sent back. Typed replies go through replyToWindow, while replyWithBytes sends
 * raw bytes, which lets a test deliver text or damaged messages. The recorders returned by hear,
 * watch and replace have to exist before the reply they are to catch. DungeonResults adds two such
 * recorders for the ways a finished dungeon can open something.
 */
#include "boot/loading/map_loading.h"
#include "combat/revival/dead_help_panel.h"
#include "config/json_db.h"
#include "engine/platform/device.h"
#include "messages/BossMeet.h"
#include "messages/CommonSpace.h"
#include "messages/ConsignmentAuction.h"
#include "messages/DeadHelpSysSpace.h"
#include "messages/FriendProto.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GameActivity.h"
#include "messages/IconOpen.h"
#include "messages/PlayerSystemIDSpace.h"
#include "messages/PushPanelNamespace.h"
#include "messages/ServerInfoProto.h"
#include "messages/ServerOperBackClientSpace.h"
#include "messages/itemnotenough.h"
#include "protocol/records/map.h"
#include "settings/unlock/unlock_param.h"
#include "tables/copy_common_configDB.h"
#include "tests/main_screen/controlling.h"

#include <cmath>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

struct ControllerReplies : Controlling {
    // Wraps the bytes in the same common message that carries replies of other windows, without
    // building a typed message first, so content that can't be parsed reaches the client too. It
    // runs one frame before returning, so callers can check the effect at once.
    static void replyWithBytes(int32_t window, int32_t talk, const Text& bytes)
    {
        tell(Id::cResCommonLuaMsg,
             ValueMap{{"windowid", window},
                      {"talkid", talk},
                      {"msg", make<Stream>(Bytes(bytes.begin(), bytes.end()))}});
        frames(1);
    }
    // Only sends. The caller passes the time after which the refresh is due, so several icons can
    // be listed within one wait.
    void listIcon(int32_t id, int32_t position) const
    {
        const auto notice = make<GameActivity::NotifySingleIcon>();
        notice->Freshicon = with<GameActivity::IconPic>([&](auto& icon) {
            icon.nID = id;
            icon.nPic = "function_gift";
            icon.nPos = position;
        });
        session().replyToWindow(61, 7, notice);
    }
};

TEST_F(ControllerReplies, IconsThatComeTogetherAreRefreshedOnceAndMarkedOnlyWhenOpen)
{
    // Without this wait the refresh that belongs to the entry would be recorded below and the
    // count of 1 would be wrong.
    pass(0.5);  // until the icons of the entry are refreshed
    const ValueList refreshes = hear(LocalMsgType::FRESH_SUB_ICON);
    // The open states are set before the icons arrive: 7001 is open with 1, 7002 is known but
    // closed with 0.
    client->serverSystemOpenDic.set(7001, 1);
    client->serverSystemOpenDic.set(7002, 0);
    listIcon(7001, 0);
    listIcon(7002, 1);
    pass(0.5);
    // Two icons came within the same wait, yet the message went out once. The closed icon 7002 is
    // still stored with its position; being closed only keeps it from being marked.
    EXPECT_EQ(refreshes.size(), 1);
    EXPECT_EQ(client->mSubIcons.at(7002)->nPos, 1);

    // A leftover mark from before. The reply below replaces the whole set instead of adding to it,
    // so 5 has to be gone afterwards.
    client->serverOpenEffectDic.set(5, 1);
    replyToWindow(37, 2, with<IconOpen::IconBlink>([](auto& marks) {
                      for (const int32_t id : {7001, 7002})
                          marks.tabIconid.add(
                              with<IconOpen::IconBlinkID>([=](auto& mark) { mark.nIconid = id; }));
                  }));
    // Of the two ids sent, 7001 stays because its state is 1, and 7002 is dropped because its
    // state is 0. The client adds HDUID by itself, although the reply doesn't name it.
    const List<int32_t> marked = client->serverOpenEffectDic.keys();
    EXPECT_THAT(marked.view(), ElementsAre(7001, client->HDUID));
    allowError("DB");
}

TEST_F(ControllerReplies, KeepThePlayersSystemsTheBossesLevelsAndWhoWantsToBeAFriend)
{
    const ValueList changes = hear(LocalMsgType::PLAYERSYSTEM_CHANGE);
    replyToWindow(79, 2, with<PlayerSystemIDSpace::PlayerSystemInfo>([](auto& system) {
                      system.nSystemID = 21;
                      system.nAttriID = 22;
                      system.nSystemLevel = 23;
                  }));
    // The system's id is the key of both dictionaries: 21 leads to 22 in one and to level 23 in
    // the other. The change message carries that key, not the new value.
    EXPECT_EQ(hero().mPlayerSystemDic.at(21), 22);
    EXPECT_EQ(hero().mPlayerSystemLevelDic.at(21), 23);
    EXPECT_THAT(taken<int32_t>(changes), ElementsAre(21));

    replyToWindow(2013, 1, with<BossMeet::S_C_BossInfo>([](auto& boss) {
                      boss.id = -2;
                      boss.nBossLevel = 4;
                  }));
    // Ghosts are keyed by unsigned 32-bit ids, so the signed -2 of the message has to be found as
    // 2^32 - 2, which is 0xFFFFFFFE.
    EXPECT_EQ(client->mMap->mGhosts.at(0xFFFFFFFE)->mBossEnhancementLevel, 4);

    const auto request = make<FriendProto::sRequestInfo>();
    request->PlayerInfo =
        with<CommonSpace::PlayerFacadeInfo>([](auto& one) { one.strRoleID = "77"; });
    // The same request is listed twice. Requests are kept by role id, so "77" makes one entry and
    // not two.
    replyToWindow(106, 1, with<FriendProto::S_C_SendAllRequestInfo>([&](auto& all) {
                      all.listInfo = {request, request};
                  }));
    EXPECT_EQ(ui.mAllReqFriendInfoDic.size(), 1);
    EXPECT_TRUE(shown("FriendIcon"));
    replyToWindow(106, 1);  // nobody wants to be his friend any more
    EXPECT_FALSE(shown("FriendIcon"));
}

TEST_F(ControllerReplies, TheAuctionsGoodsTakePartialNewsAndRefuseIdsThatAreNoNumbers)
{
    using namespace ConsignmentAuction;
    // Counts the replies of window 86 that are passed on under this name; the last line of the
    // test compares it with the number sent.
    const ValueList forwarded = hear("AuctionLogic_CommonLuaMsg");
    // The id travels as a double. Its fraction is cut off, so 5e12 + 0.5 is stored under
    // 5000000000000, a key that doesn't fit into 32 bits.
    replyToWindow(86, 2, with<SCMsg_Good>([](auto& good) {
                      good.dConsignmentItemID = 5e12 + 0.5;
                      good.iItemTypeID = 4001;
                      good.iZipNum = 3;
                      good.iCurrentPrice = 40;
                      good.iBuyoutPrice = 90;
                  }));
    // Sets only the price and the state. Fields left out must keep what the first reply gave, so
    // type 4001, count 3 and buyout price 90 survive while the price goes from 40 to 55.
    replyToWindow(86, 10, with<SCMsg_Good>([](auto& news) {
                      news.dConsignmentItemID = 5e12;
                      news.iCurrentPrice = 55;
                      news.iState = -2;
                  }));
    const SCMsg_Good& good = *client->mAuctionItemDataDic.at(5'000'000'000'000);
    EXPECT_EQ(std::vector<int32_t>({good.iItemTypeID, good.iZipNum, good.iCurrentPrice,
                                    good.iBuyoutPrice, good.iState}),
              std::vector({4001, 3, 55, 90, -2}));

    // NaN and 1e30 can't be turned into a 64-bit id. Each is reported as an error and skipped, and
    // the 8 between them is still taken, which gives two errors and one entry.
    replyToWindow(
        86, 0, with<SCMsg_Attentions>([](auto& list) { list.aAttents = {std::nan(""), 8, 1e30}; }));
    EXPECT_EQ(errors().size(), 2);
    EXPECT_EQ(client->mAuctionAttenIDDic.size(), 1);
    // The entry for 8 isn't removed but set to false, so a reader has to look at the value and not
    // just at whether the key exists.
    replyToWindow(86, 101, with<CSMsg_Attention>([](auto& one) { one.dConsignmentItemID = 8; }));
    EXPECT_FALSE(client->mAuctionAttenIDDic.at(8));

    replyToWindow(86, 20, with<SCMsg_Events_Ntfy>([](auto& sales) {
                      sales.iEventType = 1;
                      for (int32_t sale = 0; sale < 60; ++sale)
                          sales.Events.add(
                              with<SCMsg_Event>([=](auto& one) { one.iOptFlag = sale; }));
                  }));
    // The list holds at most 50 records and drops the oldest: of the sales 0 to 59, the first ten
    // go and 10 is now in front.
    EXPECT_EQ(client->mAuctionSaleRecordList.size(), 50);
    EXPECT_EQ(client->mAuctionSaleRecordList.front()->iOptFlag, 10);

    // A payload that is no readable message is still passed on. Together with the talks 2, 10, 0,
    // 101 and 20 that makes the six.
    replyWithBytes(86, 9, "?");
    EXPECT_EQ(forwarded.size(), 6);
}

TEST_F(ControllerReplies, OneThatIsEmptyOrDamagedCostsOnlyItself)
{
    const List<ValueList> opened = watch("UIManager", "Open");
    // Pairs of window and talk. Each is tried first without content and then with damaged content.
    const std::pair<int32_t, int32_t> rows[] = {{36, 1},  {36, 8},  {37, 2},   {41, 100}, {54, 1},
                                                {61, 7},  {67, 1},  {79, 1},   {81, 2},   {86, 1},
                                                {998, 1}, {999, 1}, {1003, 1}, {2013, 1}};
    for (const auto& [window, talk] : rows) {
        replyToWindow(window, talk);
        // Reading errors() also empties it; otherwise the damaged reply of the previous row would
        // make this check fail.
        EXPECT_THAT(errors(), IsEmpty()) << window << "/" << talk;
        replyWithBytes(window, talk, "\x0a\x7f");
        // The error must name the window and the talk, so that a bad reply can be traced from the
        // log alone.
        EXPECT_THAT(errors(), testing::Contains(testing::HasSubstr(std::to_string(window) + " " +
                                                                   std::to_string(talk))));
    }
    EXPECT_TRUE(opened.empty());

    replyWithBytes(998, 4, "?");  // answers a click on a link, though there was none
    EXPECT_EQ(errors().size(), 1);

    replace("FlyProgress", "Begin");
    // Three verdicts go in and two results come out, true and then false, so one of the verdicts
    // is not announced at all.
    const ValueList checks = hear(LocalMsgType::FLY_BEFORE_CHECK_RESULT);
    for (const char* verdict : {"0", "1", "-1"})
        replyWithBytes(998, 2, verdict);
    EXPECT_THAT(taken<bool>(checks), ElementsAre(true, false));
}

// Sends the end of a dungeon and records both ways in which the client may answer: a window opened
// by name through UIManager, or a function opened by number through SystemOpenUtil.
struct DungeonResults : ControllerReplies {
    void end(int32_t pass, int32_t type, int32_t id, std::optional<int32_t> param = {}) const
    {
        replyToWindow(36, 1, with<FuBenDisplayInfo::DisPlay>([&](auto& result) {
                          result.mPass = pass;
                          result.nCopyTypeID = type;
                          result.nCopyID = id;
                          result.mCountDown = 12;
                          // Without a param the field stays unset, which the client tells apart
                          // from a value: the "fubenfail" cases show 3 stars with it and no star
                          // entry without it.
                          if (param)
                              result.nParam1 = *param;
                      }));
    }
    const List<ValueList> panels = watch("UIManager", "Open");
    const List<ValueList> functions = watch("SystemOpenUtil", "OpenPanel");
};

TEST_F(DungeonResults, OpenThePanelOfTheirOutcome)
{
    const struct {
        int32_t pass, type, id;
        std::optional<int32_t> param;
        const char* panel;
        // An empty Value means that the panel must not be given that entry.
        Value stars, coins;
    } cases[] = {
        {0, 7, -1, 3, "fubenfail", 3, {}},
        {0, 7, -1, {}, "fubenfail", {}, {}},
        {1, 7, -1, 2, "fubenwin", 2, 640},
        {1, 7, 5, 2, "fubenwin", {}, 640},
        {1, 351, -1, 2, "awakerewardpanel", {}, 640},
    };
    ui.CoinNum = 640;
    for (const auto& one : cases) {
        // The recorder is shared by the cases, so it is emptied to make panels[0] belong to the
        // current one.
        panels.clear();
        end(one.pass, one.type, one.id, one.param);
        ASSERT_EQ(panels.size(), 1);
        const auto shown = panels[0][1].to<ValueMap>();
        EXPECT_EQ(panels[0][0].to<Text>(), one.panel);
        EXPECT_TRUE(shown.get("star") == one.stars) << one.panel;
        EXPECT_TRUE(shown.get("coinnum") == one.coins) << one.panel;
        EXPECT_EQ(shown.at("time").to<int32_t>(), 12);
    }
    // An outcome of 2 takes the other way: it opens function 992 with a parameter map instead of a
    // named window.
    end(2, 7, 5);
    EXPECT_EQ(functions[0][0].to<int32_t>(), 992);
    EXPECT_EQ(functions[0][1].to<ValueMap>().at("Type_TZ").to<int32_t>(), 1);
}

TEST_F(DungeonResults, AFloorThatUnlocksSomethingOffersTheNextOrOnlyTheWayOut)
{
    copy_common_configDB& floor = row(JsonDB::copy_common_configDBDict, 5);
    // The floor's own unlock is switched off with -1, so the unlock has to come from the list by
    // job.
    floor._unlock = -1;
    floor._job_unlock_id = "5|6|7";
    floor._layer = 1;
    floor._max_layer = 2;
    floor._success_next_id = 6;
    // The next floor needs one level more than the hero has. It is still offered, with two
    // buttons, but with a tip.
    row(JsonDB::copy_common_configDBDict, 6)._limit_level = hero().mLevel + 1;
    hero().mJob = 102;
    end(1, 100, 5);
    const auto next = functions[0][1].to<Ref<UnlockParam>>();
    // Job 102 takes the third id of "5|6|7".
    EXPECT_EQ(next->configID, 7);
    EXPECT_EQ(next->showButtonNum, 2);
    EXPECT_NE(next->tipText, "");

    // Layer 2 of 2 is the last, so one button is left. Job 105 has no place in the list of three,
    // which gives config 0, and the unlock panel opens all the same.
    floor._layer = 2;
    hero().mJob = 105;
    end(1, 100, 5);
    const auto last = functions[1][1].to<Ref<UnlockParam>>();
    EXPECT_EQ(last->configID, 0);
    EXPECT_EQ(last->showButtonNum, 1);
    // In neither case does the ordinary reward panel open as well.
    EXPECT_TRUE(panels.empty());
    // The button's callback is run directly; the request to fly out is sent in the frames that
    // follow.
    last->MCallBack();
    frames();
    EXPECT_EQ(requests(Id::cReqFly).size(), 1);
}

TEST_F(ControllerReplies, OfTwoPanelsPushedWhileAMapLoadsOnlyTheSecondOpens)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    MapLoading::IsActiveLoading = true;
    for (const int32_t function : {1048, 1087})
        replyToWindow(
            67, 1, with<PushPanelNamespace::PushPanel>([=](auto& push) { push.nId = function; }));
    // While the loading flag is set a pushed panel is held back. There is room for one, so 1087
    // takes the place of 1048.
    EXPECT_THAT(opened->made, IsEmpty());
    MapLoading::IsActiveLoading = false;
    pass(0.5);
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("1087")));
}

TEST_F(ControllerReplies, TheServersOwnDialogAnswersItAndAMoveToAnotherServerWaitsForConsent)
{
    replyToWindow(36, 8, with<FuBenDisplayInfo::WindowTip_1>([](auto& words) {
                      words.strLabel = "再战一场？";
                      words.strButton = "再战";
                      // The parameter is a command for the server whose parts are separated by #.
                      // They are sent back separated by blanks.
                      words.strButtonParam = "copy#104#again";
                      words.nCancel = 1;
                  }));
    pass(0.3);
    EXPECT_EQ(read("content_lbl"), "再战一场？");
    tap("再战");
    frames();
    EXPECT_THAT(sent(), ElementsAre("copy 104 again"));

    Settings::set("lastserver_id", "5");
    replyToWindow(41, 100, with<ServerInfoProto::ServerCrossRequest>([](auto& move) {
                      move.iOptType = 1;
                      move.iMasterServerID = 11;
                      move.iToServerID = 12;
                      move.iRequestEventID = 13;
                  }));
    pass(0.3);
    // The server's request alone must not start the move; it is sent only after the player has
    // agreed.
    EXPECT_THAT(requests(Id::cReqCrossPlay), IsEmpty());
    tap("RButton_btn");
    frames();
    // The extra parentheses keep the comma between the template arguments from splitting the
    // macro's arguments. Master server 11 comes before target 12, and the event id 13 is kept in
    // the client.
    EXPECT_EQ((requests(Id::cReqCrossPlay).at(0).as<int32_t, int32_t>()), std::tuple(11, 12));
    EXPECT_EQ(ui.mServerCrossRequestEventID, 13);
}

TEST_F(ControllerReplies, ACallForHelpShowsItsIconUntilTheLastOneIsAnswered)
{
    using namespace DeadHelpSysSpace;
    const auto rescue = [&](int32_t index) {
        replyToWindow(81, 3, with<ToHelpResult>([=](auto& result) {
                          result.nIndex = index;
                          result.nSucess = 1;
                      }));
    };
    for (const int32_t index : {4, 9})
        replyToWindow(81, 2, with<DeadHelpData>([=](auto& call) {
                          call.nIndex = index;
                          call.playerInfo = make<HelpPlayerData>();
                      }));
    // Calls are kept by their index, and each gets an end time about 60 seconds ahead; the
    // tolerance of 1 covers a second that turns during the test.
    EXPECT_NEAR(DeadHelpPanel::msgDic.at(9)->nOsEndTime - Clock::unixSeconds(), 60, 1);
    // Answering 4 removes that call only. The icon stays for 9 and goes with it.
    rescue(4);
    EXPECT_TRUE(shown("mHelpOther"));
    rescue(9);
    EXPECT_FALSE(shown("mHelpOther"));
}

TEST_F(ControllerReplies, AnItemThatIsLackingOffersItsUseOnlyWhenTheBagHoldsOne)
{
    replace("LogicLibrary.MatItemTipLogic", "Show_Tip");
    const ValueList tips = hear("MatItemTip_Show_Tip");
    const auto lack = with<itemnotenough::itemgetway>([](auto& item) { item.itemid = 1014; });
    // A count of 0 is set, not left out: an entry for the item exists, and still no button may be
    // offered.
    client->BagItemNumDic.set(1014, 0);
    replyToWindow(1000, 2, lack);
    client->BagItemNumDic.set(1014, 2);
    replyToWindow(1000, 2, lack);
    ASSERT_EQ(tips.size(), 2);
    EXPECT_FALSE(tips[0].to<ValueMap>().has("buttons"));
    EXPECT_TRUE(tips[1].to<ValueMap>().has("buttons"));
}

}
