/*
 * Shows the score, the rewards and the picture tips of the war from the server's messages. Tips
 * wait in topQueue. AddTip starts the first one if no countdown runs, and the end of each
 * countdown calls showNext again until the queue is empty. The rewards fold out by a tap, which
 * isWaiting blocks.
 */
#include "pvp/immortal_war/immortal_war_top_panel_data.h"

#include "core/global.h"
#include "items/recycle/row_rewards.h"
#include "messages/FuBenDisplayInfo.h"
#include "net/inter_client.h"
#include "ui/kit/show_rows.h"

using namespace FuBenDisplayInfo;

void ImmortalWarTopItemData::Init(const Ref<DisAwardPanel>& award)
{
    Rewards rewards;
    for (const Ref<DisAward>& item : award->listAwardItem)
        rewards.entries.push_back({item->nItemId, item->nCount});
    // The first entry decides for the whole list. If its id or count is 0, the grid is hidden and
    // a text takes its place.
    const bool hasItems =
        !rewards.entries.empty() && rewards.entries[0].typeId > 0 && rewards.entries[0].count > 0;
    downlabel_lbl->setText(award->strDisLable + (hasItems ? "" : Global::GetTip("F_Z_S_P_3")));
    award_grid->node()->setActive(hasItems);
    if (hasItems)
        showRewardsInRow(award_grid, rewards);
}

void ImmortalWarTopPanelData::InitTopScore(const Ref<TopScoreInfo>& score)
{
    // A message may carry just some of the numbers. The labels of the others keep what they
    // showed.
    if (score->nKillSpecified())
        shalabel_lbl->setText(std::to_string(score->nKill));
    if (score->nAssisantSpecified())
        zhulabel_lbl->setText(std::to_string(score->nAssisant));
    if (score->nSumSpecified())
        zonglabel_lbl->setText(std::to_string(score->nSum));
}

void ImmortalWarTopPanelData::InitItem(const Ref<TopScoreAwardInfo>& awards)
{
    showRows(down_grid, topItem_pref, awards->lisPanel, &ImmortalWarTopItemData::Init);
}

// A tip consists of two pictures. One with fewer can't be shown.
void ImmortalWarTopPanelData::AddTip(const Ref<DisPlayPicTips>& pictures)
{
    if (pictures->tabPicName.size() < 2)
        return;
    topQueue.emplace_back(pictures->tabPicName[0], pictures->tabPicName[1]);
    // During a countdown the new pair just waits. A call to showNext here would cut short the tip
    // on screen.
    if (!showing.running())
        showNext();
}

void ImmortalWarTopPanelData::showNext()
{
    constexpr int32_t secondsShown = 6;
    // With an empty queue this hides the tip and starts no countdown.
    tip_go->setActive(!topQueue.empty());
    if (topQueue.empty())
        return;
    const auto [left, right] = topQueue.front();
    topQueue.pop_front();
    left_spr->setSpriteName(left);
    right_spr->setSpriteName(right);
    for (const Ref<Sprite>& picture : {left_spr, right_spr})
        picture->fitToPixels();
    const auto leftWidth = float(left_spr->width()), rightWidth = float(right_spr->width());
    // Each picture moves by half the other's width, which centres the pair. Widths of 100 and 60
    // give -30 and 50, so the pictures meet at 20 and reach from -80 to 80. The widths must be
    // read after fitToPixels.
    left_spr->node()->setLocalPosition({-rightWidth / 2, 0});
    right_spr->node()->setLocalPosition({leftWidth / 2, 0});
    showing.start(secondsShown, Callback<int32_t>(), {this, &ImmortalWarTopPanelData::showNext});
}

void ImmortalWarTopPanelData::SetWaitingState(bool state)
{
    isWaiting = state;
}

void ImmortalWarTopPanelData::DownDragClick()
{
    // A tap on the open list closes it without a request to the server.
    const bool opens = !isWaiting && !down_go->active();
    if (opens)
        Global::mInterClient->LuaMsg("crossfightwar", 300, "");
    down_go->setActive(opens);
    downDrag_tf->setLocalEuler({0, 0, opens ? 180.0f : 0.0f});
}
