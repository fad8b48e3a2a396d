#pragma once

#include "messages/Plugin.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps a role's time for offline auto-combat, and takes the cards of offlineitemDB.
class OfflineServer : public ServerPart {
public:
    struct Account {
        int32_t seconds = 0;
    };

    void onOpen() override;

private:
    void tellTime(Session& session);
    void useTimeCard(Session& session, const Plugin::Msg_C2S_Hook_Notify_Use_Plugin_Item& card);
    void useStatusCard(Session& session, const Request& request);
};

}
