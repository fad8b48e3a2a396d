/*
 * Puts a skill on a combat pad button and decides whether the button shows as locked. SetButton is
 * the way in: it starts the cool-down display, stores the skill and its place, refreshes the lock
 * and then tells the pad. Notices about level, skills and windows lead back to RefreshLock, which
 * reads the stored ButtonID and ButtonPos. The god skill's button takes its icon from the look
 * kept in the client instead of from the skill table. Each frame moves the cool-down on, repeats
 * held clicks and, on a PC, polls the keys.
 */
#include "main_screen/combat_pad/rotary_button.h"

#include "combat/skills/skill_cd_manager.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/scene/collider.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_panel_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/root/main_panel.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"
#include "world/map/current_map.h"

using InterMsg::InterProtocol;
using LogicLibrary::GuideManagerLogic;

void RotaryButton::onCreate()
{
    InitDefault();
    listen(LocalMsgType::ResetGameData, &RotaryButton::BackLogin);
    listen("GodSkillPanelLogic_Update_Appear_Type", &RotaryButton::UpdateAppearType);
    isPCType = MainPanel::hasPcLayout();
}

void RotaryButton::InitDefault()
{
    if (label_experienceTips)
        label_experienceTips->setText(Global::GetTip("TIP_ExperienceGodSKill_TIPTEXT"));
}

void RotaryButton::onEnable()
{
    RefreshLock();
    listen(LocalMsgType::VMHotkey_Click, &RotaryButton::OnVMHotkeyClick);
    listen(InterProtocol::cNotifyLevelChange, &RotaryButton::OnLevelChange);
    listen(InterProtocol::cNotifySkillChange, &RotaryButton::OnSkillChange);
    if (isGodSkill)
        listen(InterProtocol::cNotifyWindowIcon, &RotaryButton::OnWindownChange);
}

void RotaryButton::onStart()
{
    // onDisable does not remove these two, in contrast to the listeners that onEnable adds.
    listen(LocalMsgType::SKILL_ENTER_CD, &RotaryButton::OnSkillEnterCd);
    listen(LocalMsgType::GOTOEND, &RotaryButton::OnGoToEnd);
}

void RotaryButton::onFrame()
{
    tickCoolDown();
    repeatWhileHeld();
    if (isPCType && isKeyDown())
        ClickHander();
}

void RotaryButton::onDisable()
{
    unlisten(LocalMsgType::VMHotkey_Click, &RotaryButton::OnVMHotkeyClick);
    unlisten(InterProtocol::cNotifyLevelChange, &RotaryButton::OnLevelChange);
    unlisten(InterProtocol::cNotifySkillChange, &RotaryButton::OnSkillChange);
    unlisten(InterProtocol::cNotifyWindowIcon, &RotaryButton::OnWindownChange);
    if (isGodSkill && ButtonID == RotaryContrillers::ExperienceSkillID)
        HideCD();
    HideEffect();
    // Ends a hold, or the button could go on clicking once it is enabled again.
    PrivateOnPress(false);
}

void RotaryButton::SetButton(int32_t skillID, int32_t type, int32_t pos, int32_t IconID,
                             int32_t flag, bool isShow)
{
    if (skillID != 0) {
        const Ref<SkillCDManager> coolDowns = SkillCDManager::Instance;
        BeginCD(coolDowns->GetCD(skillID), coolDowns->GetCDFullTime(skillID));
        SetIcon(skillID);
        node()->setActive(true);
    } else
        showEmpty(isShow);

    if (const auto collider = node()->component<Collider>())
        collider->setEnabled(true);
    ButtonType = type;
    ButtonID = skillID;
    ButtonPos = pos;
    ButtonIcon = IconID;
    // nextFlag compares with ButtonID, so the new skill must be stored first. If other buttons
    // with this skill have the flags 1 and 2, a flag of -1 becomes 3. An empty button keeps its
    // -1.
    ButtonFlag = flag == -1 && skillID != 0 ? nextFlag() : flag;
    // Reads ButtonID and ButtonPos, so it has to follow the assignments above.
    RefreshLock();
    _RotaryContrillers->OnRotaryButtonChange();
}

void RotaryButton::showEmpty(bool isShow)
{
    Maskbg->node()->setActive(false);
    objLock->setActive(true);
    // With false the god skill's ready effect stays off, since no cool-down has run out here.
    SetCDFillAMount(0, false);
    mCDBegin = false;
    // With isShow the node keeps its state; nothing here switches it on.
    if (!isShow)
        node()->setActive(false);
    SceneNodeExpand::BQHide(particleEffectParent);
}

