#include "boot/assets/package_only.h"
#include "config/json_db.h"
#include "engine/bundle.h"
#include "engine/files.h"
#include "tests/sandbox/client_program.h"

#include <gmock/gmock.h>

#include <atomic>
#include <fstream>
#include <regex>
#include <set>
#include <thread>

namespace fs = std::filesystem;

namespace {

std::vector<Text> templates()
{
    std::vector<Text> names;
    for (const auto& file : fs::directory_iterator(Device::packagePath() + "/and/ab"))
        for (const auto bundle = Bundle::read(readFile(file).value(), file.path());
             const ResourceFile& part : bundle->files())
            if (part.name.ends_with(".template"))
                names.push_back(resourceName(part.name));
    return names;
}

// What the first group of the pattern holds, wherever the client's sources match it.
std::set<Text> namedInSources(std::string_view hint, const std::regex& pattern)
{
    const std::set<Text> others{"build", "tests", "bench", "tools", ".git"};
    std::set<Text> names;
    for (fs::recursive_directory_iterator file("."), end; file != end; ++file) {
        if (others.contains(file->path().filename()))
            file.disable_recursion_pending();
        if (file->path().extension() != ".cpp")
            continue;
        std::ifstream source(file->path());
        for (Text line; std::getline(source, line);)
            if (line.find(hint) != Text::npos)
                for (std::sregex_iterator at(line.begin(), line.end(), pattern), last; at != last;
                     ++at)
                    names.insert((*at)[1]);
    }
    EXPECT_FALSE(names.empty());
    return names;
}

TEST(LocalResources, EveryTemplateShowsWithoutAnError)
{
    const std::vector<Text> names = templates();
    ASSERT_THAT(names, testing::Contains("login"));
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> photographers(std::max(std::thread::hardware_concurrency(), 1u));
    for (std::jthread& photographer : photographers)
        photographer = std::jthread([&] {
            for (size_t i; (i = next++) < names.size();) {
                const ClientProgram run("--shot '" + Device::dataPath() + "/" + names[i] +
                                        ".png' " + names[i]);
                EXPECT_EQ(run.status, 0) << names[i] << ":\n" << run.output;
            }
        });
}

TEST(LocalResources, HaveEveryTextThatTheClientAsksFor)
{
    usePackagedTables();
    std::set<Text> missing = namedInSources("GetTip", std::regex(R"re(GetTip\("([^"]+)"[,)])re"));
    missing.merge(namedInSources("Alert", std::regex(R"re(Alert\("([^"]+)", true)re")));
    std::erase_if(missing, [](const Text& key) { return JsonDB::words_configDBDict.has(key); });
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(LocalResources, HaveEveryTableThatTheClientReads)
{
    auto missing = namedInSources("JsonDB::", std::regex(R"(JsonDB::(?:Get_)?(\w+DB)(?:Dict|\())"));
    std::erase_if(missing, [](const Text& table) {
        return fs::exists("sandbox/tables/" + table) ||
               fs::exists("sandbox/tables/" + table + ".yaml");
    });
    EXPECT_THAT(missing, testing::IsEmpty());
}

}
