/*
 * Works out the fight power of spirit pieces and the texts of their tips. Everything starts from
 * purifyRow, which finds the row for a piece's type and purify level. Such a row holds fixed
 * amounts and shares; a share is taken of an attribute of the piece worn in the matching ordinary
 * slot, so the results depend on what the main character wears at the time of the call.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "equipment/common/equip_pos.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_purifyDB.h"
#include "ui/kit/attribute_lines.h"

#include <cmath>
#include <fmt/format.h>

namespace LogicLibrary {

// The level is part of the key, so each purify level has a row of its own. The result is null
// without a definition, and callers also check it for a level that has no row.
static Ref<spirit_equip_purifyDB> purifyRow(const Ref<InterMsg::InterItemDef>& def, int32_t level)
{
    if (!def)
        return nullptr;
    const itemdefDB& row = *def->DB;
    return JsonDB::Get_spirit_equip_purifyDB(
        spiritEquipment()->GetRefineId(row._sub_type, row._phase, row._quality, level));
}

// Returns the share of an attribute that a spirit piece adds, in ten thousandths.
static float spiritShare(int32_t typeId, const DBVector2& attribute)
{
    // A basic value of 300 and a row value of 200 make 500, which is 5 percent. Callers divide by
    // 10000 for a factor and by 100 for a percentage.
    return float(Global::GetBasicAttributeValue(typeId, attribute._key) + attribute._value);
}

int32_t SpiritEquipPanelLogic::GetRefineId(int32_t subType, int32_t phase, int32_t quality,
                                           int32_t purify)
{
    return TableKeys::spiritPurify(subType, phase, quality, purify);
}

// With isBase the row of level 0 is used whatever the piece's purify level, but the shares still
// depend on the worn piece. A missing item or row gives 0.
int64_t SpiritEquipPanelLogic::GetSpiritEquipPower(const Ref<InterItem>& item, bool isBase)
{
    if (!item)
        return 0;
    const int32_t type = item->mTypeID;
    const auto row = purifyRow(ClientState::TryGetItemDesp(type), isBase ? 0 : item->mPurifyLevel);
    if (!row)
        return 0;
    Map<int32_t, int64_t> attributes;
    for (const DBVector2& share : row->_attribute)
        attributes.set(share._key,
                       GetSpiritEquipAttrValue(InterItemDef::GetSpiritEquipPosition(type),
                                               spiritShare(type, share) / 10000, share._key));
    // Fixed amounts come on top of the shares: 100 from a share and 30 fixed under the same key
    // count as 130.
    for (const DBVectorL2& own : row->_fixed_attrib)
        attributes[own._key] += own._value;
    return Global::ComputeFightByAttri(attributes);
}

// Sorts by base power, so purifying a piece does not move it. A null item, or one whose position
// is none, gets 0.
int64_t SpiritEquipPanelLogic::GetSortValue(const Ref<InterItem>& mInterItem)
{
    const bool isReal = mInterItem && mInterItem->mPosition != EquipPos::none;
    return isReal ? GetSpiritEquipPower(mInterItem, true) : 0;
}

// Counts just the fixed amounts of level 0, so unlike GetSpiritEquipPower the result does not
// change with the worn pieces.
int64_t SpiritEquipPanelLogic::GetSpiritEquipBasicCom(const Ref<InterItemDef>& def)
{
    const auto row = purifyRow(def, 0);
    return row ? Attributes(row->_fixed_attrib).fightPower() : 0;
}

int32_t SpiritEquipPanelLogic::GetSpiritEquipAttrValue(int32_t spiritPos, float scale,
                                                       int32_t attrType)
{
    // The spirit position is first turned into the slot whose piece lends its attribute. An empty
    // slot lends nothing.
    const auto worn =
        Global::mInterClient->mMainCharacter->mItems.get(ChangeSpiritEquipPos(spiritPos));
    if (!worn)
        return 0;
    // The value comes from the table row of the worn piece's type, not from the worn record
    // itself.
    const int32_t value =
        GetInterItemAttrValue(ClientState::TryGetItemDesp(worn->mTypeID), attrType);
    // Rounds to the nearest whole number, where a bare cast would cut off: 254 at a scale of 0.05
    // is 12.7 and gives 13.
    return int32_t(std::lrint(float(value) * scale));
}

int32_t SpiritEquipPanelLogic::GetInterItemAttrValue(const Ref<InterItemDef>& def, int32_t attrType)
{
    if (!def || !isWithin(attrType, 1, 8))
        return 0;
    const itemdefDB& row = *def->DB;
    // The order of this array defines the attribute numbers: 1 is _vitality and 8 is _anti_crit. A
    // new entry belongs at the end, together with a wider range in the check above.
    const int32_t values[] = {row._vitality, row._power, row._defence, row._magic_defence,
                              row._accuracy, row._dodge, row._crit,    row._anti_crit};
    return values[attrType - 1];
}

int64_t SpiritEquipPanelLogic::GetSpiritEquipAttrFixedValue(int32_t baseAttrType,
                                                            int32_t fixedAttrType,
                                                            int64_t fixAttrValue)
{
    return baseAttrType == fixedAttrType ? fixAttrValue : 0;
}

// Builds two parallel texts in one pass, first the shares in percent and then the amounts they
// come to now. Without an item or a row the list still has two entries, both empty.
List<Text> SpiritEquipPanelLogic::GetTipSpiritEquipAttrDesp(const Ref<InterItem>& it)
{
    const auto row =
        it ? purifyRow(ClientState::TryGetItemDesp(it->mTypeID), it->mPurifyLevel) : nullptr;
    Text shares, amounts;
    for (int32_t i = 0; row && i < row->_attribute.size(); ++i) {
        const int32_t code = row->_attribute[i]._key;
        const float share = spiritShare(it->mTypeID, row->_attribute[i]);
        int64_t amount = GetSpiritEquipAttrValue(InterItemDef::GetSpiritEquipPosition(it->mTypeID),
                                                 share / 10000, code);
        // The fixed entry at the same index is added only if its key matches; otherwise
        // GetSpiritEquipAttrFixedValue returns 0. The list of fixed amounts may be the shorter
        // one.
        if (i < row->_fixed_attrib.size())
            amount += GetSpiritEquipAttrFixedValue(code, row->_fixed_attrib[i]._key,
                                                   row->_fixed_attrib[i]._value);
        const Text start = (i > 0 ? "、" : "") + Global::GetAttributeNameWithSpace(code) + "+";
        shares += start + BQUtil::ToString(share / 100) + "%";
        amounts += start + std::to_string(amount);
    }
    return {shares, amounts};
}

Text SpiritEquipPanelLogic::GetTipSpiritEquipBasicAttr(const Ref<InterItemDef>& def,
                                                       const Ref<InterItem>& interItem)
{
    const int32_t level = interItem ? interItem->mPurifyLevel : 0;
    // Level 0 needs no second row, since there is no gain to show.
    const auto plain = purifyRow(def, 0), purified = level > 0 ? purifyRow(def, level) : nullptr;
    Text text;
    for (int32_t i = 0; plain && i < plain->_fixed_attrib.size(); ++i) {
        const DBVectorL2& own = plain->_fixed_attrib[i];
        text += fmt::format("{}{}: [FF5501]{}[-]", i > 0 ? "\n" : "",
                            Global::GetAttributeNameWithSpace(own._key), own._value);
        // Shows the gain over level 0: 100 plain and 130 purified add a 30 in brackets. Entries
        // are paired by index without comparing keys, so both rows must list their attributes in
        // the same order.
        if (purified && i < purified->_fixed_attrib.size())
            text += fmt::format("[43ba27]（{}{}）[-]", Global::GetTip("S_E_P_L_11706"),
                                purified->_fixed_attrib[i]._value - own._value);
    }
    return text;
}

Text SpiritEquipPanelLogic::GetTipSpiritEquipSpecialAttr(const Ref<InterItemDef>& def,
                                                         const Ref<InterItem>& interItem)
{
    const auto row = purifyRow(def, interItem ? interItem->mPurifyLevel : 0);
    // A null definition also ends here, because purifyRow returns null for it; that is why def can
    // be used below.
    if (!row || row->_attribute.empty())
        return {};
    const int32_t slot =
        ChangeSpiritEquipPos(InterItemDef::GetSpiritEquipPosition(def->DB->_item_id));
    // Names the slot and the first share of the row; a value of 350 is shown as 3.5 percent.
    return fmt::format("[CA23E5]{}{}{}{}%[-]", Global::GetTip("S_E_P_L_11707"),
                       Global::GetEquipPosDefaultLabelName(slot), Global::GetTip("S_E_P_L_11708"),
                       BQUtil::ToString(float(row->_attribute[0]._value) / 100));
}

// Quality 2 takes the first key and quality 5 the last; others get the fallback text.
Text SpiritEquipPanelLogic::GetSpiritEquipQualityStr(int32_t quality)
{
    constexpr const char* keys[] = {"M_I_T_L_10837", "R_DD_7", "M_I_T_L_10839", "G_10443"};
    return Global::GetTip(isWithin(quality, 2, 5) ? keys[quality - 2] : "P_S_10289");
}

}
