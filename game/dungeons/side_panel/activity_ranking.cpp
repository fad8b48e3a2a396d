/*
 * Lays out an activity's ranking from top to bottom: the description, a button whose look depends
 * on its type, and the tiers of rewards. ShowRanking fills everything, while ShowTotalInfo renews
 * only the description and the button and moves the tiers to fit. Clicks go up to the panel's
 * logic, which reads the kept info.
 */
#include "dungeons/side_panel/activity_ranking.h"

#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "items/cells/item_cells.h"
#include "messages/FuBenDisplayInfo.h"
#include "ui/kit/show_rows.h"

using FuBenDisplayInfo::InfoList;
using FuBenDisplayInfo::otherReward;
using FuBenDisplayInfo::RankInfos;

void RankRewardData::SetInfo(const Ref<otherReward>& tier)
{
    constexpr float height = 94;
    Title->setText(tier->strAwardDes);
    showRewards(itemTran, tier->itemList);
    // Tiers count from 1 and hang downwards: mIndex 1 lies at 0, mIndex 3 at -188.
    TransformUtil::SetY(node(), -height * float(tier->mIndex - 1));
}

void ActivityRanking::ShowRanking(const Ref<RankInfos>& ranking)
{
    constexpr int32_t narrow = 2, wide = 6;
    Desp->setSpacingY(ranking->mType == Global::GetTip("FBT_C_L_10683") ? narrow : wide);
    ShowTotalInfo(ranking->mRankInfo);
    showRows(RewardParent, RewardObj, ranking->mRewardInfo, &RankRewardData::SetInfo);
    ranking_sv->resetPosition();
}

void ActivityRanking::ShowTotalInfo(const Ref<InfoList>& info)
{
    this->info = info;
    Desp->setText(info ? Text(info->stringDesp) : "");
    // The height must be read after the text is set. With the text at 0, a height of 60 and a
    // spacing of 22, the rewards begin at -82.
    TransformUtil::SetY(RewardParent, Desp->node()->localPosition().y - float(Desp->height()) -
                                          float(spacingOfDespRewardObj));
    showButton();
}

void ActivityRanking::showButton()
{
    static constexpr struct {
        const char* sprite;
        int32_t width, height;
        Vec3 place;
    } looks[] = {
        {"anniu-blue", 50, 50, {239, -79, 0}},
        {"anniu-yellow", 134, 48, {133, -142, 0}},
        {"wenhao3", 28, 28, {249, -22, 0}},
    };
    const bool isThere = info && info->buttonTypeSpecified();
    ButtonBG->node()->setActive(isThere);
    if (!isThere)
        return;
    ButtonFont->setText(info->buttonFont);
    // Button types count from 1, the table from 0. An unknown type keeps the look of the button
    // that was shown before.
    const int32_t kind = info->buttonType - 1;
    if (kind < 0 || kind >= int32_t(std::size(looks)))
        return;
    ButtonBG->setSpriteName(looks[kind].sprite);
    ButtonBG->setSize(looks[kind].width, looks[kind].height);
    ButtonBG->fitCollider();
    ButtonBG->node()->setLocalPosition(looks[kind].place);
}

void ActivityRanking::Button_Click()
{
    node()->above<FBTipCtrlData>()->logic()->Button_Click();
}
