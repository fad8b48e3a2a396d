/*
 * Turns files into resources and finds those of the package. makeResource() cuts the kind from the
 * file's name, picks a maker from a table and runs it under a guard; makers of files that name
 * others hand on the files beside them, which may lead back to makeResource(). findBuiltin() asks
 * the Loaded list first, then reads from the package or makes an object by its type. It adds the
 * result to that list, where the next call with the same path finds it.
 */
#include "engine/assets/resource.h"

#include "engine/animation/animation_files.h"
#include "engine/animation/animator.h"
#include "engine/animation/timeline.h"
#include "engine/assets/bundle.h"
#include "engine/assets/loaded.h"
#include "engine/assets/voucher.h"
#include "engine/base/files.h"
#include "engine/base/guard.h"
#include "engine/base/letter_case.h"
#include "engine/models/gltf.h"
#include "engine/models/look.h"
#include "engine/platform/device.h"
#include "engine/platform/sound.h"
#include "engine/reflection/registry.h"
#include "engine/render/graphics.h"
#include "engine/render/shading.h"
#include "engine/templates/template.h"

#include <algorithm>

namespace engine {

namespace {

namespace fs = std::filesystem;

// Refers to locals and arguments of makeResource(), so it is valid only while a maker runs, and no
// maker may keep it.
struct Source {
    const Text& name;
    const Text& path;  // for the log
    const Bytes& content;
    std::span<const ResourceFile> beside;
};
using Maker = Ref<Object> (*)(const Source&);

Ref<Object> makeTexture(const Source& source)
{
    return Texture::fromImage(source.content, 0, source.path);
}

Ref<Object> makeSound(const Source& source)
{
    return AudioClip::fromBytes(source.content, source.path);
}

Ref<Object> makeModel(const Source& source)
{
    return readModel(source.name, source.content, source.beside);
}

Ref<Object> makeLook(const Source& source)
{
    const Ref<Material> material = makeMaterial(source.name);
    changeMaterial(*material, OutlineFile(source.content).top(), Neighbours(source.beside));
    return material;
}

const Map<Text, Maker>& makers()
{
    static const Map<Text, Maker> makers{
        {"png", makeTexture},
        {"jpg", makeTexture},
        {"svg", makeTexture},
        {"ogg", makeSound},
        {"mp3", makeSound},
        {"wav", makeSound},
        {"template",
         [](const Source& source) -> Ref<Object> {
             return buildTemplate(source.name, source.beside);
         }},
        {"atlas", [](const Source&) -> Ref<Object> { return make<Atlas>(); }},
        {"font", [](const Source&) -> Ref<Object> { return make<Font>(); }},
        {"glb", makeModel},
        {"gltf", makeModel},
        {"controller",
         [](const Source& source) -> Ref<Object> {
             return readController(OutlineFile(source.content).top(), Neighbours(source.beside));
         }},
        {"timeline",
         [](const Source& source) -> Ref<Object> {
             return readTimeline(OutlineFile(source.content).top(), Neighbours(source.beside));
         }},
        {"shader", [](const Source& source) -> Ref<Object> { return Shader::named(source.name); }},
        {"material", makeLook},
    };
    return makers;
}

Ref<Object> makeData(const Text& className, const Source& source)
{
    const auto data = Registry::create(className).as<DataAsset>();
    if (!data)
        throw Fault("a " + className + " comes from no file");
    data->read(source.content);
    return data;
}

// Kinds of resources that the engine can make under any name, without a file.
constexpr std::pair<const std::type_info*, const char*> namedKinds[] = {
    {&typeid(Atlas), ".atlas"},
    {&typeid(Font), ".font"},
    {&typeid(Shader), ".shader"},
    {&typeid(Material), ".material"},
};

Ref<Object> readBuiltinFile(const Text& path)
{
    const Voucher fromPackage(true);  // the package's own files are trusted, whoever asks for them
    const fs::path place = fs::path(Device::packagePath()) / "builtin" / path;
    // With an error code given, a missing folder makes an empty range instead of an exception.
    std::error_code missing;
    // The path may come with or without the ending: "ui/Logo" fits Logo.png by its stem,
    // "ui/Logo.png" by the whole path. The resource is made under the full name "ui/Logo.png",
    // because makeResource() needs the ending to choose a maker.
    for (const auto& entry : fs::directory_iterator(place.parent_path(), missing))
        if (entry.path().stem() == place.filename() || entry.path() == place)
            if (auto content = readFile(entry.path()))
                return makeResource({fs::path(path).replace_filename(entry.path().filename()),
                                     std::move(*content)});
    return nullptr;
}

Ref<Object> readTemplate(Text name)
{
    name = lowerCase(name);
    const Text file = Device::packagePath() + "/and/ab/" + name + ".assetbundle";
    auto bytes = readFile(file);
    const auto bundle = bytes ? Bundle::read(std::move(*bytes), file) : nullptr;
    return bundle ? bundle->get(name) : nullptr;
}

}

Text resourceName(const Text& fileName)
{
    const Text name = fs::path(fileName).filename();
    return name.substr(0, name.find('.'));
}

Ref<Object> makeResource(const ResourceFile& file, std::span<const ResourceFile> beside,
                         const Text& folder)
{
    const Text name = resourceName(file.name);
    const Text path = folder.empty() ? file.name : folder + "/" + file.name;
    // Without a slash, rfind() gives npos, and adding 1 wraps to 0, so the search covers the whole
    // name. Starting behind the slash ignores dots in folders: "v1.2/Logo.min.png" has the kind
    // "min.png", which is no key of makers().
    const size_t dot = file.name.find('.', file.name.rfind('/') + 1);
    const Text kind = dot == Text::npos ? Text() : file.name.substr(dot + 1);
    const Source source{name, path, file.content, beside};

    // Stays none if the guarded work fails.
    Ref<Object> resource;
    guard(path, [&] {
        if (const Maker* maker = makers().find(kind))
            resource = (*maker)(source);
        else if (Registry::has(kind))
            resource = makeData(kind, source);
        else
            resource = make<TextAsset>(file.content);
    });
    if (const auto asset = resource.as<Asset>())
        asset->setName(name);
    return resource;
}

Ref<Object> findBuiltin(const Text& path, const std::type_info& type)
{
    constexpr int32_t builtinOrigin = 0;
    if (!staysInside(path))
        return nullptr;
    // The type isn't part of the key. A later caller gets the object that the first one caused,
    // and builtin() turns it into none if its type doesn't fit.
    if (auto loaded = Loaded::find(builtinOrigin, path))
        return loaded;
    Ref<Object> resource = readBuiltinFile(path);
    if (!resource && type == typeid(Node))
        resource = readTemplate(resourceName(path));
    // For example, "Title" asked for as a Font becomes an empty file "Title.font", whose maker
    // ignores the content.
    for (const auto& [named, kind] : namedKinds)
        if (!resource && type == *named)
            resource = makeResource({path + kind, {}});
    // add() ignores none, so a resource that wasn't found is searched again at the next call.
    Loaded::add(builtinOrigin, path, resource);
    return resource;
}

void unloadAsset(const Ref<Asset>& asset)
{
    if (asset)
        asset->die();
}

void unloadUnused()
{
    // All entries are judged before the first is unloaded, so a resource held only by one that
    // goes now stays until the next call.
    Loaded::unloadUnused();
}

}
