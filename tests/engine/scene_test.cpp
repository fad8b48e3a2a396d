/*
 * Pins down the order in which handlers run when nodes are copied, shown, hidden, reloaded and
 * destroyed. Creating and enabling happen at once, starting waits for the next frame, and
 * destroy() takes effect at the end of the frame while destroyNow() doesn't wait. Each Witness
 * writes its handlers into one shared journal, which story() tells and empties, and its react
 * functions let a test interfere from inside a handler. Several tests destroy the very object
 * whose handler is running.
 */
#include "tests/engine/witness.h"

namespace engine {

TEST_F(SceneTest, ACopyIsFilledBeforeItStarts)
{
    const Ref<Node> source = Node::createTemplate("panel");
    source->add<Witness>();
    Node::create("row", source)->add<Witness>();
    const Ref<Node> hidden = Node::create("hidden", source);
    hidden->add<Witness>();
    hidden->setActive(false);
    frames(2);
    EXPECT_EQ(story(), "");  // the handlers of a template never run

    const Ref<Node> copy = instantiate(source);
    EXPECT_EQ(copy->name(), "panel(Clone)");
    // All active nodes of the copy are created before the first is enabled, from the top down. The
    // hidden child stays out until it is shown.
    EXPECT_EQ(story(), "panel(Clone) create, row create, panel(Clone) enable, row enable");
    frames(1);
    EXPECT_EQ(story(), "panel(Clone) start, row start");
    copy->find("hidden")->setActive(true);
    EXPECT_EQ(story(), "hidden create, hidden enable");
}

TEST_F(SceneTest, TheTopOfAHiddenCopyIsCreatedAtOnce)
{
    const Ref<Node> source = Node::createTemplate("panel");
    source->add<Witness>();
    source->setActive(false);
    const Ref<Node> copy = instantiate(source);
    // Only the top node is created while hidden. Showing it later enables it without creating it
    // again.
    EXPECT_EQ(story(), "panel(Clone) create");
    copy->setActive(true);
    copy->setActive(false);
    copy->setActive(true);
    EXPECT_EQ(story(), "panel(Clone) enable, panel(Clone) disable, panel(Clone) enable");
}

TEST_F(SceneTest, TheSceneIsCreatedWholeBeforeItIsEnabled)
{
    App::useScene([] {
        const Ref<Node> first = Node::createTemplate("first"),
                        second = Node::createTemplate("second");
        first->add<Witness>();
        second->add<Witness>();
        return List<Ref<Node>>{first, second};
    });
    EXPECT_EQ(story(), "first create, second create, first enable, second enable");

    keepOnReload(findNode("first"));
    const Ref<Node> second = findNode("second");
    // The reload waits for the next frame, so both nodes still get their start. The kept first
    // stays beside a newly built first, and only second is destroyed.
    reloadScene();
    frames(1);
    EXPECT_EQ(story(), "first start, second start, second disable, second destroy, "
                       "first create, second create, first enable, second enable");
    EXPECT_FALSE(second);
    // Leaves an empty scene behind, so that a later reload doesn't build these nodes again.
    App::useScene([] { return List<Ref<Node>>(); });
}

TEST_F(SceneTest, FrameHandlersRunByOrderAndThenByCreation)
{
    const auto parent = Node::create("parent");
    const auto late = witness("late"), b = witness("b", parent), a = witness("a", parent);
    const Ref<Node> first = Node::createTemplate("first");
    // The order is set on the template and reaches the copy, which therefore runs first although
    // it was created last.
    first->add<Witness>()->order = -100;
    first->setActive(false);
    const Ref<Node> copy = instantiate(first);
    frames(1);
    copy->setActive(true);
    parent->setActive(false);
    parent->setActive(true);  // hiding and showing keeps the place in the order
    frames(1);
    Witness::journal.clear();
    frames(1);
    // Nodes of equal order follow their creation, not the tree: b comes before a because it was
    // made first. All frame handlers run before the first late one.
    EXPECT_EQ(Witness::journal,
              (std::vector<Text>{"first(Clone) frame", "late frame", "b frame", "a frame",
                                 "first(Clone) late", "late late", "b late", "a late"}));
}

TEST_F(SceneTest, AFailingHandlerEndsAlone)
{
    const auto broken = witness("broken"), sound = witness("sound");
    for (const char* handler : {"start", "frame", "disable", "destroy"})
        broken->react[handler] = [&] { broken->fail(); };
    frames(3);
    // A handler that failed is called again in the next frame.
    EXPECT_EQ(count("broken frame"), 3);
    EXPECT_EQ(count("sound frame"), 3);
    const Ref<Node> node = broken->node();
    destroyNow(node);
    EXPECT_FALSE(broken);
}

TEST_F(SceneTest, ANodeHidesItselfAndComesBack)
{
    const auto delayed = witness("delayed");
    delayed->react["enable"] = [&] {
        // The order serves as a flag here: it is 0 only at the first enable, so the node hides
        // itself once and stays visible when the call brings it back.
        if (std::exchange(delayed->order, 1) == 0) {
            delayed->node()->setActive(false);
            delayed->callLater("ring", 0.25f);
        }
    };
    delayed->react["ring"] = [&] { delayed->node()->setActive(true); };
    delayed->setEnabled(false);
    story();
    delayed->setEnabled(true);
    EXPECT_EQ(story(), "delayed enable, delayed disable");
    frames(2);
    EXPECT_EQ(story(), "");
    frames(2);
    // The call goes on counting while the node is hidden and rings in the third frame, at 0.3
    // seconds. The start comes only now because the node was hidden before its first one.
    EXPECT_EQ(story(), "delayed ring, delayed enable, delayed start");
}

TEST_F(SceneTest, WhatIsDestroyedIsGoneForLookersButLivesToTheEndOfTheFrame)
{
    const Ref<Node> grid = Node::create("grid");
    const auto old = witness("row", grid), below = witness("label", old->node());
    frames(1);
    story();
    Text seenAtTheEnd;
    // The handler runs at the end of the frame and must still find the whole way up to the grid.
    below->react["destroy"] = [&] { seenAtTheEnd = below->node()->parent()->parent()->name(); };

    const Ref<Node> row = old->node();
    destroy(row);
    // Destroying a node twice must not run its handlers twice.
    destroy(row);
    EXPECT_EQ(grid->childCount(), 0);
    EXPECT_FALSE(grid->find("row"));
    EXPECT_FALSE(findNode("row/label"));
    EXPECT_TRUE(row);
    const auto fresh = witness("row", grid);
    EXPECT_EQ(grid->find("row"), fresh->node());
    // The old row no longer takes up a place among the children.
    EXPECT_EQ(fresh->node()->index(), 0);

    frames(1);
    // The new row is created and started before the old one ends, so the first three entries
    // belong to the new row and the rest to the old.
    EXPECT_EQ(story(), "row create, row enable, row start, "
                       "row disable, label disable, row destroy, label destroy");
    EXPECT_EQ(seenAtTheEnd, "grid");
    EXPECT_FALSE(row);
    EXPECT_FALSE(below);
    EXPECT_TRUE(fresh);
}

TEST_F(SceneTest, AnyoneCanBeDestroyedFromAnyHandler)
{
    const auto first = witness("first"), second = witness("second"), third = witness("third");
    // The second comes later in the same frame, so its frame handler must be skipped.
    first->react["frame"] = [&] { destroyNow(second->node()); };
    third->react["frame"] = [&] {
        destroyNow(third->node());
        // The handler goes on after its own node is gone. Here only the component is destroyed, so
        // the node called first remains.
        destroy(first);
    };
    frames(2);
    EXPECT_EQ(count("second frame"), 0);
    EXPECT_EQ(count("third frame"), 1);
    EXPECT_EQ(count("second destroy") + count("third destroy") + count("first destroy"), 3);
    EXPECT_TRUE(findNode("first"));
    EXPECT_FALSE(findNode("first")->component<Witness>());
}

TEST_F(SceneTest, DestroyedAfterAWhileOfGameTime)
{
    const auto shortLived = witness("effect");
    destroy(shortLived->node(), 0.25f);
    frames(2);
    EXPECT_TRUE(shortLived);
    // After two frames 0.2 seconds have passed; the third brings 0.3, beyond the 0.25 asked for.
    frames(1);
    EXPECT_FALSE(shortLived);
}

TEST_F(SceneTest, OneRefusalKeepsTheProgram)
{
    static bool allowed = false;
    // The request answers no the first time and yes from then on. It remains registered after the
    // test, so its flag is static rather than local.
    App::addQuitRequest([] { return std::exchange(allowed, true); });
    const auto one = witness("one"), hidden = witness("hidden");
    hidden->node()->setActive(false);
    story();
    App::quit();
    frames(1);
    EXPECT_EQ(story(), "one start");
    App::quit();
    frames(1);
    // The hidden node hears of the quitting too, but it gets no second disable, as it isn't
    // enabled.
    EXPECT_EQ(story(), "one quit, hidden quit, one disable, one destroy, hidden destroy");
}

// Each panel that is opened holds views and their logic, which refer to each other. When it is
// closed, their routines and calls are still under way.
TEST_F(SceneTest, AThousandOpeningsLeaveAsMuchAsOne)
{
    const Ref<Node> source = Node::createTemplate("panel");
    for (int i = 0; i < 5; ++i)
        Node::create("row", source)->add<View>();
    const auto open = [&] {
        const Ref<Node> panel = instantiate(source);
        for (const Ref<View>& view : panel->allBelow<View>()) {
            view->logic = make<ViewLogic>();
            // View and logic now refer to each other, and the listener refers to the view again.
            // Such a circle would keep itself alive if destroying the panel didn't break it.
            view->logic->view = view;
            view->logic->listener = {view, &View::refresh};
            view->startRoutine(view->wait());
            view->callEvery("refresh", 0.1f, 0.1f);
        }
        frames(3);
        destroy(panel);
        frames(1);
    };
    // The first opening comes before the count, so that whatever is set up once and stays isn't
    // taken for growth.
    open();
    const LiveObjects after = countLiveObjects();
    const int logic = ViewLogic::live;
    for (int i = 0; i < 1000; ++i)
        open();
    EXPECT_EQ(countLiveObjects(), after);
    EXPECT_EQ(ViewLogic::live, logic);
}

TEST_F(SceneTest, AHandlerMayDestroyItsNodeAndThenFail)
{
    const auto bystander = witness("bystander");
    for (const char* handler : {"start", "frame", "ring", "late"}) {
        const auto doomed = witness("doomed");
        doomed->react[handler] = [&] {
            destroyNow(doomed->node());
            doomed->fail();
        };
        // With a delay of 0 the call falls into the same frame as the other handlers, so one frame
        // is enough for each case.
        doomed->callLater("ring", 0);
        ASSERT_NO_THROW(frames(1)) << handler;
        EXPECT_FALSE(doomed) << handler;
    }
    // One frame ran for each of the four handlers, and in none of them did the failure keep the
    // bystander from its turn.
    EXPECT_EQ(count("bystander late"), 4);
}

TEST_F(SceneTest, WhatIsDestroyedAfterItsParentStillSeesIt)
{
    const Ref<Node> panel = Node::create("panel");
    const auto row = witness("row", panel), label = witness("label", row->node());
    std::vector<Text> parents;
    row->react["destroy"] = [&] { parents.push_back(row->node()->parent()->name()); };
    label->react["destroy"] = [&] { parents.push_back(label->node()->parent()->name()); };
    destroy(panel);
    // This destroys only the component and not its node, unlike the calls before and after it.
    destroy(label);
    destroy(row->node());
    frames(1);
    // The label ends before the row, although the panel above both was destroyed first, and each
    // still finds its parent.
    EXPECT_EQ(parents, (std::vector<Text>{"row", "panel"}));
}

TEST_F(SceneTest, WhatAHandlerDestroysInAnEndingNodeLosesItsRoutines)
{
    const auto first = witness("first");
    const Ref<View> view = first->node()->add<View>();
    view->startRoutine([]() -> Routine { co_await nextFrame(); }());
    // The view sits on the node that is ending and has a routine under way. The next frame must
    // not continue that routine for a dead view.
    first->react["destroy"] = [&] { destroy(view); };
    destroyNow(first->node());
    EXPECT_FALSE(view);
    ASSERT_NO_THROW(frames(1));
}

// In the same way, an effect goes back to its pool when the figure that wears it leaves.
TEST_F(SceneTest, WhatAHandlerTakesOutOfAnEndingNodeLivesOn)
{
    const auto swimmer = witness("swimmer"), ripple = witness("ripple", swimmer->node());
    frames(1);
    story();
    // By now the ripple has been disabled along with the swimmer. Moving it to the top of the
    // scene takes it out of the ending node, and it is enabled again.
    swimmer->react["destroy"] = [&] { ripple->node()->setParent({}); };
    destroyNow(swimmer->node());
    ASSERT_TRUE(ripple);
    ripple->node()->setActive(false);
    ripple->node()->setActive(true);
    frames(1);
    // Being disabled and enabled several times must not enter it twice for the frame.
    EXPECT_EQ(count("ripple frame"), 1);
    EXPECT_EQ(story(), "swimmer disable, ripple disable, swimmer destroy, ripple enable, "
                       "ripple disable, ripple enable");
}

// An event that waits in a queue may outlive what it is about.
TEST_F(SceneTest, AValueGivesNoneForWhatHasDied)
{
    const Ref<Node> node = Node::create("gone");
    const Value about = node;
    destroyNow(node);
    EXPECT_FALSE(about.to<Ref<Node>>());
    const Ref<Node> child = Node::create("child", Node::create("parent"));
    // The dead node arrives as null, and a null parent moves the child to the top.
    callByName(*child, "setParent", {&about, 1});
    EXPECT_FALSE(child->parent());
}

}
