#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// Is open while the device plays a movie over the whole screen, and tells when that has ended.
class GameDespData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the movie's name
    void SkipClick();

protected:
    void onCreate() override;
    void onFrame() override;

private:
    Routine PlayPhoneMovie();

    Text movieName;
    bool isSkipMovie = false;
};

// A panel with a description. The text comes with the template.
class DespPanelData : public Component {
public:
    void Des();

    Ref<Label> Desp;
};
