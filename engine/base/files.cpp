/*
 * Reads whole files into memory, replaces files by way of a temporary neighbour, and checks paths
 * purely as text. File system errors come back as nothing or false.
 */
#include "engine/base/files.h"

#include <fstream>

namespace engine {

namespace fs = std::filesystem;

std::optional<Bytes> readFile(const fs::path& path)
{
    std::error_code problem;
    const auto size = fs::file_size(path, problem);
    std::ifstream file(path, std::ios::binary);
    // The size is meaningful only without a problem, so this comes before the buffer is made.
    if (problem || !file)
        return std::nullopt;
    Bytes content(size);
    file.read(reinterpret_cast<char*>(content.data()), std::streamsize(size));
    // A file that shrank since it was measured gives fewer bytes, and the zeros left at the end
    // are cut off.
    content.resize(size_t(file.gcount()));
    return content;
}

std::string_view asText(const Bytes& bytes)
{
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

bool replaceFile(const fs::path& path, std::string_view content)
{
    std::error_code problem;
    fs::create_directories(path.parent_path(), problem);
    fs::path fresh = path;
    // "save.dat" is first written as "save.dat.new" in the same folder, so the rename needn't
    // cross file systems.
    fresh += ".new";
    std::ofstream file(fresh, std::ios::binary);
    file << content;
    // Closing writes out what is still buffered. A full disk may show only here, so the check has
    // to follow.
    file.close();
    if (file)
        fs::rename(fresh, path, problem);
    const bool isReplaced = file && !problem;
    if (!isReplaced)
        fs::remove(fresh, problem);  // frees the room again when the disk was full
    return isReplaced;
}

bool staysInside(std::string_view path)
{
    if (path.empty() || path.starts_with('/') || path.find('\\') != path.npos ||
        path.find('\0') != path.npos)
        return false;
    const fs::path parts(path);
    // Compares whole parts of the path: "a/../b" is refused, "a/..b" is not.
    return std::ranges::find(parts, fs::path("..")) == parts.end();
}

}
