/*
 * Checks weddings from the booking of a time to the end of the party. The Weddings tests mostly
 * open one panel, hand it messages and read its labels, buttons and requests, with the server
 * silenced where its answers would interfere. WeddingGuest starts a party of two other people in
 * the local world and lets the player visit it. The last test plays a whole wedding of his own,
 * stage by stage. Two things are shared by the whole screen, the mask for touch events and the
 * camera's layers, so the tests of the ceremony check that both are given back.
 */
#include "actors/hero/player3d_main.h"
#include "assets/net_load_data.h"
#include "engine/platform/device.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "marriage/wedding/marry_wedding_book_panel.h"
#include "marriage/wedding/marry_wedding_notify_panel.h"
#include "marriage/wedding/marry_wedding_panel.h"
#include "marriage/wedding/wedding_left_panel.h"
#include "marriage/wedding/wedding_top_panel.h"
#include "messages/FlowerSystem.h"
#include "messages/MarrySystem.h"
#include "messages/WeddingParty.h"
#include "net/window_reply.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "tables/wedding_bookDB.h"
#include "tasks/story/story_actors.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

constexpr int32_t marriageWindow = 102, partyWindow = 103;

struct Weddings : Playing {
    // Lists a day's times by their states: "0" is free, "3" is booked, and "-" isn't in the list.
    void tellTimes(std::string_view states)
    {
        const auto times = make<MarrySystem::S_C_BookWedding>();
        for (size_t index = 0; index < states.size(); ++index) {
            // The skipped place still counts: "1-30" lists the times 0, 2 and 3. An index missing
            // from the list thus differs from one that is listed as taken.
            if (states[index] == '-')
                continue;
            const auto time = make<MarrySystem::BookWeddingInfo>();
            time->nTimeIndex = int32_t(index);
            time->strClock = "at " + std::to_string(index);
            time->nState = states[index] - '0';
            // The names carry the server's tag in front, which the panels have to leave out when
            // they show them.
            time->strHusband = "【1服】甲";
            time->strWife = "【1服】乙";
            times->listInfo.add(time);
        }
        replyToWindow(marriageWindow, 4, times);
    }
    // Hands the message straight to the panel instead of sending it through the window, then lets
    // some frames pass for the labels.
    void progress(const Ref<WeddingTopPanelData>& panel, int32_t stage, int32_t seconds,
                  int32_t mood = 0)
    {
        const auto news = make<WeddingParty::S_C_TopInfo>();
        news->nWeddingType = 1;
        news->nActState = stage;
        news->nCountDown = seconds;
        news->nMood = mood;
        panel->SetStatusData(news);
        frames();
    }
    // While the ceremony runs, touches reach the Story layer and nothing else; the comparison is
    // for that exact mask, not for one bit in it.
    static bool ceremonyIsOn() { return Ui::eventMask() == int(layerMask({"Story"})); }
};

