/*
 * Reads and writes flags and shares in the device's settings, and holds the two tables that tie
 * stored keys to fields of Setting3DStatic. Its loaders loop over these tables, so a new row with
 * a field is loaded without further code there. The key of an auto-combat option is a common
 * prefix plus the option's word.
 */
#include "settings/stored_settings.h"

#include "engine/platform/device.h"
#include "settings/setting3d_static.h"

using Store = Setting3DStatic;

bool storedFlag(const Text& key, bool otherwise)
{
    // Only a stored 1 counts as set; 0, 2 or -1 read as false. The default passes the same test as
    // 1 or 0.
    return Settings::getInt(key, otherwise) == 1;
}

void storeFlag(const Text& key, bool flag)
{
    Settings::set(key, Store::BoolToInt(flag));
}

float storedShare(const Text& key, float otherwise)
{
    const float share = Settings::getFloat(key, otherwise);
    // Values outside the range are replaced, not clamped: 1.2 gives the default. NaN fails the
    // comparisons and gives it too.
    return share >= 0 && share <= 1 ? share : otherwise;
}

// clang-format off
std::span<const HidingOption> hidingOptions()
{
    // The array is static, so the returned span stays valid after the call.
    static constexpr HidingOption options[] = {
        {Store::KEY_HIDE_OTHER_TITLE,        &Store::hideOtherTitle,       Store::highQuality},
        {Store::KEY_HIDE_OTHER_NAME,         &Store::hideOtherName,        Store::highQuality},
        {Store::KEY_HIDE_OTHER_SKILL_EFFECT, &Store::hideOtherSkillEffect, Store::highQuality},
        {Store::KEY_HIDE_OTHER_BODY_EFFECT,  &Store::hideOtherBodyEffect,  Store::mediumQuality},
        {Store::KEY_HIDE_FLOWER_EFFECT,      &Store::hideFlowerEffect,     Store::mediumQuality},
        {Store::KEY_HIDE_OTHER_ATTENDANTS,   &Store::hideOtherAttendants,  Store::highQuality},
        {Store::KEY_HIDE_SELF_TITLE,         &Store::hideSelfTtile,        Store::highQuality},
    };
    return options;
}

std::span<const HookOption> hookOptions()
{
    // A row without a third value has a null field, so loops must test it before use. The words
    // are part of stored keys: renaming one loses the setting stored under it.
    static constexpr HookOption options[] = {
        {"autobuy",             true,  &Store::autoBuy},
        {"boss",                false, &Store::avoidBoss},
        {"rangemap",            false, &Store::rangeMap},
        {"rangescreen",         true,  &Store::rangeScreen},
        {"rangepoint",          false, &Store::rangePoint},
        {"green",               true},
        {"blue",                true},
        {"purple",              true},
        {"orange",              true},
        {"medicine",            true},
        {"gold",                true},
        {"stone",               true},
        {"other",               true},
        {"Soul1",               true},
        {"Soul2",               true},
        {"Soul3",               true},
        {"Soul4",               true},
        {"Soul5",               true},
        {"Soul6",               true},
        {"autoGodsSkill",       true},
        {"breakdown",           false, &Store::autoBreakDown},
        {"breakdowngreenblue",  false, &Store::breakDownGreenBlue},
        {"breakdownpurple",     false, &Store::breakDownPurple},
        {"breakdownpurplehufu", false, &Store::breakDownPurpleHuFu},
        {"breakdownorangehufu", false, &Store::breakDownOrangeHuFu},
    };
    return options;
}
// clang-format on

Text HookOption::key() const
{
    return hookKey(word);
}

Text hookKey(const char* word)
{
    // The prefix becomes a Text first, since two C strings can't be joined with +. The word "boss"
    // gives "Setting3DHookLogicboss".
    return Text(Store::KEY_PRE_HOOK) + word;
}
