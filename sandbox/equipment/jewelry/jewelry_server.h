#pragma once

#include "messages/EquipFusion.h"
#include "messages/Misc.h"
#include "sandbox/server/server_part.h"
#include "tables/DBVector2.h"

namespace sandbox {

// Turns a piece of jewelry, or a guard, into the next one of its chain.
class JewelryServer : public ServerPart {
public:
    void onOpen() override;

    static bool canFuse(const Role& role);
    static bool canRaiseGuard(const Role& role);

private:
    void fuse(Session& session, const EquipFusion::C_S_ReqOrnamentFusion& request);
    void raiseGuard(Session& session, const Misc::C_S_GuardEquipUpGrade& request);
    bool step(Session& session, int32_t position, int32_t result, int32_t level,
              const List<DBVector2>& materials);
};

}
