#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_menu_content.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/menu_info.h"

namespace {

// The measures of a list of tabs: one set for names, and one for the pictures of activities.
struct Column {
    float width;  // the room that the list takes from the content
    float rowHeight;
    float leastRowHeight;  // rows of look 0 get no lower than this; a longer list scrolls
    int rowsInView;
    Vec4 clip;
    Vec3 firstRow;
};
constexpr Column ofNames = {154, 78, 70, 8, {0, -245, 145, 642}, {40, -20, 0}};
constexpr Column ofPictures = {254, 120, 120, 5, {52, -245, 240, 642}, {140, -23, 0}};

const Column& columnOf(BQWindowType type)
{
    return type == BQWindowType::Activites ? ofPictures : ofNames;
}

}

void BqMenuController::Show(const Ref<Menu>& menus, const Ref<BqMenuItem>& menuSelected,
                            BQWindowType type)
{
    InterfaceRoot::current()->endUIEffect();
    clearRows();
    initMenu(menus, type);
    this->type = type;
    leaveRoomForList(columnOf(type).width);
    if (const Ref<Node> row = GetBtnTransform(menuSelected->Name)) {
        row->component<MenuInfo>()->ButtonSelect();
        scrollTo(row);
    }
}

void BqMenuController::refreshTabs()
{
    if (leftButtonList.empty())
        return;
    clearRows();
    initMenu(bqFullShield->curMenu, type);
    if (const Ref<Node> row = GetBtnTransform(bqFullShield->curMenuItem->Name))
        row->component<MenuInfo>()->ButtonSelect();
}

void BqMenuController::ShowBg(const Text&)
{
    clearRows();
    SetMenuType(0);
    fitMenuBarLine();
    leaveRoomForList(0);
}

// Puts the content into the middle of the room that the list leaves.
void BqMenuController::leaveRoomForList(float width)
{
    constexpr float wholeWidth = 1244;
    baiDiBG->component<Widget>()->setWidth(int(wholeWidth - width));
    TransformUtil::SetX(baiDiBG, width / 2);
    TransformUtil::SetX(bqFullShield->bqContent->node(), width / 2);
}

void BqMenuController::initMenu(const Ref<Menu>& menu, BQWindowType type)
{
    if (!menu || menu->menus.empty())
        return LoggerHelper::Error("No Menu Info");
    placeRows(menu->panelType, type);
    decorateList(*menu);
    for (const Ref<BqMenuItem>& tab : menu->menus)
        if (tab && Game::isFunctionOpen(BQUtil::ParseInt(tab->UID)))
            addRow(tab, menu->panelType, type);
    if (menu->panelType == 0 && leftButtonList.size() > columnOf(type).rowsInView)
        fitRows(type);
    type0ItemGrid->reposition();
    SetMenuType(menu->panelType);
    GameMoneyChange();
}

// Returns the parts of a look. In an unknown look the rows are made, but not shown.
BqMenuController::Look BqMenuController::lookOf(int32_t panelType) const
{
    switch (panelType) {
    case 0: return {type0Obj, type0ItemGrid, type0Row};
    case 1: return {type1Obj, itmes1Grid, type1Row};
    case 2: return {type2Obj, itmes2Grid, type2Row};
    case 3: return {type3Obj, itmes3Grid, type3Row};
    case 4: return {type4Obj, itmes4Grid, type4Row};
    default: return {type2Obj, nullptr, type2Row};
    }
}

void BqMenuController::placeRows(int32_t panelType, BQWindowType type)
{
    const Column& column = columnOf(type);
    const Look look = lookOf(panelType);
    if (panelType == 0) {
        items->component<Panel>()->setBaseClipRegion(column.clip);
        type0ItemGrid->node()->setLocalPosition(column.firstRow);
        type0ItemGrid->cellHeight = column.rowHeight;
        TransformUtil::SetX(menuBarLine->node(), column.clip.x);
    } else if (look.grid && type == BQWindowType::Activites) {
        constexpr float firstPicture = 239;  // the place in the frame, the same as in look 0
        TransformUtil::SetXY(look.grid->node(), column.clip.x,
                             firstPicture - look.list->localPosition().y);
        look.grid->cellHeight = column.rowHeight;
    }
}

