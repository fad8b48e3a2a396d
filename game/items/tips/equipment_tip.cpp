/*
 * Fills the equipment bodies of the tip and lays them out. showEquipment() first looks for a piece
 * to compare with, which also sets the gem information that the sections read. It then fills the
 * shown body, the compared one if there is one, and fits both heights last, when all texts are in
 * place. A god-hood shares the header but has its levels in place of the sections, and the one
 * beside it comes from the message data, not from the worn items.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/tips/equip_tip_body.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "tables/achieve_amuletDB.h"
#include "tables/character_attributeDB.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using namespace InterMsg;

// Marks a piece that has no worn counterpart to look up.
static constexpr int32_t wornNowhere = 0;
static constexpr float sectionsLeft = -199;

// Writes the attributes of one level of a god-hood, such as "1;300_2;40".
static Text godHoodLines(const Text& level, const Text& color)
{
    List<Text> lines;
    // Each pair is an attribute code and its value, so the example gives two lines. A code without
    // a row in the attribute table is left out.
    for (const DBVectorL2& bonus : TableText::longPairs(level, '_'))
        if (const auto row = JsonDB::Get_character_attributeDB(bonus._key))
            lines.add(fmt::format(
                "{}{}: {}{}[-]", color, StringHelper::AddAttributeNameWithSpace(row->_name),
                tipLines::valueColor, tipLines::amount(bonus._key, bonus._value)));
    return tipLines::join(lines);
}

// The sections name the attack of the viewer's job. The wearer's job may attack in the other way.
static void nameWearersAttack(const EquipTipBody& body, int32_t wearerId)
{
    // A negative id stands for no other wearer. If the id isn't among the ghosts of the map, the
    // job is unknown and the texts stay as they are.
    const Ref<InterGhost> wearer =
        wearerId < 0 ? nullptr : Global::mInterClient->mMap->mMiniGhosts.get(uint32_t(wearerId));
    if (!wearer)
        return;
    const Text viewers = Global::GetJobAttackType(tipLines::hero().mJob),
               wearers = Global::GetJobAttackType(wearer->mGhostJob);
    // This replaces words in finished texts, so it has to run after the sections are filled.
    for (const Ref<Label>& section : {body.special, body.basic, body.excellent, body.wash})
        section->setText(replaceAll(section->text(), viewers, wearers));
}

namespace LogicLibrary {

void MatItemTipLogic::showEquipment(const ValueMap& data)
{
    const bool isGodHood = tipLines::isGodHood(mainTypeID);
    const bool hasCompared = findComparedPiece(data);
    // A sender can turn the comparison off with "showsec", but can't force it when no piece was
    // found. A god-hood is the exception, because its counterpart is described by the data itself.
    const bool compares = data.get("showsec", hasCompared).to<bool>() && (hasCompared || isGodHood);
    // Alone, the body stands at -62. With a comparison it moves right to 120 and leaves room for
    // the other one at -300.
    TransformUtil::SetXY(Data->mainEquipTipObj, compares ? 120 : -62, 3);
    TransformUtil::SetXY(Data->secEquipTipObj, -300, 3);

    const int32_t level = isGodHood ? StringExpand::BQToInt(textOf(data.get("level"))) : 0;
    if (isGodHood)
        showGodHoodProgress(EquipTipBody::shown(*Data), level, textOf(data.get("curexp")),
                            textOf(data.get("maxexp")));
    SetmainEquipTip(level);
    if (compares)
        SetSecEquipTip(data);
    // The heights depend on the texts of both bodies, so this comes last.
    fitBodies(compares);
}

// Hangs both bodies from the same height, and puts the taller one in the middle of the screen.
void MatItemTipLogic::fitBodies(bool compares)
{
    constexpr float top = 300, buttonsAboveFoot = 28;
    const float height = EquipTipBody::shown(*Data).fitHeight();
    // The compared body is measured only when it is in use.
    const float tallest =
        compares ? std::max(height, EquipTipBody::compared(*Data).fitHeight()) : height;
    // With heights of 504 and 690 both bodies get 690 / 2 - 300 = 45, so their upper edges stay
    // level.
    for (const Ref<Node>& body : {Data->mainEquipTipObj, Data->secEquipTipObj})
        TransformUtil::SetY(body, tallest / 2 - top);
    // The buttons follow the foot of the shown body, not of the taller one. A height of 504 gives
    // 300 - 504 + 28 = -176.
    TransformUtil::SetY(Data->equipBTGrid->node(), top - height + buttonsAboveFoot);
}

// Sets what the compared body shows, and returns whether there is anything to compare. The item
// and gems of the last tip are dropped first, since the early returns below would otherwise leave
// them in place.
bool MatItemTipLogic::findComparedPiece(const ValueMap& data)
{
    secItem = nullptr;
    secGemInfo = nullptr;
    mainGemInfo = mainItem ? EquipUtil::GetEquipGemInfo(mainItem->mPosition, srcID) : nullptr;
    if (mainItem && InterItemDef::IsTalisman(mainTypeID)) {
        // A talisman is compared with the definition that belongs to the hero's talisman level.
        // There is no worn item behind it, so secItem stays null.
        const auto own = JsonDB::Get_achieve_amuletDB(tipLines::hero().mTalismanLevel);
        return own && compareWith(own->_itemID);
    }
    const int32_t position = wornPosition(data);
    // A piece that is itself the worn one isn't compared with itself.
    if (position == wornNowhere || (mainItem && mainItem->mPosition == position))
        return false;
    const Item worn = itemFace::heldAt(position);
    if (!worn || !compareWith(worn->mTypeID))
        return false;
    secItem = worn;
    secGemInfo = EquipUtil::GetEquipGemInfo(position);
    return true;
}

// The kinds are tested from special to general, and what none of them claims falls through to the
// ordinary position of its type. That last case needs no item, so a bare type can be compared too.
// A pet's piece needs "currentPetID", because the position depends on the pet.
int32_t MatItemTipLogic::wornPosition(const ValueMap& data) const
{
    const int32_t type = mainTypeID;
    if (InterItemDef::IsFourSystemEquip(type))
        return mainItem ? InterItemDef::GetSysEquipPosition(type) : wornNowhere;
    if (mainItem && InterItemDef::IsPetEquip(type)) {
        const Value pet = data.get("currentPetID");
        return pet ? InterItemDef::GetPetEquipPosition(pet.to<int32_t>(), mainItem) : wornNowhere;
    }
    if (mainItem && InterItemDef::IsSpiritEquip(type))
        return InterItemDef::GetSpiritEquipPosition(type);
    if (mainItem && InterItemDef::IsGodPowerEquip(type))
        return InterItemDef::GetGodPowerEquipPos(mainItemDef->DB->_sub_type);
    return InterItemDef::GetEquipPosition(type);
}

// Sets the definition and the type id together, so that the id is 0 whenever the definition is
// missing.
bool MatItemTipLogic::compareWith(int32_t typeId)
{
    secItemDef = ClientState::TryGetItemDesp(typeId);
    secTypeID = secItemDef ? typeId : 0;
    if (!secItemDef)
        LoggerHelper::Error(fmt::format("物品表无物品 {} 无法对比", typeId));
    return bool(secItemDef);
}

void MatItemTipLogic::SetmainEquipTip(int32_t level)
{
    const EquipTipBody body = EquipTipBody::shown(*Data);
    showHeader(body, mainItemDef, mainItem);
    // A god-hood ends here, before the sections would write over the progress that showEquipment()
    // has put into the two power labels.
    if (tipLines::isGodHood(mainTypeID))
        return showGodHood(body, mainItemDef, level);
    LoggerHelper::Debug("ItemTips==装备");
    showSections(body, mainItemDef, mainItem, mainGemInfo);
    nameWearersAttack(body, srcID);
}

void MatItemTipLogic::SetSecEquipTip(const ValueMap& data)
{
    const EquipTipBody body = EquipTipBody::compared(*Data);
    // The shown type decides, because for a god-hood the compared definition is only read from the
    // data below.
    if (!tipLines::isGodHood(mainTypeID)) {
        showHeader(body, secItemDef, secItem);
        return showSections(body, secItemDef, secItem, secGemInfo);
    }
    const auto level = data.get("secLevel", 0).to<int32_t>();
    secItemDef = ClientState::TryGetItemDesp(data.get("secItemid", 0).to<int32_t>());
    showHeader(body, secItemDef, nullptr);
    showGodHoodProgress(body, level, textOf(data.get("secCurexp")), textOf(data.get("secMaxexp")));
    showGodHood(body, secItemDef, level);
}

void MatItemTipLogic::showHeader(const EquipTipBody& body, const Def& def, const Item& item)
{
    body.root->setActive(true);
    SetTitle(body.name, def, item);
    SetRemainTime(body.timeLeft, item);
    SetQua(body.frame, def);
    InitQuaSpr(body.banner, def);
    SetICON(body.icon, def);
    // The definition may be null, and the type is then passed as 0.
    SetItemType(body.kind, def ? def->DB->_item_id : 0, def);
    SetUseLevel(body.level, def, item);
}

// Fills each section before SetObjPosDrag() stacks them, because the stacking reads the label
// heights and whether a section is active.
void MatItemTipLogic::showSections(const EquipTipBody& body, const Def& def, const Item& item,
                                   const GemInfo& gems)
{
    using enum EquipTipBody::Section;
    // The same body may have shown a god-hood before, whose levels take the place of the sections.
    body.levels->node()->setActive(false);
    SetBasicCom(body.basePower, def, item);
    SetMultCom(body.power, gems, def, item);
    SetDressTip(body.wornMark, item);
    SetUpGradeStar(body.sections[Stars], body.stars, def, item);
    SetSpecialAtt(body.sections[Special], body.special, def, item);
    SetBasicAtt(body.sections[Basic], body.basic, def, item);
    SetExcellentAttr(body.sections[Excellent], body.excellentStars, body.excellent, def, item);
    SetPlugAtt(body.sections[Wash], body.wash, body.washTitle, def, item);
    SetGemHole(body.sections[Gems], body.gemHint, body.holes, body.holeLocks, body.holeIcons,
               body.holeLabels, gems, item);
    SetSuitAttr(body.suit, body.suitTiers, body.suitTitle, def, item);
    SetGodPowerEquipSuitAttr(body.root == Data->mainEquipTipObj);

    // The wash label goes before the excellent one here, unlike in the order of the sections.
    const int32_t height = SetObjPosDrag(body.sections, body.scroll, body.special, body.basic,
                                         body.wash, body.excellent, item);
    // Both suits can share the place below the last section.
    for (const Ref<Node>& suit : {body.suit, body.godSuit})  // a piece belongs to one suit at most
        suit->setLocalPosition({sectionsLeft, float(-height)});
    body.scroll->resetPosition();
}

// Stacks the visible sections from top to bottom and returns their total height. The heights are
// listed in the order of EquipTipBody::Section, so the index of a height is also that of its
// section.
int32_t MatItemTipLogic::SetObjPosDrag(const List<Ref<Node>>& objs,
                                       const Ref<ScrollView>& scrollView, const Ref<Label>& special,
                                       const Ref<Label>& basic, const Ref<Label>& plug,
                                       const Ref<Label>& refine, const Item& item)
{
    constexpr int32_t starRow = 20, title = 40, fiveHoles = 283, gemHint = 85;
    const List<int32_t> heights{starRow,
                                title + special->height(),
                                title + basic->height(),
                                title + refine->height(),
                                title + plug->height(),
                                item && IsPosInRole(item->mPosition) ? fiveHoles : gemHint};
    // A hidden section counts as 0 before the later ones are placed, so they move up. With 20 for
    // the stars, no special section and 140 for the basic one, the excellent section lands at
    // -160. The star row itself isn't moved.
    for (int32_t i = 0; i < heights.size(); ++i)
        if (i >= objs.size() || !objs[i] || !objs[i]->active())
            heights[i] = 0;
        else if (i > 0)
            objs[i]->setLocalPosition({sectionsLeft, float(-GetTotalHeight(heights, i))});
    scrollView->resetPosition();
    return GetTotalHeight(heights, heights.size());
}

// Adds the heights before the index, which is the distance of that section from the top. An index
// past the end gives the sum of all.
int32_t MatItemTipLogic::GetTotalHeight(const List<int32_t>& heights, int32_t index)
{
    int32_t total = 0;
    for (int32_t i = 0; i < std::min(index, heights.size()); ++i)
        total += heights[i];
    return total;
}

void MatItemTipLogic::showGodHoodProgress(const EquipTipBody& body, int32_t level, const Text& exp,
                                          const Text& maxExp)
{
    body.basePower->setText(defaultColor + Global::GetTip("M_I_T_L_10842") + green +
                            std::to_string(level));
    // The needed experience picks the form of the second label: "-1" empties it, "0" shows a fixed
    // text, and other values show both numbers, such as "30/100".
    if (maxExp == "-1")
        body.power->setText({});
    else if (maxExp == "0")
        body.power->setText(defaultColor + Global::GetTip("M_I_T_L_10843", green));
    else
        body.power->setText(defaultColor + Global::GetTip("M_I_T_L_10844") + green + exp + "/" +
                            maxExp);
}

// Shows the bonuses of this level, the next and the last one. Levels count from 1 and the list
// from 0. At level 3 of 10 the entries 2, 3 and 9 are shown, and at level 10 the next one is
// hidden.
void MatItemTipLogic::showGodHood(const EquipTipBody& body, const Def& def, int32_t level)
{
    body.hideSections();
    const List<Text> levels = TableText::entries(def ? def->DB->_use : Text());
    const auto show = [&](const Ref<Label>& label, int64_t number) {
        const bool isThere = number >= 1 && number <= levels.size();
        label->setText(isThere ? godHoodLines(levels[int32_t(number - 1)], defaultColor) : Text());
        label->node()->setActive(isThere);
    };
    show(body.thisLevel, level);
    // The sum is made in 64 bits, so the largest level can't overflow.
    show(body.nextLevel, int64_t(level) + 1);
    show(body.lastLevel, levels.size());
    body.levels->node()->setActive(true);
    // Hidden labels change the layout, so the table is arranged after all three are decided.
    body.levels->reposition();
    body.scroll->resetPosition();
}

void MatItemTipLogic::ClearmainEquipTip()
{
    EquipTipBody::shown(*Data).clear();
    // The box of the sources lies outside the body, so it is hidden separately.
    Data->mainTipObj->setActive(false);
}

void MatItemTipLogic::ClearSecEquipTip()
{
    EquipTipBody::compared(*Data).clear();
}

// Finds the body that a label belongs to. Only the special and basic labels of the compared body
// are recognised, and any other label leads to the shown body.
EquipTipBody MatItemTipLogic::bodyWith(const Ref<Label>& label) const
{
    const EquipTipBody compared = EquipTipBody::compared(*Data);
    return label == compared.special || label == compared.basic ? compared
                                                                : EquipTipBody::shown(*Data);
}

}
