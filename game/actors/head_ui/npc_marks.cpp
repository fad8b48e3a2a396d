/*
 * Switches the task mark over an NPC and the speech bubble that covers it for three seconds. The
 * marks share one sprite and differ in picture and in whether the effect and the animation run.
 * Say hides the mark through showBubble, and DelayToClose brings it back.
 */
#include "actors/head_ui/npc_marks.h"

#include "actors/head_ui/scene_head_talk_item_data.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tweener.h"

void npcflag::ShowAccept()
{
    show("img_NPC3", true);
}

void npcflag::ShowComplete()
{
    show("img_NPC4", true);
}

void npcflag::ShowNoTask()
{
    show("img_NPC3", false);
    TransformUtil::SetXY(flag->node(), 27, 235);
}

void npcflag::Hide()
{
    flag->node()->setActive(false);
}

void npcflag::NoBubble()
{
    // Without an atlas the sprite has no picture to draw, though its node may stay active.
    flag->setAtlas(nullptr);
}

void npcflag::show(const Text& sprite, bool isLively)
{
    flag->setSpriteName(sprite);
    flag->fitToPixels();
    flag->node()->setActive(true);
    effect->setActive(isLively);
    animation->setEnabled(isLively);
}

void NpcSay::SetHight(int32_t hight)
{
    TransformUtil::SetY(offset, float(hight));
}

void NpcSay::Say(const Text& word)
{
    labelSay->setText(word);
    // Stops the countdown of the last words, or it would close the new bubble too early. Words at
    // second 0 and again at second 2 stay until second 5, not 3.
    SayDelayToClose.stop();
    if (node()->activeInTree())
        DelayToShow();
}

void NpcSay::DelayToShow()
{
    SceneHeadTalkItemData::fitBubble(*spriteBg, *labelSay);
    labelSay->node()->setLocalPosition({27, 212, -16});
    showBubble(true);
    SayDelayToClose.start(DelayToClose());
}

Routine NpcSay::DelayToClose()
{
    co_await seconds(3);
    showBubble(false);
}

void NpcSay::showBubble(bool show)
{
    // The parts stay active, and only their scale is switched. The mark always gets the opposite
    // scale, so the two aren't seen together.
    for (const Ref<Node>& part : {spriteBg->node(), labelSay->node()}) {
        part->setActive(true);
        TransformUtil::SetScale(part, show ? 1 : 0);
    }
    TransformUtil::SetScale(objNpcFlag, show ? 0 : 1);
}
