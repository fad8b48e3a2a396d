/*
 * Works out and pays one-time rewards for functions that open by level, reports a role's strength
 * values, and announces big events. The award part stores only the set of paid keys. Whether a key
 * can be claimed is worked out afresh from that set, the role's level and the table, so the claim,
 * the list of states and the red point follow one rule. Each onOpen ties its handlers to a module
 * name and a number.
 */
#include "sandbox/settings/function_servers.h"

#include "config/json_db.h"
#include "messages/BigEvent.h"
#include "messages/ChangeStronger.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "settings/preview/function_preview_proxy.h"
#include "tables/level_noticeDB.h"

#include <fmt/format.h>

namespace sandbox {

// An unknown key or too low a level gives None before the paid set is looked at, so a key may come
// straight from a request. With an open level of 10, a role of level 9 gets None, and from level
// 10 on CanGet until the key is paid.
static SystemOpenAwardsGetStates awardState(const Role& role, int32_t key)
{
    using enum SystemOpenAwardsGetStates;
    const Ref<level_noticeDB> function = JsonDB::level_noticeDBDict.get(key);
    if (!function || role.level < function->_open_level)
        return None;
    return role.state<FunctionAwardServer::Awards>().paid.contains(key) ? HasGot : CanGet;
}

void FunctionAwardServer::onOpen()
{
    answer("misc", 105, &FunctionAwardServer::tellStates, Request::Form::Blank);
    answer("misc", 106, &FunctionAwardServer::pay);
}

// Marks the keys as paid without giving anything, so a veteran has no claim waiting and no red
// point.
void FunctionAwardServer::makeVeteran(Role& role)
{
    for (const int32_t key : JsonDB::level_noticeDBDict.keys())
        role.state<Awards>().paid.insert(key);
}

void FunctionAwardServer::onEnter(Session& session)
{
    showWaiting(session);
}

void FunctionAwardServer::onLevelChange(Session& session)
{
    showWaiting(session);
}

void FunctionAwardServer::tellStates(Session& session)
{
    const auto states = make<Misc::Msg_S_C_SystemOpen_Award_State>();
    for (const int32_t key : JsonDB::level_noticeDBDict.keys()) {
        states->stateList.add(make<Misc::SystemOpenAwardState>());
        states->stateList.back()->id = key;
        states->stateList.back()->state = int32_t(awardState(*session.role, key));
    }
    session.replyToWindow(2009, 9, states);
}

void FunctionAwardServer::pay(Session& session, const Misc::Msg_C_S_Get_SystemOpen_Award& claim)
{
    // A second claim for the same key ends here without an answer, and so does an unknown key.
    // Therefore at() below finds its row.
    if (awardState(*session.role, claim.id) != SystemOpenAwardsGetStates::CanGet)
        return;
    // The key must be in the set before showWaiting and tellStates run, since both read it.
    session.role->state<Awards>().paid.insert(claim.id);
    give(session, JsonDB::level_noticeDBDict.at(claim.id)->_award);
    showWaiting(session);
    tellStates(session);
}

void FunctionAwardServer::showWaiting(Session& session)
{
    const List<int32_t> keys = JsonDB::level_noticeDBDict.keys();
    const bool waits = std::ranges::any_of(keys.view(), [&](int32_t key) {
        return awardState(*session.role, key) == SystemOpenAwardsGetStates::CanGet;
    });
    // The value is sent when it is false too; that is how the point goes out after the last claim.
    part<RedPointServer>().set(session, FunctionPreviewProxy::redPoint, waits);
}

void StrongerServer::onOpen()
{
    answer("ChangeStronger", 100, &StrongerServer::tellValues);
}

void StrongerServer::tellValues(Session& session)
{
    enum Way { Level = 1, Worn, Held, Mount };
    const Role& role = *session.role;
    // Worn and Held start at 0, so they are reported even when the role has no items.
    std::map<Way, int64_t> values{
        {Level, role.level}, {Worn, 0}, {Held, 0}, {Mount, role.state<Stable>().grade}};
    // Counts entries, not the size of a stack. Items at positions -2, -1 and 0 give Worn 2 and
    // Held 1.
    for (const auto& [position, item] : role.state<Belongings>().items)
        ++values[position < 0 ? Worn : Held];

    const auto all = make<ChangeStronger::S_C_ChangeStrongeData>();
    all->list = listOf(values, &ChangeStronger::ChangeStrongerInfo::nType,
                       &ChangeStronger::ChangeStrongerInfo::nValue);
    session.replyToWindow(1004, 1, all);
}

void BigEventServer::onOpen()
{
    answer("misc", 102, &BigEventServer::tellAddress);
}

void BigEventServer::start(int32_t event, int32_t seconds)
{
    const auto starting = make<BigEvent::BigEventList>();
    starting->listEvent.add(make<BigEvent::BigEventPanel>());
    // One text carries both numbers: start(1, 600) sends "1#600".
    starting->listEvent.back()->nPanelId = fmt::format("{}#{}", event, seconds);
    for (Session* const player : server().players())
        player->replyToWindow(58, 1, starting);
}

void BigEventServer::end()
{
    const auto ending = make<BigEvent::CloseBigEvent>();
    ending->nCloseFlag = 1;
    for (Session* const player : server().players())
        player->replyToWindow(58, 2, ending);
}

void BigEventServer::tellAddress(Session& session)
{
    const auto page = make<Misc::Msg_S_C_Third_Part_Skip_addr>();
    page->addr = "https://forum.example/";
    session.replyToWindow(2009, 7, page);
}

}
