#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Of the dungeons with floors, so far only which types they are, and the way into a story copy.
class ExperiencePanelLogic : public ModelBase {
public:
    static constexpr int32_t storyCopy = 104;

    static void EnterOldCopy(int32_t type, int32_t id);
    static bool CheckIsAwake(int32_t typeId);
    static bool CheckIsSelfBoss(int32_t typeId);
    static bool CheckIsNormalExperience(int32_t typeId);

    static inline Text UNIT_DEFAULT, UNIT_PALACE, UNIT_DREAM;  // what their floors are called
};

}
