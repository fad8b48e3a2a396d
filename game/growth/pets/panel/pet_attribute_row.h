#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

// A row for an attribute of a pet, with the part that comes from its equipment.
class petAttriItemData : public Component {
public:
    void SetInfo(const Text& name, const Text& val, const Text& equip);
    void SetDelta(int64_t gain);  // shows the gain, which rises beside the value for a moment

    int32_t attribute = 0;

    Ref<Sprite> effect_spr;
    Ref<Label> name_lbl, val_lbl, delta_lbl, equip_lbl;
    float deltaAnimDuration = 0.6f, deltaPosY = 20;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    Vec3 deltaStartLocalPos;
    RoutineSlot deltaEnd{this};
    EffectSlot sweep{this};
};
