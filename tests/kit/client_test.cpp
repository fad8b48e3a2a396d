#include "tests/kit/client_test.h"

ClientTest::ClientTest()
{
    allowError("(db is null)");  // a text that the test hasn't given
    connect();
}

void ClientTest::connect()
{
    Global::mInterClient = client = node->add<InterClient>();
    self = client->mMainCharacter;
    map = client->mMap;
    client->fdispatchmsg.add(
        [this](int32_t id, const Value& param, bool) { raised.push_back({id, param}); });
}

ValueMap ClientTest::lastFields() const
{
    return raised.back().param.to<ValueMap>();
}
