/*
 * Gives the artifact pages one interface for god soldiers and holy devices, which have separate
 * tables and rules for ids. Most functions pick the table or the helper by Kind. heldBy gathers
 * the worn and carried artifacts into sorted lists by type, and the rest turns table rows into
 * names, costs and attribute texts. Nothing is kept between calls.
 */
#include "growth/artifacts/artifact.h"

#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/hjwq_godsoldier_configDB.h"
#include "tables/hjwq_holydevice_configDB.h"
#include "tables/hjwq_recast_configDB.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"

#include <fmt/format.h>

using InterMsg::InterItem;
using Logic = LogicLibrary::ArtifactSystemLogic;

namespace artifacts {

Kind kindOf(int32_t typeId)
{
    // Older artifacts have other ids. Holy devices begin at 100000, and god soldiers follow them.
    const bool isHolyDeviceOfOld = typeId / 10000 == 10;
    // The integer division matches 100000 to 109999: 100523 / 10000 is 10, while 110000 gives 11.
    // Whatever neither test accepts counts as a god soldier, so this doesn't prove that an id is
    // an artifact; isOf is stricter.
    return Logic::IsHolyDevice(typeId) || isHolyDeviceOfOld ? HolyDevice : GodSoldier;
}

// A template, because the two tables have different row types that share the columns read here.
template<class Rows>
static List<Type> typesIn(const Rows& rows)
{
    const List<Type> types;
    for (const auto& [id, row, _] : rows)
        types.add({row->_id, row->_name, row->_icon});
    return types;
}

List<Type> typesOf(Kind kind)
{
    return kind == GodSoldier ? typesIn(JsonDB::hjwq_godsoldier_configDBDict)
                              : typesIn(JsonDB::hjwq_holydevice_configDBDict);
}

int32_t itemOf(Kind kind, int32_t type, int32_t level)
{
    return kind == GodSoldier ? Logic::GetArtifactItemID(type, level)
                              : Logic::GetHolyDeviceItemID(type, level);
}

List<int32_t> positionsOf(Kind kind)
{
    return kind == GodSoldier ? Logic::GetGodSoldierPos() : Logic::GetHolyPos();
}

static bool isOf(Kind kind, int32_t typeId)
{
    return kind == GodSoldier ? Logic::IsGodSoldier(typeId) : Logic::IsHolyDevice(typeId);
}

// Worn artifacts come first, then those of a higher phase.
static bool comesBefore(const Ref<EquipDate>& left, const Ref<EquipDate>& right)
{
    const int32_t first = left->_it->mPosition, second = right->_it->mPosition;
    // Worn items have negative positions, so the smaller number comes first if either is negative:
    // -3 goes before 12. Only two carried items are compared by phase. Both need an item row,
    // which heldBy ensures.
    if (first < 0 || second < 0)
        return first < second;
    return itemRow(left->_it->mTypeID)->_phase > itemRow(right->_it->mTypeID)->_phase;
}

Map<int32_t, List<Ref<EquipDate>>> heldBy(Kind kind)
{
    const Map<int32_t, List<Ref<EquipDate>>> held;
    // Every type gets a list, even if the player holds none of it, so callers find an empty list
    // instead of a missing key. The keys also serve as the filter in `add`.
    for (const Type& type : typesOf(kind))
        held.set(type.id, List<Ref<EquipDate>>());
    const auto add = [&](const Ref<InterItem>& item, EquipDate::Kind place) {
        const Ref<hjwq_update_configDB> raising =
            JsonDB::hjwq_update_configDBDict.get(item->mTypeID);
        const int32_t type = Logic::GetHundredsNum(item->mTypeID);
        // The whole bag passes through here, so this must sort out everything that isn't an
        // artifact of this kind. The test for the item row also protects comesBefore, which reads
        // it unchecked.
        if (!isOf(kind, item->mTypeID) || !raising || !itemRow(item->mTypeID) || !held.has(type))
            return;
        const auto artifact = make<EquipDate>();
        artifact->type = place;
        artifact->_updateDB = raising;
        artifact->_recastDB = JsonDB::hjwq_recast_configDBDict.get(item->mTypeID);
        artifact->_it = item;
        held.get(type).add(artifact);
    };
    for (const int32_t position : positionsOf(kind))
        if (const Ref<InterItem> worn = Logic::CheckhasItem(position))
            add(worn, EquipDate::Worn);
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        add(item, EquipDate::InBag);
    for (const auto& [type, list, _] : held)
        std::ranges::stable_sort(list.view(), comesBefore);
    return held;
}

std::optional<DBVector2> costOf(const Text& cost)
{
    const List<DBVector2> pairs = TableText::pairs(cost);
    // No pair, or more than one, gives none; only a single item with its count is a cost here.
    return pairs.size() == 1 ? std::optional(pairs[0]) : std::nullopt;
}

Text levelWord(int32_t phase)
{
    return Global::NumberToCharacter(phase) + Global::GetTip("p_10181");
}

Text plainName(const itemdefDB& row)
{
    // Names in the table carry the level in digits. For phase 3, "3级栖霞剑" becomes "栖霞剑", and
    // fullName puts "三级" in front. A name without that part stays as it is.
    return replaceAll(row._name, std::to_string(row._phase) + Global::GetTip("p_10181"), "");
}

Text fullName(const itemdefDB& row)
{
    return levelWord(row._phase) + plainName(row);
}

Map<int32_t, int64_t> attributesOf(int32_t typeId)
{
    const Map<int32_t, int64_t> given;
    for (const auto& [code, value, _] : Global::GetBasicAttribute(typeId))
        if (value > 0)
            given.set(code, value);
    return given;
}

Text specialAttributes(const itemdefDB& row, const Text& valueColor, const Text& separator)
{
    // The table holds hundredths of a percent: 1250 becomes "12.50%".
    const auto percent = [](int64_t hundredths) {
        return fmt::format("{:.2f}%", double(hundredths) / 100);
    };
    Text text;
    const auto add = [&](const char* name, int64_t value, const Text& words) {
        // Values of 0 or less leave no trace. The separator is added only once there is text, so
        // it never leads or trails. "[-]" ends the colour that valueColor began.
        if (value > 0)
            text += (text.empty() ? "" : separator) + Global::GetTip(name) + " " + valueColor +
                    words + "[-]";
    };
    // The first value is shown as a plain number, the other three as percentages.
    add("A_U_L_P_D_11265", row._sacred, std::to_string(row._sacred));
    add("A_U_L_P_D_11266", row._anti_sacred, percent(row._anti_sacred));
    add("A_U_L_P_D_11267", row._dmg_reduce, percent(row._dmg_reduce));
    add("A_U_L_P_D_11268", row._dmg_add, percent(row._dmg_add));
    return text;
}

}
