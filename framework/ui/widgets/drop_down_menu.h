#pragma once

#include "engine/names.h"

namespace engine {
class Grid;
class Label;
class TextureWidget;
}

// An item in a DropDownMenu, with how many of it could be made from the next lower item in the bag.
class DropDownSubMenu : public Component {
public:
    Ref<TextureWidget> mLittleIcon;
    Ref<Label> mSubMenuLabel;
    int32_t mID = 0;  // the item's type
    int32_t mOutPutNum = 0;
    Text mName;            // in the colour of its quality
    int32_t mNeedNum = 4;  // how many lower items make one of this

    void SetSubMenuParam(int32_t id, const Ref<Node>& target);
    void GetNeedNum();
    void GetmNum();  // counts anew, and tells the menu
    int32_t GetItemNum(int32_t TypeID) const;
    void IsShowIcon(bool show);
    void SetLabel();
    void Click_Sub();

private:
    Routine FreshIcon(float waitCount);

    Ref<Node> mTarget;  // the menu that has this entry
    RoutineHandle refresh;
};

// A title that opens a list of items to make. The gem menu opens a list of such menus, one for each
// level. The owner's components may answer to "HideOtherMenu" and "ChangeMenuPos" with the menu,
// and to "Item_Click" and "FreshSlider" with the entry.
class DropDownMenu : public Component {
public:
    Ref<Label> mMainMenuLabel;
    Ref<Node> mClickArrow;
    Ref<Grid> SubMenuGrid;
    // The templates of a level's menu, and of an entry.
    Ref<Node> SCMenuBlueprint, SubMenuBlueprint;
    int32_t CellHeight = 57;

    bool CurIsShow = false;  // whether the list is open
    int32_t mIndex = 0;      // the place among the owner's menus; in a level's menu the level
    List<int32_t> SubMenuID;
    // How many items could be made in all: GemLevelNum in a level's menu, OutPutNum in any other.
    int32_t GemLevelNum = 0, OutPutNum = 0;
    Ref<DropDownSubMenu> ClickedSub;
    List<Ref<DropDownMenu>> allGemMenu;
    List<Ref<DropDownSubMenu>> mSubMenuObj;

    // `param` is a map with "menuname", the title, and "submenus", the types of the items.
    void SetMenuParam(const Value& param, int32_t index, const Ref<Node>& target, bool scgem);
    void Click_Main();
    void SetSubs(bool show);
    void FreshNum();  // to be called after the bag has changed
    void Reposition();

    // These are called by the entries and by the menus of the levels.
    void HideOtherMenu(const Ref<DropDownMenu>& clicked);
    void ChangeMenuPos(const Ref<DropDownMenu>& clicked);
    void mSub_Clicked(const Ref<DropDownSubMenu>& sub);
    void AddNum(int32_t add);

private:
    void CreatSubMenus();
    void createGemMenus();
    void SetGemMenuDate(const Ref<DropDownMenu>& child, int32_t level);
    bool isGemMenu() const;
    void tellOwner(const Text& method, const Value& argument) const;

    bool Inited = false;
    bool IsSCGem = false;  // whether this is the menu of a level
    Text mTitle;
    Ref<Node> mTarget;  // the owner
};
