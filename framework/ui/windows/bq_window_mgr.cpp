/*
 * Decides which tabbed window a request gets, and keeps the open windows in two parallel lists,
 * one of nodes and one of titles. Show completes the request, filters the menu, removes a window
 * of the same title, makes or reuses one, puts it on top, hides the rest and only then fills it.
 * When a window closes, it calls back into RemoveBqWindowLists, which makes the one below current
 * again. curWindow and LastTitle follow these steps, so their order matters. A separate store
 * holds values for features and is emptied on a change of title.
 */
#include "ui/windows/bq_window_mgr.h"

#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "net/inter_client.h"
#include "tables/global_configDB.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_menu_content.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_sub_menu.h"

namespace {

constexpr const char* ownWindow = "fullshield";
constexpr const char* alwaysOpenTab = "A_W_M_11230";  // the key of its name, 选择服务器
constexpr const char* background = "img_yjjmdi1";

void askForPets(const Text& tabUid)
{
    constexpr std::string_view petTabs[] = {"1088", "1089", "1090", "1091", "1239"};
    if (Global::mInterClient && std::ranges::count(petTabs, tabUid))
        Global::mInterClient->LuaMsg("slave", 115, "");
}

// Asks for the daily activities anew when their window comes back, because what the player did in
// the window above may have counted for them.
void askForDailyActivities(const Text& windowTitle)
{
    // The configured text need only occur somewhere in the title, and without a client or that
    // entry nothing is requested.
    const Ref<global_configDB> daily = JsonDB::Get_global_configDB("EVERYDAY_PANEL");
    if (!Global::mInterClient || !daily || windowTitle.find(daily->_var) == Text::npos)
        return;
    for (const char* page : {"200", "300"})
        Global::mInterClient->LuaMsg("activitywindow", 100, page);
}

}

void BqWindowMgr::onCreate()
{
    // BqWindow reaches the manager through Instance without a check, so this must run before a
    // window is asked for or closed.
    Instance = Ref(this);
    SetScaleSize(Game::interfaceZoom());
}

void BqWindowMgr::Show(const Ref<FullShieldWindowMsg>& msg)
{
    const Ref<Menu> menu = BqWindow::CheckValid(msg);
    if (!menu)
        return;
    MenuFilter(menu, msg->option->jsonFileName);
    // The stack tells windows apart by title, so a menu without one borrows the caption of the
    // requested tab.
    if (menu->nolist && menu->title.empty())
        menu->title = msg->menu;
    // With no last title the request counts as one of the same title, so the stored values survive
    // the check below.
    if (LastTitle.empty())
        LastTitle = menu->title;
    if (menu->title != LastTitle)
        BqWindowCacheMgr::GetInstance().ClearCache();

    // Looked up after MenuFilter, so a request for a tab that was filtered out ends here, before
    // an open window is closed.
    const Ref<BqMenuItem> tab = menu->Get(msg->menuUid);
    if (!tab)
        return LoggerHelper::Debug("error, 菜单未允许打开，找不到界面:" + msg->menuUid);
    if (menu->title == LastTitle)
        CloseWithoutRollback();
    if (!openAbility && msg->menu != Global::GetTip(alwaysOpenTab))
        return;
    // The window of this title may also lie deeper in the stack. With A, B and C open, a request
    // for A removes the old A, and the new one goes on top of B and C.
    if (const int older = BqWindowTitleLists.indexOf(menu->title); older >= 0)
        discard(BqWindowLists[older]);

    // Written into the shared menu entry, so the tab keeps this style for later requests too.
    if (tab->Style.empty())
        tab->Style = ownWindow;
    if (tab->Style.find(ownWindow) != Text::npos)
        makeWindow();
    else if (curWindow)
        takeOffStack(curWindow->node());  // the same window goes on under the new title
    else
        return;

    LastTitle = menu->title;
    applyScale(msg->menu);
    askForPets(msg->menuUid);
    // The node must be on the stack before SetOtherPanelHide runs, because that spares only the
    // last entry.
    AddBqWindowLists(curWindow->node(), menu->title);
    SetOtherPanelHide();
    curWindow->Show(msg, menu);
}

