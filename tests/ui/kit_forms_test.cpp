/*
 * Checks small building blocks of windows, from award buttons and attribute lists to tabs, a
 * running light and answer slots, by what can be read afterwards on the screen or from their
 * state. A test builds nodes under the fixture's panel, calls the helper and then compares texts,
 * materials and activity. What comes with time or with the next frame is driven by pass() and
 * frames(), so it is looked at only after one of them. Many tests go through several states in a
 * row, and there the order matters, since a later step starts from what an earlier one left
 * behind.
 */
#include "core/events/event_ids.h"
#include "core/time/answer_slot.h"
#include "engine/assets/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "tests/kit/screen.h"
#include "tests/ui/counting_page.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/award_button.h"
#include "ui/kit/kept_pages.h"
#include "ui/kit/ring_light.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

namespace {

using KitForms = Screen;
using testing::ElementsAre;

TEST_F(KitForms, AnAwardIsClaimedOnceAndThenMarked)
{
    const Ref<Node> redPoint = addNode(panel), mark = addNode(panel);
    const auto button = add<Sprite>();
    // The words carry their own trailing blank, so a state without a mark ends in one, as in
    // "button grey "; the expected strings must keep it.
    const auto look = [&] {
        return fmt::format("{}{}{}{}", button->node()->active() ? "button " : "",
                           button->material() ? "grey " : "", redPoint->active() ? "point " : "",
                           mark->active() ? "mark" : "");
    };
    // With toClaim = 0 the state 0 can be claimed, which by default is the grey button, and 1
    // turns grey instead. A state that fits nothing, such as 7, is shown as grey too.
    constexpr AwardNumbers levelGift{.toClaim = 0};
    for (const auto& [state, numbers, expected] :
         {std::tuple(0, AwardNumbers(), "button grey "),
          std::tuple(1, AwardNumbers(), "button point "),
          std::tuple(2, AwardNumbers(), "grey mark"), std::tuple(7, AwardNumbers(), "button grey "),
          std::tuple(0, levelGift, "button point "), std::tuple(1, levelGift, "button grey ")}) {
        showAward({button, redPoint, mark}, awardOf(state, numbers));
        EXPECT_EQ(look(), expected) << state;
    }
    // Without a mark of its own the button stays in sight and gets a stamp as its child. Claimed
    // comes twice to show that the stamp is made once and then switched, as the child count
    // remains 1.
    for (const Award award : {Award::Claimed, Award::ToClaim, Award::Claimed}) {
        showAward({button}, award);
        const Ref<Node> stamp = button->node()->child(0);
        EXPECT_TRUE(button->node()->active());
        EXPECT_EQ(bool(button->material()), award == Award::Claimed);
        EXPECT_EQ(stamp->active(), award == Award::Claimed);
        EXPECT_FALSE(stamp->component<Sprite>()->material()) << "red, not grey";
        EXPECT_EQ(button->node()->childCount(), 1);
    }
}

// A list of attributes, of which the view shows four.
struct AttributeList : Screen {
    // The region is given as centre and size, so it reaches from -45 + 60 = 15 down to -105. Rows
    // 30 high with their centres at 0, -30, -60 and -90 fill it exactly.
    AttributeList()
    {
        const Ref<Node> window = addNode(panel);
        clip = window->add<Panel>();
        clip->setClipping(Clipping::Soft);
        clip->setBaseClipRegion({0, -45, 400, 120});
        view = window->add<ScrollView>();
        grid = addNode(window)->add<Grid>();
        grid->cellHeight = 30;
    }
    void show(std::initializer_list<int32_t> codes, int64_t value = 1) const
    {
        List<AttributeLine> lines;
        for (const int32_t code : codes)
            lines.add({code, value, {}});
        showAttributes(grid, builtin<Node>("attributeline")->component<AttributeRow>(), lines);
        frames();
    }
    bool showsTheFirst() const
    {
        return clip->shows(shownRows<AttributeRow>(grid)[0]->name_lbl->node()->position());
    }

