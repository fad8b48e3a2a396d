/*
 * Runs the hot spring as a shared dungeon where players wear boats as costumes, ride in pairs and
 * gain experience. Requests buy, change or share a boat at once, and onTick() then keeps every
 * bather in step with his place, his boat's term and his ride. Bather on the role holds the boats
 * and the flags of the visit, while SharedRide tells who rides with whom. enter() sets the inside
 * flag that buying, pairing and gaining need, and leave() clears it. One boss clock serves all
 * bathers and runs only while there are any.
 */
#include "sandbox/marriage/hot_spring/hot_spring_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/Sauna.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/growth/mounts/ride_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tasks/npc_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/fashionsystemDB.h"
#include "tables/npcdefDB.h"
#include "tables/sauna_boatDB.h"
#include "tables/sauna_miscDB.h"

namespace sandbox {

using namespace Sauna;

static constexpr const char* springSystem = "sauna";
static constexpr int32_t springWindow = 2006, sharedLine = 1, firstBoat = 1;
// Infinity needs no special case in owns(): it is later than any time, and stays infinite when the
// present is subtracted from it.
static constexpr double forGood = std::numeric_limits<double>::infinity();

// The pool's middle and radius, in cells. On the map the pool looks like the shore, because players
// can wade through it. Farther from the middle a boat would lie on the sand.
static constexpr int32_t poolX = 22, poolY = 20, poolCells = 7;

// The edge belongs to the pool. Cell (22, 27) lies exactly 7 from the middle and is afloat, while
// (27, 25) lies about 7.07 away and is not.
static bool isAfloat(const Role& role)
{
    return length(Vec2{float(role.x - poolX), float(role.y - poolY)}) <= poolCells;
}

static const sauna_miscDB& settings()
{
    return *JsonDB::Get_sauna_miscDB(1);
}

// Goes from the boat's row to its costume's row, which holds the look and the term. The id must be
// a boat in the table, so callers rule out 0 and unknown ids first.
static const fashionsystemDB& costumeOf(int32_t boat)
{
    return *JsonDB::Get_fashionsystemDB(JsonDB::Get_sauna_boatDB(boat)->_fashion_id);
}

// A lapsed boat stays in the map but is no longer owned, so it can be bought again.
static bool owns(const Bather& bather, int32_t boat)
{
    const auto held = bather.boats.find(boat);
    return held != bather.boats.end() && held->second > Clock::realTime();
}

// A percentage on top of the base experience. A worn boat of 0 means none and has no row to look
// up. With 20 for the boat and 30 for company the result is 50.
static int32_t bonusOf(const Bather& bather)
{
    return (bather.worn ? JsonDB::Get_sauna_boatDB(bather.worn)->_exp_rate : 0) +
           (bather.isPaired ? settings()._love_exp : 0);
}

void HotSpringServer::onOpen()
{
    answer(springSystem, 100, &HotSpringServer::enter);
    answer(springSystem, 101, &HotSpringServer::tellState);
    answer(springSystem, 102, &HotSpringServer::buy);
    answer(springSystem, 103, &HotSpringServer::invite);
    answer(springSystem, 104, &HotSpringServer::agree);
    answer(springSystem, 105, &HotSpringServer::endPairing);
    answer(springSystem, 106, &HotSpringServer::listOthers, Request::Form::Blank);
    answer(springSystem, 107, &HotSpringServer::wear);
    answer(springSystem, 108, &HotSpringServer::tellBossTime);
    part<NpcServer>().leaveTo(attendant, std::bind_front(&HotSpringServer::greet, this));
}

// Everybody has a plain boat.
void HotSpringServer::onCreateRole(Role& role)
{
    Bather& bather = role.state<Bather>();
    bather.boats[firstBoat] = forGood;
    bather.worn = firstBoat;
}

void HotSpringServer::enter(Session& session)
{
    // A repeated request is dropped without a word, so it can't reset the experience of the
    // running visit.
    if (isInside(session))
        return;
    if (part<DungeonServer>().isInside(session))
        return session.refuse("请先离开这里，再去温泉");
    if (session.role->level < settings()._limit_level)
        return session.refuse("等级不足，还不能去温泉");
    // The move comes first, because dress() judges by the player's cell whether he is afloat, and
    // isInside() asks the dungeon server as well as the flag.
    part<DungeonServer>().enter(session, settings()._scene_id, sharedLine);
    Bather& bather = session.role->state<Bather>();
    bather.isInside = true;
    bather.experience = 0;
    dress(session);
    tellState(session);
}

// Both halves count. The flag alone may be left over when the player has gone elsewhere, and
// onTick() uses just that difference to find whom to clean up after.
bool HotSpringServer::isInside(const Session& session) const
{
    return session.role->state<Bather>().isInside &&
           part<DungeonServer>().isInside(session, settings()._scene_id);
}

std::vector<Session*> HotSpringServer::bathers() const
{
    // A list of its own, so erasing from it leaves the server's players alone.
    std::vector<Session*> inside = server().players();
    std::erase_if(inside, [this](const Session* one) { return !isInside(*one); });
    return inside;
}

void HotSpringServer::greet(Session& session, uint32_t npc, const Text&)
{
    constexpr int32_t unused = 0;
    // In a raw string the \n stays two characters, as JSON wants it. A real line break within one
    // of the texts would make the JSON invalid.
    static constexpr const char* words = R"({"window": {
      "widgets": {
        "label": [
          {"x": 210, "y": -24, "w": 580, "h": 100, "align": 11, "text": "池水正暖。一个人泡也舒服，与人同舟，修炼得更快。要不要我替你问问池边的客人？"},
          {"x": 284, "y": -144, "w": 200, "h": 60, "align": 11, "text": "乘好舟[b4500f]\n经验更多[-]"},
          {"x": 584, "y": -144, "w": 200, "h": 60, "align": 11, "text": "与人同舟[b4500f]\n再加三成[-]"}],
        "spite": [
          {"x": 100, "y": -118, "w": 190, "h": 190, "alname": "GameUI", "spname": "slate"},
          {"x": 100, "y": -118, "w": 164, "h": 164, "depth": 1, "alname": "GameUI", "spname": "beauty2"},
          {"x": 242, "y": -174, "w": 64, "h": 64, "alname": "GameUI", "spname": "function_spring"},
          {"x": 542, "y": -174, "w": 64, "h": 64, "alname": "GameUI", "spname": "friend_love"}],
        "button": [{"x": 400, "y": -284, "w": 200, "h": 56, "fontsize": 24, "text": "邀人同舟", "event": "event:local_openui_8901"}]}}})";
    session.reply(Id::cResNPCTalk, npc, unused, unused, JsonDB::Get_npcdefDB(attendant)->_t_name,
                  Text(words));
}