TEST_F(Weddings, AreBookedForTheTimeThatHeSees)
{
    silenceServer();
    open<MarryWeddingBookPanelData>("marryweddingbookpanel", JsonDB::Get_wedding_bookDB(2));
    const Text today = sent<MarrySystem::C_S_BookWedding>("marrySystem", 105)->strDate;
    tap("nextPage_btn");
    EXPECT_EQ(requests("marrySystem", 105).size(), 0) << "the list of today is still to come";
    // Today's list arrives, and the turn of the page tapped before is carried out now, with a
    // request for another date.
    tellTimes("0");
    EXPECT_NE(sent<MarrySystem::C_S_BookWedding>("marrySystem", 105)->strDate, today);
    tellTimes("0");
    tap("prePage_btn");

    tellTimes("10300");
    EXPECT_EQ(read("maleName_lbl"), "甲");
    // In "10300" the time 2 is booked, so choosing it leads to no request.
    tap("at 2/check_btn");
    tap("confirm_btn");
    EXPECT_EQ(requests("marrySystem", 106).size(), 0) << "it is taken";
    tap("at 4/check_btn");
    // Index 4 is no longer in this list, so the choice made before it must be dropped.
    tellTimes("1-30");
    tap("confirm_btn");
    EXPECT_EQ(requests("marrySystem", 106).size(), 0) << "it is gone from the list";

    requests();
    tap("at 3/check_btn");
    tap("confirm_btn");
    // The second tap must not book twice. After the booking, the panel asks for the same day's
    // list again, as the request for today's date below shows.
    tap("confirm_btn");
    const auto wish = sent<MarrySystem::C_S_ClickBook>("marrySystem", 106);
    EXPECT_EQ(wish->nWeddingType, 2);
    EXPECT_EQ(wish->strDate, today);
    EXPECT_EQ(wish->nTimeIndex, 3);
    EXPECT_EQ(sent<MarrySystem::C_S_BookWedding>("marrySystem", 105)->strDate, today);

    tellTimes("0003");
    tap("nextPage_btn");
    tellTimes("0000");
    tap("confirm_btn");
    EXPECT_EQ(requests("marrySystem", 106).size(), 0) << "the choice ends with its page";
    // State 1 can't be booked either: with three such times the day counts as full.
    tellTimes("111");
    EXPECT_EQ(read("nullTime_lbl"), "这一天已经没有可以预约的时间了");
}

TEST_F(Weddings, WithoutAnAnswerTheDaysAreTurnedButNothingIsPaidTwice)
{
    silenceServer();
    open<MarryWeddingBookPanelData>("marryweddingbookpanel", JsonDB::Get_wedding_bookDB(2));
    tellTimes("0");
    // Chooses the time 0 and confirms, then returns how many bookings went out.
    const auto book = [this] {
        tap("at 0/check_btn");
        tap("confirm_btn");
        return requests("marrySystem", 106).size();
    };
    EXPECT_EQ(book(), 1);
    // Two waits of different length are told apart. After 2.5 seconds without an answer the pages
    // can be turned again, but a booking is still held back, because the first might yet be
    // carried out. At 10.5 seconds he may try again.
    pass(2.5);
    requests();
    tap("nextPage_btn");
    EXPECT_EQ(requests("marrySystem", 105).size(), 1);
    tellTimes("0");
    EXPECT_EQ(book(), 0);
    pass(8);
    tap("confirm_btn");
    EXPECT_EQ(requests("marrySystem", 106).size(), 1);
}

TEST_F(Weddings, TheBookStaysWhereHeReadsUntilHeTurnsToAnotherDay)
{
    silenceServer();
    const auto book =
        open<MarryWeddingBookPanelData>("marryweddingbookpanel", JsonDB::Get_wedding_bookDB(2));
    const auto place = [&] { return waysOf({book->item_grid}).front().y; };
    // Twenty free times, so that the list is long enough to scroll.
    const auto allFree = Text(20, '0');
    tap("nextPage_btn");
    // Tapped while the first day's list is still missing. The two lists below answer the two
    // turns, one after the other.
    tap("nextPage_btn");
    tellTimes(allFree);
    EXPECT_FALSE(shown("nextPage_btn")) << "it is the day after tomorrow";
    tellTimes(allFree);
    const float top = place();
    book->item_sv->moveBy({0, 300});
    const float moved = place();
    ASSERT_NE(moved, top);
    // The same day's list once more, as after somebody else's booking: the place he has scrolled
    // to must be kept. A list for another day starts at the top.
    tellTimes(allFree);
    EXPECT_EQ(place(), moved);

    tap("prePage_btn");
    tellTimes(allFree);
    EXPECT_NEAR(place(), top, 5);
}

