#include "activities/window/activity_group.h"

#include "activities/window/activity_page.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/scroll.h"
#include "messages/GameActivity.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

using namespace GameActivity;

void ActivityGroupData::onCreate()
{
    listen(61, 1, &ActivityGroupData::CreatLButtons);
    listen(61, 2, &ActivityGroupData::ShowPanel);
    listen(61, 4, &ActivityGroupData::UpdateActiveChange);
    listen(NewDay::begins, &ActivityGroupData::askAgain);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &ActivityGroupData::askAgain);
}

void ActivityGroupData::askAgain()
{
    if (askedSystem.empty())
        askForShownPage();
    else
        askForGroup(askedFunction, askedSystem);  // the list has the page asked for, too
}

void ActivityGroupData::askForShownPage()
{
    for (const Ref<ActivityButton>& button : shownRows<ActivityButton>(BTScroll))
        if (Info && button->function() == Info->nInfo->nID) {
            repeated.insert(button->function());
            askFor(*button);
        }
}

void ActivityGroupData::askForGroup(const Text& function, const Text& system)
{
    askedFunction = function;
    askedSystem = system;
    question = ++questions;
    Global::mInterClient->LuaMsg(system, 100, function);
}

// A list of activities doesn't say which window has asked for it. A window without a list takes
// any. So does the one that has asked last, since its own list may come after others. The rest only
// take a list that has one of their activities.
void ActivityGroupData::CreatLButtons(const Ref<NotifyActivitybt>& activities)
{
    const auto isHere = [this](const Ref<NotifybtInfo>& told) {
        return bool(activity(told->btID));
    };
    if (activities->btList.empty() || (btInfo && question != questions &&
                                       std::ranges::none_of(activities->btList.view(), isHere)))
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
    const auto buttons = shownRows<ActivityButton>(BTScroll);
    if (buttons.empty())
        return;  // the window is closing
    if (Info && activity(Info->nInfo->nID))
        return askForShownPage();
    BTScroll->resetPosition();
    choose(*buttons.front());
}

void ActivityGroupData::choose(const ActivityButton& activity)
{
    chosen = activity.function();
    if (Info && Info->nInfo->nID == chosen)
        return;
    askFor(activity);
}

void ActivityGroupData::askFor(const ActivityButton& activity)
{
    awaited.insert(activity.function());
    activity.AskPage();
}

void ActivityGroupData::ChangeLeftBtnSelectBg()
{
    for (const Ref<ActivityButton>& button : shownRows<ActivityButton>(BTScroll))
        button->showChosen(Info && button->function() == Info->nInfo->nID);
}

Ref<NotifybtInfo> ActivityGroupData::activity(int32_t id) const
{
    if (btInfo)
        for (const Ref<NotifybtInfo>& told : btInfo->btList)
            if (told->btID == id)
                return told;
    return nullptr;
}

// Shows the page that has come, unless the player has tapped another tab since he asked for it. A
// page without an id belongs to the tab that was tapped last.
void ActivityGroupData::ShowPanel(const Ref<NotifyPanelInfo>& page)
{
    if (page->nInfo && !page->nInfo->nIDSpecified() && awaited.contains(chosen))
        page->nInfo->nID = chosen;
    if (!page->nInfo || (btInfo && !activity(page->nInfo->nID)))
        return;
    const bool wasAsked = !awaited.extract(page->nInfo->nID).empty();
    readsOn = !repeated.extract(page->nInfo->nID).empty();
    if (!wasAsked)
        endClaims(page->nInfo->nID);
    const bool isAnother = !Info || Info->nInfo->nID != page->nInfo->nID;
    if (wasAsked && isAnother && page->nInfo->nID != chosen)
        return;
    if (isAnother)
        Ui::refuseQuickTaps();  // the same buttons buy something else now
    Info = page;
    ChangeLeftBtnSelectBg();
    showPage(isAnother);
}

// A page that the window hasn't asked for answers the claims that wait. They end a moment later, so
// that a double tap doesn't claim twice.
void ActivityGroupData::endClaims(int32_t activity)
{
    std::vector<DeedSlot*> answered;
    for (auto& [goal, claim] : claims)
        if (goal.first == activity && claim.isAwaited())
            answered.push_back(&claim);
    if (answered.empty())
        return;
    claimsEnd.after(TapPause::doubleTap, {this, [answered] {
                                              for (DeedSlot* claim : answered)
                                                  claim->answered();
                                          }});
}

void ActivityGroupData::showPicture(const Ref<TextureWidget>& widget) const
{
    const Ref<NotifybtInfo> shown = activity(Info->nInfo->nID);
    const Text name = !shown                    ? Text()
                      : shown->btPicSpecified() ? Text(shown->btPic)
                                                : std::to_string(shown->btID);
    if (name.empty())
        UITextureManager::Instance().ClearTexture(widget);
    else
        showCommonPicture(widget, name);
}

// The message names the goal, but not its activity. If a claim for a goal with this number still
// waits on another page, the message answers that claim.
void ActivityGroupData::UpdateActiveChange(const Ref<NotifyActivityChange>& change)
{
    if (!Info)
        return;
    const int32_t shown = Info->nInfo->nID;
    for (auto& [goal, claim] : claims)
        if (goal.first != shown && goal.second == change->nSubID && claim.isAwaited())
            return claim.answered();
    claims[{shown, change->nSubID}].answered();
    for (const Goal& goal : Info->rewardInfo)
        if (goal->changeInfo && goal->changeInfo->nSubID == change->nSubID)
            goal->changeInfo->nState = change->nState;
    showChange(*change);
}

void ActivityGroupData::claim(const Goal& goal)
{
    if (!claims[{Info->nInfo->nID, numberOf(goal)}].ask())
        return;
    const auto click = make<C2S_ButtonClick>();
    click->nActType = Info->nInfo->nID;
    click->nSubID = numberOf(goal);
    Global::SendLuaMsg(system(), 300, click);
}

Text ActivityGroupData::system() const
{
    return "GameActivity";
}

void ActivityGroupData::leaveFor(int32_t function)
{
    Close_Click();
    SystemOpenUtil::OpenPanel(function);
}
