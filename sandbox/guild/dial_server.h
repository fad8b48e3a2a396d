#pragma once

#include "sandbox/server/server_part.h"

namespace guildpack {
struct AttributeNote;
}

namespace sandbox {

// The guild's turntable: what each member has won on it, and how often he has drawn today.
class GuildDialServer : public ServerPart {
public:
    struct Dial {
        int32_t draws = 0;               // how often he has drawn today
        std::map<int32_t, int32_t> won;  // what he has won, by attribute
    };

    void onOpen() override;

private:
    static constexpr int32_t window = 97, drawsADay = 10;
    enum Talk : int32_t { State, Drawn };

    static int32_t leftOf(const Session& session, const Dial& dial);
    void tell(Session& session);
    void draw(Session& session);
    bool pay(Session& session);
};

}
