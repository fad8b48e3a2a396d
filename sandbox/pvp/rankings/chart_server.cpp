/*
 * Builds a chart afresh from the known roles whenever somebody asks for one, and keeps nothing
 * between requests. A request runs from tellPage through rank, which sorts what entriesOf
 * collects; guilds, couples and pets have collectors of their own, while the plain values come
 * from the role or from wonBy. Entries point to roles without owning them, so they must not
 * outlive the call that made them. Other parts of the server take the same order through ranked
 * and officials.
 */
#include "sandbox/pvp/rankings/chart_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "items/recycle/recycling.h"
#include "pvp/rankings/chart.h"
#include "sandbox/activities/quiz/quiz_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/hall/hall_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "tables/pet_baseDB.h"

namespace sandbox {

// A chart number is taken as it stands in the client's request, so these must equal the numbers
// that the client sends.
static constexpr int32_t fightPower = 107, wings = 110, mounts = 111, quizPoints = 116,
                         guildPower = 119, charm = 120, flowersGiven = 121;

void ChartServer::onOpen()
{
    answer(Id::cReqGetChartInfo, &ChartServer::tellPage);
    answer(Id::cReqGetChartPlayerFacade, &ChartServer::tellLooks);
}

// Roles without any prestige are in the list too, because entriesOf keeps them for this chart.
// Whoever hands out something by rank must check the prestige himself.
std::vector<const Role*> ChartServer::officials()
{
    return ranked(Chart::Reputation);
}

// Drops the values and keeps the order. A couple is represented by the husband, a guild by its
// leader.
std::vector<const Role*> ChartServer::ranked(int32_t chart)
{
    std::vector<const Role*> roles;
    for (const Entry& entry : rank(chart))
        roles.push_back(entry.role);
    return roles;
}

std::vector<ChartServer::Entry> ChartServer::rank(int32_t chart)
{
    std::vector<Entry> entries = entriesOf(chart);
    // Equal values stay in the order in which they were collected. An unstable sort could move
    // them between two requests, and a player who turns the page would see one row twice and miss
    // another.
    std::ranges::stable_sort(entries, std::greater(), &Entry::value);
    return entries;
}

// Returns the role's value in a chart. Invented players have won nothing, so their values are made
// up from their levels.
static int64_t wonBy(const Role& role, int32_t chart)
{
    // The factor mixes id and chart, so that a role stands high in one chart and low in another,
    // yet gets the same value at each request. With level 80, id 5 and chart 110, 550 % 23 is 21,
    // which gives 80 * 61 = 4880.
    if (PeopleServer::isInvented(role.id))
        return int64_t(role.level) * (40 + role.id * chart % 23);
    const Growth& growth = role.state<Growth>();
    switch (chart) {
    case wings: return growth.power(Looks::Wing) + role.state<FeaturePowers>().byFeature["wing"];
    case mounts: return growth.power(Looks::Mount) + role.state<Stable>().power();
    case Chart::SoulRings: return growth.power(Looks::SoulRing);
    case Chart::Reputation: return role.state<Belongings>().count(ItemType::prestige);
    case charm: return role.state<Flowers>().sumCharm;
    case flowersGiven: return role.state<Flowers>().given;
    // Players get here in a chart that has no case above. The zero makes entriesOf leave them out.
    default: return 0;
    }
}

std::vector<ChartServer::Entry> ChartServer::entriesOf(int32_t chart)
{
    switch (chart) {
    case guildPower: return guilds();
    case Chart::Couples: return couples();
    case Chart::Pets: return pets();
    default: break;
    }
    // The three job charts are level charts with a filter. Chart 101 takes job 100, chart 102 job
    // 101 and chart 103 job 102.
    constexpr int32_t firstOfJob = 101, lastOfJob = 103, firstJob = 100;
    const bool isOfJob = chart >= firstOfJob && chart <= lastOfJob;
    std::vector<Entry> entries;
    for (const Role* role : part<PeopleServer>().all()) {
        if (isOfJob && role->job - firstJob != chart - firstOfJob)
            continue;
        const bool isPlayer = !PeopleServer::isInvented(role->id);
        const int32_t answers = role->state<QuizServer::Score>().points;
        // Read this as a chain of cases, the first match wins. In the quiz chart an invented role
        // with id 10 gets 10 % 7 + 1 = 4 points.
        const int64_t value = chart == Chart::Level || isOfJob ? role->level
                              : chart == quizPoints ? isPlayer ? answers : role->id % 7 + 1
                              : chart == fightPower ? CharacterServer::fightPower(*role)
                                                    : wonBy(*role, chart);
        // Reputation keeps even those who have none, since RealmServer::tellOfficials looks up the
        // player's own rank in that list.
        if (value > 0 || chart == Chart::Reputation)
            entries.push_back({.role = role, .value = value});
    }
    return entries;
}

// A guild enters the chart through its leader's role, which gives it one row instead of one for
// each member. The row carries the guild's name and level, and tellPage shows these in place of
// the leader's.
std::vector<ChartServer::Entry> ChartServer::guilds()
{
    std::vector<Entry> entries;
    for (const Role* role : part<PeopleServer>().all())
        if (role->state<Membership>().title == Membership::Leader)
            if (const Guild* guild = part<GuildServer>().guildOf(role->id))
                entries.push_back({.role = role,
                                   .value = part<GuildServer>().powerOf(*guild),
                                   .name = guild->name,
                                   .level = guild->level});
    return entries;
}

// Real couples come first. Invented ones fill up the chart: none loves more than the one before,
// and nobody in them would marry a player.
std::vector<ChartServer::Entry> ChartServer::couples()
{
    constexpr int32_t man = 200;
    const std::vector<const Role*> people = part<PeopleServer>().all();
    std::vector<Entry> entries;
    // Holds the ids of both partners. Without it a couple would come up a second time when the
    // loop reaches the other one.
    std::set<int64_t> paired;
    // Puts the husband first whichever partner is given first, since the detail must be the wife's
    // id. Only the gender of the first is looked at.
    const auto add = [&](const Role* one, const Role* other, int64_t love) {
        const bool isHusband = one->gender == man;
        const Role *husband = isHusband ? one : other, *wife = isHusband ? other : one;
        entries.push_back(
            {.role = husband, .value = love, .mate = wife, .detail = std::to_string(wife->id)});
        paired.insert({one->id, other->id});
    };
    // The upper bound for invented couples. It starts at 2000 so that they have some love even
    // when no player is married, and sinks to the lowest love of a real couple.
    int64_t least = 2000;
    for (const Role* role : people) {
        const Marriage& marriage = role->state<Marriage>();
        const Role* mate = part<PeopleServer>().find(marriage.mate);
        if (!mate || paired.contains(role->id))
            continue;
        add(role, mate, marriage.love);
        least = std::min<int64_t>(least, marriage.love);
    }
    std::vector<const Role*> men, women;
    for (const Role* role : people)
        if (PeopleServer::isInvented(role->id) && !PeopleServer::isStandIn(role->id) &&
            !paired.contains(role->id) && !part<HallServer>().isSeeking(role->id))
            (role->gender == man ? men : women).push_back(role);
    const size_t invented = std::min(men.size(), women.size());
    // The love falls in even steps from below the bound. With a bound of 2000 and three couples it
    // is 1500, 1000 and 500. If rounding or a bound of zero makes values equal, the stable sort
    // still leaves the real couples in front, as they were added first.
    for (size_t i = 0; i < invented; ++i)
        add(men[i], women[i], least * int64_t(invented - i) / int64_t(invented + 1));
    return entries;
}

std::vector<ChartServer::Entry> ChartServer::pets()
{
    const List<int32_t> kinds = JsonDB::pet_baseDBDict.keys();
    std::vector<Entry> entries;
    for (const Role* role : part<PeopleServer>().all()) {
        // Starts at a value of zero, so a pet without power never replaces it, and of two equally
        // strong pets the first one stays.
        Entry strongest{.role = role};
        const auto compare = [&](int32_t pet, int64_t power) {
            if (power > strongest.value) {
                strongest.value = power;
                strongest.detail = JsonDB::Get_pet_baseDB(pet)->_name;
                strongest.pet = pet;
            }
        };
        // An invented role has one pet, picked by its id, with a power made from its level: level
        // 80 gives 2800. A player is judged by the strongest pet that he really owns.
        if (PeopleServer::isInvented(role->id))
            compare(kinds[int32_t(role->id % kinds.size())], int64_t(role->level) * 35);
        else
            for (const auto& [pet, _] : role->state<Kennel>().pets)
                compare(pet, PetStrength(*role, pet).power());
        if (strongest.value > 0)
            entries.push_back(strongest);
    }
    return entries;
}

// Whether the entry is about the player himself, his marriage or his guild.
bool ChartServer::isOf(const Entry& entry, const Role& role)
{
    // Either partner finds himself in the row of a couple. The test for an empty name matters:
    // most charts leave the name blank, and a player without a guild would otherwise match the
    // first row of somebody else.
    return entry.role->id == role.id || (entry.mate && entry.mate->id == role.id) ||
           (!entry.name.empty() && entry.name == role.state<Membership>().guild);
}

void ChartServer::tellPage(Session& session, int32_t chart, int32_t page)
{
    constexpr size_t perPage = 10;
    constexpr int32_t none = 0;
    // A negative page has to stop here, because it would become a huge number when it is turned
    // into a size_t below.
    if (chart == recycling::rankingType || page < 0)
        return;
    const std::vector<Entry> all = rank(chart);
    // Searches the whole chart and not just the page, so that the player learns his rank whichever
    // page he is looking at.
    const auto own =
        std::ranges::find_if(all, [&](const Entry& entry) { return isOf(entry, *session.role); });
    // Both ends are cut to the size of the chart. Of 23 entries, page 2 shows the last three, and
    // page 5 gets an empty range from 23 to 23, which is still answered.
    const size_t first = std::min(size_t(page) * perPage, all.size());
    const size_t last = std::min(first + perPage, all.size());
    InterMsg::ByteArray reply;
    // Ranks count from 1, and 0 tells that the player is not in the chart.
    reply.write(int16_t(Id::cResGetChartInfo), chart, page, int32_t(last - first),
                int32_t(own == all.end() ? 0 : own - all.begin() + 1),
                own == all.end() ? int64_t() : own->value);
    for (size_t i = first; i < last; ++i) {
        const Entry& entry = all[i];
        const Role& role = *entry.role;
        const Looks& looks = role.state<Looks>();
        // An empty role stands in where there is no mate. The fields of a row have no names in the
        // message, so each row must write the same ones in the same order.
        const Role mate = entry.mate ? *entry.mate : Role();
        reply.write(role.id, entry.name.empty() ? role.name : entry.name,
                    entry.level ? entry.level : role.level, role.job, none,
                    Global::GetRebornLevel(role.level), entry.detail, entry.value);
        reply.write(looks.shown(Looks::Portrait), looks.shown(Looks::Frame),
                    role.state<Membership>().guild, role.gender);
        reply.write(mate.name, none, none, mate.level, mate.job, Global::GetRebornLevel(mate.level),
                    Text(), mate.gender);
        reply.write(entry.pet, int64_t(), int64_t(), int64_t());
    }
    session.sendMessages(finish(reply));
}

void ChartServer::tellLooks(Session& session, int64_t id)
{
    constexpr int32_t none = 0;
    const Role* role = part<PeopleServer>().find(id);
    // An unknown id gets no answer at all.
    if (!role)
        return;
    const Looks& looks = role->state<Looks>();
    session.reply(Id::cResChartPlayerFacade, looks.usual(Looks::Cloth), looks.shown(Looks::Weapon),
                  none, looks.shown(Looks::Wing), none, none, none, none, role->gender, id,
                  looks.shown(Looks::SoulRing));
}

}
