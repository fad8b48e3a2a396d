/*
 * Fills two grids with portraits, marks what the player owns and sends his choice to the server.
 * onCreate registers the listeners, and onStart builds the cells before it requests the player's
 * portraits. The replies then update those cells through portraits(), which joins both grids. Taps
 * arrive as events and set selectIconId, which OnClickChangeIcon sends.
 */
#include "growth/portraits/head_icon_picker.h"

#include "config/json_db.h"
#include "core/global.h"
#include "growth/portraits/attribute_head_icon.h"
#include "growth/portraits/attribute_logic.h"
#include "messages/headIcon.h"
#include "protocol/records/character.h"
#include "tables/headiconDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::AttributeBuyTipLogic;
using LogicLibrary::AttributeLogic;

void HeadIconPicker::onCreate()
{
    listen(AttributeLogic::AttributeIconState, &HeadIconPicker::SetAttributeIconState);
    listen(AttributeLogic::AttributeIconRedPoint, &HeadIconPicker::SetAttributeIconRedPoint);
    listen(AttributeBuyTipLogic::AttributeActiveResult, &HeadIconPicker::markBought);
    listen("attribute_SelectItem", &HeadIconPicker::SelectItem);
    listen("buyTipPanel_CLoseHeadPanel", &HeadIconPicker::OnCloseHeadIcon);
}

void HeadIconPicker::onStart()
{
    constexpr int32_t plain = 0, bought = 2;
    // Portrait 0 is put in by hand, ahead of the table's rows. Each row whose kind isn't 2 goes to
    // the won grid.
    const List<int32_t> won = {plain}, sold;
    for (const auto& [id, row, _] : JsonDB::headiconDBDict)
        (row->_act_type == bought ? sold : won).add(id);
    const auto filling = [this](AttributeHeadIcon& portrait, int32_t id) { fill(portrait, id); };
    showRows(won_grid, iconBlueprint, won, filling);
    showRows(bought_grid, iconBlueprint, sold, filling);
    layOut();

    // The request goes out after the cells are built, because the reply handlers only change cells
    // that exist.
    const auto request = make<headIcon::C_S_ReqHeadIcon>();
    request->reqRedPointFg = 1;
    Global::SendLuaMsg("headIcon", 100, request);
}

void HeadIconPicker::fill(AttributeHeadIcon& portrait, int32_t id)
{
    const Ref<headiconDB> row = JsonDB::headiconDBDict.get(id);
    const Text name =
        Global::GetPlayerHeadIconName(id, world::self()->mGender, world::self()->mJob);
    // Without a row the portrait gets no hint and panel 0.
    portrait.Init(id, name, row ? row->_get_way : "", row ? row->_active_func : 0);
}

List<Ref<AttributeHeadIcon>> HeadIconPicker::portraits() const
{
    const List<Ref<AttributeHeadIcon>> all = shownRows<AttributeHeadIcon>(won_grid);
    all.addAll(shownRows<AttributeHeadIcon>(bought_grid));
    return all;
}

void HeadIconPicker::layOut()
{
    // The grids are placed first, then the table that groups them, and the scroll position comes
    // last, when the sizes are settled.
    won_grid->reposition();
    bought_grid->reposition();
    groups_table->reposition();
    portraits_sv->resetPosition();
}

void HeadIconPicker::SetAttributeIconState(const Ref<headIcon::S_C_HeadIconActivateList>& owned)
{
    // The list only adds ownership: a portrait that isn't in it keeps its state. The layout
    // follows because the grids sort by state, and then the worn portrait replaces any earlier
    // choice.
    for (const Ref<AttributeHeadIcon>& portrait : portraits())
        if (owned->headIconID.contains(portrait->IconId()))
            portrait->SetState(true);
    layOut();
    select(world::self()->GetHeadIcon());
}

void HeadIconPicker::SetAttributeIconRedPoint(const Ref<headIcon::S_C_HeadIconRedPoint>& marked)
{
    // This sets the mark both ways, so a portrait that a new list leaves out loses its red point.
    for (const Ref<AttributeHeadIcon>& portrait : portraits())
        portrait->SetRedPoint(marked->headIconID.contains(portrait->IconId()));
}

// Shows a bought portrait as the player's own. The purchase dialog can't do it alone, since the
// player may have closed it before the answer came.
void HeadIconPicker::markBought(const Ref<headIcon::S_C_ActHeadIconResult>& purchase)
{
    constexpr int32_t done = 1;
    for (const Ref<AttributeHeadIcon>& portrait : portraits())
        if (purchase->nResult == done && purchase->headIconID == portrait->IconId())
            portrait->SetState(true);
}

void HeadIconPicker::SelectItem(const ValueMap& choice)
{
    select(choice.at("iconId").to<int32_t>());
}

// Marks one portrait and clears the mark of the others. The id is kept even if no cell has it.
void HeadIconPicker::select(int32_t id)
{
    selectIconId = id;
    for (const Ref<AttributeHeadIcon>& portrait : portraits())
        portrait->selected->setActive(portrait->IconId() == id);
}

void HeadIconPicker::OnClickChangeIcon()
{
    // Portrait 0 is a valid choice, so only a negative id stops here. The panel closes without
    // waiting for the answer.
    if (selectIconId < 0)
        return;
    const auto request = make<headIcon::C_S_DressHeadIcon>();
    request->headIconID = selectIconId;
    Global::SendLuaMsg("headIcon", 200, request);
    OnCloseHeadIcon();
}

void HeadIconPicker::OnCloseHeadIcon()
{
    UIManager::Close("headiconpicker");
}
