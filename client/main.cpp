#include "boot/assets/package_only.h"
#include "config/json_db.h"
#include "engine/bundle.h"
#include "engine/device.h"
#include "engine/files.h"
#include "engine/resource.h"
#include "engine/scene.h"
#include "engine/template.h"
#include "engine/window.h"
#include "sandbox/samples/sample.h"
#include "ui/framework/ui_manager.h"

#include <cstdio>

using namespace engine;

namespace {

constexpr const char* usage = R"(client                            plays
client --headless                 plays without a window
client --shot FILE.png TEMPLATE   draws a template into a picture
)";

// The interface alone, without the start of the game.
List<Ref<Node>> readInterface()
{
    List<Ref<Node>> nodes;
    for (const Ref<Node>& node : readScene())
        if (node->name() == "UI")
            nodes.add(node);
    return nodes;
}

// The texts that panels show come from the tables.
void loadTables()
{
    const Text path = Device::packagePath() + "/and/json/jsondb.assetbundle";
    if (const auto bundle = Bundle::read(readFile(path).value_or(Bytes()), path))
        JsonDB::Init(bundle->get("jsondb").as<ClientConfigDB>());
}

// A panel, as it looks when it has just been opened.
int shoot(const Text& path, const Text& name)
{
    if (!builtin<Node>(name)) {
        std::fprintf(stderr, "There is no template \"%s\".\n", name.c_str());
        return 1;
    }
    usePackageOnly();
    loadTables();
    App::useScene(readInterface);
    App::step(0.02);
    UIManager::CloseAll();
    Sample::show(name);
    for (int frame = 0; frame < 50; ++frame)
        App::step(0.02);
    return Window::savePicture(path) ? 0 : 1;
}

}

int main(int argc, char** argv)
{
    std::vector<Text> arguments(argv + 1, argv + argc);
    const bool headless = std::erase(arguments, "--headless") > 0;
    if (arguments.size() == 3 && arguments[0] == "--shot")
        return shoot(arguments[1], arguments[2]);
    if (!arguments.empty()) {
        std::fputs(usage, stderr);
        return 2;
    }
    App::useScene(readScene);
    if (!headless)
        Window::open(Device::productName());
    App::run();
    Window::close();
}
