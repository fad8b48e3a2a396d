#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Pins its node to an edge or corner of the screen, beside the notch.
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
    bool adjustIPhoneX = false;  // keeps clear of the notch

    static constexpr float offsetIPhoneX = 60;

protected:
    void onCreate() override;
    void onStart() override;

private:
    float inset() const;
};

// Has its node in the middle of the screen whenever it is shown, wherever its page is.
class ScreenMiddle : public BQAnchor {
protected:
    void onEnable() override;
};
