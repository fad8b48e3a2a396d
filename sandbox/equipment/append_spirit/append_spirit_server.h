#pragma once

#include "sandbox/items/belongings_server.h"

namespace EquipAppendSpirit {
struct C_S_ReqAppendSpirit;
}

namespace sandbox {

// Raises the spirit of a worn piece, and takes the material that this costs.
class AppendSpiritServer : public ServerPart {
public:
    // Called when a piece replaces the worn one. If the worn one has the higher spirit, the two
    // swap their spirits.
    static void handOn(const Belongings::Item& worn, const Belongings::Item& piece);
    // Gives the piece this spirit, and the fight power that comes with it.
    static void setLevel(const Belongings::Item& piece, int32_t level);

    void onOpen() override;

private:
    void append(Session& session, const EquipAppendSpirit::C_S_ReqAppendSpirit& request);
};

}
