/*
 * Asks the player to confirm that talismans are to be broken up, either all of chosen qualities or
 * a single one, and leaves the deed to WingLianLingPanelLogic. The window for a single talisman
 * keeps its position, reads the talisman in Init to show the rewards, and closes itself when the
 * item there changes.
 */
#include "growth/talismans/talisman_decomposition.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman.h"
#include "items/cells/item_cells.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/SpiritSymbolDB.h"
#include "ui/panels/ui_manager.h"

using Logic = WingLianLingPanelLogic;

void WingLianLingOneKeyFjPanelData::ConfirmClick()
{
    Global::OpenCloseSound();
    const List<int32_t> ticked;
    // The list counts from 0 and qualities from 1: ticks on the first and third toggle give 1 and
    // 3.
    for (int32_t i = 0; i < qualities.size(); ++i)
        if (qualities[i]->value())
            ticked.add(i + 1);
    if (ticked.empty())
        return Global::Alert("WingLianLing_Tip_22", true);
    ModelManager::Get<Logic>()->decomposeAll(ticked);
}

void WingLianLingOneKeyFjPanelData::ClosePanel()
{
    UIManager::Close("winglianlingonekeyfjpanel");
}

void WingFenJiePanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &WingFenJiePanelData::itemChanged);
}

// If the item at this position changes, it is no longer the talisman that the player was asked
// about.
void WingFenJiePanelData::itemChanged(const ChangedItem& change)
{
    if (change.position == mPosition)
        ClosePanel();
}

void WingFenJiePanelData::Init(const Value& param)
{
    mPosition = numberIn(param);
    const Logic::Talisman talisman = Logic::GetLianLingItemData(mPosition);
    // With no talisman at the position, or no table row for its type, the reward grid is left as
    // it is.
    if (const auto kind = talisman ? talisman->kind() : nullptr)
        showRewards(getItem_grid, kind->_decompose,
                    [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
}

void WingFenJiePanelData::ConfirmClick()
{
    Global::OpenCloseSound();
    // The window closes only if decompose returns true; otherwise it stays open for the same
    // position.
    if (ModelManager::Get<Logic>()->decompose(mPosition))
        ClosePanel();
}

void WingFenJiePanelData::CancleClick()
{
    Global::OpenCloseSound();
    ClosePanel();
}

void WingFenJiePanelData::ClosePanel()
{
    UIManager::Close("wingfenjiepanel");
}
