#pragma once

#include "core/custom_behavior.h"

namespace DeadHelpSysSpace {
struct DeadHelpData;
struct HelpPlayerData;
}

// The players who have died and ask for help.
class DeadHelpPanel : public CustomBehavior {
public:
    static void AddParam(const Ref<DeadHelpSysSpace::DeadHelpData>& data);  // or refreshes it
    static void DeleteParam(int32_t index);

    static Map<int32_t, Ref<DeadHelpSysSpace::HelpPlayerData>> msgDic;
};
