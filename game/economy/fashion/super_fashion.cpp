/*
 * Fills the panel of a limited suit from the config tables and leads the player to its pieces. At
 * the start the panel takes a figure from the pool, lists the pieces, dresses the hero and runs
 * the countdown from the seconds that ChaoJiShiZhuangLogic holds. The guide comes last, because it
 * looks for the first row of the finished list. A click on a piece opens the place that its row
 * names.
 */
#include "economy/fashion/super_fashion.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "economy/fashion/super_fashion_logic.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "settings/functions/system_open_util.h"
#include "tables/chaojishizhuangDB.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void ChaoJiShiZhuangItemData::InitData(const Ref<chaojishizhuangDB>& piece)
{
    row = piece;
    name_lbl->setText(row->_bujianmingzi);
    showItem(item_tf, row->_danjianshizhuang);
}

// Leads to where the piece can be had. The table names that place as "function" or
// "function|parameter".
void ChaoJiShiZhuangItemData::ClickGoTo()
{
    const List<Text> way = TableText::entries(row->_tiaozhuanyemian);
    // A row that names no place gets the same alert as one whose function is still closed.
    if (way.empty() || !SystemOpenUtil::CheckUIDOpen(way[0]))
        return Global::Alert("ActivityNoOpen ", true);
    const int32_t function = BQUtil::ParseInt(way[0]);
    // For example, "12|3" opens function 12 with parameter 3, while "12" opens it without one.
    if (way.size() > 1)
        SystemOpenUtil::OpenPanel(function, BQUtil::ParseInt(way[1]));
    else
        SystemOpenUtil::OpenPanel(function);
}

// Returns whether the piece can be had on the token ladder. This is the only page that goes on with
// the guide by itself.
bool ChaoJiShiZhuangItemData::leadsToLadder() const
{
    const Text ladder = std::to_string(int32_t(GuideIdentify::GuideGetTokenPanel));
    const List<Text> way = TableText::entries(row->_tiaozhuanyemian);
    return !way.empty() && way[0] == ladder && SystemOpenUtil::CheckUIDOpen(ladder);
}

void ChaoJiShiZhuangPanelData::onStart()
{
    figure = UI3DModelMgr::instance()->Pool(model_spr->node());
    showRows(item_grid, item_pref, JsonDB::chaojishizhuangDBDict.values(),
             &ChaoJiShiZhuangItemData::InitData);
    // Row 1 gives the title and the model for the whole suit. Without it both stay as they are,
    // while the list and the countdown still work.
    if (const Ref<chaojishizhuangDB> first = JsonDB::Get_chaojishizhuangDB(1)) {
        title_lbl->setText(first->_Name_display);
        ModelId(first->_moxing);
    }
    count.start(
        ModelManager::Get<LogicLibrary::ChaoJiShiZhuangLogic>()->timer, time_lbl, {},
        [](int32_t left) { return TimeFormatHelper::Second2Display(left, true, true, true); });
    InitGuide();
}

void ChaoJiShiZhuangPanelData::ModelId(int32_t suitId)
{
    const Ref<fashionsuitDB> suit = JsonDB::Get_fashionsuitDB(suitId);
    if (!suit)
        return;
    const auto hero = modelOn(model_spr, UI3DModelMgr::FashionSurfaceSystem);
    wearHeroClothes(*hero);
    // The suit's parameter lists the ids of its pieces. An id without a row is skipped, and the
    // hero wears the rest.
    for (const int32_t id : TableText::numbers(suit->_param))
        if (const Ref<fashionsystemDB> piece = JsonDB::fashionsystemDBDict.get(id))
            wearFashion(*hero, piece->_avata);
    hero->haloID = suit->_halo_avata;
    figure->LoadClothModel(hero);
}

void ChaoJiShiZhuangPanelData::InitGuide()
{
    if (!isLedHere(GuideIdentify::GuideChaoJiShiZhuang))
        return;
    const auto rows = shownRows<ChaoJiShiZhuangItemData>(item_grid);
    const Ref<ChaoJiShiZhuangItemData> first = rows.empty() ? nullptr : rows[0];
    const auto go = [this, first] {
        first->ClickGoTo();
        ClosePanel();
    };
    // With an empty list there is no button to point at. If the piece leads to the ladder, the
    // guide pauses, as that page takes the next step itself.
    guideTo(GuideIdentify::GuideChaoJiShiZhuangItemClick, first ? first->btn_bg : nullptr,
            {Ref(this), go}, first && first->leadsToLadder() ? After::Pause : After::NextStep);
}

void ChaoJiShiZhuangPanelData::ClosePanel()
{
    UIManager::Close("chaojishizhuangpanel");
}
