/*
 * Shows what the next enchantment of a gem takes, lets the player choose the material, and sends
 * the attempt. showPrice fills the rows and settles the selection, raiseGem sends the index of the
 * selected row, and showOutcome lets the bar run to the experience gathered after a failure. The
 * selection and the running bar outlive a redraw of the same hole, and are dropped when another
 * hole is shown.
 */
#include "equipment/enchant/enchant_panel.h"

#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "equipment/common/forge_page.h"
#include "equipment/enchant/enchant_material_row.h"
#include "messages/StoneInlay.h"
#include "settings/functions/open_feature.h"
#include "tables/StoneEnchantDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

// Returns the filled part of the bar, so 30 of 120 give 0.25. A step without a positive maximum
// gives 0 instead of a division by zero.
static float shareOfBar(int32_t experience, const StoneEnchantDB& step)
{
    return step._fail_exp_max > 0 ? float(experience) / float(step._fail_exp_max) : 0;
}

EquipGemEnchantPanelData::EquipGemEnchantPanelData()
{
    craft = &GemCraft::enchanting;
}

void EquipGemEnchantPanelData::onCreate()
{
    GemCraftPage::onCreate();
    listen("EquipGemEnchantMaterialData_MaterialClick",
           &EquipGemEnchantPanelData::OnClickMaterialItem);
}

bool EquipGemEnchantPanelData::showPrice(const gems::Piece& piece, const gems::Hole& hole)
{
    // The exchange stores the new hole while it compares with the old one, so this block runs once
    // for each change of hole.
    if (const std::pair here(piece.nPos, hole.nStonePos); std::exchange(shownHole, here) != here) {
        curMaterialItem = nullptr;
        stopBar();
    }
    const Ref<StoneEnchantDB> step = mLogic->enchantRow(piece.nStoneType, hole.nEnchantLevel);
    gatheredRate = hole.nEnchantRate;
    showRows(material_grid, materialItem_pref, step ? step->_consume : List<DBVector3>(),
             [](MaterialRow& row, const DBVector3& entry, int32_t index) {
                 row.SetInfo(entry, index + 1);
             });
    // Has to follow the filling of the rows, since isHeld reads the item and count that SetInfo
    // has just stored.
    selectMaterial(likeliestMaterial());

    const bool goesOn = step && !curHoleIsMaxLevel;
    exp_lbl->setText(goesOn ? fmt::format("{}/{}", hole.nEnchantExp, step->_fail_exp_max)
                     : step ? Global::GetTip("TIP_GODSKILL_MAXLEVEL")
                            : Text());
    if (!goesOn)
        stopBar();
    // A bar that is still moving is left alone, as setting it here would make it jump in the
    // middle of its run.
    if (!proTween || !proTween->playing())
        fillBar(goesOn ? shareOfBar(hole.nEnchantExp, *step) : 0);
    return bool(curMaterialItem);
}

// Returns the material to select. The chosen one stays as long as the bag has enough of it.
// Otherwise it is the first one of which there is enough.
Ref<EquipGemEnchantMaterialData> EquipGemEnchantPanelData::likeliestMaterial() const
{
    const bool isOffered = curMaterialItem && curMaterialItem->node()->active();
    if (isOffered && curMaterialItem->isHeld())
        return curMaterialItem;
    const auto rows = shownRows<MaterialRow>(material_grid);
    rows.removeIf([](const Ref<MaterialRow>& row) { return row->mItemID == 0; });
    for (const Ref<MaterialRow>& row : rows)
        if (row->isHeld())
            return row;
    // Nothing is held in sufficient number, so the player's choice stays, or else the first row is
    // taken.
    if (isOffered)
        return curMaterialItem;
    return rows.empty() ? nullptr : rows[0];
}

void EquipGemEnchantPanelData::OnClickMaterialItem(const Ref<MaterialRow>& row)
{
    if (!row)
        return;
    // The first click on a row selects it, and a further click shows its tip.
    if (row == curMaterialItem)
        forgePage::showTip(row->mItemID);
    else
        selectMaterial(row);
}

