#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The treasure maps. Each leads to a place where the player digs up one of several things.
class TreasureMapServer : public ServerPart {
public:
    struct Dig {
        int32_t place = 0;  // the place of the last map that he has followed, from 1
        bool isFound = true;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;  // gives him some maps

private:
    void follow(Session& session);
    void use(Session& session, int32_t position, int32_t type, int32_t count, int32_t, int32_t);
    void dig(Session& session, const Text& place);
};

}
