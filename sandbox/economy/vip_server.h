#pragma once

#include "messages/Vipwindow.h"
#include "sandbox/server/server_part.h"

struct vip_levelDB;

namespace sandbox {

// The VIP grade, which grows with what a player pays, and the memberships.
class VipServer : public ServerPart {
public:
    struct Vip {
        int32_t experience = 0;
        // The days left of each kind of membership; -1 if it never ends.
        std::map<int32_t, int32_t> days;
        std::set<int32_t> claimedToday;  // kinds of membership whose daily award was claimed
        // VIP grades whose award was claimed, and grades whose gift was bought.
        std::set<int32_t> awarded, gifts;
    };

    void onOpen() override;
    void onEnter(Session& session) override { tell(session); }
    void onPayment(Session& session, int32_t grade) override;

    // Tells the client the player's VIP grade, his memberships and their daily awards.
    void tell(Session& session);
    static bool hasDailyAward(const Role& role);  // whether a membership has an award to claim
    static bool hasAwardOf(const Role& role, int32_t grade);

private:
    // Takes a day from each membership, and renews the daily awards.
    void beginDay(Session& session);
    void gainExperience(Session& session, int32_t amount);
    void activate(Session& session, const vip_levelDB& kind, int32_t days);
    void buyMembership(Session& session, const Vipwindow::c_s_buy_vip_level_req& wish);
    void claimDaily(Session& session, const Vipwindow::c_s_vip_get_daily_award_req& wish);
    void tellGrades(Session& session);
    void claimGrade(Session& session, const Vipwindow::c_s_vip_get_grade_award_req& wish);
    void buyGift(Session& session, const Vipwindow::c_s_vip_buy_grade_award_req& wish);
    void tellLoan(Session& session);
};

}
