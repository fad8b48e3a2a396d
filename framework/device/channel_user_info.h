#pragma once

#include "engine/names.h"

namespace Orvel {

// What the channel is told about the player with every call, and about the product with a payment.
struct ChannelUserInfo : Object {
    int32_t ZoneID = 0;  // the server's number on the platform
    int32_t ServerThisID = 0;
    Text ZoneName;
    int64_t RoleID = 0;
    Text RoleName;
    int32_t RoleLevel = 0;
    int32_t Currency = 0;
    int32_t Diamond = 0;
    int32_t VIP = 0;
    Text GuildName;
    Text UserID;
    int64_t CreateTime = 0;
    Text ProductName;
    Text ProductDesc;
    Text Ratio;  // diamonds for a unit of money
    int32_t RechargeType = 0;
    Text Power;

    Text GetJson() const;
};

}
