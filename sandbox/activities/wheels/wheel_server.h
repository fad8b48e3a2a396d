#pragma once

#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The wheel with a pointer, the wheel with a light, and the hall draw, which also gives rewards for
// the number of draws.
class WheelServer : public ServerPart {
public:
    struct Draws {
        std::map<int32_t, List<Ref<GameActivity::RecordInfo>>> records;  // by the wheel's icon
        int32_t inHall = 0;
        std::set<int32_t> claimedRungs;
    };

    void onOpen() override;
    static bool hasRungToClaim(const Role& role);  // for draws in the hall

private:
    void open(Session& session, const Text& icon);
    void spin(Session& session, const GameActivity::C_S_ClickLuckWheel& press);
    void tellRecords(Session& session, const GameActivity::C_S_BigLuckWheelRecode& request);
    void openHall(Session& session, const GameActivity2::C_S_WanXianShengDianPanel& request);
    void drawInHall(Session& session, const GameActivity2::C_S_WanXianShengDianLottery& request);
    void claimRung(Session& session,
                   const GameActivity2::C_S_WanXianShengDianGetCntAwards& request);

    // The records of all players, by the wheel's icon.
    std::map<int32_t, List<Ref<GameActivity::RecordInfo>>> records_;
};

}
