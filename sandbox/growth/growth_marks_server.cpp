/*
 * Works out each player's red points about once a second and sends only those whose count has
 * changed. marksOf gathers the counts from other servers, from the table of pages and from the
 * role's own growth systems; tellChanges compares them with ToldMarks in the role's state, which
 * holds what was last sent. Entering the game clears that record, so the points are told anew.
 * Since an id missing from marksOf isn't looked at, a lit point goes out only when it is reported
 * as 0.
 */
#include "sandbox/growth/growth_marks_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "equipment/growth/growth_equipment.h"
#include "growth/systems/growth_system.h"
#include "messages/RedPoint.h"
#include "sandbox/activities/achievements/achievement_server.h"
#include "sandbox/activities/cornucopia/cornucopia_server.h"
#include "sandbox/activities/eggs/egg_server.h"
#include "sandbox/activities/offers/timed_offer_server.h"
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"
#include "sandbox/activities/turntable/diamond_turntable_server.h"
#include "sandbox/activities/welfare/offer_server.h"
#include "sandbox/activities/wheels/wheel_server.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/bosses/boss_target_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/dungeons/dream_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/materials_server.h"
#include "sandbox/economy/cards/card_server.h"
#include "sandbox/economy/offers/offer_server.h"
#include "sandbox/economy/premium/privilege_server.h"
#include "sandbox/economy/vip_server.h"
#include "sandbox/equipment/forge_marks.h"
#include "sandbox/equipment/growth/growth_equip_server.h"
#include "sandbox/equipment/jewelry/jewelry_server.h"
#include "sandbox/growth/alchemy/alchemy_server.h"
#include "sandbox/growth/amulets/amulet_server.h"
#include "sandbox/growth/artifacts/artifact_server.h"
#include "sandbox/growth/awakening/awake_server.h"
#include "sandbox/growth/beauties/beauty_server.h"
#include "sandbox/growth/dragon_gods/dragon_ball_server.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/growth/god_powers/god_power_server.h"
#include "sandbox/growth/god_souls/god_soul_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/growth/immortals/immortal_server.h"
#include "sandbox/growth/innate_skills/innate_skill_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/pets/pet_equipment_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/growth/runes/rune_server.h"
#include "sandbox/growth/spirit_pets/spirit_pet_server.h"
#include "sandbox/growth/star_veins/star_vein_server.h"
#include "sandbox/growth/talismans/talisman_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/growth/wings/wing_server.h"
#include "sandbox/guild/activities/expert_server.h"
#include "sandbox/guild/giving_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/tasks/business_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "tables/itemdefDB.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "tables/system_openDB.h"

