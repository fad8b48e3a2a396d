/*
 * Turns attribute data into label texts for a row with one attribute and for a row with two. In
 * both, a free text in specialDesc takes precedence over the key and value, so the setters decide
 * what is shown. The single row puts name and value into one label, while the double row has a
 * label for each and fills its sides through fillSide().
 */
#include "ui/rows/attribute_rows.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "ui/color_format_helper.h"

CommonAttrData::CommonAttrData(int32_t key, int64_t value) : attrKey(key), attrValue(value) {}

CommonAttrData::CommonAttrData(const Text& desc) : specialDesc(desc) {}

void CommonAttrData::SetAttrData(int32_t key, int64_t value)
{
    // Clearing the free text is what makes the new key and value visible.
    attrKey = key;
    attrValue = value;
    specialDesc.clear();
}

void CommonAttrData::SetSpecialDesc(const Text& desc)
{
    specialDesc = desc;
}

static Text freeText(const CommonAttrData& data)
{
    return ColorFormatHelper::GetAttrTypeColorHex() + data.specialDesc;
}

static Text wholeText(const CommonAttrData& data)
{
    // The key and value may still be set from earlier, but they are ignored while there is a free
    // text.
    if (!data.specialDesc.empty())
        return freeText(data);
    return "[633a14]" + Global::GetAttributeNameWithSpace(data.attrKey) + " [d57222]" +
           Global::GetAttributeNum(data.attrKey, double(data.attrValue));
}

void CommonSingleAttrItemData::InitData(const Ref<CommonAttrData>& data, bool showLine,
                                        int64_t addValue, int32_t widthLimit, bool isPercent,
                                        const Text& addColor)
{
    attr_lbl->setOverflow(widthLimit < 1 ? Overflow::Free : Overflow::Shrink);
    if (widthLimit >= 1)
        attr_lbl->setWidth(widthLimit);
    attr_lbl->setText(wholeText(*data));
    line_go->setActive(showLine);

    // A gain below 1 is hidden. With isPercent, an addValue of 250 reads "2.5%".
    addAttr_lbl->node()->setActive(addValue >= 1);
    addAttr_lbl->setText(addColor + (isPercent ? decimalText(float(addValue) / 100, 1, 1) + "%"
                                               : std::to_string(addValue)));
}

static void fillSide(const Ref<CommonAttrData>& data, Label& name, Label& value)
{
    // Both labels are written in this case too, so a row that is filled again keeps no old value
    // beside a free text or an empty side.
    if (!data || !data->specialDesc.empty()) {
        name.setText(data ? freeText(*data) : "");
        value.setText("");
        return;
    }
    name.setText(Global::GetAttributeNameWithSpace(data->attrKey, true));
    value.setText(Global::GetAttributeNum(data->attrKey, double(data->attrValue), true));
}

void CommonAttrItemData::InitData(const Ref<CommonAttrData>& left, const Ref<CommonAttrData>& right,
                                  bool)
{
    fillSide(left, *attrLeft_lbl, *attrLeftValue_lbl);
    fillSide(right, *attrRight_lbl, *attrRightValue_lbl);
}
