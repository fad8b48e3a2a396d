/*
 * Requests go through a real socket to a local server, and the bytes that arrive there are
 * compared with bytes written by hand. The fixture connects both ends and then holds the clock, so
 * that times and waiting periods are exact. A test calls methods of the client, then sent()
 * collects what has arrived up to a marker request. Methods that merely pass on their arguments
 * are run from a table by name; those that cut, count, reorder or refuse have cases of their own.
 */
#include "boot/sdk/game_sdk_manager.h"
#include "core/events/event_bus.h"
#include "core/helpers/small_records.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/reflection/registry.h"
#include "messages/RedPacket.h"
#include "net/socket/bq_socket.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "tests/kit/client_test.h"
#include "tests/kit/wire_server.h"

#include <thread>

namespace {

// The constructor returns after both ends are connected or its 500 turns are used up. The server
// is declared first, since its port is needed to open the socket.
struct Requests : testing::Test {
    WireServer server;
    Ref<Node> holder = Node::create("BQ_Recieve");
    Ref<InterClient> client;
    double seconds = 0;  // the time of the held clock

    Requests()
    {
        const auto socket = holder->add<BQSocket>();
        client = holder->add<InterClient>();
        client->SetSocket(socket);
        Global::mInterClient = client;
        socket->InitSocket("127.0.0.1", server.port());
        // Both sides are asked: the socket may be connected before the server has taken the client
        // in. App::step moves the client on, and the sleep gives the connection real time.
        for (int i = 0; i < 500 && !(socket->Connected() && server.hasClient()); ++i) {
            App::step(0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // From here on time stands still until a test assigns to seconds.
        Clock::use({[this] { return seconds; }, [] { return int64_t(0); }});
    }
    ~Requests() override
    {
        // The held clock reads a member of this fixture, so the system time must be back before
        // the fixture is gone.
        Clock::use(Clock::systemTime());
        destroyNow(holder);
        MsgDispatch::instance()->ClearMsg();  // drops the events of this connection
    }

    // Returns all bytes of the requests that have reached the server, one request after the other.
    Bytes sent()
    {
        // The marker itself is left out of the result. A test can therefore expect empty bytes
        // when a request was refused, without waiting for a timeout.
        constexpr int32_t last = 32000;  // sent last, so that all others arrive before it
        client->send(last);
        Bytes all;
        // A turn sleeps just when nothing has arrived, so silence ends the wait after two seconds
        // or a little more.
        for (int i = 0; i < 2000; ++i)
            if (const auto request = server.next()) {
                if (request->id == last)
                    return all;
                // The copy starts at the front, so the two bytes of the id are part of it, and it
                // ends at wpos, the end of what was written.
                const Bytes& bytes = request->fields->bytes;
                all.insert(all.end(), bytes.begin(), bytes.begin() + request->fields->wpos);
            } else
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        ADD_FAILURE() << "nothing arrived";
        return all;
    }
};

// Returns the bytes of a request. Each field is as wide as its type here.
template<class... Fields>
Bytes bytes(int id, const Fields&... fields)
{
    ByteArray message;
    // The id is cut to 16 bits, so 0xd8f1 and -9999 give the same two bytes: 55537 - 65536 =
    // -9999.
    message.write(int16_t(id), fields...);
    message.bytes.resize(size_t(message.wpos));
    return message.bytes;
}

Ref<setInfo> setting(int32_t k, int32_t v)
{
    const auto setting = make<setInfo>();
    setting->k = k;
    setting->v = v;
    return setting;
}

TEST_F(Requests, ReachTheServerAsItReadsThem)
{
    constexpr int32_t none = 2147483647;
    // Put behind 510 letters it makes 512 units, one more than the 511 that a chat line may have.
    // The cut falls inside the character, and its half arrives as U+FFFD. The Chinese character in
    // the guild line is a single unit, so that line has exactly 511 and stays whole, although it
    // is longer in bytes.
    const Text face = "\U0001F600";  // one character of two UTF-16 units
    const auto line = [](size_t units) { return Text(units, 'a'); };
    struct Case {
        std::function<void(InterClient&)> ask;
        Bytes expected;
    };
    // These are the requests that do more than copy their arguments. SavePlayerSetting with 2
    // takes two of the three values. BatchNpcSell writes its list without a count, while
    // ReqAutoDecomQualitySet puts the count first, even a 0 for an empty list. The horn line is
    // cut to 256 units by HornChat but goes whole through SendHornChat, and a text ends at its
    // first zero byte.
    const std::vector<Case> cases = {
        {[](auto& c) { c.CancelCollectPlant(); }, {125, 0}},
        {[](auto& c) { c.PickUp(0x80000001, 2, -3); }, bytes(106, 0x80000001u, 2, -3)},
        {[](auto& c) { c.FriendChange(1ll << 40, -1); }, bytes(981, int64_t(1) << 40, -1)},
        {[](auto& c) { c.ReqGroupList(7); }, bytes(883, 7)},
        {[](auto& c) { c.ReqGroupList(); }, bytes(921)},
        {[](auto& c) { c.ChangeGroupSet(1, 50, -1, 1); }, bytes(915, 1, 50, int64_t(-1), 1)},
        {[](auto& c) { c.GetItemDesp(4, "Ring"); }, bytes(0xd8f1, 4, "Ring", 0)},
        {[](auto& c) { c.SavePlayerSetting(2, {5, 7, 9}); }, bytes(151, 2, 5, 7)},
        {[](auto& c) { c.BatchNpcSell(9, {}); }, bytes(713, 9)},
        {[](auto& c) { c.BatchNpcSell(9, {3, 4}); }, bytes(713, 9, 3, 4)},
        {[](auto& c) { c.ReqAutoDecomQualitySet({}); }, bytes(223, 0)},
        {[](auto& c) { c.ReqAutoDecomQualitySet({setting(1, 2)}); }, bytes(223, 1, 1, 2)},
        {[&](auto& c) { c.WorldChat(line(600), none); }, bytes(619, line(511), none)},
        {[&](auto& c) { c.GuildChat(line(510) + "是", 3); }, bytes(607, line(510) + "是", 3)},
        {[&](auto& c) { c.PrivateChat(5, line(510) + face, 3); },
         bytes(604, int64_t(5), line(510) + "\uFFFD", 3)},
        {[&](auto& c) { c.HornChat(line(300), none); }, bytes(616, line(256), none)},
        {[&](auto& c) { c.SendHornChat(line(600)); }, bytes(622, line(600), none)},
        {[](auto& c) { c.C_S_GM_Chat(Text("a\0b", 3)); }, bytes(626, "a")},
    };
    for (const Case& request : cases) {
        request.ask(*client);
        // The difference of the two addresses is the index of the case. It needs the loop variable
        // to be a reference into the vector.
        EXPECT_EQ(sent(), request.expected) << "message " << &request - cases.data();
    }
}

// The requests whose fields are just their arguments: i, u and l are a signed, an unsigned and a
// long number, s a text.
// clang-format off
constexpr struct {
    // An id need not be unique: 140 and 195 each stand for two methods.
    int32_t id;
    // The registry finds the method by this name, so a renamed method must be renamed here too.
    // ReqGroupList is listed twice, and the number of arguments decides between its two forms.
    const char* method;
    std::string_view fields;
} plainRequests[] = {
    {-9999, "GetItemDesp", "isi"}, {3, "ListCharacter", "i"}, {7, "DeleteCharacter", "s"},
    {12, "UpdateTicket", ""}, {14, "ReqCrossPlay", "ii"}, {104, "Turn", "i"},
    {106, "PickUp", "uii"}, {107, "TriggerGhostItem", "uiiii"}, {114, "Relive", "ii"},
    {116, "freshHPMP", ""}, {117, "InfoPlayer", "ls"}, {119, "ReqGetStatus", "iii"},
    {122, "CollectPlant", "u"}, {125, "CancelCollectPlant", ""}, {127, "UseLeap", "iiiiii"},
    {129, "TriggerNewerMountJump", "iii"}, {133, "ChangeAttackMode", "i"},
    {136, "UndressItem", "i"}, {137, "ItemPositionExchange", "ii"}, {138, "DropItem", "ii"},
    {139, "DestoryItem", "ii"}, {140, "SortItem", "i"}, {140, "SortTreasureDepot", "i"},
    {143, "ItemTalk", "iis"}, {145, "TaskClick", "is"}, {147, "CancelTask", "i"},
    {148, "SwithSlaveAIMode", ""}, {149, "VcoinShopList", "ii"}, {153, "MaterialSynthesis", "iii"},
    {154, "UpgradeEquip", "ii"}, {155, "AddDepotSlot", "i"}, {157, "Ping", ""},
    {159, "UpdateChinaLimit", "ssi"}, {160, "GetChartInfo", "ii"}, {162, "ServerScript", "s"},
    {195, "OneWorldGroup", "siii"}, {195, "OneWorldDirectFly", "iiii"}, {197, "Fly", "siiisi"},
    {202, "EquipPrayerUpgrade", "ii"}, {207, "MainPlayerLocalPosition", "iii"},
    {209, "OperatorMount", "ii"}, {210, "EquipComposite", "iii"},
    {211, "GetChartPlayerFacade", "l"}, {214, "OneKeyDecomposeEquip", "is"},
    {215, "DecomposeEquip", "ii"}, {601, "MapChat", "si"}, {604, "PrivateChat", "lsi"},
    {607, "GuildChat", "si"}, {610, "GroupChat", "si"}, {613, "NormalChat", "si"},
    {616, "HornChat", "si"}, {619, "WorldChat", "si"}, {626, "C_S_GM_Chat", "s"},
    {701, "NpcTalk", "usii"}, {705, "IconTalk", "sss"}, {706, "NpcShop", "ui"},
    {708, "NpcRepair", "uiii"}, {709, "NpcBuy", "uiiiii"}, {710, "NPCSell", "uii"},
    {711, "PlayerTalk", "is"}, {712, "DirectFly", "i"}, {752, "GetFromTreasuresDepot", "ii"},
    {753, "RecoverEquipmentFromTreasuresDepot", "i"}, {781, "ListGuild", "i"},
    {783, "GetGuildInfo", "si"}, {785, "CreateGuild", "si"}, {786, "JoinGuild", "si"},
    {787, "SetGuildInfo", "sss"}, {788, "ListGuildMember", "si"}, {790, "ListGuildEnemy", "s"},
    {792, "ListGuildFriend", "s"}, {794, "ChangeGuildMemberTitle", "slii"},
    {795, "ChangeEnemyGuild", "ssi"}, {796, "ChangeFriendGuild", "ssi"}, {797, "LeaveGuild", ""},
    {799, "UnapplyGuild", "s"}, {801, "ReqGuildEvent", ""}, {806, "Donate", "i"},
    {807, "ReqGuildShop", "i"}, {811, "GuildBuy", "iii"}, {813, "ChangeGuildSet", "suii"},
    {881, "CreateGroup", "i"}, {883, "ReqGroupList", "i"}, {885, "MatchGroup", "ii"},
    {887, "GetMatchStatus", ""}, {888, "JoinGroup", "i"}, {890, "AgreeJoinGroup", "li"},
    {892, "LeaveGroup", ""}, {894, "ReqGroupMemberList", ""}, {899, "GroupKickMember", "l"},
    {900, "ReqCanJoinGroupPlayer", "i"}, {902, "InviteGroup", "l"}, {905, "ReqGroupInviteList", ""},
    {907, "ClearGroupInviteList", ""}, {908, "AgreeInviteGroup", "i"}, {910, "GroupSetLeader", "l"},
    {911, "GroupDisband", ""}, {912, "OneKeyGroupTalk", "i"}, {913, "ReqGroupSet", ""},
    {917, "GroupReqFollow", ""}, {921, "ReqGroupList", ""}, {925, "ClearReqList", ""},
    {926, "ReqLeaderPos", ""}, {927, "GroupCancelFollow", ""}, {981, "FriendChange", "li"},
    {984, "FriendFresh", ""}, {1002, "DeletEmail", "i"}, {1004, "OpenMail", ""},
    {1006, "GetMailTitle", "i"}, {1008, "GetMailData", "i"}, {1010, "GetMailItem", "i"},
    {1053, "GetCampPage", "i"}, {1076, "ReqChangeMapLine", "i"}, {1171, "TradeInvite", "s"},
    {1172, "AgreeTradeInvite", "s"}, {1173, "CloseTrade", ""}, {1174, "TradeSubmit", ""},
    {1175, "TradeAddGameMoney", "i"}, {1176, "TradeAddVcoin", "i"}, {1177, "TradeAddItem", "ii"},
    {1178, "FreshVcoin", ""},
};
// clang-format on

TEST_F(Requests, CarryTheirArgumentsInOrderAndAtFullWidth)
{
    // The values tell their place and need their full width, so a swapped, cut or wrongly signed
    // field shows. For PickUp with "uii" they are 0x80000001, -2 and -3; a long number has a bit
    // set above the lower 32.
    for (const auto& [id, method, fields] : plainRequests) {
        ByteArray expected(bytes(id));
        std::vector<Value> arguments;
        // One value goes both to the call and into the expected bytes, so the two can't drift
        // apart.
        const auto pass = [&](const auto& argument) {
            arguments.push_back(argument);
            expected.write(argument);
        };
        for (const char field : fields) {
            // It is taken before the argument is added, so places count from 1.
            const int32_t place = int32_t(arguments.size()) + 1;
            switch (field) {
            case 'i': pass(-place); break;
            case 'u': pass(0x80000000u + uint32_t(place)); break;
            case 'l': pass((int64_t(1) << 40) + place); break;
            default: pass("text " + std::to_string(place));
            }
        }
        expected.bytes.resize(size_t(expected.wpos));
        Registry::call(*client, method, arguments);
        EXPECT_EQ(sent(), expected.bytes) << method;
    }
}

TEST_F(Requests, ForACharacterNameTheChannelAndTheDevice)
{
    const Text channel = GameSdkManager::_instance()->GetChannel();
    // With an empty channel the comparisons below could not tell the channel from a field left
    // blank.
    ASSERT_FALSE(channel.empty());
    client->CreateCharacter("Ann", 100, 201, 7, "");
    EXPECT_EQ(sent(), bytes(5, "Ann", 100, 201, 7, "", channel, Device::id()));
    // The method takes the name first, but the message has the id first, as a 64-bit number.
    client->EnterGame("Ann", 12);
    EXPECT_EQ(sent(), bytes(9, int64_t(12), "Ann", channel, Device::id()));
}

// Two bytes of id, 65529 of text and the closing zero make 65532, while a frame has room for
// 65531.
TEST_F(Requests, TooLongForAFrameAreDroppedAndTheNextOnesGo)
{
    // One byte too many, with the id and the zero behind the text.
    client->ServerScript(Text(65529, 'a'));
    // This request arriving alone shows that the long one was dropped whole and the connection
    // still works.
    client->CancelTask(4);
    EXPECT_EQ(sent(), bytes(147, 4));
}

// The last field is a running number. Walks count from 1 and used items from 101, so two equal
// calls still differ on the wire.
TEST_F(Requests, OfOneKindAreCounted)
{
    client->SlowWalk(3, 10, 20);
    client->SlowWalk(4, 11, 21);
    seconds = 1;
    client->BagUseItem(1, 2, 3, 4, 5);
    client->BagUseItem(1, 2, 3, 4, 5);
    Bytes expected;
    // The walks were asked for at second 0 and the clock now stands at 1, so their time is 1000
    // milliseconds before the current one.
    const uint32_t start = client->getcurtime() - 1000;
    for (const Bytes& request : {bytes(101, 20, 10, start, 3, 1), bytes(101, 21, 11, start, 4, 2),
                                 bytes(135, 1, 2, 3, 4, 5, 101), bytes(135, 1, 2, 3, 4, 5, 102)})
        expected.insert(expected.end(), request.begin(), request.end());
    EXPECT_EQ(sent(), expected);
}

// The half second is counted for each skill by itself: at 0.499 skill 100 is refused while 401
// goes out, and at 0.5 skill 100 goes again. A refused use takes no number, so the tags run 101,
// 102, 103.
TEST_F(Requests, UseASkillTwiceASecondAtMost)
{
    const auto use = [&](int32_t skill) { client->UseSkill(skill, 1, 2, 0xfffffff0, 3, 4, 45); };
    // The time is read when the expected bytes are made. That matches the request because the
    // clock is held in between. The angle of 45 is sent as 45000.
    const auto used = [&](int32_t skill, int32_t tag) {
        return bytes(109, skill, 45000, 1, 2, 0xfffffff0u, 3, 4, tag, client->getcurtime());
    };
    // As 0 becomes 100 before the waiting period is checked, this use also blocks the use of 100
    // below.
    use(0);  // the plain attack, which is sent as 100
    EXPECT_EQ(sent(), used(100, 101));
    seconds = 0.499;
    use(100);
    EXPECT_EQ(sent(), Bytes());
    use(401);
    EXPECT_EQ(sent(), used(401, 102));
    seconds = 0.5;
    use(100);
    EXPECT_EQ(sent(), used(100, 103));
}

TEST_F(Requests, ForgetTheGuildsGoodsEvenWithoutAConnection)
{
    client->mMainCharacter->mGuildGoods.set(1, make<InterMsg::InterGoods>());
    // The connection is reported closed first, so the goods must be cleared without any answer
    // from the server.
    client->Closed();
    client->ReqGuildShop(1);
    EXPECT_TRUE(client->mMainCharacter->mGuildGoods.empty());
}

TEST_F(Requests, StopWhereAnArgumentIsMissing)
{
    // Three values are announced and two are given. The fault has to come before anything is sent,
    // or the server would get half a request.
    EXPECT_THROW(client->SavePlayerSetting(3, {5, 7}), Fault);
    EXPECT_EQ(sent(), Bytes());
}

TEST_F(Requests, GrabARedPacketThroughItsFeature)
{
    client->GrabRedPacket(300);
    // The number 300 goes in groups of seven bits, the lowest first: 0xac holds 44 and the sign
    // that more follows, 0x02 holds 2 * 128.
    EXPECT_EQ(sent(), bytes(218, "red_packet", 103, 3, int8_t(0x08), int8_t(0xac), int8_t(0x02),
                            int8_t(0)));
}

}
