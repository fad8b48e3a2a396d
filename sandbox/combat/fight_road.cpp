/*
 * Leads a fighter through single blows, skills, auto-combat and his own death, on the real client
 * and server together. The scenes share one hero, so each starts with the health, silver and
 * potions that the one before has left, and notes the amounts it will compare. Fights don't run to
 * a timetable, so the steps wait for a state of the hero or the map, and taps are repeated until
 * they take effect. Pictures of hits are timed from the moment a damage number appears.
 */
#include "sandbox/combat/fight_road.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "combat/damage_text/rising_text.h"
#include "combat/revival/less_life_warn.h"
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "core/global.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world.h"
#include "sandbox/world/map_server.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t battleFury = 13001, smallPotion = 10045;

Player3DMain& fightingHero()
{
    return *DisplayMap::mTarget;
}

bool hasJustHit()
{
    // A number counts only while it is drawn at more than 1.8 times its size, so that smaller ones
    // left from earlier blows aren't taken for a new hit.
    return std::ranges::any_of(
        Global::uiMsgReceive->combatSkillTipPanel->allBelow<RisingText>().view(),
        [](const auto& text) {
            using Kind = FightLabelManager::LabelType;
            return (text->labelType == Kind::otherCutHp || text->labelType == Kind::crit) &&
                   text->node()->localScale().x > 1.8f;
        });
}

int32_t livingWolves()
{
    constexpr int32_t wolf = 2001;
    // This counts the wolves that the client knows of on its map, without those lying dead.
    return int32_t(
        std::ranges::count_if(world::map()->mGhosts.values().view(), [](const auto& one) {
            return one->mMonsterTypeID == wolf && !one->mDead;
        }));
}

}

Routine FightRoad::travel()
{
    co_await enterAsFighter();
    co_await goTo("cave", 15, 31);
    co_await strikeThreeBlows();
    co_await castEachSkill();
    co_await goTo("field", 47, 28);
    co_await fightByHimself();
    co_await goTo("cave", 30, 45);
    co_await fallAndRise();
}

Routine FightRoad::enterAsFighter()
{
    constexpr int32_t proposedServer = 5, allSkillsFrom = 15;
    World::signInAs(LoginServer::veteranAccount);
    co_await reachLogin();
    // The role is a copy, so the raised level takes effect only through the update, which must
    // come before start() takes him into the game.
    Role role = *world().game->createVeteran({.account = LoginServer::veteranAccount,
                                              .name = "凌霜",
                                              .server = proposedServer,
                                              .job = job(),
                                              .gender = 200 + job() % 2});
    role.level = allSkillsFrom;
    world().game->accounts().update(role);
    co_await start();
    co_await arrive();
}

Routine FightRoad::strikeThreeBlows()
{
    co_await tap("Monsters");
    // Blows need a target, so this waits until the tap has given him one.
    co_await expect("a target", [] { return bool(fightingHero().AttackTarget()); });
    co_await picture("target");
    // Each blow has its own animation state, and the loop waits for them in order. Seeing all
    // three shows that the taps join into a chain.
    for (const int32_t blow : {Player3DAnimator::STATE_ATTACK, Player3DAnimator::STATE_ATTACK2,
                               Player3DAnimator::STATE_ATTACK3})
        co_await tapUntil("NeedHide/Attack", [&] { return fightingHero().IsState(blow); });
    co_await pictureOfHit("third-blow");
    co_await expect("the golem's answer",
                    [] { return world::self()->mHp < world::self()->mMaxHp; });
    co_await seconds(0.2);
    co_await endOfFrame();
    savePicture("struck");
}

