/*
 * Shows a text for a short time and closes its own panel. Init finds the place and hands the text
 * to AddTaskTips, which starts the fade; from then on onFrame follows the place and counts the
 * time. Each call of AddTaskTips starts the fade and the count again.
 */
#include "tasks/notices/task_tips.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "engine/base/clock.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/tweener.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/notice_places.h"

void TaskTips::Init(const Value& param)
{
    if (Global::uiMsgReceive && Global::uiMsgReceive->IsDie)
        node()->setLayerBelow("DIE");  // a dead player sees no other layer
    findPlace();
    AddTaskTips(textOf(param));
}

// Places the notice anew, since its place changes when a window opens or closes. During a talk it
// stands at the top, above the words.
void TaskTips::findPlace()
{
    constexpr float fromTop = 50;
    Vec2 place = noticePlaces::notice();
    const bool isTalking = Global::uiMsgReceive && !Global::uiMsgReceive->mIsShowSliderUI;
    if (isTalking && !UIManager::HasWindow())
        place.y = Global::mRTAnchor->node()->localPosition().y - fromTop;
    node()->setLocalPosition({place.x, place.y, -1000});
}

void TaskTips::AddTaskTips(const Text& msg)
{
    constexpr int32_t leastWidth = 300, margins = 124;
    // The HTML must be converted before white is removed. "<font color='#ffffff'>Hi</font>" first
    // becomes "[ffffff]Hi" and then "Hi", so that the colour put in front takes effect.
    const Text words = TipStringHander(StringHelper::GetShortName(msg));
    TaskLabel->setText("[5F3506]" + replaceAll(replaceAll(words, "[ffffff]", ""), "[FFFFFF]", ""));
    // A label 200 wide gives 300 + 124 = 424, and one 350 wide gives 474.
    mBgSpr->setWidth(std::max(TaskLabel->width(), leastWidth) + margins);
    mUIPanel->setAlpha(0);
    AlphaTween::begin(node(), 0.25f, 1);
    time = 0;
}

Text TaskTips::TipStringHander(Text desp)
{
    constexpr std::pair<std::string_view, std::string_view> markup[] = {
        {"<br>", "\n"},          {"<br/>", "\n"}, {"</br>", ""},
        {"<font color='#", "["}, {"'>", "]"},     {"</font>", ""}};
    for (const auto& [html, own] : markup)
        desp = replaceAll(desp, html, own);
    return desp;
}

void TaskTips::CloseTaskTipStart()
{
    UIManager::Close("tasktipspanel");
}

void TaskTips::onFrame()
{
    constexpr float secondsShown = 2.5f;
    findPlace();
    // The count begins only when the fade has reached full opacity, so the 2.5 seconds don't
    // include the 0.25 seconds of fading.
    if (mUIPanel->alpha() == 1 && (time += Clock::frameTime()) > secondsShown)
        CloseTaskTipStart();
}
