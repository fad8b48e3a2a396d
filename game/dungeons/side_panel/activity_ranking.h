#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"

namespace FuBenDisplayInfo {
struct InfoList;
struct RankInfos;
struct otherReward;
}

// A tier of an activity's rewards.
class RankRewardData : public Component {
public:
    void SetInfo(const Ref<FuBenDisplayInfo::otherReward>& tier);

    Ref<Label> Title;
    Ref<Grid> itemTran;
};

// An activity in the side panel. It shows the player's standing, a button, and the tiers of
// rewards.
class ActivityRanking : public Component {
public:
    void ShowRanking(const Ref<FuBenDisplayInfo::RankInfos>& ranking);
    void ShowTotalInfo(const Ref<FuBenDisplayInfo::InfoList>& info);  // keeps the tiers of rewards
    void Button_Click();

    Ref<ScrollView> ranking_sv;
    Ref<Label> Desp;
    Ref<Node> RewardParent;
    Ref<RankRewardData> RewardObj;
    int32_t spacingOfDespRewardObj = 22;
    Ref<Sprite> ButtonBG;
    Ref<Label> ButtonFont;

    Ref<FuBenDisplayInfo::InfoList> info;

private:
    void showButton();
};
