#pragma once

#include "engine/names.h"

// A game server, as the operator's service lists it.
struct ServerItem : Object {
    // Values of `flag`; the last two keep players out.
    static constexpr int32_t fresh = 2, recommended = 3, hidden = 4, inMaintenance = 5;

    int32_t id = 0;
    int32_t show_id = 0;  // the number that players see
    Text name;
    int64_t open_time = 0;  // seconds since 1970
    int32_t flag = 0;
    Text ip;
    int32_t port = 0;
    int32_t role_limit = 0;
    int32_t cross_id = 0;  // the cross server that it belongs to
    Text cross_ip;
    int32_t cross_port = 0;
    int32_t serverIssGuanMing = 0;  // 1: its row in the list has an effect
    int32_t showIsEffect = 0;
};

// A platform with its servers.
struct ServerInfo : Object {
    Text plat_id, plat_name;
    int32_t last_server = 0;  // the server that the service proposes
    int64_t server_time = 0;
    List<Ref<ServerItem>> server_list;
};

// A tab of the server list.
struct ServerPageData : Object {
    Text pageName;
    int32_t startId = 0, endId = 0;  // the page has the servers from startId to endId
    List<Ref<ServerItem>> serverList;
};

// The newest build of the client.
struct GamePackageInfo : Object {
    Text version, name, desc;
    Text url;  // its download page
    int64_t size = 0;
    Text md5;
    Text msg;  // shown when the package is offered
};
