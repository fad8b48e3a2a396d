#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "messages/ServerInfoProto.h"

// Leads the player home from a server that several servers share. It stands on the parent of its
// button, because it hides the button.
class QuitServerData : public BQBaseData {
public:
    void QuitServer();

    static inline bool mIsInSelfServer = false;
    // The servers whose bosses may be visited.
    List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>> serverInfo;

    Ref<Node> InServer;

protected:
    void onCreate() override;

private:
    void UpdateServers(const Ref<ServerInfoProto::SC_ServerInfos>& servers);
    void GetPos(const ValueMap& talk);

    RoutineSlot secondTry{this};
};
