#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// A banner that slides in from the top and says which network the device uses, unless it is wifi.
class checkNetSta : public Component {
public:
    void SetBGSize();
    void ShowTipAnim();
    void HideTipAnim();
    void StopAnim();

    Ref<Label> NetStateLabel;
    Ref<Sprite> NetStateBG;
    float animtime = 0.3f;  // seconds
    float showtime = 10;

protected:
    void onStart() override;

private:
    void slideTo(float y);
};
