/*
 * Fills the special and the basic attribute sections of an item's tip. Each of the two setters
 * picks a text builder by the kind of equipment, sets the heading and the label, and hides the
 * section if there is nothing to write. Most builders start from the values of the type. A held
 * piece can add what strengthening, an appended spirit or its own attributes give, while a null
 * item leaves the values of the type or a hint. Gains travel as a map by attribute code, which
 * ownAttributes joins to the type's own values.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "growth/god_powers/god_power_part.h"
#include "growth/pets/pet_system_logic.h"
#include "items/tips/equip_tip_body.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "protocol/records/item.h"
#include "tables/EquipAppendSpiritDB.h"
#include "tables/GodPowerEquipConfigDB.h"
#include "tables/GodPowerEquipStrengthenDB.h"
#include "tables/GodPowerSubSystemDB.h"
#include "tables/itemdefDB.h"
#include "tables/pet_equip_infoDB.h"
#include "tables/pet_equip_main_attrDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

using tipLines::Relic;
using Gains = Map<int32_t, int64_t>;  // by attribute

// Common are the attributes from life to the resistance to critical hits. The others are rarer.
bool isCommonAttribute(int32_t code)
{
    return code <= 8;
}

Text gainNote(const Text& gain)
{
    return Global::GetTip("M_I_T_L_10889", "43ba27", gain);
}

// Writes the wanted ones among the type's own attributes, each with what strengthening adds.
List<Text> ownAttributes(int32_t typeId, bool (*isWanted)(int32_t code), const Text& color,
                         const Gains& gains = {})
{
    List<Text> lines;
    // A gain appears only beside an attribute that the type itself has with a positive value; a
    // gain for any other code is left out. `isWanted` is a plain function pointer, so a lambda
    // passed for it cannot capture.
    for (const auto& [code, value, removed] : Global::GetBasicAttribute(typeId))
        if (value > 0 && isWanted(code))
            lines.add(tipLines::attribute(code, value, color) +
                      (gains.has(code) ? gainNote(tipLines::amount(code, gains.at(code))) : ""));
    return lines;
}

Text petMainAttributes(const Ref<InterItem>& item)
{
    const auto row =
        ModelManager::Get<LogicLibrary::PetSystemLogic>()->Get_pet_equip_main_attrDB(item, -1);
    if (!row)
        return {};
    // Codes and values are paired by index, and the shorter list ends the loop, so an entry
    // without its partner is dropped.
    const List<Text> codes = TableText::entries(row->_attr_type, ';');
    const List<Text> values = TableText::entries(row->_attr_value, ';');
    List<Text> lines;
    for (int32_t i = 0; i < std::min(codes.size(), values.size()); ++i)
        lines.add(Global::GetAttributeNameWithSpace(StringExpand::BQToInt(codes[i])) + ": " +
                  values[i]);
    return tipLines::gainColor + tipLines::join(lines);
}

Ref<EquipAppendSpiritDB> appendedSpirit(int32_t typeId, const Ref<InterItem>& item)
{
    // Without a held piece, or at spirit level 0, there is no row to look for. The null result
    // leaves the special section of ordinary equipment empty.
    if (!item || item->mSpiritLevel == 0)
        return nullptr;
    return JsonDB::Get_EquipAppendSpiritDB(
        TableKeys::appendSpirit(item->mSpiritLevel, InterItemDef::GetEquipPosition(typeId)));
}

Text spiritAttributes(const EquipAppendSpiritDB& spirit)
{
    const Text color = ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::red_light_4, true);
    List<Text> lines;
    for (const DBVector2& bonus : spirit._attribute)
        lines.add(color + tipLines::attribute(bonus._key, bonus._value, ""));
    if (spirit._eqp_base_per <= 0)
        return tipLines::join(lines);
    // The share is stored in hundredths of a percent: 1250 becomes 12.5 before it is formatted.
    return tipLines::join(lines) + Global::GetTip("M_I_T_L_10890") + tipLines::gainColor +
           decimalText(float(spirit._eqp_base_per) / 100, 2, 3) + "%[-]";
}

Text specialHeading(int32_t typeId)
{
    if (const Relic relic = tipLines::relicOf(typeId); relic != Relic::None)
        return Global::GetTip(relic == Relic::HolyDevice ? "M_I_T_L_10891" : "M_I_T_L_10892");
    if (InterItemDef::IsPetEquip(typeId))
        return Global::GetTip("M_I_T_L_10893");
    if (InterItemDef::IsTalisman(typeId))
        return Global::GetTip("M_I_T_L_10894");
    if (InterItemDef::Isshenqi(typeId))
        return Global::GetTip("M_I_T_L_10932");
    return Global::GetTip("M_I_T_L_10895", tipLines::valueColor, "");
}

Text petExtraAttributes(int32_t typeId, const Ref<InterItem>& item)
{
    // A held piece lists the attributes it has. A type only tells the second number of its range,
    // so "2;4" puts 4 into the hint. With no row or fewer than two entries, a general hint is
    // given.
    if (item)
        return tipLines::attributes(item->mPetExtraAttributeKeyList,
                                    item->mPetExtraAttributeValList);
    const auto info = JsonDB::Get_pet_equip_infoDB(typeId);
    const List<Text> range = TableText::entries(info ? info->_attr_num_range : Text(), ';');
    return range.size() < 2 ? Global::GetTip("M_I_T_L_10897")
                            : Global::GetTip("M_I_T_L_10934", range[1]);
}

Ref<GodPowerEquipStrengthenDB> godPowerStrength(const itemdefDB& row, const Ref<InterItem>& item)
{
    const GodPowerPart part{InterItemDef::GetGodPowerEquipSystem(row._sub_type),
                            row._sub_type % 100};
    // The strength belongs to the part, not to the piece, so it is looked up only while the piece
    // sits in that part's position. Elsewhere, or for a type without a held piece, the result is
    // null.
    return item && item->mPosition == part.position() ? part.strength(part.level()) : nullptr;
}

Text godPowerAttributes(const itemdefDB& row, const Ref<InterItem>& item)
{
    const auto strength = godPowerStrength(row, item);
    Gains gains;
    if (strength)
        for (const DBVectorL2& gain : strength->_fixAttr)
            if (gain._value > 0)
                gains.set(gain._key, gain._value);
    const auto isListed = [](int32_t code) {
        // 27 and 28 are the damage dealt to bosses of god powers, and the damage taken from them.
        return isCommonAttribute(code) || code == 27 || code == 28;
    };
    const List<Text> lines = ownAttributes(row._item_id, isListed, tipLines::valueColor, gains);

    const auto config = JsonDB::Get_GodPowerEquipConfigDB(row._item_id);
    const auto system =
        JsonDB::Get_GodPowerSubSystemDB(InterItemDef::GetGodPowerEquipSystem(row._sub_type));
    // The last line needs the config row, a positive scale and the system's name. If one is
    // missing, the own attributes stand alone.
    if (!config || config->_addBaseAttrScale <= 0 || !system)
        return tipLines::join(lines);
    // Scales are hundredths of a percent, so 250 becomes 2.5.
    const auto percent = [](int32_t hundredths) {
        return decimalText(float(hundredths) / 100, 1, 1);
    };
    const int32_t gained = strength ? strength->_addBaseAttrScale : 0;
    lines.add(fmt::format("{}: {}{}%{}", Global::GetTip("M_I_T_L_10936", system->_name),
                          tipLines::valueColor, percent(config->_addBaseAttrScale),
                          gained > 0 ? gainNote(percent(gained)) : ""));
    return tipLines::join(lines);
}

Gains strengthGains(const InterItem& item)
{
    Gains gains;
    int32_t code = 1;
    // The order of this list sets the attribute code: vitality is 1, power 2, and so on up to the
    // resistance to critical hits at 8. Moving a member would show its gain beside another
    // attribute.
    for (const int64_t gain :
         std::initializer_list<int64_t>{item.mStrongVitality, item.mStrongPower, item.mStrongDef,
                                        item.mStrongMDef, item.mStrongAccuracy, item.mStrongDodge,
                                        item.mStrongCritRate, item.mStrongAntiCritRate}) {
        if (gain > 0)
            gains.set(code, gain);
        // Skipped gains are counted too, so that a lone mStrongDef of 40 still lands at code 3.
        ++code;
    }
    return gains;
}

Text basicAttributesOf(const Ref<InterItemDef>& def, const Ref<InterItem>& item)
{
    const int32_t type = def->DB->_item_id;
    // Pet, spirit and god power equipment have builders of their own and must be sorted out before
    // the general case, which reads the strengthening from the piece itself.
    if (InterItemDef::IsPetEquip(type))
        return petExtraAttributes(type, item);
    if (InterItemDef::IsSpiritEquip(type))
        return ModelManager::Get<LogicLibrary::SpiritEquipPanelLogic>()->GetTipSpiritEquipBasicAttr(
            def, item);
    if (InterItemDef::IsGodPowerEquip(type))
        return godPowerAttributes(*def->DB, item);
    return tipLines::join(ownAttributes(
        type, [](int32_t) { return true; }, tipLines::valueColor,
        item ? strengthGains(*item) : Gains()));
}

Text basicHeading(int32_t typeId, bool isDescription)
{
    if (InterItemDef::IsPetEquip(typeId))
        return Global::GetTip("M_I_T_L_10896");
    if (InterItemDef::IsGuardEquip(typeId))
        return {};
    if (InterItemDef::Isshenqi(typeId))
        return Global::GetTip("M_I_T_L_10932");
    // The relic heading goes with the description. A relic that has attributes falls through to
    // the ordinary heading.
    if (const Relic relic = tipLines::relicOf(typeId); isDescription && relic != Relic::None)
        return Global::GetTip(relic == Relic::HolyDevice ? "M_I_T_L_10898" : "M_I_T_L_10899");
    return Global::GetTip("M_I_T_L_10900");
}

}

namespace LogicLibrary {

void MatItemTipLogic::SetSpecialAtt(const Ref<Node>& parent, const Ref<Label>& label,
                                    const Def& def, const Item& item)
{
    const int32_t type = def->DB->_item_id;
    // Both stay empty for ordinary equipment without an appended spirit, and empty text hides the
    // section. `grade` is filled only for a spirit.
    Text text, grade;
    if (InterItemDef::IsPetEquip(type))
        text = item ? petMainAttributes(item)
                    : tipLines::join(ownAttributes(type, isCommonAttribute, tipLines::valueColor));
    else if (!InterItemDef::IsEquip(type) || InterItemDef::IsGodEquip(type))
        text = tipLines::join(ownAttributes(
            type, [](int32_t code) { return !isCommonAttribute(code); }, tipLines::gainColor));
    else if (const auto spirit = appendedSpirit(type, item)) {
        text = spiritAttributes(*spirit);
        grade = spirit->_levelDesc;
    }
    const EquipTipBody body = bodyWith(label);
    body.specialTitle->setText(specialHeading(type));
    body.specialGrade->setText(defaultColor + grade);
    label->setText(defaultColor + text);
    // Tests the bare text, because the label's own text also holds the colour put in front of it.
    parent->setActive(!text.empty());
}

// Shows the attributes of a piece, or its description if it has none.
void MatItemTipLogic::SetBasicAtt(const Ref<Node>& parent, const Ref<Label>& label, const Def& def,
                                  const Item& item)
{
    const int32_t type = def->DB->_item_id;
    const Text attributes = basicAttributesOf(def, item);
    // Guard equipment shows its description even if it has attributes. Pet equipment and Isshenqi
    // types never fall back to it, so without attributes their section is hidden.
    const bool isDescription =
        InterItemDef::IsGuardEquip(type) ||
        (attributes.empty() && !InterItemDef::IsPetEquip(type) && !InterItemDef::Isshenqi(type));
    const Text& text = isDescription ? def->DB->_desp : attributes;
    bodyWith(label).basicTitle->setText(basicHeading(type, isDescription));
    label->setText(defaultColor + text);
    parent->setActive(!text.empty());
}

}
