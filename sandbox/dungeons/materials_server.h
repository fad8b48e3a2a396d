#pragma once

#include "sandbox/server/server_part.h"

struct jinjie_fb_configDB;

namespace sandbox {

// The advance dungeons. Some entries a day are free, one more is sold to VIPs.
class MaterialsServer : public ServerPart {
public:
    using Entries = std::map<int32_t, int32_t>;  // used today, by dungeon

    void onOpen() override;
    static bool hasFreeEntry(const Role& role);  // to one that he is strong enough for

private:
    void tell(Session& session);
    void enter(Session& session, const Text& dungeon);
    void fight(Session& session, const jinjie_fb_configDB& row);
};

}
