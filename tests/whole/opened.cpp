/*
 * Opens the game's functions by number and hands the buttons of their windows to a test.
 * forEachButton walks the functions of one part, and for each of them actThere opens the window,
 * lists the buttons in reach and calls the test's act on them, going on into the windows behind if
 * asked. Buttons are kept by path, not by node, because a window may be closed and opened anew
 * between two of them. The set of seen paths is shared by the whole walk, so a path that turns up
 * again under another function isn't tried twice.
 */
#include "tests/whole/opened.h"

#include "engine/scene/collider.h"
#include "engine/templates/binding.h"
#include "engine/widgets/events.h"
#include "pvp/realm/inter_service_panel_data.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/panels/ui_manager.h"

Opened::Opened(Player player) : Playing(player)
{
    allowError();
}

// home_ is the map on which the player stood when the test began. The time that passes lets the
// journey end before the next window is opened.
void Opened::comeHome()
{
    part<sandbox::DungeonServer>().goHome(session());
    part<sandbox::MapServer>().travel(session(), home_, 30, 30);
    pass(5);
}

void Opened::open(int32_t function)
{
    if (hasLeft())
        comeHome();  // a fight on another map would change what the player owns
    hideDialogs();
    UIManager::CloseAll();
    frames(5);
    SystemOpenUtil::OpenPanel(function);
    settle(0.6);
}

void Opened::settle(double seconds)
{
    constexpr int shortFrames = 10;
    // A short frame counts as 0.02 seconds, so settle(0.6) runs ten frames and then passes the
    // remaining 0.4 seconds. Less than 0.2 seconds would leave a negative rest.
    frames(shortFrames);
    pass(seconds - shortFrames * 0.02);
}

List<int32_t> Opened::functionsOf(int part)
{
    constexpr int32_t leaveTheGame[] = {1189, 1278, 1279, 1280, 1281};
    const List<int32_t> chosen;
    // The remainder deals out the functions: with 8 parts, 1038 falls to part 6. A key that isn't
    // negative belongs to exactly one part, so the parts together leave out only the listed
    // functions.
    for (const int32_t function : JsonDB::system_openDBDict.keys())
        if (function % parts == part && !std::ranges::count(leaveTheGame, function))
            chosen.add(function);
    return chosen;
}

void Opened::forEachButton(int part, const Act& act, int windowsBehind)
{
    std::set<Text> seen;
    for (const int32_t function : functionsOf(part))
        actThere([this, function] { open(function); }, windowsBehind, seen,
                 [&](const Text& path, const Ref<Node>& button) {
                     act(fmt::format("{} {}", function, path), button);
                 });
}

void Opened::actThere(const std::function<void()>& way, int windowsBehind, std::set<Text>& seen,
                      const Act& act)
{
    way();
    const auto isNew = [&seen](const Text& path) { return !seen.contains(path); };
    std::vector<Text> found;
    // All paths are recorded before the first act. Otherwise the later search for new buttons
    // would find this window's own. Buttons that leave the game count as seen too, but are never
    // tried.
    for (const auto& [path, button] : buttonsOfWindows(isNew)) {
        seen.insert(path);
        if (!leavesTheGame(*button))
            found.push_back(path);
    }
    for (const Text& path : found) {
        // The act on an earlier button may have closed or covered the window, so the way is gone
        // again. A button that is still out of reach is skipped.
        if (!buttonAt(path))
            way();
        const Ref<Node> button = buttonAt(path);
        if (!button)
            continue;
        act(path, button);
        ASSERT_FALSE(server->players().empty()) << path << " has ended the game";
        if (windowsBehind == 0 || buttonsOfWindows(isNew).empty())
            continue;
        // The way to the window behind begins at the very start: it opens the function, then taps
        // each button that led here. It refers to this call's variables, which outlive the nested
        // call.
        const auto further = [&] {
            way();
            if (const Ref<Node> again = buttonAt(path))
                tap(again);
            settle(0.6);
        };
        actThere(further, windowsBehind - 1, seen, act);
    }
}

// Returns whether the button leads to the login, or to another server.
bool Opened::leavesTheGame(const Node& button)
{
    return button.name() == "ReturnCharacter" || button.name() == "SwitchAccount" ||
           button.above<InterServicePanelData>();
}

// A click can be bound in either of two places, and one is enough. No node is no button.
bool Opened::isButton(const Ref<Node>& node)
{
    return node &&
           (EventBinding::has(*node, "click") || (node->hasEvents() && node->events().click));
}

// Climbs from the node to its parents. The outer node counts as within itself, and no node is
// within nothing.
static bool isWithin(Ref<Node> node, const Ref<Node>& outer)
{
    while (node && node != outer)
        node = node->parent();
    return bool(node);
}

std::map<Text, Ref<Node>> Opened::buttonsBelow(const Ref<Node>& top, const Asked& isAsked)
{
    std::map<Text, Ref<Node>> found;
    for (const Ref<Collider>& collider : top->allBelow<Collider>()) {
        const Ref<Node> node = collider->node();
        if (!isButton(node))
            continue;
        const Text path = pathOf(node, top);
        // The costly search for the node under the finger comes last. It may hit a picture or
        // label inside the button, which counts as the button, while a node that covers it from
        // elsewhere doesn't. Of several reachable nodes with one path, the first is kept.
        if (!found.contains(path) && (!isAsked || isAsked(path)) &&
            isWithin(Ui::nodeAt(sandbox::Finger::middleOf(node)), node))
            found.emplace(path, node);
    }
    return found;
}

std::map<Text, Ref<Node>> Opened::buttonsOfWindows(const Asked& isAsked)
{
    std::map<Text, Ref<Node>> found = buttonsBelow(findNode("UI/Windows"), isAsked);
    // Paths don't name the top node, so both trees can hold the same one. Then merge keeps the
    // button from UI/Windows.
    found.merge(buttonsBelow(findNode("UI/BqWindowMgr"), isAsked));
    return found;
}

Ref<Node> Opened::buttonAt(const Text& path)
{
    const auto found = buttonsOfWindows([&path](const Text& other) { return other == path; });
    return found.empty() ? nullptr : found.begin()->second;
}

// A node "b" in "a" below the top gives "/a/b", and the top itself an empty path. The top must lie
// above the node, since the climb ends only there.
Text Opened::pathOf(Ref<Node> node, const Ref<Node>& top)
{
    Text path;
    for (; node != top; node = node->parent())
        path = "/" + node->name() + path;
    return path;
}

// Goes down the given number of levels. What lies below an inactive node is left out, as it can't
// be seen anyway.
static void addShown(const Ref<Node>& node, int levels, std::vector<Ref<Node>>& shown)
{
    for (const Ref<Node>& child : node->children())
        if (levels > 0 && child->active()) {
            shown.push_back(child);
            addShown(child, levels - 1, shown);
        }
}

// Hides the dialogs and other things that buttons have opened over the windows.
void Opened::hideDialogs()
{
    std::vector<Ref<Node>> shown;
    for (const Ref<Node>& layer : root->children())
        if (layer->name() != "Windows" && layer->name() != "BqWindowMgr")
            addShown(layer, 4, shown);
    // The first call that finds anything shown takes it as standing. Later calls hide only what
    // has been added since.
    if (standing_.empty())
        for (const Ref<Node>& node : shown)
            standing_.insert(node->instanceId());
    for (const Ref<Node>& node : shown)
        if (!standing_.contains(node->instanceId()))
            node->setActive(false);
}
