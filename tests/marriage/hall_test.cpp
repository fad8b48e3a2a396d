/*
 * Follows the marriage hall from its lists of people to the proposal, and covers the panels for
 * writing a notice, previewing it and divorcing. Most tests silence the server and play its part
 * with replies to window 102, which makes every answer and its timing theirs to choose. The others
 * let the sandbox server answer, where its people or friendships matter. Taps are judged by the
 * requests they send and by what is shown afterwards.
 */
#include "core/global.h"
#include "marriage/couple/marry_divorce_panel_data.h"
#include "marriage/hall/marry_edit_notice_panel_data.h"
#include "marriage/hall/marry_hall_panel_data.h"
#include "marriage/hall/marry_notice_panel_data.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "tables/marriageDB.h"
#include "tests/kit/playing.h"

using sandbox::Marriage;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct MarriageHallTest : Playing {
    // The role id doubles as the name, and rows are found by it, as in "31/propose_btn". The step
    // decides which button a row offers, and a parent id of "0" means that the person is
    // unmarried.
    static Ref<MarrySystem::SeekingInfo> notice(const Text& role, int32_t step)
    {
        const auto made = make<MarrySystem::SeekingInfo>();
        made->nIsFriend = step;
        made->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
        made->PlayerInfo->strRoleID = made->PlayerInfo->strRoleName = role;
        made->PlayerInfo->strParentRoleID = "0";
        return made;
    }
    // The server is silenced first so that its own list can't replace the given one. The last call
    // discards the requests made by opening, so that tests count just their own.
    void openHall(std::initializer_list<Ref<MarrySystem::SeekingInfo>> notices)
    {
        silenceServer();
        open<MarryHallPanelData>("marryhallpanel");
        list(notices);
        requests();
    }
    void list(std::initializer_list<Ref<MarrySystem::SeekingInfo>> notices) const
    {
        const auto hall = make<MarrySystem::S_C_MarriageSeekingPanel>();
        for (const auto& notice : notices)
            hall->listInfo.add(notice);
        replyToWindow(102, 2, hall);
    }
};

}

TEST_F(MarriageHallTest, ListsWhoeverIsKnownInTheTabThatIsChosen)
{
    // An entry without player info comes first: it must be passed over without keeping 31 from
    // being listed.
    const auto nobody = make<MarrySystem::SeekingInfo>();
    openHall({nobody, notice("31", 0)});  // nobody knows whether player 31 is online
    EXPECT_TRUE(shown("31/online_go"));
    EXPECT_EQ(read("nullItem_lbl"), "");

    tap("myFan_btn");
    EXPECT_EQ(sent<MarrySystem::C_S_Relationship_Panel>("marrySystem", 108)->nRelationType, 2);
    // The hall's list arrives after the switch to the fans, so it must not fill their tab.
    list({notice("32", 0)});  // this list comes too late
    EXPECT_FALSE(shown("marryhallpanel/32"));
    // An empty answer is what brings up the text for a tab without people. Its type has to match
    // the chosen tab, here 2.
    const auto nobodyFollows = make<MarrySystem::S_C_Relationship_Panel>();
    nobodyFollows->nRelationType = 2;
    replyToWindow(102, 7, nobodyFollows);
    EXPECT_EQ(read("nullItem_lbl"), Global::GetTip("MARRY_NONE2"));
}

TEST_F(MarriageHallTest, NobodyInItIsTooYoungToMarry)
{
    open<MarryHallPanelData>("marryhallpanel");
    for (const char* tab : {"hall_btn", "myConcern_btn", "myFan_btn"}) {
        tap(tab);
        // The sandbox server answers here, and the second gives it time to do so.
        pass(1);
        // Without one person who is sure to be listed, the loop below would also pass on an empty
        // tab.
        EXPECT_TRUE(shown("marryhallpanel/柳如烟"));
        for (const sandbox::Role* person : part<sandbox::PeopleServer>().all())
            if (shown("marryhallpanel/" + person->name)) {
                EXPECT_GE(person->level, JsonDB::Get_marriageDB(1)->_married_need_level)
                    << person->name;
            }
    }
}

TEST_F(MarriageHallTest, ANewFriendHasTheShownPeopleAskedForAgain)
{
    // Earlier requests are dropped first, so what is found afterwards comes from the new
    // friendship and not from opening or changing a tab.
    const auto befriend = [this](int64_t role) {
        requests();
        part<sandbox::FriendServer>().askFriendship(hero().roleID, role);
        frames();
    };
    openHall({notice("31", 1)});
    befriend(sandbox::PeopleServer::Mage);
    EXPECT_EQ(requests("marrySystem", 101).size(), 1);
    // No answer comes from the silent server, so the old rows have to stay while the list is asked
    // for again.
    EXPECT_TRUE(shown("marryhallpanel/31"));
    tap("myFan_btn");
    // The refresh follows the chosen tab: the hall sends 101, while the fans send 108 with type 2.
    befriend(sandbox::PeopleServer::Dancer);
    EXPECT_EQ(sent<MarrySystem::C_S_Relationship_Panel>("marrySystem", 108)->nRelationType, 2);
}

