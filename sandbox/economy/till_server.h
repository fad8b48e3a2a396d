#pragma once

#include "messages/CashPoint.h"
#include "messages/RechargePanelNamespace.h"
#include "sandbox/server/server_part.h"

struct RechargeGradeDB;

namespace sandbox {

// Credits what players pay: through the channel, with cash points, or with another currency. All
// parts hear of a payment, and each gives what it sells for it.
class TillServer : public ServerPart {
public:
    void onOpen() override;
    void onTick(double seconds) override;

    void credit(Session& session, int32_t grade);

private:
    void takeCashPoints(Session& session, const CashPoint::C_S_UseCashPointRecharge& purchase);
    void takeOtherCurrency(Session& session,
                           const RechargePanelNamespace::c_s_exchange_thirdCurrency& purchase);
};

}
