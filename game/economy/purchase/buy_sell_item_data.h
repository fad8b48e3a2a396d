#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// Goods of the token shop or of the god powers' shop, which the buy panel is opened with.
struct BuySellItemData : Object {
    int32_t typeID = 0;     // of the item
    int32_t buyTimes = -1;  // purchases left; 0 for any number, -1 to show how many he has
    int32_t limitNum = 0;   // so many the player can pay
    int32_t price = 0;
    int32_t initNum = 1;          // the count to begin with
    int32_t consumeItemId = 0;    // the money, as an item
    ValueList param;              // the goods' id in the god powers' shop
    int32_t isChangeBtnName = 0;  // 1: the button names the price
};

}
