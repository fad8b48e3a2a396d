#pragma once

#include "dungeons/layers/floors_page.h"

// The page of the palace. It shows one floor with its guard, and turns between the three floors of
// a group.
class PalacePanelData : public FloorsPage {
public:
    const Kind& kind() const override;
    void OnClickLeftArrow();
    void OnClickRightArrow();

    Ref<Label> highestScoreValue_lbl, todayScoreValue_lbl, floorValue_lbl;
    Ref<Sprite> modelTrans_spr;
    Ref<Node> pass_go, left_btn, right_btn;

protected:
    const Text& unit() const override;
    void showFloors() override;

private:
    void SetPalaceItem(int32_t clearedToday);
    void turnTo(int32_t index);
    void SetModel(const copy_common_configDB& floor);

    List<int32_t> showLayer;  // none before the first reply
    int32_t currentShowLayerIndex = 0;
};
