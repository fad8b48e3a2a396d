/*
 * Plays through what the hero does with things on the map: gathering plants, tapping creatures and
 * flying by shoe or menu, with a rock effect at the end. Most gathering tests silence the server
 * and hand the client its messages themselves, so they decide when a gathering starts and when a
 * plant vanishes. The outcome is read from the progress bar, the hero's target and the requests
 * that the client sent. Reading requests takes them off the list, so a later check sees only newer
 * ones.
 */
#include "actors/events/game_msg_receive.h"
#include "actors/sitting/sitting.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/json.h"
#include "economy/vip/vip_data.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"
#include "protocol/records/ghost.h"
#include "sandbox/items/belongings_server.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/on_the_map.h"
#include "world/camera/camera_manager.h"
#include "world/interact/create_rocks.h"
#include "world/interact/fly_param.h"
#include "world/interact/fly_shoe_button.h"
#include "world/interact/transfer_controller_data.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"

namespace {

// The target, the collecting flag and the task flag are static members of DisplayMap, so a test
// can set them directly and start in the middle of a task.
struct Gathering : OnTheMap {
    static ToolsPlantLoader& gatherer() { return *DisplayMap::mPlantLoading; }

    // The hero begins to gather a plant, which takes so many seconds.
    void beginPlant(uint32_t id, int64_t seconds)
    {
        // The plant's mMaxHp is its gathering time in seconds. Silence the server before calling
        // this, because the reply below is the answer to what CollectPlant asks.
        meet(id, Ghost::GHOST_TYPE_PLANT, 31, 30)->mMaxHp = seconds;
        gatherer().CollectPlant(world::record(id));
        reply(Id::cResPlayerStatusCollecting, hero().mID, id);
    }
    // The server has counted two of the plants that a task asks for.
    void countForTask()
    {
        constexpr int32_t guildTask = 3001;
        constexpr int16_t step = 1, gathered = 2, none = 0;
        reply(Id::cNotifyTaskChange, guildTask, 0, step, gathered, none, none, 1);
    }
};

TEST_F(Gathering, BeginsAtTheButtonAndEndsWithThePlant)
{
    travel("village", 52, 49);
    ASSERT_TRUE(until([] { return bool(shown("采集")); }, 2));
    SittingData::GoSitting(true);
    frames();
    // Drops the requests made so far, so that at(0) below is the one that the tap has caused.
    requests();
    tap("采集");
    EXPECT_FALSE(DisplayMap::mIsSitting);
    ASSERT_TRUE(until([] { return gatherer().mShowLoading; }, 3));
    const uint32_t plant = DisplayMap::mLastFindTargetID;
    EXPECT_EQ(requests(Id::cReqCollectPlant).at(0).as<uint32_t>(), std::tuple(plant));
    pass(1);
    // The bar is a little over half full after one second, so another 1.5 seconds are enough to
    // finish.
    EXPECT_NEAR(gatherer().spriteFg->fillAmount(), 0.55, 0.08);
    pass(1.5);
    EXPECT_FALSE(world::object(plant));
    EXPECT_FALSE(gatherer().mShowLoading || body().mIsCollect || body().AttackTarget());
    // A gathering that runs to its end must not be reported as cancelled.
    EXPECT_TRUE(requests(Id::cReqCancelCollect).empty());
}

TEST_F(Gathering, IsBrokenOffByThePlantsDeathAndByAWoundUnlessItIsQuick)
{
    silenceServer();
    beginPlant(71, 1);
    // The plant is on (31, 30) and he is on (30, 30), so he turns one cell along x, which is
    // direction 2.
    EXPECT_EQ(requests(Id::cReqTurn).at(0).as<int32_t>(), std::tuple(2));
    // The same message breaks off the plant of 5 seconds below, but not this one, which takes a
    // single second.
    MsgDispatch::SendMsg(LocalMsgType::MAIN_CHARACTER_HP_CHANGE, true, true);
    EXPECT_TRUE(gatherer().mShowLoading);
    world::record(71)->mDead = 1;
    frames();
    EXPECT_EQ(requests(Id::cReqCancelCollect).size(), 1);

    beginPlant(72, 5);
    EXPECT_TRUE(requests(Id::cReqTurn).empty()) << "he faces it already";
    // Only the first flag differs from the message that breaks the gathering off below: without a
    // wound the bar stays.
    MsgDispatch::SendMsg(LocalMsgType::MAIN_CHARACTER_HP_CHANGE, false, true);
    EXPECT_TRUE(gatherer().mShowLoading);
    MsgDispatch::SendMsg(LocalMsgType::MAIN_CHARACTER_HP_CHANGE, true, true);
    EXPECT_FALSE(gatherer().mShowLoading);
}

TEST_F(Gathering, LeavesNoButtonToWhoWalksOnToTheNextPlant)
{
    DisplayMap::mIsCollecting = true;
    // Plant 71 comes first, so that the 0, which means no plant nearby, has a visible button to
    // hide.
    for (const uint32_t near : {71, 0}) {
        MsgDispatch::SendMsg(LocalMsgType::NOTIFY_NEARBY_PLANT_STATUS, near, true);
        EXPECT_EQ(gatherer().objContent->active(), near != 0);
    }
}

TEST_F(Gathering, TakesItsWholeTimeAfterAPlantHasVanishedHalfGathered)
{
    silenceServer();
    beginPlant(71, 4);
    pass(2);
    reply(Id::cNotifyMapBye, uint32_t(71));
    beginPlant(72, 4);
    pass(1);
    // One second of 4 is a quarter. Had the 2 seconds spent on the vanished plant been kept, the
    // bar would stand at 0.75.
    EXPECT_NEAR(gatherer().spriteFg->fillAmount(), 0.25, 0.08);
}

TEST_F(Gathering, IsOfferedBesideAVillagerAndAgainWhereThePlantStays)
{
    silenceServer();
    meet(70, Ghost::GHOST_TYPE_NPC, 31, 31);
    beginPlant(71, 2);
    pass(1.1);
    // The villager stands right beside the plant, but it is the plant that must be reported.
    EXPECT_EQ(Global::mGameMsgReceive->NearPlantScrid(), 71);
    // That makes 2.1 seconds, just past the plant's 2. The silent server does not remove the
    // plant, so the button has to come back, with an empty bar.
    pass(1);
    EXPECT_FALSE(gatherer().mShowLoading);
    EXPECT_TRUE(until([] { return bool(shown("采集")); }, 1.1));
    EXPECT_EQ(gatherer().spriteFg->fillAmount(), 0);
}

TEST_F(Gathering, OfAPlantThatAnotherTookLeavesHimTheTargetThatHeHasChosenSince)
{
    silenceServer();
    beginPlant(71, 2);
    reply(Id::cNotifyMapBye, uint32_t(71));
    const Ref<Player3D> wolf = meet(72, Ghost::GHOST_TYPE_MONSTER, 33, 30);
    body().setAttackTarget(wolf);
    // Runs past the 2 seconds that the lost plant would have taken, when a late end of that
    // gathering could still clear his new target.
    pass(3);
    EXPECT_EQ(body().AttackTarget(), wolf);
    EXPECT_FALSE(gatherer().mShowLoading);
}

TEST_F(Gathering, GoesOnForATaskWithTheNearestLivingPlant)
{
    silenceServer();
    // Seen from x = 30, plant 71 is the nearest but dies below, 72 is six cells away, and 73 and
    // 74 are three cells away on either side. Of these two the test expects 73.
    for (const auto& [id, x] : {std::pair(71u, 31), {72u, 36}, {73u, 27}, {74u, 33}}) {
        meet(id, Ghost::GHOST_TYPE_PLANT, x, 30);
        world::record(id)->setMUniqueID("2004");
    }
    world::record(71)->mDead = 1;
    DisplayMap::setMLastFindTargetName("2004");
    DisplayMap::setMIsDoingTask(true);
    DisplayMap::mIsCollecting = true;
    ASSERT_TRUE(until([] { return DisplayMap::mLastFindTargetID != 0; }, 1.2));
    EXPECT_EQ(DisplayMap::mLastFindTargetID, 73);

    world::record(74)->mName = world::record(74)->_mUniqueID = "";
    EXPECT_FALSE(gatherer().FindNearestTarget(""));
}

TEST_F(Gathering, WaitsInTheMiddleOfACountUntilAPlantHasGrown)
{
    silenceServer();
    DisplayMap::setMIsDoingTask(true);
    DisplayMap::mIsCollecting = true;
    countForTask();
    // Nothing grows for three seconds, and the search must outlast that: the plant that appears
    // afterwards has to be found within 1.2 seconds.
    pass(3);
    EXPECT_EQ(DisplayMap::mLastFindTargetID, 0);
    meet(71, Ghost::GHOST_TYPE_PLANT, 31, 30);
    world::record(71)->setMUniqueID("2004");
    EXPECT_TRUE(until([] { return DisplayMap::mLastFindTargetID == 71; }, 1.2));
}

TEST_F(Gathering, EndsWhenHeIsSentFarAwayInTheMiddleOfACount)
{
    silenceServer();
    // This plant is six cells away and would draw him back if the search for the next one outlived
    // the order to leave.
    meet(71, Ghost::GHOST_TYPE_PLANT, 24, 30);
    world::record(71)->setMUniqueID("2004");
    countForTask();
    pass(0.5);
    DisplayMap::CrossAutoFindRoad("village", 52, 49, "", 1, false);
    pass(1);
    EXPECT_EQ(DisplayMap::mLastFindTargetID, 0);
    EXPECT_TRUE(until([] { return body().isWithin(1, 52, 49); }, 15));
}

// When he arrives, others have gathered all plants, until a new one grows.
TEST_F(Gathering, BeginsWithThePlantThatGrowsWhereHisTaskHasSentHim)
{
    silenceServer();
    DisplayMap::setMIsDoingTask(true);
    XmlDataParse::mInstance->ParseLinkText("event:local_goto_village_31_30_路人71");
    pass(1);
    // He has arrived and waits before the plant exists, so it is the plant's appearance that sets
    // off the request.
    ASSERT_TRUE(body().standsStill());
    meet(71, Ghost::GHOST_TYPE_PLANT, 31, 30);
    EXPECT_EQ(requests(Id::cReqCollectPlant).size(), 1);
}

TEST_F(Gathering, GoesOnWhenHeTapsItsTaskAgain)
{
    silenceServer();
    beginPlant(71, 2);
    pass(1);
    // The check at the head of the loop runs again after the first link. That link names the plant
    // he is gathering and must not stop the bar, while the second names another.
    for (const char* plant : {"路人71", "路人72"}) {
        EXPECT_TRUE(gatherer().mShowLoading);
        XmlDataParse::mInstance->GotoTheTarget(Text("event:local_goto_village_31_30_") + plant);
    }
    EXPECT_FALSE(gatherer().mShowLoading) << "he is sent to another one";
}

TEST_F(OnTheMap, AFightForATaskGoesOnWhenHeTapsItAgain)
{
    silenceServer();
    const Ref<Player3D> wolf = meet(72, Ghost::GHOST_TYPE_MONSTER, 34, 30);
    body().setAttackTarget(wolf);
    DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
    // The link gives cell (33, 30) but the wolf stands on (34, 30), so the name must be enough to
    // tell that he already fights the right one.
    XmlDataParse::mInstance->GotoTheTarget("event:local_goto_village_33_30_" + wolf->mUniqueID);
    EXPECT_EQ(body().AttackTarget(), wolf);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::fightingTarget);
}

