/*
 * Follows a proposal from the panel where it is made to its answer, and the panel of singles where
 * a partner is sought. Most tests silence the server and play its part through replyToWindow, with
 * window 102 for proposals and 2018 for singles. They move the clock with pass() and count
 * requests to show that an answer goes out just once. Where the server isn't silenced, the local
 * world decides by itself who is offered and whether a proposal is accepted.
 */
#include "engine/widgets/scroll.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/proposal/marry_propose_panel_data.h"
#include "marriage/singles/single_pop_up_panel_data.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "messages/MarrySystem.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/proposal/proposal_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "social/player_card/marry_propose_param.h"
#include "tests/kit/playing.h"

using LogicLibrary::MarrySystemLogic;
using sandbox::FriendServer;
using sandbox::PeopleServer;
using testing::IsEmpty;

namespace {

constexpr int32_t ring = 2081;

struct Proposals : Playing {
    static void openProposalTo(int64_t role)
    {
        const auto beloved = make<LogicLibrary::MarryProposeParam>();
        beloved->rollID = role;
        open<MarryProposePanelData>("marryproposepanel", beloved);
    }
    // Talk 3 is a proposal that he receives and talk 15 the news of his own; the notice then has
    // an agree or a cancel button. It opens with a tap on the icon, so the icon has to be there
    // when the reply has been handled.
    void announce(int32_t talk, int32_t seconds) const
    {
        const auto proposal = make<MarrySystem::ProposeInfo>();
        proposal->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
        proposal->PlayerInfo->strRoleID = "31";
        proposal->nCountDown = seconds;
        // The news of his own proposal has the same form as that of one he receives.
        const auto received = make<MarrySystem::S_C_RecPropose>();
        received->RecInfo = proposal;
        replyToWindow(102, talk, received);
        tap("mMarryProposeNotify");
        frames();
    }
};

}

TEST_F(Proposals, GoOnceToWhomThePanelShows)
{
    openProposalTo(PeopleServer::Mage);
    // Silenced after the panel has opened, so that the name of the one he proposes to could still
    // come from the local server.
    silenceServer();
    client->InfoPlayer(PeopleServer::Dancer, "");  // another panel asks for her
    EXPECT_EQ(read("marryproposepanel/name_lbl"), "苏晚晴");
    MsgDispatch::SendMsg(MarrySystemLogic::CLICK_RING_ITEM, ring);
    const auto result = make<MarrySystem::S_C_SendPropose>();
    result->bResult = true;
    // Success is reported before he has tapped anything. The panel must not take that for its own
    // proposal and close.
    replyToWindow(102, 12, result);
    EXPECT_TRUE(shown("marryproposepanel")) << "an earlier proposal has gone out late";

    tap("propose_btn");
    // The second tap comes before any answer and must not propose again.
    tap("propose_btn");
    const auto request = sent<MarrySystem::C_S_SendPropose>("marrySystem", 103);
    EXPECT_EQ(request->SendInfo->PlayerInfo->strRoleID, "902");
    EXPECT_EQ(request->SendInfo->nRingID, ring);
    // He has written nothing, so the default text goes out with the proposal.
    EXPECT_EQ(request->SendInfo->strLable, Global::GetTip("TIP_MARRY_PROPOSE_DEFAULT_INFO"));

    // A refusal leaves the panel open for another try; success closes it.
    result->bResult = false;
    replyToWindow(102, 12, result);
    EXPECT_TRUE(shown("marryproposepanel"));
    result->bResult = true;
    replyToWindow(102, 12, result);
    EXPECT_FALSE(shown("marryproposepanel"));
}

TEST_F(Proposals, AreAnsweredOnceWhenTheirTimeIsUp)
{
    silenceServer();
    announce(3, 20);
    EXPECT_TRUE(shown("agrees_btn"));
    // The countdown is 20 seconds, so after 25 the notice has answered for him: with result 0 to a
    // proposal he received, and with request 116, the one that the cancel button sends, for his
    // own.
    pass(25);
    EXPECT_EQ(sent<MarrySystem::C_S_ProposeResult>("marrySystem", 104)->nResult, 0);
    EXPECT_FALSE(shown("marryproposenotifypanel"));

    announce(15, 20);
    EXPECT_TRUE(shown("cancel_btn"));
    pass(25);
    EXPECT_EQ(requests("marrySystem", 116).size(), 1);
}

TEST_F(Proposals, HaveNoSecondAnswerAfterThePlayers)
{
    silenceServer();
    announce(15, 20);
    tap("cancel_btn");
    // The 20 seconds run out after he has cancelled; the count stays at one if the notice has
    // stopped its clock.
    pass(25);
    EXPECT_EQ(requests("marrySystem", 116).size(), 1);

    announce(3, 20);
    replyToWindow(102, 16);  // the suitor has withdrawn his proposal
    EXPECT_FALSE(shown("marryproposenotifypanel"));
    pass(25);
    EXPECT_THAT(requests("marrySystem", 104), IsEmpty());
}

