/*
 * Finds the hero's target in three steps. The attack mode gives the name of a filter, FilterList
 * sieves the objects of the map's middle layer with it, and the distance decides among those left.
 * Filters are called by name through the registry, so a new mode needs both a name in GetFilter
 * and a method registered under it. The static beyondReach and looksForAnother carry over between
 * searches and belong to no single finder.
 */
#include "combat/targets/attack_target_finder.h"

#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "engine/reflection/registry.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/setting3d_static.h"
#include "tasks/model/task_x_def.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

bool isMonster(const Ref<Player3D>& actor)
{
    return actor->mObjectType == InterGhost::GHOST_TYPE_MONSTER;
}

// Returns the kind of monster that the hero fights for a task. It is empty while he fights for
// himself.
Text targetOfTask()
{
    const Ref<InterMsg::InterTask> task = world::self()->mTasks.get(DisplayMap::mIsDoingTaskID);
    return task && DisplayMap::mAutoFightState == DisplayMap::fightingTarget
               ? DisplayGround::GetTaskXDef(task->mTaskID, task->mState)->t_target
               : Text();
}

// In an arena the foes are monsters that have a job, like players.
bool isFairGame(const Ref<Player3D>& actor, bool isArena)
{
    // Outside an arena every monster is a foe, while in one those without a job are passed over.
    // Anything that is neither monster nor player is no foe, and nobody is attacked while he sits.
    const bool isFoe = isMonster(actor) ? !isArena || actor->mGhostJob != 0
                                        : actor->mObjectType == InterGhost::GHOST_TYPE_PLAYER;
    return isFoe && !actor->IsState(Player3DAnimator::STATE_SITDOWN);
}

}

AttackTargetFinder::AttackTargetFinder(const Ref<Player3DMain>& hero) : playerMain(hero) {}

bool AttackTargetFinder::isSafePlayer(const DisplayPixesObject& target)
{
    return target.mObjectType == InterGhost::GHOST_TYPE_PLAYER &&
           world::isSafe(target.mLogicPositionX, target.mLogicPositionY);
}

Ref<Player3D> AttackTargetFinder::FindNearestTarget()
{
    const Text filter = GetFilter();
    if (filter.empty())
        return nullptr;
    const List<Ref<Player3D>> foes = FilterList(filter);
    if (foes.empty())
        return nullptr;
    const Text wanted = targetOfTask();
    const auto isOther = [&](const Ref<Player3D>& foe) { return foe->mUniqueID != wanted; };
    // The others are dropped only if at least one foe is the wanted one. Otherwise the list would
    // become empty, and the hero takes the nearest of all foes instead.
    if (!wanted.empty() && !std::ranges::all_of(foes.view(), isOther))
        foes.removeIf(isOther);
    // Each distance has the same index as its foe, so the list must be filled after the removal
    // above. The early return for an empty list ensures that there is a smallest one.
    List<float> distances;
    for (const Ref<Player3D>& foe : foes)
        distances.add(Player3DMoveUtil::CalDistance(foe, playerMain));
    return foes[Player3DMoveUtil::FindMinIndex(distances)];
}

Text AttackTargetFinder::GetFilter()
{
    switch (world::self()->mAttackMode) {
    case AttackMode::everybody: return "AllFilter";
    case AttackMode::peace: return "PeaceFilter";
    case AttackMode::team: return "TeamFilter";
    case AttackMode::guild: return "GuildFilter";
    case AttackMode::evil: return "EvilFilter";
    case AttackMode::camp: return "CampFilter";
    default: return {};
    }
}

List<Ref<Player3D>> AttackTargetFinder::FilterList(const Text& filter)
{
    const bool isSafe = world::isSafe(playerMain->mLogicPositionX, playerMain->mLogicPositionY);
    const bool isArena = IsArenaMap();
    // Bosses are spared only while the hero is hooking, so a boss can still be chosen when he
    // fights for a task.
    const bool sparesBosses =
        Setting3DStatic::avoidBoss && DisplayMap::mAutoFightState == DisplayMap::hooking;
    List<Ref<Player3D>> foes;
    for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs) {
        const auto actor = object.as<Player3D>();
        // The null test must come first, as the layer also holds objects that aren't actors. From
        // a safe square the hero may aim only at monsters, and isFairGame isn't asked. Players on
        // safe squares are left out wherever he stands. The filter of the attack mode runs last,
        // on those who passed the rest.
        if (actor && !actor->isDie && !(looksForAnother && beyondReach.contains(actor)) &&
            (isSafe ? isMonster(actor) : isFairGame(actor, isArena)) && !isSafePlayer(*actor) &&
            DisplayGround::isInMap(actor->mPixelPositionX(), actor->mPixelPositionY()) &&
            !(sparesBosses && actor->IsBoss()) && passes(filter, actor))
            foes.add(actor);
    }
    return foes;
}

bool AttackTargetFinder::passes(const Text& filter, const Ref<Player3D>& other)
{
    // The actor travels as a Value and the answer comes back as one, so each filter must take one
    // actor and return a bool.
    return Registry::call(*this, filter, {{Value(other)}}).to<bool>();
}

bool AttackTargetFinder::AllFilter(const Ref<Player3D>&)
{
    return true;
}

bool AttackTargetFinder::PeaceFilter(const Ref<Player3D>& other)
{
    // In peace no player passes, and monsters of the hero's own group or team are spared too.
    return isMonster(other) && TeamFilter(other) && CampFilter(other);
}

bool AttackTargetFinder::TeamFilter(const Ref<Player3D>& other)
{
    return !DisplayGround::IsSameGroup(Ref<DisplayPixesObject>(other));
}

bool AttackTargetFinder::GuildFilter(const Ref<Player3D>& other)
{
    const Text own = GetGuildName(playerMain);
    // Without the test for an empty name, a hero and a player who both have no guild would count
    // as members of the same one.
    return isMonster(other) || own.empty() || own != GetGuildName(other);
}

bool AttackTargetFinder::EvilFilter(const Ref<Player3D>& other)
{
    const Ref<InterGhost> record = other->record();
    // The limit itself already counts as evil. A player without a record is left alone, as nothing
    // shows his PK value.
    return isMonster(other) || (record && record->mPKValue >= AttackMode::evilFrom);
}

bool AttackTargetFinder::CampFilter(const Ref<Player3D>& other)
{
    return !DisplayGround::IsSameTeamID(Ref<DisplayPixesObject>(other));
}

Text AttackTargetFinder::GetGuildName(const Ref<Player3D>& player)
{
    const Ref<InterGhost> record = player->record();
    return record ? record->mGuildName : Text();
}

bool AttackTargetFinder::IsArenaMap()
{
    return world::mapId() == "jjc";
}

bool AttackTargetFinder::IsBossMap()
{
    constexpr std::string_view bossMaps[] = {"bjxc", "ljhy", "wgbc", "tly",
                                             "blpy", "jydy", "hfzz", "cyhm"};
    return std::ranges::count(bossMaps, world::mapId()) > 0;
}
