#pragma once

#include "messages/Cornucopia.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The cornucopia gives more than it takes, a few times a day, to who has recharged enough.
class CornucopiaServer : public ServerPart {
public:
    struct Bowl {
        int32_t recharged = 0;  // diamonds
        int32_t draws = 0, today = 0;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void open(Session& session);
    void draw(Session& session);
    void tellState(Session& session) const;
    void tellRecords(Session& session) const;

    std::vector<Text> records_;
};

}
