/*
 * Follows chat lines both ways: from a server message to what the player reads, and from his
 * typing to the request that goes out. Incoming lines are handed to the session, filed in the
 * global list of their channel, and read back from the little box or from the rows of the chat
 * panel. Outgoing ones are typed and tapped and then compared with the recorded requests. The
 * fixture's panel and logic are set by openPanel alone, so it has to run before anything that uses
 * them, and again once the panel was closed. Two tests at the top check the markup functions
 * without playing.
 */
#include "tests/kit/playing.h"

#include "actors/hero/player3d_main.h"
#include "core/events/event_ids.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/render/text_layout.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/little_chat.h"
#include "messages/CommonSpace.h"
#include "messages/NpcContentSpace.h"
#include "messages/RedPacket.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "social/chat/chat_markup.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/chat_panel/chat_panel_logic.h"
#include "social/friends/friend_chat_param.h"
#include "social/horn/chat_horn_panel_data.h"
#include "tests/kit/double_tap.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

using LogicLibrary::ChatPanelLogic;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The count is tested before each step, so zero or a negative number gives an empty text.
Text repeated(const Text& piece, int times)
{
    Text text;
    while (times-- > 0)
        text += piece;
    return text;
}

TEST(ChatMarkup, TheServersMarksBecomeLinksAndColours)
{
    // Each row holds a function, its input and the text that must come out; one signature lets
    // them share a loop. Input that makes no whole mark has to come back unchanged, such as a
    // closing mark before its opening one, or a name that is nothing but a number in brackets. In
    // the ItmeFilter row the Bow link at the end takes the place of the ## mark and also stays
    // where it was.
    const struct {
        Text (*rewrite)(const Text&);
        Text from, to;
    } cases[] = {
        {ChatMessage::FormatNameArea, "[name]Ann(12)[#] waves", "Ann waves"},
        {ChatMessage::FormatNameArea, "[name](5)[#]", "[name](5)[#]"},
        {ChatMessage::BuildPlayerName, "a[name]Tom[/name]b",
         "a[url=event:local_name_Tom][00FF00][Tom][-][/url]b"},
        {ChatMessage::BuildPlayerName, "[/name] and [name]X", "[/name] and [name]X"},
        {ChatMessage::BuildItem, "##x####Sword:4##",
         "##x##[url=event:local_tipitm_Sword][FF8400]Sword[-][/url]"},
        {ChatMessage::BuildItem, "##a:b:3##", "[url=event:local_tipitm_a][FFFFFF]a[-][/url]"},
        {ChatMessage::ItmeFilter, "a##1,x## [url=event:local_tipitm_Bow,7,2]",
         "a[url=event:local_tipitm_Bow,7,2][00B1FF]Bow[-][/url] [url=event:local_tipitm_Bow,7,2]"},
        {ChatMessage::TipStringHander, "<font color='#ff0000'>a</font><br>b", "[ff0000]a\nb"},
        {chat::withRedPacketState, "[url=event:redpacket_5_9]x", "[url=event:redpacket_5_9_0]x"},
    };
    for (const auto& one : cases)
        EXPECT_EQ(one.rewrite(one.from), one.to);
    // Three opening marks meet twenty closing ones. The input has 18 + 140 = 158 characters, so
    // the limit keeps the result below twice that size, however the marks might be paired.
    EXPECT_LT(ChatMessage::BuildPlayerName(repeated("[name]", 3) + repeated("[/name]", 20)).size(),
              300);
}

TEST(ChatMarkup, VoicesAndEmoticonsAreCounted)
{
    // The first field after soundKey is the length in seconds and the second is the key; words in
    // front do not matter.
    EXPECT_EQ(chat::voiceIn("#1$ soundKey#12#abc#")->key, "abc");
    // A length that is no number counts as 0, and the voice itself is still found.
    EXPECT_EQ(chat::voiceIn("soundKey#x#abc#")->seconds, 0);
    // Lengths are capped at 300, and the closing # may be missing.
    EXPECT_EQ(chat::voiceIn("soundKey#2147483647#abc")->seconds, 300);
    // No key, an empty key and a key with a path in it all mean that there is no voice.
    for (const char* words : {"soundKey#12", "soundKey#12#", "soundKey#12#a/../b#"})
        EXPECT_FALSE(chat::voiceIn(words)) << words;
    // Four whole emoticons are allowed and a fifth is too many. The tail must therefore add
    // nothing to the count: #12345$ has too many digits, #$ has none, and #1 is not closed.
    EXPECT_FALSE(chat::hasTooManyEmoticons(repeated("#12$", 4) + "#12345$#$#1"));
    EXPECT_TRUE(chat::hasTooManyEmoticons(repeated("#12$", 5)));
}

