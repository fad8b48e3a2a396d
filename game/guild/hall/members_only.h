#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// On a panel for members, `components: {MembersOnly: }`: whoever has left his guild meanwhile, or
// was expelled, stands before the list of guilds.
class MembersOnly : public Component, public Listener {
protected:
    void onCreate() override;

private:
    void GuildStateChange(int32_t state);
};
