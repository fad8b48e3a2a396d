#pragma once

#include "engine/widgets/label.h"

// The title that an awakening brings.
class AwakePanelItemData : public Component {
public:
    void SetInfo(int32_t title);  // 0 hides it

    Ref<TextureWidget> title_tex;
    Ref<Label> name_lbl;
};
