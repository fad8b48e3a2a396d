/*
 * Checks the pet that goes along with its owner: when it comes, how it keeps up with him, how it
 * gets around obstacles and where it stands in a fight. The tests move the player directly on the
 * sandbox server, let time pass and compare cells on the server, or look for the pet's model on
 * the client.
 */
#include "sandbox/actors/looks_server.h"
#include "sandbox/combat/fighter.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/pets/pet_companion_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/mondefDB.h"
#include "tests/growth/pets/pet_pages.h"
#include "world/map/current_map.h"

namespace {

struct PetCompanion : Playing {
    PetCompanion() : Playing(Beginner) {}

    const sandbox::Thing* companion() const
    {
        return part<sandbox::PetCompanionServer>().petOf(session());
    }
    // Needs a companion to be there, as it reads its place without asking.
    int32_t cellsAway() const
    {
        const sandbox::Role& role = *session().role;
        return sandbox::cellsBetween(companion()->x, companion()->y, role.x, role.y);
    }
    static bool isSeen(uint32_t id) { return bool(world::model(id)); }
};

}

TEST_F(PetCompanion, ComesAtLevelFiveWithFoodAndFollowsFromMapToMap)
{
    constexpr int32_t food = 11211;
    reachLevel(4);
    EXPECT_EQ(companion(), nullptr);
    reachLevel(5);
    pass(1);
    ASSERT_TRUE(companion());
    const uint32_t first = companion()->id;
    EXPECT_TRUE(isSeen(first));
    EXPECT_EQ(session().role->state<sandbox::Belongings>().count(food), 10);
    // A further level must not bring the ten pieces of food again.
    reachLevel(6);
    EXPECT_EQ(session().role->state<sandbox::Belongings>().count(food), 10);

    part<sandbox::MapServer>().place(session(), 38, 30);
    EXPECT_TRUE(until([this] { return cellsAway() <= 2; }, 4));
    part<sandbox::MapServer>().travel(session(), "field", 30, 30);
    pass(2);
    EXPECT_LE(cellsAway(), 2);
    // On the new map the pet is a new thing with a new id, and the client must have removed the
    // old model.
    EXPECT_NE(companion()->id, first);
    EXPECT_TRUE(isSeen(companion()->id));
    EXPECT_FALSE(isSeen(first));

    const auto wish = make<Slave::C_S_ReqSlaveRegain>();
    wish->nSlaveID = sandbox::PetServer::firstPet;
    Global::SendLuaMsg("slave", 103, wish);
    frames(10);
    EXPECT_EQ(companion(), nullptr);
}

TEST_F(PetCompanion, KeepsUpWithTheFastestMount)
{
    reachLevel(5);
    part<sandbox::MountServer>().reach(session(), 4);
    part<sandbox::MapServer>().place(session(), 18, 32);
    pass(2);
    const uint32_t pet = companion()->id;
    sandbox::Role& role = *session().role;
    // Sets him riding on the server without a request, then moves him one cell every six frames,
    // 48 cells from 18 to 66.
    role.state<sandbox::Looks>().isRiding = true;
    for (; role.x < 66; ++role.x)
        frames(6);
    EXPECT_EQ(companion()->id, pet) << "it was lost on the way, and came anew";
}

TEST_F(PetCompanion, WalksAroundAColumnInsteadOfThroughIt)
{
    constexpr int32_t dragonColumn = 2601;
    reachLevel(5);
    auto& maps = part<sandbox::MapServer>();
    sandbox::Land& land = maps.landOf(session());
    maps.place(session(), 26, 32);
    pass(2);
    // The column stands at 30, halfway between the pet's side at 26 and the owner's new place at
    // 34 in the same row, so the straight way leads through it.
    const sandbox::Thing& column = maps.add(land, sandbox::monsterAt(dragonColumn, 30, 32));
    maps.place(session(), 34, 32);
    // Looks every tenth of a second for four seconds, so that a short cut through the column is
    // seen on the way and not only at the end.
    for (int32_t moment = 0; moment < 40; ++moment) {
        pass(0.1);
        EXPECT_GE(sandbox::cellsBetween(companion()->x, companion()->y, column.x, column.y),
                  sandbox::girthOf(column));
    }
    EXPECT_LE(cellsAway(), 2);
}

TEST_F(PetCompanion, FightsWhereItsNameIsClearOfItsOwners)
{
    constexpr int32_t wolf = 2001;
    // Little power and much vitality let the fight last as long as the test watches it.
    row(JsonDB::mondefDBDict, wolf)._power = 1;
    row(JsonDB::mondefDBDict, wolf)._vitality = 100'000;
    reachLevel(5);
    auto& maps = part<sandbox::MapServer>();
    const sandbox::Role& owner = *session().role;
    sandbox::Land& land = maps.landOf(session());
    sandbox::Thing& foe = maps.add(land, sandbox::monsterAt(wolf, owner.x + 3, owner.y));
    // The owner's blow takes a single point and starts the fight. Any loss beyond that point is
    // the pet's work, which the last check relies on.
    part<sandbox::MonsterServer>().hurt(land, foe, 1, sandbox::Fighter(session()));
    pass(2);
    for (int32_t moment = 0; moment < 10; ++moment) {
        pass(0.4);
        // Only the distance along x counts here: a pet directly above or below its owner would
        // fail.
        EXPECT_GE(std::abs(companion()->x - owner.x), 3);
    }
    EXPECT_LT(foe.health, foe.fullHealth - 1) << "it strikes";
}
