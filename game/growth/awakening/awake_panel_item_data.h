#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

// The title that an awakening brings.
class AwakePanelItemData : public Component {
public:
    void SetInfo(int32_t title);  // 0 hides the row

    Ref<TextureWidget> title_tex;
    Ref<Label> name_lbl;
};
