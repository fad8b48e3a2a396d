#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The red points that the server keeps; this world has none.
class RedPointServer : public ServerPart {
public:
    void onOpen() override;

private:
    void list(Session& session);
};

}
