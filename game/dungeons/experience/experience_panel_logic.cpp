/*
 * Turns the actions of the dungeon pages into requests to the server and passes the answers on as
 * events. GetBriefInfo asks for the progress, and UpdateBriefInfo takes the answer, records the
 * highest floor cleared today and sends the event of the matching page. SweepCopy asks for a
 * sweep, and UpdateSweepCopy takes its result and, unless the dungeon is a personal boss, calls
 * GetBriefInfo again so that the page shows the new state. The record of cleared floors and the
 * sweep slot are the state that these calls share.
 */
#include "dungeons/experience/experience_panel_logic.h"

#include "core/global.h"
#include "dungeons/experience/dungeon_kinds.h"
#include "messages/StoryCopy.h"
#include "messages/copy.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

using LogicLibrary::ExperiencePanelLogic;

bool ExperiencePanelLogic::CheckIsAwake(int32_t typeId)
{
    return typeId == 351;
}

bool ExperiencePanelLogic::CheckIsSelfBoss(int32_t typeId)
{
    return typeId >= 113 && typeId <= 143;
}

bool ExperiencePanelLogic::CheckIsGodSkillCopy(int32_t typeId)
{
    return typeId >= 107 && typeId <= 112;
}

bool ExperiencePanelLogic::CheckIsSelf(int32_t typeId)
{
    return typeId >= 100 && typeId <= 199;
}

bool ExperiencePanelLogic::CheckIsTeam(int32_t typeId)
{
    return typeId >= 200 && typeId <= 299;
}

// Takes in 100 to 102, 113 to 143, 1000 and 1003. Dream, 103, is left out, so UpdateSweepCopy only
// notes the answer for it.
bool ExperiencePanelLogic::CheckIsNormalExperience(int32_t typeId)
{
    return FailNeedAgain(typeId) || typeId == immortal || typeId == couple;
}

bool ExperiencePanelLogic::FailNeedAgain(int32_t typeId)
{
    // The range test relies on trial, tower and palace having consecutive numbers, 100 to 102.
    // Renumbering one of them also changes what SuccessNeedNext and CheckIsNormalExperience
    // return.
    return (typeId >= trial && typeId <= palace) || CheckIsSelfBoss(typeId);
}

bool ExperiencePanelLogic::SuccessNeedNext(int32_t typeId)
{
    return FailNeedAgain(typeId);
}

int32_t ExperiencePanelLogic::AccountNeedSpecial(int32_t typeId)
{
    return typeId == dream;
}

// The order of the list decides: the first kind whose function is open wins. The result is -1 if
// none is open or the list is empty.
static int32_t firstOpenOf(const std::vector<DungeonKind>& kinds)
{
    for (const DungeonKind& kind : kinds)
        if (isFunctionOpen(kind.function))
            return kind.function;
    return -1;
}

int32_t ExperiencePanelLogic::CheckSelfNormalOpenIndex()
{
    return firstOpenOf(DungeonKind::listedAlone());
}

int32_t ExperiencePanelLogic::CheckTeamNormalOpenIndex()
{
    return firstOpenOf(DungeonKind::listedInTeam());
}

void ExperiencePanelLogic::GetBriefInfo(int32_t typeId)
{
    const auto request = make<copy::C_S_Get_Brief_Info>();
    request->nCopyTypeID = typeId;
    Global::SendLuaMsg("copy", 100, request);
}

void ExperiencePanelLogic::UpdateBriefInfo(const Ref<copy::S_C_Brief_Info>& info)
{
    static constexpr struct {
        int32_t typeId;
        const char* event;
    } pages[] = {
        {trial, "Trail_TrailPanelData_UpdateBriefInfo"},
        {tower, "Trail_TowerPanelData_UpdateBriefInfo"},
        {palace, "Palace_PalacePanelData_UpdateBriefInfo"},
        {immortal, "Immortal_ImmortalPanelData_UpdateBriefInfo"},
        {couple, "Couple_CouplePanelData_UpdateBriefInfo"},
    };
    // Recorded for each type, even one without an event below. This comes before the event goes
    // out, so that a listener that starts a sweep at once works with the new floor.
    clearedToday.set(info->nCopyTypeID, info->nDailyFinishMaxLayer);
    for (const auto& [typeId, event] : pages)
        if (typeId == info->nCopyTypeID)
            MsgDispatch::SendMsg(event, info);
}

void ExperiencePanelLogic::EnterCopy(int32_t typeId, int32_t layer)
{
    const auto request = make<copy::C_S_Enter_Copy>();
    request->nCopyTypeID = typeId;
    request->nLayer = layer;
    Global::SendLuaMsg("copy", 101, request);
}

