#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// The effects that buffs show on a model.
class Player3DBuffManager {
public:
    // The effect's template, kept for the whole run.
    static void LoadBuff(const Text& name, const Callback<Value, Value>& callBack = {},
                         const Value& param = {});
};
