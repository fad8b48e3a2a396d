#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // a false alarm in <regex> with sanitizers

#include "assets/cache/package_only.h"
#include "core/helpers/file_helper.h"
#include "dungeons/side_panel/hosted_panel.h"
#include "engine/assets/resource.h"
#include "net/window_routes.h"
#include "settings/functions/function_table.h"
#include "tables/ModulesNameConfigDB.h"
#include "tables/bqwindow_panelDB.h"
#include "tables/hotluasysDB.h"
#include "tests/kit/kit_test.h"

#include <fstream>
#include <regex>

namespace fs = std::filesystem;

namespace {

using Names = std::set<Text>;

// Returns the statements of the client's sources that hold a text or a qualified name.
const std::vector<Text>& statements()
{
    static std::vector<Text> all;
    if (!all.empty())
        return all;
    for (const char* root : {"framework", "game"})
        for (const fs::path& path : fs::recursive_directory_iterator(root)) {
            if (path.extension() != ".cpp" && path.extension() != ".h")
                continue;
            std::ifstream file(path);
            for (Text statement; std::getline(file, statement, ';');)
                if (statement.find_first_of("\":") != Text::npos)
                    all.push_back(statement);
        }
    return all;
}

// Returns the names that the pattern's groups find in the sources. Two groups make one name with a
// dot, such as "Class.member". To save time, only statements with a hint are searched.
Names named(std::initializer_list<std::string_view> hints, const char* expression)
{
    const std::regex pattern(expression);
    Names names;
    for (const Text& statement : statements()) {
        const auto isHinted = [&](std::string_view hint) {
            return statement.find(hint) != hint.npos;
        };
        if (std::ranges::none_of(hints, isHinted))
            continue;
        for (std::sregex_iterator at(statement.begin(), statement.end(), pattern), end; at != end;
             ++at)
            names.insert(at->format(at->size() > 2 ? "$1.$2" : "$1"));
    }
    return names;
}

Names operator+(Names some, Names more)
{
    some.merge(more);
    return some;
}

Names namedClasses()
{
    Names names =
        named(
            {"Registry::", "ModelManager::", "add("},
            R"re((?:Registry::has|Registry::create|ModelManager::Get|>add)\("([A-Z][\w.]+)"\))re") +
        named({"= \"LogicLibrary"}, R"re(= "(LogicLibrary\.\w+)")re");
    for (const Ref<ModulesNameConfigDB>& module : JsonDB::ModulesNameConfigDBDict.values())
        names.insert(module->_name);
    return names;
}

Names namedMembers()
{
    Names names =
        named(
            {"callFeature", "featureInstance", "tellManager", "Static("},
            R"re((?:callFeature|featureInstance|tellManager|Static)\(\s*"([\w.]+)",\s*"(\w+)")re") +
        named({"featureInstance"}, R"re(featureInstance\("([\w.]+)", "\w+"\),\s*"(\w+)")re") +
        named({"ModelManager::Get"}, R"re(ModelManager::Get\("([\w.]+)"\),\s*"(\w+)")re");
    for (const WindowRoute& route : WindowRoute::all())
        names.insert(Text(route.logicClass) + "." + route.method);
    for (const HostedKind& guest : HostedKind::all())
        for (const HostedKind::News& news : guest.news)
            if (!news.method.empty())
                names.insert(Text(guest.view) + "." + Text(news.method));
    return names;
}

// Returns the members that are named for objects whose class the statement doesn't tell.
Names namedMembersOfAnyClass()
{
    return named({"callFeature", "Registry::"},
                 R"re((?:callFeature|Registry::(?:call|get|set))\([^",]+,\s*"(\w+)")re") +
           named({"callLater", "callEvery", "cancelCalls", "Routine(\""},
                 R"re((?:callLater|callEvery|cancelCalls|Routine)\("(\w+)")re");
}

Names namedPages()
{
    static const std::regex path(R"re(@Path@:\s*@(\w+)\.assetbundle@)re");
    Names names;
    for (const Ref<bqwindow_panelDB>& window : JsonDB::bqwindow_panelDBDict.values()) {
        const Text& tabs = window->_json_value;
        for (std::sregex_iterator at(tabs.begin(), tabs.end(), path), end; at != end; ++at)
            names.insert(at->str(1));
    }
    return names;
}

Names namedTemplates()
{
    Names names = named(
        {"UIManager::", "openPanel", "openFeaturePanel", "builtin<Node>"},
        R"re((?:UIManager::\w+|openPanel|openFeaturePanel|builtin<Node>)\(\s*"([\w/]+)"[,)])re");
    for (const FunctionTable::PanelRow& function : FunctionTable::panels())
        names.insert(function.panel);
    for (const HostedKind& guest : HostedKind::all())
        names.insert(guest.panel);
    for (const Ref<hotluasysDB>& function : JsonDB::hotluasysDBDict.values())
        if (!function->_Name.empty())
            names.insert(function->_Name);
    return names;
}