TEST_F(OnTheMap, ATapOnTheOwnPetIsMeantForWhoStandsBehindIt)
{
    constexpr uint32_t pet = 81, wolf = 82;
    const auto tapThePet = [] {
        // Aims 60 units above the pet's position, at its body. The wolf stands one row behind,
        // under the same pixel.
        const Vec3 middle = world::object(pet)->node()->position() + Vec3{0, 60, 0};
        const auto pixel = Vec2(CameraManager::MainCamera()->worldToScreen(middle));
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{0, phase, pixel});
            frames(2);
        }
    };
    silenceServer();
    meet(pet, Ghost::GHOST_TYPE_SLAVE, 33, 31)->mIsMainSlave = true;
    meet(wolf, Ghost::GHOST_TYPE_MONSTER, 33, 30);
    pass(0.5);
    tapThePet();
    EXPECT_EQ(body().AttackTarget(), world::object(wolf));
    EXPECT_TRUE(requests(Id::cReqSwithSlaveAIMode).empty());
    // With nobody behind the pet, the same tap is meant for the pet itself and sends the request
    // about its mode.
    reply(Id::cNotifyMapBye, wolf);
    frames();
    tapThePet();
    EXPECT_EQ(requests(Id::cReqSwithSlaveAIMode).size(), 1);
}

