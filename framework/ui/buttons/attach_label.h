#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Keeps its node beside the end of a label's text, however long the text is.
class BQAttachUILabel : public Component {
public:
    Ref<Label> labelTarget;
    Vec3 offset;
    bool isLeft = false;   // stands before the text instead of behind it
    bool isChild = false;  // its node is a child of the label

    void Refresh();  // to be called after the text has changed

protected:
    void onStart() override;
};
