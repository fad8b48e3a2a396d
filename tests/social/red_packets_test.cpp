/*
 * Checks the red packet panels, the envelope that opens over them and the marks that packets leave
 * in the chat. The server is silenced, so the fixture plays its part: helpers build messages and
 * hand them to the windows under module 48, while the requests that a tap causes are read back
 * under "red_packet". Reading requests also removes them, which is why several tests call
 * requests() merely to start counting from zero. Orders that a real server would seldom produce,
 * such as late, unasked or swapped answers, can thus be played at will.
 */
#include "engine/widgets/label.h"
#include "messages/RedPacket.h"
#include "protocol/records/chat.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/tour/finger.h"
#include "social/chat/chat_markup.h"
#include "social/red_packets/red_packet_ctrl_logic.h"
#include "tables/red_packet_descDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using sandbox::LuckyPacketServer;
using sandbox::PeopleServer;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct RedPackets : Playing {
    RedPackets() { silenceServer(); }

    static Ref<RedPacket::sRedPacketPlayerInfo> somebody(const Text& name)
    {
        const auto player = make<RedPacket::sRedPacketPlayerInfo>();
        player->strPlayerName = name;
        return player;
    }
    // One packet as the list message tells it. A packet with none left and one that the player has
    // taken from are different cases, and the panel sorts them apart.
    struct Shown {
        int32_t id, left;
        bool isTaken;
        int32_t time;
        Text greeting;
    };
    // Sends a whole list; the kind is written into the list and into each packet. Without grabs
    // the field nLeftTime isn't touched, so passing 0 is a statement of its own: the player has no
    // grabs left.
    void list(int32_t kind, const std::vector<Shown>& packets, std::optional<int32_t> grabs = {})
    {
        const auto list = make<RedPacket::Msg_S2C_RedPacket_Answer_List>();
        list->nPacketType = kind;
        if (grabs)
            list->nLeftTime = *grabs;
        for (const Shown& shown : packets) {
            const auto packet = make<RedPacket::sRedPacketMainInfo>();
            packet->nPacketID = shown.id;
            packet->nPacketType = kind;
            packet->nRemainCount = shown.left;
            packet->bGet = shown.isTaken;
            packet->nTime = shown.time;
            packet->strContent = shown.greeting;
            list->packetList.add(packet);
        }
        replyToWindow(48, 1, list);
    }
    // With 0 diamonds nMoney stays unset, which stands for a packet that gave the player nothing.
    void outcome(int32_t packet, int32_t diamonds)
    {
        const auto outcome = make<RedPacket::Msg_S2C_RedPacket_Answer_Get>();
        outcome->nPacketID = packet;
        if (diamonds > 0)
            outcome->nMoney = diamonds;
        replyToWindow(48, 3, outcome);
        pass(0.3);  // until the packet has opened
    }
    // The first share is also reported as the player's own, so shares must not be empty. The
    // message names the sender but no packet id is set, so the receiver can't tell by an id which
    // packet it belongs to.
    void history(const Text& sender, std::vector<int32_t> shares)
    {
        const auto history = make<RedPacket::Msg_S2C_RedPacket_Answer_History>();
        history->strSenderName = sender;
        history->nSelfMoney = shares[0];
        for (const int32_t diamonds : shares) {
            const auto share = make<RedPacket::sRedPacketSubInfo>();
            share->nMoney = diamonds;
            share->playerInfo.add(somebody("甲"));
            history->subList.add(share);
        }
        replyToWindow(48, 4, history);
    }
    // Returns the packet ids of the grabs since the last reading, in the order of sending. A
    // second call sees only newer ones.
    std::vector<int32_t> grabbed()
    {
        std::vector<int32_t> packets;
        for (const sandbox::Request& request : requests("red_packet", 103))
            packets.push_back(
                request.message<RedPacket::Msg_C2S_RedPacket_Notify_Get>()->nPacketID);
        return packets;
    }
};

TEST_F(RedPackets, AreListedAsOneWantsThemAndGrabbedOnce)
{
    openPanel("redpacketpanel", "3");
    frames();
    requests();
    list(3, {{1, 3, false, 100, "甲"},
             {2, 0, false, 300, "乙"},
             {3, 2, true, 200, "丙"},
             {4, 5, false, 50, "丁"}});
    Lines greetings;
    for (const Ref<Node>& row : sandbox::Finger::allShown("packet_grid/content_lbl"))
        greetings.push_back(row->component<Label>()->text());
    // Packets that can still be grabbed lead, the newer first: 1 (time 100), then 4 (time 50). The
    // one already taken from follows, and the empty one is last although its time, 300, is the
    // latest.
    EXPECT_THAT(greetings, ElementsAre("甲", "丁", "丙", "乙"));

    tap("packet_grid/4/ground");
    tap("packet_grid/4/ground");
    EXPECT_THAT(grabbed(), ElementsAre(4));
    tap("packet_grid/3/ground");
    EXPECT_THAT(grabbed(), IsEmpty()) << "he has a share of it";
    // Three taps have made one grab and two requests for a history: a packet that was grabbed or
    // taken from is looked into and not grabbed again.
    EXPECT_EQ(requests("red_packet", 104).size(), 2);
}

