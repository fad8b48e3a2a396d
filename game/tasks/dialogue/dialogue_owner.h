#pragma once

#include "core/events/event_bus.h"

// Opens the window for what an NPC or an item says, one at a time, and closes it.
class DialogueOwner : public Component, public Listener {
public:
    static bool isOpen();

protected:
    void onCreate() override;

private:
    void show(const Text& content);
    void close();
};
