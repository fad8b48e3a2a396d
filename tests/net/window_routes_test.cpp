#include "core/event_bus.h"
#include "core/event_ids.h"
#include "core/timers.h"
#include "engine/registry.h"
#include "messages/Misc.h"
#include "messages/SendVersion.h"
#include "net/window_routes.h"
#include "tests/net/client_test.h"
#include "ui/ui_msg_receive.h"

#include <iostream>

namespace {

TEST(WindowRoutes, LeadToMethodsThatAreThere)
{
    int missing = 0;
    for (const WindowRoute& route : WindowRoute::all()) {
        if (Registry::has(route.logicClass))
            EXPECT_TRUE(Registry::has(route.logicClass, route.method))
                << route.logicClass << "." << route.method;
        else if (++missing)
            std::cout << "not built yet: window " << route.window << ", talk " << route.talk << ": "
                      << route.logicClass << "." << route.method << "\n";
    }
    RecordProperty("missing", missing);
}

struct FeatureChannel : ClientTest {};

TEST_F(FeatureChannel, AReplyReachesItsLogicDecodedAndBeforeItsEvent)
{
    const auto time = make<Misc::Msg_S_C_Send_Cur_Time>();
    time->nCurTime = TimerManager::GetCurrentTime() - 200;
    const Bytes payload = Global::ProtoSerialize(time)->bytes;
    ByteArray message;
    message.write(int16_t(Id::cResCommonLuaMsg), 2009, 1, int32_t(payload.size()));
    message.writeBytes(payload);
    client->ParseMsg(message);
    EXPECT_NEAR(TimerManager::mServerTimeDiff, -200, 1);
    ASSERT_EQ(raised.size(), 1u);
    EXPECT_EQ(lastFields().at("msg").to<Ref<Stream>>()->bytes, payload);

    receive(Id::cResCommonLuaMsg, 6, 1, 0);  // an unknown window, without a payload
    EXPECT_FALSE(lastFields().at("msg"));
}

TEST_F(FeatureChannel, LearnsTheVersionOfTheServersContent)
{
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
