/*
 * Builds a model from a file and sets up its picture. readModelFile makes a template from the file
 * and the neighbours whose names occur in it. stageModel copies a template into the scene, lets
 * its animation run for 15 frames, measures the pose it has then and places the eye. Saving the
 * picture is left to the caller, and the changed fog and sun stay as they are set here.
 */
#include "sandbox/tour/model_shot.h"

#include "engine/assets/resource.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/render/renderer.h"
#include "engine/scene/camera.h"
#include "engine/scene/scene.h"
#include "engine/widgets/widget.h"

namespace sandbox {

namespace {

constexpr int framesBeforeShot = 15;
constexpr float shotFieldOfView = 30;

// Returns the distance from which all corners of a box are just on the screen.
float distanceForWhole(Vec3 size, engine::Quat looking)
{
    constexpr float margin = 1.05f;
    const float up = std::tan(shotFieldOfView / 2 * engine::degrees) / margin;
    const float aside = up * float(Device::screenWidth()) / float(Device::screenHeight());
    float away = 1e-3f;
    for (int i = 0; i < 8; ++i) {
        const Vec3 corner{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f};
        const Vec3 seen = looking.inverse() * (corner * size);
        // A corner fits if its offset is at most `up` or `aside` times its depth, which is `away`
        // + seen.z. So each corner asks for offset / slope - seen.z, and the greatest demand wins.
        // For a cube of side 1, seen straight on a wide screen, `up` is 0.255, and the near
        // corners ask for 0.5 / 0.255 + 0.5 = 2.46.
        away = std::max(away, std::max(std::abs(seen.x) / aside, std::abs(seen.y) / up) - seen.z);
    }
    return away;
}

// Looks at the box from the front and a little from the side. A flat thing, such as a map, is seen
// more from above.
void lookAtWhole(const engine::Bounds& box)
{
    const Vec3 size = box.size();
    const float radius = std::max(length(size) / 2, 1e-3f);
    const bool isFlat = size.y * 3 < std::max(size.x, size.z);
    const Ref<Node> eye = Node::create("eye");
    eye->setEuler(isFlat ? Vec3{45, 0, 0} : Vec3{12, 205, 0});
    const float away = distanceForWhole(size, eye->rotation());
    eye->setPosition(box.centre() - eye->forward() * away);

    const auto camera = eye->add<engine::Camera>();
    camera->fieldOfView = shotFieldOfView;
    // If the eye stands within the sphere around the box, away - radius is zero or less, but the
    // near plane must lie before the camera.
    camera->nearClip = std::max(away - radius, away / 50);
    camera->farClip = (away + radius) * 2;
    camera->background = {0.27f, 0.31f, 0.38f, 1};
}

}

Ref<Node> readModelFile(const Text& path)
{
    // A bare file name has an empty parent_path, in which the search for neighbours below couldn't
    // begin.
    const std::filesystem::path file = std::filesystem::absolute(path);
    std::optional<Bytes> content = engine::readFile(file);
    if (!content) {
        engine::Log::error(path + ": can't read the file");
        return nullptr;
    }
    std::vector<engine::ResourceFile> beside;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path())) {
        const Text name = entry.path().filename();
        if (entry.is_regular_file() && engine::asText(*content).find(name) != Text::npos)
            beside.push_back({name, engine::readFile(entry).value_or(Bytes())});
    }
    const Text name = engine::resourceName(path) + file.extension().string();
    return engine::makeResource({name, std::move(*content)}, beside, file.parent_path()).as<Node>();
}

bool isModel(const Ref<Node>& original)
{
    return original->below<engine::Renderer>(true) && !original->below<engine::Widget>(true);
}

void stageModel(const Ref<Node>& original)
{
    const Ref<Node> copy = instantiate(original);
    for (int frame = 0; frame < framesBeforeShot; ++frame)
        App::step(0.02);
    engine::Bounds box;
    for (const Ref<engine::Renderer>& renderer : copy->allBelow<engine::Renderer>())
        box.include(renderer->bounds());
    engine::surroundings().fog = false;
    engine::surroundings().sunDirection = {0.3f, -0.7f, -0.6f};
    lookAtWhole(box);
}

}
