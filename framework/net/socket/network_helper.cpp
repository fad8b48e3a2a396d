#include "net/socket/network_helper.h"

#include "assets/config.h"
#include "engine/platform/device.h"
#include "net/socket/tcp_socket.h"

bool NetworkHelper::isNetworkReachable()
{
    return Device::network() != Network::None;
}

bool NetworkHelper::isLocalAreaNetwork()
{
    return Device::network() == Network::Local;
}

Text NetworkHelper::GetNetworkState()
{
    switch (Device::network()) {
    case Network::Local: return "wifi";
    case Network::Carrier: return "4g";
    case Network::None: return "noNet";
    }
    return "2g";
}

Text NetworkHelper::GetPlayerIp()
{
    try {
        for (const Text& address : TcpSocket::addressesOf(Device::hostName()))
            if (address.find(':') == Text::npos)
                return address;
    } catch (const Fault&) {  // the device's own name is unknown to the resolver
    }
    return "127.0.0.1";
}

// Returns the address or port that is stored in the player's settings, or the one that the operator
// has configured.
static Text chosen(const Text& setting, const Text& otherwise)
{
    const Text stored = Settings::getText(setting);
    return stored.empty() ? otherwise : stored;
}

Text NetworkHelper::GetBestIP()
{
    return chosen("the_best_ip", config::defaultIP()) + ":" +
           chosen("the_best_port", config::defaultPort());
}
