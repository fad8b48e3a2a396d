/*
 * Turns incoming replies about dungeons into panels, dialogs and timed routines. dungeonReplies
 * ties a pair of numbers to the function that takes the decoded record. A result goes from
 * takeDungeonResult to one of three show functions, which add their own entries to a shared map
 * and open a panel with it. A victory can end elsewhere: CheckCopyWinIsUnlock then announces what
 * the floor has unlocked, and the victory panel isn't opened.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "dungeons/results/dungeon_won_logic.h"
#include "guild/war/war_description_logic.h"
#include "main_screen/controller/replies/reply_rows.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/TeamPickUp.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_param.h"
#include "tables/copy_common_configDB.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::ExperiencePanelLogic;
using LogicLibrary::FuBenWinLogic;

namespace {

using DungeonResult = FuBenDisplayInfo::DisPlay;

void openResultPanel(const Text& panel, const ValueMap& shown)
{
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS);
    UIManager::Open(panel, shown);
}

// Adds the stars to what the panel shows. Only a dungeon without a row of its own is rated in
// stars.
void addStars(const ValueMap& shown, const DungeonResult& result)
{
    if (result.nCopyID == -1 && result.nParam1Specified())
        shown.set("star", result.nParam1);
}

void showFailure(const ValueMap& shown, const DungeonResult& result)
{
    shown.set("time", result.mCountDown);
    addStars(shown, result);
    openResultPanel("fubenfail", shown);
}

void showVictory(const ValueMap& shown, const DungeonResult& result)
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    shown.set("coinnum", ui.CoinNum);
    shown.set("rewards", result.mAwards);
    shown.set("time", result.mCountDown);
    shown.set("result", result.strDesp);
    if (ExperiencePanelLogic::CheckIsAwake(result.nCopyTypeID))
        return openResultPanel("awakerewardpanel", shown);
    // Must come before the victory panel opens: when it returns true, the announcement has already
    // taken over the countdown and the buttons.
    if (ui.CheckCopyWinIsUnlock(result.nCopyTypeID, result.nCopyID, float(result.mCountDown)))
        return;
    // FuBenWinData reads this as the tries for a self boss: 0 blocks the next challenge, and a
    // missing value counts as 1.
    if (result.nParam1Specified())
        shown.set("nParam1", result.nParam1);
    addStars(shown, result);
    openResultPanel("fubenwin", shown);
}

void showActivityReward(const ValueMap& shown, const DungeonResult& result)
{
    shown.set("rewards", result.mAwards);
    // Without this entry ActivityRewardData reads 0 and starts no countdown.
    if (result.mCountDownSpecified())
        shown.set("time", result.mCountDown);
    // ActivityRewardData takes a value below 1 as an activity and 1 as a challenge.
    shown.set("Type_TZ", result.bIsActivty == 1 ? 0 : 1);
    SystemOpenUtil::OpenPanel(FunctionId::settlement, shown);
}

void takeDungeonResult(const Ref<DungeonResult>& result)
{
    // The order gives the numbers of mPass: 0, 1 and 2. Another value shows nothing and also skips
    // the message at the end.
    enum { Failed, Cleared, Rewarded };
    // The show functions write into this map through a const reference, and the panel gets their
    // entries.
    const ValueMap shown{{"nCopyTypeID", result->nCopyTypeID}, {"nCopyID", result->nCopyID}};
    switch (result->mPass) {
    case Failed: showFailure(shown, *result); break;
    case Cleared: showVictory(shown, *result); break;
    case Rewarded: showActivityReward(shown, *result); break;
    default: return;
    }
    MsgDispatch::SendMsg("CommTip_Close_Click", {}, true);
}

void takeNextRound(const Ref<FuBenDisplayInfo::MonRound>& round)
{
    // The field is passed on as milliseconds, not as the number of a round.
    Global::uiMsgReceive->startRoutine(Global::uiMsgReceive->StartBossTime(round->mRound));
}

void takeWordedDialog(const Ref<FuBenDisplayInfo::WindowTip_1>& words)
{
    const auto tip = make<TipParam>();
    tip->Height = 350;
    tip->Title = words->strTitle;
    tip->Text = words->strLabel;
    tip->nCountDown = words->nCountDown;
    tip->mCallBackData = words->strButtonParam;
    // With nCancel 0 the single button bears strButton. Otherwise strButton goes to the right one,
    // and the left one gets the text for cancelling.
    tip->isOneButton = words->nCancel == 0;
    if (tip->isOneButton)
        tip->MButtonFont = words->strButton;
    else {
        tip->LButtonFont = Global::GetTip("C_cancel2");
        tip->RButtonFont = words->strButton;
    }
    showDialog(tip);
}

void takeGuideLine(const Ref<FuBenDisplayInfo::Msg_S2C_Guide_Line_Display>& line)
{
    constexpr int32_t guildWarWindow = 9999;
    if (line->bDisplay && Global::GetMapID() == "ghz" &&
        ModelManager::Get<LogicLibrary::GWDespLogic>()->isPopWindow)
        Global::uiMsgReceive->startRoutine(Global::uiMsgReceive->WaitOpenPanel(guildWarWindow));
}

void takeTeamLoot(const Ref<TeamPickUp::sPickInfos>& loot)
{
    UIManager::Open("teampickpanel", loot);
}

void offerNextFloor(UnlockParam& unlock, int32_t typeId, int32_t configId)
{
    const auto dungeon = ModelManager::Get<FuBenWinLogic>();
    unlock.showButtonNum = unlock.countdownButtonIndex = 2;
    unlock.lFontText = Global::GetTip("COPY_UNLOCK_BUTTON_LEAVE");
    unlock.rFontText = Global::GetTip("COPY_UNLOCK_BUTTON_CONTINUE");
    // Both callbacks run after this function has returned, so they hold copies of the handle and
    // the ids.
    unlock.LCallBack = [dungeon] { dungeon->Leave(); };
    unlock.RCallBack = [=] { dungeon->ChallengeNext(typeId, configId); };
    const int32_t needed = dungeon->CheckNextNeedLevel(typeId, configId);
    if (Global::mInterClient->mMainCharacter->mLevel < needed)
        unlock.tipText = Global::GetTip("COPY_BUTTON_NEXT_LEVEL_NOT_ENOUGH",
                                        Global::GetTotalLevelString(needed, true));
}

}

// Returns a view of the table. The rows are static, so the view stays valid after the call.
std::span<const ReplyRow> dungeonReplies()
{
    // clang-format off
    static constexpr ReplyRow rows[] = {
        {36, 1,  decoded<takeDungeonResult>},
        {36, 5,  decoded<takeNextRound>},
        {36, 8,  decoded<takeWordedDialog>},
        {36, 11, decoded<takeGuideLine>},
        {54, 1,  decoded<takeTeamLoot>},
    };
    // clang-format on
    return rows;
}

// Returns whether the cleared floor has unlocked something. The panel that announces it then
// replaces the one for the victory.
bool UIMsgReceive::CheckCopyWinIsUnlock(int32_t typeId, int32_t configId, float countTime)
{
    if (!ExperiencePanelLogic::CheckIsNormalExperience(typeId))
        return false;
    const Ref<copy_common_configDB> floor = JsonDB::Get_copy_common_configDB(configId);
    if (!floor || floor->_unlock == 0)
        return false;

    const auto unlock = make<UnlockParam>();
    unlock->configID = GetCopyWinUnLockID(floor);
    unlock->countdownTime = countTime;
    // Floor 9 of 30 offers leaving and going on; floor 30 of 30 offers only leaving.
    if (floor->_layer < floor->_max_layer)
        offerNextFloor(*unlock, typeId, configId);
    else {
        unlock->mFontText = Global::GetTip("COPY_UNLOCK_BUTTON_LEAVE");
        unlock->MCallBack = [] { ModelManager::Get<FuBenWinLogic>()->Leave(); };
    }
    announceUnlocked(unlock);
    return true;
}

// Returns the id of what the floor unlocks, or 0 for none. When _unlock is -1, the job picks the
// entry: mJob 102 gives 102 % 100 = 2, the third in _job_unlock_id. A job beyond the list gives 0.
int32_t UIMsgReceive::GetCopyWinUnLockID(const Ref<copy_common_configDB>& db)
{
    constexpr int32_t byJob = -1;
    if (!db || db->_unlock != byJob)
        return db ? db->_unlock : 0;
    const List<Text> ids = TableText::entries(db->_job_unlock_id);
    const int32_t job = Global::mInterClient->mMainCharacter->mJob % 100;
    return job >= 0 && job < ids.size() ? BQUtil::ParseInt(ids[job]) : 0;
}

Routine UIMsgReceive::StartBossTime(int32_t milliseconds)
{
    // 3500 ms become 3, so 3, 2, 1 and 0 are logged, a second apart. When isInGame turns false,
    // the loop ends at its next check.
    for (int32_t left = milliseconds / 1000; left >= 0 && isInGame; --left) {
        LoggerHelper::Debug("怪物出现时间：" + std::to_string(left));
        co_await realSeconds(1);
    }
}
