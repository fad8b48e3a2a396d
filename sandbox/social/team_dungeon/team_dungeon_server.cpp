/*
 * Puts two timed questions to a team: whether to enter a dungeon, and who wants a piece of loot.
 * callVote and offerLoot open a window for each member in the game and note in an awaited set
 * whose answer is still missing. vote and roll accept an answer only from somebody in that set, so
 * a second answer changes nothing. A vote normally ends inside vote, or in onTick once it has
 * become hopeless; a roll ends only in onTick, through endRolls.
 */
#include "sandbox/social/team_dungeon/team_dungeon_server.h"

#include "sandbox/server/names.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"

namespace sandbox {

void TeamDungeonServer::onOpen()
{
    answer("zdfb", 800, &TeamDungeonServer::vote);
    answer("teampick", 100, &TeamDungeonServer::roll);
}

void TeamDungeonServer::callVote(Session& member, const Text& dungeon,
                                 std::function<void(const Party&)> agreed,
                                 const std::function<Text(const Session&)>& entries)
{
    constexpr int32_t seconds = 30;
    const Team* team = part<TeamServer>().teamOf(member.role->id);
    if (!team)
        return;
    // A second call for the same team replaces a vote still running, together with its callback
    // and its awaited members. The reference stays valid during the loop, since a map does not
    // move its entries.
    Vote& vote = votes_[team->id] = {.agreed = std::move(agreed), .secondsLeft = seconds};
    const auto call = make<Zdfb::S2CLeaderWantEnter>();
    call->strLeaderName = part<PeopleServer>().find(team->leader())->name;
    call->strCopyName = dungeon;
    call->nLeftTime = seconds;
    for (Session* voter : partyOf(member)) {
        vote.awaited.insert(voter->role->id);
        call->strFreeNum = entries ? entries(*voter) : "2/2";
        voter->replyToWindow(28, 100, call);
    }
    for (const int64_t voter : team->members)
        if (PeopleServer::isStandIn(voter))
            confirm(member, voter);
}

void TeamDungeonServer::offerLoot(Session& member, int32_t item)
{
    const auto offer = make<TeamPickUp::sPickInfos>();
    offer->sItemList.add(make<TeamPickUp::sPickItemInfo>());
    // The key is raised before use, so the first roll has key 1. The clients are told 15 seconds
    // and the server waits 17, which leaves two seconds for a choice sent at the last moment.
    offer->sItemList[0]->sItemKey = ++lastRoll_;
    offer->sItemList[0]->sItemID = item;
    offer->sItemList[0]->sPickTime = 15;
    rolls_[lastRoll_] = {.item = item, .secondsLeft = 17};
    for (Session* player : partyOf(member)) {
        rolls_[lastRoll_].awaited.insert(player->role->id);
        player->replyToWindow(54, 1, offer);
    }
}

TeamDungeonServer::Party TeamDungeonServer::partyOf(Session& member)
{
    Party party = part<TeamServer>().matesOf(member);
    party.push_back(&member);
    return party;
}

void TeamDungeonServer::confirm(Session& member, int64_t voter)
{
    const auto answered = make<Zdfb::S2CMemberAnswer>();
    answered->strMemberRoleID = std::to_string(voter);
    for (Session* player : partyOf(member))
        player->replyToWindow(28, 200, answered);
}

// The vote ends with the first refusal, or when all have agreed.
void TeamDungeonServer::vote(Session& session, const Zdfb::C2SMemberAnswer& answer)
{
    constexpr int32_t refusal = 1;
    const Team* team = part<TeamServer>().teamOf(session.role->id);
    // A player without a team gets end() here, so the one test below covers no team, no vote and
    // an answer already given.
    const auto vote = team ? votes_.find(team->id) : votes_.end();
    if (vote == votes_.end() || vote->second.awaited.erase(session.role->id) == 0)
        return;
    confirm(session, session.role->id);

    const bool isRefused = answer.nAnswer == refusal;
    if (!isRefused && !vote->second.awaited.empty())
        return;
    // The callback is moved out first because endVote erases the vote that holds it. It runs after
    // the windows are closed, when votes_ is free for a new vote of the same team.
    const auto agreed = std::move(vote->second.agreed);
    const Party party = endVote(team->id);
    if (!isRefused && agreed)
        agreed(party);
    for (Session* player : party)
        if (isRefused && player != &session)
            player->alert(inNotice(session.role->name) + "暂时不想进入副本");
}

// Ends the votes whose time is up, and those that wait for somebody who has left the team or the
// game.
void TeamDungeonServer::onTick(double seconds)
{
    // endVote erases from votes_, which would break the loop over it, so the ids are gathered
    // first.
    std::vector<int32_t> hopeless;
    for (auto& [id, vote] : votes_) {
        const auto hasGone = [&, team = id](int64_t voter) {
            const Team* own = part<TeamServer>().teamOf(voter);
            return !own || own->id != team || !part<PeopleServer>().sessionOf(voter);
        };
        if ((vote.secondsLeft -= seconds) <= 0 || std::ranges::any_of(vote.awaited, hasGone))
            hopeless.push_back(id);
    }
    for (const int32_t team : hopeless)
        for (Session* player : endVote(team))
            player->alert("有队员没有回应，未能进入副本");
    endRolls(seconds);
}

TeamDungeonServer::Party TeamDungeonServer::endVote(int32_t team)
{
    votes_.erase(team);
    // The members are sought among all players by their present team, so somebody who has left it
    // gets neither the closing message nor a place in the party.
    Party party = server().players();
    std::erase_if(party, [&](const Session* player) {
        const Team* own = part<TeamServer>().teamOf(player->role->id);
        return !own || own->id != team;
    });
    for (Session* player : party)
        player->replyToWindow(28, 201);
    return party;
}

void TeamDungeonServer::roll(Session& session, const TeamPickUp::cItemOperation& choice)
{
    constexpr int32_t wanted = 1;
    const auto open = rolls_.find(choice.cKey);
    if (open == rolls_.end() || open->second.awaited.erase(session.role->id) == 0)
        return;
    const auto finished = make<TeamPickUp::sRemoveItem>();
    finished->sRemoveKey.add(choice.cKey);
    session.replyToWindow(54, 2, finished);

    // Only the first to want the item is noted. If A passes and then B and C want it, B wins.
    if (choice.cType == wanted && open->second.winner == 0)
        open->second.winner = session.role->id;
}

// Ends a roll when all have chosen, or when its time is up: somebody may have left without a
// choice.
void TeamDungeonServer::endRolls(double seconds)
{
    for (auto entry = rolls_.begin(); entry != rolls_.end();) {
        Roll& roll = entry->second;
        roll.secondsLeft -= seconds;
        if (roll.secondsLeft > 0 && !roll.awaited.empty()) {
            ++entry;
            continue;
        }
        // The prize is mailed to the role, and no session is asked for here.
        if (const Role* winner = part<PeopleServer>().find(roll.winner))
            part<MailServer>().deliver(
                *winner,
                {.title = "战利品", .content = "你赢得了队伍的战利品", .items = {{roll.item, 1}}});
        entry = rolls_.erase(entry);
    }
}

}
