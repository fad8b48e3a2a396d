/*
 * Decides which places of spirit equipment are open, what the worn pieces add up to, and how a
 * piece gains a level. attributesOf() works out the totals for both the summary on the page and
 * power(), so the two rest on the same numbers. A successful purify() changes the piece, then
 * tells the client the item, the summary and the character's attributes. The places are sent on
 * entering and again when the level changes.
 */
#include "sandbox/equipment/spirit/spirit_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_hole_openDB.h"
#include "tables/spirit_equip_purifyDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"
#include "tables/spirit_equip_skillDB.h"

namespace sandbox {

static constexpr int32_t spiritWindow = 2001;

// The row depends on sub-type, phase, quality and level together; attributesOf() skips a piece
// that has none.
static Ref<spirit_equip_purifyDB> spiritGains(const item::SingleItemData& piece)
{
    const itemdefDB& row = *JsonDB::Get_itemdefDB(piece.typeId);
    return JsonDB::Get_spirit_equip_purifyDB(TableKeys::spiritPurify(
        row._sub_type, row._phase, row._quality, piece.purifyData->purifyLevel));
}

// The type must be one for which makeItem() creates purifyData, as it is written to without a
// test.
Belongings::Item SpiritServer::purified(int32_t type, int32_t level)
{
    const Belongings::Item piece = Belongings::makeItem(type);
    piece->purifyData->purifyLevel = level;
    return piece;
}

// A place without a row is closed at any level.
bool SpiritServer::isOpen(int32_t place, int32_t level)
{
    const auto row = JsonDB::spirit_equip_hole_openDBDict.get(place);
    return row && level >= BQUtil::ParseInt(row->_condition);
}

void SpiritServer::onOpen()
{
    answer("SpiritEquip", 100, &SpiritServer::tellSummary);
    answer("SpiritEquip", 200, &SpiritServer::purify);
}

void SpiritServer::onEnter(Session& session)
{
    tellPlaces(session);
}

void SpiritServer::onLevelChange(Session& session)
{
    tellPlaces(session);
}

void SpiritServer::tellPlaces(Session& session)
{
    const auto places = make<SpiritEquip::S_C_SpiritEquipHoleInfo>();
    for (const int32_t place : JsonDB::spirit_equip_hole_openDBDict.keys()) {
        places->holeList.add(make<SpiritEquip::singleHoleInfo>());
        places->holeList.back()->position = place;
        places->holeList.back()->state = isOpen(place, session.role->level);
    }
    session.replyToWindow(spiritWindow, 3, places);
}

// A better piece also counts towards lower qualities: four pieces of quality 4 meet a demand for
// two of quality 3.
static int32_t wornOfQuality(const Belongings& belongings, int32_t least)
{
    return int32_t(std::ranges::count_if(
        JsonDB::spirit_equip_hole_openDBDict.keys().view(), [&](int32_t place) {
            const Belongings::Item piece = belongings.at(place);
            return piece && JsonDB::Get_itemdefDB(piece->typeId)->_quality >= least;
        }));
}

// Beside its own attributes, a piece gives a share of those of the ordinary piece that is worn at
// the same place.
Map<int32_t, int64_t> SpiritServer::attributesOf(const Role& role)
{
    constexpr double whole = 10'000;
    const Belongings& belongings = role.state<Belongings>();
    Map<int32_t, int64_t> sum;
    for (const int32_t place : JsonDB::spirit_equip_hole_openDBDict.keys()) {
        const Belongings::Item piece = belongings.at(place);
        const auto gains = piece ? spiritGains(*piece) : nullptr;
        if (!gains)
            continue;
        for (const DBVectorL2& own : gains->_fixed_attrib)
            sum[own._key] += own._value;
        // Place 6004 leads to position -4, because the minus binds before the % and the remainder
        // keeps its sign.
        if (const Belongings::Item ordinary = belongings.at(-place % 100))
            for (const auto& [code, more] : gains->_attribute)
                sum[code] += std::lrint(
                    double(Global::GetBasicAttributeValue(piece->typeId, code) + more) / whole *
                    double(Global::GetBasicAttributeValue(ordinary->typeId, code)));
    }
    // Each row whose demand is met adds its gains, so a lower row still counts beside a higher
    // one.
    for (const auto& [key, skill, _] : JsonDB::spirit_equip_skillDBDict)
        if (wornOfQuality(belongings, skill->_quality) >= skill->_num)
            for (const DBVector2& gain : skill->_attributecolumn)
                sum[gain._key] += gain._value;
    return sum;
}

int64_t SpiritServer::power(const Role& role)
{
    return Global::ComputeFightByAttri(attributesOf(role));
}

void SpiritServer::tellSummary(Session& session)
{
    const auto summary = make<SpiritEquip::S_C_SpiritEquipAllAttr>();
    summary->SpiritEquipAttr =
        listOf(attributesOf(*session.role), &SpiritEquip::singleAttribe::attribeCode,
               &SpiritEquip::singleAttribe::attribeValue);
    session.replyToWindow(spiritWindow, 1, summary);
}

void SpiritServer::purify(Session& session, const SpiritEquip::C_S_ReqPurify& request)
{
    constexpr int32_t certain = 10000;
    const Belongings::Item piece = session.role->state<Belongings>().at(request.position);
    if (!piece || !InterMsg::InterItemDef::IsSpiritEquip(piece->typeId))
        return;
    const int32_t level = piece->purifyData->purifyLevel;
    const auto cost = JsonDB::spirit_equip_purify_consumeDBDict.get(
        TableKeys::spiritPurifyConsume(JsonDB::Get_itemdefDB(piece->typeId)->_quality, level));
    // Either sign ends the climb: no row for this level, or a row whose _next isn't higher.
    if (!cost || level >= cost->_next)
        return NoticeServer::notice(session, "这件灵装已精炼到最高等级");
    // The level is tested before take(), so that a player who is too low pays nothing. Past this
    // point the material is spent, even if the draw fails.
    if (session.role->level < cost->_need_level ||
        !take(session, cost->_consume._key, cost->_consume._value))
        return;

    const auto result = make<SpiritEquip::S_C_PurifySuccessInfo>();
    // 0 stands for success in this field, despite its name. With a rate of 2500, draws 0 to 2499
    // out of 10000 succeed; a rate of 10000 can't fail.
    result->isSuccess = Random::index(certain) < cost->_upgrade_rate ? 0 : 1;
    if (result->isSuccess == 0) {
        piece->purifyData->purifyLevel = level + 1;
        part<BelongingsServer>().tellItem(session, request.position);
        tellSummary(session);
        part<CharacterServer>().tellAttributes(session);
    }
    session.replyToWindow(spiritWindow, 2, result);
}

}
