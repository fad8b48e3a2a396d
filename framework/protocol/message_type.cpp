/*
 * Finds a field with a binary search, which works only while `fields` is sorted by number.
 */
#include "protocol/message_type.h"

#include <algorithm>

namespace protocol {

const Field* MessageType::field(uint32_t number) const
{
    const auto found = std::ranges::lower_bound(fields, number, {}, &Field::number);
    return found != fields.end() && found->number == number ? &*found : nullptr;
}

}
