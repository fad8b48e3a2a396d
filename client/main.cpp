#include "engine/camera.h"
#include "engine/device.h"
#include "engine/log.h"
#include "engine/panel.h"
#include "engine/resource.h"
#include "engine/scene.h"
#include "engine/window.h"

#include <cstdio>

using namespace engine;

namespace {

constexpr const char* usage =
    R"(client                            plays, in a window where there is a display
client --shot FILE.png TEMPLATE   draws a template into a picture
)";

// Draws a template alone, as it looks when a panel has just been opened.
int shoot(const Text& path, const Text& name)
{
    const Ref<Node> blueprint = builtin<Node>(name);
    if (!blueprint) {
        std::fprintf(stderr, "There is no template \"%s\".\n", name.c_str());
        return 1;
    }
    const Ref<Node> root = Node::create("UI");
    root->add<Root>();
    const Ref<Camera> camera = Node::create("Camera")->add<Camera>();
    camera->node()->setLocalPosition({0, 0, -1000});
    camera->orthographic = true;
    camera->orthographicSize = 150;
    const Ref<Node> layer = Node::create("layer", root);
    layer->add<Panel>();
    instantiate(blueprint, layer);
    for (int frame = 0; frame < 3; ++frame)
        App::step(0.02);
    return Window::savePicture(path) ? 0 : 1;
}

}

int main(int argc, char** argv)
{
    const std::vector<Text> arguments(argv + 1, argv + argc);
    if (arguments.size() == 3 && arguments[0] == "--shot")
        return shoot(arguments[1], arguments[2]);
    if (!arguments.empty()) {
        std::fputs(usage, stderr);
        return 2;
    }
    Window::open(Device::productName());
    App::run();
    Window::close();
}
