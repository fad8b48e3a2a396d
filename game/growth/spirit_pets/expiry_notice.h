#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/widgets/label.h"

namespace spiritPet {
struct S_C_ExpireWindow;
}

// The notice on the main screen that a spirit pet's time is over. It stays for ten seconds, and its
// button opens the page of that spirit pet.
class LCExpireTipData : public BQBaseData {
public:
    void Close();
    void ClickShowLog();

    Ref<Node> mObj, item;
    Ref<Label> BGLabel, mName, ButtonFont;

protected:
    void onCreate() override;

private:
    void expiryTold(const Ref<Stream>& payload);
    void onExpired(const Ref<spiritPet::S_C_ExpireWindow>& expired);
    void showNext();
    void hidden();

    int32_t waiting = 0;  // the spirit pet of the next notice, or 0; a later one takes its place
    int32_t lcID = 0;
    CountdownSlot timeLeft{this};
    RoutineSlot shaking{this};
};
