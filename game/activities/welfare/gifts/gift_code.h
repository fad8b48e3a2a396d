#pragma once

#include "core/custom_behavior.h"

namespace engine {
class TextInput;
}

// Where the codes of gifts are typed, which the operator hands out. His web service knows them.
class CDKeyData : public CustomBehavior {
public:
    void Button_Click();
    // From the first `start` to the first letter of the last `end`; empty where there is no such
    // part.
    Text GetJsonText(const Text& src, const Text& start, const Text& end) const;

    Ref<TextInput> mInput;

protected:
    void onStart() override;
};