TEST_F(Weddings, AreCalledOffAndPaidBackWithADivorce)
{
    constexpr int32_t silver = 19011, price = 100000;
    const auto held = [&] { return session().role->state<sandbox::Belongings>().count(silver); };
    const auto& people = part<sandbox::PeopleServer>();
    part<sandbox::MarriageServer>().marry(*session().role,
                                          *people.find(sandbox::PeopleServer::Mage), 2081);
    // Read after the marriage, so the difference is the price of the booking alone.
    const int64_t before = held();
    open<MarryWeddingBookPanelData>("marryweddingbookpanel", JsonDB::Get_wedding_bookDB(1));
    tap("nextPage_btn");
    tap("10:00/check_btn");
    tap("confirm_btn");
    EXPECT_EQ(held(), before - price);

    Global::SendLuaMsg("marrySystem", 112, make<MarrySystem::C_S_Divorce>());
    // The divorce doesn't take effect at once, so 31 seconds are let pass before the silver is
    // counted.
    pass(31);
    EXPECT_EQ(held(), before);
    // Even when the wedding is hurried on, none is found: the booking itself is gone and not just
    // paid back.
    part<sandbox::WeddingServer>().hurry();
    frames();
    EXPECT_EQ(part<sandbox::WeddingPartyServer>().wedding(), nullptr);
}

TEST_F(Weddings, NameACoupleAsItIsCalledByNow)
{
    part<sandbox::MarriageServer>().marry(
        *session().role, *part<sandbox::PeopleServer>().find(sandbox::PeopleServer::Mage), 2081);
    open<MarryWeddingBookPanelData>("marryweddingbookpanel", JsonDB::Get_wedding_bookDB(1));
    tap("nextPage_btn");
    tap("10:00/check_btn");
    tap("confirm_btn");
    // Renamed after the booking. Turning the page back and forth asks for the list again, which
    // has to carry the name of now and not that of the day he booked.
    session().role->name = "【1服】白鹿";
    tap("prePage_btn");
    tap("nextPage_btn");
    EXPECT_TRUE(shown("白鹿"));
}

TEST_F(Weddings, TellAnewHowLongARefundTakes)
{
    silenceServer();
    openPanel("marryweddingpanel");
    const auto refund = make<MarrySystem::S_C_WeddingPanel>();
    // A refund with no time remaining means that none is due, so the hint stays hidden.
    replyToWindow(marriageWindow, 14, refund);
    EXPECT_FALSE(shown("tip_go"));
    refund->bookCostReturnRemainTm = 3;
    replyToWindow(marriageWindow, 14, refund);
    EXPECT_EQ(read("time_lbl"), "00:00:03");
    // The panel counts down by itself, as the silenced server sends nothing more, and hides the
    // hint when it gets to zero.
    pass(2);
    EXPECT_EQ(read("time_lbl"), "00:00:01");
    pass(1);
    EXPECT_FALSE(shown("tip_go"));
}

TEST_F(Weddings, AnInvitationThatComesTwiceShowsItsPresentsOnce)
{
    silenceServer();
    const auto panel = open<MarryWeddingNotifyPanelData>("marryweddingnotifypanel");
    const auto card = make<MarrySystem::S_C_WeddingCardPanel>();
    card->nWeddingType = 1;
    card->strHusband = "【1服】甲";
    card->strWife = "【1服】乙";
    card->nHusbandJob = card->nWifeJob = 100;
    card->nHusbandSex = 200;
    card->nWifeSex = 201;
    card->nCountDown = 50;
    replyToWindow(marriageWindow, 6, card);
    // The second card has to restart the countdown at 2 seconds without adding its two presents to
    // those already shown.
    card->nCountDown = 2;
    replyToWindow(marriageWindow, 6, card);
    EXPECT_EQ(shownRows(panel->rewardItem_grid).size(), 2);
    // The husband's line names his wife, without the server's tag.
    EXPECT_EQ(read("husband/nickName_lbl"), "与乙喜结良缘");
    EXPECT_EQ(read("countdown_lbl"), "距离婚礼开始还有00:00:02");
    // Once the time is up, the countdown gives way to the news that the wedding is under way.
    pass(2.1);
    EXPECT_EQ(read("countdown_lbl"), "婚礼正在进行，快去祝福他们吧！");
}

