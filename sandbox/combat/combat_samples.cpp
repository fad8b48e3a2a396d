/*
 * Opens the combat windows one at a time and fills them with invented data. Many samples first
 * call becomeSwordsman, because it enters the world and gives the hero his job and skills. The
 * data then reaches a window in one of three ways: as the argument of its opening, through shared
 * state that is set beforehand, or by messages sent once the window is open. The order within a
 * sample follows from that way.
 */
#include "sandbox/combat/combat_samples.h"

#include "combat/buffs/buff_manager_data.h"
#include "combat/buffs/buff_word_manager_data.h"
#include "combat/foes/kill_records.h"
#include "combat/revival/dead_help_panel.h"
#include "combat/skill_tip/skill_tips_data.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/timers.h"
#include "engine/scene/camera.h"
#include "engine/widgets/list.h"
#include "messages/Counterattack.h"
#include "messages/DeadHelpSysSpace.h"
#include "messages/Misc.h"
#include "messages/Plugin.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"
#include "world/camera/camera_manager.h"

static InterMsg::InterCharacter& becomeSwordsman()
{
    // This comes first, since the lines below change the main character that is there after
    // entering.
    WindowSamples::enterAs(6);
    Sample::learnItems();
    InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    hero.mJob = 100;
    hero.mSkillPotential = 150;
    // Skill 100 gets level 2 and no experience; 101 to 104 stay at level 1 with 30, 60, 90 and
    // 120.
    for (int32_t id = 100; id <= 104; ++id) {
        const auto skill = hero.mSkills[id] = make<InterMsg::InterSkill>();
        skill->mTypeID = id;
        skill->mLevel = id == 100 ? 2 : 1;
        skill->mExp = 30 * (id - 100);
    }
    return hero;
}

static Ref<BuffManagerData> showBuffBar(const Text& name)
{
    constexpr uint32_t bearer = 7;
    becomeSwordsman();
    const auto record = make<InterMsg::InterGhost>();
    // The bar is given only the bearer's number, so his record must be on the map under that
    // number before Init.
    Global::mInterClient->mMap->mGhosts.set(bearer, record);
    // The times differ in size on purpose of display: 4000 seconds are over an hour, 75 over a
    // minute, and 9 under ten seconds.
    for (const auto& [id, seconds] : {std::pair(12001, 4000), {13001, 75}, {20002, 9}}) {
        const auto buff = record->mStatus[id] = make<InterMsg::InterStatus>();
        buff->id = id;
        buff->dura = seconds;
        // The duration counts from this moment, so both are set together.
        buff->toldAt = Clock::realTime();
        buff->paramList.add(20);
    }
    const auto bar = Sample::open<BuffManagerData>(name);
    bar->node()->setLocalPosition({-300, 300, 0});
    bar->itemPanel->setActive(true);
    bar->Init(bearer);
    return bar;
}

void CombatSamples::skillpanelitem3d()
{
    show("skillpanel3d");
}

void CombatSamples::skilltips()
{
    Global::OpenSkillTips(1240, 2, 1, 3, {}, {}, {});
}

void CombatSamples::commonskilldescpanel()
{
    becomeSwordsman();
    const auto tip = make<CommonSkillTipsData>();
    tip->skillTypeID = 104;
    // The hero has skill 104 at level 1, so the tip describes a level above his own.
    tip->skillLevel = 2;
    UIManager::Open("commonskilldescpanel", tip);
}

void CombatSamples::activatetipspanel()
{
    becomeSwordsman();
    // The panel gets only the skill's id; 104 is among the skills that becomeSwordsman has just
    // given.
    UIManager::Open("activatetipspanel", 104);
}

void CombatSamples::buffmanager()
{
    showBuffBar("buffmanager")->OnClickBuff();
}

void CombatSamples::targetbuffmanager()
{
    showBuffBar("targetbuffmanager");
}

void CombatSamples::buffwordmanager()
{
    // The words come by message, so the panel is opened before the first is sent.
    openPanel("buffwordmanager");
    for (const auto& [id, seconds] : {std::pair(13001, 4), {12001, 30}, {20002, 8}}) {
        const auto word = make<BuffWordManagerData::PlayParam>();
        word->buffID = id;
        word->time = seconds;
        MsgDispatch::SendMsg(LocalMsgType::PLAY_BUFF_WORD, word);
    }
}

