/*
 * Turns changes of task and level into guides, starts them one at a time and performs their steps.
 * EnqueueGuide puts an id into the queue of GuideManagerLogic, and onFrame takes the first one as
 * soon as a guide may run. StartGuide then fills the step queue, and from there each step arrives
 * as a DoGuideStep message, waits in performStep and branches by its type. The progress itself is
 * kept in GuideManagerLogic, which closes the tip here by message when a guide ends.
 */
#include "guides/guide_panel_data.h"

#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_tip_panel_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/PushPanelNamespace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_param.h"
#include "tables/guide_configDB.h"
#include "tables/guide_step_configDB.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using InterMsg::InterProtocol;
using LogicLibrary::GuideManagerLogic;

static GuideManagerLogic& guides()
{
    return *ModelManager::Get<GuideManagerLogic>();
}

static void breakOff()
{
    guides().EndGuide(GuideManagerLogic::BrokenOff);
}

static void complain(const guide_step_configDB& step, const Text& lack)
{
    LoggerHelper::Error(fmt::format("guide step {} has no {}", step._id, lack));
}

Ref<GuidePanelData> GuidePanelData::GetInstance()
{
    return instance;
}

void GuidePanelData::onCreate()
{
    instance = this;
    listen(InterProtocol::cNotifyTaskChange, &GuidePanelData::UpdateTask);
    listen(InterProtocol::cNotifyLevelChange, &GuidePanelData::UpdateLevel);
    listen(InterProtocol::cNotifyMapEnter, &GuidePanelData::EnterMap);
    listen(GuideManagerLogic::GuidePanelData_DoGuideStep, &GuidePanelData::DoGuideStep);
    listen(GuideManagerLogic::GuidePanelData_CloseGuideTip, &GuidePanelData::CloseGuideTip);
    listen(LocalMsgType::ResetGameData, &GuidePanelData::BackLogin);
    listen(InterProtocol::cResConnetSta, &GuidePanelData::DisConnect);
}

void GuidePanelData::UpdateTask(const Ref<InterMsg::InterTask>& task)
{
    if (!task)
        return;
    const int32_t id = guides().GetTaskGuideId(task->mTaskID, task->mState);
    if (guides().CheckNeedAddGuide(id))
        EnqueueGuide(id);
}

// Such guides are worth keeping: EnqueueGuide doesn't drop them from the queue, and UpdateLevel
// asks for them even at levels that were passed on the way.
static bool announcesFunction(int32_t id)
{
    const Ref<guide_configDB> guide = JsonDB::guide_configDBDict.get(id);
    return guide &&
           std::ranges::any_of(TableText::entries(guide->_step).view(), [](const Text& id) {
               const auto step = JsonDB::guide_step_configDBDict.get(StringExpand::BQToInt(id));
               return step && GuideType(step->_guide_type) == GuideType::Unlock;
           });
}

// A player who gains several levels at once still hears of each function that they open.
void GuidePanelData::UpdateLevel()
{
    const int32_t level = Global::mInterClient->mMainCharacter->mLevel;
    // From level 10 to 12, guide 110000 is asked for only if it announces a function, and 120000
    // in either case. Raising reachedLevel here keeps a repeated event from asking again.
    while (reachedLevel < level) {
        const int32_t id = ++reachedLevel * GuideManagerLogic::guidesPerLevel;
        if ((reachedLevel == level || announcesFunction(id)) && guides().CheckNeedAddGuide(id))
            EnqueueGuide(id);
    }
}

void GuidePanelData::EnququeGodSkillNoticeGuide()
{
    EnqueueGuide(GuideManagerLogic::godSkillGuild);
}

void GuidePanelData::EnqueueFlyShoesGuide()
{
    EnqueueGuide(GuideManagerLogic::flyShoesGuide);
}

void GuidePanelData::EnqueueGuide(int32_t id)
{
    // The running guide is no longer in the queue, so its id is compared separately.
    const bool isUnderWay = guides().guideId == id || guides().guideQueue.contains(id);
    if (isUnderWay || guides().CheckGuideIsDone(id))
        return;
    const GuideType step = guides().guideType;
    // Steps of these types can last until the player acts. If other guides wait already, the
    // running one is broken off; with an empty queue it goes on and the new guide waits.
    const bool mayBeStuck = step == GuideType::Tip || step == GuideType::OpenPanel;
    if (mayBeStuck && !guides().guideQueue.empty())
        breakOff();
    for (const int32_t waiting : guides().guideQueue)
        if (!announcesFunction(waiting))
            guides().GiveUpWaiting(waiting);
    guides().guideQueue.add(id);
}

void GuidePanelData::onFrame()
{
    // Asked in each frame, so a guide queued on a map without guides starts once the player
    // reaches one that has them.
    if (!guides().CheckNextGuide())
        return;
    guides().DequeueGuide();
    DoGuide();
}