TEST_F(Proposals, TakeAFriendThenFlowersThenARingWhichAYesCosts)
{
    const auto rings = [this] { return session().role->state<sandbox::Belongings>().count(ring); };
    // Takes away all the rings he holds, so that the missing ring can be one of the obstacles.
    part<sandbox::BelongingsServer>().subtract(session(), ring, rings());
    openProposalTo(PeopleServer::Mage);
    // Taps the button and returns the first notice shown because of it, or an empty text if the
    // proposal went through without one. Each call listens anew, so notices of earlier taps don't
    // mix in.
    const auto propose = [&] {
        const ValueList notices = hear(Id::cNotifyAlert);
        tap("propose_btn");
        frames();
        return notices.empty() ? "" : notices[0].to<ValueMap>().at("msg").to<Text>();
    };
    EXPECT_EQ(propose(), "先成为好友，才能求婚");
    part<FriendServer>().askFriendship(session().role->id, PeopleServer::Mage);
    EXPECT_EQ(propose(), "亲密度达到99才能求婚，送花可以增进感情");
    // Set directly instead of by sending flowers; 520 is well over the 99 that the notice before
    // asks for.
    session().role->state<sandbox::Flowers>().intimacy[PeopleServer::Mage] = 520;
    EXPECT_EQ(propose(), "求婚需要一枚戒指");
    give(ring, 1);
    MsgDispatch::SendMsg(MarrySystemLogic::CLICK_RING_ITEM, ring);
    EXPECT_EQ(propose(), "");
    EXPECT_FALSE(shown("marryproposepanel"));
    // Proposing doesn't use up the ring. It is gone once the answer is yes, which comes from the
    // local world within the next 6 seconds.
    EXPECT_EQ(rings(), 1);
    pass(6);
    EXPECT_EQ(hero().GetMarriageStatus(), MarrySystemLogic::Married);
    EXPECT_EQ(rings(), 0);
}

TEST_F(Proposals, SinglesAreOfferedByTheTickAndForTheNewTime)
{
    silenceServer();
    open<SinglePopUpPanelData>("singlepopuppanel");
    EXPECT_EQ(sent<GameActivity2::C_S_WantFindMatePanel>("GameActivity", 945)->bGetOppositeSex, 0);
    tap("gouKuang_btn");
    EXPECT_EQ(sent<GameActivity2::C_S_WantFindMatePanel>("GameActivity", 945)->bGetOppositeSex, 1);

    const auto offer = make<GameActivity2::S_C_WantFindMatePanel>();
    const auto single = make<GameActivity2::WantFindMatePlayerInfo>();
    single->nRoleId = "902";
    single->sName = "苏晚晴";
    single->nGender = 201;
    offer->plyList.add(single);
    // The second offer has to replace the running time, so the label shows 30 and not what is left
    // of 50.
    for (const int32_t seconds : {50, 30}) {
        offer->remainTime = seconds;
        replyToWindow(2018, 57, offer);
        EXPECT_THAT(read("timer_lbl"), testing::HasSubstr(std::to_string(seconds)));
    }
    EXPECT_TRUE(shown("苏晚晴/add_btn"));
    // Called on the server part itself, so the friendship comes about although the server is
    // silenced. The add button then has to vanish without a new list.
    part<FriendServer>().askFriendship(session().role->id, PeopleServer::Mage);
    frames();
    EXPECT_FALSE(shown("苏晚晴/add_btn"));

    // With no time remaining, the label is empty instead of showing a zero.
    offer->remainTime = 0;
    replyToWindow(2018, 57, offer);
    EXPECT_EQ(read("timer_lbl"), "");
    tap("gouKuang_btn");
    EXPECT_TRUE(shown("苏晚晴")) << "until the others come";
}

TEST_F(Proposals, NoSingleIsTooYoungForThem)
{
    open<SinglePopUpPanelData>("singlepopuppanel");
    // The list comes from the local server here and needs a moment to arrive.
    pass(1);
    EXPECT_TRUE(shown("singlepopuppanel/苏晚晴"));
    EXPECT_FALSE(shown("singlepopuppanel/小荷"));
}

TEST_F(Proposals, APrivateChatFromASinglesCardHasHerPortrait)
{
    silenceServer();
    openPanel("singlepopuppanel");
    const auto offer = make<GameActivity2::S_C_WantFindMatePanel>();
    offer->plyList.add(make<GameActivity2::WantFindMatePlayerInfo>());
    offer->plyList[0]->nRoleId = "77";
    offer->plyList[0]->sName = "苏晚晴";
    offer->plyList[0]->nGender = 201;
    offer->plyList[0]->nCareer = 102;
    replyToWindow(2018, 57, offer);
    tap("苏晚晴/chat_btn");
    pass(0.6);
    // The portrait's name is put together from gender 201 and career 102, both taken from the
    // card, as nothing else is told about role 77.
    EXPECT_EQ(shown("frienditem/mTouXiang")->component<Sprite>()->spriteName(), "head_201_102");
}

TEST_F(Proposals, TheListOfSinglesStaysInPlaceUntilHeAsksForOthers)
{
    silenceServer();
    const auto panel = open<SinglePopUpPanelData>("singlepopuppanel");
    const auto offer = make<GameActivity2::S_C_WantFindMatePanel>();
    // Twenty entries, so that there is something to scroll.
    for (int32_t number = 1; number <= 20; ++number) {
        offer->plyList.add(make<GameActivity2::WantFindMatePlayerInfo>());
        offer->plyList.back()->sName = "single " + std::to_string(number);
    }
    replyToWindow(2018, 57, offer);
    const auto place = [&] { return panel->item_sv->node()->localPosition().y; };
    const float top = place();
    panel->item_sv->moveBy({0, 200});
    // The first list after midnight leaves him where he was reading, 200 further on. That holds
    // for one list: the next, which nothing has called for, starts at the top, and so does the one
    // he asks for with the tick.
    passMidnight();
    replyToWindow(2018, 57, offer);
    EXPECT_NEAR(place(), top + 200, 0.1);
    replyToWindow(2018, 57, offer);  // this list comes unasked
    EXPECT_NEAR(place(), top, 0.1);
    panel->item_sv->moveBy({0, 200});
    tap("gouKuang_btn");
    replyToWindow(2018, 57, offer);
    EXPECT_NEAR(place(), top, 0.1);
}
