#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"

namespace MarrySystem {
struct Relationship_Data;
}

// Somebody whom the player follows, or who follows him.
class MarryFanItemData : public CustomBehavior {
public:
    enum Relation : int32_t { Followed = 1, Follower };

    void SetData(int32_t relationType, const Ref<MarrySystem::Relationship_Data>& person);

    void IconClick();
    void FlowerClick();
    void AddFriendClick();
    void ProposeClick();
    void ContactClick();
    void RemoveClick();  // ends the relation that the list is of

    Ref<Sprite> icon_spr, iconQuality_spr;
    Ref<Label> name_lbl, level_lbl, intimacy_lbl, status_lbl;
    Ref<Node> online_go;  // the mark of one who is offline
    Ref<Grid> btn_grid;
    Ref<Node> addFriend_btn, propose_btn, contact_btn, removeConcern_btn, removeFan_btn;

private:
    int32_t relationType = 0;
    Ref<MarrySystem::Relationship_Data> relationship_Data;
    AnswerSlot befriending, removing;
};
