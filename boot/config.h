#pragma once

#include "engine/names.h"

// Where the operator's services are, until the channel's web service tells better.
class config {
public:
    static inline Text defaultIP = "127.0.0.1";
    static inline Text defaultPort = "80";
};
