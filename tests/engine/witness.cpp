/*
 * Records what happens to components as "node event" lines in one static journal, and gives scene
 * tests the means to step frames and read it. story() empties the journal, while count() leaves it
 * as it is and also sees the entries of every frame.
 */
#include "tests/engine/witness.h"

namespace engine {

void Witness::note(const Text& what)
{
    journal.push_back(node()->name() + " " + what);
    // Calls a copy, so a reaction may replace or erase its own entry while it runs.
    if (const auto reaction = react.find(what); reaction != react.end())
        std::function(reaction->second)();
}

Routine View::wait()
{
    co_await seconds(1000);
}

SceneTest::~SceneTest()
{
    // Quitting and the last step may still write to the journal, so it is cleared after them.
    App::quit();
    App::step(0);
    Witness::journal.clear();
}

Ref<Witness> SceneTest::witness(Text name, const Ref<Node>& parent)
{
    return Node::create(std::move(name), parent)->add<Witness>();
}

void SceneTest::frames(int count, double seconds)
{
    for (int i = 0; i < count; ++i)
        App::step(seconds);
}

Text SceneTest::story()
{
    Text story;
    for (const Text& entry : std::exchange(Witness::journal, {}))
        if (!entry.ends_with(" frame") && !entry.ends_with(" late"))
            story += (story.empty() ? "" : ", ") + entry;
    return story;
}

int SceneTest::count(const Text& entry)
{
    return int(std::ranges::count(Witness::journal, entry));
}

}
