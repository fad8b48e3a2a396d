#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"
#include "tables/DBVectorL2.h"

// Reads the lists that table rows hold as texts, mostly pairs of an item or attribute and its count
// or value: "4001;3|4002;1". An empty text and "0" are empty lists.
class TableText {
public:
    // The entries as they stand, the empty ones too, for lists whose places have a meaning.
    static List<Text> entries(const Text& text, char separator = '|');

    // What is no number, or no pair of them, is left out.
    static List<int32_t> numbers(const Text& text, char separator = '|');
    static List<DBVector2> pairs(const Text& text, char separator = '|', char within = ';');
    // Attributes, whose values are large, and rounded if they have decimals.
    static List<DBVectorL2> longPairs(const Text& text, char separator = '|', char within = ';');

    // Of "1-3*4001;3|4002;1#4-9*4001;5", the list of the first range that holds the number.
    static Text inRange(const Text& text, int32_t number);
};
