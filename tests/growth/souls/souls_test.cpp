/*
 * Feeds hand-made server replies to the soul panel and to the soul button on a system's page, then
 * looks at the labels they show and the requests they send. The fixture silences the server and
 * opens the panel; after that tell() hands a window the state of its soul, and the tests send the
 * activation replies themselves. A reply finds its system by the window number, so the same
 * message can be aimed at the shown system or at another one. Looking at the requests also takes
 * them away, so a later count covers what was sent since.
 */
#include "growth/souls/soul_info_panel_data.h"
#include "growth/souls/soul_item_data.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "sandbox/economy/till_server.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using testing::IsEmpty;

namespace {

// The windows to which the server sends its replies about these systems.
constexpr int32_t wing = 1, mount = 2, matrix = 3, cloak = 109;

Ref<funcsystem::SoulData> soulOf(int32_t state, int32_t level = 0, int32_t discountSeconds = 0)
{
    const auto soul = make<funcsystem::SoulData>();
    soul->soulState = state;
    soul->soulLevel = level;
    soul->soulDiscountCD = discountSeconds;
    return soul;
}

// The panel of the mount's soul, before a server that says only what the test says.
struct SoulsOfSystems : Playing {
    SoulsOfSystems()
    {
        // Must come before the panel opens, or the local server would answer its first question
        // and mix its own state with what the test tells.
        silenceServer();
        UIManager::Open("soulinfopanel", Text("1235"));
        frames();
    }
    // The two prices are fixed and differ, so a label tells which of them the panel took. Tests in
    // which a press should lead to a payment pass 1 as the way.
    void tell(int32_t window, const Ref<funcsystem::SoulData>& soul, int32_t way = 0) const
    {
        const auto base = make<funcsystem::s_c_soul_base_data>();
        base->data = soul;
        base->activeWay = way;
        base->price = 600;
        base->disPrice = 450;
        replyToWindow(window, 20, base);
    }
};

}

TEST_F(SoulsOfSystems, CostTheirDiscountPriceWhileItLasts)
{
    tell(mount, soulOf(SoulSystem::Ready, 0, 3));
    EXPECT_EQ(read("newPrice_lbl"), "450");
    EXPECT_EQ(read("oldPrice_lbl"), "600");
    EXPECT_EQ(requests("mount", 111).size(), 1);
    // The discount was given 3 seconds, so this steps just past its end. The count above has taken
    // the request of the opening, and the one counted below is new.
    pass(3.1);
    EXPECT_EQ(requests("mount", 111).size(), 1) << "asks for the price that holds from now on";
    tell(mount, soulOf(SoulSystem::Ready));
    EXPECT_EQ(read("newPrice_lbl"), "600");
    EXPECT_FALSE(shown("oldPrice_lbl"));
}

TEST_F(SoulsOfSystems, AnswerForAnotherSystemChangesNothing)
{
    tell(mount, soulOf(SoulSystem::Active, 2));
    const Text level = read("lv_lbl"), name = read("titleName_lbl");
    // Level 4 differs from the shown 2, so the label would betray an answer taken by the wrong
    // system.
    tell(cloak, soulOf(SoulSystem::Active, 4));
    EXPECT_EQ(read("lv_lbl"), level);
    EXPECT_EQ(read("titleName_lbl"), name);
}

TEST_F(SoulsOfSystems, ASystemWithoutSoulIsPassedOver)
{
    // The panel starts at the mount. Told that it has no soul, it goes on to the matrix by itself,
    // and from there the left arrow must jump over the mount to the wing.
    tell(mount, soulOf(SoulSystem::None));
    frames();
    EXPECT_EQ(requests("matrix", 111).size(), 1);
    tell(matrix, soulOf(SoulSystem::Active, 1));
    tap("left_btn");
    EXPECT_EQ(requests("wing", 111).size(), 1);
}

TEST_F(SoulsOfSystems, TheyArePassedOverToTheLeftAsWell)
{
    const SoulSystem& fourth = SoulSystem::all()[3];
    // Two steps right and one left bring the panel from the mount to the matrix with its last move
    // to the left. Missing souls then send it further that way, over the mount to the wing, and
    // when the wing falls away too it has to turn round to the fourth system.
    tap("right_btn");
    tap("right_btn");
    tap("left_btn");
    requests();
    tell(matrix, soulOf(SoulSystem::None));
    frames();
    EXPECT_EQ(requests("mount", 111).size(), 1);
    tell(mount, soulOf(SoulSystem::None));
    frames();
    EXPECT_EQ(requests("wing", 111).size(), 1);
    tell(wing, soulOf(SoulSystem::None));
    frames();
    EXPECT_EQ(requests(fourth.growth().luaName, 111).size(), 1) << "the first that is left";
    EXPECT_FALSE(shown("left_btn"));
}

