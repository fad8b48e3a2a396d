/*
 * Turns hex text into bytes and back, so that tests can write and compare encoded data as readable
 * strings.
 */
#pragma once

#include "engine/base/containers.h"

#include <span>
#include <sstream>
#include <string>

// Returns the bytes of a text such as "08 E9 07".
inline engine::Bytes fromHex(const std::string& hex)
{
    engine::Bytes bytes;
    std::istringstream digits(hex);
    for (unsigned byte; digits >> std::hex >> byte;)
        bytes.push_back(uint8_t(byte));
    return bytes;
}

inline std::string toHex(std::span<const uint8_t> bytes)
{
    std::string hex;
    for (const uint8_t byte : bytes) {
        constexpr char digits[] = "0123456789ABCDEF";
        if (!hex.empty())
            hex += ' ';
        // For 0xE9 the high half gives E and the low half 9.
        hex += digits[byte >> 4];
        hex += digits[byte & 15];
    }
    return hex;
}