// Fits the lines between and beside the rows. They count the closed tabs too.
void BqMenuController::decorateList(const Menu& menu)
{
    const int tabs = menu.menus.size();
    if (menu.panelType == 1)
        type1Line->setHeight(90 * tabs);
    else if (lookOf(menu.panelType).list == type2Obj)
        for (int i = 0; i < type2Lines.size(); ++i)
            type2Lines[i]->setActive(i < tabs - 1);
}

void BqMenuController::addRow(const Ref<BqMenuItem>& tab, int32_t panelType, BQWindowType type)
{
    const Look look = lookOf(panelType);
    const Ref<Node> node = instantiate(look.row, look.grid ? look.grid->node() : look.list);
    const auto row = node->component<MenuInfo>();
    row->setController(Ref(this));
    row->panelType = panelType;
    row->setItem(tab);
    row->type = type;
    row->SetHDButton(tab);
    leftButtonList.add(node);
    row->IsShowEffect();
}

// Makes room for a row more than usual by moving all of them closer together. A still longer list
// scrolls.
void BqMenuController::fitRows(BQWindowType type)
{
    const Column& column = columnOf(type);
    const float rowHeight = column.clip.w / float(leftButtonList.size());
    if (rowHeight < column.leastRowHeight)
        makeScrollable();
    else
        type0ItemGrid->cellHeight = rowHeight;
}

// Makes the list scroll. A drag on any row then moves the list.
void BqMenuController::makeScrollable()
{
    if (!items->component<ScrollView>())
        items->add<ScrollView>();
}

// Scrolls to the chosen tab. Each choice makes a new list, which would otherwise begin at its top.
void BqMenuController::scrollTo(const Ref<Node>& row)
{
    const auto view = items->component<ScrollView>();
    const int hiddenRows = leftButtonList.indexOf(row) + 1 - columnOf(type).rowsInView;
    if (view && hiddenRows > 0)
        view->moveBy({0, float(hiddenRows) * type0ItemGrid->cellHeight});
}

// Fits the line beside the rows. It ends at the frame, but in a list that scrolls it ends behind
// the last tab.
void BqMenuController::fitMenuBarLine()
{
    const float rest = items->component<ScrollView>() ? 40 : 300;
    menuBarLine->setEnabled(!leftButtonList.empty());
    menuBarLine->setHeight(
        int(type0ItemGrid->cellHeight * float(leftButtonList.size() - 1) + rest));
}

void BqMenuController::SetMenuType(int32_t panelType)
{
    const Look look = lookOf(panelType);
    if (!look.grid)
        return;
    look.list->setActive(true);
    if (panelType != 0)
        look.grid->reposition();
}

void BqMenuController::DestoryLeftButtons()
{
    for (const Ref<Node>& row : leftButtonList)
        destroy(row);
}

void BqMenuController::clearRows()
{
    DestoryLeftButtons();
    leftButtonList.clear();
}

void BqMenuController::ClickHandler(const Ref<BqMenuItem>& item, const Ref<Node>& go)
{
    if (item == bqFullShield->curMenuItem)
        return;
    if (!item->OpenOther.empty()) {
        LoggerHelper::Debug("OpenOther-->" + item->OpenOther);
        CloseAllPanel(item, "");
        return Game::openFunction(BQUtil::ParseInt(item->OpenOther));
    }
    bqFullShield->curMenuItem = item;
    Global::OpenCloseSound();
    SetTitle(item);
    ChangeButtonSelect(go);
    bqFullShield->ClickMenuItem(item->Name, item->UID);
}

void BqMenuController::ChangeButtonSelect(const Ref<Node>& go)
{
    for (const Ref<Node>& node : leftButtonList) {
        const auto row = node->component<MenuInfo>();
        node == go ? row->ButtonSelect() : row->ButtonUnselect();
    }
}

void BqMenuController::CloseAllPanel(const Ref<BqMenuItem>& item, const Text& panelName)
{
    constexpr const char* finestFashion = "2217";  // this function needs the whole screen
    if (item->OpenOther == finestFashion && panelName.empty())
        UIManager::CloseAll();
}

Ref<Node> BqMenuController::GetBtnTransform(const Text& name) const
{
    for (const Ref<Node>& row : leftButtonList)
        if (row->component<MenuInfo>()->Item()->Name == name)
            return row;
    return nullptr;
}

void BqMenuController::UpdateActivityMenuCount()
{
    for (const Ref<Node>& row : type0ItemGrid->node()->children())
        row->component<MenuInfo>()->RefreshCount();
}
