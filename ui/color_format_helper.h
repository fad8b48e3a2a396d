#pragma once

#include "engine/names.h"

// The colours of texts, as tags in front of them; "[-]" ends one.
class ColorFormatHelper {
public:
    static Text GetHexColorByQuality(int32_t quality, bool light = false);
    static Text GetDefaultColorHex();
    static Text GetAttrTypeColorHex();   // an attribute's name
    static Text GetAttrValueColorHex();  // its value
};
