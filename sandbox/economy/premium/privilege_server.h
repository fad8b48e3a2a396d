#pragma once

#include "messages/GMPrivilege.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The packs of the premium tier that a player pays once. Each raises how many tokens he may spend,
// and has an award for every day. Some become active by themselves after a few days.
class PrivilegeServer : public ServerPart {
public:
    struct Packs {
        // `claimed` holds the packs whose award was claimed today.
        std::set<int32_t> bought, claimed;
        // When packs become active by themselves, in seconds since 1970.
        std::map<int32_t, int64_t> activeFrom;
    };
    struct Privileges : Packs {};  // by the ids of GMPrivilegeDB
    struct Partner : Packs {};     // by the ids of GMExclusivePrivilegeDB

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
    static bool hasAward(const Packs& packs);  // whether an award of today waits
};

}
