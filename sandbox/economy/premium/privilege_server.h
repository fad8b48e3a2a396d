#pragma once

#include "messages/GMPrivilege.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The packs of the premium tier that are paid for once: each raises how many tokens may be spent,
// and has an award for every day. Some come by themselves after a few days.
class PrivilegeServer : public ServerPart {
public:
    struct Packs {
        std::set<int32_t> bought, claimed;      // today
        std::map<int32_t, int64_t> activeFrom;  // in seconds since 1970
    };
    struct Privileges : Packs {};  // by GMPrivilegeDB
    struct Partner : Packs {};     // by GMExclusivePrivilegeDB

    void onOpen() override;
    void onCreateRole(Role& role) override;
    void onEnter(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;
    void onTick(double seconds) override;

    int32_t addedQuota(const Role& role) const;
    static bool hasPrivilegeAward(const Role& role) { return hasAward(role.state<Privileges>()); }
    static bool hasPartnerAward(const Role& role) { return hasAward(role.state<Partner>()); }

private:
    void beginDay(Session& session) const;
    void tellPrivileges(Session& session);
    void claimPrivilege(Session& session, const GMPrivilege::C_S_GetDailyAwards& request);
    void tellPartner(Session& session);
    void claimPartner(Session& session);
    void tellBought(Session& session) const;
    static bool hasAward(const Packs& packs);  // of today, to claim
};

}
