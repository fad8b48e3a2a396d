/*
 * Shows the realm window with four invented realms, by opening it first and then handing it the
 * reply that a server would send.
 */
#include "sandbox/pvp/realm/realm_samples.h"

#include "messages/ServerInfoProto.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"

using namespace ServerInfoProto;

void RealmSamples::interservicepanel()
{
    constexpr int32_t realm = 1189, hour = 3600;
    WindowSamples::enterAs(300);
    SystemOpenUtil::OpenPanel(realm);
    const auto infos = make<ServerInfos>();
    for (const char* name : {"云海仙域", "昆仑仙域", "蓬莱仙域", "瑶池仙域"}) {
        const auto node = make<ServerInfoNode>();
        node->iIndex = infos->ServerInfoNodes.size() + 1;
        node->strServerName = Text(name);
        node->iBelongFlag = node->iIndex == 1;
        // The first realm is open already, and the others open after 11, 22 and 33 hours, given in
        // seconds.
        node->iStartDay = (node->iIndex - 1) * 11 * hour;
        infos->ServerInfoNodes.add(node);
    }
    // The same window number and message number as in RealmServer::tellServers.
    tellReply(41, 0, infos);
}

void RealmSamples::interservicemainpanel()
{
    interservicepanel();
}
