/*
 * Decides which skill each button of the pad carries and keeps that in step with the character.
 * Level and skill notices lead to loadSet, which does nothing until the character exists and then
 * fills the buttons for the job or for the god that the hero has become. fillForJob goes on to the
 * soul buttons, which mix learnt skills with those lent by pets. onCreate links the buttons to the
 * pad and records their places, on which OnRotaryButtonChange relies. The two routines started in
 * onEnable are stopped in onDisable.
 */
#include "main_screen/combat_pad/combat_pad.h"

#include "boot/sdk/interface_pc_sdk.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "growth/pets/pet_system_logic.h"
#include "main_screen/bottom/mount_switch.h"
#include "main_screen/root/main_panel.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/GodsSystemDB.h"
#include "tables/jobskilldefDB.h"
#include "world/map/current_map.h"

using InterMsg::InterProtocol;

Ref<RotaryContrillers> RotaryContrillers::_instance;

void RotaryContrillers::onCreate()
{
    _instance = this;
    for (const Ref<RotaryButton>& button : ButtonTrans) {
        button->_RotaryContrillers = this;
        // Recorded before any skill moves a button; OnRotaryButtonChange needs the untouched
        // places.
        originalButtonPos.add(button->node()->localPosition());
    }
    BackLogin();

    listen(InterProtocol::cNotifySkillChange, &RotaryContrillers::ProcessSkillChange);
    listen(LocalMsgType::ResetGameData, &RotaryContrillers::BackLogin);
    listen(InterProtocol::cNotifyLevelChange, &RotaryContrillers::cNotifyLevelChange);
    listen(LocalMsgType::RES_BODY_CHANGE, &RotaryContrillers::ResBodyIdChange);
    listen("GodsSystem_ReceiveOnEnterGodsState", &RotaryContrillers::InitGodsBattleData);
    listen("GodsSystem_UpdateBattleData", &RotaryContrillers::InitGodsBattleData);
    listen(LocalMsgType::ResetGameData, &RotaryContrillers::OnResetGameData);
    listen(LocalMsgType::SWITCH_RIGHT_DOWN, &RotaryContrillers::RightDownBtnSwitch);

    LuaCall();
    Global::LoadEffect("tubiao_effect", soulSkillEffGo->component<Sprite>());
    isPCUIType = MainPanel::hasPcLayout();
    InitGodSkillIcon();
}

void RotaryContrillers::LuaCall() {}

void RotaryContrillers::onEnable()
{
    checkSoulSkillCor.start(CheckSoulSkillCanPlay());
    cNotifyLevelChange();
    InitGodsBattleData();
    godsSkillCountTimeCor.start(CountGodsSkillCDTime());
    CheckGodsSkillOpen();
    CheckBodyChangingEffect();
}

void RotaryContrillers::onFrame()
{
    if (showSoulSkill)
        closeSoulSkillsOnPressOutside();
}

// Hiding the pad ends the wait before auto-combat, so the same trial may begin that wait again.
void RotaryContrillers::onDisable()
{
    checkSoulSkillCor.stop();
    godsSkillCountTimeCor.stop();
    if (go_ExperienceTips->active())
        hasStartedAutoFight = false;
}

void RotaryContrillers::Init()
{
    // A hidden pad needs no routine, because onEnable runs loadSet through cNotifyLevelChange.
    if (node()->activeInTree())
        startRoutine(waitLoadSet());
}

Routine RotaryContrillers::waitLoadSet()
{
    co_await nextFrame();
    loadSet();
}

void RotaryContrillers::cNotifyLevelChange()
{
    if (isPCUIType && mountUp_go)
        mountUp_go->setActive(MountSwitch::isOpen());
    loadSet();
}

void RotaryContrillers::ProcessSkillChange(const Value& param)
{
    const Ref<jobskilldefDB> job = param.is<ValueMap>() ? jobRow() : nullptr;
    if (!job)
        return;
    const auto change = param.exact<ValueMap>();
    const auto skill = change.at("skill_type").to<int32_t>();
    const auto level = change.at("skill_Level").to<int32_t>();
    const Map<int32_t, int32_t> learnt = SkillUtil::playerSoulSkillDict;

    if (skill == job->_skill5) {
        go_GodSkill->setActive(level > 0);
        if (level > 0)
            go_ExperienceGodSKill->setActive(false);
    } else if (skill == ExperienceSkillID)
        changeExperienceSkill(level > 0);
    else if (SkillUtil::IsSoulSkill(skill)) {
        if (level > 0)
            learnt.set(skill, level);
        else
            learnt.remove(skill);
        fillSoulButtons();
    }
    showSoulSkillsIfAny();
    loadSet();
}

void RotaryContrillers::loadSet()
{
    constexpr int32_t lastJobSkill = 3;
    if (!world::self())
        return;
    CheckGodsSkillOpen();
    const bool isGod = Global::IsMainPlayerInBodyChanging();
    // Hidden for a god, so it must be shown again here when the hero is himself once more.
    ButtonTrans[lastJobSkill]->node()->setActive(!isGod);
    if (GamePCSDK::InterfacePCsdk::PCSdkType == GamePCSDK::PCSdkTypeEnum::Defult)
        placeButtons(isGod ? godsSkillBtnPosList : skillBtnPosList);
    if (isGod)
        fillForGod(world::self()->mBodyId);
    else
        fillForJob();
}

