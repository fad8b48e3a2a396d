/*
 * Shows the action buttons of an item tip or, in their place, the list of sources where the item
 * can be got. Each new set begins by clearing the old one and ends by arranging the grids again.
 * AllButtons and AllGotoButtons hold the rows in use, for clearing and for the guide. The body
 * shown at the moment decides which grid is filled, so it must be chosen before these methods run.
 */
#include "core/global.h"
#include "engine/widgets/label.h"
#include "guides/guide_to.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/mat_tip_button_data.h"
#include "items/tips/mat_tip_goto_item_data.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

namespace LogicLibrary {

void MatItemTipLogic::MatItemTip_InitButtons(const ValueMap& data)
{
    ClearButton();
    Close_Goto();
    auto buttons = data.get("buttons", List<Ref<ButtonParam>>()).to<List<Ref<ButtonParam>>>();
    if (buttons.empty())
        buttons = ShowDragonGodRightBtn(data.get("interitem").to<Item>());
    // A "buttons" entry suppresses the sources even if its list is empty. The sources appear if
    // there are no buttons and neither key is present.
    if (!buttons.empty())
        showButtons(buttons);
    else if (!data.has("buttons") && !data.has("closeGoto"))
        ShowGotoItemPath();
    // The key's presence is what counts; its value isn't read.
    Data->mBlackBg->setActive(!data.has("closeBlackBg"));
    ReGridButton();
}

void MatItemTipLogic::showButtons(const List<Ref<ButtonParam>>& buttons)
{
    if (shownBody == Body::None)
        return;
    const Ref<Grid> grid = shownBody == Body::Material     ? Data->matBTGrid
                           : shownBody == Body::DragonBall ? Data->DragonGod_BtnGrid
                                                           : Data->equipBTGrid;
    // Works on a copy, because the caller's list must stay whole for the numbering below.
    const List<Ref<ButtonParam>> offered = buttons.clone();
    if (mainItemDef->DB->_can_remove == 0)
        offered.removeIf([remove = Global::GetTip("p_10171")](const Ref<ButtonParam>& button) {
            return button->ButtonFont == remove;
        });
    showRows(grid, Data->mBTBlueprint, offered,
             [&](MatTipButtonData& button, const Ref<ButtonParam>& param) {
                 // Numbers come from the full list and start at -1. If the second of three buttons
                 // is removed, the others are still named with -1 and 1.
                 button.node()->setName(
                     fmt::format("{}_{}", buttons.indexOf(param) - 1, param->ButtonFont));
                 button.mLogic->InitButton(param);
                 if (param->ButtonFont == Global::GetTip("p_10167"))
                     MsgDispatch::SendMsg("InitButton_OnDress");
             });
    AllButtons = shownRows<MatTipButtonData>(grid);
}

void MatItemTipLogic::InitGuide()
{
    if (!isLedHere(GuideIdentify::GuideAstrologyInItem))
        return;
    // Searches within the text, so a caption with something around the word matches too.
    // showButtons must have filled AllButtons.
    for (const Ref<MatTipButtonData>& button : AllButtons)
        if (button->mButtonFont->text().find(Global::GetTip("p_10167")) != Text::npos)
            return guideTo(GuideIdentify::GuideAstrologyInTipTakeOn, button,
                           {button, &MatTipButtonData::OnClick}, After::Pause);
}

void MatItemTipLogic::Show_Goto()
{
    ClearButton();
    ShowGotoItemPath();
    ReGridButton();
}

// Hides both boxes without asking for the body, since the previous tip may have used the other
// one.
void MatItemTipLogic::Close_Goto()
{
    Data->matTipObj->setActive(false);
    Data->mainTipObj->setActive(false);
}

void MatItemTipLogic::ShowGotoItemPath()
{
    if (shownBody != Body::Material && shownBody != Body::Equipment)
        return;
    const bool isMaterial = shownBody == Body::Material;
    const Ref<Node> box = isMaterial ? Data->matTipObj : Data->mainTipObj;
    box->setActive(true);
    const Ref<Grid> grid = isMaterial ? Data->matGTGrid : Data->equipGTGrid;
    AllGotoButtons = showItemSources(grid, Data->mGTBlueprint, *mainItemDef->DB);
    box->setActive(!AllGotoButtons.empty());

    const Ref<Sprite> ground = isMaterial ? Data->matGTBg : Data->equipGTBg;
    // The ground grows with the rows up to the grid's room. Six sources with room for four and
    // cells 60 high add 240 to the starting height.
    const int32_t inSight = std::min(AllGotoButtons.size(), grid->room);
    ground->setSize(bgStartWidth, inSight * int32_t(grid->cellHeight) + bgStartHeight);
    ground->fitCollider();
}

// Rows are hidden, not destroyed, and then the lists let go of them.
void MatItemTipLogic::ClearButton()
{
    for (const Ref<MatTipButtonData>& button : AllButtons)
        button->mLogic->ClearButton();
    for (const Ref<MatTipGotoItemData>& row : AllGotoButtons)
        row->node()->setActive(false);
    AllButtons.clear();
    AllGotoButtons.clear();
}

void MatItemTipLogic::ReGridButton()
{
    for (const Ref<Grid>& grid : {Data->matBTGrid, Data->matGTGrid, Data->equipBTGrid,
                                  Data->equipGTGrid, Data->DragonGod_BtnGrid})
        grid->reposition();
}

}