TEST_F(RedPackets, OfTheWorldEndWithTheDay)
{
    openPanel("redpacketpanel", "2");
    // The panel was opened for kind 2, so a list of kind 1 must not fill it.
    list(1, {{1, 3, false, 100, "late, of another kind"}});
    EXPECT_FALSE(shown("packet_grid/name_lbl"));
    list(2, {{2, 3, false, 100, "福"}}, 0);
    frames();
    tap("packet_grid/2/ground");
    // No grabs are left, and the tap sends neither a grab nor a request for the history.
    EXPECT_THAT(grabbed(), IsEmpty());
    EXPECT_THAT(requests("red_packet", 104), IsEmpty());
    hero().mVip = 0;  // the player has no VIP membership, whatever his grade
    hero().mVipLevel = 3;
    list(2, {}, 0);
    // The grade of 3 must not count while mVip is 0, so the hint is the one for a player without
    // membership.
    EXPECT_THAT(read("Tips2"), testing::HasSubstr(Global::GetTip("R_P_L_L_11115")));
    requests();
    // The panel is still open at midnight and has to send request 100 by itself, and just once.
    passMidnight();
    EXPECT_EQ(requests("red_packet", 100).size(), 1);
}

TEST_F(RedPackets, OpenOnlyTheOneThatWasTappedLast)
{
    const auto control = ModelManager::Get<LogicLibrary::RedPacketCtrlLogic>();
    control->Open(7);
    control->Open(8);
    EXPECT_THAT(grabbed(), ElementsAre(7, 8));
    // Both packets were grabbed, but the envelope belongs to 8 by now. What comes for 7 must not
    // show up in it, neither the diamonds nor the history.
    outcome(7, 70);
    history("甲", {70});
    EXPECT_FALSE(shown("redpacketctrl/GetDiamond"));
    EXPECT_FALSE(shown("redpacketctrl/NameLabel"));
    outcome(8, 80);
    EXPECT_EQ(read("redpacketctrl/GetDiamond"), "80");
    requests();
    tap("redpacketctrl/check_btn");
    // The history that is asked for is that of the packet on show, not of the first one opened.
    EXPECT_EQ(sent<RedPacket::Msg_C2S_RedPacket_Notify_History>("red_packet", 104)->nPacketID, 8);

    tap("redpacketctrl/close_btn");
    history("乙", {80});
    EXPECT_FALSE(shown("redpacketctrl/NameLabel")) << "he has closed it";
}

TEST_F(RedPackets, ShowWhatTheServerTellsInAnyOrderAndUnasked)
{
    const auto control = ModelManager::Get<LogicLibrary::RedPacketCtrlLogic>();
    // Runs twice so that the second packet meets whatever state closing the first has left behind.
    for (const int32_t opened : {6, 7}) {
        control->Open(opened);
        history("甲", {70});  // of a packet that he has opened before, there is no outcome
        EXPECT_TRUE(shown("redpacketctrl/NameLabel"));
        tap("redpacketctrl/close_btn");
    }
    control->Open(4);
    control->Open(5);
    // The two histories answer the two openings in turn, and the envelope has to end with the
    // second one's sender.
    history("乙", {40});
    history("丙", {50});
    EXPECT_EQ(read("redpacketctrl/NameLabel"), "丙的红包");
    tap("redpacketctrl/close_btn");
    control->AskHistory(8);  // an empty one
    pass(3);
    // Nobody has opened 9, and the question about 8 was never answered. The outcome must still be
    // shown; a wait for 8 may not block it.
    outcome(9, 90);
    EXPECT_EQ(read("redpacketctrl/GetDiamond"), "90");
}

TEST_F(RedPackets, AreMarkedInTheChatThatIsReadLater)
{
    // The text of 120 begins with that of 12, so the search for packet 12 has to compare the whole
    // id. The last number of the link is the mark: 0 turns into 1 for the packet whose outcome has
    // come.
    for (const int32_t packet : {120, 12}) {
        const auto line = make<ChatItemParam>();
        line->msg = fmt::format("[url=event:redpacket_{}_5_0]x[/url]", packet);
        Global::GongHuiChatList.add(line);
    }
    outcome(12, 0);
    EXPECT_EQ(Global::GongHuiChatList[0]->msg, "[url=event:redpacket_120_5_0]x[/url]");
    EXPECT_EQ(Global::GongHuiChatList[1]->msg, "[url=event:redpacket_12_5_1]x[/url]");
    // The player won nothing and had no envelope open, so the line is marked without anything
    // popping up.
    EXPECT_FALSE(shown("redpacketctrl/GetDiamond"));
}

