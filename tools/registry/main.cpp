#include "tools/registry/classes.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace {

std::string contentOf(const std::string& path)
{
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

// A file that stays as it is isn't compiled again.
void writeIfChanged(const std::string& path, const std::string& content)
{
    if (!std::filesystem::exists(path) || contentOf(path) != content)
        std::ofstream(path) << content;
}

// The headers that came with the system change only with its packages.
void writeDependencies(const std::string& output, const std::vector<std::string>& files)
{
    std::ofstream out(output + ".d");
    out << output << ":";
    for (const std::string& file : files) {
        const std::string path = std::filesystem::canonical(file);
        if (!path.starts_with("/usr/"))
            out << " \\\n  " << path;
    }
    out << "\n";
}

}

// registry OUTPUT.cpp FUNCTION HEADER... -- COMPILER_ARGUMENT...
int main(int argc, char** argv)
try {
    std::vector<std::string> headers, arguments;
    std::vector<std::string>* current = &headers;
    for (int i = 3; i < argc; ++i)
        if (std::string(argv[i]) == "--")
            current = &arguments;
        else
            current->push_back(argv[i]);
    if (argc < 3)
        throw std::runtime_error("usage: registry OUTPUT.cpp FUNCTION HEADER... -- ARGUMENT...");

    const registry::Headers content = registry::read(headers, arguments);
    writeDependencies(argv[1], content.included);
    writeIfChanged(argv[1], registry::write(content, headers, argv[2]));
} catch (const std::exception& problem) {
    std::fprintf(stderr, "registry: %s\n", problem.what());
    return 1;
}
