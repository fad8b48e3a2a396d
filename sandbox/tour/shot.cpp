/*
 * Draws one template or glTF file into a PNG file, and names the templates in the package's
 * bundles. draw() stages a model by itself but shows a panel within the interface, and then logs
 * the sprites that the panel lacked. drawWithoutErrors runs it under a held clock and counts
 * logged errors, so a missing sprite makes the result false even though a picture is saved.
 */
#include "sandbox/tour/shot.h"

#include "assets/cache/package_only.h"
#include "engine/assets/bundle.h"
#include "engine/assets/resource.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/platform/window.h"
#include "engine/render/sprite_book.h"
#include "engine/scene/scene.h"
#include "sandbox/samples/sample.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/tour/model_shot.h"

namespace sandbox {

static bool drawModel(const Ref<Node>& model, const Text& path)
{
    stageModel(model);
    return Window::savePicture(path);
}

bool draw(const Text& name, const Text& path)
{
    if (name.ends_with(".glb") || name.ends_with(".gltf")) {
        const Ref<Node> model = readModelFile(name);
        return model && drawModel(model, path);
    }
    if (!builtin<Node>(name)) {
        engine::Log::error("There is no template \"" + name + "\".");
        return false;
    }
    // Sprites that were missing before are left out of the report, as this panel isn't their
    // cause.
    const auto knownToMiss = engine::SpriteBook::standard().missing();
    usePackageOnly();
    usePackagedTables();
    if (isModel(builtin<Node>(name)))
        return drawModel(builtin<Node>(name), path);
    addInterface();
    App::step(0.02);
    Sample::show(name);
    for (int frame = 0; frame < 50; ++frame)  // until all that slides or fades in has come to rest
        App::step(0.02);
    for (const Text& sprite : engine::SpriteBook::standard().missing())
        if (!knownToMiss.contains(sprite))
            engine::Log::error("There is no sprite \"" + sprite + "\".");
    return Window::savePicture(path);
}

bool drawWithoutErrors(const Text& name, const Text& path)
{
    const HeldClock clock;
    // The listener stays in the log after this function returns, so it shares the counter instead
    // of pointing to a local one.
    const auto errors = std::make_shared<int>();
    engine::Log::received().add(
        [errors](const Text&, const Text&, LogType type) { *errors += type >= LogType::Error; });
    const bool isDrawn = draw(name, path);
    engine::Log::deliver();
    return isDrawn && *errors == 0;
}

std::vector<Text> packagedTemplates()
{
    std::vector<Text> names;
    // The inner loop gives the bundle a name so that it lives as long as its files are read.
    for (const auto& file : std::filesystem::directory_iterator(Device::packagePath() + "/and/ab"))
        for (const auto bundle = engine::Bundle::read(engine::readFile(file).value(), file.path());
             const engine::ResourceFile& part : bundle->files())
            if (part.name.ends_with(".template"))
                names.push_back(engine::resourceName(part.name));
    std::ranges::sort(names);
    return names;
}

}
