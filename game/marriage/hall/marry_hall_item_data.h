#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace MarrySystem {
struct SeekingInfo;
}

// The notice of somebody who looks for a partner, with the next step towards him: follow him,
// befriend him, propose to him.
class MarryHallItemData : public CustomBehavior {
public:
    void SetData(const Ref<MarrySystem::SeekingInfo>& seekingInfo);

    void IconClick();
    void FlowerClick();
    void ConcernClick();
    void AddFriendClick();
    void ProposeClick();

    Ref<Sprite> icon_spr, iconQuality_spr;
    Ref<Label> name_lbl, level_lbl, charm_lbl, notice_lbl;
    Ref<Node> online_go;  // shown while that player is offline
    Ref<Node> concern_btn, addFriend_btn, propose_btn;

private:
    Ref<MarrySystem::SeekingInfo> seekingInfo;
};