void HotSpringServer::buy(Session& session, const Msg_C2S_Sauna_Buy_Boat& order)
{
    constexpr double secondsOfMinute = 60;
    Bather& bather = session.role->state<Bather>();
    const Ref<sauna_boatDB> boat = JsonDB::sauna_boatDBDict.get(order.nBoatID);
    // Everything that can stop the purchase is tested before take(), so nobody pays for a boat he
    // still owns or buys from outside the spring.
    if (!boat || owns(bather, boat->_id) || !isInside(session))
        return;
    if (!take(session, boat->_price._key, boat->_price._value))
        return session.refuse("你付不起这只小舟");
    // The costume's term is in minutes and 0 means for good. A term of 1200 becomes 72000 seconds
    // from now, or 20 hours.
    const int32_t minutes = costumeOf(boat->_id)._time;
    bather.boats[boat->_id] =
        minutes == 0 ? forGood : Clock::realTime() + minutes * secondsOfMinute;
    bather.worn = boat->_id;
    dress(session);
    tellState(session);
}

void HotSpringServer::wear(Session& session, const Msg_C2S_Change_Fashion& choice)
{
    Bather& bather = session.role->state<Bather>();
    // The id comes from the client, so a boat that was never bought or has lapsed is ignored.
    if (!owns(bather, choice.id) || !isInside(session))
        return;
    bather.worn = choice.id;
    dress(session);
    tellState(session);
}

