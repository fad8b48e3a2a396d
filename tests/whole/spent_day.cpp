/*
 * Marks a player's daily allowances as used by writing straight into the sandbox server's state
 * for the role. spendTheDay calls five helpers, for purchases, fights, claims, games and services.
 * Many limits are read from the game's tables, often through useUp, and the others are constants
 * here or in the servers. State that counts what was used is raised to its limit, while state that
 * counts what is left is set to zero. No helper reads what another one writes, so their order is
 * free.
 */
#include "tests/whole/spent_day.h"

#include "config/json_db.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "sandbox/activities/cornucopia/cornucopia_server.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"
#include "sandbox/activities/turntable/diamond_turntable_server.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/bosses/boss_server.h"
#include "sandbox/bosses/god_energy_server.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/dungeons/dream_server.h"
#include "sandbox/dungeons/materials_server.h"
#include "sandbox/dungeons/story_copies/story_copy_server.h"
#include "sandbox/dungeons/team/team_copy_server.h"
#include "sandbox/economy/cards/card_server.h"
#include "sandbox/economy/level_shop/level_shop_server.h"
#include "sandbox/economy/offers/offer_server.h"
#include "sandbox/economy/premium/premium_server.h"
#include "sandbox/economy/premium/privilege_server.h"
#include "sandbox/economy/shop_server.h"
#include "sandbox/economy/support/support_server.h"
#include "sandbox/economy/vip_server.h"
#include "sandbox/growth/god_powers/god_power_server.h"
#include "sandbox/growth/god_souls/god_soul_server.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/guild/activities/bargain_server.h"
#include "sandbox/guild/activities/expert_server.h"
#include "sandbox/guild/dial_server.h"
#include "sandbox/guild/giving_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/pvp/battlegrounds/battleground_server.h"
#include "sandbox/pvp/worship/worship_server.h"
#include "sandbox/social/experts/social_expert_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/tasks/border_fight/border_server.h"
#include "sandbox/tasks/business_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "sandbox/tasks/task_server.h"
#include "tables/GMExclusivePrivilegeDB.h"
#include "tables/GMPrivilegeDB.h"
#include "tables/GMRechargeDB.h"
#include "tables/GodPowerShopDB.h"
#include "tables/Guild_blessDB.h"
#include "tables/Guild_upgradeDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/bosswindowDB.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/equip_treasure_huntDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tables/shop_itemDB.h"
#include "tables/story_copy_configDB.h"
#include "tables/supporResPavilionDB.h"
#include "tables/taskRunBusinessRateDB.h"
#include "tables/tokenShop_itemDB.h"
#include "tables/zdfb_configDB.h"
#include "tasks/business/business_task.h"

using namespace sandbox;

