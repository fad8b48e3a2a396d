/*
 * Builds the two kinds of step from a script's values, splitting each written need into an id and
 * a count.
 */
#include "equipment/fusion/advance_system.h"

#include "config/table_text.h"
#include "core/text/parse.h"

// "1001;5" gives 1001 and 5. The resize makes sure that there are two parts, so a text without a
// count isn't read past its end.
static std::pair<int32_t, int32_t> idAndCount(const Value& text)
{
    const List<Text> parts = TableText::entries(text.to<Text>(), ';');
    parts.resize(2);
    return {StringExpand::BQToInt(parts[0]), StringExpand::BQToInt(parts[1])};
}

AdvanceSystem::AdvanceSystem(const ValueMap& json)
    : id(json.at("id").to<int32_t>()), next_equip_id(json.at("next_equip_id").to<int32_t>())
{
    std::tie(need_item_id, need_item_num) = idAndCount(json.at("need_item"));
    std::tie(need_equip_id, need_equip_num) = idAndCount(json.at("need_equip"));
}

ImproveSystem::ImproveSystem(const ValueMap& json)
    : id(json.at("id").to<int32_t>()), next_equip_id(json.at("next_equip_id").to<int32_t>())
{
    std::tie(need_item_id, need_item_num) = idAndCount(json.at("need_item"));
}
