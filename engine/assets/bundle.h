#pragma once

#include "engine/assets/resource.h"

#include <array>

namespace engine {

// A file of resources. It begins with the signature; a protocol-buffers message follows:
//   uint32 count = 1;                                     // of the files
//   repeated group { string name = 1; bytes content = 2; } file = 2;
// Layouts ("layout", "yaml") are there for the templates beside them and are no resources of their
// own.
class Bundle final : public Asset {
public:
    static constexpr std::array<uint8_t, 5> signature{'A', 's', 's', 'e', 't'};

    // None, with a log line, for a damaged one. A large file keeps the room of the bytes.
    static Ref<Bundle> read(Bytes bytes, const Text& name);
    static bool isWhole(const Bytes& bytes, const Text& name);  // whether read() will open them
    static Bytes write(std::span<const ResourceFile> files);

    List<Text> names() const;
    Ref<Object> get(const Text& name);

    // Closes it. What it gave is kept, or taken away from all who use it.
    void unload(bool keepLoaded);

    const std::vector<ResourceFile>& files() const { return files_; }

private:
    std::vector<ResourceFile> files_;
};

}