void HotSpringServer::dress(Session& session)
{
    constexpr int32_t bathClothes = -1;  // the client puts bathing clothes in its place
    Bather& bather = session.role->state<Bather>();
    bather.isAfloat = isAfloat(*session.role);
    // On the shore no boat is shown, but worn keeps the choice, so it comes back once he is in the
    // pool again. The flag set above is what bathe() compares with his place to notice the
    // crossing.
    const int32_t boat = bather.isAfloat ? bather.worn : 0;
    part<LooksServer>().disguise(session, Looks::Cloth,
                                 boat ? costumeOf(boat)._avata : bathClothes);
}

void HotSpringServer::listOthers(Session& session)
{
    const auto list = make<Msg_S2C_Sauna_Send_Can_Love_List>();
    // Leaves out the asker himself and anyone who already shares a ride of whatever kind.
    for (const Session* other : bathers())
        if (other != &session && other->role->state<SharedRide>().partner == 0)
            list->facadeList.add(PeopleServer::facadeOf(*other->role));
    session.replyToWindow(springWindow, 4, list);
}

void HotSpringServer::invite(Session& session, const Msg_C2S_Sauna_Notify_Love& invitation)
{
    Session* guest = part<PeopleServer>().sessionOf(BQUtil::ParseInt64(invitation.strTargetRoleID));
    if (!guest || guest == &session || !isInside(session) || !isInside(*guest))
        return session.refuse("对方已经离开温泉");
    if (session.role->state<SharedRide>().partner || guest->role->state<SharedRide>().partner)
        return session.refuse("正在与他人同舟");
    // Overwrites an earlier invitation, so only the last one can be accepted.
    guest->role->state<Bather>().invitedBy = session.role->id;
    const auto told = make<Msg_S2C_Sauna_Be_Notify_Love>();
    told->strSrcRoleID = std::to_string(session.role->id);
    told->strSrcRoleName = session.role->name;
    guest->replyToWindow(springWindow, 3, told);
}

// The player can only accept the latest invitation, and only once.
void HotSpringServer::agree(Session& session, const Msg_C2S_Sauna_Agree_Love& answer)
{
    // Cleared before any test, so an answer that is refused uses the invitation up too. 0 stands
    // for no invitation and is ruled out before the ids are compared.
    const int64_t inviter = std::exchange(session.role->state<Bather>().invitedBy, 0);
    Session* host = inviter != 0 && inviter == BQUtil::ParseInt64(answer.strInviteRoleID)
                        ? part<PeopleServer>().sessionOf(inviter)
                        : nullptr;
    // Checked again although invite() did so, since either of them may have left or found a
    // partner in the meantime.
    if (!host || !isInside(session) || !isInside(*host) ||
        host->role->state<SharedRide>().partner || session.role->state<SharedRide>().partner)
        return session.refuse("对方已经离开");
    // A host on the shore is put at (22, 27), the last cell that counts as afloat. Left ashore, he
    // would lose the pairing at once, because bathe() ends it for a driver who isn't afloat.
    if (!isAfloat(*host->role))
        part<MapServer>().place(*host, poolX, poolY + poolCells);
    part<RideServer>().begin(*host, session, SharedRide::InBoat, {settings()._fashion_id_df});
}

void HotSpringServer::endPairing(Session& session)
{
    // Shared rides of other kinds are left alone.
    if (session.role->state<SharedRide>().kind == SharedRide::InBoat)
        part<RideServer>().end(session);
}

void HotSpringServer::onTick(double seconds)
{
    for (Session* const player : server().players())
        if (isInside(*player))
            bathe(*player, seconds);
        else if (player->role->state<Bather>().isInside)
            leave(*player);
    // awaitBoss() takes the first bather to find the land, so it must not run for an empty pool.
    if (!bathers().empty())
        awaitBoss(seconds);
}

