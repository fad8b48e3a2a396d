#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

struct itemdefDB;

// The checks that many panels share.
class CheckFuncHelper {
public:
    static bool CheckBinary(int32_t intFlag, int32_t rightPosition);  // 1 is the lowest bit

    // False for a click that follows the last one too closely. Each control keeps a clickTime of
    // its own, 0 at first.
    static bool CheckClickTime(float& clickTime);

    // Hands what was loaded to the one who asked, unless either of them is missing.
    static void SafeCallBack(const Callback<Value, Value>& callback, const Value& retVal,
                             const Value& param);
    static bool ShouldCallbackBeCalled(const Callback<Value, Value>& callback);
    static bool ShouldParamNotBeDestroyed(const Value& param);

    // game/items/item_checks.cpp: what the player has, and what things cost.
    static bool checkBagFull();
    static int32_t GetShopPrice(int32_t type, int32_t id, int32_t num);  // type: the currency
    // When it is not, showAlert says so and showSource tells where to get more.
    static bool CheckBagNumOrCurrencyIsEnough(int32_t typeId, int32_t needNum, bool showAlert,
                                              bool showSource);
    // Whether a piece in the bag can give its refinements to a worn one: the one given, or else the
    // one in its slot.
    static bool CheckIfCanRefine(const Ref<InterMsg::InterItem>& interItem,
                                 const Ref<itemdefDB>& itemDef,
                                 const Ref<InterMsg::InterItem>& wearedInterItem = {},
                                 const Ref<itemdefDB>& wearedItemDef = {});
};
