#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

// Tells the player about marriage, and leads there once it is open for him.
class MarryNoticePanelData : public CustomBehavior {
public:
    void GoOn_Click();
    void Close_Click();

    Ref<Label> content_lbl, goOn_lbl;
    Ref<Sprite> effectParent_spr;

protected:
    void onStart() override;

private:
    void ShowContent();

    EffectSlot glow{this};
    RoutineSlot MarryNotice{this};  // closes the panel if a guide has opened it
};
