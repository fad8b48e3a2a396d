/*
 * Turns the attribute columns of the item table into maps, single values, names and coloured text
 * for panels. Two constant tables drive this: one ties attribute codes to columns, the other
 * describes the lines of an item's description, and both read a row through small functions made
 * by a template. Names, sort keys, percent display and fight rates come from the attribute table
 * instead, looked up by code. A missing row leads to an empty or zero result rather than to a
 * failure.
 */
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/character_attributeDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

#include <cmath>

namespace {

using Column = int64_t (*)(const itemdefDB& row);

// Makes a plain function out of a pointer to a member. Columns of different number types then
// share the type Column, widened to 64 bits, and can stand in one constant table.
template<auto member>
int64_t column(const itemdefDB& row)
{
    return row.*member;
}

struct BasicAttribute {
    int32_t code;
    Column value;
    bool alone = true;  // false: GetBasicAttributeValue gives 0 for this attribute
};

// The attributes that an item can have, in the order in which panels list them.
constexpr BasicAttribute basicAttributes[] = {
    {AttriType::TYPE_VITALITY, column<&itemdefDB::_vitality>},
    {AttriType::TYPE_POWER, column<&itemdefDB::_power>},
    {AttriType::TYPE_DEF, column<&itemdefDB::_defence>},
    {AttriType::TYPE_MDEF, column<&itemdefDB::_magic_defence>},
    {AttriType::TYPE_ACC, column<&itemdefDB::_accuracy>},
    {AttriType::TYPE_DOD, column<&itemdefDB::_dodge>},
    {AttriType::TYPE_CR, column<&itemdefDB::_crit>},
    {AttriType::TYPE_ACR, column<&itemdefDB::_anti_crit>},
    {AttriType::TYPE_CDR, column<&itemdefDB::_crit_dmg>},
    {AttriType::TYPE_ACDR, column<&itemdefDB::_anti_crit_dmg>, false},
    {AttriType::TYPE_DB, column<&itemdefDB::_dmg_add>},
    {AttriType::TYPE_DR, column<&itemdefDB::_dmg_reduce>},
    {AttriType::TYPE_DEFR, column<&itemdefDB::_defence_break>},
    {AttriType::TYPE_ADEFR, column<&itemdefDB::_anti_defence_break>},
    {AttriType::TYPE_SDMG, column<&itemdefDB::_sacred>},
    {AttriType::TYPE_ADMGD, column<&itemdefDB::_anti_sacred>},
    {AttriType::TYPE_CSEDMG, column<&itemdefDB::_csedmg>},
    {AttriType::TYPE_BOSSEDMG, column<&itemdefDB::_bossedmg>},
    {AttriType::TYPE_REDUCEWSPD, column<&itemdefDB::_rwspd>},
    {AttriType::TYPE_AREDUCEWSPD, column<&itemdefDB::_anti_rwspd>},
    {AttriType::TYPE_PARALYSIS, column<&itemdefDB::_paraly>},
    {AttriType::TYPE_APARALYSIS, column<&itemdefDB::_anti_paraly>},
    {AttriType::TYPE_GOD_POWER_BOSS_DMG, column<&itemdefDB::_god_power_boss_dmg_add>, false},
    {AttriType::TYPE_GOD_POWER_BOSS_DMG_REDUCE, column<&itemdefDB::_god_power_boss_dmg_reduce>,
     false},
    {AttriType::TYPE_PVP_DMG_ADD, column<&itemdefDB::_pvp_dmg_add>},
    {AttriType::TYPE_PVP_DMG_REDUCE, column<&itemdefDB::_pvp_dmg_reduce>},
};

// A line of an item's description. Most lines leave their colour open: the next line sets its own,
// and a label closes what is still open at the end of its text.
struct ItemLine {
    // A line is left out when this value is 0 or less.
    Column value;
    const char* label;
    float unit = 1;  // the number in the table is divided by this
    int leastDecimals = 0, mostDecimals = 0;
    const char* end = "\n";
};

// The order here is the order of the lines in the text. As an example, a _crit of 155 has the unit
// 10 and at most one decimal, so it reads 15.5, while a _dmg_add of 250 has the unit 100 and at
// least two, so it reads 2.50%.
constexpr ItemLine itemLines[] = {
    {column<&itemdefDB::_power>, "M_I_T_L_10904"},
    {column<&itemdefDB::_defence>, "M_I_T_L_10905"},
    {column<&itemdefDB::_vitality>, "M_I_T_L_10906"},
    {column<&itemdefDB::_accuracy>, "M_I_T_L_10907"},
    {column<&itemdefDB::_dodge>, "M_I_T_L_10908"},
    {column<&itemdefDB::_crit>, "M_I_T_L_10909", 10, 0, 1},
    {column<&itemdefDB::_anti_crit>, "M_I_T_L_10910", 10, 0, 1},
    {column<&itemdefDB::_magic_defence>, "M_I_T_L_10911"},
    {column<&itemdefDB::_crit_dmg>, "M_I_T_L_10855"},
    {column<&itemdefDB::_defence_break>, "M_I_T_L_10856"},
    {column<&itemdefDB::_sacred>, "A_U_L_P_D_11265", 1, 0, 0, "[-]\n"},
    {column<&itemdefDB::_anti_sacred>, "A_U_L_P_D_11266", 100, 2, 3, "%[-]\n"},
    {column<&itemdefDB::_dmg_reduce>, "A_U_L_P_D_11267", 100, 2, 3, "%[-]\n"},
    {column<&itemdefDB::_dmg_add>, "A_U_L_P_D_11268", 100, 2, 3, "%[-]"},
};

}

