#pragma once

#include <cstdint>

// What the values of an item's column `_use_type` mean to the prompt.
namespace useType {

inline constexpr int32_t onceADay = 7, onceALogin = 8;

constexpr bool isOffered(int32_t type)
{
    return type >= 3 && type <= 8;
}

constexpr bool takesTheStack(int32_t type)
{
    return type >= 4 && type <= 8;
}

// Returns whether items of this type are only used when the player taps the button. The countdown
// doesn't use them, and they are offered after all others.
constexpr bool needsTheButton(int32_t type)
{
    return type == 5 || type == onceADay || type == onceALogin;
}

}
