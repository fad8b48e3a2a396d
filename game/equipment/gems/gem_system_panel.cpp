/*
 * Reads the gem tab's menu first and calls the script hook after it.
 */
#include "equipment/gems/gem_system_panel.h"

#include "equipment/gems/gem_stock.h"
#include "settings/functions/function_id.h"

GemSystemPanel::GemSystemPanel()
{
    defaultUID = FunctionId::gems;
}

void GemSystemPanel::onCreate()
{
    readMenu("GemSystemMenus");
    LuaCallGetGemSystemData();
}

void GemSystemPanel::LuaCallGetGemSystemData() {}
