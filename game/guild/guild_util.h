#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

class GuildUtil {
public:
    // The looks of a sub-tab's button; it keeps its width.
    static void SelectButtonSprite(const Ref<Sprite>& sprite);
    static void UnSelectButtonSprite(const Ref<Sprite>& sprite);
};
