/*
 * Runs the fight of a guild member against a beast, from his request to the reward. `hunt` checks
 * the player, starts his count in `damage_` and hands the fight to TrialServer, which calls back
 * for progress, victory or defeat. While that count exists, `onTick` compares it with the beast's
 * health and sends news when it rises. `win` and `lose` both erase the count, and only `win` pays
 * and adds to the guild's total.
 */
#include "sandbox/guild/hunt_server.h"

#include "config/json_db.h"
#include "dungeons/side_panel/hosted_panel.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GuildHunt.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/map_server.h"
#include "tables/Guild_bossDB.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

namespace sandbox {

void GuildHuntServer::onOpen()
{
    answer("guildboss", 100, &GuildHuntServer::tell);
    answer("guildboss", 300, &GuildHuntServer::hunt);
    part<CalendarServer>().renew<Today>(eachDay);
}

void GuildHuntServer::tell(Session& session)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const auto state = make<GuildHunt::Guildboss>();
    if (guild)
        state->windowparam = {0, 0, guild->state<Hunted>().beasts};
    session.replyToWindow(window, 1, state);
}

void GuildHuntServer::hunt(Session& session)
{
    if (!part<GuildServer>().guildOf(session.role->id))
        return session.refuse("你还没有加入帮会");
    // `hasWon` is set only by a victory, so whoever loses may try again on the same day.
    if (session.role->state<Today>().hasWon)
        return session.refuse("今天已经击败过它了，明天再来");
    if (part<DungeonServer>().detains(session))
        return;
    // `onTick` passes over roles without an entry here, so the count must exist for the damage to
    // be followed.
    damage_[session.role->id] = 0;
    part<TrialServer>().begin(
        session, {.map = "ghss",
                  .monsterKind = beast,
                  .count = 1,
                  .progress = [this](Session& hunter, int32_t) { tellProgress(hunter); },
                  .won = [this](Session& hunter, double) { win(hunter); },
                  .lost = [this](Session& hunter) { lose(hunter); }});
}

static const Guild_bossDB& rules()
{
    return *JsonDB::Get_Guild_bossDB(1);
}

void GuildHuntServer::tellProgress(Session& session)
{
    const mondefDB& foe = *JsonDB::Get_mondefDB(beast);
    const auto news = make<FuBenDisplayInfo::RankInfos>();
    news->mType = ActivityName::of(ActivityName::guildBoss);
    news->mRankInfo = make<FuBenDisplayInfo::InfoList>();
    news->mRankInfo->stringDesp = fmt::format("造成伤害：{}\n目标：击败{}\n击败后可得下列奖励",
                                              damage_[session.role->id], foe._name);
    const auto group = make<FuBenDisplayInfo::otherReward>();
    group->mIndex = 1;
    group->itemList = listOf(rules()._dis_award, &CommonSpace::AwardItemNode::nItemID,
                             &CommonSpace::AwardItemNode::nItemMinNum);
    news->mRewardInfo.add(group);
    session.replyToWindow(displayWindow, 12, news);
}

void GuildHuntServer::onTick(double seconds)
{
    // Time adds up only while `damage_` has entries. The search below then runs at most once a
    // second; with ticks of 0.4 seconds that is every third tick.
    if (damage_.empty() || (sinceNews_ += seconds) < 1)
        return;
    sinceNews_ = 0;
    for (Session* hunter : server().players()) {
        const auto dealt = damage_.find(hunter->role->id);
        if (dealt == damage_.end() || !part<TrialServer>().isFighting(*hunter))
            continue;
        // Damage is read off the beast's lost health: 1000 full and 700 left makes 300. It is told
        // only when it exceeds the last figure, so a beast that heals to 800 neither lowers the
        // number nor causes news.
        for (const auto& [id, thing] : part<MapServer>().landOf(*hunter).things)
            if (thing.kind == beast && thing.fullHealth - thing.health > dealt->second) {
                dealt->second = thing.fullHealth - thing.health;
                tellProgress(*hunter);
            }
    }
}

void GuildHuntServer::win(Session& session)
{
    damage_.erase(session.role->id);
    session.role->state<Today>().hasWon = true;
    DungeonServer::Items items;
    for (const DBVector2& award : rules()._dis_award) {
        give(session, award._key, award._value);
        items.add(make<CommonSpace::ItemNode>());
        items.back()->nItemID = award._key;
        items.back()->nCount = award._value;
    }
    // He may have no guild by the time he wins; he still gets the reward, but no guild counts the
    // beast.
    if (Guild* guild = part<GuildServer>().guildOf(session.role->id))
        ++guild->state<Hunted>().beasts;
    part<DungeonServer>().tellResult(session, {DungeonServer::Result::ActivityOver, 0, 0, items});
}

void GuildHuntServer::lose(Session& session)
{
    damage_.erase(session.role->id);
    part<DungeonServer>().tellResult(session, {DungeonServer::Result::Lost});
}

}
