#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Label;
class Slider;
}

// Lets the player choose how many: one less, one more, the most, or typed. In a view it is a field
// `Ref<CountPicker> number`, and in its layout `number: {style: countPicker, at: [0, -80]}`.
class CountPicker : public Component, public Listener {
public:
    // `changed` hears the count at once, and whenever the player chooses another one.
    void offer(int32_t most, int32_t first, const Callback<int32_t>& changed = {});
    void choose(int32_t count);  // out of reach: nothing changes
    int32_t chosen() const { return count_; }

    void LessClick();
    void AddClick();
    void MaxClick();
    void NumInputClick();
    void OnSliderChange();

    Ref<Node> less_btn, numInput_btn, add_btn, max_btn;
    Ref<Label> num_lbl;
    Ref<Slider> slider;  // if the layout has one
    Text tooManyTip;  // the key of what is said when more is typed; without one the most is taken

protected:
    void onCreate() override;

private:
    void show();
    void keypadOpens();
    void typed(int32_t count);

    int32_t most_ = 0, count_ = 0;
    Callback<int32_t> changed_;
    bool isTyping_ = false;  // the keypad is this one's
};
