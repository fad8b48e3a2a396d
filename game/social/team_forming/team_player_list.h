#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/show_rows.h"

// The base of small panels that list players or teams. Each row is named after the id of what it
// shows, and its buttons tell the logic on which row they stand.
class TeamPlayerList : public CustomBehavior {
public:
    template<class Record, class Fill>
    void showList(const List<Record>& records, Fill fill)
    {
        showRows<Node>(item_grid, playerBlueprint, records,
                       [fill](Node& row, const Record& record) { fill(Ref<Node>(&row), record); },
                       {.perFrame = 6});
        none_go->setActive(records.empty());
    }

    Ref<Node> mBG;
    Ref<ScrollView> mScroll;
    Ref<Grid> item_grid;
    Ref<Node> playerBlueprint;
    Ref<Node> none_go;

protected:
    void tellRow(EventId id, const Ref<Node>& button);
};
