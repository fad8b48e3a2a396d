#pragma once

#include "engine/names.h"

// Fits the interface to the screen. Panels are made for 16 to 9; on a narrower screen the interface
// keeps its width and becomes higher. When the screen changes its shape, the event CHANGE_UI_SIZE
// tells everything that stands at an edge.
class ScreenFit : public Component {
protected:
    void onCreate() override { fit(); }
    void onFrame() override;
    int frameOrder() const override { return -400; }

private:
    void fit();

    std::pair<int, int> fitted_;
};
