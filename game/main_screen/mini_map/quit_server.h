#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "messages/ServerInfoProto.h"

// The way home from a server that several share. It stands above its button, which it hides.
class QuitServerData : public BQBaseData {
public:
    void QuitServer();

    static inline bool mIsInSelfServer = false;
    List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>> serverInfo;  // those with bosses for all

    Ref<Node> InServer;

protected:
    void onCreate() override;

private:
    void UpdateServers(const Ref<ServerInfoProto::SC_ServerInfos>& servers);
    void GetPos(const ValueMap& talk);

    RoutineSlot secondTry{this};
};