// The map holds an entry for each attribute in the table, with 0 where the item has none, so a
// caller that lists them must skip the zeros itself. It is empty only if the item has no row.
Map<int32_t, int64_t> Global::GetBasicAttribute(int32_t itemID)
{
    Map<int32_t, int64_t> values;
    const Ref<itemdefDB> row = itemRow(itemID);
    if (!row) {
        LoggerHelper::Debug("获取不到==itemDef==itemID-->" + std::to_string(itemID));
        return values;
    }
    for (const BasicAttribute& attribute : basicAttributes)
        values.set(attribute.code, attribute.value(*row));
    return values;
}

// An unknown item, an unknown attribute and one that isn't marked as alone all give 0, the same as
// an attribute the item lacks. GetBasicAttribute still reports the values of those not marked as
// alone.
int64_t Global::GetBasicAttributeValue(int32_t typeId, int32_t attrType)
{
    const Ref<itemdefDB> row = itemRow(typeId);
    const auto* attribute = std::ranges::find(basicAttributes, attrType, &BasicAttribute::code);
    // The test for the end has to stand before the access to alone, because a failed search points
    // past the table.
    const bool isKnown = row && attribute != std::end(basicAttributes) && attribute->alone;
    return isKnown ? attribute->value(*row) : 0;
}

Text Global::GetAttributeName(int32_t type, int32_t job)
{
    // A job below 1 stands for the player's own, so the main character must exist by then. With a
    // job of 1 or more it isn't touched.
    if (job < 1)
        job = mInterClient->mMainCharacter->mJob;
    const Ref<character_attributeDB> row = JsonDB::Get_character_attributeDB(type);
    if (!row) {
        DebugLog(0, fmt::format("Global.GetAttributeNameWithSpace找不到属性，type:{},job:{}", type,
                                job));
        return {};
    }
    // The attack attribute takes its whole name from the job. For TYPE_P_POWER only the general
    // word for attack inside the name is exchanged, and the rest of the name stays.
    if (type == AttriType::TYPE_POWER)
        return GetJobAttackType(job);
    if (type == AttriType::TYPE_P_POWER)
        return replaceAll(row->_name, GetTip("I_R_attack"), GetJobAttackType(job));
    return row->_name;
}

