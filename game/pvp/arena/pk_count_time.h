#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/widget.h"

// The opening of a duel. A banner slides across the screen, then the last seconds are counted down
// in large figures. The panel closes by itself.
class PKCOUNTTIME : public CustomBehavior {
public:
    Ref<Sprite> Tex;

protected:
    void onStart() override;

private:
    void show(int32_t left);

    CountdownSlot count{this};
};
