#pragma once

#include "core/event_handler.h"
#include "engine/names.h"

// Leads from the start of the program to the login.
class GameHttpManager : public Component, public Listener {
public:
    static Ref<GameHttpManager> _instance();  // made on first use

    // The operator's, as the channel's package names it; empty without one.
    static Text GetDomainName();

    void LoadUILongstandingWindow();

protected:
    void onCreate() override;

private:
    void LoadDepeAbCallback();

    static inline Ref<GameHttpManager> instance;
};
