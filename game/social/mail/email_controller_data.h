#pragma once

#include "engine/names.h"

class EmailControllerData : public Component {
public:
    static inline Map<int32_t, int32_t> mEmail = nullptr;  // the unread ones, by their index
};
