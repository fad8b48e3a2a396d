#pragma once

#include "engine/names.h"

namespace sandbox {

// A gift code of the operator, with the items that a player gets for it. The till receives the
// order of a code like a payment.
struct GiftCode {
    const char *code, *title;
    const char* items;  // written as in the tables: "type;count|type;count"
    int32_t level = 1;  // the lowest level that gets the gift

    static const GiftCode* find(const Text& code);  // none if there is no such code
    static const GiftCode* ofOrder(const Text& order);
    Text orderFor(int64_t role) const;
};

}
