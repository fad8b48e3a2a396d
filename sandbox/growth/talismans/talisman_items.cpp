/*
 * Makes talismans by chance, and translates between an item as the client gets it and
 * LianLingItemData, with which the sandbox calculates. roll draws the attributes and then calls
 * chain and write, so a new item is complete at once. Whoever alters a talisman later reads it
 * with its position, changes it and writes it back, since write is where bonuses and power are
 * worked out and stored. wornBy and attributesOf serve those who add up what the hanging talismans
 * are worth.
 */
#include "sandbox/growth/talismans/talisman_items.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "tables/SpiritSymbolDB.h"

namespace sandbox::talismans {

namespace {

// Each key is used twice, for a group of details and for a group of attributes.
constexpr int32_t ofItself = 10, ofStars = 11;

void addDetail(item::ParamInfo& group, int32_t key, int64_t number)
{
    group.kvList.add(make<item::ParamKeyValue>());
    group.kvList.back()->subKey = key;
    group.kvList.back()->value = std::to_string(number);
}

void addAttribute(item::AttrInfo& group, const LianLingItemData::Attribute& attribute)
{
    group.kvList.add(make<item::AttrKeyValue>());
    group.kvList.back()->subKey = attribute.code;
    group.kvList.back()->value = attribute.value;
}

}

Belongings::Item roll(int32_t type, std::minstd_rand& chance)
{
    const Belongings::Item item = Belongings::makeItem(type);
    const auto talisman = make<LianLingItemData>();
    const SpiritSymbolDB& kind = *JsonDB::Get_SpiritSymbolDB(type);
    for (const DBVector2& attribute : TableText::pairs(kind._base_attr))
        talisman->basic.add({.code = attribute._key, .value = attribute._value});
    // Draws may repeat, so one attribute can come twice. The list must not be empty if there is
    // anything to draw, as its size is the divisor.
    const List<DBVector2> choice = TableText::pairs(kind._append_attr);
    for (int32_t i = BQUtil::ParseInt(kind._append_num); i > 0; --i) {
        const DBVector2& attribute = choice[int32_t(chance() % uint32_t(choice.size()))];
        talisman->auxiliary.add({.code = attribute._key,
                                 .value = attribute._value,
                                 .gua = trigramBegin + int32_t(chance() % trigramCount)});
    }
    chain(*talisman, chance);
    write(item, *talisman);
    return item;
}

void chain(LianLingItemData& talisman, std::minstd_rand& chance)
{
    constexpr uint32_t types = 4;
    // Draws one of seven and steps over the present trigram. If that is 21003, a draw of 21002
    // stays, 21003 becomes 21004, and 21006 becomes 21007.
    int32_t next = trigramBegin + int32_t(chance() % (trigramCount - 1));
    if (next >= talisman.pairedGua)
        ++next;
    talisman.pairedGua = next;
    talisman.wantedType = 1 + int32_t(chance() % types);
}

Ref<LianLingItemData> read(int32_t position, const Belongings::Item& item)
{
    return LianLingItemData::of(position, item->typeId, item->extData, item->extAttr);
}

// An auxiliary attribute counts half as much again if the talisman hangs in the attribute's own
// trigram.
void write(const Belongings::Item& item, LianLingItemData& talisman)
{
    const auto self = make<item::ParamInfo>(), stars = make<item::ParamInfo>();
    const auto basic = make<item::AttrInfo>(), auxiliary = make<item::AttrInfo>();
    self->key = basic->key = ofItself;
    stars->key = auxiliary->key = ofStars;
    for (int32_t i = 0; i < talisman.auxiliary.size(); ++i) {
        LianLingItemData::Attribute& attribute = talisman.auxiliary[i];
        // The division drops the remainder: a value of 75 gets a bonus of 37. The old bonus is
        // overwritten, so a talisman that was moved doesn't keep it.
        attribute.bonus = attribute.gua == talisman.mPosition ? attribute.value / 2 : 0;
        // The second attribute has its trigram under key 2 and its bonus under 102, which is left
        // out if the bonus is 0.
        addDetail(*stars, i + 1, attribute.gua);
        if (attribute.bonus > 0)
            addDetail(*stars, i + 101, attribute.bonus);
        addAttribute(*auxiliary, attribute);
    }
    for (const LianLingItemData::Attribute& attribute : talisman.basic)
        addAttribute(*basic, attribute);
    // Has to follow the loop, because attributesOf counts the bonuses set there.
    talisman.nCe = int32_t(Global::ComputeFightByAttri(attributesOf(talisman)));
    addDetail(*self, 1, talisman.nCe);
    addDetail(*self, 2, talisman.pairedGua);
    addDetail(*self, 3, talisman.wantedType);

    // Both parts are built anew rather than added to, so writing an item twice doesn't double its
    // groups.
    item->extData = make<item::ExtraData>();
    item->extData->paramInfoList.add(self);
    item->extData->paramInfoList.add(stars);
    item->extAttr = make<item::ExtraAttr>();
    item->extAttr->attrInfoList.add(basic);
    item->extAttr->attrInfoList.add(auxiliary);
    item->baseData->ce = talisman.nCe;
}

// Empty trigrams are skipped, so the index in the result says nothing about the trigram.
std::vector<Ref<LianLingItemData>> wornBy(const Role& role)
{
    std::vector<Ref<LianLingItemData>> worn;
    for (int32_t trigram = trigramBegin; trigram < trigramBegin + trigramCount; ++trigram)
        if (const Belongings::Item item = role.state<Belongings>().at(trigram))
            worn.push_back(read(trigram, item));
    return worn;
}

// An attribute that occurs several times, basic or auxiliary, is summed under its code.
Map<int32_t, int64_t> attributesOf(const LianLingItemData& talisman)
{
    const Map<int32_t, int64_t> sums;
    for (const auto* attributes : {&talisman.basic, &talisman.auxiliary})
        for (const LianLingItemData::Attribute& attribute : *attributes)
            sums[attribute.code] += attribute.value + attribute.bonus;
    return sums;
}

}
