/*
 * Builds a foldable category row and the chart buttons under it. SetData reads the chart ids from
 * the category's table row, makes a button for each and leaves them folded. A click on a button
 * only passes its id to the callback, so the owner of the rows has to call markChart to move the
 * highlight.
 */
#include "pvp/rankings/rank_item.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/text/parse.h"
#include "engine/widgets/events.h"
#include "engine/widgets/list.h"
#include "tables/chart_infoDB.h"
#include "tables/ranking_baseDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

#include <fmt/format.h>

void Ranking3DTypeItemData::InitDefault(int32_t id)
{
    mID = id;
    const Ref<chart_infoDB> chart = JsonDB::Get_chart_infoDB(id);
    label_name_lbl->setText(chart ? chart->_name : "");
}

void Ranking3DTypeItemData::SetViewState(bool isChosen)
{
    markTab(sprite_icon_spr, isChosen, label_name_lbl);
}

// Keeps the order of the table, which matters because the panel opens the first id by default. An
// entry that parses to 0 is logged with the category's id and left out, so the other charts stay
// usable and 0 can mean "no chart" elsewhere.
List<int32_t> RankItem::chartsOf(const ranking_baseDB& category)
{
    const List<int32_t> charts;
    for (const Text& entry : TableText::entries(category._rank_pages, ';'))
        if (const int32_t chart = BQUtil::ParseInt(entry))
            charts.add(chart);
        else
            LoggerHelper::Error(fmt::format(
                "排行榜配置（ranking_base）表key：{}的ranke_pages字段请填写整数的榜单id！",
                category._id));
    return charts;
}

void RankItem::SetData(const Ref<ranking_baseDB>& category, const Callback<int32_t>& chooseChart)
{
    config = category;
    rankItemName_label->setText(category->_name);
    showRows(subRankItem_grid, SubRankItem_pref, chartsOf(*category),
             [chooseChart](Ranking3DTypeItemData& button, int32_t chart) {
                 button.InitDefault(chart);
                 // The handler runs long after this loop, so it captures the callback and the
                 // chart id by value.
                 button.sprite_icon_spr->node()->events().click = {
                     Ref(&button), [chooseChart, chart] { chooseChart(chart); }};
             });
    OnChangeBtnSelectState(false);
}

void RankItem::OnChangeBtnSelectState(bool isOpen)
{
    subRankItem_grid->node()->setActive(isOpen);
    rankItemBG_spr->setSpriteName(isOpen ? "btn_bkdi4" : "btn_bkdi5");
    rankItemArrow_spr->setSpriteName(isOpen ? "arrow_up" : "arrow_down");
}

// Sets the state of each button both ways, so a chart from another category clears the highlight
// here.
void RankItem::markChart(int32_t chart) const
{
    for (const auto& button : shownRows<Ranking3DTypeItemData>(subRankItem_grid))
        button->SetViewState(button->mID == chart);
}
