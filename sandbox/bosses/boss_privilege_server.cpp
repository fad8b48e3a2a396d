/*
 * Sells the boss privileges and records what was paid for. offerNext names the grade to buy, and
 * onPayment turns a paid grade back into a row and stores it in the role's Privilege, from which
 * the other functions read.
 */
#include "config/json_db.h"
#include "messages/BossPrivilege.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/bosses/boss_target_server.h"
#include "tables/BossPrivilegeDB.h"

namespace sandbox {

static constexpr int32_t privilegeWindow = 2035;
// Rows of RechargeGradeDB. The boss privileges have the rows after `firstGrade`, and `trackGrade`
// unlocks the paid awards of the levels.
static constexpr int32_t firstGrade = 350, trackGrade = 360;

void BossTargetServer::tellPrivileges(Session& session)
{
    const auto all = make<BossPrivilege::S_C_OpenPanel>();
    for (const auto& row : JsonDB::BossPrivilegeDBDict) {
        all->list.add(make<BossPrivilege::PanelData>());
        all->list.back()->nId = row.key;
        all->list.back()->nActive = session.role->state<Privilege>().active.contains(row.key);
    }
    session.replyToWindow(privilegeWindow, 1, all);
}

void BossTargetServer::offerNext(Session& session)
{
    const auto next = make<BossPrivilege::S_C_RisePrivilege>();
    // bCanRise also ends the choice: only the first inactive row in the table's order is offered.
    // Row 2 becomes grade 352.
    for (const auto& row : JsonDB::BossPrivilegeDBDict)
        if (!next->bCanRise && !session.role->state<Privilege>().active.contains(row.key)) {
            next->bCanRise = true;
            next->nId = firstGrade + row.key;
        }
    session.replyToWindow(privilegeWindow, 2, next);
    if (!next->bCanRise)
        session.refuse("已激活全部特权");
}

void BossTargetServer::onPayment(Session& session, int32_t grade)
{
    Privilege& own = session.role->state<Privilege>();
    // Grade 352 leads back to row 2. Row 10 must stay free in BossPrivilegeDB, as its grade would
    // be 360, the same as trackGrade.
    if (JsonDB::BossPrivilegeDBDict.has(grade - firstGrade)) {
        own.active.insert(grade - firstGrade);
        part<BossCopyServer>().tellEntries(session);
    }
    if (grade == trackGrade)
        own.isBought = true;
}

}