void BqWindowMgr::MenuFilter(const Ref<Menu>& menu, const Text& jsonFile)
{
    // Gives the menu a list of its own, so that later changes to it don't reach other holders of
    // the old list.
    if (jsonFile == "menu_activity")
        menu->menus = menu->menus.clone();
    // This removes the tab from the cached menu itself, so it stays away for later requests as
    // well. Damaged entries are kept.
    if (jsonFile == "menu_3dmmo_setting")
        menu->menus.removeIf([hidden = Global::GetTip("A_W_M_11255")](const Ref<BqMenuItem>& tab) {
            return tab && tab->DisplayName == hidden;
        });
}

void BqWindowMgr::makeWindow()
{
    isFullshield = true;
    curWindow = instantiate(fullShieldBlueprint, node())->component<BqWindow>();
    InitFullShiled(curWindow);
}

// Finds the window's parts by node name, so renaming a node in the blueprint breaks the link. The
// references back to the window let the tab list and sub-tabs reach its current menu; they must be
// set before Show fills the window.
void BqWindowMgr::InitFullShiled(const Ref<BqWindow>& bqWindow)
{
    const Ref<Node> whole = FindChild(bqWindow->node(), "Whole");
    bqWindow->whole = whole;
    bqWindow->bqContent = FindChild(whole, "BqMenuContent")->component<BqMenuContent>();
    bqWindow->bqMenuBg = FindChild(whole, "BqMenuBg")->component<BqMenuController>();
    bqWindow->bqSubMenu = FindChild(whole, "BqSubMenu")->component<BqSubMenu>();
    bqWindow->bqMenuBg->bqFullShield = bqWindow;
    bqWindow->bqSubMenu->bqFullShiled = bqWindow;
}

Ref<Node> BqWindowMgr::FindChild(const Ref<Node>& obj, const Text& name)
{
    return obj->find(name);
}

void BqWindowMgr::Close()
{
    if (!curWindow)
        return;
    curWindow->Close(false);
    BqWindowCacheMgr::GetInstance().ClearCache();
}

void BqWindowMgr::CloseWithoutRollback()
{
    if (!curWindow)
        return;
    curWindow->CloseWithoutRollback();
    // RemoveBqWindowLists may just have made the window below current; clearing it leaves no
    // current window until Show sets one.
    curWindow = nullptr;
}

void BqWindowMgr::CloseAllBqWindow()
{
    for (const Ref<Node>& window : BqWindowLists)
        discard(window);
    curWindow = nullptr;
    LastTitle.clear();
}

void BqWindowMgr::AddBqWindowLists(const Ref<Node>& obj, const Text& titleName)
{
    BqWindowLists.add(obj);
    BqWindowTitleLists.add(titleName);
}

void BqWindowMgr::RemoveBqWindowLists(const Ref<Node>& obj)
{
    if (!obj)
        return;
    takeOffStack(obj);
    curWindow = nullptr;
    LastTitle.clear();
    if (!BqWindowLists.empty())
        bringBackLast();
}

// Needs at least one window on the stack. The node is activated before its content is told to
// resume.
void BqWindowMgr::bringBackLast()
{
    const Ref<Node> window = BqWindowLists.back();
    curWindow = window->component<BqWindow>();
    LastTitle = BqWindowTitleLists.back();
    window->setActive(true);
    curWindow->bqContent->ReActivePanel();
    askForDailyActivities(LastTitle);
}

// Removes the same index from both lists, which keeps each title beside its node. A window that
// isn't on the stack is ignored.
void BqWindowMgr::takeOffStack(const Ref<Node>& window)
{
    if (const int index = BqWindowLists.indexOf(window); index >= 0) {
        BqWindowLists.removeAt(index);
        BqWindowTitleLists.removeAt(index);
    }
}

