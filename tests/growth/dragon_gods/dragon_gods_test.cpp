/*
 * Tests the dragon gods' window with its pages for activation, stars and balls, and the logic
 * behind it for breaking balls down and for suits. openPage opens the window on a page and tells
 * it of two gods, one awake and one not; tell, tellStar and putBall then change what the client
 * knows, and the test reads marks, labels or requests. Answers reach the window as messages, while
 * balls go through the sandbox's belongings. Some tests open no page and ask the logic directly.
 */
#include "config/table_keys.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "growth/dragon_gods/balls/dragon_ball_panel_data.h"
#include "growth/dragon_gods/balls/dragon_ball_rows.h"
#include "growth/dragon_gods/dragon_god_bg_panel_data.h"
#include "growth/dragon_gods/dragon_god_panels.h"
#include "growth/dragon_gods/dragon_god_rows.h"
#include "messages/DragonGod.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "tables/DragonGodBallDressDB.h"
#include "tables/DragonGodStarDB.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/drop_down.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

using Gods = LogicLibrary::DragonGodPanelLogic;

// The dragon gods' window with empty bags, before a server that says only what the test says.
struct DragonGodsWindow : Playing {
    static constexpr int32_t window = 1018, horn = 8781;

    DragonGodsWindow()
    {
        silenceServer();
        // Common items, balls in the bag and balls being worn lie in three dictionaries, but one
        // numbering of positions serves them all, so the same put empties each.
        for (const auto* items :
             {&client->BagItemDic, &client->DragonGodBagItemDic, &client->DragonGodDressBagItemDic})
            for (const int32_t position : items->keys())
                part<sandbox::BelongingsServer>().put(session(), position, nullptr);
        frames();
    }
    void openPage(Gods::Function page)
    {
        // The gods are told once the window is open, and the requests from opening it are dropped
        // last, so that a test finds only those of its own taps.
        panel = open<DragonGodBgPanelData>("dragongodbgpanel", int32_t(page));
        tell({god(1, 1, {1, 2}), god(2, 0, {0, 1})});
        requests();
    }
    // The state also serves as grade and as the sign that the look is worn, so a god told with 1
    // is awake, of grade 1 and dressed. Parts are numbered from 1 by their place, because the size
    // is read after adding: {0, 1} gives part 1 without a star and part 2 with one.
    static Gods::God god(int32_t id, int32_t state, std::initializer_list<int32_t> stars)
    {
        const auto told = make<DragonGod::DragonGodData>();
        told->nDragonGodId = id;
        told->nDragonGodState = told->nModelDressFg = told->nGrade = state;
        told->nTotalCE = 1000 * id;
        for (const int32_t star : stars) {
            told->partList.add(make<DragonGod::DragonGodPartData>());
            told->partList.back()->nPartId = told->partList.size();
            told->partList.back()->nStar = star;
        }
        return told;
    }
    void tell(const List<Gods::God>& gods) const
    {
        const auto list = make<DragonGod::S_C_DragonGodStarPanel>();
        list->dragonGodList = gods;
        replyToWindow(window, 1, list);
    }
    // Unlike the list in a god's record, partList is a single part in this message, and it may be
    // null.
    void tellStar(int32_t id, int32_t part, int32_t star, int32_t grade = 1) const
    {
        const auto result = make<DragonGod::S_C_DragonGodUpStarSucc>();
        result->nDragonGodId = id;
        result->nGrade = grade;
        result->nModelDressFg = 1;
        result->nTotalCE = 7000;
        result->partList = make<DragonGod::DragonGodPartData>();
        result->partList->nPartId = part;
        result->partList->nStar = star;
        replyToWindow(window, 2, result);
    }
    void putBall(int32_t position, int32_t type) const
    {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              sandbox::Belongings::makeItem(type));
        // The frames let the new ball reach the client and the open page before anything is read.
        frames(10);
    }
    static Ref<Gods> logic() { return ModelManager::Get<Gods>(); }

    // Stays null until openPage is called, so tests that skip it must not use it.
    Ref<DragonGodBgPanelData> panel;
};

}

