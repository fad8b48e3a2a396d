/*
 * Lets guild members pay contribution to draw lasting attribute gains, a limited number of times a
 * day. pay() checks and charges, then draw() picks an attribute and a multiplier at random and
 * books the gain. Dial in the role's state holds today's draws and the sum won for each attribute,
 * and tell() shows both.
 */
#include "sandbox/guild/dial_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/guildpack.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/global_configDB.h"
#include "tables/guild_dial_attrDB.h"
#include "tables/guild_dial_attr_scaleDB.h"
#include "tables/vipfuncDB.h"

namespace sandbox {

void GuildDialServer::onOpen()
{
    answer("guild", 100, &GuildDialServer::tell, Request::Form::Blank);
    answer("guild", 101, &GuildDialServer::draw, Request::Form::Blank);
    // Only the count of draws starts again each day; what has been won stays.
    part<CalendarServer>().atStart(eachDay,
                                   [](Session& session) { session.role->state<Dial>().draws = 0; });
}

static Ref<vipfuncDB> rightsOf(const Session& session)
{
    return JsonDB::vipfuncDBDict.get(session.role->state<Character>().vipLevel);
}

// A VIP level without a row adds no draws. The floor of 0 covers an allowance that has dropped
// below the draws already made.
int32_t GuildDialServer::leftOf(const Session& session, const Dial& dial)
{
    const Ref<vipfuncDB> rights = rightsOf(session);
    return std::max(drawsADay + (rights ? rights->_guild_dial_count : 0) - dial.draws, 0);
}

static Ref<guildpack::AttributeNote> note(int32_t key, int32_t value)
{
    const auto attribute = make<guildpack::AttributeNote>();
    attribute->nKey = key;
    attribute->nValue = value;
    return attribute;
}

void GuildDialServer::tell(Session& session)
{
    Dial& dial = session.role->state<Dial>();
    const auto state = make<guildpack::S_C_Get_Dial_Attribute_Res>();
    // An attribute that the player hasn't won yet is shown as 0, so each sector of the table gets
    // an entry.
    for (const auto& [id, sector, removed] : JsonDB::guild_dial_attrDBDict)
        state->attrList.add(note(sector->_attr_key, dial.won[sector->_attr_key]));
    state->nRemainCount = leftOf(session, dial);
    session.replyToWindow(window, State, state);
}

bool GuildDialServer::pay(Session& session)
{
    constexpr int32_t guildContribution = 19012;
    const Ref<vipfuncDB> rights = rightsOf(session);
    // The VIP row lowers the price by a fixed amount, not by a percentage.
    const int32_t price =
        BQUtil::ParseInt(JsonDB::Get_global_configDB("GUILD_DIAL_COST_DONATION")->_var) -
        (rights ? rights->_guilds_dial : 0);
    // The order matters: take() charges the player as it checks, so it comes last and runs only if
    // he has a guild and a draw left.
    const char* lack = !part<GuildServer>().guildOf(session.role->id)      ? "你还没有加入帮会"
                       : leftOf(session, session.role->state<Dial>()) == 0 ? "今天的次数已经用完了"
                       : !take(session, guildContribution, price)          ? "帮会贡献不足"
                                                                           : nullptr;
    if (lack)
        session.refuse(lack);
    return !lack;
}

void GuildDialServer::draw(Session& session)
{
    const auto result = make<guildpack::S_C_Dial_Attribute_Res>();
    // A refused draw goes on as well, so that the window still gets its answer. The gain is then 0
    // and no draw is counted.
    const bool isPaid = pay(session);
    Dial& dial = session.role->state<Dial>();
    const auto& sectors = JsonDB::guild_dial_attrDBDict;
    const auto& scales = JsonDB::guild_dial_attr_scaleDBDict;
    // Picks a place in the list of keys and not an id, so the ids may have gaps.
    const int32_t sector = sectors.keys()[Random::index(sectors.size())];
    const int32_t scale = scales.keys()[Random::index(scales.size())];
    const guild_dial_attrDB& prize = *sectors.at(sector);
    // A value of 20 with a scale of 3 gives 60.
    const int32_t gain = isPaid ? prize._attr_value * scales.at(scale)->_attr_scale : 0;
    dial.draws += isPaid;
    dial.won[prize._attr_key] += gain;
    // Adds up the gains of all attributes in one number, while won keeps them apart by key.
    session.role->state<FeaturePowers>().byFeature["guild dial"] += gain;

    // 0 means success and 1 a refusal.
    result->nRet = !isPaid;
    result->attrConfigID = std::to_string(sector);
    result->scaleConfigID = std::to_string(scale);
    result->attrChange = note(prize._attr_key, gain);
    result->attr = note(prize._attr_key, dial.won[prize._attr_key]);
    // Read after the count has gone up, so it already leaves out this draw.
    result->nRemainCount = leftOf(session, dial);
    session.replyToWindow(window, Drawn, result);
    if (isPaid)
        part<CharacterServer>().tellAttributes(session);
}

}
