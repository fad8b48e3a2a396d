/*
 * Follows replies of the shared feature channel from the message to the logic that handles them,
 * and requests the other way to a local server. A window and a talk number pick a WindowRoute,
 * which names a class and a method, decodes the payload and calls the method. The same reply is
 * also raised as an event for listeners. The last tests check the exact bytes of requests and a
 * reply sent straight over the bus.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/time/timers.h"
#include "engine/reflection/registry.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Misc.h"
#include "messages/PrivilegeCard.h"
#include "messages/SendVersion.h"
#include "net/socket/bq_socket.h"
#include "net/window_routes.h"
#include "protocol/records/character.h"
#include "tests/kit/client_test.h"
#include "tests/kit/wire_server.h"
#include "tests/net/mine_list.h"

using testing::ElementsAre;

namespace {

struct FeatureChannel : ClientTest {};

TEST_F(FeatureChannel, AReplyReachesItsLogicDecodedAndBeforeItsEvent)
{
    const auto time = make<Misc::Msg_S_C_Send_Cur_Time>();
    // The server's clock is set 200 behind the local one, so the difference must come out as -200.
    // The tolerance of 1 allows for the clock moving on meanwhile.
    time->nCurTime = TimerManager::GetCurrentTime() - 200;
    const Bytes payload = Global::ProtoSerialize(time)->bytes;
    ByteArray message;
    message.write(int16_t(Id::cResCommonLuaMsg), 2009, 1, int32_t(payload.size()));
    message.writeBytes(payload);
    client->ParseMsg(message);
    EXPECT_NEAR(TimerManager::mServerTimeDiff, -200, 1);
    ASSERT_EQ(raised.size(), 1u);
    EXPECT_EQ(lastFields().at("msg").to<Ref<Stream>>()->bytes, payload);

    // A length of 0 means no payload. The event is raised all the same, with a null stream as its
    // msg, so listeners have to allow for that.
    receive(Id::cResCommonLuaMsg, 6, 1, 0);  // an unknown window, without a payload
    EXPECT_FALSE(lastFields().at("msg"));
}

TEST_F(FeatureChannel, EveryReplyHasItsReceiver)
{
    // Only routes whose method isn't registered are delivered, because delivery then reports the
    // missing name as an error. The others are left out, as they would run their real logic with a
    // null payload.
    for (const WindowRoute& route : WindowRoute::all())
        if (!Registry::has(route.logicClass, route.method))
            route.deliver(nullptr);
    EXPECT_THAT(errors(), testing::IsEmpty());
}

TEST_F(FeatureChannel, AMisspeltReceiverIsNamed)
{
    // The method is called Fill; the missing letter must turn up in the error together with the
    // class.
    constexpr WindowRoute route{80, 2, "LogicLibrary.MineList", "Fil"};
    route.deliver(nullptr);
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("no method LogicLibrary.MineList.Fil")));
}

TEST_F(FeatureChannel, AnOptionalMessageIsNothingForAReplyWithoutBytes)
{
    const auto mines = ModelManager::Get("LogicLibrary.MineList").as<LogicLibrary::MineList>();
    const auto list = make<SlaveMine::openMineList>();
    list->nRate = 3;
    constexpr WindowRoute route{80, 2, "LogicLibrary.MineList", "Fill"};
    // Each payload reaches the list twice, once through its listener on the bus and once through
    // the route. That gives 3, 3 for the message and -1, -1 for the reply without bytes.
    for (const Ref<Stream>& payload : {Global::ProtoSerialize(list), Ref<Stream>()}) {
        MsgDispatch::SendMsg(EventId::ofReply(80, 2), payload, true);
        route.deliver(payload);
    }
    EXPECT_THAT(mines->rates, ElementsAre(3, 3, -1, -1));
}

TEST_F(FeatureChannel, KeepsThePrivilegeCardsThatAreActive)
{
    const auto card = [](int32_t id, int32_t time) {
        const auto card = make<PrivilegeCard::PrivilegeCardNode>();
        card->nId = id;
        card->nActTime = time;
        return card;
    };
    const auto update = [&](int32_t id, int32_t time) {
        const auto message = make<PrivilegeCard::S_C_UpdateData>();
        message->data = card(id, time);
        client->TranslateMsg(122, 2, Global::ProtoSerialize(message));
    };
    const auto& held = client->mMainCharacter->privilegeCardDic;
    const auto all = make<PrivilegeCard::S_C_PrivilegeCardData>();
    // Card 5 is active before the full list comes. The list then has it with time 0, so it must
    // go.
    update(5, 9);
    // A time of 30 or -1 counts as active and 0 doesn't, so cards 1 and 2 remain.
    all->list = {card(1, 30), card(2, -1), card(3, 0), card(5, 0)};
    client->TranslateMsg(122, 1, Global::ProtoSerialize(all));
    EXPECT_THAT(held.keys().view(), ElementsAre(1, 2));
    update(2, 0);
    update(3, 0);  // the hero never held this card
    update(4, 9);
    EXPECT_THAT(held.keys().view(), ElementsAre(1, 4));
}

TEST_F(FeatureChannel, SendsTextsWithoutAndMessagesWithAZeroBehind)
{
    WireServer server;
    const auto socket = node->add<BQSocket>();
    client->SetSocket(socket);
    socket->InitSocket("127.0.0.1", server.port());
    // The connection is made while frames run, so the test steps the app until it stands; the
    // requests below need it.
    while (!socket->Connected())
        App::step(0.02);
    const auto sent = [&] {
        const auto request = server.next();
        EXPECT_EQ(request->id, Id::cReqCommonLuaMsg);
        // Asks for more bytes than these requests hold, so a surplus byte at the end would be seen
        // as well.
        return request->fields->readBytes(100);
    };
    client->LuaMsg("task", 101, "ab");
    // The name ends with a zero, then come the number 101 and the length 2, each as four bytes
    // with the lowest first, then the text without a zero behind it.
    EXPECT_EQ(sent(), (Bytes{'t', 'a', 's', 'k', 0, 101, 0, 0, 0, 2, 0, 0, 0, 'a', 'b'}));
    client->LuaMsg("", 101, "ab");  // names no system, so it isn't sent
    client->ByteLuaMsg("x", 1, {1, 2, 3});
    // The length says 3, but four bytes follow: the closing zero isn't counted.
    EXPECT_EQ(sent(), (Bytes{'x', 0, 1, 0, 0, 0, 3, 0, 0, 0, 1, 2, 3, 0}));
    Global::SendLuaMsg("x", 1, "ab");
    EXPECT_EQ(sent(), (Bytes{'x', 0, 1, 0, 0, 0, 2, 0, 0, 0, 'a', 'b'}));
    Global::SendLuaMsg("x", 1);
    EXPECT_EQ(sent(), (Bytes{'x', 0, 1, 0, 0, 0, 0, 0, 0, 0}));
    Global::SendLuaMsg("x", 1, nullptr);
    // A null message isn't the same as no message: its length is 2 instead of 0, and it gets the
    // uncounted zero as well.
    EXPECT_EQ(sent(), (Bytes{'x', 0, 1, 0, 0, 0, 2, 0, 0, 0, 10, 0, 0}));
}

TEST_F(FeatureChannel, LearnsTheVersionOfTheServersContent)
{
    // The reply below goes straight onto the bus and not through ParseMsg, so the controller has
    // to exist before it is sent.
    const auto controller = Node::create("UIMsgReceive")->add<UIMsgReceive>();
    const auto version = make<SendVersion::S2C_SendVersion>();
    version->nVersion = 5;
    MsgDispatch::SendMsg(
        Id::cResCommonLuaMsg,
        ValueMap{{"windowid", 78}, {"talkid", 1}, {"msg", Global::ProtoSerialize(version)}}, true);
    EXPECT_EQ(client->nVersion, 5);
    destroyNow(controller->node());
}

}
