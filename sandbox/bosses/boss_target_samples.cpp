/*
 * Opens the windows of boss targets and privileges as a veteran and gives them invented answers.
 * The answers are put off with soon until after the window has been asked for, and those for
 * window 1009 carry the same numbers as the ones from BossTargetServer.
 */
#include "sandbox/bosses/boss_target_samples.h"

#include "config/json_db.h"
#include "core/events/event_id.h"
#include "messages/BossPrivilege.h"
#include "messages/BossTarget.h"
#include "sandbox/samples/windows.h"
#include "tables/BossPrivilegeDB.h"
#include "tables/BossTargetTaskDB.h"

using namespace BossTarget;

static void openAsVeteran(const Text& name)
{
    WindowSamples::enterAs(300);
    Sample::learnItems();
    Sample::openPanel(name);
}

static void tellOfLevels()
{
    const auto all = make<S_C_PrivilegeAwardsPanel>();
    all->nPrivilegeId = 1;
    all->nLevel = 7;
    all->nExp = 30;
    // The lowest bit stands for level 1, so levels 1, 2, 4 and 5 are claimed while 3, 6 and 7 are
    // still open.
    all->nFreeAwardState.add(0b11011);
    Sample::tellReply(1009, 1, all);
}

void BossTargetSamples::bossprivilegetargetpanel()
{
    openAsVeteran("bossprivilegetargetpanel");
    soon(tellOfLevels);
}

void BossTargetSamples::bossprivilegepanel()
{
    openAsVeteran("bossprivilegepanel");
    soon(tellOfLevels);
}

void BossTargetSamples::bosstargetpanel()
{
    openAsVeteran("bosstargetpanel");
    const auto all = make<S_C_BossTargetPanel>();
    all->nPrivilegeId = 1;
    for (const auto& row : JsonDB::BossTargetTaskDBDict) {
        all->list.add(make<BossTargetNode>());
        all->list.back()->nTaskId = row.key;
        // The remainders mix the cases: key 5 gets a schedule of 2 and state 1, key 6 gets 0 for
        // both.
        all->list.back()->nSchedule = row.key % 3;
        all->list.back()->nState = row.key % 2;
    }
    // The lambda holds its own reference, so the message outlives this function.
    soon([all] { tellReply(1009, 3, all); });
}

void BossTargetSamples::bosstargettreasurepanel()
{
    openAsVeteran("bosstargettreasurepanel");
}

void BossTargetSamples::bossprivilegenewpanel()
{
    openAsVeteran("bossprivilegenewpanel");
    const auto all = make<BossPrivilege::S_C_OpenPanel>();
    for (const auto& row : JsonDB::BossPrivilegeDBDict) {
        all->list.add(make<BossPrivilege::PanelData>());
        all->list.back()->nId = row.key;
        all->list.back()->nActive = row.key % 2;
    }
    soon([all] { tellReply(2035, 1, all); });
}
