#include "sandbox/activities/bonfire/bonfire_server.h"

#include "sandbox/economy/shop_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/tasks/npc_server.h"
#include "sandbox/world/land.h"

#include <fmt/format.h>

namespace sandbox {

// How charcoal and water change the time for which the fire still warms the player.
static constexpr struct {
    const char* command;
    int32_t silver, seconds;
} deeds[] = {
    {"jiaxt", 100, 30}, {"jiazt", 300, 100}, {"jiadt", 500, 180},
    {"jiaoxs", 0, -10}, {"jiaozs", 0, -30},  {"jiaods", 0, -60},
};

void BonfireServer::onOpen()
{
    part<NpcServer>().leaveTo(bonfire, std::bind_front(&BonfireServer::talk, this));
    answer(Id::cReqNPCShop, &BonfireServer::sell);
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        double& left = session.role->state<Warmth>().secondsLeft;
        left = std::max(left, secondsADay);
    });
}

void BonfireServer::talk(Session& session, uint32_t npc, const Text& command)
{
    constexpr int32_t silver = 19011;
    Warmth& warmth = session.role->state<Warmth>();
    if (command == "kaishi") {
        warmth.fire = npc;
        warmth.isWarming = warmth.secondsLeft > 0;
        if (!warmth.isWarming)
            session.refuse("炭火已熄，请先加炭");
    } else if (command == "guanbi")
        warmth.isWarming = false;
    for (const auto& deed : deeds)
        if (command == deed.command && charge(session, silver, deed.silver)) {
            warmth.secondsLeft = std::max(0.0, warmth.secondsLeft + deed.seconds);
            ++warmth.points;
        }
    tell(session, npc);
}

void BonfireServer::tell(Session& session, uint32_t npc)
{
    constexpr int32_t bonfireWindow = 3, open = 0;
    const Warmth& warmth = session.role->state<Warmth>();
    session.reply(Id::cResNPCTalkWindow, npc, bonfireWindow, open,
                  fmt::format("{}_{}_{}?{}_0", warmth.points, int32_t(warmth.secondsLeft),
                              warmth.experience, warmth.isWarming ? "400" : "000"));
}

void BonfireServer::sell(Session& session, uint32_t npc, int32_t)
{
    const Thing* const fire = part<NpcServer>().near(session, npc);
    if (fire && fire->kind == bonfire)
        part<ShopServer>().openStall(session, npc);
}

void BonfireServer::onTick(double seconds)
{
    constexpr int32_t experience = 19001, gain = 500;
    constexpr double interval = 5;
    for (Session* const player : server().players()) {
        Warmth& warmth = player->role->state<Warmth>();
        warmth.isWarming = warmth.isWarming && part<NpcServer>().near(*player, warmth.fire);
        if (!warmth.isWarming)
            continue;
        warmth.secondsLeft = std::max(0.0, warmth.secondsLeft - seconds);
        warmth.isWarming = warmth.secondsLeft > 0;
        if ((warmth.sinceGain += seconds) < interval)
            continue;
        warmth.sinceGain = 0;
        warmth.experience += gain;
        give(*player, experience, gain);
    }
}

}
