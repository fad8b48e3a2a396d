/*
 * Converts an item change to and from the map that events carry, and also accepts a value that
 * already holds the struct.
 */
#include "net/changed_item.h"

ChangedItem ChangedItem::fromValue(const Value& value)
{
    if (value.is<ChangedItem>())
        return value.exact<ChangedItem>();
    const auto fields = value.to<ValueMap>();
    const auto number = [&](const char* key) { return fields.get(key, 0).to<int32_t>(); };
    // Missing fields read as 0, so a map without "clientmsg" counts as coming from the server.
    return {number("position"), number("typeID"), number("show_flags"), number("bagType"),
            number("clientmsg") != 1};
}

ValueMap ChangedItem::toMap() const
{
    const ValueMap fields{{"position", position},
                          {"show_flags", showFlags},
                          {"typeID", typeId},
                          {"clientmsg", fromServer ? 0 : 1}};
    if (bagType != 0)
        fields.set("bagType", bagType);
    return fields;
}
