#pragma once

#include "engine/base/containers.h"

#include <filesystem>
#include <string_view>

namespace engine {

// Returns the whole file, or nothing if it can't be read.
std::optional<Bytes> readFile(const std::filesystem::path& path);

std::string_view asText(const Bytes& bytes);  // a view of the same bytes, no copy

// Writes the whole file or nothing. If the program ends meanwhile, the old file is still there.
bool replaceFile(const std::filesystem::path& path, std::string_view content);

// Whether a path that came from a server or a table stays inside the folder it is looked up in:
// not empty, not absolute, without "..", backslash or zero byte.
bool staysInside(std::string_view path);

}
