#pragma once

// What privilege cards grant, numbered as in their table.
enum class PrivilegeType {
    ShopDiscount = 1,  // the price to pay, in ten-thousandths of the full one
    Exp,
    WorldBossTimes,
    StoryLineTimes,
    BuyStoryLineTimes,
};