TEST_F(DragonGodsWindow, LightsPartsThenAwakensAndWearsTheLook)
{
    openPage(Gods::Activation);
    tap("dragongodhead/沧澜龙神");
    tap("active_btn");
    tap("active_btn");
    EXPECT_EQ(sent<DragonGod::C_S_ActDragonGod>("DragonGod", 106)->nDragonGodId, 2)
        << "two taps ask once";
    tap("dragongodpart/未点亮");
    tap("dragongodpart/未点亮");
    const auto wish = sent<DragonGod::C_S_DragonGodUpStar>("DragonGod", 101);
    EXPECT_EQ(wish->nDragonGodId, 2);
    EXPECT_EQ(wish->nPartId, 1);

    // The choice goes back to the first god before the second one's answer arrives. An answer
    // applied to whoever is chosen would raise the wrong grade.
    tap("dragongodhead/赤霄龙神");
    const auto awake = make<DragonGod::S_C_ActDragonGodSucc>();
    awake->nDragonGodId = 2;
    awake->nModelDressFg = 1;
    awake->nGrade = 3;
    awake->nDragonGodState = 1;
    replyToWindow(window, 4, awake);
    EXPECT_EQ(logic()->gods[0]->nGrade, 1) << "a late answer is for its own god";
    EXPECT_EQ(logic()->gods[1]->nGrade, 3);
    EXPECT_TRUE(until([] { return bool(shown("unlockpanel")); }));
}

TEST_F(DragonGodsWindow, OneIsAnnouncedThoughTheListAlreadyKnowsHimAwake)
{
    openPage(Gods::Activation);
    // The list makes the second god awake before the answer comes, so the announcement has to hang
    // on the answer itself and not on a change of state from 0 to 1.
    tell({god(1, 1, {1}), god(2, 1, {1})});
    const auto awake = make<DragonGod::S_C_ActDragonGodSucc>();
    awake->nDragonGodId = 2;
    awake->nDragonGodState = 1;
    replyToWindow(window, 4, awake);
    EXPECT_TRUE(until([] { return bool(shown("unlockpanel")); }));
}

TEST_F(DragonGodsWindow, AStarGoesToTheGodOfTheReply)
{
    openPage(Gods::Stars);
    EXPECT_EQ(read("part_lbl"), "1星");
    tap("dragongodpart/2星");
    EXPECT_EQ(read("part_lbl"), "2星");
    give(horn, 1);
    tap("dragongodpanel/active_btn");
    EXPECT_EQ(sent<DragonGod::C_S_DragonGodUpStar>("DragonGod", 101)->nPartId, 2);
    tap("dragongodhead/沧澜龙神");
    EXPECT_EQ(read("part_lbl"), "1星") << "the same part of the other god";
    // The answer for god 1 arrives while god 2 is shown, whose part 2 keeps its one star. The
    // chosen part survives the change of god, so going back shows part 2 of god 1 with its new
    // three stars.
    tellStar(1, 2, 3);
    EXPECT_EQ(read("part_lbl"), "1星");
    tap("dragongodhead/赤霄龙神");
    EXPECT_EQ(read("part_lbl"), "3星");

    const auto withoutPart = make<DragonGod::S_C_DragonGodUpStarSucc>();
    withoutPart->nDragonGodId = 1;
    replyToWindow(window, 2, withoutPart);
    EXPECT_EQ(read("part_lbl"), "3星");
}

TEST_F(DragonGodsWindow, ATopStarAndADarkPartTakeNothing)
{
    openPage(Gods::Stars);
    // Five stars are the top, so the first god shows no cost. The second has a part without a
    // star, which this page doesn't light; that belongs to the page of activation.
    tell({god(1, 1, {5}), god(2, 0, {0}), god(3, 0, {})});
    EXPECT_TRUE(shown("已满"));
    EXPECT_FALSE(shown("activeCost_tf"));
    tap("dragongodhead/沧澜龙神");
    EXPECT_FALSE(shown("已满"));
    tap("dragongodpanel/active_btn");
    EXPECT_THAT(requests("DragonGod", 101), IsEmpty());
    tap("dragongodhead/金曜龙神");
    // The list becomes empty while a god without parts is chosen, so the tap finds nothing to
    // raise and must send nothing.
    tell({});
    tap("dragongodpanel/active_btn");
    EXPECT_THAT(requests("DragonGod", 101), IsEmpty());
}

