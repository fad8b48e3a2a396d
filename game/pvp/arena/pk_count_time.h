#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/widget.h"

// Opens a duel: a banner slides across the screen, the last seconds come in large, and it closes
// by itself.
class PKCOUNTTIME : public CustomBehavior {
public:
    Ref<Sprite> Tex;

protected:
    void onStart() override;

private:
    void show(int32_t left);

    CountdownSlot count{this};
};