// Keys of texts are named in calls, but also in the sources' tables and conditions. There they are
// known by their form: "C_word", "UIM_R_10502", "TIP_CANCEL". But "S_C_" begins the name of a
// message, "t_" that of a column, "i_" that of a colour, and "m_" that of a field.
Names namedTexts()
{
    return named({"GetTip", "ask("}, R"re(\b(?:GetTip|ask)\(\s*"([^"]+)"[,)](?!\s*"))re") +
           named({"Alert"}, R"re(Alert\(\s*"([^"]+)",\s*true)re") +
           named({"_"}, R"re("((?!S_C_|t_|i_|m_)[A-Za-z]_\w+|\w+_1\d{4}|TIP_\w+)")re");
}

Names namedEarlyTexts()
{
    return named({"preloadText"}, R"re(preloadText\w*\(\s*"([^"]+)")re");
}

Names namedSettings()
{
    return named({"GetGlobalConfig"}, R"re(GetGlobalConfig\(\s*"([^"]+)"[,)])re");
}

Names namedTables()
{
    return named({"JsonDB::"}, R"(JsonDB::(?:Get_)?(\w+DB)(?:Dict)?\b)") +
           named({"byConfigName"}, R"re(byConfigName\(\s*"(\w+)")re");
}

bool hasMember(const Class& type, std::string_view name)
{
    return !Registry::methods(type, name).empty() || Registry::field(type, name);
}

bool isMember(const Text& name)
{
    const Class* type = Registry::find(name.substr(0, name.rfind('.')));
    return type && hasMember(*type, name.substr(name.rfind('.') + 1));
}

bool isMemberOfAnyClass(const Text& name)
{
    return std::ranges::any_of(Registry::classes(),
                               [&](const Class* type) { return hasMember(*type, name); });
}

// These panels come only with the operator's scripts. Without the scripts, the buttons that lead
// there say that the function isn't open.
constexpr std::string_view panelsOfScripts[] = {"dungeonspanel",
                                                "guildwarresult",
                                                "jinkupanel",
                                                "onemoneydirectpurchase",
                                                "preciousfashionpanel",
                                                "preciousgiftbagpanel",
                                                "qitianle",
                                                "uniondivinetree",
                                                "zyzpanel"};

bool isTemplate(const Text& name)
{
    return builtin<Node>(name) || std::ranges::count(panelsOfScripts, name);
}

// Returns whether there is a text with this key, or texts whose keys are this one and a number.
bool isText(const Text& key)
{
    if (JsonDB::words_configDBDict.has(key))
        return true;
    for (const Text& text : JsonDB::words_configDBDict.keys())
        if (text.starts_with(key) && text.find_first_not_of("0123456789", key.size()) == Text::npos)
            return true;
    return false;
}

bool isEarlyText(const Text& key)
{
    static const Text texts =
        FileHelper::GetFileText("resources/channelassets/pre_load_configuration.json");
    return texts.find('"' + key + "\":") != Text::npos;
}

bool isTable(const Text& name)
{
    const fs::path tables = "sandbox/tables";
    return fs::exists(tables / name) || fs::exists(tables / (name + ".yaml")) ||
           fs::exists(tables / "grids" / (name + ".yaml"));
}

// clang-format off
const struct {
    const char* word;
    Names (*named)();
    bool (*isThere)(const Text& name);
} kindsOfNames[] = {
    {"class ",      namedClasses,           [](const Text& name) { return Registry::has(name); }},
    {"member ",     namedMembers,           isMember},
    {"member *.",   namedMembersOfAnyClass, isMemberOfAnyClass},
    {"template ",   namedTemplates,         isTemplate},
    {"page ",       namedPages,             isTemplate},
    {"text ",       namedTexts,             isText},
    {"early-text ", namedEarlyTexts,        isEarlyText},
    {"setting ",    namedSettings,          [](const Text& key) { return JsonDB::global_configDBDict.has(key); }},
    {"table ",      namedTables,            isTable},
};
// clang-format on

TEST(Names, LeadSomewhere)
{
    usePackagedTables();
    for (const auto& [word, named, isThere] : kindsOfNames) {
        const Names names = named();
        EXPECT_FALSE(names.empty()) << "The sources name no " << word;
        for (const Text& name : names)
            EXPECT_TRUE(isThere(name)) << word << name << " isn't there. Is it misspelt?";
    }
}

}
