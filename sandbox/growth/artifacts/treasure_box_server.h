#pragma once

#include "sandbox/server/server_part.h"

namespace Shenqi {
struct C_S_LoadGodEquip;
struct C_S_UnloadGodEquip;
struct C_S_UpLevelBox;
}

namespace sandbox {

// The levels of a role's treasure boxes. The god equipment in the boxes lies among the role's
// items, from position 17000 on.
struct TreasureBoxes {
    static int32_t positionOf(int32_t box, int32_t hole) { return 17000 + 10 * box + hole; }

    std::map<int32_t, int32_t> levels;  // by box; 0 until the box is activated
};

// Raises treasure boxes, and takes god equipment into their holes.
class TreasureBoxServer : public ServerPart {
public:
    void onOpen() override;

private:
    void list(Session& session);  // also updates the fight power that the boxes give
    void raise(Session& session, const Shenqi::C_S_UpLevelBox& wish);
    void load(Session& session, const Shenqi::C_S_LoadGodEquip& wish);
    void unload(Session& session, const Shenqi::C_S_UnloadGodEquip& wish);
};

}
