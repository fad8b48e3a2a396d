#pragma once

#include "sandbox/actors/bonus_server.h"

namespace GameActivity2 {
struct C_S_GetGuildPrivilegeAward;
}
struct guildPrivilegeDB;

namespace sandbox {

struct Guild;

// The privileges that a guild wins by growing (帮会特权). They strengthen all its members, and each
// member can claim their rewards.
class GuildPrivilegeServer : public ServerPart {
public:
    struct Claims {
        // The tasks whose rewards he has claimed, each with 1 for the guild's reward or 2 for his
        // own.
        std::set<std::pair<int32_t, int32_t>> awards;
    };

    void onOpen() override;
    static bool hasToClaim(const Session& session, const Guild& guild);

private:
    void tell(Session& session);
    void claim(Session& session, const GameActivity2::C_S_GetGuildPrivilegeAward& request);
    int32_t bonusOf(const Role& role, Bonus kind) const;
    static int32_t progressOf(const Guild& guild, const guildPrivilegeDB& task);
    static bool isComplete(const Guild& guild, const guildPrivilegeDB& task);
    static int32_t stateOf(const Session& session, const Guild& guild, const guildPrivilegeDB& task,
                           int32_t type);
};

}
