/*
 * Each function opens one piece of the item interface with fixed data; the first two call enterAs
 * before they open anything.
 */
#include "sandbox/items/icon_samples.h"

#include "engine/widgets/label.h"
#include "items/cells/attribute_button.h"
#include "items/cells/item_tips_goto_btn_data.h"
#include "items/obtaining/better_item_tip.h"
#include "protocol/records/item.h"
#include "sandbox/samples/windows.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_manager.h"

void IconSamples::changitemtipspanel()
{
    WindowSamples::enterAs(90);
    UIManager::Open("changitemtipspanel", List<int32_t>{0, 20304});
}

void IconSamples::attributebutton()
{
    WindowSamples::enterAs(90);
    const auto weapon = make<InterMsg::InterItem>();
    weapon->mTypeID = 20304;
    weapon->mDuration = 1;
    weapon->mUpgradeCount = 15;
    const auto slot = open<AttributeButton>("attributebutton");
    slot->SetItem(weapon);
    // The picture is loaded apart from SetItem, by a path that ends in the same number as mTypeID.
    // Change both together, or the slot gets one item's data and another's picture.
    UITextureManager::Instance().show(slot->BuiTexture, "data/i/20304");
}

void IconSamples::itemtipsgotobtn()
{
    open<ItemTipsGotoBtnData>("itemtipsgotobtn")->InitData("1131", 7001);
}
