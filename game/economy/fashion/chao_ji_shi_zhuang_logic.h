#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Of the offer of a super fashion, so far only how long it lasts.
class ChaoJiShiZhuangLogic : public ModelBase {
public:
    int32_t timer = 0;  // seconds; its icon shows while there are any

    static inline int32_t FirstTimer = 0;  // seconds left of the offer of the first recharge
};

}
