/*
 * Plays through the soul windows as a player would, while the road writes souls straight into the
 * server's state, so that the outcome does not hang on a random hunt. First it fills the ground
 * and empties it. Then it replaces everything by two souls in the bag and follows them through
 * paging, devouring and wearing.
 */
#include "sandbox/growth/god_souls/god_soul_roads.h"

#include "growth/god_souls/god_soul.h"
#include "sandbox/growth/god_souls/god_soul_server.h"

using namespace sandbox;

static constexpr int32_t dawn = 8851, rain = 8852, remains = 1457;

// Sets just the item, so a soul laid on a new place starts at level 1 without experience.
void GodSoulsRoad::lay(int32_t area, int32_t position, int32_t item)
{
    player().role->state<GodSouls>().all[{area, position}].item = item;
}

Routine GodSoulsRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("炼丹");
    co_await tap("bqmenu/元神");
    co_await see("soulhousepanel");
    co_await seconds(1);
    co_await tap("soulhousepanel/swallow_btn");
    co_await see("魂囊是空的，先去引魂吧");
    co_await picture("empty");

    // Places 1 to 15 take turns between two souls, and 16 to 21 hold remains. Picking up gives 5
    // pieces for one of these, so 6 of them make the 30 expected below.
    for (int32_t position = 1; position <= 21; ++position)
        lay(godSouls::Ground, position, position > 15 ? remains : position % 2 ? dawn : rain);
    co_await tap("bqmenu/引魂");
    co_await seconds(1);
    co_await tap("gold_btn");
    co_await see("引魂地已满，请先拾取或吞噬");
    co_await picture("full-ground");
    co_await tap("pick_btn");
    co_await expectHeld(remains, 30);
    co_await seconds(1);
    co_await tap("ten_btn");
    co_await seconds(2);
    co_await picture("ten-souls");
    co_await tap("pick_btn");
    savePicture("into-the-bag");

    player().role->state<GodSouls>().all.clear();
    lay(godSouls::Bag, 1, dawn);
    lay(godSouls::Bag, 2, rain);
    co_await tap("bqmenu/元神");
    co_await see("mBagBg");
    co_await seconds(1);
    co_await picture("bag");
    co_await drag("mBagBg", {-200, 0});
    co_await see("soulhousepanel/mPageLab", "2/2");
    co_await drag("mBagBg", {200, 0});
    co_await see("soulhousepanel/mPageLab", "1/2");
    co_await drag("bag_grid/mBg", {100, 0});
    co_await expect("one soul less",
                    [this] { return player().role->state<GodSouls>().all.size() == 1; });
    co_await seconds(1);
    co_await picture("devoured");
    co_await drag("bag_grid/mBg", {-571, 0});
    // One soul is left by now, so the first entry of the map is the one that was dragged.
    co_await expect("a worn soul", [this] {
        return player().role->state<GodSouls>().all.begin()->first.first == godSouls::Worn;
    });
    co_await picture("worn");

    co_await tap("bqmenu/兑魂");
    co_await tap("soulgoods/拾光之魂");
    co_await see("buysellpanel");
    co_await picture("exchange");
}
