#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct RankedPlayer;

// A row of the ranking board.
class NewRanking3DItemData : public BQBaseData {
public:
    void SetInfo(int32_t chart, int32_t place, const RankedPlayer& player);
    void showChosen(bool isChosen) const;

    // Colours and sizes for scripts that write the columns of their own rows.
    Color GetLabelParam2Color() const;
    Color GetLabelParam3Color() const;
    int32_t GetLabelParam1FontSize() const;
    int32_t GetLabelParam2FontSize() const;
    int32_t GetLabelParam3FontSize() const;
    Color GetLabelParam3EffectColor() const;
    int32_t GetLabelParam3EffectType() const;

    int32_t type = 0;  // the type of the row's chart
    int32_t rank = 0;
    Ref<Sprite> bg_spr, sprite_flagIcon_spr;
    Ref<Label> label_rankNum_lbl, label_param1_lbl, label_param2_lbl, label_param3_lbl;
    Ref<Node> heart_spr, chosen_go;
};
