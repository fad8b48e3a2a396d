/*
 * Shows what the hero is doing by himself, and makes the letters of a caption hop. Every frame
 * AutoActTip reads the state in DisplayMap and picks at most one caption, which lies in the strip
 * Content. The animation is independent of this and starts its endless wave whenever its component
 * is enabled.
 */
#include "main_screen/bottom/auto_act_tip.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "world/map/display_map.h"

static void hideFlyShoes()
{
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
}

void AutoActTip::onCreate()
{
    Global::uiMsgReceive->_AutoActTip = this;
    HideAutoTips();
}

void AutoActTip::onFrame()
{
    if (!DisplayMap::mTarget)
        return;
    const bool digging = bool(DisplayMap::DigDic);
    // The order of the tests is their priority: a hero who follows someone while fighting gets the
    // caption for following.
    if (DisplayMap::mFollowTargetID != 0)
        select(objAutoFollow);
    else if (DisplayMap::mIsStopDoingSth)
        HideAutoTips();
    else if (DisplayMap::mAutoFightState == DisplayMap::hooking ||
             DisplayMap::mAutoFightState == DisplayMap::fightingTarget) {
        select(objAutoFight);
        hideFlyShoes();
    } else if (DisplayMap::mIsCollecting) {
        select(digging ? objDigCollect : objAutoCollect);
        hideFlyShoes();
    } else if (DisplayMap::mIsSitting)
        HideAll();
    else if (DisplayMap::mIsCrossAuto)
        select(digging ? objDigGo : objAutoGo);
    else
        HideAutoTips();
}

void AutoActTip::select(const Ref<Node>& caption)
{
    // Skips the work while the caption is already seen. A caption left active under a hidden strip
    // isn't active in the tree, so the strip is still shown again.
    if (caption->activeInTree())
        return;
    HideAll();
    caption->setActive(true);
    Content->setActive(true);
}

void AutoActTip::HideAutoTips()
{
    // onFrame can come here every frame, and this test lets the message out only when the strip
    // really closes.
    if (!Content->active())
        return;
    hideFlyShoes();
    Content->setActive(false);
}

void AutoActTip::HideAll()
{
    for (const Ref<Node>& caption :
         {objAutoFight, objAutoGo, objAutoCollect, objAutoFollow, objDigGo, objDigCollect})
        caption->setActive(false);
}

void AutoActTipAnimation::onEnable()
{
    for (const Ref<Node>& letter : list)  // the last wave may have been cut off in mid-air
        TransformUtil::SetY(letter, 0);
    startRoutine(AutoPlay());
}

Routine AutoActTipAnimation::AutoPlay()
{
    while (!list.empty()) {
        for (int i = 0; i < list.size(); ++i) {
            // Each hop runs on its own while the loop goes on. With 10 units at 50 a second, it
            // takes about 0.2 seconds up and 0.2 down, so it is over before the next wave, at
            // least 0.5 seconds later, reaches the same letter.
            startRoutine(Play(list[i]));
            co_await seconds(0.1);
        }
        co_await seconds(0.4);
    }
}

Routine AutoActTipAnimation::Play(Ref<Node> letter)
{
    const auto height = [&] { return letter->localPosition().y; };
    while (height() < float(up)) {
        TransformUtil::SetY(letter, height() + Clock::frameTime() * speed);
        co_await nextFrame();
    }
    while (height() > 0) {
        TransformUtil::SetY(letter, height() - Clock::frameTime() * speed);
        co_await nextFrame();
    }
    // The last step may end below the line, depending on the frame time, so the letter is put back
    // exactly.
    TransformUtil::SetY(letter, 0);
}
