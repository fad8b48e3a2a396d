#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Label;
}

// The player's VIP grade: a number in the lowest tier, a name in the others.
class VIPButton : public Component, public Listener {
public:
    Ref<Label> vipLvl;

protected:
    void onCreate() override;

private:
    void Process_NOTIFY_VIP_CHANGE(const ValueMap& change);
    void SetVipName();
};
