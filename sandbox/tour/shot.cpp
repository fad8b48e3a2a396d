#include "sandbox/tour/shot.h"

#include "assets/cache/package_only.h"
#include "engine/assets/resource.h"
#include "engine/base/log.h"
#include "engine/platform/window.h"
#include "engine/render/sprite_book.h"
#include "engine/scene/scene.h"
#include "sandbox/samples/sample.h"
#include "sandbox/tour/model_shot.h"

namespace sandbox {

static bool shootModel(const Ref<Node>& model, const Text& path)
{
    stageModel(model);
    return Window::savePicture(path);
}

bool shoot(const Text& name, const Text& path)
{
    if (name.ends_with(".glb") || name.ends_with(".gltf")) {
        const Ref<Node> model = readModelFile(name);
        return model && shootModel(model, path);
    }
    if (!builtin<Node>(name)) {
        engine::Log::error("There is no template \"" + name + "\".");
        return false;
    }
    const auto errors = std::make_shared<int>();
    engine::Log::received().add(
        [errors](const Text&, const Text&, LogType type) { *errors += type >= LogType::Error; });

    usePackageOnly();
    usePackagedTables();
    if (isModel(builtin<Node>(name)))
        return shootModel(builtin<Node>(name), path) && *errors == 0;
    addInterface();
    App::step(0.02);
    Sample::show(name);
    for (int frame = 0; frame < 50; ++frame)  // what slides or fades in has come to rest
        App::step(0.02);
    for (const Text& sprite : engine::SpriteBook::standard().missing())
        engine::Log::error("There is no sprite \"" + sprite + "\".");
    return Window::savePicture(path) && *errors == 0;
}

}
