#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"
#include "engine/widgets/label.h"

// The banner that names the god into whom the hero has turned.
class GodBodyEffectTipsView : public Component {
public:
    void InitBodyId(int32_t bodyId);

    Ref<Label> title_lbl;
    Ref<Sprite> headIcon_spr, godName_spr;

protected:
    void onDisable() override;
};
