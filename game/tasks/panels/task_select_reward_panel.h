#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

// Lets the player choose one of the two rewards of a main task's step. Where both are free, chance
// chooses for one who hesitates.
class TaskSelectRewardPanel : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the step
    void ChooseLeft();
    void ChooseRight();
    void Close();

    Ref<Label> mLeftGoodNameLable, mRightGoodNameLable;
    Ref<Sprite> mLeftGoodModelTf, mRightGoodModelTf;
    Ref<Node> mLeftGoodIconTf, mRightGoodIconTf;
    Ref<Node> mFreeModel, mMoneyModel;
    Ref<Label> mCountDownLable, mNeedMoneyCountLable;
    int32_t mWaitTime = 10;  // seconds

private:
    void UpdateInfo(const Text& offers);
    void showOffer(const List<Text>& offer, bool isLeft);
    void AutoSelect();
    void SendMsg(int32_t id);

    CountdownSlot hesitation{this};
};
