#pragma once

#include "sandbox/server/game_server.h"

class InterClient;

namespace sandbox {

// Makes a client without login, map and main screen, and connects it to the server.
Ref<InterClient> connectTo(GameServer& server);

// The veteran in a local world of his own, whose server answers the panel that he opens.
class VeteranVisit : public Component {
public:
    // Opens the template by the function that shows it, or else by its name.
    static void open(const Text& name);

private:
    void enter();

    Accounts accounts_;
};

}
