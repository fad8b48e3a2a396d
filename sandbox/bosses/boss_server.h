#pragma once

#include "sandbox/bosses/lairs.h"
#include "sandbox/server/server_part.h"

namespace BossAttention {
struct Msg_C_S_Boss_Attention_Action_Req;
struct Msg_C_S_Boss_Attention_State_Req;
}
namespace WorldBoss {
struct sWorldBossInfo;
}

namespace sandbox {

// Leads players to the field bosses, tells them who is there and who will be back when, and whom
// they follow. World bosses tire their killer.
class BossServer : public ServerPart {
public:
    struct Hunter {
        static constexpr int32_t mostStrength = 5;
        int32_t strength = mostStrength;
        std::set<int32_t> followed;  // by their monsters
        Text map;                    // where he was told of the bosses, or will be
        double untilTold = 0;        // seconds
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

private:
    void tellAll(Session& session, const Request& request);
    void enter(Session& session, const Request& request);
    bool paysFee(Session& session, const Lair& lair) const;
    void tellMap(Session& session);
    void tellFallen(Session& session);
    void tellFollowed(Session& session, const BossAttention::Msg_C_S_Boss_Attention_State_Req& ask);
    void follow(Session& session, const BossAttention::Msg_C_S_Boss_Attention_Action_Req& wish);
    void rest(Session& session, int32_t position, int32_t type, int32_t count);

    Ref<WorldBoss::sWorldBossInfo> stateOf(const Lair& lair) const;
    void tellChange(const Lair& lair, bool isBack);
    static Text strengthOf(const Session& session);
    void tellStrength(Session& session);

    std::set<int32_t> fallen_;  // by their monsters
    double sinceLook_ = 0;      // seconds
};

}
