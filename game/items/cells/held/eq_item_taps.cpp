/*
 * Tells a single tap on a cell from a double tap, and turns each into a tip, a selection, a move
 * or a use. A single tap is acted on after a short wait, during which a double tap can cancel it
 * through IsDoubleClicked. The tip's buttons come from tests on the item and its table row, and
 * their actions run through whileUnchanged, since the bag can change while the tip is open.
 * Selections and swipes go out as messages for the panels to handle.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "equipment/common/forge_page.h"
#include "items/bag/equip_depot_data.h"
#include "items/cells/held/eq_item_logic.h"
#include "items/cells/item_face.h"
#include "items/chosen_piece.h"
#include "items/equip_util.h"
#include "items/recycle/item_recycle_panel_data.h"
#include "items/recycle/recycling.h"
#include "items/tips/item_tip.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"

// Goes through the recipes' costs and stops at the first that names the type, so an item that no
// recipe needs costs a full pass for each tip.
static bool isFusionMaterial(int32_t typeId)
{
    for (const auto& recipe : JsonDB::FusionSystemDBDict)
        for (const DBVector2& material : recipe.value->_consume)
            if (material._key == typeId)
                return true;
    return false;
}

namespace LogicLibrary {

void EQItemLogic::On_Click()
{
    // Must be cleared before the routine starts, or the flag left by an earlier double tap would
    // swallow this tap.
    IsDoubleClicked = false;
    if (Data->node()->activeInTree())
        Data->startRoutine(WaitCheckIsDoubleClick());
}

Routine EQItemLogic::WaitCheckIsDoubleClick()
{
    constexpr double timeForSecondClick = 0.3;
    // With frames of 0.125 s, the flag is checked at 0, 0.125 and 0.25, and the loop ends at
    // 0.375.
    for (double waited = 0; waited <= timeForSecondClick; waited += Clock::frameTime()) {
        if (IsDoubleClicked)
            co_return;
        co_await nextFrame();
    }
    // The second tap may have come during the last frame waited for, after the loop's last check.
    if (!IsDoubleClicked)
        clickOnce();
}

void EQItemLogic::clickOnce()
{
    // Comes first because a tap on an item already in the list takes it out, whatever its row
    // says.
    if (inDecompose)
        return toggleSelection();
    // Neither mode opens a tip. The recycling panel lets the player choose any item here, while
    // decomposing passes over rows whose _decompose is "-1".
    if (ItemRecyclePanelData::Instance || isDecomposing()) {
        if (ItemRecyclePanelData::Instance || row()._decompose != "-1")
            toggleSelection();
        return;
    }

    ItemTip tip{.item = mInterItem};
    List<Ref<ButtonParam>> buttons;
    const Ref<EquipDepotData> depot = EquipDepotData::Instantiate;
    // While the depot is open, an item outside it can just be stored. One inside it goes on to the
    // other branch and gets the button that takes it out.
    if (depot && depot->depotIsOpen && !IsDepotPos(mPostion)) {
        buttons.add(tipButton("p_10172", whileUnchanged(&EQItemLogic::PutToDepot)));
    } else {
        tip.countsHeld = true;
        if (IsBagPos(mPostion))
            buttons = bagButtons();
        else if (isInStore())
            buttons.add(tipButton("U_D_O_P_2", whileUnchanged(&EQItemLogic::PutToEquip)));
    }
    tip.buttons = buttons;
    tip.show();
}

List<Ref<ButtonParam>> EQItemLogic::bagButtons()
{
    const bool isUsable = row()._use_type > 0, isMaterial = InterItemDef::IsMaterial(mTypeID);
    const bool hasSeveral = mInterItem->mZipNum > 1;
    const bool recycles = recycling::replacesDecomposing();
    const bool hasSources = !row()._button_name.empty() && row()._button_name != "0";
    using Cell = EQItemLogic;
    // The order of the rows is the order of the buttons. All conditions are worked out at once, so
    // mInterItem and mInterItemDef must be set even if few buttons fit. For example, five pieces
    // of a usable material with _use_type 9 get "Use_tip", "p_10184" and "ZZDA_P_1".
    const struct {
        const char* caption;
        Action action;
        bool fits;
    } offers[] = {
        // clang-format off
        {"Use_tip",           &Cell::Use_Click,              isUsable && isMaterial},
        {"p_10167",           &Cell::Use_Click,              isUsable && !isMaterial},
        {"P&P_E_U_P_P_D&2",   &Cell::UpStarBtnClick_Add,     isUsable && CouldUpStar_Add(mInterItem, mInterItemDef)},
        {"p_10184",           &Cell::BatchUseClick,          hasSeveral && CouldUseBatch(mInterItemDef)},
        {"ZZDA_P_1",          &Cell::OneKeyUse_Click,        hasSeveral && CouldUseAll(mInterItemDef)},
        {"R_acquire",         &Cell::ShowGotoItem,           hasSources},
        {"Good_putaway_tip",  &Cell::GotoAucitonShelvePanel, canBeAuctioned()},
        {"M_S_P_1",           &Cell::HeCheng_Click,          isFusionMaterial(mTypeID)},
        {"Retrieve_tip",      &Cell::RecycleClick,           recycles && recycling::isOpen()},
        {"E_dissolve",        &Cell::BreakDown_Click,        !recycles && row()._decompose != "-1" && isFunctionOpen(FunctionId::decomposition)},
        {"p_10187",           &Cell::Destroy_Click,          row()._destroy == 1 && !EquipDepotData::Instantiate},
        // clang-format on
    };
    List<Ref<ButtonParam>> buttons;
    for (const auto& [caption, action, fits] : offers)
        if (fits)
            buttons.add(tipButton(caption, whileUnchanged(action)));
    return buttons;
}

// Returns the action for a button. It does nothing if the item has gone from its place since the
// tip or the dialog was opened.
Callback<> EQItemLogic::whileUnchanged(Action action)
{
    // The piece is remembered when the button is made, but mInterItem is read when it is pressed.
    // Both must agree, so a cell that has been given another item meanwhile does nothing.
    return {Ref(this), [this, action, piece = ChosenPiece(mInterItem)] {
                if (const Ref<InterItem> held = piece.held(); held && held == mInterItem)
                    (this->*action)();
            }};
}

bool EQItemLogic::showsWhatIsHeld() const
{
    // The last test also fails if the record is the same but its type differs from the one that
    // the cell stored.
    return mInterItem && itemFace::heldAt(mPostion) == mInterItem && mInterItem->mTypeID == mTypeID;
}

void EQItemLogic::Double_Click()
{
    constexpr int32_t bestChosenByDoubleClick = 4;
    // Returns before the flag is set, so the waiting single tap still reaches clickOnce.
    if (ItemRecyclePanelData::Instance)
        return;
    // Set before the tests below, so that a double tap that leads to nothing still keeps the tip
    // from opening.
    IsDoubleClicked = true;
    Global::OpenCloseSound();
    // The actions below are called directly, not through whileUnchanged, so the item is checked
    // here.
    if (!isInStore() || !showsWhatIsHeld())
        return;
    if (!IsBagPos(mPostion))
        PutToEquip();
    else if (EquipDepotData::Instantiate)
        PutToDepot();
    else if (!isDecomposing())
        Use_Click();
    else if (inDecompose || (row()._decompose != "-1" && row()._quality <= bestChosenByDoubleClick))
        toggleSelection();
}

// Only tells that the item is chosen, or no longer so. The panel that hears this shows the mark.
void EQItemLogic::toggleSelection()
{
    // The mark itself is the state. Until the panel changes it, another call sends the same
    // message again.
    const bool isChosen = inDecompose || Data->DecomposeSelect->active();
    MsgDispatch::SendMsg(isChosen ? EventId("EQItem_Remove_DecomposeItem")
                                  : EventId("EQItem_Add_DecomposeItem"),
                         mPostion, true);
}

void EQItemLogic::On_DragStart()
{
    swipe.begin();
}

void EQItemLogic::On_DragEnd()
{
    if (!isInStore())
        return;
    // The list to be decomposed is tested first, as its cells may have a bag position too. A swipe
    // to the right on a bag cell sends "EquipBag_PageUp".
    const Text panel = inDecompose            ? "EquipShop_"
                       : IsBagPos(mPostion)   ? "EquipBag_"
                       : IsDepotPos(mPostion) ? "EquipDepot_"
                                              : "TreasureDepot_";
    MsgDispatch::SendMsg(panel + swipe.end(), {}, true);
}

bool EQItemLogic::canBeAuctioned() const
{
    const InterItem& item = *mInterItem;
    // Upgrades and prayers count for equipment alone; other items skip these tests.
    const bool isImproved =
        InterItemDef::IsEquip(mTypeID) &&
        (item.mSubUpgradeCount > 0 || item.mUpgradeCount > 0 || forgePage::hasPrayed(*mInterItem));
    return row()._tag_items_type > 0 && EquipUtil::IsItemInBag(item.mPosition) && !isImproved &&
           !InterItemDef::CheckItemFlag(item.mItemFlags, InterItemDef::ItemFlag::Bind);
}

bool EQItemLogic::CouldUseAll(const Ref<InterItemDef>& def)
{
    // Type 9 passes here as well as in CouldUseBatch, so a pile of such items gets both buttons.
    const int32_t use = def->DB->_use_type;
    return use > 1 && use <= 999 && use != 3;
}

bool EQItemLogic::CouldUseBatch(const Ref<InterItemDef>& def)
{
    return def->DB->_use_type == 9;
}

bool EQItemLogic::IsCanSelect_Add(const Ref<InterItem>& item)
{
    // No item counts as selectable. CouldUpStar_Add rejects null itself before it asks.
    return !item ||
           (item->mUpgradeCount < 1 && item->mSpiritLevel < 1 && !forgePage::hasPrayed(*item));
}

bool EQItemLogic::CouldUpStar_Add(const Ref<InterItem>& item, const Ref<InterItemDef>& def)
{
    if (!item || !def || !item->DB || !IsCanSelect_Add(item) ||
        !InterItemDef::IsNormalEquip(item->mTypeID))
        return false;
    // A recipe's _condition holds phase, quality and stars. A piece of phase 5 and quality 4 with
    // 2 stars fits (5, 4, 2), and one with 3 stars doesn't.
    for (const auto& entry : JsonDB::FusionSystemDBDict) {
        const FusionSystemDB& recipe = *entry.value;
        if (recipe._type >= 200 && recipe._type <= 299 &&
            int32_t(recipe._condition.x) == item->DB->_phase &&
            int32_t(recipe._condition.y) == item->DB->_quality &&
            int32_t(recipe._condition.z) == item->mExcellentStar)
            return true;
    }
    return false;
}

bool EQItemLogic::hasPrayed(const Ref<InterItem>& item)
{
    return item && forgePage::hasPrayed(*item);
}

bool EQItemLogic::ShowTips() const
{
    return mInterItemDef &&
           (row()._quality > 3 || mInterItem->mUpgradeCount > 0 || hasPrayed(mInterItem));
}

}
