#pragma once

#include "sandbox/bosses/lairs.h"
#include "sandbox/server/server_part.h"

namespace MountBoss {
struct Msg_C2S_Get_Base_Info;
}
namespace SupremeBoss {
struct c_s_supremeBoss_relive;
}
namespace WorldBoss {
struct sWorldBossInfo;
}

namespace sandbox {

// Leads players to the field bosses, tells them who is there and who will be back when. Some kinds
// tire their killer.
class BossServer : public ServerPart {
public:
    struct Hunter {
        static constexpr int32_t mostStrength = 5;
        std::map<int32_t, int32_t> fatigue;  // by kind, as followers know it
        Text map;                            // where he was told of the bosses, or will be
        double untilTold = 0;                // seconds
    };

    Turn turn() const override { return Turn::Map; }  // so that the last strength still pays
    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    void tellMap(Session& session);  // of the bosses around him
    // How often each of its drops is drawn for him: never once his strength is gone.
    static int32_t timesToDrop(const Session& session, const Thing& monster);

private:
    void tellAll(Session& session, const Request& request);
    void tellMirage(Session& session, const MountBoss::Msg_C2S_Get_Base_Info& wish);
    void enter(Session& session, const Request& request);
    bool admits(Session& session, const Lair& lair) const;
    bool paysFee(Session& session, const Lair& lair) const;
    void revive(Session& session, const SupremeBoss::c_s_supremeBoss_relive& wish);
    void tellFallen(Session& session);
    void rest(Session& session, int32_t position, int32_t type, int32_t count);

    Ref<WorldBoss::sWorldBossInfo> stateOf(const Lair& lair) const;
    void tellChange(const Lair& lair);
    static int32_t strengthLeft(const BossKind& kind, const Session& session);
    // "3/5"; the mount bosses have another sign between.
    static Text strengthFor(const BossKind& kind, const Session& session);
    void tellStrength(const BossKind& kind, Session& session);

    std::set<int32_t> fallen_;  // by their monsters
    double sinceLook_ = 0;      // seconds
};

}
