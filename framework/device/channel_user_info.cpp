/*
 * Writes the player and product fields as one JSON object for the channel's calls.
 */
#include "device/channel_user_info.h"

#include "core/text/json.h"

#include <fmt/format.h>

namespace Orvel {

// The channels rely on this order, and on which numbers stand in quotes.
Text ChannelUserInfo::GetJson() const
{
    // Doubled braces come out as single ones. Texts get their quotes and escapes from writeJson,
    // so their places have none: a RoleLevel of 5 is written as 5, but a RechargeType of 5 as "5".
    return fmt::format(
        R"({{"ZoneID": {}, "ZoneName": {}, "RoleID": {}, "RoleName": {}, "RoleLevel": {}, )"
        R"("Currency": {}, "Diamond": {}, "VIP": {}, "GuildName": {}, "UserID": {}, )"
        R"("CreateTime": "{}","ProductName": {}, "ProductDesc": {}, "Ratio": {}, )"
        R"("RechargeType": "{}", "ServerThisID": "{}", "Power": {}}})",
        ZoneID, writeJson(ZoneName), RoleID, writeJson(RoleName), RoleLevel, Currency, Diamond, VIP,
        writeJson(GuildName), writeJson(UserID), CreateTime, writeJson(ProductName),
        writeJson(ProductDesc), writeJson(Ratio), RechargeType, ServerThisID, writeJson(Power));
}

}
