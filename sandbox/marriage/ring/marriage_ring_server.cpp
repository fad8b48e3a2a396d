/*
 * Looks after the growth of the marriage ring and the power that it gives. Kind and level of the
 * ring are in Marriage, while progress and souls are in Growth, separately for each partner.
 * ringOf() joins these with the tables, and both the panel and the power come from its result, so
 * they agree. The handlers that change something end in tell(), which first renews the power and
 * then answers the client.
 */
#include "sandbox/marriage/ring/marriage_ring_server.h"

#include "config/json_db.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/ring/marriage_ring.h"
#include "messages/MarriageRing.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/people_server.h"
#include "tables/love_value_addDB.h"
#include "tables/marriage_ring_attri_csv_jsonDB.h"

using namespace MarriageRing;

namespace sandbox {

static constexpr int32_t ringWindow = 104;

// The row's number is the place of the ring in ringItemIDs, counted from 1, times 1000, plus the
// level: the second ring at level 3 has row 2003. A ring that isn't in the list counts as one
// place past the last, so callers must be ready for an empty result.
static Ref<marriage_ring_attri_csv_jsonDB> levelOf(const Marriage& marriage)
{
    constexpr auto& kinds = LogicLibrary::MarrySystemLogic::ringItemIDs;
    const auto kind = int32_t(std::ranges::find(kinds, marriage.ring) - std::begin(kinds)) + 1;
    return JsonDB::marriage_ring_attri_csv_jsonDBDict.get(kind * 1000 + marriage.ringLevel);
}

// Takes the highest bonus among the rows reached, whatever their order. If 100 love gives 5 and
// 500 gives 10, then 300 gives 5; below the lowest step it is 0.
static int32_t bonusOfLove(int32_t love)
{
    int32_t bonus = 0;
    for (const auto& [key, step, _] : JsonDB::love_value_addDBDict)
        if (love >= step->_min)
            bonus = std::max(bonus, int32_t(step->_ring_add));
    return bonus;
}

// Gives 0 for a soul that the level doesn't list and also for an empty level, which ringOf()
// passes for the level after the last.
static int32_t soulsAllowed(const Ref<marriage_ring_attri_csv_jsonDB>& level, int32_t soul)
{
    if (level)
        for (const DBVector3& allowed : level->_soul_item)
            if (allowed._value_x == soul)
                return allowed._value_y;
    return 0;
}

void MarriageRingServer::onOpen()
{
    answer("MarriageRing", 100, &MarriageRingServer::tell, Request::Form::Blank);
    answer("MarriageRing", 101, &MarriageRingServer::raise, Request::Form::Blank);
    answer("MarriageRing", 102, &MarriageRingServer::feed);
    answer(Id::cReqBagUseItem, &MarriageRingServer::wear);
}

Ref<S_C_Ring_Panel> MarriageRingServer::ringOf(const Role& role)
{
    const Marriage& marriage = role.state<Marriage>();
    const auto ring = make<S_C_Ring_Panel>();
    const auto level = levelOf(marriage);
    // An empty panel rather than null, as enterPower() dereferences the result.
    if (!level)
        return ring;
    const auto next = JsonDB::marriage_ring_attri_csv_jsonDBDict.get(level->_next_id);
    Growth& growth = role.state<Growth>();
    ring->nRingID = level->_id;
    ring->nRingLevel = marriage.ringLevel;
    ring->nUpgradeValue = growth.progress;
    ring->nLoveAdd = bonusOfLove(marriage.love);
    for (const DBVector3& allowed : level->_soul_item) {
        const auto soul = make<sRingSoul>();
        soul->nSoulID = allowed._value_x;
        soul->nNowUse = growth.souls[allowed._value_x];
        soul->nCanUse = allowed._value_y;
        // How many more the next level allows: 15 after 10 gives 5. At the top level the
        // difference would be negative, so it is held at 0.
        soul->nNextLevelAdd = std::max(soulsAllowed(next, soul->nSoulID) - soul->nCanUse, 0);
        ring->listSoulInfo.add(soul);
    }
    return ring;
}

// Must run after each change to the ring, its level, its souls or the love, since the power is
// stored here.
void MarriageRingServer::enterPower(const Role& role)
{
    role.state<FeaturePowers>().byFeature["marriage ring"] =
        fightPowerOf(ringAttributes(*ringOf(role)));
    // The server on which he plays also tells the players around him.
    for (const Ref<GameServer>& place : server().ofWorld())
        if (Session* wearer = place->part<PeopleServer>().sessionOf(role.id))
            place->part<CharacterServer>().tellAttributes(*wearer);
}

void MarriageRingServer::tell(Session& session)
{
    enterPower(*session.role);
    session.replyToWindow(ringWindow, 1, ringOf(*session.role));
}

// The client asks for level after level until it gets S_C_Upgrade_Result.
void MarriageRingServer::raise(Session& session)
{
    const Marriage& marriage = session.role->state<Marriage>();
    const auto level = levelOf(marriage);
    const bool isTop = !level || level->_next_id == 0;
    // Nothing is taken at the top level, and level isn't touched when it is empty, because isTop
    // is tested first.
    if (isTop || !take(session, level->_consume._key, level->_consume._value)) {
        session.refuse(isTop ? "婚戒已经满级" : "同心石不足");
        return session.replyToWindow(ringWindow, 2, make<S_C_Upgrade_Result>());
    }
    int32_t& progress = session.role->state<Growth>().progress;
    progress += level->_add_value;
    // What goes beyond the maximum is lost: with 90 of 100, a gain of 20 raises the level and
    // leaves 0, not 10.
    if (progress >= level->_max_value) {
        progress = 0;
        part<MarriageServer>().raiseRing(*session.role);
    }
    tell(session);
}

void MarriageRingServer::feed(Session& session, const C_S_Use_Soul_Item& food)
{
    // A reference, so that ++fed below counts in the role's own state. For an item that isn't a
    // soul of this level, allowed is 0 and the request is refused before anything is taken.
    int32_t& fed = session.role->state<Growth>().souls[food.nItemId];
    const int32_t allowed = soulsAllowed(levelOf(session.role->state<Marriage>()), food.nItemId);
    if (fed >= allowed)
        session.refuse("婚戒升级后才能继续注入");
    else if (!take(session, food.nItemId, 1))
        session.refuse("魂玉不足");
    else
        ++fed;
    // Also answers after a refusal, so the panel shows the true numbers again.
    tell(session);
}

void MarriageRingServer::wear(Session& session, int32_t, int32_t type, int32_t, int32_t, int32_t)
{
    const Marriage& marriage = session.role->state<Marriage>();
    // The request comes for the use of any item in the bag, so whatever isn't a ring is passed
    // over without a word.
    if (std::ranges::count(LogicLibrary::MarrySystemLogic::ringItemIDs, type) == 0)
        return;
    if (!marriage.isMarried())
        return session.refuse("结为仙侣后才能佩戴婚戒");
    if (type <= marriage.ring)  // finer rings have higher item types
        return session.refuse("你们的婚戒不比这枚逊色");
    if (!take(session, type, 1))
        return;
    // One ring is used up, but both partners get the new kind. The levels stay as they are.
    part<MarriageServer>().changeRing(*session.role, type);
    tell(session);
}

}
