/*
 * Writes one tier of a suit into its two labels and returns the fight power of its attributes.
 */
#include "items/tips/four_sys_suit_attr_item_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "ui/color_format_helper.h"

int64_t FourSysSuitAttrItemData::Init(int32_t has_num, int32_t need_num, const Text& attr,
                                      int32_t font_size, const Text& default_color)
{
    // A tier that has enough pieces gets the colour for enough, and any other keeps the caller's
    // colour.
    const Text color =
        has_num >= need_num ? ColorFormatHelper::GetEnoughColorHex(true, true) : default_color;
    Map<int32_t, int64_t> attributes;
    Text lines;
    // "1;500#2;40" gives two lines, with a break only between them.
    for (const DBVectorL2& bonus : TableText::longPairs(attr, '#')) {
        lines += (lines.empty() ? "" : "\n") + Global::GetAttributeNameWithSpace(bonus._key) + "+" +
                 Global::GetAttributeNum(bonus._key, float(bonus._value));
        attributes.set(bonus._key, bonus._value);
    }
    num_lbl->setFontSize(font_size);
    num_lbl->setText(Global::GetTip("F_S_S_A_I_D_11554", color, need_num));
    attr_lbl->setFontSize(font_size);
    attr_lbl->setText(color + lines);
    // The power is returned for an unreached tier as well, so a caller that adds up tiers has to
    // compare the counts itself.
    return Global::ComputeFightByAttri(attributes);
}
