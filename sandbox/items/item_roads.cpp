/*
 * Plays through the bag, the depot, recycling and decomposing as a player would, by taps and
 * drags, and checks the outcome. The base CellRoad gives items and counts them in the server's
 * state, while its taps go to cells on the screen. So an expected count after a tap shows that the
 * tap had its effect on the server. The steps of a road build on each other: the counts that one
 * step leaves are what the next one starts from.
 */
#include "sandbox/items/item_roads.h"

#include "engine/widgets/events.h"
#include "engine/widgets/widget.h"
#include "items/cells/held/eq_item_data.h"
#include "sandbox/equipment/decompose/decompose_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"

#include <fmt/format.h>

using namespace sandbox;

namespace goods {
constexpr int32_t ironSword = 20101, fineSword = 20202, purpleSword = 20303, starredSword = 20304,
                  robe = 30101;
constexpr int32_t stone = 1170, starStone = 5002, moneyBag = 8001, box = 8011, choiceBox = 8012,
                  luckyBag = 8013, junk = 8021;
}

// A cell is in reach if the topmost node at the middle of its face is that face. This passes over
// cells that are scrolled away or covered by a panel, and gives null if no other shows the type.
static Ref<Node> cellInReach(int32_t type)
{
    for (const Ref<EQItemData>& cell : findNode("UI")->allBelow<EQItemData>())
        if (const Ref<Node> face = cell->mQuaBG->node();
            cell->shownType == type && Ui::nodeAt(Finger::middleOf(face)) == face)
            return face;
    return nullptr;
}

// Empties the bag through BelongingsServer, so that the client hears of it too. Worn pieces and
// the depot lie outside these positions and stay.
Routine CellRoad::enterWithEmptyBag()
{
    co_await enterAsVeteran();
    const Belongings& belongings = player().role->state<Belongings>();
    for (int32_t position = 0; position < belongings.bagSize(); ++position)
        if (belongings.at(position))
            part<BelongingsServer>().put(player(), position, nullptr);
}

void CellRoad::give(int32_t type, int32_t count)
{
    part<BelongingsServer>().add(player(), type, count);
}

int64_t CellRoad::held(int32_t type) const
{
    return player().role->state<Belongings>().count(type);
}

Routine CellRoad::tapCell(int32_t type, int32_t times)
{
    co_await realSeconds(0.4);
    co_await expect(fmt::format("a cell of {}", type), [type] { return bool(cellInReach(type)); });
    // The face is looked up once, so all taps land on the same node even if the first one changes
    // what it shows. With two taps, the second begins two frames after the first, which serves as
    // a double tap.
    const Ref<Node> cell = cellInReach(type);
    for (int32_t i = 0; i < times; ++i)
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Finger::touch(cell, phase);
            co_await nextFrame();
        }
    co_await realSeconds(0.5);
}

Routine CellRoad::expectHeld(int32_t type, int64_t count)
{
    co_await expect(fmt::format("{} of {}", count, type),
                    [=, this] { return held(type) == count; });
}

Routine BagRoad::travel()
{
    co_await enterWithEmptyBag();
    for (const int32_t piece :
         {goods::ironSword, goods::robe, goods::fineSword, 40101, 50303, 60405})
        give(piece, 1);
    // Later steps count on these 7: the money bags go from 7 to 6 to 1, and the junk goes into the
    // depot and back before it is destroyed.
    for (const int32_t stacked : {goods::moneyBag, goods::box, goods::choiceBox, goods::luckyBag,
                                  goods::junk, goods::stone})
        give(stacked, 7);
    co_await picture("items-arrive");
    co_await tap("背包");
    co_await lookAround();
    co_await useItems();
    co_await openBoxes();
    co_await visitDepot();

    // The junk must be back from the depot by now, since only the bag's cell leads to its
    // destruction.
    co_await tapCell(goods::junk);
    co_await tap("销毁");
    co_await picture("destroy");
    co_await tap("确定");
    co_await expectHeld(goods::junk, 0);
    co_await picture("at-last");
}

