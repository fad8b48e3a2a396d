#pragma once

#include "engine/assets/asset.h"

#include <span>

namespace engine {

// A file that the client reads itself, as a text or as bytes.
class TextAsset : public Asset {
public:
    explicit TextAsset(Bytes bytes = {}) : bytes_(std::move(bytes)) {}
    const Bytes& bytes() const { return bytes_; }
    Text text() const { return {bytes_.begin(), bytes_.end()}; }

private:
    Bytes bytes_;
};

// The base of the client's own classes that are read from a file, such as the configuration tables.
class DataAsset : public Asset {
public:
    virtual void read(const Bytes& content) = 0;
};

struct ResourceFile {
    Text name;
    Bytes content;
};

// Makes the resource that a file holds. What follows the first dot of the file's name tells which:
//   png, jpg, svg                   a texture
//   ogg, mp3, wav                   a sound
//   glb, gltf                       the template of a model
//   controller, timeline, material  see docs/pictures.md
//   template                        the nodes that the layouts beside the file describe
//   atlas, font, shader             the engine's own one of the file's name
//   the name of a client's class    an object of that class
//   anything else                   a text
// A damaged file gives none, with one log line, in which the file lies in `folder`.
Ref<Object> makeResource(const ResourceFile& file, std::span<const ResourceFile> beside = {},
                         const Text& folder = {});

Text resourceName(const Text& fileName);  // "ui/Logo.png" is "Logo"

// Returns a resource of the package: a file of its folder "builtin" by its path without the ending,
// or a template by its name. Returns none if there is no such resource. While it is loaded, the
// same path gives the same object.
Ref<Object> findBuiltin(const Text& path, const std::type_info& type);
template<class T>
Ref<T> builtin(const Text& path)
{
    return findBuiltin(path, typeid(T)).template as<T>();
}

// Unloads all resources that nobody uses any more.
void unloadUnused();

}