struct Flights : OnTheMap {
    using Flight = std::tuple<Text, int32_t, int32_t, int32_t, Text, int32_t>;

    // Gives the fly requests since the last reading. Their last number tells the kinds apart: 0
    // for a flight by shoe, 15 for one to a target.
    std::vector<Flight> flights()
    {
        std::vector<Flight> all;
        for (const sandbox::Request& request : requests(Id::cReqFly))
            all.push_back(request.as<Text, int32_t, int32_t, int32_t, Text, int32_t>());
        return all;
    }
    void holdShoes(int32_t slot, int32_t count)
    {
        part<sandbox::BelongingsServer>().put(session(), slot,
                                              sandbox::Belongings::makeItem(19067, count));
        // The client has to hear of the new items before an offer can count them.
        frames();
    }
    static void offerShoes(const Text& map)
    {
        // The button flies to the place last searched for, so the goal must be set before the
        // message that brings up the button.
        DisplayMap::CouldUseFeiXie = true;
        std::tie(DisplayMap::mLastFindMap, DisplayMap::mLastFindMapX, DisplayMap::mLastFindMapY) =
            std::tuple(map, 24, 25);
        DisplayMap::setMLastFindTargetName("2005");
        MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 1);
        frames();
    }
};

TEST_F(Flights, TakeShoesOrAVipAndAnotherMap)
{
    const auto offers = replace("UIMsgReceive", "processBuyVIPPanel");
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    // Slot 49 is not counted, but 0 and 48 are: further down, 3 + 2 shoes read as x5 in spite of
    // the 7 here.
    holdShoes(49, 7);
    offerShoes("field");
    EXPECT_EQ(read("mFlyShoeNum"), "x0");
    tap("ShoeButton");
    pass(0.6);
    EXPECT_EQ(offers->made.size(), 1);

    VIPData::VIPTIME = VIPData::VIPTIMELIMIT = INT32_MAX;
    // He is in the village already. A flight within the same map gives a tip and no request, even
    // to a VIP.
    offerShoes("village");
    EXPECT_EQ(read("mFlyShoeNum"), "VIP");
    alerts.clear();
    tap("ShoeButton");
    pass(0.6);
    EXPECT_EQ(offers->made.size(), 1);
    EXPECT_EQ(texts(alerts), Lines{Global::GetTip("F_S_B_11439")});
    EXPECT_TRUE(flights().empty());

    VIPData::VIPTIME = 0;
    holdShoes(0, 3);
    holdShoes(48, 2);
    offerShoes("field");
    EXPECT_EQ(read("mFlyShoeNum"), "x5");
    EXPECT_TRUE(shown("FirstThreeTips"));
    // The tips came with the first offer that found shoes, and this second one must leave them
    // out.
    offerShoes("field");
    EXPECT_FALSE(shown("FirstThreeTips"));
    tap("ShoeButton");
    pass(0.7);
    EXPECT_EQ(flights(), (std::vector{Flight("field", 24, 25, 1, "2005", 0)}));
    EXPECT_FALSE(FlyShoeButton::Instance);
}

