/*
 * Cross-fades the corner between the function buttons and the combat pad. Requests meet in
 * LogicShowButtons, which may postpone or drop them, and otherwise hands over to showFunctions or
 * showSkills. nowShowButton holds the current face, isSwitching blocks a second change while one
 * runs, and closeTime counts down in Update until the function buttons give way. Apart from this,
 * the skill part of the pad can fade out when there is no fight, so the pad's effects depend on
 * both fades.
 */
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "guides/guide_manager_logic.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/bottom/down_controller_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/assets/render_order.h"

namespace LogicLibrary {

namespace {

// The switch lasts longer than the fade, so finishFade can run before the next change is accepted.
constexpr float faceFadeSeconds = 0.5f, faceSwitchSeconds = 0.6f;

// Effects can't fade, so they are shown or hidden when the fade has ended.
void finishFade(const Ref<Widget>& face, bool shown)
{
    face->setAlpha(shown ? 1 : 0);
    face->setDepth(shown ? 1 : 0);
    for (const auto& effect : face->node()->allBelow<RenderQueueBySprite>(true))
        effect->node()->setActive(shown);
}

void fadeFace(const Ref<Node>& face, bool shown)
{
    const auto widget = face->component<Widget>();
    // An unfinished fade must go first, or two tweens would pull the same alpha in opposite
    // directions.
    Tweens::kill(widget);
    Tweens::fade(widget, shown ? 1 : 0, faceFadeSeconds)->onComplete([widget, shown] {
        finishFade(widget, shown);
    });
}

}

bool DownControllerLogic::IsButtonShow() const
{
    return nowShowButton;
}

void DownControllerLogic::SwitchButtons()
{
    LogicShowButtons(!nowShowButton);
}

void DownControllerLogic::LogicShowButtons(bool isShow)
{
    if (!Data)
        return;
    // Nothing is animated while the corner is hidden. A request for the pad is applied in one
    // step, and one for the function buttons is ignored.
    if (!Data->node()->activeInTree()) {
        if (!isShow) {
            nowShowButton = false;
            resetUnseen();
        }
        return;
    }
    if (!isShow && ModelManager::Get<GuideManagerLogic>()->NeedLockRightDownSwitch()) {
        // The function buttons stay for the guide, and give way later.
        closeTime = nowShowButton ? openSeconds : 0;
        return;
    }
    // Requests during a running switch are dropped, not queued. endSwitch opens the way again
    // after 0.6 seconds.
    if (std::exchange(isSwitching, true))
        return;
    switchCor.start(endSwitch());
    nowShowButton = isShow;
    if (isShow)
        showFunctions();
    else
        showSkills();
}

Routine DownControllerLogic::endSwitch()
{
    co_await seconds(faceSwitchSeconds);
    isSwitching = false;
}

void DownControllerLogic::showFunctions()
{
    showPadEffects(false);
    fadeFace(Data->rightDownPanel, false);
    fadeFace(Data->buttons, true);
    MsgDispatch::SendMsg(LocalMsgType::SWITCH_RIGHT_DOWN, true, true);
    turnArrow(-135);
    closeTime = openSeconds;
    MsgDispatch::SendMsg("NOTIFY_NEARBY_NPC_STATUS_CLOSE", 0);
}

void DownControllerLogic::showSkills()
{
    // The effects come back only if the skill part is fully visible; otherwise they would glow
    // over a faded pad.
    showPadEffects(Data->needHideObj->alpha() >= 1);
    fadeFace(Data->buttons, false);
    fadeFace(Data->rightDownPanel, true);
    MsgDispatch::SendMsg(LocalMsgType::SWITCH_RIGHT_DOWN, false, true);
    turnArrow(0);
    DelayToReset.start(showPadAgain());
    MsgDispatch::SendMsg("NOTIFY_NEARBY_NPC_STATUS_CLOSE", 1);
}

// The wheel of soul skills opens over the small buttons, so they fade out meanwhile.
void DownControllerLogic::makeRoomForWheel(bool isOpen)
{
    fadeFace(Data->rightDown_grid->node(), !isOpen);
}

// KeepShowingButtons makes the pad's face inactive, which a fade doesn't undo. This turns it on
// again once the switch is over.
Routine DownControllerLogic::showPadAgain()
{
    co_await seconds(faceSwitchSeconds);
    Data->rightDownPanel->setActive(true);
}

void DownControllerLogic::resetUnseen()
{
    for (const Ref<Node>& face : {Data->buttons, Data->rightDownPanel}) {
        Tweens::kill(face);
        finishFade(face->component<Widget>(), face == Data->rightDownPanel);
    }
    // No SWITCH_RIGHT_DOWN is sent on this path, so the buttons are told directly.
    for (const Ref<DownCenterButtonData>& button : Data->buttonList)
        button->SwitchRightDown(false);
    Tweens::kill(Data->buttonArrow);
    Data->buttonArrow->setLocalEuler({});
    Data->rightDownPanel->setActive(true);
    SceneNodeExpand::BQShow(Global::uiMsgReceive->littleChatPanel);
}

void DownControllerLogic::turnArrow(float angle)
{
    Tweens::rotate(Data->buttonArrow, {0, 0, angle}, 0.3f)->ease(Ease::Linear);
}

void DownControllerLogic::KeepShowingButtons()
{
    // Zero switches off the countdown in Update. A later press on a function button arms it again
    // with 30 seconds, in LogicOnRightDownBtn.
    closeTime = 0;
    // A pending showPadAgain would bring the pad back over the buttons.
    DelayToReset.stop();
    Data->rightDownPanel->setActive(false);
    Tweens::complete(Data->buttons);
    Tweens::complete(Data->buttonArrow);
    Data->buttonArrow->setLocalEuler({0, 0, 45});
    isSwitching = false;
    nowShowButton = true;
}

void DownControllerLogic::Update()
{
    if (closeTime <= 0)
        return;
    closeTime -= Clock::frameTime();
    // Runs once per countdown: the step that reaches zero or less asks for the pad, and later
    // frames leave at the check above.
    if (closeTime <= 0)
        LogicShowButtons(false);
}

void DownControllerLogic::ShowSkillButton()
{
    inFight = true;
    Data->needHideObj->setAlpha(1);
    showPadEffects(Data->rightDownPanel->component<Widget>()->alpha() >= 1);
}

// Only notes that the fight is over. The fading itself is done by DelayHideSkillButton.
void DownControllerLogic::HideSkillButton()
{
    inFight = false;
}

Routine DownControllerLogic::DelayHideSkillButton()
{
    co_await seconds(5);
    // Checked after the wait, so a fight that began within those 5 seconds keeps the skills
    // visible.
    if (inFight || !Data->node()->active())
        co_return;
    showPadEffects(false);
    Tweens::fade(Data->needHideObj, 0, faceFadeSeconds);
}

void DownControllerLogic::showPadEffects(bool shown)
{
    for (const Ref<Node>& effect : Data->needHideEffect)
        effect->setActive(shown);
}

// OutBack runs a little past the place and settles back.
void DownControllerLogic::MoveIn(const Ref<Node>& part, Vec3 place)
{
    Tweens::moveLocal(part, place, faceSwitchSeconds)->ease(Ease::OutBack);
}

// InBack first draws back a little, then leaves.
void DownControllerLogic::MoveOut(const Ref<Node>& part, Vec3 place)
{
    Tweens::moveLocal(part, place, faceSwitchSeconds)->ease(Ease::InBack);
}

}
