/*
 * Works out what a marriage ring gives. Each attribute starts from the row of the ring's level,
 * then takes in the item of the ring's kind, the couple's love and the souls fed to it; the sums
 * can be turned into one fight power. The soul helpers accept missing data, so panels can call
 * them before the ring is known.
 */
#include "marriage/ring/marriage_ring.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/MarriageRing.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/marriage_ring_attri_csv_jsonDB.h"

int64_t attributeOfItem(int32_t typeId, int32_t code)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(typeId);
    if (!row)
        return 0;
    switch (code) {
    case AttriType::TYPE_VITALITY: return row->_vitality;
    case AttriType::TYPE_POWER: return row->_power;
    case AttriType::TYPE_DEF: return row->_defence;
    case AttriType::TYPE_MDEF: return row->_magic_defence;
    default: return 0;
    }
}

// The thousands in a ring's id tell its kind, counted from 1.
static int32_t itemOfRing(int32_t ringId)
{
    constexpr auto& kinds = LogicLibrary::MarrySystemLogic::ringItemIDs;
    // Id 102003 gives 102, then kind 2, so the item at index 1. Kind 0, or one past the end of the
    // list, gives 0.
    const int32_t kind = ringId / 1000 % 100;
    return kind >= 1 && kind <= int32_t(std::size(kinds)) ? kinds[kind - 1] : 0;
}

List<RingAttribute> ringAttributes(const MarriageRing::S_C_Ring_Panel& ring)
{
    List<RingAttribute> attributes;
    const auto level = JsonDB::marriage_ring_attri_csv_jsonDBDict.get(ring.nRingID);
    if (!level)
        return attributes;
    const auto next = JsonDB::marriage_ring_attri_csv_jsonDBDict.get(level->_next_id);
    const Attributes nextLevel = next ? Attributes(next->_attributecolumn) : Attributes();
    const List<AttributeLine> lines = attributeLines(level->_attributecolumn, nextLevel);
    // Relies on attributeLines putting the level's own attributes first.
    lines.resize(level->_attributecolumn.size());  // leaves out what only the next level has
    for (AttributeLine own : lines) {
        const int64_t basic = attributeOfItem(itemOfRing(ring.nRingID), own.code);
        own.value += basic;
        int64_t souls = 0;
        // A soul item with 20 power, used 7 times, adds 140.
        for (const Ref<MarriageRing::sRingSoul>& soul : ring.listSoulInfo)
            souls += attributeOfItem(soul->nSoulID, own.code) * soul->nNowUse;
        // Love is a percentage of the item's basic value alone, not of what the level adds. A
        // basic 250 with nLoveAdd 15 gives 37, since the division drops the fraction.
        attributes.add({own, basic * ring.nLoveAdd / 100, souls});
    }
    return attributes;
}

int64_t fightPowerOf(const List<RingAttribute>& attributes)
{
    const Map<int32_t, int64_t> total;
    // Counts the present values only; the next level's gain stays out.
    for (const RingAttribute& attribute : attributes)
        total.set(attribute.own.code, attribute.own.value + attribute.love + attribute.souls);
    return Attributes(total).fightPower();
}

Ref<MarriageRing::sRingSoul> soulOf(const Ref<MarriageRing::S_C_Ring_Panel>& ring, int32_t soul)
{
    const bool isKnown = ring && soul >= 0 && soul < ring->listSoulInfo.size();
    return isKnown ? ring->listSoulInfo[soul] : nullptr;
}

bool canFeed(const Ref<MarriageRing::sRingSoul>& soul)
{
    return soul && soul->nNowUse < soul->nCanUse &&
           InterMsg::InterItemDef::GetItemNumInBag(soul->nSoulID) > 0;
}
