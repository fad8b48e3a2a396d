#pragma once

#include "engine/names.h"

// An account that the operator's web service has verified.
struct LoginUser : Object {
    Text channelId;
    Text user_id;
    int32_t user_type = 0;
    Text login_sign;  // proves the login to the game server; never logged
    int32_t login_time = 0;
    Text version, res_version;  // the newest versions of the package and of the resources
};
