#pragma once

#include "core/custom_behavior.h"

namespace engine {
class TextInput;
}

// Where the codes of gifts are typed, which the operator hands out. His web service knows them.
class CDKeyData : public CustomBehavior {
public:
    void Button_Click();

    Ref<TextInput> mInput;

protected:
    void onStart() override;
};
