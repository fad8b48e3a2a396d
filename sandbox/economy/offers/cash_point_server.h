#pragma once

#include "messages/CashPoint.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The points that a player's level and payments earn, for him to take out when there are enough.
class CashPointServer : public ServerPart {
public:
    struct CashPool {
        std::set<int32_t> tasks;  // whose points are in it already
        int32_t points = 0;
    };

    void onOpen() override;

private:
    static void credit(const Session& session);  // what he has earned by now
    void tell(Session& session);
    void takeOut(Session& session);

    List<Ref<CashPoint::TakeOutRecord>> takeOuts_;  // the newest first
};

}
