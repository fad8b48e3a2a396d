#pragma once

#include "messages/CashPoint.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The cash points that a player earns by his level and his payments. He can take them out when he
// has enough.
class CashPointServer : public ServerPart {
public:
    struct CashPool {
        std::set<int32_t> tasks;  // tasks whose points have been credited
        int32_t points = 0;
    };

    void onOpen() override;

private:
    // Adds the points of all tasks that are done by now.
    static void credit(const Session& session);
    void tell(Session& session);
    void takeOut(Session& session);

    List<Ref<CashPoint::TakeOutRecord>> takeOuts_;  // of all players, the newest first
};

}
