#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// A label whose dots run while the player waits: "Loading.", "Loading..", "Loading...".
class AutoPointPointPoint : public Component {
public:
    // The dots run behind a text that has some, unless they belong to a size, as in "12.5MB".
    void SetText(const Text& text);

    Ref<Label> label;
    int32_t pointNumber = 3;  // at most
    float changeTime = 1;     // seconds between two dots

protected:
    void onFrame() override;
    void onDisable() override;

private:
    int32_t nowPointNumber = 0;
    float nowTime = 0;  // since the last dot
    Text cacheText;     // without the running dots
    bool isAutoPoint = false;
};
