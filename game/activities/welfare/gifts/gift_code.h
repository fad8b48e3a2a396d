#pragma once

#include "core/custom_behavior.h"

namespace engine {
class TextInput;
}

// The page 礼包兑换, where the player types the code of a gift. The operator hands out the codes,
// and the operator's web service checks them.
class CDKeyData : public CustomBehavior {
public:
    void Button_Click();
    // Returns the part of `src` from the first `start` to the first letter of the last `end`, or
    // nothing if there is no such part.
    Text GetJsonText(const Text& src, const Text& start, const Text& end) const;

    Ref<TextInput> mInput;

protected:
    void onStart() override;
};
