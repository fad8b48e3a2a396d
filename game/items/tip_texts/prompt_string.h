#pragma once

#include "engine/names.h"

namespace InterMsg {

// The colours of tip texts, as six hexadecimal digits.
class PromptString {
public:
    static void InitTipsColor();
    static Text GetTipsColor(const Text& colorKey);  // an unknown key is taken for a colour itself

    static inline Map<Text, Text> cTipsColorList;
    static inline Text cColorValueBaseNew, cColorValueAdv, cColorEquipMentTips;
};

// Writes colour marks, and the lines of attributes that have two decimals.
class EquipTipMaker {
public:
    static Text makespan(const Text& cls, const Value& value);
    static Text tip_make_equip_base_adv_for_crit(const Text& useColor, const Text& domain,
                                                 float _value, int32_t _add, const Text& unit,
                                                 int32_t plus, int32_t washadd);
    static Text tip_make_equip_base_adv_contrastColor_for_crit(const Text& useColor,
                                                               const Text& domain, float _value,
                                                               float _add, float Contrast,
                                                               const Text& unit, int32_t plus,
                                                               int32_t washadd);
};

}
