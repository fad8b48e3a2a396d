#pragma once

#include "config/json_db.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tables/global_configDB.h"
#include "tables/words_configDB.h"

#include <gmock/gmock.h>

namespace {  // the registry passes over it: a test can't be made by name

// A player on a map, with tables that each test fills. Each file derives a class of its own from
// it.
struct GlobalTest : testing::Test {
    Ref<Node> node = Node::create("BQ_Recieve");
    Ref<InterClient> client = node->add<InterClient>();
    Ref<InterMsg::InterCharacter> self = make<InterMsg::InterCharacter>();
    Ref<InterMsg::InterMap> map = make<InterMsg::InterMap>();

    GlobalTest()
    {
        client->mMainCharacter = self;
        client->mMap = map;
        Global::mInterClient = client;
    }
    ~GlobalTest() override
    {
        Global::mInterClient = nullptr;
        destroyNow(node);
        for (const auto& empty : emptied_)
            empty();
    }

    // The row of that key, made where it is missing. It lasts as long as the test.
    template<class K, class Row>
    Row& row(const Map<K, Ref<Row>>& table, const std::type_identity_t<K>& key)
    {
        if (!table.has(key))
            table.set(key, make<Row>());
        emptied_.push_back([table] { table.clear(); });
        return *table.at(key);
    }
    // Their texts are the keys in brackets.
    void tips(std::initializer_list<const char*> keys)
    {
        for (const char* key : keys)
            tip(key, Text("<") + key + ">");
    }
    void tip(const Text& key, const Text& text)
    {
        row(JsonDB::words_configDBDict, key)._content = text;
    }
    void setting(const Text& key, const Text& text)
    {
        row(JsonDB::global_configDBDict, key)._var = text;
    }

private:
    std::vector<std::function<void()>> emptied_;
};

}
