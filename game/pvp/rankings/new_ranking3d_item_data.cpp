/*
 * Fills a row of the ranking board and tells scripts how to style its columns. SetInfo stores the
 * chart's type and writes the name and the two columns that the chart prescribes. The getters
 * whose result varies go by that stored type, so SetInfo must come before them.
 */
#include "pvp/rankings/new_ranking3d_item_data.h"

#include "core/text/string_helper.h"
#include "pvp/rankings/chart.h"
#include "ui/color_format_helper.h"

void NewRanking3DItemData::SetInfo(int32_t chart, int32_t place, const RankedPlayer& player)
{
    type = chart;
    rank = place;
    Ranking3DUtil::showPlace(place, sprite_flagIcon_spr, label_rankNum_lbl);
    const Chart* columns = Chart::find(chart);
    label_param1_lbl->setText(StringHelper::GetShortName(player.player.name));
    // Chart 115 puts the pet's name here and the shortened value in the third column. An unknown
    // chart empties both, which also removes the texts of an earlier player.
    label_param2_lbl->setText(columns ? player.text(columns->second, place) : "");
    label_param3_lbl->setText(columns ? player.text(columns->third, place) : "");
    heart_spr->setActive(chart == Chart::Couples);
}

void NewRanking3DItemData::showChosen(bool isChosen) const
{
    chosen_go->setActive(isChosen);
}

static Color columnColor(bool isDark)
{
    return ColorFormatHelper::NewGetPanelColor(isDark ? NewPanelColor::yellow_dark_14
                                                      : NewPanelColor::white_light_1);
}

static bool isAmong(std::initializer_list<int32_t> charts, int32_t type)
{
    return std::ranges::find(charts, type) != charts.end();
}

Color NewRanking3DItemData::GetLabelParam2Color() const
{
    return columnColor(type != Chart::Couples);
}

Color NewRanking3DItemData::GetLabelParam3Color() const
{
    // A type missing from this list, such as 107, gets the light colour.
    return columnColor(isAmong({100, 114, 115, 118, 120, 121, 122, 128, 129, 130}, type));
}

int32_t NewRanking3DItemData::GetLabelParam1FontSize() const
{
    return type == Chart::Couples ? 18 : 20;
}

int32_t NewRanking3DItemData::GetLabelParam2FontSize() const
{
    return GetLabelParam1FontSize();
}

int32_t NewRanking3DItemData::GetLabelParam3FontSize() const
{
    return type == Chart::Couples ? 22 : 20;
}

Color NewRanking3DItemData::GetLabelParam3EffectColor() const
{
    return Color::fromBytes(0, 0, 0);
}

int32_t NewRanking3DItemData::GetLabelParam3EffectType() const
{
    // This list is independent of the one for the colour: 107 is light with a shadow, 128 dark
    // with a shadow, 100 dark without one. A new chart needs a decision in both.
    const bool hasShadow =
        isAmong({107, 110, 111, 112, 117, 119, 124, 125, 126, 128, 129, 130}, type);
    return int32_t(hasShadow ? engine::Effect::Shadow : engine::Effect::None);
}
