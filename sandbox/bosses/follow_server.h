#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace BossAttention {
struct Msg_C_S_Boss_Attention_Action_Req;
struct Msg_C_S_Boss_Attention_State_Req;
}

namespace sandbox {

struct Lair;

// Remembers which bosses a player follows, and tells him when one of them is back.
class FollowServer : public ServerPart {
public:
    struct Followed {
        std::set<int32_t> monsters;
    };

    void onOpen() override;
    void tellReturn(const Lair& lair);

private:
    void tellFollowed(Session& session, const BossAttention::Msg_C_S_Boss_Attention_State_Req& ask);
    void follow(Session& session, const BossAttention::Msg_C_S_Boss_Attention_Action_Req& wish);
};

}
