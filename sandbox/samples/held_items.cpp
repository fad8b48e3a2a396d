/*
 * Hands the items to the client as a serialized server message, so they pass through its usual
 * handling. Global::mInterClient must be set before.
 */
#include "sandbox/samples/held_items.h"

#include "core/global.h"
#include "messages/item.h"
#include "net/inter_client.h"
#include "sandbox/items/belongings_server.h"

void holdItems(std::span<const HeldItem> items)
{
    const auto told = make<item::s_c_item_list_res>();
    for (const auto& [position, type, count] : items) {
        told->itemList.add(sandbox::Belongings::makeItem(type, count));
        // makeItem() takes no position, so it is added afterwards.
        told->itemList.back()->pos = position;
    }
    Global::mInterClient->UpdateItemSystemDate(Global::ProtoSerialize(told));
}
