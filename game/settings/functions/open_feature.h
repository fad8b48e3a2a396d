#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What a button does that leads to a panel by its name: where neither the package, an update nor a
// script has that panel, the player hears that the function isn't open.
void openFeaturePanel(const Text& name, const Value& param = {}, const Callback<>& opened = {});
void tellFunctionIsNotOpen();
