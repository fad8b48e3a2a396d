#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace Bulletin {
struct Msg_C2S_Bulletin_getaward;
}

namespace sandbox {

// What the server tells a player unasked, its suggestions for an idle one, and the bulletin.
class NoticeServer : public ServerPart {
public:
    struct Claims {
        std::set<int32_t> bulletins;
    };
    static constexpr int32_t currentBulletin = 2;

    Turn turn() const override { return Turn::Map; }  // the entry ends with its word
    void onOpen() override;
    void onEnter(Session& session) override;

    static void banner(Session& session, const Text& words, bool isPlayers = false);
    static void notice(Session& session, const Text& words);  // that floats
    static void countDown(Session& session, int32_t kind, int32_t seconds);
    void suggest(Session& session);

private:
    void tellBulletin(Session& session);
    void claimBulletin(Session& session, const Bulletin::Msg_C2S_Bulletin_getaward& claim);
    void tellRedPoint(Session& session);
};

}
