#pragma once

#include "engine/base/containers.h"

#include <filesystem>
#include <string_view>

namespace engine {

// The whole file; nothing when it can't be read.
std::optional<Bytes> readFile(const std::filesystem::path& path);

std::string_view asText(const Bytes& bytes);  // the same bytes, no copy

// Writes the file whole or not at all: a crash meanwhile leaves the old one.
bool replaceFile(const std::filesystem::path& path, std::string_view content);

// Whether a path that came from a server or a table stays inside the folder it is looked up in:
// not empty, not absolute, without "..", backslash or zero byte.
bool staysInside(std::string_view path);

}
