#include "pvp/rankings/new_ranking3d_item_data.h"

#include "core/text/string_helper.h"
#include "pvp/rankings/chart.h"

void NewRanking3DItemData::SetInfo(int32_t chart, int32_t place, const RankedPlayer& player)
{
    rank = place;
    Ranking3DUtil::showPlace(place, sprite_flagIcon_spr, label_rankNum_lbl);
    const Chart* columns = Chart::find(chart);
    label_param1_lbl->setText(StringHelper::GetShortName(player.player.name));
    label_param2_lbl->setText(columns ? player.text(columns->second, place) : "");
    label_param3_lbl->setText(columns ? player.text(columns->third, place) : "");
    heart_spr->setActive(chart == Chart::Couples);
}

void NewRanking3DItemData::showChosen(bool isChosen) const
{
    chosen_go->setActive(isChosen);
}
