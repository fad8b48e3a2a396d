#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class TextInput;
}

// The dialog in which the player gives his character another name, for a rename card.
class PetReNameData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the player's own character

    void OnChange();
    void EnterName();
    void Cancel_Click();
    void Close_Click();

    static bool IsCN(const Text& words);  // for scripts: any Chinese character
    static bool IsEN(const Text& words);  // nothing but Latin letters

    Ref<Label> TipLabel;
    Ref<TextInput> mInput;

private:
    Text oldName;
};
