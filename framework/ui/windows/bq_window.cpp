/*
 * Completes a request for a tab, fills a window with that tab, and turns clicks into new requests.
 * The static checks complete the request and look up its menu; the manager then passes both to
 * Show, which stores them as current state and fills the title, tab list, sub-tabs and content. A
 * click builds a fresh request with the same assetKey and sends it through the manager. On
 * closing, the window takes itself off the manager's stack before its node is destroyed.
 */
#include "ui/windows/bq_window.h"

#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/model_manager.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/widgets/panel.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_menu_content.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_sub_menu.h"
#include "ui/windows/bq_window_mgr.h"

namespace {

constexpr const char* withoutList = "menu_nolist";
constexpr const char* activities = "menu_activity";

Ref<BqMenuItem> firstOf(const List<Ref<BqMenuItem>>& tabs)
{
    for (const Ref<BqMenuItem>& tab : tabs)
        if (tab)
            return tab;
    return nullptr;
}

// Returns whether a tab's content must be told which tab it is, because it serves several.
bool isToldItsTab(const Text& uid)
{
    constexpr std::string_view tabs[] = {"1093", "1095", "1342", "1345", "134301", "134302"};
    // The division covers a block of a hundred ids: 1008612 / 100 is 10086, so 1008600 to 1008699
    // all match.
    return std::ranges::count(tabs, uid) || BQUtil::ParseInt(uid) / 100 == 10086;
}

}

Ref<Menu> BqWindow::CheckValid(const Ref<FullShieldWindowMsg>& msg)
{
    if (msg)
        return CheckMenuAndJsonFile(msg);
    LoggerHelper::Error("CheckValid fun ---> msg is null!");
    return nullptr;
}

Ref<Menu> BqWindow::CheckMenuAndJsonFile(const Ref<FullShieldWindowMsg>& msg)
{
    LoggerHelper::Debug("CheckMenuAndJsonFile--------------------------->" + msg->menuUid +
                        "     " + msg->option->jsonFileName);
    if (msg->assetKey.empty())
        msg->assetKey = withoutList;
    // Looks only in the cache and reads no file, so ReadJson must have run for this name before. A
    // menu without a single usable tab counts as not found.
    const Ref<Menu> menu = cacheMenuDic.get(msg->assetKey);
    const Ref<BqMenuItem> first = menu ? firstOf(menu->menus) : nullptr;
    if (!first) {
        LoggerHelper::Error("找不到界面数据--->" + msg->assetKey + "     " + msg->menuUid);
        return nullptr;
    }

    msg->option->jsonFileName = msg->assetKey;
    msg->option->showMainList = !menu->nolist;
    if (msg->menu.empty())
        msg->menu = first->Name;
    if (msg->menuUid.empty())
        msg->menuUid = first->UID;
    // For a tab that exists, an unknown submenu falls back to the first sub-tab's name, or becomes
    // empty if there are no sub-tabs. If menuUid matches no tab, submenu stays as it is and
    // BqWindowMgr::Show gives up later.
    if (const Ref<BqMenuItem> tab = menu->Get(msg->menuUid);
        tab && !tab->ContainSub(msg->submenu)) {
        const Ref<BqMenuItem> firstSub = firstOf(tab->SubMenus);
        msg->submenu = firstSub ? firstSub->Name : Text();
    }
    return menu;
}

// Expects a request completed by CheckValid and a menu that contains its tab, since the tab is
// used without a check.
void BqWindow::Show(const Ref<FullShieldWindowMsg>& msgValid, const Ref<Menu>& menuInfo)
{
    SendMsgCloseUnnecessary();
    const Ref<BqMenuItem> tab = menuInfo->Get(msgValid->menuUid);
    // These fields are set first because windowType and showSubTabs read them rather than the
    // parameters.
    curShowMsg = msgValid;
    curMainMenu = msgValid->menu;
    curMainMenuUid = msgValid->menuUid;
    curSubMenu = msgValid->submenu;
    curMenu = menuInfo;
    curMenuItem = tab;

    bqMenuBg->SetTitle(tab);
    if (msgValid->option->showMainList)
        bqMenuBg->Show(menuInfo, tab, windowType());
    else
        bqMenuBg->ShowBg(menuInfo->title);
    bqMenuBg->ShowHuoBi(tab);
    bqMenuBg->ShowBaiDiBG(tab->ShowBG);
    showSubTabs();

    bqContent->SetWhichMenu(msgValid);
    whole->setLocalScale(whole->localScale() * msgValid->option->scale);
    // A sub-tab brings its own template; the tab's Path counts only when no sub-tab is chosen.
    bqContent->ShowPanel(curSubMenu.empty() ? tab->Path : tab->GetSubPath(curSubMenu),
                         msgValid->param);
}

