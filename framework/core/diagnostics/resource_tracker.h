#pragma once

#include "engine/names.h"

// Counts for developers what was loaded and how many copies were made of it.
class ResourceTracker : public Object {
public:
    struct Use : Object {
        int32_t loads = 0, copies = 0;
    };

    static inline Ref<ResourceTracker> Instance;

    explicit ResourceTracker(bool tracks) : tracks_(tracks) {}

    // Both do nothing while there is no tracker.
    static void TrackLoad(const Ref<Object>& asset, const Text& path);
    static void TrackInstantiate(const Ref<Node>& blueprint, const Ref<Node>& copy);

    Map<Text, Ref<Use>> uses;  // loads by path, copies by the name of their template

private:
    Use& use(const Text& name);

    bool tracks_;
};
