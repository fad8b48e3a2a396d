#pragma once

#include "sandbox/server/server_part.h"

struct jinjie_fb_configDB;

namespace sandbox {

// The dungeons for materials (材料副本). Some entries a day are free, and VIP players can buy one
// more.
class MaterialsServer : public ServerPart {
public:
    using Entries = std::map<int32_t, int32_t>;  // how many he has used today, by dungeon

    void onOpen() override;
    static bool hasFreeEntry(const Role& role);  // to a dungeon that he is strong enough for

private:
    void tell(Session& session);
    void enter(Session& session, const Text& dungeon);
    void fight(Session& session, const jinjie_fb_configDB& row, const Text& price);
};

}
