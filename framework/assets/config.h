#pragma once

#include "engine/names.h"

// The addresses of the operator's services and the current versions, as the answer to the init
// query gives them.
class config {
public:
    static constexpr char domainName[] = "";  // the domain if the channel names none
    static inline Text configDomainName;      // the operator's domain
    static inline bool useHttps = false;

    static inline int32_t TextureFormatMode = 47;
    static inline bool SongShen = false;        // the build is under review
    static inline int32_t serverThisID = 1001;  // the server that the player has chosen

    static inline Text assetsVersion = "0";
    static inline Text baseAssetsVersion = "0";  // the version with which the init query was sent
    static inline Text assetsURL, assetsURL2;    // addresses of the resource servers

    static inline Text serverVerify;  // address of the service that verifies a login
    static inline Text giftFetchUrl, logReportUrl, noticeQueryUrl, uploadUrl;
    // Addresses of the customer service.
    static inline Text gmReportUrl, gmActUrl, gmActIssueUrl, gmActIssueDelUrl, gmActIssueLinkUrl;

    // Settings from deployment.yaml. Scripts may change the last three.
    static Text serverIP();
    static Text defaultIP();
    static Text defaultPort();
    static Text giftFetchKey();
    static void setDefaultIP(const Text& address);
    static void setDefaultPort(const Text& port);
    static void setGiftFetchKey(const Text& key);

    // Addresses on the operator's domain. The last two have places such as {0} to fill. Each
    // function also stores its result in the field of that name.
    static Text GetLogReportDataUrl();
    static Text GetWebPayUrl();
    static Text GetRebateUrl();
    static inline Text logReportDataUrl, webPayUrl, rebateUrl;
};