struct Chat : Playing {
    ChatMessage& model() const { return *Global::uiMsgReceive->_ChatMessage; }
    // The inactive rows are dropped from a clone, so the box keeps its own list as it is. At least
    // one row must be active, because back() is called without asking.
    ChatText& newestInBox() const
    {
        const auto rows = model().ChatTextList.clone();
        rows.removeIf([](const auto& row) { return !row->node()->active(); });
        return *rows.back();
    }
    // Comes in as a world line of role 8, Bob, with VIP level 3, job 101, title 204, level 31 and
    // gender 201. Tests below compare against these numbers, so change them together. No frames
    // pass here; hearLine adds them.
    void say(const Text& line, int32_t flag = 0) const
    {
        session().reply(Id::cNotifyWorldChat, uint32_t(7), int64_t(8), 3, 101, 204, 31, Text("Bob"),
                        line, flag, 0, 0, 0, 201);
    }
    void hearLine(const Text& line, int32_t flag = 0) const
    {
        say(line, flag);
        frames();
    }
    // Sends the whole range first and waits afterwards. The last number was sent last, so once it
    // is the newest in the world list the others have been filed before it.
    void hearNumbers(int from, int to) const
    {
        for (int number = from; number <= to; ++number)
            say(std::to_string(number));
        until([&] {
            return Global::ShiJieChatList.size() > 0 &&
                   Global::ShiJieChatList.back()->msg == std::to_string(to);
        });
    }
    // Takes a tab, not a panel's name: within this fixture it hides any other openPanel. The tabs
    // used below are "0" for the general one, "1" for the world and "6" for notices. Each call
    // replaces both references, which otherwise go on pointing to the panel opened before.
    void openPanel(const char* tab)
    {
        panel = open<ChatPanelData>("chatpanel", ValueMap{{"way", tab}});
        pass(0.5);
        logic = panel->GetLogic<ChatPanelLogic>();
    }
    // Opens the conversation with role 8, the same one who speaks in the private lines below, so
    // that those lines appear in it.
    static void openPrivateChat()
    {
        SystemOpenUtil::OpenPanel(
            FunctionId::privateChat,
            ValueMap{{"ullRoleID", int64_t(8)}, {"name", "Bob"}, {"title", 0}, {"level", 31}});
        pass(0.5);
    }
    // Returns the numbers of the first and last line as "165-200", or "torn" if one is missing.
    Text window() const
    {
        // stoi throws on a text that does not begin with a number, so window is of use only while
        // every row holds a line from hearNumbers. There must also be at least one row.
        const auto number = [&](int row) {
            return std::stoi(logic->mRows[row]->mCurChatParam->msg);
        };
        for (int row = 1; row < logic->mRows.size(); ++row)
            if (number(row) != number(row - 1) + 1)
                return "torn";
        return std::to_string(number(0)) + "-" + std::to_string(number(logic->mRows.size() - 1));
    }
    // A share of 0 is the end with the older lines and 1 the end with the newer ones. dragFinished
    // has to follow, as it would when a finger lets go; the list tests below expect the rows to
    // have moved on to other lines by then.
    void scrollTo(float share) const
    {
        panel->mMsgItemList->setOffset({0, share});
        panel->mMsgItemList->dragFinished();
    }

    Ref<ChatPanelData> panel;
    Ref<ChatPanelLogic> logic;
};

TEST_F(Chat, ALineIsFiledInItsChannelsAndShownUnlessTheBoxIsToldNotTo)
{
    hearLine("hello");
    const ChatItemParam& line = *Global::ShiJieChatList.back();
    // A world line belongs to its own tab, 1, and to the general tab, 0.
    EXPECT_THAT(line.showTypes.view(), ElementsAre(1, 0));
    EXPECT_THAT(
        (std::array{int32_t(line.roleid), line.vipLv, line.job, line.title, line.level, line.sex}),
        ElementsAre(8, 3, 101, 204, 31, 201));
    EXPECT_EQ(read(newestInBox().label->node()), "[世界]Bob：hello");

    Settings::set("little_chat_world", 0);
    // Said with flag 1 while the world is switched off for the box, the line is filed under tab 0
    // alone. So hello stays the only line of the world and the newest in the box.
    hearLine("quiet", 1);
    EXPECT_THAT(Global::ZongHeChatList.back()->showTypes.view(), ElementsAre(0));
    EXPECT_EQ(Global::ShiJieChatList.size(), 1);
    EXPECT_EQ(read(newestInBox().label->node()), "[世界]Bob：hello");

    const Ref<Node> redPoint = LittleChatPanelData::Instance->chatRedPoint;
    // This message brings back what the player said himself: it stands on the right, lights no red
    // point, and a voice in it is not new. The same channel through cNotifyGuildChat, spoken by
    // role 8, does light the point.
    reply(Id::cResGuildChat, 0, Text("mine"));
    EXPECT_TRUE(Global::GongHuiChatList.back()->isRight);
    EXPECT_FALSE(redPoint->active());
    reply(Id::cResGuildChat, 0, Text("soundKey#4#k#"));
    EXPECT_FALSE(Global::GongHuiChatList.back()->isNewSound) << "he has heard himself";
    reply(Id::cNotifyGuildChat, int64_t(8), Text("Bob"), 0, 101, 0, 31, Text("his"), 0, 0, 0, 201);
    EXPECT_TRUE(redPoint->active());

    // The 4 in the text becomes soundTime. A private line also enters its speaker in mListPrivate
    // under his role, with what is needed to show him there later.
    reply(Id::cNotifyPrivateChat, uint32_t(7), int64_t(8), Text("Bob"), 0, 101, 0, 31,
          Text("soundKey#4#k#"), 0, 0, 0, 201);
    EXPECT_EQ(Global::PrivateChatDic.at(8).back()->soundTime, 4);
    EXPECT_TRUE(Global::PrivateChatDic.at(8).back()->isNewSound);
    EXPECT_EQ(hero().mListPrivate.at(8).at("name"), Value("Bob"));
    EXPECT_EQ(hero().mListPrivate.at(8).at("gender"), Value(201)) << "his portrait needs it";
}

