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
    } catch (const Fault&) {  // this device is in no list of names
    }
    return "127.0.0.1";
}

// What the player's last choice of a server stored, or what the operator has configured.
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
