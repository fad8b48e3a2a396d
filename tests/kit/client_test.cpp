#include "tests/kit/client_test.h"

ClientTest::ClientTest()
{
    allowError("(db is null)");  // the log has this for each text that the test's tables lack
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
