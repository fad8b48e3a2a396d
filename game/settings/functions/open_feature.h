#pragma once

#include "ui/panels/ui_manager.h"

// Opens a panel by its name, as a button does. If neither the package, an update nor a script has
// the panel, the player reads that the function isn't open.
void openFeaturePanel(const Text& name, const Value& param = {}, const Callback<>& opened = {});
void openFeaturePanel(const Text& name, const Value& param, int32_t modelZ, UILayerType layer);
// The same for a tab of a tabbed window. The window's menu, the tab in it and the tab's content
// must be there.
void openFeatureTab(int32_t windowOf, const Text& titleKey, int32_t tabOf, const Value& param,
                    const Callback<Value>& closed = {});

// What the player reads if a function can't be opened.
inline constexpr char functionIsNotOpen[] = "该功能暂未开放";
void tellFunctionIsNotOpen();
void tellWhyClosed(int32_t function);  // names the level if the player's is too low

// Opens a function. If it is closed, the player reads the level that opens it, even if it is a task
// that he lacks.
void openOrTellLevel(int32_t function, const Value& param = {}, bool skipzhiyin = false);
