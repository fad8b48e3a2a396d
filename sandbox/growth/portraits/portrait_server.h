#pragma once

#include "sandbox/server/server_part.h"

namespace headIcon {
struct C_S_ActHeadIcon;
struct C_S_DressHeadIcon;
}

namespace sandbox {

// The portraits that a role owns beside the plain one.
struct Portraits {
    std::set<int32_t> owned, fresh;  // `fresh` ones have not been worn yet
};

// Sells portraits, and puts them on.
class PortraitServer : public ServerPart {
public:
    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;

    void own(Session& session, int32_t portrait);

private:
    void list(Session& session);
    void wear(Session& session, const headIcon::C_S_DressHeadIcon& request);
    void sell(Session& session, const headIcon::C_S_ActHeadIcon& request);
};

}