void GuidePanelData::DoGuide()
{
    // The server's list may have marked the guide as done while it waited. isGuiding stays false,
    // so the next frame can take another.
    if (guides().CheckGuideIsDone(guides().guideId))
        return;
    guides().StartGuide();
    // Set before StartGuide, as DoNextGuideStep does nothing while no guide runs.
    guides().isGuiding = true;
    StartGuide();
}

void GuidePanelData::StartGuide()
{
    const int32_t id = guides().guideId;
    const bool mayRun = id > 0 && !guides().CheckGuideIsDone(id) && guides().CheckMapCanGuide();
    const Ref<guide_configDB> guide = mayRun ? JsonDB::Get_guide_configDB(id) : nullptr;
    // isGuiding may be set already, so the guide has to be ended here, or it would block the
    // queue.
    if (!guide)
        return breakOff();
    SetSteps(guide->_step);
    StopPlayer();
    guides().DoNextGuideStep();
}

// A text that isn't a number becomes step 0. No table has that step, so the guide breaks off there.
void GuidePanelData::SetSteps(const Text& _step)
{
    const List<Text> steps = TableText::entries(_step);
    // An empty list still gets one entry, because DoNextGuideStep would take an empty queue for a
    // finished guide.
    for (const Text& step : steps.empty() ? List<Text>{""} : steps)
        guides().guideStepQueue.add(StringExpand::BQToInt(step));
}

void GuidePanelData::StopPlayer()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero)
        return;
    hero->StopAutoMove();
    hero->setAttackTarget(nullptr);
    DisplayMap::forgetDestination();
}

void GuidePanelData::DoGuideStep(const Ref<guide_step_configDB>& db)
{
    if (db)
        startRoutine(performStep(db));
    else
        breakOff();
}

// Takes the row by value: the routine outlives the call that starts it, so a reference could
// dangle after the first wait.
Routine GuidePanelData::performStep(Ref<guide_step_configDB> db)
{
    // During the waits this guide may end and another begin, which isGuiding alone wouldn't show.
    const int32_t guideId = guides().guideId;
    guides().guideStepEnd = false;
    co_await seconds(db->_next_delay);
    while (UIManager::IsPanelDisplay("chapterbegin"))
        co_await nextFrame();
    if (!guides().isGuiding || guides().guideId != guideId)
        co_return;  // the guide of this step has ended meanwhile

    // Until here guideType is still that of the step before. It is set ahead of the switch because
    // a step may end the guide there, which resets it to None.
    guides().guideType = GuideType(db->_guide_type);
    switch (guides().guideType) {
    case GuideType::Unlock: GuideUnlock(db); break;
    case GuideType::Tip: GuideTip(db); break;
    case GuideType::OpenPanel: GuideOpenPanel(db); break;
    default: GuideDefault(db);
    }
    if (!db->_voice_id.empty())
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, db->_voice_id);
}

// Returns the row of function_showDB that announces the function, for the player's job.
static int32_t unlockIdOf(const guide_step_configDB& step)
{
    // A value of -1 refers to the list by job. Job 203 gives 203 % 100 = 3, so "11|12|13|14"
    // yields 14. A job beyond the list yields 0, which GuideUnlock rejects.
    if (step._guide_unlock_id != -1)
        return step._guide_unlock_id;
    const List<Text> byJob = StringHelper::SplitString(step._job_unlock_id, '|');
    const int32_t job = Global::mInterClient->mMainCharacter->mJob % 100;
    return job >= 0 && job < byJob.size() ? StringExpand::BQToInt(byJob[job]) : 0;
}

static void landOn(int32_t function)
{
    const int32_t skill = guides().CheckIsUnlockSkill(function);
    const Ref<RotaryContrillers> pad = Global::uiMsgReceive->Rotary;
    // The pad may have fewer buttons than the place asks for, and a function that isn't a skill
    // gives -1. GuideUnlockFinish runs in these cases too, or the guide would stop here.
    if (pad && skill >= 0 && skill < pad->ButtonTrans.size())
        pad->ButtonTrans[skill]->UnlockButton();
    guides().GuideUnlockFinish();
}

void GuidePanelData::GuideUnlock(const Ref<guide_step_configDB>& db)
{
    const int32_t unlockId = unlockIdOf(*db);
    if (unlockId < 1) {
        complain(*db, "function to announce");
        return breakOff();
    }
    const auto unlock = UnlockParam::BuildOneButtonParam(unlockId, db->_guide_leave_name, {});
    unlock->guideId = guides().guideId;
    unlock->countdownTime = float(db->_leave_count_down);

    const int32_t function = db->_guide_move_target_id;
    const Ref<GuideTipParam> button = guides().allBtnDic.get(db->_id);
    if (button && isFunctionOpen(function)) {
        // The button is brought into sight first, as its node is where the movement leads. The
        // callback runs later, so it captures function by value.
        Switch(function);
        UnlockParam::SetOneButtonTweenParam(unlock, button->target, true,
                                            Vec3(1, 1, 1) * db->_guide_move_scale, true,
                                            db->_guide_move_time, [function] { landOn(function); });
    }
    announceUnlocked(unlock);
    // AddGuideAllBtnDic has wrapped this clickFunc, so the step counts as done just as after a
    // tap.
    if (button && GuideIdentify(function) == GuideIdentify::GuideUnlockRewardTask)
        button->clickFunc();
}

