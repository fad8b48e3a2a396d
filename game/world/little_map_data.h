#pragma once

#include "engine/names.h"

class IconsManagerData;

// The upper right corner of the main screen: the little map, with the function icons beside it.
class LittleMapData : public Component {
public:
    void RefreshNeedHelpButton();  // for a new map

    Ref<IconsManagerData> iconsManagerData;
};