// A hostile player sends such a line. Without the cut, every reader's client would look for marks
// in it for ten seconds.
TEST_F(Chat, ALineIsCutBeforeItsMarksAreRead)
{
    constexpr size_t longest = 1024;
    // The item link stands behind 60,000 characters of ## marks, far beyond the limit, and the
    // names make 45,000 characters.
    const Text items = repeated("##1", 20'000) + " [url=event:local_tipitm_Bow,7,2]",
               names = repeated("[name]", 5'000) + repeated("[#]", 5'000);
    hearLine(items);
    // Exactly the limit, because the cut removes the link at the end and leaves nothing to put in
    // place of the ## marks. The lines of names may lose marks after the cut and come out shorter,
    // hence only an upper bound for them.
    EXPECT_EQ(Global::ShiJieChatList.back()->msg.size(), longest);
    reply(Id::cNotifyPrivateChat, uint32_t(7), int64_t(8), Text("Bob"), 0, 101, 0, 31, names, 0, 0,
          0, 201);
    EXPECT_LE(Global::PrivateChatDic.at(8).back()->msg.size(), longest);
    reply(Id::cNotifyAlert, 0, 1, names);
    EXPECT_LE(Global::XiTongChatList.back()->msg.size(), longest);
}

TEST_F(Chat, ANoticeGoesWhereItsCodesSay)
{
    const ValueList filed = hear("ChatPanel_SendMsg"), tasks = hear(LocalMsgType::ADDTASKTIPS),
                    activities = hear(LocalMsgType::ADDACTIVITYTIPS);
    model().isTreeDoAnim = true;
    // An outcome is written as the tabs under which the line was filed, in order, then t for a
    // task tip, a for an activity tip and f for a floating message. So "0t" is tab 0 and one task
    // tip, and "10a" is tabs 1 and 0, not ten, with one activity tip. Code 1000 leaves none of
    // these traces, since it sends a barrage. A code such as -9 ends in tab 6 like code 0.
    const struct {
        int32_t lv, flags;
        Text outcome;
    } cases[] = {
        {0, 1, "6"},    {1, 3, "0t"},     {11, 4, "tt"},      {100, 0, "f"},    {999, 0, "6f"},
        {1000, 10, ""}, {10000, 2, "4a"}, {10000, 13, "10a"}, {10000, 10, "6"}, {-9, 2, "6"},
    };
    for (const auto& [lv, flags, expected] : cases) {
        // The heard lists are emptied by taken, but tipMess keeps its messages, so it has to be
        // cleared before each case.
        model().tipMess.clear();
        reply(Id::cNotifyAlert, lv, flags, Text("news"));
        Text outcome;
        for (const auto& line : taken<Ref<ChatItemParam>>(filed))
            for (const int32_t tab : line->showTypes)
                outcome += std::to_string(tab);
        outcome += Text(taken<Value>(tasks).size(), 't') +
                   Text(taken<Value>(activities).size(), 'a') +
                   Text(size_t(model().tipMess.size()), 'f');
        EXPECT_EQ(outcome, expected) << lv << " " << flags;
    }
}

TEST_F(Chat, GainsRiseOneAfterTheOther)
{
    // The last of the three calls has show 0 and must add nothing: while the gain with x5 is up, a
    // single message waits behind it.
    model().GetMoneyMessage({{"gold_change", 100}, {"diamond_change", 5}});
    model().GetMoneyMessage({{"gold_change", 7}});
    model().GetMoneyMessage({{"gold_change", 9}, {"show", 0}});
    ASSERT_TRUE(until([&] { return bool(shown("TipPanel/Label")); }));
    EXPECT_THAT(read("TipPanel/Label"), HasSubstr("x5"));
    EXPECT_EQ(model().tipMess.size(), 1);
    pass(3);
    EXPECT_EQ(model().TipPanel->childCount(), 0);
}

TEST_F(Chat, GainsWaitWhileAQuestionIsOpen)
{
    ask("买吗？", [] {});
    frames(2);
    model().GetMoneyMessage({{"gold_change", 100}});
    // Long enough for a gain to rise if nothing held it back. The same gain then appears once the
    // question is cancelled, so it was kept waiting and not dropped.
    pass(2);
    EXPECT_FALSE(shown("TipPanel/Label"));
    tap("取消");
    EXPECT_TRUE(until([&] { return bool(shown("TipPanel/Label")); }));
}

TEST_F(Chat, ARefusalComesBeforeGainsThatHaveWaited)
{
    // Forty gains and two refusals are more than the 32 that may wait. The refusals go to the
    // front in the order they came, which leaves 30 places for gains. The oldest gains give way,
    // so x11 to x40 remain.
    for (int gain = 1; gain <= 40; ++gain)
        model().GetMoneyMessage({{"gold_change", gain}});
    for (const char* words : {"背包已满", "等级不足"}) {
        const auto refusal = make<MessageTip>();
        refusal->mMessage = words;
        model().AddtipMess(refusal);
    }
    const List<Ref<MessageTip>>& waiting = model().tipMess;
    ASSERT_EQ(waiting.size(), 32);
    EXPECT_EQ(waiting[0]->mMessage, "背包已满");
    EXPECT_EQ(waiting[1]->mMessage, "等级不足");
    EXPECT_THAT(waiting[2]->mMessage, HasSubstr("x11"));
    EXPECT_THAT(waiting.back()->mMessage, HasSubstr("x40"));
}

TEST_F(Chat, ALinkThatActsRunsOnlyFromTheSystemsLines)
{
    // Records the links that are run instead of letting them act, so that the test can count them.
    const Ref<Calls> runs = replace("XmlDataParse", "ParseLinkText");
    const Text words = repeated("点", 9);
    // Taps the newest line once in the little box and once in the panel, and returns what ran. Two
    // calls mean that both places ran the link, none that neither did. The exchange empties the
    // record, so each use counts from zero.
    const auto tapBoth = [&](const char* tab) {
        tap(newestInBox().label->node());
        UIManager::Close("chatpanel");  // opened by a tap on a line without links
        frames();
        openPanel(tab);
        // Centred, the words lie in the middle of the row, where the tap must meet them.
        logic->mRows.back()->mMsg->setAlignment(Alignment::Centre);
        tap(logic->mRows.back()->mMsg->node());
        UIManager::Close("chatpanel");
        frames();
        return std::exchange(runs->made, {});
    };
    // The same acting link in three spellings: masked, broken up by a number in brackets whose
    // removal would restore [url=, and plain. From a player none of them may run.
    for (const char* opening : {"[***=", "[u(1)rl=", "[url="}) {
        hearLine(opening + ("event:urllink_evil]" + words));
        EXPECT_THAT(tapBoth("1"), IsEmpty()) << opening;
    }
    // A link to a name only shows something, so it runs from a player's line as well. This also
    // proves that the taps above did reach their links.
    hearLine("[***=event:local_name_Ann]" + words);
    EXPECT_EQ(tapBoth("1").size(), 2);
    const Text news = "[url=event:urllink_news]" + words;
    reply(Id::cNotifyAlert, 0, 1, news + words.substr(9));
    EXPECT_EQ(tapBoth("6").size(), 2);
    // Speaker 0 with an empty name is the server itself, so its link runs although the line stands
    // among those of the world.
    reply(Id::cNotifyWorldChat, uint32_t(0), int64_t(0), 0, 0, 0, 0, Text(), news, 0, 0, 0, 0, 0);
    EXPECT_EQ(tapBoth("1").size(), 2) << "the server's own line among those of the world";
}

TEST_F(Chat, TheNameBeforeALineInTheBoxOpensItsSpeakersCard)
{
    const Ref<Calls> cards = replace("UIMsgReceive", "ShowPlayerAttribute");
    hearLine("hello");
    // Only Bob has spoken the line, so Ann's name opens nothing. The link carries just a name; the
    // role 8 in the card's arguments must come from the line that was tapped.
    for (const char* name : {"Ann", "Bob"})
        model().HadleLink(Text("event:local_name_") + name, &newestInBox());
    ASSERT_EQ(cards->made.size(), 1);
    EXPECT_EQ(cards->arguments.back().to<ValueMap>().at("ullRoleID"), Value(int64_t(8)));
}

TEST_F(Chat, OnlyALinkInTheBoxMakesHimStandUp)
{
    const Text line = "[***=event:local_name_Ann]" + repeated("点", 9);
    hearLine(line);
    openPanel("1");
    logic->mRows.back()->mMsg->setAlignment(Alignment::Centre);
    // Set by hand, the flag must survive a tap on a link in the panel and one in the private chat.
    // The tap in the box then clears it, which shows that a link of this kind can do so at all.
    DisplayMap::mIsSitting = true;
    tap(logic->mRows.back()->mMsg->node());
    EXPECT_TRUE(DisplayMap::mIsSitting);

    openPrivateChat();
    reply(Id::cNotifyPrivateChat, uint32_t(7), int64_t(8), Text("Bob"), 0, 101, 0, 31,
          "[**l=event:local_name_Ann]" + repeated("点", 9), 0, 0, 0, 201);
    tap("friendchatitem/mMsg");
    EXPECT_TRUE(DisplayMap::mIsSitting);
    UIManager::CloseAll();
    frames();

    tap(newestInBox().label->node());
    EXPECT_FALSE(DisplayMap::mIsSitting);
}

TEST_F(Chat, WhoSitsGoesToTheSharedPlaceThatHeTapsInThePanel)
{
    tap("sit_btn");
    // He has to be seated before he taps, or his arrival would not show that he got up for it.
    ASSERT_TRUE(until([] { return DisplayMap::mTarget->mIsSitting; }, 2));
    // The last two parts of the link are the place. He has arrived once he is within 1 of 34, 31.
    hearLine("[***=event:local_GPS_village_34_31]" + repeated("点", 9));
    openPanel("1");
    logic->mRows.back()->mMsg->setAlignment(Alignment::Centre);
    tap(logic->mRows.back()->mMsg->node());
    EXPECT_TRUE(until([] { return DisplayMap::mTarget->isWithin(1, 34, 31); }, 10));
}

TEST_F(Chat, NumbersInBracketsAreWordsInAllThatPlayersSay)
{
    // These brackets look like the marks that are dropped from names: Ann(12) becomes Ann
    // elsewhere. In what a player says they are words and must arrive whole in the box, the panel,
    // the private chat, the horn and the barrage.
    const Text words = "密码(123)在【3区】";
    openPanel("1");
    // The speaker is called 【3区】Bob and shown as Bob, while the same 【3区】 within his words stays.
    reply(Id::cNotifyWorldChat, uint32_t(7), int64_t(8), 0, 101, 0, 31, Text("【3区】Bob"), words,
          0, 0, 0, 0, 201);
    EXPECT_EQ(read(newestInBox().label->node()), "[世界]Bob：" + words);
    EXPECT_EQ(read(logic->mRows.back()->mMsg->node()), words);
    openPrivateChat();
    reply(Id::cNotifyPrivateChat, uint32_t(7), int64_t(8), Text("Bob"), 0, 101, 0, 31, words, 0, 0,
          0, 201);
    EXPECT_EQ(read("friendchatitem/mMsg"), words);
    UIManager::CloseAll();
    reply(Id::S_C_Cross_Server_Horn_Chat, 0, 1003, words);
    EXPECT_THAT(read("mMsgLab"), HasSubstr(words));
    reply(Id::cNotifyAlert, 1000, 1, words);
    EXPECT_EQ(read("barragePanel/Barrage"), words);
}

TEST_F(Chat, ANameInANoticeIsNoLinkOfItsOwn)
{
    const Text evil = "event:urllink_evil", words = "点这里";
    // Each name carries the address in another shape: as a whole link, with a changed, masked or
    // broken opening, without its first bracket, after a mark that closes the surrounding name too
    // early, and last as a bare address.
    const Text names[] = {
        "[url=" + evil + "]" + words + "[/url]",
        "[vrl=" + evil + "]" + words,
        "[u(1)rl=" + evil + "]" + words,
        "[***=" + evil + "]" + words,
        "url=" + evil + "][ff0000]" + words,
        "[/name][url=" + evil + "]" + words,
        "甲[#][url=" + evil + "]" + words,
        "[name]甲[/name][url=" + evil + "]" + words,
        "[name]甲[#][url=" + evil + "]" + words,
        "甲[/name][#]和[name][url=" + evil + "]" + words,
        evil + words,
    };
    // The words must still be readable, or an empty label would pass for one without links. Both
    // labels are fetched anew each time, because every line brings a new newest row.
    const auto expectNoLink = [&](const Text& said) {
        for (const Ref<Label>& label : {newestInBox().label, logic->mRows.back()->mMsg}) {
            EXPECT_THAT(Label::strip(label->text()), HasSubstr(words));
            EXPECT_THAT(engine::readMarkup(label->text()).links, IsEmpty()) << said;
        }
    };
    for (const char* tab : {"6", "1"}) {  // as a notice, and as a line of the server to the world
        openPanel(tab);
        for (const Text& name : names)
            for (const char* closing : {"[/name]", "[#]"}) {
                // Either mark can close a name, so the eleven names make 22 lines for each tab.
                const Text said = "[name]" + name + closing;
                if (Text(tab) == "6")
                    reply(Id::cNotifyAlert, 0, 1, said);
                else
                    reply(Id::cNotifyWorldChat, uint32_t(0), int64_t(0), 0, 0, 0, 0, Text(), said,
                          0, 0, 0, 0, 0);
                expectNoLink(said);
            }
        UIManager::Close("chatpanel");
        frames();
    }
}

TEST_F(Chat, AHarmlessLinkCarriesNoOtherInsideIt)
{
    const ValueList offers = hear(LocalMsgType::BUYVIPPANEL);
    // What follows local_name_ is a name and nothing else, even where it reads like an address.
    // Were the inner event run, the offer would be heard.
    chat::runLink("event:local_name_event:autovippop_goto", false);
    frames();
    EXPECT_EQ(offers.size(), 0);
}

TEST_F(Chat, OnlyTheNewestItemsThatWereShownAreKept)
{
    constexpr int32_t shownItems = 5000;
    const auto item = make<CommonSpace::ChatItemInfo>();
    // The message's own id is the counter, so one object serves for all 5000 replies.
    for (item->nID = 1; item->nID <= shownItems; ++item->nID)
        session().replyToWindow(69, 1, item);
    ASSERT_TRUE(until([&] { return Global::mInterClient->ChatShowDic.has(shownItems); }));
    EXPECT_FALSE(Global::mInterClient->ChatShowDic.has(1));
    // Seven tabs of 200 lines may still refer to 1400 items, so item 3600 has to be there, while
    // item 1 is long out of reach.
    EXPECT_TRUE(Global::mInterClient->ChatShowDic.has(shownItems - 7 * 200)) << "all tabs' lines";
}

TEST_F(Chat, NoLineSwellsItsRowOrSpoilsTheNext)
{
    // Whole marks, halves of marks and separators, together with a line break and a byte that is
    // no valid UTF-8.
    const char* marks[] = {"[name]",
                           "[/name]",
                           "[#]",
                           "[***=event:",
                           "]",
                           "soundKey#",
                           "##",
                           "#",
                           "[url=event:local_tipitm_",
                           "url=event:redpacket_1_2",
                           "1,",
                           "#12$",
                           "\n",
                           "(1)",
                           "【",
                           "服】",
                           "[ff000000]",
                           "\xff",
                           "_",
                           "字"};
    openPanel("1");
    for (int round = 0; round < 150; ++round) {
        Text line;
        // Every round has one favourite that is taken about half of the time. This gives long runs
        // of a single mark as well as mixtures, which an even choice would hardly produce.
        const int favourite = Random::index(int(std::size(marks)));
        while (line.size() < 500)
            line += marks[Random::index(2) ? favourite : Random::index(int(std::size(marks)))];
        hearLine(line);
        // The lines are random, so a failure prints the one that caused it; without that it could
        // not be repeated.
        ASSERT_LT(logic->mRows.back()->height(), 2500) << line;
        ASSERT_LT(newestInBox().label->height(), 90) << line;
    }
    // Of 170 faces in one line only ten become sprites, whatever the length of the line.
    hearLine(repeated("#1$", 170));
    EXPECT_EQ(logic->mRows.back()->mMsg->node()->allBelow<Sprite>(true).size(), 10);
    // After all those lines a plain one must show nothing but its words in the panel's colour, in
    // a row of ordinary height.
    hearLine("plain");
    EXPECT_EQ(logic->mRows.back()->mMsg->text(), "[381414]plain[-]");
    EXPECT_LT(logic->mRows.back()->height(), 100);
}

TEST_F(Chat, ARedPacketIsGrabbedByATapAndAHeadOpensItsPlayersCard)
{
    openPanel("1");
    silenceServer();
    // The link names packet 5, the number expected in the request below.
    hearLine("[url=event:redpacket_5_9]open[/url]");
    const Ref<ChatItemData> row = logic->mRows.back();
    tap(row->mMsg_Bg->node());
    frames();
    // One tap sends two requests: 103 to grab the packet and 104 to ask for its history.
    EXPECT_EQ(requests("red_packet", 103).size(), 1);
    EXPECT_EQ(sent<RedPacket::Msg_C2S_RedPacket_Notify_History>("red_packet", 104)->nPacketID, 5);
    // A change of state is told by packet number and has to reach the row that is already on the
    // screen.
    MsgDispatch::SendMsg("ChatPanel_ChangeRedPacketState", 5, true);
    EXPECT_EQ(row->mRedLabel2->text(), Global::GetTip("TIP_REDPACKAGE_EMPTY"));

    tap(row->mTouXiang->node());
    frames();
    // There may be no card yet, so the reference is tested before its node is asked for.
    const auto card = Global::uiMsgReceive->_PlayerAttributePanel.as<Component>();
    EXPECT_TRUE(card && card->node()->activeInTree());
}

TEST_F(Chat, APickedItemSurvivesOthersLinesReopeningAndTheGeneralTab)
{
    // Type 12 at place 6 are the numbers with which 乙 is picked below. They come back in the
    // request as goodsTips_12 and as the 6 beside the text.
    const auto held = make<InterMsg::InterItem>();
    held->mTypeID = 12;
    hero().mItems.set(6, held);
    openPanel("0");
    silenceServer();
    type("mInputMsg", "url ");
    // Two picks follow each other and the later one replaces the earlier: only 乙 is in the line
    // that goes out.
    MsgDispatch::SendMsg("ChatPanel_GetIconName", ValueList{0, "甲", 11, 1, 5}, true);
    MsgDispatch::SendMsg("ChatPanel_GetIconName", ValueList{0, "乙", 12, 2, 6}, true);
    hearLine("between");
    UIManager::Close("chatpanel");
    frames();
    openPanel("0");
    tap("chatpanel/tab2");
    tap("chatpanel/tab0");
    tap("chatpanel/send");
    pass(0.4);
    const auto sent = requests(Id::cReqWorldChat);
    ASSERT_EQ(sent.size(), 1);
    // The url that he typed goes out as ***, and the tag of the item's own link is written with
    // the same stars. The %d stays in the text, and the place travels beside it as a number.
    EXPECT_EQ((sent[0].as<Text, int32_t>()),
              std::tuple(Text("*** [***=event:local_goodsTips_12_%d][0264d2][乙][-][/***]"), 6));
    // Sending does not empty the field; the server's answer does.
    EXPECT_FALSE(panel->mInputMsg->value().empty());
    reply(Id::cResWorldChat, 0, Text("echo"), 0);
    EXPECT_THAT(panel->mInputMsg->value(), IsEmpty());

    // On tab 2 the line is not sent, and he is shown a tip instead.
    type("mInputMsg", "hi");
    tap("chatpanel/tab2");
    tap("chatpanel/send");
    frames();
    EXPECT_THAT(requests(Id::cReqGuildChat), IsEmpty());
    EXPECT_TRUE(shown(Global::GetTip("UIM_R_10514")));
}

TEST_F(Chat, ALineGoesOutOnceAndWhereHePressed)
{
    openPanel("0");
    silenceServer();
    type("mInputMsg", "to the world");
    tap("chatpanel/send");
    // The tab changes right after the press, before the answer. The line must still go to the
    // world, where he pressed, and just once.
    tap("chatpanel/tab4");
    pass(0.4);
    EXPECT_EQ(requests(Id::cReqWorldChat).size(), 1);
    reply(Id::cResWorldChat, 0, Text("to the world"), 0);
    EXPECT_THAT(panel->mInputMsg->value(), IsEmpty());

    type("mInputMsg", "nearby");
    tap("chatpanel/send");
    frames();
    // The panel closes before any answer to the line. As it has been sent, it must not come back
    // as a draft when the panel opens on another tab.
    UIManager::Close("chatpanel");
    frames();
    openPanel("1");
    EXPECT_THAT(panel->mInputMsg->value(), IsEmpty());

    // An unsent draft outlives the closing of the panel, as the picked item above does, but only
    // for the character who typed it.
    type("mInputMsg", "a secret");
    UIManager::Close("chatpanel");
    frames();
    hero().roleID += 1;  // another character
    openPanel("1");
    EXPECT_THAT(panel->mInputMsg->value(), IsEmpty());
}

TEST_F(Chat, ADoubleTapSaysALineOnce)
{
    for (const char* tab : {"0", "1"}) {
        openPanel(tab);
        type("mInputMsg", "hello");
        doubleTap("chatpanel/send");
        pass(0.5);
        EXPECT_EQ(requests(Id::cReqWorldChat).size(), 1) << tab;
        // The second tap must not only send nothing: it may not earn him a complaint either.
        EXPECT_FALSE(shown(Global::GetTip("C_P_L_10585"))) << tab;
        UIManager::Close("chatpanel");
        frames();
    }
}

TEST_F(Chat, AFaceWithoutRoomLeavesTheLineAsItIs)
{
    openPanel("1");
    // Room for two characters is left, and a face is written as a mark like #12$, which needs
    // four. No part of it may be put in.
    const Text full = repeated("a", panel->mInputMsg->characterLimit - 2);
    type("mInputMsg", full);
    tap("chatpanel/pick");
    tap("face12");
    frames();
    EXPECT_EQ(panel->mInputMsg->value(), full);
}

// Who types quickly is at the next line before the server has sent the last one back.
TEST_F(Chat, WhatHeTypesOnAfterSendingIsTheNextLine)
{
    // Feeds the text byte by byte with frames in between, as keys would come, so it is fit for
    // ASCII only. A '\b' works as the backspace key.
    const auto typeOn = [](const Text& words) {
        for (const char letter : words) {
            engine::Input::feed(engine::TypedText{Text(1, letter)});
            frames(4);
        }
    };
    const auto send = [] {
        for (const bool down : {true, false})
            engine::Input::feed(engine::KeyChange{engine::Key::Return, down});
        frames(2);
    };
    // requests hands out what has come in since it was last asked, so each tab starts with an
    // empty list.
    const auto said = [&] {
        Lines lines;
        for (const sandbox::Request& request : requests(Id::cReqWorldChat))
            lines.push_back(std::get<0>(request.as<Text, int32_t>()));
        return lines;
    };
    for (const char* tab : {"0", "1"}) {
        openPanel(tab);
        tap("mInputMsg");
        // With this delay the next line is begun before the answer to the last one arrives.
        server->latency = 0.4;
        // The same line twice in a row is meant, and must not be taken for a double press.
        for (const char* line : {"hello", "hello", "again"}) {
            typeOn(line);
            send();
        }
        EXPECT_EQ(panel->mInputMsg->value(), "again");
        // The sent line still stands in the field. The first new letter starts the next line
        // instead of adding to it, so the field holds and, not againand. The late answers must not
        // wipe it out either.
        typeOn("and");
        pass(1);
        EXPECT_THAT(said(), ElementsAre("hello", "hello", "again")) << tab;
        EXPECT_EQ(panel->mInputMsg->value(), "and");
        server->latency = 0;
        // Three backspaces remove and, which would otherwise wait as a draft on the next tab.
        typeOn(Text(3, '\b'));
        UIManager::Close("chatpanel");
        frames();
    }

    // A line that the server refuses comes back to its field, so that the player can mend it.
    openPanel("1");
    silenceServer();
    tap("mInputMsg");
    typeOn("helo");
    send();
    // No answer for this long counts as a refusal. The ! is therefore added to the old line,
    // whereas a letter typed after a line that was accepted begins a new one.
    pass(3);
    typeOn("!");
    EXPECT_EQ(panel->mInputMsg->value(), "helo!");
}

TEST_F(Chat, ALineForATeamThatHeHasNotIsReportedAndStaysInItsField)
{
    openPanel("3");
    silenceServer();
    // Takes the place of the reporting call, to show that the words are reported although no
    // request for the team goes out.
    const auto reports = replace("GameHttpReportedManager", "ChatLog");
    type("mInputMsg", "who is there?");
    tap("chatpanel/send");
    frames();
    EXPECT_THAT(requests(Id::cReqGroupChat), IsEmpty());
    EXPECT_THAT(reports->made, testing::ElementsAre(testing::HasSubstr("who is there?")));
    EXPECT_EQ(read("mInputMsg"), "who is there?");
}

TEST_F(Chat, APickedPetOpensItsCardForWhoeverTapsIt)
{
    openPanel("1");
    tap("chatpanel/pick");
    tap("mSmileContent/pets");
    EXPECT_FALSE(shown("mNoSlaveTitle"));
    tap("mSlaveParent/ground");
    EXPECT_EQ(panel->mInputMsg->value(), "[灵宠·赤焰灵狐]");
    tap("chatpanel/send");
    ASSERT_TRUE(until([] { return !Global::mInterClient->ChatShowDic.empty(); }));
    // Only the line just sent has filled the dictionary, so its first key belongs to this pet. The
    // link is put together from that key as a reader would receive it.
    const int32_t key = Global::mInterClient->ChatShowDic.keys()[0];
    chat::runLink(fmt::format("event:local_goodsTips_11202_{}", key), false);
    frames();
    EXPECT_EQ(read("matitemtip/petName_lbl"), "赤焰灵狐");
}

TEST_F(Chat, WordsThatDidNotGoOutStayInTheirField)
{
    openPanel("1");
    silenceServer();
    type("mInputMsg", "draft");
    // Two quick presses send his place only once.
    for (int press = 0; press < 2; ++press)
        tap("chatpanel/place");
    frames();
    EXPECT_EQ(requests(Id::cReqWorldChat).size(), 1);
    // This answers the place, not the draft, and so must leave the field alone.
    reply(Id::cResWorldChat, 0, Text("his place"), 0);
    EXPECT_EQ(read("mInputMsg"), "draft");

    // Neither button waits for the other.
    for (const char* button : {"chatpanel/send", "chatpanel/place"}) {
        tap(button);
        frames();
    }
    EXPECT_EQ(requests(Id::cReqWorldChat).size(), 2);

    UIManager::Open("labapanel");
    frames();
    // Five emoticons are one too many, so nothing goes out. The panel stays open, and the next
    // words are typed into the same field.
    type("labapanel/mInput", repeated("#1$", 5));
    tap("labapanel/send");
    frames();
    EXPECT_THAT(requests(Id::C_S_Cross_Server_Horn_Chat), IsEmpty());
    type("labapanel/mInput", "all of you");
    tap("labapanel/send");
    frames();
    EXPECT_THAT(requests(Id::C_S_Cross_Server_Horn_Chat), testing::SizeIs(1));
    EXPECT_FALSE(shown("labapanel"));

    // The words are kept until the server has sent them back.
    for (const char* words : {"all of you", ""}) {
        // The answer comes at the end of a round. The first round therefore looks before it and
        // finds the words, and the second looks after it and finds the field empty.
        UIManager::Open("labapanel");
        frames();
        EXPECT_EQ(shown<ChatHornPanelData>()->mInput->value(), words);
        UIManager::Close("labapanel");
        reply(Id::S_C_Cross_Server_Horn_Chat, 0, 1, Text("all of you"));
    }
}

TEST_F(Chat, TheRowsCoverLinesThatFollowOneAnotherWhileAFullListMovesOn)
{
    // 200 lines fill the list, so each further line pushes out the oldest. The rows cover 36
    // lines, here the newest ones.
    hearNumbers(1, 200);
    openPanel("1");
    EXPECT_EQ(window(), "165-200");
    // While he is at the newest line, the rows follow what comes in.
    hearNumbers(201, 203);
    EXPECT_EQ(window(), "168-203");

    // Reaching an end moves the rows by twelve lines: 168 becomes 156.
    scrollTo(0);
    EXPECT_EQ(window(), "156-191");
    hearNumbers(204, 210);
    EXPECT_EQ(read("mMsgNum"), "7");
    scrollTo(0);
    EXPECT_EQ(window(), "144-179");
    scrollTo(1);
    EXPECT_EQ(window(), "156-191");
    // Jumps to the newest 36 lines and clears the count.
    tap("unread/band");
    EXPECT_EQ(window(), "175-210");
    EXPECT_FALSE(shown("mMsgNum"));
}

TEST_F(Chat, TheWheelLeavesTheNewestLineToo)
{
    hearNumbers(1, 30);
    openPanel("1");
    // The pointer has to be over the list for the wheel to turn it.
    Input::feed(PointerMove{sandbox::Finger::middleOf(logic->mRows.back()->mMsg_Bg->node())});
    // Two notches up leave the newest line, which switches mOpenSlide off; nine down are more than
    // enough to return and switch it on again.
    for (const float notches : {2, -9}) {
        Input::feed(WheelTurn{notches});
        pass(1);
        EXPECT_EQ(logic->mOpenSlide, notches < 0);
    }
}

TEST_F(Chat, VoicesPlayInARowAlsoInAFullList)
{
    // In a full list every new line shifts the others, and the voice that is playing must not be
    // lost by that.
    hearNumbers(1, 200);
    openPanel("1");
    tap("autoPlay");
    const ValueList played = hear("GetSoundMsg_Key"),
                    volumes = hear(LocalMsgType::SET_SOUND_VOLUME);
    for (const char* line : {"words", "soundKey#5#a#", "soundKey#3#b#"})
        say(line);
    pass(5);
    EXPECT_THAT(taken<Text>(played), ElementsAre("a"));
    // The rows are 0 to 35. The second voice is in the last one, so the first is in row 34, and
    // its mark goes out because it has been played.
    EXPECT_FALSE(logic->mRows[34]->mNewSoundRedpoint->node()->active());
    pass(7);
    EXPECT_THAT(taken<Text>(played), ElementsAre("b"));
    // The volume goes to 0 for the voices and back to 1 after the last of them.
    EXPECT_EQ(volumes.front(), Value(0));
    EXPECT_EQ(volumes.back(), Value(1));
}

TEST_F(Chat, HornsTakeTurnsAndTheScoreBarBearsAnEmptyScale)
{
    // Both arrive at once, but the second must wait until the first has had its time. After the
    // second the strip is gone.
    for (const char* words : {"first", "second"})
        reply(Id::S_C_Cross_Server_Horn_Chat, 0, 1003, Text(words));
    EXPECT_THAT(read("mMsgLab"), HasSubstr("[朱雀国]云游：first"));
    pass(10);
    EXPECT_THAT(read("mMsgLab"), HasSubstr("second"));
    pass(10);
    EXPECT_FALSE(shown("mMsgLab"));

    const auto bar = make<NpcContentSpace::S_C_ScoreBar>();
    // No scale is given, so it stays 0. The label then reads 3/0, and the bar has to be empty
    // instead of dividing by zero.
    bar->nAppear = 1;
    bar->nScore = 3;
    replyToWindow(100, 3, bar);
    EXPECT_EQ(read("scoreProLbl"), "3/0");
    EXPECT_EQ(LittleChatPanelData::Instance->scoreProSpr->fillAmount(), 0);

    openPanel("1");
    tap(logic->mRows.back()->mTouXiang->node());
    frames();
    const auto card = Global::uiMsgReceive->_PlayerAttributePanel.as<Component>();
    EXPECT_FALSE(card && card->node()->activeInTree()) << "his own line opens none";
}

TEST_F(Chat, APaidHornIsReadToItsEnd)
{
    // Everything that takes up room comes together here: a long name, a server, a title, a VIP
    // level and a message of 30 signs.
    client->SetLabaChat({{"playerName", "慕容小飞侠客"},
                         {"serverid", 1003},
                         {"title", 11301},
                         {"VipLv", 9},
                         {"msg", repeated("江湖路远", 7) + "保重"}});
    const Ref<Label> words = shown("mMsgLab")->component<Label>();
    const Ref<Node> strip = shown("chathorn/strip");
    // Corner 0 gives the lower edge and corner 2 the upper, so the words may not stick out of the
    // strip on either side.
    EXPECT_GE(words->worldCorners()[0].y, strip->component<Sprite>()->worldCorners()[0].y);
    EXPECT_LE(words->worldCorners()[2].y, strip->component<Sprite>()->worldCorners()[2].y);
    // Counts the signs that are drawn, then lifts the limit on lines and counts again. Equal
    // numbers mean that the limit had cut nothing off.
    const int read = words->charBoxes().size();
    words->setMaxLines(0);
    EXPECT_EQ(words->charBoxes().size(), read);
}

}
