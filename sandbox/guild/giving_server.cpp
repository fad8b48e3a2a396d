/*
 * Takes gifts and prayers from guild members and pays them back in contribution and presents. The
 * requests bound in onOpen are checked against the tables and the role's Deeds, then change the
 * Guild and the member's Membership. A donation or a bought prayer passes the daily limit first,
 * then the payment, and only then is it counted and rewarded. Members get their new counts back
 * even after a refusal, so the page agrees with the server again. A change to the guild itself
 * also goes to its other members through GuildServer.
 */
#include "sandbox/guild/giving_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "messages/GuildBless.h"
#include "messages/GuildDonate.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/Guild_blessDB.h"
#include "tables/Guild_levelDB.h"
#include "tables/Guild_upgradeDB.h"

namespace sandbox {

// The values are keys of Guild_upgradeDB and of Deeds::donations. Their order matters as well,
// because accept finds the event for the log by it.
enum Gift : int32_t { GoldGift = 1, DiamondGift, ThingGift };
enum Prayer : int32_t { FreePrayer = 1, BoughtPrayer };

void GivingServer::onOpen()
{
    answer("guild_donate", 100, &GivingServer::askDonations);
    answer("guild_donate", 101, &GivingServer::donate);
    answer("guild_donate", 102, &GivingServer::raise);
    answer("guild_bless", 100, &GivingServer::askPrayers);
    answer("guild_bless", 101, &GivingServer::pray);
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        Deeds& deeds = session.role->state<Deeds>();
        // nextPrayer is a point in time and not a count for the day, so it survives the reset.
        // Without it a new day would cut the wait for the free prayer short.
        deeds = {.nextPrayer = deeds.nextPrayer};
    });
}

int32_t GivingServer::Deeds::allDonations() const
{
    int32_t sum = 0;
    for (const auto& [gift, count] : donations)
        sum += count;
    return sum;
}

// Lights the red point as soon as a member can say the free prayer again.
void GivingServer::onTick(double seconds)
{
    constexpr int32_t prayer = 1132;
    // Ticks add up to a whole second before the players are looked at.
    if ((sinceLook_ += seconds) < 1)
        return;
    sinceLook_ = 0;
    for (Session* session : server().players()) {
        // Somebody who has never prayed has nextPrayer 0 and counts as ready. False is set too,
        // which puts the point out after a prayer.
        const bool isReady = part<GuildServer>().guildOf(session->role->id) &&
                             session->role->state<Deeds>().nextPrayer <= Clock::unixSeconds();
        part<RedPointServer>().set(*session, prayer, isReady);
    }
}

// Contribution is kept twice: in the Membership, which the guild's lists show, and as a thing of
// type 19012. Change both together, or they drift apart.
void GivingServer::earn(Session& session, int32_t contribution)
{
    constexpr int32_t guildContribution = 19012;
    session.role->state<Membership>().contribution += contribution;
    give(session, guildContribution, contribution);
}

// A gift that isn't in the map counts as given 0 times. With a daily count of 5, 3 gifts leave 2,
// and 6 would leave 0 rather than -1. The gift needs a row in the table.
static int32_t leftOf(int32_t gift, const std::map<int32_t, int32_t>& given)
{
    const auto used = given.find(gift);
    return std::max(JsonDB::Get_Guild_upgradeDB(gift)->_daily_count -
                        (used == given.end() ? 0 : used->second),
                    0);
}

// Tests what accept demands of a gold gift, but takes nothing. An empty guild name means that the
// role has no guild.
bool GivingServer::canGiveSilver(const Role& role)
{
    return !role.state<Membership>().guild.empty() &&
           leftOf(GoldGift, role.state<Deeds>().donations) > 0 &&
           role.state<Belongings>().count(ItemType::gold) >=
               JsonDB::Get_Guild_upgradeDB(GoldGift)->_item_count;
}

void GivingServer::tellDonations(Session& session, News news)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const auto& given = session.role->state<Deeds>().donations;
    const auto state = make<GuildDonate::Msg_S2C_GuildDonateInfo>();
    state->nType = news;
    state->nGuildLevel = guild->level;
    state->nGuildStruction = guild->construction;
    state->nGoldDonationTimes = leftOf(GoldGift, given);
    state->nDiamondDonationTimes = leftOf(DiamondGift, given);
    state->nItemDonationTimes = leftOf(ThingGift, given);
    session.replyToWindow(33, 0, state);
}

void GivingServer::askDonations(Session& session)
{
    tellDonations(session, Asked);
}

// accept has to run first, so that the counts sent afterwards include this gift. The whole guild
// hears of it only if the gift was taken.
void GivingServer::donate(Session& session, const GuildDonate::Msg_C2S_GuildDonate& gift)
{
    Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const bool isTaken = guild && accept(session, *guild, gift);
    tellDonations(session, Changed);
    if (isTaken)
        part<GuildServer>().tellGuild(*guild);
}

