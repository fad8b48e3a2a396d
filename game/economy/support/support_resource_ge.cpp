/*
 * Gives out the id and the purchase record that a row holds, and sends the server an order with
 * the id of a good and the number wanted.
 */
#include "economy/support/support_resource_ge.h"

#include "core/global.h"
#include "messages/SupporResPavilion.h"

int32_t SupportResourceGeItemData::GetSelfId() const
{
    return selfId;
}

Ref<SupporResPavilion::ItemNode> SupportResourceGeItemData::GetSelfItemNode() const
{
    return selfItemNode;
}

void LogicLibrary::SupportResourceGePanelLogic::RequestBuyItem(int32_t id, int32_t buyNum)
{
    const auto order = make<SupporResPavilion::C_S_BuyItem>();
    order->nId = id;
    order->nNum = buyNum;
    Global::SendLuaMsg("SupporResPavilion", 200, order);
}
