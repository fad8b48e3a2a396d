#pragma once

#include "engine/assets/resource.h"

#include <array>

namespace engine {

// A file that holds several resources. Behind its signature stands a protocol-buffers message:
//   uint32 count = 1;  // number of files
//   repeated group { string name = 1; bytes content = 2; } file = 2;
// Files named "*.layout" and "*.yaml" are only there for the templates beside them, so get()
// doesn't give them.
class Bundle final : public Asset {
public:
    static constexpr std::array<uint8_t, 5> signature{'A', 's', 's', 'e', 't'};

    // Opens a bundle. A damaged one gives none, with a log line.
    static Ref<Bundle> read(Bytes bytes, const Text& name);
    static bool isWhole(const Bytes& bytes, const Text& name);  // whether read() will open them
    static Bytes write(std::span<const ResourceFile> files);

    List<Text> names() const;
    Ref<Object> get(const Text& name);

    // Closes the bundle. The resources that it gave stay, or are unloaded for all who use them.
    void unload(bool keepLoaded);

    const std::vector<ResourceFile>& files() const { return files_; }

private:
    std::vector<ResourceFile> files_;
};

}
