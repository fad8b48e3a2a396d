/*
 * Keeps the side panels of the battles up to date. For battles of camps, InitCamp must come before
 * UpdateCamp, since it stores the player's camp and the highest score, which later updates don't
 * carry. InitMain fills the player's own lines from one text split at line breaks, and keeps the
 * reward list that AwardPreviewClick hands to the preview panel.
 */
#include "pvp/battlegrounds/battle_scores.h"

#include "config/table_text.h"
#include "core/global.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "net/inter_client.h"
#include "ui/panels/ui_manager.h"

using FuBenDisplayInfo::RankInfos;

// Without mRankInfo an empty text is split instead, so callers need only check the number of
// lines.
static List<Text> linesOf(const RankInfos& info)
{
    return TableText::entries(info.mRankInfo ? Text(info.mRankInfo->stringDesp) : "", '\n');
}

void CampBar::show(int32_t credit, int32_t most)
{
    // The cast keeps the fraction, so 50 of 200 fills 0.25. A maximum of 0, as before begin, gives
    // an empty bar instead of a division by zero.
    bar_spr->setFillAmount(most > 0 ? float(credit) / float(most) : 0);
    score_lbl->setText(std::to_string(credit) + "/" + std::to_string(most));
}

void CampScoresData::begin(int32_t ownCamp, int32_t mostPoints)
{
    // The camp is kept in the shared client, not in this panel, and showScores reads it from there
    // on each update.
    Global::mInterClient->teamID = ownCamp;
    maxPoint = mostPoints;
}

void CampScoresData::showScores(const List<int32_t>& credits)
{
    // The order of the bars in a battle of two or of three camps, as each camp sees it: the
    // player's own camp comes first.
    static constexpr int32_t ofTwo[][2] = {{0, 1}, {1, 0}};
    static constexpr int32_t ofThree[][3] = {{0, 2, 1}, {1, 0, 2}, {2, 0, 1}};
    // teamID counts from 1 and the credits from 0. With teamID 2 and the credits 30, 50, 20, own
    // is 1 and the row {1, 0, 2} shows 50, 30, 20. An ID out of range is treated as the last camp.
    const int32_t last = credits.size() - 1, team = Global::mInterClient->teamID - 1;
    const int32_t own = isWithin(team, 0, last) ? team : last;
    for (int32_t place = 0; place < std::min(camps.size(), credits.size()); ++place)
        camps[place]->show(credits[last == 1 ? ofTwo[own][place] : ofThree[own][place]], maxPoint);
}

void CampScoresData::InitMain(const Ref<RankInfos>& info)
{
    // Stored before the lines are checked, so the preview gets the new rewards even if the text is
    // too short to show.
    awardList = info->mRewardInfo;
    const List<Text> lines = linesOf(*info);
    if (lines.size() < 3)
        return;
    myScore_lbl->setText(lines[0]);
    nextScore_lbl->setText(lines[1]);
    tipText = lines[2];
}

void CampScoresData::AwardPreviewClick()
{
    if (!awardList.empty())
        UIManager::Open("matchpreviewawardpanel",
                        ValueMap{{"tipText", tipText}, {"awardList", awardList}});
}

void FairyMagicHegemonyLeftPanelData::InitCamp(const Ref<PeakednessFight::Msg_S2C_FieldInfo>& field)
{
    begin(field->nMyTeamId, field->nCreditMax);
    showScores({field->nRedCredit, field->nBlueCredit});
}

void FairyMagicHegemonyLeftPanelData::UpdateCamp(
    const Ref<PeakednessFight::Msg_S2C_UpdateTeamInfo>& teams)
{
    showScores({teams->nRedCredit, teams->nBlueCredit});
}

void ThreeBoundaryDuelLeftPanelData::InitCamp(const Ref<GrabFlagWar::Msg_S2C_FieldInfo>& field)
{
    begin(field->nMyTeamId, field->nCreditMax);
    showScores({field->nRedCredit, field->nBlueCredit, field->nYellowCredit});
}

void ThreeBoundaryDuelLeftPanelData::UpdateCamp(
    const Ref<GrabFlagWar::Msg_S2C_UpdateTeamInfo>& teams)
{
    showScores({teams->nRedCredit, teams->nBlueCredit, teams->nYellowCredit});
}

void PanguLeftPanelData::InitMain(const Ref<RankInfos>& info)
{
    awardList = info->mRewardInfo;
    const List<Text> lines = linesOf(*info);
    // The order of the labels is the order of the lines in the text, so the two must change
    // together. With fewer than five lines, no label is touched.
    const Ref<Label> labels[] = {title_lbl, beKilled_lbl, kill_lbl, myScore_lbl, firstScore_lbl};
    if (lines.size() >= int32_t(std::size(labels)))
        for (int32_t i = 0; i < int32_t(std::size(labels)); ++i)
            labels[i]->setText(lines[i]);
}

void PanguLeftPanelData::AwardPreviewClick()
{
    // The list goes over bare, because PanguPreviewAwardPanelData::Init expects no map.
    if (!awardList.empty())
        UIManager::Open("pangupreviewawardpanel", awardList);
}
