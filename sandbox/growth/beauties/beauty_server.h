#pragma once

#include "sandbox/server/server_part.h"

namespace BeautySystem {
struct beauty_info;
struct C_S_AddIntimacy;
struct C_S_UnLockBeauty;
struct C_S_UnlockFriend;
}

namespace sandbox {

// The beauties that a role has won.
struct Beauties {
    struct Bond {
        int32_t level = 1, experience = 0;
        std::set<int32_t> fates;
    };
    std::map<int32_t, Bond> won;
};

// Lets players win beauties, give them presents, and meet fates with them.
class BeautyServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool hasWork(const Role& role);  // whether a beauty can be won, or a fate be met

private:
    void list(Session& session);
    void unlock(Session& session, const BeautySystem::C_S_UnLockBeauty& wish);
    void give(Session& session, const BeautySystem::C_S_AddIntimacy& wish);
    void meetFate(Session& session, const BeautySystem::C_S_UnlockFriend& wish);
    void showTotals(Session& session);
    void tell(Session& session, int32_t beauty, bool isDone);
};

}
