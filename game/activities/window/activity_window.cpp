/*
 * Runs the window in which the player looks through a group of activities. Init asks the server
 * for the group, and the answers come back as lists of buttons, pages and heads. Gifts are first
 * converted, so that the base class handles them like other activities. showPage picks a layout by
 * kind(), sorts the goals, fills the single reward or the list, and ends with InfoChange for the
 * head. A head may also come by itself, so Info (the page) and totalInfo (the head) are kept
 * apart, and Info may still be null when totalInfo is set.
 */
#include "activities/window/activity_window.h"

#include "activities/window/activity_page.h"
#include "activities/window/activity_state.h"
#include "core/global.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/GameActivity.h"
#include "messages/SServerGiftSpace.h"
#include "net/inter_client.h"
#include "settings/functions/function_id.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

using namespace GameActivity;

namespace {

// The layouts that a page may have. Any other number is a plain list of goals.
enum Kind : int32_t {
    // The numbers run on from 4, so FreeReward is 9 and Thanks is 10. They are compared with the
    // server's nType, so an entry put in between would shift the ones after it.
    Reward = 4,
    OtherReward,
    LeadsOn,   // has a button that opens a function
    Exchange,  // exchanges items for others
    Poster,    // a picture without goals
    FreeReward,
    Thanks,
    Ranking = 12,
};

bool hasSingleReward(int32_t kind)
{
    return kind == Reward || kind == OtherReward || kind == FreeReward;
}

}

void HuoDongCtrlData::onCreate()
{
    // Kept before a page can move the node, since ShowSpecial moves it for some free rewards and
    // has to bring it back for the others.
    specialPlace = special_tf->localPosition();
    ActivityGroupData::onCreate();
    listen(61, 3, &HuoDongCtrlData::InfoChange);
    listen(73, 1, &HuoDongCtrlData::ShowGifts);
    listen(73, 2, &HuoDongCtrlData::InitPanel);
}

void HuoDongCtrlData::Init(const Value& param)
{
    constexpr const char* gifts = "1135";
    const Text group = param.to<Text>();
    if (const Ref<system_openDB> function = SystemOpenUtil::GetSystemOpenDef(group))
        title->setText(function->_t_system_name);
    // The gifts belong to another system, which answers with the messages of group 73.
    if (group == gifts)
        askForGroup("", "SServerGift");
    else
        askForGroup(group);
}

void HuoDongCtrlData::showPage(bool isAnother)
{
    constexpr const char* thanksPanel = "ganenpanel";  // scripts add it to the window
    const bool isSingle = hasSingleReward(kind());
    singleObj->setActive(isSingle);
    otherObj->setActive(!isSingle);
    showCommonPicture(title_tex, kind() == FreeReward ? "word_lingyuangou1" : "word_lingyuangou");
    showPicture(isSingle ? singleBG : BigBG);
    // This must come before the page is filled, because firstGoal takes entry 0. On a page with a
    // single reward, a goal that can be claimed thus gets the top button.
    sortGoals(Info->rewardInfo, !isSingle && IsNeedSort(Info->nInfo->nID));
    isSingle ? ShowSpecial() : Showother();
    // If the same page comes again, the player's place in the list is kept.
    if (isAnother)
        otherPanel->resetPosition();
    if (const Ref<Node> thanks = node()->find(thanksPanel); thanks && kind() != Thanks)
        destroy(thanks);
    InfoChange(Info->nInfo);
}

void HuoDongCtrlData::Showother()
{
    const Ref<ActivityGoal> blueprint = kind() == Exchange  ? exchangeBlueprint
                                        : kind() == Ranking ? rankBlueprint
                                                            : ObjBlueprint;
    // A poster gets an empty list, even if the server sent goals with it.
    showRows(otherGrid, blueprint, kind() == Poster ? List<Goal>() : Info->rewardInfo,
             &ActivityGoal::InitSub);
}

void HuoDongCtrlData::ShowSpecial()
{
    const auto place = std::ranges::find(zeroBuyItemPos.view(), int32_t(Info->nInfo->nID),
                                         [](const Ref<ZeroBuyItemPos>& one) { return one->actId; });
    const bool isFree = kind() == FreeReward, hasPlace = place != zeroBuyItemPos.view().end();
    // Only a free reward with an entry of its own is moved. Any other one goes back to the place
    // from the template, which undoes the move of an earlier page.
    special_tf->setLocalPosition(isFree && hasPlace ? (*place)->Pos : specialPlace);
    zeroCost->setActive(isFree);
    const Goal goal = firstGoal();
    const Rewards rewards = goal ? activityItems(goal->rewardList) : Rewards();
    // Half the count, rounded up. Seven rewards give 4, so the lines hold 4 and 3. Four rewards
    // give 2, which is raised to 3, so the lines hold 3 and 1.
    const int32_t half = int32_t(rewards.entries.size() + 1) / 2;
    SpecialObj->perLine = isFree ? std::max(half, 3) : 0;  // in two lines at most
    showRewards(SpecialObj, rewards);
}

