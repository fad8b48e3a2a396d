/*
 * Tests the rules by which RedPointTipsData decides whether an id is red: the number from the
 * server, the ids below it in the config tree, the icons of a group, or what the character holds
 * and can pay for. The fixture empties the tables that these rules read, and each test writes the
 * rows it needs. Tests then change numbers, items or open functions and ask again, so an answer
 * has to follow the present state.
 */
#include "engine/widgets/list.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/little_map_data.h"
#include "messages/RedPoint.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/ActivitywindowDB.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/FusionSystemDB.h"
#include "tables/client_redPoint_configDB.h"
#include "tables/hjwq_make_configDB.h"
#include "tables/itemdefDB.h"
#include "tables/pray_consume_lua_jsonDB.h"
#include "tables/upgradesys_luaDB.h"
#include "tests/kit/screen.h"
#include "tests/ui/window_parts.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterItem;
using testing::ElementsAre;
using Points = RedPointTipsData;

namespace {

constexpr int32_t sword = 20001, betterSword = 20002, stone = 4001;

struct RedPoints : Screen {
    RedPoints()
    {
        hero().mBagBasicSize = 40;
        hero().mLevel = 50;
        silenceServer();
        // Rows of the real tables would bring in children, recipes and prices that a test didn't
        // set up.
        empty(ClientState::mItemDesp2, JsonDB::client_redPoint_configDBDict,
              JsonDB::system_openDBDict, JsonDB::ActivitywindowDBDict, JsonDB::EquipUpgradeDBDict,
              JsonDB::EquipImproveDBDict, JsonDB::upgradesys_luaDBDict,
              JsonDB::pray_consume_lua_jsonDBDict, JsonDB::FusionSystemDBDict);
    }

