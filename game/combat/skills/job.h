#pragma once

#include <cstdint>

// The four jobs by their ids.
struct Job {
    static constexpr int32_t ZHANSHI_INDEX = 100;   // warrior
    static constexpr int32_t FASHI_INDEX = 101;     // mage
    static constexpr int32_t GONGJIAN_INDEX = 102;  // archer
    static constexpr int32_t QIANG_INDEX = 103;     // spearman
};
