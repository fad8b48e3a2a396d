#pragma once

#include "messages/Cornucopia.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The cornucopia gives diamonds, a few times a day, to a player who has recharged enough.
class CornucopiaServer : public ServerPart {
public:
    struct Bowl {
        int32_t recharged = 0;  // in diamonds, during the present event
        int32_t draws = 0, today = 0;

        int32_t needed() const;  // how much he must have recharged for the next draw
        bool mayDraw() const;
        int32_t draw();  // Returns the place where the needle stops.
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void open(Session& session);
    void draw(Session& session);
    static Text drawRest(const Session& session);
    void tellState(Session& session) const;
    void tellRecords(Session& session) const;

    std::vector<Text> records_;  // of all servers, the newest first
};

}
