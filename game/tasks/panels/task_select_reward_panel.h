#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

// Lets the player choose one of two rewards for a step of the main task. If both are free and he
// doesn't choose in time, chance does.
class TaskSelectRewardPanel : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the step of the main task
    void ChooseLeft();
    void ChooseRight();
    void Close();

    Ref<Label> mLeftGoodNameLable, mRightGoodNameLable;
    Ref<Sprite> mLeftGoodModelTf, mRightGoodModelTf;
    Ref<Node> mLeftGoodIconTf, mRightGoodIconTf;
    Ref<Node> mFreeModel, mMoneyModel;
    Ref<Label> mCountDownLable, mNeedMoneyCountLable;
    int32_t mWaitTime = 10;  // the seconds that the player has to choose

private:
    void UpdateInfo(const Text& offers);
    void showOffer(const List<Text>& offer, bool isLeft);
    void AutoSelect();
    void SendMsg(int32_t id);

    CountdownSlot hesitation{this};
};
