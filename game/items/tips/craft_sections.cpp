/*
 * Fills the tip sections for what has been done to a piece of equipment: strengthening stars,
 * excellent attributes, washed attributes and gems. Each setter works on its own and shows or
 * hides its parent node. It reads the held piece and, where there is none, falls back to the type,
 * a hint or nothing. Washed attributes come as a value and a packed flag, which GetPlugType,
 * GetmTip and GetmLevel take apart for washLines. Gems come from a record apart from the item,
 * read hole by hole through gemHole.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "net/client_state.h"
#include "protocol/records/item.h"
#include "tables/ExcellentAttrDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

constexpr const char* dullColor = "8C7053";

Text excellentLine(int32_t code, int64_t value)
{
    // The closing newline lets SetExcellentAttr put its last sentence right behind these lines.
    return fmt::format("[CA23E5]{} +{}[-]\n", Global::GetAttributeNameWithSpace(code),
                       tipLines::amount(code, value));
}

// Writes the excellent attributes of a held piece, or those from which a type's are drawn.
Text excellentLines(const ExcellentAttrDB& row, const Ref<InterItem>& item)
{
    Text text;
    // A held piece never falls back to the pool, even if its lists are empty. For a type, a zero
    // key or value in the first entry means that the whole pool is left out.
    if (item) {
        const List<int32_t>& codes = item->mExcellentAttriKeyList;
        for (int32_t i = 0; i < std::min(codes.size(), item->mExcellentAttriValList.size()); ++i)
            text += excellentLine(codes[i], item->mExcellentAttriValList[i]);
    } else if (const auto& pool = row._attributeTwo;
               !pool.empty() && pool[0]._key != 0 && pool[0]._value != 0)
        for (const DBVector2& drawn : pool)
            text += excellentLine(drawn._key, drawn._value);
    return text;
}

Text gemCaption(const itemdefDB& gem)
{
    // Pointers to members let one loop read all eight values. Those not above 0 are left out of
    // the caption.
    constexpr struct {
        int32_t itemdefDB::* value;
        const char* key;
        // Such values are divided by 10 for display, so a _crit of 15 is formatted as 1.5.
        bool isInTenths = false;
    } attributes[] = {
        {&itemdefDB::_power, "M_I_T_L_10916"},
        {&itemdefDB::_defence, "M_I_T_L_10917"},
        {&itemdefDB::_vitality, "M_I_T_L_10918"},
        {&itemdefDB::_accuracy, "M_I_T_L_10919"},
        {&itemdefDB::_dodge, "M_I_T_L_10920"},
        {&itemdefDB::_crit, "M_I_T_L_10921", true},
        {&itemdefDB::_anti_crit, "M_I_T_L_10922", true},
        {&itemdefDB::_magic_defence, "M_I_T_L_10923"},
    };
    Text text = EquipUtil::GetEffectLabelColor(gem._quality) + gem._name + "[-]: ";
    for (const auto& [member, key, isInTenths] : attributes)
        if (const int32_t value = gem.*member; value > 0)
            text += Global::GetTip(key, "43ba27",
                                   isInTenths ? decimalText(float(value) / 10, 0, 1)
                                              : std::to_string(value));
    return text;
}

struct GemHole {
    // Locked by default, so the returns that give only a caption describe a locked hole.
    bool isLocked = true;
    Ref<InterItemDef> gem;
    Text caption;
};

GemHole gemHole(const Ref<EquipGemInfo>& gems, int32_t index)
{
    // This must come first, since the table below reads through `gems`. The record has five holes,
    // and a sixth or later one is shown as locked.
    if (!gems || index >= 5)
        return {.caption = Global::GetTip("M_I_T_L_10926")};
    const std::pair<int32_t, int32_t> holes[] = {{gems->mHoldItemId1, gems->mHoldNeedVip1},
                                                 {gems->mHoldItemId2, gems->mHoldNeedVip2},
                                                 {gems->mHoldItemId3, gems->mHoldNeedVip3},
                                                 {gems->mHoldItemId4, gems->mHoldNeedVip4},
                                                 {gems->mHoldItemId5, gems->mHoldNeedVip5}};
    const auto [type, neededVip] = holes[index];
    // A vip demand wins over the item: the hole counts as locked even if a gem type is entered.
    if (neededVip != 0)
        return {.caption = Global::GetTip("M_I_T_L_10925", neededVip)};
    if (type < 1)
        return {.isLocked = false, .caption = Global::GetTip("M_I_T_L_10924", dullColor)};
    const Ref<InterItemDef> gem = ClientState::TryGetItemDesp(type);
    // An unknown type leaves the hole open with neither gem nor caption, and SetGemHole then
    // clears its icon.
    if (!gem)
        LoggerHelper::Error(std::to_string(type) + " InterItemDef = null");
    return {.isLocked = false, .gem = gem, .caption = gem ? gemCaption(*gem->DB) : Text()};
}

}

namespace LogicLibrary {

// Shows the level of strengthening on a row of ten stars. Every ten levels the stars get a new
// colour, one after another from the left.
void MatItemTipLogic::SetUpGradeStar(const Ref<Node>& parent, const List<Ref<Sprite>>& stars,
                                     const Def& def, const Item& item)
{
    const int32_t type = def ? def->DB->_item_id : 0;
    parent->setActive(def && def->DB->_strengthen > 0 && !InterItemDef::IsFourSystemEquip(type) &&
                      !InterItemDef::IsGodHood(type) && !InterItemDef::IsGuardEquip(type));
    // The limit keeps the tier in range. At the cap the tier equals StarName.size(), but the
    // remainder is 0, so StarName[tier] is not read.
    const int32_t strength = item ? std::clamp(item->mUpgradeCount, 0, StarName.size() * 10) : 0;
    const int32_t tier = strength / 10;
    // Level 23 gives tier 2: three stars take StarName[2] and the others StarName[1]. At level 20
    // all of them show StarName[1]. Below level 10 the stars not reached take the last name.
    for (int32_t i = 0; i < stars.size(); ++i)
        stars[i]->setSpriteName(i < strength % 10 ? StarName[tier]
                                : tier == 0       ? StarName.back()
                                                  : StarName[tier - 1]);
}

void MatItemTipLogic::SetExcellentAttr(const Ref<Node>& parent, const Ref<Node>& starGo,
                                       const Ref<Label>& label, const Def& def, const Item& item)
{
    const Ref<ExcellentAttrDB> row = def ? JsonDB::Get_ExcellentAttrDB(TableKeys::excellentAttr(
                                               def->DB->_quality, def->DB->_phase,
                                               InterItemDef::GetEquipPosition(def->DB->_item_id)))
                                         : nullptr;
    parent->setActive(bool(row));
    // Stars belong to a held piece. A bare type gets the note on random attributes in its title
    // instead.
    starGo->setActive(row && item);
    if (!row)
        return;
    Text title = Global::GetTip("M_I_T_L_10930");
    if (item)
        itemFace::showStars(starGo, item->mExcellentStar);
    else
        title +=
            "[c]" + green + Global::GetTip("TIP_COMMON_ITEM_EXCELLENT_RANDOM_DESC") + "[-][/c]";
    Global::GetComponentInChild<Label>(parent, "0_Title")->setText(title);
    label->setText(excellentLines(*row, item) +
                   Global::GetTip("M_I_T_L_10931", "[0264D2]", row->_levelGap,
                                  Global::GetAttributeName(row->_attrType),
                                  tipLines::amount(row->_attrType, row->_attrVal)));
}

void MatItemTipLogic::SetPlugAtt(const Ref<Node>& parent, const Ref<Label>& label,
                                 const Ref<Label>& title_lab, const Def& def, const Item& item)
{
    // Each path below calls this once. Empty text hides the section, which is what happens to
    // equipment of the general kind when no piece is held.
    const auto show = [&](const char* titleKey, const Text& text) {
        title_lab->setText(Global::GetTip(titleKey));
        label->setText(defaultColor + text);
        parent->setActive(!text.empty());
    };
    const int32_t type = def->DB->_item_id;
    if (InterItemDef::IsFourSystemEquip(type))
        return show("M_I_T_L_10896",
                    item ? tipLines::attributes(item->mFourSystemEquipAttributeKeyList,
                                                item->mFourSystemEquipAttributeValueList)
                         : Global::GetTip("M_I_T_L_10897"));
    if (InterItemDef::IsSpiritEquip(type))
        return show(
            "M_I_T_L_10901",
            ModelManager::Get<SpiritEquipPanelLogic>()->GetTipSpiritEquipSpecialAttr(def, item));
    if (InterItemDef::Isshenqi(type))
        return show("M_I_T_L_10933", def->DB->_desp);
    show("M_I_T_P_5", item ? washLines(def, *item) : Text());
}

Text MatItemTipLogic::washLines(const Def& def, const InterItem& item)
{
    const std::pair<int32_t, int32_t> slots[] = {
        {item.mWashPrayAdd1, item.mWashPrayflags1}, {item.mWashPrayAdd2, item.mWashPrayflags2},
        {item.mWashPrayAdd3, item.mWashPrayflags3}, {item.mWashPrayAdd4, item.mWashPrayflags4},
        {item.mWashPrayAdd5, item.mWashPrayflags5}, {item.mWashPrayAdd6, item.mWashPrayflags6}};
    List<Text> lines;
    for (int32_t i = 0; i < def->DB->_pol_att_cnt; ++i) {
        // The index is held within the six slots, whatever count the table gives.
        const auto [value, flag] = slots[std::min(i, 5)];
        // A full line needs a positive value and a known attribute. Otherwise the slot gets a dull
        // line, with one text for a value of 0 and another for any other value.
        if (const Text attribute = GetPlugType(flag); value > 0 && !attribute.empty())
            lines.add(fmt::format("{}{}{}[-]{}", attribute, tipLines::valueColor, value,
                                  GetmTip(flag, def->DB->_polished)));
        else
            lines.add(Global::GetTip(value != 0 ? "M_I_T_L_10887" : "M_I_T_L_10903", dullColor));
    }
    return tipLines::join(lines);
}

Text MatItemTipLogic::GetPlugType(int32_t flag)
{
    constexpr const char* keys[] = {"M_I_T_L_10904", "M_I_T_L_10905", "M_I_T_L_10906",
                                    "M_I_T_L_10907", "M_I_T_L_10908", "M_I_T_L_10909",
                                    "M_I_T_L_10910", "M_I_T_L_10911"};
    // The flag packs three things in decimal: 31015 is attribute 3, a 1 for a special one, and
    // level 15. Attribute 3 reads keys[2], and anything outside 1 to 8 gives empty text.
    const int32_t attribute = flag / 10000;
    return isWithin(attribute, 1, 8) ? Global::GetTip(keys[attribute - 1]) : Text();
}

Text MatItemTipLogic::GetmTip(int32_t flag, int32_t maxlevel)
{
    // With a `maxlevel` of 15, flag 31015 gets the special text for the highest level, 31012 the
    // special text with 12, and 30012 the ordinary text with 12. Level 0 gets no note.
    const int32_t level = GetmLevel(flag);
    if (level < 1)
        return {};
    if (const bool isSpecial = flag / 1000 % 10 == 1; !isSpecial)
        return level >= maxlevel ? Global::GetTip("M_I_T_L_10915", "43ba27")
                                 : Global::GetTip("M_I_T_L_10912", "43ba27", level);
    if (level >= maxlevel)
        return Global::GetTip("M_I_T_L_10914",
                              ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::red_light_4));
    return Global::GetTip("M_I_T_L_10913",
                          ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::orange_light_5),
                          level);
}

int32_t MatItemTipLogic::GetmLevel(int32_t flag)
{
    return flag % 1000;
}

// Gem holes belong to the position where a piece is worn, so a piece in the bag has only a hint.
void MatItemTipLogic::SetGemHole(const Ref<Node>& parent, const Ref<Node>& tip,
                                 const Ref<Node>& gem, const List<Ref<Node>>& lockobj,
                                 const List<Ref<TextureWidget>>& gemicon,
                                 const List<Ref<Label>>& gemlabel, const GemInfo& geminfo,
                                 const Item& item)
{
    parent->setActive(item && (InterItemDef::IsNormalEquip(item->mTypeID) ||
                               InterItemDef::IsJewelryEquip(item->mTypeID)));
    // Past this point `item` is not null, because the parent was made active only with one.
    if (!parent->active())
        return;
    const bool isWorn = IsPosInRole(item->mPosition);
    tip->setActive(!isWorn);
    gem->setActive(isWorn);
    for (int32_t i = 0; i < lockobj.size(); ++i) {
        // A piece in the bag gets open holes with no gem and no caption, so that earlier locks,
        // texts and icons are cleared although the holes are hidden. `gemicon` and `gemlabel` must
        // be at least as long as `lockobj`, whose size drives the loop.
        const GemHole hole = isWorn ? gemHole(geminfo, i) : GemHole{.isLocked = false};
        lockobj[i]->setActive(hole.isLocked);
        gemlabel[i]->setText(hole.caption);
        if (hole.gem)
            SetICON(gemicon[i], hole.gem);
        else
            UITextureManager::Instance().ClearTexture(gemicon[i]);
    }
}

}