namespace sandbox {

namespace {

// An id not yet told reads as 0, because the map's index adds it with that count. After entering,
// therefore, only points that are lit get sent.
struct ToldMarks {
    std::map<int32_t, int32_t> counts;
};

bool isOpen(const Role& role, int32_t page)
{
    return role.level >= JsonDB::Get_system_openDB(page)->_t_level_active;
}

// page gives the opening level, and redPoint is the id to light, the same as page unless the row
// has a third value. The three rows of page 1222 therefore open together but light 122901, 122902
// and 122903. Each redPoint has to be used once, since a later row would overwrite the count of an
// earlier one.
constexpr struct {
    int32_t page;
    bool (*hasWork)(const Role&);
    int32_t redPoint = page;
} pagesWithWork[] = {
    {1036, SkillServer::hasWork},
    {1046, AlchemyServer::hasWork},
    {1137, AwakeServer::hasWork},
    {1139, GodSoulServer::canWearBetter},
    {1140, GodSoulServer::hasWork},
    {1168, AmuletServer::hasWork},
    {1175, SpiritPetServer::hasWork},
    {1176, CultivationServer::hasWork},
    {1240, StarVeinServer::hasWork},
    {1027, RuneServer::canRaiseRune},
    {1028, RuneServer::canRaiseGlyph},
    {1336, BeautyServer::hasWork},
    {134401, DragonGodServer::canRaise},
    {134402, DragonBallServer::canWearBetter},
    {134403, DragonGodServer::canAwaken},
    {1061, TitleServer::hasWork},
    {2217, FashionServer::hasBestTier},
    {103401, InnateSkillServer::hasWork},
    {103402, ImmortalServer::hasWork},
    {123401, WingServer::hasWork},
    {123402, TalismanServer::hasWork},
    {1205, GodPowerServer::hasWork},
    {2213, GodPowerServer::hasWork},
    {1342, JewelryServer::canFuse},
    {1345, JewelryServer::canRaiseGuard},
    {1089, PetEquipmentServer::canDress},

    {1107, BossCopyServer::canCallForFree},
    {1179, BossCopyServer::canFightAlone},
    {1002, MaterialsServer::hasFreeEntry},
    {1004, DreamServer::hasWork},
    {1170, FloorServer::hasTowerWork},
    {1171, FloorServer::canSweepPalace},
    {1010, ArenaServer::hasWork},
    {1060, AchievementServer::hasWork},
    {1272, BusinessServer::hasWork},
    {1300, StorylineServer::hasChestToOpen},
    {1133, GivingServer::canGiveSilver},
    {10069, ExpertServer::hasCheerWork},
    {10071, ExpertServer::hasGuildWork},

    {1220, VipServer::hasDailyAward},
    {1222, [](const Role& role) { return VipServer::hasAwardOf(role, 1); }, 122901},
    {1222, [](const Role& role) { return VipServer::hasAwardOf(role, 2); }, 122902},
    {1222, [](const Role& role) { return VipServer::hasAwardOf(role, 3); }, 122903},
    {1008604, [](const Role& role) { return CardServer::hasAward(role, 1); }},
    {1008605, [](const Role& role) { return CardServer::hasAward(role, 2); }},
    {1128, CardServer::hasMonthAward},
    {133704, PrivilegeServer::hasPrivilegeAward},
    {133705, PrivilegeServer::hasPartnerAward},
    {10000, OfferServer::hasSumToClaim},
    {10001, OfferServer::hasBundleToClaim},
    {1338, OfferServer::hasLevelUpToClaim},
    {1339, TimedOfferServer::canClaimRoad},
    {10093, SuitOfferServer::hasWork},

    {10012, [](const Role& role) { return role.state<CornucopiaServer::Bowl>().mayDraw(); }},
    {10020, [](const Role& role) { return role.state<EggServer::Basket>().smashes > 0; }},
    {10087, WheelServer::hasRungToClaim},
    {1008611, DiamondTurntableServer::hasWork},
    {134301, [](const Role& role) { return TreasureHuntServer::hasWork(role, 1); }},
    {134302, [](const Role& role) { return TreasureHuntServer::hasWork(role, 2); }},
};

}

void GrowthMarksServer::onEnter(Session& session)
{
    session.role->state<ToldMarks>().counts.clear();
    tellChanges(session);
}

void GrowthMarksServer::onTick(double seconds)
{
    // The countdown is shared by all players and starts at 0, so the first tick looks at once. It
    // is set back to 1, not added to: ticks of 0.3 seconds give a look on every fourth tick, after
    // 1.2 seconds.
    untilNextLook -= seconds;
    if (untilNextLook > 0)
        return;
    untilNextLook = 1;
    for (Session* session : server().players())
        tellChanges(*session);
}

void GrowthMarksServer::tellChanges(Session& session)
{
    Marks& told = session.role->state<ToldMarks>().counts;
    const auto changes = make<RedPoint::RedPointMsg>();
    for (const auto& [id, count] : marksOf(*session.role)) {
        // std::exchange stores the new count and hands back the old one. With 0 told and 1 found
        // it returns 0, so the point is sent; if the next look finds 1 again, it is skipped.
        if (std::exchange(told[id], count) == count)
            continue;
        changes->pointlist.add(make<RedPoint::RedPointInfo>());
        changes->pointlist.back()->windowid = id;
        changes->pointlist.back()->redpointnum = count;
    }
    if (!changes->pointlist.empty())
        session.replyToWindow(999, 1, changes);
}

GrowthMarksServer::Marks GrowthMarksServer::marksOf(const Role& role) const
{
    constexpr int32_t bossTargets = 123601, guildPackets = 1231;
    Marks marks = MountServer::marksOf(role);
    // merge keeps the count that is already there when an id comes twice, while the assignments
    // further down overwrite it.
    marks.merge(PetServer::marksOf(role));
    marks.merge(ArtifactServer::marksOf(role));
    marks.merge(GodsServer::marksOf(role));
    marks.merge(forgeMarks(role));
    marks[bossTargets] = isOpen(role, bossTargets) ? BossTargetServer::marksOf(role) : 0;
    marks[guildPackets] = part<LuckyPacketServer>().countFor(role, LuckyPacketServer::OfGuild);
    // isOpen comes first, so hasWork isn't asked about a page that the role can't open yet. The
    // result is 1 or 0, not a larger count.
    for (const auto& [page, hasWork, redPoint] : pagesWithWork)
        marks[redPoint] = isOpen(role, page) && hasWork(role);
    const Growth& growth = role.state<Growth>();
    for (const GrowthServer::Known& system : GrowthServer::known()) {
        if (!growth.systems.contains(system.id))
            continue;
        const GrowthSystem& known = GrowthSystem::of(system.id);
        // The two kinds of elixir have neighbouring points: with an elixirPoint of 500, kind 0
        // lights 500 and kind 1 lights 501.
        marks[known.elixirPoint] = canTakeElixir(role, system.id, 0);
        marks[known.elixirPoint + 1] = canTakeElixir(role, system.id, 1);
        // 0 stands for a system without such a point; without the test its result would be filed
        // under id 0.
        if (known.advancePoint != 0)
            marks[known.advancePoint] = canAdvance(role, system.id);
        if (system.equipment != 0) {
            marks[system.equipment] = canWearBetter(role, system.id);
            marks[system.equipment + 2] = GrowthEquipServer::canForge(role, system.id);
        }
    }
    return marks;
}

bool GrowthMarksServer::canAdvance(const Role& role, int32_t system)
{
    const Growth::System& own = role.state<Growth>().of(system);
    const playersystem_lua_jsonDB& row = *JsonDB::Get_playersystem_lua_jsonDB(own.stage);
    const List<DBVector2> cost = TableText::pairs(row._consume);
    // Only the first pair of the price is counted, and the test for an empty price has to precede
    // cost[0]. With a first pair of item 8101 and 3, two held items aren't enough and three are.
    return row._next_id != 0 && !GrowthServer::isBreakDue(own) && !cost.empty() &&
           role.state<Belongings>().count(cost[0]._key) >= cost[0]._value;
}

bool GrowthMarksServer::canTakeElixir(const Role& role, int32_t system, int32_t kind)
{
    Growth& growth = role.state<Growth>();
    const Growth::System& own = growth.of(system);
    const List<DBVector2> elixirs =
        TableText::pairs(JsonDB::Get_playersystem_lua_jsonDB(own.stage)->_danuse);
    // The size is tested first because it guards the indexes after it. The limit belongs to the
    // present stage: with 20 allowed and 4 taken the point can be lit, and at 20 it goes out until
    // a stage allows more. One held elixir is enough, but the system's grade must reach the item's
    // _need_param.
    return kind < elixirs.size() && own.elixirs[size_t(kind)] < elixirs[kind]._value &&
           role.state<Belongings>().count(elixirs[kind]._key) > 0 &&
           growth.grade(system) >= JsonDB::Get_itemdefDB(elixirs[kind]._key)->_need_param;
}

bool GrowthMarksServer::canWearBetter(const Role& role, int32_t system)
{
    const Belongings& belongings = role.state<Belongings>();
    const auto isInBag = growthEquipment::system(system).isInBag;
    const int32_t level = GrowthServer::levelOf(role, system);
    return std::ranges::any_of(belongings.items, [&](const auto& held) {
        // isInBag judges the place where the item lies, so items outside this system's bag drop
        // out before their rows are looked up.
        const auto piece =
            isInBag(held.first) ? JsonDB::itemdefDBDict.get(held.second->typeId) : nullptr;
        // Worn pieces lie at the negative of their sub type: one of sub type 3802 is looked for at
        // -3802.
        const Belongings::Item worn = piece ? belongings.at(-piece->_sub_type) : nullptr;
        // Better means a strictly higher phase, so an equal piece lights nothing; an empty place
        // can be filled by any piece that the level allows.
        return piece && piece->_need_param <= level &&
               (!worn || JsonDB::Get_itemdefDB(worn->typeId)->_phase < piece->_phase);
    });
}

}
