/*
 * Leads the player to a digging place and gives him a random prize there for one treasure map.
 * follow() picks the place and tells the client, and dig() accepts just that place, once. Both
 * share the role's Dig, whose isFound says that the last place is done and the next map may lead
 * on.
 */
#include "sandbox/activities/treasure_map/treasure_map_server.h"

#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/DigSystem.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/land.h"

namespace sandbox {

namespace {

constexpr int32_t digWindow = 62, treasureMap = 1456, reach = 3;

constexpr struct {
    const char* map;
    int32_t x, y;
} digPlaces[] = {{"village", 54, 50}, {"village", 36, 30}, {"field", 24, 20}};

// The prizes have equal chances, as dig() picks by index. One of them is another treasure map.
constexpr struct {
    int32_t type, count;
} buried[] = {{19011, 8888}, {1170, 3},   {5001, 2}, {8001, 2}, {4002, 3},
              {5002, 2},     {19009, 66}, {5004, 1}, {8012, 1}, {treasureMap, 1}};

}

void TreasureMapServer::onOpen()
{
    answer("DigSystem", 100, &TreasureMapServer::dig);
    answer("DigSystem", 101, &TreasureMapServer::follow);
    answer(Id::cReqBagUseItem, &TreasureMapServer::use);
}

void TreasureMapServer::makeVeteran(Role& role)
{
    role.state<Belongings>().stack(treasureMap, 5);
}

void TreasureMapServer::use(Session& session, int32_t position, int32_t type, int32_t, int32_t,
                            int32_t)
{
    // The client names both position and type, so the item that really lies there must match
    // before the map is followed.
    const Belongings::Item item = session.role->state<Belongings>().at(position);
    if (type == treasureMap && item && item->typeId == type)
        follow(session);
}

// Shows the player the way to the place of his treasure map. The map is used up when he digs there.
void TreasureMapServer::follow(Session& session)
{
    if (session.role->state<Belongings>().count(treasureMap) < 1)
        return;
    Dig& dig = session.role->state<Dig>();
    // Moves on only after a dig, so following again before that shows the same place. With three
    // places, 0 leads to 1, 1 to 2, 2 to 3 and 3 back to 1.
    if (dig.isFound)
        dig = {dig.place % int32_t(std::size(digPlaces)) + 1, false};
    const auto& place = digPlaces[dig.place - 1];
    const auto told = make<DigSystem::DigInfo>();
    told->strMap = place.map;
    told->nPosX = place.x;
    told->nPosY = place.y;
    told->nTargetid = dig.place;
    session.replyToWindow(digWindow, 1, told);
}

void TreasureMapServer::dig(Session& session, const Text& number)
{
    const int32_t wanted = BQUtil::ParseInt(number);
    Dig& dig = session.role->state<Dig>();
    // A place is open only after follow() has set it from 1 to 3, so a number that passes here is
    // a valid index once 1 is subtracted. A second request for the same place ends here too.
    if (dig.isFound || dig.place != wanted)
        return;
    const auto& place = digPlaces[wanted - 1];
    // The map is taken last, so a player on the wrong map or more than 3 cells away loses nothing.
    if (session.role->state<Whereabouts>().map != place.map ||
        cellsBetween(session.role->x, session.role->y, place.x, place.y) > reach ||
        !take(session, treasureMap, 1))
        return;
    dig.isFound = true;
    const int32_t won = Random::index(int32_t(std::size(buried)));
    part<BelongingsServer>().add(session, buried[won].type, buried[won].count, false);
    const auto told = make<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>();
    // Tells the client of everything that could be won, with the actual prize marked.
    for (int32_t i = 0; i < int32_t(std::size(buried)); ++i) {
        const auto prize = make<DigSystem::sAwardInfo>();
        prize->nAwardId = buried[i].type;
        prize->nAwardNum = buried[i].count;
        prize->nIsAward = i == won;
        told->AwardInfo.add(prize);
    }
    session.replyToWindow(digWindow, 3, told);
}

}
