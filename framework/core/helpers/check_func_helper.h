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
    // Whether a bit of the number is set. Position 1 is the lowest bit.
    static bool CheckBinary(int32_t intFlag, int32_t rightPosition);

    // Returns false for a click that follows the last one too closely. Each control keeps a
    // clickTime of its own, which is 0 at first.
    static bool CheckClickTime(float& clickTime);

    // Passes what was loaded to the callback, unless nothing was loaded or the callback's owner is
    // gone.
    static void SafeCallBack(const Callback<Value, Value>& callback, const Value& retVal,
                             const Value& param);
    static bool ShouldCallbackBeCalled(const Callback<Value, Value>& callback);
    static bool ShouldParamNotBeDestroyed(const Value& param);

    // game/items/item_checks.cpp: what the player has, and what things cost.
    static bool checkBagFull();
    // Returns what `num` pieces cost in the shop that takes the currency `type`, given by its item
    // id.
    static int32_t GetShopPrice(int32_t type, int32_t id, int32_t num);
    // Whether the player has enough of an item or a currency. If not, showAlert tells him so, and
    // showSource shows where to get more.
    static bool CheckBagNumOrCurrencyIsEnough(int32_t typeId, int32_t needNum, bool showAlert,
                                              bool showSource);
    // Whether a piece of equipment in the bag can pass its refinements on to a worn one: to the
    // given piece, or else to the one that is worn in its slot.
    static bool CheckIfCanRefine(const Ref<InterMsg::InterItem>& interItem,
                                 const Ref<itemdefDB>& itemDef,
                                 const Ref<InterMsg::InterItem>& wearedInterItem = {},
                                 const Ref<itemdefDB>& wearedItemDef = {});
};
