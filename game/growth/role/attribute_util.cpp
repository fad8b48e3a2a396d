/*
 * Reads single flags from a text, and prepares a selection frame whose picture has another name.
 */
#include "growth/role/attribute_util.h"

bool AttributeUtil::hasRingEffect(const Text& flags, int32_t rightPosition)
{
    const auto count = int32_t(flags.size());
    // In "100", position 3 is index 0 and gives true; positions 0 and 4 are out of range and give
    // false.
    return rightPosition >= 1 && rightPosition <= count && flags[count - rightPosition] == '1';
}

void AttributeItemTip::onCreate()
{
    // Set first, so that the base class already has its picture when its onCreate runs.
    SelectedEffect = mItemTip;
    SelectItemEffect::onCreate();
}
