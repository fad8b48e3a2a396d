#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"

namespace GameActivity2 {
struct GuildRebateStringStruct;
}

class guildRebateRankItemData : public Component {
public:
    Ref<Label> rank_lbl, name_lbl, value_lbl;
    Ref<Sprite> rank_spr;
};

// The ranking of the guilds by their rebate, or the members with their rebates of one day.
class guildRebateRankPanelData : public CustomBehavior {
public:
    // {"Type": 0 for a day or 1 for the guilds, "Day": which one}
    void Init(const Value& param) override;
    void OnClickCloseBtn();

    Ref<Label> title;
    Ref<Label> rankHead_lbl, nameHead_lbl, valueHead_lbl;
    Ref<Grid> rank_grid;
    Ref<guildRebateRankItemData> item_go;
    Ref<Node> none_go;
    Ref<Label> myTitle_lbl, myNum_lbl;

protected:
    void onCreate() override;

private:
    using Row = Ref<GameActivity2::GuildRebateStringStruct>;

    void ChangInfo(const ValueMap& news);
    void CreatItem(const List<Row>& rows);

    int32_t type = 0;
};
