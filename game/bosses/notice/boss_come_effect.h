#pragma once

#include "core/time/slots.h"
#include "engine/names.h"

// Announces a boss in the middle of the screen, for a moment.
class BossComeEffect : public Component {
public:
    Ref<Node> icon_go;  // springs forward

protected:
    void onEnable() override;

private:
    Routine hide();

    RoutineSlot mHideCor{this};
};