Routine BagRoad::lookAround()
{
    co_await picture("all");
    // The box must be there as well as the robe gone; an empty page would also lack the robe.
    co_await tap("equipbag/box_tab");
    co_await expect("only boxes",
                    [] { return cellInReach(goods::box) && !cellInReach(goods::robe); });
    co_await picture("boxes");
    co_await tap("sort_btn");
    co_await expect("all again", [] { return bool(cellInReach(goods::robe)); });
    co_await picture("sorted");
}

Routine BagRoad::useItems()
{
    co_await tapCell(goods::ironSword, 2);
    // A worn piece lies below position 0, where held doesn't count it, so wearing the sword brings
    // its count to 0.
    co_await expectHeld(goods::ironSword, 0);
    co_await tapCell(goods::moneyBag, 2);
    co_await expectHeld(goods::moneyBag, 6);
    co_await tapCell(goods::moneyBag);
    co_await picture("tip");
    co_await tap("批量使用");
    co_await tap("less_btn");
    // Six bags are left after the first use. One tap on less_btn makes that 5, and using 5 leaves
    // the 1 expected below.
    co_await see("batchuseitempanel/num_lbl", "5");
    co_await picture("batch");
    co_await tap("batchuseitempanel/use_btn");
    co_await expectHeld(goods::moneyBag, 1);
}

Routine BagRoad::openBoxes()
{
    co_await tapCell(goods::box, 2);
    co_await see("getitemeffect/btnGo");
    co_await picture("box");
    // The prize window has to go before the next tapCell, because a cell that it covers isn't in
    // reach.
    co_await tap("getitemeffect/btnGo");

    co_await tapCell(goods::choiceBox, 2);
    co_await tap("selectitempanel/selectitempanelitem/back");
    co_await picture("choice");
    co_await tap("operate_btn");
    co_await tap("getitemeffect/btnGo");
    co_await expectHeld(goods::choiceBox, 6);

    co_await tapCell(goods::luckyBag);
    co_await tap("全部使用");
    co_await see("getitemeffect/getitem");
    co_await realSeconds(1);
    co_await picture("draw");
    co_await tap("getitemeffect/btnGo");
}

Routine BagRoad::visitDepot()
{
    co_await tap("depot_btn");
    co_await tapCell(goods::robe, 2);
    co_await tapCell(goods::junk, 2);
    // What lies in the depot isn't held, so the count falls to 0 here and is 7 again once the
    // stack is taken back.
    co_await expectHeld(goods::junk, 0);
    co_await picture("depot");
    co_await drag("equipdepot/area", {-200, 0});
    co_await see("page_lbl", "2 / 5");
    co_await picture("depot-second-page");
    co_await tap("equipdepot/item_tab");
    co_await tapCell(goods::junk, 2);
    co_await expectHeld(goods::junk, 7);
    co_await tap("closeDepot_btn");
}

Routine FullBagRoad::travel()
{
    constexpr int32_t notches = 10;
    co_await enterAsVeteran();
    co_await tap("背包");
    co_await picture("first-things");
    const Vec2 finger = Finger::middleOf(Finger::reachable("equipbag/mQuaBG"));
    // Tells which item type lies under one fixed point of the screen, or 0 if there is no cell.
    // Types are compared, not cells, so the veteran's things must differ enough for a move to
    // show.
    const auto thingThere = [finger] {
        const Ref<Node> face = Ui::nodeAt(finger);
        const Ref<EQItemData> cell = face ? face->above<EQItemData>() : nullptr;
        return cell ? cell->shownType : 0;
    };
    const int32_t first = thingThere();
    co_await drag("equipbag/mQuaBG", {0, 300});
    co_await picture("dragged");
    const int32_t dragged = thingThere();
    co_await expect("other things under the finger", [&] { return dragged != first; }, 0);

    // The pointer is placed over the bag first, so that the wheel turns there.
    Input::feed(engine::PointerMove{finger});
    for (int32_t notch = 0; notch < notches; ++notch) {
        Input::feed(engine::WheelTurn{-1});
        co_await nextFrame();
    }
    co_await picture("by-the-wheel");
    // This compares with the things after the drag, not with the first ones, so scrolling back to
    // the start passes too.
    co_await expect("others again", [&] { return thingThere() != dragged; }, 0);
}

