#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// All players are on one map, and in sight of each other.
class MapServer : public ServerPart {
public:
    Turn turn() const override { return Turn::Map; }
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;

private:
    void walk(Session& session, int32_t y, int32_t x, int32_t time, int32_t dir, int32_t step);
    void face(Session& session, int32_t dir);
};

}
