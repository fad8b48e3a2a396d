#pragma once

#include "engine/names.h"

namespace sandbox {

// What the operator has promised for a code that a player types.
// The till hears of it as of a payment.
struct GiftCode {
    const char *code, *title;
    const char* items;  // as tables write them: "type;count|type;count"
    int32_t level = 1;  // from which on it is given

    static const GiftCode* find(const Text& code);  // none for an unknown one
    static const GiftCode* ofOrder(const Text& order);
    Text orderFor(int64_t role) const;
};

}
