/*
 * Turns file contents and resource names into engine objects. A resource's kind is the part of its
 * file name after the first dot: makeResource() looks it up in the table of makers, then among the
 * registered classes, and otherwise makes a text of the file. findBuiltin() asks the Loaded cache
 * first, then the package's files, then makes the resource from its name alone, and hands what it
 * found to the cache.
 */
#include "engine/resource.h"

#include "engine/bundle.h"
#include "engine/device.h"
#include "engine/files.h"
#include "engine/graphics.h"
#include "engine/loaded.h"
#include "engine/log.h"
#include "engine/registry.h"
#include "engine/sound.h"
#include "engine/template.h"

#include <algorithm>

namespace engine {

namespace {

namespace fs = std::filesystem;

using Maker = Ref<Object> (*)(const Text& name, const ResourceFile&,
                              std::span<const ResourceFile> beside);

template<class T>
Ref<Object> makeNamed(const Text& name, const ResourceFile&, std::span<const ResourceFile>)
{
    const auto asset = make<T>();
    asset->setName(name);
    return asset;
}

Ref<Object> makeShader(const Text& name, const ResourceFile&, std::span<const ResourceFile>)
{
    return Shader::named(name);
}

Ref<Object> makeMaterial(const Text& name, const ResourceFile&, std::span<const ResourceFile>)
{
    const auto material = make<Material>(Shader::named(name));
    material->setName(name);
    return material;
}

Ref<Object> makeTexture(const Text& name, const ResourceFile& file, std::span<const ResourceFile>)
{
    // An image that yields no texture gives null here, and makeResource() passes that on without a
    // log entry.
    const auto texture = Texture::fromImage(file.content);
    if (texture)
        texture->setName(name);
    return texture;
}

Ref<Object> makeSound(const Text& name, const ResourceFile& file, std::span<const ResourceFile>)
{
    return AudioClip::fromBytes(file.content, name);
}

Ref<Object> makeNodes(const Text& name, const ResourceFile&, std::span<const ResourceFile> beside)
{
    return buildTemplate(name, beside);
}

Ref<Object> makeText(const Text& name, const ResourceFile& file, std::span<const ResourceFile>)
{
    const auto text = make<TextAsset>(file.content);
    text->setName(name);
    return text;
}

Ref<Object> makeData(const Text& className, const Text& name, const ResourceFile& file)
{
    // The file's kind serves as the class name. A registered class that is no DataAsset leaves
    // `data` null and ends in the Fault.
    const auto data = Registry::create(className).as<DataAsset>();
    if (!data)
        throw Fault(className + " can't be read from a file");
    data->setName(name);
    data->read(file.content);
    return data;
}

const Map<Text, Maker>& makers()
{
    static const Map<Text, Maker> makers{
        {"png", makeTexture},        {"jpg", makeTexture},      {"ogg", makeSound},
        {"mp3", makeSound},          {"wav", makeSound},        {"template", makeNodes},
        {"atlas", makeNamed<Atlas>}, {"font", makeNamed<Font>}, {"shader", makeShader},
        {"material", makeMaterial},
    };
    return makers;
}

// What the engine has under any name.
constexpr std::pair<const std::type_info*, const char*> namedKinds[] = {
    {&typeid(Atlas), ".atlas"},
    {&typeid(Font), ".font"},
    {&typeid(Shader), ".shader"},
    {&typeid(Material), ".material"},
};

// The path comes without an extension, so the folder is searched for a file with that stem. For
// "fonts/main" it finds builtin/fonts/main.font and gives makeResource() the name
// "fonts/main.font", from which the kind is read. A file that can't be read is passed over, and
// the search goes on.
Ref<Object> readBuiltinFile(const Text& path)
{
    const fs::path place = fs::path(Device::packagePath()) / "builtin" / path;
    // With an error code, a folder that doesn't exist gives an empty loop instead of an exception.
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(place.parent_path(), missing))
        if (entry.path().stem() == place.filename())
            if (auto content = readFile(entry.path()))
                return makeResource(
                    {path + entry.path().extension().string(), std::move(*content)});
    return nullptr;
}

Ref<Object> readTemplate(Text name)
{
    // Both the bundle's file name and the entry inside it are looked up in lower case: "Hero"
    // reads and/ab/hero.assetbundle and gets "hero" from it.
    std::ranges::transform(name, name.begin(), [](char c) { return char(std::tolower(c)); });
    const Text file = Device::packagePath() + "/and/ab/" + name + ".assetbundle";
    const auto bytes = readFile(file);
    const auto bundle = bytes ? Bundle::read(*bytes, file) : nullptr;
    return bundle ? bundle->get(name) : nullptr;
}

}

Text resourceName(const Text& fileName)
{
    const Text name = fs::path(fileName).filename();
    // Cuts at the first dot, so "ui/panel.template" gives "panel". Without a dot, find() returns
    // npos and the whole name stays.
    return name.substr(0, name.find('.'));
}

Ref<Object> makeResource(const ResourceFile& file, std::span<const ResourceFile> beside)
{
    const Text name = resourceName(file.name);
    // Dots in folder names don't count, because the search starts after the last slash. Without a
    // slash, rfind() returns npos, and adding 1 wraps it to 0, the start of the name.
    // "a.b/hero.x.y" has the kind "x.y".
    const size_t dot = file.name.find('.', file.name.rfind('/') + 1);
    const Text kind = dot == Text::npos ? Text() : file.name.substr(dot + 1);
    try {
        if (const Maker* maker = makers().find(kind))
            return (*maker)(name, file, beside);
        // A kind without a maker may still name a registered class. Anything else, also a name
        // without a dot, becomes a text.
        return Registry::has(kind) ? makeData(kind, name, file) : makeText(name, file, beside);
    } catch (const std::exception& problem) {
        Log::error("can't read " + file.name + ": " + problem.what());
        return nullptr;
    }
}

Ref<Object> findBuiltin(const Text& path, const std::type_info& type)
{
    constexpr int32_t builtinOrigin = 0;
    // This comes before the cache and the disk, so that a refused path reaches neither.
    if (!staysInside(path))
        return nullptr;
    // The cache is asked by path alone. The type matters only further down, once no file was
    // found.
    if (auto loaded = Loaded::find(builtinOrigin, path))
        return loaded;
    Ref<Object> resource = readBuiltinFile(path);
    if (!resource && type == typeid(Node))
        resource = readTemplate(resourceName(path));
    // These kinds are made from their name without content, and only if nothing was found before.
    // A Shader asked for as "ui/blur" goes through makeResource() as "ui/blur.shader" and so gets
    // the name "blur", without its folder.
    for (const auto& [named, kind] : namedKinds)
        if (!resource && type == *named)
            resource = makeResource({path + kind, {}});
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
    Loaded::unloadUnused();
}

}
