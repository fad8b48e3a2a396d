/*
 * Moves a widget out of sight and back by a fixed step each frame. The message handlers set
 * moveState, and onFrame does the moving and then returns it to IDLE. isAway stays true from the
 * start of the way out until the way back ends, and savePos is taken anew only while it is false.
 */
#include "tasks/npc_talk/npc_talk_slide_out.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"

void NpcTalkSlideOut::onCreate()
{
    InitPosition();
    listen(LocalMsgType::CHANGE_UI_SIZE, &NpcTalkSlideOut::InitPosition);
    listen(LocalMsgType::NPCTALK_SLIDE_OUT, &NpcTalkSlideOut::OnSlideOut);
    listen(LocalMsgType::NPCTALK_SLIDE_IN, &NpcTalkSlideOut::OnSlideIn);
}

bool NpcTalkSlideOut::isAtRest() const
{
    return !isAway;
}

void NpcTalkSlideOut::onFrame()
{
    // With only left set, the goal is 500 to the left. After 24 frames of 20 the rest is 20, which
    // is under 30, so the 25th frame jumps there.
    constexpr float wayOut = 500, step = 20, nearEnough = 30;
    if (moveState == MoveState::IDLE)
        return;
    const bool leaves = moveState == MoveState::MOVETO;
    const Vec3 goal =
        leaves ? savePos + Vec3{float(right - left), float(up - down)} * wayOut : savePos;
    const Vec3 place = node()->localPosition(), rest = goal - place;
    if (std::abs(rest.x) >= nearEnough || std::abs(rest.y) >= nearEnough)
        return node()->setLocalPosition(
            place + Vec3{std::clamp(rest.x, -step, step), std::clamp(rest.y, -step, step)});
    node()->setLocalPosition(goal);
    moveState = MoveState::IDLE;
    isAway = leaves;
}

// When the main screen is hidden, its part returns to its place at once, and stays there.
void NpcTalkSlideOut::onDisable()
{
    node()->setLocalPosition(savePos);
    moveState = MoveState::IDLE;
    isAway = false;
    if (Global::uiMsgReceive)
        Global::uiMsgReceive->mIsShowSliderUI = true;
}

void NpcTalkSlideOut::InitPosition()
{
    // A place taken during a slide would become the place to return to.
    if (!isAway)
        savePos = node()->localPosition();
}

void NpcTalkSlideOut::OnSlideOut()
{
    Global::uiMsgReceive->mIsShowSliderUI = false;
    moveState = MoveState::MOVETO;
    isAway = true;
}

void NpcTalkSlideOut::OnSlideIn(const Value& atOnce)
{
    Global::uiMsgReceive->mIsShowSliderUI = true;
    moveState = MoveState::MOVESAVE;
    if (atOnce == Value(true))
        node()->setLocalPosition(savePos);
    else
        Global::uiMsgReceive->SetTaskEffectClip();
}
