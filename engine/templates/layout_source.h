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

// Packs each template of the layout files (*.yaml) as a file <template>.layout of its own, with its
// styles written out. The build puts these into the package. Mistakes are reported in the log and
// left out.
std::vector<ResourceFile> packLayouts(std::span<const ResourceFile> files);

}
