/*
 * Fills the suit sections of an item tip, one for the equipment of growth systems and one for god
 * power equipment. Both find the suit's row by a key made from the piece, count the parts the hero
 * wears, and list the bonuses as rows. A section without a matching suit stays hidden. The god
 * power suits are looked up in a dictionary that LoadGodPowerEquipSuitDB has to fill beforehand.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/tips/equip_tip_body.h"
#include "items/tips/four_sys_suit_attr_item_data.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "protocol/records/item.h"
#include "tables/GodPowerEquipSuitDB.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_suitDB.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/attribute_rows.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

// Returns the slots where the piece's growth system wears its equipment. Soul rings share ids and
// slots with mounts, and shields with wings.
List<int32_t> systemSlots(int32_t typeId)
{
    static constexpr struct {
        bool (*wears)(int32_t);
        const List<int32_t>& slots;
    } systems[] = {
        {InterItemDef::IsHorseEquip, EquipUtil::horseEquipPos},
        {InterItemDef::IsWingEquip, EquipUtil::wingEquipPos},
        {InterItemDef::IsFazhenEquip, EquipUtil::fazhenEquipPos},
        {InterItemDef::IsTraceEquip, EquipUtil::traceEquipPos},
        {InterItemDef::IsJadeEquip, EquipUtil::jadeEquipPos},
        {InterItemDef::IsCloakEquip, EquipUtil::cloakEquipPos},
        {InterItemDef::IsTrumpEquip, EquipUtil::trumpEquipPos},
    };
    // The first match decides. A piece of no listed system gets an empty list, and so a count of
    // zero.
    for (const auto& system : systems)
        if (system.wears(typeId))
            return system.slots;
    return {};
}

// Counts worn pieces whose phase and suit flag both equal the given ones. A piece of a higher
// phase doesn't count here, unlike in GodSuit. Empty slots and items without a table row are
// skipped.
int32_t wornSuitPieces(const itemdefDB& row, int32_t suitFlag)
{
    int32_t count = 0;
    for (const int32_t slot : systemSlots(row._item_id))
        if (const Ref<InterItem> worn = itemFace::heldAt(slot); worn && worn->DB)
            count += worn->DB->_phase == row._phase && worn->mSuitFlag == suitFlag;
    return count;
}

// Loading and lookup share this function, so their keys can't differ in form. System 3, phase 5
// and a special part give "3_5_1".
Text godSuitKey(int32_t system, int32_t phase, int32_t isSpecial)
{
    return fmt::format("{}_{}_{}", system, phase, isSpecial);
}

// The parts 1 to 8 of a god power make one suit, 9 and 10 another.
class GodSuit {
public:
    GodSuit(const itemdefDB& piece, const Ref<InterItem>& item)
        : piece(piece), isWorn(item && InterItemDef::IsGodPowerEquipWearedPos(item->mPosition))
    {
    }

    // The last two digits of the subtype are the part's number: 308 is an ordinary part, 309 a
    // special one.
    bool isSpecial() const { return piece._sub_type % 100 > 8; }

    Text key() const
    {
        return godSuitKey(InterItemDef::GetGodPowerEquipSystem(piece._sub_type), piece._phase,
                          isSpecial());
    }

    Text title(const GodPowerEquipSuitDB& suit) const
    {
        int32_t worn = 0;
        // A piece that isn't worn shows a count of 0, although its own name is still highlighted
        // in the list below.
        for (int32_t slot = 0; slot < size(); ++slot)
            worn += isWorn && has(slot);
        Text text = fmt::format("{}{}({}/{})[-]\n[B87C50FF]", tipLines::gainColor, suit._suitName,
                                worn, size());
        const List<Text> names = TableText::entries(suit._suitMemberName, ';');
        for (int32_t slot = 0; slot < names.size(); ++slot) {
            const Text name = names[slot] + gapAfter(slot);
            // Names beyond the suit's size are printed plain, so has isn't asked about slots that
            // don't exist.
            text += slot < size() && has(slot) ? tipLines::gainColor + name + "[-]" : name;
        }
        return text;
    }

private:
    int32_t size() const { return isSpecial() ? 2 : 8; }

    // Returns whether the hero has this part of the suit. For a worn piece, other worn pieces count
    // if their phase is as high. A piece that isn't worn counts only itself.
    bool has(int32_t slot) const
    {
        // Rebuilds the subtype of the part in this slot. From piece 305, slot 2 gives 300 + 1 + 2
        // = 303; from 309, slot 1 gives 300 + 9 + 1 = 310.
        const int32_t subType = piece._sub_type / 100 * 100 + (isSpecial() ? 9 : 1) + slot;
        if (!isWorn)
            return subType == piece._sub_type;
        const Ref<InterItem> worn = itemFace::heldAt(InterItemDef::GetGodPowerEquipPos(subType));
        return worn && worn->DB && worn->DB->_phase >= piece._phase;
    }

    // Breaks the eight names into two lines of four.
    const char* gapAfter(int32_t slot) const
    {
        return isSpecial() ? "      " : slot == 3 ? "\n" : slot == 7 ? "" : "    ";
    }

    const itemdefDB& piece;
    const bool isWorn;
};

}

namespace LogicLibrary {

void MatItemTipLogic::SetSuitAttr(const Ref<Node>& suit_go, const Ref<Table>& item_tb,
                                  const Ref<Label>& suit_name_lab, const Def& def, const Item& it)
{
    const bool isOfSuit =
        def && it && it->mSuitFlag > 0 && InterItemDef::IsFourSystemEquip(def->DB->_item_id);
    const auto suit = isOfSuit ? JsonDB::Get_player_sys_eqp_suitDB(
                                     TableKeys::systemSuit(def->DB->_sub_type, def->DB->_phase))
                               : nullptr;
    // Hiding comes before the return, so a reused tip doesn't keep the suit of an earlier item.
    suit_go->setActive(bool(suit));
    if (!suit)
        return;
    const int32_t flag = it->mSuitFlag, worn = wornSuitPieces(*def->DB, flag);
    // The two lists run in parallel: the needed count at an index belongs to the bonus at the same
    // index. A missing bonus becomes an empty text.
    const List<Text> needs = TableText::entries(suit->_need_num);
    const List<Text> bonuses =
        TableText::entries(flag == 2 ? suit->_high_attrib : suit->_low_attrib);
    showRows(item_tb, Data->mSuitAttrItem, needs,
             [&](FourSysSuitAttrItemData& tier, const Text& needed, int32_t index) {
                 tier.Init(worn, StringExpand::BQToInt(needed),
                           index < bonuses.size() ? bonuses[index] : Text(), 20, "[8C7053]");
             });
    const Text kind =
        flag > 2 ? Text() : Global::GetTip(flag == 1 ? "M_I_T_L_10857" : "M_I_T_L_10858");
    // The last entry of the needed counts serves as the suit's full size, beside the number of
    // worn pieces.
    suit_name_lab->setText(Global::GetTip("M_I_T_L_10859", def->DB->_phase, kind, worn,
                                          needs.empty() ? Text() : needs.back()));
}

// Indexes the suits by system, grade and special part instead of by row id. GodSuit::key writes
// the special part as 0 or 1, so the table's column has to use these values to be found.
void MatItemTipLogic::LoadGodPowerEquipSuitDB()
{
    for (const auto& [id, suit, removed] : JsonDB::GodPowerEquipSuitDBDict)
        godPowerEquipSuitDBDic.set(godSuitKey(suit->_systemId, suit->_grade, suit->_isSpecialPart),
                                   suit);
}

void MatItemTipLogic::SetGodPowerEquipSuitAttr(bool is_main)
{
    const EquipTipBody body = is_main ? EquipTipBody::shown(*Data) : EquipTipBody::compared(*Data);
    const Def& def = is_main ? mainItemDef : secItemDef;
    // Hidden first, so that each early return leaves the section off.
    body.godSuit->setActive(false);
    if (!def || !InterItemDef::IsGodPowerEquip(def->DB->_item_id))
        return;
    const GodSuit parts(*def->DB, is_main ? mainItem : secItem);
    const Ref<GodPowerEquipSuitDB> suit = godPowerEquipSuitDBDic.get(parts.key());
    if (!suit)
        return LoggerHelper::Error("找不到对应的套装表数据：" + parts.key());

    body.godSuit->setActive(true);
    const Ref<Label>& names = body.godSuitParts;
    names->setText(parts.title(*suit));
    constexpr float toFirstRow = 18;
    // The label's height depends on its text, so the rows are placed after setText. With the label
    // at -40 and 60 high, they start at -40 - 60 - 18 = -118.
    TransformUtil::SetY(body.godSuitRows->node(),
                        names->node()->localPosition().y - float(names->height()) - toFirstRow);
    List<Ref<CommonAttrData>> bonuses;
    for (const DBVectorL2& bonus : suit->_fixedAttr)
        bonuses.add(make<CommonAttrData>(bonus._key, bonus._value));
    // The scale of the base attributes is a further row, made from its description alone.
    if (suit->_addBaseAttrScale > 0)
        bonuses.add(make<CommonAttrData>(suit->_addBaseAttrScaleDesc));
    showRows(body.godSuitRows, Data->CommonSingleAttrItem_pref, bonuses,
             [](CommonSingleAttrItemData& row, const Ref<CommonAttrData>& bonus) {
                 row.InitData(bonus, false, 0, 0, false, tipLines::gainColor);
             });
}

}
