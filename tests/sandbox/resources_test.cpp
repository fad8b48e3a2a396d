#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // a false alarm in <regex> with sanitizers

#include "assets/cache/package_only.h"
#include "config/json_db.h"
#include "core/helpers/file_helper.h"
#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "sandbox/tour/client_program.h"

#include <gmock/gmock.h>

#include <fstream>
#include <regex>
#include <set>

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

// What the first group of the pattern holds, wherever a statement with the hint matches it.
std::set<Text> namedInSources(std::string_view hint, const char* expression)
{
    const std::set<Text> others{"build", "tests", "bench", "tools", ".git"};
    const std::regex pattern(expression);
    std::set<Text> names;
    for (fs::recursive_directory_iterator file("."), end; file != end; ++file) {
        if (others.contains(file->path().filename()))
            file.disable_recursion_pending();
        if (file->path().extension() != ".cpp")
            continue;
        std::ifstream source(file->path());
        for (Text statement; std::getline(source, statement, ';');)
            if (statement.find(hint) != Text::npos)
                for (std::sregex_iterator at(statement.begin(), statement.end(), pattern), last;
                     at != last; ++at)
                    names.insert((*at)[1]);
    }
    EXPECT_FALSE(names.empty()) << expression;
    return names;
}

TEST(LocalResources, EveryTemplateShowsWithoutAnError)
{
    const std::vector<Text> names = templates();
    ASSERT_THAT(names, testing::Contains("login"));
    sandbox::sideBySide(names, [](const Text& name) {
        const sandbox::ClientProgram run(
            {"--shot", Device::dataPath() + "/" + name + ".png", name});
        EXPECT_EQ(run.status, 0) << name << ":\n" << run.output;
    });
}

TEST(LocalResources, HaveEveryTextThatTheClientAsksFor)
{
    usePackagedTables();
    std::set<Text> missing = namedInSources("GetTip", R"re(GetTip\(\s*"([^"]+)"[,)])re");
    missing.merge(namedInSources("Alert", R"re(Alert\(\s*"([^"]+)",\s*true)re"));
    // Keys in tables and conditions are known by their looks: "C_word", "UIM_R_10502",
    // "TIP_CANCEL". "S_C_" begins the name of a message.
    missing.merge(namedInSources("\"", R"re("((?!S_C_)[A-Za-z]_\w+|\w+_1\d{4}|TIP_\w+)")re"));
    std::erase_if(missing, [](const Text& key) { return JsonDB::words_configDBDict.has(key); });
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(LocalResources, HaveEveryTextThatIsShownBeforeTheTablesLoad)
{
    const Text texts =
        FileHelper::GetFileText("resources/channelassets/pre_load_configuration.json");
    auto missing = namedInSources("preloadText", R"re(preloadText\w*\(\s*"([^"]+)")re");
    std::erase_if(missing,
                  [&](const Text& key) { return texts.find('"' + key + "\":") != Text::npos; });
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(LocalResources, HaveEverySettingThatTheClientAsksFor)
{
    usePackagedTables();
    auto missing = namedInSources("GetGlobalConfig", R"re(GetGlobalConfig\(\s*"([^"]+)"[,)])re");
    std::erase_if(missing, [](const Text& key) { return JsonDB::global_configDBDict.has(key); });
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(LocalResources, HaveEveryTableThatTheClientReads)
{
    auto missing = namedInSources("JsonDB::", R"(JsonDB::(?:Get_)?(\w+DB)(?:Dict)?\b)");
    missing.merge(namedInSources("byConfigName", R"re(byConfigName\(\s*"(\w+)")re"));
    std::erase_if(missing, [](const Text& table) {
        const fs::path tables = "sandbox/tables";
        return fs::exists(tables / table) || fs::exists(tables / (table + ".yaml")) ||
               fs::exists(tables / "grids" / (table + ".yaml"));
    });
    EXPECT_THAT(missing, testing::IsEmpty());
}

}
