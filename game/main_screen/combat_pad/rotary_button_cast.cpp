/*
 * Takes a click, a key, a hotkey or a held button to a cast on a target or on a free cell. All of
 * them end in ClickHander, which checks the lock, the hero, his target and the skill's readiness
 * in turn and then picks whom to hit. If that target is in range the cast is built at once;
 * otherwise the hero walks, and OnGoToEnd sends the click through ClickHander again. The steps
 * share the hero's attack target, and several of them change it. The finished cast goes to one of
 * the hero's methods, chosen by skillTypeNumber.
 */
#include "actors/actor/player3d_move_util.h"
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "actors/sitting/sitting.h"
#include "actors/skill_effects/skill_cast.h"
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"
#include "main_screen/combat_pad/rotary_button.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "protocol/records/character.h"
#include "tables/skilldefDB.h"
#include "tasks/dialogue/dialogue_owner.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

// The keys on a PC, by the button's skillTypeNumber.
constexpr struct {
    // The attack has no keypad key, so F fills both columns. The jump has no key at all; its row
    // keeps the later ones at the right index.
    Key key, keypad;
} buttonKeys[] = {
    {Key::F, Key::F},
    {Key::Alpha1, Key::Keypad1},
    {Key::Alpha2, Key::Keypad2},
    {Key::Alpha3, Key::Keypad3},
    {Key::Alpha4, Key::Keypad4},
    {Key::None, Key::None},
    {Key::Alpha5, Key::Keypad5},
};

void promptAttackMode(int32_t skill)
{
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->AttackModePrompt(skill);
}

// Returns false so that a check can show its reason and fail in one expression.
bool refuseCast(const char* reason)
{
    Global::Alert(reason, true);
    return false;
}

bool isNoFoe(const Ref<DisplayPixesObject>& target)
{
    return target && (target->mObjectType == InterGhost::GHOST_TYPE_NPC ||
                      target->mObjectType == InterGhost::GHOST_TYPE_PLANT);
}

// Ends gathering and talking before a cast, or the NPC or plant would stay the hero's target.
void turnToTheFight()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    const Ref<ToolsPlantLoader> gatherer = DisplayMap::mPlantLoading;
    if (gatherer && gatherer->mShowLoading)
        gatherer->StopLoading();
    if (hero->mIsCollect)
        hero->EndCollect();
    // Drops the destination only if gathering was under way, so that of an ordinary walk is kept.
    if (std::exchange(DisplayMap::mIsCollecting, false))
        DisplayMap::forgetDestination();
    if (isNoFoe(hero->AttackTarget())) {
        Global::mGameMsgReceive->NpcTalkOver();
        hero->setAttackTarget(nullptr);
    }
}

}

void RotaryButton::onClick()
{
    PlayEffect();
    ClickHander();
}

void RotaryButton::onPress(bool isDown)
{
    if (isRepeatButton)
        PrivateOnPress(isDown);
}

void RotaryButton::PrivateOnPress(bool isDown)
{
    Downing = isDown;
    // Touches are counted once, at the press: another finger already on the screen prevents the
    // repeat, while a mouse press without touches allows it.
    DownMode = isDown && Input::touches().size() <= 1;
    _time = 0;
}

// Unscaled time keeps the rhythm when the game's time is slowed. The timer restarts from 0 without
// a remainder: with frames of 0.15 s it reaches 0.3 s at the second frame, clicks, and stands at
// 0.15 s again after the third.
void RotaryButton::repeatWhileHeld()
{
    if (!isRepeatButton || !DownMode)
        return;
    _time += Clock::unscaledFrameTime();
    if (_time + Clock::tolerance < repeatSeconds)
        return;
    _time = 0;
    ClickHander();
}

bool RotaryButton::isKeyDown() const
{
    const bool isWriting = TextEntry::awaitedAt() || UIManager::IsPanelDisplay("numkeyboard");
    // The conversion turns a negative number into a huge one, so a single comparison keeps the
    // index inside the table.
    if (isWriting || !DisplayMap::mTarget || size_t(skillTypeNumber) >= std::size(buttonKeys))
        return false;
    const auto [key, keypad] = buttonKeys[skillTypeNumber];
    return key != Key::None && (Input::keyDown(key) || Input::keyDown(keypad));
}

