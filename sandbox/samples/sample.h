#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// The base class of all samples. For its picture, a panel is opened by the veteran, to whom a local
// world answers. If it shows too little to him, it needs a sample: a static method with the name of
// the panel's template, in a class that derives from this one. It opens the panel filled.
struct Sample : Object {
    // Opens the template by its sample, or as the veteran if it has none.
    static void show(const Text& name);

    static Ref<Node> openPanel(const Text& name);
    template<class View>
    static Ref<View> open(const Text& name)
    {
        return openPanel(name)->below<View>();
    }
    // Fills the client's list of items, as if the server had described them all.
    static void learnItems();
    static void tellReply(int32_t window, int32_t talk, const Ref<Object>& message);
    // Calls `answer` when the panel has started and has sent its requests.
    static void soon(const Callback<>& answer);
};
