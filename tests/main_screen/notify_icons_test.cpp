/*
 * Checks the bar of small icons that tell the player of waiting matters, and the little chat box
 * beside it. Replies and local messages make icons appear, taps open their panels, and time,
 * answers or a change of hero take them away. The fixture first lets the bags be counted and
 * clears the bar, so each test starts without icons. Changes are laid out with a delay, which is
 * why a tap has to wait.
 */
#include "actors/events/game_msg_receive.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "main_screen/root/game_panel_controller.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "messages/Misc.h"
#include "messages/Plugin.h"
#include "messages/RedPacket.h"
#include "protocol/records/item.h"
#include "tests/main_screen/controlling.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

struct NotifyIcons : Controlling {
    NotifyIcons()
    {
        pass(1.5);  // until the free slots of all bags are counted
        // Has to follow the wait, since the count of the bags may put up icons of its own.
        bar.ReSetAll();
        pass(0.2);
    }
    void tapIcon(const char* icon) const
    {
        pass(0.2);  // until the icon has found its place
        tap(icon);
    }
    // Each proposal lasts five seconds, which the waits in the tests are measured against.
    Ref<MarrySystem::ProposeInfo> proposalOf(const Text& suitor) const
    {
        const auto proposal = make<MarrySystem::ProposeInfo>();
        proposal->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
        proposal->PlayerInfo->strRoleID = suitor;
        proposal->nCountDown = 5;
        return proposal;
    }
    // This is a proposal made to the hero. His own one comes with message 15 instead and is
    // treated differently.
    void receiveProposal(const Text& suitor) const
    {
        replyToWindow(102, 3, with<MarrySystem::S_C_RecPropose>([&](auto& notice) {
                          notice.RecInfo = proposalOf(suitor);
                      }));
    }

    // Bound before the constructor's body runs, which already uses it.
    MainPanelIconNotify& bar = *ui.mainPanelIconNotify;
};

TEST_F(NotifyIcons, AreLaidOutOnceForABurstOfChanges)
{
    const ValueList layouts = hear("ChangeSittingMsgPos");
    // The two changes lie three frames apart and are followed by one layout, which reports 2 for
    // both icons. Laying out at once would report twice.
    bar.ShowKillRecordIcon();
    frames(3);
    bar.ShowFriendIcon(true);
    frames(3);
    EXPECT_TRUE(layouts.empty());
    frames(5);
    EXPECT_THAT(taken<int32_t>(layouts), ElementsAre(2));
    EXPECT_NE(bar.FriendIcon->localPosition().x, bar.mKillRecord->localPosition().x);
}

TEST_F(NotifyIcons, EachLeadsToItsPanel)
{
    // Notes the arguments of each template loaded; the first of them is the panel's name.
    const List<ValueList> panels = watch("UIManager", "loadTemplate");
    const struct {
        const char *icon, *panel;
        // Whether the icon is still there after the tap.
        bool stays;
    } cases[] = {
        {"FriendIcon", "friendapplypanel", true},
        {"RedPacket", "redpacketpanel", true},
        {"mFlowerNotify", "flowernotifypanel", false},
        {"mGmBtn", "dialogbox", true},
        {"mSingleBtn", "singlepopuppanel", true},
        {"mMarryProposeNotify", "marryproposenotifypanel", true},
        {"mMarryWeddingNotify", "marryweddingnotifypanel", true},
        {"mKillRecord", "killrecordpanel", false},
        {"mFifteenDayNoticeBtn", "fifteendaynotice", true},
    };
    for (const auto& one : cases) {
        bar.ReSetAll();
        // Switches the icon on directly, so a case needs no message and tests the tap alone.
        bar.otherGrid->node()->find(one.icon)->setActive(true);
        panels.clear();
        tapIcon(one.icon);
        // Stops the test here, because the next line reads the first entry.
        ASSERT_EQ(panels.size(), 1) << one.icon;
        EXPECT_EQ(panels[0][0].to<Text>(), one.panel);
        EXPECT_EQ(bool(shown(one.icon)), one.stays) << one.icon;
    }
}

