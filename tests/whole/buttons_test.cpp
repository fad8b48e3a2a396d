#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "engine/templates/binding.h"
#include "engine/widgets/events.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/ActivitywindowDB.h"
#include "tables/BecomeStrongInfoSubclassDB.h"
#include "tables/BecomeStrong_infoDB.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

constexpr int parts = 8;

// No button of a window promises what isn't there.
struct Buttons : Playing, testing::WithParamInterface<int> {
    Buttons() { allowError(); }

    // By their paths, so that a window that was opened anew has them again.
    static std::map<Text, Ref<Node>> withinReach()
    {
        std::map<Text, Ref<Node>> found;
        for (const char* place : {"Windows", "BqWindowMgr"}) {
            const Ref<Node> windows = findNode(Text("UI/") + place);
            for (const Ref<Collider>& collider : windows->allBelow<Collider>()) {
                const Ref<Node> node = collider->node();
                const bool isButton = EventBinding::has(*node, "click") ||
                                      (node->hasEvents() && node->events().click);
                if (isButton && Ui::nodeAt(sandbox::Finger::middleOf(node)) == node)
                    found.try_emplace(pathOf(node, windows), node);
            }
        }
        return found;
    }
    static Text pathOf(Ref<Node> node, const Ref<Node>& top)
    {
        Text path;
        for (; node != top; node = node->parent())
            path = "/" + node->name() + path;
        return path;
    }

    void open(int32_t function)
    {
        hideDialogs();
        UIManager::CloseAll();
        frames(5);
        SystemOpenUtil::OpenPanel(function);
        frames(30);
    }

private:
    // What a button has opened over the windows.
    void hideDialogs()
    {
        std::vector<Ref<Node>> shown;
        for (const Ref<Node>& layer : root->children())
            if (layer->name() != "Windows" && layer->name() != "BqWindowMgr")
                addShown(layer, 4, shown);
        if (standing_.empty())
            for (const Ref<Node>& node : shown)
                standing_.insert(node->instanceId());
        for (const Ref<Node>& node : shown)
            if (!standing_.contains(node->instanceId()))
                node->setActive(false);
    }
    static void addShown(const Ref<Node>& node, int levels, std::vector<Ref<Node>>& shown)
    {
        for (const Ref<Node>& child : node->children())
            if (levels > 0 && child->active()) {
                shown.push_back(child);
                addShown(child, levels - 1, shown);
            }
    }

    std::set<int32_t> standing_;  // what was there before the first window
};

TEST_P(Buttons, LeadToWhatIsThere)
{
    constexpr int32_t leaveTheGame[] = {1189, 1278, 1279, 1280, 1281};
    const Text notOpen = Global::GetTip("FUNCTION_NOT_OPEN");
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    std::set<Text> tapped;
    int number = 0;
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        if (number++ % parts != GetParam() || std::ranges::count(leaveTheGame, function))
            continue;
        notices.clear();
        open(function);
        for (const auto& [path, button] : withinReach()) {
            if (!tapped.insert(path).second)
                continue;
            if (!withinReach().contains(path))
                open(function);
            const std::map<Text, Ref<Node>> now = withinReach();
            if (!now.contains(path))
                continue;
            notices.clear();
            tap(now.at(path));
            frames(10);
            EXPECT_THAT(texts(notices), testing::Not(testing::Contains(notOpen)))
                << function << " " << path;
        }
    }
}

// Where to get an item, how to grow stronger, what to do each day.
struct Hints : Playing {
    static std::set<int32_t> functions()
    {
        std::set<int32_t> named;
        for (const auto& item : JsonDB::itemdefDBDict.values())
            for (const Text& source : TableText::entries(item->_button_name))
                named.insert(BQUtil::ParseInt(source.substr(0, source.find(';'))));
        for (const auto& way : JsonDB::BecomeStrong_infoDBDict.values())
            named.insert(way->_panel_id);
        for (const auto& part : JsonDB::BecomeStrongInfoSubclassDBDict.values())
            named.insert(part->_panel_id);
        for (const auto& activity : JsonDB::ActivitywindowDBDict.values())
            named.insert(activity->_panelID);
        return named;
    }
};

TEST_F(Hints, LeadToWhatIsThere)
{
    constexpr int32_t coupleOnly = 1210;
    allowError();
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    for (const int32_t function : functions()) {
        SystemOpenUtil::OpenPanel(function);
        frames(5);
        if (function != coupleOnly)
            EXPECT_THAT(texts(notices),
                        testing::Not(testing::Contains(Global::GetTip("FUNCTION_NOT_OPEN"))))
                << function;
        notices.clear();
        UIManager::CloseAll();
        frames(5);
    }
}

INSTANTIATE_TEST_SUITE_P(Part, Buttons, testing::Range(0, parts),
                         testing::PrintToStringParamName());

}
