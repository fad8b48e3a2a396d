#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

namespace InterMsg {
struct InterGhost;
}

// The boss or player whom the hero has chosen: so far its name, level, health and buffs.
class BossHeadControllerData : public Component {
public:
    void InitData(const Ref<InterMsg::InterGhost>& record);
    void ShowPlayerMsg();  // a player's card

    Ref<Label> name_lbl, level_lbl;
    Ref<Sprite> health_spr;
    Ref<Node> buffBarBlueprint, buffs_tf;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    Ref<InterMsg::InterGhost> target;
};
