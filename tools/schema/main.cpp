/*
 * Parses the .proto files of the two schema folders, messages before tables, and stores the C++
 * that schema::write makes of them under the output folder. A folder is parsed completely before
 * its output is touched. Parse errors are printed by the collector, mistakes found while writing
 * arrive as exceptions in main, and both end in exit code 1.
 */
#include "tools/schema/writer.h"

#include <google/protobuf/compiler/importer.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

namespace compiler = google::protobuf::compiler;
namespace fs = std::filesystem;

namespace {

struct ErrorPrinter : compiler::MultiFileErrorCollector {
    fs::path folder;
    void AddError(const std::string& file, int line, int column,
                  const std::string& problem) override
    {
        // The parser counts lines and columns from 0, editors from 1.
        std::cerr << (folder / file).string() << ':' << line + 1 << ':' << column + 1 << ": "
                  << problem << '\n';
    }
};

// Leaves a file alone that would not change, so that nothing is compiled again for it.
void writeIfChanged(const fs::path& path, const std::string& content)
{
    std::ifstream old(path, std::ios::binary);
    if (old && std::string(std::istreambuf_iterator<char>(old), {}) == content)
        return;
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << content;
}

std::vector<std::string> protoFiles(const fs::path& folder)
{
    // Directory order is unspecified; sorting keeps the generated index the same from run to run,
    // so that writeIfChanged can leave it alone.
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".proto")
            names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}

// False when a file of the folder is wrong; the errors are printed.
bool compile(const fs::path& source, const std::string& folder, const fs::path& output)
{
    compiler::DiskSourceTree sources;
    ErrorPrinter errors;
    errors.folder = source / folder;
    // Mappings are tried in order, so a file of the folder wins over one of the same name further
    // down.
    sources.MapPath("", errors.folder);
    sources.MapPath("", source);          // options.proto
    sources.MapPath("", "/usr/include");  // google/protobuf/descriptor.proto
    // The importer owns the descriptors, so it must live until schema::write has returned.
    compiler::Importer importer(&sources, &errors);

    std::vector<const google::protobuf::FileDescriptor*> files;
    for (const std::string& name : protoFiles(errors.folder)) {
        files.push_back(importer.Import(name));
        if (!files.back())
            return false;
    }
    for (const auto& [name, content] : schema::write(files, folder))
        writeIfChanged(output / folder / name, content);
    return true;
}

}

// Makes the C++ structs and field tables of the messages and tables declared in SCHEMA.
int main(int argc, char** argv)
try {
    if (argc != 3) {
        std::cerr << "usage: schema_compiler SCHEMA OUTPUT\n";
        return 2;
    }
    const bool isSound =
        compile(argv[1], "messages", argv[2]) && compile(argv[1], "tables", argv[2]);
    return isSound ? 0 : 1;
} catch (const std::exception& problem) {
    std::cerr << problem.what() << '\n';
    return 1;
}
