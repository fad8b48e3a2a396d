/*
 * Finds how a shader is to be drawn by looking up its name in one table. The table starts with the
 * engine's own shadings, to which a YAML file in the package adds others or replaces them. It is
 * built at the first lookup and doesn't change afterwards, so the references handed out stay
 * valid.
 */
#include "engine/render/shading.h"

#include "engine/base/files.h"
#include "engine/base/guard.h"
#include "engine/platform/device.h"
#include "engine/templates/layout_value.h"

#include <map>

namespace engine {

namespace {

using Shadings = std::map<Text, Shading, std::less<>>;

Shadings ownShadings()
{
    using enum Blending;
    const auto glowing = [](int queue, Blending blending) {
        return Shading{.queue = queue, .blending = blending, .lit = false, .twoSided = true};
    };
    // Fields that an entry doesn't name keep the defaults of Shading, so "Lit" is just those
    // defaults.
    return {
        {"Lit", {}},
        {"Figure", {.queue = RenderQueue::figures, .rim = 0.35f}},
        {"Cutout", {.twoSided = true, .cutout = true}},
        {"Glass", {.queue = RenderQueue::transparent, .blending = Alpha}},
        {"Unlit", {.lit = false}},
        {"Blend", glowing(RenderQueue::transparent, Alpha)},
        {"Additive", glowing(RenderQueue::transparent, Add)},
        {"Water", {.queue = RenderQueue::water, .blending = Alpha, .water = true}},
        {"Shadow",
         {.queue = RenderQueue::shadows,
          .blending = Alpha,
          .lit = false,
          .round = true,
          .lift = 40,
          .color = {0.04f, 0.05f, 0.12f, 0.6f}}},
        {"Hidden",
         {.queue = RenderQueue::hiddenShapes,
          .blending = Alpha,
          .lit = false,
          .rim = 0.8f,
          .lift = 30,
          .color = {0.25f, 0.55f, 0.95f, 0.55f}}},
    };
}

template<class T>
void takeOver(T& field, const Outline& said)
{
    // A key that the file leaves out keeps the value of the shading it is like.
    if (said)
        field = toValue(said, &typeOf<T>()).template to<T>();
}

Shadings readShadings()
{
    Shadings all = ownShadings();
    const Text path = Device::packagePath() + "/builtin/shaders.yaml";
    guard(path, [&] {
        const Bytes content = readFile(path).value_or(Bytes());
        const OutlineFile file(content);
        for (const auto& [name, keys] : file.top().entries()) {
            // `all` grows with each entry, so "like" may name one of the engine's shadings or an
            // entry further up in the file, but none further down. What can't be set below, such
            // as `lit` or `twoSided`, always comes from there.
            Shading shading = all.at(keys["like"].as<Text>());
            takeOver(shading.queue, keys["queue"]);
            takeOver(shading.blending, keys["blending"]);
            takeOver(shading.rim, keys["rim"]);
            takeOver(shading.color, keys["color"]);
            takeOver(shading.hiddenPass, keys["hiddenPass"]);
            all[Text(name.text())] = shading;
        }
    });
    return all;
}

}

const Shading& shadingOf(std::string_view shader)
{
    static const Shadings all = readShadings();
    // "Game/Water" is looked up as "Water". Without a slash rfind returns npos, and npos + 1 is 0,
    // so the whole name is used.
    const auto found = all.find(shader.substr(shader.rfind('/') + 1));
    return found != all.end() ? found->second : all.at("Lit");
}

const Shading& shadingOf(const Material& material)
{
    return shadingOf(material.shader() ? std::string_view(material.shader()->name()) : "");
}

Ref<Material> makeMaterial(const Text& shader)
{
    const auto material = make<Material>(Shader::named(shader));
    material->setName(shader);
    material->setColor("_Color", {});
    return material;
}

}
