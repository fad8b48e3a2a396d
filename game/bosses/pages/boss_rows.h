#pragma once

#include "bosses/field_boss.h"
#include "core/time/slots.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

// A layer in the first column of a page of bosses.
class BossLayerItemData : public Component {
public:
    void SetLayerData(int32_t layer, const Text& mapName, const Text& tip);
    void SetSelectState(bool isChosen);
    void ClickLayerItem();
    int32_t layer() const { return layer_; }

    Callback<> clicked;
    Ref<Sprite> bg_spr;
    Ref<Label> layer_lbl;
    Ref<Label> tip_lbl;  // none on most pages, whose layers have no words of their own

private:
    int32_t layer_ = 0;
};

// A boss in the second column of a page: how strong he is, and whether he is there.
class BossPanelItemData : public Component {
public:
    void SetBossData(const Ref<FieldBoss>& boss);
    void SetSelectState(bool isChosen);
    void SetAttentionState(bool isFollowed);
    void ClickItem();
    const Ref<FieldBoss>& boss() const { return boss_; }

    Callback<> clicked;
    Ref<Node> select_go, attention_go, redPoint_go, doubleDrop_go;
    Ref<Sprite> bossHead_spr, stateTip_spr;
    Ref<Label> name_lbl, level_lbl, fresh_lbl;

private:
    void showState();

    Ref<FieldBoss> boss_;
    CountdownSlot countdown{this};
    bool isSelect = false;
};
