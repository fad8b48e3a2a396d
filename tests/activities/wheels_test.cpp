/*
 * Plays the prize wheels as a player would: a test opens a panel, taps its buttons, and then
 * compares the nodes shown and the requests sent with what it expects. Most tests silence the
 * server once the panel is open and hand over the draw results, prices and records themselves
 * through replyToWindow. Time moves just when a test calls frames or pass, so it can look at a
 * panel while the pointer or light still runs. Reading the requests also clears them, so a count
 * covers what was sent since the last reading.
 */
#include "activities/wheels/hall_draw.h"
#include "activities/wheels/lucky_wheel.h"
#include "activities/wheels/wheel_draw.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using namespace GameActivity;

namespace {

struct Wheels : Playing {
    static constexpr int32_t mount = 36401;  // stands beside the large wheel

    // Forgets the stored choice to skip the animation, so that a test which taps skip can't change
    // the next one. The server falls silent after the panel has had half a second to open, and the
    // requests made by opening are dropped so that they don't enter later counts.
    void visit(int32_t function)
    {
        Settings::remove("CjzppanelData_JumpAnim");
        SystemOpenUtil::OpenPanel(function);
        pass(0.5);
        requests();
        silenceServer();
    }
    // Answers a draw with one reward per place, counted from 1. The rewards share one ID, so the
    // place alone tells them apart; repeated places are sent as they stand.
    void tellWon(std::initializer_list<int32_t> places)
    {
        const auto result = make<SingleInfo>();
        for (const int32_t place : places) {
            result->ListReward.add(make<SendRewardInfo>());
            result->ListReward.back()->nRewardID = 8001;
            result->ListReward.back()->nRewardItem = place;
        }
        replyToWindow(61, 13, result);
        frames();
    }
    // Turns the indices of the active frames into places from 1, the same count that tellWon uses.
    // The result ascends and holds no place twice, so draws of 3, 5 and 3 can be compared with 3,
    // 5.
    static std::vector<int32_t> lit(const List<Ref<Node>>& frames)
    {
        std::vector<int32_t> places;
        for (int32_t i = 0; i < frames.size(); ++i)
            if (frames[i]->active())
                places.push_back(i + 1);
        return places;
    }
    // Counts the draws asked for since the requests were last read, and clears them with the
    // others.
    size_t spins() { return requests("GameActivity", 401).size(); }
};

TEST_F(Wheels, ThePointerStopsAtTheLastPrizeAndUnknownPlacesOnlySkipIt)
{
    visit(10010);
    const auto panel = shown<XingYunZhuanPanData>();
    tap("one/draw_btn");
    frames();
    EXPECT_EQ(read("gou_lbl"), "不再提示");
    // The box is ticked but the question is then cancelled. The next tap has to ask again, which
    // is why a confirmation is still needed before a draw is counted.
    tap("gouObj_go/box");
    tap("取消");
    frames();
    EXPECT_EQ(spins(), 0);
    tap("one/draw_btn");
    frames();
    tap("确定");
    frames();
    EXPECT_EQ(spins(), 1) << "a tick without agreement silences nothing";

    tellWon({3, 5, 3});
    tap("ten/draw_btn");
    EXPECT_EQ(spins(), 0) << "the pointer turns";
    pass(3);
    // The doubled place 3 lights one frame. The pointer rests at 5 although 3 ends the list: 360 -
    // 5 * 45 leaves it at 135 degrees, give or take one.
    EXPECT_THAT(lit(panel->itemsFrame), testing::ElementsAre(3, 5));
    EXPECT_NEAR(panel->mHand->localEuler().z, 360 - 5 * 45, 1);

    // No frame has place 99. The old lights must go out, and the panel must take the next draw as
    // usual.
    tellWon({99});
    EXPECT_THAT(lit(panel->itemsFrame), testing::IsEmpty());
    tap("one/draw_btn");
    frames();
    tap("确定");
    frames();
    EXPECT_EQ(spins(), 1) << "no dead buttons";
}

TEST_F(Wheels, AWinnersNameIsNoLink)
{
    visit(10010);
    // The parser is replaced by a recorder, so a tap that followed a link would leave a line in
    // made.
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    const auto result = make<SingleInfo>();
    result->ListRecord.add(make<RecordInfo>());
    result->ListRecord[0]->strName = "[url=event:lua_shop_101_9][ff0000]" + Text(60, 'i') + "[-]";
    replyToWindow(61, 13, result);
    frames();
    const auto panel = shown<XingYunZhuanPanData>();
    // The name reaches the log by a second way here, and the rows of both are tapped below. They
    // must keep the 60 letters that follow the markup.
    panel->CreateLog(result->ListRecord[0]->strName, 0, 1);
    frames();
    for (const Ref<Node>& record : panel->mLogItemGrid->node()->children()) {
        EXPECT_THAT(read(record), testing::HasSubstr(Text(60, 'i')));
        tap(record);
    }
    EXPECT_EQ(links->made, Lines());
}

TEST_F(Wheels, ASpinCostsWhatThePlayerHasRead)
{
    visit(10010);
    Global::uiMsgReceive->mIfShowZhuanPanTips = true;
    const auto wheel = make<LuckWheelInfo>();
    wheel->nLuckWheelType = 3;
    wheel->listButtonInfo.add(make<LuckWheelButtonInfo>());
    // The price rises from 20 to 25 while the question about 20 is open. The draw is tapped in the
    // first round alone, so the second answer meets a question already asked.
    for (const int32_t price : {20, 25}) {
        wheel->listButtonInfo[0]->nNeedMoney = price;
        replyToWindow(61, 9, wheel);
        if (price == 20)
            tap("one/draw_btn");
        frames();
    }
    // This agrees to a price that no longer holds, so nothing is sent and the question now names
    // 25. The second confirmation is the one that draws.
    tap("确定");
    frames();
    EXPECT_EQ(spins(), 0);
    EXPECT_THAT(read("commtip/content_lbl"), testing::HasSubstr("25"));
    tap("确定");
    frames();
    EXPECT_EQ(spins(), 1);
}

TEST_F(Wheels, AQuestionEndsWithItsWheel)
{
    visit(10010);
    Global::uiMsgReceive->mIfShowZhuanPanTips = true;
    tap("one/draw_btn");
    frames();
    EXPECT_TRUE(CommTipData::isOpen());
    // The question is left unanswered; opening the revival panel has to take it away.
    Global::uiMsgReceive->OpenRevivalPanel();
    frames();
    EXPECT_FALSE(CommTipData::isOpen());
}

TEST_F(Wheels, HaveButtonsForTheOfferedDrawsOnly)
{
    const auto wheel = make<LuckWheelInfo>();
    wheel->nModelId = mount;
    wheel->listButtonInfo.add(make<LuckWheelButtonInfo>());
    const auto hall = make<GameActivity2::S_C_WanXianShengDianPanel>();
    hall->consume.add(make<GameActivity2::WanXianShengDianLotteryConsume>());
    // The first entry spells out its pair type, which the braced entries after it then take on.
    for (const auto& [function, panel] : {std::pair(10010, Text("xingyunzhuanpanpanel")),
                                          {10017, "cjzppanel"},
                                          {10087, "wsjdpanel"}}) {
        SCOPED_TRACE(panel);
        visit(function);
        EXPECT_TRUE(shown(panel + "/ten/draw_btn"));
        // Both kinds of answer go to every panel, so the loop needn't know which one a panel
        // listens to. Each offers a single draw, so the button for ten, shown until now, must go.
        replyToWindow(61, 9, wheel);
        replyToWindow(61, 140, hall);
        EXPECT_TRUE(shown(panel + "/one/draw_btn"));
        EXPECT_FALSE(shown(panel + "/ten/draw_btn"));
    }
}

TEST_F(Wheels, TheLightRunsOnlyForADrawThatHasCome)
{
    visit(10017);
    const auto panel = shown<CjzppanelData>();
    Global::uiMsgReceive->mIfShowBigZhuanPanTips = false;
    // With the question switched off, a tap draws at once. The second tap comes before any answer
    // and must not ask for another draw.
    tap("one/draw_btn");
    tap("one/draw_btn");
    pass(1);
    EXPECT_EQ(spins(), 1);
    EXPECT_FALSE(panel->select_Light_spr->active());
    tellWon({4, 2, 4, 9});
    EXPECT_TRUE(panel->select_Light_spr->active());
    // Eight seconds outlast the run of the light. Place 4 was won twice but is lit once.
    pass(8);
    EXPECT_THAT(lit(panel->SelectList), testing::ElementsAre(2, 4, 9));
    // With the animation skipped, the prize must be lit right after the answer, with no time
    // passed. Requests are cleared before the draw, so the record request checked below is one
    // that the draw caused.
    tap("cjzppanel/skip");
    panel->MyLogClick();
    requests();
    tellWon({1});
    EXPECT_THAT(lit(panel->SelectList), testing::ElementsAre(1));
    EXPECT_EQ(sent<C_S_BigLuckWheelRecode>("GameActivity", 402)->nRecodeType, 1) << "still his own";
}

TEST_F(Wheels, TheDrawsOfAllAreNotShownAsHisOwn)
{
    enum { Own = 1, OfAll };
    visit(10017);
    const Ref<Grid> list = shown<CjzppanelData>()->log_grid;
    // Sends twenty blank records, so the kind alone tells his own draws from those of all.
    const auto tellDraws = [&](int32_t kind) {
        const auto draws = make<S_C_BigLuckWheelRecode>();
        draws->nRecodeType = kind;
        for (int draw = 0; draw < 20; ++draw)
            draws->ListRecord.add(make<RecordInfo>());
        replyToWindow(61, 26, draws);
    };
    tap("记录");
    tellDraws(OfAll);
    moveLists({list});
    tap("我的记录");
    // The rows of the other kind must be gone before his own have arrived, or he would take them
    // for his.
    EXPECT_TRUE(shownRows(list).empty());
    tellDraws(Own);
    EXPECT_EQ(shownRows(list).size(), 20);
    // The list was moved while it held the draws of all; that offset must not carry over to the
    // new rows.
    EXPECT_EQ(waysOf({list})[0], Vec2());

    moveLists({list});
    tap("recordPanel/close_btn");
    tellWon({1});
    pass(8);  // when the light has stopped, the draws of all are chosen
    tap("记录");
    tellDraws(OfAll);
    EXPECT_EQ(waysOf({list})[0], Vec2());
}

TEST_F(Wheels, EndAsSoonAsTheServerSaysSo)
{
    const auto timeAfterTheEnd = [this](const Ref<Label>& time) {
        const auto wheel = make<LuckWheelInfo>();
        wheel->nModelId = mount;
        // The end comes while the countdown from 50 is running. If that went on, about 48 seconds
        // would be left after the wait instead of 0.
        for (const int32_t seconds : {50, 0}) {
            wheel->nCountDown = seconds;
            replyToWindow(61, 9, wheel);
        }
        pass(2);
        return time->text();
    };
    visit(10010);
    EXPECT_EQ(timeAfterTheEnd(shown<XingYunZhuanPanData>()->mActivityTimeLab), "剩余时间：0秒");
    visit(10017);
    EXPECT_EQ(timeAfterTheEnd(shown<CjzppanelData>()->mActivityTimeLab), "剩余时间：00:00:00");
}

TEST_F(Wheels, TheHallRewardsTheNumberOfDrawsOnce)
{
    // Opened without visit, because here the server itself has to answer the draw.
    SystemOpenUtil::OpenPanel(10087);
    pass(0.5);
    tap("wsjdpanel/skip");
    tap("wsjdpanel/ten/draw_btn");
    frames();
    EXPECT_EQ(read("chouNum_lbl"), "10");
    EXPECT_EQ(sandbox::Finger::allShown("canget_go").size(), 3);
    // 59 diamonds don't pay for a single draw, so the tap must send no request.
    hero().mDiamond = 59;
    requests();
    tap("wsjdpanel/one/draw_btn");
    EXPECT_TRUE(requests("GameActivity", 1031).empty());
}

TEST_F(Wheels, ThePointerHidesNoPrizeWhenAnotherAnswerComesOrThePanelCloses)
{
    const ValueList gains = hear(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE);
    visit(10010);
    tellWon({3});
    // The pointer is still on its way to 3. The new answer must announce that prize at once, while
    // the prize at 5 waits until the panel closes.
    tellWon({5});
    EXPECT_EQ(gains.size(), 1);
    shown<XingYunZhuanPanData>()->Close();
    frames();
    EXPECT_EQ(gains.size(), 2) << "the panel was closed before the pointer stopped";
}

TEST_F(Wheels, TheHallTellsOfAPrizeThoughAnotherAnswerComesBeforeTheLightStops)
{
    const ValueList gains = hear(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE);
    visit(10087);
    for (const int32_t place : {2, 7}) {
        const auto result = make<GameActivity2::S_C_WanXianShengDianLotteryResult>();
        result->nIndex.add(place);
        replyToWindow(61, 141, result);
        frames();
    }
    // The answer for 7 has released the prize at 2. The prize at 7 follows when its light stops.
    EXPECT_EQ(gains.size(), 1);
    pass(9);
    EXPECT_EQ(gains.size(), 2);
}

TEST_F(Wheels, TheHallTellsOfAPrizeOnceThoughItCloses)
{
    const ValueList gains = hear(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE);
    visit(10087);
    const auto result = make<GameActivity2::S_C_WanXianShengDianLotteryResult>();
    result->nIndex.add(2);
    replyToWindow(61, 141, result);
    frames();
    EXPECT_EQ(gains.size(), 0) << "the light runs";
    UIManager::Close("wsjdpanel");
    // Waits longer than the light would have run, so that a prize told at closing and again at the
    // light's end would be counted twice.
    pass(9);
    EXPECT_EQ(gains.size(), 1);
}

}
