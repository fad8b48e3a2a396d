#pragma once

#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tests/kit/kit_test.h"

using Id = InterMsg::InterProtocol;

// The network client alone, with empty tables, for tests of rules, helpers and the reading of
// replies. The events that it raises go into `raised`, not on the event bus.
class ClientTest : public KitTest {
protected:
    struct Raised {
        int32_t id;
        Value param;
        bool operator==(const Raised&) const = default;
    };

    ClientTest();
    void connect();  // puts a new client in the place of the old one

    // Lets the client read a message. Each field is written as wide as its type here, and the
    // client must read all of them.
    template<class... Fields>
    void receive(int32_t id, const Fields&... fields)
    {
        ByteArray message;
        message.write(int16_t(id), fields...);
        message.bytes.resize(size_t(message.wpos));
        client->ParseMsg(message);
        EXPECT_EQ(message.rpos, message.wpos) << "message " << id;
    }
    ValueMap lastFields() const;  // the map that came with the last event

    Ref<Node> node = Node::create("BQ_Recieve");
    Ref<InterClient> client;
    Ref<InterMsg::InterCharacter> self;
    Ref<InterMsg::InterMap> map;
    std::vector<Raised> raised;
};
