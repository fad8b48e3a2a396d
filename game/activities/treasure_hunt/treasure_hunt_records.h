#pragma once

#include "core/custom_behavior.h"

namespace EquipTreasureHunt {
struct noteNode;
}
namespace engine {
class Label;
}

// A record of the equipment hunt: who has won what.
class treasureHuntRecordItemData : public Component {
public:
    void SetInfo(const Ref<EquipTreasureHunt::noteNode>& node);

    Ref<Label> desc_lbl;
    Ref<Node> top_go;  // marks a top prize
};

// The panel with all records of the dragon hunt. Its parameter is their list.
class dragonRecordPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void CreateNodeItem(const List<Ref<EquipTreasureHunt::noteNode>>& records);
    void OnClickClose();

    Ref<Node> bg_tf, none_go;
    Ref<Label> content_lbl;
};
