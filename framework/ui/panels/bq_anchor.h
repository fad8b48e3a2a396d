#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Keeps its node at an edge or corner of the screen.
class BQAnchor : public Component, public Listener {
public:
    enum class Side {
        BottomLeft,
        Left,
        TopLeft,
        Top,
        TopRight,
        Right,
        BottomRight,
        Bottom,
        Center
    };

    void SetSide(Side side);
    void InitPosition(const Value& param);

    Side side = Side::Center;
    bool adjustIPhoneX = false;  // keeps clear of the notch at the left or right edge

    static constexpr float offsetIPhoneX = 60;

protected:
    void onCreate() override;
    void onStart() override;

private:
    float inset() const;
};

// Puts its node in the middle of the screen whenever the node is shown, wherever its page lies.
class ScreenMiddle : public BQAnchor {
protected:
    void onEnable() override;
};