Routine FightRoad::castEachSkill()
{
    // The silver is noted before the first skill, as a golem may fall to any of the four.
    const int32_t gold = world::self()->mGold;
    for (int32_t button = 1; button <= 4; ++button) {
        // The skills of the buttons follow the default one with a gap: if that is 100, button 1
        // casts 103 and button 4 casts 106.
        const int32_t skill = SkillUtil::GetDefaultSkill() + 2 + button;
        co_await expect("the end of the last skill",
                        [] { return fightingHero().CanAnimatorMove(); });
        co_await seconds(0.5);
        // The cooldown shows that the skill was really cast; a tap that only makes the hero walk
        // doesn't start it.
        co_await tapUntil(fmt::format("Skill{}", button),
                          [&] { return SkillCDManager::Instance->IsCDIng(skill); });
        co_await pictureOfHit(fmt::format("skill-{}", button));
    }
    const auto fury = [] {
        // The status is missing before the buff begins and after it ends, and both count as 0
        // seconds.
        const Ref<InterMsg::InterStatus> status = world::self()->mStatus.get(battleFury);
        return status ? status->dura : 0;
    };
    co_await expect("the buff", [&] { return fury() > 0; }, 1);
    // On this map the hero picks up all drops by himself.
    co_await expect("a golem's silver", [&] { return world::self()->mGold > gold; }, 2);
    co_await see("buffword");
    co_await tap("buffBtn");
    // The text holds the seconds left, so this step passes only while the buff has two seconds to
    // run.
    co_await see("buffitem/label1", "战意   2秒");
    co_await picture("fury");
    co_await expect("the end of the buff", [&] { return fury() == 0; }, 10);
    co_await seeGone("bufficon");
}

Routine FightRoad::fightByHimself()
{
    // This is a reference to the server's own state, so the checks below see each change, while
    // the two counts stay as they were before the fight.
    const Belongings& owned = player().role->state<Belongings>();
    const int64_t gold = owned.count(ItemType::gold), potions = owned.count(smallPotion);
    // Healing comes first, so that losing half the maximum leaves him about half, whatever the
    // golems have cost him. That gives auto-combat a reason to drink.
    part<HealthServer>().heal(player(), INT32_MAX, 0);
    part<HealthServer>().hurt(player(), world::self()->mMaxHp / 2, "");
    co_await tap("objHookButton");
    co_await expect("a potion drunk", [&] { return owned.count(smallPotion) < potions; });
    co_await pictureOfHit("auto-combat");
    // One wolf may be left, so the wait doesn't hang on the last of the pack.
    co_await expect("the end of the pack", [] { return livingWolves() <= 1; }, 60);
    co_await expect("silver picked up", [&] { return owned.count(ItemType::gold) > gold; });
    // The same button ends auto-combat, which would otherwise go on into the next scene.
    co_await tap("objHookButton");
    co_await expect(
        "the end of auto-combat", [] { return !HookController::instance->mIsHooking; }, 1);
}

Routine FightRoad::fallAndRise()
{
    // The cast opens the fight with the boss; from then on the hero isn't steered and just loses
    // health.
    co_await tapUntil("Skill1",
                      [] { return fightingHero().IsState(Player3DAnimator::STATE_SKILL1); });
    co_await pictureOfHit("boss");
    co_await expect(
        "the red shine",
        [] { return Global::uiMsgReceive->_LessLifeWarn->mLessLifeWarnPanel->alpha() > 0.8f; },
        120);
    // The picture is taken in the same frame in which the shine was found strong, before it can
    // fade.
    co_await endOfFrame();
    savePicture("low-health");
    co_await expect("the hero's death", [] { return fightingHero().isDie; }, 120);
    co_await see("countdownFont", "(58)");
    co_await picture("fallen");
    co_await tap("回城复活");
    // The revival counts only when all has come together: he is alive, within one cell of (10,
    // 10), and at full health.
    co_await expect("his revival at the entrance", [] {
        return !fightingHero().isDie && fightingHero().isWithin(1, 10, 10) &&
               world::self()->mHp == world::self()->mMaxHp;
    });
    co_await picture("risen");
}

// Taps the button until the cast has begun. The first tap may only lead the hero to where a monster
// was.
Routine FightRoad::tapUntil(Text button, std::function<bool()> hasBegun)
{
    // The button and the check are taken by value, so they live as long as this routine, even when
    // the caller passes a temporary.
    RoutineHandle tapping;
    co_await expect("a cast by " + button, [&] {
        // The check comes before any tap, so no further tap follows once the cast has begun.
        if (hasBegun())
            return true;
        // One tap runs at a time, and none starts while the hero is finding his way, as it could
        // disturb the walk that brings him into reach.
        if (!tapping.running() && !fightingHero().mFinding)
            tapping = startRoutine(tap(button));
        return false;
    });
}

Routine FightRoad::pictureOfHit(Text name)
{
    co_await expect("a rising number", hasJustHit, 10);
    // The short wait lets the number and the blow's effect unfold, and the picture is then taken
    // at the end of a frame.
    co_await seconds(0.14);
    co_await endOfFrame();
    savePicture(name);
}

}