    Ref<Panel> clip;
    Ref<ScrollView> view;
    Ref<Grid> grid;
};

TEST_F(AttributeList, BeginsAtItsStartForAnotherThingOnly)
{
    show({1, 2, 3, 4, 5, 6, 7, 8});
    // 120 units are four rows of 30, so the first row is out of sight.
    view->moveBy({0, 120});
    ASSERT_FALSE(showsTheFirst());
    show({1, 2, 3, 4, 5, 6, 7, 8, 9}, 2);
    EXPECT_FALSE(showsTheFirst()) << "the same have risen, and one has come";
    // Here the first two codes have changed places, which is enough to count as another thing. The
    // call before kept the old codes in their order, so new values and a ninth line left the view
    // where it was.
    show({2, 1, 3, 4, 5, 6, 7, 8, 9});
    EXPECT_TRUE(showsTheFirst());
}

TEST_F(AttributeList, IsInSightAfterItGotShorterWhileItWasHidden)
{
    show({1, 2, 3, 4, 5, 6, 7, 8});
    view->moveBy({0, 120});
    panel->setActive(false);
    // The list shrinks to two rows while the view still stands four rows down and the panel is
    // inactive. The view must be back at rows that exist once the panel is shown and the frames
    // have passed.
    show({1, 2});
    panel->setActive(true);
    frames();
    EXPECT_TRUE(showsTheFirst());
}

// Writes a line as code:value and adds +gain only if the optional gain is set.
Lines linesOf(const Attributes& now, const Attributes& next = {})
{
    Lines lines;
    for (const AttributeLine& line : attributeLines(now, next))
        lines.push_back(fmt::format("{}:{}{}", line.code, line.value,
                                    line.gain ? "+" + std::to_string(*line.gain) : ""));
    return lines;
}

TEST_F(KitForms, AttributesGainWhatTheNextLevelHasMore)
{
    // Code 1 rises from 200 to 260 and gains 60. Code 2 would fall from 80 to 50 and gets no gain.
    // Code 9 is missing now, so it follows at the end as 0 with 5 to gain.
    const Map<int32_t, int32_t> next{{2, 50}, {1, 260}, {9, 5}};
    EXPECT_THAT(linesOf(Text("1;200|2;80"), next), ElementsAre("1:200+60", "2:80", "9:0+5"));
    EXPECT_THAT(linesOf(Text("1;200|2;80")), ElementsAre("1:200", "2:80"));
    // A code that comes twice is matched in order and not summed: 4 - 1 = 3 for the first and 8 -
    // 2 = 6 for the second.
    EXPECT_THAT(linesOf(Text("5;1|5;2"), Text("5;4|5;8")), ElementsAre("5:1+3", "5:2+6"));
    EXPECT_THAT(linesOf(Text(), Text("3;7")), ElementsAre("3:0+7"));
}

TEST_F(KitForms, AttributesFillTheLabelsThatThereAre)
{
    const List<Ref<Label>> names{add<Label>(), add<Label>(), add<Label>()};
    const List<Ref<Label>> gains{add<Label>()};
    const List<Ref<Node>> arrows{addNode(panel), addNode(panel)};
    names[2]->setText("of another piece");
    // The groups may differ in length: two lines meet three names, whose last must be emptied, and
    // a single gain label. Code 7 is written as a percentage, 1250 becoming 12.50%, while code 1
    // keeps its plain 200.
    showAttributes({.names = names, .gains = gains, .arrows = arrows},
                   attributeLines(Text("1;200|7;1250"), Text("1;230")));
    EXPECT_THAT(read(names[0]->node()), testing::EndsWith("  200"));
    EXPECT_THAT(read(names[1]->node()), testing::EndsWith("  12.50%"));
    EXPECT_EQ(names[2]->text(), "");
    EXPECT_EQ(gains[0]->text(), "+30");

    showAttributes({.names = names, .gains = gains, .arrows = arrows},
                   attributeLines(Text("1;230")));
    EXPECT_EQ(gains[0]->text(), "");
    EXPECT_FALSE(arrows[0]->active());
}

TEST_F(KitForms, ACountDownEndsAtZeroOrLeavesItsLastSecond)
{
    for (const auto& [last, left] : {std::pair(CountdownSlot::ShowsZero, "00:00:00"),
                                     std::pair(CountdownSlot::KeepsLastSecond, "00:00:01")}) {
        const auto label = add<Label>();
        CountdownSlot timeLeft{panel.get(), last};
        bool hasEnded = false;
        timeLeft.start(2, label, [&] { hasEnded = true; });
        // The tenth beyond the two seconds lets the end come before it is looked at. Both kinds
        // call back; they differ in the text that stays.
        pass(2.1);
        EXPECT_TRUE(hasEnded);
        EXPECT_EQ(label->text(), left);
    }
}

struct ClosingList : Component {
    void redraw() { ++*redrawn; }

