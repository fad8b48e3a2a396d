/*
 * Hands out the rewards of a ladder of levels, with a free and a privileged reward on a level.
 * Only the claimed ids and the privilege are stored with the role; awardsAt derives the states
 * from them and the role's level whenever they are needed. The panel, a claim and the red point
 * share that function, so they agree on what can be claimed. Entering, a new level, a payment and
 * a claim each refresh the red point.
 */
#include "sandbox/activities/welfare/token_server.h"

#include "config/json_db.h"
#include "messages/DaiBiFuLi.h"
#include "sandbox/main_screen/red_point_server.h"
#include "tables/DaiBiFuLiDB.h"

namespace sandbox {

namespace {

constexpr int32_t tokenWindow = 1014;
enum AwardState { Locked, ToClaim, Claimed };

// Claimed outranks the level, so a reward once taken is never offered again, whatever isReached
// says.
AwardState stateOf(bool isReached, bool isClaimed)
{
    return isClaimed ? Claimed : isReached ? ToClaim : Locked;
}

Ref<DaiBiFuLi::AwardsData> awardsAt(const Role& role, const DaiBiFuLiDB& level)
{
    const auto& ladder = role.state<TokenServer::Ladder>();
    const bool isReached = role.level >= level._needLevel;
    const auto awards = make<DaiBiFuLi::AwardsData>();
    awards->nId = level._id;
    awards->nFreeState = stateOf(isReached, ladder.free.contains(level._id));
    // The better reward needs the level and the privilege together. Without the privilege it stays
    // Locked even when the free one is ready.
    awards->nExtraState =
        stateOf(isReached && ladder.isPrivileged, ladder.privileged.contains(level._id));
    return awards;
}

}

void TokenServer::onOpen()
{
    answer("DaiBiFuLi", 100, &TokenServer::tell);
    answer("DaiBiFuLi", 101, &TokenServer::claim);
}

void TokenServer::makeVeteran(Role& role)
{
    role.state<Ladder>().free = {1, 2};
}

void TokenServer::onEnter(Session& session)
{
    tellRedPoint(session);
}

void TokenServer::onLevelChange(Session& session)
{
    tellRedPoint(session);
}

void TokenServer::onPayment(Session& session, int32_t grade)
{
    // The row with id 1 names the recharge grade that buys the privilege. Other grades leave it as
    // it is, and nothing here takes it away.
    const Ref<DaiBiFuLiDB> common = JsonDB::DaiBiFuLiDBDict.get(1);
    if (common && grade == common->_rechargeType)
        session.role->state<Ladder>().isPrivileged = true;
    tellRedPoint(session);
}

void TokenServer::tell(Session& session)
{
    const auto panel = make<DaiBiFuLi::S_C_PanelData>();
    panel->nBuyFlag = session.role->state<Ladder>().isPrivileged ? 1 : 0;
    for (const auto& [id, level, _] : JsonDB::DaiBiFuLiDBDict)
        panel->list.add(awardsAt(*session.role, *level));
    session.replyToWindow(tokenWindow, 1, panel);
}

// One claim brings both rewards of a level, if the player may have them.
void TokenServer::claim(Session& session, const DaiBiFuLi::C_S_GetAwards& request)
{
    const Ref<DaiBiFuLiDB> level = JsonDB::DaiBiFuLiDBDict.get(request.nId);
    if (!level)
        return;
    Ladder& ladder = session.role->state<Ladder>();
    const auto awards = awardsAt(*session.role, *level);
    // insert records the claim before the goods are given, and its result lets a reward through
    // only if the id was new.
    if (awards->nFreeState == ToClaim && ladder.free.insert(level->_id).second)
        give(session, level->_freeAwards);
    if (awards->nExtraState == ToClaim && ladder.privileged.insert(level->_id).second)
        give(session, level->_buyAwards);
    const auto result = make<DaiBiFuLi::S_C_GetAwardsSucc>();
    // The states are worked out again, because awards still holds those from before the claim. The
    // reply goes out even if nothing could be claimed.
    result->awardsData = awardsAt(*session.role, *level);
    session.replyToWindow(tokenWindow, 2, result);
    tellRedPoint(session);
}

void TokenServer::tellRedPoint(Session& session)
{
    constexpr int32_t tokenWelfare = 133708;
    int32_t count = 0;
    for (const auto& [id, level, _] : JsonDB::DaiBiFuLiDBDict) {
        const auto awards = awardsAt(*session.role, *level);
        // Counts levels, not rewards: a level with both rewards ready adds 1.
        count += awards->nFreeState == ToClaim || awards->nExtraState == ToClaim;
    }
    part<RedPointServer>().set(session, tokenWelfare, count);
}

}
