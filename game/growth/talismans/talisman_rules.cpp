/*
 * Answers questions about talismans from the client's two dictionaries, one for the bag and one
 * for the trigrams, both keyed by position. For a worn talisman that position is the trigram's
 * number, so a trigram can be looked up directly. Talismans are built anew at each call, while the
 * checks for chains compare types from the tables.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/SpiritSymbolDB.h"
#include "tables/itemdefDB.h"
#include "tables/refineSpirit_publicDB.h"

using Logic = WingLianLingPanelLogic;
using InterMsg::InterItemDef;

static bool isOfType(int32_t typeId, int32_t talismanType)
{
    const Ref<SpiritSymbolDB> kind = JsonDB::SpiritSymbolDBDict.get(typeId);
    return kind && kind->_type == talismanType;
}

List<Logic::Talisman> Logic::bagTalismans()
{
    const List<Talisman> talismans;
    for (const auto& [position, item, _] : Global::mInterClient->LingFuBagItemDic)
        talismans.add(LianLingItemData::of(item));
    // The greatest power comes first. The sort is stable, so talismans of equal power keep the
    // dictionary's order.
    std::ranges::stable_sort(talismans.view(), std::greater(), &LianLingItemData::nCe);
    return talismans;
}

// Gives null if nothing lies at the position. The result is a snapshot, so a window has to ask
// again after an item change.
Logic::Talisman Logic::GetLianLingItemData(int32_t position)
{
    const InterClient& client = *Global::mInterClient;
    const Ref<InterMsg::InterItem> item = InterItemDef::IsBaGuaItem(position)
                                              ? client.BaGuaItemDic.get(position)
                                              : client.LingFuBagItemDic.get(position);
    return item ? LianLingItemData::of(item) : nullptr;
}

bool Logic::IsHaveLingFu()
{
    return !Global::mInterClient->LingFuBagItemDic.empty();
}

// With pairedGua 3 and wantedType 2, the chain is active if the talisman in trigram 3 is of type
// 2. The given talisman may itself lie in the bag, and null gives false.
bool Logic::GuaIsActive(const Talisman& talisman)
{
    const auto other = talisman ? Global::mInterClient->BaGuaItemDic.get(talisman->pairedGua)
                                : Ref<InterMsg::InterItem>();
    return other && isOfType(other->mTypeID, talisman->wantedType);
}

// Looks through the bag alone, whatever hangs in the trigram. Unlike GuaIsActive, it needs a
// talisman that isn't null.
bool Logic::GuaIsCanActive(const Talisman& talisman)
{
    return std::ranges::any_of(Global::mInterClient->LingFuBagItemDic.values().view(),
                               [&](const Ref<InterMsg::InterItem>& item) {
                                   return isOfType(item->mTypeID, talisman->wantedType);
                               });
}

// Gives the first trigram, in the order of guaIds, that is open and empty, or 0 if there is none.
int32_t Logic::GetWearGuaItemPosition() const
{
    for (const int32_t gua : guaIds())
        if (GuaItemIsOpen(GetGossipArrayDB(gua)) && !Global::mInterClient->BaGuaItemDic.has(gua))
            return gua;
    return 0;
}

Text Logic::typeName(int32_t talismanType)
{
    const Ref<refineSpirit_publicDB> settings = GetRefineSpirit_PublicDB();
    const List<int32_t> items = TableText::numbers(settings ? settings->_fuTypeName : "", ';');
    // Types count from 1: with the items 501;502, type 2 is named after item 502. A type outside
    // the list has no name.
    if (talismanType < 1 || talismanType > items.size())
        return "";
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(items[talismanType - 1]);
    return item ? item->_name : "";
}
