#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Stands beside the end of a label's text, however long that is.
class BQAttachUILabel : public Component {
public:
    Ref<Label> labelTarget;
    Vec3 offset;
    bool isLeft = false;   // stands before the text instead
    bool isChild = false;  // of the label

    void Refresh();  // after the text has changed

protected:
    void onStart() override;
};
