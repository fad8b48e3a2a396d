#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "main_screen/tips/result_panel.h"
#include "ui/kit/effect_slot.h"

// Lets the rewards appear one after the other, and then the buttons.
class FuBenWinAniCtrl : public Component {
public:
    void ShowAward();

    Ref<Node> awardParent, btnParent;

private:
    Routine reveal();

    RoutineSlot revealing{this};
};

// The panel after a victory in a dungeon. It shows the stars and the rewards, and leads out or to
// the next floor. When the time is up, the hero goes on by himself if he can.
class FuBenWinData : public ResultPanel {
public:
    void Init(const Value& param) override;
    void ChallengeNextButtonClick();
    void Close();

    Ref<Sprite> effectParent_tf;
    Ref<Node> starParent, emblem;  // only one of the two is shown
    List<Ref<Sprite>> mStars, mStarEffectParents;
    Ref<ScrollView> mItemList;
    Ref<Grid> mItemParent, buttonGrid_grid;
    Ref<FuBenWinAniCtrl> rewards;
    Ref<Node> leaveButton_btn, challengeNextButton_btn;
    Ref<Label> numTip_lbl, levelTip_lbl, allTip_lbl;
    Ref<Label> mMoveTime;

protected:
    void onCreate() override;

private:
    void showStars(const Value& earned);
    void SetButtons();
    bool mayTryAgain() const;
    int32_t nextNeedLevel() const;
    bool isTopFloor() const;

    int32_t typeId = 0, configId = 0;
    std::optional<int32_t> nParam1;  // the tries that are left, where they are counted
    bool canNext = false;
    EffectSlot victory{this};
    RoutineSlot rewarding{this};
};