    // Puts children below an id. In the tree test, type 0 makes a main id and type 1 a sub id,
    // while type 2 passes nothing on: 7 holds 4, but stays dark when 4 changes.
    static void parent(int32_t id, int32_t type, const List<int32_t>& children)
    {
        client_redPoint_configDB& rule = row(JsonDB::client_redPoint_configDBDict, id);
        rule._id = id;
        rule._type = type;
        rule._value = children;
    }
    // Gives the hero an item. Negative positions are for worn pieces, which stay out of the bag
    // dictionaries. BagItemNumDic adds up all stacks of a type, so 9 stones at position 0 and 1 at
    // position 1 make 10.
    Ref<InterItem> hold(int32_t position, int32_t typeId, int32_t count = 1)
    {
        const auto item = make<InterItem>();
        item->mPosition = position;
        item->mTypeID = typeId;
        item->mZipNum = count;
        hero().mItems.set(position, item);
        if (position >= 0) {
            client->BagItemDic.set(position, item);
            client->BagItemNumDic[typeId] += count;
        }
        return item;
    }
};

TEST_F(RedPoints, AChangeReachesItsAncestorsTwoLevelsUpAndNobodyElse)
{
    parent(1, 0, {2, 3, 8});
    parent(2, 1, {4, 5});
    parent(5, 1, {6});  // 5 stands below a sub id, so it counts as a leaf there
    parent(8, 0, {9});  // 8 stands below a main id, so it counts as a sub id there
    parent(7, 2, {4});
    // Of these rows, only the _RedUid of row 100 counts for 1093: a change of 9 makes it red,
    // while changes of 3 and 6 don't.
    for (const auto& [id, red] : {std::pair(99, 3), {100, 9}, {300, 6}}) {
        row(JsonDB::ActivitywindowDBDict, id)._id = id;
        JsonDB::ActivitywindowDBDict[id]->_RedUid = red;
    }
    // 4 reaches its parent 2 and, through that, 1. A change of 6 ends at 5, because 2 looks only
    // at the own number of 5; in the same way 9 reaches 8 but not 1.
    const struct {
        int32_t changed;
        std::vector<int32_t> red;
    } cases[] = {{1, {1}},       {3, {1, 3}}, {4, {1, 2, 4}},
                 {5, {1, 2, 5}}, {6, {5, 6}}, {9, {8, 9, 1093}}};
    for (const auto& [changed, expected] : cases) {
        // This replaces all numbers of the previous case. 2 is as red as 1 would be, and -1 is not
        // red.
        client->mRedPointDic = {{changed, 2}, {7, -1}};
        std::vector<int32_t> red;
        for (const int32_t id : {1, 2, 3, 4, 5, 6, 7, 8, 9, 1093})
            if (Points::HasRedPoint(id))
                red.push_back(id);
        EXPECT_EQ(red, expected) << changed;
    }

    // Scripts change the tree like this: they add a child to a parent, or make a leaf a parent.
    Points::subDic[2].add(11);
    Points::subDic.set(3, {10});
    // The numbers are still those of the last case, for 9 and 7, so the new children don't redden
    // their parents yet.
    EXPECT_FALSE(Points::HasRedPoint(2) || Points::HasRedPoint(3));
    client->mRedPointDic = {{10, 1}, {11, 1}};
    EXPECT_TRUE(Points::HasRedPoint(2) && Points::HasRedPoint(3));
}

TEST_F(RedPoints, TheServerIsAskedForAllOfThemAndThenTellsOfChanges)
{
    const auto info = [](int32_t id, int32_t value) {
        const auto point = make<RedPoint::RedPointInfo>();
        point->windowid = id;
        point->redpointnum = value;
        return point;
    };
    // Delivers a message the way a reply of the server arrives. Talkid 1 brings the whole list, 2
    // a single point.
    const auto receive = [](int32_t talk, const Ref<Object>& message) {
        const ValueMap reply = {
            {"windowid", 999}, {"talkid", talk}, {"msg", Global::ProtoSerialize(message)}};
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cResCommonLuaMsg, reply, true);
    };
    // The listeners must be there before the character loads, or they would miss events.
    const ValueList fresh = hear(LocalMsgType::FRESH_RED_POINT);
    const ValueList activities = hear(LocalMsgType::HUODONG_RED_POINT);
    const ValueList forecasts = hear("FunctionOfForecast");
    client->mRedPointDic.set(5, 1);
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyCharacterLoad, client->mMainCharacter,
                         true);
    EXPECT_THAT(sent(), testing::Contains("redpoint 100 "));
    EXPECT_FALSE(Points::HasRedPoint(5)) << "it was the last character's";

    const auto all = make<RedPoint::RedPointMsg>();
    all->pointlist = {info(7, 1), info(1305, 1), info(1130, 1)};
    receive(1, all);
    EXPECT_TRUE(Points::HasRedPoint(7));
    EXPECT_FALSE(Points::HasRedPoint(1130)) << "it is never red";
    receive(2, info(7, 0));
    EXPECT_FALSE(Points::HasRedPoint(7));
    App::step(0.02);
    // The forge sends this event without an id.
    fresh.removeIf([](const Value& id) { return !id; });
    // The whole list is told once, as -1, and a single change by its id.
    EXPECT_THAT(texts(fresh), ElementsAre("-1", "7"));
    // Here each id of the whole list is told, even 1130, but the later change of 7 is not.
    EXPECT_THAT(texts(activities), ElementsAre("7", "1305", "1130"));
    EXPECT_EQ(forecasts.size(), 1);
}

TEST_F(RedPoints, AnIconGroupIsRedWithAShownIconEvenIfItHoldsItself)
{
    EXPECT_FALSE(Points::HasRedPoint(9999)) << "there is no main screen";
    const auto map = Global::uiMsgReceive->littleMap = make<LittleMapData>();
    map->iconsManagerData = show<IconsManagerData>("iconsmanager");
    const Ref<Grid> group = map->iconsManagerData->SubGrid;
    // The first icon has the id of the group itself. It must be passed over, or the question would
    // ask itself without end.
    for (const int32_t uid : {9999, 21, 22})
        Node::create("icon", group->node())->add<IconButtonData>()->UID = uid;
    EXPECT_FALSE(Points::HasRedPoint(9999));
    client->mRedPointDic.set(22, 1);
    EXPECT_TRUE(Points::HasRedPoint(9999));
    EXPECT_FALSE(Points::HasRedPoint(9998));
    // Children count from 0, so this hides the icon of 22. Its number stays 1, but a hidden icon
    // doesn't count.
    group->node()->child(2)->setActive(false);
    EXPECT_FALSE(Points::HasRedPoint(9999));
}

