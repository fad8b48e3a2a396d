#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// Stands while the device plays a movie over the whole screen, and tells of its end.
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

// A description, which a template brings with its text.
class DespPanelData : public Component {
public:
    void Des();

    Ref<Label> Desp;
};
