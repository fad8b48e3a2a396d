#pragma once

#include "engine/base/math.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/windows/menu.h"

class BqMenuContent;
class BqMenuController;
class BqSubMenu;

// A full-screen window that shows one tab of a menu. Another tab is another window: it asks the
// manager, which replaces this one.
class BqWindow : public Component {
public:
    // menu_file.cpp: a menu by its name, from the table or else the program's own. It is read once;
    // none for a missing or damaged one.
    static Ref<Menu> ReadJson(const Text& fileName);
    static Ref<Menu> CreateMenuNew(const Text& jsonStr);
    // Tabs take the titles of `menu`; sub-tabs are read without one.
    static void ProcessMenuItem(List<Ref<BqMenuItem>>& target, const Value& value,
                                const Ref<Menu>& menu);
    static Text JsonDataGetString(const Value& jsonData, const Text& key);

    // Fill in what a request leaves open, and give its menu; none if nothing can open.
    static Ref<Menu> CheckValid(const Ref<FullShieldWindowMsg>& msg);
    static Ref<Menu> CheckMenuAndJsonFile(const Ref<FullShieldWindowMsg>& msg);

    void Show(const Ref<FullShieldWindowMsg>& msgValid, const Ref<Menu>& menuInfo);
    void Show(const Ref<FullShieldWindowMsg>& msg);  // through the manager
    void ClickMenuItem(const Text& name, const Text& uid);
    void SwitchMenu(const Text& menuName, const Text& menuUid);
    void ClickSub(const Text& menu, const Text& menuUid, const Text& submenu);

    void Close(bool callBackFun);
    void CloseWithoutRollback();  // tells nobody
    void DeleteCurrentSceneNode();
    void CallGCCollect();

    void UpdateTipCount();
    void Reshape();
    void RealReshape();
    void SetTransparent(float value);
    static List<Text> GetNames(const List<Ref<BqMenuItem>>& item);

    // What guides point at.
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

    static inline Map<Text, Ref<Menu>> cacheMenuDic;  // by file name, failures too

private:
    static void SendMsgCloseUnnecessary();
    BQWindowType windowType() const;
    void showSubTabs();
};
