/*
 * Shows an event's pieces of fashion, the title they earn and the time left. The panel asks for
 * its state when it is created, and RefreshPanel redraws it from each answer; when the countdown
 * ends, the panel waits a little and asks again. The latest answer stays in panelData, where
 * ShowAttrClick finds the title whose attributes it lists. A row keeps its own record, from which
 * its button learns which function to open.
 */
#include "activities/offers/under_one_fashion.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/titles/title.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity2.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/character_attributeDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/titleDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using namespace GameActivity2;

// The values of nState, for a single piece as well as for the whole event.
enum { NotObtained, Obtained };

// If the tables don't know a piece, the row must not go on showing its former one.
void UnderOneFashionData::InitData(const Ref<UnderOneFashion>& fashion)
{
    record = fashion;
    const auto piece = JsonDB::Get_fashionsystemDB(fashion->nFashionId);
    name_lbl->setText(piece ? piece->_name : "");
    goto_lbl->setText("[u]" + Text(fashion->sDesc));
    // Function 0 means that there is nowhere to go; GotoUIClick ignores it as well.
    Global::SetGreyRecursively(gotoUI_btn, fashion->nFuncId == 0);
    hasGet_go->setActive(fashion->nState == Obtained);
    item_tf->setActive(bool(piece));
    if (!piece)
        return;
    showItem(item_tf, piece->_material_id._key, 1);
    // Runs for an obtained piece too, since the row may still be grey from a former one.
    Global::SetGreyRecursively(item_tf, fashion->nState == NotObtained);
}

void UnderOneFashionData::GotoUIClick()
{
    if (!record || record->nFuncId == 0)
        return;
    // Taken out of the record first, because closing the panel may release this row and its record
    // before the number is used.
    const int32_t function = record->nFuncId;
    if (!isFunctionOpen(function))
        return Global::Alert("P&U_O_F&1", true);
    UIManager::Close("underonefashionpanel");
    SystemOpenUtil::OpenPanel(function);
}

void UnderOneFashionPanelData::onCreate()
{
    listen(61, 157, &UnderOneFashionPanelData::RefreshPanel);
    Ask();
}

void UnderOneFashionPanelData::Ask()
{
    Global::mInterClient->LuaMsg("GameActivity", 1048, "");
}

void UnderOneFashionPanelData::askSoon()
{
    asking.after(1, {this, &UnderOneFashionPanelData::Ask});
}

void UnderOneFashionPanelData::RefreshPanel(const Ref<S_C_UnderOnePanel>& state)
{
    panelData = state;
    // Both timers belong to the former state. A waiting question is needless now that an answer is
    // here, and the old countdown must not run on if the new state has no time left.
    asking.stop();
    timeLeft.stop();
    if (state->nRemainTime > 0)
        timeLeft.start(state->nRemainTime, time_lbl, {this, &UnderOneFashionPanelData::askSoon},
                       [](int32_t left) {
                           return Global::GetTip("P&U_O_F_P&2",
                                                 TimeFormatHelper::ConvertTime(left, false));
                       });
    title_lbl->setText(wordsOnTitle(state->nTitleId));
    hasGet_go->setActive(state->nState == Obtained);
    showTitlePicture(title_tex, state->nTitleId);
    showRows(fashionItem_grid, fashionItem_pref, state->list, &UnderOneFashionData::InitData);
}

static int32_t placeOf(const AttributeLine& line)
{
    // An attribute that the table doesn't know counts as 0. Lines with _sort 30, 10 and an unknown
    // one thus come out as unknown, 10, 30.
    const auto row = JsonDB::character_attributeDBDict.get(line.code);
    return row ? row->_sort : 0;
}

void UnderOneFashionPanelData::ShowAttrClick()
{
    // Before the first answer, or for a title missing from the table, the attribute panel isn't
    // opened.
    const auto title = panelData ? JsonDB::Get_titleDB(panelData->nTitleId) : nullptr;
    if (!title)
        return;
    attrPanel_go->setActive(true);
    attrTitleName_lbl->setText(title->_t_title);
    const List<AttributeLine> lines = attributeLines(title->_attribute);
    lines.sort([](const auto& a, const auto& b) { return placeOf(a) < placeOf(b); });
    showAttributes(attr_grid, attrLine_pref, lines);
    attr_sv->resetPosition();
}

void UnderOneFashionPanelData::AttCloseClick()
{
    attrPanel_go->setActive(false);
}

void UnderOneFashionPanelData::CloseClick()
{
    UIManager::Close("underonefashionpanel");
}
