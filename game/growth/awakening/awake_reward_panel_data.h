#pragma once

#include "engine/widgets/label.h"
#include "main_screen/tips/result_panel.h"
#include "ui/kit/effect_slot.h"

namespace AwakeSysSpace {
struct AwakeData;
}
class AttributeRow;
class AwakePanelItemData;

// The result after the guardian is defeated. It shows what the new level gives, and leads the
// player out of the dungeon when its time is up.
class AwakeRewardPanelData : public ResultPanel {
public:
    void Init(const Value& param) override;
    void Close();

    Ref<Label> countDown_lbl;
    Ref<Sprite> effectParent_spr;
    Ref<Grid> attribute_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<AwakePanelItemData> title_go;

protected:
    void onCreate() override;

private:
    void show(const Ref<AwakeSysSpace::AwakeData>& data);

    EffectSlot thunder{this}, shine{this};
};
