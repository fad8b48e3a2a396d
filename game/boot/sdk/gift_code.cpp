/*
 * Redeems a gift code. GetGiftBag sends the code with the player's identity and a signature, and
 * GiftBagCallback turns the number in the reply into a notice.
 */
#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/json.h"
#include "core/text/query.h"
#include "core/time/timers.h"

#include <fmt/format.h>

void GameSdkManager::GetGiftBag(const Text& giftBagKey)
{
    const Text channel = GetChannel(), user = GetUserID();
    const int32_t server = GetPlatServerID(), level = GetRoleLv();
    const int64_t role = GetRoleID();
    // The time is read once because the signature and the query must carry the same value.
    const int32_t time = TimerManager::GetCurrentTime();
    // The values are joined without separators, in a fixed order that ends with the key. Changing
    // the order or leaving one out gives a different hash. The key itself is not part of the
    // query.
    const Text sign =
        FileHelper::GetMD5HashHex(fmt::format("{}{}{}{}{}{}{}{}", channel, server, user, role,
                                              level, giftBagKey, time, config::giftFetchKey()));
    // The code is signed as it was entered but sent percent-encoded, so characters such as &
    // cannot break the query.
    const Text url = withQuery(config::giftFetchUrl, {{"spid", channel},
                                                      {"server", server},
                                                      {"user", user},
                                                      {"role", role},
                                                      {"level", level},
                                                      {"card", UrlEncoded{UrlEncode(giftBagKey)}},
                                                      {"time", time},
                                                      {"sign", sign}});
    LoggerHelper::Debug("[GetGiftBag]Request " + urlForLog(url));
    Global::netload->LoadUrl(url, {this, &GameSdkManager::GiftBagCallback}, url);
}

// Maps the reply's number to the key of a text. Several numbers share one text, and unknown ones
// get the general p_10200.
static const char* verdictOf(int32_t ret)
{
    switch (ret) {
    case 0: return "p_10201";  // the gift is on its way
    case 1:
    case 2:
    case 3: return "p_10202";
    case 4: return "p_10203";
    case 5: return "p_10224";
    case 6: return "p_10205";
    case 7: return "p_10204";
    case -4: return "p_10206";
    case -5:
    case -10: return "p_10207";
    case -11: return "p_10208";
    default: return "p_10200";
    }
}

void GameSdkManager::GiftBagCallback(const Value& retValue)
{
    const Text reply = textOf(retValue);
    LoggerHelper::Debug("[GetGiftBag]CallBack " + reply);
    // A reply without "ret" counts as -1, which has no case of its own and so ends in p_10200.
    Global::Alert(verdictOf(BQJsonUtil::GetInt(parseJsonObject(reply), "ret", -1)), true);
}
