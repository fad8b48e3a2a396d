/*
 * Joins the protocol, a report subdomain, the current domain and a fixed path.
 */
#include "boot/config.h"

#include "boot/update/game_http_manager.h"

Text config::GetLogReportDataUrl()
{
    const Text domain = GameHttpManager::GetDomainName();  // it settles useHttps as well
    return Text(useHttps ? "https://" : "http://") + "report." + domain + "/report.php";
}
