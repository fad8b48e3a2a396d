#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Label;
class Slider;
}

// Lets the player choose a count: one less, one more, the most, or typed. In a view it is a field
// `Ref<CountPicker> number`, and in its layout `number: {style: countPicker, at: [0, -80]}`.
class CountPicker : public Component, public Listener {
public:
    // Offers the counts from 1 to `most`, beginning with `first`. `changed` hears the count at
    // once, and whenever the player chooses another one.
    void offer(int32_t most, int32_t first, const Callback<int32_t>& changed = {});
    void choose(int32_t count);  // does nothing if the count isn't offered
    int32_t chosen() const { return count_; }

    void LessClick();
    void AddClick();
    void MaxClick();
    void NumInputClick();
    void OnSliderChange();

    Ref<Node> less_btn, numInput_btn, add_btn, max_btn;
    Ref<Label> num_lbl;
    Ref<Slider> slider;  // if the layout has one
    // If the player types more than the most, the count becomes the most, and the text of this key
    // tells him so. The key may be empty.
    Text tooManyTip;

protected:
    void onCreate() override;

private:
    void show();
    void keypadOpens();
    void typed(int32_t count);

    int32_t most_ = 0, count_ = 0;
    Callback<int32_t> changed_;
    bool isTyping_ = false;  // whether this picker has opened the keypad
};