void HotSpringServer::bathe(Session& session, double seconds)
{
    constexpr int32_t experienceType = 19001, percent = 100;
    constexpr double interval = 5;
    Bather& bather = session.role->state<Bather>();
    const bool isPaired = session.role->state<SharedRide>().partner != 0;
    const bool hasLapsed = bather.worn != 0 && !owns(bather, bather.worn);
    if (hasLapsed)
        bather.worn = 0;
    // Clothes change only when the boat lapses or the player crosses the pool's edge, not on every
    // tick.
    if (hasLapsed || bather.isAfloat != isAfloat(*session.role))
        dress(session);
    // Must follow dress(), which has just brought isAfloat up to date. Only the one who drives is
    // judged by his place, not his passenger.
    if (!bather.isAfloat && session.role->state<SharedRide>().drives)
        endPairing(session);
    // The exchange stands first so that it runs on every tick. Behind hasLapsed it would be
    // skipped when a boat lapses, and bonusOf() would count with an old flag.
    if (std::exchange(bather.isPaired, isPaired) != isPaired || hasLapsed)
        tellState(session);
    // Ticks add up until five seconds are reached, then the sum starts again from 0 and any excess
    // is dropped.
    if ((bather.sinceGain += seconds) < interval)
        return;
    bather.sinceGain = 0;
    // Multiplies before it divides, as these are whole numbers. A base of 33 with a bonus of 50
    // gives 33 * 150 / 100 = 49, the fraction being lost.
    const int32_t gain =
        BQUtil::ParseInt(settings()._base_exp) * (percent + bonusOf(bather)) / percent;
    bather.experience += gain;
    give(session, experienceType, gain);
    const auto told = make<Msg_S2C_Sauna_Update_Exp_Info>();
    told->nTotalExp = bather.experience;
    session.replyToWindow(springWindow, 2, told);
}

void HotSpringServer::leave(Session& session)
{
    Bather& bather = session.role->state<Bather>();
    // Boats and the worn choice are kept for the next visit.
    bather.isInside = bather.isPaired = bather.isAfloat = false;
    part<LooksServer>().disguise(session, Looks::Cloth, 0);
}

void HotSpringServer::onLeave(Session& session)
{
    if (session.role->state<Bather>().isInside)
        leave(session);
}

void HotSpringServer::awaitBoss(double seconds)
{
    // A negative clock means the boss has been placed, so nothing counts down. With 0.3 left, a
    // tick of 0.5 gives -0.2 and places the boss, and the next tick stops at the first test.
    if (untilBoss_ < 0 || (untilBoss_ -= seconds) >= 0)
        return;
    const List<int32_t> cell = TableText::numbers(settings()._boss_pos, ';');
    Session& anybody = *bathers().front();
    Thing boss = monsterAt(settings()._boss_id, cell[0], cell[1]);
    // The boss returns by this clock alone, which onKill() winds up again.
    boss.staysDead = true;
    part<MapServer>().add(part<MapServer>().landOf(anybody), boss);
    for (Session* bather : bathers())
        tellBossTime(*bather);
}

void HotSpringServer::onKill(Session& session, const Thing& monster)
{
    if (monster.kind != settings()._boss_id || !isInside(session))
        return;
    // Being no longer negative, the clock lets awaitBoss() count again. Everyone in the pool is
    // told, not only the one who struck.
    untilBoss_ = settings()._boss_relive_time;
    for (Session* bather : bathers())
        tellBossTime(*bather);
}

// Rounds up, so 0.2 is sent as 1, and time that is past is sent as 0. Infinity must be caught
// before the cast, which can't turn it into an integer.
static int32_t wholeSeconds(double left)
{
    constexpr int32_t always = -1;
    return left == forGood ? always : int32_t(std::ceil(std::max(0.0, left)));
}

void HotSpringServer::tellBossTime(Session& session)
{
    const auto told = make<Msg_S2C_Send_BossRefreshTime>();
    told->bossRefreshTime = wholeSeconds(untilBoss_);
    session.replyToWindow(springWindow, 5, told);
}

void HotSpringServer::tellState(Session& session)
{
    const Bather& bather = session.role->state<Bather>();
    const auto told = make<Msg_S2C_Sauna_Update_Main_Info>();
    told->nLoveSign = bather.isPaired;
    told->nLoveRate = bonusOf(bather);
    told->bossRefreshTime = wholeSeconds(untilBoss_);
    for (const auto& [id, end] : bather.boats) {
        const auto boat = make<BoatInfo>();
        boat->id = id;
        boat->remainTime = wholeSeconds(end - Clock::realTime());
        boat->dress = id == bather.worn;
        // Each owned boat sets the bit one below its id: boats 1 and 2 together give 3. A lapsed
        // boat is still listed, with 0 seconds left, but adds no bit.
        told->nBoatSign |= owns(bather, id) << (id - 1);
        told->boatList.add(boat);
    }
    session.replyToWindow(springWindow, 1, told);
}

}
