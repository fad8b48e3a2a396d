/*
 * Gives access to the deployment settings and builds the addresses on the operator's domain. The
 * setters write into deployment(), so later calls of the getters see the change. Addresses are put
 * together anew on each call, from the current host, domain and useHttps.
 */
#include "assets/config.h"

#include "core/ask_game.h"
#include "core/deployment.h"

Text config::serverIP()
{
    // This is the same setting as defaultIP(), so setDefaultIP changes both.
    return deployment().defaultIP;
}

Text config::defaultIP()
{
    return deployment().defaultIP;
}

Text config::defaultPort()
{
    return deployment().defaultPort;
}

Text config::giftFetchKey()
{
    return deployment().giftFetchKey;
}

void config::setDefaultIP(const Text& address)
{
    deployment().defaultIP = address;
}

void config::setDefaultPort(const Text& port)
{
    deployment().defaultPort = port;
}

void config::setGiftFetchKey(const Text& key)
{
    deployment().giftFetchKey = key;
}

static Text operatorAddress(const Text& host, const char* path)
{
    const Text domain = Game::operatorDomain();
    // Nothing is put between host and domain, so a dot between them must come with one of the two.
    return (config::useHttps ? "https://" : "http://") + host + domain + path;
}

Text config::GetLogReportDataUrl()
{
    return logReportDataUrl = operatorAddress(deployment().reportHost, "/report.php");
}

Text config::GetWebPayUrl()
{
    return webPayUrl = operatorAddress(
               deployment().payHost,
               "/{0}/wp_type.php?channelId={1}&agentId={2}&pkg={3}&data={4}&device={5}");
}

Text config::GetRebateUrl()
{
    return rebateUrl = operatorAddress(deployment().payHost,
                                       "/api/plov/report_event.php?type={0}&spid={1}&user_id={2}"
                                       "&role_id={3}&server_id={4}&time={5}&sign={6}");
}
