#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace MarrySystem {
struct Relationship_Data;
}

// A row of somebody whom the player follows, or who follows him.
class MarryFanItemData : public CustomBehavior {
public:
    void SetData(int32_t relationType, const Ref<MarrySystem::Relationship_Data>& person);

    void IconClick();
    void FlowerClick();
    void AddFriendClick();
    void ProposeClick();
    void ContactClick();
    void RemoveConcernClick();
    void RemoveFanClick();

    Ref<Sprite> icon_spr, iconQuality_spr;
    Ref<Label> name_lbl, level_lbl, intimacy_lbl, status_lbl;
    Ref<Node> online_go;                                // shown while that player is offline
    Ref<Node> addFriend_btn, propose_btn, contact_btn;  // one of them is shown, for the next step
    Ref<Node> removeConcern_btn, removeFan_btn;

private:
    void remove();

    int32_t relationType = 0;
    Ref<MarrySystem::Relationship_Data> relationship_Data;
    Ref<CommonSpace::PlayerFacadeInfo> facade;
    DeedSlot removing;
};
