#pragma once

#include "engine/names.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace BossTarget {
struct BossTargetNode;
}
namespace engine {
class Label;
class Sprite;
}

// The tab of a layer of targets.
class BossTargetLayerItemData : public Component {
public:
    void InitData(int32_t layer);
    void SetRedPointState(bool isOn);
    void Select(bool isOn);
    void ItemClick();
    int32_t layer() const { return layer_; }

    Callback<> clicked;
    Ref<Sprite> ground_btn;
    Ref<Label> name_lbl;
    Ref<Node> redPoint_go;

private:
    int32_t layer_ = 0;
};

// A target: a boss to be slain several times. The button leads to him, and afterwards claims the
// award.
class BossTargetTaskItemData : public Component {
public:
    enum State { Running, Complete, Claimed };

    void InitTaskData(const Ref<BossTarget::BossTargetNode>& node);
    void GetClick();

    Callback<> claimed;  // the player claims the award

    Ref<Sprite> icon_spr, progress_spr;
    Ref<Label> desc_lbl, progress_lbl, exp_lbl;
    Ref<Grid> item_grid;
    Ref<Label> get_lbl;
    Ref<Node> redPoint_go;

private:
    void ShowAward(const Text& awards);
    void GoThere() const;

    Ref<BossTarget::BossTargetNode> curNode;
};
