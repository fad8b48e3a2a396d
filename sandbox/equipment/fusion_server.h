#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Merges materials by the formulas of FusionSystemDB.
class FusionServer : public ServerPart {
public:
    void onOpen() override;

private:
    void merge(Session& session, int32_t type, int32_t id, int32_t count);
};

}
