#pragma once

#include "messages/Plugin.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps the time that a role has left for offline auto-combat, and pays for the time that it has
// used. It also takes the cards of offlineitemDB: two add time, the other two bring more experience
// for a while.
class OfflineServer : public ServerPart {
public:
    struct Account {
        int32_t seconds = 0;
        std::optional<double> leftAt;  // when the player left, in real time
        // Until when a card brings more experience, in seconds since 1970.
        int64_t learnsMoreUntil = 0;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;

    void payAbsence(Session& session, int32_t seconds);

private:
    void welcomeBack(Session& session);
    void tellTime(Session& session);
    void useTimeCard(Session& session, const Plugin::Msg_C2S_Hook_Notify_Use_Plugin_Item& card);
    void useStatusCard(Session& session, const Request& request);
};

}