TEST_F(MarriageHallTest, LeadsFromFollowingToAProposalStepByStep)
{
    openHall({notice("31", 0), notice("32", 0)});
    tap("32/concern_btn");
    // A second tap before the answer must not ask again.
    tap("32/concern_btn");
    EXPECT_EQ(sent<MarrySystem::C_S_Attention_Somebody>("marrySystem", 109)->strTargetRoleId, "32");
    const auto step = make<MarrySystem::S_C_Attention_Somebody>();
    // The answer names its row by id, so 32 moves on and 31 keeps its button. Result 1 leads to
    // adding a friend and 2 to proposing.
    step->ullRoleId = 32;
    step->nButtonResult = 1;
    replyToWindow(102, 8, step);
    EXPECT_TRUE(shown("32/addFriend_btn"));
    EXPECT_FALSE(shown("31/addFriend_btn"));
    step->nButtonResult = 2;
    replyToWindow(102, 8, step);
    EXPECT_TRUE(shown("32/propose_btn"));
    step->nButtonResult = 7;  // this result names no step
    replyToWindow(102, 8, step);
    EXPECT_TRUE(shown("32/propose_btn"));
}

TEST_F(MarriageHallTest, LetsOnlyTheFreeProposeToTheFree)
{
    const auto taken = notice("32", 2);
    taken->PlayerInfo->strParentRoleID = "33";
    openHall({notice("31", 2), taken});
    // Sets the hero's own state right before the tap, so it must be read at that moment. A panel
    // that did open is closed again, or the next check would find it still there.
    const auto opens = [&](const char* button, int32_t ownState) {
        hero().mMarryState = ownState;
        tap(button);
        frames();
        const bool isOpen = bool(shown("marryproposepanel"));
        if (isOpen)
            tap("marryproposepanel/close_btn");
        return isOpen;
    };
    EXPECT_TRUE(opens("31/propose_btn", Marriage::Single));
    EXPECT_TRUE(opens("31/propose_btn", Marriage::Divorced));
    EXPECT_FALSE(opens("31/propose_btn", Marriage::Married));
    // The hero is free here, so it is the other one's spouse, 33, that forbids the proposal.
    EXPECT_FALSE(opens("32/propose_btn", Marriage::Single));
}

TEST_F(MarriageHallTest, ANoticeIsPaidOnceAndClosesWhenItStands)
{
    silenceServer();
    open<MarryEditNoticePanelData>("marryeditnoticepanel");
    type("editorInput", "");
    tap("gold_btn");
    EXPECT_THAT(requests("marrySystem", 102), IsEmpty());
    // Typed text is cut at 30 characters, and the request carries the cut text.
    type("editorInput", Text(40, 'a'));
    EXPECT_EQ(read("fontNum_lbl"), "30/30");
    tap("diamond_btn");
    pass(3);
    // The other currency is tapped three seconds later, with the first request still unanswered.
    // It must not lead to a second payment.
    tap("gold_btn");
    const auto request = sent<MarrySystem::C_S_MarriageSeeking>("marrySystem", 102);
    EXPECT_EQ(request->strLable, Text(30, 'a'));
    EXPECT_EQ(request->nMoneyType, 2);

    const auto result = make<MarrySystem::S_C_MarrySeekingResult>();
    // The result is still false as made, and a refusal must keep the panel open. The same object
    // then reports success.
    replyToWindow(102, 11, result);
    EXPECT_TRUE(shown("marryeditnoticepanel"));
    result->bResult = true;
    replyToWindow(102, 11, result);
    EXPECT_FALSE(shown("marryeditnoticepanel"));
}

TEST_F(MarriageHallTest, TheReadyMadeNoticeIsSentAsItStands)
{
    // 45 characters exceed the 30 allowed for typing. The ready-made text must still go out whole
    // and without a complaint, and it has to be set before the panel opens and reads it.
    const Text notice(45, 'a');
    tip("TIP_MARRY_DEFAULT_INPUT_NOTICE", notice);
    silenceServer();
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    open<MarryEditNoticePanelData>("marryeditnoticepanel");
    EXPECT_EQ(read("fontNum_lbl"), "45/45");
    tap("gold_btn");
    EXPECT_EQ(sent<MarrySystem::C_S_MarriageSeeking>("marrySystem", 102)->strLable, notice);
    EXPECT_EQ(notices.size(), 0);
}

TEST_F(MarriageHallTest, TheGuidesPreviewClosesByItselfAndOnlyThat)
{
    Global::isGuideMarry = true;
    open<MarryNoticePanelData>("marrynoticepanel");
    pass(9);
    EXPECT_TRUE(shown("marrynoticepanel"));
    pass(1.5);
    EXPECT_FALSE(shown("marrynoticepanel"));
    // The guide's flag isn't set again, so the first opening must have used it up. This preview
    // outlasts the time after which the first one closed, between 9 and 10.5 seconds.
    open<MarryNoticePanelData>("marrynoticepanel");
    pass(12);
    EXPECT_TRUE(shown("marrynoticepanel"));
}

TEST_F(MarriageHallTest, ADivorceTakesTheVeryPhrase)
{
    silenceServer();
    tip("M_D_P_D_11520", "");
    open<MarryDivorcePanelData>("marrydivorcepanel");
    tap("confirm_btn");  // an empty field isn't enough, even if the phrase is missing
    // The phrase changes while the panel is open, so it has to be looked up at the tap. The
    // trailing space in the input already makes it wrong.
    tip("M_D_P_D_11520", "leave");
    type("editorInput", "leave ");
    tap("confirm_btn");
    EXPECT_THAT(requests("marrySystem", 112), IsEmpty());
    type("editorInput", "leave");
    tap("confirm_btn");
    EXPECT_TRUE(sent<MarrySystem::C_S_Divorce>("marrySystem", 112)->bLeave);

    // A phrase of 16 characters has to fit into the field uncut, or it could never match.
    const Text longer = "我已经想清楚了，从今往后各自珍重";
    tip("M_D_P_D_11520", longer);
    open<MarryDivorcePanelData>("marrydivorcepanel");
    type("editorInput", longer);
    tap("confirm_btn");
    EXPECT_EQ(requests("marrySystem", 112).size(), 1);
}
