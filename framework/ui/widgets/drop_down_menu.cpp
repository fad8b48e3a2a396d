/*
 * Builds menus that fold open and show how many of each item can be made. A menu creates its
 * entries, or one menu for each gem level, and they talk back to it by messages sent to its node.
 * Counts travel upwards through AddNum, and clicks through mSub_Clicked, until the outermost menu
 * tells its owner. Opening or closing a level's menu also makes its parent close the others or
 * move those below. SetMenuParam has to come first, since clicks are ignored until it has
 * finished.
 */
#include "ui/widgets/drop_down_menu.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/kit/common_picture.h"

namespace {

constexpr int32_t gemMenuIndex = 2;
constexpr const char* white = "[FFFFFF]";

const Map<int32_t, Text> qualityColors{
    {1, "[00FF00]"}, {2, "[00B1FF]"}, {3, "[F100FF]"}, {4, "[FF8400]"}, {5, "[FF0000]"},
};
const Map<int32_t, Text> levelColors{
    {2, "[00B1FF]"}, {3, "[00B1FF]"}, {4, "[F100FF]"}, {5, "[F100FF]"},
    {6, "[FFFA00]"}, {7, "[FFFA00]"}, {8, "[FF8400]"}, {9, "[FF8400]"},
};

struct Recipe {
    int32_t firstType, lastType;
    int32_t ClientState::* need;
};
// Both ends of a range belong to it, and the ranges don't overlap, so at most one recipe fits a
// type. The number itself is read from the client when it is needed.
constexpr Recipe recipes[] = {
    {10846, 10899, &ClientState::mFeatherFusionNum},
    {13001, 13999, &ClientState::mUpStoneFusionNum},
    {14001, 14999, &ClientState::mUpStoneFusionNum},
    {130000, 139000, &ClientState::mGemStoneFusionNum},
};

Text withCount(const Text& title, int32_t count)
{
    return count > 0 ? title + " [00ff00](" + std::to_string(count) + ")[-]" : title;
}

// Shows or hides a row. A shown row begins under the title, and glides from there to its place.
void fold(const Ref<Node>& row, bool show)
{
    row->setLocalPosition({});
    row->setActive(show);
}

}

void DropDownSubMenu::SetSubMenuParam(int32_t id, const Ref<Node>& target)
{
    mID = id;
    mTarget = target;
    GetNeedNum();
    GetmNum();
}

void DropDownSubMenu::GetNeedNum()
{
    // A type outside all ranges keeps the number that mNeedNum had before, at first 4.
    for (const Recipe& recipe : recipes)
        if (Global::mInterClient && mID >= recipe.firstType && mID <= recipe.lastType)
            mNeedNum = (*Global::mInterClient).*recipe.need;
}

void DropDownSubMenu::GetmNum()
{
    // Nine lower items at 4 for each give 9 / 4 = 2. The lower item has the type just below this
    // one. A need of 0 gives 0 instead of a division by zero.
    mOutPutNum = mNeedNum == 0 ? 0 : GetItemNum(mID - 1) / mNeedNum;
    IsShowIcon(true);
    // This sends the whole count, not the change, so the menu's sums must be zero before its
    // entries are counted again.
    mTarget->send("AddNum", mOutPutNum);
}

int32_t DropDownSubMenu::GetItemNum(int32_t TypeID) const
{
    constexpr int32_t countedPositions = 50;
    if (!Global::mInterClient || !Global::mInterClient->mMainCharacter)
        return 0;
    int32_t count = 0;
    // A type may lie in several positions, so the sizes of all its stacks are added up.
    for (int32_t position = 0; position < countedPositions; ++position)
        if (const auto item = Global::mInterClient->mMainCharacter->mItems.get(position);
            item && item->mTypeID == TypeID)
            count += item->mZipNum;
    return count;
}

