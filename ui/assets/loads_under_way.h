#pragma once

#include "engine/callback.h"
#include "engine/names.h"

// Knows which loads may still be answered. The loader never tells of a failure: it only lets go of
// the callback, and that is what is watched here.
class LoadsUnderWay {
public:
    // What to hand to the loader in the place of `completed`.
    Callback<Value, Value> watch(const Text& name, const Callback<Value, Value>& completed);
    bool has(const Text& name) const;
    void forget(const Text& name);

private:
    Map<Text, Ref<Object>> tickets;  // each callback holds that of its name
};