int32_t RotaryButton::nextFlag() const
{
    int32_t highest = 0;
    for (const Ref<RotaryButton>& button : _RotaryContrillers->ButtonTrans)
        if (button->ButtonID == ButtonID)
            highest = std::max(highest, button->ButtonFlag);
    return highest + 1;
}

void RotaryButton::OnLevelChange()
{
    RefreshLock();
}

void RotaryButton::OnSkillChange()
{
    RefreshLock();
}

void RotaryButton::OnWindownChange()
{
    RefreshLock();
}

// There are three outcomes: a closed function locks the button, an open one with a skill and no
// pending guide unlocks it, and otherwise the lock stays as it was. An empty button is therefore
// not unlocked here.
void RotaryButton::RefreshLock()
{
    if (!isFunctionOpen(uid))
        showLock();
    else if (ButtonID != 0 && !waitsForGuide())
        UnlockButton();
}

// A button stays locked until the guide that announces its skill unlocks it.
bool RotaryButton::waitsForGuide() const
{
    constexpr int32_t godGuide = GuideManagerLogic::godSkillGuild;
    // Positions outside the common range wait for no guide, nor does any button while the player's
    // own record is absent.
    if (ButtonPos < RotaryContrillers::COMMON_SKILL_BEGIN_POS ||
        ButtonPos > RotaryContrillers::COMMON_SKILL_END_POS || !world::self())
        return false;
    const auto guides = ModelManager::Get<GuideManagerLogic>();
    if (ButtonPos != RotaryContrillers::godSkillButton)
        return !guides->CheckGuideIsDone(guides->GetLevelGuideId());
    if (guides->CheckGuideIsDone(godGuide))
        return false;
    // Asking has a side effect: the god skill's guide is queued here. RefreshLock asks again at
    // every notice, so a guide that is current or already queued must not be added twice.
    if (guides->guideId != godGuide && !guides->guideQueue.contains(godGuide))
        GuidePanelData::GetInstance()->EnququeGodSkillNoticeGuide();
    return true;
}

void RotaryButton::showLock()
{
    Maskbg->node()->setActive(false);
    objLock->setActive(true);
    // The god skill's button shows a fixed tip; the others append the level at which their
    // function opens.
    labelLock->setText(ButtonPos == RotaryContrillers::godSkillButton
                           ? Global::GetTip("L_T_C_4")
                           : Global::GetTip("R_DD_4") +
                                 std::to_string(SystemOpenUtil::GetUIDOPenLevel(uid)));
}

void RotaryButton::UnlockButton()
{
    if (ButtonID == 0)
        return;
    Maskbg->node()->setActive(true);
    objLock->setActive(false);
    if (!isGodSkill)
        return SceneNodeExpand::BQHide(particleEffectParent);
    showGodSkill("bg_QuickItemjdt");
    ShowParticleEffect(godSkillReady, false);
}

void RotaryButton::UpdateAppearType()
{
    if (isGodSkill)
        showGodSkill(GetSkillIcon(ButtonID));
}

void RotaryButton::showGodSkill(const Text& sweep)
{
    // The icon goes first because the press effect copies its sprite name from Maskbg.
    SetIcon(ButtonID);
    spriteCD->setSpriteName(sweep);
    effect->component<Sprite>()->setSpriteName(Maskbg->spriteName());
}

void RotaryButton::SetIcon(int32_t skillID)
{
    if (Maskbg)
        Maskbg->setSpriteName(GetSkillIcon(skillID));
}

Text RotaryButton::GetSkillIcon(int32_t skillID) const
{
    // The god skill ignores skillID: look 2 gives godskill_2.
    if (isGodSkill)
        return fmt::format("godskill_{}", godSkillLook());
    // Such an attack borrows the icon of the job's _attack1. If the job has no row, the search
    // goes on with the skill's own id.
    if (Global::IsGodsSystemAttackSkill(skillID))
        if (const Ref<jobskilldefDB> job = JsonDB::Get_jobskilldefDB(world::self()->mJob))
            skillID = job->_attack1;
    // The first row with the id wins, and an unknown id gives an empty name.
    for (const auto& [key, row, _] : InterClient::skillDefDicString)
        if (row->_skill_id == skillID)
            return row->_t_icon;
    return {};
}

// Raises the stored look to at least 1 and writes it back, so a stored 0 becomes 1 both for the
// icon and, through UseSkill, for the cast. Without a client the answer is 1 too.
int32_t RotaryButton::godSkillLook()
{
    const Ref<InterClient> client = Global::mInterClient;
    return client ? client->godSkillAppearanceType = std::max(client->godSkillAppearanceType, 1)
                  : 1;
}
