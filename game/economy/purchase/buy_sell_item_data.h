#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// The parameter with which the token shop and the god powers' shop open the buy panel.
struct BuySellItemData : Object {
    int32_t typeID = 0;     // the type of the item
    int32_t buyTimes = -1;  // purchases left; 0 for any number, -1 to show how many the player has
    int32_t limitNum = 0;   // how many the player can pay
    int32_t price = 0;
    int32_t initNum = 1;          // the count to begin with
    int32_t consumeItemId = 0;    // the item that is the money
    ValueList param;              // the goods' id in the god powers' shop
    int32_t isChangeBtnName = 0;  // 1 if the button names the price
};

}