// Shows the head of a page. It may come before its page, or alone.
void HuoDongCtrlData::InfoChange(const Ref<NotifyActivityInfo>& head)
{
    // A head of another activity than the one on show is dropped. Before the first page there is
    // nothing to compare with, so any head is taken.
    if (Info && head->nID != Info->nInfo->nID)
        return;
    totalInfo = head;
    otherInfoLabel->setText(head->coinString);
    help_btn->setActive(!head->nDesp.empty());
    ShowTime();
    ShowTopButton();

    // The head's own type is used here instead of kind(), which needs a page. A page of type
    // LeadsOn has the button only if the server names a function to open, while a ranking always
    // has it.
    const bool leadsOn = head->nType == LeadsOn && head->openUIDSpecified();
    leadOn_btn->node()->setActive(leadsOn || head->nType == Ranking);
    setCaption(leadOn_btn->node(), Global::GetTip(leadsOn ? "H_D_C_D_11393" : "H_D_C_D_11392"));
}

// When the time is up, the last second stays in sight.
void HuoDongCtrlData::ShowTime()
{
    if (totalInfo->nLeftTime > 0)
        return timeCount.start(totalInfo->nLeftTime, timeLabel, {}, activityTimeLeft);
    // Without this, the countdown of an earlier head would go on writing to the label.
    timeCount.stop();
    timeLabel->setText("");
}

void HuoDongCtrlData::ShowTopButton()
{
    // kind() is only reached if there is a goal, and so a page. Without a goal, both the button
    // and the stamp are hidden.
    if (const Goal goal = firstGoal())
        showActivityState({topBT, got, topRedPoint}, stateOf(goal), kind() == FreeReward);
    else
        for (const Ref<Sprite>& part : {topBT, got})
            part->node()->setActive(false);
}

// Redraws as little as the change allows. The buttons read the state from the goal and not from
// `change`, so the goal must have its new state before this is called.
void HuoDongCtrlData::showChange(const NotifyActivityChange& change)
{
    if (hasSingleReward(kind()))
        return ShowTopButton();
    // Here a claimed goal moves to the end, so the rows have to be filled again instead of
    // refreshing one.
    if (IsNeedSort(Info->nInfo->nID)) {
        sortGoals(Info->rewardInfo, true);
        return Showother();
    }
    for (const Ref<ActivityGoal>& row : shownRows<ActivityGoal>(otherGrid))
        if (numberOf(row->goal()) == change.nSubID)
            row->FreshButton();
}

void HuoDongCtrlData::TopButton_Click()
{
    Global::OpenCloseSound();
    const Goal goal = firstGoal();
    // stateOf needs a goal, and ShowTopButton hides the button when there is none. The states
    // recharge and shop lead to other windows, except for a free reward, which is claimed in any
    // state.
    if (kind() != FreeReward && stateOf(goal) == ActivityState::recharge)
        leaveFor(FunctionId::recharge);
    else if (kind() != FreeReward && stateOf(goal) == ActivityState::shop)
        leaveFor(FunctionId::mall);
    else
        claim(goal);
}

void HuoDongCtrlData::LeadOn_Click()
{
    Global::OpenCloseSound();
    if (totalInfo->nType == Ranking)
        openFeaturePanel("actrankpanel", int32_t(totalInfo->openRankID));
    else
        leaveFor(totalInfo->openUID);
}

void HuoDongCtrlData::OnClickHelpBtn()
{
    Global::OpenCloseSound();
    Global::ShowHelp(Text(totalInfo->nDesp));
}

void HuoDongCtrlData::Close_Click()
{
    Global::OpenCloseSound();
    UIManager::Close("huodongpanel");
}

void HuoDongCtrlData::ShowGifts(const Ref<SServerGiftSpace::ActivitybtList>& gifts)
{
    CreatLButtons(activitiesOf(gifts));
}

void HuoDongCtrlData::InitPanel(const Ref<SServerGiftSpace::ActivityTotalInfo>& gift)
{
    ShowPanel(pageOf(gift));
}

// May only be called once a page has come, since Info is null until then.
int32_t HuoDongCtrlData::kind() const
{
    return Info->nInfo->nType;
}

HuoDongCtrlData::Goal HuoDongCtrlData::firstGoal() const
{
    return Info && !Info->rewardInfo.empty() ? Info->rewardInfo[0] : nullptr;
}
