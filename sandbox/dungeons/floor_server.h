#pragma once

#include "messages/copy.h"
#include "sandbox/server/server_part.h"

struct copy_common_configDB;

namespace sandbox {

// Dungeons with floors. The row of a floor says how many monsters there are, and how much time the
// player has. Personal bosses come by the same requests, but belong to BossCopyServer.
class FloorServer : public ServerPart {
public:
    struct Climb {
        int32_t ever = 0, today = 0;  // the highest floor that he has cleared
        int32_t sweeps = 1;           // how many sweeps he has left today

        void beginDay() { today = 0, sweeps = 1; }
        int32_t sweepsToOffer() const;  // -1 if there is no floor to sweep
    };
    using Climbs = std::map<int32_t, Climb>;  // by the dungeon's type

    void onOpen() override;
    void makeVeteran(Role& role) override;
    // Whether he can sweep floors, or is strong enough for the next one.
    static bool hasTowerWork(const Role& role);
    static bool canSweepPalace(const Role& role);

    // Returns the best climbers of a dungeon, with some stand-ins. `floorOf` tells the highest
    // floor of a player.
    List<Ref<copy::RankRoleInfo>> ranking(const std::function<int32_t(const Role&)>& floorOf) const;

private:
    void tell(Session& session, const copy::C_S_Get_Brief_Info& request);
    void enter(Session& session, const copy::C_S_Enter_Copy& request);
    void win(Session& winner, const copy_common_configDB& floor);
    void sweep(Session& session, const copy::C_S_Sweep_Copy_Req& request);
};

}