// The page of revival hides the rest of the interface in the game, but not here.
void CombatSamples::fuhuopanel()
{
    becomeSwordsman();
    // The layer is added to those the camera draws already, so the rest of the picture stays.
    CameraManager::QuillCamera()->cullingMask |= layerMask({"DIE"});
    UIManager::Open("fuhuopanel", "狼王");
}

void CombatSamples::deadhelppanel()
{
    becomeSwordsman();
    // The job varies the other values too: 101 gives gender 201, level 31 and 51 seconds until the
    // end, 102 gives 200, 32 and 52. It is also the key in msgDic, so the two calls don't replace
    // each other.
    for (const int32_t job : {101, 102}) {
        const auto caller = make<DeadHelpSysSpace::HelpPlayerData>();
        caller->strContent =
            job == 101 ? "我在洞窟深处被狼王困住了，请来助我！" : "有恶人偷袭，速来！";
        caller->nJob = job;
        caller->nGender = 200 + job % 2;
        caller->nLevel = job - 70;
        caller->nOsEndTime = Utils::GetUnixTimeStamp() + job - 50;
        DeadHelpPanel::msgDic.set(job, caller);
    }
    UIManager::Open("deadhelppanel");
}

void CombatSamples::offlinehookpanel()
{
    becomeSwordsman();
    const auto gains = make<Plugin::Msg_S2C_Hook_Answer_Result>();
    // This is 2 hours and 15 minutes in seconds.
    gains->nCostTime = 8100;
    gains->nAddExp = 368000;
    gains->nPlayerAddLevel = 2;
    gains->nVipRate = 10;
    gains->nBuffRate = 50;
    for (const int32_t type : {19011, 10045, 1240}) {
        gains->pickupList.add(make<Plugin::sHookItemInfo>());
        gains->pickupList.back()->nItemID = type;
        // The remainder only makes the counts differ: 96, 54 and 76.
        gains->pickupList.back()->nCount = type % 97;
    }
    UIManager::Open("offlinehookpanel", gains);
}

void CombatSamples::counterattackpanel()
{
    openPanel("counterattackpanel")->setLocalPosition({200, 280, 0});
    const auto attackers = make<Counterattack::S_C_AttackerData>();
    for (const char* name : {"血手人屠", "冷月"}) {
        attackers->list.add(make<Counterattack::AttackerDataStu>());
        attackers->list.back()->sAttackerName = name;
        attackers->list.back()->iGender = 200 + attackers->iNum;
        // iNum counts the entries and also varies them. Starting from 0, it gives genders 200 and
        // 201 and jobs 101 and 102, and ends at 2. The gender must be set before this line, which
        // raises the count.
        attackers->list.back()->iJob = 101 + attackers->iNum++;
    }
    MsgDispatch::SendMsg("CounterAttackPanelLogic_Attacker_Data", attackers);
}

void CombatSamples::killrecordpanel()
{
    const auto panel = open<KillrecordPanelData>("killrecordpanel");
    // The server's number drives the rest: the records get levels 29, 58 and 87 and lie 5000,
    // 10000 and 15000 seconds back. No message is sent here; each row is added to the grid
    // directly, with its index counted from 0.
    int32_t server = 0;
    for (const char* name : {"血手人屠", "冷月", "独孤客"}) {
        const auto record = make<Misc::KillRecord>();
        record->strName = name;
        record->nServerID = ++server;
        record->nLevel = 29 * server;
        record->nTimestamp = Utils::GetUnixTimeStamp() - 5000 * server;
        record->strMapName = "幽暗洞窟";
        Global::AddWidget<KillRecordItemData>(panel->grid_grid->node(),
                                              panel->ItemBlueprint->node())
            ->Init(1, record, server - 1);
    }
}

void CombatSamples::continuouskillpanel()
{
    openPanel("continuouskillpanel");
    // The message carries no number, so a streak of twelve takes twelve of them.
    for (int32_t kill = 0; kill < 12; ++kill)
        MsgDispatch::SendMsg(LocalMsgType::ADD_CONTINUOUS_KILL);
}
