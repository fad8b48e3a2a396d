/*
 * Draws an item by weight from two parallel lists, which Add and Clear change together so that an
 * index means the same entry in both.
 */
#include "core/helpers/random.h"

#include "engine/base/clock.h"

#include <numeric>

void BQRandom::Add(int32_t probability, Value item)
{
    probabilityList.add(probability);
    itemList.add(std::move(item));
}

void BQRandom::Clear()
{
    probabilityList.clear();
    itemList.clear();
}

Value BQRandom::MakeResult() const
{
    if (itemList.empty())
        return {};
    const auto weights = probabilityList.view();
    const int32_t sum = std::reduce(weights.begin(), weights.end());
    int32_t drawn = sum > 0 ? Random::index(sum) : 0;
    // With weights 2, 3 and 5, a draw of 4 fails against 2, becomes 2, and picks the second item.
    for (int i = 0; i < itemList.size(); ++i) {
        if (drawn < weights[size_t(i)])
            return itemList[i];
        drawn -= weights[size_t(i)];
    }
    // Reached when all weights are zero.
    return itemList.front();
}
