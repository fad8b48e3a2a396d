/*
 * Turns the blows between players into two kinds of memory, both kept in the role's Feuds. The
 * attackers are short-lived: they fade a minute after their last blow and give the victim the
 * right to strike back at one of them. The records of kills and deaths stay, and hasNews marks
 * them until the player asks for them. Blows come in through noteBlow, the client's requests
 * through the two handlers, and strikesBack answers whether the chosen right holds.
 */
#include "sandbox/combat/feud_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "messages/Counterattack.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/main_screen/hud_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"
#include "tables/mapinfoDB.h"

namespace sandbox {

// The name is left out here and filled in by tellRecords, so a record shows the name the other
// bears when it is read, but the level he had at the kill.
static Ref<Misc::KillRecord> killRecordOf(const Role& other, const Text& map)
{
    const auto record = make<Misc::KillRecord>();
    record->nServerID = other.server;
    record->nTimestamp = int32_t(Clock::unixSeconds());
    record->strMapName = JsonDB::Get_mapinfoDB(map)->_mapname;
    record->nLevel = other.level;
    return record;
}

void FeudServer::onOpen()
{
    answer("Counterattack", 100, &FeudServer::strikeBack);
    answer("misc", 100, &FeudServer::tellRecords);
}

void FeudServer::onEnter(Session& session)
{
    // The mark isn't cleared here. It stays until the player has asked for his records, so he is
    // told again at each entry.
    if (session.role->state<Feuds>().hasNews)
        session.replyToWindow(2009, 3);
}

void FeudServer::onLeave(Session& session)
{
    // Only the short-lived part is dropped; the records and hasNews wait for his next entry.
    session.role->state<Feuds>().attackers.clear();
    session.role->state<Feuds>().chosen = 0;
}

void FeudServer::onTick(double seconds)
{
    const auto isForgotten = [](const Attacker& attacker) { return attacker.sinceBlow >= 60; };
    for (Session* const player : server().players()) {
        Feuds& feuds = player->role->state<Feuds>();
        for (Attacker& attacker : feuds.attackers)
            attacker.sinceBlow += seconds;
        // The client hears of the attackers only when one has been forgotten, not at each tick.
        if (std::erase_if(feuds.attackers, isForgotten) == 0)
            continue;
        // The right to strike back ends together with the attacker's entry.
        if (!hasAttacked(feuds.chosen, *player->role))
            feuds.chosen = 0;
        tellAttackers(*player);
    }
}

void FeudServer::noteBlow(Session& victim, const Role& attacker, bool kills)
{
    constexpr size_t mostAttackers = 5;  // only the latest are kept
    Feuds& feuds = victim.role->state<Feuds>();
    const auto known = std::ranges::find(feuds.attackers, attacker.id, &Attacker::role);
    // A further blow only starts the minute anew. The list that the client shows hasn't changed,
    // so nothing is sent.
    if (known != feuds.attackers.end())
        known->sinceBlow = 0;
    else {
        feuds.attackers.push_back({attacker.id});
        if (feuds.attackers.size() > mostAttackers)
            feuds.attackers.erase(feuds.attackers.begin());
        tellAttackers(victim);
    }
    if (!kills)
        return;
    const Text& map = victim.role->state<Whereabouts>().map;
    Feuds& killers = attacker.state<Feuds>();
    // Each side gets a record about the other, and both name the victim's map.
    feuds.deaths.emplace_back(attacker.id, killRecordOf(attacker, map));
    killers.kills.emplace_back(victim.role->id, killRecordOf(*victim.role, map));
    feuds.hasNews = killers.hasNews = true;
    victim.replyToWindow(2009, 3);
    // A killer without a session gets no message now, but hasNews lets onEnter tell him later.
    if (Session* const killer = part<PeopleServer>().sessionOf(attacker.id))
        killer->replyToWindow(2009, 3);
}

void FeudServer::tellAttackers(Session& session)
{
    // The whole list goes out each time, also when it is empty, so that the client can drop the
    // last attacker.
    const auto all = make<Counterattack::S_C_AttackerData>();
    for (const Attacker& attacker : session.role->state<Feuds>().attackers) {
        const Role& role = *part<PeopleServer>().find(attacker.role);
        const auto entry = make<Counterattack::AttackerDataStu>();
        // The client sends this number back as its choice, and strikeBack looks it up among the
        // attackers.
        entry->iId = int32_t(role.object());
        entry->sRoleId = std::to_string(role.id);
        entry->iGender = role.gender;
        entry->iJob = role.job;
        entry->iHeadIcon = role.state<Looks>().shown(Looks::Portrait);
        entry->iHeadBackground = role.state<Looks>().shown(Looks::Frame);
        entry->sAttackerName = role.name;
        all->list.add(entry);
    }
    all->iNum = all->list.size();
    session.replyToWindow(1005, 2, all);
}

bool FeudServer::strikesBack(const Role& role, uint32_t other)
{
    // With no choice made, chosen is 0 and matches no object but 0. The map is checked again here,
    // because he may have changed it since choosing.
    return role.state<Feuds>().chosen == int32_t(other) && !HudServer::isOnPeacefulMap(role);
}

void FeudServer::strikeBack(Session& session, const Counterattack::C_S_ChooseAttacker& choice)
{
    if (HudServer::isOnPeacefulMap(*session.role))
        return session.refuse("这里不能攻击其他玩家");
    const auto result = make<Counterattack::S_C_CounterattackResult>();
    result->iResult = hasAttacked(choice.iId, *session.role);
    // A choice that isn't among the attackers is answered with 0 and leaves the earlier choice in
    // place.
    if (result->iResult)
        session.role->state<Feuds>().chosen = choice.iId;
    session.replyToWindow(1005, 1, result);
}

void FeudServer::tellRecords(Session& session, const Misc::Msg_C_S_Player_Kill_Record& request)
{
    constexpr int32_t ofKills = 1;
    Feuds& feuds = session.role->state<Feuds>();
    feuds.hasNews = false;
    const auto records = make<Misc::Msg_S_C_Player_Kill_Record>();
    records->nType = request.nType;
    records->nLocalServerID = session.role->server;
    const auto& told = request.nType == ofKills ? feuds.kills : feuds.deaths;
    // Records are appended as they happen, so reading backwards puts the newest first. Any type
    // but 1 gives the deaths.
    for (const auto& [other, record] : std::views::reverse(told)) {
        record->strName = part<PeopleServer>().find(other)->name;
        records->dataList.add(record);
    }
    session.replyToWindow(2009, 2, records);
}

bool FeudServer::hasAttacked(int32_t object, const Role& victim)
{
    return std::ranges::any_of(victim.state<Feuds>().attackers, [&](const Attacker& attacker) {
        // Attackers are kept by role id but chosen by object, so the id is cut to 32 bits here.
        // The match rests on a role's object being equal to that.
        return int32_t(attacker.role) == object;
    });
}

}
