/*
 * Fills the food list and turns taps into requests to feed. Each row keeps the icon parameters
 * that showItem hands it, and a tap sends them on as MountBase_ClickUseItem, while the button for
 * all food runs the callback that the panel's owner has set.
 */
#include "growth/mounts/mount_use_tip_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "items/cells/item_cells.h"
#include "protocol/records/item_def.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

// Food that the player has is fed by a tap on its row, so its icon takes no taps. The icon of
// missing food does.
void mountItemData::SetInfo(const DBVector2& food)
{
    const bool isHeld = InterMsg::InterItemDef::GetItemNumInBag(food._key) > 0;
    addExp_lbl->setText("+" + std::to_string(food._value));
    showItem(item_tf, food._key, 0, [&](ItemParam& icon) {
        icon.ShowNumInBag = icon.mAlwaysShowNum = icon.freshNum = icon.IsFreshGrey = true;
        icon.IsSetGrey = icon.CanClick = !isHeld;
        // UseClick reads this, so SetInfo has to run before a tap can count.
        itemParam = Ref(&icon);
    });
}

void mountItemData::UseClick()
{
    Global::OpenCloseSound();
    // The bag is counted again here, because the last piece may have gone since the row was drawn.
    if (InterMsg::InterItemDef::GetItemNumInBag(itemParam->mTypeID) > 0)
        MsgDispatch::SendMsg(MountBasePanelLogic::MountBase_ClickUseItem, itemParam);
}

void mountUseTipData::onEnable()
{
    constexpr int32_t roomForModel = 1000;
    UIManager::AddInternalPanelLayer(node(), true, roomForModel);
}

void mountUseTipData::onDisable()
{
    // CloseClick merely deactivates the node, so the layer added in onEnable is taken back here.
    UIManager::RemoveInternalPanelLayer(node());
}

void mountUseTipData::SetInfo(const Text& foods)
{
    showRows(item_grid, item_pref, TableText::pairs(foods), &mountItemData::SetInfo);
}

void mountUseTipData::UseAllClick()
{
    Global::OpenCloseSound();
    callback();
}

void mountUseTipData::CloseClick()
{
    Global::OpenCloseSound();
    node()->setActive(false);
}
