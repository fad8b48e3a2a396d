#pragma once

#include "engine/base/math.h"
#include "engine/names.h"

enum class PanelColor {
    brown_light_1 = 1,
    brown_dark_2,
    blue_light_3,
    yellow_light_4,
    green_light_5,
    red_6,
    grey_7,
    white_middle_8,
    white_dark_9,
    purple_dark_10,
    brown_dark_11,
    purple_light_20,
    white_21,
    white_dark_22,
    green_dark_23,
    blue_dark_24,
    orange_dark_25,
    purple_dark_26,
    grey_27,
    yellow_dark_28,
    orange_light_29,
    brown_dark_30,
    orange_dark_31,
    pink_32,
};

enum class NewPanelColor {
    white_light_1 = 1,
    blue_dark_2,
    blue_dark_3,
    red_light_4,
    orange_light_5,
    green_lihgt_6,
    yellow_light_7,
    blue_lihgt_8,
    purple_dark_9,
    purple_light_10,
    brown_dark_11,
    blue_dark_12,
    black_dark_13,
    yellow_dark_14,
    blue_dark_15,
};

// A colour tag that the text of a table has, and the tag that a panel puts in its place.
struct ColorReplace {
    Text oldColor, targetColor;
};

// The colours of the interface. A widget takes a colour as a value. A word in a text takes it as a
// tag in front, "[633a14]", and "[-]" ends it.
class ColorFormatHelper {
public:
    static Text GetHexColorByQuality(int32_t quality, bool light = false);
    static Color GetRBGColorByQuality(int32_t quality, bool light = false);
    static Text GetColorNameByQuality(int32_t quality);

    static Color GetPanelColor(PanelColor color);
    // Returns the digits of the colour, or with `hasChar` the whole tag.
    static Text GetPanelColorStr(PanelColor color, bool hasChar = false);
    static Color NewGetPanelColor(NewPanelColor color);
    static Text NewGetPanelColorStr(NewPanelColor color, bool hasChar = false);

    // Returns the word in a colour, or an empty text if the colour is unknown. `Sharp` is the
    // number in the colour's name in PanelColor, up to 30, or in NewPanelColor.
    static Text ChangeSingleColor(const Text& font, int32_t Sharp);
    static Text NewChangeSingleColor(const Text& font, int32_t Sharp);
    static bool isRightFontColor(int32_t Sharp);

    static Color GetDefaultColor();
    static Text GetDefaultColorHex();
    static Color GetEnoughColor(bool is_enough);
    static Text GetEnoughColorHex(bool is_enough, bool is_dark = false);
    static Text GetActiveAttrLabHexColor(bool active);
    static Color GetActiveAttrLabColor(bool active);
    static Color GetActiveAttrLabColor_2(bool active);
    static Text GetAttrTypeColorHex();   // for an attribute's name
    static Text GetAttrValueColorHex();  // for its value
    static Text GetAttrValueColorRedHex();
    static Text GetAttrAddValueColorHex();  // for what is added to its value

    static Color GetColor(const Text& color);  // by a name such as "red"; white for an unknown name
    // Each part is from 0 to 255.
    static Color CreateColor(int32_t r, int32_t g, int32_t b, int32_t a);
    static Color ParseColorByStr(const Text& strColor);  // hexadecimal digits
    static Color ParseColorByInt(int32_t color);
};

namespace LogicLibrary {

class FontColor {
public:
    static Text ChangeSingleColor(const Text& font, int32_t Sharp);
    static Text ChangeMoreColor(const Text& font, int32_t SharpFoward, int32_t SharpDown,
                                int32_t spiltIndex);  // only the first colour is used
    static bool isRightFontColor(int32_t Sharp);
};

}
