#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

// One of the six attributes that prayer gives a piece.
struct PrayLine {
    static constexpr int32_t count = 6, replyWindow = 12;
    // The question that warns of losing a line of the best quality.
    static constexpr const char* washQuestion = "xiliantishi";

    // Returns a line of the piece, counted from 1. For any other number the line is empty.
    static PrayLine of(const InterMsg::InterItem& item, int32_t number);
    void writeTo(InterMsg::InterItem& item, int32_t number) const;

    bool operator==(const PrayLine&) const = default;
    int32_t kind() const { return flag / 10000; }
    bool isBest() const { return flag / 1000 % 10 == 1; }
    int32_t level() const { return flag % 1000; }
    bool isOfSort(const PrayLine& other) const { return flag / 1000 == other.flag / 1000; }

    int32_t value = 0, flag = 0;
};
