#pragma once

#include "sandbox/server/server_part.h"

namespace FuBenDisplayInfo {
struct C2S_Edit_Notice;
}

namespace sandbox {

// Lets players worship two kings for a reward: that of the server, and that of the war across
// servers. Both are the player with the highest reputation.
class WorshipServer : public ServerPart {
public:
    enum Deed { KingWorship = 140, WarKingWorship };  // their rows among the daily activities

    struct Devotion {
        int32_t freeLeft = 1, paidLeft = 3;
    };
    struct Devotions {
        Devotion king, warKing;
    };

    void onOpen() override;

private:
    const Role* king();
    bool worship(Session& session, Deed deed, bool isPaid);
    void tellKing(Session& session);
    void worshipFreely(Session& session);
    void worshipForMoney(Session& session);
    void keepNotice(Session& session, const Text& words);
    void tellWarKing(Session& session);
    void worshipWarKing(Session& session, const Text& kind);
    void keepWarNotice(Session& session, const FuBenDisplayInfo::C2S_Edit_Notice& edit);

    Text notice_ = "愿四海升平，与诸君共饮。", warNotice_ = "仙域永固，来者皆客。";
};

}