namespace {

// Counts each row as used as often as it allows.
template<class Row, class Limit>
void useUp(std::map<int32_t, int32_t>& counts, const Map<int32_t, Ref<Row>>& rows,
           Limit Row::* most)
{
    // A row with a limit of 3 sets its count to 3. A row with a limit of zero or less is passed
    // over, and a count that it already has stays as it is.
    for (const auto& [id, row, _] : rows)
        if (row.get()->*most > 0)
            counts[id] = row.get()->*most;
}

void buyAll(const Role& role)
{
    // This state and the one of GodSouls keep separate counts over the same table. Its rows aren't
    // sorted by shop, so both get an entry for each limited row.
    useUp(role.state<ShopServer::Purchases>().bought, JsonDB::shop_itemDBDict,
          &shop_itemDB::_buytimes);
    useUp(role.state<GodSouls>().bought, JsonDB::shop_itemDBDict, &shop_itemDB::_buytimes);
    useUp(role.state<LevelShopServer::Standing>().bought, JsonDB::NewGMShopItemCfgDBDict,
          &NewGMShopItemCfgDB::_buyCount);
    useUp(role.state<GodPowers>().bought, JsonDB::GodPowerShopDBDict, &GodPowerShopDB::_limitNum);
    useUp(role.state<SupportServer::Support>().bought, JsonDB::supporResPavilionDBDict,
          &supporResPavilionDB::_buytimes);

    // A reference, so that the writes below reach the role's own state.
    auto& tokens = role.state<PremiumServer::Spending>();
    constexpr int32_t quota = 5000;
    tokens.today = quota;
    useUp(tokens.packs, JsonDB::GMRechargeDBDict, &GMRechargeDB::_dailyBuyLimit);
    // useUp doesn't fit here, because these counts go by the item's id and not by the row's key.
    // Rows with a limit of zero are written too, and if two rows sell the same item, the later one
    // decides.
    for (const auto& [key, goods, _] : JsonDB::tokenShop_itemDBDict)
        tokens.goods[goods->_itemId] = goods->_buytimes;
}

void fightEverybody(const Role& role)
{
    constexpr int32_t never = 99;  // more entries than any dungeon allows
    // Fatigue is kept by followType, so kinds that share one also share the entry.
    for (const BossKind& kind : bossKinds())
        role.state<BossServer::Hunter>().fatigue[kind.followType] =
            BossServer::Hunter::mostStrength;
    role.state<GodEnergyServer::Energy>() = {};
    for (const int32_t boss : JsonDB::bosswindowDBDict.keys())
        role.state<BossCopyServer::Fights>().count[boss] = 1;

    // The two fields run in opposite directions: assists are what is left, entries are what was
    // used.
    auto& withTeam = role.state<TeamCopyServer::Record>();
    withTeam.assists = 0;
    withTeam.entered[LogicLibrary::ExperiencePanelLogic::swordPool] = never;
    // Dungeons of both tables share one record of entries. The sword pool is set above by its own
    // constant.
    for (const auto& ids :
         {JsonDB::zdfb_configDBDict.keys(), JsonDB::copy_common_configDBDict.keys()})
        for (const int32_t dungeon : ids)
            withTeam.entered[dungeon] = never;

    // The state itself is the map of counts here, so it goes to useUp whole.
    useUp(role.state<MaterialsServer::Entries>(), JsonDB::jinjie_fb_configDBDict,
          &jinjie_fb_configDB::_free_enter_num);
    for (const auto& [id, row, _] : JsonDB::story_copy_configDBDict)
        role.state<StoryCopyServer::Copies>()[id].entries = row->_enter_count;
    // Only climbs that the role already has are changed; none is added. With a best of 12 floors,
    // today's climb becomes 12 as well, so nothing below the record is left to climb. Assigning
    // the whole value also puts fields that aren't named back to their defaults.
    auto& climbs = role.state<FloorServer::Climbs>();
    for (auto& [type, climb] : climbs)
        climb = {.ever = climb.ever, .today = climb.ever, .sweeps = 0};
    // The same rule as for the climbs, but set field by field, so the rest of the dream's state is
    // kept.
    auto& dream = role.state<DreamServer::Dream>();
    dream.today = dream.ever;
    dream.sweeps = 0;

    auto& story = role.state<StorylineServer::Progress>();
    // The row is dereferenced without a check, so the table must contain 1001.
    story.spent = JsonDB::Get_checkpoints_copyDB(1001)->_free_num;
    role.state<ArenaServer::Record>().used = ArenaServer::challengesADay;
    role.state<BattlegroundServer::Today>().hadRankAward.fill(true);
}

// Sets only the marks of claims. The prizes themselves aren't given, so the role gets no richer by
// this.
void claimAll(const Role& role)
{
    constexpr int32_t most = 10;
    // The ids from 1 to 10 are marked without asking a table which of them exist. A server that
    // hands out a prize with a higher id needs a larger bound here.
    for (int32_t id = 1; id <= most; ++id) {
        role.state<ExpertServer::Deeds>().claimed.insert(id);
        role.state<SocialExpertServer::Deeds>().handedIn.insert(id);
        role.state<SocialExpertServer::Deeds>().claimed.insert(id);
        role.state<SupportServer::Support>().claimed.insert(id);
        role.state<DailyServer::Day>().openedBoxes.insert(id);
    }
    for (const int32_t id : JsonDB::GMPrivilegeDBDict.keys())
        role.state<PrivilegeServer::Privileges>().claimed.insert(id);
    for (const int32_t id : JsonDB::GMExclusivePrivilegeDBDict.keys())
        role.state<PrivilegeServer::Partner>().claimed.insert(id);
    // Going through the addresses of both maps lets one body serve them. Only cards that the role
    // holds are marked, so a player without cards doesn't gain one.
    for (auto* cards :
         {&role.state<CardServer::Cards>().privileges, &role.state<CardServer::Cards>().months})
        for (auto& [id, card] : *cards)
            card.hasClaimedToday = true;
    // Likewise only the kinds that the role has days of are marked.
    for (const auto& [kind, days] : role.state<VipServer::Vip>().days)
        role.state<VipServer::Vip>().claimedToday.insert(kind);

    auto& offers = role.state<OfferServer::Offers>();
    offers.paidToday = 1000;
    offers.sums = {1, 30, 98, 198};
    // Lies in the same record as the count of challenges that fightEverybody sets. Each helper
    // writes its own field, so neither undoes the other.
    role.state<ArenaServer::Record>().hasClaimed = true;
}

void playAllGames(const Role& role)
{
    constexpr int32_t drawsADay = 10;
    role.state<GuildDialServer::Dial>().draws = drawsADay;
    role.state<DiamondTurntableServer::Play>().draws = drawsADay;
    constexpr int32_t drawsOfBowl = 5, enoughForMore = 1000;
    // Replaces the whole bowl, so anything not named here returns to its default. Both the total
    // and today's draws become 5, as the two are kept apart.
    role.state<CornucopiaServer::Bowl>() = {
        .recharged = enoughForMore, .draws = drawsOfBowl, .today = drawsOfBowl};
    // Uses up just the free draw of each type of hunt.
    for (const int32_t type : JsonDB::equip_treasure_huntDBDict.keys())
        role.state<TreasureHuntServer::Hunts>().byType[type].hadFreeDraw = true;
    constexpr int32_t sharesForVips = 5, minesADay = 3;
    role.state<LuckyPacketServer::Luck>().worldShares = sharesForVips;
    role.state<SlaveMineServer::Today>().opened = minesADay;
}

void serveAll(const Role& role)
{
    auto& given = role.state<GivingServer::Deeds>();
    useUp(given.donations, JsonDB::Guild_upgradeDBDict, &Guild_upgradeDB::_daily_count);
    // Prayers have a single counter, so the limit comes from one row, which must exist, instead of
    // from useUp.
    given.diamondPrayers = JsonDB::Get_Guild_blessDB(2)->_daily_count;
    // Counts down, unlike the donations above, so zero means that no help is left to give.
    role.state<BargainServer::Bargains>().helpsLeft = 0;
    role.state<WorshipServer::Devotions>() = {{0, 0}, {0, 0}};
    role.state<BorderServer::Board>().done = 5;

    role.state<BusinessServer::Run>().callsForAid = 3;
    // Replaces the entry of each business task, whether the role held it or not. Progress in such
    // a task is lost, and other tasks stay as they are.
    for (const int32_t task : JsonDB::taskRunBusinessRateDBDict.keys())
        role.state<Tasks>().held[task] = {.state = BusinessTask::Done,
                                          .outcome = BusinessTask::HandedIn};
}

}

// Sets records only: nothing is paid, fought or won, so goods and money stay as they were. Calling
// it twice on the same role is harmless, because it assigns fixed values and marks ids that are
// already marked.
void spendTheDay(const Role& role)
{
    buyAll(role);
    fightEverybody(role);
    claimAll(role);
    playAllGames(role);
    serveAll(role);
}
