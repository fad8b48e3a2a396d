#pragma once

#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tests/kit/kit_test.h"

using Id = InterMsg::InterProtocol;

// The network client alone, with empty tables: for rules, helpers and the reading of replies. What
// it raises goes into a list, not on the bus.
class ClientTest : public KitTest {
protected:
    struct Raised {
        int32_t id;
        Value param;
        bool operator==(const Raised&) const = default;
    };

    ClientTest();
    void connect();  // a new client in the place of the old one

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
    ValueMap lastFields() const;  // the map that came with the last event

    Ref<Node> node = Node::create("BQ_Recieve");
    Ref<InterClient> client;
    Ref<InterMsg::InterCharacter> self;
    Ref<InterMsg::InterMap> map;
    std::vector<Raised> raised;
};
