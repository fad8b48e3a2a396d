#pragma once

#include "ui/kit/attribute_lines.h"

// The sum of the attributes that several things give.
class AttributeSum {
public:
    AttributeSum() = default;
    explicit AttributeSum(const std::map<int32_t, int64_t>& values);

    void add(const Attributes& gains, int64_t times = 1);
    void add(int32_t code, int64_t value);
    Map<int32_t, int64_t> byCode() const { return values_; }
    int64_t fightPower() const;

private:
    Map<int32_t, int64_t> values_;
};
