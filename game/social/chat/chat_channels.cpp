/*
 * Looks up the names and marks of a channel by its number, and reads from the device's settings
 * whether the chat box shows it. The number is the position in the table, so the order of the rows
 * must not change.
 */
#include "social/chat/chat_channels.h"

#include "engine/platform/device.h"

namespace chat {

// clang-format off
static constexpr Channel channels[] = {
    {"",       "",                   "",       "",                "C_P_L_10589", "",            ""},
    {"world",  "little_chat_world",  "12ff00", "chanel_world",    "C_P_L_10590", "img_ltdlv",   "C_word"},
    {"guild",  "little_chat_guild",  "ff5c00", "chanel_guild",    "C_P_L_10591", "img_ltdzi",   "C_union"},
    {"team",   "little_chat_team",   "f600ff", "chanel_team",     "C_P_L_10592", "img_ltdfen",  "C_troop"},
    {"near",   "little_chat_near",   "00eeff", "chanel_near",     "C_P_L_10593", "img_ltdlan",  "C_nearby"},
    {"zhubo",  "little_chat_zhubo",  "fe9c39", "chanel_reportor", "C_P_L_10594", "img_ltdhong", "C_anchor"},
    {"system", "little_chat_system", "ff2f00", "chanel_system",   "",            "img_ltdhong", "C_system"},
    {"",       "",                   "",       "",                "",            "img_ltdhong", "P_S_10287"},
};
// clang-format on

const Channel& channel(int32_t number)
{
    // Callers get a reference even for an unknown number, and can read its empty fields without a
    // check.
    static constexpr Channel unknown;
    // The table has eight rows, so the numbers 0 to 7 are known.
    return number >= 0 && number < std::ssize(channels) ? channels[number] : unknown;
}

bool isShownInBox(int32_t number)
{
    // A channel counts as shown until its setting is stored as 0.
    return Settings::getInt(channel(number).setting, 1) != 0;
}

}
