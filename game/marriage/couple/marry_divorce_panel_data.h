#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

// The window for a divorce. The player has to type a phrase before the marriage ends.
class MarryDivorcePanelData : public CustomBehavior {
public:
    void ConfirmClick();
    void Close();

    Ref<Label> tip1_lbl;  // what a divorce costs
    Ref<TextInput> editorInput;

protected:
    void onStart() override;
};
