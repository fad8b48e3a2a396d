#pragma once

#include "engine/assets/resource.h"

#include <yaml-cpp/yaml.h>

namespace engine {

// The text of a template, and the file that it stands in.
struct LayoutSource {
    Text file;
    YAML::Node keys;

    void complain(const YAML::Node& where, const Text& problem) const;
};

// The templates of all layout texts among the files, each packed as a file <template>.layout of its
// own, with the styles written out. The package is made of these. Mistakes are told in the log, and
// left out.
std::vector<ResourceFile> packLayouts(std::span<const ResourceFile> files);

}
