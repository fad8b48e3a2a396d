/*
 * Decides from the progress that showProgress stores whether the player can sweep or challenge. A
 * sweep click goes through canSweep to the subclass's offerSweep. A challenge click does nothing
 * until there is progress, then either enters or first asks about a sweep.
 */
#include "dungeons/layers/climb_page.h"

#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

using LogicLibrary::ExperiencePanelLogic;

void ClimbPage::SweepClick()
{
    if (canSweep(true))
        offerSweep();
}

void ClimbPage::ChallengeClick()
{
    if (!hasProgress)
        return;
    if (!canSweep(false))
        return enterOnce();
    // The progress may change while the question stands, so SweepClick checks canSweep again and
    // tells the reason if it fails.
    const auto question = ask(Global::GetTip("TIP_EXPERIENCE_CANSWEEPTEXT"),
                              {this, &ClimbPage::SweepClick}, {this, &ClimbPage::enterOnce});
    question->LButtonFont = Global::GetTip("T_I_FBT_2");
}

void ClimbPage::showProgress(const Progress& progress, const Text& unit)
{
    constexpr int32_t last = ExperiencePanelLogic::lastLayer;
    hasProgress = true;
    allMaxLayer = std::clamp(progress.everCleared, 0, last);
    const int32_t clearedBefore =
        std::exchange(todayMaxLayer, std::clamp(progress.clearedToday, 0, last));
    if (sweepPanelData && todayMaxLayer != clearedBefore)
        sweepPanelData->CloseSweepPanel();  // the offers on it were for other floors
    // Progress without a sweep count keeps the last known one, which is -1 at the start.
    sweepParam = progress.sweepsLeft.value_or(sweepParam);

    const char* caption = sweepParam < 0    ? "P_P_D_11352"
                          : sweepParam == 0 ? "P_P_D_11355"
                                            : "J_Y_P_1";
    sweep_btn->setActive(true);
    sweepName_lbl->setText(Global::GetTip(caption));
    sweepRedPoint_go->setActive(sweepParam > 0);
    Global::SetGreyRecursively(sweep_btn, sweepParam <= 0);
    // With 4 floors cleared today and 10 ever, the text runs from 5 to 10. A count of 0 still
    // shows it, and only a negative one hides it.
    const bool isLeft = sweepParam >= 0 && todayMaxLayer < allMaxLayer;
    sweepLayer_lbl->setText(isLeft ? fmt::format("{}{}{}{}", todayMaxLayer + 1,
                                                 Global::GetTip("P_P_D_11354"), allMaxLayer, unit)
                                   : "");
}

PubSweepPanelData& ClimbPage::sweepPanel()
{
    if (!sweepPanelData)
        sweepPanelData =
            Global::AddWidget<PubSweepPanelData>(sweepPanelTrans_tf, pubSweepPanel_pref->node());
    return *sweepPanelData;
}

bool ClimbPage::canSweep(bool needAlert) const
{
    // A locked sweep ends the test here, so the player isn't told a second reason.
    return isSweepUnlocked(needAlert) && ExperiencePanelLogic::CheckCanSweepCopy(
                                             allMaxLayer, todayMaxLayer, sweepParam, needAlert);
}

void ClimbPage::enterOnce()
{
    // Both ways to a challenge, straight and through the question, ask the slot here.
    if (entering.ask())
        enter();
}
