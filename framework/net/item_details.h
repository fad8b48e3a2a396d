#pragma once

#include "net/client_state.h"
#include "net/socket/byte_array.h"

namespace item {
struct PurifyData;
struct StrongData;
struct WashPrayData;
}

// Says to whom an item in the server's list belongs: to the player, to his guild's depot, to the
// consignment market, or to a player whose details are shown.
namespace BagType {
enum : int32_t { Own = 1, GuildDepot, Consigned, Shown };
}

// Details of an item, such as its strengthening, come apart from the item. These functions read
// them and put them into the item, whoever owns it.
namespace itemDetails {

using InterMsg::ByteArray;
using InterMsg::InterItem;

// These read the form that is used in messages about other players' items.
void read(ByteArray& msg, item::StrongData& data);
void read(ByteArray& msg, item::WashPrayData& data);
void read(ByteArray& msg, item::PurifyData& data);

void apply(const item::StrongData& data, InterItem& item);
void apply(const item::WashPrayData& data, InterItem& item);
void apply(const item::PurifyData& data, InterItem& item);

// Returns the item at a position, or none if an item of another type lies there by now.
Ref<InterItem> find(const ItemsByPosition& items, int32_t position, int32_t typeId);

// Reads a type id, a position and a detail, and puts the detail into the item there. Returns none
// if that item isn't there.
template<class Detail>
Ref<InterItem> readInto(const ItemsByPosition& items, ByteArray& msg)
{
    const auto typeId = msg.read<int32_t>();
    const auto position = msg.read<int32_t>();
    Detail detail;
    read(msg, detail);
    const Ref<InterItem> item = find(items, position, typeId);
    if (item)
        apply(detail, *item);
    return item;
}

void lookUpType(InterItem& item);  // sets the item's row and sub type

}