// Closes offers and results that would stand in front of the window.
void BqWindow::SendMsgCloseUnnecessary()
{
    for (const char* event : {"MRCZ_Close_Click", "SCHL_Close_Click", "FanLi_Close_Click",
                              "JiJin_Close_Click", "YueKa_Close_Click", "HongBao_Close_Click",
                              "QiTianLe_Close_Click", "ZaiXianJiangLi_Close_Click"})
        MsgDispatch::SendMsg(EventId(event), {}, true);
    UIManager::Close("guildwarresult");
}

BQWindowType BqWindow::windowType() const
{
    const Text& file = curShowMsg->option->jsonFileName;
    if (file == activities || file == "menu_recharge" || curMainMenuUid == "1119")
        return BQWindowType::Activites;
    return file == withoutList ? BQWindowType::NoList : BQWindowType::Others;
}

void BqWindow::showSubTabs()
{
    if (curSubMenu.empty())
        return bqSubMenu->Close();
    const List<Text> names = GetNames(curMenuItem->SubMenus);
    // Style is searched for the word, not compared, so "fullshield little" gives a window of its
    // own with compact sub-tabs.
    if (curMenuItem->Style.find("little") != Text::npos)
        bqSubMenu->LittleWindowShow(names, curSubMenu);
    else
        bqSubMenu->Show(names, curSubMenu, windowType());
    bqSubMenu->SetCurMenu(curMainMenu, curMainMenuUid);
}

// Skips damaged entries, so an index into the result can differ from the index in the menu's list.
List<Text> BqWindow::GetNames(const List<Ref<BqMenuItem>>& item)
{
    List<Text> names;
    for (const Ref<BqMenuItem>& tab : item)
        if (tab)
            names.add(tab->Name);
    return names;
}

void BqWindow::Show(const Ref<FullShieldWindowMsg>& msg)
{
    BqWindowMgr::Instance->Show(msg);
}

void BqWindow::ClickMenuItem(const Text& name, const Text& uid)
{
    SwitchMenu(name, uid);
}

void BqWindow::SwitchMenu(const Text& menuName, const Text& menuUid)
{
    const Value param = isToldItsTab(menuUid) ? Value(menuUid) : Value();
    Show(make<FullShieldWindowMsg>(curShowMsg->assetKey, menuName, menuUid, param));
}

void BqWindow::ClickSub(const Text& menu, const Text& menuUid, const Text& submenu)
{
    const auto request = make<FullShieldWindowMsg>(curShowMsg->assetKey, menu, menuUid);
    request->submenu = submenu;
    Show(request);
}

void BqWindow::Close(bool)
{
    // Comes first, so that the window below is current again by the time the messages go out.
    DeleteCurrentSceneNode();
    if (!Game::isGuiding())
        CallGCCollect();
    Game::endGuideOfClosedWindow();
    MsgDispatch::SendMsg("PubHelp_CloseHelp", {}, true);
    MsgDispatch::SendMsg(LocalMsgType::REFRESH_GAME_FRAME);
}

void BqWindow::CloseWithoutRollback()
{
    // The window below still comes back, through RemoveBqWindowLists; the guide step and the
    // messages are what is left out.
    DeleteCurrentSceneNode();
}

void BqWindow::DeleteCurrentSceneNode()
{
    UIManager::RemoveCacheUIPanel(node());
    BqWindowMgr::Instance->RemoveBqWindowLists(node());
    destroy(node());
}

void BqWindow::CallGCCollect() {}

void BqWindow::UpdateTipCount()
{
    if (curShowMsg && curShowMsg->option->jsonFileName == activities)
        bqMenuBg->UpdateActivityMenuCount();
}

void BqWindow::Reshape()
{
    RealReshape();
}

void BqWindow::RealReshape()
{
    // At a height of 720 the offset is 51; at 800 it is 80 / 2 + 51 = 91.
    TransformUtil::SetY(whole, (size.y - 720) / 2 + 51);
    bqMenuBg->Reshape();
    TransformUtil::SetX(bqSubMenu->node(), -size.x / 2);
}

void BqWindow::SetTransparent(float value)
{
    node()->component<Panel>()->setAlpha(value);
}

Ref<Node> BqWindow::GetBtnTransform(const Text& name) const
{
    return bqMenuBg->GetBtnTransform(name);
}

Ref<Node> BqWindow::GetSubBtnTransform(const Text& name) const
{
    return bqSubMenu->GetBtnTransform(name);
}

Ref<Node> BqWindow::GetCloseTransform() const
{
    return bqMenuBg->closeBtnSprite;
}
