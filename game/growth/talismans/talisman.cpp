/*
 * Turns what the client holds about a talisman into one LianLingItemData, a snapshot that doesn't
 * follow later changes. The of() functions gather the item's position and type and the two records
 * that the client files under that position. The read() functions sort the records' key-value
 * pairs into fields, the details before the attributes. The other methods answer from the position
 * or look the type up in the tables.
 */
#include "growth/talismans/talisman.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/item.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/SpiritSymbolDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

using InterMsg::InterItemDef;

// The server describes a talisman in two groups of values: those of the talisman itself, and those
// of its stars.
static constexpr int32_t ofItself = 10, ofStars = 11;

// The item must not be null, as its fields are read unchecked.
Ref<LianLingItemData> LianLingItemData::of(const Ref<InterMsg::InterItem>& item)
{
    const InterClient& client = *Global::mInterClient;
    return of(item->mPosition, item->mTypeID, client.LingFuItemOtherInfos.get(item->mPosition),
              client.LingFuItemAttrInfos.get(item->mPosition));
}

Ref<LianLingItemData> LianLingItemData::of(int32_t position, int32_t typeId,
                                           const Ref<item::ExtraData>& details,
                                           const Ref<item::ExtraAttr>& attributes)
{
    const auto talisman = make<LianLingItemData>();
    talisman->mPosition = position;
    talisman->typeId = typeId;
    // The details come first: they fill bonuses and starGuas, in which the attributes then look up
    // their bonus and trigram. A missing record leaves its fields at their defaults.
    if (details)
        talisman->read(*details);
    if (attributes)
        talisman->read(*attributes);
    return talisman;
}

void LianLingItemData::read(const item::ExtraData& details)
{
    // In the stars' group, keys from 101 hold bonuses and lower keys hold trigrams. Key 102 gives
    // the bonus of place 2, as 102 - 101 + 1 = 2, and key 2 gives the trigram of that place. A
    // trigram of 0 is no star and is left out.
    enum { Power = 1, PairedGua, WantedType, BonusOfFirst = 101 };
    for (const Ref<item::ParamInfo>& group : details.paramInfoList)
        for (const Ref<item::ParamKeyValue>& entry : group->kvList) {
            const int32_t number = BQUtil::ParseInt(entry->value), key = entry->subKey;
            if (group->key == ofItself && key == Power)
                nCe = number;
            else if (group->key == ofItself && key == PairedGua)
                pairedGua = number;
            else if (group->key == ofItself && key == WantedType)
                wantedType = number;
            else if (group->key == ofStars && key >= BonusOfFirst)
                bonuses.set(key - BonusOfFirst + 1, number);
            else if (group->key == ofStars && number != 0) {
                starGuas.set(key, number);
                haveGuaIds.add(number);
            }
        }
}

void LianLingItemData::read(const item::ExtraAttr& attributes)
{
    for (const Ref<item::AttrInfo>& group : attributes.attrInfoList)
        for (const Ref<item::AttrKeyValue>& entry : group->kvList)
            if (group->key == ofItself)
                basic.add({.code = entry->subKey, .value = entry->value});
            else if (group->key == ofStars) {
                // The place is taken before the attribute is added, so the first one gets 1, as in
                // the two maps.
                const int32_t place = auxiliary.size() + 1;
                auxiliary.add({.code = entry->subKey,
                               .value = entry->value,
                               .bonus = bonuses.get(place),
                               .gua = starGuas.get(place)});
            }
}

bool LianLingItemData::isWorn() const
{
    return InterItemDef::IsBaGuaItem(mPosition);
}

Text LianLingItemData::name() const
{
    const Ref<itemdefDB> definition = row();
    return definition ? ColorFormatHelper::GetHexColorByQuality(definition->_quality) +
                            definition->_name + "[-]"
                      : "";
}

Ref<itemdefDB> LianLingItemData::row() const
{
    return JsonDB::itemdefDBDict.get(typeId);
}

Ref<SpiritSymbolDB> LianLingItemData::kind() const
{
    return JsonDB::SpiritSymbolDBDict.get(typeId);
}
