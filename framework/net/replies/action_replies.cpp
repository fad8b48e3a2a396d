/*
 * Answers messages about movement, skills, injuries and health on the map. The table ties a
 * message id to an InterClient method or to a Raise that just names the fields. A method reads its
 * fields in wire order, often into locals and an event map at once, looks up the ghost by its id,
 * changes it and then dispatches the map, so that listeners find the record already changed.
 * Injuries take another path: they are put into mDelayMsg with the time at which they fall due.
 */
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"

using namespace InterMsg;

// The order inside a Raise is the order on the wire. Moving or dropping an entry would shift the
// fields after it.
static const Replies actionReplies = {
    {Id::cResWalk, &InterClient::onStep},
    {Id::cNotifyWalk, &InterClient::onWalk},
    {Id::cNotifyTurn, &InterClient::onTurn},
    {Id::cNotifyTriggerGhostItem, &InterClient::onTriggeredItem},
    {Id::cResUseSkill, Raise{{"skill_param", Int}, {"skill_type", Int}}},
    {Id::cNotifyUseSkill, &InterClient::onUseSkill},
    {Id::cNotifyBossUseSkill, Raise{{"srcId", Int}, {"skillTypeId", Int}, {"type", Int}}},
    {Id::cNotifyRelive, &InterClient::onRelive},
    {Id::cResPlayerStatusCollecting, Raise{{"src_id", Int}, {"plantID", Int}}},
    {Id::cResPPlayerStatusEndCollect, Raise{{"src_id", Int}}},
    {Id::S_C_OnLineMeditationStatusChange, &InterClient::onMeditation},
    {Id::S_C_TriggerJump, Raise{{"result", Int},
                                {"srcid", Int},
                                {"startX", Int},
                                {"startY", Int},
                                {"endX", Int},
                                {"endY", Int},
                                {"type", Int}}},
    {Id::cNotifyInjury, &InterClient::onInjury},
    {Id::cNotifyHPMPChange, &InterClient::onHealthChange},
    {Id::cNotifyForceMove, &InterClient::onForceMove},
    {Id::cNotifyFindRoadGotoNotify,
     Raise{{"map", String}, {"x", Int}, {"y", Int}, {"target", String}, {"walk", Int}}},
    {Id::cNotifyGroupOneWorldDirectFly,
     Raise{{"srcid", String}, {"newx", Int}, {"newy", Int}, {"dir", Int}}},
    {Id::cNotifySlaveState, Raise{Int}},
};

// Takes the server's answer to the hero's own step. The position goes straight into the hero, but
// listeners hear of it, as cResRun, only when mMoveStepRes has caught up with mMoveStep. With
// mMoveStep at 7, the answer 5 is stored without an event, and the answer 7 raises one.
void InterClient::onStep(ByteArray& msg)
{
    InterCharacter& hero = *mMainCharacter;
    const auto step = msg.read<int32_t>();
    // A negative step carries no step number, so the last answered one stays and the comparison
    // below uses that.
    if (step >= 0)
        mMoveStepRes = step;
    const ValueMap move = readFields(
        msg, {{"dir", &hero.mDir}, {"newy", &hero.mY}, {"newx", &hero.mX}, {"walkSpeedGap", Int}});
    if (mMoveStep != mMoveStepRes)  // the answer to a later step is still to come
        return;
    // Listeners can tell the two cases apart by the key: moveStep for a numbered step, srcid for a
    // negative one.
    if (step >= 0)
        move.set("moveStep", step);
    else
        move.set("srcid", hero.mID);
    dispatchMsg(Id::cResRun, move);
}

// Does nothing if the client holds no such ghost. The callers still dispatch their event then.
static void place(const Ref<InterGhost>& ghost, int32_t x, int32_t y, int32_t dir)
{
    if (!ghost)
        return;
    ghost->mX = x;
    ghost->mY = y;
    ghost->mDir = dir;
}

void InterClient::onWalk(ByteArray& msg)
{
    uint32_t id = 0;
    int32_t x = 0, y = 0, dir = 0;
    // The bare Int has no name: it is read only to get past it to walkSpeedGap.
    const ValueMap walk = readFields(
        msg,
        {{"newx", &x}, {"dir", &dir}, {"srcid", &id}, {"newy", &y}, Int, {"walkSpeedGap", Int}});
    place(ghost(id), x, y, dir);
    dispatchMsg(Id::cNotifyWalk, walk);
}

