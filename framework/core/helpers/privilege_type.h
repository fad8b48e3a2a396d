#pragma once

// What privilege cards grant, numbered as in their table.
enum class PrivilegeType {
    ShopDiscount = 1,  // the price, in ten-thousandths
    Exp,
    WorldBossTimes,
    StoryLineTimes,
    BuyStoryLineTimes,
};
