#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/tips/result_panel.h"

// The panel after a defeat in a dungeon. From here the player can leave, try again, or see what
// makes the hero stronger.
class FuBenFailData : public ResultPanel {
public:
    void Init(const Value& param) override;
    void ChallengeAgainButtonClick();
    void GotoBeStrongClick();
    void Close();

    Ref<Sprite> mask_tex, title_spr;  // the mask uncovers the title
    Ref<Label> tile_lbl;
    Ref<Node> star_go;
    List<Ref<Sprite>> mStars;
    Ref<Grid> buttonGrid_grid;
    Ref<Node> challengeAgainButton_btn, gotoBeStrong_btn;
    Ref<Label> mMoveTime;

protected:
    void onCreate() override;

private:
    void DoAnim();

    int32_t typeId = 0, configId = 0;
};
