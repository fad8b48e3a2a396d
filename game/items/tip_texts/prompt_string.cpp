/*
 * Keeps the colours of tip texts by key and puts colour marks around a text. InitTipsColor has to
 * run before the first makespan, because GetTipsColor hands back a key it doesn't find, and the
 * key itself would then stand in the mark.
 */
#include "items/tip_texts/prompt_string.h"

#include "core/text/format_text.h"

namespace InterMsg {

void PromptString::InitTipsColor()
{
    // clang-format off
    static constexpr std::pair<const char*, const char*> colors[] = {
        {"i_name",            "fedc33"}, {"i_name_upgrade_lv", "ffffff"},
        {"i_weight",          "ffffff"}, {"i_flag",            "ccbb77"},
        {"i_sell_price",      "dc9855"}, {"i_desp",            "ffff00"},
        {"i_need_ok",         "00ff00"}, {"i_need_fail",       "ff0000"},
        {"i_validate",        "ffffff"}, {"i_invalidate",      "ffffff"},
        {"i_duration",        "ffffff"}, {"i_upgrade_star",    "ffff00"},
        {"i_domain_base",     "87ba55"}, {"i_value_base",      "ffffff"},
        {"i_domain_adv",      "ed6655"}, {"i_value_add",       "d80bd6"},
        {"i_title_jiping",    "ccbb77"}, {"i_value_jiping",    "3386b9"},
        {"i_title_upgrade",   "ccbb77"}, {"i_value_upgrade",   "87ba55"},
        {"i_title_plus_succ", "ffff00"}, {"i_title_plus_fail", "aaaaaa"},
        {"i_domain_plus_succ","ffff00"}, {"i_domain_plus_fail","aaaaaa"},
        {"i_value_plus_succ", "ffffff"}, {"i_value_plus_fail", "aaaaaa"},
        {"i_gray",            "666666"},
    };
    // clang-format on
    if (cTipsColorList.has("i_name"))
        return;
    // Runs once: when "i_name" is already in the list, the return above keeps the colours that are
    // there.
    for (const auto& [key, color] : colors)
        cTipsColorList.set(key, color);
}

Text PromptString::GetTipsColor(const Text& colorKey)
{
    return cTipsColorList.get(colorKey, colorKey);
}

Text EquipTipMaker::makespan(const Text& cls, const Value& value)
{
    const Text color = PromptString::GetTipsColor(cls);
    // The key "i_need_ok" turns 5 into "[00ff00]5[-]". Without a colour the value is written with
    // no marks.
    return color.empty() ? textOf(value) : "[" + color + "]" + textOf(value) + "[-]";
}

}