TEST_F(NotifyIcons, AnInvitationWaitsAsAnIconUnlessThePlayerJoinsWhoeverAsks)
{
    const List<ValueList> panels = watch("UIManager", "loadTemplate");
    // An invitation and a wish to join share one icon, which opens a single list.
    reply(Id::S_C_Be_Invite_Group, int64_t(7), 31);
    tell(Id::S_C_Someone_Want_To_Join_Group, int64_t(8));
    tapIcon("mTeamIcon");
    EXPECT_EQ(panels[0][0].to<Text>(), "teamreqlist");

    // The setting belongs to one hero through his name in the key.
    Settings::set("group" + hero().mName, 1);
    reply(Id::S_C_Be_Invite_Group, int64_t(7), 32);
    frames();
    EXPECT_FALSE(shown("mTeamIcon"));
    // The id of the answer is one below that of the invitation. Only 32 is answered: invitation 31
    // came before the setting and is left alone.
    const auto answers = requests(Id::S_C_Agree_Invite_Group - 1);
    ASSERT_EQ(answers.size(), 1);
    EXPECT_EQ(std::get<0>(answers[0].as<int32_t>()), 32);
}

TEST_F(NotifyIcons, ARedPacketShowsByItsReplyOrByItsLinkInTheGuildsChat)
{
    // The tag is found in either case, and the id may be as large as 2000000000, which still fits
    // into 32 bits. Without a closing tag or with letters as the id the result is 0.
    for (const auto& [line, id] :
         {std::pair("[URL=event:redpacket_2000000000_1]8888元[/url]", 2000000000),
          {"[url=event:redpacket_12_1]没有结尾", 0},
          {"[url=event:redpacket_x_1]a[/url]", 0}})
        EXPECT_EQ(bar.GetPackID(line), id) << line;
    reply(Id::cResGuildChat, 0, Text("抢[url=event:redpacket_12_3]红包[/url]"));
    EXPECT_TRUE(shown("RedPacket"));

    for (const auto& [kind, count] : {std::pair(1, 0), {3, 2}, {9, 1}})
        replyToWindow(48, 6, with<RedPacket::Msg_S2C_RedPacket_Have>([&](auto& packets) {
                          packets.nPacketType = kind;
                          packets.nNum = count;
                      }));
    EXPECT_TRUE(shown("ActivityRedPacket"));
    // The packets add up to 3 over all kinds, so the number here is not their plain sum.
    EXPECT_EQ(bar.GetActivityNum(), 1);
}

TEST_F(NotifyIcons, ATradeInvitationLastsFifteenSecondsFromTheLastOneAlsoOnAHiddenScreen)
{
    ui.SetOtherPlayerTradeInviteButton();
    pass(10);
    // Starts the fifteen seconds again. After 24 seconds in all the icon is still there, and it
    // goes 15.5 seconds after the second invitation, although the screen is hidden.
    ui.SetOtherPlayerTradeInviteButton();
    ui.showMainScreen(false);
    pass(14);
    EXPECT_TRUE(bar.mTransactionIcon->active());
    pass(1.5);
    EXPECT_FALSE(bar.mTransactionIcon->active());
}

TEST_F(NotifyIcons, AnAnswerToOneProposalLeavesTheOthersWaiting)
{
    // The hero's own proposal is waiting too, and must not be mistaken for one to refuse.
    replyToWindow(102, 15, with<MarrySystem::S_C_SendProposeInfo>([&](auto& own) {
                      own.RecInfo = proposalOf("me");
                  }));
    receiveProposal("first");
    pass(2);
    receiveProposal("second");
    // The latest proposal is shown first, so the refusal goes to the second suitor.
    tapIcon("mMarryProposeNotify");
    tap("refuse_btn");
    EXPECT_EQ(sent<MarrySystem::C_S_ProposeResult>("marrySystem", 104)->strTargetRoleID, "second");
    // The confirmation names nobody. It may remove the answered proposal only, and the icon stays
    // for the other.
    replyToWindow(102, 16);  // the server confirms the refusal
    EXPECT_TRUE(shown("mMarryProposeNotify"));

    // The first proposal is now more than five seconds old. It is refused without a tap, with
    // result 0, and the icon goes with it.
    pass(3.5);
    const auto refusal = sent<MarrySystem::C_S_ProposeResult>("marrySystem", 104);
    EXPECT_EQ(refusal->strTargetRoleID, "first");
    EXPECT_EQ(refusal->nResult, 0);
    EXPECT_FALSE(shown("mMarryProposeNotify"));
}

