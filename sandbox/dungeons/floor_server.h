#pragma once

#include "messages/copy.h"
#include "sandbox/server/server_part.h"

struct copy_common_configDB;

namespace sandbox {

// Dungeons with floors, each as its row says: so many monsters, so much time. Personal bosses
// belong to BossCopyServer.
class FloorServer : public ServerPart {
public:
    struct Climb {
        int32_t ever = 0, today = 0;  // the highest floor that he has cleared
        int32_t sweeps = 1;           // that are left today

        void beginDay() { today = 0, sweeps = 1; }
        int32_t sweepsToOffer() const;  // -1 where there is no floor to sweep
    };
    using Climbs = std::map<int32_t, Climb>;  // by type

    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool hasTowerWork(const Role& role);  // a sweep, or a floor that he is strong enough for
    static bool canSweepPalace(const Role& role);

    // The best climbers of any dungeon, some of them stand-ins.
    List<Ref<copy::RankRoleInfo>> ranking(const std::function<int32_t(const Role&)>& floorOf) const;

private:
    void tell(Session& session, const copy::C_S_Get_Brief_Info& request);
    void enter(Session& session, const copy::C_S_Enter_Copy& request);
    void win(Session& winner, const copy_common_configDB& floor);
    void sweep(Session& session, const copy::C_S_Sweep_Copy_Req& request);
};

}
