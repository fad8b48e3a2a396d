/*
 * Keeps two families of packs, Privileges and Partner, each with its own state and table but
 * handled by the same templates. A pack enters `bought` through onPayment, which onTick also calls
 * once a pack's waiting time is over. From then on it adds to the daily quota, yields an award
 * each day and counts for bonuses. PremiumServer asks this class for the added quota, and the
 * panels here ask PremiumServer for the total and for what was spent.
 */
#include "sandbox/economy/premium/privilege_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/economy/premium/premium_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/GMExclusivePrivilegeDB.h"
#include "tables/GMPrivilegeDB.h"

namespace sandbox {

namespace {

constexpr int32_t privilegeWindow = 1013, partnerPack = 1;
// Sent to the client as numbers in nDailyAwardState, so the order must stay: 0, 1, 2.
enum AwardState { NotBought, ToClaim, Claimed };

using Packs = PrivilegeServer::Packs;

// Ownership is tested first, so an id that isn't in `bought` gives NotBought, even if no table has
// it. The claim methods rely on this.
AwardState stateOf(const Packs& packs, int32_t id)
{
    if (!packs.bought.contains(id))
        return NotBought;
    return packs.claimed.contains(id) ? Claimed : ToClaim;
}

// Notes the moment when a pack becomes active by itself, counted from now. The text "86400" means
// one day from now. An empty text sets no time, and such a pack has to be paid for.
void addActivation(Packs& packs, int32_t id, const Text& seconds)
{
    if (!seconds.empty())
        packs.activeFrom[id] = Clock::unixSeconds() + BQUtil::ParseInt(seconds);
}

template<class Row>
void listAwards(const List<Ref<GMPrivilege::PrivigeDailyAwardsDataStu>>& list, const Packs& packs,
                const Map<int32_t, Ref<Row>>& rows)
{
    for (const int32_t id : rows.keys()) {
        const auto pack = make<GMPrivilege::PrivigeDailyAwardsDataStu>();
        pack->nId = id;
        pack->nDailyAwardState = stateOf(packs, id);
        // Only packs that still wait have an entry. With a start at 1000 and the clock at 400, the
        // countdown is 600 seconds.
        if (const auto time = packs.activeFrom.find(id); time != packs.activeFrom.end())
            pack->nAutoActCountdown = int32_t(time->second - Clock::unixSeconds());
        list.add(pack);
    }
}

// Lists every row of the table, bought or not, and marks the bought ones. The message type is a
// parameter because the two families are told by different messages.
template<class Message, class Row>
Ref<Message> boughtAmong(const Packs& packs, const Map<int32_t, Ref<Row>>& rows)
{
    const auto told = make<Message>();
    for (const int32_t id : rows.keys()) {
        const auto pack = make<GMPrivilege::PrivigeBuyDataStu>();
        pack->nId = id;
        pack->nBuyFlag = packs.bought.contains(id);
        told->list.add(pack);
    }
    return told;
}

// Adds up the bonuses of all bought packs. Each bought id must still have its row, because `at`
// has no fallback for a missing one.
template<class Row>
int32_t quotaOf(const Packs& packs, const Map<int32_t, Ref<Row>>& rows)
{
    int32_t quota = 0;
    for (const int32_t id : packs.bought)
        quota += rows.at(id)->_addDailyTokenConsume;
    return quota;
}

// Experience grows by 10 for each privilege, so three of them give 30. Damage to bosses counts
// pack 3 and the partner as 0 or 1 each, so both together give 10. Other kinds of bonus get
// nothing from packs.
int32_t givenByPacks(const Role& role, Bonus kind)
{
    constexpr int32_t bestPack = 3, moreExperience = 10, moreToBosses = 5;
    const std::set<int32_t>& privileges = role.state<PrivilegeServer::Privileges>().bought;
    const std::set<int32_t>& partner = role.state<PrivilegeServer::Partner>().bought;
    switch (kind) {
    case Bonus::Experience: return moreExperience * int32_t(privileges.size());
    case Bonus::DamageToBosses:
        return moreToBosses * (privileges.contains(bestPack) + partner.contains(partnerPack));
    default: return 0;
    }
}

// Activates the pack that is sold as this recharge grade. Returns its awards, or nothing if there
// is no such pack or he has it already.
template<class Row>
Text activate(Packs& packs, const Map<int32_t, Ref<Row>>& rows, int32_t grade)
{
    for (const auto& [id, row, _] : rows)
        if (row->_rechargeType == grade && packs.bought.insert(id).second) {
            // Ends the waiting, also when the player pays before the time is up. If the entry
            // stayed, `due` would report the pack again at each tick.
            packs.activeFrom.erase(id);
            return row->_actAwards;
        }
    return "";
}

// Returns the recharge grades of the packs that become active by themselves now.
template<class Row>
std::vector<int32_t> due(const Packs& packs, const Map<int32_t, Ref<Row>>& rows)
{
    // Collected in a list of its own, because onPayment erases entries of activeFrom while the
    // caller is still going through the result.
    std::vector<int32_t> grades;
    for (const auto& [id, time] : packs.activeFrom)
        if (time <= Clock::unixSeconds())
            grades.push_back(rows.at(id)->_rechargeType);
    return grades;
}

}

void PrivilegeServer::onOpen()
{
    answer("GMPrivilege", 100, &PrivilegeServer::tellPrivileges);
    answer("GMPrivilege", 101, &PrivilegeServer::claimPrivilege);
    answer("GMPrivilege", 102, &PrivilegeServer::tellPartner);
    answer("GMPrivilege", 103, &PrivilegeServer::claimPartner);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
    part<BonusServer>().add(&givenByPacks);
}

// The waiting times start when the role is created, and they are stored as points in time, so they
// also run while the player is away.
void PrivilegeServer::onCreateRole(Role& role)
{
    for (const auto& [id, pack, _] : JsonDB::GMPrivilegeDBDict)
        addActivation(role.state<Privileges>(), id, pack->_autoActTime);
    for (const auto& [id, pack, _] : JsonDB::GMExclusivePrivilegeDBDict)
        addActivation(role.state<Partner>(), id, pack->_autoActTime);
}

void PrivilegeServer::onEnter(Session& session)
{
    tellBought(session);
}

// The grade is tried in both tables, since it alone doesn't tell which family it belongs to. Where
// nothing matches, `activate` returns an empty text. The client is told what is bought in any
// case.
void PrivilegeServer::onPayment(Session& session, int32_t grade)
{
    give(session, activate(session.role->state<Privileges>(), JsonDB::GMPrivilegeDBDict, grade));
    give(session,
         activate(session.role->state<Partner>(), JsonDB::GMExclusivePrivilegeDBDict, grade));
    tellBought(session);
}

// Treats a pack whose time has come like a paid one, so that it brings the same awards and
// messages. The partner's grades are looked up only after the privileges are done, so a pack
// activated by the first loop isn't due again.
void PrivilegeServer::onTick(double)
{
    for (Session* session : server().players()) {
        for (const int32_t grade :
             due(session->role->state<Privileges>(), JsonDB::GMPrivilegeDBDict))
            onPayment(*session, grade);
        for (const int32_t grade :
             due(session->role->state<Partner>(), JsonDB::GMExclusivePrivilegeDBDict))
            onPayment(*session, grade);
    }
}

// Only the claims are forgotten. Packs stay bought, so their state turns from Claimed back to
// ToClaim.
void PrivilegeServer::beginDay(Session& session) const
{
    session.role->state<Privileges>().claimed.clear();
    session.role->state<Partner>().claimed.clear();
}

int32_t PrivilegeServer::addedQuota(const Role& role) const
{
    return quotaOf(role.state<Privileges>(), JsonDB::GMPrivilegeDBDict) +
           quotaOf(role.state<Partner>(), JsonDB::GMExclusivePrivilegeDBDict);
}

bool PrivilegeServer::hasAward(const Packs& packs)
{
    return std::ranges::any_of(packs.bought,
                               [&](int32_t id) { return stateOf(packs, id) == ToClaim; });
}

void PrivilegeServer::tellBought(Session& session) const
{
    session.replyToWindow(privilegeWindow, 5,
                          boughtAmong<GMPrivilege::S_C_EnterGameSendPrivilegeData>(
                              session.role->state<Privileges>(), JsonDB::GMPrivilegeDBDict));
    session.replyToWindow(privilegeWindow, 6,
                          boughtAmong<GMPrivilege::S_C_EnterGameSendExclusivePrivilegeData>(
                              session.role->state<Partner>(), JsonDB::GMExclusivePrivilegeDBDict));
}

void PrivilegeServer::tellPrivileges(Session& session)
{
    const auto panel = make<GMPrivilege::S_C_GMPrivilegePanel>();
    listAwards(panel->list, session.role->state<Privileges>(), JsonDB::GMPrivilegeDBDict);
    panel->nTokenQuota = part<PremiumServer>().quota(*session.role);
    // With a quota of 6000 and 1500 tokens spent today, 4500 remain.
    panel->nRemainTokenQuota = panel->nTokenQuota - PremiumServer::spent(*session.role);
    session.replyToWindow(privilegeWindow, 1, panel);
}

// Gives the award only in the state ToClaim, but answers in any case with the state that holds
// afterwards. A second claim on the same day gives nothing and reports Claimed.
void PrivilegeServer::claimPrivilege(Session& session,
                                     const GMPrivilege::C_S_GetDailyAwards& request)
{
    Packs& packs = session.role->state<Privileges>();
    if (stateOf(packs, request.nId) == ToClaim) {
        // `at` is reached only for bought packs, whose ids came from this table.
        give(session, JsonDB::GMPrivilegeDBDict.at(request.nId)->_dailyAwards);
        packs.claimed.insert(request.nId);
    }
    const auto result = make<GMPrivilege::S_C_GetDailyAwardsSucc>();
    result->nId = request.nId;
    result->nDailyAwardState = stateOf(packs, request.nId);
    session.replyToWindow(privilegeWindow, 2, result);
}

void PrivilegeServer::tellPartner(Session& session)
{
    const auto panel = make<GMPrivilege::S_C_GMExclusivePrivilegePanel>();
    listAwards(panel->list, session.role->state<Partner>(), JsonDB::GMExclusivePrivilegeDBDict);
    panel->nTokenQuota = part<PremiumServer>().quota(*session.role);
    panel->nRemainTokenQuota = panel->nTokenQuota - PremiumServer::spent(*session.role);
    session.replyToWindow(privilegeWindow, 3, panel);
}

// Works like claimPrivilege, but the request names no pack, so the id is fixed to partnerPack.
void PrivilegeServer::claimPartner(Session& session)
{
    Packs& packs = session.role->state<Partner>();
    if (stateOf(packs, partnerPack) == ToClaim) {
        give(session, JsonDB::GMExclusivePrivilegeDBDict.at(partnerPack)->_dailyAwards);
        packs.claimed.insert(partnerPack);
    }
    const auto result = make<GMPrivilege::S_C_GetExclusiveDailyAwardsSucc>();
    result->nDailyAwardState = stateOf(packs, partnerPack);
    session.replyToWindow(privilegeWindow, 4, result);
}

}