    // The component is destroyed during the test, so the test holds a second pointer to the
    // counter and can still read it afterwards.
    const std::shared_ptr<int32_t> redrawn = std::make_shared<int32_t>();
    RefreshSlot refresh{this, &ClosingList::redraw};
};

// An answer or a change may come in the very frame in which the window closes.
TEST_F(KitForms, AListThatIsClosingKeepsItsRowsAndIsNotDrawnAnew)
{
    const auto list = add<ClosingList>();
    const auto redrawn = list->redrawn;
    list->refresh.request();
    frames();
    EXPECT_EQ(*redrawn, 1);

    // The request is still waiting when the list is destroyed. Until the frame ends the list can
    // be filled, so the three rows must appear, but the waiting redraw is dropped and the count
    // stays at 1.
    list->refresh.request();
    destroy(list->node());
    showRows(list, addNode(panel), 3);
    EXPECT_EQ(shownRows(list).size(), 3);
    frames();
    EXPECT_EQ(*redrawn, 1);
}

TEST_F(KitForms, AClickSoundsOnceWhoeverAsksForIt)
{
    const ValueList sounds = hear(LocalMsgType::PLAY_SOUND);
    const auto button = builtin<Node>("pagetab");
    const Ref<Node> tab = instantiate(button, panel)->component<PageTab>()->ground_btn->node();
    // The first handler is silent, the second asks for the usual sound and the third for that of
    // closing. One sound for each tap shows that the tab adds its own only where the handler has
    // made none.
    void (*const handlers[])(Ref<Node>) = {[](Ref<Node>) {},
                                           [](Ref<Node>) { Global::OpenCloseSound(); },
                                           [](Ref<Node>) { Global::CloseButtonSound(); }};
    for (const auto handler : handlers) {
        tab->events().click = handler;
        tap(tab);
        pass(0.5);
    }
    EXPECT_THAT(texts(sounds), ElementsAre("clickbutton", "clickbutton", "closeui"));

    const Ref<Calls> own = replace("PageTab", "PlaySound");
    tab->events().click = handlers[0];
    tap(tab);
    EXPECT_EQ(own->arguments.size(), 1) << "a script gives the tab another sound";
    EXPECT_EQ(sounds.size(), 3);
}

struct Ring : Screen {
    RingLight light{panel.get(), {.slowSteps = 5, .fast = 0.1, .slow = 0.3}};
    std::vector<int32_t> lit;
    int ends = 0;

    // The cells are cleared before the run, because with skips the won cell is lit within the call
    // itself. The ends are not reset, so a test counts those of all its runs together.
    void run(int32_t cells, int32_t won, bool skips = false)
    {
        lit.clear();
        light.run(
            cells, won, [this](int32_t cell) { lit.push_back(cell); }, [this] { ++ends; }, skips);
    }
};

TEST_F(Ring, SlowsDownAndStopsOnTheWonCell)
{
    // A run starts on cell 0, so its 23rd step lights cell 22 % 10 = 2; likewise 24 % 10 = 4 and
    // 16 % 10 = 6.
    for (const auto& [won, steps] : {std::pair(2, 23), std::pair(4, 25), std::pair(6, 17)}) {
        run(10, won);
        // Of 23 steps, 18 quick ones take 1.8 seconds and 5 slow ones 1.5, together 3.3. The light
        // is therefore looked at after 3.1 seconds and again after 3.4.
        pass(0.1 * (steps - 5) + 0.3 * 4 + 0.1);
        EXPECT_TRUE(light.running());
        pass(0.3);
        EXPECT_FALSE(light.running());
        EXPECT_EQ(lit.size(), steps);
        EXPECT_EQ(lit.back(), won);
    }
    EXPECT_EQ(ends, 3);
}

TEST_F(Ring, EndsOnceHoweverItIsCutShort)
{
    run(10, 3, true);
    EXPECT_THAT(lit, ElementsAre(3));
    run(10, 7);
    pass(0.5);
    light.skip();
    light.skip();
    EXPECT_EQ(lit.back(), 7);
    run(0, 0);    // there are no cells yet
    run(10, 99);  // there is no such cell
    light.skip();
    EXPECT_EQ(lit.back(), 9);
    // The second skip() found nothing running and added no end. The four are those of cell 3, of
    // cell 7, of the run without cells and of the run whose 99 was brought down to the last cell,
    // 9.
    EXPECT_EQ(ends, 4);

    run(10, 1);
    panel->setActive(false);  // the player has chosen another tab
    pass(10);
    EXPECT_EQ(ends, 5);
}

// Offers four functions on two pages: closed and first lead to one, second and twin to the other.
// The owner is declared before the pages, which are built from it.
struct Hub : Screen {
    static constexpr int32_t closed = 501, first = 502, second = 503, twin = 504;

    Ref<CustomBehavior> owner = panel->add<CustomBehavior>();
    Ref<Grid> tabs = add<Grid>();
    Ref<Node> pagesParent = addNode(panel);
    KeptPages pages{owner.get()};