TEST_F(Weddings, CountIntrudersWithEachMessageOnceTheyHaveCome)
{
    const auto panel = open<WeddingLeftPanelData>("weddingleftpanel");
    const auto news = make<WeddingParty::S_C_LeftRankPanel>();
    panel->SetStatusData(news);
    EXPECT_EQ(read("param3_lbl"), "") << "nobody knows of intruders yet";
    news->nWeddingType = 1;
    news->strParam_2 = "x";
    // The seconds until the intruders come, sent as text. As long as they run, the label shows the
    // time and not the number of intruders.
    news->strParam_3 = "2";
    news->nRemainMonNum = news->nTotalMonNum = 5;
    panel->SetStatusData(news);
    EXPECT_EQ(read("param3_lbl"), "00:00:02后有人闹婚");
    pass(2.1);
    EXPECT_EQ(read("param3_lbl"), "闹婚山贼：5/5");

    // A message with few fields set, which names no kind of wedding. The number of intruders
    // changes at once, while the text in param2_lbl stays from the message before.
    const auto later = make<WeddingParty::S_C_LeftRankPanel>();
    later->nRemainMonNum = 3;
    later->nTotalMonNum = 5;
    later->nPlantGap = 4;
    panel->SetStatusData(later);
    EXPECT_EQ(read("param3_lbl"), "闹婚山贼：3/5");
    EXPECT_EQ(read("param2_lbl"), "x");
    EXPECT_EQ(read("name1"), "虚位以待");

    // Records the call instead of making it, so he doesn't really walk and the link can be read.
    const Ref<Calls> walks = replace("XmlDataParse", "ParseLinkText");
    tap("喝喜酒");
    EXPECT_EQ(walks->made.size(), 0);
    pass(2);
    // The pause was told as 4 seconds at first, so 2 left fill half of the ring. Taking the new
    // number for the whole would show it full.
    later->nPlantGap = 2;  // two seconds of the pause after the same drink are left
    panel->SetStatusData(later);
    frames();
    EXPECT_NEAR(shown("cdTime_spr")->component<Sprite>()->fillAmount(), 0.5, 0.05);
    pass(2.1);
    // In `news` no pause is set, so the drink can be tapped again and leads to the walk.
    panel->SetStatusData(news);
    tap("喝喜酒");
    ASSERT_EQ(walks->made.size(), 1);
    EXPECT_NE(walks->made[0].find("event:local_goto_wedding_"), Text::npos);
    EXPECT_NE(walks->made[0].find("_2711"), Text::npos);
}

TEST_F(Weddings, ShowTheTimeOfTheStageThatIsOn)
{
    const auto panel = open<WeddingTopPanelData>("weddingtoppanel");
    progress(panel, 1, 90, 60);
    EXPECT_EQ(read("minNum_lbl") + ":" + read("secNum_lbl"), "1:30");
    EXPECT_TRUE(shown("chest1/boxSelect_go"));
    EXPECT_FALSE(shown("chest2/boxSelect_go"));
    // Exactly 60 seconds are shown as 60 without minutes, not as 1:00.
    pass(30);
    EXPECT_EQ(read("secNum_lbl"), "60");
    EXPECT_FALSE(shown("minNum_lbl"));

    // The description of a stage shows the running time if that stage is on, here the 60 seconds
    // left of 90, and none for another stage. Stage 3 gets its time once it begins, and loses it
    // when stage 4 does.
    panel->Stage1Click();
    EXPECT_EQ(read("descCountdown_lbl"), "（01:00）") << "not the seconds of the last message";
    panel->Stage3Click();
    EXPECT_EQ(read("descCountdown_lbl"), "");
    progress(panel, 3, 20);
    EXPECT_EQ(read("descCountdown_lbl"), "（00:20）");
    progress(panel, 4, 99);
    EXPECT_EQ(read("descCountdown_lbl"), "");

    tip("TIP_MARRY_WEDDING_CONTENT_STAGE4", Text(150, 'x'));
    panel->Stage4Click();
    const Ref<Label> words = panel->descContent_lbl, time = panel->descCountdown_lbl;
    // The text hangs down from its position and the time is centred on its own, so this compares
    // the lower edge of the words with the upper edge of the time. A text of 150 letters must not
    // run into it.
    EXPECT_GE(words->node()->localPosition().y - words->printedSize().y,
              time->node()->localPosition().y + time->printedSize().y / 2);
}

