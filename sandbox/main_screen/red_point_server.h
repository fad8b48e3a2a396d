#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The red points that the server keeps for a role.
class RedPointServer : public ServerPart {
public:
    struct Points {
        std::map<int32_t, int32_t> counts;  // by the point's id
    };

    void onOpen() override;
    void set(Session& session, int32_t id, int32_t count);  // A count of 0 removes the point.

private:
    void list(Session& session);
};

}
