#pragma once

#include "net/client_state.h"
#include "net/socket/byte_array.h"

namespace item {
struct PurifyData;
struct StrongData;
struct WashPrayData;
}

// Whose an item of the server's list is.
namespace BagType {
enum : int32_t { Own = 1, GuildDepot, Consigned, Shown };
}

// What comes apart from an item and ends up in it, for whosever item it is.
namespace itemDetails {

using InterMsg::ByteArray;
using InterMsg::InterItem;

// As the messages about the items of others carry them.
void read(ByteArray& msg, item::StrongData& data);
void read(ByteArray& msg, item::WashPrayData& data);
void read(ByteArray& msg, item::PurifyData& data);

void apply(const item::StrongData& data, InterItem& item);
void apply(const item::WashPrayData& data, InterItem& item);
void apply(const item::PurifyData& data, InterItem& item);

// None where another type lies there meanwhile.
Ref<InterItem> find(const ItemsByPosition& items, int32_t position, int32_t typeId);

// Reads a type id, a position and a detail into the item that they mean. None where it isn't there.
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

void lookUpType(InterItem& item);  // its row and sub type

}
