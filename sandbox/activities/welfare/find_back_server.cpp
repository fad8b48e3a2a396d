/*
 * At the end of a day, subtracts what a role did from what each activity allows and keeps the
 * remainder as missed times. The next day the player sees these with their goods and prices, and
 * buys them back one by one or all together. Both ways go through pay(), and the missed times are
 * removed only after it succeeds. Each new day end overwrites the list, so what wasn't found back
 * by then is lost.
 */
#include "sandbox/activities/welfare/find_back_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/Activitywindow.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/materials_server.h"
#include "sandbox/guild/giving_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/tasks/ring_server.h"
#include "tables/ActivitywindowDB.h"
#include "tables/system_openDB.h"

namespace sandbox {

using namespace Activitywindow;

namespace {

constexpr int32_t findBackWindow = 5;
// The client sends these numbers inside its requests. They start at 1, so 0 is no valid way.
enum Way { Free = 1, Gold, Diamonds };

using Goods = std::map<int32_t, int64_t>;
using Times = FindBackServer::Missed::Times;

int32_t rewardTasks(const Role& role)
{
    return RingServer::ringsDone(role, RingServer::rewardTask);
}

// Adds up the entries of all dungeons, since they share one row of ActivitywindowDB.
int32_t materials(const Role& role)
{
    int32_t entries = 0;
    for (const auto& [dungeon, times] : role.state<MaterialsServer::Entries>())
        entries += times;
    return entries;
}

int32_t donations(const Role& role)
{
    return role.state<GivingServer::Deeds>().allDonations();
}

int32_t towerFloors(const Role& role)
{
    return role.state<FloorServer::Climbs>()[LogicLibrary::ExperiencePanelLogic::tower].today;
}

constexpr int32_t guilds = 1058;
// Joins a row of ActivitywindowDB, a row of system_openDB and a counter. The counters read today's
// state, so they must be asked before the daily counts are renewed.
constexpr struct {
    int32_t activity, function;
    int32_t (*done)(const Role& role);  // returns how often the role has done it today
} dailyDeeds[] = {{401, 1109, rewardTasks},
                  {402, 1002, materials},
                  {403, guilds, donations},
                  {404, 1170, towerFloors}};

// Returns whether the activity is open to the role. If not, the role doesn't miss it.
bool isFor(const Role& role, int32_t function)
{
    // Donations need a guild besides the level; a role without one has an empty guild name.
    return role.level >= JsonDB::Get_system_openDB(function)->_t_level_active &&
           (function != guilds || !role.state<Membership>().guild.empty());
}

// Returns the goods for all missed times of these activities.
Goods goodsFor(const Times& missed, int32_t way)
{
    Goods goods;
    for (const auto& [activity, times] : missed) {
        const ActivitywindowDB& row = *JsonDB::Get_ActivitywindowDB(activity);
        // Each way has its own column of goods, with 40, 70 or 100 percent in its name.
        const Text& resources = way == Free   ? row._perc_40_resource
                                : way == Gold ? row._perc_70_resource
                                              : row._perc_100_resource;
        // Goods of the same item add up over all activities. If a row gives 500 of item 7 and was
        // missed twice, and another gives 100 of it and was missed once, the result is 1100. The
        // cast comes before the multiplication so that it is done in 64 bits.
        for (const DBVector2& one : TableText::pairs(resources, '|', '#'))
            goods[one._key] += int64_t(one._value) * times;
    }
    return goods;
}

// Leaves out the resources that the window adds up by itself.
Goods withoutResources(Goods goods)
{
    for (const int32_t resource : {19000, 19001, 19007, 19011})
        goods.erase(resource);
    return goods;
}

// Adds up times * price per activity, in silver or diamonds. With prices of 100 and 50, missed
// twice and three times, that is 200 + 150 = 350. The free way costs 0.
int32_t priceFor(const Times& missed, int32_t way)
{
    int32_t price = 0;
    for (const auto& [activity, times] : missed) {
        const ActivitywindowDB& row = *JsonDB::Get_ActivitywindowDB(activity);
        price += times * (way == Gold ? row._need_gold : way == Diamonds ? row._need_diamond : 0);
    }
    return price;
}

// Fills two parallel lists: the count at a position belongs to the item at the same position, so
// both must grow together.
void tellGoods(const Goods& goods, const List<int32_t>& items, const List<double>& counts)
{
    for (const auto& [item, count] : goods) {
        items.add(item);
        counts.add(double(count));
    }
}

}

void FindBackServer::onOpen()
{
    answer("activitywindow", 100, &FindBackServer::list);
    answer("activitywindow", 200, &FindBackServer::findOne);
    answer("activitywindow", 400, &FindBackServer::findAll);
    // The missed times are noted while the old day's counts still stand, and the player is told
    // once the new day has begun.
    part<CalendarServer>().atEnd(eachDay, [](Session& session) { endDay(*session.role); });
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { tell(session); });
}

