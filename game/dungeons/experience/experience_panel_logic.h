#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Which types of dungeons there are, and the ways into them.
class ExperiencePanelLogic : public ModelBase {
public:
    static constexpr int32_t storyCopy = 104, teamCopy = 1002;

    static void EnterCopy(int32_t typeId, int32_t layer);
    static void EnterOldCopy(int32_t type, int32_t id);
    static bool CheckIsAwake(int32_t typeId);
    static bool CheckIsSelfBoss(int32_t typeId);
    static bool CheckIsNormalExperience(int32_t typeId);
    static bool FailNeedAgain(int32_t typeId);          // he may try again at once
    static bool SuccessNeedNext(int32_t typeId);        // he may go on at once
    static int32_t AccountNeedSpecial(int32_t typeId);  // 1: its rewards have a multiple

    static inline Text UNIT_DEFAULT, UNIT_PALACE, UNIT_DREAM;  // what their floors are called
};

}
