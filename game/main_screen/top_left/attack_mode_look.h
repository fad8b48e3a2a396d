#pragma once

#include <cstdint>
#include <span>

// How the chooser shows an attack mode.
struct AttackModeLook {
    static std::span<const AttackModeLook> all();  // in the order of its buttons
    static const AttackModeLook* find(int32_t id);

    int32_t id;
    const char* name;  // a text's key
    const char* sprite;
    uint32_t outline;  // of its name
};
