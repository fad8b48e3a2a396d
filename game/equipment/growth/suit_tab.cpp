/*
 * Forges worn growth pieces to the grades Xianpin and Shenpin and shows what their suit gives.
 * ShowSuitTag fills the rows and selects one, SelectSuitItem opens a grade through its click
 * method, and showGrade draws the tiers, the cost and the button. The methods share mShowSuitTag,
 * which is 0 for Xianpin, 1 for Shenpin and -1 while no grade is shown. ClickMakeBtn turns it into
 * a request, and OnSuitForgeResult redraws the rows and the grade after a success.
 */
#include "equipment/growth/four_system_equip_panel_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "equipment/fusion/material_system_logic.h"
#include "items/cells/item_face.h"
#include "items/tips/four_sys_suit_attr_item_data.h"
#include "messages/player_sys_eqp.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_suitDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/rows/pub_power.h"

using namespace growthEquipment;

static const Text& costColumn(const player_sys_eqp_suitDB& suit, Grade grade)
{
    return grade == Xianpin ? suit._low_consume : suit._high_consume;
}

// The next grade is Xianpin for a plain piece and Shenpin for a Xianpin one; a Shenpin piece has
// none. A grade without a cost in the table isn't on offer, so that is tested before the
// materials.
static bool holdsCostOfNextGrade(const Item& piece)
{
    const auto suit = suitRow(piece);
    if (!suit || piece->mSuitFlag >= Shenpin)
        return false;
    const Grade next = piece->mSuitFlag == Plain ? Xianpin : Shenpin;
    return isSet(costColumn(*suit, next)) &&
           LogicLibrary::MaterialSystemLogic::holdsAll(forgingCost(piece, next));
}

// Chooses the piece that was asked for, else the first that can be forged, else the first one.
void FourSystemEquipPanelData::ShowSuitTag(int32_t click_pos)
{
    mSuitMakeSucEffect.hide();
    showSuitRows();
    Ref<FourSuitEquipItemData> firstWorn;
    for (const Ref<FourSuitEquipItemData>& row : mSuitEqpItemDataList) {
        if (!row->mIt)
            continue;
        // If a position was asked for, materials play no part. If that slot is empty, no row
        // matches and the first worn piece is taken.
        if (click_pos == 0 ? holdsCostOfNextGrade(row->mIt) : row->mPos == click_pos)
            return SelectSuitItem(row);
        if (!firstWorn)
            firstWorn = row;
    }
    SelectSuitItem(firstWorn ? firstWorn : mSuitEqpItemDataList.front());
}

// Shows all rows anew, because each one counts the other pieces of its suit.
void FourSystemEquipPanelData::showSuitRows()
{
    showRows(suit_grid, suitItem_pref, mCurPos,
             [this](FourSuitEquipItemData& row, int32_t position) {
                 if (const Item worn = itemFace::heldAt(position))
                     row.Init(worn, mSystemID);
                 else
                     row.InitEmpty(position);
             });
    // Read from the grid after filling it, because ShowSuitTag walks through this list to choose a
    // row.
    mSuitEqpItemDataList = shownRows<FourSuitEquipItemData>(suit_grid);
}

void FourSystemEquipPanelData::SelectSuitItem(const Ref<FourSuitEquipItemData>& row)
{
    if (!row)
        return;
    // The row may be the one already chosen, as after a change of its piece, so its mark is
    // cleared before it is set.
    if (mSelectSuitEqpItem)
        mSelectSuitEqpItem->ChangeSelectBg(false);
    mSelectSuitEqpItem = row;
    row->ChangeSelectBg(true);
    // No grade is shown until showGrade sets one. For a piece without a suit it stays at -1, which
    // makes ClickMakeBtn and forgingMaterialsChanged do nothing.
    mShowSuitTag = -1;

    const auto suit = suitRow(row->mIt);
    // Bonuses for one of the two grades are enough to show the details.
    const bool hasSuit = suit && (isSet(suit->_low_attrib) || isSet(suit->_high_attrib));
    suitDetails_go->setActive(hasSuit);
    if (!hasSuit)
        return showNotice(mSuitTipsGo, suitTips_tf,
                          row->mIt ? Global::GetTip("F_S_E_P_D_11557") : row->name_lbl->text());
    suitTips_tf->setActive(false);
    showGrowthPiece(suitItem_tf, row->mIt, PubItemUIType::FourSysSuit);
    // A Shenpin piece must open on its own grade, since ClickXianpinBtn would refuse it with an
    // alert.
    if (row->mIt->mSuitFlag == Shenpin)
        ClickShenpinBtn();
    else
        ClickXianpinBtn();
    CheckSuitTagRedPoint();
}

void FourSystemEquipPanelData::ClickXianpinBtn()
{
    if (!suitRow(suitPiece()))
        return;
    if (suitPiece()->mSuitFlag == Shenpin)
        return Global::Alert("F_S_E_P_D_11558", true);
    showGrade(Xianpin);
}

void FourSystemEquipPanelData::ClickShenpinBtn()
{
    if (!suitRow(suitPiece()))
        return;
    // A refusal leaves the grade that was shown before, because mShowSuitTag is changed only in
    // showGrade.
    if (itemRow(suitPiece())->_phase < shenpinPhase)
        return Global::Alert("F_S_E_P_D_11560", true);
    showGrade(Shenpin);
}

