/*
 * Prepares the last tap of a guide that runs inside the tabbed window: the window's close button
 * is entered as the target of a step, and tapping it closes the window and finishes the guide.
 * Nothing happens unless the guide stands at `done`.
 */
#include "guides/guide_to_close.h"

#include "guides/guide_manager_logic.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/bq_window_mgr.h"

void guideToClose(GuideIdentify done, GuideIdentify closing)
{
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (!guide->CheckIsGuideInPanel(done))
        return;
    const Ref<BqWindow> window = BqWindowMgr::Instance ? BqWindowMgr::Instance->curWindow : nullptr;
    const Ref<BqMenuController> menu = window ? window->bqMenuBg : nullptr;
    if (!menu || !menu->closeBtnSprite)
        return guide->EndGuide(LogicLibrary::GuideManagerLogic::BrokenOff);
    const auto leave = [menu = menu.get()] {
        menu->Close();
        const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
        // Close runs first and may already have ended the guide, hence the check.
        if (guide->isGuiding)
            guide->EndGuide(LogicLibrary::GuideManagerLogic::Finished);
    };
    guide->AddGuideAllBtnDic(int32_t(closing), menu->closeBtnSprite, {menu, leave}, false);
}