TEST_F(Weddings, PlayTheCeremonyOnceAndGiveTheScreenBack)
{
    // Kept for the comparison at the end, since the ceremony sets the camera's mask to 0 and the
    // world isn't drawn.
    const uint32_t worldLayers = CameraManager::MainCamera()->cullingMask;
    const auto panel = open<WeddingTopPanelData>("weddingtoppanel");
    progress(panel, 2, 16);
    ASSERT_TRUE(until(ceremonyIsOn, 5));
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, 0);
    // Another message of the same stage comes while the ceremony plays; it must not bring the
    // notice back.
    progress(panel, 2, 10);
    EXPECT_FALSE(shown("notice_go"));
    ASSERT_TRUE(until([] { return !ceremonyIsOn(); }, 20));
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, worldLayers);
    EXPECT_EQ(read("stage_lbl"), "喜宴");
    // Time for a second showing to begin, if one were still waiting.
    pass(3);
    EXPECT_FALSE(ceremonyIsOn());
}

TEST_F(Weddings, EndTheirCeremonyWithTheirPanelAndLeaveTheDeadHisRevival)
{
    const auto panel = open<WeddingTopPanelData>("weddingtoppanel");
    progress(panel, 2, 16);
    ASSERT_TRUE(until(ceremonyIsOn, 5));
    // He dies during the ceremony, so the mask it leaves behind must be the one that lets him use
    // his revival, not the usual one.
    Global::uiMsgReceive->IsDie = true;
    destroy(panel->node());
    frames();
    EXPECT_EQ(Ui::eventMask(), int(layerMask({"DIE"})));
    // Longer than the 16 seconds of the stage, so nothing left over from the ceremony can change
    // the mask later.
    pass(20);
    EXPECT_EQ(Ui::eventMask(), int(layerMask({"DIE"})));
}

TEST_F(Weddings, GoOnWhereTheCeremonyCannotBeShown)
{
    const Ref<Calls> loads = replace("InterSource.NetLoadData", "LoadGameAsset");
    const auto panel = open<WeddingTopPanelData>("weddingtoppanel");
    progress(panel, 2, 16);
    ASSERT_EQ(loads->arguments[1].to<Text>(), "story_wedding");
    EXPECT_FALSE(shown("notice_go"));
    // Calls what the panel has passed in for a failed load. The party then goes on to the feast as
    // if the ceremony had been shown.
    loads->arguments[8].to<Callback<>>()();
    EXPECT_EQ(read("stage_lbl"), "喜宴");
}

TEST_F(Weddings, ArePlayedByTheirOwnCast)
{
    const auto stage = Node::create("story_wedding");
    // The cast is listed with the stage: the track character_201 is to be played by the actor
    // "bride", which must then be loaded.
    stage->add<StoryActors>()->actors = {{.trackName = "character_201", .actorName = "bride"}};
    const Ref<Calls> loads = replace("InterSource.NetLoadData", "LoadGameAsset");
    progress(open<WeddingTopPanelData>("weddingtoppanel"), 2, 16);
    // Loading is replaced, so the finished stage is handed over by hand. It belongs to the test,
    // which destroys it at the end.
    loads->arguments[2].to<BrindleEngine::LoadCallback>()(stage, {});
    EXPECT_THAT(loads->made, testing::Contains(testing::StartsWith("bride")));
    destroy(stage);
}

