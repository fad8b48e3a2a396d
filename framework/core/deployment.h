#pragma once

#include "engine/names.h"

// The operator's addresses, keys and salts, as "deployment.yaml" of the package folder has them.
// None of them belongs in the code or in a log line. The file's channel is in Device::setup().
struct Deployment {
    // What is missing stays empty. A damaged file is logged by its place, never by its content.
    static Deployment read(const Text& path);

    Text configHost, reportHost, payHost;  // each stands before the operator's domain
    Text defaultIP, defaultPort;           // of the game server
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

Deployment& deployment();  // read on first use
