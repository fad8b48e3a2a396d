/*
 * Shows an investment as a list of cards, one for each step, and lets the player claim a step by
 * tapping its card. Init receives the whole page and builds the cards. Afterwards message 61/4
 * brings single changes, and RefreshState passes each on to the card with that step. A tap goes
 * the other way: the card hands its step to the panel, whose claim sends it with the activity's
 * id.
 */
#include "activities/welfare/investment/seven_day_investment.h"

#include "activities/window/activity_page.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "messages/GameActivity.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"

using namespace GameActivity;

void InvestItemData::SetData(const Ref<NotifyRewardInfo>& step)
{
    step_ = numberOf(step);
    node()->setName(std::to_string(step_));
    if (step->rewardList.empty())
        hideItem(awardItem_tf);
    else
        showItem(awardItem_tf, step->rewardList[0]->nTypeid, step->rewardList[0]->zipNum,
                 [](ItemParam& icon) { icon.CanClick = false; });  // a tap on the card claims
    // The text holds the name and the amount, parted by a comma: "Day 1,500" gives "Day 1" and
    // "500". Without a comma the amount stays empty.
    const List<Text> words = TableText::entries(step->despText, ',');
    name_lbl->setText(words.empty() ? Text() : words[0]);
    money_lbl->setText(words.size() >= 2 ? words[1] : Text());
    RefreshState(step->changeInfo);
}

void InvestItemData::RefreshState(const Ref<NotifyActivityChange>& change)
{
    // A step without a change counts as state 0.
    const Award award = awardOf(change ? int32_t(change->nState) : 0);
    Global::SetGreyRecursively(bg_btn, award == Award::Claimed);
    bg_btn->component<BoxCollider>()->setEnabled(award != Award::Claimed);
    end_go->setActive(award == Award::Claimed);
    redPoint_go->setActive(award == Award::ToClaim);
}

void InvestItemData::setHeight(int32_t height)
{
    // Measured from the present height, so a repeated call with the same height moves nothing.
    // From 262 to 438 the name and the red dot rise by 176, and the icon by 88.
    const float more = float(height) - bg_spr->height();
    const auto raise = [](const Ref<Node>& part, float by) {
        part->setLocalPosition(part->localPosition() + Vec3{0, by, 0});
    };
    raise(name_lbl->node(), more);
    raise(redPoint_go, more);
    raise(awardItem_tf, more / 2);
    bg_spr->setHeight(height);
    const auto button = bg_btn->component<Widget>();
    button->setHeight(height);
    button->fitCollider();
}

void InvestItemData::BgClick()
{
    node()->above<SevenDayInvestPanelData>()->claim(step_);
}

void SevenDayInvestPanelData::onCreate()
{
    listen(61, 4, &SevenDayInvestPanelData::RefreshState);
}

void SevenDayInvestPanelData::onStart()
{
    glow.show("gaofantouzi_effect", effect_spr);
}

void SevenDayInvestPanelData::Init(const Value& param)
{
    static constexpr int32_t heights[] = {262, 262, 262, 262, 438, 445, 460};
    if (!param.is<Ref<NotifyPanelInfo>>())
        return;
    panelInfo = param.exact<Ref<NotifyPanelInfo>>();
    const List<Ref<NotifyRewardInfo>> steps = panelInfo->rewardInfo.clone();
    // Each card takes its height from the table by index, so steps beyond the table's end are
    // dropped. This cuts a clone; panelInfo keeps the full list.
    steps.resize(std::min(steps.size(), int(std::size(heights))));
    showRows(itemParent_grid, item_pref, steps,
             [this](InvestItemData& row, const Ref<NotifyRewardInfo>& step, int32_t index) {
                 row.SetData(step);
                 row.setHeight(heights[index]);
             });
}

void SevenDayInvestPanelData::RefreshState(const Ref<NotifyActivityChange>& change)
{
    // Any news about a step frees its slot, whatever the new state, so that it can be claimed
    // again.
    claims.erase(change->nSubID);
    for (const Ref<InvestItemData>& row : shownRows<InvestItemData>(itemParent_grid))
        if (row->step() == change->nSubID)
            row->RefreshState(change);
}

void SevenDayInvestPanelData::claim(int32_t step)
{
    // The slot comes last in this test, so a tap without a page doesn't use it up.
    if (!panelInfo || !panelInfo->nInfo || !claims[step].ask())
        return;
    const auto click = make<C2S_ButtonClick>();
    click->nActType = panelInfo->nInfo->nID;
    click->nSubID = step;
    Global::SendLuaMsg("GameActivity", 300, click);
}
