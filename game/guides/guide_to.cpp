/*
 * Lets a panel take part in the running guide by handing over its own buttons. A panel first asks
 * isLedHere; guideTo then enters a button under its step and moves the guide on at once, while
 * guideToClose just enters the window's close button for later. When the button to point at
 * doesn't exist, both end the guide as BrokenOff.
 */
#include "guides/guide_to.h"

#include "guides/guide_manager_logic.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/bq_window_mgr.h"

using LogicLibrary::GuideManagerLogic;

bool isLedHere(GuideIdentify step, GuideIdentify function)
{
    // The zero value means "not asked": a caller that leaves out `function` gets the step check
    // alone.
    constexpr GuideIdentify none{};
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    return (step != none && guide->CheckIsGuideInPanel(step)) ||
           (function != none && guide->CheckLastStepIsOpenPanel(int32_t(function)));
}

void guideTo(GuideIdentify step, const AnyNode& button, const Callback<>& press, After after)
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    if (!button)
        return guide->EndGuide(GuideManagerLogic::BrokenOff);
    guide->AddGuideAllBtnDic(int32_t(step), button, press, after == After::NextStep);
    guide->DoNextGuideStep();
}

void guideToClose(GuideIdentify done, GuideIdentify closing)
{
    if (!isLedHere(done))
        return;
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    const Ref<BqWindow> window = BqWindowMgr::Instance ? BqWindowMgr::Instance->curWindow : nullptr;
    const Ref<BqMenuController> menu = window ? window->bqMenuBg : nullptr;
    if (!menu || !menu->closeBtnSprite)
        return guide->EndGuide(GuideManagerLogic::BrokenOff);
    // Closing the window may itself end the guide, so isGuiding is read after Close and a guide
    // that has ended isn't ended twice.
    const auto leave = [menu = menu.get()] {
        menu->Close();
        const auto guide = ModelManager::Get<GuideManagerLogic>();
        if (guide->isGuiding)
            guide->EndGuide(GuideManagerLogic::Finished);
    };
    guide->AddGuideAllBtnDic(int32_t(closing), menu->closeBtnSprite, {menu, leave}, false);
}
