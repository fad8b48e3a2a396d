#pragma once

#include <cstdint>

// What the column `_use_type` of an item means to the prompt.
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

// No count-down uses these, and they wait behind all others.
constexpr bool needsTheButton(int32_t type)
{
    return type == 5 || type == onceADay || type == onceALogin;
}

}
