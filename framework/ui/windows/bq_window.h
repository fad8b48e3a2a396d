#pragma once

#include "engine/base/math.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/windows/menu.h"

class BqMenuContent;
class BqMenuController;
class BqSubMenu;

// A full-screen window that shows one tab of a menu. For another tab it asks the manager, which
// puts a new window in its place.
class BqWindow : public Component {
public:
    // menu_file.cpp: returns a menu by its name, from the table or else from the program's own
    // files, or none if the menu is missing or damaged. Each menu is read once.
    static Ref<Menu> ReadJson(const Text& fileName);
    static Ref<Menu> CreateMenuNew(const Text& jsonStr);
    // Reads a list of tabs into `target`. A tab without titles takes those of `menu`; sub-tabs are
    // read without a menu.
    static void ProcessMenuItem(List<Ref<BqMenuItem>>& target, const Value& value,
                                const Ref<Menu>& menu);
    static Text JsonDataGetString(const Value& jsonData, const Text& key);

    // These fill in what a request leaves open, and return its menu, or none if nothing can open.
    static Ref<Menu> CheckValid(const Ref<FullShieldWindowMsg>& msg);
    static Ref<Menu> CheckMenuAndJsonFile(const Ref<FullShieldWindowMsg>& msg);

    void Show(const Ref<FullShieldWindowMsg>& msgValid, const Ref<Menu>& menuInfo);
    void Show(const Ref<FullShieldWindowMsg>& msg);  // asks the manager to show it
    void ClickMenuItem(const Text& name, const Text& uid);
    void SwitchMenu(const Text& menuName, const Text& menuUid);
    void ClickSub(const Text& menu, const Text& menuUid, const Text& submenu);

    void Close(bool callBackFun);
    void CloseWithoutRollback();  // closes the window without telling anybody
    void DeleteCurrentSceneNode();
    void CallGCCollect();

    void UpdateTipCount();
    void Reshape();
    void RealReshape();
    void SetTransparent(float value);
    static List<Text> GetNames(const List<Ref<BqMenuItem>>& item);

    // The nodes that guides point at.
    Ref<Node> GetBtnTransform(const Text& name) const;
    Ref<Node> GetSubBtnTransform(const Text& name) const;
    Ref<Node> GetCloseTransform() const;

    Vec2 size{1280, 720};
    Ref<Node> whole;
    Ref<BqMenuController> bqMenuBg;
    Ref<BqSubMenu> bqSubMenu;
    Ref<BqMenuContent> bqContent;

    Ref<Menu> curMenu;
    Ref<BqMenuItem> curMenuItem;
    Text curMainMenu, curMainMenuUid, curSubMenu;
    Ref<FullShieldWindowMsg> curShowMsg;

    // The menus by file name, with none for a file that couldn't be read.
    static inline Map<Text, Ref<Menu>> cacheMenuDic;

private:
    static void SendMsgCloseUnnecessary();
    BQWindowType windowType() const;
    void showSubTabs();
};
