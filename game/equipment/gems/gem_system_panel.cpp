#include "equipment/gems/gem_system_panel.h"

#include "equipment/gems/gem_stock.h"

GemSystemPanel::GemSystemPanel()
{
    defaultUID = gems::inlayFunction;
}

void GemSystemPanel::onCreate()
{
    readMenu("GemSystemMenus");
    LuaCallGetGemSystemData();
}

void GemSystemPanel::LuaCallGetGemSystemData() {}
