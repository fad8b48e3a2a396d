#pragma once

#include "core/time/slots.h"
#include "engine/widgets/widget.h"

namespace GuildWar {
struct Msg_S2C_GuildWar_Update_War_Info;
struct sGuildWarColumnInfo;
}

// Tells at the top of the screen which column has changed hands, one change after the other.
class GuildWarTopPanelData : public Component {
public:
    void SetStatusData(const Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>& state);

    Ref<Node> tip_go;
    Ref<Sprite> left_spr, right_spr;
    Ref<Node> taken_go, lost_go, fallen_go;  // say in words what the signs show

private:
    using Column = Ref<GuildWar::sGuildWarColumnInfo>;
    struct GuildWarBattleReporter {
        Text spriteName1, spriteName2;
    };

    void UpdateWarNotice(const Column& before, const Column& now, int32_t ownCamp);
    void ShowTip();

    Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info> last;
    std::deque<GuildWarBattleReporter> topQueue;
    CountdownSlot showing{this};
};
