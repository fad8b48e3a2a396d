/*
 * Shows the lines of a talk and the options beside a greeting. A line types its words and then
 * reports its id through finishEvent, whether the typing ends by itself or NowFinish cuts it
 * short. An option hands its button to the panel's logic, which runs the link.
 */
#include "tasks/npc_talk/npc_talk_item.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "messages/Npc.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "ui/emoticons/emotion_label.h"

// The configured speed, or 30 without one, applies only to lines that aren't hurried.
static int32_t charactersPerSecond(bool isHurried, bool isMainTask)
{
    if (isHurried)
        return isMainTask ? 300 : 100;
    const Text setting = Global::GetGlobalConfig("CHARS_PRE_SECOND");
    return setting.empty() ? 30 : BQUtil::ParseInt(setting);
}

void NpcTalkItem::InitInfo(bool mainrole, const Text& name, const Text& desc, int32_t currentid,
                           const Callback<int32_t>& event, bool isJump, bool isMain)
{
    constexpr int32_t mIntiHeight = 92;
    mCurrentId = currentid;
    finishEvent = event;
    mShowName->setText(replaceAll(name, "[381414]", "[FEFBE4FF]"));
    mShowDesc->setText(desc);
    EmotionLabel::ShowEmotionLabel(mShowDesc);
    // The height is read after the words and emoticons are in place, because the panel stacks its
    // lines by it. A text 40 high gives 132.
    mDescBgHeight = mShowDesc->height() + mIntiHeight;
    mObj1->node()->setActive(mainrole);
    mObj2->node()->setActive(!mainrole);
    (mainrole ? mObj1 : mObj2)->setHeight(mDescBgHeight);

    const Ref<Typewriter> typing = mShowDesc->node()->component<Typewriter>();
    // With nothing to type, the line reports its end right here, before InitInfo returns. The
    // caller's event must be ready for that.
    if (!typing || desc.empty())
        return TalkFinish();
    mCharsAniFinish = false;
    typing->charsPerSecond = charactersPerSecond(isJump, isMain);
    // Without this, a line that is set up twice would report its end twice.
    typing->finished.clear();
    typing->finished.add({this, &NpcTalkItem::TalkFinish});
    typing->toBeginning();
}

void NpcTalkItem::NowFinish()
{
    // A line that has already ended isn't finished again, so its event doesn't run a second time.
    if (!mCharsAniFinish)
        mShowDesc->node()->component<Typewriter>()->finish();
}

void NpcTalkItem::TalkFinish()
{
    mCharsAniFinish = true;
    finishEvent(mCurrentId);
}

void NpcTalkSelectItem::Init(const Ref<Npc::Button>& button,
                             const Ref<LogicLibrary::NpcTalkPanelLogic>& talk)
{
    btnMsg = button;
    panelLogic = talk;
    labelName->setText(button->strName);
}

bool NpcTalkSelectItem::IsTaskID(int32_t taskID) const
{
    return btnMsg->iFunTaskId == taskID;
}

void NpcTalkSelectItem::OnItemClick()
{
    panelLogic->runsLinkOf(*btnMsg);
}
