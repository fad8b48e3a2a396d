#include "engine/camera.h"
#include "engine/device.h"
#include "engine/panel.h"
#include "engine/scene.h"
#include "engine/template.h"
#include "engine/window.h"

#include <cstdio>

using namespace engine;

namespace {

constexpr const char* usage = R"(client                            plays
client --headless                 plays without a window
client --shot FILE.png TEMPLATE   draws a template into a picture
)";

// A template alone, as it looks when a panel has just been opened.
int shoot(const Text& path, const Text& name)
{
    const Ref<Node> blueprint = builtin<Node>(name);
    if (!blueprint) {
        std::fprintf(stderr, "There is no template \"%s\".\n", name.c_str());
        return 1;
    }
    const Ref<Camera> camera = Node::create("Camera")->add<Camera>();
    camera->node()->setLocalPosition({0, 0, -50000});
    camera->orthographic = true;
    camera->orthographicSize = 150;
    const Ref<Node> root = Node::create("UI");
    root->add<Root>();
    instantiate(blueprint, root);
    for (int frame = 0; frame < 3; ++frame)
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
