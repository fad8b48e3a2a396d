/*
 * Answers whether recycling is open, claimable or set to replace decomposing, and opens its
 * panels.
 */
#include "items/recycle/recycling.h"

#include "core/global.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

namespace recycling {

bool replacesDecomposing()
{
    return Global::GetGlobalConfig("IsShowRecycleTips") == "1";
}

bool isOpen()
{
    return isFunctionOpen(functionId);
}

void openAlone(const Text& tab)
{
    // Has to come first, or it would close the panel opened next as well.
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(functionId, tab);
}

void openTargets()
{
    UIManager::Open("recycletargetpanel", {}, 1000);
}

bool hasTargetToClaim()
{
    return RedPointTipsData::HasRedPoint(functionId);
}

}
