/*
 * Shows the prizes of a finished draw and offers to repeat it. The opening parameter supplies the
 * price, the prizes, the button and the hunt. The last two are kept because the repeat button
 * hands them back to the hunt logic, which starts a new draw. The file also fills the single
 * reward cell used to display what a hunt offers.
 */
#include "activities/treasure_hunt/treasure_hunt_rewards.h"

#include "activities/treasure_hunt/treasure_hunt_system_logic.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::TreasureHuntSystemLogic;

void treasureHuntGetItemPanelData::Init(const Value& param)
{
    const ValueMap draw = param.to<ValueMap>();
    if (draw.has("priceInfo")) {
        priceInfo = draw.at("priceInfo").to<DBVector3>();
        SetPriceIcon();
    }
    if (draw.has("nGetItem"))
        CreateItem(draw.at("nGetItem").to<List<int32_t>>());
    // A missing key leaves the current value in place, as the field itself is passed as the
    // default.
    nType = draw.get("nType", nType).to<int32_t>();
    nTreasureHuntType = draw.get("nTreasureHuntType", nTreasureHuntType).to<int32_t>();
}

void treasureHuntGetItemPanelData::SetPriceIcon()
{
    showItemPicture(icon_tex, std::to_string(priceInfo._value_y));
    price_lbl->setText("x" + std::to_string(priceInfo._value_z));
}

// A single line of items stands in the middle of the panel, several lines begin at its top.
void treasureHuntGetItemPanelData::CreateItem(const List<int32_t>& types)
{
    // Eight items still count as one line: 8 are centred at height 10, while 9 hang from the top
    // at height 50.
    const bool isOneLine = types.size() <= 8;
    item_tf->pivot = isOneLine ? Pivot::Centre : Pivot::Top;
    item_tf->node()->setLocalPosition({0, isOneLine ? 10.f : 50.f});
    Rewards won;
    for (const int32_t type : types)
        won.entries.push_back({type});
    showRewards(item_tf, won);
}

void treasureHuntGetItemPanelData::AgainClick()
{
    // The panel closes whatever comes of this call, even if the player is first asked about buying
    // missing items.
    ModelManager::Get<TreasureHuntSystemLogic>()->hunt(nTreasureHuntType, nType);
    CloseClick();
}

void treasureHuntGetItemPanelData::OnClickShowTip()
{
    Global::ShowItemTips(priceInfo._value_y);
}

void treasureHuntGetItemPanelData::ExitClick()
{
    CloseClick();
}

void treasureHuntGetItemPanelData::MaskClick()
{
    CloseClick();
}

void treasureHuntGetItemPanelData::CloseClick()
{
    UIManager::Close("treasurehuntgetitempanel");
}

void treasureHuntItemData::SetDB(const DBVector2& db, bool isBetter)
{
    CreateItem(db._key, db._value);
    highest_go->setActive(isBetter);
}

void treasureHuntItemData::CreateItem(int32_t typeId, int32_t num)
{
    showItem(item_tf, typeId, num);
}
