#pragma once

#include "engine/names.h"

// What the device knows of its network.
class NetworkHelper {
public:
    static bool isNetworkReachable();
    static bool isLocalAreaNetwork();
    static Text GetNetworkState();  // "wifi", "4g", "2g" or "noNet", for the operator's reports
    static Text GetPlayerIp();      // the first IPv4 address of this device
    static Text GetBestIP();        // address and port of the operator's web server
};

// The reason with which the event SHOWNONETWORKTIPS is sent.
struct NoNetworkTipsType {
    static constexpr int32_t DEFAULT = 0;
    static constexpr int32_t SERVER_IP = 1;  // no server is known
    static constexpr int32_t NET_WORK = 2;   // the device has no network
    static constexpr int32_t CONNECT_TIME_OUT = 3;
};

// The steps of a login that runs by itself.
struct AutoConnectState {
    static constexpr int32_t NONE = 0;
    static constexpr int32_t NOTICE = 1;
    static constexpr int32_t SELECTSERVER = 2;
    static constexpr int32_t SELECTCHAR = 3;
    static constexpr int32_t CREATECHAR = 4;
    static constexpr int32_t ENTERGAME = 5;
};
