#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

namespace InterMsg {
struct InterGhost;
}

// The boss or player whom the hero has chosen: so far its name, level and health.
class BossHeadControllerData : public Component {
public:
    void InitData(const Ref<InterMsg::InterGhost>& record);

    Ref<Label> name_lbl, level_lbl;
    Ref<Sprite> health_spr;

protected:
    void onFrame() override;

private:
    Ref<InterMsg::InterGhost> target;
};