TEST_F(RedPoints, SynthesisAndFusionNeedAllTheirIngredients)
{
    row(JsonDB::FusionSystemDBDict, 2)._consume = {{stone, 3}, {4002, 1}};
    itemdefDB& piece = defineItem(sword);
    piece._phase = 4;
    piece._quality = 3;
    FusionSystemDB& formula = row(JsonDB::FusionSystemDBDict, 1);
    formula._type = 200;
    formula._consume = {{stone, 3}, {4002, 1}};
    // The pieces have phase 4, quality 3 and 2 stars, and these must be enough, so phase 4 has to
    // meet 4.5.
    formula._condition = {4.5f, 3, 2};
    formula._jobLimit = 1;
    // Three pieces are just enough: without the one at 7, the point goes out below.
    for (const int32_t position : {5, 6, 7})
        hold(position, sword)->mExcellentStar = 2;
    hold(0, stone, 3);
    // The server's number alone doesn't make these two red as long as an ingredient is missing.
    client->mRedPointDic = {{1047, 1}, {1301, 1}};
    EXPECT_FALSE(Points::HasRedPoint(1047));
    EXPECT_FALSE(Points::HasRedPoint(1301));
    hold(1, 4002);
    EXPECT_TRUE(Points::HasRedPoint(1047));
    EXPECT_FALSE(Points::HasRedPoint(1301)) << "its page is closed";
    client->serverSystemOpenDic.set(1301, 1);
    EXPECT_TRUE(Points::HasRedPoint(1301));
    // BagItemNumDic still says three swords, so the pieces must be counted from the items
    // themselves.
    client->BagItemDic.remove(7);
    EXPECT_FALSE(Points::HasRedPoint(1301));

    // For this type, function 1089 must be open as well as 1301.
    formula._type = 300;
    client->PetItemDic.set(8000, client->BagItemDic.at(5));
    EXPECT_FALSE(Points::HasRedPoint(1301)) << "pets are closed";
    client->serverSystemOpenDic.set(1089, 1);
    EXPECT_TRUE(Points::HasRedPoint(1301));
}

TEST_F(RedPoints, EquipmentEntersItsOwnAtTheFirstQuestionOnly)
{
    const auto equipment = make<EquipmentAnswers>();
    replace("ModelManager", "Get", equipment);
    std::vector<bool> checks;
    // Stands for the equipment entering its points. The question inside comes while the first one
    // is still being answered; it must not start another check, or the two would call each other
    // without end.
    equipment->check = [&](bool all) {
        checks.push_back(all);
        client->mRedPointDic.set(1290, 1);
        Points::HasRedPoint(1290);  // a view that hears of the change asks like this
    };
    parent(1048, 0, {1290});
    // The flag is static and may still be set from an earlier test, in which case no check would
    // run.
    Points::isInitRedPoint = false;
    // 1048 has no number of its own. It is red through 1290, which is entered only during this
    // very question, so the check must come before the children are looked at.
    EXPECT_TRUE(Points::HasRedPoint(1048));
    EXPECT_TRUE(Points::HasRedPoint(1290));
    EXPECT_THAT(checks, ElementsAre(false));
}

TEST_F(RedPoints, ForgingNeedsOneOfTwoRecipesAndTreasureAPlaceInItsStore)
{
    empty(JsonDB::hjwq_make_configDBDict);
    const auto recipe = [](int32_t id, int32_t count) {
        hjwq_make_configDB& rule = row(JsonDB::hjwq_make_configDBDict, id);
        rule._need_item = stone;
        rule._need_num = count;
    };
    hold(0, stone, 2);
    recipe(2, 2);
    EXPECT_FALSE(Points::couldDaZao()) << "the first recipe is missing";
    // Two stones are too few for this recipe but pay for recipe 2, and one payable recipe is
    // enough. Once both ask for 3, the answer turns.
    recipe(1, 3);
    EXPECT_TRUE(Points::couldDaZao());
    recipe(2, 3);
    EXPECT_FALSE(Points::couldDaZao());

    // 1999 and 2120 lie just outside the store, whose last place is 2119.
    hold(1999, sword);
    hold(2120, sword);
    EXPECT_FALSE(Points::BaoZangPoint());
    hold(2119, sword);
    EXPECT_TRUE(Points::BaoZangPoint());
}