void FourSystemEquipPanelData::showGrade(Grade grade)
{
    const Item piece = suitPiece();
    // The difference serves as the index of the tab to mark, and ClickMakeBtn adds Xianpin again
    // to get the grade back.
    mShowSuitTag = grade - Xianpin;
    markTabs({xianpin_spr, shenpin_spr}, mShowSuitTag);
    showTiers(piece, grade);
    showForgingCost(grade);
    // The button turns grey if the piece has already reached the grade or the grade has no cost.
    // Missing materials don't grey it.
    const bool isOffered = piece->mSuitFlag < grade && isSet(costColumn(*suitRow(piece), grade));
    Global::SetGrey(make_spr, make_lbl, !isOffered, false, Effect::Outline);
}

void FourSystemEquipPanelData::showForgingCost(Grade grade)
{
    constexpr int32_t places = 3;
    const List<DBVector2> cost = forgingCost(suitPiece(), grade);
    // Only the first three materials get a cell. A cost of five is cut to three, and a cost of two
    // stays as it is.
    cost.resize(std::min(cost.size(), places));
    showRows(cost_grid, costCell_pref, cost, [](GrowthCostCell& cell, const DBVector2& need) {
        cell.show(need._key, need._value);
    });
}

// Shows anew what forging costs. The player may have made the materials in a window above this one.
void FourSystemEquipPanelData::forgingMaterialsChanged()
{
    // Does nothing if another tab is open or no grade is shown, since there is then no cost on
    // screen to renew.
    if (openTab() != SuitTab || mShowSuitTag < 0 || !suitRow(suitPiece()))
        return;
    showSuitRows();
    showForgingCost(mShowSuitTag == 0 ? Xianpin : Shenpin);
    CheckSuitTagRedPoint();
}

// Lists what the suit gives for each number of worn pieces. The power is the sum of all of this,
// reached or not.
void FourSystemEquipPanelData::showTiers(const Item& piece, Grade grade)
{
    constexpr int32_t fontSize = 20;
    const Ref<player_sys_eqp_suitDB> suit = suitRow(piece);
    const int32_t phase = itemRow(piece)->_phase, worn = wornOfSuit(mSystemID, grade, phase);
    const auto bonuses =
        TableText::entries(grade == Xianpin ? suit->_low_attrib : suit->_high_attrib);
    const List<int32_t> tiers = TableText::numbers(suit->_need_num);
    // Numbers and bonuses belong together by index, so the longer list is cut. Needs of 2, 4 and 6
    // with two bonuses give the tiers 2 and 4, and bonuses[index] stays within its list.
    tiers.resize(std::min(tiers.size(), bonuses.size()));

    int64_t power = 0;
    showRows(tier_table, suitAttr_pref, tiers,
             [&](FourSysSuitAttrItemData& line, int32_t needed, int32_t index) {
                 // Init returns the power of its line, so the sum is complete only after all rows
                 // are filled. SetPower must therefore follow showRows.
                 power += line.Init(worn, needed, bonuses[index], fontSize, "[8C7053]");
             });
    tier_sv->resetPosition();
    suitName_lbl->setText(Global::GetTip(grade == Xianpin ? "F_S_E_P_D_11559" : "F_S_E_P_D_11561",
                                         phase, worn, fullSuit(*suit)));
    mSuitPowerData->SetPower(power, false);
}

void FourSystemEquipPanelData::CheckSuitTagRedPoint()
{
    xianpinRed_go->setActive(canForge(suitPiece(), Xianpin));
    shenpinRed_go->setActive(canForge(suitPiece(), Shenpin));
}

void FourSystemEquipPanelData::ClickMakeBtn()
{
    // The request names the step, not just the goal: a plain piece sends 1 for Xianpin or 2 for
    // Shenpin, and a Xianpin piece sends 3 for Shenpin.
    enum Forging { ToXianpin = 1, StraightToShenpin, OnToShenpin };
    const Item piece = suitPiece();
    if (!piece || mShowSuitTag < 0)
        return;
    const int32_t wanted = Xianpin + mShowSuitTag;
    if (piece->mSuitFlag >= wanted)
        return Global::Alert("F_S_E_P_D_11562", true);
    // Asked only after the checks, so a refused click opens no request.
    if (!forging.ask())
        return;
    const auto request = make<player_sys_eqp::C_S_SuitForge>();
    request->iSystemID = mSystemID;
    request->iEqpPos = piece->mPosition;
    request->iForgeType = wanted == Xianpin           ? ToXianpin
                          : piece->mSuitFlag == Plain ? StraightToShenpin
                                                      : OnToShenpin;
    Global::SendLuaMsg("PlayerSystemEqpMgr", 101, request);
}

void FourSystemEquipPanelData::OnSuitForgeResult(
    const Ref<player_sys_eqp::S_C_SuitForgeResult>& result)
{
    // Comes before the test of the tab, so the answer is noted even if the player has moved to
    // another one.
    forging.answered();
    if (openTab() != SuitTab)
        return;
    if (result->iResult == 1) {
        mSuitMakeSucEffect.play("makesuccess_effect", suitEffect_spr);
        showSuitRows();
        CheckAddBtnState();
        // Draws the shown grade again, so that the tiers count the forged piece and the button
        // turns grey. With -1 there is no grade to draw.
        if (mShowSuitTag == 0)
            ClickXianpinBtn();
        else if (mShowSuitTag > 0)
            ClickShenpinBtn();
    }
    CheckSuitTagRedPoint();
}

void FourSystemEquipPanelData::suitItemChanged(int32_t position)
{
    // The rows come first, because they give the chosen row its new piece. Selecting before that
    // would show the old one.
    showSuitRows();
    if (mSelectSuitEqpItem->mPos == position)
        SelectSuitItem(mSelectSuitEqpItem);
}

void FourSystemEquipPanelData::ShowSuitHelp()
{
    Global::ShowHelp(158);
}

Item FourSystemEquipPanelData::suitPiece() const
{
    return mSelectSuitEqpItem ? mSelectSuitEqpItem->mIt : nullptr;
}
