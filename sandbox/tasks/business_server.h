#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace TaskRunBusiness {
struct C_S_FinishTask;
struct C_S_GetExtraAward;
struct C_S_HelpingOthers;
struct C_S_ReqAid;
struct C_S_Shipment;
}

namespace sandbox {

// The business run (跑商): its boxes, its awards, and aid between players. TaskServer counts what
// its tasks ask for.
class BusinessServer : public ServerPart {
public:
    struct Run {
        std::set<int32_t> claimedRings;
        // The keys of the boxes for which he has asked others for help.
        std::set<int32_t> soughtFor;
        int32_t callsForAid = 0, lastCall = 0;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    static bool hasWork(const Role& role);
    static bool isBox(int32_t task);  // the player loads its goods himself

private:
    void beginDay(Session& session);
    void tellRun(Session& session);
    void tellCount(Session& session);
    void seekAid(Session& session, const TaskRunBusiness::C_S_ReqAid& request);
    void giveAid(Session& session, const TaskRunBusiness::C_S_HelpingOthers& request);
    void load(Session& session, const TaskRunBusiness::C_S_Shipment& request);
    void claim(Session& session, const TaskRunBusiness::C_S_GetExtraAward& request);
    void handIn(Session& session, const TaskRunBusiness::C_S_FinishTask& request);
};

}
