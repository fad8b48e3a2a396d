// package SOURCE ART TARGET: writes the package folder that the program reads its resources from.
//
//   and/ab/<template>.assetbundle   each template, with the layouts of its rows
//   and/data/i/<icon>.bytes         each sprite below sprites/icons, as a picture too
//   and/json/jsondb.assetbundle     the configuration tables, from SOURCE/sandbox/tables
//   and/unpack.json                 the list of all files below "and/", with their digests
//   scene.assetbundle               the scene that the program begins with
//   everything else                 as it stands in SOURCE/resources and in ART, which tools/art
//                                   fills; a folder whose name ends with ".assetbundle" becomes
//                                   such a bundle, and a picture below "and/data" ends with
//                                   ".bytes"
//
// What people write in YAML is parsed here, so that the program needn't; a mistake stops the build.
// Files that are as they should be keep their time, and others are removed.

#include "core/text/md5.h"
#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/render/sprite_book.h"
#include "engine/templates/layout_source.h"
#include "engine/templates/layouts.h"
#include "tools/package/tables.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <cstdio>
#include <future>
#include <set>

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Sorted, so that equal sources give equal packages.
std::set<fs::path> filesBelow(const fs::path& folder)
{
    std::set<fs::path> files;
    if (fs::exists(folder))
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file())
                files.insert(entry.path());
    return files;
}

Bytes contentOf(const fs::path& path)
{
    if (auto content = readFile(path))
        return std::move(*content);
    throw std::runtime_error("can't read " + path.string());
}

bool isDataPicture(const fs::path& path)
{
    return path.string().starts_with("and/data/") &&
           (path.extension() == ".svg" || path.extension() == ".png");
}

std::vector<ResourceFile> readLayouts(const fs::path& source)
{
    const std::set<Text> withoutLayouts{"build", "resources", "tests", "tools", "docs", "schema"};
    const Text tables = source / "sandbox/tables/";
    std::vector<ResourceFile> layouts;
    for (const auto& folder : fs::directory_iterator(source)) {
        const Text name = folder.path().filename();
        if (!folder.is_directory() || name.starts_with('.') || withoutLayouts.contains(name))
            continue;
        for (const fs::path& path : filesBelow(folder))
            if (path.extension() == ".yaml" && !path.string().starts_with(tables))
                layouts.push_back({path.lexically_relative(source), contentOf(path)});
    }
    std::ranges::sort(layouts, {}, &ResourceFile::name);
    return layouts;
}

// A file as the package has it: the program reads what people write in YAML without parsing it.
Bytes packed(const fs::path& path)
{
    const std::set<fs::path> kinds{".controller", ".timeline", ".material"};
    const std::set<fs::path> names{"aliases.yaml", "shaders.yaml"};
    Bytes content = contentOf(path);
    if (!kinds.contains(path.extension()) && !names.contains(path.filename()))
        return content;
    try {
        return Outline::pack(YAML::Load(Text(asText(content))));
    } catch (const YAML::Exception& problem) {
        throw std::runtime_error(
            fmt::format("{}:{}: {}", path.string(), problem.mark.line + 1, problem.msg));
    }
}

Bytes templateBundle(const Layouts& layouts, const List<Text>& templates)
{
    std::vector<ResourceFile> files;
    for (const Text& name : templates)
        files.push_back({name + ".template", {}});
    std::ranges::move(layouts.packedFor(templates), std::back_inserter(files));
    return Bundle::write(files);
}

// Who loads a bundle gets its first file: the template of its name, or else the file of its name.
// Its layouts may use the common styles.
std::vector<ResourceFile> withMainFirst(const Text& name, std::vector<ResourceFile> files,
                                        const ResourceFile& commonStyles)
{
    std::ranges::stable_partition(
        files, [&](const ResourceFile& file) { return resourceName(file.name) == name; });
    if (std::ranges::count(files, name + ".yaml", &ResourceFile::name))
        files.insert(files.begin(), {name + ".template", {}});
    const auto isLayout = [](const ResourceFile& file) { return file.name.ends_with(".yaml"); };
    if (std::ranges::any_of(files, isLayout))
        files.insert(files.begin(), commonStyles);
    std::ranges::move(packLayouts(files), std::back_inserter(files));
    std::erase_if(files, isLayout);
    return files;
}