TEST_F(DragonGodsWindow, HeadsAreRedForTheOpenPage)
{
    openPage(Gods::Activation);
    const auto red = [&] {
        std::vector<bool> marks;
        for (const auto& head : shownRows<DragonGodSkillItemData>(panel->head_grid))
            marks.push_back(head->redPoint_go->active());
        return marks;
    };
    EXPECT_THAT(red(), ElementsAre(false, false));
    // The two horns stay in the bag while the pages change. On the first page they can light the
    // second god's dark part, on the next they can raise the first god, and on the page of balls
    // they count for nothing.
    give(horn, 2);
    EXPECT_THAT(red(), ElementsAre(false, true)) << "a dark part can be lit";
    tap("dragongodbgpanel/升星");
    frames();
    EXPECT_THAT(red(), ElementsAre(true, false)) << "but not here";
    tap("dragongodbgpanel/龙珠");
    frames();
    EXPECT_THAT(red(), ElementsAre(false, false));
    // Neither god wears a ball, so a single one in the bag marks both.
    putBall(24003, 250104);
    EXPECT_THAT(red(), ElementsAre(true, true));
}

TEST_F(DragonGodsWindow, APageOfALaterVersionHasNoTab)
{
    row(JsonDB::system_openDBDict, Gods::Balls)._version = 999;
    // The server says the page is open, so only the version can be what hides its tab.
    client->serverSystemOpenDic.set(Gods::Balls, 1);
    openPage(Gods::Activation);
    EXPECT_TRUE(shown("dragongodbgpanel/升星"));
    EXPECT_FALSE(shown("dragongodbgpanel/龙珠"));
}

TEST_F(DragonGodsWindow, TheBestBallIsPutOn)
{
    openPage(Gods::Balls);
    // A ball's type is 250000 + phase * 100 + place, so both fit place 1, and 250301 of phase 3
    // beats 250101 of phase 1.
    putBall(24000, 250101);
    putBall(24001, 250301);
    tap("dragonballplace/佩戴");
    tap("dragonballplace/佩戴");
    const auto wish = sent<DragonGod::C_S_DressDragonGodBall>("DragonGod", 103);
    EXPECT_EQ(wish->nDragonGodId, 1);
    EXPECT_EQ(wish->nBallPos, 24001);
    // Taking the ball out of the bag and putting the same type at the worn position stands in for
    // the server's answer. Row 1001 is place 1 of god 1.
    part<sandbox::BelongingsServer>().put(session(), 24001, nullptr);
    putBall(row(JsonDB::DragonGodBallDressDBDict, 1001)._dressPos, 250301);
    EXPECT_FALSE(shown("dragonballplace/佩戴")) << "the rest is poorer";
}

TEST_F(DragonGodsWindow, TicksGoWithTheirBalls)
{
    openPage(Gods::Balls);
    // Three balls of phase 1 for places 1 to 3, worth 20 each, which gives the 60 below.
    for (int32_t place = 0; place < 3; ++place)
        putBall(24000 + place, 250101 + place);
    tap("一键分解");
    // An empty confirmation must not leave the page waiting for an answer, or the later one would
    // be held back.
    tap("确认分解");
    EXPECT_THAT(requests("DragonGod", 107), IsEmpty()) << "nothing is ticked, and nothing awaited";
    panel->node()->below<DragonBallPanelData>()->phase->OpenClick();
    frames();
    tap("dropdownrow/一阶");
    frames(10);
    EXPECT_EQ(read("getGrade_lbl"), "可得龙魂：60");
    // A tick belongs to the ball and not to its position. The new ball at 24001 comes without one,
    // so the sum falls from 60 to 40 and that position is missing from the request.
    putBall(24001, 250301);
    EXPECT_EQ(read("getGrade_lbl"), "可得龙魂：40") << "another ball lies there now";
    tap("确认分解");
    EXPECT_THAT(requests("DragonGod", 107), IsEmpty()) << "he is asked: nobody wears any";
    tap("确定");
    EXPECT_THAT(sent<DragonGod::S_C_DecomposeBall>("DragonGod", 107)->nPos.view(),
                ElementsAre(24000, 24002));
}

TEST_F(DragonGodsWindow, ThePageOfBallsBeginsAnew)
{
    openPage(Gods::Balls);
    putBall(24000, 250101);
    tap("一键分解");
    // The box and the cell itself work the same tick, so the second tap takes back the first.
    tap(shown("dragonballcell/box_spr"));
    EXPECT_EQ(read("getGrade_lbl"), "可得龙魂：20");
    tap(shown("dragonballcell/mQua"));
    EXPECT_EQ(read("getGrade_lbl"), "可得龙魂：0");
    // Ticked once more, so that leaving the page has something to clear.
    tap(shown("dragonballcell/mQua"));
    tap("dragongodbgpanel/升星");
    tap("dragongodbgpanel/龙珠");
    EXPECT_TRUE(shown("一键分解"));
    EXPECT_THAT(logic()->ticked().view(), IsEmpty());
}

