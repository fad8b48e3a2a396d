#pragma once

#include "ui/panels/ui_manager.h"

// What a button does that leads to a panel by its name: where neither the package, an update nor a
// script has that panel, the player hears that the function isn't open.
void openFeaturePanel(const Text& name, const Value& param = {}, const Callback<>& opened = {});
void openFeaturePanel(const Text& name, const Value& param, int32_t modelZ, UILayerType layer);
// The same for a tabbed window, which needs its menu, the tab in it, and that tab's content.
void openFeatureTab(int32_t windowOf, const Text& titleKey, int32_t tabOf, const Value& param,
                    const Callback<Value>& closed = {});

// What the player reads of a function that he can't have.
inline constexpr char functionIsNotOpen[] = "该功能暂未开放";
void tellFunctionIsNotOpen();
void tellWhyClosed(int32_t function);  // the level that he lacks, where that is all

// What a button does that always names the level of its function, also where a task is lacking.
void openOrTellLevel(int32_t function, const Value& param = {}, bool skipzhiyin = false);