// Takes a member's gift for the guild. The table says how much he gives, not the client.
bool GivingServer::accept(Session& session, Guild& guild,
                          const GuildDonate::Msg_C2S_GuildDonate& gift)
{
    const Ref<Guild_upgradeDB> kind = JsonDB::Guild_upgradeDBDict.get(gift.nType);
    if (!kind)
        return false;
    // Types above ThingGift share its counter and its daily limit: type 5 is counted as 3.
    const int32_t counted = std::min(kind->_type, int32_t(ThingGift));
    auto& given = session.role->state<Deeds>().donations;
    if (leftOf(counted, given) == 0) {
        session.refuse("今天的捐献次数已经用完了");
        return false;
    }
    const int32_t item = kind->_type == GoldGift      ? ItemType::gold
                         : kind->_type == DiamondGift ? ItemType::diamonds
                                                      : kind->_item_id;
    // Paying is the last step that can fail, so nothing has to be given back after a refusal.
    if (!take(session, item, kind->_item_count)) {
        session.refuse("你带的不够，无法捐献");
        return false;
    }
    ++given[counted];
    guild.construction += kind->_get_construction;
    const int32_t percent = 100 + part<BonusServer>().of(*session.role, Bonus::GuildContribution);
    // Adding 99 rounds up: a donation worth 10 at 105 percent gives (1050 + 99) / 100 = 11.
    earn(session, (kind->_get_donation * percent + 99) / 100);
    constexpr GuildEvent::Type events[] = {GuildEvent::GaveGold, GuildEvent::GaveDiamonds,
                                           GuildEvent::GaveThings};
    GuildServer::note(guild, {.type = events[counted - 1],
                              .name = session.role->name,
                              .number = kind->_get_construction});
    return true;
}

// The row of the next level holds the price of reaching it. If there is no such row, the guild is
// at its highest level.
void GivingServer::raise(Session& session)
{
    Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const Ref<Guild_levelDB> next = JsonDB::Guild_levelDBDict.get(guild->level + 1);
    // The first reason that applies is the one shown. A missing row must be ruled out before its
    // price is read.
    const char* lack = !session.role->state<Membership>().isOfficer()
                           ? "只有会长和副会长能提升帮会的等级"
                       : !next                                             ? "帮会已经满级"
                       : guild->construction < next->_upgrade_construction ? "帮会的建设还不够"
                                                                           : nullptr;
    if (lack) {
        session.refuse(lack);
        return tellDonations(session, Changed);
    }
    ++guild->level;
    // What exceeds the price stays with the guild: 1200 at a price of 1000 leaves 200.
    guild->construction -= next->_upgrade_construction;
    GuildServer::note(
        *guild, {.type = GuildEvent::Risen, .name = session.role->name, .number = guild->level});
    tellDonations(session, Risen);
    part<GuildServer>().tellGuild(*guild);
}

void GivingServer::tellPrayers(Session& session, int32_t type)
{
    const Deeds& deeds = session.role->state<Deeds>();
    const auto state = make<GuildBless::Msg_S2C_GuildBlessInfo>();
    state->nType = type;
    state->nGoldBlessTimes = 1;
    state->nDiamondBlessTimes =
        JsonDB::Get_Guild_blessDB(BoughtPrayer)->_daily_count - deeds.diamondPrayers;
    // The difference is clamped before it is narrowed, so a time long past gives 0 seconds.
    state->nGoldBlessRemainTm =
        int32_t(std::max<int64_t>(deeds.nextPrayer - Clock::unixSeconds(), 0));
    session.replyToWindow(34, 0, state);
}

void GivingServer::askPrayers(Session& session)
{
    tellPrayers(session, FreePrayer);
}

// More than a test: on true the prayer is already paid for, by a new waiting time or by diamonds.
// Call it once, right before the award.
bool GivingServer::mayPray(Session& session, int32_t type)
{
    Deeds& deeds = session.role->state<Deeds>();
    const Guild_blessDB& row = *JsonDB::Get_Guild_blessDB(type);
    if (type == FreePrayer) {
        if (deeds.nextPrayer > Clock::unixSeconds()) {
            session.refuse("祈福的时间还没有到");
            return false;
        }
        // The wait runs from now, so free prayers don't pile up while a member stays away.
        deeds.nextPrayer = Clock::unixSeconds() + row._interval;
        return true;
    }
    if (deeds.diamondPrayers >= row._daily_count) {
        session.refuse("今天的钻石祈福已经用完了");
        return false;
    }
    if (!take(session, ItemType::diamonds, row._cost_count)) {
        session.refuse("钻石不足，无法祈福");
        return false;
    }
    ++deeds.diamondPrayers;
    return true;
}

void GivingServer::pray(Session& session, const GuildBless::Msg_C2S_GuildBless& prayer)
{
    // mayPray reads the row unchecked and treats whatever isn't the free prayer as a bought one,
    // so other types must stop here.
    const bool isKnown = prayer.nType == FreePrayer || prayer.nType == BoughtPrayer;
    if (!isKnown || !part<GuildServer>().guildOf(session.role->id))
        return;
    if (mayPray(session, prayer.nType)) {
        const Guild_blessDB& row = *JsonDB::Get_Guild_blessDB(prayer.nType);
        const DBVector2 award = row._random_reward[Random::index(row._random_reward.size())];
        give(session, award._key, award._value);
        earn(session, row._award_donation);
    }
    tellPrayers(session, prayer.nType);
}

}
