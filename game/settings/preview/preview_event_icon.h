#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace BigEvent {
struct BigEventCountDown;
}

// Counts down to a big event, and then hides. It only knows the guild war.
class PreviewEventIcon : public Component {
public:
    void Init(const Ref<BigEvent::BigEventCountDown>& info);
    void SetIcon();
    void OnClick();
    void SetActiveFalse();

    Ref<Sprite> icon;
    Ref<Label> timeLabel;

private:
    int32_t uid = 0;
    CountdownSlot timeLeft{this};
};