void DropDownSubMenu::IsShowIcon(bool show)
{
    // Stopping the old routine first leaves only one at work. A folded row starts none, and gets
    // its icon and label when SetSubs opens it.
    stopRoutine(refresh);
    if (show && node()->activeInTree())
        refresh = startRoutine(FreshIcon(0));
}

Routine DropDownSubMenu::FreshIcon(float waitCount)
{
    co_await seconds(waitCount);
    // The description may not be here yet, so it is requested again every half second until it is.
    // Only then are the colour, name and picture known.
    while (!ClientState::TryGetItemDesp(mID)) {
        if (Global::mInterClient)
            Global::mInterClient->GetItemDesp(mID, "");
        co_await seconds(0.5);
    }
    const Ref<itemdefDB> item = ClientState::TryGetItemDesp(mID)->DB;
    mName = qualityColors.get(item->_quality, white) + item->_name + "[-]";
    SetLabel();
    showItemPicture(mLittleIcon, *item);
}

void DropDownSubMenu::SetLabel()
{
    mSubMenuLabel->setText(withCount(mName, mOutPutNum));
}

void DropDownSubMenu::Click_Sub()
{
    mTarget->send("mSub_Clicked", Ref(this));
}

void DropDownMenu::SetMenuParam(const Value& param, int32_t index, const Ref<Node>& target,
                                bool scgem)
{
    mIndex = index;
    mTarget = target;
    IsSCGem = scgem;
    // Anything but a map leaves Inited false, and the menu then doesn't react to clicks.
    if (param.kind() != Kind::Map)
        return;
    const auto menu = param.to<ValueMap>();
    if (const Value* title = menu.find("menuname")) {
        mTitle = title->to<Text>();
        mMainMenuLabel->setText(mTitle);
    }
    if (const Value* types = menu.find("submenus")) {
        SubMenuID = types->to<List<int32_t>>();
        CreatSubMenus();
    } else if (mIndex == gemMenuIndex)
        createGemMenus();
    Inited = true;
}

void DropDownMenu::CreatSubMenus()
{
    mSubMenuObj = {};
    for (const int32_t type : SubMenuID) {
        const Ref<Node> row = Global::AddWidget(SubMenuGrid->node(), SubMenuBlueprint);
        // The row is hidden before it gets its data, so that GetmNum starts no icon routine for it
        // yet.
        row->setActive(false);
        if (const auto entry = row->component<DropDownSubMenu>()) {
            entry->SetSubMenuParam(type, node());
            mSubMenuObj.add(entry);
        }
    }
}

void DropDownMenu::createGemMenus()
{
    allGemMenu = {};
    // Level 1 has no menu, because there is no lower gem to make it from.
    for (int32_t level = 2; level <= Global::mInterClient->mGemStoneMaxLevel; ++level) {
        const auto menu = Global::AddWidget<DropDownMenu>(SubMenuGrid->node(), SCMenuBlueprint);
        SetGemMenuDate(menu, level);
        allGemMenu.add(menu);
        menu->node()->setActive(false);
    }
}

void DropDownMenu::SetGemMenuDate(const Ref<DropDownMenu>& child, int32_t level)
{
    constexpr int32_t firstGem = 130000, typesOfKind = 100;
    List<int32_t> gems;
    // Level 3 of kind 2 is 130000 + 2 * 100 + 3 - 1 = 130202, and is made from 130201, the same
    // kind at level 2.
    for (int32_t kind = 0; kind < Global::mInterClient->mGemStoneTypeMax; ++kind)
        gems.add(firstGem + kind * typesOfKind + level - 1);
    const Text title = Global::GetTip("D_D_M_11309", levelColors.get(level, white), level);
    child->SetMenuParam(ValueMap{{"menuname", title}, {"submenus", gems}}, level, node(), true);
}

void DropDownMenu::Click_Main()
{
    if (Inited)
        SetSubs(!CurIsShow);
}

