#pragma once

#include "engine/names.h"

// The operator's addresses, keys and salts. They stand in "deployment.yaml" in the package folder,
// and none of them belongs in the code or in a log line. The channel, which the same file names, is
// in Device::setup().
struct Deployment {
    // Settings that the file lacks stay empty. Of a damaged file the log gets the line, never the
    // content.
    static Deployment read(const Text& path);

    Text configHost, reportHost, payHost;  // go before the operator's domain, such as "config."
    Text defaultIP, defaultPort;           // the operator's web server
    Text roleRecordSalt, giftFetchKey, lotteryKey;
    Text crashReportAppId;
    Text kestrelReportUrl, kestrelAppId;

    struct FrameMasks {
        uint32_t header = 0;
        std::array<uint32_t, 4> word = {};
        std::array<uint8_t, 3> tail = {};
    };
    FrameMasks frameMasks;
};

Deployment& deployment();  // reads the file on the first call
