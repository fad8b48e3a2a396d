#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct RankedPlayer;

// A row of the ranking board.
class NewRanking3DItemData : public BQBaseData {
public:
    void SetInfo(int32_t chart, int32_t place, const RankedPlayer& player);
    void showChosen(bool isChosen) const;

    int32_t rank = 0;
    Ref<Sprite> bg_spr, sprite_flagIcon_spr;
    Ref<Label> label_rankNum_lbl, label_param1_lbl, label_param2_lbl, label_param3_lbl;
    Ref<Node> heart_spr, chosen_go;
};
