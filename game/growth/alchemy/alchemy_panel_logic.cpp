/*
 * Sends the player's alchemy requests and folds the server's answers into `elixirs`, which the
 * lookups read. Each handler for an answer first ends a wait, then updates the map, and broadcasts
 * the message last, so listeners that look up an elixir already find its new state.
 */
#include "growth/alchemy/alchemy_panel_logic.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "messages/alchemy.h"

namespace LogicLibrary {

void AlchemyPanelLogic::ask()
{
    // Ending the old wait first starts a new one, so the list is requested even if an earlier
    // request is still unanswered.
    listing.answered();
    listing.ask();
    Global::SendLuaMsg(SYSTEMLUA_NAME, 100, nullptr);
}

void AlchemyPanelLogic::operate(Operation operation, int32_t elixir)
{
    if (!operating.ask())
        return;
    const auto request = make<alchemy::C_S_ReqAlchemyOrLeach>();
    request->OperateType = operation;
    request->id = elixir;
    Global::SendLuaMsg(SYSTEMLUA_NAME, 200, request);
}

AlchemyPanelLogic::Elixir AlchemyPanelLogic::find(int32_t id) const
{
    return elixirs.get(id);
}

AlchemyPanelLogic::Elixir AlchemyPanelLogic::known(int32_t id) const
{
    if (!elixirs.has(id))
        LoggerHelper::Error("!!! cacheItemsData字典中没有key --->" + std::to_string(id));
    return find(id);
}

void AlchemyPanelLogic::UpdateAlchemyPanelData(const Ref<alchemy::S_C_ElixirInfo>& all)
{
    if (listing.isAwaited())
        listing.answered();
    else
        operating.answered();
    // A whole list replaces the map, so elixirs that it lacks disappear. UpdateSingleAlchemyData
    // merges instead and leaves the others as they were.
    elixirs.clear();
    for (const Elixir& elixir : all->list)
        elixirs.set(elixir->nId, elixir);
    MsgDispatch::SendMsg(AlchemyPanel_Data, all);
}

void AlchemyPanelLogic::UpdateSingleAlchemyData(const Ref<alchemy::S_C_SingleAlchemyInfo>& some)
{
    operating.answered();
    for (const Elixir& elixir : some->SingleInfo)
        elixirs.set(elixir->nId, elixir);
    MsgDispatch::SendMsg(SingleAlchemyData, some);
}

void AlchemyPanelLogic::UpdateAlchemyScheduleyData(
    const Ref<alchemy::S_C_UpdateAlchemyInfo>& change)
{
    operating.answered();
    // The reference points to the record in the map, so this write changes what find() returns
    // later. An unknown id is logged and skipped, but listeners still get the message.
    if (const Elixir elixir = known(change->nId))
        elixir->YaoHunInfo = change->YaoHunInfo;
    MsgDispatch::SendMsg(AlchemyScheduleyData, change);
}

void AlchemyPanelLogic::UpdateLeachScheduleData(const Ref<alchemy::S_C_UpdateLeachInfo>& change)
{
    operating.answered();
    if (const Elixir elixir = known(change->nId)) {
        elixir->nLeachLv = change->nLeachLv;
        elixir->NeiDanInfo = change->NeiDanInfo;
        elixir->nLeachCountSum = change->nLeachCountSum;
    }
    MsgDispatch::SendMsg(LeachScheduleData, change);
}

}
