#pragma once

#include "core/model_manager.h"

namespace BigEvent {
struct BigEventList;
struct CloseBigEvent;
}

namespace LogicLibrary {

// Knows the big event that is running. An icon on the main screen shows it.
class BigNewIconLogic : public ModelBase {
public:
    void UpdateBigNewEventData(const Ref<BigEvent::BigEventList>& starting);
    void UpdateBigNewEventStatus(const Ref<BigEvent::CloseBigEvent>& status);
    void OpenHDTSPanel(const Text& param);  // "event#seconds", or "event#advance" before it begins
    // For scripts. One hears that an event is announced ahead, the other that this changes.
    void UpdateBigNewEventPreviewData(const Ref<Stream>& stream);
    void UpdateBigNewEventPreviewStatus(const Ref<Stream>& stream);

    void StartEvent(int32_t eventID, int32_t countdownSec, int32_t nNeedDisPanel);
    void EndEvent();
    void OpenBigNewTipPanel(const Text& BigNewtype);  // unless a panel or a guide is open

    int32_t eventID = 0;    // 0 for none
    int32_t limitTime = 0;  // seconds left
};

}
