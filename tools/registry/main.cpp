#include "tools/registry/classes.h"

#include <algorithm>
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

// registry -o OUTPUT.cpp HEADER... [-o OUTPUT.cpp HEADER...]... -- COMPILER_ARGUMENT...
// Each output has the entries of its headers, and a function register_OUTPUT that enters them.
int main(int argc, char** argv)
try {
    std::vector<std::string> arguments(argv + 1, argv + argc);
    const auto end = std::ranges::find(arguments, "--");
    std::vector<registry::Source> sources;
    for (auto argument = arguments.begin(); argument != end; ++argument)
        if (*argument == "-o" && argument + 1 != end)
            sources.push_back({.output = *++argument});
        else if (!sources.empty())
            sources.back().headers.push_back(*argument);
    if (sources.empty() || end == arguments.end())
        throw std::runtime_error("usage: registry -o OUTPUT.cpp HEADER... -- ARGUMENT...");

    const std::vector<std::string> included = registry::read(sources, {end + 1, arguments.end()});
    writeDependencies(sources.front().output, included);
    for (const registry::Source& source : sources)
        writeIfChanged(source.output, registry::write(source));
} catch (const std::exception& problem) {
    std::fprintf(stderr, "registry: %s\n", problem.what());
    return 1;
}
