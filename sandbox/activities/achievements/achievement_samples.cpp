#include "sandbox/activities/achievements/achievement_samples.h"

#include "activities/achievements/target_panel_logic.h"
#include "core/model_manager.h"
#include "messages/AchieveSystem.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void AchievementSamples::targetpanel()
{
    using LogicLibrary::TargetPanelLogic;
    WindowSamples::enterAs(80);
    learnItems();
    UIManager::Open("targetpanel");
    const auto preview = make<AchieveSystem::S_C_Achievepreview>();
    preview->choosePage = 1;
    const auto page = make<AchieveSystem::S_C_Achievesystem>();
    page->type = 1;
    for (const int32_t state : {4, 3, 2}) {
        page->info.add(make<AchieveSystem::S_C_AchieveInfo>());
        page->info.back()->typeid_ = 101 + page->info.size();
        page->info.back()->state = state;
    }
    ModelManager::Get<TargetPanelLogic>()->UpdateTotalPageData(preview);
    ModelManager::Get<TargetPanelLogic>()->UpdateCurPageData(page);
}
