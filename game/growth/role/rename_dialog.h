#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class TextInput;
}

// The dialog in which the player gives his character another name. A rename card opens it.
class PetReNameData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the player's own character

    void OnChange();
    void EnterName();
    void Cancel_Click();
    void Close_Click();

    static bool IsCN(const Text& words);  // for scripts: whether any character is Chinese
    static bool IsEN(const Text& words);  // for scripts: whether all characters are Latin letters

    Ref<Label> TipLabel;
    Ref<TextInput> mInput;

private:
    Text oldName;
};
