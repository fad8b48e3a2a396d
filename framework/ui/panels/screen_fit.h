#pragma once

#include "engine/names.h"

// Panels are made for 16 to 9. On a narrower screen the interface keeps their width and is higher.
// Who stands at an edge hears when the screen changes its shape.
class ScreenFit : public Component {
protected:
    void onCreate() override { fit(); }
    void onFrame() override;
    int frameOrder() const override { return -400; }

private:
    void fit();

    std::pair<int, int> fitted_;
};