TEST_F(SoulsOfSystems, QuickTapsOnTheArrowTurnAsManyPages)
{
    const SoulSystem& fifth = SoulSystem::all()[5];
    tapFiveTimes(shown("right_btn"), 0.15);
    EXPECT_EQ(requests(fifth.growth().luaName, 111).size(), 1);
}

TEST_F(SoulsOfSystems, APressAsksOnceAndOnlyItLeadsToAPayment)
{
    tell(mount, soulOf(SoulSystem::Ready), 1);
    const auto payNext = make<funcsystem::s_c_soul_active>();
    // A style of 1 leads to the payment, but no press came before this answer, so no question may
    // appear.
    payNext->style = 1;
    payNext->data = soulOf(SoulSystem::Ready);
    replyToWindow(mount, 21, payNext);
    frames(3);
    EXPECT_FALSE(shown("确定")) << "nobody has asked";
    tap("up_btn");
    tap("up_btn");
    EXPECT_EQ(requests("mount", 112).size(), 1);
}

TEST_F(SoulsOfSystems, ALateAnswerLeadsToThePaymentForTheSoulThatWasAwakened)
{
    // Has to be in place before the answer comes, since it records the payments for the check at
    // the end.
    const Ref<Calls> paid = replace("GameSdkManager", "SDK_Pay");
    tell(mount, soulOf(SoulSystem::Ready), 1);
    tap("up_btn");
    tap("right_btn");
    // From here on the panel shows the matrix, while the answer below goes to the mount's window.
    // Exactly one payment may follow, and it must be for the mount.
    tell(matrix, soulOf(SoulSystem::Active, 1));
    pass(3);
    const auto payNext = make<funcsystem::s_c_soul_active>();
    payNext->style = 1;
    replyToWindow(mount, 21, payNext);
    EXPECT_THAT(paid->made, testing::ElementsAre(testing::StartsWith("1901")));
}

TEST_F(SoulsOfSystems, TheButtonOnItsPageFollowsItsOwnSystemOnly)
{
    tell(mount, soulOf(SoulSystem::Ready));
    const auto button = open<SoulItemData>("soulbutton");
    Registry::call(*button, "SetData", std::array<Value, 2>{soulOf(SoulSystem::Ready), "1271"});
    const auto active = make<funcsystem::s_c_soul_active>();
    active->data = soulOf(SoulSystem::Active, 1);
    replyToWindow(mount, 21, active);
    const auto payNext = make<funcsystem::s_c_soul_active>();
    payNext->style = 1;
    replyToWindow(cloak, 21, payNext);
    EXPECT_TRUE(button->add_go->active());
    // The very message that left the button alone when it went to the mount now changes it: the
    // window number decides.
    replyToWindow(cloak, 21, active);
    EXPECT_FALSE(button->add_go->active());
    EXPECT_EQ(button->lv_lbl->text(), "1级");
}

TEST_F(SoulsOfSystems, APaidSoulAwakensOnTheOpenPageOfItsSystem)
{
    constexpr int32_t gradeOfTalismans = 2401;
    const auto button = open<SoulItemData>("soulbutton");
    Registry::call(*button, "SetData", std::array<Value, 2>{soulOf(SoulSystem::Ready), "1258"});
    part<sandbox::TillServer>().credit(session(), gradeOfTalismans);
    frames();
    EXPECT_EQ(button->lv_lbl->text(), "1级");
}

TEST_F(SoulsOfSystems, WithoutAnySoulThePanelAsksForNothingMore)
{
    for (const int32_t window : {1, 2, 3, 82, 108, 109, 110})
        tell(window, soulOf(SoulSystem::None));
    frames();
    tap("up_btn");
    // Drops what the panel asked on its way from soul to soul, so that the last check sees only
    // what the late answer causes.
    requests();
    tell(mount, soulOf(SoulSystem::Active, 1));
    EXPECT_THAT(requests(), IsEmpty());
}
