#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct C_S_WantFindMatePanel;
struct C_S_WantFindMateSetManifesto;
}

namespace sandbox {

// Every day's activity in which single players find each other.
class SinglesServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    void tellIcon(Session& session) const;  // again when he has married, or parted

private:
    struct Manifesto {
        Text words;
    };

    void offer(Session& session, const GameActivity2::C_S_WantFindMatePanel& wish);
    void publish(Session& session, const GameActivity2::C_S_WantFindMateSetManifesto& manifesto);
};

}
