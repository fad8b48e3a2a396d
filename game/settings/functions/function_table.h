#pragma once

#include "engine/names.h"
#include "ui/panels/ui_manager.h"

// What a function id opens. Ids that need more than a row are in open_function.cpp.
namespace FunctionTable {

struct Ids {
    constexpr Ids(int32_t only) : first(only), last(only) {}
    constexpr Ids(int32_t first, int32_t last) : first(first), last(last) {}
    constexpr bool has(int32_t uid) const { return uid >= first && uid <= last; }

    int32_t first, last;
};

// What the panel is opened with: one of these, or a number or a text of the row's own.
enum Passed {
    nothing,
    callersParam,
    callersParamOrId,
    theId,
    theIdOver100,
    theIdAsText,
    theTabAsText,
};
using Argument = std::variant<Passed, int32_t, const char*>;

constexpr int32_t roomForModel = 1000, callersModelZ = -1;

struct PanelRow {
    Ids ids;
    const char* panel;
    Argument parameter;
    int32_t modelZ = 0;
    UILayerType layer = UILayerType::Default;
};

struct TabRow {
    Ids ids;
    const char* titleKey;
    Argument parameter;
    int32_t windowOf = 0, tabOf = 0;  // another function, whose tab is opened; 0 for its own
};

std::span<const PanelRow> panels();
std::span<const TabRow> tabs();
std::span<const TabRow> guildTabs();      // for members; others see the list of guilds
std::span<const int32_t> wholeWindows();  // they open at the first tab that is open to the player

template<class Row>
const Row* find(std::span<const Row> rows, int32_t uid)
{
    const auto row = std::ranges::find_if(rows, [uid](const Row& row) { return row.ids.has(uid); });
    return row == rows.end() ? nullptr : &*row;
}

}
