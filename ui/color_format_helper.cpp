/*
 * Picks the colour tags for texts by quality or by attribute part; a quality outside 1 to 6 falls
 * back to white.
 */
#include "ui/color_format_helper.h"

Text ColorFormatHelper::GetHexColorByQuality(int32_t quality, bool light)
{
    switch (quality) {
    // Only this quality heeds `light`.
    case 1: return light ? "[0EFF43]" : "[078707]";
    case 2: return "[0264d2]";
    case 3: return "[bb11c2]";
    case 4: return "[ff5501]";
    case 5: return "[cb0a05]";
    case 6: return "[EC1D7E]";
    default: return "[FFFFFF]";
    }
}

Text ColorFormatHelper::GetDefaultColorHex()
{
    return "[633a14]";
}

Text ColorFormatHelper::GetAttrTypeColorHex()
{
    return "[633a14]";
}

Text ColorFormatHelper::GetAttrValueColorHex()
{
    return "[B87C50]";
}
