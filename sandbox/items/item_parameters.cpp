/*
 * Reads and writes the numbers in an item's extData, stored as text under a group and a key. Both
 * functions need an item whose extData is set.
 */
#include "sandbox/items/item_parameters.h"

#include "core/text/parse.h"

namespace sandbox::itemParameters {

int32_t get(const Belongings::Item& item, Group group, int32_t key)
{
    for (const Ref<item::ParamInfo>& info : item->extData->paramInfoList)
        for (const Ref<item::ParamKeyValue>& pair : info->kvList)
            if (info->key == group && pair->subKey == key)
                return StringExpand::BQToInt(pair->value);
    return 0;
}

void set(const Belongings::Item& item, Group group, int32_t key, int32_t number)
{
    const auto& groups = item->extData->paramInfoList;
    const auto hasGroup = [&](const Ref<item::ParamInfo>& info) { return info->key == group; };
    // A missing group is added first, so the find_if below always finds one.
    if (std::ranges::none_of(groups.view(), hasGroup)) {
        groups.add(make<item::ParamInfo>());
        groups.back()->key = group;
    }
    const auto& pairs = (*std::ranges::find_if(groups.view(), hasGroup))->kvList;
    // get returns the first match, so an old pair left in front would hide the new number.
    pairs.removeIf([&](const Ref<item::ParamKeyValue>& pair) { return pair->subKey == key; });
    pairs.add(make<item::ParamKeyValue>());
    pairs.back()->subKey = key;
    pairs.back()->value = std::to_string(number);
}

}