TEST_F(RedPoints, APieceAdvancesWithItsMaterialsAndWornOnlyIfItStillFits)
{
    itemdefDB& definition = defineItem(sword);
    definition._can_up_l = definition._can_up_q = 1;
    // The rebirths are asked by the piece that comes next, while the job further down is asked by
    // the piece that is worn.
    defineItem(betterSword)._need_param = 2;
    EquipUpgradeDB& step = row(JsonDB::EquipUpgradeDBDict, sword);
    EquipImproveDB& rise = row(JsonDB::EquipImproveDBDict, sword);
    step._next_equip_id = rise._next_equip_id = betterSword;
    step._need_level = 50;
    const Ref<InterItem> inBag = hold(0, sword), worn = hold(-4, sword);
    hold(1, stone, 2);

    // A need is an item and a number: two stones meet "4001;2" but not "4001;3", and without a
    // number it is never met. "20001;1" fails because the only sword in the bag is the piece
    // itself. "0" lets a piece advance but not rise.
    const struct {
        const char* need;
        bool advances, rises;
    } needs[] = {{"", true, false},        {"0", true, false},     {"4001;2", true, true},
                 {"4001;3", false, false}, {"4001", false, false}, {"20001;1", false, false}};
    for (const auto& [need, advances, rises] : needs) {
        step._need_equip = rise._need_item = need;
        EXPECT_EQ(Points::ShengJiePoint(inBag, 0), advances) << need;
        EXPECT_EQ(Points::ShengPinPoint(inBag), rises) << need;
    }

    // The need is still "20001;1" from the last case. The worn sword can use up the one in the
    // bag, so what fails first is the rebirths, 0 against 2.
    client->serverSystemOpenDic = {{1051, 1}, {1052, 1}};
    EXPECT_FALSE(Points::HasRedPoint(1051) || Points::HasRedPoint(1052)) << "too few rebirths";
    hero().mRebornLevel = 2;
    EXPECT_TRUE(Points::HasRedPoint(1051) && Points::HasRedPoint(1052))
        << "with the one in the bag";
    hero().mLevel = 49;
    EXPECT_FALSE(Points::HasRedPoint(1051));
    hero().mLevel = 50;
    definition._need_job = 101;
    EXPECT_FALSE(Points::HasRedPoint(1051));

    client->serverSystemOpenDic.clear();
    EXPECT_FALSE(Points::HasRedPoint(1052));
    client->mRedPointDic.set(1052, 1);
    EXPECT_TRUE(Points::HasRedPoint(1052)) << "closed, it follows the server";
    EXPECT_FALSE(Points::ShengJiePoint(hold(2, 777), 0)) << "of an unknown type";
}

TEST_F(RedPoints, StrengtheningWashingAndRefiningEndAtTheirLimits)
{
    itemdefDB& definition = defineItem(sword);
    definition._strengthen = 1;
    definition._polished = 5;
    definition._pol_att_cnt = 3;
    definition._refine_cnt = 1;
    // Nine stones pay for either level, so it is _strengthen alone that stops the piece at 1.
    for (const int32_t level : {0, 1})
        row(JsonDB::upgradesys_luaDBDict, level)._consume = "4001;9";
    // One wash costs 2 stones, so five cost 10: the 9 in the bag are too few, and one more is
    // enough.
    row(JsonDB::pray_consume_lua_jsonDBDict, 2)._eqconsume = "4001;2";
    const Ref<InterItem> worn = hold(-8, sword);
    worn->mWashPrayflags1 = 3001;
    worn->mWashPrayflags2 = 2002;
    worn->mWashPrayflags3 = 1005;
    hold(0, stone, 9);

    EXPECT_TRUE(Points::QiangHuaPoint(worn));
    worn->mUpgradeCount = 1;
    EXPECT_FALSE(Points::QiangHuaPoint(worn));

    EXPECT_FALSE(Points::XiLianPoint(worn)) << "not enough for five washes";
    hold(1, stone);
    EXPECT_TRUE(Points::XiLianPoint(worn));
    // All three flags now end in 5, the limit set by _polished. INT32_MAX says that no level is
    // left to reach.
    worn->mWashPrayflags1 = worn->mWashPrayflags2 = 2005;
    EXPECT_EQ(Points::getPrayLevel(worn, InterClient::mItemDesp2[sword]), INT32_MAX);

    itemdefDB& material = defineItem(4002);
    material._sub_type = 34;
    material._need_param = 4;
    material._refine_price = 100;
    hold(2, 4002);  // the items before it have no definition
    EXPECT_FALSE(Points::RefinePoint(worn));
    // Exactly the price of the material, which must be enough.
    hero().mGold = 100;
    EXPECT_TRUE(Points::RefinePoint(worn));
    // Material and gold are still there, so this answer depends on the piece and its place.
    EXPECT_FALSE(Points::RefinePoint(hold(-9, sword)));
    definition._refine_cnt = 0;
    EXPECT_FALSE(Points::RefinePoint(worn));
}

}