// If no button is known for the step, the guide waits until something ends it.
void GuidePanelData::GuideTip(const Ref<guide_step_configDB>& db)
{
    // The order matters: CheckAllBtnDicParam ends the guide if there is no entry, and here such a
    // step has to wait. An entry whose button is gone does end the guide.
    if (!guides().allBtnDic.has(db->_id) || !guides().CheckAllBtnDicParam(db->_id))
        return;
    Switch(db->_id);
    ShowGuideTip(db);
}

void GuidePanelData::ShowGuideTip(const Ref<guide_step_configDB>& db)
{
    if (!db)
        return breakOff();
    // Created at the first tip and then reused: between steps CloseGuideTip just hides it, and
    // Init shows it again.
    if (!guideTipPanelData)
        guideTipPanelData = Global::AddWidget<GuideTipPanelData>(node(), guideTipPanel_pref);
    guideTipPanelData->Init(db);
}

void GuidePanelData::CloseGuideTip(bool needDestroy)
{
    if (!guideTipPanelData)
        return;
    if (needDestroy)
        destroy(std::exchange(guideTipPanelData, nullptr)->node());
    else
        guideTipPanelData->node()->setActive(false);
}

// Opens the panel of something that the player may try out. The step names it as "function|type".
static void openTrial(const guide_step_configDB& step)
{
    // "12|3" gives function 12 and type 3. With fewer parts no panel opens, but the guide isn't
    // broken off.
    const List<Text> parts = StringHelper::SplitString(step._open_param, '|');
    if (parts.size() < 2)
        return complain(step, "function and type in " + step._open_param);
    const auto trial = make<PushPanelNamespace::PushModel>();
    trial->nFunc = StringExpand::BQToInt(parts[0]);
    trial->nType = StringExpand::BQToInt(parts[1]);
    SystemOpenUtil::OpenPanel(step._guide_open_panel, trial);
}

static void openMarriagePreview(const guide_step_configDB& step)
{
    SystemOpenUtil::OpenPanel(step._guide_open_panel);
    Global::isGuideMarry = true;
    if (step._open_param != "1")
        return;
    const Text duration = Global::GetGlobalConfig("FLOWER_EFFECT_DURATION");
    Global::ShowUIEffectPanel("flower_999_effect",
                              duration.empty() ? 20 : float(StringExpand::BQToInt(duration)));
}

// If steps remain, the panel that opens here goes on with them.
void GuidePanelData::GuideOpenPanel(const Ref<guide_step_configDB>& db)
{
    const int32_t function = db->_guide_open_panel;
    if (!SystemOpenUtil::CheckSystemOpen(function))
        return breakOff();
    // Set before the panel opens: this step may have no button, and a window that closes meanwhile
    // would make CheckNeedEndGuide break the guide off.
    guides().guideStepEnd = true;
    // After the last step the guide ends first. The panel opens all the same, since the code below
    // reads the row and not the guide's state.
    if (!guides().CheckNextGuideStep())
        guides().EndGuide(GuideManagerLogic::Finished);

    switch (GuideIdentify(function)) {
    case GuideIdentify::GuidePanelVipExpreience: return openTrial(*db);
    case GuideIdentify::GuidePanelMarryPreview: return openMarriagePreview(*db);
    case GuideIdentify::GuideWorldBoss:
    case GuideIdentify::GuideSecretBoss:
    case GuideIdentify::GuidePanelGodSkillNotice:
        return SystemOpenUtil::OpenPanel(function, StringExpand::BQToInt(db->_open_param));
    default:
        return db->_open_param.empty() ? SystemOpenUtil::OpenPanel(function)
                                       : HotLuaGuideOpenPanel(db);
    }
}

void GuidePanelData::HotLuaGuideOpenPanel(const Ref<guide_step_configDB>& db)
{
    // Here _open_param isn't passed on; a script that replaces this method can read it from the
    // row.
    SystemOpenUtil::OpenPanel(db->_guide_open_panel);
}

void GuidePanelData::GuideDefault(const Ref<guide_step_configDB>& db)
{
    complain(*db, "type " + std::to_string(db->_guide_type));
    breakOff();
}

void GuidePanelData::BackLogin()
{
    ClearGuide(false);
}

void GuidePanelData::DisConnect(int32_t reason)
{
    if (reason != 0)  // 0 means that the client is connected
        ClearGuide(true);
}

void GuidePanelData::ClearGuide(bool disconnected)
{
    // ClearGuideCache neither reports the end nor closes the tip, so EndGuide comes first. After a
    // lost connection it sends nothing.
    if (guides().isGuiding)
        guides().EndGuide(GuideManagerLogic::BrokenOff, 0, disconnected);
    guides().ClearGuideCache();
}
