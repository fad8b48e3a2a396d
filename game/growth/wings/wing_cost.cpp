/*
 * Shows the first material of a cost text and, while the tick is set, the shop price of the
 * missing pieces. The method show puts the parsed material into cost, from which the checks and
 * the price are worked out. A change of items or of the tick runs showPrice again, so the price
 * follows the bag without another show.
 */
#include "growth/wings/wing_cost.h"

#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_param.h"
#include "items/tips/item_tip.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/shop_itemDB.h"
#include "world/scene/display_ground.h"

using InterMsg::InterItemDef;

void WingCost::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &WingCost::showPrice);
}

void WingCost::show(const Text& material)
{
    const List<DBVector2> materials = TableText::pairs(material);
    cost = materials.empty() ? DBVector2() : materials[0];
    item_tf->setActive(isKnown());
    if (isKnown())
        showCost(item_tf, cost._key, cost._value, [this](ItemParam& icon) {
            icon.ShowItemName = true;
            icon.BgClick = {Ref(this), &WingCost::ShowSource};
        });
    if (isKnown() && !isForSale())
        LoggerHelper::Error("数据获取失败!!!物品id==" + std::to_string(cost._key));
    showPrice();
}

// Shows the price of the missing material, or of a single piece if the player has enough.
void WingCost::showPrice()
{
    for (const Ref<Node>& point : redPoints)
        point->setActive(isKnown() && isEnough());
    gold_go->setActive(buysMissing() && isForSale());
    if (const auto goods = DisplayGround::GetShopItem(cost._key)) {
        // With 10 needed and 7 in the bag, missing is 3 and the price is that of three pieces.
        // With 12 in the bag it is -2, which is raised to 1. The product is taken in 64 bits,
        // since price times count can exceed 32.
        const int32_t missing = cost._value - InterItemDef::GetItemNumInBag(cost._key);
        Global::SetPrice(std::to_string(goods->_moneyicon),
                         std::to_string(int64_t(goods->_price) * std::max(missing, 1)),
                         goldIcon_spr, goldIcon_tex, costGold_lbl);
    }
}

void WingCost::AutoBuyClick()
{
    Global::OpenCloseSound();
    setBuying(!buysMissing());
}

void WingCost::setBuying(bool buysMissing)
{
    tick_go->setActive(buysMissing);
    showPrice();
}

bool WingCost::isEnough() const
{
    return InterItemDef::GetItemNumInBag(cost._key) >= cost._value;
}

bool WingCost::isForSale() const
{
    return isKnown() && DisplayGround::GetShopItem(cost._key);
}

bool WingCost::buysMissing() const
{
    return tick_go->active();
}

void WingCost::ShowSource() const
{
    ItemTip{.type = cost._key}.showNext();
}