TEST_F(Weddings, AskBeforeAFlowerIsThrownOrBought)
{
    constexpr int32_t rose = 7901;
    const auto panel = open<WeddingTopPanelData>("weddingtoppanel");
    progress(panel, 1, 90);
    panel->FlowerClick();
    frames();
    // Throws one rose and returns the question asked together with the flag for buying. It also
    // checks that nothing is sent before he has agreed.
    const auto throwRose = [&] {
        tap("weddingflower/itemClick_btn");
        frames();
        EXPECT_EQ(requests("WeddingParty", 105).size(), 0);
        const Text question = read("content_lbl");
        tap("确定");
        const auto gift = sent<WeddingParty::C_S_SendFlower>("WeddingParty", 105);
        EXPECT_EQ(gift->nFlowerItemId, rose);
        return question + " " + std::to_string(gift->nAutoBuy);
    };
    EXPECT_EQ(throwRose(), "送出玫瑰，为婚礼增加10点气氛？ 0");
    const int64_t held = session().role->state<sandbox::Belongings>().count(rose);
    // With the roses gone the question names the price, 10 diamonds, and the flag changes from 0
    // to 1.
    part<sandbox::BelongingsServer>().subtract(session(), rose, held);
    frames();
    EXPECT_EQ(throwRose(), "你没有玫瑰，花费10钻石购买并送出，为婚礼增加10点气氛？ 1");
}

TEST_F(Weddings, AskWhoFollowsTheParadeBeforeHeWalksOff)
{
    DisplayMap::mAutoFightState = DisplayMap::hooking;
    // Following the parade ends the automatic fight, which would otherwise hold him where he is.
    DisplayMap::mTarget->SetWeddingPartyFollow(true);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting) << "that held him back";
    Input::feed(KeyChange{Key::W, true});
    frames(5);
    Input::feed(KeyChange{Key::W, false});
    EXPECT_EQ(read("content_lbl"), Global::GetTip("TIP_CANCEL_MARRY_CRUISE"));
    // Walking with the key merely asks; he goes on following until he confirms with the right
    // button.
    EXPECT_TRUE(DisplayMap::mTarget->IsWeddingPartyFollowMode());
    tap("commtip/RButton_btn");
    EXPECT_FALSE(DisplayMap::mTarget->IsWeddingPartyFollowMode());
}

struct WeddingGuest : Playing {
    // Marries two others, so the player is a guest and neither of the couple. With begins = 0 no
    // time of day has to be waited for.
    explicit WeddingGuest(Player player = Veteran) : Playing(player)
    {
        const auto& people = part<sandbox::PeopleServer>();
        party.begin({.begins = 0,
                     .kind = 1,
                     .husband = *people.find(sandbox::PeopleServer::Swordsman),
                     .wife = *people.find(sandbox::PeopleServer::Mage),
                     .payer = 0});
    }
    void enter()
    {
        Global::SendLuaMsg("WeddingParty", 100, nullptr);
        pass(2);
    }

    // Set before the constructor's body runs, although it stands below it, so begin() can already
    // be called there.
    sandbox::WeddingPartyServer& party = part<sandbox::WeddingPartyServer>();
};

TEST_F(WeddingGuest, GetsThePresentOfHisInvitationOnce)
{
    constexpr int32_t present = 8002;
    const auto held = [&] { return session().role->state<sandbox::Belongings>().count(present); };
    const int64_t before = held();
    enter();
    EXPECT_EQ(held() - before, 5);
    part<sandbox::DungeonServer>().goHome(session());
    pass(2);
    // The second visit to the same party must not bring another five presents.
    enter();
    EXPECT_EQ(held() - before, 5);
}

