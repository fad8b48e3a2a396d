#pragma once

#include "core/model_manager.h"

namespace Wing {
struct S_C_AttrElixirPanel;
}

// Tells on what the server says of the wing's spirit.
class WingLianLingPanelLogic : public ModelBase {
public:
    static constexpr const char* S_C_AttrElixirPanel = "Wing_S_C_AttrElixirPanel";

    void UpdateAttrElixirPanel(const Ref<Wing::S_C_AttrElixirPanel>& panel);
};
