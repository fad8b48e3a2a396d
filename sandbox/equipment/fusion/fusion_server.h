#pragma once

#include "messages/EquipFusion.h"
#include "sandbox/items/belongings_server.h"

struct FusionSystemDB;

namespace sandbox {

// Merges materials, and fuses pieces of equipment, by the formulas of FusionSystemDB.
class FusionServer : public ServerPart {
public:
    static Belongings::Item withStars(const Belongings::Item& piece, int32_t stars);
    static int32_t starsOf(const Belongings::Item& piece);

    void onOpen() override;

private:
    void merge(Session& session, int32_t type, int32_t id, int32_t count);
    void fuse(Session& session, const EquipFusion::C_S_ReqEquipFusion& request);
};

}
