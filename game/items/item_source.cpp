/*
 * Cuts an item's source entry into its parts with one helper, which shortens the text it is given
 * and returns what followed the separator. The pieces are then looked up in the shop and chapter
 * tables.
 */
#include "items/item_source.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "settings/functions/function_id.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/shop_itemDB.h"

// Cuts the text off at the separator. Returns the part up to the next separator, or none if there
// is no separator.
static std::optional<Text> takeSecondPart(Text& text, char separator)
{
    const size_t cut = text.find(separator);
    if (cut == Text::npos)
        return std::nullopt;
    const Text rest = text.substr(cut + 1);
    text.erase(cut);
    // Without a second separator, find gives npos and substr takes all the rest.
    return rest.substr(0, rest.find(separator));
}

ItemSource ItemSource::parse(const Text& entry)
{
    ItemSource source;
    Text id = entry;
    source.buyData = takeSecondPart(id, ';');
    // This has to follow the cut at ";", since "#" is sought in the shop part if there is one.
    // "12;5_3#7" gives function 12, buyData "5_3" and param "7"; "12#7" gives 12 and 7.
    source.param = takeSecondPart(source.buyData ? *source.buyData : id, '#');
    source.function = StringExpand::BQToInt(id);
    return source;
}

int32_t ItemSource::buyLimit(const Text& buyData)
{
    Text itemText = buyData;
    // "5_3" is item 5 in shop 3, and this cut leaves "5" in itemText.
    const int32_t shop = StringExpand::BQToInt(takeSecondPart(itemText, '_').value_or(""));
    const int32_t item = StringExpand::BQToInt(itemText);
    for (const auto& offer : JsonDB::shop_itemDBDict)
        if (offer.value->_itemid == item && offer.value->_shopid == shop)
            return offer.value->_maxbuycount;
    return 99;
}

Text ItemSource::caption(const Text& functionName) const
{
    const int32_t id =
        function == FunctionId::storyline ? StringExpand::BQToInt(param.value_or("")) : 0;
    const Ref<checkpoints_copyDB> section = id > 0 ? JsonDB::Get_checkpoints_copyDB(id) : nullptr;
    return section ? section->_chapter_name : functionName;
}
