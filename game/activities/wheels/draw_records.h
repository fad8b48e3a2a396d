#pragma once

#include "engine/names.h"
#include "ui/kit/any_node.h"

namespace GameActivity {
struct RecordInfo;
}

// Who has won what, a line each, in the words of that key.
void showDrawRecords(const AnyNode& grid, const Ref<Node>& line,
                     const List<Ref<GameActivity::RecordInfo>>& records, const char* words);
