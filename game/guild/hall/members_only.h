#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Stands on panels for members, by `components: {MembersOnly: }` in their layouts. A player who has
// left his guild or was expelled is led from there to the list of guilds.
class MembersOnly : public Component, public Listener {
protected:
    void onCreate() override;

private:
    void GuildStateChange(int32_t state);
};