// Without these a player couldn't begin, so an update brings them before he does. Other panels are
// fetched when they are first opened.
bool isNeededAtStart(const Text& name)
{
    static const std::set<Text> panels{"login", "serverlistpanel", "characterpanel", "mainpanel"};
    return name.starts_with("json/") || name.starts_with("patch/") ||
           (name.starts_with("ab/") && panels.contains(resourceName(fs::path(name).filename())));
}

class Package {
public:
    explicit Package(fs::path target) : target_(std::move(target)) {}

    void add(const fs::path& path, const Bytes& content)
    {
        written_.insert(path);
        if (readFile(target_ / path) == content)
            return;
        if (!replaceFile(target_ / path,
                         {reinterpret_cast<const char*>(content.data()), content.size()}))
            throw std::runtime_error("can't write " + (target_ / path).string());
    }

    void addTemplates(const Layouts& layouts)
    {
        const List<Text> scene = layouts.namesIn("game/scene.yaml");
        add("scene.assetbundle", templateBundle(layouts, scene));
        for (const Text& name : layouts.names())
            if (scene.indexOf(name) < 0)
                add("and/ab/" + name + ".assetbundle", templateBundle(layouts, {name}));
    }

    void addResources(const fs::path& resources, const ResourceFile& commonStyles)
    {
        std::map<fs::path, std::vector<ResourceFile>> bundles;
        for (const fs::path& file : filesBelow(resources)) {
            const fs::path path = file.lexically_relative(resources);
            if (path.parent_path().extension() == ".assetbundle")
                bundles[path.parent_path()].push_back({path.filename(), packed(file)});
            else if (isDataPicture(path))
                add(fs::path(path).replace_extension(".bytes"), contentOf(file));
            else
                add(path, packed(file));
        }
        for (const auto& [path, files] : bundles)
            add(path, Bundle::write(withMainFirst(path.stem(), files, commonStyles)));
    }

    // Once all sprites are there: an alias may stand for a drawing of either source.
    void addIcons()
    {
        removeOthers("sprites");
        for (const auto& [name, svg] : SpriteBook(target_ / "sprites").drawingsIn("icons"))
            add("and/data/i/" + name + ".bytes", {svg.begin(), svg.end()});
    }

    void addTables(const Bytes& packed)
    {
        add("and/json/jsondb.assetbundle",
            Bundle::write(std::vector<ResourceFile>{{"jsondb.ClientConfigDB", packed}}));
    }

    void addFileList()
    {
        auto list = nlohmann::ordered_json::array();
        for (const fs::path& path : written_) {
            const Text name = path.lexically_relative("and");
            if (!path.string().starts_with("and/") || name == "version.txt")
                continue;
            const Bytes content = contentOf(target_ / path);
            list.push_back({{"n", path.filename().string()},
                            {"m", md5(Text(content.begin(), content.end()))},
                            {"p", name},
                            {"a", ""},
                            {"f", isNeededAtStart(name) ? 1 : 0},
                            {"s", content.size()}});
        }
        const Text text = list.dump(0);
        add("and/unpack.json", {text.begin(), text.end()});
    }

    void removeOthers(const fs::path& folder = "") const
    {
        for (const fs::path& file : filesBelow(target_ / folder))
            if (!written_.contains(file.lexically_relative(target_)))
                fs::remove(file);
    }

private:
    const fs::path target_;
    std::set<fs::path> written_;
};

}

int main(int argc, char** argv)
{
    if (argc != 4) {
        std::fputs("package SOURCE ART TARGET\n", stderr);
        return 2;
    }
    int mistakes = 0;  // which the log tells with their file and line
    Log::received().add(
        [&](const Text&, const Text&, LogType type) { mistakes += type >= LogType::Error; });
    try {
        const fs::path source = argv[1];
        // Half of the work, and nobody waits for it until the end.
        auto tables = std::async(std::launch::async, packTables, source / "sandbox/tables");
        Package package(argv[3]);
        package.addTemplates(Layouts(readLayouts(source)));
        const Text styles = "framework/ui/styles.yaml";
        const ResourceFile commonStyles{styles, contentOf(source / styles)};
        package.addResources(source / "resources", commonStyles);
        package.addResources(argv[2], commonStyles);
        package.addIcons();
        package.addTables(tables.get());
        package.addFileList();
        package.removeOthers();
        Log::deliver();
        return mistakes == 0 ? 0 : 1;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "package: %s\n", problem.what());
        return 1;
    }
}
