#pragma once

#include "sandbox/server/server_part.h"

namespace Realm {
struct Msg_C2S_Real_Notify_FindZhenYuan;
struct sRealmInfo;
}

namespace sandbox {

// How far a role has cultivated.
struct Cultivation {
    int32_t level = 0;  // a key of realmDB
    int32_t spent = 0, found = 0;
    std::map<int32_t, int32_t> missed;  // missed runs of the day before, by the source of essence
};

// Counts the true essence that a player's daily activities bring, and raises his realm with it.
class CultivationServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    static Bytes describe(const Role& role);   // for a client that has met the role
    static int32_t realmOf(const Role& role);  // 0 before the first one
    static int32_t essence(const Role& role);
    static bool canRise(const Role& role);
    static bool hasWork(const Role& role);  // whether he can rise, or buy back what he has missed

private:
    static void endDay(Session& session);
    void show(Session& session);
    void rise(Session& session);
    void find(Session& session, const Realm::Msg_C2S_Real_Notify_FindZhenYuan& request);
    static Ref<Realm::sRealmInfo> stateOf(const Role& role);
};

}
