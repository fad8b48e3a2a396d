/*
 * Names the events that link the messages about daily activities to the window showing them.
 * Senders and listeners should share these constants, because the text itself is the id.
 */
#pragma once

#include "core/model_manager.h"

namespace Activitywindow {
// Declarations are enough here, since the messages are passed only by Ref.
struct DisplayInfo;
struct Display_panel;
struct HuoYueDu;
}

namespace LogicLibrary {

// Passes on, as events, what the server says about the activities of the day.
class DailyPanelLogic : public ModelBase {
public:
    static constexpr const char* DailyPanel_Data = "DailyPanelLogic_DailyPanel_Data";
    static constexpr const char* ActivePoint_Data = "DailyPanelLoigc_ActivePoint_Data";
    static constexpr const char* SomeActivity_Data = "DailyPanelLogic_SomeActivity_Data";

    void UpdateDailyPanelData(const Ref<Activitywindow::Display_panel>& page);
    void UpdateActivePointData(const Ref<Activitywindow::HuoYueDu>& points);
    void UpdateSomeActivityData(const Ref<Activitywindow::DisplayInfo>& activity);
};

}