Routine RecycleRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("recycleBtnGo");
    // The server fills its empty log from the highest sum to the lowest and puts each record on
    // top, so the invented player with the smallest sum comes first.
    co_await see("logParent/recordItem_lbl", "半盏清茶");
    co_await picture("home");

    co_await tap("装备回收");
    co_await see("DecomposeSelect");
    co_await tap("itemrecyclepanel/thresholdselector/box");
    co_await picture("thresholds");
    co_await tap("selector_go/4阶及以下");
    // The threshold has already chosen this sword, and the tap takes it out again. That is why one
    // iron sword is left after the sale while the fine sword is gone.
    co_await tapCell(goods::ironSword);
    co_await picture("chosen");
    co_await tap("recycle_btn");
    co_await expectHeld(goods::fineSword, 0);
    co_await expectHeld(goods::ironSword, 1);
    co_await tap("bagType_btn");
    co_await picture("sold");
    co_await tap("灵宠装备");

    co_await tap("道具回收");
    co_await tap("itemrecyclepanel/all");
    co_await picture("items");
    co_await tap("recycle_btn");
    co_await expectHeld(goods::junk, 0);

    co_await tap("回收排行");
    co_await see("myName_lbl", player().role->name);
    co_await picture("ranking");
    // The sales above fill the targets, so this part can't come before them.
    co_await tap("targets_btn");
    co_await tap("get_btn");
    co_await see("hasGet_go");
    co_await picture("target-claimed");
}

Routine DecomposeRoad::travel()
{
    co_await enterWithEmptyBag();
    for (const int32_t piece :
         {goods::ironSword, goods::robe, goods::fineSword, goods::purpleSword})
        give(piece, 1);
    give(goods::junk, 12);
    give(goods::moneyBag, 3);
    // add takes only a type and a count, so a sword with stars is made by hand and put at a
    // position past the other gifts.
    const auto starred = Belongings::makeItem(goods::starredSword);
    ItemDetail::stars.set(*starred, 2);
    part<BelongingsServer>().put(player(), 10, starred);
    co_await tap("背包");
    co_await tap("shop_btn");
    co_await picture("page");
    co_await tap("decompose_btn");
    co_await picture("nothing-chosen");
    co_await tap("equipshop/thresholdselector/box");
    co_await picture("thresholds");
    co_await tap("selector_go/2阶及以下");
    // The threshold chose the robe, so this tap takes it out; the junk wasn't chosen, so the next
    // tap adds it. The purple sword lies above the threshold and stays without a tap.
    co_await tapCell(goods::robe);
    co_await tapCell(goods::junk);
    co_await picture("chosen");
    co_await tap("decompose_btn");
    co_await expectHeld(goods::fineSword, 0);
    co_await expectHeld(goods::junk, 0);
    co_await expectHeld(goods::robe, 1);
    co_await expectHeld(goods::purpleSword, 1);

    co_await tapCell(goods::starredSword);
    co_await tap("decompose_btn");
    co_await picture("valuable");
    // The starred sword goes only after this answer. Two star stones are then expected for its 2
    // stars.
    co_await tap("确定");
    co_await expectHeld(goods::starredSword, 0);
    co_await expectHeld(goods::starStone, 2);
    co_await tap("closeShop_btn");
    co_await expect("the threshold is kept", [this] {
        // The 2 on the right is the threshold picked above, read from the server's state after the
        // shop has closed.
        return player().role->state<DecomposeServer::Thresholds>().byKey[2] == 2;
    });
    co_await picture("done");
}