void FindBackServer::makeVeteran(Role& role)
{
    // Gives a veteran something to find back at once: three activities with different numbers of
    // times. The fourth, 404, is left out.
    role.state<Missed>().times = {{401, 2}, {402, 1}, {403, 3}};
}

void FindBackServer::onEnter(Session& session)
{
    tellRedPoint(session);
}

// Starts from an empty list, so the times cover one day and don't pile up. If an activity can be
// done 3 times and was done once, 2 are noted; with nothing left, or if the role can't do it yet,
// it gets no entry.
void FindBackServer::endDay(const Role& role)
{
    Times& missed = role.state<Missed>().times;
    missed.clear();
    for (const auto& [activity, function, done] : dailyDeeds)
        if (const int32_t left =
                BQUtil::ParseInt(JsonDB::Get_ActivitywindowDB(activity)->_can_do) - done(role);
            left > 0 && isFor(role, function))
            missed[activity] = left;
}

void FindBackServer::list(Session& session, const Text& page)
{
    // Other pages of this window are not answered here.
    if (page == "400")
        tell(session);
}

// Sends one entry per missed activity, with its goods for silver and for diamonds, and the prices
// for all of them together. Wrapping one entry in braces makes a map of a single activity, so
// goodsFor() serves both the single and the total view.
void FindBackServer::tell(Session& session)
{
    const Times& missed = session.role->state<Missed>().times;
    const auto panel = make<FindBack_panel>();
    for (const auto& one : missed) {
        const auto told = make<FindBackData>();
        told->nId = one.first;
        told->nUnDoneNum = one.second;
        told->nFlag = 1;
        tellGoods(goodsFor({one}, Gold), told->nItemId_seven, told->nCount_seven);
        tellGoods(goodsFor({one}, Diamonds), told->nItemId_ten, told->nCount_ten);
        panel->listFindBack.add(told);
    }
    panel->nNeedMoney = priceFor(missed, Gold);
    panel->nDiamond = priceFor(missed, Diamonds);
    session.replyToWindow(findBackWindow, 2, panel);
    tellRedPoint(session);
}

void FindBackServer::tellRedPoint(Session& session)
{
    constexpr int32_t findBack = 1120;
    // Counts activities, not times: two activities missed five times in all show 2. With none left
    // it sets 0.
    part<RedPointServer>().set(session, findBack,
                               int32_t(session.role->state<Missed>().times.size()));
}

void FindBackServer::findOne(Session& session, const Text& activityAndWay)
{
    // The last digit is the way and the rest the activity: 4012 means activity 401 for silver, as
    // 4012 % 10 = 2 and 4012 / 10 = 401.
    const int32_t number = BQUtil::ParseInt(activityAndWay), way = number % 10;
    Times& all = session.role->state<Missed>().times;
    const auto one = all.find(number / 10);
    if (one == all.end() || way < Free || way > Diamonds)
        return;
    // The entry goes only after the payment. If the player can't pay, it stays and he can try
    // again.
    if (pay(session, {*one}, way))
        all.erase(one);
    tell(session);
}

// When the player chooses one of the ways, he is first told its price and goods. He confirms it
// with ten times the number.
void FindBackServer::findAll(Session& session, const Text& choice)
{
    constexpr int32_t confirms = 10;
    // For silver, 2 asks for the price and 20 confirms it: 20 >= 10, and 20 / 10 = 2. A number
    // such as 45 gives way 4 and is dropped below.
    const int32_t number = BQUtil::ParseInt(choice);
    const bool isSure = number >= confirms;
    const int32_t way = isSure ? number / confirms : number;
    Times& all = session.role->state<Missed>().times;
    if (way < Free || way > Diamonds)
        return;
    // The question changes nothing. The price is worked out anew on confirmation, from the times
    // that are missed then.
    if (!isSure) {
        const auto award = make<FindBackAward>();
        award->nNeedMoney = priceFor(all, way);
        tellGoods(withoutResources(goodsFor(all, way)), award->nItemId, award->nCount);
        return session.replyToWindow(findBackWindow, 3, award);
    }
    // The sum is taken in one go, so either all activities are found back or none.
    if (pay(session, all, way))
        all.clear();
    tell(session);
}

bool FindBackServer::pay(Session& session, const Missed::Times& missed, int32_t way)
{
    const int32_t price = priceFor(missed, way);
    // The price is taken before the goods are given, so a refusal leaves the player with neither
    // loss nor gain. A price of 0 skips the taking, which lets the free way through.
    if (price > 0 && !take(session, way == Gold ? ItemType::gold : ItemType::diamonds, price)) {
        NoticeServer::notice(session, way == Gold ? "银两不足，无法找回" : "钻石不足，无法找回");
        return false;
    }
    for (const auto& [item, count] : goodsFor(missed, way))
        give(session, item, count);
    return true;
}

}