TEST_F(RedPackets, GreetInTheChatAsInTheirList)
{
    part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院");
    part<LuckyPacketServer>().put(LuckyPacketServer::OfGuild, 60, 2, "", &*session().role);
    frames();
    // The link in the chat carries a key and not the words. The key leads through the description
    // table to the greeting, which has to be the same as tip s_10.
    const auto link = chat::redPacketIn(Global::GongHuiChatList.back()->msg);
    ASSERT_TRUE(link);
    EXPECT_EQ(JsonDB::Get_red_packet_descDB(link->description)->_content, Global::GetTip("s_10"));
}

TEST_F(RedPackets, ShareTheirEnvelopeWithMines)
{
    int taken = 0;
    // Opens the envelope with winnings of a mine. The callback counts how often the reward is
    // taken, which tells whether a later tap still reaches the mine.
    const auto reward = [&](const Text& won, int32_t rate) {
        MsgDispatch::SendMsg(
            "RedPacketCtrl_ShowSlaveMineReward",
            ValueMap{{"action", Callback<>([&] { ++taken; })}, {"msg", won}, {"rate", rate}}, true);
        pass(0.3);
    };
    reward("19009;500", 3);
    EXPECT_EQ(read("redpacketctrl/GetDiamond"), "500x3");
    tap("redpacketctrl/take_btn");
    EXPECT_EQ(taken, 1);

    // With a rate of 1 no factor is printed, and 10001 is cut down to whole units of 万, that is 1.
    reward("19009;10001", 1);
    EXPECT_EQ(read("redpacketctrl/GetDiamond"), "1万");
    // A red packet takes over the envelope while the mine's reward hasn't been taken. The button
    // must now ask for the history, and the mine's callback has to stay uncalled.
    outcome(5, 50);
    requests();
    tap("redpacketctrl/check_btn");
    EXPECT_EQ(taken, 1);
    EXPECT_EQ(requests("red_packet", 104).size(), 1);
}

TEST_F(RedPackets, NameTheirExpertsOrNobody)
{
    openPanel("redpacketexpert");
    frames();
    const auto ranking = make<RedPacket::Msg_S2C_RedPacket_Answer_Rank_Info>();
    // The places come out of order, category 2 has no player and 3 isn't mentioned at all. Two
    // hints in place of names are expected.
    for (const int32_t category : {0, 4, 1, 2}) {
        const auto place = make<RedPacket::sRedPacketRankInfo>();
        place->nType = category;
        place->nValue = 123456;
        if (category != 2)
            place->playerInfo.add(somebody("第" + std::to_string(category)));
        ranking->rankList.add(place);
    }
    replyToWindow(48, 2, ranking);
    EXPECT_TRUE(shown("redpacketplace/第1"));
    // 123456 is cut to whole 万: 12, without rounding or a remainder.
    EXPECT_EQ(read("redpacketplace/num_lbl"), "12万");
    EXPECT_EQ(sandbox::Finger::allShown("redpacketplace/TipLabel").size(), 2);
}

TEST_F(RedPackets, AreSentOnceWithADiamondInEachShare)
{
    hero().mDiamond = 5;
    openPanel("sendredpacket", 3);
    frames();
    requests();
    tap("send_btn");
    EXPECT_THAT(requests("red_packet", 102), IsEmpty()) << "nothing is filled in";
    tap("sendredpacket/sum");
    MsgDispatch::SendMsg("Numkeyboard_CompleteEnter", 2, true);
    UIManager::Close("numkeyboard");
    frames();
    // The total was entered as 2, and three taps raise the number of shares to 3. Each share needs
    // a diamond, so the total is lifted to 3, which the 5 diamonds of the hero cover.
    for (int more = 0; more < 3; ++more)
        tap("sendredpacket/jia");
    EXPECT_EQ(read("sendredpacket/totalMoney"), "3");
    // Eleven characters are typed, and only the first ten may be sent.
    type("packDesp", "一二三四五六七八九十多");
    tap("send_btn");
    pass(3);
    // The silent server hasn't answered the first sending, so this tap must not send the packet
    // again.
    tap("send_btn");
    const auto packet = sent<RedPacket::Msg_C2S_RedPacket_Notify_Add>("red_packet", 102);
    EXPECT_EQ(packet->nPacketType, 3);
    EXPECT_EQ(packet->nCount, 3);
    EXPECT_EQ(packet->nTotalMoney, 3);
    EXPECT_EQ(packet->strContent, "一二三四五六七八九十");

    const auto result = make<RedPacket::Msg_S2C_RedPacket_Add_Result>();
    // The result has no success set yet: the panel stays open so that the player can try again.
    replyToWindow(48, 5, result);
    EXPECT_TRUE(shown("sendredpacket/send_btn"));
    result->bSuccess = true;
    replyToWindow(48, 5, result);
    EXPECT_FALSE(shown("sendredpacket/send_btn"));

    // A fresh panel has sent nothing, so the success that arrives belongs to the closed one and
    // may not close this one.
    openPanel("sendredpacket", 3);
    replyToWindow(48, 5, result);
    EXPECT_TRUE(shown("sendredpacket/send_btn")) << "it was for the former one";
}

}
