/*
 * Puts a hero into a running game and gives combat tests their ground, their opponents and a
 * record of what was cast. The constructor edits the role first and enters with it afterwards.
 * Opponents come in two ways: one goes through the server's map, the other is made of nothing but
 * replies to the client, and both ways wait until the figure can be animated.
 */
#include "tests/combat/fighting.h"

#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

// A model can be there before its animator, so both are asked for.
static bool isOnStage(uint32_t id)
{
    return world::model(id) && world::model(id)->playerAnimator;
}

// The base class starts with nobody, so that the role can still be changed before it enters.
Fighting::Fighting(int32_t level) : Playing(Nobody)
{
    sandbox::Role role = createRole(Veteran);
    role.level = level;
    sandbox::Kennel& kennel = role.state<sandbox::Kennel>();
    kennel.out = 0;  // a pet would strike too
    for (auto& [id, pet] : kennel.pets)
        pet.stars = 0;  // the stars of his pets would strengthen him, as gods do
    role.state<sandbox::Gods>().won.clear();
    role.state<sandbox::DragonGods>().byGod.clear();
    // Puts an empty item at both guard positions, whatever the role wore there.
    for (const int32_t guard : {experienceGuard, damageGuard})
        role.state<sandbox::Belongings>().put(guard, {});
    enterAs(role);
    EXPECT_TRUE(until([] { return me().playerAnimator && !DisplayMap::mIsStopDoingSth; }));
    pass(1);
    // The result is dropped on purpose: what entering has sent must not count among a test's own
    // requests.
    requests();
}

Player3DMain& Fighting::me()
{
    return *DisplayMap::mTarget;
}

void Fighting::travel(const Text& map, int32_t x, int32_t y)
{
    part<sandbox::MapServer>().travel(session(), map, x, y);
    pass(1);
    EXPECT_TRUE(
        until([] { return !Global::uiMsgReceive->isLoading() && !DisplayMap::mIsStopDoingSth; }));
}

Ref<Player3D> Fighting::spawn(int32_t kind, int32_t x, int32_t y)
{
    const uint32_t id = part<sandbox::MapServer>().add(land(), sandbox::monsterAt(kind, x, y)).id;
    EXPECT_TRUE(until([&] { return isOnStage(id); }));
    return world::model(id);
}

Ref<Player3D> Fighting::dummy(int32_t x, int32_t y, int32_t type)
{
    // With 100 as full health, a test can read what is left as a percentage.
    constexpr int32_t none = 0, nameHeight = 120;
    constexpr int64_t health = 100;
    const bool isPlayer = type == Ghost::GHOST_TYPE_PLAYER;
    // The first dummy is 900001 and the next 900002, so a test can tell the coming id in advance.
    const uint32_t id = ++lastDummy;
    session().reply(Id::cNotifyMapMeet, id, type, Text("靶"), isPlayer ? -1 : 30002, none, none,
                    none, x, y, none, health, health, none, none, none, nameHeight);
    // Each kind has its own second message. Villagers and plants share the last branch.
    if (isPlayer)
        session().reply(Id::cNotifyPlayerAddInfo, id, 1, 101, 201, health, health, health, health);
    else if (type == Ghost::GHOST_TYPE_MONSTER)
        session().reply(Id::cNotifyMonsterAddInfo, id, 1, none, none, none, wolf, none);
    else
        session().reply(Id::cNtyNpcAddInfo, id, none, none, 1);
    EXPECT_TRUE(until([&] { return isOnStage(id); }));
    return world::model(id);
}

sandbox::Land& Fighting::land() const
{
    return part<sandbox::MapServer>().landOf(session());
}

std::vector<int32_t> Fighting::skillsSent()
{
    std::vector<int32_t> skills;
    // The skill is the first field of the request; the rest is ignored here.
    for (const sandbox::Request& request : requests(Id::cReqUseSkill))
        skills.push_back(std::get<0>(request.as<int32_t>()));
    return skills;
}