// The god skill has the same number as the potion's hotkey, so it doesn't hear hotkeys.
void RotaryButton::OnVMHotkeyClick(int32_t kind)
{
    if (kind == skillTypeNumber && !isGodSkill)
        ClickHander();
}

void RotaryButton::OnGoToEnd()
{
    constexpr int32_t nextTo = 2;
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    // The exchange clears the plan even if the hero stopped elsewhere, so a later arrival can't
    // set off an old cast.
    if (std::exchange(prepareSkill, false) && hero &&
        hero->isWithin(nextTo, toInt(castingCell.x), toInt(castingCell.y)))
        ClickHander();
}

// The order matters. heroMayCast makes sure that the hero exists, which the later steps take for
// granted. checkTarget drops a dead target before chooseTarget looks for another. turnToTheFight
// waits until the cast is allowed, so a refused click leaves gathering and talking alone. Sitting,
// however, ends even if the button is locked.
void RotaryButton::ClickHander()
{
    if (DisplayMap::mIsSitting)
        SittingData::CanelSitting();
    if (objLock->active() || !heroMayCast())
        return;
    DisplayMap::mIsCrossAuto = false;
    if (!checkTarget() || !isReady())
        return;
    turnToTheFight();

    const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(ButtonID, -1);
    // A missing skill row, a skill without automatic selection and a search without result all
    // lead to a cast on a free cell.
    if (const Ref<Player3D> target = skill ? chooseTarget(*skill) : nullptr)
        castAt(target, skill->_t_range_limit);
    else
        SkillToEmpty();
}

bool RotaryButton::heroMayCast() const
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || !Global::mInterClient || DisplayMap::IsMapLimitUseSkill(true))
        return false;
    if (hero->IsWeddingPartyMode(true) || hero->IsWeddingPartyFollowMode(true) ||
        hero->IsDoubleMountFollow(true))
        return false;
    // A combo skill is let through even while the animator forbids moving.
    if (!hero->CanAnimatorMove() && !hero->IsComboSkill())
        return false;
    // The buffs are checked by the kind of skill on the button, not by skillTypeNumber.
    if ((SkillUtil::IsSkill(ButtonID) && !hero->CanBuffSkill()) ||
        (SkillUtil::IsAttack(ButtonID) && !hero->CanBuffAttack()) ||
        (SkillUtil::IsJump(ButtonID) && !hero->CanBuffJump()))
        return false;
    return DisplayMap::mFollowTargetID == 0 || refuseCast("R_B_11435");
}

// Returns false if the target forbids the cast, such as an ally, or an NPC during a talk. A dead
// target is dropped.
bool RotaryButton::checkTarget() const
{
    const Ref<DisplayPixesObject> target = DisplayMap::mTarget->AttackTarget();
    if (!target)
        return true;
    // Outside a talk an NPC or plant passes, since turnToTheFight will drop it as the target.
    if (isNoFoe(target))
        return !NpcTalkPanel::isTalking() && !DialogueOwner::isOpen();
    if (target->mObjectType == InterGhost::GHOST_TYPE_MONSTER &&
        (DisplayGround::IsSameGroup(target) || DisplayGround::IsSameTeamID(target)))
        return false;
    if (target->isDie)
        DisplayMap::mTarget->setAttackTarget(nullptr);
    return true;
}

bool RotaryButton::isReady() const
{
    if (!DisplayMap::mTarget->CanUseSkill())
        return false;
    if (!SkillUtil::IsEnoughMp(ButtonID))
        return refuseCast("R_B_11436");
    // Asks the manager, which EnterCD informs, and not mCDBegin, which belongs to this button's
    // display.
    return !SkillCDManager::Instance->IsCDIng(ButtonID) || refuseCast("R_B_11437");
}

// A skill without automatic selection gets null even when the hero has a target. Skills with
// _t_target 1 or 2 are cast on the hero himself. The others use his current target or else the
// nearest one, which then stays selected although this method is const.
Ref<Player3D> RotaryButton::chooseTarget(const skilldefDB& skill) const
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (skill._t_auto_select_target == 0)
        return nullptr;
    if (skill._t_target == 1 || skill._t_target == 2)
        return hero;
    if (!hero->AttackTarget())
        if (const Ref<Player3D> nearest = hero->FindNearestTarget())
            hero->setAttackTarget(world::object(nearest->mParam));
    return hero->AttackTarget().as<Player3D>();
}

