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

// What the server says about an event.
enum class EventState { Over, NotYet, Open, Preparing, NotToday };

// One activity of the day.
class DailyItemData : public CustomBehavior {
public:
    void SetInfo(const DailyActivity& activity);
    void SetLimitLabel(const Ref<Activitywindow::DisplayInfo>& info);  // how often he did it
    void SetState(EventState state);
    void FreshRedPoint();

    void ClickItem();  // tells more about it
    void ClickGoIn();

    const DailyActivity& activity() const { return activity_; }
    EventState state() const { return state_; }
    bool isFinished() const { return isFinished_; }

    Ref<Sprite> sprite_IconBg_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> label_ActivityName_lbl, label_State_lbl;
    Ref<Label> label_Num_lbl, label_Active_lbl;  // its two lines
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
