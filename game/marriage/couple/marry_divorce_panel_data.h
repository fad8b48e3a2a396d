#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

// Asks for a phrase to be typed before a marriage ends.
class MarryDivorcePanelData : public CustomBehavior {
public:
    void ConfirmClick();
    void Close();

    Ref<Label> tip1_lbl;  // what it costs
    Ref<TextInput> editorInput;

protected:
    void onStart() override;
};
