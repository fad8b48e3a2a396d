/*
 * Plays a whole client against a sandbox server and checks friendships, friend requests, private
 * chat, player cards and offers by what the screen shows and which requests go out. The usual path
 * is to prepare a relation through the client or the server, open a panel, tap or type, let frames
 * pass, and then read widgets or sent requests. Answers need those frames, so an expectation
 * placed before them would see the old state. Conversations, pending requests and contacts live in
 * globals and in the hero, which some tests fill directly to reach a state quickly. Where an
 * answer must be late, odd or absent, the server is silenced or a reply is made by hand.
 */
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CommonSpace.h"
#include "messages/FriendProto.h"
#include "protocol/records/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/guest.h"
#include "settings/functions/system_open_util.h"
#include "social/friends/contacts.h"
#include "social/friends/friend_chat_param.h"
#include "social/friends/friend_data.h"
#include "social/player_card/person.h"
#include "social/player_offers/player_offers.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/pages.h"
#include "ui/panels/ui_manager.h"

namespace {

using sandbox::FriendServer;
using sandbox::PeopleServer;

struct Friends : Playing {
    static constexpr int32_t relationsTab = 1055, privateTab = 1282;

    // Sends the changes first and then runs frames once for them together. Whether a friendship
    // results depends on the other side: a sandbox character such as the mage agrees at once,
    // while a guest who has not asked before is merely sent a request.
    void befriend(std::initializer_list<int64_t> roles)
    {
        for (const int64_t role : roles)
            client->FriendChange(role, Contacts::friends);
        frames();
    }

    // The panel is looked up only after half a second, so the returned reference belongs to the
    // opened tab. The contact matters for the private tab, which starts with that conversation.
    static Ref<FriendData> openTab(int32_t tab, const Value& contact = {})
    {
        SystemOpenUtil::OpenPanel(tab, contact);
        pass(0.5);
        return shown<FriendData>();
    }

    // Hands a chat line straight to the client's dispatcher, so nothing passes through the server
    // and the text arrives exactly as written here.
    static void receive(int64_t sender, const Text& words)
    {
        const auto line = make<FriendChatParam>();
        line->msg = words;
        MsgDispatch::SendMsg("sendFriendMsg",
                             ValueMap{{"roleid", sender}, {"friendChatParam", line}}, true);
        frames();
    }

    // Builds the map that panels take as a contact. The relation goes under "title", which has
    // nothing to do with the name, and the level is 1, so a card showing another level must have
    // got it elsewhere.
    static ValueMap stranger(int64_t role, const Text& name, int32_t relation = Contacts::stranger)
    {
        return {{"ullRoleID", role}, {"name", name}, {"title", relation}, {"level", 1}};
    }

    // Names come in the order of the rows, so comparing the result with a list checks the sorting
    // as well.
    static Lines listed() { return readAll("frienditem/mName"); }
};

// With a latency of 3, the second ask for the mage comes after 2.5, before an answer can be back,
// and sends nothing. The archer is counted apart and is asked at once. After 3.5 in total the mage
// can be asked again.
TEST_F(Friends, EachIsAskedForHisFriendshipOnceUntilHeAgrees)
{
    const auto ask = [this](int64_t role) {
        MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, role);
        frames();
        // Reading the requests also uses them up, so the size counts what went out since the
        // previous call and not since the start of the test.
        return requests(Id::cReqFriendChange).size();
    };
    server->latency = 3;
    EXPECT_EQ(ask(PeopleServer::Mage), 1);
    pass(2.5);
    EXPECT_EQ(ask(PeopleServer::Mage), 0);
    EXPECT_EQ(ask(PeopleServer::Archer), 1);
    pass(1);
    EXPECT_EQ(ask(PeopleServer::Mage), 1);
}

// A tap on the pet writes its name in brackets into the input field; nothing needs to be sent for
// that. The title for having no pets must stay hidden, or the picker has not seen the hero's pets.
TEST_F(Friends, ThePickerOffersThePetsThatHeHas)
{
    const Ref<FriendData> panel = openTab(privateTab, stranger(77, "路人"));
    tap("mBiaoqing_KuangCol");
    tap("mSmilepanel/灵宠");
    EXPECT_FALSE(shown("mNoSlaveTitle"));
    tap("mSlaveParent/ground");
    frames();
    EXPECT_EQ(panel->mInput->value(), "[灵宠·赤焰灵狐]");
}

