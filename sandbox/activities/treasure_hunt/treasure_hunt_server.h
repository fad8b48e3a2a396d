#pragma once

#include "messages/EquipTreasureHunt.h"
#include "messages/Misc.h"
#include "sandbox/items/belongings_server.h"
#include "tables/DBVector3.h"

namespace sandbox {

// The treasure hunts, 1 for equipment and 2 for dragons. What a draw wins lies in the hunt's
// warehouse until the player takes it into his bag.
class TreasureHuntServer : public ServerPart {
public:
    struct Hunt {
        int32_t luck = 0;
        bool hadFreeDraw = false;
        List<Ref<EquipTreasureHunt::noteNode>> records;
    };
    struct Hunts {
        std::map<int32_t, Hunt> byType;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;  // gives him one of each reward

    static bool hasWork(const Role& role, int32_t hunt);

private:
    void tellState(Session& session, const EquipTreasureHunt::C_S_GetPanel& request);
    void draw(Session& session, const EquipTreasureHunt::C_S_TreasureHunt& request);
    bool payFor(Session& session, const DBVector3& price, bool buysMissing);
    int32_t win(Session& session, int32_t hunt);
    void takeOne(Session& session, const Misc::c_s_pickItem& request);
    void takeAll(Session& session, const Misc::c_s_pickAllItem& request);
    bool moveToBag(Session& session, int32_t position);
    Ref<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel> stateOf(const Session& session,
                                                                   int32_t hunt) const;

    std::map<int32_t, List<Ref<EquipTreasureHunt::noteNode>>> records_;  // of all players, by hunt
};

}
