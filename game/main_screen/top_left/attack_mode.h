#pragma once

#include <cstdint>
#include <span>

// Whom the hero may attack.
struct AttackMode {
    static constexpr int32_t everybody = 100, peace = 101, team = 102, guild = 103, evil = 104,
                             camp = 105;

    static std::span<const AttackMode> all();  // in the order of the chooser's buttons
    static const AttackMode* find(int32_t id);

    int32_t id;
    const char* name;  // a text's key
    const char* sprite;
    uint32_t outline;  // of its name
};
