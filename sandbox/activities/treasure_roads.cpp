/*
 * Walks through the treasure hunts and the treasure maps as a player would, taking pictures on the
 * way. Each step waits for what the one before it brings up, so the order of the steps is part of
 * the check.
 */
#include "sandbox/activities/treasure_roads.h"

#include "sandbox/items/belongings_server.h"
#include "tasks/xml_data_parse.h"

using namespace sandbox;

Routine TreasureHuntsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/寻宝");
    // The button says that the draw is free, which holds while the new player hasn't yet used his
    // free draw.
    co_await see("treasurehuntpanel/one/hunt_btn", "免费");
    co_await picture("equipment");
    co_await tap("treasurehuntpanel/one/hunt_btn");
    co_await see("treasurehuntgetitempanel");
    co_await picture("free-draw");
    co_await tap("treasurehuntgetitempanel/exit_btn");
    co_await tap("treasurehuntpanel/ten/hunt_btn");
    co_await see("treasurehuntgetitempanel");
    co_await picture("ten");
    co_await tap("treasurehuntgetitempanel/exit_btn");
    // Takes away every item 7501, so that the next single draw, no longer free, finds the price
    // missing and the client asks whether to buy it.
    part<BelongingsServer>().subtract(player(), 7501,
                                      player().role->state<Belongings>().count(7501));
    co_await tap("我的记录");
    co_await tap("treasurehuntpanel/one/hunt_btn");
    co_await picture("missing");
    co_await tap("确定");
    co_await see("treasurehuntgetitempanel");
    co_await tap("treasurehuntgetitempanel/exit_btn");
    co_await tap("仓库");
    co_await picture("warehouse");
    co_await tap("closeSpr");
    co_await tap("寻龙");
    co_await see("sore_lbl");
    co_await picture("dragons");
}

Routine TreasureMapRoad::travel()
{
    co_await enterAsVeteran();
    // Follows the link as a click on it in a text would.
    XmlDataParse::mInstance->ParseLinkText("event:local_treasuremap");
    co_await see("treasuremappanel");
    co_await picture("digging");
    co_await see("sure_btn/caption", "确定（");
    co_await picture("found");
    // Nothing is tapped between the find and this point: the panel must close by itself and then
    // open again for the next place.
    co_await seeGone("treasuremappanel");
    co_await see("treasuremappanel");
    co_await tap("treasuremappanel/close_btn");
}
