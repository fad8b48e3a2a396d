#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace Arena {
struct Msg_S_C_Arena_Answer_History;
struct sArenaHisInfo;
}

class ArenaWarItemInfo : public Component {
public:
    void show(const Ref<Arena::sArenaHisInfo>& fight);

    Ref<Label> Time, Desc;
};

// The player's latest fights: whom he has challenged, and who has challenged him.
class ArenaWarReport : public CustomBehavior {
public:
    void OpenWarReportPanel(const Ref<Arena::Msg_S_C_Arena_Answer_History>& history);
    void WarReportCloseClick();

    Ref<ScrollView> list_sv;
    Ref<Grid> reports_grid;
    Ref<Node> none_go, ItemBlueprint;
};
