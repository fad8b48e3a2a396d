#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

// What an awakening brings: a title or an item.
class AwakePanelItemData : public Component {
public:
    static constexpr int32_t ofTitle = -999;  // the `configId` of a title

    void SetInfo(int32_t configId, const Text& titleStr, bool isTitle);  // hides what there isn't

    Ref<TextureWidget> title_tex;
    Ref<Label> name_lbl;
};
