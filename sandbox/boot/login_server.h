#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Answers a client from its connection until its role enters the game.
class LoginServer : public ServerPart {
public:
    // On every server, these accounts have a character who is ready to play.
    static constexpr char veteranAccount[] = "veteran", veteranName[] = "老江湖";
    static constexpr char companionAccount[] = "companion", companionName[] = "白芷";
    static constexpr char thirdAccount[] = "third", thirdName[] = "石敢当";

    void onOpen() override;

private:
    void authenticate(Session& session, const Request& request);
    void ping(Session& session);
    void listRoles(Session& session, int32_t serverId);
    void createRole(Session& session, const Text& name, int32_t job, int32_t gender,
                    int32_t serverId);
    void deleteRole(Session& session, const Text& name);
    void enterGame(Session& session, int64_t roleId);

    std::vector<Role> rolesOn(int32_t serverId, const Text& account) const;
    void addVeteran(const Text& account, int32_t serverId);
};

}