void EquipGemEnchantPanelData::selectMaterial(const Ref<MaterialRow>& row)
{
    curMaterialItem = row;
    if (row)
        markRow(selectMaterialEffect_tf, row->node());
    else
        selectMaterialEffect_tf->setActive(false);
    showRate();
}

void EquipGemEnchantPanelData::showRate()
{
    // Both rates are cut to whole percents before they are added: 1250 and 3080 give 12 + 30 = 42.
    // The sum is capped at 100.
    constexpr int32_t sure = 100;
    if (curHoleIsMaxLevel)
        successRate_lbl->setText(Global::GetTip("TIP_EQUIPGEMENCHANTPANEL_MAXTIPS"));
    else if (!curMaterialItem)
        successRate_lbl->setText(functionIsNotOpen);
    else
        successRate_lbl->setText(Global::GetTip(
            "TIP_EQUIPGEMENCHANTPANEL_SUCCESSRATE",
            std::min(gatheredRate / 100 + curMaterialItem->mSuccessRate / 100, sure)));
}

// The server decides about the attempt. The page only tells where to get what is lacking.
void EquipGemEnchantPanelData::raiseGem(const gems::Piece& piece, const gems::Hole& hole)
{
    constexpr int32_t noFlag = 0;
    if (!working.ask())
        return;
    // Needs a selected material, because curMaterialItem is used here without a test.
    mLogic->Send_Msg_Msg_C2S_StoneEnchant(piece.nPos, hole.nStonePos, noFlag,
                                          curMaterialItem->mIndex);
    // The request is already out at this point. If something is lacking, it is marked as answered
    // at once.
    if (!CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(curMaterialItem->mItemID,
                                                        curMaterialItem->mNeedNum, true, true))
        working.answered();
}

void EquipGemEnchantPanelData::showOutcome(const Result& result, bool isOfShownGem)
{
    // The material rows listen for this message, and the one with this index plays its effect,
    // whether the attempt succeeded or not.
    if (curMaterialItem)
        MsgDispatch::SendMsg("Send_Msg_Msg_C2S_StoneEnchant", curMaterialItem->mIndex, true);
    // A success closes the panel that may still tell of an earlier failure.
    if (result.nResult != gems::raised)
        Global::Alert(Global::GetTip("Gem_StoneBurnishOrEnchant_Fail"), false);
    else if (UIManager::IsPanelDisplay("tasktipspanel"))
        UIManager::Close("tasktipspanel");
    if (!isOfShownGem)
        return;
    // The earlier run has to end before a new one starts, or two of them would move the same bar.
    stopBar();
    const auto step = mLogic->enchantRow(result.nStoneType, result.nCurLevel);
    if (step && result.nResult != gems::raised)
        moveBar(shareOfBar(result.nEnchantExp, *step));
}

void EquipGemEnchantPanelData::moveBar(float share)
{
    constexpr float seconds = 0.5f;
    progressEffect_go->setActive(true);
    // The tween changes only the fill. Each step therefore goes through fillBar, which moves the
    // glow along to the new end of the bar.
    proTween = Tweens::fill(progress_spr, share, seconds)
                   ->onStep({Ref(this), [this] { fillBar(progress_spr->fillAmount()); }})
                   ->onComplete({this, &EquipGemEnchantPanelData::stopBar});
}

void EquipGemEnchantPanelData::fillBar(float share)
{
    progress_spr->setFillAmount(share);
    // On a bar 400 wide, a share of 0.25 puts the effect at 100.
    progressEffect_go->setLocalPosition({share * float(progress_spr->width()), 0});
}

void EquipGemEnchantPanelData::stopBar()
{
    // This also runs when the tween completes by itself, which is how the effect disappears at the
    // end.
    if (proTween)
        proTween->kill();
    progressEffect_go->setActive(false);
}
