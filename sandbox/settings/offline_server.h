#pragma once

#include "messages/Plugin.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps a role's time for offline auto-combat, pays for what he has used of it, and takes the cards
// of offlineitemDB. Two of them bring more experience for a while.
class OfflineServer : public ServerPart {
public:
    struct Account {
        int32_t seconds = 0;
        std::optional<double> leftAt;  // in real time
        int64_t learnsMoreUntil = 0;   // in seconds since 1970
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
