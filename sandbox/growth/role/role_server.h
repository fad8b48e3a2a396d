#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Changes a character's name for a card, and gives him more experience as long as he is below the
// level of the world.
class RoleServer : public ServerPart {
public:
    static constexpr int32_t worldLevel = 120;

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

private:
    static int32_t bonusOf(const Role& role);  // in percent
    void useCard(Session& session, int32_t position, int32_t type, int32_t count, int32_t system,
                 int32_t transfer);
    void rename(Session& session, const Text& name);
};

}
