#include "net/changed_item.h"

ChangedItem ChangedItem::fromValue(const Value& value)
{
    if (value.is<ChangedItem>())
        return value.exact<ChangedItem>();
    const auto fields = value.to<ValueMap>();
    const auto number = [&](const char* key, int32_t otherwise = 0) {
        return fields.get(key, otherwise).to<int32_t>();
    };
    return {number("position"), number("typeID"), number("show_flags"), number("bagType"),
            number("clientmsg", 1) != 1};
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
