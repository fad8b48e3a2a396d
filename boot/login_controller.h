#pragma once

#include "engine/names.h"

// Leads from the login to the game.
class LoginController : public Component {
public:
    // Of the characters in the connection's mCharList, in the same order.
    static inline List<int64_t> ullRoleIDList;

    // As whom and where the player goes on when another server takes him over.
    static inline Text crossPlayName;
    static inline int32_t crossPlayiMasterCrossServerID = 0;
};