Text Global::GetJobAttackType(int32_t job)
{
    // Odd jobs share one tip and even jobs the other: 1 and 3 give T_P_7, 2 gives P_S_10333.
    return GetTip(job % 2 ? "T_P_7" : "P_S_10333");
}

Text Global::GetDBAttriTypeName(int32_t type, bool setJobAtkType)
{
    // In this case the type is ignored and the name depends on mGhostJob alone, not on mJob as in
    // GetAttributeName.
    if (setJobAtkType)
        return GetJobAttackType(mInterClient->mMainCharacter->mGhostJob);
    const Ref<character_attributeDB> row = JsonDB::Get_character_attributeDB(type);
    return row ? row->_name : Text();
}

Text Global::GetAttributeNameWithSpace(int32_t type, bool addColor, int32_t job)
{
    const Text name = StringHelper::AddAttributeNameWithSpace(GetAttributeName(type, job));
    return addColor ? ColorFormatHelper::GetAttrTypeColorHex() + name + "[-]" : name;
}

Text Global::GetAttributeNum(int32_t type, double number, bool addColor)
{
    const Ref<character_attributeDB> row = JsonDB::Get_character_attributeDB(type);
    if (!row) {
        DebugLog(0, fmt::format("1没有找到{}over", type));
        return {};
    }
    // A percent is stored in hundredths: 1234 becomes 12.34%. Other numbers are rounded to the
    // nearest whole one, and in the usual rounding mode a half goes to the even neighbour, so 2.5
    // gives 2.
    const Text value = row->_show_percent == 1 ? decimalText(float(number) / 100, 2, 3) + "%"
                                               : std::to_string(std::llrint(number));
    return addColor ? ColorFormatHelper::GetAttrValueColorHex() + value + "[-]" : value;
}

Text Global::GetCommonAttrDesc(int32_t attr_key, double attr_value, bool add_color)
{
    // Name and number each open and close their own colour, so the space between them has none.
    return GetAttributeNameWithSpace(attr_key, add_color) + " " +
           GetAttributeNum(attr_key, attr_value, add_color);
}

Text Global::GetSortName(int32_t index)
{
    // The zeros in front make names sort as text in the order of their numbers: 0007_ comes before
    // 0012_. This holds from 0 to 9999, as a longer number isn't cut.
    return fmt::format("{:04}_", index);
}

Text Global::GetAttrSortName(int32_t type)
{
    const Ref<character_attributeDB> row = JsonDB::Get_character_attributeDB(type);
    // An attribute without a row gets 0000_ and so comes before those with a positive _sort.
    return GetSortName(row ? row->_sort : 0);
}

// Adds up each value times the rate of its attribute. Codes without a row add nothing.
int64_t Global::ComputeFightByAttri(const Map<int32_t, int64_t>& attris)
{
    double sum = 0;
    for (const auto& [code, value, removed] : attris)
        if (const Ref<character_attributeDB> row = JsonDB::Get_character_attributeDB(code))
            sum += row->_rate * double(value);
    // A float holds 24 bits, so large sums lose their last digits: 16777217 becomes 16777216. The
    // cast then drops the fraction.
    return int64_t(float(sum));  // rounded to a float first, as the server does
}

// The row must exist, since it is read without a test. An item with no positive value in these
// columns gives an empty text.
Text Global::GetAttrItem(const Ref<itemdefDB>& db)
{
    Text text;
    for (const ItemLine& line : itemLines) {
        const int64_t value = line.value(*db);
        if (value <= 0)
            continue;
        // The label's colour is closed before the value's is opened. Whether the value's colour is
        // closed depends on the end of the line.
        text += ColorFormatHelper::GetAttrTypeColorHex() + GetTip(line.label) + " [-]" +
                ColorFormatHelper::GetAttrValueColorHex();
        // Whole values are printed from the integer itself, so large ones don't lose digits by
        // passing through a float.
        text += line.unit == 1
                    ? std::to_string(value)
                    : decimalText(float(value) / line.unit, line.leastDecimals, line.mostDecimals);
        text += line.end;
    }
    return text;
}
