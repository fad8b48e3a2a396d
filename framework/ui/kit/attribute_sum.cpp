/*
 * Adds up attributes from several sources by code, with an optional factor for each source, and
 * computes the fight power of the sum.
 */
#include "ui/kit/attribute_sum.h"

#include "core/global.h"

AttributeSum::AttributeSum(const std::map<int32_t, int64_t>& values)
{
    for (const auto& [code, value] : values)
        add(code, value);
}

void AttributeSum::add(const Attributes& gains, int64_t times)
{
    for (const auto& [code, value] : gains.entries)
        add(code, value * times);
}

void AttributeSum::add(int32_t code, int64_t value)
{
    values_[code] += value;
}

int64_t AttributeSum::fightPower() const
{
    return Global::ComputeFightByAttri(values_);
}
