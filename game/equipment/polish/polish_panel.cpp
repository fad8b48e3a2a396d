/*
 * Supplies the polishing part of the shared gem craft page: the price of the next polish, the
 * request to the server and the effect afterwards. showPrice also works out how many polishes the
 * gem still allows, and raiseGem relies on that number, so the price must have been shown for the
 * same hole before a polish is asked for.
 */
#include "equipment/polish/polish_panel.h"

#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "economy/purchase/auto_buy_cost_type.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "messages/StoneInlay.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/questions.h"
#include "ui/windows/bq_window_mgr.h"

#include <fmt/format.h>

EquipGemPolishPanelData::EquipGemPolishPanelData()
{
    craft = &GemCraft::polishing;
}

void EquipGemPolishPanelData::onCreate()
{
    GemCraftPage::onCreate();
    autoBuy_lbl->setText(Global::GetTip(
        "AutoBuyTips" + Global::GetGlobalConfig(AutoBuyCostType::StoneBurnishAutoBuy)));
}

bool EquipGemPolishPanelData::showPrice(const gems::Piece& piece, const gems::Hole& hole)
{
    const auto cost = mLogic->polishCost(piece.nStoneType, hole.nBurnishLevel);
    if (cost)
        itemData = showCost(materialItemParent_tf, cost->_key, cost->_value);
    else
        hideItem(materialItemParent_tf);

    // The phase of the gem limits its polish. With a phase of 3 and a levelMaxCoef of 5, a gem at
    // polish level 12 has 3 * 5 - 12 = 3 polishes left, shown in green. At level 15 it has 0,
    // shown in red.
    curHoleCanPolishNum = gems::phaseOf(hole.nItemID) * mLogic->levelMaxCoef - hole.nBurnishLevel;
    const Text left = fmt::format("[{}]{}[-]", curHoleCanPolishNum < 1 ? "ff4b4b" : "23f323",
                                  curHoleCanPolishNum);
    canPolishNum_lbl->setText(curHoleIsMaxLevel
                                  ? Global::GetTip("TIP_EQUIPGEMPOLISH_MAXTIPS")
                                  : Global::GetTip("TIP_EQUIPGEMPOLISHCANPOLISHNUM_TIPS", left));
    // The result tells whether the table has a row for this polish level, whether or not that row
    // has a cost.
    return bool(mLogic->polishRow(piece.nStoneType, hole.nBurnishLevel));
}

// The server decides about the polish. The page only tells the player where to get what is lacking.
void EquipGemPolishPanelData::raiseGem(const gems::Piece& piece, const gems::Hole& hole)
{
    // The gem has reached the limit of its phase, so the player is offered the way to the inlay
    // page and nothing is sent.
    if (curHoleCanPolishNum < 1) {
        ask(Global::GetTip("TIP_EQUIPGEMPOLISH_TIPSPANELTEXT"),
            {this, &EquipGemPolishPanelData::OpenInlayPanel});
        return;
    }
    if (!working.ask())
        return;
    const bool buysMaterial = selectAuto_go->active();
    mLogic->Send_Msg_C2S_StoneBurnish(piece.nPos, hole.nStonePos, buysMaterial);
    const auto cost = mLogic->polishCost(piece.nStoneType, hole.nBurnishLevel);
    // The check runs only if missing material isn't bought automatically. When it fails, the slot
    // is released at once, so that the page doesn't go on waiting for this polish.
    if (cost && !buysMaterial &&
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost->_key, cost->_value, true, true))
        working.answered();
}

void EquipGemPolishPanelData::showOutcome(const Result&, bool)
{
    if (itemData && !EffectName.empty())
        itemData->PlayEffect(EffectName);
}

void EquipGemPolishPanelData::OpenInlayPanel()
{
    // The position is cached before the panel opens, so that it is already there while the panel
    // sets itself up.
    BqWindowCacheMgr::GetInstance().SetCache(gems::positionToShow, curPos);
    SystemOpenUtil::OpenPanel(FunctionId::gems, curPos);
}
