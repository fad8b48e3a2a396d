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
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

using namespace GameActivity;

namespace {

// The layouts that a page may have. Any other number is a plain list of goals.
enum Kind : int32_t {
    Reward = 4,
    OtherReward,
    LeadsOn,   // to a function
    Exchange,  // of things for others
    Poster,    // without goals
    FreeReward,
    Thanks,
    Ranking = 12,
};

bool hasSingleReward(int32_t kind)
{
    return kind == Reward || kind == OtherReward || kind == FreeReward;
}

void showPicture(const Ref<TextureWidget>& widget, const Ref<NotifybtInfo>& activity)
{
    const Text name = !activity                    ? Text()
                      : activity->btPicSpecified() ? Text(activity->btPic)
                                                   : std::to_string(activity->btID);
    if (name.empty())
        UITextureManager::Instance().ClearTexture(widget);
    else
        showCommonPicture(widget, name);
}

Text timeText(int32_t seconds)
{
    const int32_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    Text time;
    for (const auto& [count, unit] :
         {std::pair(days, "p_10161"), {hours, "T_F_H_10534"}, {minutes, "P_S_10284"}})
        if (count > 0)
            time += std::to_string(count) + Global::GetTip(unit);
    return Global::GetTip("H_D_C_D_11387", time + std::to_string(seconds % 60));
}

}

void HuoDongCtrlData::onCreate()
{
    specialPlace = SpecialObj->node()->localPosition();
    listen(61, 1, &HuoDongCtrlData::CreatLButtons);
    listen(61, 2, &HuoDongCtrlData::ShowPanel);
    listen(61, 3, &HuoDongCtrlData::InfoChange);
    listen(61, 4, &HuoDongCtrlData::UpdateActiveChange);
    listen(73, 1, &HuoDongCtrlData::ShowGifts);
    listen(73, 2, &HuoDongCtrlData::InitPanel);
}

void HuoDongCtrlData::Init(const Value& param)
{
    constexpr const char* gifts = "1135";
    const Text group = param.to<Text>();
    if (const Ref<system_openDB> function = SystemOpenUtil::GetSystemOpenDef(group))
        title->setText(function->_t_system_name);
    if (group == gifts)
        Global::mInterClient->LuaMsg("SServerGift", 100, "");
    else
        Global::mInterClient->LuaMsg("GameActivity", 100, group);
}

// Other windows ask for activities, too. Theirs have no button here.
void HuoDongCtrlData::CreatLButtons(const Ref<NotifyActivitybt>& activities)
{
    const auto isHere = [this](const Ref<NotifybtInfo>& told) {
        return bool(activity(told->btID));
    };
    if (activities->btList.empty() ||
        (btInfo && std::ranges::none_of(activities->btList.view(), isHere)))
        return;
    btInfo = activities;
    showRows(BTScroll, BTBlueprint, btInfo->btList,
             [this](ActivityButton& button, const Ref<NotifybtInfo>& told, int32_t index) {
                 button.SetInfo(told);
                 button.node()->setLocalPosition(
                     {btnLeftStartPosX + float(index % 2 * btnLeftOffsetPosX),
                      btnLeftStartPosY - float(index * btnLeftOffsetPosY)});
             });
    ChangeLeftBtnSelectBg();
    if (!Info || !activity(Info->nInfo->nID)) {
        BTScroll->resetPosition();
        shownRows<ActivityButton>(BTScroll).front()->AskPage();
    }
}

void HuoDongCtrlData::ChangeLeftBtnSelectBg()
{
    for (const Ref<ActivityButton>& button : shownRows<ActivityButton>(BTScroll))
        button->showChosen(Info && button->function() == Info->nInfo->nID);
}

Ref<NotifybtInfo> HuoDongCtrlData::activity(int32_t id) const
{
    if (btInfo)
        for (const Ref<NotifybtInfo>& told : btInfo->btList)
            if (told->btID == id)
                return told;
    return nullptr;
}

void HuoDongCtrlData::ShowPanel(const Ref<NotifyPanelInfo>& page)
{
    constexpr const char* thanksPanel = "ganenpanel";  // which scripts hang into the window
    if (!page->nInfo || (btInfo && !activity(page->nInfo->nID)))
        return;
    const bool isAnother = !Info || Info->nInfo->nID != page->nInfo->nID;
    Info = page;
    claims.clear();
    ChangeLeftBtnSelectBg();

    const bool isSingle = hasSingleReward(kind());
    singleObj->setActive(isSingle);
    otherObj->setActive(!isSingle);
    showCommonPicture(title_tex, kind() == FreeReward ? "word_lingyuangou1" : "word_lingyuangou");
    showPicture(isSingle ? singleBG : BigBG, activity(Info->nInfo->nID));
    sortGoals(Info->rewardInfo, !isSingle && IsNeedSort(Info->nInfo->nID));
    isSingle ? ShowSpecial() : Showother();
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
    showRows(otherGrid, blueprint, kind() == Poster ? List<Goal>() : Info->rewardInfo,
             &ActivityGoal::InitSub);
}