void RotaryButton::castAt(const Ref<Player3D>& target, int32_t range)
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    const int32_t x = target->mLogicPositionX, y = target->mLogicPositionY;
    if (SkillUtil::IsInDistanceRange(hero->mLogicPositionX, hero->mLogicPositionY, x, y, range)) {
        // UseSkill copies the hero's angle into the cast, so he turns to the target first.
        hero->TurnLook({target->GetRealX(), target->GetTransformZ()});
        promptAttackMode(ButtonID);
        return UseSkill(x, y, target->mParam);
    }
    DisplayMap::forgetDestination();  // an earlier destination would take the target's place
    castingCell = Player3DMoveUtil::LongDistanceAttackPointHandle(x, y, hero, range, range);
    hero->AutoGotoLogic(toInt(castingCell.x), toInt(castingCell.y), 0);
    // Only the intention is kept. On arrival ClickHander repeats its checks and chooses the target
    // anew, so one that has moved out of range starts another walk.
    prepareSkill = true;
}

void RotaryButton::SkillToEmpty()
{
    promptAttackMode(ButtonID);
    const Vec2 cell = GetEmptyPoint();
    UseSkill(toInt(cell.x), toInt(cell.y), 0);
}

// Each step goes one cell further along the axis that the hero faces most.
Vec2 RotaryButton::GetEmptyPoint() const
{
    constexpr double radians = 3.14 / 180;
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(ButtonID, -1);
    const int32_t facing = hero->GetAngleForServer();
    // The angle to the nearest axis, from 0 to 45 degrees: facing 120 gives 30, and facing 75
    // gives 15.
    const int32_t offAxis = std::min(facing % 90, 90 - facing % 90);
    const int32_t fromX = hero->mLogicPositionX, fromY = hero->mLogicPositionY;

    // Stays the hero's own cell if there is no skill row or if the first step is already blocked.
    Vec2 farthest{float(fromX), float(fromY)};
    for (int32_t step = 1; skill && step <= skill->_t_range_limit; ++step) {
        // A slanting line must be longer to gain a whole cell. Facing 45 at step 2, 2 / cos 45 is
        // 2.83, rounded to 3; 3 * 0.71 is 2.12, so the cell lies 2 away along both axes.
        const double length = std::nearbyint(step / std::cos(offAxis * radians));
        const int32_t x = toInt(std::nearbyint(fromX + std::cos(facing * radians) * length));
        const int32_t y = toInt(std::nearbyint(fromY + std::sin(facing * radians) * length));
        // Stops at the first obstacle, so a free cell behind it is not chosen.
        if (!DisplayMap::IsValidLogic(x, y) || DisplayMap::GetBlockLogic(x, y) > 0 ||
            hero->CheckIfBlockArea(x, y))
            break;
        farthest = {float(x), float(y)};
    }
    return farthest;
}

void RotaryButton::UseSkill(int32_t targetX, int32_t targetY, uint32_t targetParam)
{
    const auto cast = make<UseSkillParam>();
    cast->skillType = ButtonID;
    cast->job = world::self()->mJob;
    cast->gender = world::self()->mGender;
    cast->targetX = targetX;
    cast->targetY = targetY;
    // 0 when the cast goes to a free cell; then only the coordinates say where.
    cast->targetParam = targetParam;
    cast->angle = DisplayMap::mTarget->GetAngleForServer();
    cast->eff = make<Eff>();
    cast->eff->ownerID = DisplayMap::mTarget->mParam;
    cast->eff->paramID = targetParam;
    cast->eff->emptyX = targetX;
    cast->eff->emptyY = targetY;
    cast->eff->godSkillAppearType = godSkillLook();
    PlayEffectAndAttack(cast);
}

void RotaryButton::PlayEffectAndAttack(const Ref<UseSkillParam>& cast)
{
    Player3DMain& hero = *DisplayMap::mTarget;
    switch (skillTypeNumber) {
    case 0: return hero.PlayerAttack(ButtonID, cast);
    case 1: return hero.PlayerSkill1(cast);
    case 2: return hero.PlayerSkill2(cast);
    case 3: return hero.PlayerSkill3(cast);
    case 4: return hero.PlayerSkill4(cast);
    case 5: return hero.PlayerJump(cast);
    default: return hero.PlayerSkill5(cast);
    }
}
