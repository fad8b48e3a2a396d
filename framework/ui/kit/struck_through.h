#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"

// Strikes a former price through, however long its text is; `style: formerPrice` has it.
class StruckThrough : public Component {
protected:
    void onLateFrame() override;
};
