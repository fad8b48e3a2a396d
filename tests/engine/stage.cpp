/*
 * Gives tests a scene in which files held in memory become resources and nodes, and gathers the
 * errors logged meanwhile until a test takes them.
 */
#include "tests/engine/stage.h"

#include "engine/base/log.h"

namespace engine {

Stage::Stage()
{
    // Lines logged earlier go out before the listener is added, so they don't count as errors of
    // this stage.
    Log::deliver();
    Log::received().add({root, [this](Text text, Text context, LogType type) {
                             if (type >= LogType::Error)
                                 errors_.push_back(text + " in " + context);
                         }});
}

Stage::~Stage()
{
    App::quit();
    App::step(0);
}

Ref<Object> Stage::load(const Text& name, const Text& content)
{
    return makeResource(textFile(name, content), beside);
}

Ref<Node> Stage::place(const Text& keys, const Ref<Node>& parent)
{
    std::vector<ResourceFile> files = beside;
    // The keys "at: [1, 2]" become "thing: {at: [1, 2]}", which is the layout that the empty
    // thing.template gets.
    files.push_back(textFile("thing.yaml", "thing: {" + keys + "}"));
    return instantiate(makeResource({"thing.template", {}}, files).as<Node>(), parent);
}

std::vector<Text> Stage::takeErrors()
{
    Log::deliver();
    return std::exchange(errors_, {});
}

testing::AssertionResult isAt(const Ref<Node>& node, Vec3 place)
{
    const Vec3 at = node->position();
    return testing::AssertionResult(distance(at, place) < 0.5f)
           << node->name() << " is at " << at.x << ", " << at.y << ", " << at.z;
}

}
