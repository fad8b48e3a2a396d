#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace Bulletin {
struct Msg_C2S_Bulletin_getaward;
}

namespace sandbox {

// Shows notices, banners and count-downs to players, suggests functions to an idle one, and has the
// bulletin.
class NoticeServer : public ServerPart {
public:
    struct Claims {
        std::set<int32_t> bulletins;
    };
    static constexpr int32_t currentBulletin = 2;

    // Its message that the player has entered must come last.
    Turn turn() const override { return Turn::Map; }
    void onOpen() override;
    void onEnter(Session& session) override;

    static void banner(Session& session, const Text& words, bool isPlayers = false);
    // Shows words that float over the screen for a moment.
    static void notice(Session& session, const Text& words);
    static void countDown(Session& session, int32_t kind, int32_t seconds);
    void suggest(Session& session);

private:
    void tellBulletin(Session& session);
    void claimBulletin(Session& session, const Bulletin::Msg_C2S_Bulletin_getaward& claim);
    void tellRedPoint(Session& session);
};

}
