#pragma once

#include "equipment/window/paged_window.h"

// The forge's tab for gems: inlaying, and the pages beside it.
class GemSystemPanel : public PagedWindow {
public:
    GemSystemPanel();

    void LuaCallGetGemSystemData();  // empty, for scripts that add pages to the menu

protected:
    void onCreate() override;
};
