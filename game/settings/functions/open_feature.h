#pragma once

#include "ui/panels/ui_manager.h"

// Opens a panel by its name, as a button does. If neither the package, an update nor a script has
// the panel, the player reads that the function isn't open.
void openFeaturePanel(const Text& name, const Value& param = {}, const Callback<>& opened = {});
void openFeaturePanel(const Text& name, const Value& param, int32_t modelZ, UILayerType layer);
// The same for a tab of a tabbed window, if its menu, the tab and the tab's content are there.
void openFeatureTab(int32_t windowOf, const Text& titleKey, int32_t tabOf, const Value& param,
                    const Callback<Value>& closed = {});

// What the player reads if a function can't be opened.
inline constexpr char functionIsNotOpen[] = "该功能暂未开放";
void tellFunctionIsNotOpen();
void tellWhyClosed(int32_t function);  // names the level if the player's is too low

// Opens a function. If it is closed, the player reads its level, even if what he lacks is a task.
void openOrTellLevel(int32_t function, const Value& param = {}, bool skipzhiyin = false);
