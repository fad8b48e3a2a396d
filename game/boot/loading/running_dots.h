#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// A label whose dots run while the player waits: "Loading.", "Loading..", "Loading...".
class AutoPointPointPoint : public Component {
public:
    // A text with dots gets running dots instead of its own. A size such as "12.5MB" stays as it
    // is.
    void SetText(const Text& text);

    Ref<Label> label;
    int32_t pointNumber = 3;  // the most dots that are shown
    float changeTime = 1;     // seconds between two dots

protected:
    void onFrame() override;
    void onDisable() override;

private:
    int32_t nowPointNumber = 0;
    float nowTime = 0;  // seconds since the last dot
    Text cacheText;     // the text without running dots
    bool isAutoPoint = false;
};
