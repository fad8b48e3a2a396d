#pragma once

#include "sandbox/server/server_part.h"

namespace alchemy {
struct C_S_ReqAlchemyOrLeach;
}

namespace sandbox {

// The elixirs of a role.
struct Elixirs {
    struct Brew {
        std::map<int32_t, int32_t> souls;  // how many were taken in, by item
        int32_t level = 0, pills = 0, pillsInAll = 0;
    };
    std::map<int32_t, Brew> brews;
};

// Refines elixirs with all medicine souls that the bag holds, and raises them with inner pills.
class AlchemyServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onLevelChange(Session& session) override;
    static bool hasWork(const Role& role);  // whether the page needs a red point

private:
    void list(Session& session);
    void operate(Session& session, const alchemy::C_S_ReqAlchemyOrLeach& wish);
    void refine(Session& session, int32_t elixir);
    void extract(Session& session, int32_t elixir);
    void tellPower(Session& session);
};

}
