/*
 * Runs the controls around the skill buttons: the experience god skill with its automatic fight,
 * the wheel of soul skills, the target tabs, the mount button and the pad's side. Granting the
 * experience skill starts a delay that ends in the hook message, unless a click sends it earlier
 * or the skill is withdrawn. showSoulSkill holds the wheel's state; a click toggles it with
 * tweens, while a reset closes it at once. Tabs and swipes both end in a message that asks for a
 * target of one kind.
 */
#include "actors/hero/player3d_main.h"
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/platform/input.h"
#include "growth/pets/pet_system_logic.h"
#include "main_screen/bottom/mount_switch.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/root/operation_panel_data.h"
#include "protocol/records/ghost.h"
#include "world/camera/camera_manager.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace {

constexpr Vec3 soulPanelOpen{1, 1, 1}, soulPanelClosed{0.4f, 0.4f, 0.4f};

void chooseNextTarget(int32_t kind)
{
    Global::PlayTabSound();
    MsgDispatch::SendMsg(LocalMsgType::TAB_TARGET, kind);
}

}

void RotaryContrillers::changeExperienceSkill(bool granted)
{
    go_ExperienceGodSKill->setActive(granted);
    if (!granted) {
        SkillCDManager::Instance->RemoveCD(ExperienceSkillID);
        // Also clears hasStartedAutoFight, so the next grant can start the delay again.
        return cancelAutoFight();
    }
    go_ExperienceTips->setActive(true);
    go_GodSkill->setActive(false);
    // The pad is tested first, so a grant while it is hidden doesn't use up the one start.
    // Repeated grants don't restart the delay.
    if (node()->activeInTree() && !std::exchange(hasStartedAutoFight, true))
        delayCor.start(DelayToAutoFight());
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "vox-23", true);
}

Routine RotaryContrillers::DelayToAutoFight()
{
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->StopAutoMove();
    // Keeps the automatic fight off for the 5 seconds in which the tips are shown.
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    co_await seconds(5);
    go_ExperienceTips->setActive(false);
    MsgDispatch::SendMsg("hook", true);
}

void RotaryContrillers::ClickExperienceSKill()
{
    go_ExperienceTips->setActive(false);
    // Without this the delay would send the hook message a second time.
    delayCor.stop();
    MsgDispatch::SendMsg("hook", true);
}

void RotaryContrillers::cancelAutoFight()
{
    delayCor.stop();
    hasStartedAutoFight = false;
}

void RotaryContrillers::showSoulSkillsIfAny()
{
    const bool any = !soulSkills().empty();
    // An open wheel has faded out the job skills, so it must be closed before its panel is hidden,
    // or they would stay invisible.
    if (!any && showSoulSkill)
        ClickSoulSkillCenter();
    soulSkillPanel->setActive(any);
    soulSkillBtn->setActive(any);
}

void RotaryContrillers::ClickSoulSkillCenter()
{
    constexpr float duration = 0.3f;
    // After a quick second click the earlier tweens may still run and would compete for the same
    // scale and alpha.
    Tweens::kill(soulSkillPanel);
    Tweens::kill(jobSkillPanelWidget);
    showSoulSkill = !showSoulSkill;
    Tweens::scale(soulSkillPanel, showSoulSkill ? soulPanelOpen : soulPanelClosed, duration);
    Tweens::fade(jobSkillPanelWidget, showSoulSkill ? 0 : 1, duration);
    soulWheelTurned(showSoulSkill);
}

void RotaryContrillers::closeSoulSkillsOnPressOutside()
{
    // A scale above 0.99 means that the wheel is practically open, so presses early in its opening
    // don't close it again. Presses that hit no UI node are ignored too.
    if (!Input::buttonDown(0) || soulSkillPanel->localScale().x <= 0.99f ||
        !Ui::nodeAt(Input::pointer()))
        return;
    const Vec3 pressed = CameraManager::QuillCamera()->screenRay(Input::pointer()).origin;
    if (!soulSkillCtrlBg->localRect().contains(Vec2(soulSkillCtrlBg->node()->toLocal(pressed))))
        ClickSoulSkillCenter();
}

Routine RotaryContrillers::CheckSoulSkillCanPlay()
{
    const auto isReady = [](const Ref<RotaryButton>& button) {
        // SetCDFillAMount shows the countdown label only while a cool-down is drawn, so an
        // inactive label counts as ready.
        return button->node()->active() && !button->objLock->active() &&
               !button->labelCountDown->node()->active();
    };
    for (;;) {
        soulSkillEffGo->setActive(
            std::ranges::any_of(ButtonTrans.view().subspan(firstSoulButton), isReady));
        co_await seconds(0.5);
    }
}

void RotaryContrillers::ResetSoulSkill()
{
    if (std::exchange(showSoulSkill, false)) {
        // Tweens left running would overwrite the scale and alpha set below.
        Tweens::kill(soulSkillPanel);
        Tweens::kill(jobSkillPanelWidget);
        soulSkillPanel->setLocalScale(soulPanelClosed);
        jobSkillPanelWidget->setAlpha(1);
        soulWheelTurned(false);
    }
    SkillUtil::playerSoulSkillDict.clear();
    ModelManager::Get<LogicLibrary::PetSystemLogic>()->playerSkillDict.clear();
    // showSoulSkill is already false here, so this updates what is visible without toggling the
    // wheel again.
    showSoulSkillsIfAny();
}

void RotaryContrillers::TabClickPlayer()
{
    chooseNextTarget(InterGhost::GHOST_TYPE_PLAYER);
}

void RotaryContrillers::TabClickMonster()
{
    chooseNextTarget(InterGhost::GHOST_TYPE_MONSTER);
}

void RotaryContrillers::ClickMountUp()
{
    if (DisplayMap::mTarget && CheckMountButtonState())
        MountSwitch::toggle();
}

bool RotaryContrillers::CheckMountButtonState()
{
    return MountSwitch::isAllowed();
}

void RotaryContrillers::ChangeJoyDir()
{
    JoyDir = JoyDir == Dir::Left ? Dir::Right : Dir::Left;
    if (OperationPanelData::Instance)
        OperationPanelData::Instance->Reversal(JoyDir == Dir::Left);
}

// The tabs for players and monsters lie on a diagonal, which is mirrored together with the pad.
void RotarySlider::onPress(bool isDown)
{
    constexpr float leastSwipe = 100;
    constexpr int32_t players = InterGhost::GHOST_TYPE_PLAYER;
    constexpr int32_t monsters = InterGhost::GHOST_TYPE_MONSTER;
    // One row for each side of the pad and one column for each quarter of the circle; 0 marks a
    // quarter without a tab.
    constexpr int32_t kindByQuadrant[2][4] = {{players, 0, monsters, 0}, {0, monsters, 0, players}};

    const Vec2 point = Ui::currentTouch().position;
    if (isDown)
        startPos2 = point;
    const Vec2 swipe = point - startPos2;
    // A press has just set the start to the same point, so its swipe has no length and ends here;
    // it takes a release to get further.
    if (length(swipe) <= leastSwipe)
        return;
    // Brings the angle into the range from 0 to below 360, so the column stays between 0 and 3. A
    // swipe of (-90, -90) is about 127 long and points to -135 degrees, which becomes 225 and
    // column 2: monsters in the first row, nothing in the second.
    const float angle = std::fmod(std::atan2(swipe.y, swipe.x) / degrees + 360, 360.f);
    if (const int32_t kind = kindByQuadrant[int(RotaryContrillers::JoyDir)][int(angle / 90)])
        chooseNextTarget(kind);
}
