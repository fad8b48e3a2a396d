#pragma once

#include "activities/daily/daily_activity.h"
#include "core/custom_behavior.h"

namespace Activitywindow {
struct DisplayInfo;
}
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// The server's numbers for the state of an event.
enum class EventState { Over, NotYet, Open, Preparing, NotToday };

// The row of one activity.
class DailyItemData : public CustomBehavior {
public:
    void SetInfo(const DailyActivity& activity);
    // Shows how often the player has done the activity.
    void SetLimitLabel(const Ref<Activitywindow::DisplayInfo>& info);
    void SetState(EventState state);
    void FreshRedPoint();

    void ClickItem();  // shows the details
    void ClickGoIn();

    const DailyActivity& activity() const { return activity_; }
    EventState state() const { return state_; }
    bool isFinished() const { return isFinished_; }

    Ref<Sprite> sprite_IconBg_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> label_ActivityName_lbl, label_State_lbl;
    Ref<Label> label_Num_lbl, label_Active_lbl;  // the two lines below the name
    Ref<Node> redPoint_go;
    Ref<Node> finishFlag_go;
    Ref<Label> finishFlag_lbl;
    Ref<Sprite> goIn_btn;

private:
    void showFinished(bool isFinished, const char* words);

    DailyActivity activity_;
    EventState state_ = EventState::NotYet;
    bool isFinished_ = false;
};
