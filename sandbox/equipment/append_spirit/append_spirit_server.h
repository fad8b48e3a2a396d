#pragma once

#include "sandbox/items/belongings_server.h"

namespace EquipAppendSpirit {
struct C_S_ReqAppendSpirit;
}

namespace sandbox {

// Raises the spirit of a worn piece, for the material of its level.
class AppendSpiritServer : public ServerPart {
public:
    // Who wears that piece instead keeps the higher spirit.
    static void handOn(const Belongings::Item& worn, const Belongings::Item& piece);

    void onOpen() override;

private:
    void append(Session& session, const EquipAppendSpirit::C_S_ReqAppendSpirit& request);
};

}