    Hub()
    {
        const Ref<CountingPage> one = addNode(root)->add<CountingPage>();
        const Ref<CountingPage> other = addNode(root)->add<CountingPage>();
        pages.add(closed, "关闭", one, &CountingPage::Ask);
        pages.add(first, "世界", one, &CountingPage::Ask);
        pages.add(second, "秘境", other, &CountingPage::Ask);
        // Adds 100, unlike Ask, so that the sum tells which of the two tabs has reached the shared
        // page.
        pages.add(twin, "幻境", other, [](CountingPage& page) { page.asked += 100; });
        for (const int32_t function : {first, second, twin})
            client->serverSystemOpenDic.set(function, 1);
    }

    void open(int32_t asked = 0)
    {
        pages.show(pagesParent, tabs, builtin<Node>("pagetab")->component<PageTab>(), asked);
    }
    List<Ref<CountingPage>> made() const { return pagesParent->allBelow<CountingPage>(true); }
};

TEST_F(Hub, ShowsTheAskedPageOrTheLastOrTheFirstThatIsOpen)
{
    // The steps build on one another: closed first falls back to the first open function, but once
    // second has been shown, both closed and 0 lead to second again.
    for (const auto& [asked, chosen] : {std::pair(closed, first), std::pair(second, second),
                                        std::pair(closed, second), std::pair(0, second)}) {
        open(asked);
        EXPECT_EQ(pages.chosen(), chosen);
    }
}

TEST_F(Hub, KeepsItsPagesWhichCountDownWhileTheyAreHidden)
{
    open();
    ASSERT_EQ(shownRows(tabs).size(), 3);
    pass(4);
    tap("秘境");
    EXPECT_EQ(pages.chosen(), second);
    ASSERT_EQ(made().size(), 2);
    EXPECT_FALSE(made()[0]->node()->active());
    pass(3);
    EXPECT_EQ(made()[0]->timeLeft.left(), 3);

    // Opening asked the page once and coming back to it makes 2; the second tap, on the tab
    // already chosen, does not ask again.
    tap("世界");
    tap("世界");
    EXPECT_EQ(made()[0]->asked, 2);
    tap("幻境");  // shares its page with 秘境
    EXPECT_EQ(made().size(), 2);
    EXPECT_EQ(made()[1]->asked, 101);
}

TEST_F(Hub, ItsTabsFollowTheRedPoints)
{
    open();
    // The closed function has no tab, so index 1 belongs to second.
    const auto tab = shownRows<PageTab>(tabs)[1];
    EXPECT_FALSE(tab->redPoint_go->active());
    client->mRedPointDic.set(second, 1);
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, second);
    frames();
    EXPECT_TRUE(tab->redPoint_go->active());
}

TEST_F(KitForms, ADeedWaitsForItsOwnAnswer)
{
    constexpr int32_t worn = -4, elsewhere = 12, firstInBag = 0;
    AnswerSlot question;
    DeedSlot deed, wearing;
    const auto awaited = [&] {
        return fmt::format("{}{}{}", question.isAwaited() ? "question " : "",
                           deed.isAwaited() ? "deed " : "", wearing.isAwaited() ? "wearing" : "");
    };
    const auto askAll = [&] { return question.ask() && deed.ask() && wearing.ask(worn); };
    ASSERT_TRUE(askAll());
    // A slot that still waits refuses to ask. The refused position does not replace the awaited
    // one either, as the change at 12 below leaves wearing waiting for -4.
    EXPECT_FALSE(deed.ask() || wearing.ask(elsewhere));
    pass(3);
    DeedSlot::noteItemChange(elsewhere);
    // Three seconds were enough for the plain question to lapse, while both deeds wait on.
    EXPECT_EQ(awaited(), "deed wearing");
    DeedSlot::noteItemChange(worn);
    EXPECT_EQ(awaited(), "deed ");
    // Position 0 is a real place and must be matched like any other; it does not stand for "no
    // position".
    for (const int32_t position : {worn, firstInBag}) {
        EXPECT_TRUE(wearing.ask(position));
        DeedSlot::noteItemChange(position);
        EXPECT_FALSE(wearing.isAwaited());
    }
    EXPECT_TRUE(wearing.ask()) << "now another answer comes";
    // Asked without a position, the slot is not freed by a change of items, but by answered().
    DeedSlot::noteItemChange(firstInBag);
    EXPECT_TRUE(wearing.isAwaited());
    wearing.answered();
    pass(8);
    EXPECT_EQ(awaited(), "") << "some answers get lost";

    ASSERT_TRUE(askAll());
    // Although called on AnswerSlot, this frees the deed slots as well, and all three can ask
    // again at once.
    AnswerSlot::releaseAll();
    EXPECT_EQ(awaited(), "");
    EXPECT_TRUE(askAll());
}

}
