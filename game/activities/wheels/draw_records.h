#pragma once

#include "engine/names.h"
#include "ui/kit/any_node.h"

namespace GameActivity {
struct RecordInfo;
}

// Lists who has won what, a line for each record. `words` is the key of a line's text.
void showDrawRecords(const AnyNode& grid, const Ref<Node>& line,
                     const List<Ref<GameActivity::RecordInfo>>& records, const char* words);
