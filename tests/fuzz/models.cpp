// A model is refused with a Fault, or can be posed, measured and hit by a ray.

#include "engine/animation/clip.h"
#include "engine/models/gltf.h"
#include "engine/render/renderer.h"
#include "engine/scene/node.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    Ref<Node> model;
    try {
        model = readModel("model", {data, data + size}, {});
    } catch (const std::exception&) {
        return 0;
    }
    if (const auto player = model->component<ClipPlayer>(); player && player->hasClip())
        Poser().show(model, player->clip({}), 0.3f, 0.5f);
    for (const Ref<MeshRenderer>& renderer : model->allBelow<MeshRenderer>(true)) {
        renderer->bounds();
        renderer->mesh->geometry()->hit({{0, 50, -500}, {0, 0, 1}});
    }
    return 0;
}
