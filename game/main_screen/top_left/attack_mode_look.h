#pragma once

#include <cstdint>
#include <span>

// How the chooser shows an attack mode.
struct AttackModeLook {
    static std::span<const AttackModeLook> all();  // in the order of the chooser's buttons
    static const AttackModeLook* find(int32_t id);

    int32_t id;
    const char* name;  // the key of a text
    const char* sprite;
    uint32_t outline;  // the colour around the name
};