TEST_F(DragonGodsWindow, AFilteredListBeginsAtItsTop)
{
    openPage(Gods::Balls);
    // The balls alternate between phases 1 and 2, so the filter leaves 45, still a long list. They
    // are put in directly with one wait at the end, since putBall would run ten frames for each.
    for (int32_t place = 0; place < 90; ++place)
        part<sandbox::BelongingsServer>().put(
            session(), 24000 + place, sandbox::Belongings::makeItem(place % 2 ? 250101 : 250201));
    frames(10);
    const auto page = panel->node()->below<DragonBallPanelData>();
    const auto list = page->item_grid->node()->above<ScrollView>();
    list->resetPosition();
    const float top = list->node()->localPosition().y;
    list->setOffset({0, 0.5f});
    // If the list had not really moved away, the last check would hold without proving anything.
    ASSERT_GT(list->node()->localPosition().y, top + 100);
    page->phase->OpenClick();
    frames();
    tap("dropdownrow/一阶");
    EXPECT_NEAR(list->node()->localPosition().y, top, 0.01f);
}

TEST_F(DragonGodsWindow, ManyBallsGoInSeveralMessages)
{
    for (int32_t place = 0; place < 150; ++place)
        part<sandbox::BelongingsServer>().put(session(), 24000 + place,
                                              sandbox::Belongings::makeItem(250101));
    frames();
    // The logic is filled directly, without a panel or a question to confirm. A message takes at
    // most 99 positions, so 150 balls go as 99 and 51.
    for (const Gods::Ball& ball : client->DragonGodBagItemDic.values())
        logic()->DragonGodBallBagGouItemsAdd(ball);
    logic()->RequestDecomposeBallClickBtn();
    frames();
    const auto sentOnes = requests("DragonGod", 107);
    ASSERT_THAT(sentOnes, SizeIs(2));
    EXPECT_EQ(sentOnes[0].message<DragonGod::S_C_DecomposeBall>()->nPos.size(), 99);
    EXPECT_EQ(sentOnes[1].message<DragonGod::S_C_DecomposeBall>()->nPos.size(), 51);
}

TEST_F(DragonGodsWindow, ASuitHasThePhaseOfItsPoorestBall)
{
    const Gods::God dragon = god(1, 1, {1});
    // Places 2 and 3 have phase 2 and the other seven phase 3. The suit therefore counts as phase
    // 2 with nine of nine, and as phase 3 with seven of nine.
    const int32_t phases[] = {3, 2, 2, 3, 3, 3, 3, 3, 3};
    for (int32_t place = 1; place <= 9; ++place) {
        // Checked before each ball is put on, so even with eight worn the suit is not active and
        // its phase stays at 1.
        EXPECT_FALSE(Gods::SuitIsActive(dragon));
        EXPECT_EQ(Gods::GetSuitPhase(dragon), 1);
        putBall(row(JsonDB::DragonGodBallDressDBDict, 1000 + place)._dressPos,
                250000 + phases[place - 1] * 100 + place);
    }
    EXPECT_TRUE(Gods::SuitIsActive(dragon));
    EXPECT_EQ(Gods::GetSuitPhase(dragon), 2);
    EXPECT_EQ(Gods::GetSuitActiveNum(dragon, 3), 7);
    openPanel("dragongodsuitpanel", dragon);
    EXPECT_EQ(read("curTitle_lbl"), "2阶套装（9/9）");
    EXPECT_EQ(read("nextTitle_lbl"), "3阶套装（7/9）");
}

TEST_F(DragonGodsWindow, TheTwelfthIsDraggedIntoSightAndAwakened)
{
    openPage(Gods::Activation);
    const List<Gods::God> gods;
    // Each has his one part lit but is not awake, so any of them could be awakened and the request
    // shows which one was really tapped.
    for (int32_t id = 1; id <= 12; ++id)
        gods.add(god(id, 0, {1}));
    tell(gods);
    // The drag hands back the last head itself. Tapping that node, and not a name shared by all
    // the heads, makes sure that the twelfth is chosen.
    const Ref<Node> last = dragToLast("dragongodhead/ground", {0, 200});
    ASSERT_TRUE(last);
    tap(last);
    tap("active_btn");
    EXPECT_EQ(sent<DragonGod::C_S_ActDragonGod>("DragonGod", 106)->nDragonGodId, 12);
}