void InterClient::onTurn(ByteArray& msg)
{
    uint32_t id = 0;
    int32_t dir = 0;
    const ValueMap turn = readFields(msg, {{"srcid", &id}, {"dir", &dir}});
    if (const Ref<InterGhost> turned = ghost(id))
        turned->mDir = dir;
    dispatchMsg(Id::cNotifyTurn, turn);
}

void InterClient::onForceMove(ByteArray& msg)
{
    uint32_t id = 0;
    int32_t x = 0, y = 0, dir = 0;
    const ValueMap move = readFields(
        msg, {{"srcid", &id}, {"newx", &x}, {"newy", &y}, {"dir", &dir}, {"action", Int}});
    place(ghost(id), x, y, dir);
    dispatchMsg(Id::cNotifyForceMove, move);
}

// Takes the two numbers off the message and goes no further: no record changes and no event is
// raised.
void InterClient::onTriggeredItem(ByteArray& msg)
{
    readFields(msg, {UInt, UInt});
}

void InterClient::onUseSkill(ByteArray& msg)
{
    int32_t type = 0;
    const ValueMap use = readFields(msg, {{"srcid", UInt},
                                          {"skill_type", &type},
                                          {"paramX", Int},
                                          {"paramY", Int},
                                          {"paramID", UInt},
                                          {"skill_id", Int},
                                          {"godSkillAppearType", Int}});
    // The name is built from the type, so type 12 gives skill12.
    use.set("skill_name", "skill" + std::to_string(type));
    dispatchMsg(Id::cNotifyUseSkill, use);
}

void InterClient::onRelive(ByteArray& msg)
{
    uint32_t id = 0;
    const ValueMap relive = readFields(msg, {{"srcid", &id}, {"type", Int}});
    dropDelayed(id);
    // The chained assignment sets both fields to 0. An unknown ghost is skipped, yet the event
    // still goes out.
    if (const Ref<InterGhost> relived = ghost(id))
        relived->mDead = relived->mBossDieCountDown = 0;
    dispatchMsg(Id::cNotifyRelive, relive);
}

// Uses ghostOrCreate where the other methods use ghost, so the state is kept even if the client
// does not hold the ghost yet.
void InterClient::onMeditation(ByteArray& msg)
{
    int32_t id = 0, state = 0;
    const ValueMap change = readFields(msg, {{"nPlayerObjId", &id}, {"nStatus", &state}});
    ghostOrCreate(uint32_t(id))->mSittingState = state;
    dispatchMsg(Id::S_C_OnLineMeditationStatusChange, change);
}

// Changes no health and dispatches nothing. The values go into mDelayMsg, marked with their
// message id and due time: at a current time of 5000, a ttdelay of 300 gives a tttime of 5300.
void InterClient::onInjury(ByteArray& msg)
{
    int32_t delay = 0;
    const ValueMap injury = readFields(msg, {{"srcid", UInt},
                                             {"newhp", Long},
                                             {"change", Long},
                                             {"ttdelay", &delay},
                                             {"attacker", Int},
                                             {"flags", Int},
                                             {"sacred_damage", Long},
                                             {"nAttackerType", Int},
                                             {"soulQieGeDmg", Long},
                                             {"soulDuanHunDmg", Long},
                                             {"soulLongYin", Long}});
    injury.set("msgid", Id::cNotifyInjury);
    injury.set("tttime", int32_t(getcurtime()) + delay);
    mDelayMsg.add(injury);
}

void InterClient::onHealthChange(ByteArray& msg)
{
    uint32_t id = 0;
    int64_t hp = 0, mp = 0;
    msg.read(id, hp, mp);
    // Negative values from the server count as 0, in the record as well as in the event.
    hp = std::max<int64_t>(hp, 0);
    mp = std::max<int64_t>(mp, 0);
    const ValueMap change = {{"id", id}, {"hp", hp}, {"mp", mp}, {"flag", msg.readInt()}};
    // The key hp_change is set only for the hero and for ghosts that he owns. It must be worked
    // out before the new health is stored, since it is the difference from the old: 500 held and
    // 420 received give -80.
    if (const Ref<InterGhost> changed = ghost(id)) {
        if (id == mMainCharacter->mID)
            change.set("hp_change", hp - mMainCharacter->mHp);
        else if (uint32_t(changed->mOwnerID) == mMainCharacter->mID)
            change.set("hp_change", hp - changed->mHp);
        changed->mHp = hp;
        changed->mMp = mp;
    }
    dispatchMsg(Id::cNotifyHPMPChange, change);
}