// Takes the reference by value because callers pass an element of BqWindowLists, which
// takeOffStack removes while the node is still needed.
void BqWindowMgr::discard(Ref<Node> window)
{
    takeOffStack(window);
    UIManager::RemoveCacheUIPanel(window);
    destroy(window);
}

void BqWindowMgr::SetOtherPanelHide()
{
    for (int i = 0; i < BqWindowLists.size() - 1; ++i)
        SceneNodeExpand::BQHide(BqWindowLists[i]);
}

// Looks at the current window alone, so a tab in a window further down the stack doesn't count as
// open.
bool BqWindowMgr::isOpen(const Text& menuUid) const
{
    return curWindow && curWindow->curMainMenuUid == menuUid;
}

bool BqWindowMgr::isOpen(const Text& menuUid, const Text& submenu) const
{
    return isOpen(menuUid) && !submenu.empty() && curWindow->curSubMenu == submenu;
}

bool BqWindowMgr::FullshieldShowing() const
{
    return curWindow && isFullshield;
}

Ref<Node> BqWindowMgr::GetBtnTranform(const Text& btnName) const
{
    return curWindow ? curWindow->GetBtnTransform(btnName) : nullptr;
}

Ref<Node> BqWindowMgr::GetSubBtnTransform(const Text& btnName) const
{
    return curWindow ? curWindow->GetSubBtnTransform(btnName) : nullptr;
}

Ref<Node> BqWindowMgr::GetCloseTransform() const
{
    return curWindow ? curWindow->GetCloseTransform() : nullptr;
}

void BqWindowMgr::SetScaleSize(float size)
{
    scaleSize = size;
    if (curWindow)
        applyScale(curWindow->curMainMenu);
}

// The tabs 选择服务器 and 活动 keep their size, whatever zoom the player has chosen.
void BqWindowMgr::applyScale(const Text& tabName)
{
    // Uses curWindow without a check, so callers must make sure that there is one.
    if (tabName != Global::GetTip(alwaysOpenTab) && tabName != Global::GetTip("K_W_2"))
        TransformUtil::SetScale(curWindow->node(), scaleSize);
}

void BqWindowMgr::SetOpenAbility(bool openAbility)
{
    this->openAbility = openAbility;
}

void BqWindowMgr::ChangeTransparent(float value)
{
    if (curWindow)
        curWindow->SetTransparent(std::clamp(value, 0.f, 1.f));
}

void BqWindowMgr::UpdateActivitCount()
{
    if (curWindow)
        curWindow->UpdateTipCount();
}

Ref<Texture> BqWindowMgr::FullShieldBgTex()
{
    if (!fullShieldBgTex)
        Global::netload->LoadTexture(AssetsManager::data_CommonTexPath + background,
                                     {this, &BqWindowMgr::backgroundLoaded}, {}, {});
    // Until the picture has arrived, each call requests it again and returns none, so a failed
    // load is tried again on the next call.
    return fullShieldBgTex;
}

void BqWindowMgr::backgroundLoaded(const Value& picture)
{
    if (!picture.is<Ref<Texture>>())
        return LoggerHelper::Error(Text("找不到图片资源：") + background);
    fullShieldBgTex = picture.exact<Ref<Texture>>();
    // The current window may have been shown before the picture arrived, so it is handed over
    // here.
    if (curWindow && curWindow->bqMenuBg)
        curWindow->bqMenuBg->bgTex->setMainTexture(fullShieldBgTex);
}

BqWindowCacheMgr& BqWindowCacheMgr::GetInstance()
{
    if (!instance)
        instance = make<BqWindowCacheMgr>();
    return *instance;
}

void BqWindowCacheMgr::SetCache(const Text& key, const Value& value)
{
    cacheDic.set(key, value);
}

void BqWindowCacheMgr::DeleteCache(const Text& key)
{
    cacheDic.remove(key);
}

Value BqWindowCacheMgr::GetCache(const Text& key) const
{
    return cacheDic.get(key);
}

void BqWindowCacheMgr::ClearCache()
{
    cacheDic.clear();
}
