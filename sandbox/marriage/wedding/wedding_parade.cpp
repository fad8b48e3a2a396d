/*
 * Runs the parade stage of a wedding party: it drives the carriage along the path in the table,
 * rewards guests who stay near it, and tells clients about both. WeddingPartyServer::onTick calls
 * drive while the parade lasts, and passSecond calls accompany for the guests on the map. The
 * functions share party_, which holds the carriage's id and corner and how long each guest has
 * walked.
 */
#include "config/table_text.h"
#include "messages/BigEvent.h"
#include "messages/WeddingParty.h"
#include "protocol/records/ghost.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/walking.h"
#include "tables/wedding_bookDB.h"
#include "tables/wedding_partyDB.h"

#include <fmt/format.h>

namespace sandbox {

// Moves the couple's carriage along its way, round after round.
void WeddingPartyServer::drive(Land& land, double seconds)
{
    constexpr int32_t carriageModel = 36402, nameHeight = 260;
    const List<DBVector2> way = TableText::pairs(rules()._walk_path);
    Party& party = *party_;
    // An id of 0 means that the carriage isn't on the map yet. It is placed on the first point of
    // the path, which is also where corner 0 points.
    if (party.carriage == 0)
        party.carriage =
            part<MapServer>()
                .add(land, {.type = InterMsg::InterGhost::GHOST_TYPE_NPC,
                            .kind = rules()._walk_mon,
                            .name = fmt::format("{}与{}的花车", party.wedding.husband.name,
                                                party.wedding.wife.name),
                            .cloth = carriageModel,
                            .nameHeight = nameHeight,
                            .x = way[0]._key,
                            .y = way[0]._value,
                            .dir = 4,
                            .stepMilliseconds = 400,
                            .isBusy = true})
                .id;
    Thing& carriage = land.things.at(party.carriage);
    // Time is used up before the next step is asked for. After a wait of 0.4 seconds, ticks of
    // 0.25 leave 0.15 and then -0.1, so the carriage moves on the second tick.
    if ((party.carriageWaits -= seconds) > 0)
        return;
    // The corner number only grows, and the remainder brings it back to the path: with 4 points,
    // corner 5 is point 1.
    const auto& [x, y] = way[int32_t(party.corner % size_t(way.size()))];
    party.carriageWaits = walkToward(part<MapServer>(), land, carriage, x, y);
    // A wait of 0 is taken as arrival, so the next call heads for the following corner.
    if (party.carriageWaits == 0)
        ++party.corner;
}

void WeddingPartyServer::accompany(Session& guest, const Thing& carriage)
{
    constexpr int32_t reach = 8;
    const Role& role = *guest.role;
    const auto found = party_->guests.find(role.id);
    if (found == party_->guests.end() ||
        cellsBetween(role.x, role.y, carriage.x, carriage.y) > reach)
        return;
    Guest& walker = found->second;
    // Counts calls, not measured time: passSecond calls this once per round, about a second apart.
    ++walker.walked;
    const auto& steps = kind()._walk_time;
    // walkAwards is both the number of awards given and the index of the next one, so none is
    // given twice. With steps of 30 and 60, the first award comes at 30 and the second at 60.
    while (walker.walkAwards < steps.size() && walker.walked >= steps[walker.walkAwards])
        give(guest, awardOf(kind()._client_patrol_time_award[walker.walkAwards++]));
}

// The answer needs the position: without one, a client that doesn't see the carriage would ask
// again at once.
void WeddingPartyServer::tellCarriage(Session& session)
{
    const auto info = make<WeddingParty::S_C_Wedding_Send_Cruise_Info>();
    const Land& land = part<MapServer>().landOf(session);
    // Without a party the lookup uses 0, as it does before the carriage is placed. A player on
    // another map finds nothing either, since only his own land is searched; the answer then goes
    // out with its fields unset.
    if (const auto carriage = land.things.find(party_ ? party_->carriage : 0);
        carriage != land.things.end()) {
        info->nObjID = int32_t(carriage->first);
        info->strMapID = land.map;
        info->nPosX = carriage->second.x;
        info->nPosY = carriage->second.y;
    }
    session.replyToWindow(partyWindow, 5, info);
}

void WeddingPartyServer::tellParade(Session& session)
{
    const auto couple = make<WeddingParty::S_C_WalkPanel>();
    couple->nWeddingType = party_->wedding.kind;
    couple->strHusbanName = party_->wedding.husband.name;
    couple->strWifeName = party_->wedding.wife.name;
    session.replyToWindow(partyWindow, 4, couple);

    const auto found = party_->guests.find(session.role->id);
    // This goes to players outside the party too. They get a blank Guest, because a lookup with []
    // would enter them in the guest list.
    const Guest guest = found == party_->guests.end() ? Guest() : found->second;
    const auto parade = make<WeddingParty::S_C_WalkLeftPanel>();
    parade->nWeddingType = party_->wedding.kind;
    parade->nMyWalkTime = int32_t(guest.walked);
    parade->nExpNum = guest.experience;
    // end() calls this when the stage is already Over, so the last message carries a countdown of
    // 0.
    parade->nCountDown = party_->stage == Parade ? int32_t(std::ceil(party_->secondsLeft)) : 0;
    for (int32_t step = 0; step < kind()._walk_time.size(); ++step) {
        parade->listAwardState.add(make<WeddingParty::WalkAwardState>());
        parade->listAwardState.back()->nState = step < guest.walkAwards;
    }
    session.replyToWindow(partyWindow, 3, parade);
}

void WeddingPartyServer::tellParadeIcon(Session& session, bool isOn)
{
    constexpr int32_t bigEventWindow = 58, parade = 25;
    if (isOn) {
        const auto events = make<BigEvent::BigEventList>();
        events->listEvent.add(make<BigEvent::BigEventPanel>());
        // The panel number and the whole seconds left share one text: with 90.7 seconds left it is
        // "25#90". Turning the icon on therefore needs a party, while turning it off doesn't touch
        // party_.
        events->listEvent[0]->nPanelId = fmt::format("{}#{}", parade, int32_t(party_->secondsLeft));
        events->listEvent[0]->nNeedDisPanel = 0;
        session.replyToWindow(bigEventWindow, 1, events);
    } else {
        const auto over = make<BigEvent::CloseBigEvent>();
        over->nCloseFlag = 1;
        session.replyToWindow(bigEventWindow, 2, over);
    }
}

}
