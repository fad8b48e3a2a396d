#pragma once

#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

#include <gmock/gmock.h>

using Id = InterMsg::InterProtocol;

namespace {  // the registry passes over it: a test can't be made by name

// A client without a server: the test hands it messages and sees the events that they become. Each
// file derives a class of its own from it.
struct ClientTest : testing::Test {
    struct Raised {
        int32_t id;
        Value param;
        bool operator==(const Raised&) const = default;
    };
    Ref<Node> node = Node::create("BQ_Recieve");
    Ref<InterClient> client;
    std::vector<Raised> raised;

    ClientTest() { connect(); }
    void connect()
    {
        Global::mInterClient = client = node->add<InterClient>();
        client->fdispatchmsg.add(
            [this](int32_t id, const Value& param, bool) { raised.push_back({id, param}); });
    }
    ~ClientTest() override
    {
        Global::mInterClient = nullptr;
        destroyNow(node);
    }

    // Fields are as wide as the types given here. The reader must take them all.
    template<class... Fields>
    void receive(int32_t id, const Fields&... fields)
    {
        ByteArray message;
        message.write(int16_t(id), fields...);
        message.bytes.resize(size_t(message.wpos));
        client->ParseMsg(message);
        EXPECT_EQ(message.rpos, message.wpos) << "message " << id;
    }
    // The map that came with the last event.
    ValueMap lastFields() const { return raised.back().param.to<ValueMap>(); }
};

}