void HuoDongCtrlData::ShowSpecial()
{
    const auto place = std::ranges::find(zeroBuyItemPos.view(), int32_t(Info->nInfo->nID),
                                         [](const Ref<ZeroBuyItemPos>& one) { return one->actId; });
    const bool isFree = kind() == FreeReward, hasPlace = place != zeroBuyItemPos.view().end();
    SpecialObj->node()->setLocalPosition(isFree && hasPlace ? (*place)->Pos : specialPlace);
    SpecialObj->perLine = isFree ? 3 : 0;
    zeroCost->setActive(isFree);
    const Goal goal = firstGoal();
    showRewards(SpecialObj, goal ? activityItems(goal->rewardList) : Rewards());
}

// A head may come before its page, or by itself.
void HuoDongCtrlData::InfoChange(const Ref<NotifyActivityInfo>& head)
{
    if (Info && head->nID != Info->nInfo->nID)
        return;
    totalInfo = head;
    otherInfoLabel->setText(head->coinString);
    help_btn->setActive(!head->nDesp.empty());
    ShowTime();
    ShowTopButton();

    const bool leadsOn = head->nType == LeadsOn && head->openUIDSpecified();
    leadOn_btn->node()->setActive(leadsOn || head->nType == Ranking);
    setCaption(leadOn_btn->node(), Global::GetTip(leadsOn ? "H_D_C_D_11393" : "H_D_C_D_11392"));
}

// The last second stays.
void HuoDongCtrlData::ShowTime()
{
    if (totalInfo->nLeftTime > 0)
        return timeCount.start(totalInfo->nLeftTime, timeLabel, {},
                               [](int32_t left) { return timeText(std::max(left, 1)); });
    timeCount.stop();
    timeLabel->setText("");
}

void HuoDongCtrlData::ShowTopButton()
{
    if (const Goal goal = firstGoal())
        showActivityState({topBT, got, topRedPoint}, stateOf(goal), kind() == FreeReward);
    else
        for (const Ref<Sprite>& part : {topBT, got})
            part->node()->setActive(false);
}

void HuoDongCtrlData::UpdateActiveChange(const Ref<NotifyActivityChange>& change)
{
    if (!Info)
        return;
    claims.erase(change->nSubID);
    for (const Goal& goal : Info->rewardInfo)
        if (goal->changeInfo && goal->changeInfo->nSubID == change->nSubID)
            goal->changeInfo->nState = change->nState;
    if (hasSingleReward(kind()))
        return ShowTopButton();
    if (IsNeedSort(Info->nInfo->nID)) {
        sortGoals(Info->rewardInfo, true);
        return Showother();
    }
    for (const Ref<ActivityGoal>& row : shownRows<ActivityGoal>(otherGrid))
        if (numberOf(row->goal()) == change->nSubID)
            row->FreshButton();
}

void HuoDongCtrlData::TopButton_Click()
{
    Global::OpenCloseSound();
    const Goal goal = firstGoal();
    if (kind() != FreeReward && stateOf(goal) == ActivityState::recharge)
        leaveFor(recharge);
    else if (kind() != FreeReward && stateOf(goal) == ActivityState::shop)
        leaveFor(shop);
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

void HuoDongCtrlData::claim(const Goal& goal)
{
    if (!claims[numberOf(goal)].ask())
        return;
    const auto click = make<C2S_ButtonClick>();
    click->nActType = Info->nInfo->nID;
    click->nSubID = numberOf(goal);
    Global::SendLuaMsg("GameActivity", 300, click);
}

void HuoDongCtrlData::leaveFor(int32_t function)
{
    UIManager::Close("huodongpanel");
    SystemOpenUtil::OpenPanel(function);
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

int32_t HuoDongCtrlData::kind() const
{
    return Info->nInfo->nType;
}

HuoDongCtrlData::Goal HuoDongCtrlData::firstGoal() const
{
    return Info && !Info->rewardInfo.empty() ? Info->rewardInfo[0] : nullptr;
}
