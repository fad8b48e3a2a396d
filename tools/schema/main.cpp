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
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".proto")
            names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}

}

// Makes the C++ structs and field tables of the messages and tables declared in SCHEMA.
int main(int argc, char** argv)
{
    if (argc != 3) {
        std::cerr << "usage: schema_compiler SCHEMA OUTPUT\n";
        return 2;
    }
    for (const std::string folder : {"messages", "tables"}) {
        compiler::DiskSourceTree sources;
        ErrorPrinter errors;
        errors.folder = fs::path(argv[1]) / folder;
        sources.MapPath("", errors.folder);
        sources.MapPath("", argv[1]);         // options.proto
        sources.MapPath("", "/usr/include");  // google/protobuf/descriptor.proto
        compiler::Importer importer(&sources, &errors);

        std::vector<const google::protobuf::FileDescriptor*> files;
        for (const std::string& name : protoFiles(errors.folder)) {
            const auto* file = importer.Import(name);
            if (!file)
                return 1;
            files.push_back(file);
        }
        for (const auto& [name, content] : schema::write(files, folder))
            writeIfChanged(fs::path(argv[2]) / folder / name, content);
    }
}
