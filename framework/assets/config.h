#pragma once

#include "engine/names.h"

// Where the operator's services are and which versions hold, as the init query has told it.
class config {
public:
    static constexpr char domainName[] = "";  // where the channel names none
    static inline Text configDomainName;      // the operator's; its hosts stand below it
    static inline bool useHttps = false;

    static inline int32_t TextureFormatMode = 47;
    static inline bool SongShen = false;        // the build is under review
    static inline int32_t serverThisID = 1001;  // the server that the player has chosen

    static inline Text assetsVersion = "0";
    static inline Text baseAssetsVersion = "0";  // the one that the init query was sent with
    static inline Text assetsURL, assetsURL2;    // of the resource servers

    static inline Text serverVerify;  // of the login
    static inline Text giftFetchUrl, logReportUrl, noticeQueryUrl, uploadUrl;
    // Customer service.
    static inline Text gmReportUrl, gmActUrl, gmActIssueUrl, gmActIssueDelUrl, gmActIssueLinkUrl;

    // Settings of the deployment.
    static Text serverIP();
    static Text defaultIP();
    static Text defaultPort();
    static Text giftFetchKey();

    // Addresses below the operator's domain; the last two have places such as {0} to fill. Each is
    // kept in the field of its name.
    static Text GetLogReportDataUrl();
    static Text GetWebPayUrl();
    static Text GetRebateUrl();
    static inline Text logReportDataUrl, webPayUrl, rebateUrl;
};
