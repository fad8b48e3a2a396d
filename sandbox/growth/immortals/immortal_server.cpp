/*
 * Answers the requests of the immortals' window and keeps the level of a role's holes in its
 * Immortals state. What the client learns about a hole is worked out by infoOf from the table row
 * and the role's other states; show, raise and hasWork all go by it, so the page, the rule and the
 * red point agree. A raise takes the cost, changes the level, replies, and then stores the new
 * power before the attributes are told.
 */
#include "sandbox/growth/immortals/immortal_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/systems/growth_system.h"
#include "messages/Immortal.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/awakening/awake_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/immortalDB.h"

namespace sandbox {

namespace {

constexpr int32_t immortalWindow = 2010, pearl = 8481, percentALevel = 5, powerALevel = 800;

// Returns the item and the count that the next level takes, or zeros at the highest level.
DBVector2 costOf(const immortalDB& hole, int32_t level)
{
    // The entry at index `level` is the price for leaving that level, so a hole at level 0 pays
    // the first entry. An entry of 7;8481;3 would cost 3 of item 8481. An entry that doesn't have
    // exactly three numbers gives zeros, which callers take for no possible rise.
    const List<Text> costs = TableText::entries(hole._uplevel);
    const List<int32_t> cost = TableText::numbers(level < costs.size() ? costs[level] : "", ';');
    return cost.size() == 3 ? DBVector2{cost[1], cost[2]} : DBVector2{};
}

// The table's _opening must hold at least three numbers, since they are read by index: the grade,
// the role's level and the awakening level. Although the role is const, looking up its level
// creates an entry of 0 for a hole that was never raised, which adds nothing to the power.
Ref<Immortal::sImmortalInfo> infoOf(const Role& role, const immortalDB& hole)
{
    const List<int32_t> opening = TableText::numbers(hole._opening, ';');
    const int32_t system = GrowthSystem::ofTab(std::to_string(hole._system_id)).id;
    const int32_t level = role.state<Immortals>().levels[hole._id];
    const DBVector2 cost = costOf(hole, level);
    const auto info = make<Immortal::sImmortalInfo>();
    info->nImmortalID = hole._id;
    info->nImmortalLevel = level;
    info->nPercentage = level * percentALevel;
    info->nFeaturesLevel = role.state<Growth>().grade(system);
    if (system == GrowthServer::mount)  // The mount also wins grades in its own window.
        info->nFeaturesLevel = std::max(info->nFeaturesLevel, role.state<Stable>().grade);
    info->nRebornLevel = role.state<Awakening>().level;
    // Looks at the role's level alone, while nCanUnlock needs all three conditions. With an
    // opening of 3;60;1, a role of level 60 and awakening 1 whose grade is 2 gets 1 here and 0
    // there.
    info->nCanAchievement = role.level >= opening[1];
    info->nCanUnlock = info->nFeaturesLevel >= opening[0] && info->nCanAchievement != 0 &&
                       info->nRebornLevel >= opening[2];
    const bool canRise = info->nCanUnlock != 0 && cost._key != 0 &&
                         role.state<Belongings>().count(cost._key) >= cost._value;
    // The flag is inverted: 0 says that the hole can rise now, and hasWork looks for that 0.
    info->nIsCanUpLevel = canRise ? 0 : 1;
    return info;
}

}

void ImmortalServer::onOpen()
{
    answer("Immortal", 100, &ImmortalServer::show, Request::Form::Blank);
    answer("Immortal", 101, &ImmortalServer::raise);
}

bool ImmortalServer::hasWork(const Role& role)
{
    return std::ranges::any_of(
        JsonDB::immortalDBDict.values().view(),
        [&](const Ref<immortalDB>& hole) { return infoOf(role, *hole)->nIsCanUpLevel == 0; });
}

void ImmortalServer::show(Session& session)
{
    const auto all = make<Immortal::Msg_S2C_Immortal_SendImmortalInfo>();
    for (const auto& [id, hole, _] : JsonDB::immortalDBDict)
        all->immortalInfo.add(infoOf(*session.role, *hole));
    addCommon(*session.role, *all);
    session.replyToWindow(immortalWindow, 1, all);
}

// A template because the whole list and the single reply are different types with the same fields.
// It adds to nPower, so the reply must be fresh. Two holes at levels 2 and 3 give 5 * 800 = 4000.
template<class Reply>
void ImmortalServer::addCommon(const Role& role, Reply& reply)
{
    for (const auto& [hole, level] : role.state<Immortals>().levels)
        reply.nPower += level * powerALevel;
    reply.nCurVipLevel = role.state<Character>().vipLevel;
    reply.nImmortalCount = int32_t(role.state<Belongings>().count(pearl));
}

// An unknown hole, or one whose opening conditions aren't met, gets no reply. A refusal for the
// cost or the highest level still sends the hole's present state.
void ImmortalServer::raise(Session& session, const Immortal::Msg_C2S_Immortal_UpImmortal& request)
{
    const Role& role = *session.role;
    const Ref<immortalDB> hole = JsonDB::immortalDBDict.get(request.nImmortalID);
    if (!hole || infoOf(role, *hole)->nCanUnlock == 0)
        return;
    // A reference into the role's state, so the increment is already visible to infoOf and
    // addCommon below.
    int32_t& level = role.state<Immortals>().levels[hole->_id];
    const DBVector2 cost = costOf(*hole, level);
    // The item is taken as the last condition, so that a hole at its highest level or without a
    // known cost takes nothing from the player.
    if (level < hole->_toplevel && cost._key != 0 && take(session, cost._key, cost._value))
        ++level;
    else
        session.refuse("仙灵玉不足");
    const auto one = make<Immortal::Msg_S2C_Immortal_SendSingleImmortalInfo>();
    one->immortalInfo = infoOf(role, *hole);
    addCommon(role, *one);
    session.replyToWindow(immortalWindow, 2, one);
    role.state<FeaturePowers>().byFeature["immortals"] = one->nPower;
    part<CharacterServer>().tellAttributes(session);
}

}
