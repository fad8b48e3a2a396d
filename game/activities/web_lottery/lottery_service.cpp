/*
 * Builds the addresses of the lottery service on the host that NetworkHelper picks, and signs the
 * values of a request.
 */
#include "activities/web_lottery/lottery_service.h"

#include "assets/config.h"
#include "core/deployment.h"
#include "core/text/md5.h"
#include "core/time/timers.h"
#include "net/socket/network_helper.h"

#include <algorithm>

namespace ChouJiang {

Text ChouJiangHelper::address(const Text& path)
{
    return (config::useHttps ? "https://" : "http://") + NetworkHelper::GetBestIP() + path;
}

Text ChouJiangHelper::URL_CJ()
{
    return address("/choujiang/cj.php");
}

Text ChouJiangHelper::URL_NEW()
{
    return address("/choujiang/new.txt");
}

Text ChouJiangHelper::URL_MY()
{
    return address("/choujiang/my.php");
}

Text ChouJiangHelper::GetTimeStamp()
{
    return std::to_string(TimerManager::GetCurrentTime());
}

// The values are joined without separators and the key comes last: for "a" and "b" the digest is
// taken of "ab" plus the key. Another order gives another signature.
Text ChouJiangHelper::sign(std::initializer_list<Text> values)
{
    Text signedText;
    for (const Text& value : values)
        signedText += value;
    return GetMD5(signedText + deployment().lotteryKey);
}

Text ChouJiangHelper::GetMD5(const Text& text)
{
    Text digest = md5(text);
    std::ranges::transform(digest, digest.begin(), [](char c) { return char(std::toupper(c)); });
    return digest;
}

}
