#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// The big event that is running, of which an icon tells.
class BigNewIconLogic : public ModelBase {
public:
    void OpenHDTSPanel(const Text& param);  // "event#seconds", or "event#advance" before it begins
    void StartEvent(int32_t eventID, int32_t countdownSec, int32_t nNeedDisPanel);
    void EndEvent();

    int32_t eventID = 0;    // 0 for none
    int32_t limitTime = 0;  // seconds left
};

}
