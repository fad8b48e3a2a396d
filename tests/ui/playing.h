#pragma once

#include "net/inter_client.h"
#include "sandbox/server/game_server.h"
#include "tests/ui/screen.h"

// A character in the village of the local world, connected to its game server.
class Playing : public Screen {
protected:
    Playing();
    ~Playing() override;

    void enterGame();
    static void frames(int count = 5);  // enough for a request and its answer
    sandbox::Session& session() const { return server->sessions.front(); }

    // From now on the server answers nothing; each call gives what the features have sent since
    // the last one, as "part id text".
    std::vector<Text> overhear() const;
    // The lines that the log got since the last call.
    std::vector<Text> errors();

    // A row of a table, for this test only.
    template<class Key, class Row>
    Row& addRow(const Map<Key, Ref<Row>>& table, std::type_identity_t<Key> key)
    {
        const Ref<Row> before = table.get(key);
        undo.push_back([&table, key, before] {
            if (before)
                table.set(key, before);
            else
                table.remove(key);
        });
        table.set(key, before ? make<Row>(*before) : make<Row>());
        return *table.at(key);
    }
    // The function is open, and its panel a plain one.
    void openPlainly(int32_t function);
    template<class View>
    Ref<View> shown() const
    {
        return root->below<View>();
    }

    sandbox::Accounts accounts;
    const Ref<Node> game = Node::create("Game");
    const Ref<sandbox::GameServer> server = game->add<sandbox::GameServer>();
    const Ref<InterClient> client = game->add<InterClient>();

private:
    std::vector<std::function<void()>> undo;
    std::vector<Text> errorLines;
};