// The comparator returns a negative number when its first argument belongs higher in the list.
// States rank 1, 2, 0, which is not their numeric order, and a later criterion counts only when
// the earlier ones tie: love 5 with intimacy 0 comes before love -1 with intimacy 9.
TEST(FriendOrder, IsOnlineThenAwayThenOfflineAndWithinThemLoveIntimacyLevel)
{
    const auto contact = [](int32_t state, int32_t love, int32_t intimacy, int32_t level) {
        return ValueMap{
            {"online_state", state}, {"loveValue", love}, {"intimacy", intimacy}, {"level", level}};
    };
    // The fifth entry has no love or intimacy at all. It must rank below love -1 with intimacy 3
    // in spite of its level 99; if a missing love value were read as 0, it would move up to second
    // place.
    const std::vector inOrder{contact(1, 5, 0, 1),
                              contact(1, -1, 9, 1),
                              contact(1, -1, 3, 8),
                              contact(1, -1, 3, 2),
                              ValueMap{{"online_state", 1}, {"level", 99}},
                              contact(2, 9, 9, 9),
                              contact(0, 99, 99, 99)};
    // Compares each pair, not just neighbours, and in both directions, so an order that
    // contradicts itself is noticed too. A failure prints both indices side by side: "14" means
    // entries 1 and 4.
    for (size_t first = 0; first < inOrder.size(); ++first)
        for (size_t later = first + 1; later < inOrder.size(); ++later) {
            EXPECT_LT(FriendData::FriendSort(inOrder[first], inOrder[later]), 0) << first << later;
            EXPECT_GT(FriendData::FriendSort(inOrder[later], inOrder[first]), 0) << first << later;
        }
}

