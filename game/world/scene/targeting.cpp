/*
 * Chooses and sets the hero's attack target as the player steps through those in range.
 * ChangeRangeTarget has sortTabCandidates split the candidates into playerList, slaveList and
 * monsterList, leaving out those that mRangeMapPlayerList remembers from earlier presses, then
 * picks one and adds it to that memory. CheckAttackModle and the group and team tests decide who
 * may be a candidate. The three lists live for one press, the memory for a round.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

static constexpr int32_t mRangeType[] = {
    InterGhost::GHOST_TYPE_PLAYER, InterGhost::GHOST_TYPE_MONSTER, InterGhost::GHOST_TYPE_SLAVE};

static bool isTargetType(const Ref<DisplayPixesObject>& object)
{
    return object && std::ranges::count(mRangeType, object->mObjectType) > 0;
}

static bool isGuildMate(const InterGhost& own, const InterGhost& other)
{
    constexpr int32_t member = 102;
    // The name must not be empty, or two characters without a guild could pass as mates. A title
    // of 101 on either side is not enough.
    return !own.mGuildName.empty() && own.mGuildName == other.mGuildName &&
           own.mGuildTitle >= member && other.mGuildTitle >= member;
}

static float pixelsFromHero(const Ref<Player3D>& figure)
{
    const Player3DMain& hero = *DisplayMap::mTarget;
    return length(Vec2{float(figure->mPixelPositionX() - hero.mPixelPositionX()),
                       float(figure->mPixelPositionY() - hero.mPixelPositionY())});
}

// Each press selects the next target in range: first the players, then pets, then monsters, with a
// boss before the others.
void DisplayGround::ChangeRangeTarget(int32_t)
{
    if (!DisplayMap::mLayerMid || !DisplayMap::mTarget)
        return;
    // This call fills the three lists, so it has to come before they are read. The fallback counts
    // only when all three are empty, when nobody in range is still waiting.
    const Ref<Player3D> fallback = sortTabCandidates();
    const Ref<Player3D> boss = TryGetBoss(monsterList);
    const Ref<Player3D> chosen = !playerList.empty()    ? GetNearTarget(playerList)
                                 : !slaveList.empty()   ? GetNearTarget(slaveList)
                                 : boss                 ? boss
                                 : !monsterList.empty() ? GetNearTarget(monsterList)
                                                        : fallback;
    if (chosen) {
        if (chosen == boss || chosen->mObjectType != InterGhost::GHOST_TYPE_MONSTER)
            MsgDispatch::SendMsg(LocalMsgType::OPEN_OTHER_PANEL, chosen->mParam);
        SetAttackTarget(chosen);
        mRangeMapPlayerList.set(chosen->mParam, chosen);
    }
    // Looks at the target the hero holds now, not at chosen, so an earlier target that is still
    // held keeps the alert away.
    if (!isTargetType(DisplayMap::mTarget->AttackTarget()))
        Global::Alert("D_G_10536", true);
    // Counts the lists, so it has to run before they are emptied.
    ResetmRangMapPlayerList();
    for (const auto* waiting : {&playerList, &slaveList, &monsterList})
        waiting->clear();
}

bool DisplayGround::CheckAttackModle(const Ref<Player3D>& target)
{
    const Ref<InterGhost> other = world::record(target->mParam);
    // No record means no attack; isInTabRange relies on this when it uses the record unchecked.
    if (!other)
        return false;
    switch (world::self()->mAttackMode) {
    case AttackMode::team: return !IsSameGroup(other);
    case AttackMode::guild: return !isGuildMate(*world::self(), *other);
    case AttackMode::evil:
        return target->mObjectType != InterGhost::GHOST_TYPE_PLAYER ||
               other->mPKValue >= AttackMode::evilFrom;
    case AttackMode::camp: return !IsSameTeamID(other) || other->mTeamName.empty();
    default: return true;
    }
}

void DisplayGround::SetAttackTarget(const Ref<Player3D>& target)
{
    DisplayMap::mTarget->setAttackTarget(target);
    DisplayMap::setMLastFindTargetName(target->mUniqueID);
    DisplayMap::mLastFindTargetID = target->mParam;
    target->SetHP(target->mCurHp, target->mMaxHp);
}

bool DisplayGround::CheckPlayerMap(int32_t Range_x, int32_t Range_y, int32_t Player_x,
                                   int32_t Player_y)
{
    const Player3DMain& hero = *DisplayMap::mTarget;
    // Tests a rectangle around the hero, with its edge outside: at range 10, a point exactly ten
    // cells away fails.
    return std::abs(int64_t(Player_x) - hero.mPixelPositionX()) < int64_t(Range_x) * mCellWidth &&
           std::abs(int64_t(Player_y) - hero.mPixelPositionY()) < int64_t(Range_y) * mCellHeight;
}

bool DisplayGround::IsSameGroup(const Ref<DisplayPixesObject>& target)
{
    return IsSameGroup(world::record(target->mParam));
}

bool DisplayGround::IsSameGroup(const Ref<InterGhost>& ghost)
{
    // An ID of 0 means no group, so two characters without one do not count as the same group.
    return ghost && ghost->mGroupID > 0 && ghost->mGroupID == world::self()->mGroupID;
}

bool DisplayGround::IsSameTeamID(const Ref<DisplayPixesObject>& target)
{
    return IsSameTeamID(world::record(target->mParam));
}

bool DisplayGround::IsSameTeamID(const Ref<InterGhost>& ghost)
{
    return ghost && ghost->mTeamID > 0 && ghost->mTeamID == world::self()->mTeamID;
}

bool DisplayGround::isInMap(int32_t, int32_t)
{
    return true;
}

bool DisplayGround::isInTabRange(const Ref<Player3D>& figure, int32_t range)
{
    // The type test comes first because it also turns down null, which a failed cast hands in.
    if (!isTargetType(figure) || figure->mIsMainSlave || !CheckAttackModle(figure) ||
        !CheckPlayerMap(range, range, figure->mPixelPositionX() + 24,
                        figure->mPixelPositionY() - 32) ||
        figure->IsState(Player3DAnimator::STATE_DIE))
        return false;
    const Ref<InterGhost> record = world::record(figure->mParam);
    const Ref<Player3D> owner = world::model(uint32_t(record->mOwnerID));  // only pets have one
    // Players have passed by now. Others still drop out if they are special monsters, share the
    // hero's group or team, or belong to an owner whom the attack mode spares.
    return figure->mObjectType == InterGhost::GHOST_TYPE_PLAYER ||
           !(record->mSpecialMonster || IsSameGroup(record) || IsSameTeamID(record) ||
             (owner && !CheckAttackModle(owner)));
}

// Fills the lists of those that wait for their turn, and forgets those that are no candidates any
// more. Returns the oldest candidate, with which a new round begins.
Ref<Player3D> DisplayGround::sortTabCandidates()
{
    const int32_t range = BQUtil::ParseInt(Global::GetGlobalConfig("sb_fanwei_qiehuan"));
    const auto hadTurn = std::exchange(mRangeMapPlayerList, {});
    // Reverses a copy, so that the layer's own list keeps its order.
    const List<Ref<DisplayPixesObject>> objects = DisplayMap::mLayerMid->mObjs.clone();
    objects.reverse();
    Ref<Player3D> oldest;
    for (const Ref<DisplayPixesObject>& object : objects) {
        const Ref<Player3D> figure = object.as<Player3D>();
        if (!isInTabRange(figure, range))
            continue;
        // Overwritten with each candidate, so it ends as the one that comes first in mObjs.
        oldest = figure;
        if (hadTurn.has(figure->mParam))
            mRangeMapPlayerList.set(figure->mParam, figure);
        else if (figure->mObjectType == InterGhost::GHOST_TYPE_PLAYER)
            playerList.add(figure);
        else if (figure->mObjectType == InterGhost::GHOST_TYPE_SLAVE)
            slaveList.add(figure);
        else
            monsterList.add(figure);
    }
    return oldest;
}

Ref<Player3D> DisplayGround::GetNearTarget(const List<Ref<Player3D>>& list)
{
    // The list must not be empty. On a tie the first entry stays, and among the others the later
    // one wins.
    Ref<Player3D> nearest = list[0];
    for (int32_t i = list.size() - 1; i > 0; --i)
        if (pixelsFromHero(list[i]) < pixelsFromHero(nearest))
            nearest = list[i];
    return nearest;
}

Ref<Player3D> DisplayGround::TryGetBoss(const List<Ref<Player3D>>& list)
{
    // Takes the first in the list, not the nearest. Just the lowest bit of mTeXiao counts: 5 marks
    // a boss, 4 does not.
    for (const Ref<Player3D>& figure : list)
        if (const Ref<InterGhost> record = world::record(figure->mParam);
            record && figure->mObjectType == InterGhost::GHOST_TYPE_MONSTER &&
            (record->mTeXiao & 1))
            return figure;
    return nullptr;
}

void DisplayGround::ResetmRangMapPlayerList()
{
    // With one left, that one was just chosen and the round is over. Given players A and B, the
    // first press takes one and remembers it, the second takes the other and clears the memory,
    // and the third chooses between both again.
    if (playerList.size() + slaveList.size() + monsterList.size() <= 1)
        mRangeMapPlayerList.clear();
}
