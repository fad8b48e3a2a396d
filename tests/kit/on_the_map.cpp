/*
 * Puts the hero on a loaded map and stands in for the server in telling of others there. The
 * constructor and travel() both wait on isReady(), so a test starts with no loading left over.
 * announce() sends the replies that bring a figure into sight, and meet() adds the frames in which
 * the client handles them, then looks the figure up by its id.
 */
#include "tests/kit/on_the_map.h"

#include "actors/events/game_msg_receive.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "world/camera/camera_effect.h"
#include "world/scene/display_ground.h"

OnTheMap::OnTheMap(Player player) : Playing(player)
{
    // With Nobody no character has entered, so there is no map to wait for.
    if (player != Nobody && !until(isReady))
        throw Fault("the village doesn't load");
}

bool OnTheMap::isReady()
{
    return DisplayMap::mGround->initflag == DisplayGround::loaded &&
           !Global::uiMsgReceive->GameCameraEffect->showLoading &&
           !Global::uiMsgReceive->isLoading() && Global::mGameMsgReceive->MeetList.empty();
}

void OnTheMap::travel(const Text& map, int32_t x, int32_t y, int32_t line)
{
    part<sandbox::MapServer>().travel(session(), map, x, y, line);
    // isReady() doesn't ask which map is loaded, so it could still hold for the old one. These
    // frames let the client take up the journey first.
    frames();
    ASSERT_TRUE(until(isReady)) << map;
}

void OnTheMap::announce(uint32_t id, int32_t type, int32_t x, int32_t y, int64_t health,
                        int32_t effects)
{
    constexpr int32_t wolfModel = 30002, wolf = 2001, swordsman = 100, male = 200;
    const bool isPlayer = type == Ghost::GHOST_TYPE_PLAYER;
    session().reply(Id::cNotifyMapMeet, id, type, "路人" + std::to_string(id),
                    isPlayer ? 0 : wolfModel, 0, 0, 0, x, y, 3, health, int64_t(100), 0, effects, 0,
                    150);
    if (isPlayer)
        session().reply(Id::cNotifyPlayerAddInfo, id, 9, swordsman, male, int64_t(100), health,
                        int64_t(1), int64_t(1));
    // Types other than player and monster get the first message alone, with the wolf's model.
    if (type == Ghost::GHOST_TYPE_MONSTER)
        session().reply(Id::cNotifyMonsterAddInfo, id, 9, 0, 0, 0, wolf, 0);
}

Ref<Player3D> OnTheMap::meet(uint32_t id, int32_t type, int32_t x, int32_t y, int32_t effects)
{
    announce(id, type, x, y, 100, effects);
    frames();
    return world::model(id);
}