void RotaryContrillers::placeButtons(const List<Vec2>& places)
{
    for (int i = 0; i < std::min(places.size(), ButtonTrans.size()); ++i)
        TransformUtil::SetXY(ButtonTrans[i]->node(), places[i].x, places[i].y);
}

void RotaryContrillers::fillForJob()
{
    const Ref<jobskilldefDB> job = jobRow();
    if (!job)
        return;
    int32_t button = 0;
    // The order is the button order and must match the constants in the header: _attack1 lands on
    // 4, _jump on 5, _skill5 on 6 and the experience skill on 7. The soul skills follow from 8.
    for (const int32_t skill : {job->_skill1, job->_skill2, job->_skill3, job->_skill4,
                                job->_attack1, job->_jump, job->_skill5, ExperienceSkillID}) {
        setSkill(button, skill, button);
        ++button;
    }
    fillSoulButtons();
}

// Puts the god's skills on the buttons. Buttons for which the god has no skill keep the job's.
void RotaryContrillers::fillForGod(int32_t bodyId)
{
    constexpr int32_t unguidedPosition = 8;
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(bodyId);
    if (!god)
        return;
    int32_t button = 0;
    // Skills the character lacks leave no gap: if the second of three is not in mSkills, the third
    // goes on button 1.
    for (const int32_t skill : god->_initative_id)
        if (Global::IsGodsSystemActiveSkill(skill) && world::self()->mSkills.has(skill) &&
            button < ButtonTrans.size())
            setSkill(button++, skill, 0);
    // Placed after the loop, so the attack wins button 4 even if a fifth skill landed there. An id
    // of 0 means that the god has none.
    if (const int32_t attack = Global::GetGodsAttackSkillID(bodyId, 0))
        setSkill(attackButton, attack, unguidedPosition, -1);
}

void RotaryContrillers::OnPetSkillsChange()
{
    fillSoulButtons();
    showSoulSkillsIfAny();
}

// Returns the learnt soul skills, sorted by id, and behind them those that the player's pets lend.
List<int32_t> RotaryContrillers::soulSkills()
{
    // Sorting before the pets' skills are added keeps the learnt ones in front. Learnt 30 and 10
    // with pets lending 10 and 20 give 10, 30, 20.
    const List<int32_t> skills = SkillUtil::playerSoulSkillDict.keys();
    skills.sort();
    const auto pets = ModelManager::Get<LogicLibrary::PetSystemLogic>();
    for (const auto& [pet, skill, _] : pets->playerSkillDict)
        if (!skills.contains(skill))
            skills.add(skill);
    return skills;
}

void RotaryContrillers::fillSoulButtons()
{
    const List<int32_t> skills = soulSkills();
    // With two skills, buttons 8 and 9 get them and 10 to 12 are emptied. Skills beyond the fifth
    // get no button.
    for (int32_t i = 0; i < soulButtons; ++i)
        if (const int32_t button = firstSoulButton + i; i < skills.size())
            setSkill(button, skills[i], button);
        else
            ButtonTrans[button]->SetButton(0, 0, button, 0, 1, false);
}

void RotaryContrillers::setSkill(int32_t button, int32_t skillID, int32_t position, int32_t flag)
{
    ButtonTrans[button]->SetButton(skillID, LocalMsgType::SKILLPANEL, position, 0, flag, true);
}

Ref<jobskilldefDB> RotaryContrillers::jobRow()
{
    // The character must exist. An unknown job is logged and yields null, on which the callers
    // leave the buttons as they are.
    const int32_t job = world::self()->mJob;
    if (const Ref<JobSkillDef> skills = InterClient::jobSkillDefDic.get(job))
        return skills->DB;
    LoggerHelper::Debug(fmt::format("没有职业技能表job:{}", job));
    return nullptr;
}

// If only one of the first two soul buttons holds a skill, it takes the first place.
void RotaryContrillers::OnRotaryButtonChange()
{
    int32_t place = firstSoulButton;
    // If only button 9 holds a skill, place is still 8 when it is reached, so it moves to the spot
    // of 8. With both filled, each returns to its own. place may advance only after both uses.
    for (const int32_t index : {firstSoulButton, firstSoulButton + 1})
        if (const Ref<RotaryButton> button = ButtonTrans[index]; button->ButtonID != 0) {
            button->node()->setLocalPosition(originalButtonPos[place]);
            button->SetEffectPosition(originalButtonPos[place++]);
        }
}

int32_t RotaryContrillers::GetEmptyButtonPos() const
{
    // An empty button has the ButtonID 0, so the search for skill 0 finds the first one.
    return GetTargetButtonPos(0);
}

int32_t RotaryContrillers::GetTargetButtonPos(int32_t skillID) const
{
    for (int32_t i = 0; i < ButtonTrans.size(); ++i)
        if (ButtonTrans[i]->ButtonID == skillID)
            return i;
    return -1;
}

void RotaryContrillers::ClearButton(int32_t position)
{
    // Needs a real index: the -1 that the searches return for nothing found must be sorted out
    // before.
    ButtonTrans[position]->SetButton(0, 0, 0, 0, -1, true);
}

void RotaryContrillers::BackLogin()
{
    // Also run by onCreate, so a fresh pad and a reset game start from the same state.
    ResetGodSkillInfo();
    ResetSoulSkill();
}

void RotaryContrillers::ResetGodSkillInfo()
{
    go_GodSkill->setActive(false);
    go_ExperienceGodSKill->setActive(false);
    cancelAutoFight();
}