TEST_F(Flights, WaitForTheBarAndTheServersSecondWord)
{
    const auto goal = make<FlyParam>("field", 22, 23, 4, "2005", FlyParam::toTarget);
    // The bar takes one second. Cancelled halfway, the flight must not even send request 301.
    goal->flyTime = 1;
    MsgDispatch::SendMsg(LocalMsgType::FLY_PROGRESS_BEGIN, goal);
    pass(0.5);
    MsgDispatch::SendMsg(LocalMsgType::FLY_PROGRESS_BEGIN, FlyParam::CreateCancelParam());
    pass(1);
    EXPECT_TRUE(requests("ClientOperThroughServer", 301).empty());

    MsgDispatch::SendMsg(LocalMsgType::FLY_PROGRESS_BEGIN, goal);
    pass(0.8);
    // The server's word arrives at 0.8 seconds, before the bar is full, and has to be kept until
    // then: 0.8 + 0.4 passes the one second.
    MsgDispatch::SendMsg(LocalMsgType::FLY_AFTER_CHECK_RESULT, false);
    frames();
    EXPECT_TRUE(flights().empty());
    pass(0.4);
    EXPECT_EQ(flights(), (std::vector{Flight("field", 22, 23, 4, "2005", 15)}));
}

TEST_F(Flights, EndWithTheGameThatTheyBeganIn)
{
    const auto goal = make<FlyParam>("field", 22, 23, 4, "2005", FlyParam::toTarget);
    goal->flyTime = 1;
    MsgDispatch::SendMsg(LocalMsgType::FLY_PROGRESS_BEGIN, goal);
    pass(0.5);
    // The reset comes at half the bar. If the bar ran on, its request would go out in a game that
    // did not begin the flight.
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    pass(1);
    EXPECT_TRUE(requests("ClientOperThroughServer", 301).empty());
}

