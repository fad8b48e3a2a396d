#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/widgets/label.h"

namespace spiritPet {
struct S_C_ExpireWindow;
}

// Tells on the main screen for ten seconds that a spirit pet's time is over, and leads to it.
class LCExpireTipData : public BQBaseData {
public:
    void Close();
    void ClickShowLog();

    Ref<Node> mObj, item;
    Ref<Label> BGLabel, mName, ButtonFont;

protected:
    void onCreate() override;

private:
    void onExpired(const Ref<spiritPet::S_C_ExpireWindow>& expired);
    void showNext();
    void hidden();

    int32_t waiting = 0;  // the last one that was told and not shown yet
    int32_t lcID = 0;
    CountdownSlot timeLeft{this};
    RoutineSlot shaking{this};
};
