/*
 * Slides the side panel in and out of the screen and fills its help text. Arrow_Click starts the
 * slide, and setIsInScreen ends it by setting the exact positions and clearing isInAnim.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "engine/animation/tween.h"
#include "tables/HelpDB.h"

namespace LogicLibrary {

static constexpr float KuangInPos = 63, KuangOutPos = -298, ArrowInPos = 253, ArrowOutPos = 20;

void FBTipCtrlLogic::Arrow_Click()
{
    constexpr float duration = 0.2f;
    // Clicks during a slide are ignored until setIsInScreen clears the flag.
    if (std::exchange(isInAnim, true))
        return;
    const bool out = isInScreen;
    Tweens::moveLocalX(Data->mObj, out ? KuangOutPos : KuangInPos, duration)->ease(Ease::Linear);
    // Both slides take equally long, so one of them is enough to report the end.
    Tweens::moveLocalX(Data->mArrow, out ? ArrowOutPos : ArrowInPos, duration)
        ->ease(Ease::Linear)
        ->onComplete([this, out] { setIsInScreen(!out); });
    MsgDispatch::SendMsg(out ? EventId("miniTeam_MoveLeft") : EventId("miniTeam_MoveRight"), {},
                         true);
}

// Moves the panel in or out at once, also if it is sliding.
void FBTipCtrlLogic::setIsInScreen(bool isInScreen)
{
    this->isInScreen = isInScreen;
    isInAnim = false;
    // A slide still running would move the nodes away from the positions set below.
    Tweens::kill(Data->mObj);
    Tweens::kill(Data->mArrow);
    TransformUtil::SetX(Data->mObj, isInScreen ? KuangInPos : KuangOutPos);
    TransformUtil::SetX(Data->mArrow, isInScreen ? ArrowInPos : ArrowOutPos);
    TransformUtil::SetEulerAnglesY(Data->Arrow, isInScreen ? 0 : 180);
}

void FBTipCtrlLogic::SetHelpMsg(int32_t id, bool reset)
{
    const Ref<HelpDB> help = JsonDB::Get_HelpDB(id);
    // "a#b" becomes two lines. A missing row empties the label but leaves the scroll position
    // alone.
    Data->HelpLabel->setText(help ? replaceAll(help->_content, "#", "\n") : "");
    if (!help || !reset)
        return;
    Data->help_sv->resetPosition();
    ResetHelpDefaultBg();
}

}
