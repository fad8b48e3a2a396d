#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Treasure maps. Each leads to a place where its owner digs up one of several things.
class TreasureMapServer : public ServerPart {
public:
    struct Dig {
        int32_t place = 0;  // where he is to dig, from 1; 0 without a map that is being followed
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;  // he has some maps

private:
    void follow(Session& session);
    void use(Session& session, int32_t position, int32_t type, int32_t count, int32_t, int32_t);
    void dig(Session& session, const Text& place);
};

}
