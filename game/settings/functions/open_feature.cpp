#include "settings/functions/open_feature.h"

#include "core/global.h"
#include "ui/panels/ui_manager.h"

void openFeaturePanel(const Text& name, const Value& param, const Callback<>& opened)
{
    UIManager::loadTemplate(name, [=](const Value& found, const Value&) {
        if (found)
            UIManager::Open(name, param, 0, {}, [opened] { opened(); });
        else
            tellFunctionIsNotOpen();
    });
}

void tellFunctionIsNotOpen()
{
    Global::Alert("FUNCTION_NOT_OPEN", true);
}
