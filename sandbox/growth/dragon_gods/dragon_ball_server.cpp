/*
 * Answers wishes to wear, take off and decompose dragon balls, and keeps the power that worn balls
 * give. Balls lie in the role's Belongings, where the position tells the bag from a dress place,
 * so wearing a ball is a swap of two positions. The dress table says which place of which god
 * takes which kind of ball. A change of worn balls must end in enterBallPower, which sums up the
 * power anew and stores it in FeaturePowers.
 */
#include "sandbox/growth/dragon_gods/dragon_ball_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "messages/DragonGod.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/DragonGodBallDressDB.h"
#include "tables/DragonGodBallSuitDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

using InterMsg::InterItemDef;

// takeOff looks for a free place among these 200 positions, 24000 to 24199.
static constexpr int32_t firstOfBag = 24000, bagSize = 200;

void DragonBallServer::onOpen()
{
    constexpr const char* system = LogicLibrary::DragonGodPanelLogic::systemName;
    answer(system, 103, &DragonBallServer::wear);
    answer(system, 104, &DragonBallServer::takeOff);
    answer(system, 107, &DragonBallServer::decompose);
}

static int32_t phaseOf(const Belongings::Item& ball)
{
    // An empty place counts as phase 0, so a ball of phase 1 already beats it, and a god with one
    // gap has 0 as his poorest phase.
    return ball ? JsonDB::Get_itemdefDB(ball->typeId)->_phase : 0;
}

bool DragonBallServer::canWearBetter(const Role& role)
{
    const Belongings& own = role.state<Belongings>();
    return std::ranges::any_of(own.items, [&](const auto& held) {
        const auto& [position, ball] = held;
        if (!InterItemDef::IsDragonGodBagItem(position))
            return false;
        const int32_t kind = JsonDB::Get_itemdefDB(ball->typeId)->_sub_type;
        // A ball is compared with the places for its own kind, whichever god they belong to. Its
        // phase must be strictly higher: 3 over a worn 2 counts, 2 over 2 does not.
        return std::ranges::any_of(JsonDB::DragonGodBallDressDBDict.values().view(),
                                   [&](const auto& place) {
                                       return place->_ballSubtype == kind &&
                                              phaseOf(ball) > phaseOf(own.at(place->_dressPos));
                                   });
    });
}

// Returns the lowest phase among the god's worn balls, or 0 if a place is empty.
static int32_t phaseOfPoorest(const Role& role, int32_t god)
{
    int32_t phase = INT32_MAX;
    for (const auto& [key, place, _] : JsonDB::DragonGodBallDressDBDict)
        if (place->_dragonGodId == god) {
            phase = std::min(phase, phaseOf(role.state<Belongings>().at(place->_dressPos)));
        }
    return phase;
}

static void enterBallPower(const Role& role)
{
    int64_t power = 0;
    for (const auto& [position, item] : role.state<Belongings>().items)
        if (InterItemDef::IsDragonGodDressBagItem(position))
            power += item->baseData->ce;
    // A suit counts if its phase is exactly the poorest one worn. Phases 3, 2 and 4 give 2, so the
    // suit of phase 2 adds its attributes, and the one of phase 1 does not add to it.
    for (const auto& [key, suit, _] : JsonDB::DragonGodBallSuitDBDict)
        if (suit->_phase == phaseOfPoorest(role, suit->_dragonId))
            power += Attributes(suit->_attr).fightPower();
    role.state<FeaturePowers>().byFeature["dragon balls"] = power;
}

void DragonBallServer::makeVeteran(Role& role)
{
    constexpr int32_t firstBall = 250101;
    // Places 1 and 2 are rows 1001 and 1002 of the dress table and get balls 250101 and 250102.
    for (const int32_t place : {1, 2})
        role.state<Belongings>().put(JsonDB::Get_DragonGodBallDressDB(1000 + place)->_dressPos,
                                     Belongings::makeItem(firstBall + place - 1));
    enterBallPower(role);
}

void DragonBallServer::wear(Session& session, const DragonGod::C_S_DressDragonGodBall& wish)
{
    const Belongings::Item ball = session.role->state<Belongings>().at(wish.nBallPos);
    if (!ball || !InterItemDef::IsDragonGodBagItem(wish.nBallPos))
        return;
    for (const auto& [key, place, _] : JsonDB::DragonGodBallDressDBDict)
        if (place->_dragonGodId == wish.nDragonGodId &&
            place->_ballSubtype == JsonDB::Get_itemdefDB(ball->typeId)->_sub_type) {
            // The swap moves a ball worn before into the bag position that the new one leaves, so
            // wearing needs no free place, unlike takeOff.
            part<BelongingsServer>().swap(session, wish.nBallPos, place->_dressPos);
            return tellPower(session);
        }
}

void DragonBallServer::takeOff(Session& session, const DragonGod::C_S_UnDressDragonBall& wish)
{
    const Belongings& own = session.role->state<Belongings>();
    const auto free = own.firstFree(firstOfBag, bagSize);
    if (!own.at(wish.nDressPos) || !InterItemDef::IsDragonGodDressBagItem(wish.nDressPos))
        return;
    if (!free)
        return session.refuse("龙珠背包已满");
    part<BelongingsServer>().swap(session, wish.nDressPos, *free);
    tellPower(session);
}

void DragonBallServer::decompose(Session& session, const DragonGod::S_C_DecomposeBall& wish)
{
    std::map<int32_t, int64_t> yield;
    for (const int32_t position : wish.nPos) {
        const Belongings::Item ball = session.role->state<Belongings>().at(position);
        if (!ball || !InterItemDef::IsDragonGodBagItem(position))
            continue;
        // The place is emptied at once, so a position named twice in the wish is found empty the
        // second time and yields once.
        part<BelongingsServer>().put(session, position, nullptr);
        for (const auto& [type, count] :
             TableText::pairs(JsonDB::Get_itemdefDB(ball->typeId)->_decompose))
            yield[type] += count;
    }
    // Yields are summed by type first: two balls that each yield 50 of a type lead to one gift of
    // 100.
    for (const auto& [type, count] : yield)
        give(session, type, count);
}

void DragonBallServer::tellPower(Session& session)
{
    enterBallPower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

}