void ExperiencePanelLogic::EnterOldCopy(int32_t type, int32_t id)
{
    // A team copy is sent as plain text with its id and then leaves at the next test, since its
    // type isn't storyCopy.
    if (type == teamCopy)
        Global::mInterClient->LuaMsg("zdfb", 400, std::to_string(id));
    if (type != storyCopy)
        return;
    const auto request = make<StoryCopy::Msg_C2S_EnterCopy>();
    request->copyId = id;
    Global::SendLuaMsg("story_copy", 102, request);
    MsgDispatch::SendMsg("ClickJuQingTiaoZhan", {}, true);
}

void ExperiencePanelLogic::CoupleBuyScale()
{
    Global::mInterClient->LuaMsg("copy", 104, "");
}

void ExperiencePanelLogic::UpdateCoupleScaleResult(
    const Ref<copy::S_C_Buy_Marry_Copy_Gain_Scale_Res>& result)
{
    MsgDispatch::SendMsg("Couple_CouplePanelData_UpdateScaleResult", result);
}

static void tellSweepRefusal(int32_t reason)
{
    // The reason is negative and becomes part of the key with its sign, as in
    // TIP_COMMON_SWEEP_RESULT_-3. Refusals found here and those from the server share these texts.
    Global::Alert(fmt::format("TIP_COMMON_SWEEP_RESULT_{}", reason), true);
}

bool ExperiencePanelLogic::CheckCanSweepCopy(int32_t maxLayer, int32_t todayMaxLayer,
                                             int32_t sweepParam, bool needAlert)
{
    enum { Allowed = 0, Never = -1, NoMoreToday = -2, NothingLeft = -3 };
    int32_t answer = Allowed;
    // Having nothing to sweep is tested first and hides the other reasons. With 10 floors ever
    // cleared and 10 today, the answer is -3 even if sweepParam is 0. With 4 today, it is -2 for a
    // sweepParam of 0 and -1 for one below 0.
    if (maxLayer < 1 || todayMaxLayer >= maxLayer)
        answer = NothingLeft;
    else if (sweepParam <= 0)
        answer = sweepParam < 0 ? Never : NoMoreToday;
    if (answer != Allowed && needAlert)
        tellSweepRefusal(answer);
    return answer == Allowed;
}

void ExperiencePanelLogic::SweepCopy(int32_t typeId, float scale, int64_t cost)
{
    const auto request = make<copy::C_S_Sweep_Copy_Req>();
    request->nCopyTypeID = typeId;
    // The scale travels in tenths, so 1.5 is sent as 15.
    request->nScale = toInt(scale * 10);
    const auto logic = ModelManager::Get<ExperiencePanelLogic>();
    const auto sweep = [=] {
        // The slot is asked only when the request is about to go out, so a question that the
        // player turns down doesn't occupy it.
        if (logic->sweeping.ask())
            Global::SendLuaMsg("copy", 102, request);
    };
    // The price was worked out for the floors cleared when SweepCopy was called. If that record
    // has changed since, the function returns no question, because the price no longer fits.
    const auto question = [=,
                           known = logic->clearedToday.get(typeId)]() -> std::optional<Question> {
        if (logic->clearedToday.get(typeId) != known)
            return {};
        return Question{Global::GetTip("TIP_EXPERIENCE_SWEEP", cost, scale), {}};
    };
    if (scale <= 1)
        sweep();
    else
        ask(question, sweep);
}

// Handles the result of a sweep. The page of a personal boss doesn't show the rewards, so a panel
// does. The other pages ask anew for what is left.
void ExperiencePanelLogic::UpdateSweepCopy(const Ref<copy::S_C_Sweep_Copy_Res>& result)
{
    constexpr int32_t secondsShown = 5;
    // Comes before the returns below, so that refusals and types without a normal page count as
    // answered too.
    sweeping.answered();
    if (!CheckIsNormalExperience(result->nCopyTypeID))
        return;
    if (result->nRet < 0)
        return tellSweepRefusal(result->nRet);
    if (!CheckIsSelfBoss(result->nCopyTypeID))
        return GetBriefInfo(result->nCopyTypeID);
    SystemOpenUtil::OpenPanel(FunctionId::settlement, ValueMap{{"rewards", result->itemList},
                                                               {"time", secondsShown},
                                                               {"clickLeaveNeedSendMsg", false}});
    Global::mInterClient->LuaMsg("bosswindow", 100, "7000");
}
