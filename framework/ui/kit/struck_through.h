#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"

// The line through a text that no longer holds, as long as the text: `style: formerPrice` has it.
class StruckThrough : public Component {
protected:
    void onLateFrame() override;
};
