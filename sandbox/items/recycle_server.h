#pragma once

#include "messages/itemRecycle.h"
#include "sandbox/items/belongings_server.h"

#include <set>

namespace sandbox {

// Buys items for diamonds, keeps a log and a ranking of these sales, and rewards players who reach
// a target. A target's `_recycleType` tells what it counts.
class RecycleServer : public ServerPart {
public:
    enum Counted { Equipment = 1, OtherItems, Diamonds };
    struct Account {
        int64_t diamondAllowance = 500, boundAllowance = 2000;
        std::map<int32_t, int64_t> counts;  // The keys are those of Counted.
        std::set<int32_t> claimed;
        int64_t diamondsThisWeek = 0;  // for the weekly ranking
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onTick(double seconds) override;
    void startPeriod(Session& session, int32_t multiple, int32_t seconds);

private:
    struct Recycler {
        int64_t id;
        Text name;
        int32_t job, gender;
        int64_t diamonds;
    };

    void tellHome(Session& session);
    void tellTerms(Session& session, const itemRecycle::C_S_RecyclePanel& tab);
    void tellTargets(Session& session);
    void claim(Session& session, const itemRecycle::C_S_GetTargetAward& wanted);
    void buy(Session& session, const itemRecycle::C_S_Recycle& sale);
    int32_t extraRateNow() const;
    int64_t pay(Session& session, int32_t currency, int64_t sum);
    void tellRanking(Session& session, int32_t type, int32_t page);
    void tellLooks(Session& session, int64_t role);
    void tellRedPoint(Session& session);
    void endWeek();
    void awardPlace(const Role& role, int32_t place) const;
    void writeDown(const Text& name, int64_t diamonds);
    List<Ref<itemRecycle::TargetNode>> targetsOf(const Role& role) const;
    std::vector<Recycler> ranking() const;

    struct Ledger {
        List<Ref<itemRecycle::RecordNode>> log;  // the latest first
        int64_t paidOut = 0;
        int32_t multiple = 1;
        double periodEnd = 0;
    };
    Ledger& ledger() const { return atHome<RecycleServer>().ledger_; }

    // All servers use the ledger of the home server.
    Ledger ledger_;
};

}
