#pragma once

#include "core/model_manager.h"

namespace BigEvent {
struct BigEventList;
struct CloseBigEvent;
}

namespace LogicLibrary {

// The big event that is running, of which an icon tells.
class BigNewIconLogic : public ModelBase {
public:
    void UpdateBigNewEventData(const Ref<BigEvent::BigEventList>& starting);
    void UpdateBigNewEventStatus(const Ref<BigEvent::CloseBigEvent>& status);
    void OpenHDTSPanel(const Text& param);  // "event#seconds", or "event#advance" before it begins
    // For scripts: an event is announced ahead, or no longer.
    void UpdateBigNewEventPreviewData(const Ref<Stream>& stream);
    void UpdateBigNewEventPreviewStatus(const Ref<Stream>& stream);

    void StartEvent(int32_t eventID, int32_t countdownSec, int32_t nNeedDisPanel);
    void EndEvent();
    void OpenBigNewTipPanel(const Text& BigNewtype);  // unless the player is busy with another

    int32_t eventID = 0;    // 0 for none
    int32_t limitTime = 0;  // seconds left
};

}
