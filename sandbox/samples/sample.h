#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// A panel that shows nothing without a parameter or some state has a sample: a static method of the
// template's name, in a class derived from this one, that opens it as the game would.
struct Sample : Object {
    // Opens the template by its sample, or plainly if it has none.
    static void show(const Text& name);

    static Ref<Node> openPanel(const Text& name);
    template<class View>
    static Ref<View> open(const Text& name)
    {
        return openPanel(name)->below<View>();
    }
    static void learnItems();  // as if the server had described them all
    static void tellReply(int32_t window, int32_t talk, const Ref<Object>& message);
    static void soon(const Callback<>& answer);  // once the panel has started and asked
};