TEST_F(NotifyIcons, EachTapShowsAnotherProposalUntilTheirTimeIsUp)
{
    receiveProposal("first");
    receiveProposal("second");
    replyToWindow(102, 15, with<MarrySystem::S_C_SendProposeInfo>([&](auto& own) {
                      own.RecInfo = proposalOf("me");
                  }));
    // The taps go from one waiting proposal to the next, starting with the hero's own, which came
    // last and alone has a button to cancel.
    for (const bool isOwn : {true, false}) {
        tapIcon("mMarryProposeNotify");
        EXPECT_EQ(bool(shown("cancel_btn")), isOwn);
        if (isOwn)
            tap("marryproposenotifypanel/close_btn");
    }
    // When time is up, both suitors are sent a refusal with 104, while the hero's own proposal
    // leads to a single 116. The open panel closes and the stored time is removed.
    pass(5);
    EXPECT_FALSE(shown("marryproposenotifypanel"));
    EXPECT_EQ(requests("marrySystem", 104).size(), 2);
    EXPECT_EQ(requests("marrySystem", 116).size(), 1);
    EXPECT_FALSE(Settings::has("proposalTime"));
}

TEST_F(NotifyIcons, NoRefusalFollowsThePlayersAnswerOrAChangeOfCharacter)
{
    // Three endings before the time is up: an answer by the player, a confirmation without an
    // answer, and a reset of the bar. Each is followed by six seconds, one more than a proposal
    // lasts, so a clock left running would send its refusal.
    receiveProposal("accepted");
    tell(LocalMsgType::UPDATE_MARRY_PROPOSE_NOTIFY, false);
    replyToWindow(102, 16);
    pass(6);
    receiveProposal("withdrawn");
    replyToWindow(102, 16);
    pass(6);
    receiveProposal("left behind");
    bar.ReSetAll();
    pass(6);
    EXPECT_THAT(requests("marrySystem", 104), IsEmpty());
}

TEST_F(NotifyIcons, ADeadPetCountsDownToItsRevival)
{
    reply(Id::cNotifySlaveState, 4);
    EXPECT_EQ(read("PetDeadTimeLabel"), "4s");
    EXPECT_TRUE(GameMsgReceive::mGhostIsDie);
    pass(1.45);
    EXPECT_EQ(read("PetDeadTimeLabel"), "3s");
    // The fill moves more finely than the label: about 2.5 of 4 seconds are left, while the label
    // says 3.
    EXPECT_NEAR(bar.PetDeadFillSprite->fillAmount(), 0.625, 0.03);
    pass(2.7);
    EXPECT_FALSE(shown("PetDeadIcon"));
    reply(Id::cNotifySlaveState, 0);
    EXPECT_FALSE(GameMsgReceive::mGhostIsDie);

    reply(Id::cNotifySlaveState, 9);
    // The reset comes in the middle of a countdown. After another second the label must still be
    // empty, or the old clock would be writing to it.
    bar.ReSetAll();
    pass(1.1);
    EXPECT_FALSE(GameMsgReceive::mGhostIsDie) << "the next hero's pet lives";
    EXPECT_EQ(bar.PetDeadTimeLabel->text(), "");
}

TEST_F(NotifyIcons, OnlyTheFirstWordOnOfflineCombatAfterTheEntryShowsItsIcon)
{
    const auto usedUp = make<Plugin::Msg_S2C_Hook_Send_Info>();
    // Throws away the requests made so far, so that the count below starts at zero.
    requests();
    tell(LocalMsgType::ENTER_GAME_OVER);
    replyToWindow(57, 2, usedUp);
    EXPECT_EQ(requests("plugin", 105).size(), 1);
    EXPECT_TRUE(shown("mGuaji"));
    // The same message again, without a new entry to the game, must not bring the icon back.
    bar.ReSetAll();
    replyToWindow(57, 2, usedUp);
    EXPECT_FALSE(shown("mGuaji"));
}