void DropDownMenu::SetSubs(bool show)
{
    mClickArrow->setLocalEuler({show ? 180.f : 0.f, 0, 0});
    mClickArrow->setLocalPosition({114, show ? 2.f : -2.f});
    // The others are closed before this one opens. When the gem menu closes, it closes its levels'
    // menus too, so none is still open when it is shown again.
    if (show)
        tellOwner("HideOtherMenu", Ref(this));
    else if (isGemMenu())
        HideOtherMenu(nullptr);

    if (isGemMenu())
        for (const Ref<DropDownMenu>& menu : allGemMenu)
            fold(menu->node(), show);
    else
        for (const Ref<DropDownSubMenu>& entry : mSubMenuObj) {
            fold(entry->node(), show);
            entry->IsShowIcon(show);
        }

    // ChangeMenuPos reads CurIsShow to choose the direction, so it must be set before the message
    // goes out.
    CurIsShow = show;
    tellOwner("ChangeMenuPos", Ref(this));
    if (show)
        callLater("Reposition", 0.05f);
}

void DropDownMenu::Reposition()
{
    SubMenuGrid->cellHeight = float(IsSCGem ? CellHeight - 3 : CellHeight);
    SubMenuGrid->smooth = true;
    SubMenuGrid->reposition();
}

void DropDownMenu::HideOtherMenu(const Ref<DropDownMenu>& clicked)
{
    for (const Ref<DropDownMenu>& menu : allGemMenu)
        if (menu != clicked && menu->CurIsShow)
            menu->Click_Main();
}

// Moves the menus of the higher levels, so that the entries of the clicked one have room. Menus
// that are still gliding to their places get a new target.
void DropDownMenu::ChangeMenuPos(const Ref<DropDownMenu>& clicked)
{
    // With a cell height of 54, eight entries need 432 units. The menus below move down by that
    // when the clicked one opens, and up again when it closes.
    const float room = clicked->SubMenuGrid->cellHeight * float(clicked->mSubMenuObj.size());
    const Vec3 way{0, clicked->CurIsShow ? -room : room};
    for (const Ref<DropDownMenu>& menu : allGemMenu) {
        if (menu->mIndex <= clicked->mIndex)
            continue;
        menu->node()->setLocalPosition(menu->node()->localPosition() + way);
        if (const auto glide = menu->node()->component<SpringMove>())
            glide->target += way;
    }
}

void DropDownMenu::mSub_Clicked(const Ref<DropDownSubMenu>& sub)
{
    if (!sub)
        return;
    ClickedSub = sub;
    // A level's menu passes the entry on under the same name, and the gem menu above it reports it
    // as Item_Click.
    tellOwner(IsSCGem ? "mSub_Clicked" : "Item_Click", sub);
}

void DropDownMenu::AddNum(int32_t add)
{
    int32_t& sum = IsSCGem ? GemLevelNum : OutPutNum;
    sum += add;
    mMainMenuLabel->setText(withCount(mTitle, sum));
    if (IsSCGem)
        tellOwner("AddNum", add);
}

void DropDownMenu::FreshNum()
{
    // The sums start from zero, since each entry adds its full count again. The gem menu does this
    // before its levels' menus, whose entries add to its sum as well.
    GemLevelNum = OutPutNum = 0;
    if (isGemMenu()) {
        for (const Ref<DropDownMenu>& menu : allGemMenu)
            menu->FreshNum();
        return;
    }
    for (const Ref<DropDownSubMenu>& entry : mSubMenuObj) {
        entry->GetmNum();
        if (ClickedSub && ClickedSub->mID == entry->mID)
            tellOwner("FreshSlider", entry);
    }
}

bool DropDownMenu::isGemMenu() const
{
    // The menu of level 2 has the same mIndex as the gem menu, so the title is needed to tell them
    // apart.
    return mIndex == gemMenuIndex && mTitle == Global::GetTip("T_gem");
}

void DropDownMenu::tellOwner(const Text& method, const Value& argument) const
{
    if (mTarget)
        mTarget->send(method, argument);
}