TEST_F(WeddingGuest, RaisesTheMoodWithFlowersForTheCouple)
{
    // Listening starts before he enters, so no news of the mood is missed.
    const ValueList news = hear(InterMsg::InterProtocol::cResCommonLuaMsg);
    enter();
    int32_t mood = 0;
    // Two flowers for the bride raise the mood by 20. Two for the dancer, who isn't marrying,
    // leave it there; `mood` keeps its last value if no news comes.
    for (const int64_t receiver : {sandbox::PeopleServer::Mage, sandbox::PeopleServer::Dancer}) {
        const auto gift = make<FlowerSystem::C_S_ClickGiveButton>();
        gift->strTargetRoleId = std::to_string(receiver);
        gift->nFlowerType = 1;
        gift->nNum = 2;
        Global::SendLuaMsg("flower", 103, gift);
        pass(1.5);
        for (const WindowReply& reply : taken<WindowReply>(news))
            if (const auto progress = reply.as<WeddingParty::S_C_TopInfo>(partyWindow, 2))
                mood = progress->nMood;
        EXPECT_EQ(mood, 20) << receiver;
    }
}

struct LateGuest : WeddingGuest {
    // Nobody is in the game while the party begins, so the test can let him come at a later stage.
    LateGuest() : WeddingGuest(Nobody) {}
};

TEST_F(LateGuest, FindsTheWayToTheParade)
{
    // Goes on from the reception until the parade is reached, before the role exists. The icon
    // must then come with his entry, not with the change of stage.
    for (int stage = sandbox::WeddingPartyServer::Reception;
         stage < sandbox::WeddingPartyServer::Parade; ++stage)
        party.goOn();
    enterAs(createRole(Veteran));
    EXPECT_TRUE(until([] { return bool(shown("BigNewGrid/花车巡游")); }, 3));
}

// The whole party, as the local world gives it.
TEST_F(Weddings, GoThroughTheirStages)
{
    using sandbox::WeddingPartyServer;
    auto& party = part<WeddingPartyServer>();
    const auto& people = part<sandbox::PeopleServer>();
    const sandbox::Role& mate = *people.find(sandbox::PeopleServer::Mage);
    part<sandbox::MarriageServer>().marry(*session().role, mate, 2081);
    // Without a party the same request leaves him in the village.
    Global::SendLuaMsg("WeddingParty", 100, nullptr);
    frames();
    EXPECT_EQ(world::mapId(), "village") << "nobody marries";

    party.begin({.begins = 0, .kind = 1, .husband = *session().role, .wife = mate, .payer = 0});
    Global::SendLuaMsg("WeddingParty", 100, nullptr);
    ASSERT_TRUE(until([] { return bool(shown("weddingleftpanel")); }, 20));
    ASSERT_TRUE(until([] { return bool(shown("weddingtoppanel")); }, 5));
    // The switch moves the flower button out over the upper edge of the screen, so its height is
    // compared with that of the screen.
    const auto isInSight = [] {
        return sandbox::Finger::middleOf(shown("weddingtoppanel/撒花")).y <
               float(Device::screenHeight());
    };
    MsgDispatch::SendMsg(LocalMsgType::SWITCH_RIGHT_DOWN, true, true);
    EXPECT_FALSE(isInSight()) << "the icons lie over it";
    MsgDispatch::SendMsg(LocalMsgType::SWITCH_RIGHT_DOWN, false, true);
    EXPECT_TRUE(isInSight());
    party.goOn();
    party.goOn();
    // Two stages on from the start the intruders come. The label counts down to them first, hence
    // the longer wait.
    ASSERT_TRUE(until([] { return read("param3_lbl") == "闹婚山贼：5/5"; }, 40));
    party.goOn();
    EXPECT_TRUE(until([] { return bool(shown("BigNewGrid/mICON")); }, 3));
    // The last step ends the party: he is taken back to the village and the panel at the top goes
    // too.
    party.goOn();
    EXPECT_TRUE(until([] { return world::mapId() == "village"; }, 10));
    EXPECT_TRUE(until([] { return !shown("weddingtoppanel"); }, 5));
}

}