TEST_F(Friends, ASecondPlayerAsksIsAgreedToAndGoesOffline)
{
    // Optional, so that the guest can be destroyed in the middle of the test, which is how he goes
    // offline.
    std::optional<sandbox::Guest> guest(
        std::in_place, *server,
        sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    // The guest asks twice and the mage once, yet two rows are expected below: a repeated request
    // doesn't add a row.
    for (const int64_t asker :
         {int64_t(guest->object()), int64_t(guest->object()), int64_t(PeopleServer::Mage)})
        part<FriendServer>().askFriendship(asker, hero().roleID);
    frames();
    openTab(relationsTab);
    EXPECT_TRUE(shown("mReqFriendRP"));

    tap("好友申请");
    pass(0.3);
    EXPECT_EQ(sandbox::Finger::allShown("friendapplyitem").size(), 2);
    // This tap agrees to the guest, whose row comes first. Refusing the rest then removes the
    // mage's request, which leaves one friend and puts out the red point.
    tap("friendapplyitem/Agree");
    tap("全部拒绝");
    frames();
    EXPECT_EQ(listed(), Lines{"远客"});
    EXPECT_FALSE(shown("mReqFriendRP"));
    EXPECT_FALSE(shown("mUpLineStateSpr"));

    guest.reset();
    // News of the departure takes a while to reach the client, so the mark is awaited instead of
    // being read at once.
    EXPECT_TRUE(until([] { return bool(shown("mUpLineStateSpr")); }));
}

// The guest's request waits behind the icon. When the hero asks the same guest, his request serves
// as the answer: the icon goes and the guest is listed, though nobody pressed a button to agree.
TEST_F(Friends, WhoAskEachOtherAreFriendsWithoutAFurtherAnswer)
{
    const sandbox::Guest guest(
        *server, sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    part<FriendServer>().askFriendship(guest.object(), hero().roleID);
    frames();
    EXPECT_TRUE(shown("FriendIcon"));
    befriend({guest.object()});
    EXPECT_FALSE(shown("FriendIcon"));
    openTab(relationsTab);
    EXPECT_EQ(listed(), Lines{"远客"});
}

TEST_F(Friends, WhoAsksAnotherPlayerHearsThatHisRequestIsOnItsWay)
{
    const sandbox::Guest guest(
        *server, sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    // The list is a live handle: it is empty now and fills as messages arrive, even though it is
    // declared const. It has to be requested before the action whose messages it should catch.
    const ValueList notices = hear(Id::cNotifyAlert);
    befriend({PeopleServer::Mage});  // the mage agrees at once
    EXPECT_TRUE(notices.empty());
    befriend({guest.object()});
    ASSERT_EQ(notices.size(), 1);
    EXPECT_EQ(notices[0].to<ValueMap>().at("msg").to<Text>(), "好友申请已发送");
}

TEST_F(Friends, ABlockedPlayerIsNotHeardInTheWorld)
{
    sandbox::Guest guest(
        *server, sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    const ValueList heard = hear(Id::cNotifyWorldChat);
    // The guest speaks once under each relation and the lines are counted together. A total of 1
    // means that the blacklist silences him while an enemy is still heard.
    for (const int32_t relation : {Contacts::enemy, Contacts::blacklist}) {
        client->FriendChange(guest.object(), relation);
        frames();
        guest.send(Id::cReqWorldChat, Text("喂"), int32_t(-1));
        frames();
    }
    EXPECT_EQ(heard.size(), 1);
}

TEST_F(Friends, TheFirstOneComesIntoViewInTheOpenList)
{
    // The tab is opened while the list is still empty, since the point is a row added to a list
    // already on screen. Befriending first would only test how the list is built.
    openTab(relationsTab);
    befriend({PeopleServer::Mage});
    EXPECT_TRUE(sandbox::Finger::reachable("frienditem/mTouXiangBg"));
}

TEST_F(Friends, ACardNamesTheGuildThatAFriendIsInNow)
{
    // Closes the card after reading it, so the next call opens it afresh and can't return a name
    // left over from the previous look.
    const auto guildOnCard = [] {
        tap("frienditem/mTouXiangBg");
        pass(0.5);
        const Text guild = read("friendattributepanel/mGongHuiName");
        MsgDispatch::SendMsg("FriendAttributePanelData_ClosePanel", {}, true);
        return guild;
    };
    befriend({PeopleServer::Mage});
    openTab(relationsTab);
    EXPECT_EQ(guildOnCard(), "百草堂");
    auto& guilds = part<sandbox::GuildServer>();
    // The friend's row was filled while the guild still existed. The second card must therefore
    // show the present state, "无", and not what was known when the tab was opened.
    guilds.dismiss(*guilds.guildOf(PeopleServer::Mage), PeopleServer::Mage);
    frames();
    EXPECT_EQ(guildOnCard(), "无");
}

TEST_F(Friends, LettersOfALineGiveTheHeroNoOrders)
{
    const auto pressBagKey = [] {
        Input::feed(KeyChange{Key::B, true});
        Input::feed(KeyChange{Key::B, false});
        pass(0.5);
    };
    openTab(relationsTab);
    tap("friendpanel/mInput");
    // The input field has the focus here, so the key belongs to the text and the panel stays.
    // After the tap on another page the field has lost it, and the same key takes the friend panel
    // off the screen.
    pressBagKey();
    EXPECT_TRUE(shown("friendpanel"));
    tap("Relations/Enemies");
    pressBagKey();
    EXPECT_FALSE(shown("friendpanel"));
}

TEST_F(Friends, TheOpenRequestsFollowTheServersWholeList)
{
    part<FriendServer>().askFriendship(PeopleServer::Mage, hero().roleID);
    frames();
    openPanel("friendapplypanel");
    EXPECT_EQ(read("friendapplyitem/mName"), "苏晚晴");

    // A complete list from the server replaces the open one. The mage is missing from it, so her
    // row must go; merging would leave two rows instead of one.
    const auto whole = make<FriendProto::S_C_SendAllRequestInfo>();
    whole->listInfo.add(make<FriendProto::sRequestInfo>());
    // The new info is stored in the message and in the local name at once, so the fields set below
    // end up in the list that is sent.
    const auto asker = whole->listInfo.back()->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    asker->strRoleID = Text("77");
    asker->strRoleName = Text("过客");
    replyToWindow(106, 1, whole);
    EXPECT_EQ(sandbox::Finger::allShown("friendapplyitem").size(), 1);
    EXPECT_EQ(read("friendapplyitem/mName"), "过客");
}

// After the first tap the next row moves up under the finger, and the second tap must not hit it.
// Of two requests one remains, and in the recommendations the friends grow from 1 to 2, not to 3.
TEST_F(Friends, ADoubleTapMeansOnePlayer)
{
    for (const int64_t asker : {PeopleServer::Mage, PeopleServer::Archer})
        part<FriendServer>().askFriendship(asker, hero().roleID);
    frames();
    openPanel("friendapplypanel");
    doubleTap("friendapplyitem/Agree");
    EXPECT_EQ(sandbox::Finger::allShown("friendapplyitem").size(), 1);
    UIManager::CloseAll();

    openTab(relationsTab);
    EXPECT_EQ(listed().size(), 1);
    tap("AddFriend_Button");
    pass(0.5);
    doubleTap("recommendfrienditem/Add");
    EXPECT_EQ(listed().size(), 2);
}

TEST_F(Friends, TheCardOfAFriendLeadsFromTheRelationsToHisPrivateChat)
{
    befriend({PeopleServer::Mage, PeopleServer::Dancer});
    openTab(relationsTab);
    // The last row is tapped because the first one is selected anyway; a card that led to the
    // selected contact instead of its own player would pass unnoticed with the first.
    tap(sandbox::Finger::allShown("frienditem/mTouXiangBg").back());
    frames();
    tap("friendattributepanel/私聊");
    pass(0.5);
    EXPECT_EQ(listed(), Lines{"苏晚晴"});
    type("friendpanel/mInput", "在吗");
    tap("friendpanel/Send");
    EXPECT_EQ(std::get<0>(requests(Id::cReqPrivateChat).at(0).as<int64_t, Text, int32_t>()),
              PeopleServer::Mage);
}

TEST_F(Friends, NoLineGoesToAContactWhoseRowIsGone)
{
    befriend({PeopleServer::Mage, PeopleServer::Dancer});
    const auto panel = openTab(relationsTab);
    EXPECT_EQ(listed(), (Lines{"柳如烟", "苏晚晴"}));

    // The dancer is first in the list and so selected at the start. When her row goes, the
    // selection moves to the mage, and when that goes too, nobody is left to write to.
    client->FriendChange(PeopleServer::Dancer, Contacts::enemy);
    frames();
    EXPECT_EQ(panel->nowFriendID, PeopleServer::Mage);
    client->FriendChange(PeopleServer::Mage, Contacts::blacklist);
    frames();
    EXPECT_EQ(listed(), Lines());

    // Sends from the empty list, then again after switching to the friends page, and a last time
    // on the blacklist, where the mage does have a row. None of these may produce a private chat
    // request.
    for (const char* page : {"Relations/Friends", "Relations/Blacklist"}) {
        type("friendpanel/mInput", "在吗");
        tap("friendpanel/Send");
        tap(page);
    }
    EXPECT_EQ(listed(), Lines{"苏晚晴"});
    tap("friendpanel/Send");
    EXPECT_TRUE(requests(Id::cReqPrivateChat).empty());
}

TEST_F(Friends, ThePrivateTabOpensTheGivenContactAndListsHimOnce)
{
    befriend({PeopleServer::Dancer});
    // The dancer comes from the hero's own private list. Contact 77 comes twice, from the
    // receiver's list and as the contact to open, and must still fill a single row.
    hero().mListPrivate.set(PeopleServer::Dancer, hero().mFriends.at(PeopleServer::Dancer));
    Global::uiMsgReceive->mPlayerRoleId = hero().roleID;
    Global::uiMsgReceive->mListPrivate.set(77, stranger(77, "过客"));

    EXPECT_EQ(openTab(privateTab, stranger(77, "过客"))->nowFriendID, 77);
    EXPECT_EQ(listed(), (Lines{"柳如烟", "过客"}));
}

TEST_F(Friends, WhoRenamesHimselfHasHisNewNameInAnOpenConversation)
{
    befriend({PeopleServer::Dancer});
    // A copy, so the new name exists only in the presence message and the server's own record
    // keeps the old one. The second round starts from the name of the first and adds another
    // character to it.
    sandbox::Role dancer = *part<PeopleServer>().find(PeopleServer::Dancer);
    for (const int32_t tab : {relationsTab, privateTab}) {
        openTab(tab, stranger(PeopleServer::Dancer, dancer.name));
        dancer.name += "雪";
        part<FriendServer>().tellPresence(dancer, true);
        frames();
        EXPECT_THAT(read("friendpanel/mName"), testing::HasSubstr(dancer.name)) << tab;
        EXPECT_EQ(listed(), Lines{dancer.name}) << tab;
    }
}

TEST_F(Friends, ALateEchoIsFiledUnderItsAddressee)
{
    befriend({PeopleServer::Mage, PeopleServer::Dancer});
    const auto panel = openTab(relationsTab);
    // Fills the conversation to 200 lines. The echo must push out an old line, so the size stays
    // 200 and the new line is last.
    Global::FriendChatDic[PeopleServer::Mage].resize(200, make<FriendChatParam>());
    type("friendpanel/mInput", "写到一半");

    // The echo has no id, so the name decides. It belongs to the mage although the dancer's
    // conversation is open, hence no chat line may appear and the half-written text must survive.
    reply(Id::cResPrivateChat, 0, Text(), Text("苏晚晴"), Text("给你的"));
    const auto history = Global::FriendChatDic.at(PeopleServer::Mage);
    EXPECT_EQ(history.size(), 200);
    EXPECT_EQ(history.back()->msg, "给你的");
    EXPECT_EQ(hero().mListPrivate.keys().size(), 1);
    EXPECT_EQ(hero().mListPrivate.at(PeopleServer::Mage).at("name"), Value("苏晚晴"));
    EXPECT_FALSE(shown("friendchatitem"));
    EXPECT_EQ(panel->mInput->value(), "写到一半");

    // A known id wins over the name, which may be outdated. With the unknown id 31 further down,
    // the name is used again.
    reply(Id::cResPrivateChat, 0, Text("902"), Text("从前的名字"), Text("改了名"));
    EXPECT_EQ(Global::FriendChatDic.at(PeopleServer::Mage).back()->msg, "改了名");
    reply(Id::cResPrivateChat, 0, Text("31"), Text("苏晚晴"), Text("不认识的编号"));
    EXPECT_EQ(Global::FriendChatDic.at(PeopleServer::Mage).back()->msg, "不认识的编号");
}

TEST_F(Friends, ALineForOneWhoIsGoneDoesNotGoToTheNext)
{
    befriend({PeopleServer::Mage, PeopleServer::Dancer});
    openTab(relationsTab);
    type("friendpanel/mInput", "只说给你听");
    // The dancer was selected when the text was typed. Her row goes and the mage's remains, but
    // the text was not meant for the mage: Send does nothing and the words stay in the field.
    client->FriendChange(PeopleServer::Dancer, Contacts::ended);
    frames();
    EXPECT_EQ(listed(), Lines{"苏晚晴"});
    tap("friendpanel/Send");
    EXPECT_TRUE(requests(Id::cReqPrivateChat).empty());
    EXPECT_EQ(read("friendpanel/mInput"), "只说给你听");
}

TEST_F(Friends, IconsStayWhileSomebodyElseWaits)
{
    for (const int64_t asker : {PeopleServer::Mage, PeopleServer::Archer})
        part<FriendServer>().askFriendship(asker, hero().roleID);
    frames();
    tap("FriendIcon");
    frames();
    // Agrees to one of two requests, so the icon must outlast the first round and vanish after the
    // second.
    tap("friendapplyitem/Agree");
    UIManager::CloseAll();
    frames();
    EXPECT_TRUE(shown("FriendIcon"));
    tap("FriendIcon");
    frames();
    tap("friendapplyitem/Agree");
    UIManager::CloseAll();
    frames();
    EXPECT_FALSE(shown("FriendIcon"));

    for (const int64_t writer : {PeopleServer::Mage, PeopleServer::Dancer})
        reply(Id::cNotifyPrivateChat, uint32_t(7), writer, Text(std::to_string(writer)), 0, 101, 0,
              31, Text("在吗"), 0, 0, 0, 201);
    pass(0.3);
    // Each tap on the icon opens the conversation of one writer and settles only that one. With
    // two writers the icon is still there after the first round and gone after the second.
    for (const bool isAnotherLeft : {true, false}) {
        tap("mPrivateMessageIcon");
        pass(0.5);
        UIManager::CloseAll();
        pass(0.3);
        EXPECT_EQ(bool(shown("mPrivateMessageIcon")), isAnotherLeft);
    }
}

TEST_F(Friends, AnOwnLineIsKeptAlsoWhenThePanelClosesBeforeItsEcho)
{
    const auto panel = openTab(privateTab, stranger(PeopleServer::Dancer, "柳如烟"));
    type("friendpanel/mInput", "明日再会");
    tap("friendpanel/Send");
    // Closes the panel right after sending, so the echo finds no panel and has to reach the
    // history without it. The flag "right" marks the line as the hero's own.
    UIManager::CloseAll();
    pass(0.5);
    const auto history = Global::FriendChatDic.get(PeopleServer::Dancer);
    ASSERT_FALSE(history.empty());
    EXPECT_EQ(history[0]->msg, "明日再会");
    EXPECT_TRUE(history[0]->right);
}

TEST_F(Friends, AnOwnLineIsKeptAlsoWhenItsEchoNamesNobodyWhomHeKnows)
{
    silenceServer();
    const auto panel = openTab(privateTab, stranger(77, "过客"));
    type("friendpanel/mInput", "明日再会");
    tap("friendpanel/Send");
    // The echo carries no id, and its name has a prefix that matches no contact. The line can only
    // be filed under 77 because that is whom the hero has just written to.
    reply(Id::cResPrivateChat, 0, Text(), Text("【3区】过客"), Text("明日再会"));
    ASSERT_TRUE(Global::FriendChatDic.has(77));
    EXPECT_EQ(Global::FriendChatDic.at(77).back()->msg, "明日再会");

    // The same for a voice line, whose echo lacks even the name. Its text is split at "#": 4 is
    // the length and "k" the key that is stored.
    openTab(privateTab, stranger(78, "路人"))->SoundRecording();
    reply(Id::cResPrivateChat, 0, Text(), Text(), Text("soundKey#4#k#"));
    ASSERT_TRUE(Global::FriendChatDic.has(78));
    EXPECT_EQ(Global::FriendChatDic.at(78).back()->soundKey, "k");
}

TEST_F(Friends, APickedItemTravelsAsALinkWithItsPlaceInTheBag)
{
    befriend({PeopleServer::Mage});
    const auto held = make<InterMsg::InterItem>();
    held->mTypeID = 20304;
    hero().mItems.set(17, held);
    const auto panel = openTab(relationsTab);
    panel->GetBagOrZhanChongName({0, "旧剑", 20101, 1, 5});
    // The second pick replaces the first, so the old sword must not appear in the line. The place
    // in the bag, 17, comes last among the values and must match the slot filled above.
    panel->GetBagOrZhanChongName({0, "新剑", 20304, 4, 17});
    tap("friendpanel/Send");
    type("friendpanel/mInput", "如何");
    tap("friendpanel/Send");

    const auto lines = requests(Id::cReqPrivateChat);
    const auto [role, words, position] = lines.at(0).as<int64_t, Text, int32_t>();
    EXPECT_EQ(role, PeopleServer::Mage);
    // The "%d" travels as it is, and the place goes in a field of its own. A line without an item
    // carries INT32_MAX there, which shows that the earlier pick was not kept.
    EXPECT_THAT(words, testing::AllOf(testing::HasSubstr("local_goodsTips_20304_%d"),
                                      testing::Not(testing::HasSubstr("旧剑"))));
    EXPECT_EQ(position, 17);
    EXPECT_EQ(std::get<2>(lines.at(1).as<int64_t, Text, int32_t>()), INT32_MAX);
}

TEST_F(Friends, ARefusedLineComesBackToItsFieldAndLeavesItWhenItsEchoIsOnlyLate)
{
    constexpr int32_t position = 17;
    silenceServer();
    const auto held = make<InterMsg::InterItem>();
    held->mTypeID = 20304;
    hero().mItems.set(position, held);
    const auto panel = openTab(privateTab, stranger(77, "过客"));
    // The field must be empty right after sending. Since the silent server doesn't answer, the
    // line is back after the wait of 2.2, and the callers look at the field only then.
    const auto send = [&] {
        tap("friendpanel/Send");
        frames();
        EXPECT_EQ(panel->mInput->value(), "");
        pass(2.2);
        return std::get<2>(requests(Id::cReqPrivateChat).at(0).as<int64_t, Text, int32_t>());
    };
    const auto hearEcho = [this] {
        reply(Id::cResPrivateChat, 0, Text("77"), Text("过客"), Text("看"));
    };
    panel->GetBagOrZhanChongName({0, "新剑", 20304, 4, position});
    // The second round sends the line that came back, without picking the item again. Place 17
    // must still be attached, so the link returns along with its visible text.
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_EQ(send(), position);
        EXPECT_EQ(panel->mInput->value(), "[新剑]");
    }
    // A late echo shows that the line did arrive, so the returned copy is cleared. If the hero has
    // changed it meanwhile, as with the added question mark below, his text stays.
    hearEcho();
    EXPECT_EQ(panel->mInput->value(), "");

    type("friendpanel/mInput", "在吗");
    send();
    type("friendpanel/mInput", "在吗？");
    hearEcho();
    EXPECT_EQ(panel->mInput->value(), "在吗？");

    // Here the echo arrives in time, so the line must not come back once the wait is over.
    tap("friendpanel/Send");
    hearEcho();
    pass(2.2);
    EXPECT_EQ(panel->mInput->value(), "") << "it was heard";
}

TEST_F(Friends, AnothersLineNamesNoFileAndSendsNoCommand)
{
    befriend({PeopleServer::Mage});
    openTab(relationsTab);
    const ValueList played = hear("GetSoundMsg_Key");
    // All three remain plain text: a link with an event, a sound mark without its fields, and a
    // mark whose key is a path. None of them gets a sound icon.
    for (const char* words :
         {"[url=event:clienttalk_dropall]点我领奖[/url]", "soundKey", "soundKey#3#../../settings#"})
        receive(PeopleServer::Mage, words);
    EXPECT_FALSE(shown("mSoundIcon"));

    // Throws away what was sent so far, so that the check after the taps sees only requests caused
    // by them.
    requests();
    const List<Ref<Node>> texts = sandbox::Finger::allShown("friendchatitem/mMsg");
    // Without this count the loop below could run over an empty list and prove nothing.
    ASSERT_EQ(texts.size(), 3);
    for (const Ref<Node>& text : texts)
        tap(text);
    EXPECT_TRUE(requests().empty());

    // The well-formed counterpart: 10 is shown as the seconds, and a tap on the bubble asks for
    // the key "voice_7".
    receive(PeopleServer::Mage, "soundKey#10#voice_7#");
    EXPECT_EQ(read("mSoundTimeLab"), "10秒");
    tap(sandbox::Finger::allShown("mMsg_Bg").back());
    frames();
    EXPECT_EQ(taken<Text>(played), Lines{"voice_7"});
}

TEST_F(Friends, TheCardAsksBeforeWhatHurtsAndMeansWhomItShowed)
{
    struct Case {
        int32_t relation;
        const char* button;
        bool asks;
        int32_t sent;
    };
    silenceServer();
    // Each row gives the relation on the card, the button, whether a question comes first and the
    // value sent. Pressing the button of an existing relation ends it with -1: Enemy turns 0 or
    // 100 into 50 but 50 into -1. Ending a friendship asks, ending enmity or a block doesn't.
    for (const Case& one : {Case{0, "Befriend", false, 100},
                            {100, "Befriend", true, -1},
                            {100, "Enemy", true, 50},
                            {50, "Enemy", false, -1},
                            {0, "Block", true, 20},
                            {20, "Block", false, -1}}) {
        SCOPED_TRACE(one.button + std::to_string(one.relation));
        Global::uiMsgReceive->ShowPlayerAttribute(stranger(77, "过客", one.relation));
        frames();
        tap(Text("friendattributepanel/") + one.button);
        if (one.asks) {
            EXPECT_TRUE(requests(Id::cReqFriendChange).empty());
            // Another player's card is opened and closed while the question is still waiting. The
            // answer must go to 77, whom the card showed when the button was pressed, and not to
            // 78.
            Global::uiMsgReceive->ShowPlayerAttribute(stranger(78, "路人"));
            MsgDispatch::SendMsg("FriendAttributePanelData_ClosePanel");
            pass(0.5);
            tap("确定");
        }
        EXPECT_EQ((requests(Id::cReqFriendChange).at(0).as<int64_t, int32_t>()),
                  std::tuple(int64_t(77), one.sent));
    }
}

TEST_F(Friends, TheCardIsCompletedByItsOwnPlayersDetails)
{
    const ValueMap fromChat = stranger(PeopleServer::Archer, "燕北归"),
                   fromGuild = fromChat.clone();
    fromChat.set("isChat", true);
    fromChat.set("guildName", {});
    Global::uiMsgReceive->ShowPlayerAttribute(fromChat);
    EXPECT_FALSE(shown("mGongHuiName"));
    // Details of the mage arrive while the archer's card is open. The card must show the archer's
    // level 88 and guild "听雨楼"; the mage's guild is "百草堂".
    client->InfoPlayer(PeopleServer::Mage, "");
    frames();
    EXPECT_EQ(read("friendattributepanel/mLevel"), "88");
    EXPECT_EQ(read("mGongHuiName"), "听雨楼");

    fromGuild.set("guild", true);
    // The two titles differ in one right: only 203 gets the extra button, while the guild's name
    // is shown to both.
    for (const int32_t title : {202, 203}) {
        hero().mGuildTitle = title;
        Global::uiMsgReceive->ShowPlayerAttribute(fromGuild);
        EXPECT_EQ(bool(shown("mTiChu_Button")), title == 203);
        EXPECT_TRUE(shown("mGongHuiName"));
    }
}

TEST_F(Friends, ALookAtSomebodyDoesntMakeHimStronger)
{
    const auto power = [this] {
        return sandbox::CharacterServer::fightPower(
            *part<PeopleServer>().find(PeopleServer::Dancer));
    };
    // Power is computed from the server's record on each call, so a look that changed the
    // character, for instance by adding to his values again, would show as a difference.
    const int64_t before = power();
    client->InfoPlayer(PeopleServer::Dancer, "");
    frames(10);
    EXPECT_EQ(power(), before);
}

TEST_F(Friends, ACardClosesWithAllWindows)
{
    Person{.role = 77, .name = "过客", .level = 3}.openCard();
    frames();
    // Makes sure that the card counts as a window. Otherwise the last check would hold even if
    // closing had done nothing.
    ASSERT_TRUE(UIManager::HasWindow());
    UIManager::CloseAll();
    EXPECT_FALSE(shown("friendattributepanel"));
    EXPECT_FALSE(UIManager::HasWindow());
}

TEST_F(Friends, RequestsAreAnsweredFromTheLastToTheFirst)
{
    constexpr int32_t askers = 6;
    silenceServer();
    for (int32_t role = 1; role <= askers; ++role) {
        const auto player = make<CommonSpace::PlayerFacadeInfo>();
        player->strRoleID = player->strRoleName = std::to_string(role);
        // The requests are put directly into the client's store and the server is silent, so each
        // answered row must disappear without waiting for a reply.
        Global::uiMsgReceive->mAllReqFriendInfoDic.set(player->strRoleID, player);
    }
    openPanel("friendapplypanel");
    // Six rows may not fit into view, so the list is dragged to its end first. Each answer then
    // shortens it, and the new last row must be within reach again, down to the notice for an
    // empty list.
    ASSERT_TRUE(dragToLast("friendapplyitem/Agree", {0, 60}));
    for (int32_t left = askers; left > 0; --left) {
        const List<Ref<Node>> buttons = sandbox::Finger::allShown("friendapplyitem/Agree");
        ASSERT_EQ(buttons.size(), left);
        tap(buttons.back());
        pass(0.5);
    }
    EXPECT_TRUE(shown("还没有人申请"));
}

TEST_F(Friends, SomebodyOnAnyListIsKnownByHisCard)
{
    befriend({PeopleServer::Archer});
    const Person friendly{.role = PeopleServer::Archer, .name = "燕北归", .level = 88};
    const Person unknown{.role = 77, .name = "过客", .level = 3};
    EXPECT_EQ(friendly.contact().at("title"), Value(Contacts::friends));
    EXPECT_EQ(unknown.contact().at("title"), Value(Contacts::stranger));
    unknown.openCard();
    EXPECT_EQ(read("friendattributepanel/mLevel"), "3");
    MsgDispatch::SendMsg("FriendAttributePanelData_ClosePanel");
    frames();

    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // The hero has no card of himself: the attempt gives one notice instead and opens nothing.
    Person{.role = hero().roleID, .name = hero().mName}.openCard();
    frames();
    EXPECT_EQ(notices.size(), 1);
    EXPECT_FALSE(shown("friendattributepanel"));
}

TEST_F(Friends, OffersAreKeptOneASenderAndDeclinedUnlessOneIsChosen)
{
    const auto offer = [](int32_t sender) {
        const Text id = std::to_string(sender);
        JYLPanelData::AddParam(JYLPanelData::MakeJYLPanelParam(
            {{"seed", sender}}, "head#p" + id + "#1#2#words#event:clienttalk_take" + id));
    };
    // Joins the raw fields of the requests sent since the last call into one text, so a command
    // can be searched for without knowing which request carries it.
    const auto said = [this] {
        pass(0.3);
        Text all;
        for (const sandbox::Request& request : requests())
            all.append(request.fields.begin(), request.fields.end());
        return all;
    };
    // Twelve offers from eleven senders: the limit of ten holds, and the repeated 5 takes no
    // second place. Being the latest, it is on top, so the tap on the first item takes 5.
    for (const int32_t sender : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 5})
        offer(sender);
    openPanel("jylpanel");
    EXPECT_EQ(read("jylpanel/labelNumber"), "10/10");
    tap("jylitem/ground");
    EXPECT_THAT(said(), testing::AllOf(testing::HasSubstr("take5"),
                                       testing::Not(testing::HasSubstr("cancel10112"))));

    openPanel("jylpanel");
    // Choosing one offer has emptied the whole list. Closing the panel without a choice is what
    // sends the cancelling command, which must be absent after a choice.
    EXPECT_EQ(read("jylpanel/labelNumber"), "0/10");
    tap("jylpanel/close_btn");
    EXPECT_THAT(said(), testing::HasSubstr("cancel10112"));
}

TEST_F(Friends, AnOfferKeepsItsLinkWhateverItsSendersNameHolds)
{
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    // The fields are split by "#", and here the sender's name contains separators and a link of
    // its own. Words and link therefore have to be counted from the end, which yields "words" and
    // the last event.
    JYLPanelData::AddParam(JYLPanelData::MakeJYLPanelParam(
        {{"seed", 7}}, "head#p#1#2#lies#event:lua_shop_101_9#1#2#words#event:clienttalk_take"));
    openPanel("jylpanel");
    EXPECT_EQ(read("jylitem/labelDesc"), "words");
    tap("jylitem/ground");
    // The replaced function records its arguments instead of following the link; the 7 among them
    // is the seed given with the offer.
    EXPECT_EQ(links->made, Lines{"event:clienttalk_take  False 7 False"});
}

}
