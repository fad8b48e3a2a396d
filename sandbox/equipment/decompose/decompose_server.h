#pragma once

#include "sandbox/server/server_part.h"
#include "tables/DBVector2.h"

namespace sandbox {

// Decomposes items into what their column `_decompose` names, and keeps the players' thresholds.
class DecomposeServer : public ServerPart {
public:
    struct Thresholds {
        std::map<int32_t, int32_t> byKey;
    };

    void onOpen() override;

    // Returns what the player gets when he picks up items. A VIP can have them decomposed at once,
    // if his thresholds choose them.
    List<DBVector2> pickedUp(const Role& role, int32_t type, int32_t count) const;

private:
    void tellThresholds(Session& session);
    void keepThresholds(Session& session, const Request& request);
    void decomposeMarked(Session& session, int32_t bag, const Text& marks);
    void decomposeOne(Session& session, int32_t position, int32_t type);
};

}
