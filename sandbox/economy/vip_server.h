#pragma once

#include "messages/Vipwindow.h"
#include "sandbox/server/server_part.h"

struct vip_levelDB;

namespace sandbox {

// The VIP grade, which grows with what is paid, and the kinds of membership.
class VipServer : public ServerPart {
public:
    struct Vip {
        int32_t experience = 0;
        std::map<int32_t, int32_t> days;   // left, by kind of membership; -1 for good
        std::set<int32_t> claimedToday;    // of those kinds
        std::set<int32_t> awarded, gifts;  // grades whose award was claimed, whose gift was bought
    };

    void onOpen() override;
    void onEnter(Session& session) override { tell(session); }
    void onPayment(Session& session, int32_t grade) override;

    void tell(Session& session);                  // what a panel shows of all this
    static bool hasDailyAward(const Role& role);  // of a membership, to claim
    static bool hasAwardOf(const Role& role, int32_t grade);

private:
    void beginDay(Session& session);  // one less for each membership, with an award to claim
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
