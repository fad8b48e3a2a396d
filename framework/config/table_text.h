#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"
#include "tables/DBVectorL2.h"

// Reads the lists that table rows hold as texts, mostly pairs of an item or attribute and its count
// or value: "4001;3|4002;1". An empty text and "0" are empty lists.
class TableText {
public:
    // Returns all entries, also empty ones, for lists in which an entry's position has a meaning.
    static List<Text> entries(const Text& text, char separator = '|');

    // Entries that are no number, or no pair of numbers, are left out.
    static List<int32_t> numbers(const Text& text, char separator = '|');
    static List<DBVector2> pairs(const Text& text, char separator = '|', char within = ';');
    // For attributes: their values may be large, and are rounded if they have decimals.
    static List<DBVectorL2> longPairs(const Text& text, char separator = '|', char within = ';');

    // Returns the list of the first range that contains the number. In the text
    // "1-3*4001;3|4002;1#4-9*4001;5" that is "4001;5" for 4.
    static Text inRange(const Text& text, int32_t number);
};
