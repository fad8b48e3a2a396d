#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct C_S_WantFindMatePanel;
struct C_S_WantFindMateSetManifesto;
}

namespace sandbox {

// The daily activity in which single players find each other.
class SinglesServer : public ServerPart {
public:
    void onOpen() override;
    void onLevelChange(Session& session) override;

    void tellIcon(const Role& role) const;  // shows or hides the activity's icon for this player

private:
    struct Manifesto {
        Text words;
    };

    void offer(Session& session, const GameActivity2::C_S_WantFindMatePanel& wish);
    void publish(Session& session, const GameActivity2::C_S_WantFindMateSetManifesto& manifesto);
};

}