TEST_F(Flights, OfTheTransferMenuAreLinks)
{
    const auto links = replace("XmlDataParse", "ParseLinkText");
    const auto effects = replace("XmlDataParse", "PlayFlyEffect");
    const auto menu = Node::create("menu")->add<TransferControllerData>();
    Node::create("another")->add<TransferControllerData>();
    // The number comes from the button's name, so go_12_x gives 12 and drops the rest. Page and
    // state decide between talk and itemtalk, and a name without a number makes no link.
    for (const auto& [state, page, button] :
         {std::tuple(0, "1_City", "go_12_x"), {1, "3_FB", "go_34"}, {0, "1_City", "plain"}}) {
        menu->Init(state);
        menu->ClickToFly(Node::create(button, Node::create("grid", Node::create(page))));
    }
    ASSERT_EQ(links->made.size(), 2);
    EXPECT_TRUE(links->made[0].starts_with("event:talk_12 "));
    EXPECT_TRUE(links->made[1].starts_with("event:itemtalk_34 "));
    EXPECT_EQ(effects->made.size(), 1);

    // A number may come as text, and the missing need_item_num is read as 0.
    const TransferSystem cost(parseJson(R"({"id": 3, "need_item": "4001", "archer_id": 9})"));
    EXPECT_EQ(std::tuple(cost.id, cost.need_item_id, cost.need_item_num, cost.archer_id),
              std::tuple(3, 4001, 0, 9));
}

struct Rocks : KitTest {};

TEST_F(Rocks, RiseInTurnAsFarAsTheyHaveSizesAndVanishTogether)
{
    const Ref<Node> effect = Node::create("rocks");
    for (int i = 0; i < 31; ++i)
        Node::create("rock", effect);
    effect->add<CreateRocks>();
    pass(0.2);
    // The second rock is up after 0.2 seconds while the thirtieth is still hidden, so they rise
    // one after another.
    EXPECT_FLOAT_EQ(effect->child(1)->localScale().y, 2.3f);
    EXPECT_FALSE(effect->child(29)->active());
    EXPECT_TRUE(until([&] { return effect->child(29)->active(); }, 1));
    pass(0.3);
    // Shortly after child 29 has risen, the first rock is hidden too. Child 30 is the one beyond
    // the last that is seen to rise.
    EXPECT_FALSE(effect->child(0)->active() || effect->child(30)->active());
}

}
