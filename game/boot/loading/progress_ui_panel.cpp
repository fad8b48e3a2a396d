/*
 * Shows a looping bar with a stage text and running dots while the client enters the world.
 * UpdateProgress just stores the stage text; onFrame adds the dots and writes both to the label.
 * The stage texts are read when the update check is complete, and until then they are three empty
 * strings.
 */
#include "boot/loading/progress_ui_panel.h"

#include "boot/loading/loading_panel.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/preload_text.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "ui/widgets/step_timer.h"

void ProgressUIPanel::onCreate()
{
    LoopingBar::onCreate();
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &ProgressUIPanel::readStageTexts);
    Global::ComputeAndSetUIScale(progressUI, false, 1280, 720);
}

void ProgressUIPanel::readStageTexts()
{
    randomProgressStr = {preloadText("Initializing_Environment"), preloadText("Map_Being_Created"),
                         preloadText("Entering_World ")};  // the key does end with a blank
}

void ProgressUIPanel::ShowProgressUI()
{
    if (ActiveSelf())
        return;
    showLine(LoadingPanel::GetLoaingDes());
    _instance->setActive(true);
    PlayAni();
}

void ProgressUIPanel::PlayAni()
{
    // The first opening creates the tween. HideProgressUI pauses it, so a later opening finds it
    // stopped and begins again from zero.
    if (!valueTo)
        startBar();
    else if (!valueTo->playing())
        restartBar();
}

void ProgressUIPanel::UpdateProgress(int32_t value)
{
    if (value == -1) {
        restartBar();
        labelProgress->setText("");
        labelProgressStr.clear();
        randomStrID = 0;
    } else if (value == 0)
        labelProgressStr = "1";
    else if (value >= 100)
        labelProgressStr = Global::GetTip("P_UIP_11513");
    else {
        labelProgressStr = randomProgressStr[randomStrID];
        // The index stops at the last stage: with three texts, a fourth call shows the third text
        // again.
        randomStrID = std::min(randomStrID + 1, randomProgressStr.size() - 1);
    }
}

void ProgressUIPanel::UpdateProgressText(const Value& param)
{
    showLine(param ? std::optional(LoadingPanel::GetLoaingDes()) : std::nullopt);
}

void ProgressUIPanel::onFrame()
{
    // The dots run "", ".", "..", "..." and then start over, one change a second. An empty stage
    // text hides them too.
    if (stepIsOver(curTime, Clock::frameTime(), refreshTime))
        loadingPoint = loadingPoint == "..." ? "" : loadingPoint + ".";
    labelProgress->setText(labelProgressStr.empty() ? "" : labelProgressStr + loadingPoint);
}
