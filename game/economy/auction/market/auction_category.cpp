/*
 * Turns a row of the tag table into the kinds of goods that its button unfolds. The columns are
 * split at '#' and read in parallel, so entries with the same index describe the same kind.
 */
#include "economy/auction/market/auction_category.h"

#include "config/table_text.h"
#include "core/text/parse.h"
#include "tables/auction_tag_defDB.h"

static Text entryOr0(const List<Text>& entries, int32_t index)
{
    // A missing entry and the entry "0" both mean that there is none, and give an empty text.
    return index < entries.size() && entries[index] != "0" ? entries[index] : Text();
}

std::vector<AuctionCategory> AuctionCategory::of(const auction_tag_defDB& row)
{
    const List<Text> codes = TableText::entries(row._tag_items_type, '#'),
                     faces = TableText::entries(row._tag_items2, '#'),
                     qualities = TableText::entries(row._quality, '#'),
                     phases = TableText::entries(row._phase, '#');
    std::vector<AuctionCategory> categories;
    // A kind needs a code and a face, so 3 codes with 2 faces give 2 kinds. The filter columns may
    // be shorter; what they lack stays empty.
    for (int32_t i = 0; i < std::min(codes.size(), faces.size()); ++i) {
        // A face holds the name, the icon and the quality, in this order, separated by '|'.
        const List<Text> face = TableText::entries(faces[i], '|');
        categories.push_back({.code = BQUtil::ParseInt(codes[i]),
                              .name = entryOr0(face, 0),
                              .icon = entryOr0(face, 1),
                              .quality = BQUtil::ParseInt(entryOr0(face, 2)),
                              .qualities = entryOr0(qualities, i),
                              .phases = entryOr0(phases, i)});
    }
    return categories;
}
