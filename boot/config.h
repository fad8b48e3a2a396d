#pragma once

#include "engine/names.h"

// Where the operator's services are, until the channel's web service tells better.
class config {
public:
    static inline Text defaultIP = "127.0.0.1";
    static inline Text defaultPort = "80";

    static inline Text configDomainName;
    static inline bool useHttps = false;
    static inline Text assetsVersion = "0";
    static inline Text assetsURL, assetsURL2;  // of the resource servers

    static Text GetLogReportDataUrl();
};
