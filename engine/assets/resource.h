#pragma once

#include "engine/assets/asset.h"

#include <span>

namespace engine {

// A text, or bytes that the client reads itself.
class TextAsset : public Asset {
public:
    explicit TextAsset(Bytes bytes = {}) : bytes_(std::move(bytes)) {}
    const Bytes& bytes() const { return bytes_; }
    Text text() const { return {bytes_.begin(), bytes_.end()}; }

private:
    Bytes bytes_;
};

// An object of the client's own kind that comes from a file, such as its configuration tables.
class DataAsset : public Asset {
public:
    virtual void read(const Bytes& content) = 0;
};

struct ResourceFile {
    Text name;
    Bytes content;
};

// Makes what a file holds, by what follows the first dot of its name: "png", "jpg", "svg" a
// texture, "ogg", "mp3" and "wav" a sound, "glb" and "gltf" a model's template, "controller",
// "timeline" and "material" what docs/pictures.md says, "template" the nodes that the layouts
// beside it describe, "atlas", "font" and "shader" the engine's own under the file's name, a class
// of the client such an object; all else is a text. None, with one log line, for damaged files. The
// folder is where the log says that the file lies.
Ref<Object> makeResource(const ResourceFile& file, std::span<const ResourceFile> beside = {},
                         const Text& folder = {});

Text resourceName(const Text& fileName);  // "ui/Logo.png" is "Logo"

// What the program brings along: files of the package's folder "builtin" by their path without the
// ending, templates by their name. None when there is no such thing. The same path gives the same
// object.
Ref<Object> findBuiltin(const Text& path, const std::type_info& type);
template<class T>
Ref<T> builtin(const Text& path)
{
    return findBuiltin(path, typeid(T)).template as<T>();
}

// Lets go of everything loaded that nobody uses any more.
void unloadUnused();

}
