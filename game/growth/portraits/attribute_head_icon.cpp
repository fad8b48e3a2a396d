/*
 * Runs a single portrait cell and sorts the grid that holds such cells. Init reads the price and
 * the row, and SetState derives the look and m_State from them, which the grid then sorts by. A
 * tap selects an owned portrait, opens the purchase dialog for one on sale, or opens the panel
 * where it is won. The dialog reports a purchase back through the callback to bought.
 */
#include "growth/portraits/attribute_head_icon.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/headiconDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void AttributeHeadIcon::Init(int32_t iconid, const Text& iconName, const Text& getWay,
                             int32_t panelId)
{
    iconId = iconid;
    goPanelId = panelId;
    row = iconId > 0 ? JsonDB::Get_headiconDB(iconId) : nullptr;
    const List<int32_t> cost = TableText::numbers(row ? row->_material : "", ';');
    // A cost of "5001;20" means twenty of item 5001. A list that is too short leaves the missing
    // part at 0.
    priceItem = cost.empty() ? 0 : cost[0];
    price = cost.size() < 2 ? 0 : cost[1];

    icon->setSpriteName(iconName);
    getWayLabel->setText(replaceAll(getWay, "#", "\n"));
    propNum->setText(std::to_string(price));
    if (priceItem > 0)
        showItemPicture(propTex, std::to_string(priceItem));
    RefreshIconBg();
    SetRedPoint(false);
    // Portrait 0 is owned from the start, the others wait for a later SetState. This needs the row
    // set above, since SetState asks ActType.
    SetState(iconId == 0);
}

void AttributeHeadIcon::SetState(bool isOwned)
{
    const bool isSold = ActType() == Bought;
    isActive = isOwned;
    // Being worn outranks isOwned here, while isActive follows isOwned alone.
    m_State = iconId == world::self()->GetHeadIcon() ? Worn : isOwned ? Owned : Locked;
    node()->setName(fmt::format("{}_{}", int32_t(m_State), iconId));
    icon->setGrey(isSold && !isOwned);
    icon->node()->setActive(isOwned || isSold);
    actProp->setActive(isSold && !isOwned);
    // Either the price or the hint shows, so this must follow the line that switches actProp.
    getWayLabel->node()->setActive(!actProp->active());
    shield->setActive(!isSold && !isOwned);
}

void AttributeHeadIcon::SetRedPoint(bool isMarked)
{
    redPoint->setActive(isMarked);
}

void AttributeHeadIcon::RefreshIconBg()
{
    iconBg->setSpriteName(Global::GetSelfHeadIconBgName());
}

void AttributeHeadIcon::ClickItem()
{
    if (isActive)
        MsgDispatch::SendMsg("attribute_SelectItem", ValueMap{{"this", node()}, {"iconId", iconId}},
                             true);
    else if (ActType() == Bought)
        buy();
    else
        SystemOpenUtil::OpenPanel(goPanelId);
}

void AttributeHeadIcon::buy()
{
    const auto offer = make<HeadIconParam>();
    offer->_iconId = iconId;
    offer->_propId = priceItem;
    offer->_needPropNum = price;
    offer->_clickItemMethod = {this, &AttributeHeadIcon::bought};
    UIManager::Open("attributebuytippanel", offer);
}

// The state has to change before ClickItem, which would otherwise open the purchase dialog again
// instead of selecting the portrait.
void AttributeHeadIcon::bought()
{
    SetRedPoint(false);
    SetState(true);
    ClickItem();
}

int32_t AttributeHeadIcon::IconId() const
{
    return iconId;
}

int32_t AttributeHeadIcon::ActType() const
{
    return row ? row->_act_type : 0;
}

void AttributeHeadIconGrid::sortCells(List<Ref<Node>>& cells)
{
    const auto stateOf = [](const Ref<Node>& cell) {
        const auto portrait = cell->component<AttributeHeadIcon>();
        // A cell without a portrait counts as locked and so sorts among the last.
        return portrait ? portrait->m_State : AttributeHeadIcon::Locked;
    };
    cells.sort([&](const Ref<Node>& one, const Ref<Node>& other) {
        return stateOf(one) < stateOf(other);
    });
}
