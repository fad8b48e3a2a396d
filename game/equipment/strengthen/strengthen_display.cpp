/*
 * Fills the strengthening page from the chosen piece in mTargetEquip, the table row for its level
 * and the gains the server sends. A new choice is drawn by showUntilAnswer at once, and SetDate
 * draws it again when the answer is there. Both pass the cost through showCost, which saves
 * CostTypeID and CostNum, and then FreshNum compares them with the bag and sets isRedpoint. The
 * red points of the worn list go another way: they are worked out from the step of the row's own
 * piece, not from mTargetEquip.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "economy/purchase/auto_buy_cost_type.h"
#include "equipment/strengthen/equip_up_grade_logic.h"
#include "items/cells/item_face.h"
#include "messages/upgrade.h"
#include "net/answer_time.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/upgradesys_luaDB.h"
#include "ui/color_format_helper.h"
#include "ui/red_points/red_point_tips_data.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

namespace {

constexpr int32_t starsInARow = 10;

// Reads a price that is written "type;count". Returns zeros for an empty one.
DBVector2 materialOf(const Text& consume)
{
    // Only the first pair counts, so a price of "1170;5" gives the _key 1170 and the _value 5, and
    // further pairs are ignored.
    const List<DBVector2> materials = TableText::pairs(consume);
    return materials.empty() ? DBVector2{} : materials[0];
}

Text gainGreen()
{
    // Callers put this tag in front of a number and close the colour with "[-]".
    return ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::green_lihgt_6, true);
}

// Returns the line for an attribute of the piece. The index is that of the server's list of gains.
Text strengthLine(const InterMsg::InterItem& piece, int32_t index, int64_t value)
{
    // An index past the last key is held inside the array: index 6 reads keys[4].
    constexpr const char* keys[] = {"E_U_G_L_10668", "E_U_G_L_10669", "E_U_G_L_10670",
                                    "E_U_G_L_10671", "E_U_G_L_10672"};
    constexpr int32_t attack = 1;
    const Text color = ColorFormatHelper::GetAttrValueColorHex();
    // The attack line of an ordinary piece is named after the attack type of the player's job, so
    // the main character must exist by now. A god piece takes its words from the tip table.
    if (index == attack && !InterItemDef::IsGodEquip(piece.mTypeID))
        return fmt::format("[381414]{}: {}{}",
                           Global::GetJobAttackType(Global::mInterClient->mMainCharacter->mJob),
                           color, value);
    return Global::GetTip(keys[std::min<size_t>(index, std::size(keys) - 1)], color, value);
}

}

namespace LogicLibrary {

bool EquipUpGradeLogic::isAtTop(const Item& item)
{
    // A piece without a definition counts as being at the top, so no further step is offered for
    // it and its missing limit is not read. The item itself must not be null.
    return !item->DB || item->mUpgradeCount >= item->DB->_strengthen;
}

Ref<upgradesys_luaDB> EquipUpGradeLogic::stepOf(const Item& item)
{
    // The row is looked up by the present level: a piece at +7 finds the cost and chance of its
    // step to +8 in row 7. The result can be null, and callers test for that.
    return item ? JsonDB::Get_upgradesys_luaDB(item->mUpgradeCount) : nullptr;
}

ItemBox EquipUpGradeLogic::pieceBox() const
{
    return {Data->EquipQua, Data->EquipICON, Data->EquipLevelObj, Data->EquipLevelLabel,
            Data->star_go};
}

// Shows a newly chosen piece while the server has yet to answer. What only the server knows of it
// is blank meanwhile. On a quick connection this stays as it was, because a blank would only
// flicker.
void EquipUpGradeLogic::showUntilAnswer()
{
    SetUpLabel();
    // SetStar wants the stars of the current ten: level 23 passes 3. It also reads mTargetEquip,
    // so a piece must be chosen before this method runs.
    SetStar(mTargetEquip->mUpgradeCount % starsInARow);
    SetPerfectFu();
    SetStullf(mTargetEquip);
    SetMaxState(mTargetEquip);
    if (AnswerTime::seconds() == 0)
        return;
    // An empty message makes every gain 0, which removes the gains and the fight power but keeps
    // the piece's own values. A null would not do, because SetAttr returns on it and the old text
    // would stay.
    SetAttr(make<upgrade::upgradesystem>());
    Data->PointLabel->setText({});
    Data->upgradeFailLabel->setText({});
}

// The gains must not be null here, although SetAttr accepts that, because the fail count is read
// from them.
void EquipUpGradeLogic::SetDate(const Ref<upgrade::upgradesystem>& gains)
{
    SetUpLabel();
    // While mIsUpStar is set, the stars are left alone, so that the new one does not light up
    // before its bursts have played. In the other case a running lightStar must be stopped first,
    // or it would later call SetStar with the unit it was started with.
    if (!mIsUpStar) {
        stopStarEffect();
        SetStar(mTargetEquip->mUpgradeCount % starsInARow);
    }
    SetAttr(gains);
    SetSuccess(gains->nFailedTimes);
    SetPerfectFu();
    SetStullf();
    SetMaxState(mTargetEquip);
    showList();
}

void EquipUpGradeLogic::SetEquipItemData(const Item& item, EquipSystemItemData& row)
{
    if (item->DB)
        row.showName(item->mUpgradeCount > 0
                         ? fmt::format("{}+{}", item->DB->_name, item->mUpgradeCount)
                         : item->DB->_name);
    row.MaxLv->setActive(isAtTop(item));
}

void EquipUpGradeLogic::SetUpLabel()
{
    const auto levelText = [](int32_t level) {
        constexpr int32_t levelColor = 4;
        return ColorFormatHelper::ChangeSingleColor("+" + std::to_string(level), levelColor);
    };
    Data->LevelLabel->setText(Global::GetTip("E_Strengthen_lv"));
    // The caption needs no piece, but the levels below do.
    if (!mTargetEquip)
        return;
    const int32_t level = mTargetEquip->mUpgradeCount;
    const bool goesOn = !isAtTop(mTargetEquip);
    // The arrow is hidden by its alpha, 0 or 1, and its node stays active. At the top level the
    // next level's text is empty too.
    Data->NextJiantou->setAlpha(goesOn);
    Data->NewLvLabel->setText(levelText(level));
    Data->NextLvLabel->setText(goesOn ? levelText(level + 1) : "");
}

// Ten levels fill the row of stars in one colour, the next ten paint over it. The last colour
// stays.
void EquipUpGradeLogic::SetStar(int32_t unit)
{
    constexpr const char* StarName[] = {"img_hsexx", "img_lansexx", "img_zisexx", "img_hongsexx"};
    // At level 23 the row is 2 and the unit 3, so three stars get StarName[2] and the rest
    // StarName[1]. At level 7 the stars after the seventh have tier -1 and get the "null" sprite.
    // At level 20 the unit is 0 and the whole row shows StarName[1]. Tiers above 3 use the last
    // name.
    const int32_t row = mTargetEquip->mUpgradeCount / starsInARow;
    for (int32_t i = 0; i < Data->Stars.size(); ++i) {
        const int32_t tier = i < unit ? row : row - 1;
        Data->Stars[i]->setSpriteName(
            tier < 0 ? "null" : StarName[std::min<size_t>(tier, std::size(StarName) - 1)]);
    }
}

void EquipUpGradeLogic::SetAttr(const Ref<upgrade::upgradesystem>& gains)
{
    if (!gains)
        return;
    constexpr int32_t fightPower = 8, fightPowerGain = 9;
    // The server's list may be short or empty, and a missing entry reads as no gain.
    const auto gainAt = [&](int32_t i) { return i < gains->attri.size() ? gains->attri[i] : 0; };
    const Item held = mTargetEquip ? mTargetEquip : make<InterMsg::InterItem>();
    const InterMsg::InterItem& piece = *held;
    // The order must match the server's list of gains, as one index reads both. Entries 8 and 9 of
    // that list are not attributes but the fight power and its gain.
    const int64_t values[] = {piece.mStrongVitality, piece.mStrongPower,       piece.mStrongDef,
                              piece.mStrongMDef,     piece.mStrongAccuracy,    piece.mStrongDodge,
                              piece.mStrongCritRate, piece.mStrongAntiCritRate};
    int32_t rows = 0;
    for (int32_t i = 0; i < std::ssize(values) && rows < Data->AttrObjList.size(); ++i) {
        const int32_t gain = gainAt(i);
        if (gain <= 0 && values[i] < 1)
            continue;
        showStrength(rows++, strengthLine(piece, i, values[i]),
                     gain > 0 ? fmt::format("{}   {}[-]", i < 2 ? gainGreen() : "[078707FF]", gain)
                              : "");
    }
    // Lines left over from a piece with more attributes are switched off before the grid is laid
    // out again.
    for (int32_t i = 0; i < Data->AttrObjList.size(); ++i)
        Data->AttrObjList[i]->setActive(i < rows);
    Data->AttrGrid->reposition();

    const int32_t power = gainAt(fightPower), more = gainAt(fightPowerGain);
    Data->zlLabel->setText(std::to_string(power));
    Data->powerUp->setText(more > 0 ? std::to_string(more) : "");
    Data->zlArrow->setActive(more > 0);
    // With neither a power nor a gain the whole block disappears, which is also what the empty
    // message of showUntilAnswer leads to.
    Data->zlObj->setActive(power > 0 || more > 0);
}

// Shows an attribute and what it gains. Without the arrow in front of it, the gain would look like
// another value.
void EquipUpGradeLogic::showStrength(int32_t row, const Text& strength, const Text& gain)
{
    constexpr float halfOfTheGap = 8;
    const Ref<Label>& line = Data->AttrLabelList[row];
    const Ref<Node>& arrow = Data->AttrArrowList[row];
    line->setText(strength + gain);
    arrow->setActive(!gain.empty());
    // Only the strength is measured, not the gain, so the arrow lands between the two. A line at x
    // 20 with a strength 90 wide puts it at 118. The spaces at the head of the gain leave the room
    // for it.
    TransformUtil::SetX(arrow,
                        line->node()->localPosition().x + line->measure(strength).x + halfOfTheGap);
}

// Shows the chance of the next step. The table has its rates in hundredths of a percent.
void EquipUpGradeLogic::SetSuccess(int32_t failCount)
{
    // The count is saved even if the table has no row for the level.
    failures = failCount;
    const Ref<upgradesys_luaDB> step = stepOf(mTargetEquip);
    if (!step)
        return;
    // Enough charms in the bag make the chance 100%, whatever the rate and the failures are. A
    // step without a charm has a key of 0 and goes on to the computed rate.
    if (const DBVector2 charm = materialOf(step->_consume_item_2);
        charm._key > 0 && InterItemDef::GetItemNumInBag(charm._key) >= charm._value)
        return Data->PointLabel->setText("[23F323FF]100%[-]");
    // Each failure raises the chance: a rate of 2500 with 150 per failure gives 3100 after 4
    // failures, shown as 31%. The product is taken in 64 bits so that it can't overflow.
    const int64_t rate = step->_upgrade_rate + int64_t(failCount) * step->_failed_add_rate;
    Data->PointLabel->setText(fmt::format("{}{}%[-]", gainGreen(), float(rate) / 100));
    const Text more = fmt::format("{}", float(step->_failed_add_rate) / 100);
    Data->upgradeFailLabel->setText(
        step->_failed_add_rate > 0 ? Global::GetTip("E_U_G_L_10673", more) : "");
}

void EquipUpGradeLogic::SetPerfectFu()
{
    const Ref<upgradesys_luaDB> step = stepOf(mTargetEquip);
    if (!step)
        return;
    Data->pItem->setActive(!step->_consume_item_2.empty());
    // perTypeId and perNum change only when the step names a charm.
    if (step->_consume_item_2.empty())
        return;
    const DBVector2 charm = materialOf(step->_consume_item_2);
    perTypeId = charm._key;
    perNum = charm._value;
    ItemBox{Data->pQua, Data->pICON}.show(perTypeId);
    Data->pNum->setText(forgePage::heldOf(InterItemDef::GetItemNumInBag(perTypeId), perNum));
}

void EquipUpGradeLogic::SetStullf()
{
    // A _consume of "0" means that the step takes no material, and the cost on the page then stays
    // as it is.
    if (const auto step = stepOf(mTargetEquip); step && step->_consume != "0")
        showCost(step->_consume);
}

void EquipUpGradeLogic::SetStullf(const Item& item)
{
    if (const auto step = stepOf(item); step && step->_currencyid != "0")
        showCost(step->_consume);
}

void EquipUpGradeLogic::showCost(const Text& consume)
{
    const DBVector2 material = materialOf(consume);
    // The icon is loaded again only when the type changes, while the count is refreshed in either
    // case. CostNum has to be set before FreshNum, which reads it.
    if (std::exchange(CostTypeID, material._key) != material._key)
        ItemBox{Data->CostQua, Data->CostICON}.show(CostTypeID);
    CostNum = material._value;
    FreshNum();
}

void EquipUpGradeLogic::FreshNum()
{
    // Works from the saved type and count alone, so it can run again after a change in the bag
    // without looking up the step.
    const int32_t held = InterItemDef::GetItemNumInBag(CostTypeID);
    isRedpoint = held >= CostNum;
    Data->CostNum->setText(forgePage::heldOf(held, CostNum));
    // The product is taken in 64 bits: a price of 3000 for 1000000 pieces would not fit in 32.
    Data->xyPrice->setText(std::to_string(int64_t(InYBShopPrice(CostTypeID)) * CostNum));
    if (const Text money = Global::GetGlobalConfig(AutoBuyCostType::StrengthenAutoBuy);
        !money.empty())
        Data->costMoney_spr->setSpriteName(money == "2" ? "19008" : "19009");
}

void EquipUpGradeLogic::SetMaxState(const Item& item)
{
    if (!item)
        return;
    // The parts for a further step and the Manji node exclude each other, so exactly one of the
    // two sides is visible.
    for (const Ref<Node>& part : {Data->aGou, Data->aBtn, Data->Progress})
        part->setActive(!isAtTop(item));
    Data->Manji->setActive(isAtTop(item));
    if (isAtTop(item) && _AutoQH)  // the button that stops it is hidden now
        setAutoQH(false);
}

// Shows the red points of the list. A piece that takes the common stone gets one only if the stones
// last for five steps.
void EquipUpGradeLogic::SetRedPoint()
{
    showRedPointsFrom(5);
}

void EquipUpGradeLogic::showRedPointsFrom(int32_t stoneSteps)
{
    constexpr int32_t commonStone = 1170;
    Data->wornList->showRedPoints([&](const Item& item) {
        // The top is tested first, so a finished piece gets no red point even if the table has a
        // row for its level.
        const Ref<upgradesys_luaDB> step = isAtTop(item) ? nullptr : stepOf(item);
        if (!step)
            return false;
        const DBVector2 material = materialOf(step->_consume);
        // If a step takes 3 common stones and stoneSteps is 5, the bag must hold 15. Other
        // materials need to last for one step only.
        return CountItemNum(material._key, item) >=
               material._value * (material._key == commonStone ? stoneSteps : 1);
    });
}

void EquipUpGradeLogic::OnRefreshRedPoint()
{
    constexpr int32_t strengthGoal = 1256;
    Data->targetRedPoint->setActive(RedPointTipsData::HasRedPoint(strengthGoal));
}

int32_t EquipUpGradeLogic::CountItemNum(int32_t typeId, const Item& item)
{
    // A piece in the bag can be of the very type that its step consumes, and it can't pay for
    // itself. With 12 of the type in the bag and a stack of 1 for the piece, 11 count.
    const bool isAmongThem =
        item && item->mTypeID == typeId && InterItemDef::IsPosInBag(item->mPosition);
    return InterItemDef::GetItemNumInBag(typeId) - (isAmongThem ? item->mZipNum : 0);
}

int32_t EquipUpGradeLogic::InYBShopPrice(int32_t id)
{
    constexpr int32_t ingotShop = 2;
    return forgePage::shopPrice(ingotShop, id);
}

}
