/*
 * Flies the hero to a task's place and lets him go on with the task there. A request passes the
 * checks of maps and payment before it is sent; the answer is then spread as an event, for which
 * Init must have registered the listener that starts goOnWith. The rules come from row 1 of
 * FlyingShoesDB, and without that row no request is sent.
 */
#include "tasks/list/task_fly_shoes_logic.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/parse.h"
#include "messages/FlyingShoes.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/FlyingShoesDB.h"
#include "tasks/business/business_task.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"

using InterMsg::InterTask;

namespace LogicLibrary {

static Ref<FlyingShoesDB> flyShoesRules()
{
    return JsonDB::Get_FlyingShoesDB(1);
}

void TaskFlyShoesLogic::Init()
{
    listen(useFlyingShoesSuccess, &TaskFlyShoesLogic::ProcessUseFlyingShoesSuccsess);
}

bool TaskFlyShoesLogic::isDestination(const Text& flyshoesConfig)
{
    // "12_30_45" names map 12 and the point 30, 45; a text with more or fewer parts is no
    // destination.
    return TableText::entries(flyshoesConfig, '_').size() == 3;
}

void TaskFlyShoesLogic::RequestqUseFlyingShoes(const Text& flyshoesConfig, int32_t taskID,
                                               const Callback<>& SendCallBack)
{
    const Ref<FlyingShoesDB> rules = flyShoesRules();
    // Has to come before the parts are read by index below.
    if (!rules || !isDestination(flyshoesConfig))
        return;
    const List<Text> place = TableText::entries(flyshoesConfig, '_');
    // Both ends of the flight must be on the table's list, the map the hero is on as well as the
    // target.
    if (!IsTheMapIDCanUse(world::mapId()) || !IsTheMapIDCanUse(place[0]))
        return Global::Alert("T_F_S_L_0", true);
    // Captures copies because the player may answer the question after this method has returned.
    // SendCallBack runs once the request is sent, not when the hero arrives.
    const Callback<> fly = {this, [=, this] {
                                if (!flying.ask())
                                    return;
                                Send_C_S_UseFlyingShoes(place[0], BQUtil::ParseInt(place[1]),
                                                        BQUtil::ParseInt(place[2]), taskID);
                                SendCallBack();
                            }};
    // A free flight or a pair of shoes in the bag starts at once; otherwise the player is asked
    // about the cost first.
    if (IsCanFreeUseFlyShoes() ||
        CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(rules->_nItemId, 1, true, false))
        fly();
    else
        ask(Global::GetTip("T_F_S_L_1", rules->_cost), fly);
}

void TaskFlyShoesLogic::Send_C_S_UseFlyingShoes(const Text& mapId, int32_t x, int32_t y,
                                                int32_t taskId)
{
    const auto request = make<FlyingShoes::C_S_UseFlyingShoes>();
    request->sMapId = mapId;
    request->nX = x;
    request->nY = y;
    request->nTaskId = taskId;
    Global::SendLuaMsg(ProtoName, 100, request);
}

void TaskFlyShoesLogic::UpdateUseSuccess(const Ref<FlyingShoes::S_C_UseSuccess>& flight)
{
    flying.answered();
    MsgDispatch::SendMsg(useFlyingShoesSuccess, flight);
}

void TaskFlyShoesLogic::ProcessUseFlyingShoesSuccsess(
    const Ref<FlyingShoes::S_C_UseSuccess>& flight)
{
    goingOn.start(goOnWith(flight->nTaskId));
}

// Lets the hero go on with his task after a flight. The server answers before the new map is
// loaded, and no way can be found until it is.
Routine TaskFlyShoesLogic::goOnWith(int32_t id)
{
    // Waits at least one frame before the first check, as loading may not have begun when the
    // answer arrives.
    do
        co_await nextFrame();
    while (XmlDataParse::MapVdmIsLoading());
    if (!world::self())
        co_return;
    if (InterTask::IsMainTask(id) || InterTask::IsRewardTask(id) || InterTask::IsGuildTask(id) ||
        InterTask::IsBranchTask(id))
        Global::mInterClient->TaskClick(id, "");
    // A business task may have left the hero's tasks during the wait, so it is looked up again
    // here.
    if (!InterTask::IsRunBusinessTask(id) || !world::self()->mTasks.has(id))
        co_return;
    if (const BusinessTask task = world::self()->mTasks.at(id); task.row() && !task.text().empty())
        XmlDataParse::mInstance->StartToGetTask(task.text(), id);
}

bool TaskFlyShoesLogic::IsTheMapIDCanUse(const Text& mapID)
{
    // Compares whole entries: "10;20" allows map 10 but not map 1.
    return !mapID.empty() && flyShoesRules() &&
           TableText::entries(flyShoesRules()->_sCanFlyMapId, ';').contains(mapID);
}

bool TaskFlyShoesLogic::IsCanFreeUseFlyShoes()
{
    if (!flyShoesRules())
        return false;
    const List<int32_t> least = TableText::numbers(flyShoesRules()->_FreeUseLimit, ';');
    const InterMsg::InterCharacter& player = *world::self();
    // All three minimums must be met. With "30;2;1", a player of level 30 with mVipLevel 2 and
    // mVip 1 flies free, but not at level 29.
    return least.size() == 3 && player.mLevel >= least[0] && player.mVipLevel >= least[1] &&
           player.mVip >= least[2];
}

bool TaskFlyShoesLogic::IsOpenFlyShoes()
{
    return flyShoesRules() && world::self()->mLevel >= flyShoesRules()->_openLevel;
}

}