TEST_F(NotifyIcons, ABagWithFewerThanSixFreeSlotsWarnsAlsoIfTheScreenWasHiddenMeanwhile)
{
    constexpr int32_t mountBag = 10000, shieldBag = 22000;
    // Fills the first slots and empties the rest up to 120, as the hero may hold items from the
    // call before. One notice for the bag's first position is enough to have it counted again.
    const auto fill = [&](int32_t bag, int32_t count) {
        for (int32_t slot = 0; slot < 120; ++slot)
            if (slot < count)
                hero().mItems.set(bag + slot, make<InterMsg::InterItem>());
            else
                hero().mItems.remove(bag + slot);
        tell(Id::cNotifyItemChange,
             ValueMap{{"position", bag}, {"clientmsg", 0}, {"show_flags", 0}, {"typeID", 0}});
    };
    // 115 of 120 leaves five free slots, one too few. The count comes about a second later, while
    // the screen is hidden, and its icons must be there when the screen returns.
    fill(mountBag, 115);
    fill(shieldBag, 115);
    ui.showMainScreen(false);
    pass(1.2);
    ui.showMainScreen(true);
    EXPECT_FALSE(shown("bagFull_410")) << "the soul rings' bag has the same positions";

    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tapIcon("bagFull_200");
    tapIcon("bagFull_411");
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("1235 1"), StartsWith("1335 1")));
    // Six free slots are just enough, so the warning goes.
    fill(mountBag, 114);
    pass(1.2);
    EXPECT_FALSE(shown("bagFull_200"));
}

TEST_F(NotifyIcons, TheNextHeroHasNoPacketOfTheLastOneAndTheSameView)
{
    LittleChatPanelData& box = *LittleChatPanelData::Instance;
    box.SetCameraMode();
    replyToWindow(2009, 16,
                  with<Misc::S_C_OnlineRedPackageIcon>([](auto& packet) { packet.nState = 1; }));
    EXPECT_TRUE(box.onlineRedPackage_btn->active());
    // The reset takes the packet away but keeps the chosen view. Only the return to the login
    // gives the view up.
    tell(LocalMsgType::ResetGameData);
    EXPECT_FALSE(box.onlineRedPackage_btn->active());
    EXPECT_TRUE(box.is2DCameraMode);
    tell(LocalMsgType::BACKLOGIN, false);
    EXPECT_FALSE(box.is2DCameraMode);
}

TEST_F(NotifyIcons, GoWhenAnotherHeroCameInTheEnd)
{
    bar.ShowKillRecordIcon();
    // Loading the same hero again keeps his icons. The role's id decides, and once it differs the
    // bar is cleared.
    tell(Id::cNotifyCharacterLoad, client->mMainCharacter);
    EXPECT_TRUE(shown("mKillRecord"));
    ++hero().roleID;
    tell(Id::cNotifyCharacterLoad, client->mMainCharacter);
    EXPECT_FALSE(shown("mKillRecord"));
}

TEST_F(NotifyIcons, MakeRoomForTheHornsLinesWhichComeInTheirOrder)
{
    const auto barHeight = [&] { return bar.otherGrid->node()->localPosition().y; };
    // All three lines arrive at once and have to queue. Each stays for ten seconds, and a tenth
    // more brings the next one.
    for (const char* words : {"一", "二", "三"})
        client->SetLabaChat({{"playerName", "甲"}, {"msg", words}});
    for (const char* line : {"甲：一", "甲：二", "甲：三"}) {
        EXPECT_EQ(read("mMsgLab"), line);
        // The bar keeps its raised place from line to line, without dropping in between.
        EXPECT_EQ(barHeight(), 93);
        pass(10.1);
    }
    EXPECT_FALSE(shown("mMsgLab"));
    // With the horn silent again, the bar follows the size of the chat box.
    tell(LocalMsgType::LITTLECHATSIZECHANGE, -91);
    EXPECT_EQ(barHeight(), 2);
}

}
